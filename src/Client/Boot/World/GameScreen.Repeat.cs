/*
 * Repeats an attack skill on the target it was started on. RepeatStart arms an AutoRepeat, the
 * player's own casts reported by the server feed its timing, and RepeatTick sends the skill again
 * whenever Next allows it. Losing or changing the target, or its ceasing to be fair game, ends the
 * repetition.
 */
using Zq.Data.Zqtext;
using Zq.Engine.Basics;
using Zq.State.Objects;
using Zq.State.Skills;

namespace Zq.Boot;

// An attack spell from the shortcut bar goes on against its target without further taps.
public sealed partial class GameScreen
{
    private AutoRepeat _repeat = new();

    private void WireRepeat()
    {
        _repeat = new AutoRepeat();
        S.Skills.Cast += cast =>
        {
            if (cast.CasterId == MyId()) _repeat.SeeCast(cast.SkillId, cast.HitTimeMs, Time.Now);
        };
    }

    private void RepeatStart(int skill)
    {
        // Cancelled before the test, so that a skill that does not qualify also stops the one
        // still running.
        RepeatCancel();
        if (MagicAttack(skill) && Targeted is { } target && IsFairGame(target)) _repeat.Start(skill, target.ObjectId, Time.Now);
    }

    private void RepeatCancel() => _repeat.Cancel();

    private void RepeatTick()
    {
        // Skill 0 means that nothing is being repeated.
        if (_repeat.Skill == 0) return;
        if (Targeted is not { } target || target.ObjectId != _repeat.Target || !IsFairGame(target)) RepeatCancel();
        // Until the new target is confirmed, it would hit the old one.
        else if (S.Target.MyTargetId == _repeat.Target && _repeat.Next(Time.Now, S.Skills.CooldownLeft(_repeat.Skill), S.World.Me!.Here.Moving))
            SkillRequests.Use(S, _repeat.Skill, _bar.ForceOn, shift: false);
    }

    /// <summary>
    /// Code 1 is enough by itself; -1 counts only if SkillMagic is 1 as well, and other codes do
    /// not repeat.
    /// </summary>
    private static bool MagicAttack(int skill) => Names.SkillOper(skill) switch
    {
        1 => true,
        -1 => Names.SkillMagic(skill) == 1,
        _ => false,
    };

    /// <summary>
    /// Checked at the start and again on each tick, so a target that dies, or a player no longer
    /// attackable once ForceOn is released, ends the repetition.
    /// </summary>
    private bool IsFairGame(WorldObject target) => target != S.World.Me && !target.IsDead && target switch
    {
        NpcObject npc => npc.Attackable,
        PlayerObject => _bar.ForceOn || S.WorldExtra.Relations.GetValueOrDefault(target.ObjectId).AutoAttackable,
        _ => false,
    };
}
