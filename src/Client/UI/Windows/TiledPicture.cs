using Zq.Engine;
using Zq.Engine.Graphics;
using Zq.Engine.UI;

namespace Zq.UI.Windows;

/// <summary>
/// An opaque picture too large to go to the graphics card within a frame. It is cut into tiles, and only those that come into
/// view are taken there, one with each draw.
/// </summary>
internal sealed class TiledPicture
{
    /// <summary>Pixels. A tile also holds a rim of its neighbours, so that filtering shows no seam.</summary>
    private const int Side = 1024, Rim = 8;

    /// <param name="Part">What it shows of the picture, in shares of that.</param>
    private sealed record Tile(Texture Texture, Rect Part, Rect Uv)
    {
        public bool Drawn;
    }

    private readonly List<Tile> _tiles = [];

    /// <summary>Copies the pixels; work for a worker.</summary>
    public TiledPicture(Texture whole)
    {
        var pixels = whole.ReadLevels()[0];
        for (var y = 0; y < whole.Height; y += Side)
            for (var x = 0; x < whole.Width; x += Side)
                _tiles.Add(Cut(whole, pixels, x, y));
    }

    /// <summary>Stretched over <paramref name="r"/>, as far as that lies in <paramref name="view"/>; both in pixels.</summary>
    public void Draw(Rect r, Rect view)
    {
        var oneMore = true;
        foreach (var tile in _tiles)
        {
            var place = new Rect(r.X + tile.Part.X * r.W, r.Y + tile.Part.Y * r.H, tile.Part.W * r.W, tile.Part.H * r.H);
            if (place.Intersect(view) is not { W: > 0, H: > 0 } || !tile.Drawn && !oneMore) continue;
            oneMore &= tile.Drawn;
            tile.Drawn = true;
            Gui.DrawTextureUv(place, tile.Texture, tile.Uv, blend: false);
        }
    }

    /// <param name="pixels">Bottom row first.</param>
    private static Tile Cut(Texture whole, byte[] pixels, int x, int y)
    {
        int w = Math.Min(Side, whole.Width - x), h = Math.Min(Side, whole.Height - y);
        int left = Math.Max(0, x - Rim), top = Math.Max(0, y - Rim);
        int width = Math.Min(whole.Width, x + w + Rim) - left, height = Math.Min(whole.Height, y + h + Rim) - top;
        var cut = new byte[4 * width * height];
        for (var row = 0; row < height; row++)
            pixels.AsSpan(4 * ((whole.Height - 1 - top - row) * whole.Width + left), 4 * width).CopyTo(cut.AsSpan(4 * row * width));
        return new Tile(
            new Texture(width, height, cut, mips: true, Wrap.Clamp, Filter.Trilinear, whole.Name),
            Shares(new Rect(x, y, w, h), whole.Width, whole.Height),
            Shares(new Rect(x - left, top + height - y - h, w, h), width, height));
    }

    private static Rect Shares(Rect r, float width, float height) => new(r.X / width, r.Y / height, r.W / width, r.H / height);
}
