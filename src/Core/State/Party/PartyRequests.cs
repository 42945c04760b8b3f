using Zq.Net.Wire;

namespace Zq.State.Party;

public static class PartyRequests
{
    /// <summary>c:42  invites a player: S name, D loot mode</summary>
    public static void Invite(GameSession s, string name, int distribution) => s.Net.Send(Packet.Op(0x42).S(name).D(distribution).ToArray());

    /// <summary>c:43  answers an invitation: D yes</summary>
    public static void Answer(GameSession s, int yes)
    {
        s.Party.InviteFrom = null;
        s.Net.Send(Packet.Op(0x43).D(yes).ToArray());
    }

    /// <summary>c:44  leaves the party</summary>
    public static void Leave(GameSession s) => s.Net.Send(Packet.Op(0x44).ToArray());

    /// <summary>c:45  expels a member: S name</summary>
    public static void Kick(GameSession s, string name) => s.Net.Send(Packet.Op(0x45).S(name).ToArray());
}
