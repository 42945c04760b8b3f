using Zq.Net.Wire;

namespace Zq.State.Manor;

public static class ManorSettingPackets
{
    /// <summary>FE:0026</summary>
    public static void Seeds(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:002B</summary>
    public static void Crops(PacketReader r, GameSession s) => throw new NotImplementedException();
}
