using System.Numerics;
using Zq.Engine;

namespace Zq.UI.Common;

/// <summary>Where a window of that size opens, in layout units, until the player drags it.</summary>
public delegate Vector2 Spot(float w, float h);

public static class Spots
{
    /// <summary>In the middle, but never above the screen's edge.</summary>
    public static readonly Spot Middle = (w, h) => new((ZqGui.ScreenW - w) / 2, MathF.Max(10, (ZqGui.ScreenH - h) / 2));

    public static Spot At(float x, float y) => (_, _) => new(x, y);

    /// <summary>In the middle of that height.</summary>
    public static Spot Top(float y) => (w, _) => new(MathF.Max(0, (ZqGui.ScreenW - w) / 2), y);

    /// <summary>Left of the middle, so that the inventory finds room beside it.</summary>
    public static Spot BesideMiddle(float y) => (w, _) => new(MathF.Max(0, ZqGui.ScreenW / 2 - w - 20), y);

    public static Spot Right(float margin, float y) => (w, _) => new(ZqGui.ScreenW - w - margin, y);
}

/// <summary>
/// What never changes about a window: its key (for dragging, layers and text boxes), title, size and place. Kept in
/// a static field, and drawn first in every pass:
/// <code>
/// private static readonly WindowFrame Frame = new("商店", "商店", 263, 410, Spots.BesideMiddle(70)) { Layout = "ShopWnd" };
///
/// public void Draw(ShopState shop)
/// {
///     using var w = Frame.Draw(ref Open, ref ScreenRect);
///     if (!w.Shown) return;
///     ZqGui.Label(w.El("AdenaConstText", 13, 350, 36, 13), "金币");
///     if (ZqGui.Button(w.At(88, w.R.H - 35, 85, 27), "确定")) OnBuy?.Invoke(_cart);
/// }
/// </code>
/// </summary>
public sealed class WindowFrame(string key, string title, float width, float height, Spot spot)
{
    public (float W, float H) Size => (width, height);

    /// <summary>Its name in the layout table, which then decides size and elements.</summary>
    public string? Layout { get; init; }

    /// <summary>The size given here holds, whatever the layout table says.</summary>
    public bool OwnSize { get; init; }

    /// <summary>The layout table also decides the place on the screen.</summary>
    public bool Anchored { get; init; }

    /// <summary>An opaque ground under the frame.</summary>
    public bool Dark { get; init; } = true;

    /// <summary>Prefix of its text boxes, where that isn't the key.</summary>
    public string? Boxes { get; init; }

    /// <summary>Draws the frame of an open window. Its close button clears <paramref name="open"/>.</summary>
    public WindowScope Draw(ref bool open, ref Rect screenRect, string? caption = null, float moreHeight = 0)
    {
        var window = Draw(open, ref screenRect, caption, moreHeight);
        if (window.Closed) open = false;
        return window;
    }

    /// <summary>For a window that its state opens: the caller clears the state when <see cref="WindowScope.Closed"/> is true.</summary>
    public WindowScope Draw(bool open, ref Rect screenRect, string? caption = null, float moreHeight = 0)
    {
        screenRect = default;
        if (!open) return default;

        var (w, h) = Layout != null && !OwnSize ? ZqGui.TopSize(Layout, width, height) : (width, height);
        h += moreHeight;
        var at = spot(w, h);
        var r = new Rect(at.X, at.Y, w, h);
        if (Anchored && Layout != null) r = ZqGui.TopPos(Layout, w, h, r);
        r = ZqGui.Place(key, r);

        var layer = ZqGui.Layer(key, r);
        if (Dark) ZqGui.Fill(r.Inset(3), new Color(0.07f, 0.07f, 0.08f));
        var content = ZqGui.Window(r, caption ?? title, out var closed);
        if (closed) TextBox.Release(Boxes ?? key + ".");
        else screenRect = ZqGui.Scr(r);
        return new WindowScope(layer, Layout, r, content, closed);
    }
}

/// <summary>A window while it is being drawn; what is drawn after it closes lies under or over it as a whole.</summary>
public readonly ref struct WindowScope(ZqGui.LayerScope layer, string? layout, Rect r, Rect content, bool closed) : IDisposable
{
    private readonly ZqGui.LayerScope _layer = layer;
    private readonly bool _open = true;

    /// <summary>The whole window, and the part inside its frame.</summary>
    public Rect R => r;
    public Rect Content => content;

    /// <summary>Open, and not closed in this very pass: draw the content.</summary>
    public bool Shown => _open && !closed;

    /// <summary>The close button was hit in this pass.</summary>
    public bool Closed => closed;

    /// <summary>A rectangle measured from the window's corner.</summary>
    public Rect At(float x, float y, float w, float h) => new(r.X + x, r.Y + y, w, h);

    /// <summary>An element where the layout table puts it, else measured from the window's corner.</summary>
    public Rect El(string name, float x, float y, float w, float h) =>
        layout == null ? At(x, y, w, h) : ZqGui.L(layout, name, r, At(x, y, w, h));

    public void Dispose()
    {
        if (_open) _layer.Dispose();
    }
}
