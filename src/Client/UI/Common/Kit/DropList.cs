using Zq.Engine;
using Zq.Engine.UI;

namespace Zq.UI.Common;

/// <summary>The entries that hang from a box while it is open, or stand on it where there is more room. Long lists scroll.</summary>
public sealed class DropList
{
    public const int Nothing = -1, Outside = -2;

    private readonly ScrollArea _scroll = new();

    /// <summary>
    /// The chosen entry, <see cref="Outside"/> for a press beside list and box, else <see cref="Nothing"/>. Draw it
    /// after all that it may cover.
    /// </summary>
    /// <param name="lowest">Where the list has to end at the latest.</param>
    public int Draw(Rect box, float rowH, IReadOnlyList<string> entries, int current, float lowest)
    {
        var list = Place(box, rowH * entries.Count + 2, MathF.Min(lowest, ZqGui.ScreenH));
        using var _ = ZqGui.Layer(this, list);
        ZqGui.Fill(list, new Color(0.04f, 0.04f, 0.035f, 0.97f));
        ZqGui.Border(list, new Color(0.55f, 0.5f, 0.38f));
        using (var view = _scroll.View(list.Inset(1), rowH * entries.Count))
            foreach (var row in view.Rows(rowH, entries.Count))
            {
                var chosen = row.Index == current;
                if (chosen) ZqGui.Fill(row.R, new Color(0.35f, 0.3f, 0.18f, 0.6f));
                ZqGui.Label(row.At(4, 0, row.R.W - 6, rowH), entries[row.Index], chosen ? ZqGui.TextGold : ZqGui.TextWhite);
                if (row.Tapped) return row.Index;
            }
        // A text box below has used the press by now; it still closes the list.
        var beside = Gui.Event is { RawKind: GuiEventKind.MouseDown } && !Gui.PointerIn(ZqGui.Scr(list)) && !Gui.PointerIn(ZqGui.Scr(box));
        return beside ? Outside : Nothing;
    }

    private static Rect Place(Rect box, float height, float lowest)
    {
        var below = lowest - box.Bottom;
        var w = MathF.Max(box.W, 60);
        if (height <= below || below >= box.Y) return new Rect(box.X, box.Bottom, w, MathF.Min(height, below));
        height = MathF.Min(height, box.Y);
        return new Rect(box.X, box.Y - height, w, height);
    }
}
