using System.Buffers.Binary;
using System.Numerics;
using static Zq.Sandbox.World.Geography;

namespace Zq.Sandbox.World;

/// <summary>A floor above the ground that people walk on: a bridge, a pier, a step. Its ends are in server units from the market square.</summary>
public sealed record Deck(Vector2 From, Vector2 To, float HalfWidth, float Height)
{
    /// <summary>Whether the point lies on it, or within the slack beside it.</summary>
    public bool Holds(Vector2 p, float slack = 0)
    {
        var way = Vector2.Normalize(To - From);
        float along = Vector2.Dot(p - From, way), across = MathF.Abs(Vector2.Dot(p - From, new(-way.Y, way.X)));
        return across <= HalfWidth + slack && along >= -slack && along <= Vector2.Distance(From, To) + slack;
    }
}

/// <summary>Writes a block's walking heights in cells of 16 units; level ground takes one record a patch of 8 × 8.</summary>
public static class Geodata
{
    private const int Patch = 128, Cell = 16;

    /// <summary>Under a lower deck nobody passes: the ground there is no floor.</summary>
    private const int Headroom = 64;

    public static void Write(string file, int column, int row, Land land, IReadOnlyList<Deck> decks)
    {
        var corner = new Vector2((column - 20) * BlockSize, (row - 18) * BlockSize) - Square;
        var strips = new MemoryStream[BlockSize / Patch];
        Parallel.For(0, strips.Length, x =>
        {
            strips[x] = new MemoryStream();
            for (int y = 0; y < BlockSize / Patch; y++) Record(strips[x], corner + new Vector2(x, y) * Patch, land, decks);
        });
        using var stream = File.Create(file);
        foreach (var strip in strips) strip.WriteTo(stream);
    }

    private static void Record(MemoryStream to, Vector2 at, Land land, IReadOnlyList<Deck> decks)
    {
        Span<float> z = stackalloc float[64];
        float min = float.MaxValue, max = float.MinValue;
        for (int i = 0; i < 64; i++)
        {
            z[i] = land.At(at + new Vector2(i / 8 + 0.5f, i % 8 + 0.5f) * Cell);
            min = MathF.Min(min, z[i]);
            max = MathF.Max(max, z[i]);
        }
        bool crossed = decks.Any(d => d.Holds(at + new Vector2(Patch / 2), Patch * 0.71f));
        Span<byte> word = stackalloc byte[2];
        if (!crossed && max - min <= 12)
        {
            to.WriteByte(0);
            BinaryPrimitives.WriteInt16LittleEndian(word, (short)MathF.Round((min + max) / 2));
            to.Write(word);
            return;
        }
        to.WriteByte((byte)(crossed ? 2 : 1));
        for (int i = 0; i < 64; i++)
        {
            var p = at + new Vector2(i / 8 + 0.5f, i % 8 + 0.5f) * Cell;
            // Also a cell that a deck only touches, or one would fall through its edge.
            var deck = crossed ? decks.FirstOrDefault(d => d.Holds(p)) ?? decks.FirstOrDefault(d => d.Holds(p, Cell * 0.71f)) : null;
            float top = MathF.Max(z[i], deck?.Height ?? z[i]);
            bool below = top - z[i] > Headroom;
            if (crossed) to.WriteByte((byte)(below ? 2 : 1));
            Floor(to, top);
            if (below) Floor(to, z[i]);
        }
    }

    /// <summary>Heights are kept in steps of 8; the low bits say that one may leave the cell in all four directions.</summary>
    private static void Floor(MemoryStream to, float z)
    {
        Span<byte> word = stackalloc byte[2];
        BinaryPrimitives.WriteInt16LittleEndian(word, (short)(((int)MathF.Round(z / 8) << 4) | 15));
        to.Write(word);
    }
}
