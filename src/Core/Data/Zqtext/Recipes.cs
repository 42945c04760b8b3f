/*
 * Keeps recipes by the id in column 0, with the materials of each parsed from a list packed into
 * column 7. Load builds the dictionary behind Table, and Get answers null for an unknown id.
 */
using Zq.Data.Common;

namespace Zq.Data.Zqtext;

/// <summary>What a crafter needs for an item and what comes of it.</summary>
public static class Recipes
{
    public sealed record Mat(int Item, long Count);

    public sealed record Row(int Id, int BookItem, int Level, int Product, long Count, int MpCost, int Rate, List<Mat> Mats);

    private const string File = "recipe.tsv";

    private static readonly FileTable<Dictionary<int, Row>> Table = TextTable.Of(Load, File);

    public static Row? Get(int id) => Table.Value.GetValueOrDefault(id);

    private static Dictionary<int, Row> Load()
    {
        var rows = new Dictionary<int, Row>();
        foreach (var (id, row) in TextTable.Keyed(File, columns: 8))
        {
            // The result is dropped on purpose: a count that is no number stays 0 and the row is
            // kept.
            _ = TextTable.TryLong(row[4], out var count);
            rows[id] = new Row(id, TextTable.Int(row, 1), TextTable.Int(row, 2), TextTable.Int(row, 3), count,
                TextTable.Int(row, 5), TextTable.Int(row, 6), Materials(row[7]));
        }
        return rows;
    }

    // "item:count,item:count"; anything else between the commas is left out.
    private static List<Mat> Materials(string column)
    {
        var materials = new List<Mat>();
        // "57:3,x,8:1:2" gives only item 57 with count 3, since an entry must split into exactly
        // two numbers; an empty column gives an empty list.
        foreach (var entry in column.Split(','))
            if (entry.Split(':') is [var item, var count] && TextTable.TryInt(item, out var id) && TextTable.TryLong(count, out var number))
                materials.Add(new Mat(id, number));
        return materials;
    }
}
