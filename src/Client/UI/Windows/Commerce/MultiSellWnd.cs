/*
 * Shows an exchange list and asks for the chosen entry a given number of times. When the list id
 * changes, Draw chooses the first entry; later a tap in Entries calls Choose. The choice is kept
 * as an object and matched against the current list on each draw, and only a match fills the two
 * part boxes and lets Exchange go through. The amounts shown and the check for missing materials
 * both use Need, so they follow _amount together.
 */
using Zq.Engine;
using Zq.State.Trade;
using Zq.UI.Common;

namespace Zq.UI.Windows;

/// <summary>An NPC's exchange list: the entries on the left, on the right what the chosen one gives and what it takes.</summary>
public sealed class MultiSellWnd
{
    public const string WN = "MultiSellWnd";
    private const int MostAtOnce = 5000, VisibleParts = 4, LineH = 38;

    private static readonly WindowFrame Frame = new("兑换", "兑换", 503, 420, Spots.Top(60)) { Layout = WN };
    private static readonly Color Chosen = new(0.35f, 0.3f, 0.15f, 0.6f);
    /// <summary>
    /// The gap between x 108 and 174 holds the number that AmountRow writes.
    /// </summary>
    private static readonly (int Step, float X)[] Steps = [(-10, 46), (-1, 78), (1, 174), (10, 206)];

    public bool Open;
    public Rect ScreenRect;
    public Func<int, string> ItemName = _ => "";
    public Func<int, long> Have = _ => 0;

    /// <summary>List id, entry id, how many times.</summary>
    public Action<int, int, long>? OnChoose;

    private int? _list;

    /// <summary>As it was when the player chose it. The list comes again after an exchange, and may ask another price for it.</summary>
    private MultiSellEntry? _chosen;

    private int _top, _firstProduct, _firstIngredient;
    private long _amount = 1;
    private string _note = "";

    public void Draw(NpcShopState? shop)
    {
        ScreenRect = default;
        if (!Open || shop == null)
        {
            // Forgetting the id makes a reopened window start over, even with the same list.
            _list = null;
            return;
        }
        // Null differs from any id, so the first draw after opening always enters here, also for
        // list 0.
        if (_list != shop.MsListId)
        {
            (_list, _top) = (shop.MsListId, 0);
            Choose(shop.Ms.FirstOrDefault());
        }
        using var w = Frame.Draw(ref Open, ref ScreenRect);
        if (!w.Shown) return;

        ZqGui.Label(w.El("Text1", 11, 35, 60, 12), "物品");
        Kit.Group(w.El("ItemlistBg", 6, 51, 240, 333));
        Entries(w.El("ItemList", 11, 56, 232, 325), shop.Ms);

        var entry = default(MultiSellEntry);
        // Takes the remembered entry, not the listed one, so the boxes show the terms the player
        // chose. If no offer matches any more, entry stays null: the boxes are empty and Exchange
        // asks for a choice.
        foreach (var offer in shop.Ms)
            if (offer.Is(_chosen)) entry = _chosen;
        ZqGui.Label(w.El("Text2", 259, 35, 120, 13), "物品资讯");
        Parts(w.El("ItemInfoBg", 253, 51, 243, 152), entry?.Products, ref _firstProduct, needed: false);
        ZqGui.Label(w.El("Text3", 259, 213, 120, 13), "所需物品");
        Parts(w.El("NeededItemBg", 253, 228, 243, 156), entry?.Ingredients, ref _firstIngredient, needed: true);

        // An entry that does not stack can be exchanged once at a time, as is the case with no
        // entry.
        AmountRow(w.At(0, w.R.H - 35, w.R.W, 27), entry is { Stackable: true } ? MostAtOnce : 1);
        Kit.Note(w.At(11, w.R.H - 51, 280, 14), _note);
        using (ZqGui.About((shop.MsListId, _chosen)))
        using (ZqGui.Off(shop.Exchange.Waits()))
            if (ZqGui.Button(w.El("OKButton", 295, 386, 85, 27), "交换")) Exchange(shop.MsListId, entry);
        if (ZqGui.Button(w.El("CancelButton", 381, 386, 85, 27), "取消")) Open = false;
    }

    /// <summary>
    /// Resetting the amount to 1 matters for the cap: 500 left over from a stackable entry would
    /// otherwise carry over to one that allows only 1.
    /// </summary>
    private void Choose(MultiSellEntry? entry)
    {
        (_chosen, _amount, _note) = (entry, 1, "");
        _firstProduct = _firstIngredient = 0;
    }

    private void Entries(Rect area, List<MultiSellEntry> entries)
    {
        foreach (var row in Kit.Rows(area, LineH, entries.Count, ref _top, new Paging { Step = 0, Arrow = 14 }))
        {
            var line = row.At(0, 0, area.W - 16, 36);
            if (entries[row.Index].Is(_chosen)) ZqGui.Fill(line, Chosen);
            // An entry without products is skipped before its tap is read, so it cannot be chosen
            // by hand. The name products stands for the whole list, including first.
            if (entries[row.Index].Products is not [var first, ..] products) continue;
            Kit.Item(row.At(1, 1, 34, 34), first.ItemId, first.Count, first.Enchant);
            ZqGui.Label(row.At(39, 10, area.W - 56, 16), $"{Name(first)}{(products.Count > 1 ? " 等" : "")}", ZqGui.TextWhite);
            using var about = ZqGui.About(entries[row.Index].EntryId);
            if (Kit.Tapped(line)) Choose(entries[row.Index]);
        }
    }

    private void Parts(Rect box, List<MultiSellPart>? parts, ref int first, bool needed)
    {
        Kit.Group(box);
        if (parts == null) return;
        // The pager receives how many parts do not fit, 2 for 6 parts, and may move first, so it
        // has to run before the rows are cut out. The text gives up another 16 in width when the
        // pager is there.
        var textW = box.W - (Kit.Pager(box.Inset(4), parts.Count - VisibleParts, ref first, arrow: 14) ? 66 : 50);
        foreach (var row in new RowList(box.At(6, 6, box.W - 12, 37), first, Math.Min(parts.Count, first + VisibleParts)))
        {
            var part = parts[row.Index];
            var cell = Kit.Item(row.At(0, 0, 34, 34), part.ItemId, enchant: part.Enchant);
            if (cell.Asked) cell.Tip(Name(part));
            ZqGui.Label(row.At(40, 2, textW, 15), Name(part), ZqGui.TextWhite);
            var counts = row.At(40, 17, textW, 15);
            if (!needed) ZqGui.Label(counts, $"数量 {Need(part):N0}");
            else if (!InBag(part)) ZqGui.Label(counts, $"需要 {Need(part):N0}");
            else ZqGui.Label(counts, $"需要 {Need(part):N0}　拥有 {Have(part.ItemId):N0}", Lacks(parts, part) ? ZqGui.TextRed : null);
        }
        // Counts only the parts below the visible ones: of 6, 2 at the top and 0 after scrolling
        // down by 2.
        var more = parts.Count - first - VisibleParts;
        // Over the box, beside its heading: four parts fill it to the edge.
        if (more > 0) ZqGui.Value(box.At(6, -16, box.W - 12, 14), $"……还有 {more} 样", ZqGui.TextGray);
    }

    private void AmountRow(Rect row, long cap)
    {
        ZqGui.Label(row.At(11, 6, 40, 14), "份数");
        ZqGui.Value(row.At(110, 5, 60, 17), $"{_amount:N0}");
        // Steps stop at the ends: from 1, +10 gives 11 and -10 stays at 1. With a cap of 1 the
        // buttons change nothing.
        foreach (var (step, x) in Steps)
            if (ZqGui.Button(row.At(x, 4, 30, 19), $"{step:+0;-0}", rapid: true)) _amount = Math.Clamp(_amount + step, 1, cap);
    }

    private void Exchange(int listId, MultiSellEntry? entry)
    {
        // The note doubles as the verdict, and the callback runs only when it is empty. The window
        // stays open with its choice and amount for another exchange.
        _note = entry == null ? "先选左边的物品" : entry.Ingredients.Exists(part => Lacks(entry.Ingredients, part)) ? "材料不够" : "";
        if (entry != null && _note == "") OnChoose?.Invoke(listId, entry.EntryId, _amount);
    }

    private long Need(MultiSellPart part) => Amounts.Product(part.Count, _amount);

    /// <summary>What has a number below 0 is no item: only the server knows how much of it he has.</summary>
    private static bool InBag(MultiSellPart part) => part.ItemId >= 0;

    /// <summary>A thing that stands in two lines must be there for both.</summary>
    private bool Lacks(List<MultiSellPart> parts, MultiSellPart part)
    {
        // Adds up the lines with the same item id, whatever their enchant. Lines of 3 and 2 at 10
        // times need 50, so with 40 in the bag both turn red. Parts that are not in the bag never
        // count as lacking.
        var need = 0L;
        foreach (var each in parts)
            if (each.ItemId == part.ItemId) need = Amounts.Sum(need, Need(each));
        return InBag(part) && Have(part.ItemId) < need;
    }

    private string Name(MultiSellPart part) => Texts.ItemTitle(ItemName, part.ItemId, part.Enchant);
}
