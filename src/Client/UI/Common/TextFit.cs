using System.Text.RegularExpressions;
using Zq.Engine.UI;

namespace Zq.UI.Common;

/// <summary>
/// Brings a text into its place without a clip's help, since a number that has lost a digit reads as another one. First the
/// letters shrink, then words give way to "…", and only then numbers are written in thousands, millions and so on.
/// All sizes are pixels.
/// </summary>
public static partial class TextFit
{
    private const float Smallest = 0.7f, Slack = 0.5f;
    private const int MostKept = 1024, LongestLine = 256;
    private const string Units = "KMBTQ";

    private static readonly Dictionary<(string Text, int Size, bool Bold, int Width), string> Shortened = [], Cut = [];

    [GeneratedRegex(@"[0-9]+(?:,[0-9]{3}(?![0-9]))*(?:\.[0-9]+)?K?")]
    private static partial Regex Number { get; }

    /// <summary>Lowers the style's size until the text has room, by three tenths at most; false when that is not enough.</summary>
    public static bool Shrink(string text, GuiStyle style, float width, float height)
    {
        var least = (int)MathF.Ceiling(Smallest * style.FontSize);
        for (; !Fits(text, style, width, height); style.FontSize--)
            if (style.FontSize <= least) return false;
        return true;
    }

    /// <summary>One line in the style's size. Its numbers may stand out a little, where they can get no shorter.</summary>
    public static string Shorten(string text, GuiStyle style, float width) => Kept(Shortened, text, style, width, static (text, style, width) =>
    {
        text = text.ReplaceLineEndings(" ");
        if (text.Length > LongestLine) text = $"{text.AsSpan(0, LongestLine).TrimEnd("0123456789,.")}…";
        while (!Fits(text, style, width) && FewerLetters(text) is { } shorter) text = shorter;
        var whole = text;
        for (var digits = 9; digits >= 3 && !Fits(text, style, width); digits--) text = FewerDigits(whole, digits);
        return Fits(text, style, width + 2 * style.FontSize) ? text : BeforeCutNumber(text, style, width - style.FontSize);
    });

    /// <summary>For a line that a clip cuts off at its right end: it ends before a number that the clip would run through.</summary>
    public static string EndBetweenNumbers(string text, GuiStyle style, float width) =>
        Fits(text, style, width) ? text : Kept(Cut, text, style, width, BeforeCutNumber);

    private static string BeforeCutNumber(string text, GuiStyle style, float width)
    {
        foreach (var number in Number.EnumerateMatches(text))
            if (!Fits(text[..(number.Index + number.Length)], style, width)) return text[..number.Index] + "…";
        return text;
    }

    // The last line's descent may be cut. No letter is wider than it is high, which spares most lines the measuring.
    private static bool Fits(string text, GuiStyle style, float width, float height = 0) => style.WordWrap
        ? style.CalcHeight(text, width) <= height + style.FontSize / 4f
        : text.Length * style.FontSize + style.Padding.Left + style.Padding.Right <= width || style.CalcSize(text).X <= width + Slack;

    private static string Kept(
        Dictionary<(string, int, bool, int), string> kept, string text, GuiStyle style, float width, Func<string, GuiStyle, float, string> make)
    {
        var key = (text, style.FontSize, style.Bold, (int)width);
        if (kept.TryGetValue(key, out var made)) return made;
        if (kept.Count >= MostKept) kept.Clear();
        return kept[key] = make(text, style, width);
    }

    /// <summary>Takes from the middle of the longest stretch between numbers; null when none has anything to spare.</summary>
    private static string? FewerLetters(string text)
    {
        var (start, length) = (0, 0);
        foreach (var range in Number.EnumerateSplits(text))
            if (range.GetOffsetAndLength(text.Length) is var stretch && stretch.Length > length) (start, length) = stretch;
        if (length < 4) return null;

        var from = start + length / 2 - 1;
        var to = from + 2;
        if (char.IsLowSurrogate(text[from])) from--;
        if (char.IsLowSurrogate(text[to])) to++;
        return $"{text.AsSpan(0, from)}…{text.AsSpan(to)}";
    }

    /// <summary>With three digits, 1,234,567 → "1.2M" and 250000K → "250M". Never rounded up.</summary>
    private static string FewerDigits(string text, int most) => Number.Replace(text, number =>
    {
        var digits = number.Value.Replace(",", "").Replace("K", "000");
        var steps = Math.Min((digits.Length - most + 2) / 3, Units.Length);
        if (steps <= 0 || digits.Contains('.')) return number.Value;
        var left = digits.Length - 3 * steps;
        var tenth = left == 1 && digits[1] != '0' ? $".{digits[1]}" : "";
        return $"{digits.AsSpan(0, left)}{tenth}{Units[steps - 1]}";
    });
}
