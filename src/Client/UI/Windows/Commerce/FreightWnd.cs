/*
 * Lets the player choose a receiver and then whole stacks, which OnSend gets as parallel arrays.
 * Draw shows Targets while freight.To is 0 and Items otherwise; OnPick only reports the choice,
 * and To is set here only to go back to 0. The picks live in a Cart, which is emptied on closing,
 * sending or changing the receiver, so none carry over.
 */
using Zq.Engine;
using Zq.State.Items;
using Zq.State.Trade;
using Zq.UI.Common;

namespace Zq.UI.Windows;

/// <summary>Sends whole stacks to another character of the account: first to whom, then what.</summary>
public sealed class FreightWnd
{
    public Rect ScreenRect;
    public Func<int, string> ItemName = _ => "";

    /// <summary>Gets the character's id.</summary>
    public Action<int>? OnPick;

    /// <summary>The character, the object ids, and the count of each.</summary>
    public Action<int, int[], long[]>? OnSend;

    private readonly Cart<InventoryItem> _cart;
    private InventoryState _bag = new();
    private int _firstTarget;

    /// <summary>
    /// The stock is unlimited, so the loose count in the bag is the real limit. A picked stack has
    /// nothing left, and the last rule keeps it on the shelf so that a second tap can take it out.
    /// The lambdas read _bag when called, not when made.
    /// </summary>
    public FreightWnd() => _cart = new(_ => long.MaxValue, item => (item.ObjectId, _bag.Loose(item.ObjectId)), stays: item => _cart![item] > 0);

    public void Draw(FreightState? freight, InventoryState bag)
    {
        ScreenRect = default;
        if (freight is not { Open: true })
        {
            if (_cart.Lines.Count > 0) _cart.Clear();
            return;
        }
        // Must come before Follow, which may sort the cart again and then asks _bag for the
        // counts.
        _bag = bag;
        _cart.Follow(freight.Sendable, freight.Serial, bag);
        using var w = MiscUi.Box("货运", "货运", 300, 360, ref ScreenRect);
        if (w.Closed)
        {
            freight.Open = false;
            _cart.Clear();
        }
        else if (freight.To == 0) Targets(w.Content, freight.Targets);
        else Items(w.Content, freight);
    }

    private void Targets(Rect c, List<(int Id, string Name)> targets)
    {
        ZqGui.Label(c with { H = 14 }, "寄给哪个角色（同帐号）：");
        if (targets.Count == 0) ZqGui.Label(c.At(0, 18, c.W, 14), "这个帐号没有其他角色");
        foreach (var row in Kit.Rows(c.Below(18), 28, targets.Count, ref _firstTarget))
            if (ZqGui.Button(row.R with { H = 24 }, targets[row.Index].Name)) OnPick?.Invoke(targets[row.Index].Id);
    }

    private void Items(Rect c, FreightState freight)
    {
        ZqGui.Label(c with { H = 14 }, $"寄给：{TargetName(freight)}　点一下＝整叠加进／拿出");
        foreach (var (item, r) in _cart.Shelf(c.At(0, 18, c.W, c.H - 70)))
        {
            var (count, picked) = (_bag.Loose(item.ObjectId), _cart[item] > 0);
            var cell = item.Cell(r, count, picked);
            if (cell.Asked) cell.Tip(Title(item.ItemId, count), picked ? "<已放进寄件单>" : "");
            // All or nothing: a stack of 500 goes from 0 to 500 and back to 0.
            if (cell.Tapped) _cart.Set(item, picked ? 0 : count);
        }
        ZqGui.Label(c.At(0, c.H - 48, c.W, 14), $"寄件单 {_cart.Lines.Count} 件　金币 {_bag.Adena:N0}", ZqGui.TextWhite);
        if (ZqGui.Button(c.At(0, c.H - 28, 90, 26), "寄出") && _cart.Lines.Count > 0) Send(freight.To);
        if (!ZqGui.Button(c.At(94, c.H - 28, 90, 26), "换人")) return;
        freight.To = 0;
        _cart.Clear();
    }

    private void Send(int to)
    {
        // Both arrays follow the order of Lines, so each count belongs to the id at the same
        // index. They are built before Clear empties that list.
        OnSend?.Invoke(to, [.. _cart.Lines.Select(item => item.ObjectId)], [.. _cart.Lines.Select(item => _cart[item])]);
        _cart.Clear();
    }

    private static string TargetName(FreightState freight)
    {
        foreach (var (id, name) in freight.Targets)
            if (id == freight.To) return name;
        return "";
    }

    private string Title(int itemId, long count)
    {
        var name = MiscUi.Name(ItemName, itemId);
        return count > 1 ? Texts.Of($"{name} ×{count:N0}") : name;
    }
}
