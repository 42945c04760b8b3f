namespace Zq.Engine.Scenes;

/// <summary>
/// The components of one pass, sorted by <see cref="Component.Order"/>. Adding and removing are legal while
/// the pass runs: a removed one is skipped at once, an added one joins in the next pass. A component's slot is its place
/// in the pass, -1 when it has none, and below that its place among the new ones, counted from -2 down.
/// </summary>
internal sealed class CallList(Func<Component, int> slot, Action<Component, int> setSlot)
{
    private readonly List<Component?> _items = [], _new = [];
    private int _running, _holes;

    public int Count => _items.Count;
    public Component? this[int i] => _items[i];

    public void Add(Component component)
    {
        if (slot(component) != -1) return;
        setSlot(component, -2 - _new.Count);
        _new.Add(component);
    }

    public void Remove(Component component)
    {
        var i = slot(component);
        if (i == -1) return;
        if (i < 0) _new[-2 - i] = null;
        else
        {
            _items[i] = null;
            _holes++;
        }
        setSlot(component, -1);
    }

    public void Begin()
    {
        if (_running++ > 0) return;
        if (_holes > 0) Compact();
        if (_new.Count > 0) Join();
    }

    public void End() => _running--;

    private void Compact()
    {
        var to = 0;
        for (var i = 0; i < _items.Count; i++)
        {
            if (_items[i] is not { } item) continue;
            _items[to] = item;
            setSlot(item, to++);
        }
        _items.RemoveRange(to, _items.Count - to);
        _holes = 0;
    }

    /// <summary>Each new one goes behind all of its order.</summary>
    private void Join()
    {
        var moved = _items.Count;
        foreach (var component in _new)
        {
            if (component == null) continue;
            var at = EndOf(component.Order);
            _items.Insert(at, component);
            moved = Math.Min(moved, at);
        }
        _new.Clear();
        for (var i = moved; i < _items.Count; i++) setSlot(_items[i]!, i);
    }

    private int EndOf(int order)
    {
        var (low, high) = (0, _items.Count);
        while (low < high)
        {
            var middle = (low + high) / 2;
            if (_items[middle]!.Order <= order) low = middle + 1;
            else high = middle;
        }
        return low;
    }
}
