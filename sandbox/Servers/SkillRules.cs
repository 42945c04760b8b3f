using Zq.Sandbox.Data;

namespace Zq.Sandbox.Servers;

public enum SkillEffect
{
    /// <summary>Nothing, or what a scene has registered for the skill.</summary>
    Own,
    Strike,
    Weaken,
    Heal,
    Buff,
}

public readonly record struct SkillRule(SkillEffect Effect, int HitMs, int ReuseMs)
{
    public bool Hostile => Effect is SkillEffect.Strike or SkillEffect.Weaken;
}

/// <summary>What the sample skills do: the rules of their kind.</summary>
public static class SkillRules
{
    public const int BuffSeconds = 120;

    /// <summary>The buffs that can be felt.</summary>
    public static readonly HashSet<int> Speed = [4, 322, 401, 2302], Haste = [323, 412, 2303], Might = [53, 320, 410], Guard = [51, 1040, 400];

    /// <summary>These hit the monsters round the target too.</summary>
    public static readonly HashSet<int> Wide = [11, 40, 44, 202, 204, 212, 242];

    public static SkillRule Rule(this Skill skill) => skill switch
    {
        { Use: SkillUse.Physical, Range: > 200 } => new(SkillEffect.Strike, 1500, 4000 + skill.From * 100),
        { Use: SkillUse.Physical } => new(SkillEffect.Strike, 1080, 4000 + skill.From * 100),
        { Use: SkillUse.Magic, From: <= 7 } => new(SkillEffect.Strike, 2000, 1500), // ready before it lands, so that it can be repeated
        { Use: SkillUse.Magic } => new(SkillEffect.Strike, 2500 + skill.From * 10, 4000 + skill.From * 100),
        { Use: SkillUse.Weaken } => new(SkillEffect.Weaken, 1500, 6000),
        { Use: SkillUse.Strengthen, MagicKind: 0 } => new(SkillEffect.Buff, 1000, 30_000),
        { Use: SkillUse.Strengthen } => new(SkillEffect.Buff, 2000, 6000),
        { Id: 1011 or 301 or 302 } => new(SkillEffect.Heal, 2500, 4000),
        { Id: 2302 or 2303 } => new(SkillEffect.Buff, 0, 0),
        { Id: 2304 or 2305 } => new(SkillEffect.Own, 3000, 0),
        { Use: SkillUse.Item } => new(SkillEffect.Own, 0, 0),
        _ => new(SkillEffect.Own, skill.MagicKind == 1 ? 3000 : 1000, 5000),
    };
}
