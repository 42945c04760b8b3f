using System.Numerics;
using Zq.Engine.Graphics;

namespace Zq.Engine.UI;

/// <summary>
/// Pages that glyphs and small pictures share, so that a whole window is one draw. When there is no room, the page
/// that was not used for the longest time is emptied; who looks for its content then finds it gone and puts it in anew.
/// A frame that needs more than the usual pages borrows a few, and what doesn't fit into those is refused.
/// </summary>
internal sealed class Atlas(GraphicsDevice device) : IDisposable
{
    public const int PageSize = 2048;
    private const int UsualPages = 4, MostPages = 8, FramesBorrowed = 300, Border = 1;

    private readonly List<AtlasPage> _pages = [];
    private byte[] _framed = [];
    private int _grownAt;

    /// <summary>Counts the painted frames, for the age of pages.</summary>
    public int Frame { get; private set; }

    /// <summary>Something found no room in this frame.</summary>
    public bool Full { get; private set; }

    public int Pages => _pages.Count;

    /// <summary>Borrowed pages go even when in use: one letter on each would keep them for good.</summary>
    public void NextFrame()
    {
        Frame++;
        Full = false;
        while (_pages.Count > UsualPages && Frame - _grownAt > FramesBorrowed)
        {
            _pages[^1].Clear();
            _pages[^1].Texture.Dispose();
            _pages.RemoveAt(_pages.Count - 1);
        }
    }

    /// <summary>
    /// Copies a picture in, with a frame of one pixel so that smoothing finds no neighbour: the edge repeated, or
    /// for letters clear. Null when it is too large or the atlas is <see cref="Full"/>.
    /// </summary>
    public AtlasSlot? Add(ReadOnlySpan<byte> rgba, int width, int height, bool clearEdge = false)
    {
        var (w, h) = (width + 2 * Border, height + 2 * Border);
        if (w > PageSize || h > PageSize) return null;
        if (PageWithRoom(w, h, out var x, out var y) is not { } page)
        {
            Full = true;
            return null;
        }
        page.Texture.Update(0, x, y, w, h, Framed(rgba, width, height, clearEdge));
        return new AtlasSlot(page, x + Border, y + Border, width, height);
    }

    /// <summary>New pixels for a place that is still good.</summary>
    public void Update(AtlasSlot slot, ReadOnlySpan<byte> rgba) =>
        slot.Page.Texture.Update(0, slot.X - Border, slot.Y - Border, slot.Width + 2 * Border, slot.Height + 2 * Border, Framed(rgba, slot.Width, slot.Height));

    private AtlasPage? PageWithRoom(int width, int height, out int x, out int y)
    {
        (x, y) = (0, 0);
        foreach (var page in _pages)
            if (page.Take(width, height, out x, out y)) return page;
        // What this frame has drawn already must stay.
        var oldest = _pages.Count < UsualPages ? null : LongestUnused();
        if (oldest == null || oldest.LastUse >= Frame)
        {
            if (_pages.Count == MostPages) return null;
            oldest = new AtlasPage(device, this);
            _pages.Add(oldest);
            _grownAt = Frame;
        }
        else oldest.Clear();
        oldest.Take(width, height, out x, out y);
        oldest.LastUse = Frame;
        return oldest;
    }

    private AtlasPage LongestUnused()
    {
        var oldest = _pages[0];
        foreach (var page in _pages)
            if (page.LastUse < oldest.LastUse) oldest = page;
        return oldest;
    }

    private ReadOnlySpan<byte> Framed(ReadOnlySpan<byte> rgba, int width, int height, bool clearEdge = false)
    {
        var (w, h) = (width + 2 * Border, height + 2 * Border);
        if (_framed.Length < w * h * 4) _framed = new byte[w * h * 4];
        for (var y = 0; y < h; y++)
        {
            var from = rgba.Slice(Math.Clamp(y - Border, 0, height - 1) * width * 4, width * 4);
            var to = _framed.AsSpan(y * w * 4, w * 4);
            from[..4].CopyTo(to);
            from.CopyTo(to[4..]);
            from[^4..].CopyTo(to[^4..]);
            if (!clearEdge) continue;
            to[3] = to[^1] = 0;
            if (y == 0 || y == h - 1)
                for (var x = 3; x < to.Length; x += 4) to[x] = 0;
        }
        return _framed.AsSpan(0, w * h * 4);
    }

    public void Dispose()
    {
        foreach (var page in _pages) page.Texture.Dispose();
        _pages.Clear();
    }
}

/// <summary>One texture, filled in shelves: rows of things of about the same height.</summary>
internal sealed class AtlasPage(GraphicsDevice device, Atlas atlas)
{
    private readonly List<(int Y, int Height, int Used)> _shelves = [];
    private int _top;

    public Atlas Atlas => atlas;
    public GpuTexture Texture { get; } = new(device, Atlas.PageSize, Atlas.PageSize);

    /// <summary>Grows when the page is emptied; older slots are void.</summary>
    public int Generation { get; private set; }
    public int LastUse { get; set; }

    public void Clear()
    {
        _shelves.Clear();
        _top = 0;
        Generation++;
    }

    public bool Take(int width, int height, out int x, out int y)
    {
        var best = -1;
        for (var i = 0; i < _shelves.Count; i++)
        {
            var shelf = _shelves[i];
            if (shelf.Height < height || shelf.Height > height + height / 4 + 2 || shelf.Used + width > Atlas.PageSize) continue;
            if (best < 0 || shelf.Height < _shelves[best].Height) best = i;
        }
        if (best < 0 && _top + height <= Atlas.PageSize)
        {
            best = _shelves.Count;
            _shelves.Add((_top, height, 0));
            _top += height;
        }
        (x, y) = (0, 0);
        if (best < 0) return false;
        (x, y) = (_shelves[best].Used, _shelves[best].Y);
        _shelves[best] = _shelves[best] with { Used = x + width };
        return true;
    }
}

/// <summary>A place in a page.</summary>
internal sealed class AtlasSlot(AtlasPage page, int x, int y, int width, int height)
{
    private readonly int _generation = page.Generation;

    public AtlasPage Page => page;
    public int X => x;
    public int Y => y;
    public int Width => width;
    public int Height => height;
    public bool IsGood => _generation == page.Generation;

    /// <summary>Which version of the texture's pixels it holds.</summary>
    public int Version { get; set; }

    /// <summary>For pictures, which lie upside down like everything on the card: brings (u, v) from the top left to the page.</summary>
    public Vector4 Uv { get; } = new Vector4(x, y + height, width, -height) / Atlas.PageSize;
}
