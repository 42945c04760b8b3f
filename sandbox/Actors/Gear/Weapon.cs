/*
 * Builds the model of a held weapon or shield from its kind and grade alone, as painted patches.
 * Patches picks the builder for the kind; the builders join shared parts such as Blade, Guard,
 * Shaft and Knob, place them in the space of the fist, and paint them with the colours of the
 * grade. A higher grade also changes size and ornament, through Grand and the tests on Grade.
 * Nothing is stored, so each call of Patches builds the model anew.
 */
using System.Numerics;
using Zq.Sandbox.Data;
using static System.MathF;
using static Zq.Sandbox.Actors.Loft;
using static Zq.Sandbox.Actors.Stuff;
using static Zq.Sandbox.World.Craft.Noise;
using static Zq.Sandbox.World.Craft.Painter;

namespace Zq.Sandbox.Actors;

/// <summary>
/// A thing to hold, as seen from the middle of the fist: its tip along +Z, its edge and the knuckles towards -Y.
/// A shield lies on the left forearm and faces -X.
/// </summary>
public sealed record Weapon(ItemKind Kind, int Grade)
{
    /// <summary>By grade.</summary>
    private static readonly (int Steel, int Fitting, int Wood, int Jewel)[] _colours =
    [
        (0xB8BCC0, 0x8C7C68, 0x9A7048, 0x88A868),
        (0xC4D4DC, 0xC89050, 0x7A5234, 0x48A0C8),
        (0xD0E4F4, 0xC8D0DC, 0x4C4658, 0xE88838),
        (0xA8D4D8, 0xE0BC60, 0x2E5860, 0x58D0E8),
        (0xF4E4C0, 0xF0B840, 0x842C28, 0xF04838),
        (0xE0DCFF, 0xF8DC88, 0x382C68, 0xB878FF),
    ];

    /// <summary>
    /// Like its three neighbours it indexes _colours by Grade, so a grade outside 0 to 5 throws.
    /// </summary>
    private Vector3 Steel => Rgb(_colours[Grade].Steel);
    private Vector3 Fitting => Rgb(_colours[Grade].Fitting);
    private Vector3 Timber => Rgb(_colours[Grade].Wood);
    private Vector3 Jewel => Rgb(_colours[Grade].Jewel);
    /// <summary>
    /// Growth with grade, from 1 at grade 0 to 1.3 at grade 5.
    /// </summary>
    private float Grand => 1 + 0.06f * Grade;

    public bool IsShield => Kind is ItemKind.Shield or ItemKind.Sigil;

    /// <summary>The kind of grip, as the index of weapons names it.</summary>
    public int Handness => Kind switch
    {
        ItemKind.Shield or ItemKind.Sigil => 0,
        ItemKind.GreatSword => 2,
        ItemKind.DualSwords => 3,
        ItemKind.Spear or ItemKind.Staff or ItemKind.FishingRod => 4,
        ItemKind.Bow => 5,
        ItemKind.Fists => 7,
        ItemKind.Crossbow => 8,
        ItemKind.Rapier => 9,
        _ => 1,
    };

    /// <summary>
    /// True for a shield or sigil too, so ask IsShield before trusting this for the hand.
    /// </summary>
    public bool InRight => Kind != ItemKind.Bow;
    public bool InLeft => Kind is ItemKind.Bow or ItemKind.DualSwords or ItemKind.Fists;

    /// <summary>
    /// Gives the model for one hand only; DualSwords and Fists count as held in both. Lengths are
    /// scaled by Grand here, while Sword scales width and guard itself, so scaling those here would
    /// do it twice. A kind without a case of its own becomes a shield.
    /// </summary>
    public Patch[] Patches() => Kind switch
    {
        ItemKind.Sword => Sword(17 * Grand, 1.25f, 2.6f, 2),
        ItemKind.GreatSword => Sword(25 * Grand, 1.8f, 3.9f, 4.6f),
        ItemKind.Dagger => Sword(8.5f * Grand, 0.85f, 1.5f, 1.8f, 0.9f),
        ItemKind.DualSwords => Sword(15 * Grand, 1.1f, 1.7f, 2, 2),
        ItemKind.Rapier => [.. Sword(20 * Grand, 0.42f, 2.2f, 2), Knob(1.9f, new(1.5f, 1.6f, 0.8f))],
        ItemKind.Blunt => Mace(),
        ItemKind.Spear =>
        [
            Shaft(-17, 21, 0.5f), Blade(21, 8 * Grand, 1.2f * Grand, 0), Knob(21, new(0.7f, 0.7f, 1)), Tassel(20.4f),
            Knob(-17, new(0.6f)), .. Guard(21.6f, Grade * 0.7f),
        ],
        ItemKind.Staff => [Shaft(-19, 19, 0.55f), Knob(-19, new(0.6f)), .. Crook(19, 2.3f * Grand)],
        ItemKind.Wand => [Shaft(-2.5f, 9, 0.36f), Knob(-2.5f, new(0.55f)), .. Crook(9, 1.35f * Grand)],
        ItemKind.FishingRod =>
        [
            // Held upright, it bows forward to where the game begins an angler's line: 45 before him and 75 up.
            Tube(Vector3.UnitX, 4, R(0, 0, -8, 0.55f), R(0, 0, 4, 0.55f), R(-3, -1.7f, 17, 0.48f), R(-9.5f, -5.4f, 29, 0.42f),
                    R(-18, -10, 38.5f, 0.35f), R(-27, -15.2f, 44.5f, 0.28f), R(-35.5f, -20, 47.8f, 0.18f))
                .Painted(s => Wood(Rgb(0xC8B068), s).Seam(Repeat(s.Down, 4))),
        ],
        ItemKind.Bow => Bow(),
        ItemKind.Crossbow => Crossbow(),
        ItemKind.Fists => Claws(),
        ItemKind.Sigil => Shield(2.6f, 0),
        _ => Shield(5.2f + 0.15f * Grade, Grade < 2 ? 0 : 0.5f),
    };

    private static Patch Lengthwise(int sides, params Ring[] rings) => Straight(Vector3.UnitZ, Vector3.UnitY, sides, rings);

    /// <summary>
    /// The blade and the guard start at 1.7, inside the ball at 1.9, which hides where they meet
    /// the grip ending at 1.6. A curve above 0 bends the blade towards +Y, away from its edge: the
    /// 2 of DualSwords puts the tip at Y 2.4.
    /// </summary>
    private Patch[] Sword(float length, float wide, float guard, float hilt, float curve = 0) =>
    [
        Blade(1.7f, length, wide * Grand, curve),
        Lengthwise(6, R(0, 0, -hilt, 0.42f), R(0, 0, 1.6f, 0.46f)).Painted(s => Leather(Timber, s).Seam(Repeat(s.Down + s.U * 0.35f, 0.7f))),
        Knob(-hilt - 0.3f, new(0.6f, 0.75f, 0.7f)),
        Ball(new(0, 0, 1.9f), new(0.62f, wide * 0.9f, 0.85f)).Painted(s => Metal(Fitting, s).Stud(s.P.Y, s.P.Z - 1.9f, Grade > 0 ? 0.45f : 0.15f, Jewel)),
        .. Guard(1.7f, guard * Grand),
    ];

    /// <summary>Thicker than any smith would make it, or it would vanish when seen on its edge.</summary>
    private Patch Blade(float from, float length, float wide, float curve) =>
        Lengthwise(4,
            R(0, 0, from, 0.5f, wide * 0.85f), R(0, 0, from + length * 0.15f, 0.5f, wide * (Grade > 2 ? 0.75f : 0.95f)),
            R(0, curve * 0.15f, from + length * 0.55f, 0.46f, wide * 0.92f),
                R(0, curve * 0.55f, from + length * 0.84f, 0.36f, wide * (Grade > 2 ? 1.05f : 0.8f)),
            R(0, curve * 1.2f, from + length)).Sharp(1.3f).Painted(s =>
        {
            // 0 where U is half-way round a face, at the ridge, and 1 where U is 0 or 1, at the
            // edges. A U of 0.9 gives 0.8, which is bright edge in full.
            float fromRidge = Abs(Abs(s.U) - 0.5f) * 2;
            var steel = Steel.Shaded((Abs(s.U) > 0.5f ? 0.4f : 0.05f) + 0.15f * Sin(s.Down * 0.55f + fromRidge))
                .With(Vector3.One, 0.7f * Step(0.68f, 0.8f, fromRidge));
            // From grade 2 the groove is dark with a scroll in the jewel's colour; below that it
            // is merely darker steel.
            var groove = Grade > 1 ? (Timber * 0.9f).With(Jewel * 1.2f, Scroll(s.Down, (Abs(s.U) - 0.5f) * 2, 0.3f)) : Steel * 0.55f;
            // The first step keeps the groove close to the ridge, the second ends it well short of
            // the tip.
            return steel.With(groove, Step(0.3f, 0.2f, fromRidge) * Step(0.68f, 0.6f, s.V));
        });

    /// <summary>
    /// A half of 0 or less gives no guard, which is how Spear and Crook leave it off at low grades.
    /// The two arms mirror each other in Y, and their tips sweep further along Z with grade: by
    /// 1.35 at grade 3.
    /// </summary>
    private Patch[] Guard(float at, float half) => half <= 0 ? [] :
        [.. new[] { 1, -1 }.Select(y => Tube(Vector3.UnitX, 4,
            R(0, 0, at, 0.55f), R(0, y * half * 0.7f, at, 0.5f + 0.05f * Grade, 0.4f), R(0, y * half * 1.1f, at + 0.3f + 0.35f * Grade))
                .Painted(s => Metal(Fitting, s)))];

    /// <summary>
    /// Leather covers the 2.4 on either side of the fist, wherever the shaft begins or ends. The
    /// metal bands stand 6 apart at even grades and 11 apart at odd ones.
    /// </summary>
    private Patch Shaft(float from, float to, float radius) => Lengthwise(6, R(0, 0, from, radius), R(0, 0, to, radius)).Sharp(0.8f)
        .Painted(s => Wood(Timber, s).Layer(Abs(s.P.Z) - 2.4f, Leather(Outfit.Strap, s).Seam(Repeat(s.Down, 0.7f)))
            .Band(Repeat(s.P.Z + 3, 6 + Grade % 2 * 5), 0.25f, Fitting));

    private Patch Knob(float at, Vector3 radii) => Ball(new(0, 0, at), radii).Painted(s => Metal(Fitting, s));

    private static Patch Tassel(float at) =>
        Lengthwise(6, R(0, 0, at - 3.4f, 0.4f), R(0, 0, at - 2.4f, 1.25f), R(0, 0, at, 0.5f)).Painted(s => Fur(Rgb(0xD03830), s));

    private Patch[] Mace()
    {
        // The poorest is a plain wooden club in one patch and uses none of the parts below.
        if (Grade == 0)
            return [Lengthwise(8, R(0, 0, -3), R(0, 0, -2.8f, 0.5f), R(0, 0, 4, 0.55f), R(0, 0, 13, 1.5f), R(0, 0, 14.4f))
            .Painted(s => Wood(Timber, s).Band(s.P.Z - 11.5f, 0.5f, Metal(Steel, s)))];
        float r = 1.7f * Grand;
        // The head lies across the shaft, along Y and centred on Z 12, where the shaft ends. Its
        // faces have radius r and its waist 0.8 r; from end to end it measures 3.2 r, about 7.1 at
        // grade 5.
        var head = Upright(8,
            R(0, r * 1.6f, 12), R(0, r * 1.55f, 12, r), R(0, r * 0.6f, 12, r * 0.8f),
            R(0, -r * 0.6f, 12, r * 0.8f), R(0, -r * 1.55f, 12, r), R(0, -r * 1.6f, 12));
        return [Shaft(-3, 12, 0.45f), Knob(-3, new(0.7f)), Blade(13, 1.5f + Grade * 0.5f, 0.7f, 0),
            head.Painted(s => Metal(Steel, s).Band(Abs(s.P.Y) - r * 1.2f, 0.3f, Fitting).Stud(s.P.Y, s.P.Z - 12, 0.7f, Jewel))];
    }

    /// <summary>A jewel held in an open ring.</summary>
    private Patch[] Crook(float at, float radius)
    {
        // Eight points, 0.72 radians apart, start at the bottom and reach 5.04 radians, some 289
        // degrees, so the ring stays open. The thickness shrinks to 0 at i = 7; a ninth point
        // would take the root of a negative number and give NaN.
        var arc = Enumerable.Range(0, 8).Select(i => R(radius * Sin(i * 0.72f), 0, at + radius * (1 - Cos(i * 0.72f)), radius * 0.3f * Sqrt(1 - i / 7f)));
        return
        [
            Tube(Vector3.UnitY, 4, [.. arc]).Painted(s => Grade == 0 ? Wood(Timber, s) : Metal(Fitting, s)),
            Ball(new(0, 0, at + radius), new(radius * 0.52f), 8).Painted(s => Gem(Jewel * 1.15f, s)),
            Knob(at - 0.3f, new(radius * 0.33f)),
            .. Guard(at - 0.6f, Grade < 2 ? 0 : radius * 1.1f),
        ];
    }

    private Patch[] Bow()
    {
        float half = 13.5f * Grand;
        // Called with 1 and -1 for the upper and lower limb, which meet in the fist at the origin.
        Patch Limb(int z) => Tube(Vector3.UnitX, 4,
            R(0, 0, 0, 0.5f), R(0, -0.5f, z * half * 0.25f, 0.75f * Grand, 0.7f), R(0, 1, z * half * 0.6f, 0.6f * Grand, 0.65f),
            R(0, 3.6f, z * half * 0.88f, 0.42f), R(0, 2.8f, z * half * 1.08f))
            .Painted(s => Wood(Timber, s).Layer(Min(Abs(s.Down - 2.6f) - 0.5f, s.Left - 3), Metal(Fitting, s)));
        // The cord is tied at 0.88 of half, where the limb bends furthest back, at Y 3.6. Move
        // that ring and the cord's ends must follow.
        return [Limb(1), Limb(-1), Cord(new(0, 3.8f, -half * 0.88f), new(0, 3.8f, half * 0.88f)),
            Ball(new(0, -0.8f, 2.2f), new(0.3f + 0.08f * Grade)).Painted(s => Gem(Jewel, s))];
    }

    /// <summary>
    /// The paired cords run from Z 3 on the stock to the very tips of the limbs, making the V of a
    /// drawn string, and the thin blade on top starts at that same Z 3. The limb's last ring and
    /// the cord's far end must stay equal.
    /// </summary>
    private Patch[] Crossbow() =>
    [
        Lengthwise(6, R(0, 0.4f, -4.2f), R(0, 0.4f, -4, 0.6f, 1.1f), R(0, 0.9f, 0, 0.55f, 0.65f), R(0, 1.1f, 11, 0.6f, 0.6f), R(0, 1.1f, 11.6f))
            .Painted(s => Wood(Timber, s).Band(Repeat(s.P.Z, 4.5f), 0.3f, Fitting)),
        Tube(Vector3.UnitY, 4, R(0, 1.3f, 10.4f, 0.55f), R(3.6f * Grand, 1.3f, 9.7f, 0.4f, 0.55f), R(7 * Grand, 1.3f, 7.2f, 0.12f)).Pair()
            .Painted(s => Metal(Steel, s)),
        Cord(new(0, 1.6f, 3), new(7 * Grand, 1.3f, 7.2f)).Pair(),
        Blade(3, 10.5f, 0.25f, 0).Moved(new(0, 1.9f, 0)),
    ];

    private static Patch Cord(Vector3 from, Vector3 to) =>
        Tube(Vector3.UnitY, 3, new(from, 0.1f, 0.1f), new(to, 0.1f, 0.1f)).Sharp(0.3f).Painted(_ => Outfit.Linen);

    /// <summary>Longer across the knuckles than along the arm: the game would take that for a blade and turn it.</summary>
    private Patch[] Claws() =>
    [
        Ball(new(0, -0.2f, 0), new(1.65f, 1.7f, 2.7f), 8).Painted(s => Leather(Timber, s).Layer(s.P.Y + 0.5f, Metal(Fitting, s))),
        .. new[] { -1.3f, 0, 1.3f }.Select(z => Spike(new(0, -1.3f, z), new(0, -2.1f, z * 1.1f), new(0, -2.6f - 0.2f * Grade, z * 1.2f), 0.4f, 0.45f)
            .Painted(s => Metal(Steel, s))),
    ];

    /// <param name="pointed">How much longer than round it is at the bottom.</param>
    private Patch[] Shield(float radius, float pointed)
    {
        // The rings go from the middle of the front, at X -1.3, out to the rim and back in behind.
        // Blazon tells front from back by this order.
        var disc = Straight(Vector3.UnitX, Vector3.UnitZ, 12,
            R(-1.3f, 0, 0), R(-1, 0, 0, radius * 0.55f), R(-0.3f, 0, 0, radius), R(0.2f, 0, 0, radius), R(-0.1f, 0, 0));
        // Stretches the disc in Z, most at Y 0 and not at all at the sides. With pointed at 0.5
        // the bottom reaches 1.5 radii and the top shrinks to 0.8; with 0 the disc stays round.
        return
        [
            disc.Formed(p => p with { Z = p.Z * (1 + (p.Z < 0 ? 1 : -0.4f) * pointed * Step(radius, 0, Abs(p.Y))) }).Painted(Blazon),
            Ball(new(-1.2f, 0, 0), new(0.8f, radius * 0.24f, radius * 0.24f), 8)
                .Painted(s => Grade > 2 || Kind == ItemKind.Sigil ? Gem(Jewel, s) : Metal(Steel, s)),
        ];

        Vector3 Blazon(Spot s)
        {
            // rim is the way left to the point 47% along the profile from front to back, and falls
            // below 0 past it.
            float far = Length(s.P.Y, s.P.Z), rim = (s.Down + s.Left) * 0.47f - s.Down;
            var planks = Timber.Seam(Repeat(s.P.Y, 2)) * (0.85f + 0.3f * Value(s.P.Y * 3 + 40, s.P.Z * 0.4f + 40));
            // The back must leave here: rim is negative there, so the layer at the end would cover
            // it all with the colour of the fittings.
            if (s.V > 0.56f) return planks * 0.7f;
            var field = Grade == 0 ? planks : (Timber * (1.25f + 0.05f * s.P.Z))
                .With(Fitting, Scroll(s.U * radius * 1.76f, far - radius * 0.5f, radius * 0.2f));
            // The last 0.7 before the rim, and the rim itself, take the colour of the fittings,
            // with twelve studs spaced evenly round.
            return field.Layer(rim - 0.7f, (Fitting * (0.92f + 0.03f * s.P.Z)).Stud(Repeat(s.Round, s.Girth / 12), rim - 0.3f, 0.22f, Steel));
        }
    }
}
