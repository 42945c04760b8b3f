/*
 * Describes the ways of carrying and using a weapon, and turns them into clips. Each stance is a
 * set of data: hands at ease and running, a guard, and three blows of three poses, written with At
 * or, where both hands hold one weapon, Held. Attack makes a plain blow of them and Feats the
 * skill clips, both sending cuts through Swing, and both ending in the guard except for the
 * drawn-out gathering. Repertoire takes the stances from All, while Of finds one by its grip. The
 * static fields depend on their order in the text, as All is built from the hands and the braced
 * posture above it.
 */
using System.Numerics;
using static Zq.Sandbox.Actors.Hand;

namespace Zq.Sandbox.Actors;

/// <summary>An attack by its three key poses.</summary>
public readonly record struct Blow(Posture WindUp, Posture Strike, Posture After);

/// <summary>How a kind of weapon is carried at ease and on the way, held on guard, and used.</summary>
/// <param name="Grips">The kinds of grip that the index of weapons gives for it.</param>
public sealed record Stance(string Name, int[] Grips, (Hand Right, Hand Left) AtEase, (Hand Right, Hand Left) Running, Posture Guard, Blow[] Blows)
{
    public static readonly Hand Hanging = Loose(7, -11.3f, 0.9f), Shielding = Loose(4.6f, -6.4f, 6.2f, 35), Bearing = Loose(6.6f, -7.6f, 4.6f);

    /// <summary>
    /// A pitch below 0 points the blade downwards, as in _lowered; the yaw of 28 also turns it
    /// outwards, away from the leg.
    /// </summary>
    private static readonly Hand _pumping = Loose(6.4f, -7.6f, 1.6f), _lowered = Aimed(7.4f, -11, 1.2f, 28, -24), _trailing = Aimed(7.6f, -8.4f, 1.5f, 22, 25);
    /// <summary>
    /// A pitch of 142 is past the vertical, so the weapon leans back over the shoulder.
    /// </summary>
    private static readonly Hand _shouldered = Aimed(6.4f, -4.6f, 5, -18, 142), _fist = Loose(3, -1.6f, 5.6f, 10), _drawnBack = Loose(7.5f, -6.5f, 0.5f, 30);
    private static readonly Hand _ready = Aimed(6.5f, -6.8f, 5, -6, 48), _wide = Aimed(10, -7, -1, 50, 15);

    /// <summary>Left foot forwards, knees bent. The feet stay where they are through all blows; the hips carry the weight.</summary>
    private static readonly Posture _braced = new Posture { Hips = new(0, -1.7f, 0) }.Feet(new(3.8f, 0, -4.6f, 0, 38), new(3.2f, 0, 5, 0, 4));

    /// <summary>
    /// Must stay below the hands and _braced, since static fields are set from top to bottom and
    /// the stances would otherwise copy zeros. One-handed has to come first: Repertoire takes
    /// All[0] for the clips that all stances share.
    /// </summary>
    public static readonly Stance[] All = [OneHanded(), TwoHanded(), Dual(), Pole(), Bow(), Crossbow(), Fists()];

    /// <summary>
    /// The stances cover grips 0 to 10 once each, which is the range that SkillMoves runs through.
    /// Any other grip throws.
    /// </summary>
    public static Stance Of(int grip) => All.First(stance => stance.Grips.Contains(grip));

    /// <summary>
    /// The female figure rests her weight on the right leg, with the hips 0.7 to that side and the
    /// chest leaning.
    /// </summary>
    public static Posture Standing(bool female) => (female
        ? new Posture { Hips = new(0.7f, -0.1f, 0) }.Bent(-2, -4, 3).Looking(1, 0, -3).Feet(new(1.9f, 0, -0.4f, 0, 8), new(2, 0, 1.6f, 0, 14))
        : new Posture { Hips = new(0, -0.2f, 0) }.Bent(-2, 5).Feet(new(3.3f, 0, -1, 0, 18), new(3.2f, 0, 0.8f, 0, 12))).Hands(Hanging);

    public Posture Resting(bool female) => Standing(female).Hands(AtEase.Right, AtEase.Left);

    /// <summary>
    /// Takes 0 to 2, the index into Blows, and names the clip from 1: number 0 gives "Atk01".
    /// </summary>
    public Move Attack(int number)
    {
        var (windUp, strike, after) = Blows[number];
        // Heavy and shooting weapons stretch all keys alike: the strike lands at 0.516 s instead
        // of 0.43, and the guard is back at 1.14 instead of 0.95.
        float slow = Name is "2HS" or "Pole" or "Bow" or "BowGun" ? 1.2f : 1;
        (float At, Posture Posture)[] keys = [(0, Guard), (0.28f, windUp), (0.37f, Swing(windUp, strike)), (0.43f, strike), (0.56f, after), (0.95f, Guard)];
        return Move.Through($"Atk0{number + 1}", [.. keys.Select(key => (key.At * slow, key.Posture))]);
    }

    /// <summary>The gathering that is drawn out while a skill is read, and three ends for it that land a third of a second in.</summary>
    public IEnumerable<Move> Feats()
    {
        var (windUp, strike, after) = Blows[0];
        // SpAtkReady ends in this pose and the three SpAtk clips begin in it. SkillMoves plays
        // them one after the other, so a change in only one of them would show as a jump.
        var coiled = windUp.Shifted(0, -1.4f, -0.4f);
        bool shoots = Name is "Bow" or "BowGun";
        // The feet of strike are on the ground again, so a leap lands with the blow. Shooters stay
        // down.
        var leaping = shoots ? coiled : windUp.Aloft(5) with { Wind = 10 };
        yield return Move.Through("SpAtkReady", (0, Guard), (0.3f, windUp), (0.5f, coiled));
        yield return Move.Through("SpAtk01", (0, coiled), (0.17f, leaping), (0.27f, Swing(leaping, strike)), (0.33f, strike.Shifted(0, -1.2f, 0)),
            (0.5f, after.Shifted(0, -1.6f, 0)), (0.95f, Guard));
        var (back, thrust, held) = Blows[2];
        yield return Move.Through("SpAtk02", (0, coiled), (0.2f, back.Shifted(0, -1, -1)), (0.33f, thrust.Shifted(0, -0.8f, 1)), (0.55f, held), (0.95f, Guard));
        // Shooters whirl in the strike of their first blow, the others in that of the second,
        // which for most of them is the wide cut.
        var whirling = (shoots ? strike : Blows[1].Strike).Aloft(2.5f) with { Wind = 35 };
        // Spin runs on from -70 to -360, a full turn to the left. The guard keeps -360 as well,
        // because an ending at 0 would turn the figure all the way back.
        yield return Move.Through("SpAtk03", (0, coiled), (0.12f, whirling with { Spin = -70 }), (0.33f, whirling with { Spin = -320 }),
            (0.48f, after with { Spin = -360 }), (0.95f, Guard with { Spin = -360 }));
    }

    /// <summary>Half-way between two poses, with the right hand on an arc instead of the straight way past the head.</summary>
    private static Posture Swing(Posture from, Posture to)
    {
        var half = new Spline<Posture>((0, from), (1, to))[0.5f];
        // The wrist's distance from between the shoulders, averaged over both poses. In the first
        // one-handed blow it is about 9.9 and 12.6, so the arc passes at 12.3 with the 1 added
        // below, where the straight way would pass at about 7.
        float far = (from.Right.At.Length() + to.Right.At.Length()) / 2;
        // Only a blade that turns by more than 60 degrees in all counts as a cut. The first
        // one-handed blow turns by 142 + 23 and takes the arc; the third turns by 8 + 4 and stays
        // a straight thrust.
        bool cuts = MathF.Abs(from.Right.Pitch - to.Right.Pitch) + MathF.Abs(from.Right.Yaw - to.Right.Yaw) > 60;
        return cuts ? half with { Right = half.Right with { At = Vector3.Normalize(half.Right.At + Vector3.UnitZ) * (far + 1) } } : half;
    }

    /// <summary>The chest turned to the right and bowed, the weight so far forwards.</summary>
    private static Posture At(float turn, float nod, float weight, Hand right, Hand left) =>
        _braced.Bent(nod, turn).Looking(nod * 0.3f, turn * 0.12f).Hands(right, left)
        .Shifted(0, -0.3f * MathF.Abs(weight), weight) with
        {
            RightFoot = _braced.RightFoot with { Pitch = MathF.Max(0, weight * 8) },
            Wind = MathF.Abs(weight) * 4,
        };

    /// <summary>
    /// With Both at 1 Puppet moves the left wrist wholly to the weapon, so of Shielding only the
    /// lift of the elbow still tells. A negative apart puts the left hand behind the right one, a
    /// positive one nearer to the tip.
    /// </summary>
    private static Posture Held(float apart, float turn, float nod, float weight, Hand right) =>
        At(turn, nod, weight, right, Shielding) with { Both = 1, Apart = apart };

    /// <summary>
    /// The blows are a cut from above, a backhand from left to right and a thrust. In the thrust, a
    /// weight of 4.2 lowers the hips by 1.26 and lifts the right heel by 33.6 degrees.
    /// </summary>
    private static Stance OneHanded() => new("1HS", [1, 9], (_lowered, Hanging), (_trailing, _pumping), At(18, 7, 0, _ready, Shielding),
    [
        new(At(50, -6, -2, Aimed(7.5f, 6, -2.5f, 15, 150, 50), Loose(3, -4, 9)),
            At(-25, 16, 3.4f, Aimed(2.5f, -3, 12, -8, 8), _drawnBack),
            At(-42, 24, 3.8f, Aimed(-2.5f, -8.5f, 8, -50, -28), _drawnBack)),
        new(At(-48, 8, -1, Aimed(-3.5f, -1, 6, -135, 20, 70), _drawnBack),
            At(-5, 10, 3, Aimed(6, -2, 11, 8, 4, 60), _drawnBack),
            At(40, 6, 3, Aimed(14, -1.5f, 1, 95, 8, 50), Shielding)),
        new(At(55, 0, -2.6f, Aimed(7, -6, -5, -6, 8), Loose(2, -3.5f, 10)),
            At(-42, 15, 4.2f, Aimed(2.5f, -2, 14.5f, -2, 0), _drawnBack),
            At(-46, 18, 4.6f, Aimed(2.2f, -2.6f, 14.5f, -2, -4), _drawnBack)),
    ]);

    /// <summary>
    /// The second blow sweeps from right to left, its yaw going from 135 over 0 to -105, and the
    /// third comes back from the left and rises.
    /// </summary>
    private static Stance TwoHanded() => new("2HS", [2], (_shouldered, Hanging), (_shouldered, _pumping), Held(-2.6f, 14, 7, 0, Aimed(1.5f, -6, 6.8f, 4, 52)),
    [
        new(Held(-2.6f, 24, -12, -2.4f, Aimed(3, 7.5f, 2, 8, 155, 40)),
            Held(-2.6f, -8, 20, 3.6f, Aimed(0.8f, -3.5f, 10.5f, 0, 8)),
            Held(-2.6f, -12, 32, 4.2f, Aimed(0.5f, -8, 8, -4, -20))),
        new(Held(-2.6f, 70, 2, -2.2f, Aimed(8, -2.5f, -0.5f, 135, 25)),
            Held(-2.6f, -5, 12, 3, Aimed(0.5f, -4, 10.5f, 0, 4)),
            Held(-2.6f, -62, 12, 3.4f, Aimed(-7.5f, -4.5f, 4.5f, -105, 4))),
        new(Held(-2.6f, -50, 14, -1.6f, Aimed(-5.5f, -8, 4.5f, -120, -15)),
            Held(-2.6f, 0, 6, 3, Aimed(1, -3.5f, 10.5f, 0, 15)),
            Held(-2.6f, 45, -8, 2.4f, Aimed(7, 3.5f, 4.5f, 70, 65))),
    ]);

    /// <summary>
    /// Each hand has its own weapon, so these use At and not Held. Yaw counts outwards, so equal
    /// values mirror each other. After the first blow both wrists are at x 0, but the left one is 1
    /// higher and further forwards, which keeps them apart.
    /// </summary>
    private static Stance Dual() =>
        new("Dual", [3, 6, 10], (_lowered, _lowered), (_trailing, _trailing), At(14, 9, 0, Aimed(8, -5.5f, 4, 8, 55), Aimed(6, -7, 6.5f, 0, 28)),
    [
        new(At(28, -10, -2, Aimed(7, 6.5f, -1, 25, 145, 50), Aimed(6, 6.5f, 2, 25, 145, 50)),
            At(0, 18, 3.6f, Aimed(3, -3, 11, -12, 10), Aimed(3, -3, 11, -12, 10)),
            At(0, 28, 4, Aimed(0, -9, 7, -48, -25), Aimed(0, -8, 8, -48, -25))),
        new(At(-40, 4, -1.5f, _wide, Aimed(10, 2, -3, 120, 40, 50)),
            At(25, 12, 3, _wide, Aimed(2, -2.5f, 12.5f, -5, 5)),
            At(50, 14, 3.4f, _wide, Aimed(-5, -4, 8, -85, -8))),
        new(At(48, 0, -2.4f, Aimed(7, -5, -5, -6, 8), Aimed(3, -3, 10, -20, 30)),
            At(-40, 15, 4, Aimed(2.5f, -2, 14.5f, -2, 0), _wide),
            At(-45, 18, 4.4f, Aimed(2.2f, -2.6f, 14.5f, -2, -4), _wide)),
    ]);

    /// <summary>
    /// In the thrust, apart shrinks from 9 to 4 while the right hand goes 14 forwards, so the shaft
    /// slides through the left hand.
    /// </summary>
    private static Stance Pole() => new("Pole", [4], (Aimed(9.4f, -6.6f, 3.6f, 60, 86), Hanging), (Aimed(7.6f, -8.8f, 1.5f, 4, 42), _pumping),
        Held(7, 45, 6, 0, Aimed(4.5f, -8.5f, 0.5f, -14, 24)),
    [
        new(Held(6, 40, -10, -2.2f, Aimed(5.5f, -1, 3.5f, -10, 105)),
            Held(6, 22, 18, 3.4f, Aimed(2.5f, -7, 4.5f, -6, 10)),
            Held(6, 18, 28, 4, Aimed(2.5f, -7, 3.5f, -8, -16))),
        new(Held(6, 80, 2, -2, Aimed(3.5f, -7, -3, 75, 18)),
            Held(6, 25, 10, 3, Aimed(3, -6.5f, 4, -8, 6)),
            Held(6, -30, 12, 3.2f, Aimed(1, -6.5f, 6, -85, 4))),
        new(Held(9, 65, 0, -2.8f, Aimed(4, -7, -5.5f, -8, 8)),
            Held(4, 22, 16, 4.4f, Aimed(1.5f, -4.5f, 8.5f, -3, 3)),
            Held(4, 20, 18, 4.6f, Aimed(1.5f, -5, 8.5f, -3, 0))),
    ]);

    private static Stance Bow()
    {
        // The left hand holds the bow out and the right one draws. A larger up raises the bow hand
        // and leans the chest back by as much; cant is the pitch of the bow hand, so 86 is nearly
        // upright. In the last pose the right hand flies back from -1.5 to -7.5.
        Blow Shot(float up, float cant) => new(
            At(72, -3 - up, -1, Loose(2.6f, 2, 0.5f, 100), Aimed(0.2f, 1 + up, 16, -90, cant)),
            At(75, -4 - up, -1.2f, Loose(3.2f, 2.2f, -1.5f, 100), Aimed(0.2f, 1 + up, 16.5f, -90, cant)),
            At(78, -6 - up, -1.6f, Loose(5, 2.4f, -7.5f, 90), Aimed(0.6f, 0.4f + up, 16.5f, -90, cant - 6)));
        var guard = At(48, 5, 0, Loose(1, -5.5f, 5, 50), Aimed(0.5f, -6.5f, 11, -70, 55));
        return new("Bow", [5], (Hanging, Aimed(7.6f, -10.8f, 1.6f, 8, 28)), (_pumping, Aimed(7.6f, -8.4f, 1.5f, 10, 45)), guard,
            [Shot(0, 86), Shot(1.5f, 74), Shot(-0.5f, 62)]);
    }

    private static Stance Crossbow()
    {
        // Aiming and shooting differ by just a degree, and the kick comes afterwards: the weapon
        // pitches up to 20 and the weight goes back by 1.6, from 0.5 to -1.1 in the first shot.
        Blow Shot(float weight) => new(
            Held(4.5f, 38, 4, weight, Aimed(2, -1.5f, 5, -2, 0, 45)),
            Held(4.5f, 38, 3, weight, Aimed(2, -1.5f, 5, -2, 1, 45)),
            Held(4.5f, 42, -6, weight - 1.6f, Aimed(2.4f, -0.5f, 3.4f, -2, 20, 45)));
        return new("BowGun", [8], (Aimed(7.6f, -10.8f, 1.6f, 10, -40), Hanging), (_trailing, _pumping), Held(4.5f, 32, 6, 0, Aimed(3, -7, 4, -18, -8)),
            [Shot(0.5f), Shot(1.5f), Shot(-0.5f)]);
    }

    /// <summary>
    /// All hands here are loose and so have the same yaw and pitch. Swing therefore sees no cut,
    /// and the fists go straight. The blows are a right punch, a left hook with the elbow lifted by
    /// 85, and a right uppercut that rises from -9 to 7.5.
    /// </summary>
    private static Stance Fists() => new("Hand", [0, 7], (Hanging, Hanging), (_pumping, _pumping), At(22, 8, 0, _fist, Loose(3, -1.4f, 8.4f, 10)),
    [
        new(At(52, 2, -2, Loose(6.5f, -4, -2), Loose(2, -1, 10)),
            At(-42, 14, 4, Loose(1.5f, 0, 15, 60), _fist),
            At(-46, 17, 4.3f, Loose(1, -0.6f, 15, 60), _fist)),
        new(At(-22, 6, -1, _fist, Loose(9, -2, 1, 70)),
            At(45, 12, 3.2f, _fist, Loose(0.5f, 0.5f, 14, 85)),
            At(60, 14, 3.4f, _fist, Loose(-4, 0, 10, 85))),
        new(At(45, 20, -1.6f, Loose(6, -9, 0), _fist),
            At(-32, 2, 3.6f, Loose(1.5f, 1, 11, 0), _drawnBack),
            At(-42, -9, 3, Loose(1.5f, 7.5f, 8.5f, 0), _drawnBack)),
    ]);
}
