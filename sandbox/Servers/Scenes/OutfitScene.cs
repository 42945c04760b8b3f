using Zq.Net.Wire;
using Zq.Sandbox.Data;

namespace Zq.Sandbox.Servers;

/// <summary>Commands that change how the player looks: gear, race, standing.</summary>
public static class OutfitScene
{
    public static void Register(SceneTable on)
    {
        on.Command("weapon", Arm);
        on.Command("wear", Dress);
        on.Command("armor", (p, text) => Dress(p, string.Join(' ', Suit(Math.Clamp(text.Number() ?? 3, 0, 5), Math.Clamp(text.Number(1) ?? 0, 0, 2)))));
        on.Command("undress", Undress);
        on.Command("class", Become);
        on.Command("hero", Crown);
        on.Command("karma", Outlaw);
    }

    /// <summary>The item ids of a set of armour; make 0 is plate, 1 leather, 2 cloth.</summary>
    public static IEnumerable<int> Suit(int grade, int make) => Enumerable.Range(300 + grade * 30 + make * 10, 5);

    /// <summary>"//weapon 105 16" by id or name, "//weapon +16" for the one in hand.</summary>
    private static void Arm(Player p, string text)
    {
        var weapons = Items.All.Where(row => row.IsWeapon);
        var inHand = text.StartsWith('+');
        var id = inHand ? p.Me.Weapon?.Kind.Id : text.Pick(weapons, row => row.Id, row => row.Name)?.Id;
        if (id is null)
        {
            var samples = weapons.Where(row => row is { Grade: Grade.B, Add: "" });
            TalkScene.Page(p, 0, "//weapon 编号或名字 淬炼值", [.. samples.Select(row => ($"{row.Id} +10 {row.Name}", $"weapon {row.Id} 10"))], "换武器");
            return;
        }
        var weapon = inHand ? p.Me.Weapon! : p.Me.Provide(id.Value);
        weapon.Enchant = Math.Clamp(text.Number(inHand ? 0 : 1) ?? 0, 0, Item.HighestEnchant);
        if (weapon.Worn) p.Show(weapon);
        else BagScene.Wear(p, weapon, on: true);
    }

    private static void Dress(Player p, string text)
    {
        var things = text.Split(' ').Select(word => word.Pick(Items.All, row => row.Id, row => row.Name)).OfType<Data.Item>()
            .Where(row => Catalog.Item(row.Id).Slot >= 0).ToArray();
        if (things.Length == 0) p.Tell("//wear 后面写装备的编号或名字，可以写好几件。");
        foreach (var row in things) BagScene.Wear(p, p.Me.Provide(row.Id), on: true);
    }

    private static void Undress(Player p, string text)
    {
        foreach (var item in p.Me.Items) BagScene.Wear(p, item, on: false);
    }

    /// <summary>"//class 18 1 2 0 1": base class, female, hair, its colour, face.</summary>
    private static void Become(Player p, string text)
    {
        var me = p.Me;
        if (text.Number() is not { } id || Catalog.Classes.All(c => c.Id != id))
        {
            TalkScene.Page(p, 0, "变成谁？", [.. Catalog.Bodies.Select(b => (b.Name + (b.Female ? " 女" : " 男"), $"class {b.Id} {(b.Female ? 1 : 0)}"))], "换种族");
            return;
        }
        (me.ClassId, me.Female) = (id, text.Number(1) == 1);
        (me.HairStyle, me.HairColor, me.Face) = (text.Number(2) ?? 0, text.Number(3) ?? 0, text.Number(4) ?? 0);
        p.World.Show(me);
    }

    /// <summary>The player, or the player who is his target.</summary>
    private static void Crown(Player p, string text)
    {
        var who = p.World.Creatures.GetValueOrDefault(p.Me.TargetId) as Character ?? p.Me;
        who.Hero = !who.Hero;
        p.World.Show(who);
    }

    /// <summary>
    /// From blameless to flagged to outlawed and back, for the player and his companion.
    /// CE  D count, then D who, D relation, D may be attacked, D karma, D flagged
    /// </summary>
    private static void Outlaw(Player p, string text)
    {
        var (flagged, karma) = p.Me switch { { Karma: > 0 } => (false, 0), { Flagged: true } => (false, 1500), _ => (true, 0) };
        var other = p.Companion();
        (p.Me.Flagged, p.Me.Karma) = (other.Flagged, other.Karma) = (flagged, karma);
        p.World.Show(p.Me);
        p.World.Broadcast(other, Packet.Op(0xCE).D(1).D(other.ObjectId).D(0).D(flagged || karma > 0 ? 1 : 0).D(karma).D(flagged ? 1 : 0));
    }
}
