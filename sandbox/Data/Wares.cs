/*
 * Turns a catalogue item into the facts a server needs: slot, price, two-handedness and a number
 * for weapons. Rules gives class, slot and base price by kind, Worth multiplies the price by
 * grade, and Make joins the two. Find answers from a table that is built in full on its first call
 * and then kept, while Of filters Items.All afresh and takes its wares from Catalog. A new item
 * kind needs a row in Rules before an item of it can be looked up.
 */
namespace Zq.Sandbox.Data;

/// <summary>What the servers need to know of an item: where it is worn and what it costs, by its kind and grade.</summary>
public static class Wares
{
    /// <summary>Each grade costs this many times as much.</summary>
    private static readonly int[] Worth = [1, 5, 20, 70, 200, 600];

    /// <summary>
    /// Negative because 0 is a real slot, that of the shirt.
    /// </summary>
    private const int NotWorn = -1;

    /// <summary>
    /// Make takes the first row whose Kinds hold the item's kind. Each kind stands in one row, so
    /// the order of rows does not matter now; a kind put in two rows would get the upper one. Price
    /// is that of grade 0, before Worth is applied.
    /// </summary>
    private static readonly (ItemClass Class, int Slot, long Price, ItemKind[] Kinds)[] Rules =
    [
        (ItemClass.Weapon, 5, 600, [ItemKind.Sword, ItemKind.Blunt, ItemKind.Wand, ItemKind.Dagger, ItemKind.Rapier]),
        (ItemClass.Weapon, 5, 800, [ItemKind.GreatSword, ItemKind.Staff, ItemKind.Bow, ItemKind.Crossbow,
            ItemKind.Spear, ItemKind.DualSwords, ItemKind.Fists, ItemKind.FishingRod]),
        (ItemClass.Armour, 6, 900, [ItemKind.Plate, ItemKind.Jacket, ItemKind.Robe]),
        (ItemClass.Armour, 11, 600, [ItemKind.PlateLegs, ItemKind.Trousers, ItemKind.Skirt]),
        (ItemClass.Armour, 1, 300, [ItemKind.Helmet, ItemKind.Cap, ItemKind.Circlet]),
        (ItemClass.Armour, 10, 250, [ItemKind.Gauntlets, ItemKind.Gloves, ItemKind.Mitts]),
        (ItemClass.Armour, 12, 250, [ItemKind.PlateBoots, ItemKind.Boots, ItemKind.Shoes]),
        (ItemClass.Armour, 7, 400, [ItemKind.Shield, ItemKind.Sigil]),
        (ItemClass.Armour, 0, 500, [ItemKind.Shirt]),
        (ItemClass.Armour, 24, 500, [ItemKind.Belt]),
        (ItemClass.Armour, 23, 700, [ItemKind.Cloak]),
        (ItemClass.Armour, 16, 4_000, [ItemKind.Bracelet]),
        (ItemClass.Armour, 17, 6_000, [ItemKind.Talisman]),
        (ItemClass.Armour, 2, 5_000, [ItemKind.HairOrnament]),
        (ItemClass.Jewel, 4, 500, [ItemKind.Necklace]),
        (ItemClass.Jewel, 8, 350, [ItemKind.Earring]),
        (ItemClass.Jewel, 13, 250, [ItemKind.Ring]),

        (ItemClass.Other, NotWorn, 2, [ItemKind.Arrow, ItemKind.Bolt]),
        (ItemClass.Other, NotWorn, 10, [ItemKind.SoulShot, ItemKind.SpiritShot, ItemKind.Bait]),
        (ItemClass.Other, NotWorn, 25, [ItemKind.Ore, ItemKind.Wood, ItemKind.Cloth, ItemKind.Leather, ItemKind.Bone, ItemKind.Herb, ItemKind.Seed]),
        (ItemClass.Other, NotWorn, 45, [ItemKind.Crop, ItemKind.Fish, ItemKind.PetFood]),
        (ItemClass.Other, NotWorn, 100, [ItemKind.Potion, ItemKind.Crystal]),
        (ItemClass.Other, NotWorn, 400, [ItemKind.Scroll, ItemKind.Blueprint, ItemKind.Gem, ItemKind.Ticket]),
        (ItemClass.Other, NotWorn, 2_000, [ItemKind.Book, ItemKind.Dye, ItemKind.ArmorScroll, ItemKind.PetGear, ItemKind.GiftBox]),
        (ItemClass.Other, NotWorn, 8_000, [ItemKind.WeaponScroll, ItemKind.LifeStone, ItemKind.ElementStone, ItemKind.PetWhistle]),
        (ItemClass.Quest, NotWorn, 0, [ItemKind.Letter, ItemKind.Keepsake, ItemKind.Key]),
    ];

    /// <summary>
    /// Money is left out because no rule names it, and Make would throw on it. Two items with one
    /// id, or a kind without a rule, make the whole build fail; Lazy keeps that exception and
    /// throws it again at each later Find.
    /// </summary>
    private static readonly Lazy<Dictionary<int, Ware>> ById =
        new(() => Items.All.Where(item => item.Kind != ItemKind.Money).ToDictionary(item => item.Id, Make));

    /// <summary>
    /// An id that is not in the table, that of money included, does not throw.
    /// </summary>
    public static Ware? Find(int id) => ById.Value.GetValueOrDefault(id);

    /// <summary>The items of some kinds up to a grade, cheapest first.</summary>
    public static IEnumerable<Ware> Of(Grade best, params ItemKind[] kinds) => Items.All
        .Where(item => kinds.Contains(item.Kind) && item.Grade <= best).Select(item => Catalog.Item(item.Id)).OrderBy(kind => kind.Price);

    private static Ware Make(Item item)
    {
        // First throws when no row holds the kind, rather than giving an item without a slot or
        // price.
        var (kind, slot, price, _) = Rules.First(rule => rule.Kinds.Contains(item.Kind));
        // These are the same eight kinds as in the second weapon row of Rules; a new two-handed
        // kind has to be added in both places.
        var twoHanded = item.Kind is ItemKind.GreatSword or ItemKind.Staff or ItemKind.Bow or ItemKind.Crossbow
            or ItemKind.Spear or ItemKind.DualSwords or ItemKind.Fists or ItemKind.FishingRod;
        // The grade is used as an index, so its values must stay within 0 to 5. A great sword of
        // grade 2 costs 800 * 20 = 16,000 and gets 10 + 14 * 2 = 38 as its last number; anything
        // that is not a weapon gets 0 there.
        return new(item.Id, item.Name, kind, slot, price * Worth[(int)item.Grade], twoHanded, item.IsWeapon ? 10 + 14 * (int)item.Grade : 0);
    }
}
