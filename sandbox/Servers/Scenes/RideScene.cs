using Zq.Net.Wire;
using Zq.Sandbox.Data;

namespace Zq.Sandbox.Servers;

/// <summary>Mounts from the stable. One of the town's own players always rides.</summary>
public static class RideScene
{
    private const int Ride = 34;
    private const string Rider = "星落";

    public static void Register(SceneTable on)
    {
        on.Action(Ride, p => UpOrDown(p, p.Me.Level < 20 ? "云角鹿" : "风鬃马"));
        on.Command("ride", (p, text) => UpOrDown(p, text));
        foreach (var mount in Mounts) on.Offer(1017, $"我想骑{mount.Name}", $"ride {mount.Name}");
        on.Entering(Show);
        on.Leaving(p => p.Me.Mount = 0);
    }

    private static IEnumerable<Npc> Mounts => Npcs.All.Where(npc => npc.Kind == NpcKind.Mount);

    private static void Show(Player p)
    {
        if (p.World.FindCharacter(Rider) is { } rider) rider.Mount = Mounts.First().Id;
        foreach (var c in p.World.Creatures.Values.OfType<Character>().Where(c => c.Mount != 0)) p.Send(Mounted(c, c.Mount));
    }

    private static void UpOrDown(Player p, string name)
    {
        var me = p.Me;
        var before = me.Mount;
        me.Mount = before != 0 ? 0 : (Mounts.FirstOrDefault(m => m.Name == name || $"{m.Id}" == name) ?? Mounts.First()).Id;
        p.World.Announce(Mounted(me, before + me.Mount)); // one of the two is 0
        p.World.Show(me);
    }

    /// <summary>8C  D object id, D mounted, D kind, D template id, D x, D y, D z</summary>
    private static PacketWriter Mounted(Character c, int mount) =>
        Packet.Op(0x8C).D(c.ObjectId).D(c.Mount != 0 ? 1 : 0).D(1).D(mount).D((int)c.X).D((int)c.Y).D(c.Z);
}
