/*
 * Shows the actions in three titled icon grids, with the name of the selected one below.
 * SortGroups runs before the frame is drawn, because the window's height follows from the number
 * of rows. DrawGroup then turns taps into OnPick or OnUse, as the tap rule decides, and the
 * selection it stores is read by all groups and by the note.
 */
using Zq.Data.Zqtext;
using Zq.Engine;
using Zq.UI.Common;

namespace Zq.UI.Windows;

/// <summary>The action table in three groups. A first tap offers an action to the shortcut bar, a second one performs it.</summary>
public sealed class ActionWnd
{
    private const int Columns = 6;
    private const float RowH = 36, HeadH = 20, GroupGap = 6;

    private static readonly (int Category, string Title)[] Groups = [(1, "基本动作"), (2, "队伍动作"), (3, "社交动作")];

    private static readonly WindowFrame Frame = new("动作", "动作", 242, 66, Spots.At(268, 110))
    {
        Layout = "ActionWnd", OwnSize = true, Anchored = true, Dark = false,
    };

    public bool Open;
    public Rect ScreenRect;
    public Action<Names.ActionInfo>? OnUse, OnPick;

    /// <summary>
    /// One list for each entry of Groups, at the same index.
    /// </summary>
    private readonly List<Names.ActionInfo>[] _actions = [[], [], []];

    /// <summary>The table that the groups were sorted from; a new pack brings another.</summary>
    private IReadOnlyList<Names.ActionInfo>? _table;

    private TapRule _taps = new();
    private int _sel = -1;

    public void Draw()
    {
        ScreenRect = default;
        if (!Open) return;
        using var w = Frame.Draw(ref Open, ref ScreenRect, moreHeight: SortGroups());
        if (!w.Shown) return;

        var rest = w.Content;
        for (var i = 0; i < Groups.Length; i++)
        {
            ZqGui.Section(rest.At(0, 0, 226, 18), Groups[i].Title);
            DrawGroup(rest.Below(HeadH), _actions[i]);
            rest = rest.Below(HeightOf(_actions[i]));
        }
        // An id that the present table no longer has gives no note.
        if (_sel >= 0 && Names.Action(_sel) is { } selected) Kit.Note(rest with { H = 16 }, selected.Name);
    }

    /// <summary>Gives the height of all groups.</summary>
    private float SortGroups()
    {
        var height = 0f;
        for (var i = 0; i < Groups.Length; i++)
        {
            // The lists are rebuilt only when Names.Actions is another object than last time, not
            // at each draw.
            if (_table != Names.Actions) _actions[i] = [.. Names.ActionsOf(Groups[i].Category)];
            height += HeightOf(_actions[i]);
        }
        // Set after the loop: if it were set inside, only the first group would see that the table
        // has changed.
        _table = Names.Actions;
        return height;
    }

    /// <summary>
    /// Rounds up, and an empty group still keeps one row: 13 actions take (13 + 5) / 6 = 3 rows, 0
    /// take 1.
    /// </summary>
    private static int RowsOf(List<Names.ActionInfo> group) => Math.Max(1, (group.Count + Columns - 1) / Columns);

    /// <summary>
    /// DrawGroup and the height of the window both build on these rows; 13 actions give 20 + 108 +
    /// 6 = 134.
    /// </summary>
    private static float HeightOf(List<Names.ActionInfo> group) => HeadH + RowsOf(group) * RowH + GroupGap;

    private void DrawGroup(Rect area, List<Names.ActionInfo> group)
    {
        foreach (var (action, r) in new ItemGrid<Names.ActionInfo>(area, group, 0, Columns, RowsOf(group), slotW: 37))
        {
            var cell = Kit.Icon(r, UiTex.Get(action.Icon), selected: action.Id == _sel);
            if (cell.Asked) cell.Tip(action.Name);
            if (!cell.TappedAgain(action.Id)) continue;
            // The mark moves on a use as well as on a pick, before the handler is called.
            _sel = action.Id;
            (_taps.Press(action.Id) == Tap.Use ? OnUse : OnPick)?.Invoke(action);
        }
    }
}
