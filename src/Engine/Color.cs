/*
 * Four float channels with helpers to multiply, blend and convert them; nothing is clamped, so
 * results may leave 0 to 1.
 */
namespace Zq.Engine;

/// <summary>Straight-alpha colour in plain gamma space. Values above 1 brighten what they multiply.</summary>
public readonly record struct Color(float R, float G, float B, float A = 1)
{
    public static readonly Color White = new(1, 1, 1);
    public static readonly Color Black = new(0, 0, 0);
    public static readonly Color Clear = new(0, 0, 0, 0);

    public static Color FromBytes(int r, int g, int b, int a = 255) => new(r / 255f, g / 255f, b / 255f, a / 255f);

    public static Color operator *(Color a, Color b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);

    /// <summary>
    /// Share 0 gives this colour and 1 gives the other; from 0.2 to 0.6, a share of 0.25 gives 0.3.
    /// </summary>
    public Color Towards(Color to, float share) => new(R + (to.R - R) * share, G + (to.G - G) * share, B + (to.B - B) * share, A + (to.A - A) * share);
    public Color WithAlpha(float a) => this with { A = a };
}
