using System.Collections.Concurrent;
using System.Globalization;

namespace Zq.World.Map;

// The grid of world blocks: squares that key every file and table of the world.
public sealed partial class WorldStreamer
{
    public const int BlockSize = 32768;

    public static int BlockX(float x) => (int)MathF.Floor(x / BlockSize) + 20;
    public static int BlockY(float y) => (int)MathF.Floor(y / BlockSize) + 18;
    public static string Name(int bx, int by) => Names.GetOrAdd((bx, by), static at => $"{at.X}_{at.Y}");

    private static readonly ConcurrentDictionary<(int X, int Y), string> Names = new();

    /// <summary>Server x of the lower edge of a column, and y of a row.</summary>
    public static int LeftOf(int bx) => (bx - 20) * BlockSize;
    public static int BottomOf(int by) => (by - 18) * BlockSize;

    /// <summary>Column and row of a block name; false for any other text.</summary>
    public static bool TryParse(string name, out int bx, out int by)
    {
        var bar = name.IndexOf('_');
        by = 0;
        return int.TryParse(bar < 0 ? "" : name.AsSpan(0, bar), NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out bx)
            & int.TryParse(name.AsSpan(bar + 1), NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out by);
    }

    /// <summary>From a server position to the nearest point of the block; 0 inside.</summary>
    public static float DistTo(int bx, int by, float x, float y)
    {
        float x0 = LeftOf(bx), y0 = BottomOf(by);
        var dx = MathF.Max(0, MathF.Max(x0 - x, x - (x0 + BlockSize)));
        var dy = MathF.Max(0, MathF.Max(y0 - y, y - (y0 + BlockSize)));
        return MathF.Sqrt(dx * dx + dy * dy);
    }
}
