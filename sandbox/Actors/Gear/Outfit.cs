using System.Numerics;
using static Zq.Sandbox.World.Craft.Painter;

namespace Zq.Sandbox.Actors;

public enum Cut { Tunic, Leather, Plate, Robe, Hide, Bones }

/// <summary>A suit of clothes. Cut and rank (0 plain to 2 splendid) give its shapes, the colours its picture.</summary>
public sealed record Outfit(Cut Cut, int Rank, int MainColour, int SecondColour, int TrimColour)
{
    public static readonly Vector3 Strap = Rgb(0x6A452C), Linen = Rgb(0xF0E8D6);

    public Vector3 Main => Rgb(MainColour);
    public Vector3 Second => Rgb(SecondColour);
    public Vector3 Trim => Rgb(TrimColour);

    /// <summary>The four pieces by the letters that end their meshes' names: upper body, legs, gloves, boots.</summary>
    /// <param name="skin">Null for armour, which all races share and which therefore leaves nothing bare.</param>
    public (string Letter, Patch[] Patches)[] Pieces(bool female, Vector3? skin) =>
    [
        ("u", [.. new Top(this, female, skin).Patches()]),
        ("l", [.. new Legwear(this).Legs()]),
        ("g", [.. new Gloves(this, skin).Patches()]),
        ("b", [.. new Legwear(this).Boots()]),
    ];

    /// <summary>An embroidered border along the line where the measure is 0.</summary>
    public Vector3 Border(Vector3 under, Spot s, float measure, float along, float half)
    {
        if (MathF.Abs(measure) > half + 0.5f) return under;
        var thread = Stuff.Plain(Trim, s);
        var ground = Cut == Cut.Robe ? Stuff.Plain(Second, s)
            .With(thread, Stuff.Scroll(along, measure, half * 0.8f)) : thread.Shaded(0.45f * Stuff.Scroll(along, measure, half * 0.8f));
        return under.Band(measure, half, ground.With(thread, Stuff.Inside(half - 0.14f - MathF.Abs(measure))));
    }

    /// <summary>Overlapping strips of metal, each with an edge of trim and a shadow under it.</summary>
    public Vector3 Lames(Spot s, float measure, float period)
    {
        float within = measure - MathF.Floor(measure / period) * period;
        var plate = Stuff.Metal(Main, s).Shaded(0.55f - 0.95f * MathF.Min(1, within / period * 1.4f));
        return plate.With(Trim, (Rank > 0 ? 0.9f : 0.35f) * Stuff.Inside(period - 0.28f - within))
            .Stud(Stuff.Repeat(s.Round, 2.4f), period * 0.5f - within, 0.16f, Trim);
    }
}
