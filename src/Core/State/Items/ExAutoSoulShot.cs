using Zq.Net.Wire;

namespace Zq.State.Items;

public static class ExAutoSoulShot
{
    /// <summary>FE:000C</summary>
    public static void Handle(PacketReader r, GameSession s) => throw new NotImplementedException();
}
