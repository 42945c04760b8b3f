/*
 * Wires the party display to names, icons and state, and sends target choices back. Penalties are
 * gathered anew at each call from the status and the skill list.
 */
using Zq.Data.Zqtext;
using Zq.State.Target;
using Zq.UI.Hud;

namespace Zq.Boot;

public sealed partial class GameScreen
{
    /// <summary>
    /// Penalties clears and returns this same list, so a caller mustn't keep it across calls.
    /// </summary>
    private readonly List<(int Id, int Level)> _penalties = [];

    private void WireParty()
    {
        // what it asks
        _partyWnd.SkillName = Names.Skill;
        _partyWnd.SkillIcon = Names.SkillIcon;
        _partyWnd.Penalties = Penalties;
        _partyWnd.IsDead = IsDead;

        // what it sends
        _partyWnd.OnSelect = id => TargetRequests.Select(S, id, shift: false);
        _partyWnd.OnPetClick = () => Toggle(ref _petWnd.Open, "召唤");
    }

    /// <summary>A server tells a penalty in the status, or as a skill that the player has, or both.</summary>
    private List<(int Id, int Level)> Penalties()
    {
        ReadOnlySpan<(int Skill, int Status)> kinds =
        [
            (EtcStatusIcons.IcoWeight, S.Etc.Weight),
            (EtcStatusIcons.IcoWeapon, S.Etc.WeaponPenalty),
            (EtcStatusIcons.IcoArmor, S.Etc.ArmorPenalty),
            (EtcStatusIcons.IcoDeath, S.Etc.DeathPenalty),
        ];
        _penalties.Clear();
        foreach (var (skill, status) in kinds)
        {
            // The higher source counts, so nothing is listed twice: status 0 with skill level 3
            // gives 3, and a skill that isn't found counts as 0.
            var level = Math.Max(status, S.Skills.Find(skill)?.Level ?? 0);
            if (level > 0) _penalties.Add((skill, level));
        }
        return _penalties;
    }
}
