using Zq.Engine;
using Zq.Engine.UI;

namespace Zq.UI.Common;

/// <summary>One visible line of a list. Draw its controls first and ask <see cref="Tapped"/> last: the first that matches a click keeps it.</summary>
public readonly struct Row(int index, Rect r, ScrollArea? scroll)
{
    public int Index => index;
    public Rect R => r;

    public Rect At(float x, float y, float w, float h) => new(r.X + x, r.Y + y, w, h);

    public bool Tapped => scroll is not { Dragged: true } && Kit.Tapped(r);

    /// <summary>Marks the chosen line.</summary>
    public void Mark(bool chosen)
    {
        if (chosen) ZqGui.Fill(r, new Color(0.35f, 0.3f, 0.18f, 0.45f));
    }

    /// <summary>A faint ground under every other line, so that the eye keeps to it.</summary>
    public void Stripe()
    {
        if (index % 2 == 1) ZqGui.Fill(r, new Color(1, 1, 1, 0.04f));
    }
}

/// <summary>The visible lines of a list, for <c>foreach</c>.</summary>
public ref struct RowList(Rect firstRow, int first, int end, ScrollArea? scroll = null)
{
    private int _index = first - 1;

    public readonly RowList GetEnumerator() => this;
    public bool MoveNext() => ++_index < end;
    public readonly Row Current => new(_index, firstRow.Moved(0, (_index - first) * firstRow.H), scroll);
}

/// <summary>How a paged list looks where it isn't the usual one.</summary>
public readonly record struct Paging()
{
    public static readonly Paging Usual = new();

    /// <summary>Lines that an arrow scrolls; 0 is a page less one.</summary>
    public int Step { get; init; } = 1;

    /// <summary>Size of the arrows at the right edge, top and bottom.</summary>
    public float Arrow { get; init; } = 15;
}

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

    /// <summary>Arrows and wheel over an area whose first line runs from 0 to <paramref name="last"/>; false when there is nothing to scroll.</summary>
    public static bool Pager(Rect area, int last, ref int top, int step = 1, float arrow = 15)
    {
        top = Math.Clamp(top, 0, Math.Max(0, last));
        if (last <= 0) return false;
        var x = area.Right - arrow;
        if (ZqGui.Button(new Rect(x, area.Y, arrow, arrow), "▲")) top -= step;
        if (ZqGui.Button(new Rect(x, area.Bottom - arrow, arrow, arrow), "▼")) top += step;
        top = Math.Clamp(top + Notches(area), 0, last);
        return true;
    }

    /// <summary>Whole notches that the wheel turned over the area; a touchpad's small steps add up.</summary>
    private static int Notches(Rect area)
    {
        if (Gui.Event is not { Kind: GuiEventKind.ScrollWheel } e || !ZqGui.Over(ZqGui.Scr(area))) return 0;
        _wheel += e.Delta.Y;
        var whole = (int)_wheel;
        _wheel -= whole;
        e.Use();
        return whole;
    }

    /// <summary>Says that a list is empty.</summary>
    public static void Empty(Rect area, string text) => ZqGui.LabelCenter(new Rect(area.X, area.Y + MathF.Min(40, area.H / 2 - 8), area.W, 16), text, ZqGui.TextGray);
}

/// <summary>A column of a list: what stands over it, where it begins and how wide it is.</summary>
public readonly record struct Column(string Head, float X, float W, bool Right = false)
{
    public void Draw(Row row, GuiText text, Color? color = null)
    {
        var r = new Rect(row.R.X + X, row.R.Y, W, row.R.H);
        if (Right) ZqGui.Value(r, text, color);
        else ZqGui.Label(r, text, color ?? ZqGui.TextWhite);
    }

    /// <summary>The bar with the headings.</summary>
    public static void Heads(Rect bar, ReadOnlySpan<Column> columns)
    {
        ZqGui.Nine(bar, "ListCtrl.ListCtrl_DF_Decoration", 3);
        foreach (var c in columns)
        {
            var r = new Rect(bar.X + c.X, bar.Y, c.W, bar.H);
            if (c.Right) ZqGui.Value(r, c.Head, ZqGui.TextHead);
            else ZqGui.Label(r, c.Head, ZqGui.TextHead);
        }
    }
}
