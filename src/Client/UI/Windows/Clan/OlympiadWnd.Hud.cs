/*
 * Draws the match overlay straight onto the screen from an OlympiadState: a plate with gauges and
 * buffs per fighter, a line once the match has ended, and two buttons for a spectator. DrawHud is
 * the entry; it works out where each plate goes and hands that to Fighter, which gets class names
 * and icons through delegates kept with the class's other windows. Target has to be set before
 * DrawHud runs, since it decides how high the plates stand.
 */
using Zq.Engine;
using Zq.State.Olympiad;
using Zq.UI.Common;

namespace Zq.UI.Windows;

// What lies over the world while the player fights in a match or watches one.
public sealed partial class OlympiadWnd
{
    /// <summary>
    /// Eight cells of 20 at a pitch of 21 end at 167, just inside the plate's width of 169.
    /// </summary>
    private const int MostBuffs = 8;

    /// <summary>The target's box, in units: where it lies in the way of the fighters' plates, they stand below it.</summary>
    public Rect Target;

    public void DrawHud(OlympiadState? state)
    {
        if (state == null || state.Mode == 0) return;

        var (me, middle, drawn) = (MyId(), ZqGui.ScreenW / 2, 0);
        var top = Target.Intersect(new Rect(middle - 180, 4, 360, 44)) is { W: > 0, H: > 0 } ? Target.Bottom + 4 : 4;
        foreach (var fighter in state.Fighters.Values)
        {
            if (fighter.ObjectId == me) continue;
            // A fighter gets the others in a row, 175 apart; drawn goes up only for plates really
            // placed, so skipping his own leaves no gap. A spectator gets side 1 on the left and
            // the rest on the right.
            var x = !state.Watching ? middle - 84 + drawn++ * 175 : fighter.Side == 1 ? middle - 180 : middle + 11;
            Fighter(new Rect(x, top, 169, 44), fighter);
        }
        if (state.MatchEnded && Texts.Recent(state.EndAt, 4)) Kit.OnWorld(new Rect(0, top + 76, ZqGui.ScreenW, 20), "比赛结束", ZqGui.TextGold, centred: true);
        if (state.Watching) Controls(new Rect(ZqGui.ScreenW - 128, 60, 118, 86));
    }

    private static void Plate(Rect r)
    {
        ZqGui.Fill(r, new Color(0.07f, 0.07f, 0.08f, 0.92f));
        ZqGui.SmallFrame(r, rightEdge: false);
    }

    private void Fighter(Rect r, OlyFighter fighter)
    {
        Plate(r);
        var name = ClassName(fighter.ClassId) is { Length: > 0 } className ? Texts.Of($"{fighter.Name}  {className}") : fighter.Name;
        ZqGui.Label(r.At(5, 3, 159, 13), name, fighter.Side == 1 ? new Color(0.55f, 0.75f, 1) : Red);
        // The gauge's maximum is kept at 1 or more, while the text shows the real figures.
        ZqGui.Gauge(r.At(5, 18, 159, 10), "CP", fighter.Cp, Math.Max(1, fighter.MaxCp), $"{fighter.Cp}/{fighter.MaxCp}");
        ZqGui.Gauge(r.At(5, 30, 159, 10), "HP", fighter.Hp, Math.Max(1, fighter.MaxHp), $"{fighter.Hp}/{fighter.MaxHp}");

        for (var i = 0; i < Math.Min(fighter.Buffs.Count, MostBuffs); i++)
        {
            var (skill, level, seconds) = fighter.Buffs[i];
            var cell = r.At(21 * i, 46, 20, 20);
            var icon = SkillIcon(skill);
            if (UiTex.Get(icon) != null) ZqGui.Tex(cell, icon);
            else ZqGui.Fill(cell, new Color(0.2f, 0.2f, 0.25f, 0.8f));
            if (ZqGui.TipWanted(cell)) ZqGui.TipSource(cell, $"技能 {skill} Lv{level}", Texts.Of($"剩 {seconds} 秒"));
        }
    }

    private void Controls(Rect r)
    {
        ZqGui.Cover(r);
        Plate(r);
        ZqGui.LabelCenter(r.At(0, 4, r.W, 14), "观战中", ZqGui.TextGold);
        if (ZqGui.Button(r.At(8, 22, 102, 26), "比赛清单")) OnMatchList?.Invoke();
        if (ZqGui.Button(r.At(8, 52, 102, 26), "退出观战")) OnEndObserve?.Invoke();
    }
}
