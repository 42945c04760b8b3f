using Zq.Data.Common;

namespace Zq.Data.Zqtext;

/// <summary>The dye symbols that characters wear.</summary>
public static class Hennas
{
    public sealed record Row(int Id, int DyeItem, string Name, string Icon, string Add);

    private static Dictionary<int, Row>? _rows;

    public static Row? Get(int symbol) => (_rows ??= Load()).GetValueOrDefault(symbol);

    static Hennas() => DataCaches.Register(all: Forget, misses: Forget);

    private static void Forget() => _rows = null;

    private static Dictionary<int, Row> Load()
    {
        var rows = new Dictionary<int, Row>();
        foreach (var (id, row) in TextTable.Keyed("hennagrp.tsv", columns: 5))
            rows[id] = new Row(id, TextTable.Int(row, 1), row[2], row[3], row[4]);
        return rows;
    }
}
