/*
 * Looks up table rows by the id in column 0: Load builds the dictionary that Table holds, and Get
 * answers null for an unknown id.
 */
using Zq.Data.Common;

namespace Zq.Data.Zqtext;

/// <summary>The dye symbols that characters wear.</summary>
public static class Hennas
{
    public sealed record Row(int Id, int DyeItem, string Name, string Icon, string Add);

    private const string File = "hennagrp.tsv";

    private static readonly FileTable<Dictionary<int, Row>> Table = TextTable.Of(Load, File);

    public static Row? Get(int symbol) => Table.Value.GetValueOrDefault(symbol);

    private static Dictionary<int, Row> Load()
    {
        var rows = new Dictionary<int, Row>();
        // A repeated id keeps its last row, and a DyeItem that is no number becomes 0.
        foreach (var (id, row) in TextTable.Keyed(File, columns: 5))
            rows[id] = new Row(id, TextTable.Int(row, 1), row[2], row[3], row[4]);
        return rows;
    }
}
