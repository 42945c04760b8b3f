using Zq.Net.Wire;

namespace Zq.State.Macros;

public static class SendMacroList
{
    /// <summary>E8</summary>
    public static void Handle(PacketReader r, GameSession s) => throw new NotImplementedException();
}
