using Zq.Net.Wire;

namespace Zq.State.WorldInfo;

public static class WorldInfoRequests
{
    /// <summary>D0:002B, D0:0058  asks for the cursed weapons and for the territories</summary>
    public static void Load(GameSession s)
    {
        s.Net.Send(Packet.Ex(0x002B).ToArray());
        s.Net.Send(Packet.Ex(0x0058).ToArray());
    }
}
