using Zq.Net.Login;

namespace Zq.Boot;

/// <summary>Where and as whom the test screens log in.</summary>
internal sealed class TestLogin(Dictionary<string, string> settings)
{
    private readonly int _server = int.Parse(settings.GetValueOrDefault("server", "0"));

    public string Host { get; } = settings.GetValueOrDefault("host", "127.0.0.1");
    public int Port { get; } = int.Parse(settings.GetValueOrDefault("port", "2106"));

    /// <summary>For the server of the settings, or else the one that was used last, or else the first.</summary>
    public async Task<LoginTicket> Ticket(LoginClient login, Action<ServerEntry>? listed = null)
    {
        var (account, password) = (settings.GetValueOrDefault("account", ""), settings.GetValueOrDefault("password", ""));
        var servers = await login.AuthenticateAsync(Host, Port, account, password, CancellationToken.None);
        foreach (var entry in servers) listed?.Invoke(entry);
        var server = _server != 0 ? _server : login.LastServer != 0 ? login.LastServer : servers[0].Id;
        return await login.SelectServerAsync(server, CancellationToken.None);
    }
}
