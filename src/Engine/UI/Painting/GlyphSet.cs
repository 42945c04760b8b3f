using System.Numerics;
using System.Runtime.CompilerServices;
using Zq.Engine.UI.Text;

namespace Zq.Engine.UI.Painting;

/// <summary>A letter's picture in the atlas.</summary>
internal struct Glyph
{
    /// <summary>Corners in the page, from 0 to 1.</summary>
    public Vector4 Uv;

    /// <summary>From the pen on the base line to the picture's top left corner, and its size; in pixels.</summary>
    public Vector2 Offset, Size;
    public AtlasPage? Page;
    public int Generation;
    public float Advance;
    public bool Known;
}

/// <summary>
/// All letters of one size and weight. Narrow letters are kept at four places a quarter of a pixel apart, so that
/// words keep their rhythm; ideographs and large letters stand on whole pixels.
/// </summary>
internal sealed class GlyphSet(Atlas atlas, GlyphPainter painter, int size, bool bold)
{
    private const int PageSize = 256, Places = 4, LargestShifted = 28;

    private readonly Glyph[]?[][] _pages = [new Glyph[0x110000 / PageSize][], new Glyph[0x110000 / PageSize][], new Glyph[0x110000 / PageSize][], new Glyph[0x110000 / PageSize][]];

    public int LineHeight { get; } = FontFace.LineHeight(size);
    public int Ascent { get; } = FontFace.AscentOf(size);

    /// <summary>The letter for a pen position, which is moved to the pixel where the picture belongs.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public ref Glyph At(int code, float x, out float pixel)
    {
        var place = 0;
        if (code >= FontFace.FirstWide || size > LargestShifted) pixel = MathF.Floor(x + 0.501f);
        else
        {
            var quarters = (int)MathF.Floor(x * Places + 0.501f);
            pixel = quarters >> 2;
            place = quarters & 3;
        }
        return ref At(code, place);
    }

    /// <summary>The letter itself, for text that is turned or scaled.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public ref Glyph At(int code, int place)
    {
        if (_pages[place][code / PageSize] is { } page)
        {
            ref var glyph = ref page[code % PageSize];
            if (glyph.Known && (glyph.Page == null || glyph.Page.Generation == glyph.Generation)) return ref glyph;
        }
        return ref Load(code, place);
    }

    private ref Glyph Load(int code, int place)
    {
        var page = _pages[place][code / PageSize] ??= new Glyph[PageSize];
        ref var glyph = ref page[code % PageSize];
        glyph = new Glyph { Known = true, Advance = FontFace.Advance(code, size, bold) };
        if (!painter.Paint(code, size, bold, place / (float)Places)) return ref glyph;
        if (atlas.Add(painter.Rgba, painter.Width, painter.Height, clearEdge: true) is not { } slot) return ref glyph;
        glyph.Page = slot.Page;
        glyph.Generation = slot.Page.Generation;
        glyph.Offset = new Vector2(painter.Left, painter.Top);
        glyph.Size = new Vector2(painter.Width, painter.Height);
        glyph.Uv = new Vector4(slot.X, slot.Y, slot.X + slot.Width, slot.Y + slot.Height) / Atlas.PageSize;
        return ref glyph;
    }
}
