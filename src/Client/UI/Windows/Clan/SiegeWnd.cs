/*
 * Draws the siege of one castle: its owner, a time picker for the owner's leader, two tabs of
 * clans and the sign-up buttons. DrawInfo stacks these from the top with a running y, so the clan
 * list gets whatever height is left above the buttons. Joining, approving and choosing a time go
 * out through delegates, and the lists change only when the SiegeState does. The small helpers for
 * frames, times, empty names and the close button also serve the class's other windows.
 */
using Zq.Engine;
using Zq.State.Siege;
using Zq.UI.Common;

namespace Zq.UI.Windows;

/// <summary>
/// The windows of sieges, each shown while its flag in the state is set. This file: one castle's siege, with its time,
/// attackers and defenders.
/// </summary>
public sealed partial class SiegeWnd
{
    /// <summary>
    /// Values of a clan's Kind in the list of defenders, as Approval reads them.
    /// </summary>
    private const int Owner = 1, Waiting = 2, Approved = 3;
    private const float ClanH = 18, TimeH = 26;
    private const int TimesInLine = 3, TimeLines = 4;

    public Rect InfoRect, CastlesRect, FortsRect, DomRect;

    /// <summary>Castle, as attacker, join or cancel.</summary>
    public Action<int, bool, bool>? OnJoin;

    /// <summary>Castle, clan, approve or revoke.</summary>
    public Action<int, int, bool>? OnApprove;

    /// <summary>Castle, time.</summary>
    public Action<int, int>? OnSetTime;

    public Action<int>? OnFortMap;

    /// <summary>Territory, as a clan or as a mercenary, join or cancel.</summary>
    public Action<int, bool, bool>? OnJoinDominion;

    private static readonly WindowFrame InfoFrame = Box("攻城资讯", "攻城资讯", 420, 360);

    private readonly ScrollArea _clans = ScrollArea.ByLines(ClanH), _times = ScrollArea.ByLines(TimeH);

    /// <summary>0 attackers, 1 defenders.</summary>
    private int _tab;

    private static WindowFrame Box(string key, string title, float w, float h) => new(key, title, w, h, Spots.Middle);

    /// <summary>
    /// Zero or a negative number means that no time is set.
    /// </summary>
    private static string Time(int unixSeconds) => unixSeconds <= 0 ? "未定" : Texts.Moment(unixSeconds);

    private static string Or(string text, string otherwise) => text == "" ? otherwise : text;

    private static bool CloseButton(Rect c) => ZqGui.Button(c.At(c.W - 70, c.H - 28, 68, 26), "关闭");

    public void DrawInfo(SiegeState siege)
    {
        // Cleared before the flag is checked, so a closed window leaves no rectangle of an earlier
        // pass behind.
        InfoRect = default;
        if (!siege.InfoOpen) return;
        using var w = InfoFrame.Draw(ref siege.InfoOpen, ref InfoRect, Texts.Of($"{SiegeState.Castle(siege.CastleId)} 攻城资讯"));
        if (!w.Shown) return;

        using var about = ZqGui.About(siege.CastleId);
        var c = w.Content;
        OwnerLines(c, siege);
        var y = 34f;
        // The picker pushes the tabs and the list down by its own height. For anyone but the
        // owner's leader, or without choices, the tabs stay at 34.
        if (siege.IamOwnerLeader && siege.TimeChoices.Count > 0) y += TimePicker(c.Below(y), siege);
        // Both tabs share one scroll area, so a switch starts the other list from its top.
        if (Kit.TabPressed(c.At(0, y, 90, 22), 2, ref _tab, Texts.Of($"攻方 {siege.Attackers.Count}"), Texts.Of($"守方 {siege.Defenders.Count}")))
            _clans.Offset = 0;
        y += 24;
        Clans(c.At(0, y, c.W, c.H - y - 32), siege);

        if (ZqGui.Button(c.At(0, c.H - 28, 90, 26), "报名攻方")) OnJoin?.Invoke(siege.CastleId, true, true);
        if (ZqGui.Button(c.At(94, c.H - 28, 90, 26), "报名守方")) OnJoin?.Invoke(siege.CastleId, false, true);
        // The cancel button has no side of its own and takes that of the open tab: on the
        // attackers' tab it sends true, false.
        if (ZqGui.Button(c.At(188, c.H - 28, 90, 26), "取消报名")) OnJoin?.Invoke(siege.CastleId, _tab == 0, false);
        if (CloseButton(c)) siege.InfoOpen = false;
    }

    private static void OwnerLines(Rect c, SiegeState siege)
    {
        ZqGui.Label(c.At(0, 0, 200, 14), $"城主血盟：{Or(siege.OwnerClan, "无")}", ZqGui.TextWhite);
        ZqGui.Label(c.At(210, 0, c.W - 210, 14), $"盟主：{Or(siege.OwnerLeader, "—")}", ZqGui.TextWhite);
        ZqGui.Label(c.At(0, 16, 200, 14), $"同盟：{Or(siege.OwnerAlly, "—")}", ZqGui.TextWhite);
        ZqGui.Label(c.At(210, 16, c.W - 210, 14), $"攻城时间：{(siege.SiegeTime <= 0 ? "城主还没选" : Time(siege.SiegeTime))}", ZqGui.TextGold);
    }

    /// <summary>Gives the height that it took.</summary>
    private float TimePicker(Rect r, SiegeState siege)
    {
        var times = siege.TimeChoices;
        // Rounds up, so that a line that is not full still counts: 7 times give (7 + 2) / 3 = 3
        // lines.
        var lines = (times.Count + TimesInLine - 1) / TimesInLine;
        // At most four lines are visible, 104 units high; further ones are reached by scrolling.
        var area = r.At(80, 0, r.W - 80, Math.Min(lines, TimeLines) * TimeH);
        ZqGui.Label(r.At(0, 4, 80, 14), "选攻城时间：");
        using var view = _times.Lines(area, lines);
        foreach (var row in view.Rows(TimeH, lines))
            for (var i = row.Index * TimesInLine; i < Math.Min(times.Count, (row.Index + 1) * TimesInLine); i++)
                if (ZqGui.Button(row.At(i % TimesInLine * 94, 0, 90, 22), Time(times[i])) && !_times.Dragged) OnSetTime?.Invoke(siege.CastleId, times[i]);
        return area.H;
    }

    private void Clans(Rect area, SiegeState siege)
    {
        var clans = _tab == 0 ? siege.Attackers : siege.Defenders;
        ZqGui.Panel(area);
        if (clans.Count == 0) ZqGui.Label(area.At(4, 4, 300, 14), "还没有血盟报名");
        using var view = _clans.Lines(area, clans.Count);
        foreach (var row in view.Rows(ClanH, clans.Count))
        {
            var clan = clans[row.Index];
            using var about = ZqGui.About(clan.ClanId);
            ZqGui.Label(row.At(4, 2, 120, 14), clan.Name, ZqGui.TextWhite);
            ZqGui.Label(row.At(128, 2, 100, 14), clan.Leader);
            ZqGui.Label(row.At(232, 2, 90, 14), clan.Ally);
            if (_tab == 1) Approval(row, clan, siege);
        }
    }

    private void Approval(Row row, SiegeClan clan, SiegeState siege)
    {
        var waits = clan.Kind == Waiting;
        // A kind that is none of the three also reads as waiting, but it gets neither the waiting
        // colour nor a button.
        var kind = clan.Kind switch { Owner => "城主", Approved => "已批准", _ => "等批准" };
        ZqGui.Label(row.At(326, 2, 50, 14), kind, waits ? new Color(1, 0.8f, 0.4f) : ZqGui.TextWhite);
        if (!siege.IamOwnerLeader || clan.Kind is not (Waiting or Approved)) return;
        // The same flag picks the caption and the request: a waiting clan is approved with true,
        // an approved one revoked with false. The button stands first in the condition so that it
        // is drawn even while the list is dragged.
        if (ZqGui.Button(row.At(row.R.W - 40, 0, 38, 17), waits ? "批准" : "撤销") && !_clans.Dragged) OnApprove?.Invoke(siege.CastleId, clan.ClanId, waits);
    }
}
