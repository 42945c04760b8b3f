using Zq.Engine.Graphics;

namespace Zq.Engine.UI;

/// <summary>One thing that a repaint drew. Places are on the screen; of turned things the rectangle that bounds them.</summary>
public readonly record struct Drawn(Rect Rect, string Texture, string Text, Color Color, Rect Clip, int FontSize = 0)
{
    /// <summary>What of it can be seen.</summary>
    public Rect Visible => Rect.Intersect(Clip);
}

/// <summary>A painter that writes down what it is given, so that windows can be tested without a screen.</summary>
/// <param name="next">Paints it too.</param>
internal sealed class GuiRecorder(IGuiPainter? next = null) : IGuiPainter, IDisposable
{
    public List<Drawn> Items { get; } = [];

    public void Begin(int width, int height)
    {
        Items.Clear();
        next?.Begin(width, height);
    }

    public void Picture(GuiSpace space, Rect rect, Texture texture, Rect uv, Color color, bool blend)
    {
        Add(new Drawn(OnScreen(space, rect), texture.Name, "", color, space.Clip.Bounds));
        next?.Picture(space, rect, texture, uv, color, blend);
    }

    public void Text(GuiSpace space, Rect rect, string text, GuiStyle style, Color color)
    {
        Add(new Drawn(OnScreen(space, rect), "", text, color, space.Clip.Bounds, style.FontSize));
        next?.Text(space, rect, text, style, color);
    }

    public void End() => next?.End();

    public void Dispose() => (next as IDisposable)?.Dispose();

    private void Add(Drawn item)
    {
        var seen = item.Visible;
        if (seen.W > 0 && seen.H > 0) Items.Add(item);
    }

    private static Rect OnScreen(GuiSpace space, Rect rect)
    {
        var a = System.Numerics.Vector2.Transform(rect.Position, space.ToScreen);
        if (space.IsPlain) return new Rect(a.X, a.Y, rect.W, rect.H);
        Span<System.Numerics.Vector2> corners = stackalloc System.Numerics.Vector2[4];
        ClipRegion.Corners(rect, space.ToScreen, corners);
        var (least, most) = (corners[0], corners[0]);
        foreach (var c in corners) (least, most) = (System.Numerics.Vector2.Min(least, c), System.Numerics.Vector2.Max(most, c));
        return new Rect(least.X, least.Y, most.X - least.X, most.Y - least.Y);
    }
}
