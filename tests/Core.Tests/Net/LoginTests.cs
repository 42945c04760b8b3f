/*
 * Checks LoginClient from the first packet to the ticket for a game server. The regular exchanges
 * run against StandInServers; for broken or silent servers a bare TcpListener sends fixed bytes or
 * none. AuthenticateAsync has to come first, since SelectServerAsync chooses from the list it
 * received. Each refusal is checked by its exact message.
 */
using System.Net;
using System.Net.Sockets;
using Zq.Net.Login;
using Zq.Net.Wire;
using Zq.Sandbox.Servers;

namespace Zq.Core.Tests.Net;

public class LoginTests
{
    private CancellationToken Soon { get; } = new CancellationTokenSource(TimeSpan.FromSeconds(60)).Token;

    [Theory]
    [InlineData("Player")]
    [InlineData("Unlicensed")]
    public async Task TheExchangeYieldsServersAndATicket(string account)
    {
        using var servers = StandInServers.Start();
        using var login = new LoginClient();
        var list = await login.AuthenticateAsync(StandInServers.Host, servers.LoginPort, account, "p@ss", Soon);
        Assert.Equal([1, 2, 3, 4], list.Select(s => s.Id));
        Assert.Equal($"#1 127.0.0.1:{servers.GamePort} 开 312/2000", list[0].ToString());
        Assert.Equal((true, false, 1), (list[1].Pvp, list[3].Online, login.LastServer));

        // An unknown number is refused without spoiling the login: the next call on the same
        // client succeeds.
        Assert.Equal("列表里没有服务器 #9", (await Assert.ThrowsAsync<LoginException>(() => login.SelectServerAsync(9, Soon))).Message);
        var ticket = await login.SelectServerAsync(2, Soon);
        // The ticket carries the account in lower case, whatever was typed.
        Assert.Equal((account.ToLowerInvariant(), 2), (ticket.Account, ticket.Server.Id));
    }

    [Theory]
    [InlineData("taken", "wrong", "登录被拒（LoginFail 02：帐号或密码错误）", 2)]
    [InlineData("full", "x", "登录被拒（LoginFail 0F：服务器人满）", 15)]
    [InlineData("fifteen-letters", "x", "帐号或密码长度不对", -1)]
    [InlineData("taken", "", "帐号或密码长度不对", -1)]
    [InlineData("taken", "with space", "帐号密码只能用英文、数字和符号", -1)]
    [InlineData("taken", "密码", "帐号密码只能用英文、数字和符号", -1)]
    public async Task ARefusalSaysWhy(string account, string password, string message, int reason)
    {
        using var servers = StandInServers.Start();
        // This login ties "taken" to the password "right", so a different one is refused
        // afterwards.
        using (var first = new LoginClient())
            await first.AuthenticateAsync(StandInServers.Host, servers.LoginPort, "taken", "right", Soon);
        using var login = new LoginClient();
        var error = await Assert.ThrowsAsync<LoginException>(() => login.AuthenticateAsync(StandInServers.Host, servers.LoginPort, account, password, Soon));
        // Reason is the code sent by the server, 0F being 15, or -1 when the client itself turns
        // the input down.
        Assert.Equal((message, reason), (error.Message, error.Reason));
    }

    /// <summary>What a broken or foreign server sends first, and how the exchange ends.</summary>
    [Theory]
    [InlineData("", "连线被对方关掉了")]
    [InlineData("0100", "封包长度不对：1")]
    [InlineData("0900", "连线被对方关掉了")]
    [InlineData("05000102030405", "登录包长度不是 8 的倍数")]
    [InlineData("0A000102030405060708", "第一个包不是 Init")]
    public async Task ABrokenServerEndsTheExchange(string hex, string message)
    {
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        _ = Task.Run(async () =>
        {
            using var peer = await listener.AcceptTcpClientAsync();
            // The first two bytes are the length, low byte first and counting themselves. So 1 is
            // impossible, 9 promises seven bytes that do not come, 5 leaves a body of three, and
            // 10 leaves a full block of eight that is not the expected packet. Closing the peer
            // afterwards ends any further wait.
            await peer.GetStream().WriteAsync(Convert.FromHexString(hex));
        });
        using var login = new LoginClient();
        var error = await Assert.ThrowsAnyAsync<Exception>(() =>
            login.AuthenticateAsync("127.0.0.1", ((IPEndPoint)listener.LocalEndpoint).Port, "a", "b", Soon));
        Assert.Equal(message, error.Message);
    }

    [Fact]
    public async Task GivingUpEndsAWaitForASilentServer()
    {
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        using var login = new LoginClient();
        // Not awaited, so that the test can act while the exchange is waiting.
        var exchange = login.AuthenticateAsync("127.0.0.1", ((IPEndPoint)listener.LocalEndpoint).Port, "a", "b", Soon);
        using var peer = await listener.AcceptTcpClientAsync();
        // Gives the client time to begin waiting for the first packet.
        await Task.Delay(50);
        login.Dispose();
        // Thirty seconds are less than the sixty of Soon, so that limit cannot be what ends the
        // exchange.
        await Assert.ThrowsAnyAsync<Exception>(() => exchange.WaitAsync(TimeSpan.FromSeconds(30)));
        // The time limit of WaitAsync would throw as well and satisfy the line above. Only this
        // shows that the exchange itself has ended, and with an error.
        Assert.True(exchange.IsFaulted);
    }
}
