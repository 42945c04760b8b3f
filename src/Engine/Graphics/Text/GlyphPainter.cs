using SkiaSharp;

namespace Zq.Engine.Graphics;

/// <summary>Draws single letters into memory, cut to their ink.</summary>
internal sealed class GlyphPainter(int pixelsPerFrame) : IDisposable
{
    /// <summary>What the smallest letter counts for in a frame's share.</summary>
    private const int LeastPixels = 512;

    private readonly SKPaint _paint = new() { Color = SKColors.White, IsAntialias = true };
    private SKBitmap _bitmap = new();
    private SKCanvas? _canvas;
    private SKFont? _font;
    private byte[] _rgba = [];
    private int _painted;

    /// <summary>White with the letter as alpha, top row first.</summary>
    public ReadOnlySpan<byte> Rgba => _rgba.AsSpan(0, Width * Height * 4);
    public int Width { get; private set; }
    public int Height { get; private set; }

    /// <summary>From the pen on the base line.</summary>
    public int Left { get; private set; }
    public int Top { get; private set; }

    /// <summary>This frame has painted its share; further new letters wait for the next one.</summary>
    public bool Spent => _painted >= pixelsPerFrame;

    public void NextFrame() => _painted = 0;

    /// <summary>False when the character has no ink.</summary>
    public bool Paint(int code, int size, bool bold, float shift)
    {
        if (FontFace.Get(code).Advance == 0 || code is ' ' or '\t') return false;
        _painted += Math.Max(size * size, LeastPixels);
        // Slight hinting moves outlines to the pixel rows only: sharp, and widths stay as they are.
        _font ??= new SKFont(FontFace.Typeface) { Hinting = SKFontHinting.Slight, Subpixel = true, Edging = SKFontEdging.Antialias, BaselineSnap = true };
        (_font.Size, _font.Embolden) = (size, bold);
        var margin = size / 2 + 2;
        var side = size * 2 + 2 * margin;
        var canvas = Clear(side);
        if (FontFace.Get(code).Glyph == 0 && Symbols.Has(code)) Symbols.Draw(canvas, code, margin, margin + size, size, bold);
        else canvas.DrawText(char.ConvertFromUtf32(code), margin + shift, margin + size, SKTextAlign.Left, _font, _paint);
        return CutToInk(margin, margin + size, side);
    }

    private SKCanvas Clear(int side)
    {
        if (_canvas == null || _bitmap.Width < side)
        {
            _canvas?.Dispose();
            _bitmap.Dispose();
            _bitmap = new SKBitmap(new SKImageInfo(side, side, SKColorType.Alpha8));
            _canvas = new SKCanvas(_bitmap);
        }
        _bitmap.GetPixelSpan()[..(side * _bitmap.RowBytes)].Clear();   // the bitmap stays as large as the largest letter needed it
        return _canvas;
    }

    private bool CutToInk(int penX, int penY, int rows)
    {
        var pixels = _bitmap.GetPixelSpan();
        var stride = _bitmap.RowBytes;
        int left = stride, right = -1, top = -1, bottom = -1;
        for (var y = 0; y < rows; y++)
        {
            var row = pixels.Slice(y * stride, _bitmap.Width);
            var first = row.IndexOfAnyExcept((byte)0);
            if (first < 0) continue;
            if (top < 0) top = y;
            bottom = y;
            left = Math.Min(left, first);
            right = Math.Max(right, row.LastIndexOfAnyExcept((byte)0));
        }
        if (top < 0) return false;
        (Left, Top, Width, Height) = (left - penX, top - penY, right - left + 1, bottom - top + 1);
        if (_rgba.Length < Width * Height * 4) _rgba = new byte[Width * Height * 4];
        _rgba.AsSpan(0, Width * Height * 4).Fill(255);
        for (var y = 0; y < Height; y++)
            for (var x = 0; x < Width; x++)
                _rgba[(y * Width + x) * 4 + 3] = pixels[(top + y) * stride + left + x];
        return true;
    }

    public void Dispose()
    {
        _canvas?.Dispose();
        _bitmap.Dispose();
        _font?.Dispose();
        _paint.Dispose();
    }
}
