/*
 * Draws the mall and turns presses into callbacks. Draw first settles the tab, then Shown picks
 * that tab's list and Products draws it, where a tap stores a product id in _sel. Only after that
 * is the id looked up in the state for Details and PurchaseBar, so a tap shows its product within
 * the same draw. Holding the id instead of the product lets the state replace its objects without
 * losing the choice. A purchase needs two presses for the same goods and price, tracked in _armed.
 */
using Zq.Engine;
using Zq.Engine.UI;
using Zq.State.Mall;
using Zq.UI.Common;

namespace Zq.UI.Windows;

/// <summary>The item mall: products by category, the chosen one's details, and a button that buys on its second press.</summary>
public sealed class MallWnd
{
    /// <summary>
    /// Tab numbers and positions in Cats at once. Tabs 1 to 8 are compared directly with
    /// Product.Category, so reordering Cats changes which goods a tab lists.
    /// </summary>
    private const int Everything = 0, RecentPurchases = 9, MostAtOnce = 99;
    private const string Boxes = "商城.";

    private static readonly WindowFrame Frame = new("商城", "道具商城", 560, 440, Spots.Top(40));
    private static readonly string[] Cats = ["全部商品", "武器", "装备", "头饰", "材料", "消耗品", "书籍", "强化", "水晶", "最近购买"];
    private static readonly Color TooDear = new(1, 0.45f, 0.4f);
    private static readonly GuiStyle Description = new(ZqGui.Mk(Align.UpperLeft, ZqGui.TextWhite, 0)) { WordWrap = true };

    public bool Open;
    public Rect ScreenRect;
    public Func<int, string> ItemName = _ => "", ItemDesc = _ => "";
    public Action<Product>? NeedInfo;

    /// <summary>Product id and count.</summary>
    public Action<int, int>? OnBuy;

    public Action? OnRecent;

    private readonly List<Product> _ofCategory = [];
    private (MallState? Mall, int Serial, int Count, int Category) _pickedFor;
    private int _cat, _row, _sel = -1;
    private string _qty = "1";

    /// <summary>The first press agrees to these goods at this price: whatever else comes to stand behind the id has to be agreed to anew.</summary>
    private Arm<(int Id, int Price, int ItemId, int Count, int Enchant)> _armed = new();

    public void Draw(MallState? mall)
    {
        // Reset before the early return, so a closed window leaves an empty rectangle.
        ScreenRect = default;
        if (!Open || mall == null) return;
        using var w = Frame.Draw(ref Open, ref ScreenRect);
        if (!w.Shown) return;

        var c = w.Content;
        if (Kit.TabPressed(c.At(0, 0, (c.W - 2) / Cats.Length - 2, 21), 2, ref _cat, Cats))
        {
            (_row, _sel) = (0, -1);
            // Runs when the tab is pressed, not on each draw. Until an answer changes the state,
            // Shown returns what mall.Recent already holds.
            if (_cat == RecentPurchases) OnRecent?.Invoke();
        }
        Products(c.At(0, 26, 300, 310), Shown(mall));
        // An id that is no longer in ById gives null, which both panes treat like nothing chosen.
        var product = _sel == -1 ? null : mall.ById.GetValueOrDefault(_sel);
        Details(c.At(306, 26, c.W - 306, 310), product);
        PurchaseBar(c.Below(344), mall, product);
    }

    private List<Product> Shown(MallState mall)
    {
        if (_cat == Everything) return mall.List;
        if (_cat == RecentPurchases) return mall.Recent;
        // The filtered list is kept until the state object, its serial, its length or the tab
        // changes. Code that alters a product's category in place has to move the serial too, or
        // the old list stays.
        var now = (mall, mall.Serial, mall.List.Count, _cat);
        if (now == _pickedFor) return _ofCategory;
        _pickedFor = now;
        _ofCategory.Clear();
        foreach (var product in mall.List)
            if (product.Category == _cat) _ofCategory.Add(product);
        return _ofCategory;
    }

    private void Products(Rect box, List<Product> products)
    {
        foreach (var row in Kit.BoxRows(box, 36, products.Count, ref _row)) Line(row.Cut(278, 34), products[row.Index]);
        if (products.Count == 0) ZqGui.Label(box.At(8, 8, 284, 14), "这一类没有商品");
    }

    private void Line(Row row, Product product)
    {
        using var about = ZqGui.About(product.Id);
        // Repeats on every draw of the line until the info is there, so the handler must put up
        // with many calls for one product.
        if (!product.HasInfo) NeedInfo?.Invoke(product);
        row.Mark(product.Id == _sel);
        Icon(row.At(2, 1, 32, 32), product, product.ItemCount);
        ZqGui.Label(row.At(40, 2, 236, 14), Title(product), ZqGui.TextWhite);
        ZqGui.Label(row.At(40, 17, 236, 14), $"{product.Price:N0} 玄霜石纹", ZqGui.TextGold);
        if (!row.Tapped) return;
        _sel = product.Id;
        // Tapping a line, even the one already chosen, takes back a first press on the buy button.
        _armed.Clear();
        if (!product.InfoAsked) NeedInfo?.Invoke(product);
    }

    private static void Icon(Rect r, Product product, int count) => Kit.Icon(r, product.HasInfo ? UiTex.ItemIcon(product.ItemId) : null, count);

    private void Details(Rect box, Product? product)
    {
        Kit.Group(box);
        if (product == null)
        {
            ZqGui.Label(box.At(8, 8, box.W - 16, 14), "点左边的商品看说明");
            return;
        }
        Icon(box.At(8, 8, 32, 32), product, 1);
        ZqGui.Label(box.At(46, 8, box.W - 52, 14), Title(product), ZqGui.TextGold);
        ZqGui.Label(box.At(46, 24, box.W - 52, 14), $"每份 {Math.Max(1, product.ItemCount)} 个　{product.Price:N0} 玄霜石纹", ZqGui.TextWhite);
        var facts = box.At(8, 48, box.W - 16, 14);
        if (!product.HasInfo)
        {
            ZqGui.Label(facts, "（说明载入中…）");
            return;
        }
        ZqGui.Label(facts, $"重量 {product.Weight}　{(product.Tradable ? "可以交易" : "不能交易、丢弃")}");
        Description.FontSize = ZqGui.Px(10.5f);
        if (ItemDesc(product.ItemId) is { Length: > 0 } text) ZqGui.Shadowed(box.At(8, 66, box.W - 16, 238), text, Description);
    }

    private void PurchaseBar(Rect bar, MallState mall, Product? product)
    {
        ZqGui.Label(bar.At(2, 2, 40, 14), "数量");
        _qty = TextBox.Draw(bar.At(40, 0, 70, 18), Boxes + "数量", _qty, 4, numeric: true);
        // The box takes four digits, but the count is held between 1 and 99: "250" buys 99 and "0"
        // buys 1. The typed text is not corrected; the total below shows the count in force.
        var count = (int)Math.Clamp(Texts.Number(_qty), 1, MostAtOnce);
        var total = Amounts.Product(product?.Price ?? 0, count);
        // Being short of points changes only the colour here and does not stop the purchase.
        ZqGui.Label(bar.At(120, 2, 200, 14), $"总价 {total:N0} 玄霜石纹", total > mall.Points ? TooDear : ZqGui.TextWhite);
        ZqGui.Label(bar.At(2, 22, 300, 14), $"拥有玄霜石纹 {mall.Points:N0}", ZqGui.TextGold);
        Kit.Note(bar.At(2, 38, 300, 14), mall.LastResult);

        var buy = bar.At(bar.W - 190, 18, 90, 27);
        using (ZqGui.Off(mall.Purchase.Waits()))
            if (product == null) ZqGui.Button(buy, "购买");
            else if (Kit.Armed(buy, ref _armed, (product.Id, product.Price, product.ItemId, product.ItemCount, product.Enchant), "购买", "确定购买？"))
            {
                // Wipes the previous answer, so it cannot be read as the result of this order.
                mall.LastResult = "";
                OnBuy?.Invoke(product.Id, count);
            }
        if (!ZqGui.Button(bar.At(bar.W - 94, 18, 90, 27), "关闭")) return;
        Open = false;
        TextBox.Release(Boxes);
    }

    /// <summary>
    /// Falls back to the product number while the info is missing. An enchant of 3 gives "+3 "
    /// before the name, and 0 adds nothing.
    /// </summary>
    private string Title(Product product)
    {
        var name = product.HasInfo ? Texts.ItemName(ItemName, product.ItemId) : Texts.Of($"商品 {product.Id}");
        return product.Enchant > 0 ? Texts.Of($"+{product.Enchant} {name}") : name;
    }
}
