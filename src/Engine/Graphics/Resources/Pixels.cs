/*
 * Turns RGBA pictures upside down in place and builds their chain of halved copies, with four
 * bytes to a pixel. Mips makes each level from the one before: Halve picks up to four source
 * pixels for each new one, and Average blends them.
 */
using System.Buffers;
using System.Runtime.InteropServices;

namespace Zq.Engine.Graphics;

/// <summary>Work on raw RGBA pictures; on any thread.</summary>
internal static class Pixels
{
    /// <summary>
    /// Counts the halvings of the longer side, rounded down, plus the picture itself: 5 x 3 gives 3
    /// levels, 5 x 3, 2 x 1 and 1 x 1.
    /// </summary>
    public static int LevelCount(int width, int height) => 1 + (int)Math.Log2(Math.Max(width, height));

    public static void FlipRows(Span<byte> rgba, int width, int height)
    {
        var stride = width * 4;
        // The pool may hand out a longer array than asked for, so only its first stride bytes are
        // copied back below.
        var row = ArrayPool<byte>.Shared.Rent(stride);
        // The two rows meet in the middle; with an odd height the middle row stays where it is.
        for (int top = 0, bottom = height - 1; top < bottom; top++, bottom--)
        {
            var a = rgba.Slice(top * stride, stride);
            var b = rgba.Slice(bottom * stride, stride);
            a.CopyTo(row);
            b.CopyTo(a);
            row.AsSpan(0, stride).CopyTo(b);
        }
        ArrayPool<byte>.Shared.Return(row);
    }

    /// <summary>The picture and all its smaller ones, each half as large, down to one pixel.</summary>
    public static byte[][] Mips(byte[] rgba, int width, int height, bool solid)
    {
        var levels = new byte[LevelCount(width, height)][];
        // The first level is the caller's own array, not a copy.
        levels[0] = rgba;
        for (var i = 1; i < levels.Length; i++)
        {
            levels[i] = Halve(levels[i - 1], width, height, solid);
            (width, height) = (Math.Max(1, width / 2), Math.Max(1, height / 2));
        }
        return levels;
    }

    /// <summary>Unless the picture is solid, colours weigh by their alpha: the hidden colour of clear pixels must not bleed into the edges of leaves.</summary>
    private static byte[] Halve(byte[] from, int width, int height, bool solid)
    {
        var (w, h) = (Math.Max(1, width / 2), Math.Max(1, height / 2));
        var source = MemoryMarshal.Cast<byte, uint>(from);
        var result = new byte[w * h * 4];
        var target = MemoryMarshal.Cast<byte, uint>(result.AsSpan());
        for (var y = 0; y < h; y++)
        {
            var upper = source.Slice(Math.Min(2 * y, height - 1) * width, width);
            var lower = source.Slice(Math.Min(2 * y + 1, height - 1) * width, width);
            for (var x = 0; x < w; x++)
            {
                // An odd last column is dropped: width 5 gives 2 pixels, from columns 0 to 3. The
                // limit matters for a width of 1, where the same pixel counts as left and right.
                var (left, right) = (Math.Min(2 * x, width - 1), Math.Min(2 * x + 1, width - 1));
                target[y * w + x] = Average(upper[left], upper[right], lower[left], lower[right], solid);
            }
        }
        return result;
    }

    private static uint Average(uint a, uint b, uint c, uint d, bool solid)
    {
        if (a == b && b == c && c == d) return a;
        uint aa = a >> 24, ba = b >> 24, ca = c >> 24, da = d >> 24;
        var sum = aa + ba + ca + da;
        // Equal weights also avoid a division by zero when all four are clear; 1020 is four times
        // 255, all opaque.
        if (solid || sum is 0 or 1020) aa = ba = ca = da = 1;
        var weight = aa + ba + ca + da;
        // Added before the division, this rounds to the nearest. One opaque pixel with red 200 and
        // three clear ones give (200 * 255 + 127) / 255 = 200, with alpha (255 + 2) / 4 = 64.
        var half = weight / 2;
        var red = ((a & 255) * aa + (b & 255) * ba + (c & 255) * ca + (d & 255) * da + half) / weight;
        var green = ((a >> 8 & 255) * aa + (b >> 8 & 255) * ba + (c >> 8 & 255) * ca + (d >> 8 & 255) * da + half) / weight;
        var blue = ((a >> 16 & 255) * aa + (b >> 16 & 255) * ba + (c >> 16 & 255) * ca + (d >> 16 & 255) * da + half) / weight;
        return red | green << 8 | blue << 16 | (sum + 2) / 4 << 24;
    }
}
