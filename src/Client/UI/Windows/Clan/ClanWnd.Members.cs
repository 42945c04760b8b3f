/*
 * Lists the members of one clan unit, with a selector that steps through the units. Members runs
 * in each pass of the window, but Gather rebuilds the units, the sorted rows and the online counts
 * only when the clan has changed or another unit is chosen. The name tapped in the list stays in
 * _sel, which the side panels use as the member to ask about. _allOnline is also read there, so
 * Members has to run before the panel is drawn.
 */
using Zq.Engine;
using Zq.State.Clan;
using Zq.UI.Common;

namespace Zq.UI.Windows;

// The choice of a unit, and the list of its members.
public sealed partial class ClanWnd
{
    private const int Academy = -1;
    private const float MemberH = 18;

    private static readonly Column[] Columns = [new("名称", 6, 100), new("等级", 108, 36), new("职业", 146, 66), new("联机状态", 214, 50)];

    private readonly ScrollArea _scroll = new() { Slim = true };
    private string? _sel;
    /// <summary>
    /// Zero is the main unit, which Gather keeps in _units even if it has no members.
    /// </summary>
    private int _unit;

    // Counted and sorted when the clan has changed, not in every pass.
    private readonly List<int> _units = [];
    private readonly List<ClanMember> _listed = [];
    private int _listedOnline, _allOnline;
    private Refill _refill;

    private static string UnitName(int unit) => unit switch
    {
        0 => "血盟本队",
        100 => "第1近卫队",
        200 => "第2近卫队",
        1001 => "第1骑士团",
        1002 => "第2骑士团",
        2001 => "第3骑士团",
        2002 => "第4骑士团",
        Academy => "学院",
        _ => Texts.Of($"分队 {unit}"),
    };

    /// <summary>
    /// Sends the academy to the end, where its -1 would otherwise put it first: 0, 100, -1.
    /// </summary>
    private static int Order(int unit) => unit == Academy ? 9999 : unit;

    private void Members(in WindowScope w, ClanState clan)
    {
        // Comes first, since the selector, the count and the rows below all read what Gather
        // fills.
        if (_refill.Happened(clan, clan.Serial)) Gather(clan);
        Kit.Group(w.El("GroupBox2", 5, 97, 263, 194));
        UnitSelector(w.El("ComboboxMainClanWnd", 11, 103, 188, 19), clan);
        ZqGui.Value(w.El("ClanCurrentNum", 212, 105, 50, 19), $"({_listedOnline}/{_listed.Count})");
        Column.Heads(w.El("txtScrollNameBg", 6, 127, 261, 19), Columns);

        var area = w.El("ClanMemberList", 7, 127, 259, 162).Below(20);
        using var view = _scroll.View(area, _listed.Count * MemberH, area.At(area.W - 5, 0, 4, area.H));
        foreach (var row in view.Rows(MemberH, _listed.Count)) MemberRow(row, _listed[row.Index]);
    }

    private void Gather(ClanState clan)
    {
        _units.Clear();
        // The prepended 0 keeps the main unit in the list. Members of types 100, -1, 100 give 0,
        // 100, -1.
        _units.AddRange(clan.Members.Select(m => m.PledgeType).Prepend(0).Distinct().OrderBy(Order));
        // A unit whose last member has gone is left for the main one, so IndexOf in UnitSelector
        // finds its entry.
        if (!_units.Contains(_unit)) _unit = 0;
        // The server says nothing about one who has left, and his row is not there to be tapped again.
        if (_sel != null && clan.Find(_sel) == null) _sel = null;

        _listed.Clear();
        // Online members come first, then names in ordinal order, which does not depend on the
        // language of the device.
        _listed.AddRange(clan.Members.Where(m => m.PledgeType == _unit).OrderByDescending(m => m.Online).ThenBy(m => m.Name, StringComparer.Ordinal));
        _listedOnline = _listed.Count(m => m.Online);
        _allOnline = clan.Members.Count(m => m.Online);
    }

    private void UnitSelector(Rect r, ClanState clan)
    {
        ZqGui.Inset(r);
        if (clan.InClan) ZqGui.Label(r.At(6, 0, r.W - 24, r.H), UnitName(_unit), ZqGui.TextWhite);
        ZqGui.Center(r.At(r.W - 16, 0, 14, r.H), "▼", ZqGui.TextGray);
        if (!clan.InClan || _units.Count < 2 || !Kit.Tapped(r)) return;
        // Steps to the next unit and wraps: from index 2 of three, (2 + 1) % 3 = 0.
        _unit = _units[(_units.IndexOf(_unit) + 1) % _units.Count];
        _scroll.Offset = 0;
        // The refill check watches the clan and not _unit, so the list must be gathered here. The
        // count and the rows drawn after this already show the new unit.
        Gather(clan);
    }

    private void MemberRow(Row row, ClanMember member)
    {
        using var about = ZqGui.About(member.Name);
        var ground = row.R with { W = row.R.W - 6 };
        if (row.Index % 2 == 1) ZqGui.Fill(ground, new Color(1, 1, 1, 0.04f));
        if (member.Name == _sel) ZqGui.Fill(ground, new Color(0.9f, 0.75f, 0.35f, 0.22f));
        // A second tap on the same row clears the selection.
        if (row.Tapped) _sel = member.Name == _sel ? null : member.Name;

        // The list begins one unit right of its heading.
        var cells = new Row(row.Index, row.R.Moved(-1, 0), null);
        var color = member.Online ? ZqGui.TextWhite : ZqGui.TextGray;
        Columns[0].Draw(cells, member.Name, color);
        Columns[1].Draw(cells, $"{member.Level}", color);
        Columns[2].Draw(cells, ClassName(member.ClassId) is { Length: > 0 } name ? name : Texts.Of($"{member.ClassId}"), color);
        Columns[3].Draw(cells, member.Online ? "在线" : "离线", member.Online ? new Color(0.55f, 0.85f, 0.5f) : ZqGui.TextGray);
    }
}
