/*
 * Supplies the monkey with packet bodies that are wrong in places but right enough to be read some
 * way. Overhear queues what the server sends, and Next sorts the queue by kind, then repeats, cuts
 * or damages a copy, or has Invented build a body from a known layout. KnownNumber lends ids that
 * exist in the world, so that bad values also hit real objects. Only the queue may be touched from
 * other threads; Next and all below it belong to one.
 */
using System.Collections.Concurrent;
using System.Text.RegularExpressions;
using Zq.Core.Tests.Packets;

namespace Zq.Client.Tests.Endurance;

/// <summary>Makes bad packets out of good ones: of those that the server has really sent, and of a sample of every layout.</summary>
internal sealed class Vandal(Random random)
{
    private const int KeptOfAKind = 4;

    /// <summary>
    /// What stands left of the arrow is the layout that PacketText.Build understands.
    /// </summary>
    private static readonly string[] Layouts = [.. ServerPackets.Rows.Select(row => row.Split("->")[0].Trim())];
    private static readonly int[] Lengths = [0, 0, 1, 2, 3, 40];
    private static readonly long[] Integers = [0, -1, 1, 2, 3, 7, 255, 256, 32767, 65535, 1_000_000, int.MaxValue, int.MinValue, long.MaxValue, long.MinValue];
    private static readonly double[] Reals = [0, -1, 1e-30, 1e30, double.MaxValue, double.NaN, double.PositiveInfinity, double.NegativeInfinity];

    /// <summary>
    /// Empty and blank texts, numbers at and beyond the range of a long, half a surrogate pair,
    /// format holes, unclosed markup and great length. Monkey types them too.
    /// </summary>
    public static readonly string[] Texts =
    [
        "", " ", "0", "7", "-1", "99999999999999999999", "9223372036854775807", "阿石", "a\nb\r\n", "{0}{", "$s1$c9%s", "../../x", "\ud83d", "😀e\u0301",
        "<html><body><table><tr><td width=99999><a action=\"bypass x\">&#0;<img src=\"",
        "\b\tType=1 \tID=1", "/target x", "/useskill ", "\"阿石 hi", new('长', 300),
    ];

    private readonly ConcurrentQueue<byte[]> _overheard = new();
    private readonly SortedList<int, List<byte[]>> _byKey = [];

    /// <summary>Object ids and other numbers that mean something in this world.</summary>
    public Func<int> KnownNumber { get; init; } = () => 1;

    /// <summary>From any thread.</summary>
    public void Overhear(byte[] body) => _overheard.Enqueue(body);

    public byte[] Next()
    {
        Sort();
        if (_byKey.Count == 0 || random.Next(3) == 0) return Invented();
        // Copied, because Damage writes in place and the kept one must stay as it was sent.
        var body = random.Pick(random.Pick(_byKey.Values)).ToArray();
        if (random.Next(5) == 0) return body;   // whole, but late and for the second time
        // May be cut down to nothing at all, or not be cut.
        if (random.Next(6) == 0) return body[..random.Next(body.Length + 1)];
        // Spares the opcode, one byte or three after 0xFE, so that the damage reaches the fields
        // and isn't just an unknown packet.
        for (var n = random.Next(1, 4); n > 0; n--) Damage(body.AsSpan(body[0] == 0xFE ? 3 : 1));
        return body;
    }

    /// <summary>By key, so that a rare kind is damaged as often as a common one.</summary>
    private void Sort()
    {
        while (_overheard.TryDequeue(out var body))
        {
            // After 0xFE the next two bytes tell the kind: FE 1A 00 gets the key 0xFE001A, which
            // no single byte can equal.
            var key = body[0] == 0xFE ? 0xFE0000 + BitConverter.ToUInt16(body, 1) : body[0];
            if (!_byKey.TryGetValue(key, out var kept)) _byKey[key] = kept = [];
            if (kept.Count == KeptOfAKind) kept.RemoveAt(0);
            kept.Add(body);
        }
    }

    private void Damage(Span<byte> fields)
    {
        if (fields.IsEmpty) return;
        var at = random.Next(fields.Length);
        // Half the time back to a multiple of four, as 14 to 12, where a whole number is likelier
        // to begin.
        if (random.Next(2) == 0) at -= at % 4;
        var bytes = random.Next(5) switch
        {
            0 => [(byte)(fields[at] ^ 1 << random.Next(8))],
            1 => BitConverter.GetBytes(random.Pick(Reals)),
            2 => BitConverter.GetBytes(random.Pick(Integers)),
            3 => BitConverter.GetBytes(KnownNumber()),
            _ => BitConverter.GetBytes((int)Math.Clamp(random.Pick(Integers), int.MinValue, int.MaxValue)),
        };
        // Stops at the end, so the length never changes: eight bytes at place 10 of 12 write their
        // first two.
        bytes.AsSpan(0, Math.Min(bytes.Length, fields.Length - at)).CopyTo(fields[at..]);
    }

    /// <summary>Well formed, with odd values in it and lists of any length.</summary>
    private byte[] Invented()
    {
        // One measure for the whole packet, so some come out nearly plain and others odd
        // throughout.
        var odd = random.NextDouble();
        // Gives each open list a length and writes the same number into its count: with 3, "D*"
        // becomes "D=3 3*".
        var layout = Regex.Replace(random.Pick(Layouts), @"\b([CHD])\*", count => string.Format("{0}={1} {1}*", count.Groups[1], random.Pick(Lengths)));
        return PacketText.Build(layout, (writer, letter) =>
        {
            if (random.NextDouble() > odd) return false;
            var number = random.Next(3) == 0 ? KnownNumber() : random.Pick(Integers);
            // C and H keep the low bits, so 65535 becomes -1 as an H, while D is held to the
            // nearest int.
            _ = letter switch
            {
                'C' => writer.C((byte)number),
                'H' => writer.H((short)number),
                'D' => writer.D((int)Math.Clamp(number, int.MinValue, int.MaxValue)),
                'Q' => writer.Q(number),
                'F' => writer.F(random.Pick(Reals)),
                _ => writer.S(random.Pick(Texts)),
            };
            return true;
        });
    }
}

internal static class Chance
{
    /// <summary>
    /// Even chances; throws on an empty list.
    /// </summary>
    public static T Pick<T>(this Random random, IList<T> among) => among[random.Next(among.Count)];
}
