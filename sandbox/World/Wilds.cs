/*
 * Scatters trees, stones, undergrowth and meadow plants over the land of a Scenery. The four
 * passes each walk a jittered grid from Points, drop points by tests of chance, dryness, slope and
 * free ground, and then pick a model and a scale. The choices come from Hash and Cloud with fixed
 * seeds, not from a random generator, so a changed seed or step rearranges that growth. Stones and
 * undergrowth take ground which later passes must find free, so the order of the passes matters.
 */
using System.Numerics;
using static Zq.Sandbox.World.Craft.Noise;
using static Zq.Sandbox.World.Geography;

namespace Zq.Sandbox.World;

/// <summary>Woods, meadows and rocks, thick where people pass and in clusters everywhere.</summary>
public static class Wilds
{
    /// <summary>
    /// The index is drawn evenly, so a name listed twice comes twice as often: Oak1 has two of the
    /// eight places in _green, Pine1 two of the four in _pines.
    /// </summary>
    private static readonly string[]
        _green = ["Oak1", "Oak2", "Oak3", "Linden1", "Linden2", "Birch1", "Birch2", "Oak1"],
        _pines = ["Pine1", "Pine2", "Pine3", "Pine1"],
        _golden = ["Amber1", "Amber2", "Scarlet1", "BirchGold", "Amber1", "Linden2"], _pink = ["Cherry1", "Cherry2", "Cherry3", "Linden1"];

    public static void Grow(Scenery s)
    {
        Trees(s);
        Stones(s);
        Undergrowth(s);
        Meadows(s);
    }

    /// <summary>Points of a jittered grid over the island, with a number of their own.</summary>
    private static IEnumerable<(Vector2 At, float Luck, int Id)> Points(float step, int seed)
    {
        int columns = (int)(Columns * BlockSize / step), rows = (int)(Rows * BlockSize / step);
        for (int r = 0; r < rows; r++)
            for (int c = 0; c < columns; c++)
            {
                // With Hash between 0 and 1 a point stays between 0.15 and 0.85 of its cell, so
                // neighbours in a row keep at least 0.3 steps between them, about 77 units for the
                // trees' step of 258.
                var at = new Vector2(West + (c + 0.15f + 0.7f * Hash(c, r, seed)) * step, North + (r + 0.15f + 0.7f * Hash(c, r, seed + 1)) * step) - Square;
                yield return (at, Hash(c, r, seed + 2), r * columns + c);
            }
    }

    private static void Trees(Scenery s)
    {
        foreach (var (at, luck, id) in Points(258, 601))
        {
            float z = s.Land.At(at) - SeaLevel;
            if (s.Land.Dry(at) < 46 || z > 3000) continue;
            float wood = Biome.Forest(at), groves = Step(0.6f, 0.7f, Cloud(at.X / 620, at.Y / 620, 2, seed: 604)) * 0.55f;
            // Open ground keeps a floor of 0.015, a lone tree at about one point in 67, while
            // forest reaches 0.8 and groves 0.55.
            float density = MathF.Max(wood * 0.8f, MathF.Max(groves, 0.015f)) * Step(2900, 2200, z) * Step(46, 90, z);
            if (luck > density || s.Land.Normal(at).Y < 0.8f || !s.Ground.Free(at, 110) || HidesLandmark(at)) continue;
            // The draw shifts the height by up to 250 either way, which frays the border where
            // pines take over.
            float pick = Hash(id, 1, 605), high = Step(900, 1700, z + (pick - 0.5f) * 500);
            // Height decides first. Autumn and Blossom then share one draw: at 0.3 and 0.5, a draw
            // of 0.2 gives golden, 0.4 pink, and 0.6 goes on to the last choice.
            var kinds = pick < high ? _pines : Hash(id, 2, 605) < Biome.Autumn(at) ? _golden : Hash(id, 2, 605) < Biome.Blossom(at) ? _pink
                : Cloud(at.X / 1300, at.Y / 1300, 2, seed: 606) > 0.58f ? _pines : _green;
            string model = kinds[(int)(Hash(id, 3, 605) * kinds.Length)];
            float scale = 0.82f + 0.42f * Hash(id, 4, 605);
            s.Tree(model, at, Hash(id, 5, 605) * MathF.Tau, scale, 150 * scale);
        }
    }

    /// <summary>Towers and domes stand against the open sky.</summary>
    private static bool HidesLandmark(Vector2 p) =>
        Vector2.Distance(p, Temple) < 1050 || Vector2.Distance(p, Lighthouse) < 900 || Vector2.Distance(p, Shrine) < 900 || Vector2.Distance(p, Windmill) < 600;

    private static void Stones(Scenery s)
    {
        foreach (var (at, luck, id) in Points(430, 611))
        {
            float z = s.Land.At(at) - SeaLevel, up = s.Land.Normal(at).Y;
            if (s.Land.Dry(at) < -40 || up < 0.72f) continue;
            bool shore = z < 40, warm = Biome.Autumn(at) > 0.5f;
            // Flat inland ground gets 0.05 and a flat shore 0.17; steep slopes add up to 0.5.
            float density = 0.05f + 0.5f * Step(0.9f, 0.78f, up) + (shore ? 0.12f : 0);
            if (luck > density || !s.Ground.Free(at, 90)) continue;
            float pick = Hash(id, 1, 612), scale = 0.7f + 0.7f * Hash(id, 2, 612);
            string model = up < 0.84f && !shore ? pick < 0.35f ? "Crag1" : pick < 0.7f ? "Crag2" : pick < 0.8f ? "Needle" : "Rock2"
                : warm ? pick < 0.6f ? "WarmRock1" : "WarmRock2" : pick < 0.4f ? "Rock1" : pick < 0.6f ? "Rock2" : pick < 0.8f ? "Rock3" : "RockHeap";
            s.Put(model, at, pick * 20, scale, (up < 0.84f ? -95 : -12) * scale, 0.5f);
            s.Ground.Take(at, 70);
        }
    }

    /// <summary>Ferns, bushes, stumps under the trees.</summary>
    private static void Undergrowth(Scenery s)
    {
        foreach (var (at, luck, id) in Points(330, 621))
        {
            float wood = Biome.Forest(at), z = s.Land.At(at) - SeaLevel;
            if (luck > 0.08f + wood * 0.42f || s.Land.Dry(at) < 50 || z > 2300 || s.Land.Normal(at).Y < 0.84f || !s.Ground.Free(at, 40)) continue;
            float pick = Hash(id, 1, 622);
            string model = pick < 0.4f && wood > 0.3f ? "Ferns" : pick < 0.46f ? "Stump" : pick < 0.5f ? "Log"
                : Biome.Autumn(at) > 0.5f ? "Bush3" : Biome.Blossom(at) > 0.5f && pick > 0.75f ? "Bush4" : pick < 0.75f ? "Bush1" : "Bush2";
            s.Put(model, at, pick * 30, 0.8f + 0.6f * Hash(id, 2, 622), 0, 0.7f);
            s.Ground.Take(at, 40);
        }
    }

    /// <summary>Grass and flowers, drawn only near the eye: so they grow along the roads and round the places people go to.</summary>
    private static void Meadows(Scenery s)
    {
        // Roads and places are stamped into one map, so a point needs a single read instead of a
        // distance to every road.
        var near = new byte[Ground.Width * Ground.Height];
        foreach (var (_, curve) in Land.RoadCurves)
            for (int i = 0; i < curve.Length; i += 5) Ground.Stamp(near, curve[i], 180, 760);
        foreach (var level in Levels) Ground.Stamp(near, level.At, level.Inner, level.Inner + 700);
        foreach (var (at, luck, id) in Points(152, 631))
        {
            float visited = s.Ground.Read(near, at);
            // A reading of 0 keeps 3% of the points, a reading of 1 keeps 88%; the others are
            // dropped before the land is asked.
            if (luck > visited * 0.85f + 0.03f) continue;
            float z = s.Land.At(at) - SeaLevel;
            if (s.Land.Dry(at) < 44 || z > 2300 || s.Land.Normal(at).Y < 0.86f || !s.Ground.Free(at, 38)) continue;
            float bloom = Cloud(at.X / 420, at.Y / 420, 2, seed: 632), pick = Hash(id, 1, 633);
            bool dry = Cloud(at.X / 700, at.Y / 700, 3, seed: 81) > 0.6f || Biome.Autumn(at) > 0.5f;
            // The noise is wide, so flowers near each other tend to share a colour: below about
            // 0.334 the cast gives 0, below 0.669 it gives 1, and above that 2.
            string model = bloom > 0.6f && pick < 0.6f
                ? (int)(Cloud(at.X / 900, at.Y / 900, 1, seed: 634) * 2.99f) switch { 0 => "Flower_blue", 1 => "Flower_red", _ => "Flower_white" }
                : dry ? "Grass_dry" : pick < 0.75f ? "Grass_green" : "Grass_tall";
            s.Put(model, at, pick * 40, 0.85f + 0.4f * Hash(id, 2, 633), 0, 1);
        }
    }
}
