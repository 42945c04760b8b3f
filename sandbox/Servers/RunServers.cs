/*
 * Keeps a login and a game server running until Ctrl+C completes the awaited task, then disposes
 * them.
 */
namespace Zq.Sandbox.Servers;

internal static class RunServers
{
    public static async Task Run(string[] args)
    {
        var ports = args.Select(int.Parse).ToArray();
        // Login port first, then game port: "3000" alone gives 3000 and 0.
        using var servers = StandInServers.Start(ports is [var login, ..] ? login : 2106, ports is [_, var game, ..] ? game : 0, Console.WriteLine);
        Console.WriteLine($"登录服 {StandInServers.Host}:{servers.LoginPort}，游戏服 {StandInServers.Host}:{servers.GamePort}，Ctrl+C 结束");
        var end = new TaskCompletionSource();
        Console.CancelKeyPress += (_, e) =>
        {
            // Otherwise the process would end before the servers are disposed.
            e.Cancel = true;
            // A second Ctrl+C must not throw.
            end.TrySetResult();
        };
        await end.Task;
    }
}
