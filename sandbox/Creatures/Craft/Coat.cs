/*
 * Turns a spot on a creature's surface into a colour. Paint blends the main colour with dark and
 * pale by two measures, lays the marking between them, and ends in Grained, which adds the texture
 * of the skin and can also be called alone for other colours. Patchwork supplies the cells for
 * spots, dapples and cracks. Nothing is stored between calls, so a spot's colour depends on the
 * spot and the coat alone.
 */
using System.Numerics;
using Zq.Sandbox.Actors;
using static System.MathF;
using static Zq.Sandbox.Actors.Stuff;
using static Zq.Sandbox.Creatures.Forms;
using static Zq.Sandbox.World.Craft.Noise;
using static Zq.Sandbox.World.Craft.Painter;

namespace Zq.Sandbox.Creatures;

/// <summary>
/// Sleek has no case of its own in Grained and gets the faint mottling of the default, as a new
/// skin would until it is given one.
/// </summary>
public enum Skin { Fur, Sleek, Scales, Plumes, Shell, Stone, Lava, Bark }

public enum Marking { None, Spots, Dapples, Stripes, Moss }

/// <summary>The colours of a creature: pale below, dark along the back, and an accent for markings and finery.</summary>
public sealed record Coat(int MainColour, int PaleColour, int DarkColour, int AccentColour = 0xD04838, Skin Skin = Skin.Fur, Marking Marking = Marking.None)
{
    public Vector3 Main => Rgb(MainColour);
    public Vector3 Pale => Rgb(PaleColour);
    public Vector3 Dark => Rgb(DarkColour);
    public Vector3 Accent => Rgb(AccentColour);

    /// <summary>Dark where it faces the sky, pale where it faces the ground.</summary>
    public Vector3 Paint(Spot s) => Paint(s, -0.4f - s.N.Y, s.N.Y - 0.62f);

    /// <summary>Pale and dark where these measures are above 0.</summary>
    public Vector3 Paint(Spot s, float pale, float dark)
    {
        float ragged = Skin is Skin.Fur or Skin.Plumes ? 0.36f * (Grain(s, 0.9f, 0.3f, 11) - 0.5f) : 0;
        // The order matters: the marking covers the dark back, and the pale belly then covers the
        // marking, so spots and stripes end where the belly begins.
        var colour = Marked(Main.With(Dark, Step(-0.22f, 0.22f, dark + ragged)), s);
        return Grained(colour.With(Pale, Step(-0.09f, 0.09f, pale + ragged)), s);
    }

    /// <summary>Any colour with the grain of this skin.</summary>
    public Vector3 Grained(Vector3 colour, Spot s) => Skin switch
    {
        Skin.Fur => Plain(colour, s).Shaded(0.2f * Grain(s, 1.3f, 0.28f, 7) + 0.1f * Grain(s, 2.8f, 0.6f, 8) - 0.2f),
        Skin.Scales => Plain(colour, s).Shaded(Shingles(s, 1.9f, 1.5f) * 0.42f - 0.16f),
        Skin.Plumes => Plain(colour, s).Shaded(Shingles(s, 2, 2.6f) * 0.2f - 0.12f),
        Skin.Shell => Glossy(colour * (0.94f + 0.12f * Grain(s, 0.9f, 0.9f, 9)), s),
        Skin.Stone or Skin.Lava => Cracked(colour, s),
        Skin.Bark => Plain(colour, s).Shaded(0.8f * Step(0.12f, 0, Abs(Grain(s, 0.6f, 0.12f, 5) - 0.5f)) + 0.3f * Grain(s, 2, 0.4f, 6) - 0.25f),
        _ => Plain(colour, s) * (1 + 0.1f * Grain(s, 0.5f, 0.4f, 9)),
    };

    public static Vector3 Glossy(Vector3 colour, Spot s) =>
        Plain(colour, s).With(Vector3.One, 0.4f * Step(0.93f, 0.99f, 0.42f * Abs(s.N.X) + 0.76f * s.N.Y + 0.5f * s.N.Z));

    /// <summary>Cells of about that size, without a seam.</summary>
    public static (float Near, float Edge, float Id) Patchwork(Spot s, float size)
    {
        // A whole number of cells lets the pattern close round the body: a girth of 10 at size 3
        // gives 3 cells, and a girth of 2 is raised from 0 to 2.
        int round = Math.Max(2, (int)(s.Girth / size));
        return Cells((s.U + 1) / 2 * round, s.Down / size + s.Girth, round, 4096, 5, 0.75f);
    }

    /// <summary>
    /// The id of a cell varies its spot: 0.5 gives a radius of 0.22. Stripes widen with N.Y, from
    /// 0.1 to either side on the flank to 1.2 on the back, and vanish below.
    /// </summary>
    private Vector3 Marked(Vector3 colour, Spot s) => Marking switch
    {
        Marking.Spots => colour.With(Accent, Patchwork(s, 3) is var cell ? 0.9f * Inside(cell.Near - 0.14f - 0.16f * cell.Id, 0.05f) : 0),
        Marking.Dapples => colour.With(Pale, Inside(Patchwork(s, 3.4f).Near - 0.22f, 0.05f) * Step(0.1f, 0.35f, s.N.Y)),
        Marking.Stripes => colour.With(Accent, Inside(Abs(Repeat(s.Down + 1.6f * Abs(s.N.X), 4.6f)) - 1.1f * s.N.Y - 0.1f, 0.15f)),
        Marking.Moss => colour.With(Accent * (0.8f + 0.4f * Grain(s, 1.6f, 1.6f, 3)), Step(0.8f, 0.92f, s.N.Y + 0.9f * Grain(s, 0.4f, 0.4f, 2))),
        _ => colour,
    };

    private Vector3 Cracked(Vector3 colour, Spot s)
    {
        var (_, edge, id) = Patchwork(s, Skin == Skin.Lava ? 3.8f : 5.5f);
        var stone = Plain(colour, s) * (0.86f + 0.18f * id + 0.1f * Grain(s, 1.5f, 1.5f, 4));
        // Lava is done here, with flame at full strength where the edge is below 0.05 and gone by
        // 0.17; only stone reaches the shading of cracks below.
        if (Skin == Skin.Lava) return stone.With(Flame(Accent, 0.85f - 7 * edge), Step(0.17f, 0.05f, edge));
        return stone.Shaded(0.55f * Step(0.06f, 0.01f, edge) - 0.14f * Step(0.2f, 0.06f, edge));
    }

    /// <summary>Rows of rounded tiles: 0 in the middle of one, 1 at its rim.</summary>
    private static float Shingles(Spot s, float width, float length)
    {
        // Tiles are rounded to a whole number, at least 3, so that rows close; half the row number
        // shifts every other row by half a tile.
        float row = s.Down / length, across = Repeat((s.U + 1) / 2 * Max(3, Round(s.Girth / width)) + Floor(row) / 2, 1);
        return Step(0.55f, 1.05f, Length(across * 1.7f, row - Floor(row)));
    }
}
