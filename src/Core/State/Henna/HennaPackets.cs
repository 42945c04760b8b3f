using Zq.Net.Wire;

namespace Zq.State.Henna;

public static class HennaEquipList
{
    /// <summary>EE</summary>
    public static void Handle(PacketReader r, GameSession s) => throw new NotImplementedException();
}

public static class HennaRemoveList
{
    /// <summary>E6</summary>
    public static void Handle(PacketReader r, GameSession s) => throw new NotImplementedException();
}

public static class HennaItemInfo
{
    /// <summary>E4</summary>
    public static void Draw(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>E7</summary>
    public static void Remove(PacketReader r, GameSession s) => throw new NotImplementedException();
}

public static class HennaInfo
{
    /// <summary>E5</summary>
    public static void Handle(PacketReader r, GameSession s) => throw new NotImplementedException();
}
