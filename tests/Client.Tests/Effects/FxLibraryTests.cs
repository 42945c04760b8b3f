/*
 * Checks the library that turns effect definitions in JSON into particle systems and lends copies
 * of them to the scene. Tests write definitions, textures and packs into the rig's data folder,
 * then either inspect the prototype through Build or Spawn a copy and run frames. FxLibrary is
 * static, so the constructor points it at the folder of the current rig before anything is asked
 * of it. Later tests cover reuse of ended copies, trimming, limits on oversized input and the
 * order in which files are found.
 */
using System.Numerics;
using System.Text;
using Zq.Actor.Effects;
using Zq.Client.Tests.Actors;
using Zq.Data.Common;
using Zq.Engine.Particles;
using Zq.Engine.Scenes;
using Zq.Sandbox.Effects;
using Zq.Sandbox.World.Craft;

namespace Zq.Client.Tests.Effects;

public sealed class FxLibraryTests : IDisposable
{
    /// <summary>
    /// A valid picture for tests in which a texture only has to load.
    /// </summary>
    private static readonly byte[] Clear = new Picture(2, 2).ToPng();

    private readonly ActorRig _rig = new();

    public FxLibraryTests() => FxLibrary.ClientDataDir = _rig.Data;

    public void Dispose() => _rig.Dispose();

    /// <summary>Keys and texts are in single quotes.</summary>
    private void Define(string effects) => _rig.Write("Effects/特效.json", $"{{'effects': {{{effects}}}}}".Replace('\'', '"'));

    /// <summary>
    /// Defines a single effect and returns the systems of its prototype, so nothing is spawned and
    /// no frame is needed.
    /// </summary>
    private List<ParticleSystem> Build(string emitters, string name = "a")
    {
        Define($"'{name}': [{emitters}]");
        return FxLibrary.Proto(name)!.GetInChildren<ParticleSystem>();
    }

    /// <summary>
    /// With a hold of -1 the copy ends by itself; a large hold keeps it until it is stopped.
    /// </summary>
    private static SceneObject Spawn(string name, float hold = -1, float bright = 1) => FxLibrary.Spawn(name, default, Quaternion.Identity, hold, 1, bright)!;

    /// <summary>
    /// With subRandom each frame in sub, its end excluded, becomes a system of its own, eight at
    /// most, and they share max and ipps. Ten particles over four systems are 3 each, rounded up;
    /// ipps 8 leaves each a rate of 2, and 3 particles at that rate take 1.5 seconds. Without
    /// respawn and ipps all come in one burst.
    /// </summary>
    [Theory]
    [InlineData("'life': [0.02, 0.04]", 1, 10, 200, 0, 1)]
    [InlineData("'respawn': false", 1, 10, 0, 10, 0.1f)]
    [InlineData("'respawn': false, 'ipps': 5", 1, 10, 5, 0, 2)]
    [InlineData("'respawn': false, 'ipps': 8, 'subRandom': true, 'sub': [0, 4]", 4, 3, 2, 0, 1.5f)]
    [InlineData("'subRandom': true, 'sub': [0, 20]", 8, 2, 2, 0, 1)]
    [InlineData("'subRandom': true, 'sub': [2, 3], 'max': -4", 1, 1, 1, 0, 1)]
    public void Emission_follows_the_definition(string keys, int systems, int most, float rate, int burst, float duration)
    {
        var built = Build($"{{{keys}}}");
        Assert.Equal(systems, built.Count);
        Assert.All(built, s => Assert.Equal((most, rate, burst, duration), (s.Main.MaxParticles, s.Emission.Rate, s.Emission.Burst, s.Main.Duration)));
    }

    /// <summary>
    /// Four columns and two rows make a frame 0.25 wide and 0.5 high. Frame 5 lies in column 1, at
    /// 0.25, and frame 6 in column 2, at 0.5. Two effects are special by name: one is dimmed to
    /// half, the other shows frame 5 where the rest show 6.
    /// </summary>
    [Theory]
    [InlineData("a", 3, 1, 1, 1, 0.5f)]
    [InlineData("a", 1, 5, 10, 1, 0.5f)]
    [InlineData("a", 5, 0, 6, 1, 0.5f)]
    [InlineData("el_wind_strike_fl", 6, 1, 6, 0.5f, 0.5f)]
    [InlineData("NAttackDemageEffect", 5, 1, 1, 1, 0.25f)]
    public void Materials_blend_and_pick_their_frame(string effect, int draw, float source, float target, float dim, float left)
    {
        _rig.Write("Effects/Textures/t.png", Clear);
        var material = Build($"{{'tex': 't', 'draw': {draw}, 'tiles': [4, 2], 'sub': [5, 6]}}", effect)[0].Renderer.Material!;
        Assert.Equal((source, target, dim), (material.GetFloat("_SrcBlend"), material.GetFloat("_DstBlend"), material.GetFloat("_Dim")));
        Assert.Equal(new Vector4(0.25f, 0.5f, left, 0), material.GetVector("_MainTex_ST"));
    }

    [Fact]
    public void Colours_sizes_shapes_and_spins_follow_the_definition()
    {
        var built = Build("""
            {'fadeIn': 0.2, 'fadeOut': 0.5, 'colorRepeat': 2, 'colorScale': [[0,1,0,0], [0.3,0,1,0], [0.6,0,0,1], [1,1,0,0]],
             'sizeScale': [[0,1], [1,4]], 'sizeRepeat': 2.5},
            7,
            {'colorRepeat': 2, 'colorScale': [[0,1,0,0], [0.25,0,1,0], [0.5,0,0,1], [0.75,0,0,0], [1,1,0,0]],
             'polar': {'r': [3, 4]}, 'sphere': [1, 2], 'offset': [0, 5, 0]},
            {'dir': 1, 'size': [[1, 5], [2, 9]], 'spins': [[0,1,0], [0,2,0]], 'spinCW': [1,0,1], 'velDir': 2, 'radial': [1, 3], 'velLoss': 2, 'coord': 1},
            {'beam': [30, 0, 40], 'locBox': [[0,0,0], [2,2,2]], 'noBox': true}
            """);
        // The bare 7 is skipped but still counts, so an emitter keeps its place in the definition
        // as its index.
        Assert.Equal([0, 2, 3, 4], built.Select(s => s.Object.Get<FxEmitterTag>()!.Index));
        Assert.Equal([(0, 0), (0.2f, 1), (0.5f, 1), (1, 0)], built[0].ColorOverLife!.AlphaKeys);
        // Four colour keys played twice give 7, as the last of one round and the first of the next
        // are the same. A sizeRepeat of 2.5 counts as 2: two keys twice give 4, and the first
        // round reaches its full 4 at half of the life.
        Assert.Equal((7, 4, 4), (built[0].ColorOverLife!.ColorKeys.Count, built[0].SizeOverLife.Curve!.Keys.Length, built[0].SizeOverLife.At(0, 0.5f)));

        // Five colour keys played twice are too many for ColorOverLife, which stays white while
        // the colours go into a curve in Custom.X.
        Assert.Equal((Vector4.One, 13), (built[1].ColorOverLife!.At(0.4f), built[1].Custom.X.Curve!.Keys.Length));
        // The polar range becomes a ring: the outer radius is 4, and a thickness of 0.25 leaves
        // the inner quarter from 3 to 4.
        Assert.True(built[1].Shape is { Kind: ShapeKind.Circle, Radius: 4, Thickness: 0.25f, Arc: 1, Position.Y: 5, Rotation.X: 90 });

        // The size in the definition is half a width, so 1 to 2 becomes 2 to 4.
        Assert.Equal((ParticleValue.Range(2, 4), 5, ParticleSpace.Local), (built[2].Main.Size.X, built[2].Renderer.LengthScale, built[2].Main.Space));
        // Spins are in turns, here one to two, and become radians, negative for clockwise. A
        // velDir of 2 turns the radial speed inward.
        Assert.Equal((ParticleValue.Range(-MathF.Tau, -2 * MathF.Tau), ParticleValue.Range(-1, -3)), (built[2].Spin.Speed.Z, built[2].Velocity.Radial));
        // Speed falls as e to the minus loss times time: a loss of 2 after half of a one second
        // life gives e^-1.
        Assert.Equal(MathF.Exp(-1), built[2].Velocity.SpeedModifier.At(0, 0.5f), 1e-5f);

        // A beam is as long as its vector: 30 and 40 give 50. With noBox the locBox does not
        // spread the particles.
        Assert.Equal((new Vector3(50, 10, 1), false), (built[3].Main.Size.At(default), built[3].Shape.Enabled));
    }

    [Theory]
    [InlineData("'vel': [[0,120,0], [0,120,0]]")]
    [InlineData("'vel': [[0,120,0], [0,120,0]], 'rev': [[0,1,0], [0,1,0]]")]
    [InlineData("'velDir': 1, 'radial': [120, 120], 'sphere': [0, 0], 'rev': [[0,1,0], [0,1,0]]")]
    public void Loss_slows_a_particle_whether_or_not_it_circles(string keys)
    {
        Define($"'a': [{{'max': 1, 'respawn': false, 'life': [1.1, 1.1], 'velLoss': 4, {keys}}}]");
        var system = Spawn("a").GetInChildren<ParticleSystem>()[0];
        _rig.Run(1);
        // The way under loss is 120 / 4 * (1 - e^-4), about 29.5, within the tolerance of 1.
        // Circling turns a particle about the centre and must not change its distance. The life of
        // 1.1 keeps it alive at one second.
        Assert.Equal(29, system.Particles[0].Position.Length(), 1f);
    }

    [Fact]
    public void The_emitters_of_an_ended_copy_play_anew_in_the_next_which_the_old_holder_cannot_end()
    {
        _rig.Write("Effects/Textures/t.png", Clear);
        Define("'a': [{'name': 'x', 'tex': 't', 'respawn': false}, {'name': 'y', 'tex': 't', 'respawn': false}]");
        var first = FxLibrary.Spawn("a", default, Quaternion.Identity, bright: 0.5f)!;
        var emitters = first.GetInChildren<ParticleSystem>();
        _rig.Run(2);
        Assert.False(first.Exists);

        var second = FxLibrary.Spawn("a", new Vector3(900, 0, 0), Quaternion.Identity)!;
        // The first copy has ended and its emitters now belong to the second. A kill through the
        // old object must leave them running.
        FxLibrary.Kill(first);
        _rig.Frame();
        Assert.Equal(emitters, second.GetInChildren<ParticleSystem>());
        // Each emitter starts anew with its full ten particles at the new place, and without the
        // brightness of the first copy.
        Assert.All(emitters, s => Assert.Equal((10, 900, null), (s.Count, s.Object.Position.X, s.Renderer.Overrides)));
        // While the second copy holds these emitters, a third has to get others.
        Assert.Empty(FxLibrary.Spawn("a", default, Quaternion.Identity)!.GetInChildren<ParticleSystem>().Intersect(emitters));
    }

    [Fact]
    public void A_copy_ends_by_itself_and_trimming_frees_what_only_idle_effects_use()
    {
        _rig.Write("Effects/Textures/t.png", Clear);
        Define("'a': [{'tex': 't'}, {'tex': 't', 'draw': 5}], 'b': [{'tex': 't'}]");
        var (brief, held) = (Spawn("a", bright: 0.5f), Spawn("b", hold: 1e9f));
        // Brightness is set per copy as an override; the emitter with draw 5 gets none.
        Assert.Equal([0.5f, null], brief.GetInChildren<ParticleRenderer>().Select(r => r.Overrides?.GetFloat("_Boost")));
        _rig.Run(2.1f);
        Assert.True(brief.Exists);
        _rig.Run(0.2f);
        Assert.False(brief.Exists);

        var texture = FxLibrary.Tex("t")!;
        Idle(190);
        // After 190 seconds only the prototype of b, which is held, is left. The texture was
        // loaded for a as well, but stays because b still uses it.
        Assert.Equal((1, true), (FxLibrary.ProtoCount, texture.Exists && held.Exists));
        FxLibrary.Stop(held);
        Idle(10);
        Assert.Equal((0, false), (FxLibrary.ProtoCount, texture.Exists));
        // A trimmed effect is built again on demand, with a new material and texture.
        Assert.True(Spawn("a").GetInChildren<ParticleRenderer>()[0].Material is { Exists: true, MainTexture.Exists: true });

        void Idle(int seconds)
        {
            // Four frames a second, with a Trim after each in the loop's last part: Idle(190) runs
            // 760 of both.
            for (var i = 0; i < seconds * 4; i++, FxLibrary.Trim()) _rig.Frame(0.25f);
        }
    }

    [Fact]
    public void Nonsense_is_a_log_line_and_a_bounded_effect()
    {
        // Has a single vertex while its triangle asks for three.
        _rig.Write("Effects/Meshes/torn.json", """{"pos": [0, 0, 0], "idx": [0, 1, 2]}""");
        _rig.Write("Effects/Textures/torn.png", "no picture");
        // A real picture outside the Textures folder. The texture must still be null below, so the
        // name with the dots has to be refused, not just found missing.
        _rig.Write("secret.png", Clear);
        var built = Build("""
            {'max': 1e12, 'life': [1e30, 1e30], 'respawn': false, 'tiles': [1e9, 1e9], 'sub': [-2e9, 2e9], 'subRandom': true, 'tex': '../../secret'},
            {'life': [-1, -1], 'delay': [-5, 1e999], 'size': [[1e999, 0]], 'sizeScale': [3], 'colorScale': [[], 4], 'colorRepeat': 1e20, 'tex': 'torn'},
            {'kind': 'mesh', 'mesh': 'torn'}
            """);
        // Eight systems come from the first emitter, where sub is cut to the limit of subRandom,
        // one from the second and none from the torn mesh.
        Assert.Equal((9, 3), (built.Count, _rig.Warnings.Count));
        Assert.All(built, system => Assert.Null(system.Renderer.Material!.MainTexture));

        var copy = Spawn("a");
        _rig.Frame();
        Assert.InRange(copy.GetInChildren<ParticleSystem>().Sum(s => s.Count), 1, 2000);
        // 250 seconds in all. A life of 1e30 is cut short enough for the copy to end within them.
        for (var i = 0; i < 1000; i++) _rig.Frame(0.25f);
        Assert.False(copy.Exists);
    }

    [Theory]
    [InlineData(1000, "'max': 2000")]
    [InlineData(5000, "'max': 1")]
    [InlineData(1000, "'max': 2000, 'kind': 'mesh', 'mesh': 'm'")]
    [InlineData(1, "'colorRepeat': 255, 'colorScale': [KEYS]")]
    [InlineData(1, "'sizeRepeat': 64, 'sizeScale': [KEYS]")]
    [InlineData(100, "'colorRepeat': 255, 'colorScale': [[0,1,0,0], [0.3,0,1,0], [0.6,0,0,1], [1,1,0,0]], 'subRandom': true, 'sub': [0, 8]")]
    public void An_effect_of_too_much_is_one_log_line_and_as_much_as_fits(int emitters, string keys)
    {
        // One triangle, and 30,000 vertices that are placed for every particle all the same.
        _rig.Write("Effects/Meshes/m.json", $$"""{"pos": [{{string.Join(',', Enumerable.Repeat(0, 90_000))}}], "idx": [0, 1, 2]}""");
        // Puts 5000 keys in place of KEYS, with times from 0 to 0.9998 and a last value that
        // switches between 0 and 1, so that no key repeats its neighbour.
        keys = keys.Replace("KEYS", string.Join(',', Enumerable.Range(0, 5000).Select(i => $"[{i * 2}e-4,1,0,{i % 2}]")));
        Build(string.Join(',', Enumerable.Repeat($"{{'respawn': false, {keys}}}", emitters)));
        var systems = Spawn("a").GetInChildren<ParticleSystem>();
        _rig.Frame();

        // The same text may be logged more than once, but there must be no second kind of line.
        Assert.Contains("已限制在范围内", Assert.Single(_rig.Warnings.Distinct()));
        Assert.InRange(systems.Count, 1, 1000);
        // Vertices are limited, not just particles. One without a mesh counts 4; with the mesh of
        // 30,000 vertices no more than 16 particles fit into 500,000.
        Assert.InRange(systems.Sum(s => (long)s.Count * (s.Renderer.Mesh?.VertexCount ?? 4)), 1, 500_000);
        Assert.InRange(systems.Sum(s => (s.Custom.X.Curve ?? s.SizeOverLife.Curve)?.Keys.Length ?? 0), 0, 40_000);
    }

    [Fact]
    public void Any_number_of_copies_share_the_room_of_the_scene_and_give_it_back()
    {
        Define("'a': [{'max': 2000, 'respawn': false}]");
        var copies = Enumerable.Range(0, 1000).Select(_ => Spawn("a")).ToList();
        _rig.Frame();
        // The copies ask for two million particles together, so most of them have to go short.
        Assert.InRange(copies.Sum(copy => copy.GetInChildren<ParticleSystem>()[0].Count), 100_000, 300_000);

        copies.ForEach(FxLibrary.Kill);
        var next = Spawn("a").GetInChildren<ParticleSystem>()[0];
        _rig.Frame();
        // Killing the copies must free their share, or the next one would not get its full 2000.
        Assert.Equal(2000, next.Count);
    }

    [Fact]
    public void Loose_files_beat_packs_and_what_was_missed_comes_with_a_late_pack()
    {
        // Asked before there is a file, so the miss may be remembered; PackInstalled has to make
        // the library look again. The same holds for the texture that is missing at first.
        Assert.False(FxLibrary.Has("a"));
        Define("'a': [{'tex': 't'}]");
        _rig.Write("Effects/武器特效.json",
            """{"effects": {"a": [], "w": []}, "weapons": {"7": {"fx": "w", "p": [1, 2, 3]}, "8": {"fx": "none", "p": [1, 2, 3, 4]}}}""");
        DataCaches.PackInstalled();
        Assert.Null(Spawn("a").GetInChildren<ParticleRenderer>()[0].Material!.MainTexture);
        // Weapon 7 has only three parameters and is left out, while the four of weapon 8 are kept.
        // The effect named for weapon 8 is not defined, so it has none.
        Assert.Equal(("w", null, 8), (FxLibrary.WeaponFx(7), FxLibrary.WeaponFx(8), FxLibrary.WeaponParams.Keys.Single()));

        // Names in a pack are found whatever their folder and letter case: x/T.PNG serves as t.
        // When two packs hold the same name, the one from 2.zip is used, and a loose file goes
        // before both.
        _rig.Zip("Effects/1.zip", ("x/T.PNG", Clear), ("m.json", "first"u8.ToArray()), ("n.json", []));
        _rig.Zip("Effects/2.zip", ("y/M.json", "second"u8.ToArray()));
        _rig.Write("Effects/Meshes/n.json", "loose");
        DataCaches.PackInstalled();
        Assert.NotNull(Spawn("a").GetInChildren<ParticleRenderer>()[0].Material!.MainTexture);
        Assert.Equal(["second", "loose"], ((string[])["m.json", "n.json"]).Select(file => Encoding.UTF8.GetString(FxLibrary.ReadFile("Meshes", file)!)));
    }

    [Fact]
    public void The_sample_has_every_effect_texture_and_sound_that_its_skills_name()
    {
        SampleEffects.Write(_rig.Data);
        var combat = new SceneObject("fx").Add<CombatFx>();
        combat.Init(_rig.S, _rig.Director, _rig.Data);
        // Init has added the sounds to the same object, so they can be fetched only after it.
        var sounds = combat.Object.Get<SkillSounds>()!;
        foreach (var (skill, show) in Shows.All)
        {
            Assert.True(sounds.Find(skill.Id, skill.Levels, out var row));
            Assert.All(row.Cast.Concat(row.Shot).Concat(row.Hit).Select(s => s.Name).Concat(row.ShotVoice!),
                name => Assert.True(name == "" || sounds.Clip(name) != null));
            // A skill has an entry for its effects exactly when its show has stages; without one
            // the loop below has nothing to check.
            Assert.Equal(show.Stages != null, SkillFx.Instance!.Find(skill.Id, skill.Levels, out var e, out _));
            foreach (var item in e == null ? [] : (SkillFx.Item[])[.. e.Cast, .. e.Channel, .. e.Preshot, .. e.Shot, .. e.Union, .. e.Hit])
                Assert.All(FxLibrary.Proto(item.Fx)!.GetInChildren<ParticleRenderer>(), r => Assert.NotNull(r.Material!.MainTexture));
        }
        Assert.Empty(_rig.Warnings);
    }
}
