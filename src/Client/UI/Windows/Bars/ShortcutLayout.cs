using Zq.Engine;
using Zq.UI.Common;

namespace Zq.UI.Windows;

/// <summary>The elements of one row of the shortcut bar: as the layout table has them, or plain ones when it doesn't know the bar.</summary>
internal readonly struct ShortcutLayout
{
    /// <summary>An element that the layout lacks has no width. <paramref name="Sign"/> stands in for a button's missing picture.</summary>
    public readonly record struct Element(Rect R, string? Face = null, string? Down = null, string? Sign = null);

    public static readonly string[] Cells = Numbered("Shortcut"), Wells = Numbered("bakdrop");

    /// <summary>Of the horizontal row; the vertical one has x and y exchanged.</summary>
    private static readonly Dictionary<string, Element> Plain = WithCells(new()
    {
        ["NextBtn"] = new(new(14, 2, 18, 11), Sign: "▲"),
        ["NumberBG"] = new(new(14, 13, 18, 20)),
        ["PageNumTextBox"] = new(new(14, 13, 18, 20)),
        ["PrevBtn"] = new(new(14, 33, 18, 11), Sign: "▼"),
        ["ExpandButton"] = new(new(468, 4, 16, 16), Sign: "＋"),
        ["ReduceButton"] = new(new(468, 4, 16, 16), Sign: "－"),
        ["TooltipMaxBtn"] = new(new(487, 4, 16, 16), Sign: "？"),
        ["RotateBtn"] = new(new(468, 26, 16, 16), Sign: "转"),
        ["LockBtn"] = new(new(487, 26, 16, 16), Sign: "锁"),
        ["UnlockBtn"] = new(new(487, 26, 16, 16), Sign: "开"),
    });

    private readonly string _wnd;
    private readonly bool _inTable;

    public ShortcutLayout(Rect row)
    {
        Row = row;
        _wnd = Vertical ? "ShortcutWndVertical" : "ShortcutWndHorizontal";
        _inTable = UiLayout.Get(_wnd, Cells[0]) != null;
    }

    public Rect Row { get; }
    public bool Vertical => Row.H > Row.W;

    public Element this[string name]
    {
        get
        {
            var plain = Plain.GetValueOrDefault(name);
            if (_inTable) return UiLayout.Get(_wnd, name) is { } el ? new Element(ZqGui.L(_wnd, name, Row), el.Tex0, el.Tex1, plain.Sign) : default;
            var (x, y, w, h) = plain.R;
            return plain with { R = Vertical ? Row.At(y, x, h, w) : Row.At(x, y, w, h) };
        }
    }

    /// <summary>The rectangle around those of the elements that there are.</summary>
    public Rect Around(params ReadOnlySpan<string> names)
    {
        Rect all = default;
        foreach (var name in names)
            if (this[name].R is { W: > 0 } r) all = all.W > 0 ? all.Union(r) : r;
        return all;
    }

    private static string[] Numbered(string name) => [.. Enumerable.Range(1, ShortcutBar.PageSize).Select(n => name + n)];

    private static Dictionary<string, Element> WithCells(Dictionary<string, Element> elements)
    {
        for (var i = 0; i < ShortcutBar.PageSize; i++)
        {
            elements[Wells[i]] = new(new(34 + 36 * i, 5, 36, 36));
            elements[Cells[i]] = new(new(35 + 36 * i, 6, 34, 34));
        }
        return elements;
    }
}
