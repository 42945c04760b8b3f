/*
 * Drives the battle HUD from local numbers, without a server. SetupHud fills the bars and slots
 * and connects the HUD's and player's callbacks to UseSkill, ShowTarget and ClearTarget. UseSkill
 * asks Refusal first, then starts the cooldown, plays the clips and applies gains, costs and
 * damage. TickHud refills the player's bars over time. The health of targets lives in _fakeHp, so
 * it survives a change of target.
 */
using System.Numerics;
using Zq.Actor.Presence;
using Zq.Engine.Basics;
using Zq.Engine.Devices;
using Zq.Engine.Scenes;
using Zq.UI.Common;
using Zq.UI.Hud;

namespace Zq.Boot;

// The real HUD with made-up values, and skills that only pretend.
public sealed partial class MapPilotScreen
{
    private const float FullHp = 1000, SkillReach = 400;

    /// <param name="Damage">A skill that does any needs a target.</param>
    /// <param name="Hp">What the player gains or pays; so is <paramref name="Mp"/>.</param>
    private sealed record PilotSkill(string Name, float Cooldown, string[] Clips, float Damage = 0, float Hp = 0, float Mp = 0);

    /// <summary>
    /// The index is the HUD slot, so moving an entry moves its button; null leaves a slot empty. A
    /// negative Hp or Mp is a cost.
    /// </summary>
    private static readonly PilotSkill?[] PilotSkills =
    [
        new("普通攻击", 1.2f, ["Atk01_1HS", "Atk01"], Damage: 40),
        new("强力一击", 4, ["SpAtk01_1HS", "SpAtk01", "Atk02_1HS", "Atk02"], Damage: 110, Mp: -20),
        new("重击", 8, ["Atk03_1HS", "Atk03", "Atk02_1HS", "Atk02"], Damage: 180, Mp: -20),
        new("战吼", 30, ["Cast", "Magic", "SpAtk01_1HS", "SpAtk01"], Mp: -40),
        new("治疗药水", 10, [], Hp: 300),
        new("回魔药水", 10, [], Mp: 150),
        new("冲刺", 20, ["Cast", "Magic"]),
        null, null, null, null,
        new("回城卷轴", 60, ["Cast", "Magic"]),
    ];

    /// <summary>
    /// Holds only actors that have been hit; a missing one counts as having FullHp.
    /// </summary>
    private readonly Dictionary<LodActor, float> _fakeHp = [];
    private HudView? _hud;

    /// <summary>
    /// Needs _world and _player to be set already, since it reads the data folder from one and
    /// hooks into the other.
    /// </summary>
    private void SetupHud()
    {
        UiTex.Dir = Path.Combine(_world.ClientData, "UI");
        var hud = _hud = new SceneObject("战斗画面", Object).Add<HudView>();
        (hud.MyName, hud.MyLevel) = (TestSettings.DefaultAccount, 20);
        (hud.Hp, hud.Mp, hud.Cp) = (hud.HpMax, hud.MpMax, hud.CpMax) = (1200, 480, 900);
        for (var i = 0; i < PilotSkills.Length; i++) (hud.SlotName[i], hud.SlotCooldown[i]) = (PilotSkills[i]?.Name, PilotSkills[i]?.Cooldown ?? 0);
        (hud.OnSlot, hud.OnClearTarget, _player!.OnSelect) = (UseSkill, _player.ClearTarget, ShowTarget);
        Log.Info("[界面试点] 战斗画面：血／魔／CP 条、目标框、快捷技能 12 格（数值是试点假的，不接服务器）；电脑上数字键 1～6、Shift＋1～6 也能放");
    }

    private void ShowTarget(LodActor? actor)
    {
        _plates?.Selected = actor == null ? null : _plateOf.GetValueOrDefault(actor);
        _hud!.HasTarget = actor != null;
        // With no target the frame is only switched off; its old values stay until the next
        // selection overwrites them.
        if (actor == null) return;
        (_hud.TargetName, _hud.TargetHp, _hud.TargetHpMax, _hud.TargetIsMonster) = (actor.Label, _fakeHp.GetValueOrDefault(actor, FullHp), FullHp, false);
        Log.Info("[界面试点] 目标：" + actor.Label);
    }

    private void UseSkill(int slot)
    {
        if (PilotSkills[slot] is not { } skill || _player == null || _hud == null) return;
        // Checked before anything changes, so a refused skill costs neither cooldown nor mana and
        // only leaves a note.
        if (Refusal(slot, skill, _player) is { } why)
        {
            _note = why;
            return;
        }
        _hud.StartCooldown(slot);
        _player.Act(skill.Clips);
        Gain(_hud, skill.Hp, skill.Mp, 0);
        _note = $"放了「{skill.Name}」";
        var line = $"[界面试点] 第 {slot + 1} 格「{skill.Name}」";
        if (skill.Damage > 0 && _player.Selected is { } target)
        {
            _hud.TargetHp = MathF.Max(0, _fakeHp.GetValueOrDefault(target, FullHp) - skill.Damage);
            // A target brought to 0 shows an empty bar, but its stored health is full again. Six
            // hits of 180 take 1000 down to 100 and then 0; the seventh shows 820.
            _fakeHp[target] = _hud.TargetHp > 0 ? _hud.TargetHp : FullHp;
            _note += " → " + target.Label;
            line += $" → {target.Label}（假血 {_fakeHp[target]:0}）";
        }
        Log.Info(line);
    }

    /// <summary>
    /// Returns the reason against the skill, or null when it may go ahead. Cooldown applies to each
    /// skill, target and reach only to those that do damage.
    /// </summary>
    private string? Refusal(int slot, PilotSkill skill, PlayerPilot player)
    {
        if (!_hud!.Ready(slot)) return $"「{skill.Name}」还在冷却";
        if (skill.Damage == 0) return null;
        if (player.Selected is not { } target) return $"「{skill.Name}」要先选目标（单击一个人）";
        // Measured in three dimensions, so a difference in height uses up reach too.
        var distance = Vector3.Distance(player.Object.Position, target.Object.Position);
        return distance > SkillReach ? $"「{skill.Name}」：目标太远（{distance:0}），先双击跑过去" : null;
    }

    private void TickHud()
    {
        if (_hud == null) return;
        // Rates per second, scaled by the frame time: from empty, the bars need 300, 240 and 150
        // seconds to fill.
        Gain(_hud, 4 * Time.Delta, 2 * Time.Delta, 6 * Time.Delta);
        if (!OperatingSystem.IsAndroid() && Input.Pressed(Key.Escape)) _player?.ClearTarget();
    }

    private static void Gain(HudView hud, float hp, float mp, float cp)
    {
        // Clamping lets one method serve gains and costs: healing stops at the maximum, and a cost
        // above what is left stops at 0.
        hud.Hp = Math.Clamp(hud.Hp + hp, 0, hud.HpMax);
        hud.Mp = Math.Clamp(hud.Mp + mp, 0, hud.MpMax);
        hud.Cp = Math.Clamp(hud.Cp + cp, 0, hud.CpMax);
    }
}
