/*
 * Keeps 200 particle systems full at a steady count, as a load for moving, sorting and drawing
 * them. Fountain lets each system fill its slots once and then stops it from emitting; from then
 * on Bear rewrites a slot whenever its particle has lived out its time. The ages are kept a second
 * time in _times, where index i means slot i % 50 of system i / 50. Advance has to run once before
 * each Draw, so that both records move on by the same step.
 */
using System.Numerics;
using Zq.Engine;
using Zq.Engine.Graphics;
using Zq.Engine.Particles;
using Zq.Engine.Scenes;

namespace Zq.Bench;

/// <summary>
/// 200 fountains of 50 particles with 20 textures. The engine's own systems move and draw them; only the births are
/// made here, since they come from the scene's random numbers.
/// </summary>
internal sealed class ParticlesScene
{
    private const int Emitters = 200, Each = 50, Kinds = 20;
    private const float Step = 1 / 60f;

    private readonly ParticleSystem[] _systems;
    private readonly (float Age, float Life)[] _times = new (float, float)[Emitters * Each];
    private SceneRandom _random = new(777);

    public static Action<int> Create(BenchScreen screen)
    {
        var stage = new Stage(screen);
        stage.Camera.Background = Color.FromBytes(16, 20, 32);
        var fountains = new ParticlesScene(stage.Scene);
        return f =>
        {
            var (sin, cos) = MathF.SinCos(0.3f * f * Step);
            var eye = new Vector3(1100 * sin, 350, 1100 * cos);
            stage.Look(eye, new Vector3(0, 60, 0) - eye);
            fountains.Advance();
            stage.Draw();
        };
    }

    private ParticlesScene(Scene scene)
    {
        // Light adds up in any order: with a queue for each texture they are drawn by texture, not by depth.
        var materials = Enumerable.Range(0, Kinds)
            .Select(k => new Material("Bench/Glow") { MainTexture = Spot(k), Queue = RenderQueue.Transparent + k }).ToArray();
        // Fountains stand 20 to a row and there are 20 materials, so each column of ten shares a
        // texture.
        _systems = [.. Enumerable.Range(0, Emitters).Select(e => Fountain(scene, e, materials[e % Kinds]))];
        for (var i = 0; i < _times.Length; i++)
        {
            ref var particle = ref Bear(i);
            // Starts each particle at a random point of its life, so that deaths and births spread
            // over the frames. Bear must come first, as it draws the life used here. The engine's
            // Life is the share lived: age 0.6 of 1.5 seconds gives 0.9999 / 1.5 * 0.6, about 0.4.
            var age = _times[i].Age = _times[i].Life * _random.Between(0, 1);
            (particle.Position, particle.Life) = (particle.Velocity * age, particle.Pace * age);
        }
    }

    private void Advance()
    {
        for (var e = 0; e < Emitters; e++)
        {
            for (var i = e * Each; i < (e + 1) * Each; i++)
                if ((_times[i].Age += Step) >= _times[i].Life) Bear(i);
            _systems[e].Step(Step);
        }
    }

    /// <summary>The coming step brings it to the age of 0. Its pace is a hair slow, or rounding would let the engine end it first.</summary>
    private ref Particle Bear(int i)
    {
        // A reference into the system's own storage, so the writes below take effect without
        // handing anything back. Particle 123 is slot 23 of system 2.
        ref var particle = ref _systems[i / Each][i % Each];
        particle.Velocity = Stage.Mirror(new Vector3(_random.Between(-40, 40), _random.Between(80, 160), _random.Between(-40, 40)));
        _times[i] = (0, _random.Between(1, 2));
        particle.Pace = 0.9999f / _times[i].Life;
        (particle.Position, particle.Life) = (Vector3.Zero, -particle.Pace * Step);
        return ref particle;
    }

    private static ParticleSystem Fountain(Scene scene, int e, Material material)
    {
        // Twenty columns and ten rows, 80 apart and centred: before mirroring, fountain 0 stands
        // at (-760, 0, -360) and fountain 199 at (760, 0, 360).
        var place = Stage.Mirror(new Vector3(80 * (e % 20 - 9.5f), 0, 80 * (e / 20 - 4.5f)));
        var system = new SceneObject("fountain", null, scene) { LocalPosition = place }.Add<ParticleSystem>();
        system.Main = system.Main with { MaxParticles = Each, Size = ParticleAxes.All(12), Space = ParticleSpace.World };
        system.Emission.Burst = Each;
        system.Force = new ForceModule { Enabled = true, Acceleration = new Vector3(0, -60, 0) };
        system.SizeOverLife = ParticleValue.Of(Curve.Straight([(0, 1 / 3f), (1, 1)]), 3);
        system.ColorOverLife = new Gradient([(0, Color.White)], [(0, 1), (1, 0)]);
        system.Renderer.Material = material;
        // One step lets the burst fill all 50 slots, which Bear relies on when it indexes them.
        // Stop must follow, or the system could emit on its own beside Bear.
        system.Step(Step);
        system.Stop();
        return system;
    }

    private static Texture Spot(int k)
    {
        var pixels = new byte[64 * 64 * 4];
        for (var i = 0; i < 64 * 64; i++)
        {
            var distance = new Vector2(i % 64 - 31.5f, i / 64 - 31.5f).Length();
            // The remainder stays below 176, so the sum fits a byte: k = 4 gives red 80 + 188 %
            // 176 = 92.
            pixels[i * 4] = (byte)(80 + 47 * k % 176);
            pixels[i * 4 + 1] = (byte)(80 + 71 * k % 176);
            pixels[i * 4 + 2] = (byte)(80 + 97 * k % 176);
            // Fades from about 0.6 in the middle to 0 at 32 pixels. The corners lie some 44 away,
            // where Max keeps the value from going negative before the cast.
            pixels[i * 4 + 3] = (byte)(255 * 0.6f * MathF.Max(0, 1 - distance / 32));
        }
        return new Texture(64, 64, pixels, mips: true, Wrap.Repeat, Filter.Trilinear, $"spot {k}");
    }
}
