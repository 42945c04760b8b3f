/*
 * Asks whether to accept a trade and, once there is a partner, draws the trade window with three
 * lists: own items that can still be offered, the own offer and the partner's. Draw takes in the
 * bag, lets SortOut rebuild the first list when trade or bag have changed, and then draws from it.
 * A tap in OwnItems sets the selection, CountRow turns it into a count and raises OnAdd, and the
 * lists follow when TradeState changes. Left does the counting for all of these steps and relies
 * on the bag that Draw stored.
 */
using Zq.Engine;
using Zq.State.Items;
using Zq.State.Trade;
using Zq.UI.Common;

namespace Zq.UI.Windows;

/// <summary>An exchange face to face, and the question before it. The offers change only when the server says so.</summary>
public sealed class TradeWnd
{
    public const string WN = "TradeWnd";
    private const string CountBox = "交易.数量";

    private static readonly WindowFrame Frame = new("交易", "交易", 252, 500, Spots.BesideMiddle(40)) { Layout = WN };
    private static readonly Color Confirmed = new(0.6f, 0.5f, 0.15f, 0.18f);

    public Rect ScreenRect;
    public Func<int, string> NameOf = _ => "", ItemName = _ => "";
    public Action<bool>? OnAnswer;

    /// <summary>Object id and count.</summary>
    public Action<int, long>? OnAdd;

    /// <summary>True confirms, false gives the trade up.</summary>
    public Action<bool>? OnConfirm;

    /// <summary>The player's items of which something can still be offered.</summary>
    private readonly List<InventoryItem> _offerable = [];

    private Refill _refill;
    private InventoryState _bag = new();
    private int _bagSeen;
    /// <summary>
    /// The selection is an object id, not a row, so it still points to the same item after the list
    /// is rebuilt; 0 means none.
    /// </summary>
    private int _sel, _invRow, _myRow, _otRow;
    private string _cnt = "";

    public void DrawAsk(TradeState? trade)
    {
        if (trade is not { AskFrom: not 0 }) return;
        var answer = Kit.Ask("交易请求", $"{NameOr(trade.AskFrom, "有人")} 请求交易", "同意", "拒绝", w: 240, yPart: 0.35f);
        if (answer != Answer.None) OnAnswer?.Invoke(answer == Answer.Yes);
    }

    public void Draw(TradeState? trade, InventoryState bag)
    {
        ScreenRect = default;
        if (trade is not { Partner: not 0 })
        {
            // Without this the next trade could open with an item from the last one still chosen.
            _sel = 0;
            return;
        }
        _bag = bag;
        // The list depends on both sources, the offers and the bag, so a change in either one
        // rebuilds it. It has to happen before drawing, since OwnItems and Chosen both go through
        // _offerable.
        if (_refill.Happened(trade, trade.Serial) || _bagSeen != bag.Version) SortOut(trade);
        using var w = Frame.Draw(true, ref ScreenRect);
        if (w.Closed)
        {
            // Closing the frame counts as giving up the trade. Nothing is hidden here: the window
            // goes when the state no longer names a partner.
            OnConfirm?.Invoke(false);
            return;
        }

        Kit.Group(w.El("InventoryListBack", 6, 35, 240, 153));
        OwnItems(w.El("InventoryList", 11, 40, 232, 144), trade);
        CountRow(w.El("TradeNameTextConst", 12, 192, 70, 12), trade);
        MyOffer(w, trade);
        TheirOffer(w, trade);
        using (ZqGui.About(Worth(trade.TheirOffer)))
            if (ZqGui.Button(w.El("OKButton", 41, 464, 85, 27), trade.MyOk ? "已确定" : "确定") && !trade.MyOk) OnConfirm?.Invoke(true);
        if (ZqGui.Button(w.El("CancelButton", 126, 464, 85, 27), "取消")) OnConfirm?.Invoke(false);
    }

    /// <summary>Another number for every other offer.</summary>
    private static int Worth(List<InventoryItem> offer)
    {
        // The hash runs through the lines in order, so another item, count or order changes it; an
        // empty offer gives 0. HashCode is seeded anew for each process, so the number is good for
        // comparing within one run and not for storing or sending.
        var worth = 0;
        foreach (var item in offer) worth = HashCode.Combine(worth, item.ObjectId, item.Count);
        return worth;
    }

    private void SortOut(TradeState trade)
    {
        _bagSeen = _bag.Version;
        _offerable.Clear();
        // Items that are wholly on the table drop out; the others keep their order from
        // trade.Mine.
        foreach (var item in trade.Mine)
            if (Left(trade, item) > 0) _offerable.Add(item);
    }

    private void OwnItems(Rect area, TradeState trade)
    {
        foreach (var (item, r) in Kit.Grid(area, _offerable, ref _invRow))
        {
            var cell = item.Cell(r, Left(trade, item), item.ObjectId == _sel);
            if (cell.Asked) cell.Tip(Title(item));
            // The tap also fills the count box with all that is left, so pressing the add button
            // straight away offers the whole remainder.
            if (!cell.Tapped) continue;
            (_sel, _cnt) = (item.ObjectId, Texts.Of($"{Left(trade, item)}"));
            TextBox.Focus(CountBox);   // or what is typed next is lost, and all of it is offered
        }
    }

    private void CountRow(Rect at, TradeState trade)
    {
        // Also reached when the chosen item has left _offerable, for example because its last
        // piece was offered.
        if (Chosen() is not { } item)
        {
            ZqGui.Label(at.At(0, -1, 200, 14), "点背包的物品放进交易");
            return;
        }
        ZqGui.Label(at.At(0, -1, 30, 14), "数量");
        if (TextBox.IsActive(CountBox) && Keys.Return(CountBox)) TextBox.FocusEnd(ChatWnd.InputBox);   // people talk while they trade
        _cnt = TextBox.Draw(at.At(30, -3, 80, 17), CountBox, _cnt, 12, numeric: true);
        // Blocks a second add of the same item while the first is still pending, when Left does
        // not yet reflect it.
        using var _ = ZqGui.Off(trade.Adding.Waits(item.ObjectId));
        // Empty or unreadable text, zero and negative numbers all end here without a request, and
        // the selection stays.
        if (!ZqGui.Button(at.At(116, -4, 50, 18), "放入") || Texts.Number(_cnt) is not (> 0 and var count)) return;
        // A count that is too high is cut rather than refused: 50 typed with 30 left sends 30.
        OnAdd?.Invoke(item.ObjectId, Math.Min(count, Left(trade, item)));
        _sel = 0;
    }

    private void MyOffer(WindowScope w, TradeState trade)
    {
        var ground = w.El("MyListBack", 6, 208, 240, 117);
        Kit.Group(ground);
        if (trade.MyOk)
        {
            ZqGui.Nine(ground, "GroupBox.GroupBox_DF_2nd", 3);
            ZqGui.Value(ground.At(ground.W - 70, -15, 66, 14), "我已确定", ZqGui.TextGold);
        }
        Offer(w.El("MyList", 11, 213, 232, 108), trade.MyOffer, ref _myRow);
    }

    private void TheirOffer(WindowScope w, TradeState trade)
    {
        var (name, ok) = (NameOr(trade.Partner, "对方"), trade.TheirOk);
        ZqGui.Label(w.El("TargetName", 12, 329, 200, 12), $"{name}{(ok ? "（已确定）" : "")}", ok ? ZqGui.TextGold : ZqGui.TextWhite);
        var ground = w.El("OtherListBack", 6, 345, 240, 117);
        Kit.Group(ground);
        if (ok) ZqGui.Fill(ground, Confirmed);
        Offer(w.El("OtherList", 11, 350, 232, 108), trade.TheirOffer, ref _otRow);
    }

    private void Offer(Rect area, List<InventoryItem> offer, ref int row)
    {
        foreach (var (item, r) in Kit.Grid(area, offer, ref row))
        {
            var cell = item.Cell(r, item.Count);
            if (cell.Asked) cell.Tip(Title(item), $"数量 {item.Count:N0}");
        }
    }

    private InventoryItem? Chosen()
    {
        if (_sel == 0) return null;
        foreach (var item in _offerable)
            if (item.ObjectId == _sel) return item;
        return null;
    }

    /// <summary>How many of the item are not on the table yet.</summary>
    private long Left(TradeState trade, InventoryItem item)
    {
        // Starts from the loose amount in the bag and takes off each line of the own offer with
        // this object id: 100 loose with lines of 30 and 20 leaves 50.
        var left = _bag.Loose(item.ObjectId);
        foreach (var offered in trade.MyOffer)
            if (offered.ObjectId == item.ObjectId) left -= offered.Count;
        return left;
    }

    private string NameOr(int objectId, string nameless) => NameOf(objectId) is { Length: > 0 } name ? name : nameless;

    private string Title(InventoryItem item) => Texts.ItemTitle(ItemName, item.ItemId, item.Enchant);
}
