namespace Zq.State.Skills;

public sealed class SkillExtraState
{
}
