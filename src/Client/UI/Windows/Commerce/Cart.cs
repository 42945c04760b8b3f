using System.Runtime.CompilerServices;
using Zq.Engine;
using Zq.State.Items;
using Zq.UI.Common;

namespace Zq.UI.Windows;

/// <summary>
/// What the player has picked from a list of the server, and the two grids that show it: the shelf with what is still
/// to be had, the basket with what is picked. Both are sorted out when the list or the bag changes, not in every pass.
/// <code>
/// if (_cart.Follow(shop.Buy, shop.Serial, bag)) _note = "";
/// foreach (var (line, r) in _cart.Shelf(area)) ...
/// </code>
/// </summary>
/// <param name="stock">How many of a line the list lets him pick.</param>
/// <param name="takes">Which of his own things a line takes, and how many he has now. Two lines for the same thing share them.</param>
/// <param name="stays">Whether a line is on the shelf even if nothing of it is left.</param>
/// <param name="cost">What so many of a line cost.</param>
internal sealed class Cart<T>(Func<T, long> stock, Func<T, (int Thing, long Have)>? takes = null, Func<T, bool>? stays = null,
    Func<T, long, long>? cost = null) where T : class
{
    private readonly Picks<T> _picks = new();
    private readonly Dictionary<int, long> _taken = [];
    private readonly List<T> _shelf = [];
    private IReadOnlyList<T> _source = [];
    private Refill _refill;
    private int _topRow, _botRow, _bag;

    /// <summary>The picked lines in the order of the list. A line of an earlier list is never among them.</summary>
    public List<T> Lines { get; } = [];

    public long Total { get; private set; }

    /// <summary>The picked line that the count buttons change.</summary>
    public T? Selected { get; private set; }

    public long this[T line] => _picks[line];

    /// <summary>Call first in every pass. A new list empties the cart and gives true; another bag leaves in it what is still there.</summary>
    public bool Follow(IReadOnlyList<T> source, int serial, InventoryState bag)
    {
        var refilled = _refill.Happened(source, serial);
        if (!refilled && _bag == bag.Version) return false;
        (_source, _bag) = (source, bag.Version);
        if (refilled) Clear();
        else SortOut();
        return refilled;
    }

    /// <summary>How many more of the line can be picked.</summary>
    public long Left(T line)
    {
        var left = stock(line) - _picks[line];
        return takes?.Invoke(line) is var (thing, have) ? Math.Min(left, have - _taken.GetValueOrDefault(thing)) : left;
    }

    /// <summary>Picks so many, at most the cap and what there is, and selects the line; 0 takes it out.</summary>
    public void Set(T line, long count, long cap = long.MaxValue)
    {
        _picks.Set(line, count, cap);
        Selected = line;
        SortOut();
    }

    public void Add(T line, long count, long cap = long.MaxValue) => Set(line, Amounts.Sum(this[line], count), cap);

    public void SetAll(Func<T, long> count)
    {
        foreach (var line in _source) _picks.Set(line, count(line), long.MaxValue);
        SortOut();
    }

    /// <summary>A tap in the basket: the first selects the line, the second takes it out.</summary>
    public void Tap(T line) => Set(line, line == Selected ? 0 : this[line]);

    /// <summary>A tap on the line's cell, however fast after the last; but none on a line that has moved up under a double click.</summary>
    public bool Tapped(Cell cell, T line) => cell.TappedAgain(RuntimeHelpers.GetHashCode(line));

    public void Clear()
    {
        _picks.Clear();
        Selected = null;
        SortOut();
    }

    /// <summary>Scrolls both grids to their top.</summary>
    public void Rewind() => _topRow = _botRow = 0;

    private void SortOut()
    {
        _taken.Clear();
        Lines.Clear();
        Total = 0;
        foreach (var line in _source)
            if (_picks.Has(line)) PickAgain(line, _picks[line]);
        if (Selected != null && !_picks.Has(Selected)) Selected = null;

        _shelf.Clear();
        foreach (var line in _source)
            if (Left(line) > 0 || stays?.Invoke(line) == true) _shelf.Add(line);
    }

    private void PickAgain(T line, long count)
    {
        _picks.Set(line, 0, 0);
        _picks.Set(line, count, Left(line));
        count = _picks[line];
        if (count == 0) return;
        Lines.Add(line);
        if (takes?.Invoke(line) is var (thing, _)) _taken[thing] = _taken.GetValueOrDefault(thing) + count;
        if (cost != null) Total = Amounts.Sum(Total, cost(line, count));
    }

    public ItemGrid<T> Shelf(Rect area) => Kit.Grid(area, _shelf, ref _topRow);

    public ItemGrid<T> Basket(Rect area) => Kit.Grid(area, Lines, ref _botRow);

    /// <summary>The buttons that change the selected line's count, in a row from that corner on.</summary>
    public void CountButtons(float x, float y, bool withAll, long cap = long.MaxValue)
    {
        if (Selected is not { } line) return;
        var step = Kit.Steps(new Rect(x, y, 28, 17), 30);
        if (step != 0) Add(line, step, cap);
        if (withAll && ZqGui.Button(new Rect(x + 120, y, 36, 17), "全部")) Set(line, cap);
    }
}
