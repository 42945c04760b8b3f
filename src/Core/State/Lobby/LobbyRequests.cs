using Zq.Net.Wire;

namespace Zq.State.Lobby;

public static class LobbyRequests
{
    /// <summary>c:12  selects a character: D slot, H 0, D x 3 0</summary>
    public static void SelectCharacter(GameSession s, int slot) =>
        s.Net.Send(Packet.Op(0x12).D(slot).H(0).D(0).D(0).D(0).ToArray());

    /// <summary>c:11  enters the world with the selected character: 104 bytes 0</summary>
    public static void EnterWorld(GameSession s) => s.Net.Send(Packet.Op(0x11).Zero(104).ToArray());
}

public static class CreateRequests
{
    /// <summary>c:0C  creates a character: S name, D race, D female, D class, D x 6 0, D hair style, D hair colour, D face</summary>
    public static void Create(GameSession s, string name, int race, int female, int classId, int hairStyle, int hairColor, int face) =>
        s.Lobby.Creation.Send(s, Packet.Op(0x0C).S(name).D(race).D(female).D(classId).Zero(24).D(hairStyle).D(hairColor).D(face).ToArray(), "0F 10");

    /// <summary>c:13  asks what characters may be created</summary>
    public static void Templates(GameSession s) => s.Net.Send(Packet.Op(0x13).ToArray());

    /// <summary>D0:0036  asks for the character list again</summary>
    public static void RequestList(GameSession s)
    {
        s.Lobby.ListDue = null;
        s.Net.Send(Packet.Ex(0x0036).ToArray());
    }

    /// <summary>c:0D  deletes a character: D slot</summary>
    public static void Delete(GameSession s, int slot) => s.Lobby.Deletion.Send(s, Packet.Op(0x0D).D(slot).ToArray(), "1D 1E");
}
