/*
 * Builds the "Social_" clips out of the one resting posture that the caller passes in. Of first
 * shapes some shared poses from it, then strings variants of them into timed keys, either directly
 * with Through or by way of Swaying and Dance, which put the prefix before the name themselves.
 * Bent, Looking, Hands and Feet replace what was set before, while Shifted adds to the hips, so a
 * chain of calls has to be read with that in mind. Each clip starts and ends in the resting
 * posture, so it joins on to a standing figure.
 */
using static Zq.Sandbox.Actors.Hand;
using static Zq.Sandbox.Actors.Move;

namespace Zq.Sandbox.Actors;

/// <summary>What people say with their bodies.</summary>
public static class Gestures
{
    private static readonly Hand _down = Stance.Hanging, _onHip = Loose(5.2f, -8, 1.2f, 75), _clasped = Loose(0.9f, -3.5f, 6.5f, 55),
        _atFace = Loose(1.6f, 1.8f, 5.2f, 10);

    /// <summary>
    /// Repertoire picks "Social_nod" and "Social_bow" out of this sequence by name for its NPCs;
    /// under another name they would drop out there without an error.
    /// </summary>
    public static IEnumerable<Move> Of(Posture rest)
    {
        var waving = rest.Bent(-2, 0, 4).Looking(0, 0, -6);
        var cheering = rest.Bent(-10, -10).Looking(-18).Hands(Aimed(6.5f, 11.3f, 2, 0, 95), _onHip);
        var crouching = rest.Shifted(0, -3, 0).Bent(14).Hands(Loose(5, -4, 5));
        var clenched = crouching with { Right = Aimed(6, -3, 6, 0, 85) };
        var pointing = rest.Shifted(0, -1.5f, 1.2f).Bent(10, -28).Hands(Aimed(3.5f, 2.5f, 14, 0, 25), Loose(8, -8, -2));
        var saluting = rest.Hands(_clasped);
        // The hips go 2 back against the weight of the bowed trunk. Hands are placed from between
        // the shoulders but do not turn with the chest, so the -2.5 still counts straight down.
        var bowing = saluting.Shifted(0, 0, -2).Bent(48).Looking(55).Hands(_clasped.Moved(0, -2.5f, 0));
        var shrugging = rest.Hands(Loose(10.5f, -4.5f, 4.5f, -10));
        var laughing = rest.Hands(Loose(2.5f, -7.5f, 4.4f, 55), _onHip);
        var weeping = rest.Shifted(0, -0.8f, 0).Looking(32).Hands(_atFace.Moved(0, -0.8f, 1.2f));
        var coy = rest.Hands(Loose(1, -10, 4)).Feet(rest.RightFoot, rest.LeftFoot with { Pitch = 25 });
        var high = rest.Bent(-4, -20).Looking(-10).Hands(Loose(2.5f, 8, 10), _down);

        // Both poses share one chest and look, so only the right hand travels, between 12 and 7.5
        // outwards. Three times at 0.2 s puts the swings at 0.4, 0.6 and so on to 1.4, and rest at
        // 1.85.
        yield return Swaying("nod", rest, 3, 0.2f, waving.Hands(Loose(12, 5.5f, 3, 10), _down), waving.Hands(Loose(7.5f, 7, 3.5f, 30), _down));
        // Aloft(4) lifts the hips by 4 but the feet by 5.2 and 6.4, which bends the knees. The
        // landing starts again from cheering, whose feet never left the ground, and gives way by
        // 1.5.
        yield return Through("Social_victory", (0, rest), (0.3f, clenched), (0.55f, cheering.Aloft(4)), (0.8f, cheering.Shifted(0, -1.5f, 0)), (1, cheering),
            (1.5f, cheering), (1.85f, clenched.Shifted(0, 2.5f, 0).Bent(2)), (2.2f, rest));
        yield return Through("Social_Atk", (0, rest), (0.25f, clenched), (0.5f, cheering.Bent(-8, 25)), (0.8f, pointing), (1.4f, pointing), (1.9f, rest));
        yield return Swaying("no", rest, 3, 0.2f, rest.Looking(4, 28).Hands(Loose(8, -2, 7), _down), rest.Looking(4, -28).Hands(Loose(2, -2, 8), _down));
        yield return Swaying("yes", rest, 2, 0.24f, rest.Looking(-6).Hands(_down, _onHip), rest.Bent(6).Looking(26).Hands(_down, _onHip));
        yield return Through("Social_bow", (0, rest), (0.4f, saluting), (0.95f, bowing), (1.4f, bowing), (1.95f, saluting), (2.3f, rest));
        yield return Swaying("unaware", rest, 1, 0.7f, shrugging.Bent(-4, 0, 4).Looking(0, 10, 14), shrugging.Bent(-4, 0, -4).Looking(0, -10, -14));
        // A pitch below 0 rolls the foot over its heel, so the left toes go up at 0.4 s and down
        // at 0.68, four times over.
        yield return Swaying("waiting_a", rest, 4, 0.28f, (rest with { LeftFoot = rest.LeftFoot with { Pitch = -26 } }).Looking(-4, 22).Hands(_onHip),
            rest.Looking(0, 16).Hands(_onHip));
        yield return Swaying("laugh", rest, 5, 0.14f, laughing.Bent(-14).Looking(-26), laughing.Shifted(0, -0.7f, 0).Bent(-6).Looking(-14));
        // X counts outwards for either hand, so 0.9 on both sides brings the palms together. Clips
        // longer than 1.5 s get 15 keys a second, which leaves about two for each swing of 0.15 s.
        yield return Swaying("clap", rest, 5, 0.15f, rest.Hands(Loose(4.6f, -2.5f, 7, 35)), rest.Looking(4).Hands(Loose(0.9f, -2.2f, 7.6f, 35)));
        yield return Dance("dance", rest, partnered: false);
        yield return Swaying("sad", rest, 4, 0.25f, weeping.Bent(16, 4), weeping.Bent(21, -4));
        yield return Swaying("Charming", rest, 1, 0.8f, rest.Shifted(1.2f, 0, 0).Bent(4, 14, 8).Looking(4, 0, -12).Hands(_atFace, _onHip),
            rest.Bent(12, -12, 6).Looking(-4, 0, -10).Hands(Loose(6, 0.5f, 12), _onHip));
        yield return Swaying("Shy", rest, 2, 0.45f, coy.Bent(6, 16).Looking(22, 22, 8), coy.Bent(6, -16).Looking(22, -8, -8));
        yield return Through("Social_Couple_Bow", (0, rest), (0.5f, saluting), (1.2f, bowing.Shifted(0, -2, 0)), (2, bowing.Shifted(0, -2, 0)),
            (2.6f, saluting), (3, rest));
        yield return Through("Social_Couple_Hifive", (0, rest), (0.45f, crouching.Bent(10, 25)), (0.75f, high.Aloft(3.5f)), (1, high.Shifted(0, -1.5f, 0)),
            (1.7f, rest));
        yield return Dance("Couple_Dance", rest, partnered: true);
    }

    /// <summary>To and fro between two poses, so many times and so many seconds each way.</summary>
    private static Move Swaying(string name, Posture rest, int times, float seconds, Posture to, Posture fro) =>
        Through("Social_" + name, [(0, rest), .. Enumerable.Range(0, times * 2).Select(i => (0.4f + i * seconds, i % 2 == 0 ? to : fro)),
            (0.85f + (times * 2 - 1) * seconds, rest)]);

    /// <summary>Steps from side to side, a twirl and a flourish.</summary>
    private static Move Dance(string name, Posture rest, bool partnered)
    {
        Hand up = partnered ? Loose(9, 2, 7) : Loose(7, 9.5f, 2, 50), wide = partnered ? Loose(3, -3, 9, 60) : Loose(15, -2, 2);
        var low = rest.Shifted(0, -2.2f, 0).Bent(6).Hands(_clasped);
        // The hips move over the right foot, which frees the left one to be lifted by 4.
        var right = rest.Shifted(1.8f, -0.5f, 0).Bent(-4, 18, 10).Looking(-5, 20, 8).Hands(up, wide) with { LeftFoot = new(1, 4, 3, 40), Wind = 12 };
        var left = rest.Shifted(-2.2f, -0.5f, 0).Bent(-4, -18, -10).Looking(-5, -20, -8).Hands(wide, up) with { RightFoot = new(1, 4, 3, 40), Wind = 12 };
        var twirling = rest.Aloft(1.5f).Hands(Loose(15, 1, 1)) with { Wind = 35 };
        Posture[] steps = [rest, low, right, low, left, low, right, low, left, low, twirling with { Spin = 120 }, twirling with { Spin = 290 }];
        // The last four poses stay at a spin of 360, because going back to 0 would unwind the
        // twirl. Sixteen poses 0.3 s apart end at 4.5 s.
        return Through("Social_" + name, [.. steps.Concat(new[] { low, right, right, rest }.Select(p => p with { Spin = 360 }))
            .Select((p, i) => (i * 0.3f, p))]);
    }
}
