using Zq.Engine;
using Zq.Engine.Graphics;
using Zq.Engine.UI;

namespace Zq.UI.Windows;

/// <summary>
/// An opaque picture too large to go to the graphics card within a frame. Workers cut the tiles that come into view out of it,
/// and each draw takes one more of them there.
/// </summary>
internal sealed class TiledPicture : IDisposable
{
    /// <summary>Pixels. A tile also holds a rim of its neighbours, so that filtering shows no seam.</summary>
    private const int Side = 1024, Rim = 8;

    /// <summary>What it shows and what it holds, in pixels of the picture.</summary>
    private sealed record Tile(Rect Shows, Rect Holds)
    {
        public Task<Texture>? Cutting;
        public bool Drawn;

        public Rect Uv => new((Shows.X - Holds.X) / Holds.W, (Holds.Bottom - Shows.Bottom) / Holds.H, Shows.W / Holds.W, Shows.H / Holds.H);
    }

    private readonly Texture _whole;
    private readonly List<Tile> _tiles = [];

    /// <param name="whole">Is only read, never drawn.</param>
    public TiledPicture(Texture whole)
    {
        _whole = whole;
        var all = new Rect(0, 0, whole.Width, whole.Height);
        for (var y = 0; y < whole.Height; y += Side)
            for (var x = 0; x < whole.Width; x += Side)
            {
                var square = new Rect(x, y, Side, Side);
                _tiles.Add(new Tile(square.Intersect(all), square.Inset(-Rim).Intersect(all)));
            }
    }

    /// <summary>Stretched over <paramref name="r"/>, as far as that lies in <paramref name="view"/>; both in pixels.</summary>
    public void Draw(Rect r, Rect view)
    {
        var (across, down, oneMore) = (r.W / _whole.Width, r.H / _whole.Height, true);
        foreach (var tile in _tiles)
        {
            var place = new Rect(r.X + tile.Shows.X * across, r.Y + tile.Shows.Y * down, tile.Shows.W * across, tile.Shows.H * down);
            if (place.Intersect(view) is not { W: > 0, H: > 0 }) continue;
            tile.Cutting ??= StartCutting(tile.Holds);
            if (!tile.Drawn && oneMore && tile.Cutting.IsCompleted) (tile.Drawn, oneMore) = (true, false);
            if (tile.Drawn) Gui.DrawTextureUv(place, tile.Cutting.Result, tile.Uv, blend: false);
        }
    }

    /// <summary>Frees the tiles that are on the card. The whole is left to the collector: a worker may still be cutting it.</summary>
    public void Dispose()
    {
        foreach (var tile in _tiles)
            if (tile.Drawn) tile.Cutting!.Result.Dispose();
        _tiles.Clear();
    }

    private Task<Texture> StartCutting(Rect part) => Task.Run(() => Cut((int)part.X, (int)part.Y, (int)part.W, (int)part.H));

    private Texture Cut(int left, int top, int width, int height)
    {
        var bottomFirst = _whole.ReadLevels()[0];
        var cut = new byte[4 * width * height];
        for (var row = 0; row < height; row++)
            bottomFirst.AsSpan(4 * ((_whole.Height - 1 - top - row) * _whole.Width + left), 4 * width).CopyTo(cut.AsSpan(4 * row * width));
        return new Texture(width, height, cut, mips: true, Wrap.Clamp, Filter.Trilinear, _whole.Name);
    }
}
