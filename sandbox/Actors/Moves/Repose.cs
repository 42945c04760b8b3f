/*
 * Builds the clips in which the legs do not simply carry the body: blows and death, sitting on the
 * ground or a chair, and swimming. Harm and Seated string key poses together and share a pose
 * between neighbouring clips, so that one can follow another without a jump. Swimming computes its
 * postures from waves instead and needs the stride of the body that will perform them.
 */
using static Zq.Sandbox.Actors.Hand;
using static Zq.Sandbox.Actors.Move;

namespace Zq.Sandbox.Actors;

/// <summary>Off one's feet: struck, dead, seated, in the water.</summary>
public static class Repose
{
    public static IEnumerable<Move> Harm(Posture rest)
    {
        var struck = rest.Shifted(0, -0.8f, -1.4f).Bent(-14, 10).Looking(-20, 8).Hands(rest.Right.Moved(1.5f, 2, 2), rest.Left.Moved(1.5f, 2, 2));
        var sagging = rest.Shifted(0, -6, -3).Bent(22, -8).Looking(28).Hands(Aimed(8, -10, 3, 40, 0), Loose(3, -7, 5));
        // Shifted adds to sagging, so the hips are now 14.5 below and 8 behind those of rest. A
        // tilt below 0 falls backwards and leaves the feet out.
        var falling = sagging.Shifted(0, -8.5f, -5).Bent(18).Looking(20).Hands(Aimed(10, -4, 7, 70, 0), Loose(10, -4, 7)) with { Tilt = -48 };
        // A drop of 24 is the whole height of the pattern's pelvis; Puppet then holds the pelvis
        // just above the ground.
        var lying = new Posture { Hips = new(0, -24, -10), Tilt = -90 }.Bent(2).Looking(10, 32)
            .Feet(new(4.4f, 0, 14.6f, -68, 30), new(3, 0, 11, -40, 15))
            .Hands(Aimed(14, -4.5f, 0, 86, -55, 75), Loose(11, -9, -0.6f, 60));
        yield return Through("Damage", (0, rest), (0.09f, struck), (0.2f, struck.Bent(6, 4).Looking(8)), (0.45f, rest));
        yield return Through("Death", (0, rest), (0.14f, struck), (0.52f, sagging), (0.8f, falling), (0.98f, lying), (1.1f, lying.Bent(9).Looking(24, 15)),
            (1.4f, lying));
        // Death ends in this same pose, and as nothing moves, one key a second is enough.
        yield return new("DeathWait", 1, _ => lying, 1);
    }

    public static IEnumerable<Move> Seated(Posture rest)
    {
        var ground = new Posture { Hips = new(0, -20.6f, -4) }.Bent(12).Looking(3).Feet(new(3, 0, 11.5f, -10, 22), new(2.6f, 0, 9.5f, 0, 16))
            .Hands(Aimed(6, -4.2f, 9, 25, 5, 40), Loose(4.5f, -3.6f, 9, 40));
        var chair = (rest with { Hips = new(0, -10, -8) }).Bent(3).Hands(Aimed(5, -8.6f, 6.5f, 15, 5), Loose(4, -8.6f, 6.5f));
        // Sitting down and standing up both pass through this pose, with the chest bowed forwards
        // while the hips are behind the feet.
        var bowing = (chair with { Hips = new(0, -6, -5) }).Bent(32).Looking(14);
        yield return Idle("SitWait", 4, ground, 0.3f);
        yield return Through("ChairSit", (0, rest), (0.45f, bowing), (0.9f, chair));
        yield return Idle("ChairWait", 4, chair, 0.3f);
        yield return Through("ChairStand", (0, chair), (0.4f, bowing), (0.9f, rest));
    }

    /// <summary>All swim equally deep, so short legs are lifted: a dwarf's head would be under water.</summary>
    public static IEnumerable<Move> Swimming(float stride)
    {
        const float Hips = 24;
        // Puppet scales heights by the stride, so the lift is worked out before scaling: a stride
        // of 0.8 gives 30 - 24 = 6, and (24 + 6) * 0.8 is 24 again. Strides of 1 or more give 0.
        var up = MathF.Max(0, Hips / stride - Hips);
        // Waves run through whole turns, so the clip loops without a seam. The quarter turn
        // between a hand's x and y makes it circle, while the feet kick in opposition, twice a
        // stroke.
        yield return new("Swim", 1.2f, t => new Posture { Hips = new(0, up + 0.6f * Wave(t), -2), Tilt = 72 }.Bent(-8).Looking(-52)
            .Hands(Loose(7 + 5.5f * Wave(t), 4 + 6.5f * Wave(t + 0.25f), 4.5f, 60))
            .Feet(new(2.6f, up + 15 + 3 * Wave(2 * t), -22, 125), new(2.6f, up + 15 - 3 * Wave(2 * t), -22, 125)));
        yield return new("SwimWait", 1.8f, t => new Posture { Hips = new(0, up + 0.7f * Wave(2 * t), 0), Tilt = 12 }.Looking(-12)
            .Hands(Loose(10.5f + 2.5f * Wave(2 * t), -4.5f, 5 + 2.5f * Wave(2 * t + 0.25f), 55))
            .Feet(new(3, up + 3.5f + 2 * Wave(t), -3 + 3.5f * Wave(t + 0.25f), 45), new(3, up + 3.5f - 2 * Wave(t), -3 - 3.5f * Wave(t + 0.25f), 45)), 15);
    }
}
