/*
 * Places buildings, props and plants at the named spots outside the walls, and lists the walkable
 * decks of the pier, the bridge and the temple steps. Build runs one method for each place over a
 * shared Scenery, which takes the models, the ground stamps and the obstacles. Main buildings
 * stand at fixed positions, while scattered things such as bank plants and wayside lamps first
 * test the land's height or whether the ground is free. Yaws are in radians, from +X towards +Y,
 * as Towards computes them.
 */
using System.Numerics;
using Zq.Sandbox.World.Craft;
using static Zq.Sandbox.World.Geography;

namespace Zq.Sandbox.World;

/// <summary>The places outside the walls that the roads lead to.</summary>
public static class Countryside
{
    /// <summary>
    /// Static fields are set in the order they are written, so this has to stand before Decks,
    /// which reads it.
    /// </summary>
    private static readonly Vector2 _pier = new(-2750, Pier.Y);

    /// <summary>Floors above the ground or the water that people walk on. Where two overlap, the first counts.</summary>
    public static readonly Deck[] Decks =
    [
        new(_pier, _pier - new Vector2(835, 0), 59, SeaLevel + 41),
        new(_pier - new Vector2(835, 0), _pier - new Vector2(965, 0), 165, SeaLevel + 41),
        new(Bridge - new Vector2(0, BridgeHalf + 25), Bridge + new Vector2(0, BridgeHalf + 25), 84, SeaLevel + BridgeDeck + 2),
        .. Landmarks.TempleSteps.Select(step => new Deck(
            BeforeTemple(Landmarks.StepsBack), BeforeTemple(step.Front), Landmarks.StepsHalfWidth, SampleWorld.Land.At(Temple) + step.Height)),
    ];

    /// <summary>
    /// The order matters: Farm and AutumnHamlet stamp Ground.Taken through Field, and Roadsides
    /// asks Ground.Free at the end, so moving a step can change which spots a later one finds free.
    /// </summary>
    public static void Build(Scenery s)
    {
        Harbour(s);
        River(s);
        Farm(s);
        TempleHill(s);
        StoneCircle(s);
        ForestRuins(s);
        PassAndLake(s);
        AutumnHamlet(s);
        BlossomShrine(s);
        Roadsides(s);
    }

    /// <summary>
    /// From (0, 0) to (0, 5) this gives 1.57, a quarter turn.
    /// </summary>
    private static float Towards(Vector2 from, Vector2 to) => MathF.Atan2(to.Y - from.Y, to.X - from.X);

    /// <summary>
    /// Walks from the temple towards the origin: with the temple at (3000, 4000), a distance of 100
    /// gives (2940, 3920). The temple must not lie at the origin, where there is no direction to
    /// normalise.
    /// </summary>
    private static Vector2 BeforeTemple(float distance) => Temple - Vector2.Normalize(Temple) * distance;

    private static void Harbour(Scenery s)
    {
        var root = _pier;
        // The pier and the floating boats get an explicit height tied to SeaLevel, with the ship
        // 20 and the boats 9 below it. The boats passed to Set further down get no height.
        s.PutAt("Pier", root, SeaLevel, 0, Vector3.One);
        s.PutAt("FishingShip", root + new Vector2(-720, -560), SeaLevel - 20, 0.25f, Vector3.One);
        s.PutAt("Boat", root + new Vector2(-560, -110), SeaLevel - 9, 0.1f, Vector3.One);
        s.PutAt("Boat", root + new Vector2(-760, 130), SeaLevel - 9, -0.2f, Vector3.One);
        s.Build("Cottage", root + new Vector2(190, -330), 2.6f, 220, 180);
        s.Build("Barn", root + new Vector2(610, 430), -2.7f, 380, 260);
        s.Set("NetRack", root + new Vector2(60, -190), 1.2f, 60);
        s.Set("NetRack", root + new Vector2(20, 170), 2.0f, 60);
        s.Set("Boat", root + new Vector2(-20, -420), 2.7f, 90);
        s.Set("Boat", root + new Vector2(60, 620), 0.5f, 90);
        // Things on either side of the pier's middle line are turned across it: above y = 0 the
        // yaw of -1.57 points along -y, below it 1.57 points along +y, so both look inwards.
        foreach (var (x, y, m) in new[]
        {
            (110f, 95f, "Barrels"), (70f, -85f, "Crate"), (150f, -100f, "FruitCrate"), (190f, 120f, "Sacks"), (30f, 92f, "LampPost"), (30f, -92f, "LampPost"),
        })
            s.Set(m, root + new Vector2(x, y), y > 0 ? -1.57f : 1.57f, 24);
        s.Build("Lighthouse", Lighthouse, Towards(Lighthouse, new(-3600, 2500)), 240, 240, 200);
        s.Set("Bench", Lighthouse + new Vector2(40, 210), 3.0f, 40);
    }

    private static void River(Scenery s)
    {
        s.PutAt("StoneBridge", Bridge, SeaLevel, 0, Vector3.One);
        foreach (int side in new[] { -1, 1 }) s.Obstacles.Add(new(Bridge + new Vector2(side * 92, 0), 0, 24, BridgeHalf + 60));   // its parapets
        // The fall is turned along the line from its own position to point 6 of the river curve,
        // so moving either one turns it.
        var down = Land.RiverCurve[6] - Waterfall;
        s.PutAt("Waterfall", Waterfall, SeaLevel, MathF.Atan2(down.Y, down.X), Vector3.One);
        for (int i = 4; i < Land.RiverCurve.Length - 8; i++)
        {
            var along = Vector2.Normalize(Land.RiverCurve[i + 1] - Land.RiverCurve[i]);
            // Each bank is searched outwards from the river's middle, from 170 in steps of 26,
            // with hashed offsets so that the finds do not form a straight row.
            for (int side = -1; side <= 1; side += 2)
                for (float d = 170; d < 420; d += 26)
                {
                    var at = Land.RiverCurve[i] + new Vector2(-along.Y, along.X) * side * (d + 20 * Noise.Hash(i, (int)d))
                        + along * 90 * Noise.Hash(i, (int)d, 2);
                    float z = s.Land.At(at) - SeaLevel;
                    // Only ground from 16 below to 22 above sea level counts as the bank. A spot
                    // that is too deep, too high or taken sends the search one step further out.
                    if (z is < -16 or > 22 || !s.Ground.Free(at, 40)) continue;
                    float pick = Noise.Hash(i, side, 511);
                    // The same number picks the model and its size: 0.5 gives reeds at scale 1,
                    // and 0.7 gives a rock heap at 1.08.
                    s.Set(pick < 0.62f ? "Reeds" : pick < 0.8f ? "RockHeap" : "Bush2", at, i, 45, 0.8f + 0.4f * pick);
                    // The first fit ends the search, so a curve point gets at most one thing on
                    // each bank, and none if no step fits.
                    break;
                }
        }
    }

    private static void Farm(Scenery s)
    {
        float yaw = Towards(Windmill, new(300, -2600));
        s.Build("Windmill", Windmill, yaw, 260, 260, 190);
        var axle = Windmill + new Vector2(MathF.Cos(yaw), MathF.Sin(yaw)) * 150;
        // The height comes from the land at the mill's centre and not under the axle, so a slope
        // in front of the mill does not lift or lower the sails.
        s.PutAt("WindmillSails", axle, s.Land.At(Windmill) + 347, yaw, Vector3.One);
        s.Build("Barn", Windmill + new Vector2(560, 250), 2.6f, 380, 260);
        s.Build("House7", Windmill + new Vector2(170, 590), -2f, 280, 200);
        s.Set("Haystack", Windmill + new Vector2(300, 300), 0, 80);
        s.Set("Cart", Windmill + new Vector2(210, 140), 0.8f, 70);

        (Vector2 At, float Yaw, float Length, float Width, bool Ripe)[] fields =
        [
            (new(-500, -3300), 0.15f, 560, 420, true), (new(-650, -4350), 0.15f, 600, 460, false),
            (new(2500, -4300), -0.2f, 620, 420, true), (new(2350, -3250), -0.2f, 520, 380, false),
            (new(2450, -5400), -0.1f, 560, 430, true), (new(-1700, 1500), 0.4f, 460, 360, true),
        ];
        foreach (var (at, turn, length, width, ripe) in fields) Field(s, at, turn, length, width, ripe);
    }

    /// <summary>Sown rows inside a fence, open towards one corner.</summary>
    private static void Field(Scenery s, Vector2 at, float yaw, float length, float width, bool ripe)
    {
        // Unit axes of the turned field. Length and width are half extents, measured from the
        // middle: 560 by 420 covers 1120 by 840.
        Vector2 along = new(MathF.Cos(yaw), MathF.Sin(yaw)), across = new(-along.Y, along.X);
        Ground.Stamp(s.Ground.Field, at, yaw, length, width, 50);
        // The claimed area reaches 40 beyond the crop, and so past the fence, which stands 30
        // outside it.
        Ground.Stamp(s.Ground.Taken, at, yaw, length + 40, width + 40, 1);
        s.Obstacles.Add(new(at, yaw, length + 40, width + 40));
        // Ripe fields get wheat on a grid: with 560 by 420, a takes five values from -450 to 370
        // and b four from -320 to 280, which makes 20 plants. Other fields get nine bales at
        // hashed places.
        if (ripe)
            for (float a = -length + 110; a <= length - 100; a += 205)
                for (float b = -width + 100; b <= width - 90; b += 200)
                    s.Put("Wheat_plant", at + along * a + across * b, yaw, 1.02f, 0, 1);
        else
            for (int i = 0; i < 9; i++)
                s.Put("HayBale", at + along * length * (Noise.Hash(i, 1, 521) * 1.6f - 0.8f)
                    + across * width * (Noise.Hash(i, 2, 521) * 1.6f - 0.8f), i, 1, 0, 1);
        s.Put("Scarecrow", at + along * 60 + across * 30, yaw + 2);
        // Pieces are centred 80 past each step. At length 560 the centres run from -480 to 320,
        // which leaves the last stretch towards +along open on both long sides.
        for (float a = -length; a < length - 160; a += 160)
            foreach (int side in new[] { -1, 1 }) s.Put("Fence", at + along * (a + 80) + across * side * (width + 30), yaw + side * MathF.PI / 2, 1, 0, 0.6f);
        // Only the -along end gets a cross fence; the opposite end stays open.
        for (float b = -width; b < width - 80; b += 160) s.Put("Fence", at - along * (length + 30) + across * (b + 80), yaw + MathF.PI, 1, 0, 0.6f);
    }

    private static void TempleHill(Scenery s)
    {
        // The default vector is the origin, the same direction in which BeforeTemple lays the
        // decks. Steps and decks match only while both use it.
        float yaw = Towards(Temple, default);
        s.Build("Temple", Temple, yaw, 620, 620, 170);
        s.Put("StoneSteps", Temple, yaw);
        for (int i = 0; i < 8; i++)
        {
            // The half step keeps the line of the entrance free, as the nearest things stand 22.5
            // degrees to either side of it. Lanterns take numbers 0, 3, 4 and 7, in pairs at the
            // front and the back, and cherries take the sides.
            float a = yaw + (i + 0.5f) * MathF.Tau / 8;
            var at = Temple + new Vector2(MathF.Cos(a), MathF.Sin(a)) * 415;
            s.Set(i % 4 is 0 or 3 ? "StoneLantern" : "Cherry3", at, a, 40);
        }
    }

    private static void StoneCircle(Scenery s)
    {
        for (int i = 0; i < 11; i++)
        {
            float a = i * MathF.Tau / 11;
            var at = Stones + new Vector2(MathF.Cos(a), MathF.Sin(a)) * 460;
            // Of the eleven stones, 0, 4 and 8 are triliths, 2, 6 and 10 the first menhir, and the
            // odd ones the second.
            s.Set(i % 4 == 0 ? "Trilith" : i % 2 == 0 ? "Menhir1" : "Menhir2", at, a, 90, 0.9f + 0.25f * Noise.Hash(i, 5));
        }
        s.Set("Campfire", Stones, 0, 60);
        foreach (var (x, y, yaw) in new[] { (190f, 60f, 3.3f), (-90f, 190f, -1.1f), (30f, -210f, 1.7f) }) s.Set("Tent", Stones + new Vector2(x, y), yaw, 110);
        s.Set("Crate", Stones + new Vector2(110, -110), 1, 30);
        s.Set("Barrels", Stones + new Vector2(-140, -60), 1, 40);
        for (int i = 0; i < 14; i++)
        {
            // Turning by 2.4 radians, about 137.5 degrees, while the radius grows from 800 to 1970
            // spreads the outer stones in a spiral without visible rays.
            float a = i * 2.4f, r = 800 + 90 * i;
            var at = Stones + new Vector2(MathF.Cos(a), MathF.Sin(a)) * r;
            if (s.Ground.Free(at, 80)) s.Set(i % 3 == 0 ? "DeadTree" : i % 3 == 1 ? "WarmRock2" : "Menhir2", at, a, 80);
        }
    }

    private static void ForestRuins(Scenery s)
    {
        float entry = Towards(Ruins, new(900, 7100));
        s.Set("RuinArch", Ruins + new Vector2(MathF.Cos(entry), MathF.Sin(entry)) * 430, entry, 150);
        // Starts at 1 because the arch already fills place 0 of the ring, at the entry angle.
        for (int i = 1; i < 12; i++)
        {
            float a = entry + i * MathF.Tau / 12;
            var at = Ruins + new Vector2(MathF.Cos(a), MathF.Sin(a)) * 430;
            // Walls at 3, 7 and 11 keep the angle of the ring, while the columns are turned by a
            // further i radians so that they look irregular.
            s.Set(i % 4 == 3 ? "RuinWall" : i % 3 == 1 ? "Column2" : "Column1", at, a + (i % 4 == 3 ? 0 : i), 80);
        }
        s.Set("StoneLantern", Ruins + new Vector2(60, 0), 0, 40);
        s.Set("Campfire", Ruins + new Vector2(-130, 110), 0, 50);
        s.Set("Log", Ruins + new Vector2(-140, 200), 1.2f, 90);
        s.Set("RuinWall", Ruins + new Vector2(150, -160), 0.8f, 110);
    }

    private static void PassAndLake(Scenery s)
    {
        s.Set("Banner", Pass + new Vector2(-60, -120), 0.4f, 30);
        s.Set("Banner", Pass + new Vector2(60, 130), 0.4f, 30);
        s.Set("RockHeap", Pass + new Vector2(100, -130), 0, 60, 1.6f);
        s.Set("Bench", Pass + new Vector2(-120, 130), -1.3f, 50);
        for (int i = 0; i < 90; i++)
        {
            float a = i * MathF.Tau / 90;
            Vector2 out_ = new(MathF.Cos(a), MathF.Sin(a));
            // Along each of 90 rays, 4 degrees apart, the shore is searched from 0.6 to 1.2 of the
            // lake's radius, since its outline need not be a circle.
            for (float r = LakeRadius * 0.6f; r < LakeRadius * 1.2f; r += 24)
            {
                float z = s.Land.At(Lake + out_ * r) - SeaLevel - LakeLevel;
                if (z is < -14 or > 20) continue;
                if (s.Ground.Free(Lake + out_ * r, 40)) s.Set(i % 5 == 0 ? "Rock2" : i % 3 == 0 ? "RockHeap" : "Reeds", Lake + out_ * r, a, 50);
                // Unlike the search along the river, this one ends at the first fitting height
                // even if the spot is taken, so that ray then stays empty.
                break;
            }
        }
        Vector2 hut = new(21720, 2980);
        s.Build("Cottage", hut, -0.8f, 220, 180);
        s.Set("Woodpile", hut + new Vector2(-170, 40), 0.2f, 50);
        s.PutAt("Boat", Lake + new Vector2(-1500, 700), SeaLevel + LakeLevel - 9, 0.7f, Vector3.One);
    }

    private static void AutumnHamlet(Scenery s)
    {
        // In a ring that leaves the three roads free.
        foreach (var (house, a) in new[]
        {
            ("House7", 0.76f), ("Cottage", 1.29f), ("House4", 2.32f), ("House1", 2.92f), ("House2", 3.52f),
            ("Barn", 4.66f), ("House5", 5.32f), ("House3", 5.9f),
        })
        {
            var at = Hamlet + new Vector2(MathF.Cos(a), MathF.Sin(a)) * 520;
            // The name has to exist in Houses.Styles, as First throws otherwise. The style
            // supplies the footprint for Build.
            var style = Houses.Styles.First(h => h.Name == house);
            s.Build(house, at, Towards(at, Hamlet), style.Width, style.Depth);
        }
        Ground.Stamp(s.Ground.Dirt, Hamlet, 240, 380, 0.9f);
        s.Set("Well", Hamlet + new Vector2(60, 90), 0.4f, 70);
        s.Set("Cart", Hamlet + new Vector2(-150, 60), 1, 70);
        s.Set("Stall_gold", Hamlet + new Vector2(150, -140), 2.3f, 100);
        s.Set("Haystack", Hamlet + new Vector2(-120, -190), 0, 80);
        foreach (int i in new[] { 0, 1, 2 }) s.Set("LampPost", Hamlet + new Vector2(MathF.Cos(i * 2.1f), MathF.Sin(i * 2.1f)) * 260, i * 2.1f + MathF.PI, 16);
        Field(s, Hamlet + new Vector2(-1500, 500), 0.3f, 500, 400, true);
        Field(s, Hamlet + new Vector2(900, 1500), -0.4f, 520, 380, false);
    }

    private static void BlossomShrine(Scenery s)
    {
        s.Build("Pagoda", Shrine, Towards(Shrine, new(29000, 26000)), 600, 600, 250);
        // The road is found by its exact last point. If that point changes in the road data, it
        // has to change here too, or First throws.
        var path = Land.RoadCurves.First(r => r.Road.Points[^1] == new Vector2(30500, 26600)).Curve;
        // Walks back from the shrine's end of the road, five points at a time, for at most nine
        // rounds. Each round sets a pair of lanterns, and the even ones also a gate, so there are
        // five gates at most. A short curve gives fewer.
        for (int i = path.Length - 8, gate = 0; i > 20 && gate < 9; i -= 5, gate++)
        {
            Vector2 along = Vector2.Normalize(path[i + 1] - path[i]), across = new(-along.Y, along.X);
            if (gate % 2 == 0) s.Put("SkyGate", path[i], MathF.Atan2(along.Y, along.X));
            foreach (int side in new[] { -1, 1 }) s.Set("StoneLantern", path[i + 2] + across * side * 90, 0, 20);
        }
        for (int i = 0; i < 16; i++)
        {
            float a = i * MathF.Tau / 16;
            // Radius and kind follow the same remainder: Cherry1 stands at 560, Cherry2 at 620 and
            // Cherry3 at 680.
            var at = Shrine + new Vector2(MathF.Cos(a), MathF.Sin(a)) * (560 + 60 * (i % 3));
            if (s.Ground.Free(at, 60)) s.Tree($"Cherry{1 + i % 3}", at, a, 1, 165);
        }
    }

    /// <summary>Signposts where roads part, and now and then a lamp, a fence or a bench on the way.</summary>
    private static void Roadsides(Scenery s)
    {
        foreach (var p in new Vector2[]
        {
            new(1700, -160), new(4300, 550), new(1050, -3450), new(-2450, 260), new(300, 6600),
            new(25500, 24500), new(22000, 2600), Hamlet + new Vector2(-60, -700),
        })
            for (int k = 0; k < 6; k++)
            {
                // Tries six spots around the junction, one radian apart, and takes the first free
                // one. If none is free, the junction gets no signpost.
                var at = p + new Vector2(MathF.Cos(k), MathF.Sin(k)) * 130;
                if (!s.Ground.Free(at, 20)) continue;
                s.Set("Signpost", at, k, 24);
                break;
            }
        int road = 0;
        foreach (var (kind, curve) in Land.RoadCurves)
        {
            // The road's number goes into the hash, so the same point index on two roads can draw
            // different things. Reordering RoadCurves therefore changes what stands along them.
            road++;
            for (int i = 8; i + 1 < curve.Length; i += 6)
            {
                // Leaves out curve points within 1250 of the origin.
                if (curve[i].Length() < 1250) continue;
                Vector2 along = Vector2.Normalize(curve[i + 1] - curve[i]), across = new(-along.Y, along.X);
                int side = Noise.Hash(i, road, 531) < 0.5f ? -1 : 1;
                // Turns the thing back across the road: on side 1 it faces along -across, on side
                // -1 along +across.
                float pick = Noise.Hash(i, road, 532), face = MathF.Atan2(-side * across.Y, -side * across.X);
                var at = curve[i] + across * side * (kind.Width / 2 + 55);
                // With i running 8, 14, 20, every second stop on a paved road gets a lamp.
                // Elsewhere the pick decides, so 0.14 gives a bench, and from 0.28 up the stop
                // stays empty.
                string? thing = kind.Paved && i % 12 == 8 ? "LampPost" : pick < 0.12f ? "Fence" : pick < 0.16f ? "Bench"
                    : pick < 0.2f ? "StoneLantern" : pick < 0.28f ? "RockHeap" : null;
                // The height limit keeps things off water and low banks, such as where a road
                // crosses the river.
                if (thing != null && s.Ground.Free(at, 30) && s.Land.At(at) > SeaLevel + 15) s.Set(thing, at, face, 36);
            }
        }
    }
}
