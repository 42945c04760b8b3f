/*
 * Shows an auction from an AuctionState and takes the player's bid. Draw runs in each pass: it
 * forgets the typed price if the lot has changed, then draws the lot, the bid row and the next
 * lot, either of which may be missing. Bids, refreshing and closing go out through delegates.
 * Closing does not touch the state's Open flag here; that is left to whoever handles OnClose.
 */
using Zq.Engine;
using Zq.State.Items;
using Zq.State.Trade;
using Zq.UI.Common;

namespace Zq.UI.Windows;

/// <summary>The lot under the hammer with its time and highest bid, a box to bid in, and the next lot.</summary>
public sealed class AuctionWnd
{
    private const string Boxes = "拍卖.";

    public Rect ScreenRect;
    public Func<int, string> ItemName = _ => "";
    public Action<long>? OnBid;
    public Action? OnRefresh, OnClose;

    private string _bid = "";

    /// <summary>For which the price was typed.</summary>
    private (int Auction, int Item) _lot;

    public void Draw(AuctionState? auction)
    {
        ScreenRect = default;
        if (auction is not { Open: true }) return;
        var lot = (auction.Instance, auction.Item?.ObjectId ?? 0);
        // A price typed for one lot must not be sent for another, so the text is emptied when the
        // auction or the item's object id differs. Without an item the id counts as 0.
        if (lot != _lot) (_lot, _bid) = (lot, "");
        using var w = MiscUi.Box("物品拍卖", "物品拍卖", 320, 280, ref ScreenRect);
        if (w.Closed)
        {
            Close();
            return;
        }

        using var about = ZqGui.About(lot);
        var c = w.Content;
        if (auction.Item is { } item) Lot(c, item, auction);
        ZqGui.Label(c.At(0, 40, c.W, 14), $"目前最高价：{auction.Bid:N0} 金币", ZqGui.TextWhite);
        BidRow(c.Below(60));
        if (auction.NextItem is { } next) NextLot(c.Below(90), next, auction);
        if (ZqGui.Button(c.At(0, c.H - 28, 80, 26), "刷新")) OnRefresh?.Invoke();
        if (ZqGui.Button(c.At(c.W - 90, c.H - 28, 88, 26), "关闭")) Close();
    }

    private void Lot(Rect r, InventoryItem lot, AuctionState auction)
    {
        // Seconds still left, worked out anew in each pass: 3725 are shown as 1 hour, 2 minutes
        // and 5 seconds.
        var left = Clock.Left(auction.TimeLeft, auction.At);
        lot.Cell(r.At(0, 0, 32, 32), lot.Count);
        ZqGui.Label(r.At(38, 0, r.W - 40, 14), Texts.ItemTitle(ItemName, lot.ItemId, lot.Enchant), ZqGui.TextGold);
        ZqGui.Label(r.At(38, 16, r.W - 40, 14), $"剩 {left / 3600} 小时 {left % 3600 / 60} 分 {left % 60} 秒", ZqGui.TextWhite);
    }

    private void BidRow(Rect r)
    {
        ZqGui.Label(r.At(0, 2, 50, 14), "出价");
        _bid = TextBox.Draw(r.At(40, 0, 140, 18), Boxes + "出价", _bid, 15, numeric: true);
        // Nothing is sent unless the text gives a number above 0.
        if (ZqGui.Button(r.At(186, -2, 70, 22), "出价") && Texts.Number(_bid) is > 0 and var bid) OnBid?.Invoke(bid);
    }

    private void NextLot(Rect r, InventoryItem lot, AuctionState auction)
    {
        ZqGui.Label(r with { H = 14 }, "下一场：");
        lot.Cell(r.At(0, 16, 32, 32), lot.Count);
        ZqGui.Label(r.At(38, 16, r.W - 40, 14), MiscUi.Name(ItemName, lot.ItemId), ZqGui.TextWhite);
        ZqGui.Label(r.At(38, 32, r.W - 40, 14), $"底价 {auction.NextBid:N0}　{(auction.NextStart > 0 ? Texts.Moment(auction.NextStart) : "")}");
    }

    private void Close()
    {
        // The bid box's key begins with this prefix.
        TextBox.Release(Boxes);
        OnClose?.Invoke();
    }
}
