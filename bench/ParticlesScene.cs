using System.Numerics;
using Zq.Engine;
using Zq.Engine.Graphics;
using Zq.Engine.Particles;
using Zq.Engine.Scenes;

namespace Zq.Bench;

/// <summary>
/// 200 fountains of 50 particles with 20 textures. They are the engine's own systems, which throw their own dice:
/// the picture is the described one in its numbers, not particle by particle.
/// </summary>
internal static class ParticlesScene
{
    private const int Emitters = 200, Kinds = 20;
    private const float Step = 1 / 60f;

    public static Action<int> Create(BenchScreen screen)
    {
        var stage = new Stage(screen);
        stage.Camera.Background = Color.FromBytes(16, 20, 32);
        var materials = Enumerable.Range(0, Kinds).Select(k => new Material("Bench/Glow") { MainTexture = Spot(k) }).ToArray();
        var systems = Enumerable.Range(0, Emitters).Select(e => Fountain(stage.Scene, e, materials[e % Kinds])).ToArray();
        for (var i = 0; i < 600; i++) Advance();    // until all ages are there
        return f =>
        {
            var (sin, cos) = MathF.SinCos(0.3f * f * Step);
            var eye = new Vector3(1100 * sin, 350, 1100 * cos);
            stage.Look(eye, new Vector3(0, 60, 0) - eye);
            Advance();
            stage.Draw();
        };

        void Advance()
        {
            foreach (var system in systems) system.Step(Step);
        }
    }

    private static ParticleSystem Fountain(Scene scene, int e, Material material)
    {
        var place = Stage.Mirror(new Vector3(80 * (e % 20 - 9.5f), 0, 80 * (e / 20 - 4.5f)));
        var system = new SceneObject("fountain", null, scene) { LocalPosition = place }.Add<ParticleSystem>();
        system.Main = system.Main with { MaxParticles = 50, Lifetime = ParticleValue.Range(1, 2), Size = ParticleAxes.All(12), Space = ParticleSpace.World };
        system.Emission.Rate = 3000;    // whoever ends is born again at once
        system.Velocity = new VelocityModule { Enabled = true, Linear = ParticleAxes.Range(new Vector3(-40, 80, -40), new Vector3(40, 160, 40)) };
        system.Force = new ForceModule { Enabled = true, Acceleration = new Vector3(0, -60, 0) };
        system.SizeOverLife = ParticleValue.Of(Curve.Straight([(0, 1 / 3f), (1, 1)]), 3);
        system.ColorOverLife = new Gradient([(0, Color.White)], [(0, 1), (1, 0)]);
        system.Renderer.Material = material;
        return system;
    }

    private static Texture Spot(int k)
    {
        var pixels = new byte[64 * 64 * 4];
        for (var i = 0; i < 64 * 64; i++)
        {
            var distance = new Vector2(i % 64 - 31.5f, i / 64 - 31.5f).Length();
            pixels[i * 4] = (byte)(80 + 47 * k % 176);
            pixels[i * 4 + 1] = (byte)(80 + 71 * k % 176);
            pixels[i * 4 + 2] = (byte)(80 + 97 * k % 176);
            pixels[i * 4 + 3] = (byte)(255 * 0.6f * MathF.Max(0, 1 - distance / 32));
        }
        return new Texture(64, 64, pixels, mips: true, Wrap.Repeat, Filter.Trilinear, $"spot {k}");
    }
}
