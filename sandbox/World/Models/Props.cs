/*
 * Builds the small furnishings of the world as named models, out of the same blocks, turned
 * profiles, tubes, rough lumps and flat faces as the landmarks. All() calls the builders in turn,
 * some of them more than once with another name and cloth, count or goods. Parts go where the
 * model's placement At puts them, so a builder that turns or shifts it calls Home() before it
 * returns or goes back to its own axes. Wheel() and Hull() instead add to a model they are given.
 * Glow and flames come from Landmarks.
 */
using System.Numerics;
using Zq.Sandbox.World.Craft;

namespace Zq.Sandbox.World;

/// <summary>The small things that make a place look lived in.</summary>
public static class Props
{
    public static IEnumerable<Model> All()
    {
        yield return Stall("Stall_red", Surfaces.RedCloth);
        yield return Stall("Stall_blue", Surfaces.BlueCloth);
        yield return Stall("Stall_gold", Surfaces.GoldCloth);
        yield return LampPost();
        yield return Barrel("Barrel", 1);
        yield return Barrel("Barrels", 3);
        yield return Crate("Crate", Surfaces.Planks);
        yield return Crate("FruitCrate", Surfaces.Fruit);
        yield return Bench();
        yield return Cart();
        yield return Bale();
        yield return Stack();
        yield return Fence();
        yield return Signpost();
        yield return Tub();
        yield return Campfire();
        yield return Tent();
        yield return Woodpile();
        yield return Banner();
        yield return Scarecrow();
        yield return StoneLantern();
        yield return Boat();
        yield return Ship();
        yield return Nets();
        yield return Sacks();
        yield return Table();
        yield return Anvil();
        yield return Bunting();
        yield return Creeper();
    }

    private static Model Stall(string name, Surface cloth)
    {
        var m = new Model(name) { AllSolid = true };
        foreach (float x in new[] { -78f, 78f })
        {
            // The front posts end at 96 and the rear ones at 120, close under the awning, which
            // climbs from 92 at the front to 122 at the back.
            m.Block(Surfaces.Timber, x, -8, 44, 7, 104, 7, turned: true);
            m.Block(Surfaces.Timber, x, -8, -44, 7, 128, 7, turned: true);
        }
        m.Block(Surfaces.Planks, 0, 0, 34, 160, 36, 34);
        m.Block(Surfaces.Planks, 0, 36, 34, 170, 4, 42, Model.Sides.None);
        for (int i = 0; i < 4; i++)
        {
            // The tilt comes before the shift, so each tray leans about its own place on the
            // counter, whose top is at 40, with the +Z edge lower. The goods start at 8 in a tray
            // 9 high and so are sunk by 1.
            m.At = Matrix4x4.CreateRotationX(0.3f) * Matrix4x4.CreateTranslation(-60 + i * 40, 40, 32);
            m.Block(Surfaces.Planks, 0, 0, 0, 36, 9, 30);
            m.Block(i % 2 == 0 ? Surfaces.Fruit : Surfaces.Hay, 0, 8, 0, 32, 4, 26);
        }
        m.Home();
        // Awning with a scalloped edge.
        Vector3 a = new(90, 92, 66), b = new(-90, 92, 66), c = new(-90, 122, -52), d = new(90, 122, -52);
        m.Quad(cloth, a, b, c, d);
        // The corners are taken in reverse, so this sheet faces down, and it lies 1 lower so that
        // the two do not share a plane.
        m.Quad(cloth, d - Vector3.UnitY, c - Vector3.UnitY, b - Vector3.UnitY, a - Vector3.UnitY); // a face stops only what comes at its front
        for (int i = 0; i < 6; i++)
        {
            // Six points of 30 each fill the 180 of the front edge exactly, from x = 90 to -90.
            float x0 = 90 - i * 30, x1 = x0 - 30;
            m.Triangle(cloth, new(x0, 92, 66), new(x1, 92, 66), new((x0 + x1) / 2, 74, 67));
        }
        m.Block(Surfaces.Planks, -50, -3, -20, 38, 27, 34);
        m.Block(Surfaces.Fruit, -50, 20, -20, 33, 7, 29);
        return m;
    }

    private static Model LampPost()
    {
        var m = new Model("LampPost") { AllAiry = true };
        m.Lathe(Surfaces.Stone, 0, 0, 6, false, (12, -16), (10, 8), (0, 8));
        m.Lathe(Surfaces.Iron, 0, 0, 6, true, (4.5f, 8), (3, 100));
        // The arm bends forward and ends at z = 27 and height 109, inside the lantern's cap. The
        // parts of the lantern are therefore turned about z = 27, not about the post.
        m.Tube(Surfaces.Iron, 4, (new(0, 98, 0), 2.4f), (new(0, 114, 8), 2.4f), (new(0, 116, 22), 2.2f), (new(0, 109, 27), 1.5f));
        m.Lathe(Surfaces.Iron, 0, 27, 6, false, (11, 102), (3, 111));
        m.Lathe(Surfaces.Lamp, 0, 27, 6, false, (6, 84), (9, 102));
        m.Lathe(Surfaces.Iron, 0, 27, 6, false, (0, 80), (7, 84));
        Landmarks.Halo(m, new(0, 94, 27), 34);
        return m;
    }

    private static Model Barrel(string name, int count)
    {
        var m = new Model(name);
        for (int i = 0; i < count; i++)
        {
            // Places for three barrels: the origin, (38, 0) and (16, 34). A fourth would stand in
            // the first one, so count must not exceed 3.
            m.Stand(i == 1 ? 38 : i == 2 ? 16 : 0, 0, i == 2 ? 34 : 0);
            m.Lathe(Surfaces.Planks, 0, 0, 9, true, (14, -4), (18, 20), (14, 44));
            // The lid lies 2 below the rim of the staves at 44.
            m.Lathe(Surfaces.Planks, 0, 0, 9, false, (13, 42), (0, 42));
            // The hoops are a little more than 1 wider than the staves at the same height; at 8
            // the staves measure 16 and the hoop 17.2.
            m.Lathe(Surfaces.Iron, 0, 0, 9, true, (17.2f, 8), (18, 13));
            m.Lathe(Surfaces.Iron, 0, 0, 9, true, (18, 28), (17.2f, 33));
        }
        return m.Home();
    }

    private static Model Crate(string name, Surface goods)
    {
        var m = new Model(name);
        m.Block(Surfaces.Planks, 0, -3, 0, 42, 33, 34);
        // The goods also choose the form: anything but planks fills the open crate, while planks
        // mean a closed one with a smaller crate set askew on its top at 30.
        if (goods != Surfaces.Planks) m.Block(goods, 0, 28, 0, 36, 6, 28);
        else
        {
            m.At = Matrix4x4.CreateRotationY(0.4f) * Matrix4x4.CreateTranslation(4, 30, 2);
            m.Block(Surfaces.GreyPlanks, 0, 0, 0, 30, 22, 26);
        }
        return m.Home();
    }

    private static Model Bench()
    {
        var m = new Model("Bench");
        m.Block(Surfaces.Planks, 0, 18, 0, 84, 4, 20, Model.Sides.None);
        m.Block(Surfaces.Planks, 0, 28, -11, 84, 14, 3, Model.Sides.None);
        foreach (float x in new[] { -34f, 34f })
        {
            m.Block(Surfaces.Timber, x, -6, 7, 5, 24, 5);
            // The rear legs are 48 high and end at 42 with the top of the backrest; the front ones
            // stop under the seat at 18.
            m.Block(Surfaces.Timber, x, -6, -10, 5, 48, 5);
        }
        return m;
    }

    /// <summary>
    /// Adds a wheel with its axle along X, centred on the given point in the caller's current
    /// placement.
    /// </summary>
    private static void Wheel(Model m, float x, float y, float z, float r)
    {
        var before = m.At;
        // Read from left to right: the ring is turned from the Y axis onto the X axis, moved to
        // its centre, and then put where the model stood before. Leaving out the last factor would
        // lose a placement set by the caller.
        m.At = Matrix4x4.CreateRotationZ(MathF.PI / 2) * Matrix4x4.CreateTranslation(x, y, z) * before;
        // The profile comes back to its first point, which makes a closed ring 5 thick and 6 wide.
        m.Lathe(Surfaces.Timber, 0, 0, 10, false, (r - 5, -3), (r, -3), (r, 3), (r - 5, 3), (r - 5, -3));
        for (int i = 0; i < 3; i++)
        {
            m.At = Matrix4x4.CreateRotationY(i * MathF.PI / 3) * Matrix4x4.CreateRotationZ(MathF.PI / 2) * Matrix4x4.CreateTranslation(x, y, z) * before;
            // Three bars through the centre make six spokes. At 1.9 times the radius they end
            // within the rim: for r = 26 they reach 24.7, and the rim runs from 21 to 26.
            m.Block(Surfaces.Timber, 0, -2, 0, r * 1.9f, 4, 4, Model.Sides.None);
        }
        // The caller goes on adding parts in its own axes after this.
        m.At = before;
    }

    private static Model Cart()
    {
        var m = new Model("Cart");
        m.Block(Surfaces.Planks, 0, 26, 0, 62, 5, 112, Model.Sides.None);
        foreach (float x in new[] { -31f, 31f })
        {
            m.Block(Surfaces.Planks, x, 30, 0, 4, 22, 112, Model.Sides.None);
            // The centre is 25 up and the radius 26, so the wheels sink 1 into the ground. They
            // stand at about 39.7, clear of the side boards.
            Wheel(m, x * 1.28f, 25, -8, 26);
            // The two shafts slope from the bed down to a height of 10 in front.
            m.Tube(Surfaces.Timber, 4, (new(x * 0.7f, 28, 50), 3), (new(x * 0.7f, 10, 138), 2.5f));
        }
        m.Block(Surfaces.Planks, 0, 30, -56, 62, 22, 4, Model.Sides.None);
        m.Lump(Surfaces.Hay, new(0, 40, -6), new(34, 28, 52), 1, 0.25f, 3);
        return m;
    }

    private static Model Bale()
    {
        var m = new Model("HayBale");
        // Lays the roll on its side along X. With a radius of 30 and its middle at 26 it sinks 4
        // into the ground.
        m.At = Matrix4x4.CreateRotationZ(MathF.PI / 2) * Matrix4x4.CreateTranslation(0, 26, 0);
        m.Lathe(Surfaces.Hay, 0, 0, 12, true, (30, -28), (30, 28));
        // The end faces follow the direction of the side's profile, inwards at the top and
        // outwards at the bottom. The order of the points turns them to the outside; Woodpile()
        // does the same with its logs.
        m.Lathe(Surfaces.Hay, 0, 0, 12, false, (30, 28), (0, 28));
        m.Lathe(Surfaces.Hay, 0, 0, 12, false, (0, -28), (30, -28));
        return m.Home();
    }

    private static Model Stack()
    {
        var m = new Model("Haystack");
        m.Lathe(Surfaces.Hay, 0, 0, 11, true, (58, -10), (66, 34), (54, 78), (24, 112), (0, 124));
        // The pole starts at 110, within the hay, which closes at 124.
        m.Lathe(Surfaces.Timber, 0, 0, 5, true, (3, 110), (2, 146));
        return m;
    }

    private static Model Fence()
    {
        var m = new Model("Fence");
        // The middle post is 5 taller than the outer two, as % and * bind before +. The rails are
        // 166 wide and run 8 past the centres of the end posts.
        for (int i = 0; i < 3; i++) m.Block(Surfaces.GreyPlanks, -75 + i * 75, -16, 0, 8, 56 + i % 2 * 5, 8, turned: true);
        m.Block(Surfaces.GreyPlanks, 0, 14, 4, 166, 6, 4, Model.Sides.None);
        m.Block(Surfaces.GreyPlanks, 0, 29, 4, 166, 6, 4, Model.Sides.None);
        return m;
    }

    private static Model Signpost()
    {
        var m = new Model("Signpost") { AllAiry = true };
        m.Block(Surfaces.Timber, 0, -14, 0, 8, 112, 8, turned: true);
        for (int i = 0; i < 3; i++)
        {
            // Turns of 2.1 send the boards roughly a third of a circle apart. They are 11 high at
            // steps of 13, which leaves 2 between them, and reach from 4 behind the post's axis to
            // 48 before it.
            m.At = Matrix4x4.CreateRotationY(i * 2.1f) * Matrix4x4.CreateTranslation(0, 62 + i * 13, 0);
            m.Block(Surfaces.Planks, 22, 0, 5, 52, 11, 3, Model.Sides.None);
        }
        return m.Home();
    }

    private static Model Tub()
    {
        var m = new Model("PlantTub");
        m.Block(Surfaces.Planks, 0, -3, 0, 54, 18, 22);
        for (int i = 0; i < 6; i++)
        {
            // The sheets stand alternately 4 before and 4 behind the middle and slant opposite
            // ways, so they cross instead of lying flat in a row. Their feet at 12 are hidden
            // below the rim at 15.
            Vector3 at = new(-20 + i * 8, 12, (i % 2 - 0.5f) * 8), side = new(15, 0, i % 2 == 0 ? 4 : -4), up = new(0, 28, 0);
            m.Picture(i % 3 == 0 ? Greenery.Daisies : Greenery.Poppies, at - side, at + side, at + side + up, at - side + up, new(0, 0, 1, 1), Vector3.UnitY);
        }
        return m;
    }

    private static Model Campfire()
    {
        var m = new Model("Campfire");
        for (int i = 0; i < 8; i++)
        {
            float a = i * MathF.Tau / 8;
            m.Lump(Surfaces.Boulder, new(MathF.Sin(a) * 26, 2, MathF.Cos(a) * 26), new(9, 8, 9), 0, 0.3f, i);
        }
        for (int i = 0; i < 5; i++)
        {
            // 1.256 is a fifth of a full turn. The five logs lean from a ring of 20 to one point
            // at height 20 above the middle.
            float a = i * 1.256f;
            m.Tube(Greenery.Bark, 5, (new(MathF.Sin(a) * 20, 2, MathF.Cos(a) * 20), 4), (new(0, 20, 0), 3));
        }
        Landmarks.Halo(m, new(0, 20, 0), 46);
        Landmarks.Fire(m, new(0, 4, 0), 15, 52);
        return m;
    }

    private static Model Tent()
    {
        var m = new Model("Tent");
        // Seen from above, a and e are the front feet, b and f the rear ones, and d and c the
        // front and rear ends of the ridge. The ridge is shorter than the floor, so the ends lean
        // inwards.
        Vector3 a = new(70, 0, 80), b = new(70, 0, -80), c = new(0, 104, -74), d = new(0, 104, 74), e = new(-70, 0, 80), f = new(-70, 0, -80);
        m.Quad(Surfaces.Sail, b, a, d, c);
        m.Quad(Surfaces.Sail, e, f, c, d);
        // Only the rear is closed by a gable. At the front the two red flaps leave an opening that
        // narrows from 80 at the ground to 16 near the top.
        m.Triangle(Surfaces.Sail, f, c, b);
        m.Quad(Surfaces.RedCloth, a, new(40, 0, 92), new(8, 92, 76), d);
        m.Quad(Surfaces.RedCloth, new(-40, 0, 92), e, d, new(-8, 92, 76));
        m.Tube(Surfaces.Timber, 5, (new(0, 104, -92), 3), (new(0, 104, 92), 3));
        m.Tube(Surfaces.Timber, 5, (new(0, -8, 78), 3), (new(0, 116, 78), 3));
        return m;
    }

    private static Model Woodpile()
    {
        var m = new Model("Woodpile");
        // Rows of 6, 5, 4 and 3 logs, 18 in all.
        for (int row = 0; row < 4; row++)
            for (int i = 0; i < 6 - row; i++)
            {
                // Logs of radius 7 touch at steps of 14. A row is shifted by 7 and raised by 12,
                // so its logs lie in the hollows of the row below; the lowest row runs from x =
                // -35 to 35 and the top one from -14 to 14.
                m.At = Matrix4x4.CreateRotationX(MathF.PI / 2) * Matrix4x4.CreateTranslation(-35 + i * 14 + row * 7, 6 + row * 12, 0);
                m.Lathe(Greenery.Bark, 0, 0, 6, true, (7, -26), (7, 26));
                m.Lathe(Surfaces.Planks, 0, 0, 6, false, (7, 26), (0, 26));
                m.Lathe(Surfaces.Planks, 0, 0, 6, false, (0, -26), (7, -26));
            }
        return m.Home();
    }

    private static Model Banner()
    {
        var m = new Model("Banner") { AllAiry = true };
        m.Lathe(Surfaces.Timber, 0, 0, 6, true, (4, -10), (3, 178));
        m.Lathe(Surfaces.Gold, 0, 0, 6, true, (6, 176), (0, 192));
        m.Block(Surfaces.Timber, 20, 164, 0, 48, 4, 4, Model.Sides.None);
        m.Quad(Surfaces.RedCloth, new(42, 74, 0), new(4, 74, 0), new(4, 164, 0), new(42, 164, 0));
        // The point shares its upper edge with the cloth at 74, so the two look like one piece.
        m.Triangle(Surfaces.RedCloth, new(42, 74, 0), new(4, 74, 0), new(23, 52, 0));
        return m;
    }

    private static Model Scarecrow()
    {
        var m = new Model("Scarecrow") { AllAiry = true };
        m.Block(Surfaces.Timber, 0, -12, 0, 5, 92, 5, turned: true);
        m.Block(Surfaces.Timber, 0, 52, 0, 74, 4, 4, Model.Sides.None);
        m.Lathe(Surfaces.Ochre, 0, 0, 7, true, (16, 22), (13, 58), (5, 62));
        m.Lump(Surfaces.Hay, new(0, 72, 0), new(10, 11, 10), 1, 0.1f, 2, smooth: true);
        // The hat's brim at 78 comes down over the head, which is centred on 72, and hides its
        // top.
        m.Lathe(Surfaces.Hay, 0, 0, 9, false, (20, 78), (9, 81), (8, 92), (0, 95));
        return m;
    }

    private static Model StoneLantern()
    {
        var m = new Model("StoneLantern");
        m.Lathe(Surfaces.OldStone, 0, 0, 6, false, (17, -10), (15, 8), (8, 12), (7, 42), (16, 50), (16, 55), (0, 55));
        m.Lathe(Surfaces.Lamp, 0, 0, 6, false, (9, 55), (9, 70));
        // The roof's first two points are both at 70, so the eaves get a flat underside round the
        // top of the lamp.
        m.Lathe(Surfaces.OldStone, 0, 0, 6, false, (12, 70), (25, 70), (12, 82), (5, 86), (0, 96));
        Landmarks.Halo(m, new(0, 62, 0), 26);
        return m;
    }

    /// <summary>Two curved sides from stem to stern, keel at 0, bow along Z, with a floor at a part of its height.</summary>
    public static void Hull(Model m, Surface s, float length, float width, float height, float floor = 0.3f)
    {
        const int Ribs = 8;
        // Gives a point of the hull: i counts the sections from stern to bow, 0 to Ribs; side is
        // -1 to 1 across; level is 0 at the keel and 1 at the rail.
        Vector3 P(int i, float side, float level)
        {
            // full is the share of the width, 1 amidships and 0 at both ends, so the sides meet
            // there and need no end pieces. Max keeps rounding from putting a negative number
            // under the root.
            float t = i / (float)Ribs * 2 - 1, full = MathF.Sqrt(MathF.Max(0, 1 - MathF.Abs(t * t * t * t)));
            float lift = height * 0.42f * t * t;
            // At the keel the hull has 42 percent of its width and 86 percent of its length, and
            // only the upper edge sweeps up at the ends. For the boat (190, 70, 30) the rail
            // amidships is at (35, 30, 0), the keel at (14.7, 0, 0) and the bow at (0, 42.6, 95).
            return new(side * width / 2 * full * (0.42f + 0.58f * level), lift * level + height * level, t * length / 2 * (0.86f + 0.14f * level));
        }
        for (int i = 0; i < Ribs; i++)
            for (int level = 0; level < 2; level++)
            {
                float l0 = level * 0.5f, l1 = l0 + 0.5f;
                m.Quad(s, P(i, 1, l0), P(i + 1, 1, l0), P(i + 1, 1, l1), P(i, 1, l1));
                m.Quad(s, P(i + 1, -1, l0), P(i, -1, l0), P(i, -1, l1), P(i + 1, -1, l1));
                // The inner walls stand at 0.93 of the width and take their corners in the
                // opposite order to the outer ones, so they face into the boat.
                m.Quad(s, P(i + 1, 0.93f, l0), P(i, 0.93f, l0), P(i, 0.93f, l1), P(i + 1, 0.93f, l1));
                m.Quad(s, P(i, -0.93f, l0), P(i + 1, -0.93f, l0), P(i + 1, -0.93f, l1), P(i, -0.93f, l1));
            }
        for (int i = 0; i < Ribs; i++)
        {
            // At 0.95 the floor's edge lies between the inner and the outer wall, so it leaves no
            // gap. The value of floor must stay between 0 and 1.
            m.Quad(s, P(i, -0.95f, floor), P(i, 0.95f, floor), P(i + 1, 0.95f, floor), P(i + 1, -0.95f, floor));
            m.Quad(s, P(i, 0.93f, 1), P(i, 1, 1), P(i + 1, 1, 1), P(i + 1, 0.93f, 1));   // the rails close the double walls
            m.Quad(s, P(i, -1, 1), P(i, -0.93f, 1), P(i + 1, -0.93f, 1), P(i + 1, -1, 1));
            m.Quad(s, P(i + 1, -1, 0), P(i + 1, 1, 0), P(i, 1, 0), P(i, -1, 0));   // the airship is seen from below
        }
    }

    private static Model Boat()
    {
        var m = new Model("Boat");
        Hull(m, Surfaces.Planks, 190, 70, 30);
        foreach (float z in new[] { -38f, 24f }) m.Block(Surfaces.GreyPlanks, 0, 20, z, 62, 4, 16, Model.Sides.None);
        m.Tube(Surfaces.Timber, 5, (new(-60, 32, -30), 2), (new(30, 26, 30), 2));
        return m;
    }

    private static Model Ship()
    {
        var m = new Model("FishingShip");
        Hull(m, Surfaces.Planks, 420, 140, 66);
        // The mast's foot at 10 is below the floor, which lies at 19.8 amidships (0.3 of 66).
        m.Tube(Surfaces.Timber, 6, (new(0, 10, 30), 8), (new(0, 360, 30), 4));
        m.Tube(Surfaces.Timber, 5, (new(-110, 318, 32), 4), (new(110, 318, 32), 4));
        for (int i = 0; i < 4; i++) // a sail filled by the wind
        {
            // Four strips from 118 up to the yard at 318. The bulge is 0, about 24, 34, about 24
            // and 0, so the sail is flat at its edges and fullest halfway. A strip's upper width
            // and bulge are the next one's lower ones, which keeps it whole.
            float y0 = 118 + i * 50, y1 = y0 + 50, b0 = MathF.Sin(i / 4f * MathF.PI) * 34,
                b1 = MathF.Sin((i + 1) / 4f * MathF.PI) * 34, w0 = 88 + i * 5, w1 = 93 + i * 5;
            m.Quad(Surfaces.Sail, new(w0, y0, 36 + b0), new(-w0, y0, 36 + b0), new(-w1, y1, 36 + b1), new(w1, y1, 36 + b1));
        }
        m.Block(Surfaces.Planks, 0, 22, -120, 84, 62, 74);
        m.Block(Surfaces.Timber, 0, 84, -120, 94, 6, 84, Model.Sides.None);
        // The pennant is fixed to the mast below its top and streams towards the stern.
        m.Triangle(Surfaces.RedCloth, new(0, 358, 30), new(0, 334, 30), new(0, 346, -26));
        return m;
    }

    private static Model Nets()
    {
        var m = new Model("NetRack");
        foreach (float x in new[] { -60f, 60f }) m.Block(Surfaces.GreyPlanks, x, -12, 0, 6, 92, 6, turned: true);
        m.Tube(Surfaces.GreyPlanks, 5, (new(-70, 78, 0), 3), (new(70, 78, 0), 3));
        // Five nets hang from the bar at 78, side by side without a gap at the top. They narrow
        // from 24 to 20, swing out from z = 3 to 8, and end by turns at 18 and 28.
        for (int i = 0; i < 5; i++)
            m.Quad(Surfaces.Sail, new(56 - i * 24, 18 + i % 2 * 10, 8), new(36 - i * 24, 18 + i % 2 * 10, 8), new(34 - i * 24, 78, 3), new(58 - i * 24, 78, 3));
        return m;
    }

    private static Model Sacks()
    {
        var m = new Model("Sacks");
        for (int i = 0; i < 4; i++)
        {
            // Two columns and two rows: i % 2 picks x = -12 or 15, and the whole-number division i
            // / 2 picks z = -8 or 15. These distances are less than the sacks' width of 32, so
            // their bellies press together.
            float x = i % 2 * 27 - 12, y = i == 3 ? 24 : 0, z = i / 2 * 23 - 8;
            m.Stand(x, y, z, i * 1.3f);
            // The neck narrows to 3.5 at 31 and flares out again to 8 above it, as if tied.
            m.Lathe(Surfaces.Sackcloth, 0, 0, 8, true, (12, -3), (16, 8), (14, 20), (5, 29), (3.5f, 31), (8, 37), (0, 36));
        }
        m.Home();
        return m;
    }

    private static Model Table()
    {
        var m = new Model("Table");
        m.Block(Surfaces.Planks, 0, 30, 0, 92, 4, 44, Model.Sides.None);
        // The legs start at -6 and end at 30 under the top. Those of the benches end at 17 in the
        // same way.
        foreach (float x in new[] { -38f, 38f }) m.Block(Surfaces.Timber, x, -6, 0, 6, 36, 34);
        foreach (float z in new[] { -38f, 38f })
        {
            m.Block(Surfaces.Planks, 0, 17, z, 88, 4, 15, Model.Sides.None);
            foreach (float x in new[] { -32f, 32f }) m.Block(Surfaces.Timber, x, -6, z, 5, 23, 10);
        }
        for (int i = 0; i < 3; i++) m.Lathe(Surfaces.Gold, -26 + i * 24, 5 - i * 8, 6, true, (3, 34), (4, 42));
        return m;
    }

    private static Model Anvil()
    {
        var m = new Model("Anvil");
        // The iron stands on a section of trunk, whose cut face is at 20.
        m.Lathe(Greenery.Bark, 0, 0, 8, true, (18, -4), (16, 20));
        m.Lathe(Surfaces.Planks, 0, 0, 8, false, (16, 20), (0, 20));
        m.Block(Surfaces.Iron, 0, 20, 0, 14, 9, 12);
        m.Block(Surfaces.Iron, 0, 29, 0, 40, 9, 15, Model.Sides.None);
        return m;
    }

    /// <summary>A sagging line of little flags between two poles, 520 wide.</summary>
    private static Model Bunting()
    {
        var m = new Model("Bunting");
        const int Flags = 20;
        // A point on the line for t from 0 to 1, going from x = 260 to -260. The parabola gives
        // 196 at both ends and 152 in the middle, a sag of 44.
        Vector3 On(float t) => new(260 - 520 * t, 196 - 44 * (1 - (t * 2 - 1) * (t * 2 - 1)), 0);
        foreach (float x in new[] { -262f, 262f })
        {
            m.Lathe(Surfaces.Timber, x, 0, 6, true, (4.5f, -14), (3.5f, 204));
            m.Lathe(Surfaces.Gold, x, 0, 6, true, (5, 202), (0, 214));
        }
        Surface[] colours = [Surfaces.RedCloth, Surfaces.GoldCloth, Surfaces.BlueCloth];
        for (int i = 0; i < Flags; i++)
        {
            // The cast and the 1f keep the division from being one of whole numbers, which would
            // give 0 for nearly every flag. One flag has 26 of the width.
            Vector3 a = On((float)i / Flags), b = On((i + 1f) / Flags);
            // The flag takes the stretch from 8 to 92 percent of its share, so neighbours stay
            // apart. The tip hangs 26 lower and sways by turns 4.5 to the front and to the back.
            m.Triangle(colours[i % 3], Vector3.Lerp(a, b, 0.92f), Vector3.Lerp(a, b, 0.5f) - new Vector3(0, 26, (i % 2 - 0.5f) * 9), Vector3.Lerp(a, b, 0.08f));
            m.Quad(Surfaces.Sail, a - new Vector3(0, 1.2f, 0), b - new Vector3(0, 1.2f, 0), b + new Vector3(0, 1.2f, 0), a + new Vector3(0, 1.2f, 0));
        }
        return m;
    }

    /// <summary>Ivy that climbs a wall behind it.</summary>
    private static Model Creeper()
    {
        var m = new Model("Ivy");
        for (int i = 0; i < 11; i++)
        {
            // Sheets climb by 14 while being 68 high at the foot and 44 at the top, so they
            // overlap widely, and they narrow and scatter less as they rise. The distance from the
            // wall goes round 4, 7 and 10, so that overlapping neighbours do not share a plane.
            float y = 12 + i * 14, x = (Noise.Hash(i, 1, 811) - 0.5f) * (70 - i * 3), half = 34 - i * 1.2f, out_ = 4 + 3 * (i % 3);
            m.Picture(Greenery.Ivy, new(x + half, y - half, out_), new(x - half, y - half, out_ + 2), new(x - half, y + half, out_),
                new(x + half, y + half, out_ + 2), new(0, 0, 1, 1), new Vector3(0, 0.35f, 1));
        }
        return m;
    }
}
