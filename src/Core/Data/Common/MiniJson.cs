using System.Globalization;
using System.Text;

namespace Zq.Data.Common;

/// <summary>
/// Reads JSON into plain values: Dictionary&lt;string, object?&gt;, List&lt;object?&gt;, string, double, bool, null.
/// Delimiters are not checked. Whatever is wrong with a text, <see cref="Parse"/> raises a <see cref="FormatException"/>.
/// </summary>
public static class MiniJson
{
    // Deeper nesting than this would end the process with a stack overflow sooner or later.
    private const int MaxDepth = 256;

    // Data files repeat a few dozen keys and small numbers thousands of times.
    private static readonly object[] SmallNumbers = [.. Enumerable.Range(0, 1024).Select(n => (object)(double)n)];
    [ThreadStatic] private static string?[]? _keys;

    private static readonly object True = true, False = false;
    private static readonly double[] PowersOfTen = [1, 1e1, 1e2, 1e3, 1e4, 1e5, 1e6, 1e7, 1e8, 1e9, 1e10, 1e11, 1e12, 1e13, 1e14, 1e15];

    /// <summary>The first value of the text; what follows it is ignored.</summary>
    public static object? Parse(ReadOnlySpan<char> text)
    {
        var i = 0;
        try
        {
            return Value(text, ref i, 0);
        }
        catch (Exception e) when (e is IndexOutOfRangeException or ArgumentOutOfRangeException)
        {
            throw new FormatException("JSON text ends early", e);
        }
    }

    public static object? Value(ReadOnlySpan<char> s, ref int i) => Value(s, ref i, 0);
    public static object? ParseValue(ReadOnlySpan<char> s, ref int i) => Value(s, ref i, 0);
    public static Dictionary<string, object?> Obj(ReadOnlySpan<char> s, ref int i) => Obj(s, ref i, 0);
    public static List<object?> Arr(ReadOnlySpan<char> s, ref int i) => Arr(s, ref i, 0);

    /// <summary>Advances over white space, the ideographic space included.</summary>
    public static void Ws(ReadOnlySpan<char> s, ref int i)
    {
        while (i < s.Length && char.IsWhiteSpace(s[i])) i++;
    }

    /// <summary>The object under the key, or null when there is none.</summary>
    public static Dictionary<string, object?>? O(object? o, string key) => Member(o, key) as Dictionary<string, object?>;

    /// <summary>The list under the key, or null when there is none.</summary>
    public static List<object?>? A(object? o, string key) => Member(o, key) as List<object?>;

    /// <summary>The text under the key, or null when there is none.</summary>
    public static string? S(object? o, string key) => Member(o, key) as string;

    /// <summary>The number under the key, cut toward zero.</summary>
    public static int I(object? o, string key, int fallback = 0) => Member(o, key) is double n ? (int)n : fallback;

    /// <summary>The number under the key.</summary>
    public static double D(object? o, string key, double fallback = 0) => Member(o, key) is double n ? n : fallback;

    /// <summary>True when the object has the key, even for null.</summary>
    public static bool Has(object? o, string key) => o is Dictionary<string, object?> map && map.ContainsKey(key);

    private static object? Member(object? o, string key) => o is Dictionary<string, object?> map ? map.GetValueOrDefault(key) : null;

    private static object? Value(ReadOnlySpan<char> s, ref int i, int depth)
    {
        Ws(s, ref i);
        switch (s[i])
        {
            case '"': return Str(s, ref i);
            case '[': return Arr(s, ref i, depth + 1);
            case '{': return Obj(s, ref i, depth + 1);
        }

        var rest = s[i..];
        if (rest.StartsWith("true")) { i += 4; return True; }
        if (rest.StartsWith("false")) { i += 5; return False; }
        if (rest.StartsWith("null")) { i += 4; return null; }
        return Number(s, ref i);
    }

    private static object Number(ReadOnlySpan<char> s, ref int i)
    {
        var start = i;
        var negative = s[i] == '-';
        if (negative) i++;

        var first = i;
        var whole = 0L;
        while (i < s.Length && i - first < 18 && char.IsAsciiDigit(s[i])) whole = whole * 10 + (s[i++] - '0');
        if (i > first && (i == s.Length || !InNumber(s[i])))
        {
            if (negative) return -(double)whole;
            return whole < SmallNumbers.Length ? SmallNumbers[whole] : (double)whole;
        }
        if (i > first && s[i] == '.' && Decimals(s, ref i, whole, i - first) is { } value) return negative ? -value : value;

        i = start;
        return LongNumber(s, ref i);
    }

    // Up to 15 digits both the digits and the power of ten are exact, and so one division rounds as a full parser does.
    private static double? Decimals(ReadOnlySpan<char> s, ref int i, long digits, int count)
    {
        var at = i + 1;
        while (at < s.Length && count < 15 && char.IsAsciiDigit(s[at]))
        {
            digits = digits * 10 + (s[at++] - '0');
            count++;
        }
        if (count > 15 || (at < s.Length && InNumber(s[at]))) return null;

        var places = at - i - 1;
        i = at;
        return digits / PowersOfTen[places];
    }

    /// <summary>The longest run of number characters, fractions and exponents included.</summary>
    internal static double LongNumber(ReadOnlySpan<char> s, ref int i)
    {
        var start = i;
        while (i < s.Length && InNumber(s[i])) i++;
        return double.Parse(s[start..i], NumberStyles.Float, CultureInfo.InvariantCulture);
    }

    private static bool InNumber(char c) => char.IsAsciiDigit(c) || c is '+' or '-' or '.' or 'e' or 'E';

    private static Dictionary<string, object?> Obj(ReadOnlySpan<char> s, ref int i, int depth)
    {
        Enter(s, ref i, depth);
        var map = new Dictionary<string, object?>(4);
        if (s[i] != '}')
        {
            while (true)
            {
                Ws(s, ref i);
                var key = Key(s, ref i);
                Ws(s, ref i);
                i++;
                map[key] = Value(s, ref i, depth);
                Ws(s, ref i);
                if (s[i] != ',') break;
                i++;
            }
        }
        i++;
        return map;
    }

    private static List<object?> Arr(ReadOnlySpan<char> s, ref int i, int depth)
    {
        Enter(s, ref i, depth);
        var list = new List<object?>();
        if (s[i] != ']')
        {
            while (true)
            {
                list.Add(Value(s, ref i, depth));
                Ws(s, ref i);
                if (s[i] != ',') break;
                i++;
            }
        }
        i++;
        return list;
    }

    private static void Enter(ReadOnlySpan<char> s, ref int i, int depth)
    {
        if (depth > MaxDepth) throw new FormatException($"JSON nested deeper than {MaxDepth}");
        i++;
        Ws(s, ref i);
    }

    private static string Key(ReadOnlySpan<char> s, ref int i)
    {
        var length = s[(i + 1)..].IndexOfAny('"', '\\');
        if (length is <= 0 or > 24 || s[i + 1 + length] == '\\') return Str(s, ref i);

        var key = s.Slice(i + 1, length);
        i += length + 2;
        var keys = _keys ??= new string?[512];
        ref var known = ref keys[(key[0] * 7 + key[length / 2] * 31 + key[length - 1] * 3 + length) & 511];
        return known is not null && key.SequenceEqual(known) ? known : known = key.ToString();
    }

    /// <summary>The string whose opening quote is at the position.</summary>
    public static string Str(ReadOnlySpan<char> s, ref int i)
    {
        i++;
        StringBuilder? text = null;
        while (true)
        {
            var plain = s[i..].IndexOfAny('"', '\\');
            if (plain < 0) throw new FormatException("JSON text ends inside a string");

            var run = s.Slice(i, plain);
            i += plain + 1;
            if (s[i - 1] == '"') return text is null ? run.ToString() : text.Append(run).ToString();
            (text ??= new StringBuilder()).Append(run).Append(Escaped(s, ref i));
        }
    }

    private static char Escaped(ReadOnlySpan<char> s, ref int i)
    {
        var c = s[i++];
        switch (c)
        {
            case 'b': return '\b';
            case 'f': return '\f';
            case 'n': return '\n';
            case 'r': return '\r';
            case 't': return '\t';
            case 'u':
                i += 4;
                return (char)ushort.Parse(s.Slice(i - 4, 4), NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture);
            default: return c;
        }
    }
}
