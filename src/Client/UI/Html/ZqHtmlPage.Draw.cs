/*
 * Paints the laid-out page in a window's view, lets the player scroll it and fill in its form, and
 * hands clicked actions to OnAction. Draw first brings the layout up to date, then passes the ops
 * to DrawOp, moved by the scroll offset, and draws the open drop-down list last so that it lies
 * over the page. Form values live in _vars under their fields' names: boxes and lists write them,
 * and Fire puts them into an action's text. At most one list is open, the one named by _openCombo.
 */
using System.Text;
using Zq.Engine;
using Zq.Engine.Graphics;
using Zq.Engine.UI;
using Zq.UI.Common;

namespace Zq.UI.Html;

// Painting, scrolling and forms: one call a GUI pass.
public sealed partial class ZqHtmlPage
{
    private const float BarW = 14;
    private static readonly Color LinkCol = new(0.98f, 0.86f, 0.52f);

    private DropList _list = new();
    private string? _openCombo;
    private Rect _comboBox;             // of the open list, in the window's coordinates
    private string[] _comboList = [];

    public void Draw(Rect view)
    {
        if (_root == null) return;
        // The single | runs both sides: EnsureStyle has to renew the font even when Arrived would
        // force a layout anyway, and the other way round. A width of -1 then differs from the real
        // one below.
        if (EnsureStyle() | _packs.Arrived()) _laidOutWidth = -1;   // a picture that comes late needs its room
        var width = view.W - BarW;
        // Tiny differences in size do not cost a new layout. A view 300 wide is laid out at 286,
        // which leaves 14 for the scroll bar.
        if (MathF.Abs(width - _laidOutWidth) > 0.5f || MathF.Abs(ZqGui.S - _laidOutScale) > 0.001f) Layout(width);

        _scroll.Input(view, ContentHeight);
        Op? opened = null;
        using (Gui.BeginGroup(ZqGui.Scr(view)))
            foreach (var op in _ops)
            {
                var r = op.R.Moved(0, -_scroll.Offset);
                // Ops wholly outside the view are neither drawn nor clickable. With an offset of
                // 100, one at 60 that is 16 high ends at -24 and is skipped.
                if (r.Bottom > 0 && r.Y <= view.H && DrawOp(op, r, view)) opened = op;
            }
        if (opened != null)
        {
            _openCombo = opened.Var;
            _comboList = opened.List;
            _list = new DropList();
            TextBox.Release(Id + ".");
        }
        if (scroll == null) _scroll.Thumb(new Rect(view.Right - 10, view.Y, 8, view.H));
        // In the pass of the opening click the list is not drawn yet, so that click cannot also
        // choose from it or close it.
        if (_openCombo != null && opened == null) OpenList(view);
    }

    /// <summary>True when a closed list was clicked open.</summary>
    private bool DrawOp(Op op, Rect r, Rect view)
    {
        using var about = ZqGui.About((_wording, op.Action, op.Text));
        using var _ = ZqGui.Off(Waits(op.Action));
        switch (op.Kind)
        {
            case K.Fill:
                ZqGui.Fill(r, op.Col);
                break;
            case K.Tex:
                if (Picture(op.Img) is { } ground) ZqGui.TexPart(r, ground, UiTex.Opaque(ground));
                break;
            case K.Img:
                if (Picture(op.Img) is { } picture)
                {
                    // At its own size: a smaller rectangle shows the upper left part, a larger one stretches.
                    var size = UiTex.Size(picture);
                    ZqGui.TexPart(r, picture, new Rect(0, 0, MathF.Min(r.W, size.X), MathF.Min(r.H, size.Y)));
                }
                if (op.Action != null && Click(r)) Fire(op.Action);
                break;
            case K.Text:
                Txt(r, op.Text, op.Col);
                break;
            case K.Link:
                var over = ZqGui.Over(ZqGui.Scr(r));
                Txt(r, op.Text, over ? Color.White : LinkCol);
                if (over || OfNpc && !string.IsNullOrWhiteSpace(op.Text)) ZqGui.Fill(new Rect(r.X, r.Bottom - 2, r.W, 1), LinkCol);
                if (Click(r)) Fire(op.Action);
                break;
            case K.Button:
                // Layout adds 2 to the height of button, edit and combobox elements; drawing one
                // unit in at top and bottom turns that into a gap between rows.
                if (Btn(new Rect(r.X, r.Y + 1, r.W, r.H - 2), op)) Fire(op.Action);
                break;
            case K.Edit:
                _vars[op.Var] = TextBox.Draw(new Rect(r.X, r.Y + 1, r.W, r.H - 2), BoxId(op), Val(op.Var), op.Max, op.Numeric);
                break;
            case K.Multi:
                _vars[op.Var] = TextBox.DrawArea(r, BoxId(op), Val(op.Var), op.Max);
                break;
            case K.Combo:
                return Combo(new Rect(r.X, r.Y + 1, r.W, r.H - 2), op, view);
        }
        return false;
    }

    /// <summary>
    /// The beginning, Id and a dot, must stay the same as what is passed to TextBox.Release.
    /// </summary>
    private string BoxId(Op op) => Texts.Of($"{Id}.{op.Var}");

    private Texture? Picture(string? name)
    {
        if (UiTex.Get(name) is { } texture) return texture;
        Miss(name ?? "");
        return null;
    }

    /// <summary>A release that ends a scroll chooses nothing.</summary>
    private bool Click(Rect r) => Kit.Tapped(r) && !_scroll.Dragged;

    private void Txt(Rect r, string text, Color color)
    {
        if (text.Length == 0 || Gui.Event is not { Kind: GuiEventKind.Repaint }) return;
        var p = ZqGui.Scr(r);
        p = p with { W = p.W + 4 };
        _style!.TextColor = new Color(0, 0, 0, 0.75f);
        Gui.Label(p.Moved(1, 1), text, _style);
        _style.TextColor = color;
        Gui.Label(p, text, _style);
        // The style is shared by the page's texts, so its usual colour is put back.
        _style.TextColor = TextCol;
    }

    // ---- buttons ----

    private bool Btn(Rect r, Op op)
    {
        // With one face missing the other serves for both states; without either, the interface's
        // own button is drawn.
        Texture? back = UiTex.Get(op.Back), fore = UiTex.Get(op.Fore);
        var clicked = back == null && fore == null ? ZqGui.Button(r, op.Text) : ZqGui.Button(r, op.Text, (fore ?? back)!, (back ?? fore)!);
        return clicked && !_scroll.Dragged;
    }

    // ---- drop-down lists ----

    private bool Combo(Rect r, Op op, Rect view)
    {
        var isOpen = _openCombo == op.Var;
        ZqGui.Fill(r, new Color(0.02f, 0.02f, 0.02f, 0.9f));
        ZqGui.Border(r, isOpen ? new Color(0.95f, 0.75f, 0.35f) : new Color(0.4f, 0.38f, 0.33f));
        ZqGui.Label(new Rect(r.X + 4, r.Y, r.W - 18, r.H), Val(op.Var), ZqGui.TextWhite);
        ZqGui.LabelCenter(new Rect(r.Right - 15, r.Y, 14, r.H), "▼", new Color(0.85f, 0.75f, 0.5f));

        var clicked = Click(r);
        if (clicked && isOpen) _openCombo = null;
        // Here r counts from the view's corner, but the list is drawn outside the group. Setting
        // the box in each pass lets an open list follow the scrolling.
        if (isOpen || clicked) _comboBox = r.Moved(view.X, view.Y);
        return clicked && !isOpen;
    }

    private void OpenList(Rect view)
    {
        // A value that is not among the entries gives -1.
        var current = Array.IndexOf(_comboList, Val(_openCombo!));
        var chosen = _list.Draw(_comboBox, MathF.Max(_comboBox.H, 18), _comboList, current, view.Bottom + 40);
        if (chosen >= 0) _vars[_openCombo!] = _comboList[chosen];
        // An index from 0 up has stored its entry; a negative answer other than Nothing closes the
        // list and leaves the value alone.
        if (chosen != DropList.Nothing) _openCombo = null;
    }

    // ---- actions ----

    /// <summary>Hands the action over with the form's values in the place of their "$names".</summary>
    private void Fire(string? action)
    {
        if (string.IsNullOrEmpty(action)) return;
        var filled = new StringBuilder();
        for (var i = 0; i < action.Length;)
        {
            var end = i + 1;
            if (action[i] == '$')
            {
                while (end < action.Length && IsWord(action[end])) end++;
                // With count holding " 5 ", "buy $count" becomes "buy 5". A lone "$" or an unknown
                // name stays as written, and inserted values are not searched for names again.
                if (end > i + 1 && _vars.TryGetValue(action[(i + 1)..end], out var value))
                {
                    filled.Append(value.Trim());
                    i = end;
                    continue;
                }
            }
            filled.Append(action, i, end - i);
            i = end;
        }
        _openCombo = null;
        TextBox.Release(Id + ".");
        OnAction?.Invoke(filled.ToString(), action);
    }
}
