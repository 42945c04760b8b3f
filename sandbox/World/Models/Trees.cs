/*
 * Builds the trees, bushes and ground plants from stems made of tubes and flat cards that carry
 * pictures of leaves. All yields the models one by one, each from a builder for its kind. Broad,
 * Slim and Bush hang their leaves through Cloud, which spreads cards over a ball and lets Sheet
 * work out the corners; Conifer, Patch and Wheat place their cards themselves. Chance comes only
 * from Hash, fed with the seed and running numbers, so changing a seed or the arguments of a Hash
 * call changes the plant's shape.
 */
using System.Numerics;
using Zq.Sandbox.World.Craft;
using static Zq.Sandbox.World.Craft.Noise;

namespace Zq.Sandbox.World;

/// <summary>Trees, bushes and everything that grows in patches. Trees are wide enough to be drawn as far as one can see.</summary>
public static class Trees
{
    public static IEnumerable<Model> All()
    {
        yield return Broad("Oak1", Greenery.Bark, Greenery.Oak, 400, 165, 1);
        yield return Broad("Oak2", Greenery.Bark, Greenery.Oak, 330, 150, 2);
        yield return Broad("Oak3", Greenery.Bark, Greenery.Oak, 520, 205, 3);
        yield return Broad("Linden1", Greenery.Bark, Greenery.Linden, 370, 145, 4);
        yield return Broad("Linden2", Greenery.Bark, Greenery.Linden, 450, 170, 5);
        yield return Slim("Birch1", Greenery.Linden, 430, 6);
        yield return Slim("Birch2", Greenery.Linden, 360, 7);
        yield return Conifer("Pine1", 520, 150, 8);
        yield return Conifer("Pine2", 400, 132, 9);
        yield return Conifer("Pine3", 660, 175, 10);
        yield return Broad("Amber1", Greenery.Bark, Greenery.Amber, 390, 160, 11);
        yield return Broad("Amber2", Greenery.Bark, Greenery.Amber, 480, 185, 12);
        yield return Broad("Scarlet1", Greenery.Bark, Greenery.Scarlet, 350, 150, 13);
        yield return Slim("BirchGold", Greenery.Amber, 400, 14);
        yield return Broad("Cherry1", Greenery.Bark, Greenery.Cherry, 320, 165, 15);
        yield return Broad("Cherry2", Greenery.Bark, Greenery.Cherry, 400, 190, 16);
        yield return Broad("Cherry3", Greenery.Bark, Greenery.Cherry, 270, 140, 17);
        yield return Bare("DeadTree", 330, 18);
        yield return Stump();
        yield return Log();
        yield return Bush("Bush1", Greenery.Oak, 46, 21);
        yield return Bush("Bush2", Greenery.Linden, 62, 22);
        yield return Bush("Bush3", Greenery.Amber, 50, 23);
        yield return Bush("Bush4", Greenery.Cherry, 48, 24);
        yield return Patch("Grass_green", Greenery.Grass, 105, 46, 28, 31);
        yield return Patch("Grass_tall", Greenery.Grass, 80, 32, 40, 32);
        yield return Patch("Grass_dry", Greenery.DryGrass, 105, 44, 30, 33);
        yield return Patch("Flower_red", Greenery.Poppies, 85, 26, 32, 34);
        yield return Patch("Flower_blue", Greenery.Asters, 85, 26, 32, 35);
        yield return Patch("Flower_white", Greenery.Daisies, 85, 26, 30, 36);
        yield return Patch("Reeds", Greenery.Reeds, 70, 22, 72, 37);
        yield return Patch("Ferns", Greenery.Ferns, 75, 18, 40, 38);
        yield return Wheat();
    }

    /// <summary>A spreading tree: forked trunk and a crown of leaf clouds, each lit as one soft body.</summary>
    private static Model Broad(string name, Surface bark, Surface leaves, float height, float radius, int seed)
    {
        var m = new Model(name);
        // Everything scales from the height: Oak1 with 400 forks at 136 and has a thickness of 18,
        // which the trunk widens to 36 at its foot, 25 below the ground.
        float fork = height * 0.34f, thick = height * 0.045f;
        Vector3 lean = new((Hash(seed, 1) - 0.5f) * 30, 0, (Hash(seed, 2) - 0.5f) * 30), top = new Vector3(0, fork, 0) + lean;
        m.Tube(bark, 7, (new(0, -25, 0), thick * 2.0f), (new(0, 12, 0), thick * 1.25f), (top * 0.6f, thick * 0.95f), (top, thick * 0.85f));

        // Trees above 440, such as Oak3 with 520, get a sixth side cloud to fill their wider
        // crown.
        int around = height > 440 ? 6 : 5;
        // The loop runs one step past the side clouds. That last step, i == around, sets the crown
        // on top.
        for (int i = 0; i <= around; i++)
        {
            float a = i * MathF.Tau / around + seed + 0.5f * Hash(seed, i);
            bool crown = i == around;
            float r = radius * (crown ? 0.66f : 0.46f + 0.16f * Hash(seed, i + 10));
            // Side clouds sit at radius - 0.9 r from the middle, so a larger cloud moves inwards
            // and the outline stays near the wanted radius. The crown hangs 0.72 r below the full
            // height for the same reason.
            Vector3 at = crown ? lean * 1.5f + new Vector3(0, height - r * 0.72f, 0)
                : lean + new Vector3(MathF.Sin(a) * (radius - r * 0.9f), height * (0.46f + 0.2f * Hash(seed, i + 20)), MathF.Cos(a) * (radius - r * 0.9f));
            // The branch starts 8 below the fork, which hides its open end inside the trunk, and
            // thins out at the middle of its cloud.
            m.Tube(bark, 4, (top - new Vector3(0, 8, 0), thick * 0.6f),
                (Vector3.Lerp(top, at, 0.55f) + new Vector3(0, -8, 0), thick * 0.4f), (at, thick * 0.15f));
            // All clouds of a tree share one heart at 0.52 of the height. A heart for each cloud
            // would light them as separate balls. The seed times 100 plus i keeps the clouds'
            // numbers apart from those of the other broad trees.
            Cloud(m, leaves, at, new(r, r * 0.74f, r), crown ? 17 : 13, seed * 100 + i, lean + new Vector3(0, height * 0.52f, 0));
        }
        return m;
    }

    /// <summary>Leaf cards on the skin of a ball, facing outwards. Their light comes as from the whole crown, which keeps it soft.</summary>
    private static void Cloud(Model m, Surface leaves, Vector3 at, Vector3 radius, int cards, int seed, Vector3 heart)
    {
        for (int k = 0; k < cards; k++)
        {
            // Cards wind down the ball by the golden angle, which spreads them evenly without
            // visible columns. The height runs from near 1 to about -0.7, for 13 cards from 0.93
            // to -0.68, so the underside stays open.
            float y = 1 - 1.75f * (k + 0.5f) / cards, ring = MathF.Sqrt(MathF.Max(0, 1 - y * y)), a = k * 2.399963f + seed;
            // Card middles lie at 0.72 of the radius because the cards themselves reach well
            // beyond their middle.
            Vector3 outward = new(MathF.Sin(a) * ring, y, MathF.Cos(a) * ring), p = at + outward * radius * 0.72f;
            // A random tilt breaks up the smooth ball, and the 0.12 leans the cards slightly
            // upwards.
            var face = Vector3.Normalize(outward
                + new Vector3(Hash(k, seed, 1) - 0.5f, (Hash(k, seed, 2) - 0.5f) * 0.7f + 0.12f, Hash(k, seed, 3) - 0.5f) * 0.75f);
            float size = radius.X * (0.62f + 0.16f * Hash(k, seed, 4));
            // Mixes the direction from the heart, a share of the ball's own curve and a strong
            // pull upwards, so that even low cards get light from above.
            var light = Vector3.Normalize(Vector3.Normalize(p - heart) + outward * 0.4f + new Vector3(0, 0.75f, 0));
            Sheet(m, leaves, p, face, size, (Hash(k, seed, 5) - 0.5f) * 1.6f, light);
        }
    }

    /// <summary>A square card round a point, its front looking along `face`, turned in its plane.</summary>
    private static void Sheet(Model m, Surface s, Vector3 at, Vector3 face, float half, float turn, Vector3 light)
    {
        // The cross product with the upright axis shrinks to nothing when the face looks straight
        // up or down, so within about 18 degrees of that the X axis takes its place. Face must
        // have length 1, or up would come out with the wrong length.
        var right = Vector3.Normalize(Vector3.Cross(face, MathF.Abs(face.Y) > 0.95f ? Vector3.UnitX : Vector3.UnitY));
        // Both axes are then turned in one assignment, because each new value needs the old value
        // of the other.
        var up = Vector3.Cross(right, face);
        (right, up) = (right * MathF.Cos(turn) + up * MathF.Sin(turn), up * MathF.Cos(turn) - right * MathF.Sin(turn));
        // Half is half the edge, so the card is twice as wide. The corners start at the picture's
        // lower left and go round.
        m.Picture(s, at - right * half - up * half, at + right * half - up * half, at + right * half + up * half,
            at - right * half + up * half, new(0, 0, 1, 1), light);
    }

    private static Model Slim(string name, Surface leaves, float height, int seed)
    {
        var m = new Model(name);
        // Lean holds the full height in Y, so lean * t is a point on the stem at the share t of
        // its length. Trunk and clouds both use this and stay together.
        var lean = new Vector3((Hash(seed, 1) - 0.5f) * 50, height, (Hash(seed, 2) - 0.5f) * 50);
        m.Tube(Greenery.Birch, 6, (new(0, -20, 0), 12), (lean * 0.35f, 8.5f), (lean * 0.7f, 6), (lean * 0.97f, 2));
        for (int i = 0; i < 5; i++)
        {
            // The clouds climb from 0.42 to 0.94 of the height. On the way their distance from the
            // stem falls from about 45 to 13, and their radius below from about 89 to 50, which
            // gives the narrow tip.
            float t = 0.42f + i * 0.13f, a = i * 2.4f + seed, edge = 62 * (1.15f - t);
            var at = lean * t + new Vector3(MathF.Sin(a) * edge, 0, MathF.Cos(a) * edge);
            float r = 92 * (1.3f - t * 0.8f);
            Cloud(m, leaves, at, new(r, r * 0.85f, r), 9, seed * 70 + i, lean * 0.6f);
        }
        return m;
    }

    /// <summary>Tiers of drooping needle skirts round a straight stem, each sheet from the stem down to its ragged hem.</summary>
    private static Model Conifer(string name, float height, float radius, int seed)
    {
        var m = new Model(name);
        // The stem ends at 0.9 of the height, and the topmost skirt, which starts at the full
        // height, covers its end.
        m.Tube(Greenery.PineBark, 6, (new(0, -25, 0), height * 0.034f), (new(0, height * 0.4f, 0), height * 0.02f), (new(0, height * 0.9f, 0), 2));
        const int Tiers = 9;
        for (int tier = 0; tier < Tiers; tier++)
        {
            // T runs from 0 at the lowest tier to 1 at the tip; the float in the divisor keeps it
            // from being cut to whole numbers. For Pine1 the tiers are 45.5 apart while the lowest
            // hangs down roughly 140, so the skirts overlap like shingles.
            float t = tier / (Tiers - 1f), reach = radius * (1.02f - t * 0.86f) * (0.94f + 0.12f * Hash(seed, tier)),
                top = height * (0.3f + 0.7f * t), drop = reach * 0.62f + height * 0.085f;
            int sheets = tier < 6 ? 7 : 5;
            for (int k = 0; k < sheets; k++)
            {
                // Each sheet is 1.22 times as wide as its share of the circle, so neighbours
                // overlap. The 0.7 per tier keeps their seams from lining up one above another.
                float a = k * MathF.Tau / sheets + tier * 0.7f + (Hash(seed * 9 + tier, k) - 0.5f) * 0.3f,
                    half = MathF.PI / sheets * 1.22f, far = reach * (0.86f + 0.28f * Hash(seed + tier, k, 3));
                Vector3 Out(float angle, float r, float y) => new(MathF.Sin(angle) * r, y, MathF.Cos(angle) * r);
                // The light leans outwards and up, and is one direction for the whole sheet, so
                // the flat card isn't shaded by its own slope.
                var light = Vector3.Normalize(Out(a, 0.8f, 0.75f));
                float hem = top - drop * (0.9f + 0.25f * Hash(seed + tier, k, 4));
                // Seen from outside the angle grows to the left. The margin keeps the dark upper edge out of the hem.
                m.Picture(Greenery.Pine, Out(a + half, far, hem), Out(a - half, far, hem), Out(a - half * 0.7f, reach * 0.1f, top),
                    Out(a + half * 0.7f, reach * 0.1f, top), new(0, 0.03f, 1, 0.97f), light);
            }
        }
        return m;
    }

    private static Model Bare(string name, float height, int seed)
    {
        var m = new Model(name);
        Vector3 top = new(22, height * 0.62f, -14);
        m.Tube(Greenery.Bark, 7, (new(0, -25, 0), 30), (new(4, 25, 0), 19), (top * 0.6f, 13), (top, 9), (new(10, height, 16), 2));
        for (int i = 0; i < 7; i++)
        {
            float a = i * 2.4f, t = 0.4f + 0.09f * i;
            // Branches start at 0.44 of the way to the fork and climb. The last would start at
            // 1.03, past the fork, so Min holds it there.
            Vector3 from = top * MathF.Min(1, t * 1.1f), outward = new(MathF.Sin(a) * 90, 55 + 20 * Hash(seed, i), MathF.Cos(a) * 90);
            m.Tube(Greenery.Bark, 4, (from, 7), (from + outward * 0.5f + new Vector3(0, -8, 0), 4.5f), (from + outward, 1));
            // The twig leaves from half the branch. Swapping X and Z with one sign changed gives a
            // level direction at right angles to the branch, so the twig parts sideways.
            m.Tube(Greenery.Bark, 3, (from + outward * 0.5f, 3.5f), (from + outward * 0.8f + new Vector3(outward.Z, 60, -outward.X) * 0.4f, 1));
        }
        return m;
    }

    private static Model Stump()
    {
        var m = new Model("Stump");
        m.Lathe(Greenery.Bark, 0, 0, 9, true, (34, -12), (24, 8), (21, 34));
        // The cut face starts on the bark's last ring, radius 21 at height 34, with the same nine
        // sides, so the two meet without a gap.
        m.Lathe(Surfaces.Planks, 0, 0, 9, false, (21, 34), (0, 35));
        for (int i = 0; i < 4; i++)
        {
            float a = i * 1.7f;
            m.Tube(Greenery.Bark, 4, (new(MathF.Sin(a) * 14, 14, MathF.Cos(a) * 14), 9), (new(MathF.Sin(a) * 48, -6, MathF.Cos(a) * 48), 3));
        }
        return m;
    }

    private static Model Log()
    {
        var m = new Model("Log");
        m.Tube(Greenery.Bark, 8, (new(-110, 14, 0), 19), (new(-20, 13, 6), 18), (new(105, 15, -4), 14));
        m.Tube(Greenery.Bark, 4, (new(30, 18, 0), 7), (new(52, 52, 30), 3));
        m.Lump(Surfaces.OldStone, new(-40, 20, 12), new(26, 10, 16), 0, 0.2f, 5);
        return m;
    }

    private static Model Bush(string name, Surface leaves, float radius, int seed)
    {
        var m = new Model(name);
        for (int i = 0; i < 3; i++)
        {
            float a = i * 2.1f + seed, r = radius * (0.95f - 0.16f * i);
            // The heart lies below the ground, so the light on the leaves points mostly up and
            // outwards.
            Cloud(m, leaves, new(MathF.Sin(a) * radius * 0.5f, r * 0.55f, MathF.Cos(a) * radius * 0.5f),
                new(r, r * 0.8f, r), 9, seed * 50 + i, new(0, -radius * 0.2f, 0));
        }
        return m;
    }

    /// <summary>Tufts scattered in a disc, each of two crossed cards lit from above like the ground they stand on.</summary>
    private static Model Patch(string name, Surface blades, float radius, int tufts, float height, int seed)
    {
        var m = new Model(name);
        // Each tuft's distance from the middle is a power of its running share. An exponent of 0.5
        // would cover the disc evenly; 0.6 draws the tufts inwards, so a quarter of them lie
        // within 0.44 of the radius instead of 0.5.
        for (int i = 0; i < tufts; i++)
        {
            // Thinner and lower towards the edge: many patches side by side make a meadow, one alone no hedge.
            float edge = MathF.Pow((i + 0.5f) / tufts, 0.6f), r = edge * radius, a = i * 2.399963f + seed, turn = Hash(i, seed, 2) * MathF.PI;
            // The last factor falls from 1.08 in the middle to about 0.58 at the edge, and the
            // cube keeps most of that drop to the outer part.
            float size = height * (0.8f + 0.45f * Hash(i, seed)) * (1.08f - 0.5f * edge * edge * edge);
            Vector3 at = new(MathF.Sin(a) * r, -2.5f, MathF.Cos(a) * r);
            for (int k = 0; k < 2; k++)
            {
                // The second card stands 1.5 radians from the first, nearly a right angle, so a
                // tuft never shows only thin edges from the side.
                Vector3 side = new(MathF.Cos(turn + k * 1.5f) * size * 0.62f, 0, MathF.Sin(turn + k * 1.5f) * size * 0.62f), up = new(0, size, 0);
                // The picture repeats: without the margin its foot would show as dots along the upper edge.
                m.Picture(blades, at - side, at + side, at + side + up, at - side + up, new(0, 0.03f, 1, 0.97f), Vector3.UnitY);
            }
        }
        return m;
    }

    /// <summary>Sown rows, one piece of a field.</summary>
    private static Model Wheat()
    {
        var m = new Model("Wheat_plant");
        for (int row = 0; row < 5; row++)
            for (int k = 0; k < 5; k++)
            {
                float z = -85 + row * 42.5f, x = -88 + k * 44;
                // Cards are 52 wide but stand 44 apart, so each overlaps the next by 8 and the row
                // has no gaps. The foot is sunk by 3 to hide its edge in the ground.
                Vector3 side = new(26, 0, (Hash(row, k) - 0.5f) * 14), up = new((Hash(row, k, 3) - 0.5f) * 10, 54 + 8 * Hash(row, k, 2), 0), at = new(x, -3, z);
                m.Picture(Greenery.Wheat, at - side, at + side, at + side + up, at - side + up, new(0, 0, 1, 1), Vector3.UnitY);
            }
        return m;
    }
}
