/*
 * Lists saved places nine rows at a time and lets the player teleport to, save, rename or delete
 * one. Under the list stand either the buttons or the editor, and _edit decides which. The window
 * never changes the list itself: it raises a callback and shows whatever BookmarkState holds at
 * the next Draw. Selection and delete confirmation go by a place's id.
 */
using Zq.Engine;
using Zq.State.Bookmarks;
using Zq.UI.Common;

namespace Zq.UI.Windows;

/// <summary>The places that the player has saved to teleport to. The list is always the server's last one.</summary>
public sealed class BookmarkWnd
{
    private const string Boxes = "自由传送.";
    /// <summary>
    /// Marks a place not yet saved: DrawEditor compares with it to choose between OnSave and
    /// OnModify.
    /// </summary>
    private static readonly Bookmark New = new();

    private static readonly WindowFrame Frame = new("自由传送", "我的传送", 260, 340, (_, _) => new(ZqGui.ScreenW / 2 + 20, 60));

    public bool Open;
    public Rect ScreenRect;
    public Action<string, string>? OnSave;
    public Action<int, string, int, string>? OnModify;
    public Action<int>? OnTeleport, OnDelete;

    private Chosen<int> _sel;
    private Arm<int> _delArm = new();
    private int _row;
    private string _name = "", _tag = "";

    /// <summary>The one whose name is being written; null while the list shows.</summary>
    private Bookmark? _edit;

    public void Draw(BookmarkState? bookmarks)
    {
        using var w = Frame.Draw(Open && bookmarks != null, ref ScreenRect);
        // Closing also drops the edit, so the window opens again with its buttons and not with a
        // half-written name.
        if (w.Closed) (Open, _edit) = (false, null);
        if (!w.Shown) return;
        var (c, list) = (w.Content, bookmarks!.List);

        const int visible = 9;
        // Found again by id on each Draw, since the list may have changed; a negative index means
        // no selection.
        var selected = _sel.In(list, mark => mark.Id) is var at and >= 0 ? list[at] : null;
        ZqGui.Label(c.At(2, 0, c.W, 14), $"已存 {list.Count}／{bookmarks.Slots} 格", ZqGui.TextGray);
        Kit.Group(c.At(0, 18, c.W, 190));
        // Passes how many rows lie beyond the visible nine: 12 places give 3.
        Kit.Pager(c.At(0, 20, c.W - 2, 186), list.Count - visible, ref _row);
        for (var i = _row; i < _row + visible && i < list.Count; i++) DrawRow(c.At(3, 20 + 20 * (i - _row), c.W - 22, 19), i, list[i], list[i] == selected);

        if (_edit == null) DrawButtons(c.Below(214), selected);
        else DrawEditor(c.Below(214), _edit);
    }

    private void DrawRow(Rect r, int index, Bookmark mark, bool selected)
    {
        using var about = ZqGui.About(mark.Id);
        Kit.Mark(r, selected);
        ZqGui.Label(r.At(4, 2, r.W - 4, 14), mark.Tag.Length > 0 ? Texts.Of($"{mark.Name}  [{mark.Tag}]") : mark.Name, ZqGui.TextWhite);
        if (ZqGui.TipWanted(r)) ZqGui.Tip(r, mark.Name, mark.Tag, Texts.Of($"座标 {mark.X}, {mark.Y}, {mark.Z}"));
        if (!Kit.Tapped(r)) return;
        _sel.Set(index, mark.Id);
        // Tapping a row takes back a delete that was armed, so it has to be confirmed anew.
        _delArm.Clear();
    }

    private void DrawButtons(Rect c, Bookmark? selected)
    {
        if (ZqGui.Button(c.At(0, 0, 76, 24), "传送") && selected != null) OnTeleport?.Invoke(selected.Id);
        if (ZqGui.Button(c.At(82, 0, 76, 24), "储存目前位置"))
        {
            (_edit, _name, _tag) = (New, "", "");
            TextBox.Focus(Boxes + "名字");
        }
        // Name and tag are copied into the text fields; the bookmark itself stays untouched, and
        // cancelling loses only the copies.
        if (ZqGui.Button(c.At(0, 30, 76, 24), "改名") && selected != null) (_edit, _name, _tag) = (selected, selected.Name, selected.Tag);

        var armed = selected != null && _delArm.Is(selected.Id);
        // The button comes first in the condition so that it is drawn even without a selection.
        // OnDelete needs Press to agree for this id, and the caption asks for confirmation while
        // it is armed.
        if (!ZqGui.Button(c.At(82, 30, 76, 24), armed ? "确定删除？" : "删除") || selected == null || !_delArm.Press(selected.Id)) return;
        OnDelete?.Invoke(selected.Id);
        _sel.Clear();
    }

    private void DrawEditor(Rect c, Bookmark mark)
    {
        ZqGui.Label(c.At(2, 2, 40, 14), "名字", ZqGui.TextGray);
        _name = TextBox.Draw(c.At(42, 0, c.W - 42, 18), Boxes + "名字", _name, 32);
        ZqGui.Label(c.At(2, 26, 40, 14), "标签", ZqGui.TextGray);
        _tag = TextBox.Draw(c.At(42, 24, c.W - 42, 18), Boxes + "标签", _tag, 4);

        // A blank name leaves the editor open and sends nothing; an empty tag is allowed.
        if (ZqGui.Button(c.At(0, 50, 70, 24), "确定") && !string.IsNullOrWhiteSpace(_name))
        {
            if (mark == New) OnSave?.Invoke(_name.Trim(), _tag.Trim());
            else OnModify?.Invoke(mark.Id, _name.Trim(), mark.Icon, _tag.Trim());
            LeaveEditor();
        }
        if (ZqGui.Button(c.At(76, 50, 70, 24), "取消")) LeaveEditor();
    }

    private void LeaveEditor()
    {
        _edit = null;
        // Boxes is the prefix shared by the names of both text boxes.
        TextBox.Release(Boxes);
    }
}
