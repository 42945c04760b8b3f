using Zq.Net.Wire;
using Zq.Sandbox.Data;

namespace Zq.Sandbox.Servers;

/// <summary>Shots are loaded into the weapon, by hand or by themselves, and double its next blow or spell.</summary>
public static class ShotScene
{
    public static void Register(SceneTable on)
    {
        on.Packet("D0:000D", (p, r) => Switch(p, r.ReadD(), r.ReadD() != 0));
        on.Use(ItemKind.SoulShot, Load);
        on.Use(ItemKind.SpiritShot, Load);
        on.Leaving(p => p.Me.AutoShots.Clear());
    }

    /// <summary>FE:000C  D item id, D on</summary>
    private static void Switch(Player p, int itemId, bool on)
    {
        if (Catalog.FindItem(itemId) is not { Row.Kind: ItemKind.SoulShot or ItemKind.SpiritShot } shot) return;
        if (on) p.Me.AutoShots.Add(itemId);
        else p.Me.AutoShots.Remove(itemId);
        p.Send(Packet.ServerEx(0x000C).D(itemId).D(on ? 1 : 0));
        p.Tell(on ? Message.AutoOn : Message.AutoOff, shot);
    }

    /// <summary>Whether the weapon held a shot of the kind, or got one just now; it is gone afterwards.</summary>
    public static bool Spend(Player p, ItemKind kind)
    {
        var me = p.Me;
        if (me.Items.Find(item => me.AutoShots.Contains(item.Kind.Id) && item.Kind.Row.Kind == kind) is { } shots) Load(p, shots);
        return me.Loaded.Remove(kind);
    }

    private static void Load(Player p, Item shots)
    {
        var kind = shots.Kind.Row.Kind;
        if (!p.Me.Loaded.Add(kind)) return;
        p.Me.UseUp(shots);
        CastScene.Flash(p.World, p.Me, SkillOf(shots.Kind.Id));
        if (!p.Me.AutoShots.Contains(shots.Kind.Id)) p.Tell(kind == ItemKind.SoulShot ? Message.SoulShot : Message.SpiritShot);
        else if (p.Me.CountOf(shots.Kind.Id) == 0) Switch(p, shots.Kind.Id, on: false);
    }

    private static int SkillOf(int shot) => shot switch
    {
        1835 => 2039,
        >= 1463 and <= 1467 => 2150 + shot - 1463,
        2509 or 5790 => 2047,
        >= 2510 and <= 2514 => 2155 + shot - 2510,
        3947 => 2061,
        >= 3948 and <= 3952 => 2160 + shot - 3948,
        6646 or 20333 => 2008,
        6647 or 20334 => 2009,
        _ => 2033,
    };
}
