using Zq.Net.Wire;

namespace Zq.State.Skills;

public static class SkillRequests
{
    /// <summary>c:39  casts a skill: D id, D force, C shift</summary>
    public static void Use(GameSession s, int id, bool force, bool shift) =>
        s.Net.Send(Packet.Op(0x39).D(id).D(force ? 1 : 0).C(shift ? 1 : 0).ToArray());

    /// <summary>c:50  asks for the skill list</summary>
    public static void RequestList(GameSession s) => s.Net.Send(Packet.Op(0x50).ToArray());
}
