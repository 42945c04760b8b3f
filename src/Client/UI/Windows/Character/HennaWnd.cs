/*
 * Shows the dyer's dialog in one of two views: the list of symbols, or the costs and stat changes
 * of one symbol. Draw chooses by the state: with a Detail it calls DrawInfo, without one DrawList.
 * A tap in the list only goes out through OnPick, so the second view appears when somebody fills
 * Detail. Going back clears Detail here, while confirming and closing are left to the handlers.
 */
using Zq.Engine;
using Zq.State.Henna;
using Zq.State.Items;
using Zq.UI.Common;

namespace Zq.UI.Windows;

/// <summary>The dyer's dialog: the dyes to draw or to remove, and for the one picked what it costs and changes.</summary>
public sealed class HennaWnd
{
    private static readonly WindowFrame Frame = new("纹样", "纹样清单", 273, 363, Spots.BesideMiddle(50)) { Layout = "HennaListWnd" };

    /// <summary>In the server's order.</summary>
    private static readonly string[] StatName = ["智力", "力量", "体质", "精神", "敏捷", "智慧"];

    /// <summary>Down the left column, then down the right one.</summary>
    private static readonly int[] StatOrder = [1, 4, 2, 0, 5, 3];

    public Rect ScreenRect;
    public Func<int, (string Name, string Icon, string Add)> Info = _ => ("", "", "");
    public Func<int, string> ItemName = _ => "";

    /// <summary>With the symbol.</summary>
    public Action<int>? OnPick, OnConfirm;

    public Action? OnClose;

    /// <summary>
    /// The list's scroll position, kept here between draws.
    /// </summary>
    private int _row;

    public void Draw(HennaState? henna, InventoryState bag)
    {
        ScreenRect = default;
        if (henna is not { Open: true }) return;
        using var w = Frame.Draw(true, ref ScreenRect, henna.RemoveMode ? "去除纹样" : null);
        // Closing is only reported: nothing more is drawn this time, but the dialog returns while
        // the state stays open.
        if (w.Closed) OnClose?.Invoke();
        else if (henna.Detail is { } detail) DrawInfo(w.R, henna, detail, bag.Adena);
        else DrawList(w, henna, bag.Adena);
    }

    private void DrawList(in WindowScope w, HennaState henna, long money)
    {
        ZqGui.Label(w.El("txtList", 13, 37, 245, 12), henna.RemoveMode ? "可以去除的纹样" : "可以画的纹样（背包里要有染料）");
        var box = w.El("HennaListTreeBg", 6, 52, 261, 269);
        Kit.Group(box);
        // The two modes have different reasons for an empty list: no symbol on the body, or no
        // usable dye in the bag.
        if (henna.List.Count == 0) ZqGui.LabelCenter(box.At(0, 20, box.W, 16), henna.RemoveMode ? "身上没有纹样" : "背包里没有合用的染料");
        foreach (var row in Kit.Rows(box.Inset(2), 40, henna.List.Count, ref _row, new Paging { Arrow = 16 }))
            Entry(row.At(2, 1, box.W - 24, 38), henna.List[row.Index]);
        Adena(w.El("txtAdena", 151, 334, 107, 17), money);
    }

    private void Entry(Rect r, HennaEntry entry)
    {
        using var about = ZqGui.About(entry.Symbol);
        var (name, effect) = Symbol(r.At(2, 2, 34, 34), entry.Symbol, entry.DyeItem);
        // An entry that the class can't wear is grey but can still be tapped; the refusal comes in
        // DrawInfo.
        ZqGui.Label(r.At(40, 3, r.W - 40, 14), $"{name}  {effect}", entry.Allowed ? ZqGui.TextWhite : ZqGui.TextGray);
        ZqGui.Label(r.At(40, 20, r.W - 40, 14), $"染料 {entry.DyeCount} 个　费用 {entry.Fee:N0}{(entry.Allowed ? "" : "（职业不合）")}");
        if (Kit.Tapped(r)) OnPick?.Invoke(entry.Symbol);
    }

    /// <summary>Draws the symbol's icon and gives its texts.</summary>
    private (string Name, string Effect) Symbol(Rect cell, int symbol, int dyeItem)
    {
        // Info may know nothing of a symbol. Then the dye's item icon replaces a missing picture,
        // and the number stands in for an empty name, as in 纹样 12.
        var (name, icon, effect) = Info(symbol);
        Kit.Icon(cell, UiTex.Get(icon) ?? UiTex.ItemIcon(dyeItem));
        return (name.Length > 0 ? name : Texts.Of($"纹样 {symbol}"), effect);
    }

    private void DrawInfo(Rect r, HennaState henna, HennaDetail dye, long money)
    {
        ZqGui.Label(El("txtDyeInfo", 13, 37, 245, 12), "染料", ZqGui.TextHead);
        Kit.Group(El("DyeBg", 6, 52, 261, 63));
        Kit.Item(El("textureDyeIconName", 18, 67, 32, 32), dye.DyeItem, dye.DyeCount);
        // An unknown item is shown by its number instead of an empty name.
        var dyeName = ItemName(dye.DyeItem) is { Length: > 0 } known ? known : Texts.Of($"染料 {dye.DyeItem}");
        ZqGui.Label(El("txtDyeName", 59, 70, 200, 12), $"{dyeName} ×{dye.DyeCount}", ZqGui.TextWhite);
        ZqGui.Label(El("txtFee", 59, 86, 200, 12), $"{(dye.Remove ? "去除费用 " : "费用 ")}{dye.Fee:N0} 金币", ZqGui.TextGold);

        ZqGui.Label(El("txtTattooInfo", 13, 123, 245, 12), "纹样", ZqGui.TextHead);
        Kit.Group(El("tatooBg", 6, 139, 261, 63));
        var (name, effect) = Symbol(El("textureTattooIconName", 18, 154, 32, 32), dye.Symbol, dye.DyeItem);
        ZqGui.Label(El("txtTattooName", 59, 156, 200, 12), name, ZqGui.TextWhite);
        ZqGui.Label(El("txtTattooAddName", 59, 173, 200, 12), effect);

        ZqGui.Label(El("txtVariation", 13, 211, 245, 12), "能力变化", ZqGui.TextHead);
        Kit.Group(El("statusChangeBg", 6, 226, 261, 68));
        // Places 0 to 2 go down the left column and 3 to 5 down the right one. Place 4 is at x
        // 147, y 248 and shows StatOrder[4] = 5, which is 智慧.
        for (var i = 0; i < StatOrder.Length; i++) Change(r.At(i < 3 ? 14 : 147, 232 + 16 * (i % 3), 113, 12), StatOrder[i], dye);

        // An old dye comes off even where the class may no longer wear it.
        var can = dye.Allowed || dye.Remove;
        // Missing only when the class forbids the symbol and it isn't being removed.
        if (!can) ZqGui.Label(r.At(14, 310, 130, 12), "职业不合，不能画", ZqGui.TextLoss);
        Adena(El("txtHaveAdena", 150, 308, 107, 17), money);
        // Nobody is told of the step back: without a Detail the next draw shows the list again.
        if (ZqGui.Button(El("btnPrev", 52, 331, 84, 27), "上一步")) henna.Detail = null;
        using var about = ZqGui.About((dye.Symbol, dye.DyeCount, dye.Fee));
        // The button is drawn even when the symbol is refused, so can must be tested together with
        // the press.
        if (ZqGui.Button(El("btnOK", 139, 331, 84, 27), "确定") && can) OnConfirm?.Invoke(dye.Symbol);

        // Positions come from HennaInfoWndEquip first. The place found in HennaInfoWnd is its
        // fallback, and the numbers given here are the fallback of that one.
        Rect El(string element, float x, float y, float w, float h) =>
            ZqGui.L("HennaInfoWndEquip", element, r, ZqGui.L("HennaInfoWnd", element, r, r.At(x, y, w, h)));
    }

    /// <summary>
    /// Expects the server's index of the stat, not its place on the screen: StatName, Before and
    /// After all share that order.
    /// </summary>
    private static void Change(Rect r, int stat, HennaDetail dye)
    {
        var (before, after) = (dye.Before[stat], dye.After[stat]);
        ZqGui.Label(r.At(0, 0, 48, 12), StatName[stat]);
        ZqGui.Label(r.At(49, 0, 24, 12), $"{before}", ZqGui.TextWhite);
        ZqGui.Label(r.At(75, 0, 14, 12), "→");
        // The new value is light blue after a rise, in the loss colour after a fall, and white if
        // it is the same.
        ZqGui.Label(r.At(89, 0, 24, 12), $"{after}", after > before ? new Color(0.55f, 0.85f, 1) : after < before ? ZqGui.TextLoss : ZqGui.TextWhite);
    }

    private static void Adena(Rect r, long amount)
    {
        ZqGui.Nine(r, "GroupBox.GroupBox_df_text", 3);
        // The coin lies outside the box, so the caller must leave 22 units free on its left: for a
        // box at 151 it begins at 129.
        ZqGui.Tex(r.At(-22, 1, 18, 13), "Icon_DF_Common_Adena");
        ZqGui.Value(r with { W = r.W - 4 }, Texts.Money(amount), ZqGui.TextGold);
    }
}
