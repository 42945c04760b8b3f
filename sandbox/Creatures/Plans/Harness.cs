/*
 * Makes the gear of tame animals as patches fitted to the animal's own trunk. Collar stands alone
 * and needs no more than a neck radius. On reads points from the trunk's surface, lays a blanket
 * over it, and then adds either a saddle with a rider's chaps or a pair of baskets with a roll of
 * cloth.
 */
using System.Numerics;
using Zq.Sandbox.Actors;
using static System.MathF;
using static Zq.Sandbox.Actors.Loft;
using static Zq.Sandbox.Actors.Stuff;
using static Zq.Sandbox.Creatures.Forms;
using static Zq.Sandbox.World.Craft.Painter;

namespace Zq.Sandbox.Creatures;

/// <summary>
/// The flags combine, but in Harness.On a saddle wins over packs, and Collar has no effect there.
/// </summary>
[Flags]
public enum Tack { None = 0, Collar = 1, Saddle = 2, Packs = 4 }

/// <summary>What tame animals wear, in their accent colour.</summary>
public static class Harness
{
    private static readonly Vector3 _leather = Rgb(0x8A5834), _wicker = Rgb(0xD0A860), _chaps = Rgb(0x585060), _boot = Rgb(0x684028);

    /// <summary>Round an upright neck, with a bell in front.</summary>
    public static Patch[] Collar(float radius, Coat coat) =>
    [
        Hoop(radius + 0.1f, 1.3f, 0.6f).Tinted(coat.Accent),
        Ball(V(0, -0.6f, radius + 1.3f), new(1.4f)).Painted(s => Metal(Gold, s)),
    ];

    /// <summary>
    /// The trunk must be lofted lengthwise with its top at u 0.5 and a flank at 0.25, because
    /// saddle, chaps, packs and blanket all take their places from those points.
    /// </summary>
    public static IEnumerable<Patch> On(Patch trunk, Tack tack, Coat coat)
    {
        if ((tack & (Tack.Saddle | Tack.Packs)) == 0) yield break;
        Vector3 top = trunk.At(0.5f, 3.1f), flank = trunk.At(0.25f, 3.1f);
        // Under a saddle the hem lies 18 below the top of the back, which is 4.5 lower than the
        // heels of the chaps.
        yield return Blanket(trunk, coat, tack.HasFlag(Tack.Saddle) ? top.Y - 18 : flank.Y - 2);
        if (tack.HasFlag(Tack.Saddle))
        {
            yield return Lying(8, R(0, 4.6f, -7.4f), R(0, 2.2f, -6, 4.4f, 2.6f), R(0, -0.4f, -2.5f, 5.4f, 2.2f),
                R(0, -0.4f, 2.5f, 5, 2.2f), R(0, 1.6f, 5.4f, 3, 2.4f), R(0, 4, 6.6f))
                .Painted(s => Leather(_leather, s).Band(Abs(s.P.Z) - 5.4f, 0.4f, Gold)).Placed(top with { Z = 0 });
            // A rider keeps his standing clips, so his own legs are inside the mount; these chaps stand in for them.
            Vector3 knee = V(flank.X + 0.6f, top.Y - 3.4f, 5.4f), heel = V(flank.X + 2, top.Y - 13.5f, 2);
            yield return Hose(6, R(2, top.Y + 2.6f, -1, 2.2f), At(Vector3.Lerp(V(4, top.Y + 3, 0), knee, 0.5f), 2.2f), At(knee, 1.9f), At(heel, 1.3f))
                .Painted(s => Leather(s.Left < 8 ? _boot : _chaps, s).Band(s.Left - 8, 0.6f, Gold)).Pair();
            yield return Ball(heel + V(0, -0.6f, 1), V(1.5f, 1.3f, 2.8f)).Painted(s => Leather(_boot, s).Band(s.P.Z - heel.Z - 2, 0.35f, Gold)).Pair();
            // Ends here so that no packs are added where the rider's legs are.
            yield break;
        }
        // Wickerwork: the upright seams are 2 apart and shift by 1, half their spacing, with each
        // row. At Down 0.2 the shift is 0, at 0.7 it is 1.
        yield return Turned(8, (3.6f, 0), (3.4f, 3.3f), (0, 3.3f), (-3.6f, 2.5f), (-3.8f, 0))
            .Painted(s => Plain(_wicker, s).Seam(Repeat(s.Down, 1), 0.5f).Seam(Repeat(s.Round + Floor(s.Down + 0.5f), 2), 0.4f)
                .Band(s.P.Y - 2.8f, 0.5f, _leather))
            .Placed(flank + V(2.8f, 1, 0)).Pair();
        yield return Hose(8, R(-6, 0, 0), R(-5.6f, 0, 0, 2.3f), R(5.6f, 0, 0, 2.3f), R(6, 0, 0))
            .Painted(s => Cloth(Rgb(0x6890A8), s).Band(Abs(s.P.X) - 3, 0.45f, _leather)).Placed(top + V(0, 2.4f, 0));
    }

    /// <summary>Lies on the back and hangs straight down from the flanks; under a saddle so far that it hides the rider's legs.</summary>
    private static Patch Blanket(Patch trunk, Coat coat, float hem) => new Patch((u, row) =>
    {
        // The inner 0.6 of the width wraps the back from flank to flank; the rest stays at the
        // flank and drops to the hem. At u = 0.9, across is 0.8 and round is 1, so the point hangs
        // halfway down.
        float across = 2 * u - 1, round = Math.Clamp(across / 0.6f, -1, 1), along = 2.25f + row * 0.5f;
        Vector3 p = trunk.At(0.5f + round / 4, along), middle = trunk.At(0.25f, along) with { X = 0 };
        // Pushes the cloth 0.55 outwards from the trunk's middle, so that the hide does not show
        // through.
        p += Vector3.Normalize(p - middle) * 0.55f;
        return p with { Y = float.Lerp(p.Y, hem + Abs(row - 1.5f), Max(0, Abs(across) - 0.6f) / 0.4f) };
    }, 10, 3).Line().Painted(s =>
    {
        // Edge is the distance to the nearest border, for the gold trim. Badge is a distance
        // summed over both directions, so its band forms a diamond, one on each side at 0.62 of
        // the half width.
        float edge = Min(Min(s.Down, s.Left), (1 - Abs(s.U)) * s.Girth / 2), badge = Abs(s.Down - s.Left) / 2 + Abs(Abs(s.U) - 0.62f) * s.Girth / 2;
        return Cloth(coat.Accent, s, 0.4f).Band(edge, 0.9f, Gold).With(Gold, Scroll(s.Down + s.Round, edge - 2, 0.8f) * 0.8f).Band(badge - 2.2f, 0.35f, Gold);
    }).Sharp(1.2f);
}
