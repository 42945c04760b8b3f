using System.Runtime.InteropServices;

namespace Zq.Engine.Graphics;

/// <summary>
/// Turns areas of a picture that may overlap into ones that don't, so that an effect works on each pixel once, and only
/// where it has to. Areas run from 0 to 1.
/// </summary>
public sealed class TileCover
{
    private const int Tile = 8;

    private readonly List<Rect> _areas = [];
    private bool[] _marked = [];
    private int _width, _height, _columns, _rows;

    public void Begin(int width, int height)
    {
        (_width, _height, _columns, _rows) = (width, height, (width + Tile - 1) / Tile, (height + Tile - 1) / Tile);
        if (_marked.Length < _columns * _rows) _marked = new bool[_columns * _rows];
        Array.Clear(_marked);
    }

    /// <param name="margin">Pixels round it.</param>
    public void Add(Rect area, int margin)
    {
        var (left, right) = (TileAt(area.X * _width - margin, _columns), TileAt(area.Right * _width + margin, _columns));
        var (first, last) = (TileAt(area.Y * _height - margin, _rows), TileAt(area.Bottom * _height + margin, _rows));
        for (var row = first; row <= last; row++) _marked.AsSpan(row * _columns + left, right - left + 1).Fill(true);
    }

    /// <summary>One for each run of tiles in a row; valid until the next call.</summary>
    public ReadOnlySpan<Rect> Areas()
    {
        _areas.Clear();
        var (across, up) = ((float)Tile / _width, (float)Tile / _height);
        for (var row = 0; row < _rows; row++)
            for (var column = 0; column < _columns; column++)
            {
                var start = column;
                while (column < _columns && _marked[row * _columns + column]) column++;
                if (column > start) _areas.Add(new Rect(start * across, row * up, (column - start) * across, up));
            }
        return CollectionsMarshal.AsSpan(_areas);
    }

    private static int TileAt(float pixel, int tiles) => Math.Clamp((int)(pixel / Tile), 0, tiles - 1);
}
