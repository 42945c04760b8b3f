using Zq.Net.Wire;

namespace Zq.State.Objects;

public static class UserInfo
{
    /// <summary>32</summary>
    public static void Handle(PacketReader r, GameSession s) => throw new NotImplementedException();
}

public static class CharInfo
{
    /// <summary>31</summary>
    public static void Handle(PacketReader r, GameSession s) => throw new NotImplementedException();
}

public static class NpcInfo
{
    /// <summary>0C</summary>
    public static void Handle(PacketReader r, GameSession s) => throw new NotImplementedException();
}

public static class DeleteObject
{
    /// <summary>08</summary>
    public static void Handle(PacketReader r, GameSession s) => throw new NotImplementedException();
}

public static class StoreMsg
{
    /// <summary>A2, BF, E1, FE:0080</summary>
    public static void Handle(PacketReader r, GameSession s) => throw new NotImplementedException();
}
