using System.Numerics;
using Zq.Engine;
using Zq.Engine.App;
using Zq.Engine.Basics;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;

namespace Zq.Bench;

/// <summary>
/// What the 3D scenes have in common: camera, sun, fog and surface textures. The scenes give their places, turns and meshes
/// right-handed, so that other engines can draw them from the same numbers; this engine's z points the other way, so they are mirrored.
/// </summary>
internal sealed class Stage
{
    public readonly Scene Scene = new();
    public readonly Camera Camera;
    private readonly SceneRenderer _renderer;

    public Stage(BenchScreen screen)
    {
        Assets.AddSource(typeof(Stage).Assembly);
        screen.Device.Software = false;     // measured with the trilinear filter, which a software driver is otherwise spared
        _renderer = new SceneRenderer(screen.Device, Scene);
        Camera.WindowSize = new Vector2(screen.Width, screen.Height);
        Camera = new SceneObject("camera", null, Scene).Add<Camera>();
        (Camera.FieldOfView, Camera.Near, Camera.Far) = (60, 2, 6120);
        (Camera.Clear, Camera.Background) = (CameraClear.Color, Color.FromBytes(150, 180, 210));
        var air = Scene.Atmosphere;
        (air.Fog, air.FogColor, air.FogStart, air.FogEnd) = (true, Camera.Background, 2000, 6000);
        new SceneObject("sun", null, Scene).Add<SunLight>().Object.Rotation = Towards(Mirror(new Vector3(-0.4f, -0.8f, -0.45f)));
    }

    public static Vector3 Mirror(Vector3 v) => v with { Z = -v.Z };

    public void Look(Vector3 eye, Vector3 way)
    {
        Camera.Object.Position = Mirror(eye);
        Camera.Object.Rotation = Towards(Mirror(way));
    }

    public void Draw() => _renderer.DrawCameras();

    private static Quaternion Towards(Vector3 way) =>
        Quaternion.CreateFromYawPitchRoll(MathF.Atan2(way.X, way.Z), -MathF.Atan2(way.Y, new Vector2(way.X, way.Z).Length()), 0);

    /// <summary>The engine's form of a right-handed, counter-clockwise mesh.</summary>
    public static Mesh MeshOf(string name, List<Vector3> positions, List<Vector3> normals, List<Vector2> uv, List<int> triangles)
    {
        var turned = new int[triangles.Count];
        for (var i = 0; i < turned.Length; i += 3) (turned[i], turned[i + 1], turned[i + 2]) = (triangles[i], triangles[i + 2], triangles[i + 1]);
        return new Mesh(name, [.. positions.Select(Mirror)], [.. normals.Select(Mirror)], [.. uv], turned);
    }

    /// <summary>A grainy chequerboard, of another colour for each <paramref name="k"/>.</summary>
    public static Texture Surface(int k)
    {
        var pixels = new byte[256 * 256 * 4];
        for (var y = 0; y < 256; y++)
            for (var x = 0; x < 256; x++)
            {
                var c = (x / 32 + y / 32) % 2 == 0 ? 1f : 0.7f;
                var grain = (73 * x + 151 * y + 199 * k ^ x * y) & 31;
                var at = (y * 256 + x) * 4;
                pixels[at] = (byte)((96 + 37 * k % 128) * c + grain);
                pixels[at + 1] = (byte)((96 + 59 * k % 128) * c + grain);
                pixels[at + 2] = (byte)((96 + 83 * k % 128) * c + grain);
                pixels[at + 3] = 255;
            }
        return new Texture(256, 256, pixels, mips: true, Wrap.Repeat, Filter.Trilinear, $"surface {k}");
    }
}

/// <summary>Xorshift numbers: the same in every run and on every runtime.</summary>
internal struct SceneRandom(uint seed)
{
    private uint _x = seed;

    public float Between(float a, float b)
    {
        _x ^= _x << 13;
        _x ^= _x >> 17;
        _x ^= _x << 5;
        return a + (b - a) * ((_x >> 8) / 16777216f);
    }
}
