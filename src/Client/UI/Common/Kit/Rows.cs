using Zq.Engine;

namespace Zq.UI.Common;

/// <summary>One visible line of a list. Draw its controls first and ask <see cref="Tapped"/> last: the first that matches a click keeps it.</summary>
public readonly struct Row(int index, Rect r, ScrollArea? scroll)
{
    public int Index => index;
    public Rect R => r;

    public Rect At(float x, float y, float w, float h) => new(r.X + x, r.Y + y, w, h);

    /// <summary>The line without the gap to the next one.</summary>
    public Row Cut(float height) => Cut(r.W, height);

    public Row Cut(float width, float height) => new(index, At(0, 0, width, height), scroll);

    public bool Tapped => Kit.Tapped(r) && scroll is not { Dragged: true };

    /// <summary>Marks the chosen line.</summary>
    public void Mark(bool chosen) => Kit.Mark(r, chosen);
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
        Heads(bar, columns, ZqGui.TextHead);
    }

    /// <summary>The headings alone.</summary>
    public static void Heads(Rect bar, ReadOnlySpan<Column> columns, Color color)
    {
        foreach (var c in columns)
        {
            var r = new Rect(bar.X + c.X, bar.Y, c.W, bar.H);
            if (c.Right) ZqGui.Value(r, c.Head, color);
            else ZqGui.Label(r, c.Head, color);
        }
    }
}
