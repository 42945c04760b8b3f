using System.Globalization;
using System.Text;
using Zq.Data.Common;

namespace Zq.Data.Zqtext;

/// <summary>The tab-separated files in <see cref="Names.Dir"/>. A missing file has no lines.</summary>
internal static class TextTable
{
    public static FileTable<T> Of<T>(Func<T> read, params string[] files) where T : class => new(() => Names.Dir, files, read);

    public static string[] Lines(string file) =>
        ClientPaths.Find(Names.Dir, file) is { } path ? File.ReadAllLines(path, Encoding.UTF8) : [];

    /// <summary>The rows with a number in column 0 and at least <paramref name="columns"/> columns, in file order.</summary>
    public static IEnumerable<(int Id, string[] Row)> Keyed(string file, int columns = 2)
    {
        foreach (var row in Names.Rows(file))
            if (row.Length >= columns && TryInt(row[0], out var id)) yield return (id, row);
    }

    public static bool TryInt(string text, out int value) =>
        int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out value);

    public static bool TryLong(string text, out long value) =>
        long.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out value);

    /// <summary>The column as a number; 0 when it is missing or none.</summary>
    public static int Int(string[] row, int column) => column < row.Length && TryInt(row[column], out var value) ? value : 0;
}
