/*
 * Shows a duel's phase as a large text and, in the started phase, a block of CP, HP and MP gauges
 * for each enemy. MakeWay works out the top, the left edge and the column length from the space
 * that other windows leave; Draw only uses these values, so MakeWay must run before it for the
 * block to give way. Without that call the block is one column at the usual place. Draw also ends
 * the duel's display by setting the state's phase to 0.
 */
using Zq.Engine;
using Zq.Engine.UI;
using Zq.State.Social;
using Zq.UI.Common;

namespace Zq.UI.Windows;

/// <summary>A duel's banner across the screen and, while it runs, the opponents' gauges. Nothing here takes a press.</summary>
public sealed class DuelWnd
{
    private const int Ready = 1, Started = 2, Ended = 3;
    private const float BannerSeconds = 3, Left = 15, UsualTop = 220, HighestTop = 90, Width = 170, Pitch = 46, Gap = 8;

    private static readonly GuiStyle Large = ZqGui.Mk(Align.MiddleCenter, ZqGui.TextGold, 0, bold: true);

    public Rect ScreenRect;
    public Func<int, string> ClassName = _ => "";
    public float Top = UsualTop;

    private float _left = Left;
    private int _perColumn = int.MaxValue;

    /// <summary>
    /// So many opponents end above the chat: they begin higher if they must, and go on in a second column. Where one of the
    /// frames is in their way, they stand beside it. All in units.
    /// </summary>
    public void MakeWay(int count, Rect chat, params ReadOnlySpan<Rect> frames)
    {
        // A chat that begins at 266 or higher can't serve as a floor, so the column may reach the
        // bottom of the screen and steps aside from the chat further down.
        var floor = chat.Y > UsualTop + Pitch ? chat.Y : ZqGui.ScreenH;
        // With a floor of 500, 3 opponents would fit from 362 and so stay at 220, 8 begin at 132,
        // and 10 would need 40 but stop at 90.
        Top = Math.Clamp(floor - Pitch * count, HighestTop, UsualTop);
        // The half unit keeps a rounding error from costing a row that fits exactly. At least 1,
        // because DrawEnemy's place is found by dividing by it.
        _perColumn = Math.Max(1, (int)((floor - Top + 0.5f) / Pitch));
        var column = new Rect(Left, Top, Width, Pitch * Math.Min(count, _perColumn));
        // Each step starts from the column as the frames before it have moved it, so their order
        // matters.
        foreach (var frame in frames) column = Beside(column, frame);
        _left = (chat.Y < floor ? Beside(column, chat) : column).X;

        static Rect Beside(Rect column, Rect other) => column.Intersect(other) is { W: > 0, H: > 0 } ? column with { X = other.Right + Gap } : column;
    }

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
            // Reached only once the banner's three seconds are over, since the case above takes
            // the fresh ones.
            case Ended: duel.Phase = 0; break;   // no packet follows the end
        }
        if (duel.Phase != Started || duel.Enemies.Count == 0) return;

        var first = new Rect(_left, Top, Width, Pitch);
        var (all, i) = (first, 0);
        foreach (var enemy in duel.Enemies.Values)
        {
            // Both uses of i see the same number, as it grows only after the second. With 8 to a
            // column, i = 9 gives column 1, row 1: 178 to the right and 46 down.
            var place = first.Moved(i / _perColumn * (Width + Gap), i++ % _perColumn * Pitch);
            DrawEnemy(place with { H = 44 }, enemy);
            all = all.Union(place);
        }
        ScreenRect = ZqGui.Scr(all);
    }

    private static void Banner(string text, Color color)
    {
        var r = ZqGui.Scr(new Rect(0, 0.28f * ZqGui.ScreenH, ZqGui.ScreenW, 40));
        Large.FontSize = ZqGui.Px(26);
        // Text and shadow share one style, so the colour has to be set before each of the two
        // labels.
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
        ZqGui.Label(r.At(5, 2, 160, 13), $"{enemy.Name}  Lv{enemy.Level}{(calling.Length > 0 ? "  " : "")}{calling}", new Color(1, 0.6f, 0.5f));
        // A maximum of 0 counts as 1, which keeps the gauge from having an empty range.
        ZqGui.Gauge(r.At(5, 16, 160, 8), "CP", enemy.Cp, Math.Max(1, enemy.MaxCp));
        ZqGui.Gauge(r.At(5, 25, 160, 8), "HP", enemy.Hp, Math.Max(1, enemy.MaxHp));
        ZqGui.Gauge(r.At(5, 34, 160, 8), "MP", enemy.Mp, Math.Max(1, enemy.MaxMp));
    }
}
