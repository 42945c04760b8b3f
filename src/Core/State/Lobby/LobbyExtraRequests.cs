using Zq.Net.Wire;

namespace Zq.State.Lobby;

public static class LobbyExtraRequests
{
    /// <summary>c:57  back to the character list</summary>
    public static void Restart(GameSession s) => s.Net.Send(Packet.Op(0x57).ToArray());

    /// <summary>c:00  leaves the game</summary>
    public static void Logout(GameSession s) => s.Net.Send(Packet.Op(0x00).ToArray());

    /// <summary>D0:0093  asks whether a second password is wanted</summary>
    public static void Pwd2Check(GameSession s) => s.Net.Send(Packet.Ex(0x0093).ToArray());

    /// <summary>D0:0094  enters the second password: S password</summary>
    public static void Pwd2Verify(GameSession s, string password) => s.Net.Send(Packet.Ex(0x0094).S(password).ToArray());

    /// <summary>D0:0095  sets or changes the second password: C type, S password, and for a change (type 2) S new password</summary>
    public static void Pwd2Set(GameSession s, int type, string password, string? newPassword)
    {
        var packet = Packet.Ex(0x0095).C(type).S(password);
        s.Net.Send((type == 2 ? packet.S(newPassword) : packet).ToArray());
    }
}
