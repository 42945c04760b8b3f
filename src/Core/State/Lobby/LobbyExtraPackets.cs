using Zq.Net.Wire;

namespace Zq.State.Lobby;

public static class LobbyExtraPackets
{
    public static void Register(GameSession s)
    {
        s.Bind("0A", LoginFail);
        s.Bind("0D", Templates);
        s.Bind("71", RestartAnswer);
        s.Bind("84", LogoutOk);
        s.Bind("D9", Query, unasked: true);
        s.Bind("FE:0069", NameChange);
        s.Bind("FE:0048", RestartRequest);
        s.Bind("FE:00E5", Pwd2Window);
        s.Bind("FE:00E6", Pwd2Verify);
        s.Bind("FE:00E7", Pwd2Ack);
        s.Bind("FE:0049", PacketRegistry.Ignore);
        s.Bind("FE:0045", PacketRegistry.Ignore);
    }

    /// <summary>0A  the game server refuses the account: D reason</summary>
    public static void LoginFail(PacketReader r, GameSession s) => s.LobbyExtra.RaiseLoginFail(r.ReadD());

    /// <summary>0D  what may be created: D count, then D race, D class and, for each of the six attributes, D -, D value, D -</summary>
    public static void Templates(PacketReader r, GameSession s)
    {
        var count = r.ReadD();
        s.LobbyExtra.Templates.Clear();
        r.ReadList(s.LobbyExtra.Templates, count, 80, static r => new CharTemplate(
            r.ReadD(), r.ReadD(), Attribute(r), Attribute(r), Attribute(r), Attribute(r), Attribute(r), Attribute(r)));
        s.LobbyExtra.Raise();

        static int Attribute(PacketReader r)
        {
            r.Skip(4);
            var value = r.ReadD();
            r.Skip(4);
            return value;
        }
    }

    /// <summary>71  back to the character list: D allowed</summary>
    public static void RestartAnswer(PacketReader r, GameSession s) => s.LobbyExtra.RaiseRestart(r.ReadD() != 0);

    /// <summary>84  logged out: no fields</summary>
    public static void LogoutOk(PacketReader r, GameSession s) => s.LobbyExtra.RaiseLogout();

    /// <summary>D9  the server wants a sign of life: D -; answered with c:B1</summary>
    public static void Query(PacketReader r, GameSession s)
    {
        r.Skip(4);
        s.Net.Send(Packet.Op(0xB1).ToArray());
    }

    /// <summary>FE:0069  a name has to be changed: D type, D sub type, S name</summary>
    public static void NameChange(PacketReader r, GameSession s)
    {
        s.LobbyExtra.NameChangeType = r.ReadD();
        s.LobbyExtra.NameChangeSub = r.ReadD();
        s.LobbyExtra.NameToChange = r.ReadLabel();
        s.LobbyExtra.Raise();
    }

    /// <summary>FE:0048  the server asks for a restart: no fields</summary>
    public static void RestartRequest(PacketReader r, GameSession s)
    {
        s.LobbyExtra.RestartRequested = true;
        s.LobbyExtra.Raise();
    }

    /// <summary>FE:00E5  second password wanted: D window</summary>
    public static void Pwd2Window(PacketReader r, GameSession s)
    {
        s.LobbyExtra.Pwd2Window = r.ReadD();
        s.LobbyExtra.RaisePwd2();
    }

    /// <summary>FE:00E6  second password checked: D mode, D wrong entries</summary>
    public static void Pwd2Verify(PacketReader r, GameSession s)
    {
        s.LobbyExtra.Pwd2Mode = r.ReadD();
        s.LobbyExtra.Pwd2Wrong = r.ReadD();
        s.LobbyExtra.RaisePwd2();
    }

    /// <summary>FE:00E7  second password set: C -, D wrong pattern</summary>
    public static void Pwd2Ack(PacketReader r, GameSession s)
    {
        r.Skip(1);
        s.LobbyExtra.Pwd2AckWrongPattern = r.ReadD();
        s.LobbyExtra.RaisePwd2();
    }
}
