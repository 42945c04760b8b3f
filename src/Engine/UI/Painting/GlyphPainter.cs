/*
 * Rasterises one character at a time into an alpha-only bitmap and turns its inked rectangle into
 * white RGBA pixels. Paint clears the bitmap, draws with the pen at a known point and lets
 * CutToInk find the bounds and copy them out. The result stays in Rgba, Width, Height, Left and
 * Top until the next successful Paint, so a caller has to use or copy it before then; after a
 * false return they still describe an earlier letter.
 */
using SkiaSharp;
using Zq.Engine.UI.Text;

namespace Zq.Engine.UI.Painting;

/// <summary>Draws single letters into memory, cut to their ink.</summary>
internal sealed class GlyphPainter : IDisposable
{
    private readonly SKPaint _paint = new() { Color = SKColors.White, IsAntialias = true };
    private SKBitmap _canvas = new(new SKImageInfo(64, 64, SKColorType.Alpha8));
    private byte[] _rgba = [];

    /// <summary>White with the letter as alpha, top row first.</summary>
    public ReadOnlySpan<byte> Rgba => _rgba.AsSpan(0, Width * Height * 4);
    public int Width { get; private set; }
    public int Height { get; private set; }

    /// <summary>From the pen on the base line.</summary>
    public int Left { get; private set; }
    public int Top { get; private set; }

    /// <summary>False when the character has no ink.</summary>
    public bool Paint(int code, int size, bool bold, float shift)
    {
        if (FontFace.Get(code).Advance == 0 || code is ' ' or '\t') return false;
        // Slight hinting moves outlines to the pixel rows only: sharp, and widths stay as they are.
        using var font = new SKFont(FontFace.Typeface, size)
        {
            Hinting = SKFontHinting.Slight, Subpixel = true, Edging = SKFontEdging.Antialias, Embolden = bold, BaselineSnap = true,
        };
        // Room for ink that leaves the letter's box. Size 20 gives margin 12 and side 64 with the
        // pen at (12, 32), so the first bitmap serves sizes up to 20.
        var margin = size / 2 + 2;
        var side = size * 2 + 2 * margin;
        Clear(side);
        using (var canvas = new SKCanvas(_canvas))
        {
            if (FontFace.Get(code).Glyph == 0 && Symbols.Has(code)) Symbols.Draw(canvas, code, margin, margin + size, size, bold);
            else canvas.DrawText(char.ConvertFromUtf32(code), margin + shift, margin + size, SKTextAlign.Left, font, _paint);
        }
        return CutToInk(margin, margin + size);
    }

    private void Clear(int side)
    {
        if (_canvas.Width < side)
        {
            _canvas.Dispose();
            _canvas = new SKBitmap(new SKImageInfo(side, side, SKColorType.Alpha8));
        }
        // The whole bitmap, even when side is smaller: CutToInk scans all of it and would take
        // leftovers for ink.
        _canvas.Erase(SKColors.Transparent);
    }

    private bool CutToInk(int penX, int penY)
    {
        var pixels = _canvas.GetPixelSpan();
        var stride = _canvas.RowBytes;
        // The stride lies beyond every column, so the first inked row sets left; top stays -1 when
        // nothing was drawn.
        int left = stride, right = -1, top = -1, bottom = -1;
        for (var y = 0; y < _canvas.Height; y++)
        {
            var row = pixels.Slice(y * stride, _canvas.Width);
            var first = row.IndexOfAnyExcept((byte)0);
            if (first < 0) continue;
            if (top < 0) top = y;
            bottom = y;
            left = Math.Min(left, first);
            right = Math.Max(right, row.LastIndexOfAnyExcept((byte)0));
        }
        if (top < 0) return false;
        (Left, Top, Width, Height) = (left - penX, top - penY, right - left + 1, bottom - top + 1);
        // Only grows, so it may be longer than the letter; Rgba cuts it to length.
        if (_rgba.Length < Width * Height * 4) _rgba = new byte[Width * Height * 4];
        _rgba.AsSpan().Fill(255);
        for (var y = 0; y < Height; y++)
            for (var x = 0; x < Width; x++)
                _rgba[(y * Width + x) * 4 + 3] = pixels[(top + y) * stride + left + x];
        return true;
    }

    public void Dispose()
    {
        _canvas.Dispose();
        _paint.Dispose();
    }
}
