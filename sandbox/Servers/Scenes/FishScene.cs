using System.Numerics;
using Zq.Net.Wire;
using Zq.Sandbox.Data;
using Zq.Sandbox.World;

namespace Zq.Sandbox.Servers;

/// <summary>
/// Fishing wherever there is water: the line goes out, a fish bites, and the player pumps while it rests and reels in while it
/// struggles. An angler of the town stands on the sand north of the pier all day.
/// </summary>
public sealed class FishScene
{
    private const int Cast = 1312, Pump = 1313, Reel = 1314, Rod = 240;
    private const int BiteMs = 3000, Strength = 100, Seconds = 30;
    private const string Angler = "渔夫阿远";
    private static readonly int[] Catches = [975, 976, 977, 978, 979];

    private sealed class Fish(Vector2 stand)
    {
        /// <summary>Where the angler has to stay.</summary>
        public readonly Vector2 Stand = stand;
        public int Hp = Strength, Left = Seconds, Good;
        public bool Struggles;
    }

    /// <summary>By the angler's object id; nothing before the fish bites.</summary>
    private readonly Dictionary<int, Fish?> _lines = [];

    public static void Register(SceneTable on)
    {
        var scene = new FishScene();
        on.Skill(Cast, scene.Throw);
        on.Skill(Pump, p => scene.Pull(p, struggles: false));
        on.Skill(Reel, p => scene.Pull(p, struggles: true));
        on.Command("fish", scene.GoFishing);
        on.Offer(1032, "陪我钓一竿吧", "fish");
        on.Entering(scene.ShowAngler);
        on.Leaving(p => scene._lines.Remove(p.Me.ObjectId));
    }

    private void ShowAngler(Player p)
    {
        if (p.World.FindCharacter(Angler) is not { } angler || WaterNear(angler) is not { } water) return;
        p.Send(Facing(angler, water));
        p.Send(Line(angler, water));
        p.Send(Packet.ServerEx(0x0027).D(angler.ObjectId).D(Seconds).D(Strength).C(0).C(0).C(0));
    }

    /// <summary>61  D object id, D heading, D 0: turns him to the float</summary>
    private static PacketWriter Facing(Character who, (int X, int Y) at)
    {
        who.FaceTo(at.X, at.Y);
        return Packet.Op(0x61).D(who.ObjectId).D(who.Heading).D(0);
    }

    /// <summary>FE:001E  D object id, D fish type, D x, D y, D z, C night, C 0</summary>
    private static PacketWriter Line(Character who, (int X, int Y) at) =>
        Packet.ServerEx(0x001E).D(who.ObjectId).D(1).D(at.X).D(at.Y).D((int)Geography.SeaLevel).C(0).C(0);

    private static (int X, int Y)? WaterNear(Character who)
    {
        for (var distance = 120; distance <= 280; distance += 40)
            for (var turn = 0; turn < 16; turn++)
            {
                var angle = who.Heading / 65536.0 * Math.Tau + turn * Math.Tau / 16;
                var (x, y) = ((int)(who.X + Math.Cos(angle) * distance), (int)(who.Y + Math.Sin(angle) * distance));
                if (Servers.World.GroundAt(x, y) < Geography.SeaLevel - 5) return (x, y);
            }
        return null;
    }

    /// <summary>Away from the water, it begins with the way to the angler; without a rod, with one from him.</summary>
    private void GoFishing(Player p, string text)
    {
        if (WaterNear(p.Me) is null && p.World.FindCharacter(Angler) is { } angler) WalkScene.Teleport(p.World, p.Me, angler.At + new Vector2(0, 40));
        if (p.Me.Weapon is not { } held || Items.Get(held.Kind.Id).Kind != ItemKind.FishingRod) BagScene.Wear(p, p.Me.Provide(Rod), on: true);
        Throw(p);
    }

    private void Throw(Player p)
    {
        var me = p.Me;
        if (_lines.ContainsKey(me.ObjectId)) return;
        if (WaterNear(me) is not { } water)
        {
            p.Tell("这里不能钓鱼。去海边或码头试试。");
            return;
        }
        if (me.Mount != 0) p.World.Scenes.Run(p, "ride");     // gets down
        p.World.Halt(me);
        p.World.Broadcast(me, Facing(me, water));
        _lines[me.ObjectId] = null;
        var stand = me.At;
        p.World.Broadcast(me, Line(me, water));
        p.World.After(BiteMs, () => Bite(p, me, stand));
    }

    /// <summary>FE:0027  D object id, D seconds, D strength, C struggles, C lure, C feints</summary>
    private void Bite(Player p, Character me, Vector2 stand)
    {
        if (!_lines.ContainsKey(me.ObjectId)) return;
        var fish = _lines[me.ObjectId] = new Fish(stand);
        p.World.Broadcast(me, Packet.ServerEx(0x0027).D(me.ObjectId).D(fish.Left).D(fish.Hp).C(0).C(0).C(0));
        p.World.After(1000, () => Second(p, me, fish));
    }

    /// <summary>The fish recovers, changes its mind now and then, and is gone when the time is up or the angler leaves.</summary>
    private void Second(Player p, Character me, Fish fish)
    {
        if (_lines.GetValueOrDefault(me.ObjectId) != fish) return;
        fish.Hp = Math.Min(Strength, fish.Hp + 2);
        if (--fish.Left % 5 == 0) (fish.Struggles, fish.Good) = (!fish.Struggles, 0);
        if (me.At != fish.Stand && p.World.Terse) _lines.Remove(me.ObjectId);
        else if (fish.Left == 0 || me.At != fish.Stand) End(p, me, caught: false);
        else
        {
            Tell(p, me, fish);
            p.World.After(1000, () => Second(p, me, fish));
        }
    }

    private void Pull(Player p, bool struggles)
    {
        if (_lines.GetValueOrDefault(p.Me.ObjectId) is not { } fish) return;
        fish.Good = fish.Struggles == struggles ? 1 : 2;
        fish.Hp = Math.Min(Strength, fish.Hp + (fish.Good == 1 ? -25 : 10));
        if (fish.Hp <= 0) End(p, p.Me, caught: true);
        else Tell(p, p.Me, fish);
    }

    /// <summary>FE:0028  D object id, D seconds, D strength, C struggles, C verdict, C 0, D penalty, C purple bar</summary>
    private static void Tell(Player p, Character me, Fish fish) => p.World.Broadcast(me, Packet.ServerEx(0x0028)
        .D(me.ObjectId).D(fish.Left).D(fish.Hp).C(fish.Struggles ? 1 : 0).C(fish.Good).C(0).D(0).C(0));

    /// <summary>FE:001F  D object id, C caught</summary>
    private void End(Player p, Character me, bool caught)
    {
        _lines.Remove(me.ObjectId);
        p.World.Broadcast(me, Packet.ServerEx(0x001F).D(me.ObjectId).C(caught ? 1 : 0));
        if (caught) p.Receive(Catches[p.World.Random.Next(Catches.Length)], 1);
    }
}
