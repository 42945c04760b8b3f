using System.Globalization;
using System.Net;
using System.Text.RegularExpressions;

namespace Zq.UI.Html;

// HTML text to a tree. Every scan goes forward only: the time grows with the length, whatever a page holds.
public sealed partial class ZqHtmlPage
{
    private const int DeepestElement = 100;
    private const float LargestNumber = 100_000;

    private static readonly HashSet<string> Empty = ["br", "br1", "img", "button", "edit", "combobox", "multiedit", "hr"];
    private static readonly Dictionary<string, string> NoAttributes = [];

    /// <summary>An element, or a text when it has no tag.</summary>
    public sealed class El
    {
        public string? Tag, Text;
        public Dictionary<string, string> A = NoAttributes;
        public readonly List<El> Kids = [];
        public El? Up;

        internal int Depth;

        public string? Get(string name, string? otherwise = null) => A.GetValueOrDefault(name, otherwise!);

        public float Num(string name, float otherwise)
        {
            if (!A.TryGetValue(name, out var text)) return otherwise;
            var s = text.AsSpan().Trim();
            if (s.EndsWith("%")) s = s[..^1];
            if (!float.TryParse(s, NumberStyles.Float, CultureInfo.InvariantCulture, out var n) || !float.IsFinite(n)) return otherwise;
            return MathF.Abs(n) < 0.001f ? 0 : Math.Clamp(n, -LargestNumber, LargestNumber);     // widths are divided by their sum
        }

        public bool Pct(string name) => A.TryGetValue(name, out var text) && text.AsSpan().TrimEnd().EndsWith("%");
    }

    public static El Parse(string? html)
    {
        var text = html ?? "";
        if (text.IndexOf("</html>", StringComparison.OrdinalIgnoreCase) is >= 0 and var end) text = text[..end];
        text = Without(text, "<!--", "-->");
        text = Without(text, "<?", "?>");

        var root = new El { Tag = "root" };
        var current = root;
        var at = 0;
        var titlesEnd = true;
        foreach (var tag in Tags(text))
        {
            if (tag.Start < at) continue;   // in the title
            AddText(current, text[at..tag.Start]);
            at = tag.End;
            if (tag is { Closing: true, Name: "br" }) Open(current, "br1", NoAttributes);     // many write </br> for <br>, and some both
            else if (tag.Closing) current = Close(current, tag.Name);
            else if (tag.Name == "title")
            {
                var close = titlesEnd ? text.IndexOf("</title", at, StringComparison.OrdinalIgnoreCase) : -1;
                titlesEnd = close >= 0;
                if (!titlesEnd) continue;
                var closed = text.IndexOf('>', close);
                at = closed < 0 ? text.Length : closed + 1;
            }
            else current = Open(current, tag.Name, Attributes(text, tag));
        }
        AddText(current, text[at..]);
        return root;
    }

    /// <summary>A tag's beginning, with the first letter of its name; any other "&lt;" is text.</summary>
    [GeneratedRegex("</?[a-zA-Z]")]
    private static partial Regex TagStart { get; }

    /// <param name="Name">In lower case.</param>
    internal readonly record struct TagAt(int Start, int NameEnd, int End, string Name, bool Closing);

    /// <summary>All tags in their order, with one more where a link that nobody closes ends: with its line, or where the next one begins.</summary>
    internal static IEnumerable<TagAt> Tags(string text)
    {
        var neverCloses = false;
        for (var at = 0; NextTag(text, at) is { } tag; at = tag.End)
        {
            if (neverCloses && tag.Name is "a" or "br" or "br1" or "p" or "hr" or "td" or "th" or "tr" or "table" or "center")
            {
                neverCloses = false;
                yield return new TagAt(tag.Start, tag.Start, tag.Start, "a", Closing: true);
            }
            if (tag is { Name: "a", Closing: false }) neverCloses = LinkTag.Match(text, tag.End).Groups[1].Length == 0;
            yield return tag;
        }
    }

    [GeneratedRegex(@"<(/?)a\b", RegexOptions.IgnoreCase)]
    private static partial Regex LinkTag { get; }

    /// <summary>The next "&lt;name ...&gt;" or "&lt;/name ...&gt;".</summary>
    private static TagAt? NextTag(string text, int from)
    {
        var start = TagStart.Match(text, from);
        if (!start.Success) return null;
        var name = start.Index + start.Length - 1;
        var end = TagEnd(text, name);
        if (end < 0) return null;
        var after = name;
        while (IsWord(text[after])) after++;
        return new TagAt(start.Index, after, end + 1, text[name..after].ToLowerInvariant(), start.Length == 3);
    }

    /// <summary>
    /// Many a button is an arrow: a "&gt;" in a quoted value ends no tag. A quote that is closed only behind the next tag,
    /// or in the middle of a text, is a slip of the hand.
    /// </summary>
    private static int TagEnd(string text, int from)
    {
        var end = text.IndexOf('>', from);
        for (var i = from; i < end; i++)
        {
            if (text[i] is not ('"' or '\'') || !text.AsSpan(from, i - from).TrimEnd().EndsWith("=")) continue;
            var close = text.IndexOf(text[i], i + 1);
            var later = close < end ? end : text.IndexOf('>', close);
            if (close < 0 || later < 0 || !(text[close + 1] is '>' or '/' || char.IsWhiteSpace(text[close + 1]))) continue;
            if (close > end && TagStart.IsMatch(text.AsSpan(end, close - end))) continue;
            (i, end) = (close, later);
        }
        return end;
    }

    private static bool IsWord(char c) => char.IsLetterOrDigit(c) || c == '_' || char.GetUnicodeCategory(c) is
        UnicodeCategory.NonSpacingMark or UnicodeCategory.SpacingCombiningMark or UnicodeCategory.ConnectorPunctuation;

    /// <summary>name="value", name='value' or name=value; a name without a value is none.</summary>
    internal static Dictionary<string, string> Attributes(string text, TagAt tag)
    {
        if (tag.Closing) return NoAttributes;
        var s = text.AsSpan(tag.NameEnd, tag.End - 1 - tag.NameEnd);
        var found = NoAttributes;
        var i = 0;
        while (i < s.Length)
        {
            if (!IsName(s[i]))
            {
                i++;
                continue;
            }
            var name = i;
            while (i < s.Length && IsName(s[i])) i++;
            var nameEnd = i;
            var value = SkipBlanks(s, i);
            if (value >= s.Length || s[value] != '=') continue;
            value = SkipBlanks(s, value + 1);
            if (value >= s.Length) break;

            var length = s[value] is '"' or '\'' ? s[(value + 1)..].IndexOf(s[value]) : -1;
            if (length >= 0)
            {
                value++;
                i = value + length + 1;
            }
            else
            {
                i = value;
                while (i < s.Length && !char.IsWhiteSpace(s[i])) i++;
                length = i - value;
            }
            if (found == NoAttributes) found = [];
            found[s[name..nameEnd].ToString().ToLowerInvariant()] = s.Slice(value, length).ToString();
        }
        return found;

        static bool IsName(char c) => c == '-' || IsWord(c);

        static int SkipBlanks(ReadOnlySpan<char> s, int i)
        {
            while (i < s.Length && char.IsWhiteSpace(s[i])) i++;
            return i;
        }
    }

    /// <summary>Closes the nearest open element of that name with all that was opened in it; without one the tag counts for nothing.</summary>
    private static El Close(El current, string name)
    {
        for (var e = current; e.Up != null; e = e.Up)
            if (e.Tag == name) return e.Up;
        return current;
    }

    private static El Open(El current, string name, Dictionary<string, string> attributes)
    {
        // A cell ends the cell before it, a row the row: many pages leave out the closing tags.
        if (name is "td" or "th" or "tr")
            for (var e = current; e.Up != null && e.Tag != "table"; e = e.Up)
                if (name == "tr" ? e.Tag == "tr" : e.Tag is "td" or "th")
                {
                    current = e.Up;
                    break;
                }

        // Deeper ones stand beside each other: pages that never close a <font> look the same. What is in a link stays in it.
        if (current.Depth >= DeepestElement && !Empty.Contains(name))
        {
            if (current.Tag == "a" && name != "a") return current;
            current = current.Up!;
        }
        var element = new El { Tag = name, A = attributes, Up = current, Depth = current.Depth + 1 };
        current.Kids.Add(element);
        return Empty.Contains(name) ? current : element;
    }

    private static void AddText(El parent, string text)
    {
        if (text.Length == 0) return;
        text = text.Replace("\r", "").Replace('\n', ' ').Replace('\t', ' ');
        if (text.Length == 0) return;
        var blank = string.IsNullOrWhiteSpace(text) && !text.Contains("&nbsp;");
        parent.Kids.Add(new El { Text = blank ? " " : WebUtility.HtmlDecode(text), Up = parent });
    }

    private static string Without(string text, string open, string close)
    {
        var start = text.IndexOf(open, StringComparison.Ordinal);
        if (start < 0) return text;
        var kept = new System.Text.StringBuilder(text.Length);
        var at = 0;
        while (start >= 0)
        {
            var end = text.IndexOf(close, start + open.Length, StringComparison.Ordinal);
            if (end < 0) break;
            kept.Append(text, at, start - at);
            at = end + close.Length;
            start = text.IndexOf(open, at, StringComparison.Ordinal);
        }
        return kept.Append(text, at, text.Length - at).ToString();
    }
}
