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
        s.Bind("D9", Query);
        s.Bind("FE:0069", NameChange);
        s.Bind("FE:0048", RestartRequest);
        s.Bind("FE:00E5", Pwd2Window);
        s.Bind("FE:00E6", Pwd2Verify);
        s.Bind("FE:00E7", Pwd2Ack);
        s.Bind("FE:0049", PacketRegistry.Ignore);
        s.Bind("FE:0045", PacketRegistry.Ignore);
    }

    /// <summary>0A</summary>
    public static void LoginFail(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>0D</summary>
    public static void Templates(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>71</summary>
    public static void RestartAnswer(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>84</summary>
    public static void LogoutOk(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>D9</summary>
    public static void Query(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:0069</summary>
    public static void NameChange(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:0048</summary>
    public static void RestartRequest(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:00E5</summary>
    public static void Pwd2Window(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:00E6</summary>
    public static void Pwd2Verify(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:00E7</summary>
    public static void Pwd2Ack(PacketReader r, GameSession s) => throw new NotImplementedException();
}
