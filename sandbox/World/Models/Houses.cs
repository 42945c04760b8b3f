/*
 * Builds house models from a table of styles and tells which ground their front annexes block.
 * Build stacks the storeys from the foot upwards, then adds the roof, the door and whatever the
 * style asks for. Helpers draw in house coordinates, with the origin at the middle of the ground
 * plan, through the model's current transform At; those that change it put the former one back.
 * Annexes repeats the sizes of bay, porch and doorstep for walkers, so geometry and obstacles have
 * to change together.
 */
using System.Numerics;
using Zq.Sandbox.World.Craft;

namespace Zq.Sandbox.World;

/// <summary>How one house differs from the next.</summary>
public sealed record HouseStyle(string Name, float Width, float Depth, int Storeys, Surface Ground, Surface Upper, Surface Roof)
{
    /// <summary>A gabled bay in front; 0 = none, else its place from -1 (left) to 1 (right).</summary>
    public float Bay { get; init; }
    /// <summary>
    /// The sign picks the side of the ridge, 1 for right and -1 for left, because Build multiplies
    /// it into the x position; 0 leaves the chimney out.
    /// </summary>
    public int Chimney { get; init; } = 1;
    public bool Porch { get; init; }
    public Surface? Sign { get; init; }
}

/// <summary>Timber-framed houses: a stone foot, jettied floors, curved gable roofs. The front looks along Z.</summary>
public static class Houses
{
    /// <summary>
    /// Jetty is the overhang on each side per floor, so a floor is 22 wider and deeper than the one
    /// below. BayDepth, BayShare and PorchDepth also feed Annexes.
    /// </summary>
    private const float Foot = 16, Storey = 96, Jetty = 11, BayDepth = 52, BayShare = 0.4f, PorchDepth = 68;

    /// <summary>
    /// Names matter beyond labelling: "Barn" is compared in Build, Windows and Annexes to leave out
    /// door, frame, windows and doorstep. The Guildhall's Bay of 0.01 puts its bay almost in the
    /// middle, since an exact 0 would mean no bay.
    /// </summary>
    public static readonly HouseStyle[] Styles =
    [
        new("House1", 270, 200, 2, Surfaces.Stone, Surfaces.Cream, Surfaces.RedRoof) { Bay = -0.5f },
        new("House2", 240, 190, 2, Surfaces.Cream, Surfaces.Cream, Surfaces.RedRoof) { Porch = true },
        new("House3", 300, 210, 2, Surfaces.Ochre, Surfaces.Ochre, Surfaces.TealRoof) { Bay = 0.5f },
        new("House4", 230, 200, 1, Surfaces.Stone, Surfaces.Stone, Surfaces.Thatch) { Porch = true },
        new("House5", 260, 190, 2, Surfaces.Stone, Surfaces.Rose, Surfaces.RedRoof) { Chimney = -1 },
        new("House6", 220, 220, 3, Surfaces.Stone, Surfaces.Ochre, Surfaces.RedRoof) { Chimney = -1 },
        new("House7", 280, 200, 1, Surfaces.Cream, Surfaces.Cream, Surfaces.Thatch) { Bay = 0.55f },
        new("Tavern", 420, 260, 2, Surfaces.Stone, Surfaces.Cream, Surfaces.RedRoof) { Bay = -0.6f, Porch = true, Sign = Surfaces.GoldCloth },
        new("Guildhall", 380, 260, 3, Surfaces.Marble, Surfaces.Rose, Surfaces.TealRoof) { Bay = 0.01f, Sign = Surfaces.BlueCloth, Chimney = -1 },
        new("Shop", 290, 210, 2, Surfaces.Ochre, Surfaces.Cream, Surfaces.TealRoof) { Porch = true, Sign = Surfaces.RedCloth },
        new("Barn", 380, 260, 1, Surfaces.Planks, Surfaces.Planks, Surfaces.Thatch) { Chimney = 0 },
        new("Cottage", 220, 180, 1, Surfaces.OldStone, Surfaces.OldStone, Surfaces.Thatch),
    ];

    /// <summary>
    /// Lazy: each pass over the result builds the models anew.
    /// </summary>
    public static IEnumerable<Model> All() => Styles.Select(Build);

    public static Model Build(HouseStyle s)
    {
        var m = new Model(s.Name);
        // Height of the eaves above the ground: three storeys give 16 + 3 * 96 = 304.
        float w = s.Width, d = s.Depth, top = Foot + s.Storeys * Storey;
        bool barn = s.Name == "Barn";
        // The foot reaches 50 below the ground, so that a slope does not show a gap under the
        // house; its top is at Foot, where the walls begin.
        m.Block(Surfaces.Stone, 0, -50, 0, w + 12, 50 + Foot, d + 12);
        for (int floor = 0; floor < s.Storeys; floor++)
        {
            float y = Foot + floor * Storey, out_ = floor * Jetty * 2;
            var wall = floor == 0 ? s.Ground : s.Upper;
            // Upper floors keep their bottom face, since the jetty lets one see it from below; the
            // ground floor rests on the foot.
            m.Block(wall, 0, y, 0, w + out_, Storey, d + out_, floor == 0 ? Model.Sides.Bottom : Model.Sides.None);
            bool framed = wall != Surfaces.Stone && wall != Surfaces.OldStone && wall != Surfaces.Marble && !barn;
            if (framed) Frame(m, w + out_, d + out_, y);
            else if (floor > 0) m.Block(Surfaces.Timber, 0, y - 5, 0, w + out_ + 5, 10, d + out_ + 5, Model.Sides.None);
            Windows(m, s, floor, w + out_, d + out_, y);
        }
        // The roof has to fit the top floor, not the ground plan. Two storeys add 22 to both width
        // and depth.
        float eaveOut = (s.Storeys - 1) * Jetty * 2;
        Roof(m, s.Roof, s.Upper, w + eaveOut, d + eaveOut, top, barn ? 150 : 135 + d * 0.12f, 26);

        // The foot stands out 6 from the wall, so the gate at 8 lies just in front of it and can
        // start at ground level.
        if (barn) m.Picture(Surfaces.Openings, new(75, 0, d / 2 + 8), new(-75, 0, d / 2 + 8), new(-75, 104, d / 2 + 8), new(75, 104, d / 2 + 8), Surfaces.Gate);
        else Entrance(m, DoorAside(s), d / 2 + 1.5f);
        if (s.Bay != 0) Bay(m, s, w, d, top);
        if (s.Porch) Porch(m, s, d);
        if (s.Chimney != 0) Chimney(m, s.Chimney * w * 0.33f, -d * 0.12f, top);
        // The storeys cancel out in the height: top less the upper floors is 112, so the sign
        // hangs at 167 on any house.
        if (s.Sign != null) Sign(m, s.Sign, w * 0.5f - 30, top - Storey * (s.Storeys - 1) + 55, d / 2 + eaveOut / 2);
        m.Home();
        return m;
    }

    /// <summary>Posts, rails and braces on all four walls.</summary>
    private static void Frame(Model m, float w, float d, float y)
    {
        const float Thick = 11, Out = 3;
        foreach (float side in new[] { -1f, 1f })
        {
            foreach (float end in new[] { -1f, 1f })
                m.Block(Surfaces.Timber, side * (w / 2 - 3), y, end * (d / 2 - 3), Thick + 1, Storey, Thick + 1, turned: true);
            m.Block(Surfaces.Timber, 0, y - 4, side * (d / 2), w + 6, Thick, Out * 2, Model.Sides.None);
            m.Block(Surfaces.Timber, side * (w / 2), y - 4, 0, Out * 2, Thick, d + 6, Model.Sides.None);
            // Has to agree with the count in Windows, which sets each window midway between posts.
            // A width of 420 gives four fields, with posts at -105, 0 and 105 and windows at
            // -157.5, -52.5, 52.5 and 157.5.
            int posts = Math.Max(1, (int)(w / 95));
            for (int i = 1; i < posts; i++) m.Block(Surfaces.Timber, -w / 2 + i * w / posts, y, side * d / 2, Thick - 2, Storey, Out * 2, turned: true);
            m.Block(Surfaces.Timber, side * w / 2, y, 0, Out * 2, Storey, Thick - 2, turned: true);
            // Each brace rises from the foot of a corner post and leans 38 inwards, mirrored at
            // the other end.
            foreach (float end in new[] { -1f, 1f }) Brace(m, end * (w / 2 - 6), end * (w / 2 - 44), y + 12, y + Storey - 8, side * (d / 2 + Out - 1));
        }
    }

    /// <summary>A slanting beam flat on a front or back wall, from the post at the bottom to the rail above.</summary>
    private static void Brace(Model m, float x0, float x1, float y0, float y1, float z)
    {
        // Normalized so that the beam is 10 wide at any slope; the two ends must differ, or the
        // direction is undefined.
        var along = Vector3.Normalize(new Vector3(x1 - x0, y1 - y0, 0));
        Vector3 wide = new Vector3(-along.Y, along.X, 0) * 5, a = new(x0, y0, z), b = new(x1, y1, z);
        if (z < 0) wide = -wide;
        // The same corners are drawn twice in opposite order, so that the beam shows from both
        // sides.
        m.Quad(Surfaces.Timber, a + wide, a - wide, b - wide, b + wide, turned: true);
        m.Quad(Surfaces.Timber, a - wide, a + wide, b + wide, b - wide, turned: true);
    }

    private static void Windows(Model m, HouseStyle s, int floor, float w, float d, float y)
    {
        if (s.Name == "Barn") return;
        int count = Math.Max(2, (int)(w / 95));
        for (int i = 0; i < count; i++)
        {
            float x = -w / 2 + (i + 0.5f) * w / count;
            // Door and bay are placed by the ground width, so the test uses s.Width even where w
            // is a wider upper floor. The door's place must match DoorAside. In House1 the door is
            // at 54 and the bay at -67.5: both ground-floor front windows, at -67.5 and 67.5, drop
            // out, while upstairs only the one at 97.3 stays.
            bool door = floor == 0 && MathF.Abs(x - (s.Bay != 0 ? -MathF.Sign(s.Bay) * s.Width * 0.2f : 0)) < 52;
            bool bay = s.Bay != 0 && MathF.Abs(x - s.Bay * s.Width * 0.5f) < 70;
            if (!door && !bay) Window(m, new(x, y + 32, d / 2), 0);
            Window(m, new(x, y + 32, -d / 2), MathF.PI);
        }
        Window(m, new(w / 2, y + 32, d * 0.24f), MathF.PI / 2);
        Window(m, new(-w / 2, y + 32, -d * 0.24f), -MathF.PI / 2);
    }

    private static void Window(Model m, Vector3 at, float yaw)
    {
        var before = m.At;
        // Turned first, then moved, then put through the enclosing transform, so that a window
        // also lands rightly inside a bay. For the same reason the former transform is restored
        // afterwards rather than reset.
        m.At = Matrix4x4.CreateRotationY(yaw) * Matrix4x4.CreateTranslation(at) * before;
        m.Picture(Surfaces.Openings, new(24, 0, 2.5f), new(-24, 0, 2.5f), new(-24, 46, 2.5f), new(24, 46, 2.5f), Surfaces.Window);
        m.Block(Surfaces.Timber, 0, -5, 3, 54, 5, 9, Model.Sides.None);
        m.At = before;
    }

    private static void Entrance(Model m, float x, float z)
    {
        m.Picture(Surfaces.Openings, new(x + 25, Foot - 2, z + 2), new(x - 25, Foot - 2, z + 2),
            new(x - 25, Foot + 80, z + 2), new(x + 25, Foot + 80, z + 2), Surfaces.Door);
        m.Block(Surfaces.Timber, x, Foot + 78, z, 64, 9, 12, Model.Sides.None);
        m.Block(Surfaces.Timber, x - 29, Foot, z, 8, 80, 10, turned: true);
        m.Block(Surfaces.Timber, x + 29, Foot, z, 8, 80, 10, turned: true);
        // Two steps, 14 and 6 high, both reaching 12 into the ground.
        m.Block(Surfaces.Stone, x, -12, z + 16, 74, 12 + Foot - 2, 32);
        m.Block(Surfaces.Stone, x, -12, z + 38, 86, 12 + Foot / 2 - 2, 22);
    }

    /// <summary>A gable roof that grows flatter towards the eaves; the ridge runs along X.</summary>
    public static void Roof(Model m, Surface tiles, Surface gable, float w, float d, float y, float rise, float over)
    {
        // The slope breaks at 24% of the depth and 42% of the rise. For House1, 222 deep at the
        // top with a rise of 159, the lower part climbs about 79 over 84 and the upper 92 over 53.
        // The eaves hang 12 below the wall's top.
        float half = w / 2 + over * 0.8f, bendZ = d * 0.24f, bendY = y + rise * 0.42f, eaveZ = d / 2 + over, eaveY = y - 12;
        foreach (int side in new[] { 1, -1 })
        {
            // Negating x and z together is a half turn, not a mirror image, so the corner order
            // stays right for both slopes.
            Vector3 P(float x, float py, float z) => new(x * side, py, z * side);
            m.Quad(tiles, P(half, eaveY, eaveZ), P(-half, eaveY, eaveZ), P(-half, bendY, bendZ), P(half, bendY, bendZ));
            m.Quad(tiles, P(half, bendY, bendZ), P(-half, bendY, bendZ), P(-half, y + rise, 0), P(half, y + rise, 0));
            // Underside and the board along the eave.
            m.Quad(Surfaces.Timber, P(-half, eaveY - 7, eaveZ), P(half, eaveY - 7, eaveZ), P(half, bendY - 9, bendZ), P(-half, bendY - 9, bendZ));
            m.Quad(Surfaces.Timber, P(-half, bendY - 9, bendZ), P(half, bendY - 9, bendZ), P(half, y + rise - 10, 0), P(-half, y + rise - 10, 0));
            m.Quad(Surfaces.Timber, P(half, eaveY - 7, eaveZ), P(-half, eaveY - 7, eaveZ), P(-half, eaveY, eaveZ), P(half, eaveY, eaveZ));
            // Gable wall and barge boards at this end.
            float x = side * w / 2, edge = side * half;
            Vector3 E(float px, float py, float z) => new(px, py, z * side);
            m.Triangle(gable, E(x, bendY - 6, bendZ), E(x, bendY - 6, -bendZ), E(x, y + rise - 8, 0));
            m.Quad(gable, E(x, y - 1, -d / 2), E(x, y - 1, d / 2), E(x, bendY - 6, bendZ), E(x, bendY - 6, -bendZ));
            foreach (int slope in new[] { 1, -1 })
            {
                Vector3 a = E(edge, eaveY, slope * eaveZ), b = E(edge, bendY, slope * bendZ), c = E(edge, y + rise, 0), down = new(0, -13, 0);
                // Front and back boards of one gable are mirror images, so the corner order is
                // reversed for one of them to keep both facing outwards.
                if (slope > 0)
                {
                    m.Quad(Surfaces.Timber, b + down, a + down, a, b);
                    m.Quad(Surfaces.Timber, c + down, b + down, b, c);
                }
                else
                {
                    m.Quad(Surfaces.Timber, a + down, b + down, b, a);
                    m.Quad(Surfaces.Timber, b + down, c + down, c, b);
                }
            }
        }
        // Covers the seam where the two slopes meet.
        m.Block(tiles, 0, y + rise - 4, 0, half * 2, 8, 12, Model.Sides.None);
    }

    /// <summary>What bay, porch and doorstep of a house at that place keep walkers from.</summary>
    public static IEnumerable<Obstacle> Annexes(HouseStyle s, Vector2 at, float yaw)
    {
        // On the map the model's Z becomes this direction and its X the one a quarter turn from
        // it, so aside means the same here as in Build.
        var front = new Vector2(MathF.Cos(yaw), MathF.Sin(yaw));
        if (s.Bay != 0) yield return Annex(s.Bay * s.Width / 2, s.Width * BayShare, BayDepth + (s.Storeys - 1) * Jetty);
        // A porch covers the doorstep, so only one of them is returned, while a bay can come with
        // either. The house's own walls are not included.
        if (s.Porch) yield return Annex(0, PorchWidth(s), PorchDepth);
        else if (s.Name != "Barn") yield return Annex(DoorAside(s), 60, 38);   // the doorstep

        // The centre lies half the annexe's depth beyond the front wall; half sizes get a margin
        // of 14 and 16. A doorstep 38 deep and 60 wide becomes 33 by 46.
        Obstacle Annex(float aside, float width, float depth) =>
            new(at + front * (s.Depth + depth) / 2 + new Vector2(-front.Y, front.X) * aside, yaw, depth / 2 + 14, width / 2 + 16);
    }

    /// <summary>
    /// The door goes to the side away from the bay; without a bay the sign is 0 and it stands in
    /// the middle.
    /// </summary>
    private static float DoorAside(HouseStyle s) => -MathF.Sign(s.Bay) * s.Width * 0.2f;

    /// <summary>
    /// Capped for wide houses: House2 gets 148.8, the Tavern 190 instead of 260.4.
    /// </summary>
    private static float PorchWidth(HouseStyle s) => MathF.Min(s.Width * 0.62f, 190);

    private static void Bay(Model m, HouseStyle s, float w, float d, float top)
    {
        // Upper floors overhang the front, so the bay is deepened by the top floor's overhang, or
        // they would swallow part of it. Two storeys make it 52 + 11 = 63 deep, with 4 sunk into
        // the wall.
        float x = s.Bay * w * 0.5f, bw = w * BayShare, out_ = (s.Storeys - 1) * Jetty, deep = BayDepth + out_;
        var before = m.At;
        m.At = Matrix4x4.CreateTranslation(x, 0, d / 2 + deep / 2 - 4);
        m.Block(Surfaces.Stone, 0, -50, 0, bw + 8, 50 + Foot, deep + 8);
        m.Block(s.Upper, 0, Foot, 0, bw, top - Foot, deep);
        for (int floor = 0; floor < s.Storeys; floor++)
        {
            Window(m, new(0, Foot + floor * Storey + 32, deep / 2), 0);
            m.Block(Surfaces.Timber, 0, Foot + floor * Storey - 4, deep / 2, bw + 4, 10, 6, Model.Sides.None);
        }
        foreach (float side in new[] { -1f, 1f }) m.Block(Surfaces.Timber, side * (bw / 2 - 3), Foot, deep / 2 - 3, 12, top - Foot, 12, turned: true);
        // The bay's own roof runs into the main one, so its ridge lies across.
        m.At = Matrix4x4.CreateRotationY(MathF.PI / 2) * Matrix4x4.CreateTranslation(x, 0, d / 2 - 20 + out_ * 0.5f);
        // Roof lays its ridge along X, so after the quarter turn its width runs out from the house
        // and its depth is the bay's breadth.
        Roof(m, s.Roof, s.Upper, deep * 2 - 20, bw, top, 92, 16);
        m.At = before;
    }

    private static void Porch(Model m, HouseStyle s, float d)
    {
        // The posts' line, 6 inside the floor's front edge at d / 2 + 68; the roof reaches 16
        // beyond it.
        float w = PorchWidth(s), z = d / 2 + 62;
        m.Block(Surfaces.Planks, 0, -20, d / 2 + 34, w, 20 + Foot - 3, PorchDepth);
        foreach (float side in new[] { -1f, 1f })
        {
            m.Block(Surfaces.Timber, side * (w / 2 - 7), Foot - 3, z, 9, 84, 9, turned: true);
            m.Block(Surfaces.Timber, side * (w / 2 - 7), Foot + 26, d / 2 + 34, 5, 6, 60, Model.Sides.None);
        }
        Vector3 a = new(w / 2 + 12, Foot + 76, z + 16), b = new(-w / 2 - 12, Foot + 76, z + 16),
            c = new(-w / 2 - 12, Foot + 108, d / 2), e = new(w / 2 + 12, Foot + 108, d / 2);
        m.Quad(s.Roof, a, b, c, e);
        // The underside lies 7 below the tiles with its corners in reverse order, to face down;
        // the next board closes the gap in front.
        m.Quad(Surfaces.Timber, b - new Vector3(0, 7, 0), a - new Vector3(0, 7, 0), e - new Vector3(0, 7, 0), c - new Vector3(0, 7, 0));
        m.Quad(Surfaces.Timber, a - new Vector3(0, 7, 0), b - new Vector3(0, 7, 0), b, a);
    }

    private static void Chimney(Model m, float x, float z, float top)
    {
        // Starts inside the roof, hiding its lower end. On House1 the tiles there are about 117
        // above top, so roughly 48 of the shaft shows; the cap overlaps it by 5.
        m.Block(Surfaces.Stone, x, top + 10, z, 34, 155, 34);
        m.Block(Surfaces.Stone, x, top + 160, z, 42, 10, 42, Model.Sides.None);
    }

    /// <summary>A banner hung from an iron arm.</summary>
    private static void Sign(Model m, Surface cloth, float x, float y, float z)
    {
        m.Block(Surfaces.Iron, x, y + 40, z + 22, 4, 4, 48, Model.Sides.None);
        // Hangs at right angles to the front, to be seen by those walking along it, and starts 8
        // out from the given z.
        m.Quad(cloth, new(x, y - 8, z + 44), new(x, y - 8, z + 8), new(x, y + 40, z + 8), new(x, y + 40, z + 44));
    }
}
