/*
 * Paints a town in layers, each covering the one below: fields, ground, wall and towers, streets,
 * the square, then houses and trees ring by ring. Places are given to At as an angle in turns and
 * a share of the radius. Irregularities come from Hash, seeded with the x of the town's middle.
 */
using System.Numerics;
using static Zq.Sandbox.Skin.Colors;
using static Zq.Sandbox.World.Craft.Noise;

namespace Zq.Sandbox.Maps;

/// <summary>A walled town from above: fields, streets from the square to the gates, and houses in rings.</summary>
internal static class TownPlan
{
    private const int Towers = 12, Streets = 6;

    private static readonly uint[] Roofs = [0xC8583A, 0xB8683C, 0xA84A34, 0x6E86A0], Crops = [0xE0BE5C, 0xC9C070, 0xB99A58];

    public static void Draw(Sheet sheet, Vector2 middle, float radius)
    {
        var seed = (int)middle.X;
        Vector2 At(float turns, float share) => middle + new Vector2(MathF.Cos(turns * MathF.Tau), MathF.Sin(turns * MathF.Tau)) * share * radius;
        // The thirteenth point closes the wall: it lies one full turn past the first, and i %
        // Towers gives it the same hash. The half step puts corners at 1/24, 3/24, 5/24 of a turn
        // and streets at 0, 4/24, 8/24, so no tower stands on a street.
        Vector2[] wall = [.. Enumerable.Range(0, Towers + 1).Select(i => At((i + 0.5f) / Towers, 1 + 0.12f * Hash(i % Towers, seed)))];

        for (var i = 0; i < 36; i++)
        {
            // Whole division puts two fields, inner and outer, in each 1/18 of a turn: i = 5 is
            // the outer one of sector 2, from 1.42 to 1.62 radii.
            float from = i / 2 / 18f, to = from + 0.05f, near = 1.2f + 0.22f * (i % 2), far = near + 0.2f;
            if (Hash(i, seed, 1) < 0.55f) sheet.Shape([At(from, near), At(to, near), At(to, far), At(from, far)], Rgb(Crops[i % Crops.Length], 0.75f));
        }
        sheet.Shape(wall, Rgb(0xCDBF98));
        sheet.Stroke(wall, Sheet.Ink, 130 + 2 * sheet.Pixel);
        sheet.Stroke(wall, Rgb(0xD8D0BE), 130);
        foreach (var tower in wall) sheet.House(tower, 0, 170, 170, Rgb(0xD8D0BE));
        sheet.Roads([.. Enumerable.Range(0, Streets).Select(i => (new[] { middle, At((float)i / Streets, 1.18f) }, 220f))]);
        sheet.Canvas.DrawCircle(middle.X, middle.Y, 0.17f * radius, sheet.Fill(Rgb(0xF0DDA8)));
        sheet.Canvas.DrawCircle(middle.X, middle.Y, 0.04f * radius, sheet.Fill(Rgb(0x7DB6C2)));

        for (var ring = 0.17f * radius + 300; ring < 0.92f * radius; ring += 480)
        {
            // Places between two streets, at least 400 units apart: a ring of 1500 gives 3. Below
            // about 382 it is 0, and the loop with its modulo is not entered.
            var inQuarter = (int)(ring * MathF.Tau / Streets / 400);
            for (var i = 0; i < inQuarter * Streets; i++)
            {
                var (turns, luck) = ((float)i / (inQuarter * Streets), Hash(i, (int)ring, seed));
                if (i % inQuarter == 0) continue;   // a street runs here
                var at = At(turns, ring / radius);
                if (luck < 0.12f) sheet.Tree(at, 150, Rgb(0x5F8C3C), pine: false);
                else sheet.House(at, turns * MathF.Tau, 110 + 60 * luck, 170 - 40 * luck, Rgb(Roofs[(int)(luck * 97) % Roofs.Length]));
            }
        }
    }
}
