/*
 * Lays out and draws an NPC page that is shown as a flat list. LayOut groups _items into stacked
 * units and leaves their total in _height, which the scroll bar and scrolling use. DrawUnits then
 * draws the units in view, shifted by the scroll offset, and returns the clicked action for Page
 * to pass on. LayOut has to run before DrawUnits, as Page does. Measuring and drawing both take
 * button widths from RowOf, so captions wrap as they were measured.
 */
using Zq.Engine;
using Zq.Engine.Graphics;
using Zq.Engine.UI;
using Zq.UI.Common;
using Zq.UI.Html;

namespace Zq.UI.NpcDialog;

// The page's items in units, one under the other: a line, a picture, a row of buttons.
public sealed partial class NpcDialogView
{
    private const float ButtonGap = 6, LoneButtonW = 200, CaptionMargin = 8, LongestLine = 60;
    private static readonly Color TextColor = new(0.86f, 0.84f, 0.76f);

    /// <summary>So many items from the first, and their place in the page.</summary>
    private readonly record struct Unit(int First, int Count, float Y, float Height);

    /// <summary>
    /// In page order and without gaps: each unit begins at the item after the previous unit's last.
    /// </summary>
    private readonly List<Unit> _units = [];
    private readonly MissingNames _missLogged = new();
    /// <summary>
    /// Shared by measuring and drawing: LayOut sets its font size, Line its alignment and colour
    /// before each text.
    /// </summary>
    private readonly GuiStyle _wrap = new(Skin.Label) { WordWrap = true, Padding = default };
    /// <summary>
    /// Show resets this to default, which forces a new layout for a new page even at the same scale
    /// and width.
    /// </summary>
    private (float Scale, float Width) _laidOutFor;
    private float _height;

    private void LayOut(float width)
    {
        if (_laidOutFor == (ZqGui.S, width)) return;
        _laidOutFor = (ZqGui.S, width);
        // Must come before the loop, since HeightOf measures text with this style.
        _wrap.FontSize = ZqGui.Px(11);
        _units.Clear();
        _height = 0;
        // RowLength gives at least 1, so the loop moves on even when a button is wider than the
        // page.
        for (var first = 0; first < _items.Count; first += _units[^1].Count)
        {
            var count = RowLength(first, width);
            _units.Add(new Unit(first, count, _height, HeightOf(first, count, width)));
            _height += _units[^1].Height;
        }
    }

    /// <summary>Buttons in one line of a table row's cells stand side by side, as long as they can be read; everything else stands alone.</summary>
    private int RowLength(int first, float width)
    {
        var (item, end) = (_items[first], first + 1);
        if (item.Row < 1) return 1;
        // The first button is taken whether it fits or not. With width 280 and buttons that need
        // 60 each, the room left goes 220, 154, 88, 22, then −44: four share the line and the
        // fifth begins a new unit.
        var free = width - LeastW(item);
        for (; end < _items.Count && (_items[end].Row, _items[end].LineOfCell) == (item.Row, item.LineOfCell); end++)
            if ((free -= ButtonGap + LeastW(_items[end])) < 0) break;
        return end - first;
    }

    /// <summary>Of a button with small letters; a long caption wraps.</summary>
    private static float LeastW(in Item item) => 0.7f * MathF.Min(ZqGui.LabelWidth(item.Text), LongestLine) + 2 * ZqGui.ButtonMargin;

    private float HeightOf(int first, int count, float width)
    {
        var item = _items[first];
        // The units inside a closed panel bring their own height; counting the panel too would
        // leave a hole above them.
        if (item.IsClosedPanel) return 0;
        if (item.Bg) return MathF.Min(item.ImgH > 0 ? item.ImgH : 20, 200) + 2;
        // The 6 is the gap below, which Picture takes off again; without a declared height 64
        // remain, the same as the default DrawnW.
        if (item.Img != null) return item.ImgH > 0 ? MathF.Min(item.ImgH, 160) + 6 : 70;
        // The style measures in pixels, so the width is scaled up and the result scaled back to
        // units.
        if (item.Action == null) return _wrap.CalcHeight(item.Text, width * ZqGui.S) / ZqGui.S + 4;
        var (highest, row) = (24f, RowOf(first, count, width));
        // The tallest button sets the height of the row. A declared height counts up to 30 only,
        // but a wrapped caption may need more.
        for (var i = first; i < first + count; i++)
            highest = MathF.Max(highest, MathF.Max(MathF.Min(_items[i].BtnH, 30), ZqHtmlPage.WrappedHeight(_items[i].Text, row.WidthOf(_items[i]), 0.85f)));
        return highest + 4;
    }

    /// <summary>Gives the action of what was clicked.</summary>
    private string? DrawUnits(float width, float viewHeight)
    {
        string? action = null;
        for (var i = 0; i < _units.Count; i++)
        {
            var (unit, item) = (_units[i], _items[_units[i].First]);
            // A panel's own unit has height 0, so its background takes the height of the units
            // that follow. It is drawn before them and so lies underneath.
            var r = new Rect(0, unit.Y - _scroll.Offset, width, item.IsClosedPanel ? PanelHeight(i, item.PanelEnd) : unit.Height);
            if (r.Bottom < 0 || r.Y > viewHeight) continue;
            // Tested before Img, because a closed panel has a texture too and would be drawn as a
            // picture.
            if (item.IsClosedPanel) Panel(r, item);
            else if (item.Img != null) Picture(r, item);
            else if (item.Action != null) action = Buttons(r, unit) ?? action;
            else Line(r, item);
        }
        return action;
    }

    /// <summary>
    /// The end is an index of items, not of units: for a panel at item 2 that ends at 5, the units
    /// beginning at items 3 and 4 are added up.
    /// </summary>
    private float PanelHeight(int unit, int endItem)
    {
        var height = 0f;
        for (var i = unit + 1; i < _units.Count && _units[i].First < endItem; i++) height += _units[i].Height;
        return height;
    }

    private static void Panel(Rect r, in Item item)
    {
        var w = item.ImgW > 0 ? MathF.Min(item.ImgW, r.W) : r.W;
        ZqGui.Nine(r.At((r.W - w) / 2, -2, w, r.H + 4), item.Img!, 6);
    }

    private void Picture(Rect r, in Item item)
    {
        var w = MathF.Min(item.DrawnW, r.W);
        // Takes off the gap that HeightOf added: 2 for a cell, 6 for a picture.
        var place = r.At((r.W - w) / 2, 0, w, r.H - (item.Bg ? 2 : 6));
        if (UiTex.Get(item.Img) is { } texture) Crop(place, texture, item.ImgW, item.ImgH);
        else
        {
            ReportMissing("对话框缺图：", item.Img!);
            if (ShowMissing) ZqGui.Label(r with { H = 16 }, $"缺图：{item.Img}");
        }
        ZqGui.LabelCenter(place, item.Text, item.Color ?? ZqGui.TextGray);
    }

    /// <summary>Pages give the size of the picture within its texture, which may be larger: that part is cut out.</summary>
    private static void Crop(Rect r, Texture texture, float w, float h)
    {
        // A declared size beyond the texture is cut to it, and 0 means the whole side: 100 by 0 on
        // a 64 by 64 texture gives all of it.
        var whole = UiTex.Size(texture);
        ZqGui.TexPart(r, texture, new Rect(0, 0, w > 0 ? MathF.Min(w, whole.X) : whole.X, h > 0 ? MathF.Min(h, whole.Y) : whole.Y));
    }

    private void Line(Rect r, in Item item)
    {
        (_wrap.Align, _wrap.TextColor) = (item.Center ? Align.UpperCenter : Align.UpperLeft, item.Color ?? TextColor);
        Gui.Label(ZqGui.Scr(r), item.Text, _wrap);
    }

    /// <summary>Where a row's first button begins, the width of those that declare none, and by how much all are narrowed.</summary>
    private readonly record struct ButtonRow(float X, float Usual, float Scale)
    {
        public float WidthOf(in Item item) => Scale * (item.BtnW > 0 ? item.BtnW : Usual);
    }

    /// <summary>A link that stands alone grows with its text.</summary>
    private ButtonRow RowOf(int first, int count, float width)
    {
        // The gaps keep their size; only the buttons are narrowed.
        var room = MathF.Max(0, width - ButtonGap * (count - 1));
        var row = new ButtonRow(0, count == 1 ? MathF.Max(LoneButtonW, ZqGui.LabelWidth(_items[first].Text) + 2 * CaptionMargin) : room / count, 1);
        var wanted = 0f;
        for (var i = first; i < first + count; i++) wanted += row.WidthOf(_items[i]);
        // With room 280, two buttons of 100 begin at 40, while widths of 300 and 140 are scaled by
        // 280/440 to about 191 and 89.
        return wanted > room ? row with { Scale = room / wanted } : row with { X = (room - wanted) / 2 };
    }

    private string? Buttons(Rect r, Unit unit)
    {
        var row = RowOf(unit.First, unit.Count, r.W);
        string? action = null;
        var x = row.X;
        for (var i = unit.First; i < unit.First + unit.Count; i++)
        {
            var item = _items[i];
            // Both scopes end with this button, so one that has to wait doesn't disable its
            // neighbours.
            using (ZqGui.About((_wording, item.Action)))
            using (ZqGui.Off(Waits(item.Action)))
                if (Button(r.At(x, 2, row.WidthOf(item), r.H - 4), item)) action = item.Action;
            x += row.WidthOf(item) + ButtonGap;
        }
        return action;
    }

    private bool Button(Rect r, in Item item)
    {
        // Without a texture for Fore, Back serves as both faces; without one for Back, the plain
        // button is drawn and Fore is ignored.
        if (UiTex.Get(item.Back) is { } back) return ZqGui.Button(r, item.Text, UiTex.Get(item.Fore) ?? back, back);
        if (!string.IsNullOrEmpty(item.Back)) ReportMissing("对话框缺按钮图：", item.Back);
        return ZqGui.Button(r, item.Text);
    }

    /// <summary>
    /// Runs again with every drawing of a missing picture, so only names new to _missLogged reach
    /// the log.
    /// </summary>
    private void ReportMissing(string what, string name)
    {
        if (_missLogged.IsNew(name)) Log(what + name);
    }
}
