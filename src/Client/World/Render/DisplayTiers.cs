using System.Numerics;
using Zq.Engine;
using Zq.Engine.Basics;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;

namespace Zq.World.Render;

/// <summary>
/// The display quality, and the few things about the view that everything in the world asks for: the point from
/// which distances are measured, the fade-in after world entry, and the fog.
/// </summary>
public static class DisplayTiers
{
    //                     name  fog from, to   small  fine  full  far   name  3D  ground
    public static readonly TierSet[] All =
    [
        new("低", 1500, 4000, 160, 120, 500, 1100, 1800, 15, 700),
        new("中", 2500, 6000, 120, 200, 800, 1600, 2600, 30, 1100),
        new("高", 4000, 9000, 90, 300, 1300, 2400, 3500, 60, 1600),
    ];

    /// <summary>A fade window that never fades. All four: nothing nearer than x, in up to y, full up to z, out up to w.</summary>
    public static readonly Vector4 Always = new(-2, -1, 1e9f, 2e9f);

    private static readonly int EyeId = PropertySet.Id("_ZqLodEye");

    private static double _scene3DStart = -1;
    private static float _scene3DDuration = 30, _scene3DValue = 1;

    public static int Index { get; private set; } = 1;
    public static TierSet Current => All[Index];
    public static event Action? Changed;

    public static void Set(int i)
    {
        i = Math.Clamp(i, 0, All.Length - 1);
        if (i == Index) return;
        Index = i;
        Changed?.Invoke();
    }

    /// <summary>Selects the tier of that name; an unknown one changes nothing.</summary>
    public static void Set(string? name)
    {
        var i = Array.FindIndex(All, t => t.Name == name);
        if (i >= 0) Set(i);
    }

    public static bool StepDown()
    {
        if (Index == 0) return false;
        Set(Index - 1);
        return true;
    }

    public static void Cycle() => Set((Index + 1) % All.Length);

    // ---- fade windows ----

    public static Vector4 FadeIn(float at, float band) => new(at - band / 2, at + band / 2, 1e9f, 2e9f);
    public static Vector4 FadeOut(float at, float band) => new(-2, -1, at - band / 2, at + band / 2);

    public static Vector4 FadeInOut(float inAt, float inBand, float outAt, float outBand) =>
        new(inAt - inBand / 2, inAt + inBand / 2, outAt - outBand / 2, outAt + outBand / 2);

    // ---- the fade-in after world entry; characters wait for its end ----

    public static void BeginSceneTransition(float duration)
    {
        _scene3DDuration = MathF.Max(duration, 0.1f);
        _scene3DStart = Time.RealNow;
        _scene3DValue = 0;
    }

    public static void CompleteSceneTransition()
    {
        _scene3DStart = -1;
        _scene3DValue = 1;
    }

    public static float Scene3DProgress
    {
        get
        {
            if (_scene3DStart < 0) return _scene3DValue;
            _scene3DValue = Math.Clamp((float)((Time.RealNow - _scene3DStart) / _scene3DDuration), 0, 1);
            if (_scene3DValue >= 1) _scene3DStart = -1;
            return _scene3DValue;
        }
    }

    // ---- the eye ----

    /// <summary>From here distances count, not from the camera, so that turning it changes nothing. Null takes the camera.</summary>
    public static Vector3? Eye { get => Fading.Eye; private set => Fading.Eye = value; }

    public static void SetEye(Vector3 p)
    {
        Eye = p;
        Shader.Globals.SetVector(EyeId, new Vector4(p, 1));
    }

    public static void ClearEye()
    {
        Eye = null;
        Shader.Globals.SetVector(EyeId, default);
    }

    public static Vector3 EyeOr(Camera? camera) => Eye ?? (camera is { Exists: true } ? camera.Object.Position : default);

    /// <summary>Fog of the scene, far plane of the camera and the shaders' values, all of the current tier.</summary>
    public static void ApplyFog(Camera? camera, Color color)
    {
        var air = (camera?.Scene ?? Scene.Current).Atmosphere;
        air.Fog = true;
        air.FogColor = color;
        air.FogStart = Current.FogStart;
        air.FogEnd = Current.FogEnd;
        if (camera != null) camera.Far = Current.FogEnd * 1.02f;
        Shader.Globals.SetColor("_ZqFogColor", color);
        Shader.Globals.SetFloat("_ZqGroundNear", Current.GroundNear);
    }
}
