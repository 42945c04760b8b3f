using Zq.Net.Wire;

namespace Zq.State.Skills;

public static class AcquireSkillRequests
{
    /// <summary>c:73  asks what a skill costs: D skill, D level, D list type</summary>
    public static void Info(GameSession s, int id, int level) =>
        s.Net.Send(Packet.Op(0x73).D(id).D(level).D(s.Learn.Type).ToArray());

    /// <summary>c:7C  learns a skill: D skill, D level, D list type, for type 3 also D 0</summary>
    public static void Learn(GameSession s, int id, int level) =>
        s.Net.Send(Packet.Op(0x7C).D(id).D(level).D(s.Learn.Type).Zero(s.Learn.Type == AcquireSkillPackets.LongType ? 4 : 0).ToArray());

    /// <summary>Closes the window; the server need not know.</summary>
    public static void Close(GameSession s)
    {
        s.Learn.Open = false;
        s.Learn.Raise();
    }
}
