/*
 * Lays out the walled village: houses, the market, a ring wall with four gates, street furniture
 * and gardens. Positions are relative to the middle of the square, and everything goes into the
 * Scenery passed along. Build runs the steps in an order that matters: Market and Walls stamp
 * ground as taken, and Streets and Gardens then ask Free before placing their things. Choices that
 * look random come from Noise.Hash with fixed seeds or from running counters.
 */
using System.Numerics;
using Zq.Sandbox.World.Craft;

namespace Zq.Sandbox.World;

/// <summary>The walled village round the market square.</summary>
public static class Village
{
    private const float WallRadius = 1135;
    /// <summary>
    /// Listed by growing angle round the centre, each about WallRadius away. Walls joins every gate
    /// to the next in the list, so a new gate must go in at its place in that order.
    /// </summary>
    private static readonly Vector2[] _gates = [new(1135, -30), new(102, 1130), new(-1130, 115), new(88, -1132)];

    public static void Build(Scenery s)
    {
        Ground.Stamp(s.Ground.Cobble, default, 0, 372, 372, 90);
        PlaceHouses(s);
        Market(s);
        Walls(s);
        Streets(s);
        Gardens(s);
    }

    /// <summary>Eight fronts look at the square, the others at their street or garden.</summary>
    private static void PlaceHouses(Scenery s)
    {
        // Yaw is the direction the front looks in, and y grows southwards: the Guildhall at y =
        // -508 faces South, towards the square.
        const float East = 0, South = MathF.PI / 2, West = MathF.PI, North = -MathF.PI / 2;
        (string Model, float X, float Y, float Yaw)[] houses =
        [
            ("Guildhall", -262, -508, South), ("House1", 250, -490, South), ("Tavern", 285, 512, North), ("House5", -250, 490, North),
            ("Shop", 498, -245, West), ("House6", 505, 235, West), ("House3", -500, -245, East), ("House2", -500, 250, East),
            ("House2", -205, -800, East), ("House7", 270, -810, West), ("House5", -130, 810, East), ("House1", 290, 850, West),
            ("House3", 800, -270, South), ("House4", 800, 215, North), ("House7", -790, -180, South), ("House6", -800, 300, North),
            ("House4", -640, -640, 0.8f), ("House1", 655, -655, 2.35f), ("House3", 690, 640, -2.4f), ("House4", -610, 655, -0.75f),
        ];
        foreach (var (model, x, y, yaw) in houses)
        {
            // First throws if a name in the table has no style.
            var style = Houses.Styles.First(h => h.Name == model);
            s.Build(model, new(x, y), yaw, style.Width, style.Depth, 60 + style.Storeys * 45);
            // The hash depends on the position alone, so a house keeps or lacks its ivy from one
            // build to the next until it is moved.
            if (Noise.Hash((int)x, (int)y, 505) < 0.6f) // ivy on the wall beside the front
            {
                float side = yaw + MathF.PI / 2;
                var wall = new Vector2(x, y) + new Vector2(MathF.Cos(side), MathF.Sin(side)) * (style.Width / 2 + 2)
                    - new Vector2(MathF.Cos(yaw), MathF.Sin(yaw)) * style.Depth * 0.1f;
                s.Put("Ivy", wall, side, 0.8f + 0.3f * Noise.Hash((int)x, (int)y, 506));
            }
        }
    }

    /// <summary>The mouths of the four streets stay free, and no awning hangs where a newcomer's camera passes.</summary>
    private static void Market(Scenery s)
    {
        Throne.Place(s);
        s.Set("Fountain", new(-190, -170), 0.2f, 160);
        (string Model, float X, float Y, float Yaw)[] things =
        [
            ("Stall_red", 205, -250, 1.7f), ("Table", 290, 115, 3.3f), ("Stall_gold", -240, 270, -1.0f), ("Stall_blue", -310, 110, -0.2f),
            ("Cart", -100, 310, 1.65f), ("FruitCrate", 275, 190, 0.4f), ("Crate", 345, 235, 0.9f), ("Barrels", 335, -330, 0.3f), ("Barrel", -175, 345, 0),
            ("Sacks", -170, 245, 0.6f), ("Bench", -330, -80, 0.1f), ("Bench", -60, -330, 1.5f), ("PlantTub", -350, -330, 0.78f),
            ("PlantTub", 120, -345, 1.57f), ("PlantTub", 345, 330, 0.78f), ("PlantTub", -345, 335, 2.3f),
            ("Banner", -95, -352, 1.57f), ("Banner", 105, -352, -1.57f), ("Well", -640, 30, 0.3f), ("Anvil", 420, 80, 0), ("Woodpile", -380, 400, 0.2f),
        ];
        foreach (var (model, x, y, yaw) in things) s.Set(model, new(x, y), yaw, 45);
        // Stalls get an obstacle of their own, turned with them, on top of what Set does for every
        // item in the table.
        foreach (var (_, x, y, yaw) in things.Where(thing => thing.Model.StartsWith("Stall"))) s.Obstacles.Add(new(new(x, y), yaw, 55, 88));
        foreach (var (x, y, yaw) in new[] { (0f, -372f, 1.57f), (372f, 0f, 0f), (0f, 378f, 1.57f), (-374f, 0f, 0f) }) s.Put("Bunting", new(x, y), yaw);
        // The angle points from the lamp back to the centre, so all four face the square.
        foreach (var (x, y) in new[] { (-330f, -330f), (330f, -345f), (345f, 300f), (-330f, 310f) })
            s.Set("LampPost", new(x * 0.94f, y * 0.94f), MathF.Atan2(-y, -x), 16);
        // Garden spots start 420 from the centre, but the corners of this square lie about 544
        // out, so without the stamp plants could land on the cobbles.
        Ground.Stamp(s.Ground.Taken, default, 0, 385, 385, 1);
    }

    private static void Walls(Scenery s)
    {
        for (int g = 0; g < _gates.Length; g++)
        {
            Vector2 gate = _gates[g], next = _gates[(g + 1) % _gates.Length];
            float a = MathF.Atan2(gate.Y, gate.X), b = MathF.Atan2(next.Y, next.X);
            // Atan2 jumps from pi to -pi in the west. From the third gate (3.04) to the fourth
            // (-1.49) a full turn is added, making 4.79, so the wall still runs forwards.
            if (b < a) b += MathF.Tau;
            // The gatehouse itself is not solid, leaving the passage open; the two obstacles
            // placed beside it below close off its flanks.
            s.Build("Gatehouse", gate, a, 60, 100, 40, solid: false);
            foreach (int side in new[] { -1, 1 })
            {
                // Dividing a length by the radius turns it into an angle along the wall, here 138
                // units to either side of the gate.
                float beside = a + side * 138 / WallRadius;
                Ground.Stamp(s.Ground.Taken, new Vector2(MathF.Cos(beside), MathF.Sin(beside)) * WallRadius, 70, 71);
                s.Obstacles.Add(new(new Vector2(MathF.Cos(beside), MathF.Sin(beside)) * WallRadius, a, 70, 66));
                s.Set("Banner", gate * 1.07f + Vector2.Normalize(new(-gate.Y, gate.X)) * side * 150, a + 1.57f, 20);
                s.Set("LampPost", gate * 0.92f + Vector2.Normalize(new(-gate.Y, gate.X)) * side * 105, a + side * 1.57f + MathF.PI, 16);
            }
            // The wall starts and ends 180 units from the middle of a gate.
            float from = a + 180 / WallRadius, to = b - 180 / WallRadius;
            // The number of pieces is rounded, then each is stretched or squeezed to the chord,
            // the straight line between its ends, so that the pieces fill the stretch exactly.
            int pieces = (int)MathF.Round((to - from) * WallRadius / Landmarks.WallPiece);
            float turn = (to - from) / pieces, chord = 2 * WallRadius * MathF.Sin(turn / 2);
            for (int i = 0; i < pieces; i++)
            {
                float middle = from + (i + 0.5f) * turn;
                var at = new Vector2(MathF.Cos(middle), MathF.Sin(middle)) * WallRadius;
                s.PutAt("TownWall", at, s.Land.At(at), middle, new(chord / Landmarks.WallPiece, 1, 1));
                // The extra 8 makes neighbouring obstacles overlap, so no gap opens at the joints.
                s.Obstacles.Add(new(at, middle, 36, chord / 2 + 8));
                Ground.Stamp(s.Ground.Taken, at, middle, 50, 180, 1);
                Ground.Stamp(s.Ground.Shade, at + new Vector2(-50, 26), middle, 34, 170, 50, 0.8f);
                // A tower covers every second joint but never the end beside a gate: with six
                // pieces, i = 1 and 3 put towers on joints 2 and 4, and i = 5 is left out.
                if (i % 2 == 1 && i < pieces - 1)
                {
                    float joint = from + (i + 1) * turn;
                    s.Put("WallTower", new Vector2(MathF.Cos(joint), MathF.Sin(joint)) * WallRadius, joint);
                }
            }
        }
    }

    /// <summary>Lamps, barrels and benches along the four streets.</summary>
    private static void Streets(Scenery s)
    {
        string[] clutter = ["Barrel", "Crate", "PlantTub", "Bench", "Barrels", "Woodpile", "Sacks", "PlantTub"];
        int n = 0;
        foreach (var gate in _gates)
        {
            Vector2 along = Vector2.Normalize(gate), across = new(-along.Y, along.X);
            // Seven spots a street, from 440 to 992. n is not reset between streets, so the
            // sequence of lamps and clutter runs on instead of repeating.
            for (float d = 440; d < 1000; d += 92, n++)
            {
                int side = n % 2 * 2 - 1;
                var at = along * d + across * side * 94;
                // Sides alternate and every third spot is a lamp, so lamps change sides as well.
                // They are set without asking Free; clutter is skipped where there is no room.
                // Both face the middle of the street.
                if (n % 3 == 0) s.Set("LampPost", at, MathF.Atan2(-side * across.Y, -side * across.X), 14);
                else if (s.Ground.Free(at, 24)) s.Set(clutter[n % clutter.Length], at, MathF.Atan2(-side * across.Y, -side * across.X), 28);
            }
        }
    }

    /// <summary>Trees, hedges and beds wherever the houses leave room.</summary>
    private static void Gardens(Scenery s)
    {
        string[] small = ["Bush1", "Bush2", "Flower_red", "Flower_white", "Grass_green", "Flower_blue", "Grass_green", "Grass_tall"];
        for (int i = 0; i < 900; i++)
        {
            // The square root evens out the spread, since a ring holds more ground the wider it
            // is. Distances run from 420 to 1110, short of the wall.
            float r = 420 + 690 * MathF.Sqrt(Noise.Hash(i, 1, 501)), a = Noise.Hash(i, 2, 501) * MathF.Tau;
            var at = new Vector2(MathF.Cos(a), MathF.Sin(a)) * r;
            // Every ninth try may become a tree: 0 a linden, 9 a cherry, 27 an oak. Where a tree
            // is too near the wall or lacks room, the spot can still take a small plant.
            if (i % 9 == 0 && r < 1010 && s.Ground.Free(at, 120)) s.Tree(i % 2 == 0 ? "Linden1" : i % 4 == 1 ? "Cherry3" : "Oak2", at, a * 3, 0.72f, 110);
            else if (s.Ground.Free(at, 45)) s.Set(small[i % small.Length], at, a * 5, 40, 0.8f);
        }
    }
}
