using Zq.Engine;
using Zq.State.Items;
using Zq.UI.Common;

namespace Zq.UI.Windows;

public enum ItemOp { Destroy, Drop, Crystallize }

/// <summary>The ways to part with an item: a drawer under the inventory, and the question that comes before each of them.</summary>
public sealed class ItemOpsWnd
{
    private const string CountBox = "背包操作.数量";

    public Rect AskRect;
    public Func<int, string> ItemName = _ => "";
    public Func<bool> CanCrystallize = () => false;

    /// <summary>What to do, the object id, how many.</summary>
    public Action<ItemOp, int, long>? OnDo;

    /// <summary>The object id of the item in question; 0 for none.</summary>
    private int _ask;

    private ItemOp _kind;
    private string _count = "";

    /// <param name="inventory">The inventory window, in pixels.</param>
    public void Draw(Rect inventory, InventoryItem? item)
    {
        if (item == null || item.Equipped || inventory.W <= 0) return;

        var crystallize = item.IsGear && CanCrystallize();
        var above = ZqGui.Units(inventory);
        float width = crystallize ? 208 : 140;
        var r = ZqGui.OnScreen(new Rect(above.Right - 10 - width, above.Bottom - 2, width, 32));
        ZqGui.Cover(r);
        ZqGui.Nine(r, "Windows.Windows_DF_Drawer_Bg", 6);
        if (ZqGui.Button(r.At(6, 4, 60, 24), "摧毁")) Ask(item, ItemOp.Destroy);
        if (ZqGui.Button(r.At(70, 4, 60, 24), "丢下")) Ask(item, ItemOp.Drop);
        if (crystallize && ZqGui.Button(r.At(134, 4, 60, 24), "结晶化")) Ask(item, ItemOp.Crystallize);
    }

    public void Ask(InventoryItem item, ItemOp kind)
    {
        (_ask, _kind) = (item.ObjectId, kind);
        TakeAll(item);
    }

    /// <summary>The next digit typed replaces the count.</summary>
    private void TakeAll(InventoryItem item)
    {
        _count = Texts.Of($"{item.Count}");
        TextBox.Focus(CountBox);
    }

    /// <summary>Asks only for an item that is there and not worn.</summary>
    public void AskFor(InventoryItem? item, ItemOp kind)
    {
        if (item is { Equipped: false }) Ask(item, kind);
    }

    private void Cancel()
    {
        _ask = 0;
        TextBox.Release(CountBox);
    }

    /// <summary>The question ends when the item leaves the bag or is put on.</summary>
    public void DrawAsk(InventoryState bag)
    {
        AskRect = default;
        if (_ask == 0) return;
        if (bag.Items.GetValueOrDefault(_ask) is not { Equipped: false } item)
        {
            Cancel();
            return;
        }

        var r = new Rect((ZqGui.ScreenW - 319) / 2, ZqGui.ScreenH * 0.32f, 319, 143);
        AskRect = ZqGui.Scr(r);
        using var _ = ZqGui.Layer(this, r);
        ZqGui.Box(r, 20);
        Kit.Group(r.At(10, 10, 299, 92));
        ZqGui.Tex(r.At(17, 17, 32, 32), "Icon.Icon_DF_Exclamation");
        var (stack, waits) = (item.Count > 1, bag.Parting.Waits(item.ObjectId));
        ZqGui.Paragraph(r.At(55, 14, 248, stack ? 44 : 70), Question(item));
        if (stack)
        {
            ZqGui.Label(r.At(70, 74, 40, 14), "数量");
            _count = TextBox.Draw(r.At(106, 72, 120, 17), CountBox, _count, 12, numeric: true);
            if (ZqGui.Button(r.At(230, 70, 40, 20), "全部")) TakeAll(item);
        }
        using (ZqGui.Off(waits))
            if (ZqGui.Button(r.At(75, 106, 82, 27), "确定")) Confirm(item);
        if (ZqGui.Button(r.At(161, 106, 82, 27), "取消")) Cancel();
    }

    private string Question(InventoryItem item)
    {
        var (verb, warning) = _kind switch
        {
            ItemOp.Destroy => ("摧毁", "\n摧毁后不能恢复。"),
            ItemOp.Drop => ("丢在地上", ""),
            _ => ("结晶化", ""),
        };
        return Texts.Of($"确定要{verb}「{Texts.ItemTitle(ItemName, item.ItemId, item.Enchant)}」吗？{warning}");
    }

    private void Confirm(InventoryItem item)
    {
        var count = item.Count > 1 ? Math.Min(Texts.Number(_count), item.Count) : item.Count;
        if (item.Count > 1 && count <= 0) return;
        OnDo?.Invoke(_kind, item.ObjectId, count);
        Cancel();
    }
}
