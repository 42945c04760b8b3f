using Zq.Net.Wire;

namespace Zq.State.Skills;

public static class AcquireSkillPackets
{
    /// <summary>90</summary>
    public static void List(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>91</summary>
    public static void Info(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>94</summary>
    public static void Done(PacketReader r, GameSession s) => throw new NotImplementedException();
}
