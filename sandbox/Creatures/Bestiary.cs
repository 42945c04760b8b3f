/*
 * Builds, once, a table of immutable-style plans that tell how each creature is shaped and
 * coloured, looked up by its number. Private templates come first, and the table then takes them
 * as they are, varies them using "with", or builds a plan from scratch. Static fields are set in
 * the order they are written, so a template must stand above whatever copies it, and the table
 * must stay last; moved higher, it would read templates that are still unset. A change to a
 * template reaches every plan that does not replace that same member.
 */
using Zq.Sandbox.Actors;
using Zq.Sandbox.Data;
using static Zq.Sandbox.Creatures.Trait;

namespace Zq.Sandbox.Creatures;

#pragma warning disable format   // or every measure of a "with" would get a line to itself

/// <summary>How each NPC looks that is not one of the <see cref="Townsfolk"/>: first the stock forms, then every kind by its id.</summary>
public static class Bestiary
{
    /// <summary>
    /// Leaves out Leg, Length, Girth and Limb, which therefore keep the defaults of FourLegs, and
    /// gives the coat three colours only, so that it is plain fur with no marking. The pup, the fox
    /// and the cat are copied from it, as are 2021 and 2902, while 2020 is this very plan and 2043
    /// borrows just the head. Try any change here against all of those.
    /// </summary>
    private static readonly FourLegs _wolf = new()
    {
        Coat = new(0x9098A4, 0xF0ECE4, 0x505868), Socks = 0xE0DCD4, Ruff = 6.5f, Tail = new(17, 3.1f, -34, 12, Tip: 0xF0ECE4),
        Head = new()
        {
            Size = 1.12f, Broad = 1.04f, Snout = 4.6f, Girth = (2.35f, 1.9f), Ears = new(5.2f, 2.2f, 18, 0.33f),
            Eye = new(0xF0B830, 1.2f, 0.85f), Traits = Fangs | Cheeks,
        },
    };

    /// <summary>
    /// A member named in a "with" is replaced whole, so Traits = Tongue also takes away the wolf's
    /// fangs and cheeks; to keep them they would have to be listed again. The head is copied from
    /// the wolf's because a new one would lose its Broad and Girth. The wolf's coat comes along
    /// too, but 1024 and 3001 both bring their own, whereas the socks still show through from the
    /// wolf.
    /// </summary>
    private static readonly FourLegs _pup = _wolf with
    {
        Leg = 7.5f, Length = 6.5f, Girth = (6, 5.4f, 5.4f), Limb = 1.9f, Neck = (10, 52), Ruff = 0,
        Tack = Tack.Collar, Tail = new(12, 2.5f, 35, 30, Tip: 0xF8F0E0),
        Head = _wolf.Head with { Size = 1.3f, Snout = 2.4f, Ears = new(4.4f, 2.2f, 26, 0.36f), Eye = new(0x6A4020, 1.25f), Traits = Tongue },
    };

    /// <summary>
    /// The tail is built anew and not copied, so the wolf's pale tip does not come with it. 2082
    /// and 3201 keep this burning tail; 2093 replaces it and does not ask for Burns. The last
    /// number of the eye is its Slit: at 0.6 the pupil is 0.56 * (1 - 0.68 * 0.6) = 0.33 of the
    /// radius to either side, but 0.56 * 1.3 = 0.73 up and down.
    /// </summary>
    private static readonly FourLegs _fox = _wolf with
    {
        Leg = 9.5f, Length = 7.5f, Girth = (5.4f, 4.3f, 4.8f), Limb = 1.3f, Neck = (9, 48), Ruff = 5,
        Socks = 0x382C30, Tail = new(22, 4.2f, 10, 22, Burns: true),
        Head = _wolf.Head with
        {
            Size = 1, Snout = 3.8f, Girth = (2.1f, 1.2f), Ears = new(6.6f, 2.7f, 22, 0.33f), Eye = new(0xF8C838, 1.3f, 0.55f, 0.6f), Traits = Cheeks,
        },
    };

    /// <summary>
    /// The dark of the coat, 0x5C3C2C, is written out again for the socks and the tail, since
    /// neither is derived from the coat. Recolouring the coat alone leaves them brown: 2025 gives
    /// new socks and a new mane besides its coat, and keeps this tail.
    /// </summary>
    private static readonly FourLegs _boar = new()
    {
        Coat = new(0x96684A, 0xC8A484, 0x5C3C2C), Leg = 6.5f, Length = 8, Girth = (9.6f, 8.8f, 7.4f),
        Slope = 3.4f, Limb = 1.9f, Hoofed = true, Socks = 0x5C3C2C,
        Neck = (9, -4), Mane = new(4.6f, 0x402C24, 0x80583C, 0.7f), Tail = new(8, 0.8f, 20, -50, false, 0x5C3C2C),
        Head = new()
        {
            Size = 1.35f, Tilt = 14, Snout = 4.4f, Girth = (3.1f, 2.2f), Nose = Nose.Disc, NoseColour = 0xE09C90, Ears = new(4.4f, 1.9f, 42),
            Eye = new(0xC04820, 0.95f, 0.7f), Traits = Tusks,
        },
    };

    /// <summary>
    /// Stands behind the horned kinds 2015, 2016, 2062 and 3002 and also behind the steed. The
    /// first of them changes nothing but the size, so it shows any change made here at once. Horns
    /// and beard are separate members: 2016 swaps the horns and keeps the beard, while 2062 sets
    /// Traits to Blaze and so loses it.
    /// </summary>
    private static readonly FourLegs _goat = new()
    {
        Coat = new(0xE8E0D0, 0xFCF8F0, 0xC4B49C), Leg = 11.5f, Length = 7.5f, Girth = (6.6f, 6.5f, 6), Slope = 0, Limb = 1.35f, Hoofed = true, Socks = 0xA08C74,
        Neck = (12, 54), Tail = new(6, 1.6f, 45, 15),
        Head = new()
        {
            Size = 0.92f, Tilt = 22, Broad = 0.88f, Snout = 4.2f, Girth = (3, 2), Nose = Nose.Nostrils, NoseColour = 0xD8A8A0, Ears = new(5.6f, 1.6f, 88, 0.5f),
            Eye = new(0xD8A030, 1.3f), Horns = Horns.Swept, Traits = Beard,
        },
    };

    /// <summary>
    /// Horns and Traits are set to None on purpose, for a copy of the goat's head would otherwise
    /// bring its swept horns and its beard. Hoofs, slope and nostrils are still the goat's. Its
    /// coat, socks and tail are inherited as well, but 3101, 3102 and 3103 replace all three, and
    /// 3103 also turns the hoofs off and puts a dragon's head on.
    /// </summary>
    private static readonly FourLegs _steed = _goat with
    {
        Size = 1.12f, Leg = 17, Length = 11.5f, Girth = (8.2f, 7.8f, 8), Limb = 1.8f, Neck = (18, 50), Tack = Tack.Saddle,
        Head = _goat.Head with
        {
            Size = 1.05f, Tilt = 32, Snout = 6.6f, Girth = (3.3f, 2.6f), NoseColour = 0x584848,
            Ears = new(4.6f, 1.5f, 14), Eye = new(0x583820, 1.3f), Horns = Horns.None, Traits = None,
        },
    };

    /// <summary>
    /// Socks, tail and nose have pinks of their own that do not follow the coat. That is why 2011
    /// can turn grey by its coat alone and still have pink feet, tail and nose. 2010 is this plan
    /// unchanged.
    /// </summary>
    private static readonly FourLegs _vole = new()
    {
        Size = 0.88f, Coat = new(0xB88C5C, 0xF8ECD4, 0x886038), Leg = 3.6f, Length = 5, Girth = (6.2f, 7, 7),
        Broad = 1, Slope = -2, Limb = 1.3f, Socks = 0xF0B0A8,
        Neck = (7, 22), Tail = new(20, 0.9f, -12, 28, false, 0xE8A8A0),
        Head = new()
        {
            Size = 1.2f, Snout = 3, Girth = (2.8f, 1.3f), NoseColour = 0xF08890, Ears = new(5.4f, 2.9f, 36, 0.62f),
            Eye = new(0x382420, 1.3f), Traits = Buckteeth | Whiskers,
        },
    };

    /// <summary>
    /// Only the body comes from the wolf, with Leg and Length still at their defaults; the head is
    /// new, so nothing of the wolf's muzzle is left in it and Fangs and Cheeks have to be named
    /// again. The spots are painted in the fourth colour of the coat. 2095 replaces the coat
    /// without naming a marking, which takes the spots away, and clears the ears with default.
    /// </summary>
    private static readonly FourLegs _cat = _wolf with
    {
        Coat = new(0xD0A468, 0xF8F0DC, 0xA87840, 0x583828, Marking: Marking.Spots), Girth = (6, 5.1f, 5.7f),
        Slope = -0.6f, Limb = 1.9f, Ruff = 0, Socks = 0xF0E0C0,
        Neck = (9, 34), Tail = new(8, 1.8f, 30, 20, Tip: 0x302428),
        Head = new()
        {
            Size = 1.1f, Broad = 1.08f, Snout = 1.5f, Girth = (2.7f, 2.1f), NoseColour = 0xC87068,
            Ears = new(4.8f, 2.1f), Eye = new(0xA8D048, 1.4f, 0.55f, 0.7f),
            Traits = Fangs | Cheeks | Tufts | Whiskers,
        },
    };

    /// <summary>
    /// A head alone, to be put on different bodies: the lizard's, the serpent's of 2072 and, by way
    /// of the dragon, longer ones and a steed's. A Slit of 0.9 makes the pupil 0.56 * (1 - 0.612) =
    /// 0.22 of the radius to either side and 0.56 * 1.45 = 0.81 up and down, close to a line.
    /// </summary>
    private static readonly Muzzle _reptile = new()
    {
        Flat = 0.8f, Snout = 5, Girth = (3.6f, 2.4f), Nose = Nose.Nostrils, NoseColour = 0x885030, Eye = new(0xF8D838, 1.45f, 0.6f, 0.9f), Traits = Fangs,
    };

    /// <summary>
    /// Keeps the nostrils and the slit eye of the reptile. Fangs appear again among the Traits
    /// because the new value replaces the old one and is not added to it; in the same way 3003,
    /// with only Barbels, has neither fangs, beard nor brows.
    /// </summary>
    private static readonly Muzzle _dragon = _reptile with
    {
        Flat = 0.92f, Snout = 6, Girth = (3.1f, 2.6f), NoseColour = 0xC8B880, Ears = new(4.5f, 1.5f, 75), Horns = Horns.Antlers, HornSize = 0.75f,
        Traits = Fangs | Barbels | Beard | Brows,
    };

    /// <summary>
    /// The first colour of the mane repeats the dark of the coat, so the two have to be changed
    /// together, as 2081 does with 0x302830. That kind also trades the scales for lava but leaves
    /// the tail alone, and so goes on burning at its end.
    /// </summary>
    private static readonly FourLegs _lizard = new()
    {
        Coat = new(0xE07838, 0xF8DC98, 0xA83C28, 0xF04820, Skin.Scales), Leg = 4.5f, Length = 9,
        Girth = (4.8f, 5, 4.5f), Broad = 1.2f, Slope = 0.3f, Sprawl = 4, Limb = 1.6f,
        Neck = (10, 24), Head = _reptile, Mane = new(3.6f, 0xA83C28, 0xF8C040, 1), Tail = new(26, 3.4f, -14, 20, false, Burns: true),
    };

    /// <summary>
    /// The shell skin gives it a gloss, and the fourth colour is what its spots are painted in.
    /// 2001 wears this coat as it is; 2002, 2005 and 2901 bring another, and must name both Shell
    /// and Spots again, since a new coat starts from plain fur.
    /// </summary>
    private static readonly ManyLegs _crab = new(Crawler.Crab) { Coat = new(0xF07848, 0xFCE8C8, 0xD04830, 0xFCD0A0, Skin.Shell, Marking.Spots) };

    /// <summary>
    /// Shared by the crabs 2002, 2005 and 2901, so one change alters all three. With a Frown of 0.7
    /// the lid cuts the eye at 1.1 - 0.504 + 0.35x, in radii: about 0.25 above the middle at the
    /// inner corner and 0.95 at the outer one, which makes the glare. White at 0.25 leaves 0.75 of
    /// the radius to the iris.
    /// </summary>
    private static readonly Eye _stalkGlare = new(0xE09020, 1.7f, 0.7f, White: 0.25f);

    /// <summary>
    /// Has no coat of its own, so a kind made from it has to bring one, as 2904 and 3003 do. 3003
    /// is shorter and lower but hovers higher, and keeps the girth, the winding and the fins from
    /// here.
    /// </summary>
    private static readonly Serpent _waterDragon = new() { Girth = 3.8f, Length = 58, Rise = 20, Hover = 9, Winding = 34, Head = _dragon, Fins = Fins.Dragon };

    /// <summary>
    /// Proportions for the giants of rock, tree and demon: short legs under shoulders that are
    /// wider than the waist, 1.6 against 1.4. 2050 takes them unchanged. The heavier kinds mostly
    /// lengthen the legs again, to 0.75 for 2052 and 0.82 for 2085, while 2026 keeps them at 0.62.
    /// </summary>
    private static readonly Physique _hulk = new(1.15f, Legs: 0.62f, Trunk: 1.15f, Arms: 1.3f, Shoulders: 1.6f,
        Waist: 1.4f, Hips: 1.4f, Limbs: 1.5f, Paws: 1.6f, Head: 1.1f);

    /// <summary>
    /// The legs are as short as the hulk's, but here the waist is wider than the shoulders, 1.45
    /// against 1.2, and the head is large, which gives the frogs 2070 and 2071 their pear shape.
    /// </summary>
    private static readonly Physique _squat = new(0.95f, Legs: 0.62f, Trunk: 0.95f, Arms: 0.95f, Shoulders: 1.2f,
        Waist: 1.45f, Hips: 1.35f, Limbs: 1.05f, Paws: 1.25f, Head: 1.6f);

    /// <summary>
    /// Entries are set through the indexer, so an id written twice raises no error and the later
    /// plan wins; look for an id before adding it. Values in a "with" are final and not factors:
    /// 2011 has a Size of 1.1, not 0.88 * 1.1. The plans are made once and handed to every reader.
    /// Ids have gaps, so a lookup must be ready to find nothing.
    /// </summary>
    public static readonly IReadOnlyDictionary<int, IPlan> All = new Dictionary<int, IPlan>
    {
        [1024] = _pup with
        {
            Size = 0.75f, Leg = 10, Length = 7.5f, Coat = new(0xE0A850, 0xFCF0D8, 0xC88838), Tail = new(14, 2.5f, 60, 50, Tip: 0xFCF0D8), Head = _pup.Head with
            {
                Size = 1.15f, Snout = 3.2f,
            },
        },

        [2001] = _crab with { Size = 0.85f },
        [2002] = _crab with { Size = 1.08f, Coat = new(0x5890B0, 0xE8E8D0, 0x386080, 0xA8D8E0, Skin.Shell, Marking.Spots), Thorns = 2.6f, Eye = _stalkGlare },
        [2003] = new Serpent
        {
            Size = 1.1f, Coat = new(0x78A8F0, 0xF0F0FC, 0x5860D0, 0xFCA838, Skin.Shell), Girth = 5, Length = 24, Rise = 4.5f, Winding = 14, Fins = Fins.Frills,
            Head = new() { Snout = 0.8f, Girth = (3.4f, 2.6f), Nose = Nose.None, Eye = new(0x303060, 1.45f) },
        },
        [2004] = new Flier
        {
            Size = 0.85f, Coat = new(0xF4F4F4, 0xFFFFFF, 0x383C48, Skin: Skin.Plumes), HeadColour = 0xFCFCFC,
            WingColour = 0xB0BCCC, Eye = new(0xF0C840, 1, 0.5f),
        },
        [2005] = _crab with
        {
            Size = 1.45f, Coat = new(0x88986C, 0xECE0B8, 0x4C6450, 0xD8D8B0, Skin.Shell, Marking.Spots), Pride = 1.45f, Thorns = 3.2f, Eye = _stalkGlare,
        },

        [2010] = _vole,
        [2011] = _vole with
        {
            Size = 1.1f, Coat = new(0x9C9088, 0xF4ECE0, 0x686060), Girth = (7.6f, 9, 8.6f), Neck = (8.5f, 20), Slope = -2.6f, Head = _vole.Head with
            {
                Broad = 1.15f,
            },
        },
        [2012] = new Sprite(Guise.Scarecrow) { Coat = new(0x5880A8, 0xE0C898, 0x886038, 0xC84838), Eye = new(0xFFB030, 1.35f, 0.5f, Glows: true) },
        [2013] = new Sprite(Guise.Toadstool) { Coat = new(0xE0A858, 0xFCF0D8, 0xB07038) },
        [2014] = new Sprite(Guise.Toadstool) { Size = 1.25f, Coat = new(0xF04838, 0xFCF0E0, 0xB02830), Eye = new(0x782820, 1.4f, 0.6f, White: 0.25f) },
        [2015] = _goat with { Size = 0.9f },
        [2016] = _goat with
        {
            Size = 1.08f, Coat = new(0x70605C, 0xD0C4B4, 0x403838), Socks = 0x383030, Girth = (7.4f, 6.6f, 6), Ruff = 6,
            Head = _goat.Head with { Size = 1, Horns = Horns.Curled, HornSize = 1.1f, Eye = new(0xF04028, 1.3f, 0.8f), NoseColour = 0x504448 },
        },

        [2020] = _wolf,
        [2021] = _wolf with
        {
            Size = 1.1f, Coat = new(0x485468, 0x98B0B8, 0x242838, 0x58C0B0, Marking: Marking.Stripes), Socks = 0x282C3C, Tail = _wolf.Tail with
            {
                Tip = 0x78D8C8,
            },
            Head = _wolf.Head with { Eye = new(0x70F8D0, 1.25f, 0.85f) },
        },
        [2022] = new ManyLegs(Crawler.Spider) { Coat = new(0x8C6844, 0xC8AC80, 0x584030, 0xD8C078, Skin.Bark), Eye = new(0xE89830, 1.3f, 0.4f) },
        [2023] = new ManyLegs(Crawler.Spider)
        {
            Size = 1.15f, Pride = 1.3f, Coat = new(0x7048A0, 0xB098C8, 0x382850, 0xA8E838, Skin.Shell), Eye = new(0xF03838, 1.3f, 0.6f),
        },
        [2024] = _boar,
        [2025] = _boar with
        {
            Size = 1.3f, Coat = new(0x605458, 0xA09088, 0x383038), Socks = 0x302830, Mane = new(6, 0x682820, 0xD86038, 0.85f), Head = _boar.Head with
            {
                HornSize = 1.6f, NoseColour = 0xB88480,
            },
        },
        [2026] = new Giant(Bulk.Tree, _hulk with { Size = 1.25f, Shoulders = 1.4f, Limbs = 1.3f },
            new(0x8C6848, 0xB89868, 0x584030, 0x509040, Skin.Bark), new(0xF8E060, 1.05f, 0.45f, Glows: true)),
        [2027] = new Sprite(Guise.Lantern) { Size = 0.9f, Coat = new(0xE84830, 0xFFD878, 0x802820, 0xF0B038), Eye = new(0x985020, 3, White: 0.38f) },

        [2043] = new Giant(Bulk.Rock, _hulk with { Size = 1.25f, Legs = 0.8f, Shoulders = 1.35f, Arms = 1.1f, Limbs = 1.2f, Paws = 1.2f },
            new(0x8C90A0, 0xA8ACB8, 0x585C78, 0x503880, Skin.Stone), new(0xB888FF))
        {
            // The wolf's head brings its snout and breadth, but Traits is replaced and so the
            // cheeks are gone. This eye repeats the colour 0xB888FF given to the constructor
            // above; change both if the giant is to keep one colour. As it glows, it is painted
            // without pupil, white or highlight.
            Weapon = new(ItemKind.Spear, 2), Head = _wolf.Head with
            {
                Size = 0.8f, Ears = new(8, 2, 8), Eye = new(0xB888FF, 1.3f, 0.7f, Glows: true), Traits = Fangs,
            },
        },
        [2046] = new Flier
        {
            Size = 0.95f, Span = 22, Plump = 0.85f, Coat = new(0x68587C, 0xB8A0B0, 0x382C48), WingColour = 0xB06888, FeetColour = 0x483850, Beats = 3,
            Muzzle = new()
            {
                Size = 0.85f, Snout = 1.2f, Girth = (2.4f, 1.7f), NoseColour = 0xE098A0, Ears = new(8, 3, 24), Eye = new(0xF85040, 1.4f, 0.5f), Traits = Fangs,
            },
        },

        [2050] = new Giant(Bulk.Rock, _hulk, new(0x94988C, 0x80847C, 0xA0A498, 0x68A040, Skin.Stone, Marking.Moss), new(0xD8F868, 0.9f, 0.3f, Glows: true)),
        [2051] = new Sprite(Guise.Boulder)
        {
            Size = 1.2f, Coat = new(0xA89884, 0x887C70, 0x908070, Skin: Skin.Stone), Eye = new(0xFFB038, 1.9f, 0.7f, Glows: true),
        },
        [2052] = new Giant(Bulk.Rock, _hulk with { Size = 1.45f, Legs = 0.75f },
            new(0x788498, 0x606878, 0x98A4B4, Skin: Skin.Stone), new(0x58E0F8, 0.9f, 0.6f, Glows: true))
        {
            // In this coat the "dark" colour is lighter than the main one and the "pale" one is
            // darker. Since dark goes on what faces the sky and pale on what faces the ground, the
            // stone looks lit from above. 2050 and 3204 use the same reversal, so do not sort
            // these colours by brightness.
            Crystals = 7,
        },

        [2060] = _cat,
        [2061] = new Flier
        {
            Size = 1.35f, Span = 24, Neck = 4, Beats = 1.3f, Coat = new(0x685040, 0x987C60, 0x302828, Skin: Skin.Plumes),
            HeadColour = 0xE8A8A0, WingColour = 0x80644C,
            FeetColour = 0xD0B878, Beak = (4.4f, 1.8f, 0xE8D8A0), Eye = new(0xF0A820, 1, 0.85f), Ruffed = true,
        },
        [2062] = _goat with
        {
            Size = 1.1f, Coat = new(0xC88C50, 0xFCF4E4, 0x905C34), Leg = 14, Girth = (6, 5.1f, 5.5f), Limb = 1.15f, Socks = 0x60442C,
            Head = _goat.Head with { Horns = Horns.Lyre, NoseColour = 0x483838, Ears = new(5.6f, 1.7f, 58), Eye = new(0x583018, 1.4f), Traits = Blaze },
        },

        [2070] = new Giant(Bulk.Frog, _squat, new(0x68B048, 0xF0F0B8, 0x408040, 0xA85030, Skin.Shell), new(0xF0B828, 1.4f, 0.5f))
        {
            Weapon = new(ItemKind.Spear, 0),
        },
        [2071] = new Giant(Bulk.Frog, _squat with { Size = 0.88f }, new(0x50A0C0, 0xE0F4E8, 0x386898, 0x7848A8, Skin.Shell), new(0xF08838, 1.4f, -0.3f))
        {
            // The eye above has a Frown of -0.3, which tips the lid the other way: it lies at 1.1
            // - 0.216 - 0.15x, in radii, so 1.03 at the inner corner and 0.73 at the outer one.
            // The drooping outer corner gives this frog a sad look, where 2070 with 0.5 glares.
            Weapon = new(ItemKind.Staff, 1), Hatted = true,
        },
        [2072] = new Serpent
        {
            Size = 1.2f, Coat = new(0x78B048, 0xF4ECB0, 0x407838, 0x284830, Skin.Scales, Marking.Stripes),
            Head = _reptile with { Size = 0.9f, Broad = 1.1f, Snout = 3, NoseColour = 0x68A040, Traits = Fangs | Tongue },
        },
        [2073] = new Sprite(Guise.Octopus)
        {
            Size = 1.1f, Coat = new(0x6870B8, 0xE0C8E0, 0x404080, 0x78F0E0, Skin.Shell, Marking.Spots), Eye = new(0xF8D848, 2.1f, 0.5f, 0.6f),
        },
        [2074] = new Serpent
        {
            Size = 1.1f, Coat = new(0xE0E8F8, 0xFCFCFF, 0x8098E0, 0x6880E0, Skin.Scales), Girth = 6.2f,
            Length = 23, Rise = 0, Hover = 13, Winding = 22, Fins = Fins.Fish,
            Head = new() { Size = 1.28f, Tilt = 0, Snout = 1.4f, Girth = (3.1f, 1.9f), Nose = Nose.None, Eye = new(0xE8B838, 1.3f), Traits = Barbels },
        },

        [2080] = _lizard with { Size = 1.2f },
        [2081] = _lizard with
        {
            Size = 1.6f, Coat = new(0x504048, 0x985038, 0x302830, 0xF84818, Skin.Lava), Girth = (5.6f, 5.8f, 5), Limb = 2, Mane = new(5, 0x302830, 0xF87828, 1),
            Head = _reptile with { Horns = Horns.Swept, HornSize = 0.9f, NoseColour = 0x403038 },
        },
        [2082] = _fox with { Size = 1.05f, Coat = new(0x888084, 0xE8E0DC, 0x484048, 0xF05828) },
        [2083] = new ManyLegs(Crawler.Beetle)
        {
            Size = 1.3f, Coat = new(0xB04430, 0x684038, 0x48303C, 0xF88830, Skin.Lava), Eye = new(0xFFD040, 1.15f, 0.6f, Glows: true),
        },
        [2084] = new Sprite(Guise.Wisp)
        {
            Size = 1.1f, Coat = new(0x585058, 0x988888, 0x282430, 0xF85020, Skin.Sleek), Eye = new(0xFF9828, 1.6f, 0.7f, Glows: true),
        },
        [2085] = new Giant(Bulk.Demon, _hulk with { Size = 1.45f, Legs = 0.82f, Arms = 1.2f, Waist = 1.25f, Limbs = 1.35f, Paws = 1.35f },
            new(0xC84030, 0xE88858, 0x502028, 0xF85820, Skin.Sleek), new(0))
        {
            // This head is started afresh and not copied from a template, so whatever is not named
            // here has the default of a Muzzle. A Frown of 0.9 brings the lid down to the middle
            // of the eye at its inner corner, 1.1 - 0.648 - 0.45 = 0.002 radii, and leaves it at
            // 0.9 on the outer side.
            Head = new()
            {
                Size = 0.85f, Snout = 1.6f, Girth = (3.2f, 2.5f), Nose = Nose.Nostrils, NoseColour = 0x903028,
                Ears = new(4.5f, 1.4f, 85), Horns = Horns.Bull, HornSize = 1.25f,
                Eye = new(0xFFD838, 1.3f, 0.9f, Glows: true), Traits = Tusks,
            },
        },

        [2090] = new Sprite(Guise.Paper) { Coat = new(0xD8CCB8, 0xFCF8EC, 0x302C3C, 0xD03830), Eye = new(0x302028, 1, 0.6f) },
        [2092] = new Sprite(Guise.Lantern)
        {
            Size = 1.3f, Rank = 1, Coat = new(0x7048B0, 0xE0B8F8, 0x382860, 0x68D8C8), Eye = new(0xD83038, 2.7f, 0.3f, 0.6f, 0.25f),
        },
        [2093] = _fox with
        {
            Size = 1.35f, Coat = new(0xF0ECF8, 0xFFFFFF, 0xC0B0E8, 0xD03848), Socks = 0x8868C8, Ruff = 0,
            Tack = Tack.Collar, Tail = new(25, 3, 42, 20, Tip: 0x8868D8, Count: 9),
            Head = _fox.Head with { Eye = new(0xE03848, 1.3f, 0.65f, 0.7f) },
        },
        [2095] = _cat with
        {
            Size = 1.4f, Coat = new(0xB0B0A4, 0xD0CCC0, 0x5C988C, 0xC83830, Skin.Stone), Leg = 9,
            Girth = (7.6f, 6, 6.2f), Slope = 2, Limb = 2.5f, Socks = 0, Ruff = 0,
            Neck = (13, 56), Tail = new(15, 3.6f, 65, 18, Tip: 0x508C80), Tack = Tack.Collar,
            Head = _cat.Head with
            {
                Size = 1.35f, Snout = 2, Girth = (3.3f, 2.9f), NoseColour = 0x687068, Ears = default,
                Eye = new(0xF8C838, 1.3f, 0.7f), Traits = Fangs | Curls | Beard,
            },
        },

        [2901] = _crab with
        {
            Size = 2.8f, Coat = new(0xC83038, 0xF8DCB0, 0x801C38, 0xF8B850, Skin.Shell, Marking.Spots),
            Pride = 1.4f, Thorns = 3.6f, Crowned = true, Eye = _stalkGlare,
        },
        [2902] = _wolf with
        {
            Size = 2.15f, Coat = new(0x585C70, 0xE0E0E8, 0x2C2C3C), Girth = (7.6f, 5.3f, 5.7f), Slope = 2,
            Limb = 2, Ruff = 8.5f, Mane = new(5.5f, 0xB8BCD0, 0xFFFFFF, 0.4f),
            Head = _wolf.Head with { Eye = new(0x68D0F8, 1.25f, 0.85f), Traits = Fangs | Cheeks | Brows },
        },
        [2904] = _waterDragon with { Size = 2.3f, Coat = new(0x48A8B8, 0xF4F0D0, 0x286090, 0x58D8E0, Skin.Scales) },
        [2905] = new Sprite(Guise.Lantern)
        {
            Size = 2.6f, Rank = 2, Coat = new(0xC82838, 0xFFC060, 0x383058, 0xF06030), Eye = new(0xF0A818, 3, 0.45f, 0.8f, 0.15f),
        },

        [3001] = _pup with { Size = 0.7f, Coat = new(0xA0A8B4, 0xF8F4EC, 0x687080, 0x4888D0), Head = _pup.Head with { Eye = new(0x58A0D8, 1.4f) } },
        [3002] = _goat with { Size = 0.95f, Coat = new(0xC8A478, 0xF8F0E0, 0x987450, 0xB84838), Tack = Tack.Packs | Tack.Collar },
        [3003] = _waterDragon with
        {
            Size = 0.7f, Length = 36, Rise = 13, Hover = 14, Coat = new(0x70C8A0, 0xFCF4D0, 0x389888, 0xF8B858, Skin.Scales),
            Head = _dragon with { Size = 1.35f, Snout = 2.6f, HornSize = 0.45f, Eye = new(0x985820, 1.5f), Traits = Barbels },
        },
        [3004] = new Flier
        {
            Size = 0.68f, Span = 16, Plump = 1.15f, Beats = 3, Coat = new(0xB0B8D0, 0xE0E4F0, 0x505870, 0x58A898, Skin.Plumes, Marking.Dapples),
            HeadColour = 0x98A4C4,
            WingColour = 0xC8D0E0, FeetColour = 0xE87878, Beak = (2.2f, 0.2f, 0xE8B0A0), Eye = new(0xE87830, 1.1f),
        },

        [3101] = _steed with
        {
            Coat = new(0xD8A060, 0xFCF8EC, 0xB07840, 0x58A8C8, Marking: Marking.Dapples), Limb = 1.5f,
            Socks = 0xF8F0E0, Tail = new(7, 2.2f, 35, 15, Tip: 0xFFFFFF),
            Head = _steed.Head with
            {
                Tilt = 16, Snout = 4.6f, Girth = (2.8f, 1.8f), Nose = Nose.Button, Ears = new(6, 2, 62), Horns = Horns.Antlers, HornSize = 1.1f,
            },
        },
        [3102] = _steed with
        {
            Coat = new(0x9C5C38, 0xB87C50, 0x784028, 0x305898, Skin.Sleek), Socks = 0xF4F0E8,
            Mane = new(6, 0xE0D8C8, 0xFFFFFF), Tail = new(24, 3, -15, -24, Colour: 0xE8E0D4),
        },
        [3103] = _steed with
        {
            Coat = new(0xD04838, 0xF8DC98, 0x902838, 0x305860, Skin.Scales), Leg = 15, Limb = 2.3f,
            Hoofed = false, Socks = 0xF0B848, Ruff = 7, Mane = new(7, 0xE05828, 0xFCD858),
            Tail = new(34, 4.4f, -18, 22, false, Tip: 0xFCC848), Head = _dragon with { Size = 1.15f, Tilt = 12, Horns = Horns.Swept, HornSize = 1.2f },
        },

        [3201] = _fox with
        {
            Size = 0.8f, Coat = new(0xF08030, 0xFFF4E0, 0xD85020, 0xF84820), Head = _fox.Head with { Size = 1.12f, Eye = new(0xC87018, 1.4f, 0.2f) },
        },
        [3202] = new Sprite(Guise.Wisp) { Size = 0.8f, Coat = new(0x58B8F0, 0xE0F8FF, 0x3070D8, Skin: Skin.Shell), Eye = new(0x2858B0, 1.6f) },
        [3204] = new Giant(Bulk.Rock, _hulk with { Size = 0.85f, Head = 1.6f },
            new(0xC8A878, 0xA88860, 0xD8C098, Skin: Skin.Stone), new(0x68E8C0, 0.95f, Glows: true))
        {
            // Small as a whole but with a head of 1.6 instead of the hulk's 1.1, which gives it
            // the proportions of a young one. Its eye has no Frown, so the lid lies at 1.1 radii,
            // just above the top of the eye at 1.08, and the glow stays fully round.
            Crystals = 4,
        },
        [3205] = new Flier
        {
            Size = 0.95f, Coat = new(0x383850, 0x504C70, 0x8860D8, 0x9870F0, Skin.Plumes), HeadColour = 0x3C3C58, WingColour = 0x34344C, FeetColour = 0x686070,
            Beak = (5, 0.6f, 0x888498), Eye = new(0xC898FF, 1, 0.6f, Glows: true), Crested = true,
        },
    };
}
