/*
 * Writes the data for the glow of enchanted weapons: one JSON file with the colours of each level,
 * and six grey pictures that form the faces of a cube. Write is the entry; it takes the colours
 * from Levels and paints each entry of Faces by turning a pixel into a direction and asking
 * Shimmer for its brightness. Because the brightness depends on direction alone, the pattern runs
 * on across the edges of the cube.
 */
using System.Numerics;
using Zq.Sandbox.World.Craft;

namespace Zq.Sandbox.Effects;

/// <summary>The colours in which enchanted weapons glow, and the pattern that wanders over them.</summary>
public static class EnchantShells
{
    /// <summary>
    /// Width and height of each face in pixels.
    /// </summary>
    private const int FaceSize = 32;

    /// <summary>From frost over violet to gold; beyond the last, fire.</summary>
    private static readonly (string Level, int Color, int Pulse, float Opacity)[] Levels =
    [
        ("4", 0x50D8FF, 0x28A8F0, 0.4f),
        ("5", 0x30C8FF, 0x1898FF, 0.6f),
        ("6", 0x20B0FF, 0x1878FF, 0.8f),
        ("7", 0x1890FF, 0x2058FF, 1),
        ("8", 0x4070FF, 0x6040FF, 1),
        ("9", 0x7058FF, 0x9838FF, 1),
        ("10", 0xA048FF, 0xD038F0, 1),
        ("11", 0xD040F0, 0xFF38B0, 1),
        ("12", 0xFF48B0, 0xFF5860, 1),
        ("13", 0xFFC030, 0xFF9020, 1),
        ("14", 0xFFA020, 0xFF6818, 1),
        ("15", 0xFF7818, 0xFF4010, 1),
        ("max", 0xFF3018, 0xFF6020, 1),
    ];

    /// <summary>In the file's order, with the direction of a place on each; u and v from -1 to 1, v downwards.</summary>
    private static readonly (string Name, Func<float, float, Vector3> Way)[] Faces =
    [
        ("aura_front", (u, v) => new(u, -v, 1)),
        ("aura_back", (u, v) => new(-u, -v, -1)),
        ("aura_right", (u, v) => new(1, -v, -u)),
        ("aura_left", (u, v) => new(-1, -v, u)),
        ("aura_up", (u, v) => new(u, 1, v)),
        ("aura_down", (u, v) => new(u, -1, -v)),
    ];

    /// <summary>
    /// The folder must exist before the pictures are written; files of the same names are
    /// overwritten.
    /// </summary>
    public static void Write(string folder)
    {
        // Levels become an object keyed by level, so a level listed twice would throw. Faces go in
        // as a list of names in table order.
        SampleEffects.WriteJson(Path.Join(folder, "强化光.json"), new
        {
            MeshShow = 4,
            EffectShow = 7,
            FadePeriod = 1.8f,
            Hero = new { WeaponColor = Bytes(0xE89818), Opacity = 0.5f, Rim = 3 },
            Levels = Levels.ToDictionary(row => row.Level, row => new { C1 = Bytes(row.Color), C2 = Bytes(row.Pulse), row.Opacity }),
            Faces = Faces.Select(face => face.Name),
        });
        foreach (var (name, way) in Faces)
        {
            // Brings u and v from 0 to 1 into the range -1 to 1 that Faces expects. The right edge
            // of aura_front and the left edge of aura_right both give (1, -v, 1), hence the same
            // grey.
            var picture = Painter.Plain(FaceSize, FaceSize, (u, v) => new Vector4(new Vector3(Shimmer(way(2 * u - 1, 2 * v - 1))), 1));
            File.WriteAllBytes(Path.Join(folder, name + ".png"), picture.ToPng());
        }
    }

    /// <summary>
    /// Stays between 0.4 and 1, as the product of sine and cosine lies within -1 and 1; the middle
    /// of aura_front gives 0.7.
    /// </summary>
    private static float Shimmer(Vector3 way)
    {
        // Normalizing drops the distance to the cube's surface, so that only the direction counts.
        // One coordinate of each way is 1 or -1, so the length is never zero.
        var w = Vector3.Normalize(way) * 4;
        return 0.7f + 0.3f * MathF.Sin(w.X + 1.5f * MathF.Sin(w.Y)) * MathF.Cos(w.Z + MathF.Sin(w.X));
    }

    /// <summary>
    /// Splits a colour into red, green and blue: 0x50D8FF becomes 80, 216, 255. The first part is
    /// not masked, so nothing may be set above the 24 bits.
    /// </summary>
    private static int[] Bytes(int rgb) => [rgb >> 16, rgb >> 8 & 255, rgb & 255];
}
