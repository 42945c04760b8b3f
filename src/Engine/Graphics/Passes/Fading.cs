using System.Numerics;

namespace Zq.Engine.Graphics;

/// <summary>
/// How much of a thing is there, by its distance from the eye and the time since it arrived. Things stay
/// solid: a part of their pixels is left out.
/// </summary>
public static class Fading
{
    /// <summary>Nothing nearer than x, all of it from y to z, nothing beyond w.</summary>
    public static readonly Vector4 Never = new(-2, -1, 1e9f, 2e9f);

    private const float StreamSeconds = 1;

    private static int[] _arrivals = [PropertySet.Id("_StreamStart")];

    /// <summary>The point from which distances count; null takes each camera's own place.</summary>
    public static Vector3? Eye { get; set; }

    /// <summary>Makes a further value of renderers' overrides a game time at which they begin to fade in; gives its id.</summary>
    public static int AddArrival(string name)
    {
        var id = PropertySet.Id(name);
        _arrivals = [.. _arrivals, id];
        return id;
    }

    public static bool Fades(Vector4 window) => window.Y > 0 || window.Z < 1e8f;

    /// <summary>
    /// 1 = all, 0 = nothing. A part that comes nearer is negative: it gets just the pixels that a part which
    /// goes at the same distance leaves free.
    /// </summary>
    public static float At(Vector4 window, float distance)
    {
        if (distance >= window.Y && distance <= window.Z) return 1;
        if (distance <= window.X || distance >= window.W) return 0;
        return distance < window.Y ? -(distance - window.X) / (window.Y - window.X) : (window.W - distance) / (window.W - window.Z);
    }

    internal static float Arriving(float fade, double now, PropertyBlock overrides)
    {
        foreach (var id in _arrivals)
            if (overrides.TryGet(id, out var start)) fade = Arriving(fade, now, start.X);
        return fade;
    }

    internal static float Arriving(float fade, double now, float start)
    {
        var part = (float)((now - start) / StreamSeconds);
        return part >= 1 || part >= MathF.Abs(fade) ? fade : MathF.Max(part, 0);
    }
}
