/*
 * Drives an actor's view frame by frame and checks where it stands and which clip it plays. A test
 * puts an object into the rig, starts its view, changes the object's state as the server would,
 * runs some frames and reads the view. Models, weapon index and skill tables are given to the rig
 * before the view starts. xUnit makes a new instance for each test, so each has its own rig. The
 * game's x is shown along Z, its y along X and its z as height.
 */
using System.Numerics;
using Zq.Actor.Model;
using Zq.Actor.Presence;
using Zq.Data.Common;
using Zq.Engine.Scenes;
using Zq.World.Map;

namespace Zq.Client.Tests.Actors;

public sealed class ViewTests : IDisposable
{
    private static readonly Vector3 Ahead = new(0, 0, 500);

    private readonly ActorRig _r = new();

    public void Dispose() => _r.Dispose();

    [Fact]
    public void It_walks_to_the_goal_stops_short_of_it_and_jumps_only_when_far_off()
    {
        var o = _r.Npc(x: 0);
        // 350 degrees of a full turn of 65536. The goal lies at about 2 degrees (10 aside on 300
        // ahead), so the short way is 12 degrees through 0: Forward.X goes from -0.174 up to
        // 0.033, and a turn the other way would leave the range checked below.
        o.Heading = 65536 * 350 / 360;
        var view = _r.Start(o);
        (o.Moving, o.DestX, o.DestY, o.StopDistance, o.RunSpeed, o.MoveSeq) = (true, 300, 10, 40, 100, 1);
        _r.Frame();
        Assert.InRange(view.Object.Forward.X, -0.17f, 0.04f);    // through 0, not round the back
        _r.Run(3);
        // The goal at 300 less the stop distance of 40. At 100 a second that takes 2.6 of the 3
        // seconds.
        Assert.Equal(260, view.ViewPos.Z, 1.1f);

        (o.X, o.Y, o.DestX, o.MoveSeq) = (201, 9, -500, 2);
        // The server's place is now 59 behind the view, which still counts as near: the view walks
        // and LastSnap stays 0. The next change puts it almost 70 away, and the view jumps to 190
        // and walks about 1 in the same frame.
        _r.Frame();
        Assert.Equal(0, view.LastSnap);
        (o.X, o.MoveSeq) = (190, 3);
        _r.Frame();
        Assert.Equal(189, view.ViewPos.Z, 0.1f);
    }

    [Fact]
    public void It_rises_smoothly_to_a_near_floor_and_at_once_after_a_teleport()
    {
        float floor = 0;
        _r.Director.Geo = (_, _, _) => floor;
        var o = _r.Npc();
        var view = _r.Start(o);
        floor = 300;
        _r.Run(0.5f);
        // The range fits a climb of 300 a second: 150 in half a second, less 9 if the floor is
        // noticed 0.03 seconds late.
        Assert.InRange(view.ViewPos.Y, 140.9f, 150.1f);   // who stands notices a new floor up to three frames late

        (o.X, o.LastMoveKind) = (130, "TeleportToLocation");
        _r.S.World.RaiseChanged(o);
        _r.Frame();
        // Height and place both arrive within one frame, where the climb above needed a second for
        // the same 300.
        Assert.Equal(new Vector3(0, 300, 130), view.Object.Position);
    }

    /// <summary>
    /// Lays water with its surface at the height "depth" over the place where the test's body
    /// stands. Call it before the view starts, as the tests read the height right after Start.
    /// </summary>
    private void Sea(double depth) => WaterSurface.Build(
        new SceneObject("sea"), new() { ["rect"] = new List<object?> { 0.0, -50.0, 500.0, 50.0 }, ["z"] = depth }, new SourceFiles(_r.Data));

    /// <summary>
    /// A floating body hangs 32 below the surface: 300 gives 268 and 41 gives 9. At 40 it still
    /// stands on the floor and plays the clip for land. The dead stay at the bottom however deep
    /// the water is.
    /// </summary>
    [Theory]
    [InlineData(40, false, 0, "Wait")]
    [InlineData(41, false, 9, "SwimWait")]
    [InlineData(300, false, 268, "SwimWait")]
    [InlineData(300, true, 0, "Death")]
    public void In_deep_water_the_living_float_below_the_surface(int depth, bool dead, float height, string clip)
    {
        _r.Body("MFighter", "Wait", "Swim", "SwimWait", "Death");
        Sea(depth);
        var o = _r.Player();
        o.IsDead = dead;
        var view = _r.Start(o);
        Assert.Equal((height, clip), (view.ViewPos.Y, view.Lod!.ShownRig!.Current));
    }

    /// <summary>The game tells a cave by where the player is shown: lifted once, he would swim above it for good.</summary>
    [Fact]
    public void The_water_above_a_cave_lifts_nobody()
    {
        (_r.Director.Ground, _r.Director.Geo) = ((_, _) => 500, (_, _, _) => 0);
        // Ground says 500 and the floor is at 0, so the ground lies between the body and the
        // surface at 800. By depth alone he would float at 768.
        Sea(800);
        Assert.Equal(0, _r.Start(_r.Player()).Obj.Here.Z);
    }

    [Fact]
    public void A_passenger_stands_on_the_deck_and_not_on_the_floor_below()
    {
        _r.Director.Geo = (_, _, _) => 0;
        var o = _r.Npc();
        var view = _r.Start(o);
        (o.Z, o.LastMoveKind) = (200, "Vehicle");
        // The kind of move "Vehicle" makes the height that the server gives count, here 200,
        // although the floor is at 0.
        _r.Run(1);
        Assert.Equal(200, view.ViewPos.Y, 0.1f);

        // The ship has sailed on since the server last told where it is.
        view.Deck = _ => new(150, 260, 0);
        _r.Frame();
        Assert.Equal(new(150, 260, 0), view.ViewPos);

        (o.LastMoveKind, o.MoveSeq, view.Deck) = ("GetOffVehicle", o.MoveSeq + 1, null);
        // With the deck gone and the kind changed, the floor decides again, and the view is down
        // on it after a single frame.
        _r.Frame();
        Assert.Equal(0, view.ViewPos.Y);
    }

    /// <summary>
    /// The server's floor gives way to terrain 30 below it, but not to terrain 50 below. Scenery is
    /// taken up to 16 above that floor (66, not 66.01) and not when it is steep (upward 0.4). With
    /// the floor at 4, terrain 4 away beats scenery 8 away; scenery at -9 loses to terrain at 0
    /// although it is nearer to -10. With nothing known the answer is null.
    /// </summary>
    [Theory]
    [InlineData(30f, 0f, null, 1f, 0f)]
    [InlineData(50f, 0f, null, 1f, 50f)]
    [InlineData(50f, 0f, 66f, 1f, 66f)]
    [InlineData(50f, 0f, 66.01f, 1f, 50f)]
    [InlineData(50f, 0f, 45f, 0.4f, 50f)]
    [InlineData(4f, 0f, 12f, 1f, 0f)]
    [InlineData(-10f, 0f, -9f, 1f, 0f)]
    [InlineData(null, null, 5f, 1f, 5f)]
    [InlineData(null, null, null, 1f, null)]
    public void Feet_go_to_scenery_terrain_or_the_servers_floor(float? geo, float? terrain, float? hit, float upward, float? expected) =>
        Assert.Equal(expected, StandHeight.Choose(geo ?? 0, geo, terrain, hit is { } y ? [new(y, upward)] : []));

    [Fact]
    public void A_player_plays_what_his_state_and_his_weapon_call_for()
    {
        // "=0.5" is a clip's length in seconds. The list has gaps on purpose: there is no bow clip
        // for walking or for waiting in combat, so the archer must fall back to the _1HS clips
        // there, and Social_bow_M has to be found despite its small b.
        _r.Body("MFighter", "Wait_1HS", "Wait_Hand", "Wait_Bow", "Run_1HS", "Run_Bow", "Walk_1HS", "AtkWait_1HS", "SitWait", "ChairSit=0.5", "ChairWait",
            "DeathWait_M", "Death_M=0.5", "Social_bow_M");
        _r.Write("Weapons/武器模型索引.json", """{"5": {"type": 1, "handness": 5}}""");
        var o = _r.Player();
        var view = _r.Start(o);
        (Action Change, float Seconds, string Clip)[] story =
        [
            (() => { }, 0.1f, "Wait_Hand"),
            (() => o.PaperdollDisplay[2] = 5, 0.1f, "Wait_Bow"),
            (() => o.InCombat = true, 0.1f, "AtkWait_1HS"),
            (() => view.PlaySocial(7), 0.5f, "Social_bow_M"),
            (() => (o.Moving, o.DestX, o.MoveSeq) = (true, 140, 1), 0.1f, "Run_Bow"),
            (() => o.Running = false, 0.1f, "Walk_1HS"),
            (() => o.StoreType = 1, 0.5f, "SitWait"),
            (() => (o.Sitting, _r.S.WorldExtra.SittingOn[o.ObjectId]) = (true, 9), 0.4f, "ChairSit"),
            (() => { }, 0.2f, "ChairWait"),
            (() => o.IsDead = true, 0.4f, "Death_M"),
            (() => { }, 0.2f, "DeathWait_M"),
            (() => (o.IsDead, o.Sitting, o.StoreType, o.InCombat) = (false, false, 0, false), 0.3f, "Wait_Bow"),
            (() => o.IsDead = true, 0.1f, "Death_M"),
        ];
        // The steps build on each other: state that a step sets stays until a later one changes
        // it, so their order matters. The seconds count as well: ChairSit lasts 0.5, so it still
        // shows after 0.4 and has given way to ChairWait 0.2 later.
        foreach (var (change, seconds, clip) in story)
        {
            change();
            _r.S.World.RaiseChanged(o);
            _r.Run(seconds);
            Assert.Equal(clip, Rig(view).Current);
        }
        Assert.Equal(0.1f, Rig(view).ClipTime, 0.02f);    // the second death falls too
    }

    [Theory]
    [InlineData("_BowGun_M", "_Bow_M")]
    [InlineData("_BowGun_M", "_bow_m")]
    [InlineData("_BowGun", "_Bow")]
    public void An_archer_plays_no_crossbow_clip_that_comes_before_his_own(string crossbow, string bow)
    {
        // The crossbow clips stand first in the model, and their names contain "_Bow" too. A
        // search that took the first name with that beginning would hand them to the archer.
        _r.Body("MFighter", "Wait" + crossbow, "Atk01" + crossbow, "Atk02" + crossbow, "Wait" + bow, "Atk01" + bow, "Atk02" + bow);
        _r.Write("Weapons/武器模型索引.json", """{"5": {"type": 1, "handness": 5}, "8": {"type": 1, "handness": 8}}""");
        var o = _r.Player();
        o.PaperdollDisplay[2] = 5;
        var view = _r.Start(o);
        Assert.Equal("Wait" + bow, Rig(view).Current);
        // The third blow is the first one again: two blows take turns.
        foreach (var blow in (string[])["Atk01", "Atk02", "Atk01"])
        {
            view.PlayAttack(Ahead);
            Assert.Equal(blow + bow, Rig(view).Current);
        }
        // Item 8 still gets the crossbow's clip, so these clips are passed over for the bow only.
        Assert.Equal(["Wait" + bow, "Wait" + crossbow], ((int[])[5, 8]).Select(item => RaceModels.Preview("MFighter", view.Object, item, 0)!.Current));
    }

    [Fact]
    public void Blows_keep_the_rhythm_and_who_is_found_dead_lies()
    {
        _r.Npcs(ActorRig.Model(["a_u"], "Wait", "Atk01=1.2", "damagefly", "Death"));
        var (o, corpse) = (_r.Npc(), _r.Npc());
        corpse.IsDead = corpse.SpawnedDead = true;
        var view = _r.Start(o);
        // The corpse's clip is already a second or more in, so nobody sees him fall who was dead
        // when he appeared.
        Assert.InRange(Rig(_r.Director.Views[corpse.ObjectId]).ClipTime, 1, 2);

        view.PlayHurt();
        // The model has a clip "damagefly", yet being hurt must not play it.
        Assert.Equal("Wait", Rig(view).Current);
        view.PlayAttack(Ahead);
        _r.Run(1);
        view.PlayAttack(Ahead);
        _r.Run(0.5f);
        // The clip of 1.2 seconds is pressed into 0.95, to be over before the next blow a second
        // later. Half a second in, it stands at 0.5 * 1.2 / 0.95 = 0.63; after a whole second Wait
        // is back.
        Assert.Equal(0.5f * 1.2f / 0.95f, Rig(view).ClipTime, 0.01f);
        _r.Run(0.5f);
        Assert.Equal("Wait", Rig(view).Current);
    }

    [Fact]
    public void Who_has_no_blow_goes_on_breathing_after_an_attack()
    {
        _r.Npcs(ActorRig.Model(["a_u"], "Wait"));
        var view = _r.Start(_r.Npc());
        view.PlayAttack(Ahead);
        _r.Run(1.5f);
        // Current would say Wait for a clip that stands still too, so the height of a bone is read
        // instead.
        Assert.Equal(15, Rig(view).Bones["Hip"].LocalPosition.Y, 0.5f);
    }

    [Fact]
    public void A_buff_is_held_at_its_peak_and_a_spell_ends_with_its_throw_or_where_it_is_broken_off()
    {
        _r.Npcs(ActorRig.Model(["a_u"], "Wait", "CastMid_A_x", "CastMid_x", "CastLong_MElf=3", "MagicShot=0.5"));
        // The table has a remark, a blank after a letter and a line whose id is no number; skills
        // 1 and 2 must be read all the same. D and d are different letters: the first is held, the
        // second ends in a throw.
        _r.Write("Animations/技能动作.tsv", "# id\tletter\n1\tD \nx\tD\n2\td");
        var view = _r.Start(_r.Npc());
        view.PlayCast(2000, Ahead, 1);
        Assert.Equal(0, view.ReleaseLead);
        _r.Run(1.9f);
        Assert.Equal(0.95f, Rig(view).ClipTime, 0.02f);
        _r.Run(0.2f);
        Assert.Equal("Wait", Rig(view).Current);

        // Below 1000 ms the throw starts at once; from 1000 on CastMid_x comes before it.
        view.PlayCast(999, Ahead, 2);
        Assert.Equal(("MagicShot", 0.2f, 0.5f), (Rig(view).Current, view.ReleaseLead, view.ReleaseFull));
        view.PlayCast(1000, Ahead, 2);
        Assert.Equal("CastMid_x", Rig(view).Current);
        _r.Run(1.1f);
        // This cancel comes 0.1 seconds after the cast of 1 second was due to end, so the throw
        // goes on. The next one comes at the start of a cast and ends it.
        _r.S.SkillExtra.RaiseCanceled(view.Obj.ObjectId);
        _r.Run(0.1f);
        Assert.Equal("MagicShot", Rig(view).Current);

        view.PlayCast(2000, Ahead, 2);
        _r.S.SkillExtra.RaiseCanceled(view.Obj.ObjectId);
        _r.Run(0.1f);
        Assert.Equal("Wait", Rig(view).Current);
        view.PlayCast(0, Ahead, 2);
        Assert.Equal("MagicShot", Rig(view).Current);

        // Who runs out of a spell is free for a quick one before any word of its end.
        _r.Run(1);
        view.PlayCast(5000, Ahead, 2);
        (view.Obj.Moving, view.Obj.DestX, view.Obj.RunSpeed, view.Obj.MoveSeq) = (true, 50, 100, view.Obj.MoveSeq + 1);
        _r.Run(1);
        Assert.Equal("Wait", Rig(view).Current);
        view.PlayCast(0, Ahead, 2);
        Assert.Equal("MagicShot", Rig(view).Current);
    }

    /// <summary>
    /// A cast speed of 0 gives the same leads as 333. The clips follow the length of the cast: with
    /// 600 ms C is reached after 0.25 seconds, while with 6000 ms and speed 50 A still runs after
    /// 2.4.
    /// </summary>
    [Theory]
    [InlineData(1, 2000, 333, -0.07f, 0.1f, -0.4f, 1f, "B")]
    [InlineData(1, 2000, 0, -0.07f, 0.1f, -0.4f, 1.7f, "C")]
    [InlineData(1, 600, 333, -0.334f, -0.3f, -0.4f, 0.25f, "C")]
    [InlineData(-1, 1000, 333, -0.56f, -0.2f, -0.56f, 0.3f, "B")]
    [InlineData(1, 6000, 50, 1.25f, 2.1f, -0.4f, 2.4f, "A")]
    public void A_class_sequence_is_fitted_to_the_cast(int hold, int hitMs, int castSpeed, float lead, float full, float fxStop, float after, string clip)
    {
        _r.Body("MFighter", "Wait", "A=0.5", "B=0.5", "C=0.5", "CastMid");
        _r.Write("Animations/技能动作.tsv", "1\tq\n2\tz");
        // The sequence is written unevenly: a small a for clip A, blanks around some of the signs
        // and a dash as one entry. The view has to find its clips all the same.
        _r.Write("Animations/技能动作真表.tsv", $"mfighter\t0\tq\t{hold}\ta > B>C > — > Cast");
        var o = _r.Player();
        o.CastSpd = castSpeed;
        var view = _r.Start(o);
        view.PlayCast(hitMs, Ahead, 2);
        Assert.Equal("Wait", Rig(view).Current);     // no line, no acting

        view.PlayCast(hitMs, Ahead, 1);
        // It comes while skill 1 is being cast and must leave the leads of that cast as they are.
        view.PlayCast(0, Ahead, 2);     // a potion
        Assert.Equal([lead, full, fxStop], [view.ReleaseLead, view.ReleaseFull, view.CastFxStopLead], (a, b) => MathF.Abs(a - b) < 0.001f);
        _r.Run(after);
        Assert.Equal(clip, Rig(view).Current);
    }

    /// <summary>
    /// Valid only once a view shows a model; before that Lod or ShownRig may be null and this
    /// throws.
    /// </summary>
    private static CharacterRig Rig(ActorView view) => view.Lod!.ShownRig!;
}
