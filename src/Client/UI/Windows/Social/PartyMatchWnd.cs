/*
 * Draws the search for a party in one of three views: the form if one is being edited, otherwise
 * the own room if there is one, otherwise a browser with tabs for rooms and waiting players.
 * Everything shown comes from PartyMatchState, and requests go out through the callbacks. This
 * class keeps only the selections, the scroll position and the form's texts. BeginEdit fills the
 * form, SaveRoom turns its texts into numbers within range, and EndEdit leads back to the view the
 * state calls for.
 */
using Zq.Engine;
using Zq.State.PartyMatch;
using Zq.UI.Common;

namespace Zq.UI.Windows;

/// <summary>Looking for a party: the rooms and who is waiting, the own room, and the form that opens or changes one.</summary>
public sealed class PartyMatchWnd
{
    public delegate void Save(int roomId, int maxMembers, int minLevel, int maxLevel, string title);

    private enum Editing { Nothing, NewRoom, OwnRoom }

    public const int HighestLevel = 85;

    /// <summary>
    /// Eleven lines of 20 take 220, which fits the box of 230 that DrawBrowser gives to both lists.
    /// </summary>
    private const int RoomsTab = 0, Visible = 11, MostMembers = 9;
    /// <summary>
    /// Values of RoomMember.Role. Another value is shown without a mark.
    /// </summary>
    private const int Owner = 1, Member = 2;
    private const string Boxes = "寻找队友.";

    private static readonly WindowFrame Frame = new("寻找队友", "寻找队友", 300, 380, Spots.Top(60));

    public bool Open;
    public Rect ScreenRect;
    public Func<int, string> ClassName = _ => "";
    public Func<string> MyName = () => "";
    public Action<bool>? OnRefresh;
    public Action<int>? OnJoin, OnLeave, OnDismiss, OnOust;
    public Action? OnAuto, OnWaitList, OnClose;
    public Save? OnSave;
    public Action<string>? OnInviteRoom, OnInviteParty;

    /// <summary>
    /// Each is set with an index and a key, and In looks it up in the present list before use. A
    /// negative result means that nothing is selected.
    /// </summary>
    private Chosen<int> _room, _member;
    private Chosen<string> _waiter;
    private int _tab, _row;
    private bool _allLv = true;
    private Editing _edit;
    /// <summary>
    /// Numbers stay as typed text while the form is open; SaveRoom parses and limits them.
    /// </summary>
    private string _title = "", _max = "9", _min = "1", _maxLv = "85";

    private string UsualTitle => MyName() + " 的队伍";

    public void Draw(PartyMatchState? match)
    {
        // In a room the window carries another title than while browsing.
        using var w = Frame.Draw(Open && match != null, ref ScreenRect, match?.MyRoom != null ? "队伍房间" : null);
        if (w.Closed)
        {
            (Open, _edit) = (false, Editing.Nothing);
            OnClose?.Invoke();
        }
        if (!w.Shown) return;
        // Also lets DrawEdit count on MyRoom being there whenever it edits the own room.
        if (_edit == Editing.OwnRoom && match!.MyRoom == null) EndEdit();   // it would open a new one
        if (_edit != Editing.Nothing) DrawEdit(w.Content, match!);
        else if (match!.MyRoom != null) DrawRoom(w.Content, match);
        else DrawBrowser(w.Content, match);
    }

    // ---- rooms and waiting players ----

    private void DrawBrowser(Rect c, PartyMatchState match)
    {
        // A press drops both selections and asks for the list of the newly chosen tab.
        if (Kit.TabPressed(c.At(0, 0, 90, 20), 2, ref _tab, "房间清单", "等待名单"))
        {
            (_room, _waiter) = (default, default);
            if (_tab == RoomsTab) OnRefresh?.Invoke(_allLv);
            else OnWaitList?.Invoke();
        }
        var box = c.At(0, 24, c.W, 230);
        if (_tab == RoomsTab) DrawRooms(box, match.Rooms);
        else DrawWaiting(box, match.Waiting);
    }

    private void DrawRooms(Rect box, List<RoomInfo> rooms)
    {
        // Read before the rows are drawn, so a row tapped in this pass is marked, and can be
        // joined, from the next one.
        var selected = _room.In(rooms, room => room.Id);
        foreach (var row in Lines(box, rooms.Count, "目前没有房间"))
        {
            var room = rooms[row.Index];
            using var about = ZqGui.About(room.Id);
            var text = Texts.Of($"{room.Title}  {room.Owner}  {room.Members}/{room.MaxMembers}  Lv{room.MinLv}-{room.MaxLv}");
            if (Line(row.R, row.Index == selected, text, ZqGui.TextWhite)) _room.Set(row.Index, room.Id);
        }

        var c = box.Below(236);
        Kit.CheckBox(c.At(2, 3, 13, 13), _allLv);
        ZqGui.Label(c.At(19, 1, 80, 16), "不分等级", ZqGui.TextGray);
        // The area reaches over both box and caption, so tapping the words switches it too.
        if (Kit.Tapped(c.At(-1, -2, 90, 22)))
        {
            _allLv = !_allLv;
            // The rooms are not filtered here: the new setting takes effect through a fresh
            // request.
            OnRefresh?.Invoke(_allLv);
        }
        if (ZqGui.Button(c.At(c.W - 70, 0, 70, 22), "刷新")) OnRefresh?.Invoke(_allLv);
        if (ZqGui.Button(c.At(0, 28, 70, 24), "进入") && selected >= 0) OnJoin?.Invoke(rooms[selected].Id);
        if (ZqGui.Button(c.At(76, 28, 70, 24), "自动加入")) OnAuto?.Invoke();
        // A new room starts from the widest settings: nine members and levels 1 to 85.
        if (ZqGui.Button(c.At(152, 28, 70, 24), "开房间")) BeginEdit(Editing.NewRoom, UsualTitle, MostMembers, 1, HighestLevel);
    }

    private void DrawWaiting(Rect box, List<Waiter> waiting)
    {
        var selected = _waiter.In(waiting, player => player.Name);
        foreach (var row in Lines(box, waiting.Count, "目前没有人在等"))
        {
            var player = waiting[row.Index];
            using var about = ZqGui.About(player.Name);
            if (Line(row.R, row.Index == selected, $"{player.Name}  Lv{player.Level} {ClassName(player.ClassId)}", ZqGui.TextWhite))
                _waiter.Set(row.Index, player.Name);
        }
        // Placed relative to the box, so these buttons lie below the list although the box is the
        // given rectangle.
        if (ZqGui.Button(box.At(0, 236, 70, 24), "刷新")) OnWaitList?.Invoke();
        if (ZqGui.Button(box.At(76, 236, 90, 24), "邀请组队") && selected >= 0) OnInviteParty?.Invoke(waiting[selected].Name);
    }

    private RowList Lines(Rect box, int count, string whenEmpty)
    {
        Kit.Group(box);
        if (count == 0) ZqGui.Label(box.At(8, 8, box.W - 16, 14), whenEmpty, ZqGui.TextGray);
        // May change _row, so it must run before the range of rows is made from it.
        Kit.Pager(box.Inset(2), count - Visible, ref _row);
        // The last argument is an exclusive end: with 30 entries and _row 5 the rows 5 to 15 are
        // drawn, and a short list ends at its count.
        return new RowList(box.At(3, 2, box.W - 22, 20), _row, Math.Min(count, _row + Visible));
    }

    /// <summary>True when it is tapped.</summary>
    private static bool Line(Rect place, bool selected, GuiText text, Color color)
    {
        // One less than the 20 a row takes, which leaves a gap between the marks of neighbouring
        // lines.
        var r = place with { H = 19 };
        Kit.Mark(r, selected);
        ZqGui.Label(r.At(4, 2, r.W - 4, 14), text, color);
        return Kit.Tapped(r);
    }

    // ---- the own room ----

    private void DrawRoom(Rect c, PartyMatchState match)
    {
        var (room, members) = (match.MyRoom!, match.Members);
        ZqGui.Label(c.At(2, 0, c.W, 14), room.Title, ZqGui.TextGold);
        ZqGui.Label(c.At(2, 16, c.W, 14), $"人数 {members.Count}/{room.MaxMembers}　等级 {room.MinLv}～{room.MaxLv}", ZqGui.TextGray);
        Kit.Group(c.At(0, 36, c.W, 200));
        // Selected by object id, looked up afresh because members come and go.
        var at = _member.In(members, member => member.ObjectId);
        for (var i = 0; i < members.Count && i < MostMembers; i++) DrawMember(c.At(3, 38 + 20 * i, c.W - 6, 19), i, members[i], i == at);

        var foot = c.Below(242);
        // Needs a selected member other than the player, who can't invite himself.
        if (ZqGui.Button(foot.At(0, 0, 90, 24), "邀请组队") && at >= 0 && members[at].Name != MyName()) OnInviteParty?.Invoke(members[at].Name);
        if (ZqGui.Button(foot.At(96, 0, 70, 24), "离开")) Finish(OnLeave, room.Id);
        // What follows is for the room's owner alone: changing the settings, removing a member and
        // closing the room.
        if (!IsMine(members)) return;
        if (ZqGui.Button(foot.At(0, 30, 70, 24), "设定")) BeginEdit(Editing.OwnRoom, room.Title, room.MaxMembers, room.MinLv, room.MaxLv);
        // The owner is a member of the list too and is left out here.
        if (ZqGui.Button(foot.At(76, 30, 70, 24), "踢出") && at >= 0 && members[at].Role != Owner) Finish(OnOust, members[at].ObjectId);
        if (ZqGui.Button(foot.At(152, 30, 70, 24), "解散")) Finish(OnDismiss, room.Id);
    }

    private void DrawMember(Rect r, int index, RoomMember member, bool selected)
    {
        using var about = ZqGui.About(member.ObjectId);
        var role = member.Role switch { Owner => "［房主］", Member => "［队员］", _ => "" };
        var color = member.Role == Owner ? ZqGui.TextGold : ZqGui.TextWhite;
        if (Line(r, selected, $"{role}{member.Name}  Lv{member.Level} {ClassName(member.ClassId)}", color)) _member.Set(index, member.ObjectId);
    }

    /// <summary>A request after which nobody is selected.</summary>
    private void Finish(Action<int>? request, int id)
    {
        // Called before the selection is cleared; the id was passed by value, so clearing can't
        // affect it.
        request?.Invoke(id);
        _member.Clear();
    }

    /// <summary>
    /// The player owns the room if the member with the owner's role bears his name; neither alone
    /// is enough.
    /// </summary>
    private bool IsMine(List<RoomMember> members)
    {
        for (var i = 0; i < members.Count && i < 10; i++)
            if (members[i].Role == Owner && members[i].Name == MyName()) return true;
        return false;
    }

    // ---- the form ----

    private void BeginEdit(Editing what, string title, int members, int lowest, int highest) =>
        (_edit, _title, _max, _min, _maxLv) = (what, title, $"{members}", $"{lowest}", $"{highest}");

    private void DrawEdit(Rect c, PartyMatchState match)
    {
        ZqGui.Label(c.At(2, 0, c.W, 14), _edit == Editing.NewRoom ? "开新房间" : "修改房间设定", ZqGui.TextGold);
        ZqGui.Label(c.At(2, 24, 60, 14), "标题", ZqGui.TextGray);
        _title = TextBox.Draw(c.At(64, 22, c.W - 64, 18), Boxes + "标题", _title, 30);
        ZqGui.Label(c.At(2, 50, 60, 14), "人数上限", ZqGui.TextGray);
        // One character is enough for a limit of at most 9, and two below for levels up to 85.
        _max = TextBox.Draw(c.At(64, 48, 60, 18), Boxes + "人数", _max, 1, numeric: true);
        ZqGui.Label(c.At(2, 76, 60, 14), "等级", ZqGui.TextGray);
        _min = TextBox.Draw(c.At(64, 74, 50, 18), Boxes + "最低", _min, 2, numeric: true);
        ZqGui.Label(c.At(118, 76, 16, 14), "～", ZqGui.TextGray);
        _maxLv = TextBox.Draw(c.At(136, 74, 50, 18), Boxes + "最高", _maxLv, 2, numeric: true);

        if (ZqGui.Button(c.At(0, 108, 70, 24), "确定"))
        {
            // The id 0 tells the receiver of OnSave that this is a new room.
            SaveRoom(_edit == Editing.OwnRoom ? match.MyRoom!.Id : 0);
            EndEdit();
        }
        if (ZqGui.Button(c.At(76, 108, 70, 24), "取消")) EndEdit();
    }

    private void SaveRoom(int id)
    {
        // A room has from 2 to 9 members, so a typed 1 is saved as 2.
        var members = (int)Math.Clamp(Texts.Number(_max, MostMembers), 2, MostMembers);
        var lowest = (int)Math.Clamp(Texts.Number(_min, 1), 1, HighestLevel);
        // Bounded below by lowest, so the range can't be reversed: 40 to 20 is saved as 40 to 40.
        // As lowest is at most 85, the bounds given to Clamp are in order.
        var highest = (int)Math.Clamp(Texts.Number(_maxLv, HighestLevel), lowest, HighestLevel);
        // A title of nothing but spaces is replaced by the usual one.
        OnSave?.Invoke(id, members, lowest, highest, _title.Trim() is { Length: > 0 } title ? title : UsualTitle);
    }

    private void EndEdit()
    {
        _edit = Editing.Nothing;
        // Boxes is the prefix shared by the names of the form's input boxes, which are no longer
        // drawn after this.
        TextBox.Release(Boxes);
    }
}
