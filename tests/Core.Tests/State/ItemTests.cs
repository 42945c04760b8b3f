/*
 * Checks how packets shape the bag, the enchant window, items on the ground, dyes and element
 * stones. The bag is filled by whole lists, by single changes and by a separate quest list, and
 * the tests mix these in different orders because the result depends on which of them named an
 * item. The enchant test also calls the client's own requests and looks at what was sent. Item
 * builds the records that the bag packets share.
 */
using Zq.Core.Tests.Packets;
using Zq.State.Attribute;
using Zq.State.Items;

namespace Zq.Core.Tests.State;

public class ItemTests
{
    private readonly TestSession _t = new();

    /// <summary>An item record: "#id×count" with its enchant level, worn or not.</summary>
    private static string Item(int objectId, int itemId, long count, int enchant = 0, int worn = 0) =>
        $"D={objectId} D={itemId} D Q={count} H=0 H H={worn} D H={enchant} H D D D H=-2 H=7 H=1 H=2 H=3 H=4 H=5 H=6 B6";

    /// <summary>
    /// Adena adds up all stacks of item 57: 100 and 20 give 120.
    /// </summary>
    [Fact]
    public void TheBagFollowsItsChanges()
    {
        _t.Receive($"11 H=0 H=3 {Item(1, 57, 100)} {Item(2, 57, 20)} {Item(3, 10, 1, 4, 1)}");
        Assert.Equal(120, _t.State.Inventory.Adena);
        var sword = _t.State.Inventory.FindByItemId(10)!;
        Assert.Equal(("#10×1 +4（穿着）", -2, 6), ($"{sword}", sword.AttackElement, sword.ElementDefense[5]));

        // The H before each record is the kind of change: 1 adds, 2 changes, 3 removes. Removing
        // the unknown 9 does nothing, and an enchant level of -1 isn't shown in the text.
        _t.Receive($"21 H=4 H=3 {Item(1, 57, 0)} H=3 {Item(9, 57, 0)} H=2 {Item(3, 10, 1, -1)} H=1 {Item(4, 11, 2)}");
        Assert.Equal(["#10×1", "#11×2", "#57×20"], _t.State.Inventory.Items.Values.Select(i => $"{i}").Order());
    }

    [Fact]
    public void WhatIsUsedUpGoesThoughNoPacketRemovesIt()
    {
        var bag = _t.State.Inventory;
        // The last packet is a change, not a removal, but its count of 0 takes item 2 out. The
        // shots are still there, so their automatic use stays on.
        _t.Receive($"11 H=0 H=2 {Item(1, 1835, 5)} {Item(2, 600, 3)}", "FE:000C D=1835 D=1", $"21 H=1 H=2 {Item(2, 600, 0)}");
        Assert.Equal((1, 1), (bag.Items.Count, bag.AutoShots.Count));
        // Once the last shot is gone the automatic use ends, and a new stack of the same item
        // doesn't bring it back.
        _t.Receive($"21 H=1 H=3 {Item(1, 1835, 0)}", $"21 H=1 H=1 {Item(3, 1835, 500)}");
        Assert.Empty(bag.AutoShots);
    }

    /// <summary>Some servers list them in the bag, some apart, and some in both.</summary>
    [Fact]
    public void TheBagHoldsTheQuestItems()
    {
        // H=3 in place of H=0 makes the record a quest item. The replaced text must match the
        // record in Item letter for letter, or the horn turns into a plain item unnoticed.
        var (bag, horn) = (_t.State.Inventory, Item(7, 990, 4).Replace("H=0 H H=0", "H=3 H H=0"));
        Assert.Single(_t.Receive($"21 H=1 H=1 {horn}", "FE:00C6 H=0").State.Inventory.Items);
        // The horn now comes from the quest list, so a bag list without it leaves it in place. It
        // is counted in Items but not in PlacesTaken.
        _t.Receive($"FE:00C6 H=1 {horn}", $"11 H=0 H=1 {Item(1, 57, 9)}");
        Assert.Equal((2, 4, 1), (bag.Items.Count, bag.Items[7].Count, bag.PlacesTaken));
        // An empty quest list removes what the quest list brought, whereas above it spared the
        // horn that only the bag had told of.
        Assert.Single(_t.Receive("FE:00C6 H=0").State.Inventory.Items);

        _t.Receive($"11 H=0 H=2 {Item(1, 57, 9)} {horn}", "FE:00C6 H=0");
        Assert.Equal(2, bag.Items.Count);
        _t.Receive($"11 H=0 H=1 {Item(1, 57, 9)}");
        Assert.Single(bag.Items);

        // Told by both, the horn goes with the empty quest list.
        _t.Receive($"11 H=0 H=2 {Item(1, 57, 9)} {horn}", $"FE:00C6 H=1 {horn}", "FE:00C6 H=0");
        Assert.Single(bag.Items);
    }

    [Fact]
    public void AScrollGoesFromItemToItemUntilItEnds()
    {
        var window = _t.State.EnchantItem;
        // No scroll is in use yet, so neither request may send anything.
        EnchantItemRequests.PutTarget(_t.State, 5);
        EnchantItemRequests.Cancel(_t.State);
        Assert.Empty(_t.Sent);

        // The first Enchant has no target and does nothing. After the target is confirmed the
        // support and one Enchant go out; the second Enchant and the new target are held back
        // until the result comes. The packet for target 5 isn't in Sent any more, as the next
        // Receive cleared it.
        _t.Receive("7C D=955");
        EnchantItemRequests.Enchant(_t.State);
        EnchantItemRequests.PutTarget(_t.State, 5);
        _t.Receive("FE:0081 D=5");
        EnchantItemRequests.PutSupport(_t.State, 6);
        EnchantItemRequests.Enchant(_t.State);
        EnchantItemRequests.Enchant(_t.State);
        EnchantItemRequests.PutTarget(_t.State, 7);
        Assert.Equal(["D04D000600000005000000", "5F05000000"], _t.Sent);

        // The packet ends before the crystal count, which is then 0. The window stays open for the
        // next item, with its target cleared.
        _t.Receive("87 D=1 D=1458");
        Assert.Equal((true, false, 0, 1, 1458, 0L), (window.Open, window.Waiting, window.TargetObj, window.LastResult, window.Crystal, window.CrystalCount));
        // Result 2 closes the window but isn't stored, so LastResult keeps the 1.
        _t.Receive("87 D=2 D=0");
        Assert.Equal((false, 0, 1), (window.Open, window.ScrollItemId, window.LastResult));

        _t.Receive("7C D=955", "FE:0081 D=0");
        Assert.False(window.Open);
    }

    [Fact]
    public void ItemsOnTheGroundComeAndGoOnce()
    {
        // Both packets tell of object 5, and the later one replaces the earlier: count 8, not 9.
        _t.Receive("05 D=5 D=57 D D D D=1 Q=9", "16 D=3 D=5 D=57 D=10 D=20 D=30 D=1 Q=8");
        var item = Assert.Single(_t.State.Ground.All).Value;
        Assert.Equal((3, 57, 30, true, 8L), (item.DropperId, item.ItemId, item.Z, item.Stackable, item.Count));
        // The pickup already removes the item, so the deletion that follows finds nothing and
        // raises no second event.
        Assert.Equal(["Ground.Removed"], _t.Receive("17 D=1 D=5").Raised);
        Assert.Empty(_t.Receive("08 D=5").Raised);
    }

    [Fact]
    public void DyeListsEndWithThePacket()
    {
        var henna = _t.State.Henna;
        // The 20 bytes at the end are fewer than the 28 of a dye record, so they make no second
        // dye.
        _t.Receive("EE Q=900 D=2 D D=7 D=70 Q=10 Q=500 D=1 B20");
        Assert.Equal([new(7, 70, 10, 500, true)], henna.List);
        // The bonus values are signed bytes: 255 is read as -1, and 254 below as -2.
        _t.Receive("E4 D=7 D=70 Q=10 Q=500 D=1 Q=900 6*{D=300 C=255}");
        Assert.Equal((300, -1, false), (henna.Detail!.Before[5], henna.Detail.After[5], henna.Detail.Remove));
        _t.Receive("E7 D=7 D=70 Q=10 Q=500 D=1 Q=900 6*{C=40 C=43}");
        Assert.Equal((40, 43, true), (henna.Detail!.Before[5], henna.Detail.After[5], henna.Detail.Remove));

        // Three dyes are declared; one is written out, 7*{D} makes the second, and the third is
        // missing. Opening the list also drops the detail shown before.
        _t.Receive("E6 Q D D=3 D=7 D=70 D=10 D D=500 D D=0 7*{D}", "E5 C=254 5*{C} D D=3 D=7 D D=8 D");
        Assert.Equal((true, true, null, 2), (henna.Open, henna.RemoveMode, henna.Detail, henna.List.Count));
        Assert.Equal(new(7, 70, 10, 500, false), henna.List[0]);
        Assert.Equal(-2, henna.Bonus[0]);
        Assert.Equal([7, 8], henna.Worn);
    }

    [Fact]
    public void AStoneHasTheLastElementThatIsFlagged()
    {
        // The six D after the item id are flags, one per element. Those at index 1 and 4 are set,
        // and the higher one wins; with no flag set the element is -1.
        _t.Receive("FE:0062 D=9546 D=0 D=1 D=0 D=0 D=1 D=0 D=300");
        Assert.Equal(("圣", 300, true), (AttributeState.Names[_t.State.Attribute.Element], _t.State.Attribute.MaxLevel, _t.State.Attribute.EnchantOpen));
        _t.Receive("FE:0061 D=5", "FE:0062 D=1 6*{D=0} D");
        Assert.Equal((-1, -1), (_t.State.Attribute.Element, _t.State.Attribute.LastAdded));
    }
}
