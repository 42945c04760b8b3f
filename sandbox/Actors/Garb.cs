/*
 * Draws the fighter's textures from formulas: a surface couples a name with a function that turns
 * picture coordinates u and v, and mostly a relief height h, into a colour. The areas at the top
 * say which share of a picture a body part takes. Where a colour function switches between two
 * parts, it does so in the gap between their areas, so areas and thresholds must move together.
 * Folds gives the height for both cloths. FaceAt builds the face in layers with Spot and Hard,
 * where a later layer covers an earlier one.
 */
using System.Numerics;
using Zq.Sandbox.World.Craft;
using static Zq.Sandbox.World.Craft.Noise;
using static Zq.Sandbox.World.Craft.Painter;

namespace Zq.Sandbox.Actors;

/// <summary>The painted clothes, skin and hair of the fighter. Pictures run round the body; their middle is in front.</summary>
public static class Garb
{
    /// <summary>Where the parts of a body lie in its picture.</summary>
    public static readonly Area Trunk = new(0, 0, 1, 0.7f), Sleeve = new(0, 0.72f, 1, 1), Bracer = new(0, 0, 1, 0.55f), Palm = new(0, 0.6f, 1, 1),
        Shaft = new(0, 0, 1, 0.6f), Shoe = new(0, 0.62f, 1, 1), Features = new(0, 0, 1, 0.8f), Bare = new(0, 0.84f, 1, 1);

    /// <summary>
    /// Static fields are set in textual order, so the palette stands before the surfaces whose
    /// functions read it.
    /// </summary>
    private static readonly Vector3 _cloth = Rgb(0x3C6A86), _trim = Rgb(0xD2AE62), _shirt = Rgb(0xEDE3CE), _leather = Rgb(0x6B452C), _skin = Rgb(0xEBBE9C), _hair = Rgb(0x35261F);

    public static readonly Surface Tunic = new("fighter_tunic", 1, () => Relief(256, 1.6f, (u, v) => Folds(u, v, 301), (u, v, h) =>
    {
        var c = _cloth * (0.72f + 0.5f * h);
        if (v > 0.71f) return v > 0.93f ? _trim * (0.8f + 0.3f * h) : c;
        // The sleeve has returned above, so t runs from 0 to 1 down the trunk alone, and x is 0 in
        // front.
        float t = v / 0.7f, x = u - 0.5f;
        if (t is > 0.51f and < 0.585f) return MathF.Abs(x) < 0.028f ? _trim * 1.05f : _leather * (0.8f + 0.5f * h);
        if (t is > 0.84f and < 0.9f) return _trim * (0.75f + 0.4f * h);
        if (t > 0.585f) return MathF.Abs(x) < 0.006f ? c * 0.55f : c;
        // The wearer's left side lies over the right one.
        float over = 0.12f - 0.42f * t, under = -over;
        // The value of over reaches 0 at t = 0.286, where both edges cross. The shirt shows only
        // above that point; the upper edge runs on to t = 0.5, where x is -0.09.
        if (t < 0.5f && MathF.Abs(x - over) < 0.02f) return _trim * (0.8f + 0.3f * h);
        if (t < 0.286f && MathF.Abs(x - under) < 0.02f) return _trim * (0.7f + 0.3f * h);
        return t < 0.286f && MathF.Abs(x) < over ? _shirt * (0.75f + 0.3f * h) : c;
    }));

    public static readonly Surface Trousers = new("fighter_trousers", 1, () => Relief(128, 1.5f, (u, v) => Folds(u, v, 302), (u, v, h) => Rgb(0x6A5A48) * (0.65f + 0.6f * h)));

    public static readonly Surface Hands = new("fighter_hands", 1, () => Relief(128, 1.2f, (u, v) => Cloud(u * 8, v * 8, 3, 8, 303), (u, v, h) =>
        v > 0.57f ? _skin * (0.92f + 0.12f * h) : (v is > 0.1f and < 0.16f or > 0.38f and < 0.44f ? _trim : _leather) * (0.75f + 0.5f * h)));

    public static readonly Surface Boots = new("fighter_boots", 1, () => Relief(128, 1.4f, (u, v) => Cloud(u * 8, v * 8, 3, 8, 304), (u, v, h) =>
        (v is > 0.13f and < 0.26f ? Rgb(0x8A6038) : v is > 0.4f and < 0.44f or > 0.5f and < 0.54f ? Rgb(0x3A251A) : Rgb(0x5A3A28)) * (0.75f + 0.5f * h)));

    /// <summary>
    /// The noise changes far faster along u than along v, 40 against 3, which draws it out into
    /// strands.
    /// </summary>
    public static readonly Surface Hair = new("fighter_hair", 1, () => Relief(128, 1.6f, (u, v) => Value(u * 40, v * 3, 40, 3, 305) * 0.7f + Value(u * 16, v * 2, 16, 2, 306) * 0.3f,
        (u, v, h) => _hair * (0.75f + 0.7f * h)));

    public static readonly Surface Face = new("fighter_face", 1, () => Plain(512, 256, (u, v) => new(FaceAt(MathF.Abs(u - 0.5f), v / 0.8f), 1)));

    /// <summary>Long creases that run down the cloth.</summary>
    private static float Folds(float u, float v, int seed) => Value(u * 14, v * 4, 14, 4, seed) * 0.55f + Value(u * 30, v * 8, 30, 8, seed + 50) * 0.25f + Cloud(u * 40, v * 40, 2, 40, seed + 90) * 0.2f;

    /// <summary>Half a face: x from its middle, t from the crown to the chin.</summary>
    private static Vector3 FaceAt(float x, float t)
    {
        // The bare area starts at v = 0.84, which is t = 1.05, so it gets this flat colour and no
        // features.
        if (t > 1.03f) return _skin * 0.9f;
        var c = _skin * (1.02f - 0.12f * Step(0.1f, 0.3f, x));
        c = Vector3.Lerp(c, Rgb(0xE09A80), 0.35f * Spot(x, t, 0.085f, 0.68f, 0.05f, 0.07f));     // cheeks
        c = Vector3.Lerp(c, _skin * 0.72f, 0.6f * Spot(x, t, 0.062f, 0.52f, 0.045f, 0.06f));       // the hollow of the eye
        c = Vector3.Lerp(c, Rgb(0xF6F2EA), Hard(x, t, 0.064f, 0.553f, 0.027f, 0.026f));
        c = Vector3.Lerp(c, Rgb(0x3B2A20), Hard(x, t, 0.062f, 0.553f, 0.0125f, 0.028f));
        // Smaller t is higher up: the lid peaks at x = 0.062 with 0.524 and has sunk to 0.532 at
        // 0.03 to either side.
        float lid = 0.524f + 9 * (x - 0.062f) * (x - 0.062f);
        if (MathF.Abs(x - 0.065f) < 0.033f) c = Vector3.Lerp(c, Rgb(0x2A1C16), Math.Clamp(1.6f - MathF.Abs(t - lid) * 130, 0, 1));
        // The brow climbs outward from t = 0.474 at its inner end to 0.457 near x = 0.085, then
        // turns down slightly.
        float brow = 0.468f - 0.25f * (x - 0.03f) + 5 * (x - 0.06f) * (x - 0.06f);
        if (x is > 0.028f and < 0.102f) c = Vector3.Lerp(c, _hair, Math.Clamp(1.9f - MathF.Abs(t - brow) * 110, 0, 1));
        float lips = 0.795f - 2 * x * x;
        if (x < 0.042f) c = Vector3.Lerp(c, Rgb(0xB9685A), Math.Clamp(1.7f - MathF.Abs(t - lips) * 90, 0, 1) * 0.85f);
        return c;
    }

    private static float Spot(float x, float t, float atX, float atT, float width, float height)
    {
        // Gives 1 in the centre and 0 from the rim of the ellipse outward; halfway to the rim it
        // is still 0.75.
        float dx = (x - atX) / width, dt = (t - atT) / height;
        return MathF.Max(0, 1 - dx * dx - dt * dt);
    }

    /// <summary>
    /// Full strength wherever Spot is at least 0.2, which leaves only a narrow soft rim.
    /// </summary>
    private static float Hard(float x, float t, float atX, float atT, float width, float height) => Math.Clamp(Spot(x, t, atX, atT, width, height) * 5, 0, 1);
}
