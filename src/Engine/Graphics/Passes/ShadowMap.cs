using System.Numerics;

namespace Zq.Engine.Graphics;

/// <summary>How far the sun's light gets: the depths of what casts shadows in a square ahead of a camera, as the sun sees it.</summary>
internal sealed class ShadowMap : IDisposable
{
    /// <summary>Single sheets keep the light off from either side.</summary>
    public static readonly RenderState Casting = new() { BothSides = true };

    /// <summary>From the middle of what throws it, along the light.</summary>
    private const float LongestShadow = 1000;

    private readonly GraphicsDevice _device;
    private readonly DepthTarget _target;
    private readonly int _size;

    public ShadowMap(GraphicsDevice device)
    {
        _device = device;
        _size = device.Software ? 1024 : 2048;      // a processor has to fill it in by itself
        _target = new DepthTarget(device, _size);
    }

    /// <summary>What the sun sees, reckoned from the camera's eye.</summary>
    public View View { get; } = new();

    /// <summary>Turns the sun's view to what lies ahead of a camera and tells the camera's shaders where that is.</summary>
    public void Aim(View camera, SunLight sun)
    {
        var (right, up, forward) = (sun.Object.Right, sun.Object.Up, sun.Object.Forward);
        var half = sun.ShadowReach * 0.65f;
        var ahead = camera.Forward * (sun.ShadowReach * 0.5f);
        var (x, y) = (Snap(right, camera.Eye, ahead, half), Snap(up, camera.Eye, ahead, half));
        // Deep enough for the ground under a low sun and for tall things outside the square.
        var depth = half * 3;
        View.SetShadows(camera, forward, new Matrix4x4(
            right.X / half, up.X / half, forward.X / depth, 0,
            right.Y / half, up.Y / half, forward.Y / depth, 0,
            right.Z / half, up.Z / half, forward.Z / depth, 0,
            -x / half, -y / half, -Vector3.Dot(forward, ahead) / depth, 1), LongestShadow);

        ref var told = ref camera.Constants;
        (told.ShadowX, told.ShadowY, told.ShadowZ) = (OnMap(told.RayX), OnMap(told.RayY), OnMap(told.RayZ));
        told.ShadowW = (View.W * 0.5f + new Vector4(0.5f)) with { W = sun.ShadowStrength };
        (told.ShadowX.W, told.ShadowY.W) = (1f / _size, half / (depth * _size));
    }

    /// <summary>The square's middle along one of its sides, from the eye. It moves in whole pixels of the map: otherwise edges would crawl.</summary>
    private float Snap(Vector3 side, Vector3 eye, Vector3 ahead, float half)
    {
        var pixel = 2.0 * half / _size;
        var from = (double)side.X * eye.X + (double)side.Y * eye.Y + (double)side.Z * eye.Z;
        return (float)(Math.Round((from + Vector3.Dot(side, ahead)) / pixel) * pixel - from);
    }

    private Vector4 OnMap(Vector4 way) => (View.X * way.X + View.Y * way.Y + View.Z * way.Z) * 0.5f;

    /// <summary>The next draws are what casts shadows.</summary>
    public void Begin() => _target.Begin();

    /// <summary>The next draws may lie in the shade.</summary>
    public void End() => _device.Bind(GraphicsDevice.ShadowUnit, _target.Depths);

    public void Dispose() => _target.Dispose();
}
