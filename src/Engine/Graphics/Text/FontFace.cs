using System.Globalization;
using System.Runtime.InteropServices;
using SkiaSharp;
using Zq.Engine.Basics;

namespace Zq.Engine.Graphics;

/// <summary>
/// The interface's one typeface: which glyph draws a character and how far it moves on. Advances are linear
/// (a fraction of the font size, no hinting, no kerning), so that widths add up at every size.
/// </summary>
internal static class FontFace
{
    /// <summary>Ideographs, their punctuation and full-width forms begin here.</summary>
    public const int FirstWide = 0x2E80;

    private const int PageSize = 256;

    // Of the font size; together they hold every letter's ink with the characters in the middle.
    private const float Ascent = 1, Descent = 0.22f;

    /// <summary>Bold letters are drawn thicker and need this much more room, in font sizes.</summary>
    private const float BoldAdvance = 0.035f;

    private static readonly Character[]?[] Pages = new Character[0x110000 / PageSize][];
    private static readonly Lock Gate = new();

    /// <summary>At a size of one unit per em, for advances.</summary>
    private static readonly SKFont Linear;

    static unsafe FontFace()
    {
        var file = (UnmanagedMemoryStream)Assets.Open("fonts/NotoSansSC-Regular.ttf")!;
        // The resource is mapped for the life of the process: no copy.
        var data = SKData.Create((nint)file.PositionPointer, (int)file.Length);
        Typeface = SKTypeface.FromData(data);
        Linear = new SKFont(Typeface, Typeface.UnitsPerEm) { Hinting = SKFontHinting.None, LinearMetrics = true, Subpixel = true };
    }

    public static SKTypeface Typeface { get; }

    /// <summary>
    /// Worth doing beside other work of the start: before its first use the text library looks through all fonts of the
    /// system.
    /// </summary>
    public static void Load() => Get('中');

    public static int LineHeight(int size) => AscentOf(size) + (int)MathF.Ceiling(size * Descent);
    public static int AscentOf(int size) => (int)MathF.Ceiling(size * Ascent);

    public static float Advance(int code, int size, bool bold)
    {
        ref readonly var c = ref Get(code);
        return (bold && !c.Wide ? c.Advance + BoldAdvance * MathF.Sign(c.Advance) : c.Advance) * size;
    }

    public static float Width(ReadOnlySpan<char> text, int size, bool bold)
    {
        var x = 0f;
        for (var i = 0; i < text.Length;)
        {
            x += Advance(TextLines.CodeAt(text, i, out var length), size, bold);
            i += length;
        }
        return x;
    }

    public static ref readonly Character Get(int code)
    {
        var page = Volatile.Read(ref Pages[code / PageSize]) ?? LoadPage(code / PageSize);
        return ref page[code % PageSize];
    }

    private static Character[] LoadPage(int number)
    {
        lock (Gate)
        {
            if (Pages[number] is { } there) return there;
            Span<int> codes = stackalloc int[PageSize];
            Span<ushort> glyphs = stackalloc ushort[PageSize];
            Span<float> widths = stackalloc float[PageSize];
            for (var i = 0; i < PageSize; i++) codes[i] = number * PageSize + i;
            Linear.GetGlyphs(codes, glyphs);
            Linear.GetGlyphWidths(glyphs, widths, default);
            var page = new Character[PageSize];
            for (var i = 0; i < PageSize; i++) page[i] = Describe(codes[i], glyphs[i], MathF.Round(widths[i]) / Typeface.UnitsPerEm);
            if (number == 0) page['\t'] = new Character(0, 4 * page[' '].Advance, false);
            Volatile.Write(ref Pages[number], page);
            return page;
        }
    }

    private static Character Describe(int code, ushort glyph, float advance) =>
        IsUnseen(code) ? default
        : glyph == 0 && Symbols.Has(code) ? new Character(0, 1, false)
        : new Character(glyph, advance, advance >= 0.95f && code >= FirstWide);

    /// <summary>Control characters, joiners and half surrogate pairs take no room and draw nothing.</summary>
    private static bool IsUnseen(int code) => CharUnicodeInfo.GetUnicodeCategory(code) is
        UnicodeCategory.Control or UnicodeCategory.Format or UnicodeCategory.Surrogate or UnicodeCategory.NonSpacingMark
        or UnicodeCategory.LineSeparator or UnicodeCategory.ParagraphSeparator;

    /// <param name="Glyph">Number in the font; 0 is the box of a missing one.</param>
    /// <param name="Advance">In font sizes.</param>
    /// <param name="Wide">An ideograph or its punctuation, a full square.</param>
    [StructLayout(LayoutKind.Auto)]
    internal readonly record struct Character(ushort Glyph, float Advance, bool Wide);
}
