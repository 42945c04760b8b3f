using Zq.Engine;
using Zq.State.Items;
using Zq.State.Trade;
using Zq.UI.Common;

namespace Zq.UI.Windows;

/// <summary>A tailor's things, to be tried on for a fee. The server sees to it that no two are for the same part of the body.</summary>
public sealed class PreviewWnd
{
    /// <summary>Beside the character, who wears what is tried on.</summary>
    private static readonly WindowFrame Frame = new("试穿", "试穿", 300, 360, Spots.BesideMiddle(80));

    public Rect ScreenRect;
    public Func<int, string> ItemName = _ => "";

    /// <summary>Gets the item ids.</summary>
    public Action<List<int>>? OnTry;

    public Action? OnClose;

    private readonly List<int> _sel = [];
    private Refill _refill;
    private long _fee;
    private int _row;

    public void Draw(PreviewState? tailor, InventoryState bag)
    {
        ScreenRect = default;
        if (tailor is not { Open: true })
        {
            _sel.Clear();
            _fee = 0;
            return;
        }
        if (_refill.Happened(tailor, tailor.Serial)) Reckon(tailor.Items);
        using var w = Frame.Draw(true, ref ScreenRect);
        if (w.Closed)
        {
            Close();
            return;
        }

        var c = w.Content;
        ZqGui.Label(c with { H = 14 }, "点一下＝选／不选（同一部位只能一件）");
        Items(c.At(0, 18, c.W, c.H - 70), tailor.Items);
        var money = bag.Adena;
        ZqGui.Label(c.At(0, c.H - 48, c.W, 14), $"试穿费 {_fee:N0}　金币 {money:N0}", money < _fee ? ZqGui.TextLoss : ZqGui.TextWhite);
        using (ZqGui.About(_fee))
        using (ZqGui.Off(tailor.Trying.Waits()))
            if (ZqGui.Button(c.At(0, c.H - 28, 90, 26), "试穿") && _sel.Count > 0) OnTry?.Invoke([.. _sel]);
        if (ZqGui.Button(c.At(c.W - 90, c.H - 28, 88, 26), "关闭")) Close();
    }

    private void Items(Rect area, List<PreviewItem> items)
    {
        foreach (var (item, r) in Kit.Grid(area, items, ref _row))
        {
            var cell = Kit.Item(r, item.ItemId, selected: _sel.Contains(item.ItemId));
            if (cell.Asked) cell.Tip(MiscUi.Name(ItemName, item.ItemId), $"试穿费 {item.Price:N0}");
            if (!cell.Tapped) continue;
            if (!_sel.Remove(item.ItemId)) _sel.Add(item.ItemId);
            Reckon(items);
        }
    }

    /// <summary>Drops what the list no longer holds, and adds up the fee.</summary>
    private void Reckon(List<PreviewItem> items)
    {
        _sel.RemoveAll(id => !items.Exists(item => item.ItemId == id));
        _fee = items.Where(item => _sel.Contains(item.ItemId)).Aggregate(0L, (sum, item) => Amounts.Sum(sum, item.Price));
    }

    private void Close()
    {
        _sel.Clear();
        _fee = 0;
        OnClose?.Invoke();
    }
}
