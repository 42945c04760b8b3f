namespace Zq.Engine.Scenes;

/// <summary>An item that remembers its place in a <see cref="LiveList{T}"/>.</summary>
internal interface ILiveItem { int LiveSlot { get; set; } }

/// <summary>The live components of one kind, in no order: adding and removing cost the same for ten and ten thousand.</summary>
internal sealed class LiveList<T> where T : class, ILiveItem
{
    private T[] _items = new T[16];

    public int Count { get; private set; }
    public ReadOnlySpan<T> Items => new(_items, 0, Count);

    public void Add(T item)
    {
        if (Count == _items.Length) Array.Resize(ref _items, Count * 2);
        item.LiveSlot = Count;
        _items[Count++] = item;
    }

    public void Remove(T item)
    {
        var last = _items[--Count];
        _items[item.LiveSlot] = last;
        last.LiveSlot = item.LiveSlot;
        _items[Count] = null!;
        item.LiveSlot = -1;
    }
}
