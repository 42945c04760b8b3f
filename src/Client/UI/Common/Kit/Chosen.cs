namespace Zq.UI.Common;

/// <summary>
/// The selected line of a list that the server refills. It is known by place and key, and is given up when another
/// entry comes to lie there: no button acts on something that the player didn't choose.
/// </summary>
public struct Chosen<TKey> where TKey : IEquatable<TKey>
{
    private int? _index;
    private TKey? _key;

    public void Set(int index, TKey key) => (_index, _key) = (index, key);

    public void Clear() => _index = null;

    /// <summary>Its place in the list as it is now, or -1.</summary>
    public int In<T>(List<T> list, Func<T, TKey> keyOf)
    {
        if (_index is { } i && i < list.Count && keyOf(list[i]).Equals(_key)) return i;
        Clear();
        return -1;
    }
}
