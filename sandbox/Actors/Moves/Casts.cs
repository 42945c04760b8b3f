/*
 * Makes the clips of spell casting for one body from its posture at rest. Of first yields three
 * casts, which rise from rest to the shared peak posture, then four releases, which start from
 * that peak and return to rest. The peak is thus the joint between the two groups: change it and
 * both sides move together.
 */
using static Zq.Sandbox.Actors.Hand;

namespace Zq.Sandbox.Actors;

/// <summary>Spells: a gathering that rises to a peak, and the ways of letting go, which all do so a third of a second in.</summary>
public static class Casts
{
    /// <summary>The seconds at which the game holds the short, middling and long cast of each body. Others it holds half-way.</summary>
    private static readonly Dictionary<string, float[]> _peaks = new()
    {
        ["MFighter"] = [0.34f, 1.53f, 3.32f], ["FFighter"] = [0.62f, 1.44f, 3.42f],
        ["MMagic"] = [0.74f, 1.75f, 3.77f], ["FMagic"] = [0.6f],
        ["MElf"] = [0.34f, 1.48f, 0.95f], ["FElf"] = [0.24f, 1.8f, 1.61f],
        ["MDarkElf"] = [0.7f, 1.62f, 3.32f], ["FDarkElf"] = [0.24f, 0.85f, 3.13f],
        ["MOrc"] = [0.48f, 0.76f, 2.09f], ["FOrc"] = [0.78f, 2.3f, 2.94f],
        ["MShaman"] = [0.44f, 0.83f], ["FShaman"] = [0.38f, 1.03f, 0.95f],
        ["MDwarf"] = [0.78f, 1.8f, 3.8f], ["FDwarf"] = [0.78f, 1.8f, 3.8f],
        ["FTirhan"] = [0.58f, 0.85f, 3.13f],
    };

    /// <summary>
    /// Matched by place with the numbers in _peaks: short, middling, long.
    /// </summary>
    private static readonly (string Name, float Seconds)[] _lengths = [("CastShort", 0.85f), ("CastMid", 1.85f), ("CastLong", 3.85f)];

    public static IEnumerable<Move> Of(string key, Posture rest)
    {
        var gathered =
            rest.Shifted(0, -1.2f, -0.4f).Bent(10, 12).Looking(14).Hands(Aimed(4.5f, -5.5f, 6, 10, 80, 35), Loose(1, -3.5f, 6, 45)) with { Wind = 6 };
        var spread = rest.Shifted(0, -0.6f, 0).Bent(-3, -8).Hands(Aimed(12, -2.5f, 5, 40, 75), Loose(12, -2.5f, 5)) with { Wind = 14 };
        var peak = rest.Bent(-10, 14).Looking(-12).Hands(Aimed(8.5f, 7.5f, 3.5f, 10, 92, 35), Loose(5, 0.5f, 9.5f)) with { Wind = 22 };
        // An unknown key gives an empty list, so each of its casts peaks half-way.
        var peaks = _peaks.GetValueOrDefault(key, []);
        foreach (var (i, (name, seconds)) in _lengths.Index())
        {
            // FMagic lists one peak only, so its middling cast peaks at 1.85 / 2 = 0.925. A peak
            // before 0.7 seconds leaves room for one posture on the way up, a later one for two.
            float top = i < peaks.Length ? peaks[i] : seconds / 2;
            (float, Posture)[] rising = top < 0.7f ? [(top * 0.45f, gathered)] : [(top * 0.3f, gathered), (top * 0.65f, spread)];
            // The last key must come after the peak even where that lies beyond the usual length:
            // the middling cast of FOrc peaks at 2.3, so it ends at 2.35 and not at 1.85.
            yield return Move.Through(name, [(0, rest), .. rising, (top, peak), (MathF.Max(seconds, top + 0.05f), peak.Bent(-8, 16) with { Wind = 16 })]);
        }

        var back = peak.Shifted(0, -0.6f, -1.2f).Bent(-10, 32);
        var thrust = rest.Shifted(0, -1.8f, 1.8f).Bent(16, -22).Hands(Aimed(3, -1, 13, 0, 42), Loose(9, -7, -2)) with { Wind = 28 };
        var thrown = thrust.Bent(22, -34).Hands(Aimed(0, -4, 12, -15, 15), Loose(8, -7, -3));
        var raised = rest.Bent(-14).Looking(-24).Hands(Aimed(9.5f, 9.5f, 2, 40, 85), Loose(9.5f, 9.5f, 2)) with { Wind = 28 };
        // The thrust is held from 0.33 to 0.55 while only its Wind drops, from 28 to 8.
        yield return Move.Through("MagicShot", (0, peak), (0.16f, back), (0.33f, thrust), (0.55f, thrust with { Wind = 8 }), (0.95f, rest));
        // The left hand stays as it was at the peak while the right one draws back for the throw.
        yield return Move.Through("MagicThrow", (0, peak), (0.18f, back.Hands(Aimed(8, 6, -4, 10, 130, 50), peak.Left)), (0.33f, thrown),
            (0.55f, thrown with { Wind = 8 }), (0.95f, rest));
        yield return Move.Through("MagicNoTarget", (0, peak), (0.15f, gathered), (0.33f, raised), (0.55f, raised with { Wind = 10 }), (0.8f, spread),
            (1.1f, rest));
        // Lets go without a strike: the hands open to the spread posture and sink to rest.
        yield return Move.Through("CastEnd", (0, peak), (0.33f, spread), (0.8f, rest));
    }
}
