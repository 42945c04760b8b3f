using Zq.Net.Wire;

namespace Zq.State.Clan;

public static class ClanPackets
{
    /// <summary>5A</summary>
    public static void All(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>5B</summary>
    public static void Update(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>5C</summary>
    public static void Add(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>5D</summary>
    public static void Delete(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>88</summary>
    public static void DeleteAll(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>8E</summary>
    public static void Info(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>2C</summary>
    public static void Ask(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>2D</summary>
    public static void Joined(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:003E</summary>
    public static void MemberInfo(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:003D</summary>
    public static void PowerInfo(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:003F</summary>
    public static void WarList(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:003C</summary>
    public static void GradeList(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>2A</summary>
    public static void ManagePower(PacketReader r, GameSession s) => throw new NotImplementedException();
}
