/*
 * Adds the commands that put extra creatures into the world, and drives the current crowd. One
 * timer steps whichever Crowd the last "crowd" command made, and does nothing before the first.
 * Creatures made here are marked Extra, which is how Clear finds them and why DeathScene does not
 * revive them.
 */
using System.Numerics;
using Zq.Sandbox.Data;

namespace Zq.Sandbox.Servers;

/// <summary>Creatures on command: a few to look at, or a whole crowd.</summary>
public static class CrowdScene
{
    private const int Most = 3000, Radius = 1500;

    public static void Register(SceneTable on)
    {
        Crowd? crowd = null;
        on.Every(World.StepMs, world => crowd?.Step());
        on.Command("crowd", (p, text) =>
        {
            // Takes away what "spawn" called as well, since that is Extra too; "crowd 0" therefore
            // just empties the place.
            Clear(p.World);
            crowd = new Crowd(p.World, p.Me.At, Math.Clamp(text.Number() ?? 300, 0, Most), Math.Clamp(text.Number(1) ?? Radius, 100, Radius));
            p.World.Look(p);
        });
        on.Command("spawn", Spawn);
    }

    private static void Clear(World world)
    {
        // The copy lets Remove change the collection while the loop runs.
        foreach (var extra in world.Creatures.Values.Where(c => c.Extra).ToArray()) world.Remove(extra);
    }

    /// <summary>"//spawn 2020 3": in an arc before the player.</summary>
    private static void Spawn(Player p, string text)
    {
        if (text.Pick(Npcs.All, row => row.Id, row => row.Name) is not { } row)
        {
            var monsters = Npcs.All.Where(npc => npc.Kind is NpcKind.Monster or NpcKind.Boss);
            TalkScene.Page(p, 0, "叫谁来？", [.. monsters.Select(npc => ($"{npc.Id} {npc.Name} Lv{npc.Level}", $"spawn {npc.Id}"))], "叫来怪物");
            return;
        }
        var count = Math.Clamp(text.Number(1) ?? 1, 1, 50);
        // The arc is centred on the player's heading: three stand at -0.45, 0 and 0.45, two at
        // -0.225 and 0.225.
        for (var i = 0; i < count; i++) Spawn(p, row, p.Me.Ahead(120, (i - (count - 1) / 2f) * 0.45f));
    }

    /// <summary>It looks at the player, and does not come back once it is slain.</summary>
    public static NpcCreature Spawn(Player p, Npc row, Vector2 at)
    {
        at = Ways.Reach(p.Me.At, at);
        var npc = new NpcCreature(row, (int)at.X, (int)at.Y, 0) { Extra = true };
        npc.PlaceAt(at);
        npc.FaceTo(p.Me.X, p.Me.Y);
        p.World.Add(npc);
        p.World.Look(p);
        return npc;
    }
}
