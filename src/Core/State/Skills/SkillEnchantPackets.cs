using Zq.Net.Wire;

namespace Zq.State.Skills;

public static class ExEnchantSkillList
{
    /// <summary>FE:0029</summary>
    public static void Handle(PacketReader r, GameSession s) => throw new NotImplementedException();
}

public static class ExEnchantSkillInfo
{
    /// <summary>FE:002A</summary>
    public static void Handle(PacketReader r, GameSession s) => throw new NotImplementedException();
}

public static class ExEnchantSkillInfoDetail
{
    /// <summary>FE:005E</summary>
    public static void Handle(PacketReader r, GameSession s) => throw new NotImplementedException();
}

public static class ExEnchantSkillResult
{
    /// <summary>FE:00A7</summary>
    public static void Handle(PacketReader r, GameSession s) => throw new NotImplementedException();
}
