/*
 * Draws the friends window, and separately the question asked when somebody wants to become a
 * friend. Draw refreshes a sorted copy of the list when the state has changed, shows up to nine
 * rows of it, and below them either the buttons or a text input, as _mode says. Tapping a row sets
 * _sel, the name that deleting and whispering act on. The friend state is only read here; what the
 * player decides leaves through the callbacks.
 */
using Zq.Engine;
using Zq.State.Friends;
using Zq.UI.Common;

namespace Zq.UI.Windows;

/// <summary>The friends, those online first; and the question of somebody who wants to become one.</summary>
public sealed class FriendWnd
{
    private enum Mode { Buttons, Adding, Writing }

    private const string Boxes = "好友.", Input = Boxes + "输入";

    private static readonly WindowFrame Frame = new("好友名单", "好友名单", 240, 330, Spots.BesideMiddle(60)) { Boxes = Boxes };

    public bool Open;
    public Rect ScreenRect;
    public Func<int, string> ClassName = _ => "";
    public Action<string>? OnInvite, OnDelete;
    public Action<string, string>? OnSend;
    public Action<bool>? OnAnswer;

    private readonly List<Friend> _sorted = [];
    /// <summary>
    /// What _sorted was built from. Sort does its work again only when one of the three differs.
    /// </summary>
    private (FriendState? State, int Serial, int Count) _sortedOf;
    private int _online, _row;
    /// <summary>
    /// The selection is a name and not an index, so it stays on the same friend when the list is
    /// sorted anew.
    /// </summary>
    private string? _sel;
    private string _input = "";
    private Mode _mode;

    public void Draw(FriendState? friends)
    {
        using var w = Frame.Draw(Open && friends != null, ref ScreenRect);
        // Going back to the buttons here keeps the window from reopening in a half-finished input.
        if (w.Closed) (Open, _mode) = (false, Mode.Buttons);
        if (!w.Shown) return;
        var c = w.Content;

        const int visible = 9;
        Sort(friends!);
        ZqGui.Label(c.At(4, 0, c.W, 14), $"好友 {_sorted.Count} 人（在线 {_online}）", ZqGui.TextGray);
        Kit.Group(c.At(0, 18, c.W, 196));
        Kit.Pager(c.At(0, 20, c.W - 2, 192), _sorted.Count - visible, ref _row);
        for (var i = 0; i < visible && _row + i < _sorted.Count; i++) DrawRow(c.At(3, 20 + 20 * i, c.W - 22, 19), _sorted[_row + i]);

        if (_mode == Mode.Buttons) DrawButtons(c.Below(220));
        else DrawInput(c.Below(220));
    }

    public void DrawAsk(FriendState? friends)
    {
        // Covers both a missing state and the absence of an invitation.
        if (string.IsNullOrEmpty(friends?.InviteFrom)) return;
        var answer = Kit.Ask("好友邀请", $"{friends.InviteFrom} 想加你为好友", "同意", "拒绝", w: 240, yPart: 0.35f);
        if (answer != Answer.None) OnAnswer?.Invoke(answer == Answer.Yes);
    }

    private void Sort(FriendState friends)
    {
        var now = (friends, friends.Serial, friends.List.Count);
        if (now == _sortedOf) return;
        _sortedOf = now;
        _sorted.Clear();
        _sorted.AddRange(friends.List);
        // Comparing b with a puts true before false, so those online come first; within each group
        // names go by ordinal order.
        _sorted.Sort((a, b) => a.Online != b.Online ? b.Online.CompareTo(a.Online) : string.CompareOrdinal(a.Name, b.Name));
        _online = _sorted.Count(friend => friend.Online);
    }

    private void DrawRow(Rect r, Friend friend)
    {
        using var about = ZqGui.About(friend.Name);
        Kit.Mark(r, friend.Name == _sel);
        ZqGui.Fill(r.At(4, 6, 7, 7), friend.Online ? new Color(0.35f, 0.85f, 0.4f) : new Color(0.35f, 0.35f, 0.35f));
        // Without a known level (0) only the name is shown, since level and class would say
        // nothing.
        var text = friend.Level > 0 ? Texts.Of($"{friend.Name}  Lv{friend.Level} {ClassName(friend.ClassId)}") : friend.Name;
        ZqGui.Label(r.At(16, 2, r.W - 16, 14), text, friend.Online ? ZqGui.TextWhite : ZqGui.TextGray);
        if (Kit.Tapped(r)) _sel = friend.Name;
    }

    private void DrawButtons(Rect c)
    {
        if (ZqGui.Button(c.At(0, 0, 70, 24), "加入")) Enter(Mode.Adding);
        // The button is drawn in either case; without a selection a press does nothing.
        if (ZqGui.Button(c.At(76, 0, 70, 24), "删除") && _sel != null)
        {
            OnDelete?.Invoke(_sel);
            _sel = null;
        }
        if (ZqGui.Button(c.At(152, 0, 70, 24), "私讯") && _sel != null) Enter(Mode.Writing);
        if (_sel != null) ZqGui.Label(c.At(2, 30, c.W, 14), $"选中：{_sel}", ZqGui.TextGold);
    }

    private void DrawInput(Rect c)
    {
        var adding = _mode == Mode.Adding;
        ZqGui.Label(c.At(2, 0, c.W, 14), adding ? "要加的角色名字：" : Texts.Of($"私讯给 {_sel}："), ZqGui.TextGray);
        var entered = Keys.Return(Input);
        _input = TextBox.Draw(c.At(0, 16, c.W, 18), Input, _input, adding ? 16 : 200);
        if ((ZqGui.Button(c.At(0, 40, 70, 24), "送出") || entered) && !string.IsNullOrWhiteSpace(_input))
        {
            if (adding) OnInvite?.Invoke(_input.Trim());
            else OnSend?.Invoke(_sel!, _input);
            Enter(Mode.Buttons);
        }
        if (ZqGui.Button(c.At(76, 40, 70, 24), "取消")) Enter(Mode.Buttons);
    }

    /// <summary>
    /// Each change of mode empties the input, so a name typed for adding never turns up as a
    /// message.
    /// </summary>
    private void Enter(Mode mode)
    {
        (_mode, _input) = (mode, "");
        if (mode == Mode.Buttons) TextBox.Release(Boxes);
        else TextBox.Focus(Input);
    }
}
