using System.Numerics;
using Zq.Engine.Basics;

namespace Zq.Engine.Graphics;

/// <summary>
/// The letters of texts that stand in the world, each painted at the size at which it is seen, all in one texture. When that is
/// full, the next frame makes it taller. The tallest is given up only when a count shows that much of it is no longer drawn;
/// until then new letters are left out.
/// </summary>
public sealed class Font3D(bool bold) : IDisposable
{
    private const int Side = 4096, FirstHeight = 256, Growth = 4, FramesPerCount = 120;

    /// <summary>Some 60 letters of ordinary size: a market's signs come within a second or two, and no frame waits for them.</summary>
    private const int PixelsPerFrame = 1 << 15;

    /// <summary>A full texture is kept while more than this share of its letters is drawn.</summary>
    private const float WorthKeeping = 0.75f;

    /// <summary>A shadow drops by a pixel for so many of the letter's size.</summary>
    private const int SizePerDrop = 13;

    /// <summary>How dark its rim is.</summary>
    private const float Rim = 0.85f;

    /// <summary>Its place from the pen on the base line, and its corners in the texture.</summary>
    internal readonly record struct Picture(Rect Place, Vector4 Uv)
    {
        public Picture Moved(float x, float y) => new(Place.Moved(x, y), Uv);
    }

    /// <summary>Both are empty for one without ink.</summary>
    internal readonly record struct Letter(Picture Ink, Picture Shadow);

    /// <summary>With corners in pixels, which hold when the texture grows.</summary>
    private readonly Dictionary<(int Code, int Size), (Letter Letter, int Round)> _letters = [];
    private readonly GlyphPainter _painter = new(PixelsPerFrame);
    private byte[] _shadow = [];
    private Texture? _texture;
    private int _x, _y, _rowHeight;
    private int _frame, _nextCount;
    private bool _full, _counting;

    /// <summary>Pixels of all letters in the texture, and of those asked for in this round.</summary>
    private float _stored, _asked;

    public bool Bold => bold;

    /// <summary>May be another one after <see cref="Prepare"/>.</summary>
    internal Texture Texture => _texture!;

    /// <summary>Letters that were taken in another round have to be asked for again.</summary>
    internal int Round { get; private set; }

    /// <summary>This frame paints no more letters, but the next one will.</summary>
    internal bool Behind => _painter.Spent;

    /// <summary>Comes before letters are taken; the texture changes only at a frame's first call.</summary>
    internal void Prepare()
    {
        if (_texture != null && _frame == Time.Frame) return;
        _frame = Time.Frame;
        _painter.NextFrame();
        var counted = _counting;
        _counting = false;
        if (_texture == null || counted && _asked < WorthKeeping * _stored) Renew();
        else if (_full && _texture.Height < Side) Use(_texture.Taller(Growth * _texture.Height));
        else if (_full && _frame >= _nextCount) (Round, _asked, _counting, _nextCount) = (Round + 1, 0, true, _frame + FramesPerCount);
    }

    private void Renew()
    {
        Use(new Texture(Side, FirstHeight, name: "letters"));
        _letters.Clear();
        (_x, _y, _rowHeight, _stored) = (0, 0, 0, 0);
    }

    private void Use(Texture texture)
    {
        _texture?.Dispose();
        (_texture, _full) = (texture, false);
        Round++;
    }

    internal Letter Get(int code, int size)
    {
        if (!_letters.TryGetValue((code, size), out var known))
        {
            if (_full || Behind) return default;
            known.Letter = Paint(code, size);
            if (_full) return default;
            _stored += Pixels(known.Letter);
        }
        if (known.Round != Round)
        {
            _asked += Pixels(known.Letter);
            _letters[(code, size)] = (known.Letter, Round);
        }
        var (ink, shadow) = known.Letter;
        var whole = new Vector4(Side, Texture.Height, Side, Texture.Height);
        return new Letter(ink with { Uv = ink.Uv / whole }, shadow with { Uv = shadow.Uv / whole });

        static float Pixels(Letter letter) => letter.Ink.Place.W * letter.Ink.Place.H;
    }

    private Letter Paint(int code, int size)
    {
        if (!_painter.Paint(code, size, bold, 0)) return default;
        var ink = new Rect(_painter.Left, _painter.Top, _painter.Width, _painter.Height);
        var drop = Math.Max(1, size / SizePerDrop);
        var shadow = new Rect(ink.X - 1, ink.Y - 1, ink.W + drop + 1, ink.H + drop + 1);
        return new Letter(Store(ink, _painter.Rgba), Store(shadow, Shadow((int)shadow.W, (int)shadow.H, drop)));
    }

    /// <summary>The painter's letter moved down and to the right, with a faint rim all round it for light backgrounds.</summary>
    private ReadOnlySpan<byte> Shadow(int width, int height, int drop)
    {
        if (_shadow.Length < width * height * 4) _shadow = new byte[width * height * 4];
        _shadow.AsSpan(0, width * height * 4).Fill(255);
        for (var y = -1; y < height - 1; y++)
            for (var x = -1; x < width - 1; x++)
            {
                var beside = Math.Max(Math.Max(Ink(x - 1, y), Ink(x + 1, y)), Math.Max(Ink(x, y - 1), Ink(x, y + 1)));
                _shadow[((y + 1) * width + x + 1) * 4 + 3] = Math.Max(Ink(x - drop, y - drop), (byte)(Rim * beside));
            }
        return _shadow.AsSpan(0, width * height * 4);

        byte Ink(int x, int y) => (uint)x < _painter.Width && (uint)y < _painter.Height ? _painter.Rgba[(y * _painter.Width + x) * 4 + 3] : (byte)0;
    }

    /// <summary>Puts the pixels beside the last ones, with a clear line between them.</summary>
    private Picture Store(Rect place, ReadOnlySpan<byte> rgba)
    {
        var (w, h) = ((int)place.W, (int)place.H);
        if (_x + w + 2 > Side) (_x, _y, _rowHeight) = (0, _y + _rowHeight + 1, 0);
        if (_y + h + 2 > Texture.Height || w + 2 > Side)
        {
            _full = true;
            return default;
        }
        var (x, y) = (_x + 1, _y + 1);
        Texture.Patch(x, y, w, h, rgba);   // top row first, so it lies upside down, and v counts downwards
        (_x, _rowHeight) = (x + w, Math.Max(_rowHeight, h));
        return new Picture(place, new Vector4(x, y, x + w, y + h));
    }

    public void Dispose()
    {
        _texture?.Dispose();
        _painter.Dispose();
    }
}
