/*
 * Checks character models from the file to the dressed figure: building and cloning rigs, clips,
 * clothes, hair, weapons, broken input, and the release of what is no longer used. A prototype is
 * built from GLB bytes and its clones share its meshes under a use count, while ArmorModels and
 * WeaponModels add parts to a clone. Wardrobe writes a small set of archives and indexes that
 * tests then use or overwrite; files replaced after they were read count only after
 * DataCaches.PackInstalled. Shown turns a rig into sorted mesh@picture strings for comparison. Two
 * tests use the decoder's warning about a cut picture to see when and where decoding happens.
 */
using System.IO.Compression;
using System.Numerics;
using System.Text;
using Zq.Actor.Model;
using Zq.Actor.Presence;
using Zq.Data.Common;
using Zq.Data.Zqtext;
using Zq.Engine.Basics;
using Zq.Engine.Devices;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;
using Zq.State.Trade;
using Zq.World.Render;

using Picture = Zq.Sandbox.World.Craft.Picture;

namespace Zq.Client.Tests.Actors;

public sealed class ModelTests : IDisposable
{
    /// <summary>The decoder warns of a picture that is cut short, on the thread that it runs on.</summary>
    private static readonly byte[] CutPng = new Picture(64, 64).ToPng(CompressionLevel.NoCompression)[..9000];

    private readonly ActorRig _r = new();

    public void Dispose() => _r.Dispose();

    [Fact]
    public void A_clone_rests_as_it_was_made_moves_alone_and_gives_everything_back()
    {
        // Counted before the build, so that the last assertion can tell whether the prototype gave
        // back each texture it took.
        var textures = SharedTex.Count;
        var prototype = CharacterRig.Build(ActorRig.Model(["a_u"], "run_1hs", "Run=2", "Run=3", "Wait=0.5", "wait_low=0.5"), "model");
        var clone = CharacterRig.Clone(prototype, null);
        Assert.Equal(["run_1hs", "Run", "Wait", "wait_low"], clone.ClipNames);
        // Of two clips named Run the first one, 2 s long, wins. Wait is stored with 0.5 s but
        // reports 5, while wait_low keeps its 0.5, and an unknown name gives 0.
        Assert.Equal([2, 5, 0.5f, 0], new[] { "Run", "Wait", "wait_low", "none" }.Select(clone.ClipLength));
        // A candidate that matches exactly beats an earlier one that matches only when case is
        // ignored; alone, the latter is still found.
        Assert.Equal(("Run", "run_1hs"), (clone.FindClip("Run_1HS", "Run"), clone.FindClip("Run_1HS")));

        clone.Play("Run", loop: false);
        _r.Run(1);
        // The hip sinks from 20 to 10 over the clip, so after 1 of 2 s it is at 15. The prototype
        // must stay at 20, or later clones would start from a bent pose.
        Assert.Equal(15, clone.Bones["Hip"].LocalPosition.Y, 0.01f);
        Assert.Equal(20, prototype.Bones["Hip"].LocalPosition.Y);

        var mesh = clone.Parts["a_u"].Mesh!;
        clone.Object.Destroy();
        // Destruction takes effect with the next frame, so the use count is read only after it.
        _r.Frame();
        // The mesh belongs to the prototype and outlives the clone; only ReleaseProto below ends
        // it.
        Assert.Equal((0, true), (prototype.Uses, mesh.Exists));
        CharacterRig.ReleaseProto(prototype);
        Assert.Equal((textures, false), (SharedTex.Count, mesh.Exists));
    }

    [Fact]
    public void Skin_and_bones_are_where_the_file_has_them_at_rest_and_in_a_clip()
    {
        var rig = CharacterRig.Clone(CharacterRig.Build(ActorRig.Model(["a_u"], "Run"), "model"), null);
        var (root, down) = (Matrix4x4.CreateScale(ActorRig.Size), Matrix4x4.CreateTranslation(0, -10, 0));
        // System.Numerics multiplies row vectors, so the chain reads from child to parent: socket,
        // hand, hip, root. A skin matrix at rest must reduce to the mesh node's own place.
        Same(ActorRig.MeshNode * root, SkinOnHip());
        Same(ActorRig.Socket * ActorRig.Hand * ActorRig.Hip * root, rig.Bones["Weapon_R_Bone"].LocalToWorld);

        rig.Play("Run", loop: false);
        // The clip does not loop, so at 1.1 s it holds its last pose: hip 10 lower, hand turned.
        _r.Run(1.1f);
        // Only the rotation of the hand is animated; its offset from the hip stays that of the
        // rest pose.
        var hand = Matrix4x4.CreateFromQuaternion(ActorRig.HandTurn) with { Translation = ActorRig.Hand.Translation };
        Same(ActorRig.MeshNode * down * root, SkinOnHip());
        Same(ActorRig.Socket * hand * ActorRig.Hip * down * root, rig.Bones["Weapon_R_Bone"].LocalToWorld);

        Matrix4x4 SkinOnHip()
        {
            var joints = new Matrix4x4[4];
            rig.Parts["a_u"].GetJointMatrices(joints);
            return joints[0];
        }
    }

    [Fact]
    public void A_clip_that_scales_a_bone_does_not_move_it()
    {
        // The six spaces make the new text as long as the old one, so the lengths stored in the
        // GLB remain true and only the channel's target changes. The values that would have moved
        // the hip now scale it, and its position must stay at 20.
        var file = ActorRig.With(ActorRig.Model(["a_u"], "Run"), "\"path\":\"translation\"", "\"path\":\"scale\"      ");
        var rig = CharacterRig.Clone(CharacterRig.Build(file, "model"), null);
        rig.Play("Run", loop: false);
        _r.Run(1.1f);
        Assert.Equal(20, rig.Bones["Hip"].LocalPosition.Y);
    }

    [Fact]
    public void A_body_whose_bones_are_spelt_otherwise_wears_the_same_clothes_and_borrows_the_socket_that_it_lacks()
    {
        Wardrobe();
        _r.Write("Weapons/武器模型索引.json", """{"1": {"r": "sword.glb", "l": "sword.glb", "type": 8}}""");
        _r.Write("Weapons/sword.glb", ActorRig.Blade(10));
        var body = ActorRig.Model(["body_u"]);
        // Each new name is as long as the one it replaces, for the GLB's stored lengths. Two
        // differ only in spelling, while Finger_R_Bone leaves the body without any right weapon
        // socket.
        foreach (var (name, other) in new[] { ("R Hand", "r_hand"), ("Weapon_R_Bone", "Finger_R_Bone"), ("Weapon_L_Bone", "weapon_l_bone") })
            body = ActorRig.With(body, name, other);
        var rig = CharacterRig.Clone(CharacterRig.Build(body, "model"), null);

        ArmorModels.Apply(rig, "MFighter", [1]);
        // The coat's third joint is the missing Weapon_R_Bone. It is bound to r_hand, the bone
        // above it in the coat's skeleton, which is why r_hand stands here twice.
        Assert.Equal(["Hip", "r_hand", "r_hand", "weapon_l_bone"], rig.Parts["装备:coat_u"].Bones.Select(bone => bone.Name));

        WeaponModels.Attach(rig, 1, 0);
        // There is one more object between weapon and socket, hence two steps up.
        var sockets = rig.Attached.ConvertAll(weapon => weapon.Object.Parent!.Parent!);
        Assert.Equal(["Weapon_R_Bone", "weapon_l_bone"], sockets.Select(socket => socket.Name));
        // The added socket must sit at the usual offset from this body's own hand, whatever that
        // hand is called.
        Same(ActorRig.Socket * rig.Bones["r_hand"].LocalToWorld, sockets[0].LocalToWorld);
    }

    /// <summary>
    /// Each case overwrites one float in the file's binary data; null stands for the W of the
    /// hand's turn. 1e30 is finite, but its square exceeds the float range, so a check for NaN and
    /// infinity alone would let it through to where a rotation's length is computed.
    /// </summary>
    [Theory]
    [InlineData(7, float.PositiveInfinity)]     // the last time
    [InlineData(7, float.NaN)]
    [InlineData(10, float.NaN)]                 // the hip's height
    [InlineData(null, float.NaN)]               // a part of the hand's turn
    [InlineData(null, float.NegativeInfinity)]
    [InlineData(null, 1e30f)]
    public void A_clip_with_a_senseless_number_is_one_log_line_and_moves_nothing(int? sound, float senseless)
    {
        var file = ActorRig.Model(["a_u"], "Run=7");
        var rig = CharacterRig.Build(ActorRig.With(file, Stored(sound ?? ActorRig.HandTurn.W), Stored(senseless)), "model");
        // It is played twice with a frame after each, to show that a clip that failed is not
        // reported again.
        for (var i = 0; i < 2; i++, _r.Frame()) rig.Play("Run", loop: true);
        Assert.StartsWith("[动作] Run 载入失败：", Assert.Single(_r.Warnings));
        Assert.Null(rig.Current);

        // Latin-1 maps each byte to one character and back, so the four bytes of a float can be
        // searched and replaced as text.
        static string Stored(float number) => Encoding.Latin1.GetString(BitConverter.GetBytes(number));
    }

    /// <summary>
    /// Each replacement keeps the length, so apart from the change itself the file stays well
    /// formed. The node circles would send a careless walk over the tree round without end, and
    /// 1e99 is valid JSON but too large for a float.
    /// </summary>
    [Theory]
    [InlineData("\"children\":[3]", "\"children\":[0]")]     // a circle through the root
    [InlineData("\"children\":[3]", "\"children\":[2]")]     // a node below itself
    [InlineData("\"children\":[3]", "\"children\":[9]")]
    [InlineData("\"skins\"", "\"skuns\"")]
    [InlineData("\"WEIGHTS_0\"", "\"WEIGHTS_9\"")]
    [InlineData("1.25,", "1e99,")]                           // the root's scale
    [InlineData("glTF", "junk")]
    public void A_broken_model_is_one_log_line_and_a_capsule(string sound, string broken)
    {
        var good = ActorRig.Model(["a_u"], "Wait");
        _r.Npcs(ActorRig.With(good, sound, broken), good);
        // Two npcs share the broken template, yet only one warning may appear. The third has a
        // sound model and must not suffer from the other's failure.
        var (first, second, other) = (_r.Npc(1), _r.Npc(1), _r.Npc(2));

        Assert.NotNull(_r.Start(other).Lod);
        Assert.All([first, second], o => Assert.NotNull(_r.Director.Views[o.ObjectId].Object.Find("柱子")));
        Assert.StartsWith("[NPC模型] 1 载入失败：", Assert.Single(_r.Warnings));
    }

    [Fact]
    public void Idle_prototypes_go_three_at_a_time_beyond_the_kept_ones_and_the_rest_after_a_while()
    {
        Device.IsMobile = true;
        _r.Npcs([.. Enumerable.Repeat(ActorRig.Model(["a_u"]), 26)]);
        // These 25 are loaded but have no clone, so they are idle from the start; number 26 is
        // held by a clone.
        for (var id = 1; id <= 25; id++) NpcModels.Get(id);
        var used = CharacterRig.Clone(NpcModels.Get(26)!, null);

        var left = new List<int>();
        for (var pass = 0; pass < 14; pass++, _r.Frame(5))
        {
            NpcModels.Trim();
            left.Add(NpcModels.LiveCount);
        }
        // Of 26, three go in the first pass and two in the second, which leaves 20 idle ones and
        // the used one. That holds up to the pass at 25 s; from 30 s on the kept ones go too,
        // three a pass, until only the used one remains.
        Assert.Equal([23, 21, 21, 21, 21, 21, 18, 15, 12, 9, 6, 3, 1, 1], left);
        Assert.True(used.Source!.Exists);
    }

    [Fact]
    public void Changing_clothes_and_hair_again_and_again_leaves_one_set_and_in_the_end_no_use()
    {
        Wardrobe();
        // Item 1 is given twice and 99 is in no index; neither may add a part or fail.
        var rig = RaceModels.Preview("MFighter", new SceneObject("stage"), 0, 0, [1, 1, 2, 99])!;
        ArmorModels.SetLook(rig, "MFighter", 0, 7, 0);
        ArmorModels.Apply(rig, "MFighter", [1, 1, 2]);
        // The coat replaces the body's upper part and the robe its legs. The robe names no picture
        // and keeps the one in its own file, and the second mesh of item 2, gone, is in no archive
        // and is left out.
        Assert.Equal(["body_b@skin", "body_f@face", "body_g@skin", "coat_u@red", "hair@hair_t03_a", "robe@skin"], Shown(rig));

        // Looks that change while the body is off must not undress it; a style without hair brings the body's own back.
        rig.Object.Active = false;
        ArmorModels.SetLook(rig, "MFighter", 1, 0, 0);
        rig.Object.Active = true;
        Assert.Equal(["body_ah@skin", "body_b@skin", "body_bh@skin", "body_f@face", "body_g@skin", "coat_u@red", "robe@skin"], Shown(rig));

        ArmorModels.Apply(rig, "MFighter", [1]);
        // Without the robe the body's own legs must come back, or there would be a gap.
        Assert.Contains("body_l@skin", Shown(rig));
        // Clothes hang on the bones of the body that wears them, not on a skeleton of their own;
        // otherwise they would not follow its clips.
        Assert.Same(rig.Bones["R Hand"], rig.Parts["装备:coat_u"].Bones[1]);

        // The mesh is fetched while the rig still has it, to see later whether it was really
        // freed.
        var coat = rig.Parts["装备:coat_u"].Mesh!;
        rig.Object.Destroy();
        _r.Frame();
        Assert.Equal(0, ArmorModels.UsedCount);
        // Unused clothes are kept for IdleSeconds, so trimming has an effect only after that time.
        _r.Frame(ArmorModels.IdleSeconds);
        for (var pass = 0; pass < 2; pass++, _r.Frame(5)) ArmorModels.Trim();
        Assert.False(coat.Exists);
    }

    [Fact]
    public void Workers_decode_every_picture_of_an_entry_a_change_of_clothes_and_one_who_was_long_out_of_sight()
    {
        Wardrobe();
        // At 1900 a figure is beyond the card distance and is never drawn, but its clothes are
        // loaded and held all the same.
        var (near, far) = (_r.Player(), _r.Player(1900));
        (far.PaperdollDisplay[5], far.HairColor) = (2, 3);

        var (main, onMain) = (Environment.CurrentManagedThreadId, new List<bool>());
        File.Delete(Path.Combine(_r.Data, "Armor/MFighter-发型.zip"));
        _r.Zip("Armor/MFighter-发型.zip",
            ("meshes/hair.glb", ActorRig.Model(["hair"])), ("tex/hair_t00_a.png", CutPng), ("tex/face.png", CutPng), ("tex/blue.png", CutPng));
        // Item 1 now needs the cut blue picture, which is first asked for when the near one
        // changes, after the entry is complete.
        _r.Write("Armor/装备模型索引.json", """{"1": {"MFighter": [["coat_u", "blue"]]}, "2": {"MFighter": [["robe", "red"]]}}""");
        Log.Written += Note;
        try
        {
            _r.Director.Init(_r.S);
            _r.Until(() => _r.Director.Ready);
            near.PaperdollDisplay[5] = 1;
            _r.S.World.RaiseChanged(near);
            _r.Until(() => Shown(_r.Director.Views[near.ObjectId].Lod!.Fine!).Contains("coat_u@blue"));
        }
        finally
        {
            Log.Written -= Note;
        }
        // Three entries mean that hair, face and blue were decoded once each; false means that
        // none of it ran on the main thread, where it would hold up a frame.
        Assert.Equal([false, false, false], onMain);

        var red = ArmorModels.Tex("MFighter", "red")!;
        // Fifty passes of 5 s make 250 s of trimming. The red picture survives only because the
        // far one's use of it counts.
        for (var pass = 0; pass < 50; pass++, _r.Frame(5)) ArmorModels.Trim();
        Assert.True(red.Exists);   // the far one's, who has never been shown

        foreach (var o in new[] { near, far }) _r.S.World.Remove(o.ObjectId);
        _r.Frame();
        Assert.Equal(0, ArmorModels.UsedCount);

        void Note(LogLevel level, string line)
        {
            // The handler runs on the decoding threads, so the list needs the lock.
            lock (onMain)
                if (line.Contains("ends too early")) onMain.Add(Environment.CurrentManagedThreadId == main);
        }
    }

    [Fact]
    public void The_own_character_changes_though_the_workers_are_busy_with_others()
    {
        Wardrobe();
        // Two cut pictures, one for each of the two workers that are to be held up.
        _r.Zip("Armor/MFighter-时装.zip", ("tex/a.png", CutPng), ("tex/b.png", CutPng));
        _r.Write("Armor/装备模型索引.json", """{"1": {"MFighter": [["coat_u", "red"]]}, "2": {"MFighter": [["", "a"], ["", "b"]]}}""");
        var me = _r.S.World.Me = _r.Player();
        var view = _r.Start(me);

        using var busy = new CountdownEvent(2);
        var release = new TaskCompletionSource();
        Log.Written += Stall;
        try
        {
            ArmorModels.Prefetch("MFighter", [2]);
            // From here on both decoders stand still inside the log handler, so nothing handed to
            // them can finish before the release.
            Assert.True(busy.Wait(TimeSpan.FromSeconds(30)));
            // This puts the red coat among the work that is stuck. The own character must get it
            // without waiting for that.
            ArmorModels.Prefetch("MFighter", [1]);   // one of the others wears the same
            me.PaperdollDisplay[10] = 1;
            _r.S.World.RaiseChanged(me);
            _r.Until(() => Shown(view.Lod!.Fine!).Contains("coat_u@red"));
        }
        finally
        {
            // The handler goes first: a further warning would signal a countdown already at zero,
            // which throws. The release must come even when an assertion fails, or the workers
            // would hang for good.
            Log.Written -= Stall;
            release.SetResult();
        }

        void Stall(LogLevel level, string line)
        {
            if (!line.Contains("ends too early")) return;
            busy.Signal();
            release.Task.Wait();
        }
    }

    [Fact]
    public void The_own_figure_shows_what_a_tailor_lets_it_try_on_until_it_leaves_him()
    {
        Wardrobe();
        // Items 1, 2, 3 and 5 cover single parts, item 4 is a robe over top and legs, and item 6
        // has a model for another race only.
        _r.Write("Armor/装备模型索引.json", """
            {"1": {"part": 21, "MFighter": [["top_u"]]}, "2": {"part": 22, "MFighter": [["legs_l"]]}, "3": {"part": 23, "MFighter": [["boots_b"]]},
             "4": {"part": 8, "MFighter": [["robe"]]}, "5": {"part": 21, "MFighter": [["vest_u"]]}, "6": {"part": 21, "MElf": [["vest_u"]]}}
            """);
        _r.Write("Weapons/武器模型索引.json", """{"11": {"type": 1, "handness": 1}, "12": {"type": 0}, "13": {"type": 1, "handness": 2}, "14": {"type": 0}}""");
        string[] meshes = ["top_u", "legs_l", "boots_b", "robe", "vest_u"];
        _r.Zip("Armor/MFighter.zip", [.. meshes.Select(mesh => ($"meshes/{mesh}.glb", ActorRig.Model([mesh])))]);
        var (me, tailor) = (_r.S.World.Me = _r.Player(), _r.S.Preview);
        (me.PaperdollDisplay[10], me.PaperdollDisplay[11], me.PaperdollDisplay[12]) = (1, 2, 3);
        (me.PaperdollDisplay[7], me.PaperdollDisplay[8]) = (11, 12);
        var view = _r.Start(me);
        // A copy, to prove at the end that trying on never wrote into the character's real
        // equipment.
        int[] own = [.. me.PaperdollDisplay];
        tailor.Items.AddRange(((int[])[4, 5, 6, 13, 14, 99]).Select(id => new PreviewItem(id, 0, 0, 10)));

        tailor.Open = true;
        See([], "boots_b legs_l top_u", (11, 12));
        // The robe takes the place of top and legs together, while the boots stay.
        See([4], "boots_b robe", (11, 12));
        // Only 5 counts: 6 has nothing for this race, 99 has no model and 0 is an empty place.
        See([5, 6, 99, 0], "boots_b legs_l vest_u", (11, 12));
        // Of these only 13 is on offer, so the others change nothing. It is two-handed and
        // therefore empties the left hand.
        See([3, 12, 13, 1, 2], "boots_b legs_l top_u", (13, 0));   // a server that names his own things, too
        See([14], "boots_b legs_l top_u", (11, 14));

        See([13, 4], "boots_b robe", (13, 0));
        // A real change during the fitting must show through the preview: the boots go, the robe
        // and the weapon tried on remain.
        me.PaperdollDisplay[12] = 0;
        _r.S.World.RaiseChanged(me);   // he takes his boots off meanwhile
        See([13, 4], "robe", (13, 0));
        PreviewRequests.Close(_r.S);
        // See fills Worn again, but with the window closed it no longer has any effect.
        See([13, 4], "legs_l top_u", (11, 12));
        own[12] = 0;
        Assert.Equal(own, me.PaperdollDisplay);

        void See(int[] worn, string clothes, (int, int) hands)
        {
            // Cleared first, since a shorter list would otherwise leave items of the previous call
            // behind.
            Array.Clear(tailor.Worn);
            worn.CopyTo(tailor.Worn, 2);
            tailor.Raise();
            _r.ReadAll();
            _r.Run(0.1f);
            // Grafted parts carry the tag before their mesh name, which keeps the body's own parts
            // out of the comparison.
            var grafts = view.Lod!.Fine!.Parts.Keys.Where(name => name.StartsWith(ArmorModels.Tag, StringComparison.Ordinal));
            Assert.Equal(clothes, string.Join(' ', grafts.Select(name => name[ArmorModels.Tag.Length..]).Order(StringComparer.Ordinal)));
            Assert.Equal(hands, ActorView.HeldBy(me, isMe: true));
        }
    }

    [Fact]
    public void Reading_all_races_ahead_decodes_no_picture_and_a_file_replaced_since_is_read_anew()
    {
        _r.Body("MFighter", "Wait");
        _r.Body("MElf", "Wait");
        TexCache.Root = _r.Data;
        // Hits and misses together count every request to the picture cache, so an unchanged sum
        // means that none was made.
        var decoded = CharTexCache.Hits + CharTexCache.Misses;
        RaceModels.PrefetchAll();
        _r.Run(0.1f);
        // There is no event to wait for when nothing should happen, so work in the background gets
        // a moment to show itself.
        Thread.Sleep(100);
        Assert.Equal(decoded, CharTexCache.Hits + CharTexCache.Misses);

        TexCache.Root = "";
        // The file was already read ahead with one clip. Finding two afterwards proves that the
        // earlier bytes were dropped.
        _r.Body("MElf", "Wait", "Run");
        DataCaches.PackInstalled();
        Assert.Equal(["Wait", "Run"], RaceModels.Get("MElf").Orig!.ClipNames);
    }

    [Fact]
    public void A_pack_that_replaces_an_archive_an_index_or_the_names_takes_effect()
    {
        Wardrobe();
        // Names.Dir is static and would carry over into other tests, hence the restore in finally.
        var names = Names.Dir;
        Names.Dir = _r.Data;
        try
        {
            _r.Write("Weapons/武器模型索引.json", """{"1": {"handness": 2}}""");
            // These lookups also fill the caches, with the failures for item 2 and blue among
            // them, so the later ones prove that a remembered miss is forgotten as well.
            Assert.Equal(("2HS", "Hand", null), (WeaponModels.Stance(1, 0), WeaponModels.Stance(2, 0), ArmorModels.Tex("MFighter", "blue")));

            // Item 2 is still in no weapon index. It gets its stance from item 1, which has the
            // same name, 剑.
            _r.Write("itemname.tsv", "1\t剑\n2\t剑\t锐利");
            _r.Zip("Armor/MFighter-时装.zip", ("tex/blue.png", ActorRig.Png));
            DataCaches.PackInstalled();
            Assert.Equal(("2HS", "blue"), (WeaponModels.Stance(2, 0), ArmorModels.Tex("MFighter", "blue")?.Name));

            // Item 2 must follow the new entry of item 1, so what was derived through the name has
            // to be dropped too.
            _r.Write("Weapons/武器模型索引.json", """{"1": {"handness": 10}}""");
            DataCaches.PackInstalled();
            Assert.Equal("Dual", WeaponModels.Stance(2, 0));
        }
        finally
        {
            Names.Dir = names;
        }
    }

    [Fact]
    public void What_a_late_pack_brings_appears_on_those_who_are_there()
    {
        _r.Body("MFighter", "Wait");
        var (elf, npc) = (_r.Player(), _r.Npc());
        (elf.Race, elf.PaperdollDisplay[5]) = (1, 1);
        var (fighter, view) = (_r.Player(), _r.Start(elf));
        _r.S.World.RaiseAppeared(fighter);
        fighter.PaperdollDisplay[5] = 1;
        // No elf body is installed yet, so the elf goes about in the fighter's.
        Assert.Equal("MFighter", view.Lod!.Orig!.Object.Name);

        Wardrobe();
        _r.Body("MElf", "Wait");
        _r.Npcs(ActorRig.Model(["a_u"], "Wait"));
        // No changed event is raised after this: those present must pick up body, model and
        // clothes on their own.
        DataCaches.PackInstalled();
        _r.Until(() => view.Lod.Orig!.Object.Name == "MElf" && _r.Director.Views[npc.ObjectId].Lod != null
            && Shown(_r.Director.Views[fighter.ObjectId].Lod!.Fine!).Contains("coat_u@red"));
        // A body that was replaced must have left the crowd, or there would be more actors than
        // figures.
        Assert.Equal(3, _r.Crowd.Actors.Count);
    }

    [Fact]
    public void Replaced_bodies_clothes_and_weapons_appear_on_those_who_are_there()
    {
        var (player, npc) = (_r.Player(), _r.Npc());
        (player.PaperdollDisplay[5], player.PaperdollDisplay[2]) = (1, 5);
        Fill(10);
        var view = _r.Start(player);
        _r.Until(() => Seen() == "1; 1; 10");

        // All names stay the same and only the contents change, so the test compares the width of
        // the pictures and the length of the blade.
        _r.Skin = new Picture(2, 2).ToPng();
        Fill(20);
        DataCaches.PackInstalled();
        _r.Until(() => Seen() == "2; 2; 20");

        void Fill(int blade)
        {
            Wardrobe();
            _r.Npcs(ActorRig.Model(_r.Skin, ["a_u"], "Wait"));
            _r.Write("Weapons/武器模型索引.json", """{"5": {"r": "sword.glb", "type": 1, "handness": 1}}""");
            _r.Write("Weapons/sword.glb", ActorRig.Blade(blade));
        }

        // How wide the pictures are, and how long the blade.
        string Seen() => $"{Widths(view.Lod!.Fine!)}; {Widths(_r.Director.Views[npc.ObjectId].Lod?.Orig)}; "
            + ((MeshRenderer?)view.Lod.Fine!.Attached.FirstOrDefault())?.Mesh!.Bounds.Max.Z;

        // Distinct leaves one number only if every live part has the same picture width; a figure
        // renewed in part would read "1, 2" and not match.
        static string Widths(CharacterRig? rig) => string.Join(", ", (rig?.Object.GetInChildren<SkinnedRenderer>() ?? []).Where(part => part.IsLive)
            .Select(part => part.Material!.MainTexture!.Width).Distinct());
    }

    [Fact]
    public void Who_is_drawn_as_a_card_is_seen_in_new_clothes_and_with_a_new_weapon_within_two_seconds()
    {
        Wardrobe();
        _r.Write("Weapons/武器模型索引.json", """{"5": {"r": "sword.glb", "type": 1, "handness": 1}}""");
        _r.Write("Weapons/sword.glb", ActorRig.Blade(10));
        // Forty nearer players use up the budget of bodies, so the one at 300, who would otherwise
        // have a body, is drawn as a card.
        for (var i = 0; i < 40; i++) _r.Player();
        var o = _r.Player(300);
        var lod = _r.Start(o).Lod!;
        _r.Run(2);
        // The two changes run one after the other, so the second key must differ from one that
        // already has the coat in it.
        foreach (var change in (Action[])[() => o.PaperdollDisplay[5] = 1, () => o.PaperdollDisplay[2] = 5])
        {
            var before = lod.CardKey;
            change();
            _r.S.World.RaiseChanged(o);
            _r.ReadAll();
            _r.Run(2);
            // The new look must reach the card without the body being shown in between to carry
            // it.
            Assert.Equal(("照片", false), (lod.TierName, lod.Orig!.Shown));
            Assert.NotEqual(before, lod.CardKey);
        }
        Assert.Contains("coat_u@red", lod.CardKey);
        Assert.Contains("sword", lod.CardKey);
    }

    [Fact]
    public void Weapons_come_from_the_winning_pack_point_forward_and_decide_the_stance()
    {
        _r.Body("MFighter", "Wait_1HS", "Wait_Shield", "Wait_Dual");
        _r.Write("Weapons/武器模型索引.json", """
            {"1": {"r": "sword.glb", "type": 1, "handness": 1}, "2": {"r": "shield.glb", "type": 0},
             "3": {"r": "sword.glb", "l": "sword.glb", "type": 8, "handness": 6}, "4": {"r": "../Animations/MFighter-绑骨.glb", "type": 1}}
            """);
        // This archive wins over b.zip, although its sword lies in a subfolder and is written in
        // capitals. The blade points backwards at -30, so the 30 below shows that it was turned
        // round.
        _r.Zip("Weapons/a自定义.zip", ("deep/SWORD.glb", ActorRig.Blade(-30)));
        _r.Zip("Weapons/b.zip", ("sword.glb", ActorRig.Blade(10)), ("shield.glb", ActorRig.Blade(20)));
        _r.Write("Weapons/c.zip", "no zip");

        var rig = RaceModels.Preview("MFighter", new SceneObject("stage"), 1, 2)!;
        // Preview has already attached the same pair; doing it again must not leave four weapons.
        WeaponModels.Attach(rig, 1, 2);
        Assert.Equal("Wait_Shield", rig.Current);
        Assert.Equal(["Weapon_R_Bone", "Weapon_L_Bone"], rig.Object.GetInChildren<MeshRenderer>().Select(r => r.Object.Parent!.Parent!.Name));
        var (sword, shield) = (((MeshRenderer)rig.Attached[0]).Mesh!.Bounds, ((MeshRenderer)rig.Attached[1]).Mesh!.Bounds);
        Assert.Equal((30, 20), (MathF.Round(sword.Max.Z), MathF.Round(shield.Max.Y)));
        Assert.Contains("c.zip 打不开", Assert.Single(_r.Warnings));

        (int, int, string, int)[] cases = [(0, 2, "Hand", 1), (1, 0, "1HS", 1), (1, 1, "1HS", 1), (1, 77, "Shield", 1), (3, 3, "Dual", 2), (4, 0, "1HS", 0)];
        foreach (var (right, left, stance, models) in cases)
        {
            WeaponModels.Attach(rig, right, left);
            Assert.Equal((stance, models), (WeaponModels.Stance(right, left), rig.Attached.Count));
        }
    }

    /// <summary>
    /// Compares row by row with a small tolerance, because the chains of products differ in their
    /// last digits. The translation is in the fourth row.
    /// </summary>
    private static void Same(Matrix4x4 wanted, Matrix4x4 got) =>
        Assert.True(Enumerable.Range(0, 4).All(row => Vector4.Distance(wanted[row], got[row]) < 0.001f), $"{got} is not {wanted}");

    /// <summary>
    /// Lists what is really drawn: parts hidden by clothes are not live and drop out. Ordinal
    /// sorting makes the result independent of the order of grafting and of the culture.
    /// </summary>
    private static string[] Shown(CharacterRig rig) =>
        [.. rig.Object.GetInChildren<SkinnedRenderer>().Where(p => p.IsLive)
            .Select(p => $"{p.Mesh!.Name}@{p.Material!.MainTexture!.Name}").Order(StringComparer.Ordinal)];

    /// <summary>
    /// Writes body, clothes and hair for MFighter from the current _r.Skin, so a test that changes
    /// Skin calls it again. Some entries are uneven on purpose of the tests: the index says red
    /// where the archive has RED.png, names a mesh gone that is nowhere, and asks for hair_t00_a
    /// where only hair_t03_a exists.
    /// </summary>
    private void Wardrobe()
    {
        _r.Body("MFighter", "Wait");
        _r.Write("Armor/装备模型索引.json", """{"1": {"part": 9, "MFighter": [["coat_u", "red"]]}, "2": {"part": 8, "MFighter": [["robe"], ["gone", "red"]]}}""");
        _r.Write("Armor/发型索引.json", """{"MFighter": {"styles": [["hair", "hair_t00_a", "", ""], ["hair", "", ""]], "face": {"tex": ["face"]}}}""");
        _r.Zip("Armor/MFighter.zip",
            ("meshes/coat_u.glb", ActorRig.Model(_r.Skin, ["coat_u"])), ("meshes/robe.glb", ActorRig.Model(_r.Skin, ["robe"])), ("tex/RED.png", _r.Skin));
        _r.Zip("Armor/MFighter-发型.zip", ("meshes/hair.glb", ActorRig.Model(_r.Skin, ["hair"])), ("tex/hair_t03_a.png", _r.Skin), ("tex/face.png", _r.Skin));
    }
}
