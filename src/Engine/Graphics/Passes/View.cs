using System.Numerics;
using System.Runtime.InteropServices;

namespace Zq.Engine.Graphics;

/// <summary>What all shaders are told once a camera: the block <c>Scene</c> of <c>Engine/surface.glsl</c>.</summary>
[StructLayout(LayoutKind.Sequential)]
internal struct SceneConstants
{
    public Vector4 Sun, SunWay, Ambient, Fog, FogRange, Eye, RayX, RayY, RayZ, WorldX, WorldY, WorldZ, WorldW, ShadowX, ShadowY, ShadowZ, ShadowW;
}

/// <summary>
/// A camera at work. Everything is reckoned from its position, which is taken off before any product, so that
/// places far from the middle of the world stay exact.
/// </summary>
internal sealed class View
{
    public Vector3 Eye, FadeEye, Forward, TowardsSun;
    public double Now;
    public uint Layers;

    /// <summary>The camera's own axes, for what turns its face to it.</summary>
    public Vector3 Right, Up;

    /// <summary>The sun's view: what casts no shadow need not be built for it.</summary>
    public bool ForShadows => Planes.Length > 6;

    /// <summary>From places relative to the eye to the screen; the rows of the matrix.</summary>
    public Vector4 X, Y, Z, W;

    /// <summary>Inward, relative to the eye: near, far, left, right, bottom, top.</summary>
    public Vector4[] Planes { get; private set; } = new Vector4[6];

    public SceneConstants Constants;

    public void Set(Camera camera, Atmosphere air, double now)
    {
        var o = camera.Object;
        (Eye, Forward, Layers, Now) = (o.Position, o.Forward, camera.Layers, now);
        FadeEye = Fading.Eye ?? Eye;
        (Right, Up) = (o.Right, o.Up);
        TowardsSun = camera.OwnLight is { } own ? Vector3.Normalize(Vector3.Transform(own.TowardsSun, o.Rotation))
            : air.Sun is { } sun ? Vector3.Normalize(sun.TowardsSun) : Vector3.Normalize(new Vector3(0.4f, 0.8f, -0.45f));

        var projection = camera.Projection;
        SetMatrix(Matrix4x4.CreateFromQuaternion(Quaternion.Conjugate(o.Rotation)) * projection);
        SetConstants(camera, air, projection);
    }

    /// <summary>
    /// The sun's view through <paramref name="m"/>, reckoned from a camera's eye, of all whose shadows, at most so long,
    /// may reach into the camera's picture.
    /// </summary>
    public void SetShadows(View camera, Vector3 sunshine, in Matrix4x4 m, float longest)
    {
        (Eye, FadeEye, TowardsSun, Now, Layers, Constants) = (camera.Eye, camera.FadeEye, camera.TowardsSun, camera.Now, camera.Layers, camera.Constants);
        Forward = sunshine;
        if (Planes.Length == 6) Planes = new Vector4[12];
        SetMatrix(m);
        for (var i = 0; i < 6; i++)
        {
            var plane = camera.Planes[i];
            plane.W += longest * MathF.Max(0, Vector3.Dot(new Vector3(plane.X, plane.Y, plane.Z), sunshine));
            Planes[6 + i] = plane;
        }
    }

    private void SetMatrix(in Matrix4x4 m)
    {
        X = new Vector4(m.M11, m.M12, m.M13, m.M14);
        Y = new Vector4(m.M21, m.M22, m.M23, m.M24);
        Z = new Vector4(m.M31, m.M32, m.M33, m.M34);
        W = new Vector4(m.M41, m.M42, m.M43, m.M44);

        var x = new Vector4(m.M11, m.M21, m.M31, m.M41);
        var y = new Vector4(m.M12, m.M22, m.M32, m.M42);
        var z = new Vector4(m.M13, m.M23, m.M33, m.M43);
        var w = new Vector4(m.M14, m.M24, m.M34, m.M44);
        (Planes[0], Planes[1], Planes[2], Planes[3], Planes[4], Planes[5]) = (w + z, w - z, w + x, w - x, w + y, w - y);
        for (var i = 0; i < 6; i++) Planes[i] /= new Vector3(Planes[i].X, Planes[i].Y, Planes[i].Z).Length();
    }

    private void SetConstants(Camera camera, Atmosphere air, in Matrix4x4 projection)
    {
        var o = camera.Object;
        var sun = air.Sun?.Color ?? new Color(1, 0.96f, 0.88f);
        // Depths mean nothing to an orthographic view's shaders: it has no fog.
        var fogged = air.Fog && !camera.Orthographic;
        var range = MathF.Max(1, air.FogEnd - air.FogStart);
        Constants.Sun = new Vector4(new Vector3(sun.R, sun.G, sun.B) * (air.Sun?.Intensity ?? 1) * air.Exposure, 1);
        Constants.SunWay = new Vector4(TowardsSun, 0);
        Constants.Ambient = new Vector4(new Vector3(air.Ambient.R, air.Ambient.G, air.Ambient.B) * air.Exposure, 1);
        if (camera.OwnLight is { } own) (Constants.Sun, Constants.Ambient) = (new Vector4(own.Sun), new Vector4(own.Ambient));
        var fog = air.FogColor * air.FogTint;
        Constants.Fog = new Vector4(fog.R, fog.G, fog.B, air.FogTint.G);
        Constants.FogRange = fogged ? new Vector4(1 / range, -air.FogStart / range, 0, 0) : default;
        Constants.Eye = new Vector4(Eye, (float)(Now % 36000));   // starts over before its steps grow coarse
        Constants.RayX = new Vector4(o.Right / projection.M11, 0);
        Constants.RayY = new Vector4(o.Up / projection.M22, 0);
        Constants.RayZ = new Vector4(o.Forward, 0);
        (Constants.WorldX, Constants.WorldY, Constants.WorldZ, Constants.WorldW) = (X, Y, Z, W);
    }

    public float DepthOf(Vector3 relative) => Vector3.Dot(relative, Forward);

    /// <summary>Whether a ball touches the view; <paramref name="whole"/> when it lies inside altogether.</summary>
    public bool Sees(Vector3 relative, float radius, out bool whole)
    {
        whole = true;
        foreach (var plane in Planes)
        {
            var distance = plane.X * relative.X + plane.Y * relative.Y + plane.Z * relative.Z + plane.W;
            if (distance < -radius) return false;
            whole &= distance >= radius;
        }
        return true;
    }
}
