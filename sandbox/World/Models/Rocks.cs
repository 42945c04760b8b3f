/*
 * Builds the scenery stones, from single boulders to a heap and three stones set as a gate. All
 * yields each model as it is asked for, so walking it again builds them again. The private
 * builders place lumps in a fresh Model, and the fixed seeds are what tell stones of like shape
 * apart.
 */
using System.Numerics;
using Zq.Sandbox.World.Craft;

namespace Zq.Sandbox.World;

public static class Rocks
{
    public static IEnumerable<Model> All()
    {
        yield return Rock("Rock1", Surfaces.Boulder, new(62, 44, 50), 1);
        yield return Rock("Rock2", Surfaces.Boulder, new(95, 82, 78), 2);
        yield return Rock("Rock3", Surfaces.Boulder, new(40, 26, 46), 3);
        yield return Rock("Crag1", Surfaces.Boulder, new(190, 250, 160), 4, 2);
        yield return Rock("Crag2", Surfaces.Boulder, new(260, 170, 200), 5, 2);
        yield return Rock("Needle", Surfaces.Boulder, new(130, 420, 120), 6, 2);
        yield return Rock("WarmRock1", Surfaces.RedBoulder, new(70, 50, 58), 7);
        yield return Rock("WarmRock2", Surfaces.RedBoulder, new(150, 130, 125), 8, 2);
        yield return Heap();
        yield return Menhir("Menhir1", 210, 11);
        yield return Menhir("Menhir2", 165, 12);
        yield return Trilith();
    }

    private static Model Rock(string name, Surface s, Vector3 size, int seed, int detail = 1)
    {
        var m = new Model(name);
        m.Lump(s, new(0, size.Y * 0.35f, 0), size * 1.2f, 2, 0.16f, seed, floor: -size.Y * 0.4f, cuts: 11);
        // Detail only adds two smaller side stones, scaled to 0.62 and 0.46 of the size. Their
        // seeds start at seed + 50, so Crag1 with seed 4 uses 54 and 55.
        if (detail > 1)
            for (int i = 0; i < 2; i++)
                m.Lump(s, new(size.X * (i == 0 ? 0.85f : -0.6f), size.Y * 0.08f, size.Z * (i == 0 ? 0.4f : 0.8f)),
                    size * (0.62f - 0.16f * i), 1, 0.15f, seed + 50 + i, floor: -size.Y * 0.4f, cuts: 8);
        return m;
    }

    private static Model Heap()
    {
        var m = new Model("RockHeap");
        for (int i = 0; i < 6; i++)
        {
            // A spiral outwards: from stone 0 to stone 5 the distance grows from 18 to 83 while
            // the size falls from 34 to 16.5.
            float a = i * 2.4f, r = 18 + i * 13, size = 34 - i * 3.5f;
            m.Lump(Surfaces.Boulder, new(MathF.Sin(a) * r, size * 0.3f, MathF.Cos(a) * r),
                new(size, size * 0.75f, size * 0.9f), 1, 0.2f, 60 + i, floor: -14, cuts: 7);
        }
        return m;
    }

    private static Model Menhir(string name, float height, int seed)
    {
        var m = new Model(name);
        m.Lump(Surfaces.Boulder, new(0, height * 0.42f, 0), new(52, height * 0.68f, 32), 2, 0.14f, seed, floor: -30, cuts: 9);
        return m;
    }

    private static Model Trilith()
    {
        var m = new Model("Trilith");
        m.Lump(Surfaces.Boulder, new(-88, 95, 0), new(36, 130, 28), 2, 0.1f, 21, floor: -30, cuts: 8);
        m.Lump(Surfaces.Boulder, new(88, 95, 0), new(38, 130, 30), 2, 0.1f, 22, floor: -30, cuts: 8);
        // The lintel overlaps the uprights: they reach up to 95 + 130 = 225, and its underside is
        // at 238 - 34 = 204, before roughness and cuts.
        m.Lump(Surfaces.Boulder, new(0, 238, 0), new(170, 34, 40), 2, 0.1f, 23, cuts: 8);
        return m;
    }
}
