/*
 * Keeps byte maps of what people and plants have laid on the ground and turns them, together with
 * height, steepness and noise, into the weight of each cover. The constructor stamps the roads;
 * other marks are added through Stamp and Take, and Free asks whether a place is still open.
 * Layers reads the maps as they stand at that moment, so marks must be made before the weights are
 * taken. Points are counted from the market square, and Pixel alone turns them into map samples.
 * The slowly changing values are surveyed once, when Layers first needs them.
 */
using System.Numerics;
using Zq.Sandbox.World.Craft;
using static Zq.Sandbox.World.Geography;

namespace Zq.Sandbox.World;

/// <summary>What covers the ground, one texture a layer; in the order of the control maps, each over those before it.</summary>
public enum Cover { Grass, Meadow, Moss, Snow, Rock, Sand, Field, Shade, Dirt, Cobble }

/// <summary>
/// Marks on the ground in steps of 32 units: roads, squares, fields, the shade under trees and houses, and what is taken.
/// The terrain's control maps and the scattering of plants both read it.
/// </summary>
public sealed class Ground
{
    public const int Step = 32, Width = Columns * BlockSize / Step, Height = Rows * BlockSize / Step;

    public readonly byte[] Dirt = new byte[Width * Height], Cobble = new byte[Width * Height], Field = new byte[Width * Height],
        Shade = new byte[Width * Height], Taken = new byte[Width * Height];

    private readonly Land _land;

    public Ground(Land land)
    {
        _land = land;
        // The survey covers the whole grid and waits until the first call of Layers; one that only
        // uses the marks never pays for it.
        _slow = new(() => Survey(land));
        foreach (var (road, curve) in Land.RoadCurves)
            foreach (var p in curve)
            {
                // With a road 200 wide the mark is full to 100 from the middle and gone at 155.
                Stamp(road.Paved ? Cobble : Dirt, p, road.Width * 0.5f, road.Width * 0.5f + 55, road.Paved ? 0.95f : 1);
                // Paved roads also get a worn verge of dirt, wider than the stones. Cobble comes
                // after Dirt in the covers, so the paving stays on top.
                if (road.Paved) Stamp(Dirt, p, road.Width * 0.5f + 20, road.Width * 0.5f + 110, 0.75f);
                // The edge is almost hard, since Free counts any value above 0 as taken and a soft
                // rim would only widen the strip.
                Stamp(Taken, p, road.Width * 0.5f + 26, road.Width * 0.5f + 27);
            }
    }

    /// <summary>
    /// Whole numbers fall on samples, not between them; Stamp and Read both rely on that.
    /// </summary>
    private static (float X, float Y) Pixel(Vector2 p) => ((p.X + Square.X - West) / Step, (p.Y + Square.Y - North) / Step);

    /// <summary>A soft round mark: full up to inner, gone at outer. Marks add up by the stronger one.</summary>
    public static void Stamp(byte[] map, Vector2 p, float inner, float outer, float strength = 1)
    {
        var (x, y) = Pixel(p);
        float reach = outer / Step;
        // The loops are cut to the map, so a mark may hang over the edge or lie wholly outside.
        for (int r = Math.Max(0, (int)(y - reach)); r <= Math.Min(Height - 1, (int)(y + reach) + 1); r++)
            for (int c = Math.Max(0, (int)(x - reach)); c <= Math.Min(Width - 1, (int)(x + reach) + 1); c++)
            {
                float d = MathF.Sqrt((c - x) * (c - x) + (r - y) * (r - y)) * Step;
                if (d >= outer) continue;
                byte v = Picture.Byte(strength * (d <= inner ? 1 : 1 - Noise.Step(inner, outer, d)));
                // Keeping the larger value makes the order of stamps irrelevant: two marks of 0.5
                // stay 0.5, and a weak one never wears down a strong one.
                if (v > map[r * Width + c]) map[r * Width + c] = v;
            }
    }

    /// <summary>A turned rectangle with soft edges.</summary>
    public static void Stamp(byte[] map, Vector2 p, float yaw, float halfAlong, float halfAcross, float soft, float strength = 1)
    {
        var (x, y) = Pixel(p);
        float reach = (MathF.Sqrt(halfAlong * halfAlong + halfAcross * halfAcross) + soft) / Step, cos = MathF.Cos(yaw), sin = MathF.Sin(yaw);
        for (int r = Math.Max(0, (int)(y - reach)); r <= Math.Min(Height - 1, (int)(y + reach) + 1); r++)
            for (int c = Math.Max(0, (int)(x - reach)); c <= Math.Min(Width - 1, (int)(x + reach) + 1); c++)
            {
                float dx = (c - x) * Step, dy = (r - y) * Step;
                // The offset is turned into the rectangle's own axes. Each result tells how far
                // the sample lies beyond that pair of sides, negative inside; the larger one
                // counts, which keeps the corners square.
                float along = MathF.Abs(dx * cos + dy * sin) - halfAlong, across = MathF.Abs(dy * cos - dx * sin) - halfAcross;
                float d = MathF.Max(along, across);
                if (d >= soft) continue;
                // A soft of 0 gives a hard edge and never reaches the division, because then only
                // samples with d below 0 get this far.
                byte v = Picture.Byte(strength * (d <= 0 ? 1 : 1 - d / soft));
                if (v > map[r * Width + c]) map[r * Width + c] = v;
            }
    }

    /// <summary>
    /// Takes the nearest sample without blending and gives 0 off the map, so Free treats ground out
    /// there as open.
    /// </summary>
    public float Read(byte[] map, Vector2 p)
    {
        var (x, y) = Pixel(p);
        int c = (int)MathF.Round(x), r = (int)MathF.Round(y);
        return c < 0 || r < 0 || c >= Width || r >= Height ? 0 : map[r * Width + c] / 255f;
    }

    /// <summary>Nothing stands within the radius yet.</summary>
    public bool Free(Vector2 p, float radius)
    {
        if (Read(Taken, p) > 0) return false;
        // The ring is read at eight points 45 degrees apart. Up to a radius of 16, half a sample
        // step, the centre alone decides. Nothing is reserved here; the caller must call Take.
        for (int k = 0; k < 8 && radius > Step / 2; k++)
            if (Read(Taken, p + new Vector2(MathF.Cos(k * 0.7854f), MathF.Sin(k * 0.7854f)) * radius) > 0) return false;
        return true;
    }

    public void Take(Vector2 p, float radius) => Stamp(Taken, p, radius, radius + 1);

    /// <summary>Steepness, woods and patches at the terrain's vertices, which is fine enough for them.</summary>
    private readonly Lazy<Vector3[]> _slow;

    private static Vector3[] Survey(Land land)
    {
        var slow = new Vector3[Land.Width * Land.Height];
        Parallel.For(0, Land.Height, r =>
        {
            for (int c = 0; c < Land.Width; c++)
            {
                var p = new Vector2(West + c * Land.Cell, North + r * Land.Cell) - Square;
                // X is the upward part of the normal (1 on level ground), Y the woods and Z the
                // patch noise; Layers unpacks them in that order. Each row writes its own slots,
                // so the rows can run side by side.
                slow[r * Land.Width + c] = new(land.Normal(p).Y, Biome.Forest(p), Noise.Cloud(p.X / 700, p.Y / 700, 3, seed: 81));
            }
        });
        return slow;
    }

    private Vector3 Slow(Vector2 p)
    {
        // Stopping 1.01 short of the size keeps the whole part at Width - 2 or less, so the
        // neighbours at + 1 stay inside the array.
        float x = Math.Clamp((p.X + Square.X - West) / Land.Cell, 0, Land.Width - 1.01f),
            y = Math.Clamp((p.Y + Square.Y - North) / Land.Cell, 0, Land.Height - 1.01f);
        int c = (int)x, r = (int)y, i = r * Land.Width + c;
        var slow = _slow.Value;
        return Vector3.Lerp(Vector3.Lerp(slow[i], slow[i + 1], x - c), Vector3.Lerp(slow[i + Land.Width], slow[i + Land.Width + 1], x - c), y - r);
    }

    /// <summary>How thickly each cover lies over those before it at a point, from 0 to 1.</summary>
    public void Layers(Vector2 p, Span<float> w)
    {
        var slow = Slow(p);
        float z = _land.At(p) - SeaLevel, up = slow.X, patch = slow.Z, fine = Noise.Cloud(p.X / 130, p.Y / 130, 2, seed: 82);

        w[(int)Cover.Grass] = 1;
        w[(int)Cover.Meadow] = Noise.Step(0.46f, 0.66f, patch + (fine - 0.5f) * 0.3f) * 0.9f;
        w[(int)Cover.Moss] = slow.Y * Noise.Step(0.3f, 0.55f, fine + 0.15f);
        // At a patch of 0.5 snow starts at 2500 above the sea and is full at 3100; a patch of 0.7
        // brings both down by 180. Steep ground sheds it.
        w[(int)Cover.Snow] = Noise.Step(2500, 3100, z + (patch - 0.5f) * 900) * Noise.Step(0.62f, 0.8f, up);
        // The edges run backwards, so the weight rises as the ground gets steeper: none at 0.885,
        // about 28 degrees, and full at 0.8, about 37. Sand does the same with height.
        w[(int)Cover.Rock] = Noise.Step(0.885f, 0.8f, up + (fine - 0.5f) * 0.08f);
        w[(int)Cover.Sand] = Noise.Step(52, 26, z + (fine - 0.5f) * 22);
        w[(int)Cover.Field] = Read(Field, p);
        w[(int)Cover.Shade] = Read(Shade, p) * 0.8f;
        // A full mark adds 0.5 and is past the upper edge already, so the middle of a track is
        // solid, while faint marks break up along the fine noise.
        w[(int)Cover.Dirt] = Read(Dirt, p) * Noise.Step(0.12f, 0.4f, fine + Read(Dirt, p) * 0.5f);
        w[(int)Cover.Cobble] = Noise.Step(0.35f, 0.65f, Read(Cobble, p) + (fine - 0.5f) * 0.35f);
    }
}
