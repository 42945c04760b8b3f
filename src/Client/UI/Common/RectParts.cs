using System.Numerics;
using Zq.Engine;

namespace Zq.UI.Common;

public static class RectParts
{
    /// <summary>A rectangle measured from this one's corner.</summary>
    public static Rect At(this Rect r, float x, float y, float w, float h) => new(r.X + x, r.Y + y, w, h);

    /// <summary>The smallest rectangle around both.</summary>
    public static Rect Union(this Rect a, Rect b)
    {
        float x = MathF.Min(a.X, b.X), y = MathF.Min(a.Y, b.Y);
        return new Rect(x, y, MathF.Max(a.Right, b.Right) - x, MathF.Max(a.Bottom, b.Bottom) - y);
    }

    /// <summary>The part below a strip of that height.</summary>
    public static Rect Below(this Rect r, float height) => new(r.X, r.Y + height, r.W, r.H - height);

    /// <summary>One of <paramref name="count"/> equal columns with a gap between them.</summary>
    public static Rect Column(this Rect r, int i, int count, float gap = 4)
    {
        var w = (r.W - gap * (count - 1)) / count;
        return new Rect(r.X + i * (w + gap), r.Y, w, r.H);
    }
}
