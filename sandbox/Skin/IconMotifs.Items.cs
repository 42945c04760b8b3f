/*
 * Holds line-based text for drawings of weapons, armour, jewels and other items. IconMotifs.Read
 * parses it once, when the static field All is set. A line starting with # opens a drawing with
 * its name and optional angles; each line after it is one layer of material, shape and numbers,
 * split at single spaces. Later layers cover earlier ones, so line order is stacking order. Read
 * knows no comment syntax, so a note inside the text would be taken for a layer. These texts are
 * constants, so All can join them whatever order static fields are set in.
 */
namespace Zq.Sandbox.Skin;

// What lies in a bag.
internal static partial class IconMotifs
{
    /// <summary>
    /// Drawings stand on a 64 by 64 field and turn about its middle, 32,32, by the angles in the
    /// header. A weapon drawn upright along x = 32 may therefore pass the top and bottom edges: the
    /// spear's tip at y = -12 lies 44 from the middle, and a turn of 45 brings it to about 63,1,
    /// just inside the corner. Two or more angles repeat the whole drawing, as with dualswords at
    /// -45 and 45. Blades are mostly metal, which Icons.Stuff recolours by the icon's number, while
    /// gold, wood and leather stay as they are.
    /// </summary>
    private const string Weapons = """
        #sword 45
        metal p M28 6 L32 -4 L36 6 L35.6 42 L28.4 42 Z
        steel p M31.3 4 L32.7 4 L32.7 41 L31.3 41 Z
        gold b 19 41 26 5 2.5
        gold mo 19 43.5 3.2 3.2
        leather b 29.4 46 5.2 12 2
        gold o 32 61 4.2 4.2
        #greatsword 45
        metal p M24.5 6 L32 -8 L39.5 6 L37.5 40 L26.5 40 Z
        steel p M30.8 2 L33.2 2 L33 39 L31 39 Z
        gold p M14 38 Q32 46 50 38 L48 45 Q32 49 16 45 Z
        tint o 32 43 3.4 3.4
        leather b 29 47 6 14 2
        gold p M32 60 L37 65 L32 71 L27 65 Z
        #rapier 45
        metal p M30.4 6 L32 -8 L33.6 6 L33.6 44 L30.4 44 Z
        gold l 2.4 M22 50 Q20 40 32 41 Q44 40 42 50 Q38 56 33 58
        gold o 32 43 8 3.4
        leather b 30 46 4 13 2
        gold o 32 61 3.4 3.4
        #dagger 45
        metal p M27.5 16 L32 4 L36.5 16 L35 38 L29 38 Z
        steel p M31.4 14 L32.6 14 L32.6 37 L31.4 37 Z
        gold b 22 37 20 4.5 2
        leather b 29.4 41 5.2 12 2
        tint o 32 56 4 4
        #dualswords -45 45
        metal p M29 4 L32 -5 L35 4 L34.6 42 L29.4 42 Z
        gold b 22 41 20 4 2
        leather b 30 45 4 11 2
        gold o 32 58 3.6 3.6
        #blunt 45
        wood b 29.6 24 4.8 40 2
        gold b 28.6 26 6.8 3 1
        metal p M32 -4 L38 0 L45 4 L43 11 L45 18 L38 22 L32 26 L26 22 L19 18 L21 11 L19 4 L26 0 Z
        tint o 32 11 5 5
        gold o 32 64 3.6 3.6
        #spear 45
        wood b 30.2 12 3.6 58 1.8
        metal p M32 -12 L39 8 L34 17 L30 17 L25 8 Z
        steel p M31.3 -8 L32.7 -8 L32.7 16 L31.3 16 Z
        red p M27 17 L37 17 L40 28 L34 23 L32 30 L30 23 L24 28 Z
        gold b 28.6 15.5 6.8 3.6 1.4
        #staff 45
        wood b 29.8 6 4.4 62 2.2
        gold l 3.4 M24 10 Q20 -2 32 -6 Q44 -2 40 10
        gold b 28 9 8 4 1.6
        glow o 32 2 5.4 5.4
        gold b 28.6 50 6.8 3 1.2
        #wand 45
        wood b 30 20 4 38 2
        gold b 28.4 20 7.2 3.6 1.4
        glow p M32 -2 L35 7 L44 10 L35 13 L32 22 L29 13 L20 10 L29 7 Z
        gold o 32 59 3.2 3.2
        #bow 45
        white l 0.8 M20 -2 L20 66
        wood l 4.6 M20 -2 Q50 14 46 32 Q50 50 20 66
        metal l 2 M30 8 Q45 18 43 27
        metal l 2 M30 56 Q45 46 43 37
        leather b 42.4 26 6.4 12 2
        #crossbow 45
        white l 0.8 M6 22 L32 34 L58 22
        wood p M28.5 8 L35.5 8 L36.5 56 Q32 64 27.5 56 Z
        metal l 4.4 M6 22 Q18 6 32 10 Q46 6 58 22
        steel p M31 -6 L33 -6 L33 30 L31 30 Z
        gold b 27 34 10 4 1.5
        #fists
        leather p M10 40 Q8 28 18 26 L46 26 Q56 28 54 40 L50 56 L14 56 Z
        metal p M14 30 L17 4 L22 28 Z
        metal p M25 28 L29 1 L33 27 Z
        metal p M36 27 L42 3 L45 28 Z
        gold b 11 28 42 7 3
        gold b 13 46 38 5 2
        #fishingrod
        wood l 3.4 M10 58 L48 12
        wood l 1.8 M46 14 L58 4
        white l 0.8 M58 4 L56 40
        gold o 20 46 5 5
        red o 56 43 3.4 4
        steel l 1.6 M56 47 Q57 56 50 53
        #shield
        metal p M32 4 Q44 11 55 10 Q57 42 32 60 Q7 42 9 10 Q20 11 32 4 Z
        tint p M32 11 Q42 16 49 16 Q50 39 32 52 Q14 39 15 16 Q22 16 32 11 Z
        gold p M32 17 L36 27 L46 29 L38 35 L40 46 L32 40 L24 46 L26 35 L18 29 L28 27 Z
        #arrow -45 -30 -60
        wood b 30.9 10 2.2 44 1
        steel p M32 0 L37 12 L32 10 L27 12 Z
        tint p M30.4 44 L25 50 L25 60 L32 54 L39 60 L39 50 L33.6 44 Z

        """;

    /// <summary>
    /// No header here has an angle, so Read gives each drawing the single angle 0 and its layers
    /// keep to the upright field. Garments such as robe and cloak use tint for their main layer and
    /// change colour as a whole; plate uses metal, and leather keeps its hide with a tinted strip.
    /// The word leather is both a drawing's name and a material, which only the leading # tells
    /// apart. Path data may leave out a repeated command: in gloves, L47 40 46 58 draws two lines,
    /// to 47,40 and then to 46,58.
    /// </summary>
    private const string Armour = """
        #plate
        metal p M19 8 Q32 18 45 8 L57 17 L52 29 L46 27 L47 54 Q32 61 17 54 L18 27 L12 29 L7 17 Z
        tint p M32 18 L42 22 L41 38 L32 45 L23 38 L22 22 Z
        gold l 1.8 M19 10 Q32 20 45 10
        gold l 1.8 M18 50 Q32 57 46 50
        gold mo 14 20 2.6 2.6
        #leather
        leather p M20 8 Q32 16 44 8 L56 16 L52 30 L46 28 L47 55 L17 55 L18 28 L12 30 L8 16 Z
        tint p M28 14 L36 14 L36 54 L28 54 Z
        gold l 1.4 M27 22 L37 22 M27 30 L37 30 M27 38 L37 38
        leather b 16 43 32 6 2
        gold b 28 42 8 8 2
        #robe
        tint p M24 6 L40 6 L54 26 L48 32 L44 28 L52 58 L12 58 L20 28 L16 32 L10 26 Z
        white p M28 6 L36 6 L34 58 L30 58 Z
        gold b 21 30 22 4.5 2
        gold l 1.6 M13 55 L51 55
        #shirt
        tint p M22 10 Q32 18 42 10 L56 20 L50 32 L45 28 L45 56 L19 56 L19 28 L14 32 L8 20 Z
        white l 2 M23 12 Q32 20 41 12
        #jacket
        tint p M21 8 L30 12 L30 56 L16 56 L18 28 L12 31 L7 18 Z
        tint p M43 8 L34 12 L34 56 L48 56 L46 28 L52 31 L57 18 Z
        white p M28 10 L36 10 L34 30 L30 30 Z
        gold mo 27 36 1.6 1.6
        gold mo 27 44 1.6 1.6
        #legs
        metal p M17 8 L47 8 L50 57 L37 57 L32 28 L27 57 L14 57 Z
        gold b 16 7 32 6 2
        tint mo 23 36 4.4 5
        #boots
        leather p M12 8 L28 8 L28 40 L30 56 L6 56 Q5 48 12 44 Z
        leather p M36 8 L52 8 L52 44 Q59 48 58 56 L34 56 L36 40 Z
        metal mb 11 7 18 6 2
        tint ml 2 M12 30 L27 30
        #gloves
        tint p M18 58 L17 34 L10 24 Q10 18 16 21 L22 28 V9 Q24 4 27 9 L28 24 L30 6 Q33 2 36 6 V24 L39 9 Q43 5 45 10 L43 27 L48 17 Q52 15 53 20 L47 40 46 58 Z
        metal b 15 44 34 10 3
        gold l 1.6 M16 49 L48 49
        #helmet
        metal p M32 4 Q54 6 54 32 L52 52 L40 58 L38 38 L26 38 L24 58 L12 52 L10 32 Q10 6 32 4 Z
        dark p M16 28 L48 28 L46 36 L36 36 L35 54 L29 54 L28 36 L18 36 Z
        gold p M30 3 L34 3 L35 30 L29 30 Z
        tint p M32 -2 Q50 -2 56 14 Q44 6 32 7 Z
        #cap
        tint p M8 44 Q8 16 32 12 Q56 16 56 44 Q32 34 8 44 Z
        gold p M6 42 Q32 32 58 42 L58 49 Q32 40 6 49 Z
        white p M42 30 Q56 14 52 2 Q40 10 40 32 Z
        #cloak
        tint p M24 8 L40 8 L54 56 Q43 60 32 56 Q21 60 10 56 Z
        dark p M27 12 L37 12 L40 55 Q32 58 24 55 Z
        gold b 20 6 24 6 3
        gold mo 21 9 4 4
        #belt
        leather p M4 26 Q32 40 60 26 L60 38 Q32 53 4 38 Z
        gold b 22 29 20 19 3
        dark b 27 34 10 9 1.5
        tint o 32 38.5 3.6 3.6
        #hairornament
        gold l 2.6 M12 48 Q32 4 54 42
        tint p M32 14 Q42 6 46 16 Q54 22 44 28 Q40 38 32 30 Q24 38 20 28 Q10 22 18 16 Q22 6 32 14 Z
        gold o 32 21 5 5
        white mo 14 46 3 4

        """;

    /// <summary>
    /// Holes come from two outlines in one path that run in opposite directions. In ring, the outer
    /// arc of radius 19 runs one way and the inner one of 12.5 the other, which leaves a band 6.5
    /// wide; turned the same way, they would fill the middle. Each circle is one arc ending 0.01
    /// beside its start, because an arc whose two ends coincide draws nothing. In money the coins
    /// of a pile are listed from the bottom up, from y = 47 to 40 to 33, so that the upper ones
    /// cover the lower.
    /// </summary>
    private const string Jewels = """
        #ring
        gold p M32 20 A19 19 0 1 0 32.01 20 Z M32 27 A12.5 12.5 0 1 1 31.99 27 Z
        gold p M24 16 L40 16 L37 25 L27 25 Z
        glow p M32 4 L41 11 L32 21 L23 11 Z
        #earring
        gold l 2 M22 22 Q20 6 32 6 Q44 7 41 17
        gold o 24 26 4.4 4.4
        glow p M24 30 L33 42 L24 58 L15 42 Z
        gold l 1.6 M16 42 L32 42
        #necklace
        gold l 2.6 M10 6 Q10 36 32 40 Q54 36 54 6
        gold mo 14 24 2.4 2.4
        gold mo 21 33 2.4 2.4
        gold o 32 48 10 10
        glow o 32 48 6.4 6.4
        #bracelet
        gold p M4 32 Q4 14 32 14 Q60 14 60 32 Q60 52 32 52 Q4 52 4 32 Z M12 30 Q14 40 32 40 Q50 40 52 30 Q48 21 32 21 Q16 21 12 30 Z
        tint o 32 46 4 4
        tint mo 18 43 3 3
        #talisman
        red b 18 8 28 44 3
        gold b 21 11 22 38 2
        tint p M32 16 L39 30 L32 44 L25 30 Z
        gold l 1.6 M32 8 L32 2
        gold l 2 M26 52 L26 61 M32 52 L32 63 M38 52 L38 61
        #keepsake
        gold o 32 34 21 23
        tint o 32 34 16 18
        white p M32 24 Q40 14 44 24 Q46 34 32 46 Q18 34 20 24 Q24 14 32 24 Z
        gold o 32 8 4 4
        #gem
        glow p M18 12 L46 12 L58 27 L32 58 L6 27 Z
        white p M24 14 L40 14 L32 26 Z
        tint p M8 27 L24 27 L32 55 Z
        #crystal
        tint p M14 34 L20 20 L27 32 L25 56 L15 54 Z
        tint p M50 38 L45 26 L38 36 L39 56 L49 55 Z
        glow p M32 2 L41 17 L39 56 L25 56 L23 17 Z
        white p M31 6 L34 18 L32 50 L28 20 Z
        #money
        gold o 22 46 17 9
        gold o 22 39 17 9
        gold o 42 47 17 9
        gold o 42 40 17 9
        gold o 42 33 17 9
        gold o 31 22 17 15
        dark p M31 16 L37 22 L31 28 L25 22 Z

        """;

    /// <summary>
    /// The drawing called unknown must stay: IconMotifs.Unknown looks it up by that name, and
    /// Icons.Draw uses it for a motif that has no drawing. Weaponscroll and armorscroll share their
    /// first two layers and differ only in the glowing sign, so a change to the sheet belongs in
    /// both. Details are placed by sums over other layers: in wood, the log at 10,18 is 50 wide and
    /// 15 high, so its cut end sits at height 25.5, close to the right edge at x = 60. The blank
    /// last line ends the text with a line break; without it, the header that follows in the joined
    /// text would run into the last layer.
    /// </summary>
    private const string Things = """
        #unknown
        tint b 14 14 36 36 6
        gold p M32 20 L44 32 L32 44 L20 32 Z
        #potion
        steel b 27 4 10 6 2
        white p M28 9 L36 9 L36 22 Q50 28 50 44 Q50 60 32 60 Q14 60 14 44 Q14 28 28 22 Z
        glow p M18 38 L46 38 Q48 56 32 56 Q16 56 18 38 Z
        white o 24 46 2.4 3.4
        white o 37 49 1.6 1.6
        wood b 28 3 8 8 2
        #scroll
        paper p M16 12 L48 8 L48 50 L16 54 Z
        wood l 6 M14 12 L50 8
        wood l 6 M14 55 L50 51
        tint l 2 M22 22 L42 20 M22 29 L42 27 M22 36 L36 34
        tint o 40 42 4.4 4.4
        #weaponscroll
        paper p M15 10 L49 10 L49 54 L15 54 Z
        gold l 6 M12 10 L52 10 M12 54 L52 54
        glow p M30.5 20 L32 15 L33.5 20 L33.5 37 L38 37 L38 40 L33.4 40 L33.4 48 L30.6 48 L30.6 40 L26 40 L26 37 L30.5 37 Z
        #armorscroll
        paper p M15 10 L49 10 L49 54 L15 54 Z
        gold l 6 M12 10 L52 10 M12 54 L52 54
        glow p M32 17 L43 20 Q43 38 32 46 Q21 38 21 20 Z
        #blueprint
        tint p M10 14 L54 14 L54 52 L10 52 Z
        white l 1.3 M16 44 L26 44 L26 24 L38 24 L38 44 L48 44 M26 34 L38 34 M20 20 L20 28 M44 20 L48 20
        paper l 5 M10 13 L10 53
        #book
        tint p M10 10 L46 6 L54 12 L54 56 L18 60 L10 54 Z
        paper p M18 54 L53 50 L53 55 L19 59 Z
        gold p M32 18 L38 29 L32 40 L26 29 Z
        gold l 2 M14 11 L14 53
        #letter
        paper b 7 15 50 34 2
        paper p M7 16 L32 38 L57 16 Z
        tint o 32 37 6 6
        #ticket
        tint p M8 20 L56 14 L58 26 Q54 29 59 34 L60 44 L12 50 L10 40 Q15 35 9 31 Z
        white l 1.6 M18 30 L44 27 M20 38 L40 35.5
        gold p M49 22 L52 27 L57 28 L53 32 L54 37 L49 34 L45 37 L46 32 L42 29 L47 27 Z
        #key 45
        gold p M32 2 A11 11 0 1 0 32.01 2 Z M32 8 A5 5 0 1 1 31.99 8 Z
        gold b 29.8 22 4.4 38 2
        gold b 33 47 9 4 1
        gold b 33 54 7 4 1
        tint o 32 13 2 2
        #etc_gift_box
        red b 9 26 46 32 2
        red b 6 18 52 11 2
        gold b 28 18 8 40 0.5
        gold p M32 18 Q14 16 16 6 Q26 2 32 18 Q38 2 48 6 Q50 16 32 18 Z
        #dye
        steel b 16 30 32 26 6
        glow p M18 32 Q32 24 46 32 Q32 41 18 32 Z
        wood l 3.4 M38 30 L54 8
        tint p M33 34 Q33 26 40 26 L42 30 Q39 36 33 34 Z
        #henna
        skin p M18 62 L16 28 Q18 10 32 8 Q46 10 48 28 L46 62 Z
        tint l 3 M32 16 Q20 24 32 32 Q44 40 32 48 M32 16 Q44 24 32 32 Q20 40 32 48
        tint o 32 54 3 3
        #herb
        leaf p M31 58 Q12 46 10 24 Q28 26 32 48 Z
        leaf p M33 58 Q52 46 54 20 Q36 24 32 46 Z
        leaf p M32 50 Q20 28 32 4 Q44 28 32 50 Z
        tint o 32 16 4.4 4.4
        tint mo 18 34 3.2 3.2
        #seed
        leather p M16 26 Q32 34 48 26 Q60 58 32 60 Q4 58 16 26 Z
        tint o 26 24 6 4
        tint o 38 24 6 4
        tint o 32 19 6 4
        gold l 2.4 M14 27 Q32 35 50 27
        #crop
        leaf l 3 M32 62 L32 26 M32 44 Q20 40 14 46 M32 38 Q44 34 50 40
        tint o 32 14 6 10
        tint mo 23 24 5 8
        tint mo 21 38 4 6
        #fish
        tint p M4 32 Q22 8 44 28 L60 16 L56 33 L61 50 L44 38 Q22 56 4 32 Z
        white p M10 34 Q24 44 40 38 Q22 52 10 34 Z
        dark o 15 29 2.4 2.4
        steel l 1.4 M24 22 Q29 32 24 42 M32 23 Q36 32 32 41
        #bait
        tint l 7 M18 50 Q8 38 22 32 Q40 26 34 16 Q30 8 44 10
        steel l 2 M44 10 L52 24 Q54 40 44 40
        dark o 45 10 1.6 1.6
        #bone -40
        bone p M27 14 Q18 12 20 5 Q27 -2 32 6 Q37 -2 44 5 Q46 12 37 14 L36 48 Q46 52 43 59 Q36 65 32 57 Q28 65 21 59 Q18 52 28 48 Z
        tint b 28.5 28 7 4 1
        #ore
        earth p M8 44 L16 20 L34 10 L52 22 L58 44 L42 56 L18 56 Z
        earth p M16 20 L34 28 L30 54 L10 44 Z
        glow p M36 20 L46 26 L42 36 L34 32 Z
        glow p M20 36 L28 38 L25 47 L18 44 Z
        #wood
        wood b 6 34 50 15 7
        wood b 10 18 50 15 7
        paper o 56 25.5 4.6 7
        tint o 52 41.5 4.6 7
        #cloth
        tint p M8 20 L38 10 L56 20 L56 46 L26 57 L8 46 Z
        tint p M8 20 L26 30 L26 57 L8 46 Z
        white l 1.4 M26 38 L56 28 M26 46 L56 36
        #pet
        glow o 32 38 17 21
        white p M20 34 L26 29 L32 34 L38 29 L44 34 L38 39 L32 34 L26 39 Z
        wood l 5 M10 54 Q32 66 54 54
        wood l 4 M8 49 Q32 60 56 49
        #soulshot 45
        gold p M24 30 L24 58 L40 58 L40 30 Z
        glow p M24 30 Q24 8 32 0 Q40 8 40 30 Z
        dark l 1.6 M24 52 L40 52
        gold b 22.5 56 19 5 1.5
        #spiritshot 45
        steel p M24 34 L24 58 L40 58 L40 34 Z
        glow p M32 -2 L42 16 L37 34 L27 34 L22 16 Z
        white p M32 2 L35 16 L32 31 L29 16 Z
        steel b 22.5 56 19 5 1.5

        """;
}
