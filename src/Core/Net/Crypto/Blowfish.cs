/*
 * Enciphers and deciphers eight-byte blocks in place, in 16 rounds driven by the tables _p and _s.
 * The start tables are computed once from pi and shared; each instance copies them, and its
 * constructor mixes in the key and then replaces every entry with the cipher's own output. After
 * that the tables are only read, so blocks don't depend on each other or on their order.
 */
using System.Buffers.Binary;
using System.Numerics;

namespace Zq.Net.Crypto;

/// <summary>
/// Blowfish, block by block. The login server reads each half of a block little-endian, where the published cipher
/// reads it big-endian; nothing else differs.
/// </summary>
public sealed class Blowfish
{
    private const int PWords = 18;

    /// <summary>The start tables are the first 1042 words of pi behind its point: P, then four boxes of 256.</summary>
    private static readonly uint[] Pi = PiFraction(PWords + 4 * 256);

    /// <summary>
    /// Ranges of an array are copies, so the key setup never alters the shared Pi.
    /// </summary>
    private readonly uint[] _p = Pi[..PWords];
    private readonly uint[] _s = Pi[PWords..];

    public Blowfish(byte[] key)
    {
        for (int i = 0, k = 0; i < PWords; i++)
        {
            var word = 0u;
            // The key repeats until all 18 words are covered, first byte highest; an empty key
            // fails at key[0].
            for (var b = 0; b < 4; b++, k = (k + 1) % key.Length) word = word << 8 | key[k];
            _p[i] ^= word;
        }
        // Both halves run on from P into the boxes, and each step uses the entries already
        // replaced, so this order decides the result.
        uint left = 0, right = 0;
        FillTable(ref left, ref right, _p);
        FillTable(ref left, ref right, _s);
    }

    public void EncryptBlock(Span<byte> block)
    {
        var (left, right) = Read(block);
        Encipher(ref left, ref right);
        Write(block, left, right);
    }

    public void DecryptBlock(Span<byte> block)
    {
        var (left, right) = Read(block);
        Decipher(ref left, ref right);
        Write(block, left, right);
    }

    private void Encipher(ref uint left, ref uint right)
    {
        var (l, r) = (left ^ _p[0], right);
        for (var i = 1; i <= 16; i += 2)
        {
            r ^= F(l) ^ _p[i];
            l ^= F(r) ^ _p[i + 1];
        }
        (left, right) = (r ^ _p[17], l);
    }

    /// <summary>
    /// The rounds of Encipher with _p taken from 17 down to 0, which undoes them.
    /// </summary>
    private void Decipher(ref uint left, ref uint right)
    {
        var (l, r) = (left ^ _p[17], right);
        for (var i = 16; i >= 1; i -= 2)
        {
            r ^= F(l) ^ _p[i];
            l ^= F(r) ^ _p[i - 1];
        }
        (left, right) = (r ^ _p[0], l);
    }

    private uint F(uint x) =>
        ((_s[x >> 24] + _s[256 + (x >> 16 & 0xFF)]) ^ _s[512 + (x >> 8 & 0xFF)]) + _s[768 + (x & 0xFF)];

    private void FillTable(ref uint left, ref uint right, uint[] table)
    {
        for (var i = 0; i < table.Length; i += 2)
        {
            Encipher(ref left, ref right);
            (table[i], table[i + 1]) = (left, right);
        }
    }

    private static (uint Left, uint Right) Read(Span<byte> block) =>
        (BinaryPrimitives.ReadUInt32LittleEndian(block), BinaryPrimitives.ReadUInt32LittleEndian(block[4..]));

    private static void Write(Span<byte> block, uint left, uint right)
    {
        BinaryPrimitives.WriteUInt32LittleEndian(block, left);
        BinaryPrimitives.WriteUInt32LittleEndian(block[4..], right);
    }

    /// <summary>Computed rather than typed in: pi = 16 atan(1/5) - 4 atan(1/239), with 64 bits to spare for rounding.</summary>
    private static uint[] PiFraction(int words)
    {
        const int spare = 64;
        var one = BigInteger.One << words * 32 + spare;
        // Taking off 3 leaves the fraction, and the shift drops the spare bits that took up the
        // rounding errors.
        var fraction = (16 * ArcTan(5, one) - 4 * ArcTan(239, one) - 3 * one) >> spare;
        // The fraction starts with a byte of 0x24, not zero, so no leading byte is lost and word i
        // begins at byte i * 4.
        var bytes = fraction.ToByteArray(isUnsigned: true, isBigEndian: true);
        return [.. Enumerable.Range(0, words).Select(i => BinaryPrimitives.ReadUInt32BigEndian(bytes.AsSpan(i * 4)))];
    }

    private static BigInteger ArcTan(int inverse, BigInteger one)
    {
        var power = one / inverse;
        var sum = power;
        for (var n = 3; !power.IsZero; n += 2)
        {
            // The negative divisor alternates the signs: for 5 the terms are 1/5, -1/(3*125),
            // 1/(5*3125). Division cuts toward zero, so power reaches 0 and the loop ends.
            power /= -inverse * inverse;
            sum += power / n;
        }
        return sum;
    }
}
