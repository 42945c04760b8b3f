using Zq.Net.Wire;

namespace Zq.Sandbox.Servers;

/// <summary>The time of day, which is the same for all, and the red sky.</summary>
public sealed class SkyScene
{
    private const int Day = 24 * 60, DaysPerDay = 6, Sunrise = 6 * 60, Sunset = 20 * 60;

    private int _minute = 10 * 60;

    private bool IsNight => _minute is < Sunrise or >= Sunset;

    public static void Register(SceneTable on)
    {
        var scene = new SkyScene();
        on.Entering(p => p.Send(scene.Clock()));
        on.Every(60_000 / DaysPerDay, world => scene.Turn(world, scene._minute + 1));
        on.Command("time", scene.Time);
        foreach (var (name, minute) in new[] { ("day", 10 * 60), ("dusk", 18 * 60 + 15), ("night", 23 * 60) })
            on.Command(name, (p, text) => scene.Set(p.World, minute));
        on.Command("redsky", (p, text) => p.Send(Packet.ServerEx(0x0041).D(text.Number() ?? 15)));
    }

    /// <summary>F2  D minute of the day, D days in a real one</summary>
    private PacketWriter Clock() => Packet.Op(0xF2).D(_minute).D(DaysPerDay);

    /// <summary>"//time 18 30" sets it; without numbers it is told.</summary>
    private void Time(Player p, string text)
    {
        text = text.Replace(':', ' ');
        if (text.Number() is { } hour) Set(p.World, Math.Clamp(hour, 0, 24) * 60 + Math.Clamp(text.Number(1) ?? 0, 0, 59));
        p.Tell(Message.Time, _minute / 60, _minute % 60);
    }

    private void Set(World world, int minute)
    {
        Turn(world, minute);
        world.Announce(Clock());
    }

    /// <summary>12  the sun rises; 13  it sets</summary>
    private void Turn(World world, int minute)
    {
        var wasNight = IsNight;
        _minute = minute % Day;
        if (IsNight == wasNight) return;
        world.Announce(IsNight ? Packet.Op(0x13) : Packet.Op(0x12));
        foreach (var p in world.Players) p.Tell(IsNight ? Message.Night : Message.Day);
    }
}
