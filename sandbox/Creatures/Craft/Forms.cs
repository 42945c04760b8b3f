using System.Numerics;
using Zq.Sandbox.Actors;
using static System.MathF;
using static Zq.Sandbox.Actors.Loft;
using static Zq.Sandbox.Actors.Stuff;
using static Zq.Sandbox.World.Craft.Noise;
using static Zq.Sandbox.World.Craft.Painter;

namespace Zq.Sandbox.Creatures;

/// <summary>The shapes that bodies are made of.</summary>
public static class Forms
{
    public static readonly Vector3 Ivory = Rgb(0xF6EED8), Ink = Rgb(0x201820), Gold = Rgb(0xF0C050), Gullet = Rgb(0xA83848);

    public static Vector3 V(float x, float y, float z) => new(x, y, z);

    public static Ring At(Vector3 middle, float radius) => new(middle, radius, radius);

    /// <summary>Rings across Z, from the back to the front; their "front" is their half height.</summary>
    public static Patch Lying(int sides, params Ring[] rings) => Straight(Vector3.UnitZ, Vector3.UnitY, sides, rings);

    /// <summary>Turned round the upright axis: heights and radii from the top down.</summary>
    public static Patch Turned(int sides, params (float Y, float Radius)[] outline) => Upright(sides, [.. outline.Select(p => R(0, p.Y, 0, p.Radius))]);

    /// <summary>A round tube that may bend any way.</summary>
    public static Patch Hose(int sides, params Ring[] rings)
    {
        Vector3[] stretches = [.. rings.Zip(rings[1..], (a, b) => Vector3.Normalize(b.Middle - a.Middle))];
        Vector3[] axes = [Vector3.UnitX, Vector3.UnitZ, Vector3.UnitY];
        return Tube(axes.MinBy(axis => stretches.Max(stretch => Abs(Vector3.Dot(axis, stretch)))), sides, rings);
    }

    /// <summary>Runs to a point along its path.</summary>
    public static Patch Horn(float radius, params Vector3[] path) =>
        Hose(radius > 1.1f ? 6 : radius > 0.5f ? 4 : 3, [.. path.Select((p, i) => At(p, radius * Pow(1 - i / (path.Length - 1f), 0.65f)))]);

    /// <summary>A feather, fin, ear or lock of hair; it bulges by <paramref name="bow"/> on its way.</summary>
    public static Patch Leaf(Vector3 root, Vector3 tip, float width, Vector3 facing, float thickness = 0.2f, Vector3 bow = default, float widest = 0.5f) =>
        Tube(facing, 4, new(root, width * 0.6f, width * thickness), new(Vector3.Lerp(root, tip, widest) + bow, width, width * thickness), At(tip, 0));

    /// <summary>A ring that lies level.</summary>
    public static Patch Hoop(float radius, float half, float thickness) =>
        Turned(10, (half, radius - thickness), (0, radius + thickness), (-half, radius - thickness));

    /// <summary>Between a ball and a block, and a little out of shape.</summary>
    public static Patch Rock(Vector3 middle, Vector3 radii, int sides = 6, float rough = 0.3f) => Ball(default, Vector3.One, sides).Formed(p =>
    {
        float lump = Value(p.X * 1.7f + p.Y + middle.Y, p.Z * 1.7f - p.Y + middle.X, seed: 3) - 0.5f;
        return middle + p * radii * (1 + rough * lump) / Pow(Vector3.Dot(p * p, p * p), 0.2f);
    });

    /// <summary>Scaled, turned by degrees and moved; painted as it was where it was made.</summary>
    public static Patch Placed(this Patch patch, Vector3 at, float scale = 1, Vector3 degrees = default)
    {
        var turn = Pose.Angles(degrees);
        var back = Quaternion.Conjugate(turn);
        return patch.Formed(p => at + Vector3.Transform(p * scale, turn))
            .Painted(s => patch.Paint(s with { P = Vector3.Transform(s.P - at, back) / scale, N = Vector3.Transform(s.N, back) }));
    }

    public static Patch Tinted(this Patch patch, Vector3 colour) => patch.Painted(s => Plain(colour, s)).Sharp(0.6f);

    /// <summary>From one colour at its root to another at its tip.</summary>
    public static Patch Tinted(this Patch patch, Vector3 root, Vector3 tip) =>
        patch.Painted(s => Plain(root.With(tip, Step(0.25f, 0.85f, s.V)), s)).Sharp(0.6f);

    public static Vector3 Flame(Vector3 colour, float heat) =>
        (colour * 0.85f).With(Rgb(0xFFB030), Step(0.1f, 0.55f, heat)).With(Rgb(0xFFF6B0), Step(0.55f, 1, heat));
}
