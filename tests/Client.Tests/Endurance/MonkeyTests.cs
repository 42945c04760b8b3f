using Zq;
using Zq.Client.Tests.Boot;
using Zq.Engine.Basics;
using Zq.Engine.Tests.Graphics;

namespace Zq.Client.Tests.Endurance;

/// <summary>
/// A few minutes of game time. For a long run set ZQ_MONKEY to "seed minutes", ZQ_DATA to a folder of client data, and
/// ZQ_DRAW to have it all drawn.
/// </summary>
public sealed class MonkeyTests
{
    [Fact]
    public void Nothing_throws_and_nothing_holds_the_player()
    {
        var asked = (Environment.GetEnvironmentVariable("ZQ_MONKEY") ?? "1 2").Split(' ').Select(int.Parse).ToArray();
        using var screen = Environment.GetEnvironmentVariable("ZQ_DRAW") == null ? null : new Offscreen();
        using var rig = new WorldRig(data: Environment.GetEnvironmentVariable("ZQ_DATA"), pace: 0, device: screen?.Device);
        var faults = new List<string>();
        var monkey = new Monkey(rig, asked[0]) { Found = fault => Tell(fault, faults) };
        var start = DateTime.UtcNow;
        Clock.Use(() => start.AddSeconds(monkey.Seconds));
        Log.LeastOnConsole = LogLevel.Error;
        try
        {
            monkey.Play(asked[1] * 60);
        }
        finally
        {
            Clock.Use(null);
            Log.LeastOnConsole = LogLevel.Debug;
            Console.WriteLine($"MONKEY {monkey.Seconds:0} s, {monkey.Entries} entries, {monkey.BadPackets} bad packets");
        }
        Assert.True(faults.Count == 0, string.Join("\n\n", faults));
    }

    /// <summary>At once too, for who watches a long run.</summary>
    private static void Tell(string fault, List<string> faults)
    {
        Console.WriteLine("FAULT " + fault);
        faults.Add(fault);
    }
}
