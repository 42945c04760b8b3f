/*
 * Builds the patches that Bodies puts into the face piece: skull and neck for each face, then
 * nose, ears and what the race adds. Shapes depend on race and sex, while colours come from the
 * Face passed in, whose Paint covers the skull. Ears, tusks and wings are modelled on the +X side
 * and doubled by Pair. Being in the face piece, the wings share its texture and its level of
 * detail, though they move with the chest.
 */
using System.Numerics;
using static System.MathF;
using static Zq.Sandbox.Actors.Loft;
using static Zq.Sandbox.World.Craft.Noise;
using static Zq.Sandbox.World.Craft.Painter;

namespace Zq.Sandbox.Actors;

/// <summary>Head and neck, and whatever else of a race no clothes replace: ears, tusks, wings.</summary>
public static class Head
{
    public static IEnumerable<Patch> Of(Face face)
    {
        yield return Skull(face);
        // The top ring lies inside the skull, which hides the joint. The grip passes from head to
        // neck to chest by height, so the neck bends without a gap.
        yield return Upright(8, R(0, 39.8f, -0.5f, 1.35f, 1.4f), R(0, 37.6f, -0.35f, 1.25f, 1.3f), R(0, 36, -0.35f, 1.45f, 1.45f))
            .Held(Grip.ByHeight((39.4f, "Head"), (37.6f, "Neck"), (36.2f, "Chest"))).Sharp(0.3f)
            .Painted(s => Stuff.Plain(face.Skin, s).With(face.Shadow, 0.8f * Step(37.2f, 38.6f, s.P.Y)));
        // These two marks have no features in relief, so the head ends with skull and neck.
        if (face.Mark is Mark.Skull or Mark.Blank) yield break;
        yield return Nose(face);
        yield return Ear(face);
        if (face.Race == Race.Orc) yield return Tusk(face.Female ? 0.55f : 1);
        if (face.Race == Race.Tirhan)
            foreach (var feather in Wing()) yield return feather;
    }

    private static Patch Skull(Face face)
    {
        // Widens the lower rings: 0.6 for a male orc, -0.08 for a female elf. It must stay above
        // -0.3, or the chin ring's width, 0.3 + jaw, turns negative.
        float jaw = (face.Female ? 0 : 0.2f) + face.Race switch { Race.Orc => 0.4f, Race.Dwarf => 0.25f, Race.Human => 0.05f, _ => -0.08f };
        // The sine added to u below leaves the seam in place and squeezes the front, at u 0.5. Its
        // factor must stay under 1 / Tau, about 0.159, or the sides would fold over each other.
        // The forming step then moves the cheeks forward by up to 0.3 but leaves the midline
        // alone.
        var skull = Upright(16,
            R(0, 46, -0.2f), R(0, 45.1f, -0.2f, 2.2f, 2.45f), R(0, 43.4f, -0.1f, 3.05f, 3.3f),
            R(0, 42.2f, -0.05f, 3.05f, 3.25f), R(0, 41.1f, 0, 2.98f, 3.1f), R(0, 40.1f, 0.25f, 2.62f + jaw * 0.4f, 2.85f),
            R(0, 39.2f, 0.6f, 1.98f + jaw, 2.35f + jaw * 0.3f), R(0, 38.5f - jaw * 0.2f, 1.25f, 1.15f + jaw * 1.3f, 1.5f + jaw * 0.5f),
                R(0, 38.15f - jaw * 0.4f, 1.9f, 0.3f + jaw, 0.5f + jaw * 0.5f),
            R(0, 38.2f - jaw * 0.4f, 1.8f));
        // Sides and texels crowd towards the front, and the face is flatter than an egg.
        return (skull with { At = (u, row) => skull.At(u + 0.085f * Sin(u * Tau), row) })
            .Formed(p => p with { Z = p.Z + 0.3f * Step(0.3f, 2, p.Z) * Step(0, 1.9f, Abs(p.X)) * Step(44.6f, 43, p.Y) * Step(38.4f, 40.4f, p.Y) })
            .Held("Head").Painted(face.Paint);
    }

    private static Patch Nose(Face face)
    {
        float wide = (face.Female ? 0.3f : 0.42f) * face.Race switch { Race.Orc => 1.6f, Race.Dwarf when !face.Female => 1.75f, _ => 1 };
        float tall = (face.Female ? 0.36f : 0.52f) * (face.Race == Race.Dwarf && !face.Female ? 1.6f : 1);
        // Painted with the bare complexion, since the full paint would put parts of eyes, mouth or
        // marks on it. Surfaces that face down are shaded.
        return Upright(6,
            R(0, 41.9f, 3, wide * 0.5f, 0.1f), R(0, 40.85f, 3, wide * 0.85f, tall * 0.8f),
            R(0, 40.45f, 3, wide * 1.2f, tall * 1.2f), R(0, 40.1f, 2.95f, wide * 0.7f, 0.12f))
            .Held("Head").Painted(s => face.Complexion(s).With(face.Shadow, 0.75f * Step(0.05f, -0.7f, s.N.Y)) * (1 + 0.05f * Step(0.6f, 1, s.N.Z)));
    }

    private static Patch Ear(Face face)
    {
        Vector3 root = new(2.7f, 40.9f, -0.1f), tip = face.Race switch
        {
            Race.Elf => new(6, 43.4f, -1.7f),
            Race.DarkElf => new(6.7f, 42.2f, -1.6f),
            Race.Orc => new(5, 42.9f, -1.2f),
            Race.Tirhan => new(4.4f, 43.8f, -2),
            _ => new(3.65f, 42, -0.6f),
        };
        // A round ear stays broad up to 0.85 of its length and ends bluntly; the others narrow
        // from 0.65 to a point.
        bool round = face.Race is Race.Human or Race.Dwarf;
        var ear = Tube(Vector3.Normalize(new(0.5f, 0, 1)), 4,
            new(root, 0.55f, 0.3f), new(Vector3.Lerp(root, tip, 0.35f), 0.78f, 0.3f),
            new(Vector3.Lerp(root, tip, round ? 0.85f : 0.65f), 0.52f, 0.22f), new(tip, 0, 0));
        return ear.Held("Head").Pair().Sharp(0.6f).Painted(s => (face.Skin * 0.97f).With(face.Shadow, 0.9f * Stuff.Blot(s.U, s.V - 0.45f, 0.4f, 0.45f)));
    }

    /// <summary>
    /// The size scales both thickness and rise, while the root stays by the mouth: the tip reaches
    /// 40.55 for a man and 40.03 for a woman.
    /// </summary>
    private static Patch Tusk(float size) =>
        Spike(new(0.95f, 39.25f, 2.8f), new(1.1f, 39.3f + 0.45f * size, 3.3f), new(1.25f, 39.4f + 1.15f * size, 3.4f), 0.32f * size, 0.32f * size)
            .Held("Head").Pair().Sharp(0.5f).Painted(s => Rgb(0xFFF6DC) * (0.8f + 0.2f * s.V));

    /// <summary>Folded on the back: an arm with feathers that hang from it.</summary>
    private static IEnumerable<Patch> Wing()
    {
        Vector3 root = new(1.2f, 33, -2.6f), wrist = new(6.2f, 39.5f, -5.6f);
        yield return Feather(Tube(Vector3.UnitZ, 4, new(root, 0.9f, 0.6f), R(3.6f, 37, -4.8f, 1.3f, 0.6f), new(wrist, 1.1f, 0.5f), R(7.6f, 40.6f, -5.8f)));
        // Feathers start from 0.3 to 1.02 along the line from root to wrist, so the last begins
        // just beyond it; Lerp does not clamp.
        for (int i = 0; i < 5; i++)
        {
            var from = Vector3.Lerp(root, wrist, 0.3f + i * 0.18f) - Vector3.UnitZ * 0.3f;
            // The sine makes the middle ones longest: they drop 9, then 13.8 at the third and 11.6
            // at the last, while fanning outwards.
            var way = new Vector3(-0.2f + i * 1.55f, -9 - 5 * Sin(i * 0.65f), -1.6f);
            yield return Feather(Spike(from, from + way * 0.55f + Vector3.UnitX * 0.6f, from + way, 0.8f, 0.22f, 1.6f));
        }

        // The wing follows the chest as a whole, so turning the head does not move it. Feathers go
        // from dark to violet towards the tip.
        static Patch Feather(Patch shape) => shape.Held("Chest").Pair().Sharp(0.22f).Painted(s =>
            Rgb(0x34304A).With(Rgb(0x9088C0), Step(0.45f, 1, s.V))
                .Shaded(0.5f * Stuff.Grain(s, 0.5f, 1.5f, 9) + 0.5f * Step(0.15f, 0, Abs(Stuff.Repeat(s.U, 1))) - 0.3f));
    }
}
