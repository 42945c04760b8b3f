using Zq.Engine.Basics;

namespace Zq.World.Render;

/// <summary>The books of a cache: how often each key is used, since when it is not, and whose turn it is to go.</summary>
public sealed class IdlePool<T> where T : notnull
{
    private readonly Dictionary<T, int> _uses = [];
    private readonly Dictionary<T, double> _idleSince = [];
    private readonly List<(double Since, T Key)> _oldestFirst = [];

    /// <summary>Of the idle keys.</summary>
    public int Count => _idleSince.Count;

    public int UsedCount => _uses.Count;
    public IEnumerable<T> Keys => _idleSince.Keys;

    public bool InUse(T key) => _uses.ContainsKey(key);

    public void Use(T key)
    {
        _uses[key] = _uses.GetValueOrDefault(key) + 1;
        Unmark(key);
    }

    public void Unuse(T key)
    {
        if (!_uses.Remove(key, out var uses)) return;
        if (uses > 1) _uses[key] = uses - 1;
        else MarkIdle(key);
    }

    /// <summary>Idle from now on, unless it is in use or was idle before.</summary>
    public void MarkIdle(T key)
    {
        if (!InUse(key)) _idleSince.TryAdd(key, Time.RealNow);
    }

    public void Unmark(T key) => _idleSince.Remove(key);

    /// <summary>
    /// Evicts the longest idle keys, as far as there are more than <paramref name="keep"/> or they have been idle for
    /// <paramref name="seconds"/>. Answers how many went.
    /// </summary>
    /// <param name="spared">Asked with a key and its idle seconds; true keeps it this time.</param>
    public int Trim(int keep, float seconds, int most, Action<T> evict, Func<T, double, bool>? spared = null)
    {
        var now = Time.RealNow;
        _oldestFirst.Clear();
        foreach (var (key, since) in _idleSince)
            if (spared?.Invoke(key, now - since) != true) _oldestFirst.Add((since, key));
        _oldestFirst.Sort(static (a, b) => a.Since.CompareTo(b.Since));

        var gone = 0;
        foreach (var (since, key) in _oldestFirst)
        {
            if (gone == most || Count <= keep && now - since < seconds) break;
            Unmark(key);
            evict(key);
            gone++;
        }
        return gone;
    }

    public void Clear()
    {
        _uses.Clear();
        _idleSince.Clear();
    }
}
