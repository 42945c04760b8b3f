/*
 * Keeps the three-colour palettes from which shapes get their gradients and edge strokes, together
 * with the colour arithmetic behind them. The named materials are fixed triples, while Of derives
 * a triple from a single colour by blending it towards white and towards black through Mix. Glows
 * travels with the colours and decides whether a drawn shape gets a halo or a drop shadow.
 */
using SkiaSharp;

namespace Zq.Sandbox.Skin;

/// <summary>What a shape is made of: its colours in the light, on its face and in the shade. Glowing ones shine on their surroundings.</summary>
internal readonly record struct Material(SKColor Light, SKColor Face, SKColor Shade, bool Glows = false)
{
    public static readonly Material
        Gold = new(Colors.Rgb(0xFFEFB4), Colors.Rgb(0xD9A848), Colors.Rgb(0x6E4714)),
        Steel = new(Colors.Rgb(0xF4F7FA), Colors.Rgb(0x9AA5B1), Colors.Rgb(0x414B57)),
        Iron = new(Colors.Rgb(0x9AA0A6), Colors.Rgb(0x55595F), Colors.Rgb(0x222428)),
        Wood = new(Colors.Rgb(0xC79860), Colors.Rgb(0x875528), Colors.Rgb(0x3F2410)),
        Leather = new(Colors.Rgb(0xB0764A), Colors.Rgb(0x75431F), Colors.Rgb(0x35190A)),
        Bone = new(Colors.Rgb(0xFFFBEC), Colors.Rgb(0xD8CDAC), Colors.Rgb(0x857650)),
        Paper = new(Colors.Rgb(0xFFF7DC), Colors.Rgb(0xE3CF9E), Colors.Rgb(0x94794A)),
        Leaf = new(Colors.Rgb(0xB6E07A), Colors.Rgb(0x5E9A35), Colors.Rgb(0x25481A)),
        Earth = new(Colors.Rgb(0xB79F82), Colors.Rgb(0x776049), Colors.Rgb(0x352A20)),
        Dark = new(Colors.Rgb(0x5A5550), Colors.Rgb(0x2A2724), Colors.Rgb(0x0E0D0C)),
        White = new(Colors.Rgb(0xFFFFFF), Colors.Rgb(0xF0EADC), Colors.Rgb(0xB5AB94));

    /// <summary>A coloured stuff: the same hue, lighter and darker.</summary>
    public static Material Of(SKColor c, bool glows = false) => new(Mix(c, SKColors.White, 0.55f), c, Mix(c, SKColors.Black, 0.62f), glows);

    /// <summary>
    /// Blends each channel linearly, alpha included, and cuts off the fraction: from 0 to 255 at
    /// 0.55 gives 140. Keep t within 0 to 1, because outside it a sum can leave the byte range.
    /// </summary>
    public static SKColor Mix(SKColor a, SKColor b, float t) =>
        new((byte)(a.Red + (b.Red - a.Red) * t), (byte)(a.Green + (b.Green - a.Green) * t),
            (byte)(a.Blue + (b.Blue - a.Blue) * t), (byte)(a.Alpha + (b.Alpha - a.Alpha) * t));
}

internal static class Colors
{
    /// <summary>From 0xRRGGBB.</summary>
    public static SKColor Rgb(uint rgb, float alpha = 1) => new SKColor(0xFF000000 | rgb).WithAlpha((byte)(alpha * 255));
}
