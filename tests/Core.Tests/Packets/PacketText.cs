using Zq.Net.Wire;

namespace Zq.Core.Tests.Packets;

/// <summary>
/// Builds a packet from its layout in the field letters of the wire:
/// <code>
/// C H D Q F S    a field with the value 1 (a text: 甲)
/// D=5  S=abc     a field with this value; ~ is a blank
/// B44            44 bytes
/// D*{D S}        a count of 2 in a D field, then two records
/// 26*{D}         26 records without a count
/// item, speeds   the shared item record, the speed block of a creature
/// </code>
/// The key comes first: <c>FE:0086 D*{D D D Q D S}</c>.
/// </summary>
public static class PacketText
{
    private static readonly Dictionary<string, string> Records = new()
    {
        ["item"] = "D D D Q H H H D H H D D D H H 6*{H} B6",
        ["speeds"] = "D D B24 F F F F",
    };

    /// <param name="other">May write a field that has no value of its own, given its letter; true when it has.</param>
    public static byte[] Build(string text, Func<PacketWriter, char, bool>? other = null)
    {
        var parts = text.Split(' ', 2, StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
        var writer = new PacketWriter();
        foreach (var key in parts[0].Split(':'))
        {
            var number = Convert.ToInt32(key, 16);
            if (key.Length == 4) writer.H(number);
            else writer.C(number);
        }
        if (parts.Length > 1) Fields(writer, parts[1], other);
        return writer.ToArray();
    }

    private static void Fields(PacketWriter writer, string text, Func<PacketWriter, char, bool>? other)
    {
        for (var i = 0; i < text.Length;)
        {
            if (text[i] == ' ')
            {
                i++;
                continue;
            }
            var end = i;
            while (end < text.Length && text[end] is not (' ' or '{')) end++;
            var word = text[i..end];
            if (end == text.Length || text[end] == ' ')
            {
                if (Records.TryGetValue(word, out var record)) Fields(writer, record, other);
                else if (word.Length > 1 || other?.Invoke(writer, word[0]) != true) Field(writer, word);
                i = end;
                continue;
            }

            var close = end + 1;
            for (var depth = 1; depth > 0; close++) depth += text[close] switch { '{' => 1, '}' => -1, _ => 0 };
            var count = 2;
            if (char.IsAsciiDigit(word[0])) count = int.Parse(word[..^1]);
            else Field(writer, $"{word[0]}=2");
            for (var n = 0; n < count; n++) Fields(writer, text[(end + 1)..(close - 1)], other);
            i = close;
        }
    }

    private static void Field(PacketWriter writer, string word)
    {
        var value = word.Length > 1 && word[1] == '=' ? word[2..] : null;
        var number = value is null || word[0] == 'S' ? 1 : word[0] == 'F' ? 0 : long.Parse(value);
        _ = word[0] switch
        {
            'C' => writer.C((int)number),
            'H' => writer.H((int)number),
            'D' => writer.D((int)number),
            'Q' => writer.Q(number),
            'F' => writer.F(value is null ? 1 : double.Parse(value)),
            'S' => writer.S(value?.Replace('~', ' ') ?? "甲"),
            'B' => writer.Zero(int.Parse(word[1..])),
            _ => throw new ArgumentException($"field {word}"),
        };
    }
}
