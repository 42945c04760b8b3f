using Zq.Engine;
using Zq.Engine.UI;
using Zq.State.Social;
using Zq.UI.Common;

namespace Zq.UI.Windows;

/// <summary>A duel's banner across the screen and, while it runs, the opponents' gauges. Nothing here takes a press.</summary>
public sealed class DuelWnd
{
    public const float UsualTop = 220;

    private const int Ready = 1, Started = 2, Ended = 3;
    private const float BannerSeconds = 3, Pitch = 46;

    private static readonly GuiStyle Large = ZqGui.Mk(Align.MiddleCenter, ZqGui.TextGold, 0, bold: true);

    public Rect ScreenRect;
    public Func<int, string> ClassName = _ => "";
    public float Top = UsualTop;

    public void Draw(DuelState? duel)
    {
        ScreenRect = default;
        if (duel == null || duel.Phase == 0) return;
        var fresh = Texts.Recent(duel.PhaseAt, BannerSeconds);
        switch (duel.Phase)
        {
            case Ready: Banner(duel.PartyDuel ? "队伍决斗准备" : "决斗准备", ZqGui.TextGold); break;
            case Started when fresh: Banner("决斗开始！", new Color(1, 0.45f, 0.3f)); break;
            case Ended when fresh: Banner("决斗结束", ZqGui.TextGold); break;
            case Ended: duel.Phase = 0; break;   // no packet follows the end
        }
        if (duel.Phase != Started || duel.Enemies.Count == 0) return;

        var column = new Rect(15, Top, 170, Pitch * duel.Enemies.Count);
        var frame = column with { H = 44 };
        foreach (var enemy in duel.Enemies.Values)
        {
            DrawEnemy(frame, enemy);
            frame = frame.Moved(0, Pitch);
        }
        ScreenRect = ZqGui.Scr(column);
    }

    private static void Banner(string text, Color color)
    {
        var r = ZqGui.Scr(new Rect(0, 0.28f * ZqGui.ScreenH, ZqGui.ScreenW, 40));
        Large.FontSize = ZqGui.Px(26);
        Large.TextColor = new Color(0, 0, 0, 0.8f);
        Gui.Label(r.Moved(2, 2), text, Large);
        Large.TextColor = color;
        Gui.Label(r, text, Large);
    }

    private void DrawEnemy(Rect r, DuelFighter enemy)
    {
        ZqGui.SmallFrame(r, rightEdge: false);
        ZqGui.Fill(r.Inset(1), new Color(0.25f, 0.04f, 0.04f, 0.35f));
        var calling = ClassName(enemy.ClassId);
        ZqGui.LabelFit(r.At(5, 2, 160, 13), $"{enemy.Name}  Lv{enemy.Level}{(calling.Length > 0 ? "  " : "")}{calling}", new Color(1, 0.6f, 0.5f));
        ZqGui.Gauge(r.At(5, 16, 160, 8), "CP", enemy.Cp, Math.Max(1, enemy.MaxCp));
        ZqGui.Gauge(r.At(5, 25, 160, 8), "HP", enemy.Hp, Math.Max(1, enemy.MaxHp));
        ZqGui.Gauge(r.At(5, 34, 160, 8), "MP", enemy.Mp, Math.Max(1, enemy.MaxMp));
    }
}
