namespace Zq.Sandbox.Servers;

/// <summary>What follows the name of a command.</summary>
public static class Words
{
    public static string Word(this string text, int place = 0) => text.Split(' ', StringSplitOptions.RemoveEmptyEntries).ElementAtOrDefault(place) ?? "";

    /// <summary>None where that word is missing or no number.</summary>
    public static int? Number(this string text, int place = 0) => int.TryParse(text.Word(place), out var number) ? number : null;

    /// <summary>The row that the first word names, by its number or its name.</summary>
    public static T? Pick<T>(this string text, IEnumerable<T> rows, Func<T, int> id, Func<T, string> name) where T : class
    {
        var (word, number) = (text.Word(), text.Number());
        return rows.FirstOrDefault(row => id(row) == number || name(row) == word);
    }
}
