using Zq.Net.Wire;

namespace Zq.State.Board;

public static class BoardPackets
{
    /// <summary>7B</summary>
    public static void Show(PacketReader r, GameSession s) => throw new NotImplementedException();
}
