/*
 * Draws the castle list, the fortress list with the barracks of the chosen fortress, and the
 * window and banner of the territory war. The three public Draw methods each open a frame with a
 * flag of the SiegeState by reference, return if it is not shown, and clear that flag from the
 * close button. Tapping a fortress or a sign-up button only calls a delegate; the chosen fortress
 * and the registrations are read from the state again in the next pass. Frames, time texts and the
 * close button come from helpers shared with the castle's siege window.
 */
using Zq.Engine;
using Zq.State.Siege;
using Zq.UI.Common;

namespace Zq.UI.Windows;

// The lists of castles and fortresses, and the war of the territories.
public sealed partial class SiegeWnd
{
    private const float LandH = 17, TerritoryH = 15;

    private static readonly WindowFrame CastlesFrame = Box("城堡一览", "城堡资讯", 420, 260);
    private static readonly WindowFrame FortsFrame = Box("要塞一览", "要塞资讯", 420, 420);
    private static readonly WindowFrame DominionFrame = Box("领地战", "领地战报名", 400, 300);

    private static readonly Column[] CastleColumns = [new("城堡", 0, 98), new("城主血盟", 100, 128), new("税率", 230, 58), new("攻城时间", 290, 114)];
    private static readonly Column[] FortColumns = [new("要塞", 0, 138), new("城主血盟", 140, 118), new("状态", 260, 68), new("占领", 320, 84)];

    private readonly ScrollArea _castles = ScrollArea.ByLines(LandH), _forts = ScrollArea.ByLines(LandH), _territories = ScrollArea.ByLines(TerritoryH);

    /// <summary>The land of a castle has its id plus 80.</summary>
    public static string Territory(int id) => Texts.Of($"{SiegeState.Castle(id - 80).AsSpan().TrimEnd('城')}领地");

    public void DrawCastles(SiegeState siege)
    {
        using var w = CastlesFrame.Draw(ref siege.CastlesOpen, ref CastlesRect);
        if (!w.Shown) return;
        var c = w.Content;
        Column.Heads(c with { H = 14 }, CastleColumns, ZqGui.TextGold);
        using (var view = _castles.Lines(c.At(0, 18, c.W, c.H - 18 - 28), siege.Castles.Count))
            foreach (var row in view.Rows(LandH, siege.Castles.Count)) CastleLine(row.Cut(16), siege.Castles[row.Index]);
        if (CloseButton(c)) siege.CastlesOpen = false;
    }

    private static void CastleLine(Row row, CastleRow castle)
    {
        CastleColumns[0].Draw(row, SiegeState.Castle(castle.Id));
        CastleColumns[1].Draw(row, Or(castle.Owner, "无"));
        CastleColumns[2].Draw(row, $"{castle.Tax}%");
        CastleColumns[3].Draw(row, Time(castle.SiegeTime));
    }

    public void DrawForts(SiegeState siege)
    {
        using var w = FortsFrame.Draw(ref siege.FortsOpen, ref FortsRect);
        if (!w.Shown) return;
        var c = w.Content;
        Column.Heads(c with { H = 14 }, FortColumns, ZqGui.TextGold);
        // The list ends at c.H - 53, which leaves 5 units above the barracks line at c.H - 48.
        // That space is kept even while no barracks are shown, so the list does not change its
        // height when a fortress is chosen.
        using (var view = _forts.Lines(c.At(0, 18, c.W, c.H - 18 - 70 + LandH), siege.Forts.Count))
            foreach (var row in view.Rows(LandH, siege.Forts.Count)) FortLine(row.Cut(16), siege.Forts[row.Index], siege.FortId);
        // The width stops at c.W - 72 because the close button begins at c.W - 70.
        if (siege.FortId != 0 && siege.Barracks.Count > 0) Barracks(c.At(0, c.H - 48, c.W - 72, 34), siege);
        if (CloseButton(c)) siege.FortsOpen = false;
    }

    private void FortLine(Row row, FortRow fort, int chosen)
    {
        using var about = ZqGui.About(fort.Id);
        if (fort.Id == chosen) ZqGui.Fill(row.R, new Color(0.35f, 0.3f, 0.18f, 0.4f));
        FortColumns[0].Draw(row, SiegeState.Fort(fort.Id));
        FortColumns[1].Draw(row, Or(fort.Owner, "无"));
        FortColumns[2].Draw(row, fort.InSiege ? "攻城中" : "和平", fort.InSiege ? ZqGui.TextLoss : ZqGui.TextGray);
        // Whole hours, rounded down: 7199 seconds show as 1 and anything under an hour as 0. The
        // dash stands for zero or less.
        FortColumns[3].Draw(row, fort.OwnedSec <= 0 ? "—" : Texts.Of($"{fort.OwnedSec / 3600} 小时"));
        // The tap does not set siege.FortId here; the highlight moves once the state names the new
        // fortress.
        if (row.Tapped) OnFortMap?.Invoke(fort.Id);
    }

    private static void Barracks(Rect r, SiegeState siege)
    {
        ZqGui.Label(r.At(0, 0, 300, 14), $"{SiegeState.Fort(siege.FortId)} 营房{(siege.FortInSiege ? "（攻城中）" : "")}");
        // A box is drawn only if its right edge still fits. In a width of 300 the sixth ends at
        // 272 and the seventh would end at 318, so six are drawn and the rest are left out.
        for (var i = 0; i < siege.Barracks.Count && 46 * i + 42 <= r.W; i++)
        {
            var box = r.At(46 * i, 16, 42, 18);
            // Any value other than 0 counts as destroyed.
            var destroyed = siege.Barracks[i] != 0;
            ZqGui.Fill(box, destroyed ? new Color(0.5f, 0.15f, 0.12f, 0.8f) : new Color(0.15f, 0.35f, 0.18f, 0.8f));
            ZqGui.Center(box, destroyed ? "已破" : Texts.Of($"营房{i + 1}"), ZqGui.TextWhite);
        }
    }

    /// <summary>The window, and the banner of a running war, which needs no window.</summary>
    public void DrawDominion(SiegeState siege)
    {
        // This stands before the frame is opened, because the return for a hidden window would
        // otherwise skip the banner too.
        if (siege.DominionWar)
            Kit.OnWorld(new Rect(0, 52, ZqGui.ScreenW, 16), $"领地战进行中（{Territory(siege.MyTerritory)}）", new Color(1, 0.6f, 0.4f), centred: true);

        using var w = DominionFrame.Draw(ref siege.DominionOpen, ref DomRect);
        if (!w.Shown) return;
        using var about = ZqGui.About(siege.TerritoryId);
        var c = w.Content;
        DominionLines(c, siege);
        ZqGui.Label(c.At(0, 72, 380, 14), "各领地守护物：");
        using (var view = _territories.Lines(c.At(0, 88, c.W, c.H - 88 - 30), siege.Territories.Count))
            foreach (var row in view.Rows(TerritoryH, siege.Territories.Count))
            {
                var (id, wards) = siege.Territories[row.Index];
                // Territory turns id 81 into castle 1, takes a trailing 城 off its name and adds
                // 领地.
                ZqGui.Label(row.At(10, 0, 360, 14), $"{Territory(id)}　守护物 {wards} 个", ZqGui.TextWhite);
            }

        // Each flag settles both the caption and the request, so the two agree: a clan that is
        // registered sees the cancel caption and sends false, one that is not sends true.
        var (clan, mercenary) = (siege.MyClanReg, siege.MyMercReg);
        if (ZqGui.Button(c.At(0, c.H - 28, 100, 26), clan ? "取消血盟报名" : "血盟报名")) OnJoinDominion?.Invoke(siege.TerritoryId, true, !clan);
        if (ZqGui.Button(c.At(104, c.H - 28, 100, 26), mercenary ? "取消佣兵报名" : "佣兵报名")) OnJoinDominion?.Invoke(siege.TerritoryId, false, !mercenary);
        if (CloseButton(c)) siege.DominionOpen = false;
    }

    /// <summary>
    /// Two columns of 190 in four lines, the last ending at y 64; DrawDominion goes on at 72, so
    /// another line here would need its offsets moved.
    /// </summary>
    private static void DominionLines(Rect c, SiegeState siege)
    {
        ZqGui.Label(c.At(0, 0, 380, 14), Territory(siege.TerritoryId), ZqGui.TextGold);
        ZqGui.Label(c.At(0, 18, 190, 14), $"城主血盟：{siege.DomOwner}", ZqGui.TextWhite);
        ZqGui.Label(c.At(195, 18, 190, 14), $"盟主：{siege.DomLeader}", ZqGui.TextWhite);
        ZqGui.Label(c.At(0, 34, 190, 14), $"同盟：{siege.DomAlly}", ZqGui.TextWhite);
        ZqGui.Label(c.At(195, 34, 190, 14), $"战争时间：{Time(siege.WarTime)}", ZqGui.TextGold);
        ZqGui.Label(c.At(0, 50, 190, 14), $"报名血盟：{siege.ClanReq}", ZqGui.TextWhite);
        ZqGui.Label(c.At(195, 50, 190, 14), $"报名佣兵：{siege.MercReq}", ZqGui.TextWhite);
    }
}
