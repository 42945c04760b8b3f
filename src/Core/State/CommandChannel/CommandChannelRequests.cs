using Zq.Net.Wire;

namespace Zq.State.CommandChannel;

public static class CommandChannelRequests
{
    /// <summary>D0:0006  invites a party into the channel: S name of its leader</summary>
    public static void Invite(GameSession s, string name) => s.Net.Send(Packet.Ex(0x0006).S(name).ToArray());

    /// <summary>D0:0007  answers an invitation into a channel: D yes</summary>
    public static void Answer(GameSession s, int yes) => s.Net.Send(Packet.Ex(0x0007).D(yes).ToArray());

    /// <summary>D0:0008  expels a party from the channel: S name of its leader</summary>
    public static void Oust(GameSession s, string name) => s.Net.Send(Packet.Ex(0x0008).S(name).ToArray());

    /// <summary>D0:002D  asks for a party's members: D object id of its leader</summary>
    public static void ShowPartyMembers(GameSession s, int leaderId) => s.Net.Send(Packet.Ex(0x002D).D(leaderId).ToArray());
}
