/*
 * Draws the quest journal from the QuestState passed in each frame. Draw handles the tabs first,
 * then List gathers and paints the quests of the chosen tab, and last the detail panel is laid
 * over the bottom of the list. Selection, unfolded rows and the armed abort button are all kept by
 * quest id, since the entries come and go. Names and tab numbers come from callbacks, giving up
 * leaves through OnAbort, and the two check boxes are stored in the preferences.
 */
using Zq.Engine;
using Zq.Engine.Basics;
using Zq.Engine.UI;
using Zq.State.Quests;
using Zq.UI.Common;

namespace Zq.UI.Windows;

/// <summary>The journal: the active quests in five tabs, how far each has come, and the way to give one up.</summary>
public sealed class QuestWnd(Preferences preferences)
{
    /// <summary>
    /// The two keys are the names under which the check boxes are stored; changing one loses the
    /// saved choice.
    /// </summary>
    private const string WN = "QuestTreeWnd", NoNotifyKey = "任务-取消自动登录提示", PosMarkKey = "任务-位置标记";
    private const float RowH = 20;

    private static readonly WindowFrame Frame = new("任务", "任务", 272, 444, Spots.At(50, 55)) { Layout = WN, Anchored = true, Dark = false };
    private static readonly string[] Tabs = ["一次性", "重复性", "史诗", "转职", "特殊"];

    public bool Open;
    public Rect ScreenRect;
    public Func<int, string> Name = _ => "";
    public Func<int, int> Tab = _ => 0;
    public Action<int>? OnAbort;

    /// <summary>
    /// Ids of the unfolded quests. They survive a change of tab.
    /// </summary>
    private readonly HashSet<int> _open = [];
    private readonly List<QuestEntry> _rows = [];
    private readonly ScrollArea _scroll = new() { Slim = true };
    private Arm<int> _abortArm = new(seconds: 4);
    private int _tab, _sel;
    private bool _detail;
    /// <summary>
    /// Read once, when the window is made. The position mark passes 1 as its fallback, so it is on
    /// until the player turns it off.
    /// </summary>
    private bool _noNotify = preferences.GetInt(NoNotifyKey) == 1, _posMark = preferences.GetInt(PosMarkKey, 1) == 1;

    /// <summary>
    /// Cond 3 gives "第 3 步"; 0, negative numbers and those above 65535 name no step, and the text
    /// only says it is under way.
    /// </summary>
    public static string Progress(QuestEntry quest) => quest.Cond is >= 1 and <= 65535 ? Texts.Of($"进度：第 {quest.Cond} 步") : "进度：进行中";

    public void Draw(QuestState? quests)
    {
        // Cleared before the early return, so a closed window leaves no old rectangle behind.
        ScreenRect = default;
        if (!Open || quests == null) return;
        using var w = Frame.Draw(ref Open, ref ScreenRect);
        if (!w.Shown) return;

        ZqGui.Nine(w.El("TexTabBg", 1, 31, 270, 347), "tab.Tab_DF_bg", 8);
        // Another tab starts scrolled to the top with the detail panel hidden; the selection is
        // kept.
        if (Kit.TabPressed(w.El("QuestTreeTab", 9, 31, 255, 23).Column(0, Tabs.Length, 0), 0, ref _tab, Tabs)) (_scroll.Offset, _detail) = (0, false);
        Kit.Note(w.El("txtQuestTreeTitle", 11, 60, 90, 14), "进行中的任务");
        ZqGui.Value(w.El("txtQuestNum", 212, 60, 50, 14), $"({quests.Active.Count}/{QuestState.Max})");
        var box = w.El("MainTreeBg", 7, 76, 257, 295);
        Kit.Group(box);
        List(w.El("MainTree", 10, 79, 253, 290), quests.Active);

        Kit.Group(w.El("CheckBoxBg", 4, 382, 261, 27));
        Option(w.El("chkAssignNotifier", 12, 389, 130, 17), "取消自动登录提示", NoNotifyKey, ref _noNotify);
        Option(w.El("chkNpcPosBox", 163, 389, 109, 14), "位置标记", PosMarkKey, ref _posMark);
        if (ZqGui.Button(w.El("btnDetailInfo", (w.R.W - 79) / 2, w.R.H - 33, 79, 27), "详细信息") && _sel != 0) _detail = !_detail;

        // Comes after the list and the button, so a tap in this frame already counts. A quest that
        // has left the journal clears the selection and its panel here.
        if (Selected(quests.Active) is not { } quest) (_sel, _detail) = (0, false);
        else if (_detail) Detail(box.At(6, box.H - 92, box.W - 12, 86), quest);
    }

    private void List(Rect area, List<QuestEntry> active)
    {
        // The rows are gathered before anything is painted, because the scroll view needs their
        // total height first. With one of three rows unfolded that is 20 + 40 + 20 = 80.
        _rows.Clear();
        float height = 0;
        foreach (var quest in active)
        {
            if (Tab(quest.Id) != _tab) continue;
            _rows.Add(quest);
            height += HeightOf(quest);
        }

        using var view = _scroll.View(area, height, area.At(area.W - 5, 2, 4, area.H - 4));
        if (_rows.Count == 0) ZqGui.LabelCenter(view.At(0, 20, area.W, 16), active.Count == 0 ? "没有进行中的任务" : "这一页没有任务");
        float y = 0;
        foreach (var quest in _rows)
        {
            var r = view.At(0, y, area.W - 6, HeightOf(quest));
            y += r.H;
            // Rows wholly outside the view are skipped, though y still moves on by their height.
            // Row gets only the title line's height, so the progress line beneath neither lights
            // up nor takes taps.
            if (r.Bottom > 0 && r.Y < area.H) Row(r with { H = RowH }, quest);
        }
    }

    private float HeightOf(QuestEntry quest) => _open.Contains(quest.Id) ? 2 * RowH : RowH;

    private void Row(Rect r, QuestEntry quest)
    {
        var (selected, expanded) = (quest.Id == _sel, _open.Contains(quest.Id));
        if (selected) ZqGui.Fill(r, new Color(0.55f, 0.45f, 0.25f, 0.35f));
        Kit.Fold(r.At(2, 2, 16, 16), expanded);
        ZqGui.Label(r.At(22, 0, r.W - 24, RowH), NameOf(quest), selected ? ZqGui.TextWhite : ZqGui.TextGray);
        if (expanded) ZqGui.Label(r.At(34, RowH, r.W - 36, RowH), Progress(quest));
        if (!ZqGui.RapidHit(ZqGui.Scr(r), quest.Id)) return;

        if (selected) Gui.SpendPress(pair: true);   // a double click folds or unfolds once
        // The first tap only selects; a tap on the selected row folds or unfolds it. Remove
        // returns false when the id wasn't there, and then it is added.
        if (selected && !_open.Remove(quest.Id)) _open.Add(quest.Id);
        _sel = quest.Id;
        // An abort armed for one quest must not stay armed when another row is tapped.
        _abortArm.Clear();
    }

    private QuestEntry? Selected(List<QuestEntry> active)
    {
        for (var i = active.Count - 1; i >= 0; i--)
            if (active[i].Id == _sel) return active[i];
        return null;
    }

    /// <summary>A layer of its own: the rows under it take no taps.</summary>
    private void Detail(Rect panel, QuestEntry quest)
    {
        using var _ = ZqGui.Layer(this, panel);
        ZqGui.Nine(panel, "Windows.Windows_DF_Large_Bg", 10);
        Kit.Note(panel.At(10, 8, panel.W - 20, 16), NameOf(quest));
        ZqGui.Label(panel.At(10, 26, panel.W - 20, 16), $"编号 {quest.Id}　{Progress(quest)}");
        // Armed for this quest's id, and OnAbort runs only once Armed returns true. The entry
        // isn't removed here; it stays listed until the state drops it.
        if (Kit.Armed(panel.At(10, 52, 100, 26), ref _abortArm, quest.Id, "放弃任务", "确定放弃？"))
        {
            OnAbort?.Invoke(quest.Id);
            _detail = false;
        }
        if (ZqGui.Button(panel.At(panel.W - 80, 52, 70, 26), "关闭")) _detail = false;
    }

    private void Option(Rect r, string label, string key, ref bool on)
    {
        var box = r.At(0, (r.H - 12) / 2, 12, 12);
        Kit.Sunken(box);
        if (on) ZqGui.Center(box.At(-1, -2, 14, 14), "✓", ZqGui.TextGold);
        ZqGui.Label(r.At(16, 0, r.W - 16, r.H), label);
        if (!Kit.Tapped(r)) return;
        on = !on;
        // Written and flushed with each change, so the choice doesn't wait for the window to
        // close.
        preferences.Set(key, on ? 1 : 0);
        preferences.Flush();
    }

    /// <summary>
    /// An empty name gives way to the number, as in "任务 12".
    /// </summary>
    private string NameOf(QuestEntry quest) => Name(quest.Id) is { Length: > 0 } name ? name : Texts.Of($"任务 {quest.Id}");
}
