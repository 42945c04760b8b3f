/*
 * Draws two independent dialogs from AttributeState and the bag: Draw adds an element to an item,
 * DrawRemove takes one off. Each shows only while its open flag is set and there is a bag;
 * otherwise it drops its selection. The class never writes to the state: choices and closing go
 * out through the callbacks, and a dialog stays until its flag is cleared elsewhere. Both pick
 * their item through Grid, and Power tells how strong an element is on an item.
 */
using System.Text;
using Zq.Engine;
using Zq.State.Attribute;
using Zq.State.Items;
using Zq.UI.Common;

namespace Zq.UI.Windows;

/// <summary>Two dialogs that the server opens: one gives an item the element of a stone, the other takes an element off for a fee.</summary>
public sealed class AttributeWnd
{
    private const double ResultSeconds = 6;
    /// <summary>
    /// WeaponFull and ArmorFull are the powers at which the gauge in ElementRow is full: a power of
    /// 90 fills half of it for armor, but a fifth for a weapon.
    /// </summary>
    private const int ElementRows = 3, WeaponFull = 450, ArmorFull = 180;

    private static readonly WindowFrame EnchantFrame = new("属性强化", "属性强化", 254, 359, Spots.Middle) { Layout = "AttributeEnchantWnd" };
    private static readonly WindowFrame RemoveFrame = new("属性去除", "属性去除", 254, 378, Spots.Middle) { Layout = "AttributeRemoveWnd" };

    /// <summary>
    /// One color for each element from 0 to 5, in the order of AttributeState.Names. Check a number
    /// with IsElement before using it as an index here.
    /// </summary>
    private static readonly Color[] ElemCol =
        [new(1, 0.4f, 0.3f), new(0.4f, 0.6f, 1), new(0.5f, 0.95f, 0.6f), new(0.85f, 0.7f, 0.4f), new(1, 1, 0.8f), new(0.75f, 0.5f, 1)];

    public Rect ScreenRect, RemoveRect;
    public Func<int, string> ItemName = _ => "";

    /// <summary>With the object id.</summary>
    public Action<int>? OnEnchant;

    /// <summary>Object id, element.</summary>
    public Action<int, int>? OnRemove;

    public Action? OnCancelEnchant, OnCloseRemove;

    private readonly BagList _gear = new((item, _) => TakesElement(item), BagList.WornFirst);
    private readonly List<InventoryItem> _removable = [];
    /// <summary>
    /// _sel and _removeSel are object ids, with 0 for none. _removeElement uses -1 for none,
    /// because 0 is an element.
    /// </summary>
    private int _sel, _row, _removeSel, _removeRow, _removeElement = -1;
    private (InventoryItem? Item, string Text) _tip;

    public static bool TakesElement(InventoryItem item) => item.Type2 is InventoryItem.Weapon or InventoryItem.Armor;

    public void Draw(AttributeState? state, InventoryState? inv)
    {
        // Cleared first, so that a closed dialog leaves no area behind; the frame fills it in
        // again when it draws.
        ScreenRect = default;
        if (state is not { EnchantOpen: true } || inv == null)
        {
            // Forgotten while closed, so the next opening starts without an item and a press on
            // the button cannot send an old one.
            _sel = 0;
            return;
        }
        using var w = EnchantFrame.Draw(true, ref ScreenRect);
        if (w.Closed)
        {
            OnCancelEnchant?.Invoke();
            return;
        }

        ZqGui.Label(w.El("txtScrollNameStr", 12, 35, 230, 16), "使用的属性道具");
        Stone(w.El("txtScrollNameBg", 6, 51, 240, 26), state);
        ZqGui.Label(w.El("txtItemSelectStr", 12, 83, 230, 16), "选择要加属性的装备");
        Grid(w.El("ItemWnd", 11, 104, 232, 216), _gear.Of(inv), ref _row, ref _sel, "背包里没有武器、防具");
        // A negative LastAdded means there is no gain to report.
        if (state.LastAdded >= 0 && Texts.Recent(state.ResultAt, ResultSeconds)) ZqGui.Label(w.At(12, 308, 230, 14), $"属性加了 {state.LastAdded}", ZqGui.TextGold);

        // The button stands in an Off scope while state.Enchanting waits, and a press counts only
        // when an item is selected.
        using (ZqGui.About(state.StoneItemId))
        using (ZqGui.Off(state.Enchanting.Waits()))
            if (ZqGui.Button(w.El("btnOK", 44, 326, 84, 27), "确定") && _sel != 0) OnEnchant?.Invoke(_sel);
        if (!ZqGui.Button(w.El("btnCancel", 127, 326, 84, 27), "取消")) return;
        _sel = 0;
        OnCancelEnchant?.Invoke();
    }

    private void Stone(Rect panel, AttributeState state)
    {
        ZqGui.Panel(panel);
        var line = panel.At(6, 5, panel.W - 12, 16);
        var name = Texts.ItemName(ItemName, state.StoneItemId);
        // A stone whose element is outside 0 to 5 has no entry in Names or ElemCol, so it shows
        // its name alone.
        if (!IsElement(state.Element)) ZqGui.Label(line, name, ZqGui.TextWhite);
        else ZqGui.Label(line, $"{name}（{AttributeState.Names[state.Element]}属性，最高 {state.MaxLevel} 阶）", ElemCol[state.Element]);
    }

    public void DrawRemove(AttributeState? state, InventoryState? inv)
    {
        RemoveRect = default;
        if (state is not { RemoveOpen: true } || inv == null)
        {
            (_removeSel, _removeElement) = (0, -1);
            return;
        }
        using var w = RemoveFrame.Draw(true, ref RemoveRect);
        if (w.Closed)
        {
            OnCloseRemove?.Invoke();
            return;
        }

        // Worked out before the grid handles a tap, so a newly tapped item shows its fee from the
        // next pass on.
        var fee = ListRemovable(state, inv);
        ZqGui.Label(w.El("txtItemSelectStr", 12, 35, 230, 16), "选择要去除属性的装备");
        // The element was chosen for the item selected before, and the new one may not have it.
        if (Grid(w.El("ItemWnd", 11, 55, 232, 144), _removable, ref _removeRow, ref _removeSel, "没有带属性的装备")) _removeElement = -1;
        ZqGui.Label(w.El("txtAttributeSelectStr", 12, 209, 230, 16), "选择要去除的属性");
        // Gives null when nothing is selected or the item has left the bag; the rows are then
        // drawn as empty panels.
        Elements(w, inv.Items.GetValueOrDefault(_removeSel));
        if (IsElement(state.LastRemovedElement) && Texts.Recent(state.RemovedAt, ResultSeconds))
            ZqGui.Label(w.At(12, 304, 230, 14), $"已去除{AttributeState.Names[state.LastRemovedElement]}属性", ZqGui.TextGold);
        ZqGui.Label(w.El("txtRemoveAdenaStr", 14, 324, 125, 16), "手续费");
        Kit.Money(w.El("txtRemoveAdena", 144, 324, 95, 15), fee);

        using var about = ZqGui.About(fee);
        if (ZqGui.Button(w.El("btnOK", 44, 345, 84, 27), "确定") && _removeSel != 0 && _removeElement >= 0)
        {
            OnRemove?.Invoke(_removeSel, _removeElement);
            // The item stays selected, but an element must be chosen again before another request
            // can go out.
            _removeElement = -1;
        }
        if (ZqGui.Button(w.El("btnCancel", 127, 345, 84, 27), "取消")) OnCloseRemove?.Invoke();
    }

    /// <summary>Lists what the server offers and the bag still holds; gives the fee of the selected one.</summary>
    private long ListRemovable(AttributeState state, InventoryState inv)
    {
        // Stays 0 unless the selected item is both on offer and in the bag.
        long fee = 0;
        _removable.Clear();
        foreach (var (objectId, price) in state.Removable)
        {
            if (!inv.Items.TryGetValue(objectId, out var item)) continue;
            _removable.Add(item);
            if (objectId == _removeSel) fee = price;
        }
        return fee;
    }

    /// <summary>
    /// Fills the rows from the top with the elements the item has, skipping the others. Armor with
    /// a defense only in elements 1 and 4 gives those two in the first two rows; the search for the
    /// third runs on to 6 and leaves an empty panel.
    /// </summary>
    private void Elements(in WindowScope w, InventoryItem? item)
    {
        var element = -1;
        for (var i = 0; i < ElementRows; i++)
        {
            var row = w.El(Texts.Of($"btnListSelect{i}"), 8, 227 + 27 * i, 236, 27);
            // Carries on from the element of the row before. IsElement must come before Power,
            // which would otherwise read ElementDefense beyond element 5.
            do element++;
            while (item != null && IsElement(element) && Power(item, element) <= 0);
            if (item != null && IsElement(element)) ElementRow(row, item, element);
            else ZqGui.Panel(row);
        }
    }

    private void ElementRow(Rect row, InventoryItem item, int element)
    {
        // Read before the tap below is handled, so a newly chosen row is marked from the next pass
        // on.
        var (chosen, power) = (element == _removeElement, Power(item, element));
        if (chosen) ZqGui.Fill(row, new Color(0.35f, 0.3f, 0.18f, 0.55f));
        else ZqGui.Panel(row);
        ZqGui.Label(row.At(6, 2, 100, 12), $"{(chosen ? "● " : "○ ")}{AttributeState.Names[element]} {power}", ElemCol[element]);
        ZqGui.Gauge(row.At(25, 17, 208, 7), "Exp", power, item.Type2 == InventoryItem.Weapon ? WeaponFull : ArmorFull);
        if (Kit.Tapped(row)) _removeElement = element;
    }

    /// <summary>True when an item was tapped, which selects it.</summary>
    private bool Grid(Rect area, List<InventoryItem> items, ref int row, ref int selected, string whenEmpty)
    {
        var tapped = false;
        Kit.Group(area.At(-4, -4, area.W + 6, area.H + 6));
        foreach (var (item, r) in Kit.Grid(area, items, ref row))
        {
            var cell = item.Cell(r, 1, item.ObjectId == selected);
            if (cell.Asked)
            {
                // The text is built again only when the tip moves to another item, not in each
                // pass while it is shown.
                if (_tip.Item != item) _tip = (item, ElemText(item));
                cell.Tip(Title(item), _tip.Text);
            }
            if (cell.Tapped) (selected, tapped) = (item.ObjectId, true);
        }
        if (items.Count == 0) ZqGui.Label(area.At(4, 4, 220, 14), whenEmpty);
        return tapped;
    }

    public string Title(InventoryItem item) => Texts.ItemTitle(ItemName, item.ItemId, item.Enchant);

    /// <summary>
    /// A weapon returns at its one element, such as "…属性攻击 150". Armor collects them all: 6 in
    /// element 1 and 12 in element 4 give one "属性防御：" followed by both, joined by "、". An item
    /// without any gives "没有属性".
    /// </summary>
    public static string ElemText(InventoryItem item)
    {
        var text = new StringBuilder();
        for (var element = 0; IsElement(element); element++)
        {
            var (name, power) = (AttributeState.Names[element], Power(item, element));
            if (power <= 0) continue;
            if (item.Type2 == InventoryItem.Weapon) return $"{name}属性攻击 {power}";
            text.Append(text.Length == 0 ? "属性防御：" : "、").Append($"{name} {power}");
        }
        return text.Length > 0 ? text.ToString() : "没有属性";
    }

    /// <summary>A weapon attacks with one element; everything else defends against each.</summary>
    private static int Power(InventoryItem item, int element) =>
        item.Type2 != InventoryItem.Weapon ? item.ElementDefense[element] : item.AttackElement == element ? item.AttackElementPower : 0;

    /// <summary>
    /// Guards each index into Names, ElemCol and ElementDefense, and also ends the loops that walk
    /// through the elements.
    /// </summary>
    private static bool IsElement(int element) => element is >= 0 and <= 5;
}
