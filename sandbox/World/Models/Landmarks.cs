/*
 * Builds the large structures of the world as named models, from turned profiles, blocks, flat
 * faces and pictures whose measures are written out in their builders. All() calls the builders in
 * turn and hands over what they return. Within a builder the state that carries over from part to
 * part is the model's placement, At: it is set to turn or shift the parts that follow, and Home()
 * ends it. Halo() and Fire() work otherwise, adding sheets to a model that the caller owns. Y
 * points up, and the pairs given to Lathe are a radius and a height.
 */
using System.Numerics;
using Zq.Sandbox.World.Craft;

namespace Zq.Sandbox.World;

/// <summary>What one sees from afar and walks towards.</summary>
public static class Landmarks
{
    /// <summary>
    /// An iterator: a model is built when the caller asks for the next one, and enumerating a
    /// second time builds new models again. Column() is used twice, so its two results differ in
    /// name as well as in height.
    /// </summary>
    public static IEnumerable<Model> All()
    {
        yield return Temple();
        yield return Lighthouse();
        yield return Windmill();
        yield return Sails();
        yield return Bridge();
        yield return Pier();
        yield return Pagoda();
        yield return SkyGate();
        yield return Wall();
        yield return WallTower();
        yield return Gatehouse();
        yield return Waterfall();
        yield return Fountain();
        yield return Well();
        yield return RuinArch();
        yield return Column("Column1", 210);
        yield return Column("Column2", 95);
        yield return RuinWall();
        yield return Steps();
    }

    /// <summary>A round temple: steps, a ring of columns, a teal dome with a gold spire.</summary>
    private static Model Temple()
    {
        var m = new Model("Temple");
        // The profile starts 60 below zero and runs inwards to radius 0, which closes the floor.
        // That floor lies at 40, the height of the first entry in TempleSteps, so the two must
        // change together.
        m.Lathe(Surfaces.Marble, 0, 0, 20, false, (330, -60), (330, 12), (300, 12), (300, 26), (270, 26), (270, 40), (0, 40));
        for (int i = 0; i < 10; i++)
        {
            // Ten columns stand 36 degrees apart. The offset of 0.314 is half such a step, so the
            // +Z side, where the door frame stands, falls between two columns: i = 0 gives x of
            // about 70 and i = 9 about -70, both at z of about 215.
            float a = i * MathF.Tau / 10 + 0.314f, x = MathF.Sin(a) * 226, z = MathF.Cos(a) * 226;
            m.Lathe(Surfaces.Marble, x, z, 8, true, (25, 40), (25, 52), (18, 60), (15, 262), (24, 276), (24, 286));
        }
        // The slab starts at radius 0 so that it also has an underside, seen from within as a
        // ceiling. Its 286 is where the columns and the shrine wall end.
        m.Lathe(Surfaces.Marble, 0, 0, 20, false, (0, 286), (262, 286), (262, 322), (275, 326), (275, 336), (0, 336));
        // The dome is left open at radius 34. The spire begins wider, at 38, and 4 lower, so it
        // covers the hole.
        m.Lathe(Surfaces.TealRoof, 0, 0, 20, true, (262, 336), (248, 384), (205, 440), (140, 482), (60, 506), (34, 510));
        m.Lathe(Surfaces.Gold, 0, 0, 8, true, (38, 506), (30, 530), (12, 540), (18, 556), (10, 574), (3, 660), (0, 664));
        // The shrine within, a bright core that is seen between the columns.
        m.Lathe(Surfaces.Cream, 0, 0, 12, false, (110, 40), (110, 286));
        // Four quarter turns put a picture on each side. Its z of 112 is 2 more than the shrine's
        // radius of 110, which keeps it from sinking into the wall.
        for (int i = 0; i < 4; i++)
        {
            m.At = Matrix4x4.CreateRotationY(i * MathF.PI / 2);
            m.Picture(Surfaces.Openings, new(48, 52, 112), new(-48, 52, 112), new(-48, 148, 112), new(48, 148, 112), Surfaces.Rosette);
        }
        // The door frame belongs to the +Z side only. Without this call it would stand at the last
        // quarter turn of the loop above.
        m.Home();
        // The frame in which the doors hang.
        foreach (float x in new[] { -63f, 63f }) m.Box(Surfaces.Marble, new(x - 9, 40, 80), new(x + 9, 155, Doors.Front - 2));
        // The beam rests on the posts at 155. Posts, beam and gold strip end 2 behind, 4 before
        // and 8 before Doors.Front, so each juts out over the one below; their backs are fixed at
        // 80, 75 and 70 and do not follow Doors.Front.
        m.Box(Surfaces.Marble, new(-78, 155, 75), new(78, 173, Doors.Front + 4));
        m.Box(Surfaces.Gold, new(-82, 173, 70), new(82, 178, Doors.Front + 8));
        return m;
    }

    /// <summary>
    /// The tower is a stack of coloured bands. Each band begins with the radius and height at which
    /// the one below ends, for example (90, 170), so a joint has to be changed in both calls or a
    /// gap opens.
    /// </summary>
    private static Model Lighthouse()
    {
        var m = new Model("Lighthouse");
        m.Lathe(Surfaces.Stone, 0, 0, 14, false, (128, -80), (118, 40), (104, 44));
        m.Lathe(Surfaces.Cream, 0, 0, 14, true, (98, 44), (90, 170));
        m.Lathe(Surfaces.RedRoof, 0, 0, 14, true, (90, 170), (82, 290));
        m.Lathe(Surfaces.Cream, 0, 0, 14, true, (82, 290), (74, 410));
        m.Lathe(Surfaces.RedRoof, 0, 0, 14, true, (74, 410), (67, 520));
        m.Lathe(Surfaces.Stone, 0, 0, 14, false, (67, 520), (96, 540), (96, 554), (0, 554));
        // The railing goes up at radius 92, over the rim and down at 89, so it has an inner face
        // as well as an outer one.
        m.Lathe(Surfaces.Iron, 0, 0, 14, false, (92, 554), (92, 574), (89, 574), (89, 554));
        m.Lathe(Surfaces.Lamp, 0, 0, 8, true, (44, 554), (44, 626));
        for (int i = 0; i < 8; i++)
        {
            float a = i * MathF.Tau / 8;
            // The bars stand 2 outside the lamp's radius of 44. They reach from 554 to 628, which
            // is 4 above the eaves of the roof, so no gap shows between bar and roof.
            m.Block(Surfaces.Iron, MathF.Sin(a) * 46, 554, MathF.Cos(a) * 46, 5, 74, 5);
        }
        m.Lathe(Surfaces.TealRoof, 0, 0, 12, true, (64, 624), (50, 656), (18, 684), (0, 712));
        m.Lathe(Surfaces.Gold, 0, 0, 6, true, (4, 700), (7, 722), (0, 748));
        // 590 is the middle of the lamp, which reaches from 554 to 626.
        Halo(m, new(0, 590, 0), 190);
        // Seen from outside, the corners run lower right, lower left, upper left, upper right, as
        // they do for the other openings on these buildings. The upper edge is set 2 further in
        // because the wall leans inwards.
        m.Picture(Surfaces.Openings, new(26, 44, 99), new(-26, 44, 99), new(-26, 126, 97), new(26, 126, 97), Surfaces.Door);
        for (int i = 0; i < 4; i++)
        {
            m.At = Matrix4x4.CreateRotationY(i * 1.9f + 0.6f);
            // The slits climb 92 at a time while r shrinks with the taper of the tower: y = 150
            // gives 89.7 and y = 426 gives about 72.6. If the bands get another slope, 0.062 must
            // follow it.
            float y = 150 + i * 92, r = 99 - y * 0.062f;
            m.Picture(Surfaces.Openings, new(16, y, r), new(-16, y, r), new(-16, y + 38, r - 2), new(16, y + 38, r - 2), Surfaces.Slit);
        }
        return m.Home();
    }

    /// <summary>Three crossed sheets of light.</summary>
    public static void Halo(Model m, Vector3 at, float radius)
    {
        for (int i = 0; i < 3; i++)
        {
            // The three half-widths point 60 degrees apart and are equally long, since 0.5 and
            // 0.866 are the cosine and sine of 60 degrees. A radius of 190 gives (95, 0, 164.5)
            // for the second. The sheets stay upright, 2 * radius wide and high, with the given
            // point at their centre.
            Vector3 side = i == 0 ? new(radius, 0, 0) : new Vector3(radius * 0.5f, 0, i == 1 ? radius * 0.866f : -radius * 0.866f), up = new(0, radius, 0);
            m.Picture(Surfaces.Halo, at - side - up, at + side - up, at + side + up, at - side + up, new(0, 0, 1, 1));
        }
    }

    /// <summary>Crossed sheets of flames.</summary>
    public static void Fire(Model m, Vector3 foot, float half, float height)
    {
        for (int i = 0; i < 3; i++)
        {
            float a = i * MathF.PI / 3;
            // Here the given point is the middle of the lower edge, not the centre. Each further
            // sheet is 12 percent of the full height lower, so the tips do not form one level
            // edge: a height of 52 gives 52, about 45.8 and about 39.5.
            Vector3 side = new(MathF.Cos(a) * half, 0, MathF.Sin(a) * half), up = new(0, height * (1 - 0.12f * i), 0);
            // The middle sheet swaps the left and right ends of the picture, so it shows the
            // flames mirrored.
            m.Picture(Surfaces.Flame, foot - side, foot + side, foot + side + up, foot - side + up, i % 2 == 0 ? new(0, 0, 1, 1) : new(1, 0, 0, 1));
        }
    }

    /// <summary>
    /// Tower, gallery and cap are built here without the sails, which Sails() makes as a separate
    /// model with the hub at its origin.
    /// </summary>
    private static Model Windmill()
    {
        var m = new Model("Windmill");
        m.Lathe(Surfaces.Stone, 0, 0, 12, false, (150, -60), (142, 60), (130, 70));
        m.Lathe(Surfaces.Cream, 0, 0, 12, true, (124, 70), (96, 330));
        m.Lathe(Surfaces.Timber, 0, 0, 12, false, (124, 180), (128, 180), (127, 192), (110, 192));
        // The gallery's profile ends at radius 120, inside the tower wall of 124 that starts at
        // 70, so floor and wall meet without a gap.
        m.Lathe(Surfaces.Planks, 0, 0, 12, false, (150, 66), (176, 70), (176, 78), (120, 78));
        m.Lathe(Surfaces.RedRoof, 0, 0, 12, true, (118, 322), (104, 356), (60, 412), (0, 452));
        // The axle runs from z = 32 inside the cap to z = 152, about 40 beyond the roof at that
        // height. Its middle lies at y = 347.
        m.Block(Surfaces.Timber, 0, 338, 92, 18, 18, 120, Model.Sides.None);
        m.Picture(Surfaces.Openings, new(30, -2, 145), new(-30, -2, 145), new(-30, 62, 143), new(30, 62, 143), Surfaces.Door);
        for (int i = 0; i < 6; i++)
        {
            m.At = Matrix4x4.CreateRotationY(i * MathF.Tau / 6 + 0.2f);
            // The windows alternate between y = 100 and y = 210. The factor 0.108 is the slope of
            // the cream wall, which loses 28 of radius over 260 of height, so r comes to about
            // 120.8 below and 108.9 above.
            float y = 100 + i % 2 * 110, r = 124 - (y - 70) * 0.108f;
            m.Picture(Surfaces.Openings, new(22, y, r + 1), new(-22, y, r + 1), new(-22, y + 42, r - 3), new(22, y + 42, r - 3), Surfaces.Window);
        }
        return m.Home();
    }

    /// <summary>The windmill's four sails, a model of its own so that it can hang at the axle.</summary>
    private static Model Sails()
    {
        var m = new Model("WindmillSails");
        m.Lathe(Surfaces.Iron, 0, 0, 6, false, (0, -8), (14, -8), (14, 8), (0, 8));
        for (int i = 0; i < 4; i++)
        {
            // The arms are a quarter turn apart and turn about Z, so the sails lie in the XY plane
            // around the origin. The extra 0.35, about 20 degrees, tilts the whole cross.
            m.At = Matrix4x4.CreateRotationZ(i * MathF.PI / 2 + 0.35f);
            m.Block(Surfaces.Timber, 0, 0, 0, 10, 255, 8, Model.Sides.None, turned: true);
            m.Quad(Surfaces.Sail, new(62, 46, 3), new(5, 46, 3), new(5, 248, 3), new(62, 248, 3));
            // The laths sit just before the cloth, from z = 3 to 7. The last one starts at 244 and
            // is 4 high, so it ends at 248 with the cloth; a change to the cloth's length needs a
            // new spacing here.
            for (int k = 0; k < 4; k++) m.Block(Surfaces.Timber, 33, 46 + k * 66, 5, 62, 4, 4, Model.Sides.None);
            m.Block(Surfaces.Timber, 62, 46, 5, 4, 204, 4, Model.Sides.None, turned: true);
        }
        return m.Home();
    }

    /// <summary>Three arches over the river; stands at sea level and runs along X.</summary>
    private static Model Bridge()
    {
        var m = new Model("StoneBridge");
        const float Half = Geography.BridgeHalf + 30, Deck = Geography.BridgeDeck, Side = 92;
        // 42 slices give 14 to each of the three bays, so the limits between the bays fall on
        // slice edges.
        const int Steps = 42;
        // Gives the height of the masonry's lower edge at x, which must lie between -Half and
        // Half. That span is mapped onto three bays, and t runs from -1 to 1 within a bay.
        float Under(float x)
        {
            float bay = (x / Half + 1) * 1.5f, t = (bay - MathF.Floor(bay)) * 2 - 1;
            // The outer fifth on either side of a bay is solid pier and goes down to -130. The
            // test must come before the root, which would be taken of a negative number there.
            if (MathF.Abs(t) > 0.8f) return -130;
            // Half an ellipse: at t = 0 the crown lies at 106, and towards t = 0.8 it falls to
            // -40.
            return -40 + 146 * MathF.Sqrt(1 - t * t / 0.64f);
        }
        for (int i = 0; i < Steps; i++)
        {
            // Heights are sampled 0.01 inside the slice, so that a slice on the edge of a jump
            // takes the value of its own side. Second slice of a bay: t = -0.857 gives -130 and t
            // = -0.714 about 26, which makes one steep face from pier to arch.
            float x0 = -Half + i * 2 * Half / Steps, x1 = x0 + 2 * Half / Steps, u0 = Under(x0 + 0.01f), u1 = Under(x1 - 0.01f);
            m.Quad(Surfaces.Stone, new(x0, u0, -Side), new(x1, u1, -Side), new(x1, Deck + 2, -Side), new(x0, Deck + 2, -Side));
            // The far wall lists its corners the other way round in x, so that it faces outwards
            // as the near one does. The third face is the vault between them.
            m.Quad(Surfaces.Stone, new(x1, u1, Side), new(x0, u0, Side), new(x0, Deck + 2, Side), new(x1, Deck + 2, Side));
            m.Quad(Surfaces.Stone, new(x0, u0, Side), new(x1, u1, Side), new(x1, u1, -Side), new(x0, u0, -Side));
        }
        m.Quad(Surfaces.Stone, new(-Half, Deck + 2, -Side), new(Half, Deck + 2, -Side), new(Half, Deck + 2, Side), new(-Half, Deck + 2, Side));
        foreach (float z in new[] { -Side, Side })
        {
            // The parapet starts 8 below the road surface and ends at Deck + 32, where the coping
            // begins.
            m.Block(Surfaces.Stone, 0, Deck - 6, z, 2 * Half, 38, 18, Model.Sides.None);
            m.Block(Surfaces.Marble, 0, Deck + 32, z, 2 * Half + 6, 7, 25, Model.Sides.None);
            for (int i = 0; i <= 3; i++)
            {
                // The pillars stand at x = -Half, -Half / 3, Half / 3 and Half, the bay limits at
                // which Under() gives solid pier. They rise from -130 to Deck + 48, where their
                // caps start.
                float x = -Half + i * 2 * Half / 3;
                m.Block(Surfaces.Stone, x, -130, z, 56, Deck + 178, 40);
                m.Lathe(Surfaces.Marble, x, z, 4, false, (36, Deck + 48), (36, Deck + 56), (0, Deck + 76));
            }
        }
        return m;
    }

    /// <summary>A landing stage that runs out along -Z from the beach; its boards lie 40 above the sea.</summary>
    private static Model Pier()
    {
        var m = new Model("Pier");
        m.Block(Surfaces.GreyPlanks, 0, 34, -415, 118, 7, 840, Model.Sides.None);
        // The stage ends at z = -835 and this cross-piece reaches from there to -965. Both have
        // their top at 41, so the boards run on level.
        m.Block(Surfaces.GreyPlanks, 0, 34, -900, 330, 7, 130, Model.Sides.None, turned: true);
        // Nine pairs of posts from z = -20 to -916, just inside the boards' edge at 59. Every
        // second pair is 10 taller, and the feet go down to -170.
        for (int i = 0; i < 9; i++)
            foreach (float x in new[] { -56f, 56f })
                m.Lathe(Surfaces.Timber, x, -20 - i * 112, 6, true, (8, -170), (8, 62 + 10 * (i % 2)), (0, 66 + 10 * (i % 2)));
        foreach (float x in new[] { -158f, 158f })
            foreach (float z in new[] { -842f, -958f }) m.Lathe(Surfaces.Timber, x, z, 6, true, (8, -170), (8, 74), (0, 78));
        // A ramp from y = 8 on the beach up to 41. It ends at z = 4, 1 past the edge of the stage
        // at z = 5, so the two join.
        m.Quad(Surfaces.GreyPlanks, new(59, 8, 70), new(-59, 8, 70), new(-59, 41, 4), new(59, 41, 4));
        return m;
    }

    /// <summary>Five roofs with lifted corners, each floor smaller than the one below.</summary>
    private static Model Pagoda()
    {
        var m = new Model("Pagoda");
        m.Lathe(Surfaces.Marble, 0, 0, 8, false, (310, -70), (310, 14), (278, 14), (278, 30), (0, 30));
        // The foot of the current floor. It is carried through the loop, and the spire after the
        // loop uses its last value.
        float y = 30;
        for (int floor = 0; floor < 5; floor++)
        {
            // The radius goes from 175 down to 79 and the wall height from 128 down to 92 over the
            // five floors.
            float r = 175 - floor * 24, h = 128 - floor * 9;
            m.Lathe(Surfaces.Cream, 0, 0, 8, false, (r, y), (r, y + h));
            for (int i = 0; i < 8; i++)
            {
                float a = i * MathF.Tau / 8;
                // The red posts stand on the corners of the eight-sided wall, 3 further out than
                // its radius.
                m.Lathe(Surfaces.Lacquer, MathF.Sin(a) * (r + 3), MathF.Cos(a) * (r + 3), 5, true, (8, y), (8, y + h));
                m.At = Matrix4x4.CreateRotationY(a + MathF.PI / 8);
                // The distance from the axis to the middle of a side, which is less than the
                // corner radius: 175 gives about 161.7, and 1.5 more keeps the picture off the
                // wall. The extra turn of PI / 8 above goes with it, since sides lie midway
                // between corners.
                float face = r * MathF.Cos(MathF.PI / 8) + 1.5f;
                m.Picture(Surfaces.Openings, new(26, y + 12, face), new(-26, y + 12, face), new(-26, y + 84, face),
                    new(26, y + 84, face), floor == 0 && i % 2 == 0 ? Surfaces.Door : Surfaces.Window);
                // Must happen within the loop, because the next corner post is given in the
                // model's own axes.
                m.Home();
            }
            m.Lathe(Surfaces.Timber, 0, 0, 8, false, (r, y + h - 10), (r + 96, y + h - 4));
            m.Lathe(Surfaces.TealRoof, 0, 0, 8, false, (r + 100, y + h - 4), (r + 52, y + h + 14), (r - 16, y + h + 54));
            for (int i = 0; i < 8; i++)
            {
                float a = i * MathF.Tau / 8, s = MathF.Sin(a), c = MathF.Cos(a);
                // The ridges follow the corners down the roof and then rise again by 18 beyond its
                // edge, thinning from 5 to 2; this makes the lifted corners. Each point is a place
                // with its thickness.
                m.Tube(Surfaces.Gold, 4, (new(s * (r - 10), y + h + 52, c * (r - 10)), 4), (new(s * (r + 55), y + h + 17, c * (r + 55)), 4),
                    (new(s * (r + 104), y + h + 2, c * (r + 104)), 5), (new(s * (r + 124), y + h + 20, c * (r + 124)), 2));
            }
            // The next floor starts 10 below this roof's upper edge, so its foot is hidden. The
            // feet lie at 30, 202, 365, 519 and 664, and 800 is left for the spire.
            y += h + 44;
        }
        m.Lathe(Surfaces.Gold, 0, 0, 8, true, (52, y - 6), (30, y + 20), (12, y + 34), (20, y + 52), (12, y + 70), (16, y + 86), (8, y + 100), (0, y + 190));
        return m;
    }

    /// <summary>A red gate of two posts and a lifted beam, over the path to the pagoda.</summary>
    private static Model SkyGate()
    {
        var m = new Model("SkyGate");
        foreach (float x in new[] { -125f, 125f })
        {
            m.Lathe(Surfaces.Stone, x, 0, 8, false, (30, -40), (26, 18), (0, 18));
            // The posts end at 300 inside the lifted beam, whose centre line is at about 309
            // there, so their open tops do not show.
            m.Lathe(Surfaces.Lacquer, x, 0, 8, true, (17, 10), (15, 300));
        }
        m.Block(Surfaces.Lacquer, 0, 212, 0, 300, 22, 18, Model.Sides.None);
        m.Tube(Surfaces.TealRoof, 4, (new(-208, 328, 0), 15), (new(-110, 306, 0), 19), (new(0, 300, 0), 21), (new(110, 306, 0), 19), (new(208, 328, 0), 15));
        m.Block(Surfaces.Gold, 0, 238, 0, 44, 50, 14, Model.Sides.None);
        return m;
    }

    /// <summary>Long pieces and stout towers: what is narrower than this the game stops drawing near by.</summary>
    public const float WallPiece = 340;

    private static Model Wall()
    {
        var m = new Model("TownWall");
        // A little longer than WallPiece: pieces set 340 apart overlap by 6 here and by 8 at the
        // foot and the coping, which closes the joints.
        m.Block(Surfaces.Stone, 0, -60, 0, WallPiece + 6, 190, 34);
        m.Block(Surfaces.Stone, 0, -60, 0, WallPiece + 8, 84, 46);
        m.Block(Surfaces.Marble, 0, 126, 0, WallPiece + 8, 7, 42, Model.Sides.None);
        // Seven merlons from x = -146 to 145.6. The step from the last one to the first of a piece
        // 340 further on is 48.4, nearly the same 48.6, so the rhythm runs on across the joint.
        for (int i = 0; i < 7; i++) m.Block(Surfaces.Stone, -146 + i * 48.6f, 133, 10, 27, 24, 15);
        return m;
    }

    private static Model WallTower()
    {
        var m = new Model("WallTower");
        // After the rim at 256 the profile turns inwards and goes down to 234, which gives the
        // parapet a back.
        m.Lathe(Surfaces.Stone, 0, 0, 12, false, (104, -70), (94, 30), (86, 36), (83, 206), (100, 228), (100, 256), (84, 256), (84, 234));
        m.Lathe(Surfaces.RedRoof, 0, 0, 12, true, (118, 246), (88, 288), (38, 376), (0, 438));
        m.Lathe(Surfaces.Gold, 0, 0, 5, true, (3, 430), (7, 448), (0, 476));
        for (int i = 0; i < 4; i++)
        {
            // 0.26 is about 15 degrees, half of one of the twelve sides, so the slits fall on the
            // middle of a side. The wall is only about 82 from the axis there, which leaves them
            // just outside it at 83.
            m.At = Matrix4x4.CreateRotationY(i * MathF.PI / 2 + 0.26f);
            m.Picture(Surfaces.Openings, new(14, 110, 83), new(-14, 110, 83), new(-14, 160, 83), new(14, 160, 83), Surfaces.Slit);
        }
        return m.Home();
    }

    private static Model Gatehouse()
    {
        var m = new Model("Gatehouse");
        foreach (float x in new[] { -138f, 138f })
        {
            m.Block(Surfaces.Stone, x, -60, 0, 92, 300, 112);
            m.Block(Surfaces.Marble, x, 238, 0, 100, 8, 120, Model.Sides.None);
            m.At = Matrix4x4.CreateTranslation(x, 0, 0);
            m.Lathe(Surfaces.RedRoof, 0, 0, 4, false, (86, 246), (60, 282), (0, 372));
            m.Lathe(Surfaces.Gold, 0, 0, 5, true, (4, 364), (7, 384), (0, 410));
            foreach (float z in new[] { 1f, -1f })
            {
                // The turn comes before the shift, so it goes about the tower's own axis. At is
                // set afresh for front and back, not added to, and the depth of 57 is 1 outside
                // the tower's face.
                m.At = Matrix4x4.CreateRotationY(z > 0 ? 0 : MathF.PI) * Matrix4x4.CreateTranslation(x, 0, 0);
                m.Picture(Surfaces.Openings, new(15, 120, 57), new(-15, 120, 57), new(-15, 176, 57), new(15, 176, 57), Surfaces.Slit);
                m.Quad(Surfaces.BlueCloth, new(20, 32, 59), new(-20, 32, 59), new(-20, 108, 59), new(20, 108, 59));
            }
            m.Home();
        }
        // The arch between the towers.
        const int Steps = 8;
        for (int i = 0; i < Steps; i++)
        {
            float a0 = MathF.PI * i / Steps, a1 = MathF.PI * (i + 1) / Steps;
            // Half an ellipse from tower to tower, 112 high at its ends and 174 at the crown. Its
            // half-width of 93 reaches 1 into the towers, whose inner faces are at 92, so no slit
            // is left.
            float x0 = -MathF.Cos(a0) * 93, x1 = -MathF.Cos(a1) * 93, y0 = 112 + MathF.Sin(a0) * 62, y1 = 112 + MathF.Sin(a1) * 62;
            m.Quad(Surfaces.Stone, new(x1, y1, 42), new(x0, y0, 42), new(x0, 226, 42), new(x1, 226, 42));
            m.Quad(Surfaces.Stone, new(x0, y0, -42), new(x1, y1, -42), new(x1, 226, -42), new(x0, 226, -42));
            m.Quad(Surfaces.Marble, new(x0, y0, 42), new(x1, y1, 42), new(x1, y1, -42), new(x0, y0, -42));
        }
        m.Block(Surfaces.Marble, 0, 224, 0, 190, 8, 96, Model.Sides.None);
        m.Block(Surfaces.Cream, 0, 232, 0, 184, 48, 74);
        // 184, 74 and 280 repeat the width, depth and top of the block above; change them together
        // or the roof no longer fits its walls.
        Houses.Roof(m, Surfaces.RedRoof, Surfaces.Cream, 184, 74, 280, 66, 14);
        return m;
    }

    /// <summary>Water over a rock sill, 620 high; stands in the pool and looks along Z.</summary>
    private static Model Waterfall()
    {
        var m = new Model("Waterfall");
        const float Top = 640, Half = 120;
        // The course of the water seen from the side: X is the distance along Z and Y the height.
        Vector2[] line = [new(-60, Top + 6), new(10, Top), new(46, Top - 60), new(70, Top * 0.55f), new(92, -20)];
        float along = 0;
        for (int i = 0; i + 1 < line.Length; i++)
        {
            // A picture covers 300 of length. The first stretch is about 70 long, so it takes
            // 0.234 of one. A stretch's lower width equals the next one's upper width, and the
            // water spreads from 86.4 to 124.8 either side.
            float length = Vector2.Distance(line[i], line[i + 1]), next = along - length / 300, w0 = Half * (0.72f + 0.08f * i), w1 = Half * (0.8f + 0.08f * i);
            foreach (var (s, out_) in new[] { (Surfaces.Falling, 0f), (Surfaces.Foam, 7f) })
                m.Picture(s, new(w1, line[i + 1].Y, line[i + 1].X + out_), new(-w1, line[i + 1].Y, line[i + 1].X + out_),
                    new(-w0, line[i].Y, line[i].X + out_), new(w0, line[i].Y, line[i].X + out_),
                    new(0, next, 1, along), Vector3.UnitY);
            // Carries the place in the picture over to the next stretch, so that no seam shows at
            // the bend.
            along = next;
        }
        for (int i = 0; i < 5; i++)
        {
            // The side rocks climb by 150 and step back by 8. The sixth argument is different for
            // each boulder of the fall, here and below.
            m.Lump(Surfaces.Boulder, new(-190, 60 + i * 150, -40 - i * 8), new(120, 130, 110), 1, 0.2f, 400 + i, cuts: 8);
            m.Lump(Surfaces.Boulder, new(190, 60 + i * 150, -40 - i * 8), new(120, 130, 110), 1, 0.2f, 410 + i, cuts: 8);
            m.Lump(Surfaces.Boulder, new(0, 40 + i * 130, -90), new(150, 120, 90), 1, 0.2f, 420 + i, cuts: 8);
        }
        for (int i = 0; i < 4; i++) m.Lump(Surfaces.Boulder, new(-130 + i * 90, -14, 150 + 30 * (i % 2)), new(38, 34, 34), 1, 0.2f, 430 + i, cuts: 8);
        return m;
    }

    private static Model Fountain()
    {
        var m = new Model("Fountain");
        m.Lathe(Surfaces.Marble, 0, 0, 12, false, (150, -30), (150, 10), (124, 10), (124, 34), (128, 40), (110, 40), (110, 14), (0, 14));
        // The water's radius of 111 goes 1 into the basin wall at 110, so its edge is hidden. The
        // upper bowl does the same with 47 against 46.
        m.Lathe(Surfaces.Falling, 0, 0, 12, true, (111, 30), (0, 31));
        m.Lathe(Surfaces.Marble, 0, 0, 8, true, (26, 14), (16, 34), (13, 84), (30, 94), (56, 104), (58, 110), (46, 108), (0, 102));
        m.Lathe(Surfaces.Falling, 0, 0, 8, true, (47, 107), (0, 109));
        m.Lathe(Surfaces.Gold, 0, 0, 8, true, (9, 104), (7, 132), (14, 146), (15, 158), (8, 170), (0, 174));
        for (int i = 0; i < 8; i++)
        {
            m.At = Matrix4x4.CreateRotationY(i * MathF.Tau / 8);
            // The sheets fall from the lip of the bowl at radius 58 to the water at height 30,
            // showing only a small part of the foam picture.
            m.Picture(Surfaces.Foam, new(14, 30, 86), new(-14, 30, 86), new(-10, 106, 58), new(10, 106, 58), new(0, 0, 0.3f, 0.3f), Vector3.UnitY);
        }
        return m.Home();
    }

    private static Model Well()
    {
        var m = new Model("Well");
        m.Lathe(Surfaces.Stone, 0, 0, 10, false, (46, -20), (44, 34), (48, 36), (48, 42), (32, 42), (32, 6));
        // The shaft's profile stops at height 6 without a floor; this disc at 12 is 1 wider and
        // closes it.
        m.Lathe(Surfaces.Falling, 0, 0, 10, true, (33, 12), (0, 12));
        foreach (float x in new[] { -40f, 40f }) m.Block(Surfaces.Timber, x, 30, 0, 8, 92, 8, turned: true);
        m.Tube(Surfaces.Timber, 6, (new(-50, 88, 0), 6), (new(50, 88, 0), 6));
        // The rope ends at 58, just under the bucket's rim at 60.
        m.Tube(Surfaces.Hay, 4, (new(0, 88, 0), 1.6f), (new(0, 58, 0), 1.6f));
        m.Lathe(Surfaces.Planks, 0, 0, 8, true, (8, 44), (11, 60));
        Houses.Roof(m, Surfaces.RedRoof, Surfaces.Planks, 92, 66, 120, 42, 14);
        return m;
    }

    private static Model RuinArch()
    {
        var m = new Model("RuinArch");
        foreach (float x in new[] { -105f, 105f })
        {
            m.Block(Surfaces.OldStone, x, -40, 0, 58, 200, 58);
            m.Block(Surfaces.OldStone, x, 158, 0, 70, 12, 70, Model.Sides.None);
        }
        for (int i = 0; i < 7; i++) // the last stones of the arch have fallen
        {
            // The half circle is divided into nine places but only seven are filled, at 10 to 130
            // degrees. The two at 150 and 170 degrees stay empty, on the -X side, where the loose
            // stone lies further down.
            float a = MathF.PI * (i + 0.5f) / 9;
            // A stone is first turned so that its top points away from the arch's centre, then
            // moved to its place. For i = 4 the angle is 90 degrees: no turn, and the place is (0,
            // 260).
            m.At = Matrix4x4.CreateRotationZ(a - MathF.PI / 2) * Matrix4x4.CreateTranslation(MathF.Cos(a) * 105, 168 + MathF.Sin(a) * 92, 0);
            m.Block(Surfaces.OldStone, 0, -24, 0, 42, 50, 50, Model.Sides.None);
        }
        m.At = Matrix4x4.CreateRotationY(0.7f) * Matrix4x4.CreateRotationZ(0.3f) * Matrix4x4.CreateTranslation(-60, -6, 92);
        m.Block(Surfaces.OldStone, 0, 0, 0, 48, 40, 44, Model.Sides.None);
        return m.Home();
    }

    private static Model Column(string name, float height)
    {
        var m = new Model(name);
        m.Block(Surfaces.OldStone, 0, -40, 0, 66, 52, 66);
        m.Lathe(Surfaces.OldStone, 0, 0, 9, true, (27, 12), (22, 22), (20, height));
        // Above 150 the column is whole and gets a square capital, as at 210; a lower one, as at
        // 95, ends in a rough lump like a broken shaft.
        if (height > 150) m.Block(Surfaces.OldStone, 0, height, 0, 56, 14, 56, Model.Sides.None);
        else m.Lump(Surfaces.OldStone, new(0, height, 0), new(20, 14, 20), 1, 0.5f, 5);
        return m;
    }

    private static Model RuinWall()
    {
        var m = new Model("RuinWall");
        float[] heights = [150, 128, 96, 104, 62, 30];
        // The heights count from zero, while the blocks start at -40, so 40 is added. A width of
        // 49 at steps of 48 makes neighbours overlap by 1.
        for (int i = 0; i < heights.Length; i++) m.Block(Surfaces.OldStone, -120 + i * 48, -40, 0, 49, heights[i] + 40, 36);
        for (int i = 0; i < 5; i++)
            m.Picture(Greenery.Ivy, new(-60 - i * 18, -6 + i * 14, 20 + i), new(-130 + i * 8, -6 + i * 14, 20 + i),
                new(-130 + i * 8, 64 + i * 14, 19 + i), new(-60 - i * 18, 64 + i * 14, 19 + i), new(0, 0, 1, 1), Vector3.UnitZ);
        return m;
    }

    /// <summary>The flight before the temple, from its middle outwards: each step's front and its height. The first is level with the floor.</summary>
    public static readonly (float Front, float Height)[] TempleSteps = [(340, 40), (360, 32), (380, 24), (400, 16), (420, 8)];

    /// <summary>
    /// The back of the first step lies 8 within the edge of the temple's floor, which has a radius
    /// of 270, so the two join. The half-width equals that of the beam over the door.
    /// </summary>
    public const float StepsBack = 262, StepsHalfWidth = 78;

    private static Model Steps()
    {
        var m = new Model("StoneSteps");
        var back = StepsBack;
        foreach (var (front, height) in TempleSteps)
        {
            m.Box(Surfaces.Marble, new(-StepsHalfWidth, -60, back), new(StepsHalfWidth, height, front));
            // Each step starts where the one before it ends: 262 to 340, then 340 to 360. This
            // relies on TempleSteps being in order of growing Front.
            back = front;
        }
        return m;
    }
}
