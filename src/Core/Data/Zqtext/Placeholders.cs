using System.Text;

namespace Zq.Data.Zqtext;

/// <summary>Puts parameter texts in the place of markers such as "$s1" or "$C12".</summary>
internal static class Placeholders
{
    /// <summary>
    /// One pass, so that a parameter (a player's name, say) which looks like a marker stays as it is. A marker without a
    /// parameter stays; a parameter that is null removes its marker.
    /// </summary>
    public static string Fill(string text, IReadOnlyList<string?>? parameters, string letters)
    {
        if (parameters is null || parameters.Count == 0 || !text.Contains('$')) return text;

        var filled = new StringBuilder(text.Length + 32);
        var done = 0;
        for (var i = text.IndexOf('$'); i >= 0; i = text.IndexOf('$', i + 1))
        {
            if (i + 2 >= text.Length || !letters.Contains(text[i + 1])) continue;

            var (number, end) = Number(text, i + 2, parameters.Count);
            if (number == 0) continue;
            filled.Append(text, done, i - done).Append(parameters[number - 1]);
            done = end;
            i = end - 1;
        }
        return done == 0 ? text : filled.Append(text, done, text.Length - done).ToString();
    }

    // As many digits as still name a parameter: with three parameters "$s12" is the first, followed by a 2.
    private static (int Number, int End) Number(string text, int i, int highest)
    {
        var number = 0;
        while (i < text.Length && char.IsAsciiDigit(text[i]) && number * 10 + (text[i] - '0') is > 0 and var next && next <= highest)
        {
            number = next;
            i++;
        }
        return (number, i);
    }
}
