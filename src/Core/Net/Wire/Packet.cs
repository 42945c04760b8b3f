namespace Zq.Net.Wire;

/// <summary>Begins a packet: <c>Packet.Op(0x48).H(0).ToArray()</c>.</summary>
public static class Packet
{
    public static PacketWriter Op(int opcode) => new PacketWriter().C(opcode);

    /// <summary>An extended client packet, D0:xxxx.</summary>
    public static PacketWriter Ex(int subOpcode) => Op(0xD0).H(subOpcode);

    /// <summary>An extended server packet, FE:xxxx; the stand-in server and the tests write these.</summary>
    public static PacketWriter ServerEx(int subOpcode) => Op(0xFE).H(subOpcode);
}
