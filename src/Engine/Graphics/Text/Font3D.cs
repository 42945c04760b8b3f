using System.Numerics;
using Zq.Engine.Basics;
using Zq.Engine.UI.Painting;

namespace Zq.Engine.Graphics;

/// <summary>
/// The letters of texts that stand in the world, each painted at the size at which it is seen, all in one texture. When that is
/// full, the next frame begins an empty and larger one.
/// </summary>
public sealed class Font3D(bool bold) : IDisposable
{
    private const int FirstSide = 1024, LargestSide = 4096;

    /// <summary>The picture from the pen on the base line, and its corners in the texture; empty for a letter without ink.</summary>
    internal readonly record struct Letter(Rect Place, Vector4 Uv);

    private readonly Dictionary<(int Code, int Size), Letter> _letters = [];
    private readonly GlyphPainter _painter = new();
    private Texture? _texture;
    private int _x, _y, _rowHeight;
    private int _fullSince = -1;

    public bool Bold => bold;

    /// <summary>Letters that were taken from another texture are void.</summary>
    internal Texture Texture
    {
        get
        {
            if (_texture == null || _fullSince >= 0 && _fullSince != Time.Frame) Renew();
            return _texture!;
        }
    }

    private void Renew()
    {
        var side = _texture == null ? FirstSide : Math.Min(2 * _texture.Width, LargestSide);
        _texture?.Dispose();
        _texture = new Texture(side, side, name: "letters");
        _letters.Clear();
        (_x, _y, _rowHeight, _fullSince) = (0, 0, 0, -1);
    }

    internal Letter Get(int code, int size)
    {
        if (!_letters.TryGetValue((code, size), out var letter))
            _letters[(code, size)] = letter = _painter.Paint(code, size, bold, 0) ? Store() : default;
        return letter;
    }

    /// <summary>Puts what the painter holds beside the last letter, with a clear pixel between them.</summary>
    private Letter Store()
    {
        var (w, h, side) = (_painter.Width, _painter.Height, Texture.Width);
        if (_x + w + 2 > side) (_x, _y, _rowHeight) = (0, _y + _rowHeight + 1, 0);
        if (_y + h + 2 > side || w + 2 > side)
        {
            _fullSince = Time.Frame;
            return default;
        }
        var (x, y) = (_x + 1, _y + 1);
        Texture.Patch(x, y, w, h, _painter.Rgba);   // top row first, so it lies upside down, and v counts downwards
        (_x, _rowHeight) = (x + w, Math.Max(_rowHeight, h));
        return new Letter(new Rect(_painter.Left, _painter.Top, w, h), new Vector4(x, y, x + w, y + h) / side);
    }

    public void Dispose()
    {
        _texture?.Dispose();
        _painter.Dispose();
    }
}
