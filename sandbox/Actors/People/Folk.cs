/*
 * Holds the table of playable bodies and what follows from a body's key and race. Bodies, Face and
 * Hair read from it; nothing here builds geometry. Hairdos sorts the body's own style to the front
 * and, the sort being stable, leaves the rest in list order: FMagic gets Bob, Ponytail, Long,
 * Pigtails, Buns, Braid, Crown. Those positions number the hair files, so changing the lists or a
 * body's Hairdo changes which style a file number means.
 */
using static Zq.Sandbox.Actors.Hairdo;

namespace Zq.Sandbox.Actors;

/// <summary>
/// The numeric values index the rows of hair colours here and of face colours in Face, so a new or
/// moved race needs its row at the same place in both tables.
/// </summary>
public enum Race { Human, Elf, DarkElf, Orc, Dwarf, Tirhan }

/// <summary>One of the sixteen bodies that players wear, with the clothes in which it comes into the world.</summary>
/// <param name="Hairdo">The first on offer.</param>
public sealed record Folk(string Key, Race Race, int Skin, Hairdo Hairdo, Outfit Clothes, Physique Physique)
{
    /// <summary>
    /// The key does three jobs: Get finds a body by it, its first letter tells the sex, and Bodies
    /// begins the names of files and parts with it. Renaming one therefore renames its output too.
    /// </summary>
    public static readonly Folk[] All =
    [
        // Second lines: size, legs, trunk, arms, shoulders, waist, hips, limbs, paws, head.
        new("MFighter", Race.Human, 0xEDBD98, Tousled, new(Cut.Tunic, 0, 0x3F74A0, 0x77654F, 0xE2C070),
            new(1.00f, 1.00f, 1.00f, 1.03f, 1.10f, 1.06f, 1.03f, 1.12f, 1.12f, 0.99f)),
        new("FFighter", Race.Human, 0xF7CFB2, Ponytail, new(Cut.Tunic, 0, 0xBC4A42, 0x5A4A52, 0xF0DCB0),
            new(0.95f, 1.06f, 0.93f, 0.98f, 0.85f, 0.80f, 1.00f, 0.85f, 0.88f, 1.02f)),
        new("MMagic", Race.Human, 0xF2C9A8, Topknot, new(Cut.Robe, 0, 0xE6E0D0, 0x45608E, 0xC8A560),
            new(0.98f, 1.02f, 0.99f, 1.00f, 0.96f, 0.92f, 0.92f, 0.92f, 0.96f, 0.98f)),
        new("FMagic", Race.Human, 0xFAD8C0, Bob, new(Cut.Robe, 0, 0xF4E6DC, 0xD07890, 0xE4C078),
            new(0.91f, 1.03f, 0.92f, 0.96f, 0.80f, 0.76f, 0.92f, 0.78f, 0.80f, 1.04f)),
        new("MElf", Race.Elf, 0xF8DCC2, Flowing, new(Cut.Tunic, 1, 0x4C9CA0, 0x5C6858, 0xEEDC9A),
            new(1.02f, 1.10f, 0.98f, 1.05f, 0.99f, 0.88f, 0.91f, 0.92f, 0.98f, 0.92f)),
        new("FElf", Race.Elf, 0xFDE4D0, Long, new(Cut.Tunic, 1, 0xEEF2E2, 0x6CAE90, 0xD8BC68),
            new(0.98f, 1.14f, 0.92f, 1.00f, 0.81f, 0.74f, 0.94f, 0.78f, 0.82f, 0.95f)),
        new("MDarkElf", Race.DarkElf, 0x9C9CC0, Spiky, new(Cut.Leather, 0, 0x4A3C66, 0x34303E, 0xC0C4D8),
            new(1.02f, 1.08f, 1.00f, 1.07f, 1.04f, 0.86f, 0.88f, 0.92f, 0.98f, 0.92f)),
        new("FDarkElf", Race.DarkElf, 0xACA8D0, Crown, new(Cut.Leather, 0, 0x74305E, 0x34303E, 0xD0CCE0),
            new(0.99f, 1.13f, 0.93f, 1.02f, 0.83f, 0.72f, 0.98f, 0.77f, 0.80f, 0.94f)),
        new("MOrc", Race.Orc, 0x84A464, Crest, new(Cut.Hide, 0, 0x94482E, 0x54463A, 0xE4D8B8),
            new(1.10f, 0.94f, 1.06f, 1.12f, 1.44f, 1.18f, 1.10f, 1.46f, 1.36f, 0.92f)),
        new("FOrc", Race.Orc, 0x98B878, Braid, new(Cut.Hide, 0, 0xA85832, 0x54463A, 0xE4D8B8),
            new(1.05f, 1.04f, 0.97f, 1.04f, 0.98f, 0.86f, 1.04f, 0.98f, 0.98f, 0.92f)),
        new("MShaman", Race.Orc, 0x7CA084, Flowing, new(Cut.Hide, 1, 0x36787C, 0xB09060, 0xE8A040),
            new(1.06f, 0.95f, 1.04f, 1.12f, 1.26f, 1.10f, 1.04f, 1.22f, 1.24f, 0.95f)),
        new("FShaman", Race.Orc, 0x90B498, Buns, new(Cut.Hide, 1, 0xC89438, 0x7C4434, 0x48A8A0),
            new(1.01f, 1.03f, 0.96f, 1.03f, 0.91f, 0.82f, 1.00f, 0.89f, 0.92f, 0.95f)),
        new("MDwarf", Race.Dwarf, 0xE8AC88, Topknot, new(Cut.Tunic, 0, 0xB87A30, 0x505C68, 0xE8D8A8),
            new(0.98f, 0.56f, 0.90f, 0.88f, 1.34f, 1.56f, 1.38f, 1.36f, 1.28f, 1.06f)),
        new("FDwarf", Race.Dwarf, 0xF8C8A8, Pigtails, new(Cut.Tunic, 0, 0xE8A43C, 0x4E7C78, 0xFFF0D0),
            new(0.90f, 0.68f, 0.78f, 0.80f, 0.88f, 0.98f, 1.04f, 0.94f, 0.98f, 1.14f)),
        new("MTirhan", Race.Tirhan, 0xE4D4D0, Tousled, new(Cut.Leather, 0, 0x3C4654, 0x8C3038, 0xC8B088),
            new(1.00f, 1.07f, 0.98f, 1.04f, 1.02f, 0.88f, 0.90f, 0.93f, 0.98f, 0.94f)),
        new("FTirhan", Race.Tirhan, 0xF0E0E0, Bob, new(Cut.Leather, 0, 0xDCD8E0, 0x484070, 0xB89858),
            new(0.94f, 1.11f, 0.91f, 0.99f, 0.82f, 0.76f, 0.95f, 0.80f, 0.84f, 0.99f)),
    ];

    /// <summary>By race.</summary>
    private static readonly int[][] _hairColours =
    [
        [0x7C5032, 0x38343F, 0xD8AC60, 0xA8482C],
        [0xF0D488, 0xE4E8EE, 0xB88450, 0x9CC8A0],
        [0xECECF6, 0x38304C, 0xA888D0, 0x88B0D0],
        [0x34292A, 0x9C3422, 0x7A5A38, 0xC8C4B8],
        [0xC8602A, 0x5E3E2A, 0xE8C070, 0xE0DCD8],
        [0x4A4468, 0xC4C8DC, 0xA04060, 0x68A0B0],
    ];

    /// <summary>
    /// Matches the key exactly, case included, and throws InvalidOperationException when no body
    /// has it.
    /// </summary>
    public static Folk Get(string key) => All.First(folk => folk.Key == key);

    /// <summary>
    /// Rests on each key in the table starting with F or M; any other first letter would count as
    /// male.
    /// </summary>
    public bool Female => Key[0] == 'F';

    /// <summary>
    /// Makes Hair add the beard to the front piece, whichever style is chosen.
    /// </summary>
    public bool Bearded => Race == Race.Dwarf && !Female;

    /// <summary>
    /// Hands out the shared row itself, not a copy, so callers must not write to it. A position in
    /// it is the colour number in the names of hair textures, where 0 is the colour the model
    /// wears.
    /// </summary>
    public int[] HairColours => _hairColours[(int)Race];

    /// <summary>Five for men and seven for women, as the form for a new character lists them.</summary>
    public Hairdo[] Hairdos =>
        [.. (Female ? [Ponytail, Long, Bob, Pigtails, Buns, Braid, Crown] : new[] { Tousled, Topknot, Flowing, Spiky, Crest })
            .OrderBy(style => style != Hairdo)];
}
