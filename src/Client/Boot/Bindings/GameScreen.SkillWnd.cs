/*
 * Wires the skill book and the enchant window beside it. Picking a skill in the book makes it
 * ready for the shortcut bar and, if the enchant window is open, aims that at it too.
 * AimSkillEnchant is the one way to change the aimed skill here, and a change in the player's
 * skills aims again when the level no longer fits.
 */
using Zq.Data.Zqtext;
using Zq.State.Shortcuts;
using Zq.State.Skills;
using Zq.UI.Common;
using Zq.UI.Windows;

namespace Zq.Boot;

// The skill book and its drawer.
public sealed partial class GameScreen
{
    private void WireSkill()
    {
        // The book keeps its Open flag when wired again; the enchant window, in WireSkillEnchant,
        // doesn't take its own over.
        _skWnd = new() { Open = _skWnd.Open };
        _skWnd.Name = Names.Skill;
        _skWnd.Icon = Names.SkillIcon;
        _skWnd.Magic = Names.SkillMagic;
        _skWnd.Oper = Names.SkillOper;
        _skWnd.TipInfo = Names.SkillTipLines;
        _skWnd.CooldownLeft = id => (float)S.Skills.CooldownLeft(id);
        _skWnd.CooldownTotal = id => S.Skills.CooldownTotal.GetValueOrDefault(id);

        _skWnd.OnUse = UseBookSkill;
        _skWnd.OnPick = PickBookSkill;
        _skWnd.OnEnchant = skill =>
        {
            Show(ref _enWnd.Open, "技能强化");
            AimSkillEnchant(skill);
        };
        WireSkillEnchant();
    }

    private void UseBookSkill(SkillEntry skill)
    {
        // Using a skill drops whatever was waiting to be placed on the bar.
        _bar.Pending = null;
        UseSkill(skill.Id);
    }

    private void PickBookSkill(SkillEntry skill)
    {
        Pend(ShortcutType.Skill, skill.Id, skill.Level, Names.Skill(skill.Id));
        // Picking the skill already aimed at sends nothing, so what is set in the enchant window
        // isn't reset.
        if (_enWnd.Open && S.Skills.Enchant.SkillId != skill.Id) AimSkillEnchant(skill);
    }

    /// <summary>
    /// Resets the window first, then asks the server about the skill at its present level; null
    /// clears the aimed skill and sends no request.
    /// </summary>
    private void AimSkillEnchant(SkillEntry? skill)
    {
        _enWnd.Reset();
        if (skill == null) S.Skills.Enchant.Clear();
        else SkillEnchantRequests.Info(S, skill.Id, skill.Level);
    }

    private void WireSkillEnchant()
    {
        _enWnd = new();
        _enWnd.Name = Names.Skill;
        _enWnd.Icon = Names.SkillIcon;
        _enWnd.ItemName = Names.Item;
        _enWnd.Desc = (id, level) => Names.SkillInfo(id, level)?.Desc ?? "";
        _enWnd.LevelExists = (id, level) => Names.SkillInfo(id, level) != null;
        _enWnd.ItemIcon = UiTex.ItemIcon;
        // Worn pieces count as owned here too.
        _enWnd.Have = itemId => Owned(itemId, withWorn: true);
        _enWnd.Sp = () => S.World.My.Sp;
        _enWnd.Adena = () => S.Inventory.Adena;
        _enWnd.MyLevel = () => S.World.Me?.Level ?? 0;

        _enWnd.OnDetail = (type, id, level) => SkillEnchantRequests.Detail(S, type, id, level);
        _enWnd.OnEnchant = (type, id, level) =>
        {
            // Types other than route change and blessed go out as a plain enchant.
            if (type == SkillEnchantWnd.RouteChange) SkillEnchantRequests.RouteChange(S, id, level);
            else if (type == SkillEnchantWnd.Blessed) SkillEnchantRequests.EnchantSafe(S, id, level);
            else SkillEnchantRequests.Enchant(S, id, level);
            Ask("技能");
        };
        S.Skills.Changed += () =>
        {
            // At another level its routes are others, and another class may not know it.
            var (enchant, skill) = (S.Skills.Enchant, S.Skills.Find(S.Skills.Enchant.SkillId));
            // Aimed at level 5 with the skill now at 6, it asks again for 6. A skill the player no
            // longer has gives null, which also differs, so the aim is cleared. With SkillId 0
            // there is nothing to compare.
            if (_enWnd.Open && enchant.SkillId != 0 && skill?.Level != enchant.Level) AimSkillEnchant(skill);
        };
    }
}
