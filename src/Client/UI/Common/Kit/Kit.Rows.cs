using Zq.Engine;
using Zq.Engine.UI;

namespace Zq.UI.Common;

public static partial class Kit
{
    private static float _wheel;

    /// <summary>
    /// The visible lines of a list with arrows at its right edge, once it is longer than the area, and the wheel.
    /// <paramref name="top"/> is the first visible line: a field of the window.
    /// </summary>
    public static RowList Rows(Rect area, float pitch, int count, ref int top) => Rows(area, pitch, count, ref top, Paging.Usual);

    public static RowList Rows(Rect area, float pitch, int count, ref int top, Paging paging)
    {
        var lines = Math.Max(1, (int)(area.H / pitch));
        var arrows = Pager(area, count - lines, ref top, paging.Step > 0 ? paging.Step : Math.Max(1, lines - 1), paging.Arrow);
        return new RowList(new Rect(area.X, area.Y, area.W - (arrows ? paging.Arrow + 4 : 0), pitch), top, Math.Min(count, top + lines));
    }

    /// <summary>The same inside a sunken box, which it draws. An arrow scrolls a page less one line, unless a step is given.</summary>
    public static RowList BoxRows(Rect box, float pitch, int count, ref int top, int step = 0)
    {
        Group(box);
        return Rows(box.At(3, 2, box.W - 5, box.H - 4), pitch, count, ref top, new Paging { Step = step });
    }

    /// <summary>Arrows and wheel over an area whose first line runs from 0 to <paramref name="last"/>; false when there is nothing to scroll.</summary>
    public static bool Pager(Rect area, int last, ref int top, int step = 1, float arrow = 15)
    {
        top = Math.Clamp(top, 0, Math.Max(0, last));
        if (last <= 0) return false;
        var x = area.Right - arrow;
        if (ZqGui.Button(new Rect(x, area.Y, arrow, arrow), "▲", rapid: true)) top -= step;
        if (ZqGui.Button(new Rect(x, area.Bottom - arrow, arrow, arrow), "▼", rapid: true)) top += step;
        top = Math.Clamp(top + Notches(area), 0, last);
        return true;
    }

    /// <summary>Whole notches that the wheel turned over the area; a touchpad's small steps add up.</summary>
    public static int Notches(Rect area)
    {
        if (Gui.Event is not { Kind: GuiEventKind.ScrollWheel } e || !ZqGui.Over(ZqGui.Scr(area))) return 0;
        _wheel += e.Delta.Y;
        var whole = (int)_wheel;
        _wheel -= whole;
        e.Use();
        return whole;
    }

    /// <summary>The ground of the chosen line.</summary>
    public static void Mark(Rect line, bool chosen)
    {
        if (chosen) ZqGui.Fill(line, new Color(0.35f, 0.3f, 0.18f, 0.45f));
    }

    /// <summary>Says that a list is empty.</summary>
    public static void Empty(Rect area, string text) =>
        ZqGui.LabelCenter(new Rect(area.X, area.Y + MathF.Min(40, area.H / 2 - 8), area.W, 16), text, ZqGui.TextGray);
}
