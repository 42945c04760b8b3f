namespace Zq.Net.Login;

/// <summary>One game server of the login server's list.</summary>
public sealed class ServerEntry
{
    public int Id;
    public int Port;
    public int CurrentPlayers;
    public int MaxPlayers;
    public int ServerType;
    public string Ip = "";
    public bool Online;
    public bool Pvp;

    public override string ToString() =>
        $"#{Id} {Ip}:{Port} {(Online ? "开" : "关")} {CurrentPlayers}/{MaxPlayers}";
}

/// <summary>What the login server hands out and the game server asks for.</summary>
public sealed class LoginTicket
{
    public string Account = "";
    public int LoginOk1;
    public int LoginOk2;
    public int PlayOk1;
    public int PlayOk2;
    public ServerEntry Server = new();
}
