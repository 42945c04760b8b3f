using Zq.Net.Wire;

namespace Zq.State.Npc;

public static class NpcHtml
{
    /// <summary>19, FE:008D</summary>
    public static void Handle(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>A6</summary>
    public static void Tutorial(PacketReader r, GameSession s) => throw new NotImplementedException();
}
