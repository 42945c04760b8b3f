/*
 * Keeps the battle gauges in step with the session. BuildHud creates the view and turns its taps
 * into slot use and target requests, TickHud copies the values over, and ForgetHud lets go of the
 * view. TickHud needs BuildHud to have run and the own character to exist.
 */
using Zq.Data.Zqtext;
using Zq.State.Objects;
using Zq.State.Target;
using Zq.UI.Common;
using Zq.UI.Hud;

namespace Zq.Boot;

// The own gauges and the target's.
public sealed partial class GameScreen
{
    private const float FullVitality = 20000;

    private HudView? _hud;

    private void BuildHud()
    {
        _hud = Make("战斗画面").Add<HudView>();
        _hud.ShowSlots = false;   // the shortcut bar stands in their place
        _hud.SlotName[0] = "攻击";
        _hud.OnSlot = slot =>
        {
            // Asked at the tap, not when the handler is set, since Blind changes during play.
            if (!Blind) UseSlot(slot);
        };
        _hud.OnClearTarget = () => TargetRequests.Cancel(S);
        _hud.OnSelfClick = () => TargetRequests.Select(S, MyId(), shift: false);
        _etcIcons.SkillIcon = Names.SkillIcon;
        BuildNpcDialog();
    }

    private void TickHud()
    {
        // Maxima are raised to at least 1, so a character whose values are still 0 shows 0 of 1.
        var (hud, me, my) = (_hud!, S.World.Me!, S.World.My);
        (hud.Cp, hud.CpMax) = (my.CurCp, Math.Max(1, my.MaxCp));
        (hud.Hp, hud.HpMax) = (me.CurHp, Math.Max(1, me.MaxHp));
        (hud.Mp, hud.MpMax) = (me.CurMp, Math.Max(1, me.MaxMp));
        (hud.MyName, hud.MyLevel, hud.ExpPct) = (me.Name, me.Level, (float)my.ExpPct);
        // FullVitality is a float, so the division keeps its fraction: 5000 gives 0.25.
        hud.Vitality = Math.Clamp(my.Vitality / FullVitality, 0, 1);

        // An id whose object is not in the world counts as no target, just as id 0 does.
        var target = S.Target.MyTargetId == 0 ? null : S.World.All.GetValueOrDefault(S.Target.MyTargetId);
        hud.HasTarget = target != null;
        if (target == null) return;
        // A target with a MaxHp of 0 is shown as 1 of 1 while alive and 0 of 1 when dead.
        hud.TargetName = PureName(target);
        hud.TargetIsMonster = target is NpcObject { Attackable: true };
        (hud.TargetHp, hud.TargetHpMax) = target.MaxHp > 0 ? (target.CurHp, target.MaxHp) : (target.IsDead ? 0 : 1, 1);
    }

    /// <summary>For a cut-scene and the offline popup: what draws in a pass of its own goes out of the picture.</summary>
    private void HideUi(bool on) => _plates?.Enabled = !on && _offline == null;

    private void ForgetHud()
    {
        (_hud, _dlg, _ctl) = (null, null, null);
        // Static, so it would otherwise carry over into the next session.
        ZqGui.HudOnTop = false;
    }
}
