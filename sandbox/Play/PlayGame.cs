using System.Diagnostics;
using System.Net.Sockets;
using System.Runtime.InteropServices;
using Zq.Sandbox.Content;
using Zq.Sandbox.Servers;

namespace Zq.Sandbox.Play;

/// <summary>Opens the real client on an empty data folder, against servers of this machine that live as long as its window.</summary>
internal static class PlayGame
{
    public static async Task Run(string[] args)
    {
        var client = args.ElementAtOrDefault(0) ?? Path.Combine(AppContext.BaseDirectory, "../../../../src/Client/bin/Release/net10.0",
            OperatingSystem.IsWindows() ? "Zq.Client.exe" : "Zq.Client");
        var folder = args.ElementAtOrDefault(1) ?? "out/play";
        var packs = SampleData.Packs(Path.GetFullPath(Path.Combine(folder, "packs")));
        var home = EmptyHome(Path.GetFullPath(Path.Combine(folder, "home")));
        // The folder exists by now, since home was created inside it. Both servers share this
        // writer, hence Synchronized.
        var log = TextWriter.Synchronized(new StreamWriter(Path.Combine(folder, "servers.log")) { AutoFlush = true });

        using var servers = OnFreePort(2106, port => StandInServers.Start(port, log: log.WriteLine));
        using var content = OnFreePort(8106, port => new ContentServer(packs, port, log.WriteLine));
        content.LoginPort = servers.LoginPort;
        log.WriteLine($"[登录服] 端口 {servers.LoginPort}");
        await File.WriteAllTextAsync(Path.Combine(home, "测试设定.txt"), $"""
            # written by the sandbox
            content = {content.Address}
            account = player
            password = player

            """);

        using var game = Process.Start(new ProcessStartInfo(Path.GetFullPath(client)) { Environment = { ["ZQ_HOME"] = home } })!;
        // However this program is ended, the window goes with it.
        using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, End);
        using var terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, End);
        using var hangUp = PosixSignalRegistration.Create(PosixSignal.SIGHUP, End);
        await game.WaitForExitAsync();
        Environment.ExitCode = game.ExitCode;

        void End(PosixSignalContext signal)
        {
            // Keeps the signal from ending the process at once. Killing the client lets the wait
            // in Run finish, so the servers are still disposed of.
            signal.Cancel = true;
            game.Kill();
        }
    }

    private static string EmptyHome(string home)
    {
        if (Directory.Exists(home)) Directory.Delete(home, true);
        return Directory.CreateDirectory(home).FullName;
    }

    /// <summary>
    /// Port 0 lets the system choose, so the real port must be read from the started server. A
    /// failure of the second try reaches the caller.
    /// </summary>
    private static T OnFreePort<T>(int usual, Func<int, T> start)
    {
        try
        {
            return start(usual);
        }
        catch (SocketException)
        {
            return start(0);
        }
    }
}
