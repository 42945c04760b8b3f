/*
 * Edits a copy of the player's store and hands it over only when he starts. Load fills _list when
 * _refill reports a new state; afterwards each change to the lines, and each new bag version,
 * passes through Edited, which trims counts, rebuilds the candidates and adds up the total. A tap
 * in either grid opens the prompt in _qty, whose callbacks change _list later. While it is busy,
 * the grids, the foot buttons and the package box ignore taps. Lines are matched by Key, whose
 * meaning depends on whether the store sells or buys.
 */
using Zq.Engine;
using Zq.State.Items;
using Zq.State.Trade;
using Zq.UI.Common;

namespace Zq.UI.Windows;

/// <summary>Where the player sets up a store of his own: what it sells or buys, how many, at which price, under which sign.</summary>
public sealed class MyStoreWnd
{
    public const string WN = PrivateStoreWnd.WN;
    private const string Boxes = "我的摊位.";
    private const long MostWanted = 999_999_999;
    private const float SignH = 22;

    private static readonly WindowFrame Frame = new("我的摊位", "", 263, 395, Spots.BesideMiddle(80)) { Layout = WN };

    public bool Open;
    public Rect ScreenRect;
    public string Msg = "";
    public Func<int, string> ItemName = _ => "";

    /// <summary>Selling, as a package, the sign, the lines.</summary>
    public Action<bool, bool, string, List<MyStoreLine>>? OnStart;

    /// <summary>Gets whether it was a store that sells.</summary>
    public Action<bool>? OnQuit;

    /// <summary>Closed without starting or quitting.</summary>
    public Action<MyStoreState>? OnClose;

    /// <summary>The window's own copy of the store's lines, and the candidates that are not in it.</summary>
    private readonly List<MyStoreLine> _list = [], _unlisted = [];

    private readonly QtyPrompt _qty = new();
    private InventoryState _bag = new();
    /// <summary>
    /// Bag version that Edited last worked with; a different one means the lists may be out of
    /// date.
    /// </summary>
    private int _bagSeen;
    private MyStoreLine? _sel;
    private Refill _refill;
    private bool _package;
    private int _topRow, _botRow;
    private long _total;
    private string _note = "";

    public void Draw(MyStoreState? store, InventoryState bag)
    {
        ScreenRect = default;
        if (!Open || store == null) return;
        // Must be set before Load and Edited, which read the bag through Most.
        _bag = bag;
        // Load ends in Edited itself, hence the else. A mere bag change keeps the player's edits
        // and his selection.
        if (_refill.Happened(store, store.Serial)) Load(store);
        else if (_bagSeen != bag.Version) Edited(store, _sel);
        using var w = Frame.Draw(true, ref ScreenRect, store.Selling ? "个人商店（出售）设定" : "个人商店（收购）设定", SignH);
        if (w.Closed)
        {
            Close(store);
            return;
        }

        using var about = ZqGui.About(store.Serial);
        Candidates(w.UpperList("物品"), store);
        Lines(w.LowerList(store.Selling ? "出售清单" : "收购清单"), store);
        var box = w.InfoBox();
        Information(box with { H = box.H + SignH }, store);
        Kit.Note(w.At(10, w.R.H - 51, 240, 14), _note);
        if (!_qty.Busy)
        {
            if (w.FootButton(0, "收摊")) Quit(store);
            if (w.FootButton(1, "关闭")) Close(store);
            if (w.FootButton(2, "开始")) Start(store);
        }
        // Comes after the buttons, so the press that ends the prompt cannot also reach a button in
        // the same draw: they were already passed over while it was busy.
        _qty.Draw(w.R);
    }

    private void Load(MyStoreState store)
    {
        // An open prompt holds a line of the old list, and its answer would go to a line no longer
        // shown.
        _qty.Cancel();
        _package = store.Package;
        _topRow = _botRow = 0;
        _list.Clear();
        foreach (var listed in store.Listed)
        {
            // Prefers the item as it stands among the candidates and falls back on the listed one.
            // A new line is built so that editing does not alter the store's state.
            var own = store.Have.Find(candidate => Key(store, candidate) == Key(store, listed)) ?? listed;
            _list.Add(new MyStoreLine { Item = own.Item, Price = listed.Price, RefPrice = listed.RefPrice, Count = listed.Count });
        }
        Edited(store, null);
    }

    /// <summary>Sorts out both lists after a change of this one or of the bag, which may have lost what was listed.</summary>
    private void Edited(MyStoreState store, MyStoreLine? selected)
    {
        _bagSeen = _bag.Version;
        // In a selling store, a line of 10 shrinks to 6 when the bag holds 6, and to 0 when the
        // item is gone. The removal below relies on this having run first.
        foreach (var line in _list) line.Count = Math.Min(line.Count, Most(store, line));
        _list.RemoveAll(line => line.Count == 0);
        (_sel, _note) = (selected != null && _list.Contains(selected) ? selected : null, "");

        // A server may leave out of the candidates what is in the store.
        var listed = _list.Select(line => Key(store, line)).ToHashSet();
        // Lines that the state lists but does not offer as candidates. Adding them lets an item
        // reappear above when the player takes it out of the store.
        var others = store.Listed.ExceptBy(store.Have.Select(line => Key(store, line)), line => Key(store, line));
        _unlisted.Clear();
        // When selling, this also leaves out candidates of which the bag no longer holds any.
        _unlisted.AddRange(store.Have.Concat(others).Where(candidate => !listed.Contains(Key(store, candidate)) && Most(store, candidate) > 0));
        // Lines of 3 at 100 and 2 at 50 come to 400.
        _total = _list.Aggregate(0L, (sum, line) => Amounts.Sum(sum, Amounts.Product(line.Price, line.Count)));
    }

    /// <summary>A store sells this very item, but buys any of its kind.</summary>
    private static int Key(MyStoreState store, MyStoreLine line) => store.Selling ? line.Item.ObjectId : line.Item.ItemId;

    /// <summary>
    /// Selling is bound by the bag, buying only by a fixed cap, since the goods are not the
    /// player's yet.
    /// </summary>
    private long Most(MyStoreState store, MyStoreLine line) => store.Selling ? _bag.Loose(line.Item.ObjectId) : MostWanted;

    private void Candidates(Rect area, MyStoreState store)
    {
        foreach (var (candidate, r) in Kit.Grid(area, _unlisted, ref _topRow))
        {
            var cell = candidate.Item.Cell(r, store.Selling ? Most(store, candidate) : 0);
            if (cell.Asked) cell.Tip(Title(candidate), $"参考价 {candidate.RefPrice:N0}");
            if (!_qty.Busy && cell.Tapped) AskToAdd(store, candidate);
        }
    }

    private void AskToAdd(MyStoreState store, MyStoreLine candidate)
    {
        var most = Most(store, candidate);
        // A reference price of 0 means there is none to suggest.
        long? usual = candidate.RefPrice > 0 ? candidate.RefPrice : null;
        // The count starts at all he has when selling and at 1 when buying.
        _qty.AskWithPrice(Title(candidate), most, store.Selling ? most : 1, usual, candidate.RefPrice, (count, price) =>
        {
            _list.Add(new MyStoreLine { Item = candidate.Item, Count = count, Price = price, RefPrice = candidate.RefPrice });
            // Selects the new line; the rebuild in Edited is what takes its item out of the
            // candidates.
            Edited(store, _list[^1]);
        });
    }

    private void Lines(Rect area, MyStoreState store)
    {
        foreach (var (line, r) in Kit.Grid(area, _list, ref _botRow))
        {
            var cell = line.Item.Cell(r, line.Count, line == _sel);
            if (cell.Asked) cell.Tip(Title(line), $"数量 {line.Count:N0}", $"单价 {line.Price:N0}");
            if (!_qty.Busy && cell.Tapped) AskToChange(store, line);
        }
    }

    private void AskToChange(MyStoreState store, MyStoreLine line)
    {
        // Selected at the tap, so the line stays marked even if the prompt is given up.
        _sel = line;
        _qty.AskWithPrice(Title(line), Most(store, line), line.Count, line.Price, line.RefPrice, Change, TakeBack);

        void Change(long count, long price)
        {
            (line.Count, line.Price) = (count, price);
            // Should the count be 0, Edited removes the line and clears the selection.
            Edited(store, line);
        }

        void TakeBack()
        {
            _list.Remove(line);
            Edited(store, null);
        }
    }

    private void Information(Rect box, MyStoreState store)
    {
        Kit.Group(box);
        var head = box.At(6, 5, box.W - 12, 14);
        if (_sel != null) ZqGui.Label(head, $"{Title(_sel)}　{_sel.Count:N0} 个 × {_sel.Price:N0}", ZqGui.TextWhite);
        else ZqGui.Label(head, "点上面的物品放进清单（点下面的改数量、单价）");

        ZqGui.Label(box.At(6, 25, 30, 14), "招牌");
        Msg = TextBox.Draw(box.At(34, 22, 204, 18), Boxes + "招牌", Msg, 29);
        if (store.Selling)
        {
            Kit.CheckBox(box.At(6, 46, 13, 13), _package);
            ZqGui.Label(box.At(23, 44, 80, 16), "整批出售");
            // The tap area is larger than the box and takes in its caption.
            if (!_qty.Busy && Kit.Tapped(box.At(3, 41, 90, 22))) _package = !_package;
        }
        ZqGui.Value(box.At(75, 45, box.W - 81, 16), $"合计 {_total:N0}", TooDear(store) ? ZqGui.TextRed : null);
    }

    /// <summary>
    /// Only a buying store has to cover its total: 400 with 399 in the purse keeps it from
    /// starting.
    /// </summary>
    private bool TooDear(MyStoreState store) => !store.Selling && _bag.Adena < _total;

    private void Start(MyStoreState store)
    {
        _note = _list.Count == 0 ? "清单是空的" : TooDear(store) ? "金币不够付收购的钱" : "";
        if (_note != "") return;
        TextBox.Release(Boxes);
        // The package flag is sent as false for a buying store, whatever was ticked before. The
        // list is copied, but its line objects are the window's own.
        OnStart?.Invoke(store.Selling, store.Selling && _package, Msg, [.. _list]);
        Open = false;
    }

    private void Quit(MyStoreState store)
    {
        // Quitting and starting do not raise OnClose, so the receiver can tell the three endings
        // apart.
        OnQuit?.Invoke(store.Selling);
        Open = false;
    }

    private void Close(MyStoreState store)
    {
        Open = false;
        // The frame can be closed while the prompt is open, unlike the foot buttons, so the prompt
        // is cancelled here.
        _qty.Cancel();
        TextBox.Release(Boxes);
        OnClose?.Invoke(store);
    }

    private string Title(MyStoreLine line) => Texts.ItemTitle(ItemName, line.Item.ItemId, line.Item.Enchant);
}
