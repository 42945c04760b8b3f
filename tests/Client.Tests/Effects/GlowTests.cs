/*
 * Checks which lights a weapon gets for an item, an enchant level and a hero flag, where they sit,
 * and how the bloom draws round them. The constructor writes a small data folder through the rig,
 * and xUnit makes a new instance for each test case, so a case may overwrite a table without
 * touching the next. Most tests take a character from Armed, call the static setters and compare
 * the sorted names that Lights finds. The scan test changes only the player's state and lets
 * components on the director notice it, while the bloom test renders real pixels.
 */
using System.Numerics;
using Zq.Actor.Effects;
using Zq.Actor.Model;
using Zq.Client.Tests.Actors;
using Zq.Engine;
using Zq.Engine.Graphics;
using Zq.Engine.Particles;
using Zq.Engine.Scenes;
using Zq.Engine.Tests.Graphics;

namespace Zq.Client.Tests.Effects;

public sealed class GlowTests : IDisposable
{
    /// <summary>
    /// Item ids, which are the keys of the weapon index written in the constructor. The first three
    /// also have a row in the weapon effects table; the shield has none and differs by its type 0.
    /// </summary>
    private const int Plain = 1, Flowing = 2, Heroic = 3, Shield = 4;

    /// <summary>
    /// Apostrophes stand for quotes until Write swaps them. The thresholds decide the cases below:
    /// at +3 nothing shows, from meshShow 4 the shell does, and from effectShow 7 the particles
    /// too.
    /// </summary>
    private const string Glow = """
        {'meshShow': 4, 'effectShow': 7, 'fadePeriod': 2, 'faces': ['f', 'f', 'f', 'f', 'f', 'f'],
         'levels': {'5': {'c1': [255, 0, 0], 'c2': [255, 0, 0], 'opacity': 0.5}, 'max': {'c1': [0, 0, 255], 'c2': [0, 0, 255], 'opacity': 1}}}
        """;

    private readonly ActorRig _r = new();

    public GlowTests()
    {
        // This is static state shared by all instances, so it has to point at this rig's folder
        // before a test asks for an effect.
        FxLibrary.ClientDataDir = _r.Data;
        _r.Body("MFighter", "Wait_1HS");
        _r.Write("Weapons/sword.glb", ActorRig.Blade(100));
        _r.Write("Weapons/shield.glb", ActorRig.Blade(10));
        Write("Weapons/武器模型索引.json", """
            {'1': {'r': 'sword.glb', 'type': 1}, '2': {'r': 'sword.glb', 'type': 1}, '3': {'r': 'sword.glb', 'type': 1}, '4': {'r': 'shield.glb', 'type': 0}}
            """);
        _r.Write("Effects/强化光/f.png", ActorRig.Png);
        _r.Write("Effects/Textures/t.png", ActorRig.Png);
        Write("Effects/强化光/强化光.json", Glow);
        // All three meshes hold the same triangle, so only names can tell the layers of the
        // flowing light apart.
        foreach (var mesh in new[] { "m", "m_glow", "n" }) Write($"Effects/Meshes/{mesh}.json", "{'pos': [0,0,0, 1,0,0, 0,1,0], 'idx': [0,1,2]}");
        Write("Effects/特效.json", "{}");
        // Item 1 names an effect that comes with the enchant level, while the effects of items 2
        // and 3 are shown by WeaponFlow, for item 3 even at level 0.
        Write("Effects/武器特效.json", """
            {'weapons': {'1': {'fx': 'c_u1', 'p': [10, 2, 3, 2]}, '2': {'fx': 'flow'}, '3': {'fx': 'e_u092'}},
             'effects': {'c_u1': [{'kind': 'sprite', 'dir': 1}], 'e_u092': [{'kind': 'sprite'}], 'flow': [
               {'name': 'skin', 'kind': 'mesh', 'mesh': 'm'}, {'name': 'shine', 'kind': 'mesh', 'mesh': 'm_glow'},
               {'name': 'kept', 'kind': 'mesh', 'mesh': 'n', 'spin0': [[0.25, 0, 0], [0.5, 0, 0]], 'rev': [[0, 0, 1], [0, 0, 1]]},
               {'name': 'flame', 'kind': 'sprite', 'dir': 1, 'tex': 't', 'draw': 1, 'size': [[1, 5], [2, 10]], 'pan': [0.5, 0]}]}}
            """);
    }

    public void Dispose() => _r.Dispose();

    /// <summary>
    /// Every apostrophe becomes a quote, so the text can't hold one that is meant literally.
    /// </summary>
    private void Write(string file, string json) => _r.Write(file, json.Replace('\'', '"'));

    /// <summary>
    /// Gives a previewed character with the item and the shield attached. The shield bone is a
    /// plain object put in before Attach, and the glow test searches below it on its own.
    /// </summary>
    private static CharacterRig Armed(int item)
    {
        var rig = RaceModels.Preview("MFighter", new SceneObject("stage"), 0, 0)!;
        rig.Bones[WeaponModels.ShieldBone] = new SceneObject(WeaponModels.ShieldBone, rig.Object);
        WeaponModels.Attach(rig, item, Shield);
        return rig;
    }

    /// <summary>The names of all that shines below it.</summary>
    private static string Lights(SceneObject o) => string.Join('|', o.GetInChildren<Component>()
        .Where(c => c is AuraSource or FxLife or HeroAura.Sparks).Select(c => c.Object.Name).Distinct().Order(StringComparer.Ordinal));

    /// <summary>
    /// The hero shell comes either from the hero flag, as for item 1 at level 0, or from the item
    /// itself, as for item 3 without the flag.
    /// </summary>
    [Theory]
    [InlineData(Plain, 3, false, "")]
    [InlineData(Plain, 4, false, "强化光壳 +4")]
    [InlineData(Plain, 7, false, "强化光 c_u1|强化光壳 +7")]
    [InlineData(Plain, 0, true, "强化光壳 英雄")]
    [InlineData(Flowing, 7, false, "强化光壳 +7|武器流光 2")]
    [InlineData(Heroic, 0, false, "强化光壳 英雄|武器流光 3")]
    public void The_weapon_glows_by_level_and_kind_the_shield_never_and_setting_it_again_costs_nothing(int item, int enchant, bool hero, string lights)
    {
        var rig = Armed(item);
        // Another glow and another flow come first, so that Set must replace them: a leftover "+9"
        // shell or flow 3 would show up in the compared string.
        EnchantGlow.Set(rig, Plain, 9, false);
        WeaponFlow.Set(rig, Heroic);
        Set();
        // The first Set has built the lights already. This one repeats the same arguments and must
        // allocate nothing.
        Assert.Equal(0, Garbage.Of(Set));
        Assert.Equal(lights, Lights(rig.Object));
        Assert.Equal("", Lights(rig.Bones[WeaponModels.ShieldBone]));

        void Set()
        {
            EnchantGlow.Set(rig, item, enchant, hero);
            WeaponFlow.Set(rig, item);
        }
    }

    /// <summary>
    /// In the first case the last face points out of its folder at a picture that does exist, so
    /// the shell isn't missing for want of a file, and the particles still show at +7. In the
    /// second fadePeriod is gone, and effectShow 8 was read, since +7 now falls short of it.
    /// </summary>
    [Theory]
    [InlineData("'f', 'f']", "'f', '../Textures/t']", "强化光 c_u1")]
    [InlineData("'effectShow': 7, 'fadePeriod': 2,", "'effectShow': 8,", "")]
    public void A_broken_glow_file_leaves_no_shell_and_what_was_read(string good, string bad, string lights)
    {
        Write("Effects/强化光/强化光.json", Glow.Replace(good, bad));
        var rig = Armed(Plain);
        EnchantGlow.Set(rig, Plain, 7, false);
        Assert.Equal(lights, Lights(rig.Object));
    }

    [Fact]
    public void Particles_sit_where_the_weapons_row_says()
    {
        var rig = Armed(Plain);
        EnchantGlow.Set(rig, Plain, 7, false);
        var copy = rig.Object.Find("强化光 c_u1")!;
        // The row's p is [10, 2, 3, 2]: its first number becomes Z, the next two X and Y, and the
        // fourth the scale.
        Assert.Equal(new Vector3(2, 3, 10), copy.LocalPosition);
        Assert.Equal(2, copy.LossyScale.X, 3);
        // Local space makes the particles move along with the weapon instead of trailing behind in
        // the world.
        Assert.Equal(ParticleSpace.Local, copy.GetInChildren<ParticleSystem>()[0].Main.Space);
    }

    [Fact]
    public void A_flowing_light_loses_its_glow_layers_and_its_flame_is_fitted_to_the_blade()
    {
        var rig = Armed(Flowing);
        WeaponFlow.Set(rig, Flowing);
        _r.Run(0.1f);
        var systems = rig.Object.GetInChildren<ParticleSystem>();
        // Of the four layers "skin" and "shine" are dropped, which leaves the mesh "n" and the
        // sprite.
        Assert.Equal(["kept", "flame"], systems.Select(s => s.Object.Name));
        var (kept, flame) = (systems[0], systems[1]);
        // Spin is given in turns and changes its sign, so the ends swap: 0.25 to 0.5 turns become
        // -π/2 to -π, and the range runs from -π up to -π/2.
        Assert.Equal(ParticleValue.Range(-MathF.PI, -MathF.PI / 2), kept.Main.Rotation.X);
        // The third number of rev drives the orbit round Y: one turn a second is 2π.
        Assert.Equal((MathF.Tau, 0), (kept.Velocity.Orbital.Y.Max, kept.Velocity.Orbital.Z.Max));

        // The dot product of two unit vectors is 1 only if they point the same way, so the flame
        // stands along the blade.
        Assert.Equal(1, Vector3.Dot(flame.Object.Up, rig.Attached[0].Object.Forward), 3);
        Assert.Equal(20, flame.Shape.Size.Y, 2);
        // The sizes 1 to 2 and 5 to 10 come out doubled, with the width used for depth as well.
        Assert.Equal(ParticleAxes.Range(new(2, 10, 2), new(4, 20, 4)), flame.Main.Size);
        Assert.Same(WeaponFlow.Flame, flame.Renderer.Mesh);
        // The panned texture has to repeat, or its offset would run off the edge of the picture.
        Assert.Equal((1, Wrap.Repeat), (flame.Renderer.Material!.GetFloat("_DstBlend"), flame.Renderer.Material.MainTexture!.Wrap));
        Assert.NotEqual(0, flame.Renderer.Overrides!.GetVector("_MainTex_ST").Z);

        // The prototype is as it was.
        Assert.Equal(10, FxLibrary.Proto("flow")!.Find("flame")!.Get<ParticleRenderer>()!.Material!.GetFloat("_DstBlend"));
    }

    /// <summary>
    /// The hero's aura ends nearer than the weapon's glow: at 2000 only the aura is gone, at 3000
    /// both are.
    /// </summary>
    [Theory]
    [InlineData(100, "强化光 c_u1|强化光壳 英雄|英雄光环")]
    [InlineData(2000, "强化光 c_u1|强化光壳 英雄")]
    [InlineData(3000, "")]
    public void Scans_follow_the_server_within_their_distances(int x, string lights)
    {
        var player = _r.Player(x);
        (player.PaperdollDisplay[2], player.WeaponEnchant, player.Hero) = (Plain, 7, true);
        var view = _r.Start(player);
        _r.Director.Object.Add<EnchantGlow>().Init(_r.S, _r.Director);
        _r.Director.Object.Add<HeroAura>().Init(_r.S, _r.Director);
        _r.Run(1.1f);
        Assert.Equal(lights, Lights(view.Object));

        (player.WeaponEnchant, player.Hero) = (0, false);
        // Nobody calls Set here. The components must see the changed fields at their next scan,
        // which has to come within this time.
        _r.Run(0.6f);
        Assert.Equal("", Lights(view.Object));
        // The list of sources is static and outlives the view, so a shell that goes must take
        // itself off it.
        Assert.Empty(AuraBloom.Sources);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_bloom_shines_round_a_shell_and_draws_nothing_without_one_in_view(bool card)
    {
        const int size = 256;
        using var screen = new Offscreen(size, size);
        // The device is switched before the renderer is built on it.
        if (card) screen.Device.ActAsCard();
        using var renderer = new SceneRenderer(screen.Device, Scene.Current);
        using var target = new RenderTexture(size, size, samples: 4);
        using var ball = RoundMeshes.Sphere("ball");
        var camera = new SceneObject("eye").Add<Camera>();
        (camera.Target, camera.Clear, camera.Background) = (target, CameraClear.Color, new Color(0, 0.2f, 0));
        camera.Object.Add<AuraBloom>();
        var weapon = new SceneObject("weapon") { LocalPosition = new Vector3(0, 22, 100), LocalScale = new Vector3(10) }.Add<MeshRenderer>();
        weapon.Mesh = ball;
        EnchantGlow.SetAura(weapon, 5, heroStyle: false);

        // The ball is 22 pixels across, round (128, 79).
        var picture = Draw();
        // The point is 16 pixels from the centre and the ball's radius is 11, so red here can only
        // be bloom. Level 5 is the red one in the table.
        Assert.InRange(Offscreen.At(picture, size, 128 + 16, 79).R, 40, 255);
        // The mirrored row, 256 - 79 = 177, must keep the bare background, 0.2 * 255 = 51, which
        // also catches a picture that is upside down.
        Assert.Equal((0, 51, 0), Offscreen.At(picture, size, 128, size - 79));

        // The shell still exists but is now behind the camera, so neither the ball nor the bloom
        // may cost a draw call.
        weapon.Object.LocalPosition = new Vector3(0, 0, -100);
        Draw();
        Assert.Equal(0, screen.Device.DrawCalls);
        Assert.True(screen.Device.CheckErrors("bloom"));
        Assert.Empty(_r.Warnings);

        byte[] Draw()
        {
            screen.Device.BeginFrame();
            camera.Render();
            return target.Texture.ReadPixels();
        }
    }
}
