using Zq.Data.Zqtext;
using Zq.State.Items;
using Zq.UI.Common;

namespace Zq.Boot;

// What several windows ask.
public sealed partial class GameScreen
{
    /// <summary>How many of that item lie in the bag; what is worn doesn't count.</summary>
    private long Stock(int itemId) => Owned(itemId, withWorn: false);

    private long Owned(int itemId, bool withWorn)
    {
        long count = 0;
        foreach (var item in S.Inventory.Items.Values)
            if (item.ItemId == itemId && (withWorn || !item.Equipped)) count = Amounts.Sum(count, item.Count);
        return count;
    }

    private string NameOf(int objectId) => S.World.All.GetValueOrDefault(objectId)?.Name ?? "";

    private bool IsDead(int objectId) => S.World.All.GetValueOrDefault(objectId) is { IsDead: true };

    private string MyName() => _s?.World.Me?.Name ?? "";

    /// <summary>Known before the own character is: whoever enters the world dead may be told so first.</summary>
    private int MyId() => _s?.World.Me?.ObjectId ?? _s?.Lobby.Selected?.ObjectId ?? 0;

    /// <summary>An item as chat lines and tips call it.</summary>
    internal static string ItemLabel(InventoryItem item) => Texts.ItemTitle(Names.Item, item.ItemId, item.Enchant) + (item.Equipped ? "（装备中）" : "");
}
