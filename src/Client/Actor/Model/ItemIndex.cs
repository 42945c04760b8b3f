using Zq.Data.Common;
using Zq.Data.Zqtext;

namespace Zq.Actor.Model;

/// <summary>The entries of an index file by item. Variants of an item borrow its entry.</summary>
internal sealed class ItemIndex<T>(Func<string> folder, string file, Func<Dictionary<int, T>> read) where T : class
{
    private readonly FileTable<Dictionary<int, T>> _table = new(folder, [file], read);

    /// <summary>With the two tables that it was made of, either of which a pack may replace.</summary>
    private (object Index, object Names, Dictionary<string, int> Ids)? _byName;

    public Dictionary<int, T> ById => _table.Value;

    public Task ReadAhead() => _table.ReadAhead();

    /// <summary>The item's own entry, or else that of the first item with the same base name.</summary>
    public T? Alias(int item)
    {
        var index = ById;
        if (index.TryGetValue(item, out var entry)) return entry;
        if (_byName?.Index != index || _byName?.Names != Names.Edition) _byName = (index, Names.Edition, ByItemName(index.Keys));
        return _byName!.Value.Ids.TryGetValue(Names.ItemBase(item), out var other) ? index[other] : null;
    }

    private static Dictionary<string, int> ByItemName(IEnumerable<int> ids)
    {
        var byName = new Dictionary<string, int>(StringComparer.Ordinal);
        foreach (var id in ids)
            if (Names.ItemBase(id) is { Length: > 0 } name) byName[name] = Math.Min(id, byName.GetValueOrDefault(name, id));
        return byName;
    }
}
