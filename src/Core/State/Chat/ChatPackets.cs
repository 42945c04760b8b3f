using Zq.Net.Wire;

namespace Zq.State.Chat;

public static class CreatureSay
{
    /// <summary>4A</summary>
    public static void Handle(PacketReader r, GameSession s) => throw new NotImplementedException();
}

public static class NpcSay
{
    /// <summary>30</summary>
    public static void Handle(PacketReader r, GameSession s) => throw new NotImplementedException();
}

public static class SystemMessage
{
    /// <summary>62</summary>
    public static void Handle(PacketReader r, GameSession s) => throw new NotImplementedException();
}
