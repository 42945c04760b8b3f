using System.Numerics;
using System.Runtime.CompilerServices;
using Zq.Engine.Graphics;

namespace Zq.Engine.UI;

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
}

/// <summary>
/// All letters of one size and weight. Narrow letters are kept at four places a quarter of a pixel apart, so that
/// words keep their rhythm; ideographs and large letters stand on whole pixels.
/// </summary>
internal sealed class GlyphSet(Atlas atlas, GlyphPainter painter, int size, bool bold)
{
    private const int PageSize = 256, Places = 4, LargestShifted = 28;

    /// <summary>Behind all characters come the narrow ones once more for each further place.</summary>
    private const int Characters = 0x110000, Keys = Characters + (Places - 1) * FontFace.FirstWide;

    /// <summary>More than the font has; who goes through all characters there are makes the set begin anew.</summary>
    private const int MostGlyphs = (1 << 15) - 1;

    /// <summary>By key: where the letter is in <see cref="_glyphs"/>; 0 before its first use.</summary>
    private readonly int[]?[] _pages = new int[Keys / PageSize + 1][];

    private Glyph[] _glyphs = new Glyph[64];
    private int _count;

    /// <summary>Stands in for a letter that gets no picture in this frame.</summary>
    private Glyph _leftOut;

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
        var key = (uint)(place == 0 ? code : Characters + code * (Places - 1) + place - 1);
        if (_pages[key / PageSize]?[key % PageSize] is > 0 and var index)
        {
            ref var glyph = ref _glyphs[index];
            if (glyph.Page == null || glyph.Page.Generation == glyph.Generation) return ref glyph;
        }
        return ref Load(key, code, place);
    }

    private ref Glyph Load(uint key, int code, int place)
    {
        _leftOut.Advance = FontFace.Advance(code, size, bold);
        if (painter.Spent || atlas.Full) return ref _leftOut;
        var inked = painter.Paint(code, size, bold, place / (float)Places);
        var slot = inked ? atlas.Add(painter.Rgba, painter.Width, painter.Height, clearEdge: true) : null;
        if (inked && slot == null) return ref _leftOut;

        ref var glyph = ref Entry(key);
        glyph = _leftOut;
        if (slot == null) return ref glyph;
        glyph.Page = slot.Page;
        glyph.Generation = slot.Page.Generation;
        glyph.Offset = new Vector2(painter.Left, painter.Top);
        glyph.Size = new Vector2(painter.Width, painter.Height);
        glyph.Uv = new Vector4(slot.X, slot.Y, slot.X + slot.Width, slot.Y + slot.Height) / Atlas.PageSize;
        return ref glyph;
    }

    private ref Glyph Entry(uint key)
    {
        if (_count == MostGlyphs)
        {
            Array.Clear(_pages);
            _count = 0;
        }
        ref var index = ref (_pages[key / PageSize] ??= new int[PageSize])[key % PageSize];
        if (index == 0) index = ++_count;
        if (index == _glyphs.Length) Array.Resize(ref _glyphs, index * 2);
        return ref _glyphs[index];
    }
}
