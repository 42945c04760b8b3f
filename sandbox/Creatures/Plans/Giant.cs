/*
 * Builds the complete model file of one upright creature that is not a person, together with its
 * stature. Model picks one of four body builders by Bulk, adds an animal's head and a weapon where
 * they are set, and gathers all the patches into a single part with a single atlas. It then adds
 * the clips of people, resting in a wider stance. The builders work in the coordinates of the
 * upright body, with the feet near height 0 and the right side at positive x, and tie their
 * patches by name to the joints of the skeleton of people.
 */
using System.Numerics;
using Zq.Sandbox.Actors;
using Zq.Sandbox.Data;
using static System.MathF;
using static Zq.Sandbox.Actors.Loft;
using static Zq.Sandbox.Actors.Stuff;
using static Zq.Sandbox.Creatures.Forms;
using static Zq.Sandbox.World.Craft.Noise;
using static Zq.Sandbox.World.Craft.Painter;

namespace Zq.Sandbox.Creatures;

/// <summary>
/// Chooses the builder in Giant.Model. Frog is the fallback arm there, so a new value without an
/// arm of its own is drawn as a frog.
/// </summary>
public enum Bulk { Rock, Tree, Demon, Frog }

/// <summary>What walks upright without being a person. It has the skeleton and the clips of people and is drawn for their pattern body.</summary>
public sealed record Giant(Bulk Bulk, Physique Physique, Coat Coat, Eye Eye) : IPlan
{
    /// <summary>
    /// The joints that carry the trunk, by height from the neck down. The demon and the frog share
    /// it; the tree has a grip of its own, without a neck.
    /// </summary>
    private static readonly Func<Vector3, Grip> _trunk = Grip.ByHeight((38, "Neck"), (33, "Chest"), (28.5f, "Spine"), (24, "Pelvis"));
    /// <summary>
    /// Forearm_R stands at both 27 and 24, which leaves the stretch between these heights to that
    /// one joint. The rings in Limbs are set to match these heights, so move both together.
    /// </summary>
    private static readonly Func<Vector3, Grip> _arm = Grip.ByHeight((30, "Arm_R"), (27, "Forearm_R"), (24, "Forearm_R"), (22, "Hand_R"));
    private static readonly Func<Vector3, Grip> _leg = Grip.ByHeight((15, "Thigh_R"), (11, "Shin_R"), (4.5f, "Shin_R"), (2, "Foot_R"));

    /// <summary>
    /// Null leaves the hands empty, and Model then asks for the stance of handness 0.
    /// </summary>
    public Weapon? Weapon { get; init; }
    /// <summary>The length of the crystals on a rock's shoulders.</summary>
    public float Crystals { get; init; }
    /// <summary>An animal's head instead of its own.</summary>
    public Muzzle? Head { get; init; }
    /// <summary>
    /// Read by Frog alone; the other bodies ignore it.
    /// </summary>
    public bool Hatted { get; init; }

    /// <summary>
    /// The steps build on each other: the patches must be complete before the atlas is laid out,
    /// and the part needs both the atlas and the material made from it.
    /// </summary>
    public byte[] Model(Npc npc)
    {
        var name = $"creature{npc.Id}";
        var body = Bulk switch { Bulk.Rock => Golem(), Bulk.Tree => Tree(), Bulk.Demon => Demon(), _ => Frog() };
        // Upper and lower half are both held by the joint Head, unlike in Muzzle.Draw, so this jaw
        // has no joint of its own and moves with the skull.
        var head = Head?.Upper(Coat).Concat(Head.Lower(Coat)).Select(patch => Head.Set(patch, V(0, 40.6f, 1.2f)).Held("Head"));
        // A weapon's patches are moved to the place of the hand bone and held by the same bone, so
        // that they start in the hand and follow it.
        var held = Weapon?.Patches().Select(patch => patch.Moved(Physique.Pattern.PlaceOf("Weapon_R_Bone")).Held("Weapon_R_Bone").Sharp(0.7f));
        // The builders are lazy iterators. Spreading them into an array runs them once, so that
        // the atlas and the part get the very same patch objects.
        Patch[] patches = [.. body, .. head ?? [], .. held ?? []];
        var atlas = new Atlas(patches, 512, 256);
        var file = Physique.File(name);
        file.Part(name + "_body", patches, atlas, Detail.Fine, file.Material(name, atlas.ToPng()));
        var stance = Stance.Of(Weapon?.Handness ?? 0);
        // The resting pose is changed before the repertoire is made from it, so the clips are made
        // for this lowered, bent stance with the feet apart and not for that of a person.
        var rest = stance.Resting(female: false).Shifted(0, -1.4f, 0).Bent(9).Feet(new(4.2f, 0, -1, 0, 22), new(4.2f, 0, 1, 0, 18));
        rest = rest.Hands(rest.Right.Moved(2, 0.6f, 1), rest.Left.Moved(2, 0.6f, 1));
        foreach (var motion in Repertoire.OfNpc(Physique, female: false, stance, rest)) file.Clip(motion);
        return file.ToArray();
    }

    public Stature Measure(Npc npc) => Stature.Of(Physique, Bulk == Bulk.Tree ? 16 : 9);

    /// <summary>
    /// A stack of separate stones, each held whole by a single joint, so that they shift against
    /// each other and do not bend.
    /// </summary>
    private IEnumerable<Patch> Golem()
    {
        // The second Painted takes the place of the plain coat that Stone gives. The distance is
        // negative in a disc of radius 0.65 and in a ring from 1.3 to 1.7, which makes the glowing
        // rune in the colour of the iris. Scaling y by 0.75 draws it taller than wide, and the
        // test of the normal keeps it off the back.
        yield return Stone("Chest", V(0, 33, 0), V(5, 4.8f, 4.2f), 10).Sharp(1.3f).Painted(s =>
        {
            float rune = Length(s.P.X, (s.P.Y - 33) * 0.75f);
            return s.N.Z > 0 ? Coat.Paint(s).Layer(Min(Abs(rune - 1.5f) - 0.2f, rune - 0.65f), Rgb(Eye.Iris)) : Coat.Paint(s);
        });
        yield return Stone("Spine", V(0, 27.6f, 0), V(3.4f, 2.8f, 3));
        yield return Stone("Pelvis", V(0, 23.8f, 0), V(4, 2.6f, 3.2f));
        // With an animal's head set, the stone head and its brow slab are left out, since Model
        // adds the other head at the same place. The loincloth goes with that case.
        if (Head is null)
        {
            yield return Rock(V(0, 40, 1.8f), V(3.7f, 3.4f, 3.5f), 8, 0.12f).Held("Head").Sharp(2)
                .Painted(s => Eye.Before(Coat.Paint(s), s, 1.6f, 40.2f).Seam(s.N.Z > 0.6f ? (s.P.Y - 38.3f) * 0.6f : 1, 1.2f));
            yield return Stone("Head", V(0, 42.2f, 3), V(4, 1, 2.9f));
        }
        else yield return Loincloth(Coat.Accent);
        Patch[] limbs =
        [
            Stone("Arm_R", V(5.9f, 35.2f, 0), V(2.7f, 2.5f, 2.8f), 8), Stone("Arm_R", V(5.3f, 30.8f, 0), V(1.6f, 2.8f, 1.7f)),
            Stone("Forearm_R", V(5.3f, 25.6f, 0), V(2.2f, 3.2f, 2.3f)), Stone("Hand_R", V(5.2f, 20.9f, 0.2f), V(2.2f, 2.3f, 2.4f)),
            Stone("Thigh_R", V(2.6f, 17.6f, 0), V(2, 5.8f, 2.2f)), Stone("Shin_R", V(2.6f, 7.8f, 0), V(2.4f, 5.8f, 2.5f)),
            Stone("Foot_R", V(2.6f, 1.6f, 1), V(2.4f, 1.6f, 3.3f)),
        ];
        foreach (var limb in limbs) yield return limb.Pair();
        // Crystals of zero or less ends the loop at once. Otherwise each further crystal stands
        // farther out and leans more. With Crystals 5 the last one (i = 2) starts at (6.8, 36.6,
        // -1) and runs by (2.5, 3, -1).
        for (int i = 0; i < 3 && Crystals > 0; i++)
        {
            Vector3 root = V(5.2f + 0.8f * i, 36.6f, i % 2 * 1.6f - 1), way = V(0.25f * i, 1 - 0.2f * i, i % 2 * 0.3f - 0.2f) * Crystals;
            yield return Leaf(root, root + way, 0.9f, Vector3.UnitZ, 1, widest: 0.7f).Painted(s => Gem(Rgb(Eye.Iris), s)).Held("Arm_R").Pair();
        }

        // Held and painted in one go; a caller may still paint over it, as the chest does.
        Patch Stone(string joint, Vector3 middle, Vector3 radii, int sides = 6) => Rock(middle, radii, sides).Held(joint).Painted(Coat.Paint);
    }

    private IEnumerable<Patch> Tree()
    {
        // Trunk and head are one piece. The grip ends at Chest, so the face on the upper trunk
        // turns with the chest and not with the joint Head; nose and leaves are held by Chest for
        // the same reason.
        yield return Upright(10, R(0, 46, 0, 3.6f), R(0, 39, 0, 3.7f), R(0, 33, 0, 4.2f), R(0, 27, 0, 4.2f), R(0, 22, 0, 4.6f), R(0, 19, 0)).Sharp(1.8f)
            .Held(p => Grip.Between(p.Y, (33, "Chest"), (28.5f, "Spine"), (24, "Pelvis"))).Painted(s =>
            {
                var bark = Eye.Before(Coat.Paint(s, -1, -1), s, 1.8f, 37.4f);
                // The mouth's middle line lies at 32.4 - 0.15x², so its corners hang: at x = 1.8
                // it is about 0.5 lower than in the middle.
                return s.N.Z > 0 ? bark.Layer(Length(s.P.X * 0.55f, s.P.Y - 32.4f + 0.15f * s.P.X * s.P.X) - 1, Ink) : bark;
            });
        yield return Horn(0.9f, V(0, 36.4f, 3.4f), V(0, 35.8f, 5.6f), V(0, 36.6f, 7.6f)).Painted(Bark).Held("Chest");
        foreach (var limb in Limbs(0.85f, Bark)) yield return limb;
        // Three fingers and three toes, spread by i. The middle toe reaches farthest, to z 5.4
        // against 4.4 for its neighbours.
        for (int i = -1; i <= 1; i++)
        {
            yield return Horn(0.7f, V(5, 23, 0), V(5.6f, 20, 1.5f * i), V(4.4f, 16.6f, 2.2f * i)).Painted(Bark).Held("Hand_R").Pair();
            yield return Horn(1.1f, V(2.4f, 3, 0), V(2.4f + 1.8f * i, 1, 2.6f), V(2.4f + 3 * i, 0, 5.4f - Abs(i))).Painted(Bark).Held("Foot_R").Pair();
        }
        yield return Leaves(V(0, 49.5f, -0.5f), V(6.5f, 6, 6.5f)).Held("Chest");
        yield return Leaves(V(5.4f, 45.5f, 1), V(4.4f, 4, 4.6f)).Held("Chest").Pair();
        yield return Leaves(V(0, 44, -4.6f), V(5.4f, 4.4f, 4)).Held("Chest");

        Vector3 Bark(Spot s) => Coat.Paint(s, -1, -1);

        // Faces that look up take more of the light green, and id varies it from patch to patch.
        // Min(0, N.Y) is negative on undersides, so subtracting it adds up to 0.35 of shade there.
        Patch Leaves(Vector3 middle, Vector3 radii) => Rock(middle, radii, 8, 0.4f).Painted(s =>
        {
            var (near, _, id) = Coat.Patchwork(s, 1.7f);
            return Coat.Accent.With(Rgb(0xC8E070), 0.4f * s.N.Y + 0.25f * id).Shaded(0.5f * Step(0.3f, 0.75f, near) - 0.35f * Min(0, s.N.Y));
        });
    }

    private IEnumerable<Patch> Demon()
    {
        // The body closes at 39 and this builder adds no skull, just flames held by the joint
        // Head; the head itself comes from the property Head. On the front one seam runs down the
        // middle, and below 32 cross seams 2 apart mark the belly.
        yield return Upright(10, R(0, 39, 0, 2), R(0, 36.4f, -0.2f, 3.8f, 2.8f), R(0, 33, 0.3f, 5.2f, 3.8f),
            R(0, 27.5f, 0, 3.4f, 2.8f), R(0, 23, 0, 3.8f, 3), R(0, 21, 0))
            .Held(_trunk).Painted(s => s.N.Z > 0.5f ? Hide(s).Seam(s.P.X, 0.5f).Seam(s.P.Y < 32 ? Repeat(s.P.Y - 31.2f, 2) : 1, 0.5f) : Hide(s));
        yield return Loincloth(Ink + new Vector3(0.1f));
        // Raised comes after Placed, because it measures x from the body's middle and not along
        // the wing.
        foreach (var wing in Flier.Membrane(17, Coat.Accent, Coat))
            yield return wing.Placed(V(2, 37, -3), 0.85f, V(-80, 22, 0)).Formed(Raised).Held("Chest").Pair();
        // The hide turns dark over the last stretch of a limb, from 9 to 4 units before its end,
        // which covers hands and feet.
        foreach (var limb in Limbs(1.1f, s => Hide(s).With(Plain(Coat.Dark, s), Step(9, 4, s.Left)))) yield return limb;
        yield return Horn(1.15f, V(5.4f, 35.4f, 0), V(7, 38, -0.3f), V(7, 41, -0.8f)).Tinted(Coat.Dark, Ivory).Held("Arm_R").Pair();
        yield return Horn(1.3f, V(0, 24, -2), V(0, 18, -7), V(0, 15, -13), V(0, 19, -18))
            .Painted(s => Hide(s).With(Flame(Coat.Accent, s.V), Step(0.6f, 0.8f, s.V))).Held("Pelvis");
        for (int i = 0; i < 2; i++)
            yield return Leaf(V(0.8f, 42 - 2.2f * i, -1.6f - 0.3f * i), V(1 + 0.8f * i, 50 - 3 * i, -5 - i), 1.8f, Vector3.UnitX, 0.7f, V(0, -1, -1), 0.35f)
                .Painted(s => Flame(Coat.Accent, 1 - s.V)).Held("Head").Pair();

        // Leaves the wing's root at x = 2 where it is and lifts the rest in proportion: a point at
        // x = 12 rises by 6.
        static Vector3 Raised(Vector3 p) => p + V(0, 0.6f * (p.X - 2), 0);

        Vector3 Hide(Spot s) => Coat.Paint(s, -1, s.N.Y - 0.9f);
    }

    private IEnumerable<Patch> Frog()
    {
        yield return Upright(10, R(0, 39, 0, 3), R(0, 35, 0, 4.6f, 3.6f), R(0, 30, 0.5f, 4.6f, 4.2f), R(0, 25, 0.5f, 4.4f, 4), R(0, 21, 0))
            .Held(_trunk).Painted(s => Coat.Paint(s, s.N.Z - 0.6f, -s.N.Z - 0.7f));
        yield return Loincloth(Coat.Accent);
        yield return Upright(12, R(0, 43.6f, 0.6f), R(0, 42.6f, 0.8f, 3.4f, 3.2f), R(0, 39.6f, 1.4f, 5.2f, 4.8f),
            R(0, 37.2f, 1, 4.2f, 3.8f), R(0, 36.2f, 0.6f))
            .Held("Head").Sharp(1.8f).Painted(s =>
            {
                // Height above the line between the lips, which curves up to the sides: 39.2 in
                // the middle, 39.68 at x = 4. Negated, it also tells the coat where the pale
                // throat begins, so that the colours meet at the mouth.
                float lips = s.P.Y - 39.2f - 0.03f * s.P.X * s.P.X;
                var skin = (Coat with { Marking = Marking.None }).Paint(s, -lips, s.N.Y - 0.9f);
                return s.N.Z > 0.15f ? skin.With(Ink, Max(Inside(Abs(lips) - 0.12f), Inside(Length(Abs(s.P.X) - 0.8f, s.P.Y - 41) - 0.18f))) : skin;
            });
        yield return Ball(V(2.7f, 43.2f, 2.4f), new(1.9f), 8).Painted(s => Eye.Before(Plain(Coat.Main, s), s, 2.9f, 43.3f)).Held("Head").Sharp(2.4f).Pair();
        yield return Hoop(3.7f, 1.1f, 0.7f).Tinted(Coat.Accent).Placed(V(0, 36.2f, 0.3f)).Held("Chest");
        foreach (var limb in Limbs(0.9f, s => Coat.Paint(s, -1, -1))) yield return limb;
        for (int i = -1; i <= 1; i++)
            yield return Leaf(V(2.4f, 0.7f, 1), V(2.6f + 2.2f * i, 0.4f, 6.6f - Abs(i)), 1.1f, Vector3.UnitY, 0.5f, widest: 0.8f)
                .Tinted(Coat.Main, Coat.Pale).Held("Foot_R").Pair();
        // The pairs are heights and radii. The profile runs from the tip at 4.4 out to a brim of
        // radius 7 and back to the axis underneath, which closes the hat from below.
        if (Hatted)
            yield return Turned(12, (4.4f, 0), (1.8f, 0.5f), (0.9f, 3.5f), (-0.3f, 7), (0.2f, 0))
                .Painted(s => Plain(Rgb(0x58A850), s).Seam(Repeat(s.Round, 3.6f) * 0.5f, -0.5f))
                .Placed(V(0, 44.8f, -0.4f), 1, V(-20, 0, 0)).Held("Head");
    }

    /// <summary>
    /// Hangs from the pelvis and gives way to the legs. At height 24 and above the pelvis has it
    /// all; at 18 the thighs have 0.7, shared between left and right over x from -2 to 2. At height
    /// 21 and x = 2 this gives 0.35 to Thigh_R and the rest to Pelvis.
    /// </summary>
    private static Patch Loincloth(Vector3 colour) =>
        Upright(10, R(0, 26.2f, 0.3f, 4.2f, 3.8f), R(0, 23.5f, 0.3f, 5, 4.4f), R(0, 18.5f, 0.3f, 5.4f, 4.6f)).Line()
        .Painted(s => Cloth(colour, s).Band(s.Down - 0.8f, 0.8f, Metal(Gold, s)).Band(s.Left, 0.6f, Gold))
        .Held(p => Grip.Mix("Pelvis", Grip.Mix("Thigh_L", "Thigh_R", Step(-2, 2, p.X)), 0.7f * Step(24, 18, p.Y)));

    /// <summary>
    /// One arm and one leg, already paired, so callers must not pair them again. Girth scales the
    /// radii but neither the heights, which have to fit _arm and _leg, nor the ring at the top of
    /// the thigh, which stays 2 wide inside the trunk.
    /// </summary>
    private static Patch[] Limbs(float girth, Func<Spot, Vector3> paint) =>
    [
        Upright(6, R(4.4f, 36.9f, 0), R(5.1f, 34.6f, 0, 2.1f * girth), R(5, 28.6f, 0, 1.3f * girth), R(5, 26.4f, 0, 1.7f * girth), R(5, 23, 0, 1.1f * girth),
            R(5, 20.8f, 0, 1.7f * girth), R(5, 19, 0)).Held(_arm).Painted(paint).Pair(),
        Upright(6, R(2.2f, 24, 0, 2), R(2.4f, 19, 0.2f, 2.4f * girth), R(2.3f, 12.8f, 0, 1.6f * girth),
            R(2.3f, 9, -0.2f, 1.9f * girth), R(2.3f, 3.2f, 0, 1.3f * girth),
            R(2.3f, 0.1f, 1, 2 * girth, 3 * girth), R(2.3f, 0, 1)).Held(_leg).Painted(paint).Pair(),
    ];
}
