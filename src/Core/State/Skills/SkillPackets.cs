using Zq.Net.Wire;

namespace Zq.State.Skills;

public static class SkillList
{
    /// <summary>5F</summary>
    public static void Handle(PacketReader r, GameSession s) => throw new NotImplementedException();
}

public static class MagicSkillUse
{
    /// <summary>48</summary>
    public static void Handle(PacketReader r, GameSession s) => throw new NotImplementedException();
}

public static class AbnormalStatusUpdate
{
    /// <summary>85</summary>
    public static void Handle(PacketReader r, GameSession s) => throw new NotImplementedException();
}

public static class SkillCoolTime
{
    /// <summary>C7</summary>
    public static void Handle(PacketReader r, GameSession s) => throw new NotImplementedException();
}
