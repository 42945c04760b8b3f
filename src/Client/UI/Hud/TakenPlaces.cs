using System.Numerics;
using Zq.Engine;

namespace Zq.UI.Hud;

/// <summary>
/// The parts of the screen that names have taken, in a grid. A cell remembers only its first few: it is crowded by then, and a
/// question costs the same however many stand on one spot.
/// </summary>
/// <param name="mostCover">The share of a name that another may hide.</param>
internal sealed class TakenPlaces(float mostCover = 0.3f)
{
    private const int PerCell = 8;

    private Rect[] _boxes = [];
    private byte[] _counts = [];
    private Vector2 _cell;
    private int _columns, _rows;

    /// <summary>The share of the smaller one that both have in common.</summary>
    public static float Cover(Rect a, Rect b)
    {
        var both = a.Intersect(b);
        return both.W * both.H / MathF.Max(1, MathF.Min(a.W * a.H, b.W * b.H));
    }

    public void Clear(Vector2 screen, float lineHeight)
    {
        _cell = new Vector2(3, 1.5f) * MathF.Max(lineHeight, 8);
        (_columns, _rows) = ((int)(screen.X / _cell.X) + 1, (int)(screen.Y / _cell.Y) + 1);
        if (_counts.Length < _columns * _rows) (_counts, _boxes) = (new byte[_columns * _rows], new Rect[_columns * _rows * PerCell]);
        Array.Clear(_counts);
    }

    public void Add(Rect box)
    {
        var (left, top, right, bottom) = Cells(box);
        for (var row = top; row <= bottom; row++)
            for (var cell = row * _columns + left; cell <= row * _columns + right; cell++)
                if (_counts[cell] < PerCell) _boxes[cell * PerCell + _counts[cell]++] = box;
    }

    /// <summary>Whether a name would be hard to read there.</summary>
    public bool Covers(Rect box)
    {
        var (left, top, right, bottom) = Cells(box);
        for (var row = top; row <= bottom; row++)
            for (var cell = row * _columns + left; cell <= row * _columns + right; cell++)
                foreach (ref readonly var other in _boxes.AsSpan(cell * PerCell, _counts[cell]))
                    if (other.X < box.Right && box.X < other.Right && other.Y < box.Bottom && box.Y < other.Bottom && Cover(other, box) > mostCover)
                        return true;
        return false;
    }

    private (int Left, int Top, int Right, int Bottom) Cells(Rect box) => (Column(box.X), Row(box.Y), Column(box.Right), Row(box.Bottom));

    private int Column(float x) => Math.Clamp((int)(x / _cell.X), 0, _columns - 1);

    private int Row(float y) => Math.Clamp((int)(y / _cell.Y), 0, _rows - 1);
}
