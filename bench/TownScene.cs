using System.Runtime;

namespace Zq.Bench;

/// <summary>
/// The worst daily frame of the game itself. The environment may name the size of the crowd (TOWN_SIZE), the display tier
/// (TOWN_TIER) and a folder with sample data (TOWN_DATA), which are otherwise made beside the program.
/// </summary>
internal static class TownScene
{
    private static string Tier => Environment.GetEnvironmentVariable("TOWN_TIER") ?? "中";

    public static void Run(string[] args)
    {
        var size = int.TryParse(Environment.GetEnvironmentVariable("TOWN_SIZE"), out var named) ? named : 300;
        if (Measurement.Of($"town({size},{Tier})", args) is not { } measurement) return;
        using var game = new TownGame(measurement.Width, measurement.Height, Tier);
        game.Until("the crowd", game.Call(size, radius: 1500));
        measurement.Take(game.Stage.Window, game.Stage.Device, _ => game.Draw());
    }

    /// <summary>Forty players never seen before and eighty creatures appear right round the player: the longest frames of four seconds.</summary>
    public static void Strangers(string[] args)
    {
        if (Measurement.Of("strangers", args) is not { } measurement) return;
        using var game = new TownGame(measurement.Width, measurement.Height, Tier);
        for (var i = 0; i < 120; i++) game.Frame();

        var frames = new List<(double All, double Compiling)>();
        var haveCome = game.Call(120, radius: 400);
        game.Until("the strangers", () => haveCome() && frames.Count >= 240, () =>
        {
            var (start, compiled) = (ThreadClock.Ms, JitInfo.GetCompilationTime(currentThread: true));
            game.Frame();
            frames.Add((ThreadClock.Ms - start, (JitInfo.GetCompilationTime(currentThread: true) - compiled).TotalMilliseconds));
        });

        // A build for players is compiled ahead.
        var work = frames.Select(frame => frame.All - frame.Compiling).Order().ToArray();
        Console.WriteLine($"strangers {measurement.Width}x{measurement.Height}  main thread without compiling: median {work[work.Length / 2]:0.00} ms  "
            + $"worst {work[^1]:0.0} ms  {work.Count(ms => ms > 16)} of {work.Length} frames over 16 ms  "
            + $"(worst with it {frames.Max(frame => frame.All):0.0} ms)");
    }
}
