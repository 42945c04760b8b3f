using System.Numerics;
using Zq.Net.Wire;

namespace Zq.Sandbox.Servers;

/// <summary>The server takes the player's eyes and ears: cameras, quakes, sounds, the cut-scene, watching from elsewhere.</summary>
public static class StageScene
{
    private const int Mayor = 1001, FirstFilm = 1, InSight = 1000;
    private const string Chime = "SkillSound.song";

    public static void Register(SceneTable on)
    {
        on.Command("camera", Orbit);
        on.Command("quake", (p, text) => p.World.Broadcast(p.Me, Packet.Op(0xD3).At(p.Me).D(text.Number() ?? 20).D(text.Number(1) ?? 4)));
        on.Command("sound", (p, text) => p.Send(Packet.Op(0x9E).D(0).S(text == "" ? Chime : text).D(1).D(p.Me.ObjectId).At(p.Me).D(0)));
        on.Command("movie", (p, text) => p.Send(Packet.ServerEx(0x0099).D(text.Number() ?? FirstFilm)));
        on.Packet("D0:005B", (p, r) => p.Tell($"第 {r.ReadD()} 段过场放完了。"));
        on.Offer(Mayor, "讲讲这座岛吧", "movie");

        var away = new Dictionary<Character, Vector2>();
        on.Command("observe", (p, text) => Observe(p, away));
        on.Offer(Mayor, "让我看看灯塔那边", "observe");
        on.Packet("C1", (p, r) => Return(p, away));
        on.Leaving(p => { if (away.Remove(p.Me, out var home)) p.Me.PlaceAt(home); });
    }

    /// <summary>
    /// D6  round the target, or the player: D whom, D distance, D yaw, D pitch, D ms to glide in, D ms to move, D turn, D rise, D black bars;
    /// D7  gives the camera back early
    /// </summary>
    private static void Orbit(Player p, string text)
    {
        var whom = p.World.Creatures.GetValueOrDefault(p.Me.TargetId) is { } target && Vector2.Distance(target.At, p.Me.At) < InSight ? target : p.Me;
        p.Send(text == "off" ? Packet.Op(0xD7) : Packet.Op(0xD6).D(whom.ObjectId).D(130).D(-40).D(5).D(1500).D(7000).D(200).D(20).D(1));
    }

    /// <summary>Takes the player to a place and turns him to a sight. The camera does not turn with him, so it is borrowed for a while.</summary>
    /// <param name="rise">Degrees by which the camera stands above him; below, for a sight in the air.</param>
    public static void Present(Player p, Vector2 from, Vector2 sight, int rise = 8)
    {
        p.Me.Heading = Ways.Heading(sight.X - from.X, sight.Y - from.Y);
        WalkScene.Teleport(p.World, p.Me, from);
        p.Send(Packet.Op(0xD6).D(p.Me.ObjectId).D(160).D(170).D(rise).D(1500).D(7000).D(20).D(0).D(0));
    }

    /// <summary>EB  D x, D y, D z of the place that he sees; he is taken there, so that he is told what happens there</summary>
    private static void Observe(Player p, Dictionary<Character, Vector2> away)
    {
        if (!WalkScene.SetOut(p)) return;
        away.TryAdd(p.Me, p.Me.At);
        WalkScene.GoTo(p, "灯塔");
        p.Send(Packet.Op(0xEB).At(p.Me));
    }

    /// <summary>EC  D x, D y, D z of where he is again</summary>
    private static void Return(Player p, Dictionary<Character, Vector2> away)
    {
        if (away.Remove(p.Me, out var home)) WalkScene.Teleport(p.World, p.Me, home);
        p.Send(Packet.Op(0xEC).At(p.Me));
    }
}
