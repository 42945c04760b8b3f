using Zq.Net.Wire;

namespace Zq.State.Pets;

public static class PetPackets
{
    /// <summary>B2</summary>
    public static void Info(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>B6</summary>
    public static void Status(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>B7</summary>
    public static void Delete(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>B1</summary>
    public static void Show(PacketReader r, GameSession s) => throw new NotImplementedException();
}
