/*
 * Draws particles, trails and lines offscreen and judges them by the red of single pixels. The
 * constructor makes a fresh current scene, a renderer on the offscreen device and one camera. A
 * test then sets up its objects, calls Draw, and reads through At the picture that Draw left in
 * _picture. No frame loop runs here, so Draw or the test itself must step systems and trails.
 */
using System.Numerics;
using Zq.Engine.Basics;
using Zq.Engine.Graphics;
using Zq.Engine.Particles;
using Zq.Engine.Scenes;
using Zq.Engine.Tests.Graphics;

namespace Zq.Engine.Tests.Particles;

/// <summary>On grey, with a camera to which a unit at z = 0 is a pixel. Back faces are left out.</summary>
public sealed class ParticlePictureTests : IDisposable
{
    private const int Size = 128, Grey = 102;

    private readonly Offscreen _screen = new(Size, Size);
    /// <summary>
    /// Becomes the current scene before the constructor body runs, because the objects made there
    /// and in the tests name no scene.
    /// </summary>
    private readonly Scene _scene = Scene.Current = new Scene();
    private readonly SceneRenderer _renderer;
    private byte[] _picture = [];

    public ParticlePictureTests()
    {
        Assets.AddSource(typeof(ParticlePictureTests).Assembly);
        _renderer = new SceneRenderer(_screen.Device, _scene);
        Camera.WindowSize = new Vector2(Size);
        // At 90 degrees the view reaches as far up as it is distant: 64 units at distance 64,
        // shown on 64 pixels. The background's 0.4 * 255 is Grey.
        var camera = new SceneObject("camera") { Position = new Vector3(0, 0, -Size / 2) }.Add<Camera>();
        (camera.FieldOfView, camera.Clear, camera.Background) = (90, CameraClear.Color, new Color(0.4f, 0.4f, 0.4f));
    }

    public void Dispose()
    {
        // Objects go first, then the renderer, and last the screen whose device the renderer was
        // given.
        _scene.Clear();
        _renderer.Dispose();
        _screen.Dispose();
    }

    private static Material Paint(int source = 1, int target = 0)
    {
        var material = new Material("Test/Blended");
        material.SetFloat("_SrcBlend", source);
        material.SetFloat("_DstBlend", target);
        return material;
    }

    private static ParticleSystem One(float x, float y, float size)
    {
        var system = new SceneObject("one") { Position = new Vector3(x, y, 0) }.Add<ParticleSystem>();
        (system.Emission.Burst, system.Main.Size, system.Renderer.Material) = (1, ParticleAxes.All(size), Paint());
        return system;
    }

    private void Draw(string name)
    {
        // A step of no length lets the bursts be born without moving them.
        foreach (var system in _scene.Particles.Items) system.Step(0);
        _screen.Device.BeginFrame();
        _renderer.DrawCameras();
        _picture = _screen.Read(name);
    }

    /// <summary>
    /// Counts from the middle with y upwards, while the picture's rows run downwards: At(0, 40)
    /// reads row 24.
    /// </summary>
    private int At(int x, int y) => Offscreen.At(_picture, Size, Size / 2 + x, Size / 2 - y).R;

    [Theory]
    [InlineData(1, 1, 229)]
    [InlineData(0, 6, 51)]
    [InlineData(1, 6, 178)]
    [InlineData(5, 10, 108)]
    public void Blendings_are_those_that_the_material_names(int source, int target, int wanted)
    {
        // A particle of 0.5 with alpha 0.25 on 0.4 gives 0.5 + 0.4 = 0.9 (229), 0.4 * 0.5 = 0.2
        // (51), 0.5 + 0.2 = 0.7 (178) and 0.5 * 0.25 + 0.4 * 0.75 = 0.425 (108).
        var system = One(0, 0, 20);
        system.Main.ColorMin = system.Main.ColorMax = new Color(0.5f, 0.5f, 0.5f, 0.25f);
        system.Renderer.Material = Paint(source, target);
        Draw("blending");
        Assert.InRange(At(0, 0), wanted - 2, wanted + 2);
    }

    [Fact]
    public void Every_mode_has_its_form_and_shows_its_front()
    {
        // Six wide and 6 * 6 = 36 long about x = -35, it covers -53 to -17, so -50 and -20 are
        // painted and 7 above the middle is not.
        var stretched = One(-35, 40, 6);
        (stretched.Renderer.Mode, stretched.Renderer.LengthScale, stretched.Velocity.Enabled, stretched.Velocity.Linear.X) =
            (ParticleMode.Stretched, 6, true, 1);
        // Hangs down from its place: y = 50 to 10, three to either side of x = 20.
        var beam = One(20, 50, 0);
        (beam.Main.SizePerAxis, beam.Main.Size) = (true, new ParticleAxes(6, 40, 1));
        (beam.Renderer.Mode, beam.Renderer.BeamAxis) = (ParticleMode.Vertical, -Vector3.UnitY);
        // Scaled by 20, the corners lie at (-40, -20), (-40, 0) and (-20, -20); (-24, -4) is
        // beyond the slanting side.
        var mesh = One(-40, -20, 20);
        (mesh.Renderer.Mode, mesh.Renderer.Mesh) = (ParticleMode.Mesh, new Mesh("corner", [default, Vector3.UnitY, Vector3.UnitX], null, null, [0, 1, 2]));
        // Lies flat and is seen from above, which shortens it to about y = -47 to -35. Facing the
        // camera it would reach -30 and cover the grey point at -31.
        One(30, -40, 20).Renderer.Mode = ParticleMode.Horizontal;
        Draw("particle modes");
        Assert.All([At(-50, 40), At(-20, 40), At(20, 14), At(-36, -16), At(30, -40)], red => Assert.Equal(255, red));
        Assert.All([At(-35, 47), At(20, 54), At(27, 30), At(-24, -4), At(30, -31)], red => Assert.Equal(Grey, red));

        // The camera still looks along +Z, so everything at z = 0 is now behind it.
        _scene.MainCamera!.Object.Position = new Vector3(0, 0, 200);
        Draw("particles behind");
        Assert.Equal(0, _screen.Device.DrawCalls);
    }

    [Fact]
    public void A_trail_is_round_between_few_points_and_runs_out_and_a_line_joins_its_ends()
    {
        var trail = new SceneObject("trail").Add<TrailRenderer>();
        (trail.Material, trail.Time, trail.HeadWidth, trail.TailWidth) = (Paint(), 1, 5, 5);
        for (var i = -2; i <= 3; i++)
        {
            // Points stand 1.1 radians apart on a circle of 50. A straight piece between the two
            // beside angle 0 would pass x = 50 * cos(0.55) = 42.6, so grey at 43 and paint at 50
            // prove the curve.
            trail.Object.Position = 50 * new Vector3(MathF.Cos((i - 0.5f) * 1.1f), MathF.Sin((i - 0.5f) * 1.1f), 0);
            trail.Step(0.1f);
        }
        var line = new SceneObject("line").Add<LineRenderer>();
        (line.Material, line.From, line.To, line.Width) = (Paint(), new Vector3(-20, -20, 0), new Vector3(20, 20, 0), 4);
        Draw("trail");
        Assert.Equal((255, Grey, 255, Grey), (At(50, 0), At(43, 0), At(10, 10), At(10, 0)));

        // Without emission the step adds no new point, and 1.1 seconds outlast the trail's time of
        // 1.
        trail.Emitting = false;
        trail.Step(1.1f);
        Assert.Equal(0, trail.PointCount);
    }
}
