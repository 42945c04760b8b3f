namespace Zq.Sandbox.Skin;

/// <summary>The drawings behind the icons: a name (with the angles at which it is drawn), then its layers from back to front.</summary>
internal static class IconMotifs
{
    public readonly record struct Layer(string Material, string Shape, string Numbers);
    public readonly record struct Drawing(float[] Turns, List<Layer> Layers);

    public static readonly Dictionary<string, Drawing> All = Read(Weapons + Armour + Jewels + Things + Skills + Actions);
    public static Drawing Unknown => All["unknown"];

    private static Dictionary<string, Drawing> Read(string text)
    {
        var all = new Dictionary<string, Drawing>();
        List<Layer> layers = [];
        foreach (var line in text.Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries))
        {
            if (line[0] == '#')
            {
                var words = line[1..].Split(' ');
                layers = [];
                all[words[0]] = new Drawing(words.Length > 1 ? [.. words[1..].Select(float.Parse)] : [0], layers);
                continue;
            }
            var parts = line.Split(' ', 3);
            layers.Add(new Layer(parts[0], parts[1], parts[2]));
        }
        return all;
    }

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
        tint p M18 58 L17 34 L10 24 Q10 18 16 21 L22 28 L22 9 Q24 4 27 9 L28 24 L30 6 Q33 2 36 6 L36 24 L39 9 Q43 5 45 10 L43 27 L48 17 Q52 15 53 20 L47 40 L46 58 Z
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

    private const string Skills = """
        #skill_fire
        glow p M32 4 Q36 16 46 24 Q56 34 50 48 Q44 60 32 60 Q18 60 13 47 Q9 33 20 24 Q20 32 26 34 Q24 18 32 4 Z
        core p M33 28 Q34 36 40 41 Q44 49 38 54 Q32 58 26 54 Q20 47 27 40 Q28 44 31 44 Q29 36 33 28 Z
        #skill_water
        glow p M32 4 Q52 30 50 42 Q48 60 32 60 Q16 60 14 42 Q12 30 32 4 Z
        core p M24 38 Q22 50 32 54 Q26 46 24 38 Z
        #skill_wind
        glow l 5 M8 24 L40 24 Q52 24 50 14 Q47 7 40 11
        glow l 5 M12 36 L50 36 Q60 38 56 47 Q50 54 44 48
        core l 4 M6 48 L32 48 Q40 50 36 57
        #skill_earth
        glow p M4 56 L18 24 L26 36 L36 8 L48 34 L52 28 L62 56 Z
        core p M36 8 L40 26 L35 34 L31 24 Z
        #skill_light
        glow p M32 2 L37 24 L60 32 L37 40 L32 62 L27 40 L4 32 L27 24 Z
        core o 32 32 8 8
        #skill_dark
        glow p M40 6 Q14 8 14 34 Q16 58 42 58 Q30 50 28 34 Q28 16 40 6 Z
        core p M46 22 L49 30 L57 32 L49 35 L46 43 L43 35 L35 32 L43 30 Z
        #skill_heal
        glow b 24 8 16 48 4
        glow b 8 24 48 16 4
        core b 28 28 8 8 2
        #skill_bless
        glow p M32 20 Q22 4 6 10 Q6 30 22 38 Q10 40 12 48 Q24 50 32 40 Q40 50 52 48 Q54 40 42 38 Q58 30 58 10 Q42 4 32 20 Z
        core o 32 30 4.4 12
        #skill_curse
        bone p M32 6 Q52 8 52 28 Q52 38 45 42 L44 54 L20 54 L19 42 Q12 38 12 28 Q12 8 32 6 Z
        dark mo 24 28 5.4 6
        dark p M32 35 L35 42 L29 42 Z
        glow mo 24 28 2 2
        dark l 1.6 M27 47 L27 54 M32 47 L32 54 M37 47 L37 54
        #skill_mind
        glow p M4 32 Q18 12 32 12 Q46 12 60 32 Q46 52 32 52 Q18 52 4 32 Z
        core o 32 32 11 11
        dark o 32 32 5 5
        #skill_body
        skin p M8 50 Q6 30 22 30 Q22 14 30 10 Q40 6 42 14 L36 20 L40 30 Q58 26 57 42 Q52 58 30 56 Q16 58 8 50 Z
        glow l 2.4 M24 34 Q34 30 40 40
        #skill_roar
        gold p M8 30 L16 8 L26 18 L38 18 L48 8 L56 30 L46 54 L32 60 L18 54 Z
        dark p M20 40 L44 40 L40 54 L24 54 Z
        white p M21 40 L25 40 L23 47 Z M39 40 L43 40 L41 47 Z
        glow mp M17 28 L27 32 L20 34 Z
        #skill_summon
        glow p M32 4 A28 28 0 1 0 32.01 4 Z M32 9 A23 23 0 1 1 31.99 9 Z
        core p M32 10 L37 26 L53 26 L40 36 L45 52 L32 42 L19 52 L24 36 L11 26 L27 26 Z
        #skill_song
        glow l 5 M22 50 L22 14 L50 8 L50 44
        glow o 16 50 8 6
        glow o 44 45 8 6
        core l 4 M22 22 L50 16
        #skill_dance
        glow o 36 9 6 6
        glow l 6 M34 20 L30 36 L40 46 L34 60
        glow l 5 M30 36 L16 44 L8 36
        core l 4.4 M34 22 L50 14 L56 24 M33 22 L18 24 L12 12
        #skill_clan
        wood b 12 4 4 56 2
        glow p M16 8 L56 8 L48 22 L56 36 L16 36 Z
        core p M32 12 L35 19 L42 20 L37 25 L38 32 L32 28 L26 32 L27 25 L22 20 L29 19 Z
        #skill_craft
        wood p M28 26 L34 26 L36 60 L27 60 Z
        steel p M10 8 L46 8 Q56 10 58 20 L46 20 L44 26 L10 26 Z
        glow p M8 50 L14 44 L12 52 L20 54 L10 58 Z
        #skill_fishing
        steel l 4 M38 6 L38 40 Q36 56 22 52 Q12 48 14 36
        steel p M14 30 L8 40 L20 40 Z
        glow o 38 8 5 5
        core l 2 M4 58 Q14 52 24 58 Q34 64 44 58 Q54 52 62 58
        #skill_potion
        white p M27 8 L37 8 L37 22 Q52 30 50 46 Q46 60 32 60 Q18 60 14 46 Q12 30 27 22 Z
        glow p M18 40 L46 40 Q46 56 32 56 Q18 56 18 40 Z
        wood b 26 4 12 7 2
        #skill_penalty
        steel p M32 4 A11 14 0 0 0 21 18 L21 28 L27 28 L27 18 Q28 10 32 10 Q36 10 37 18 L37 28 L43 28 L43 18 A11 14 0 0 0 32 4 Z
        iron b 12 27 40 31 4
        glow p M32 35 A5 5 0 0 0 29 44 L27 52 L37 52 L35 44 A5 5 0 0 0 32 35 Z
        #skill_soulshot 45
        gold b 24 32 16 28 2
        glow p M24 32 Q24 8 32 -2 Q40 8 40 32 Z
        core p M32 6 Q36 16 36 30 L28 30 Q28 16 32 6 Z
        #skill_spiritshot 45
        steel b 24 36 16 24 2
        glow p M32 -4 L43 16 L37 36 L27 36 L21 16 Z
        core p M32 2 L36 16 L32 32 L28 16 Z
        #skill_focus
        glow p M32 6 A26 26 0 1 0 32.01 6 Z M32 12 A20 20 0 1 1 31.99 12 Z
        glow p M32 20 A12 12 0 1 0 32.01 20 Z M32 25 A7 7 0 1 1 31.99 25 Z
        core l 3 M32 0 L32 14 M32 50 L32 64 M0 32 L14 32 M50 32 L64 32
        #skill_mastery
        steel p M10 6 L16 6 L50 44 L44 50 Z
        steel p M54 6 L48 6 L14 44 L20 50 Z
        gold ml 4.4 M38 54 L54 38
        gold ml 5 M48 48 L57 57
        #skill_shot 45
        glow l 3 M22 30 L22 56 M42 30 L42 56
        wood b 30.6 14 2.8 50 1
        steel p M32 -6 L41 14 L32 10 L23 14 Z
        core p M30.6 50 L25 56 L25 66 L32 60 L39 66 L39 56 L33.4 50 Z
        #skill_slash
        glow p M6 58 Q12 14 60 4 Q30 22 20 58 Z
        core p M10 56 Q20 22 56 6 Q28 22 16 56 Z
        #skill_smash
        glow p M32 2 L37 18 L50 8 L46 24 L62 26 L48 35 L58 50 L42 45 L38 62 L30 47 L16 58 L20 42 L2 40 L17 31 L6 16 L24 21 Z
        core p M32 20 L36 28 L45 30 L37 35 L38 44 L31 38 L23 42 L26 34 L19 28 L28 28 Z
        #skill_stab 45
        glow l 2.6 M20 8 L20 34 M44 8 L44 34
        steel p M27 14 L32 -6 L37 14 L35.5 42 L28.5 42 Z
        gold b 21 41 22 4.6 2
        leather b 29.4 46 5.2 12 2
        core p M31.2 -2 L32.8 -2 L33 40 L31 40 Z
        #skill_taunt
        glow p M12 8 L52 8 Q58 8 58 14 L58 38 Q58 44 52 44 L34 44 L22 58 L22 44 L12 44 Q6 44 6 38 L6 14 Q6 8 12 8 Z
        core b 28.5 13 7 18 3
        core o 32 37 3.8 3.6

        """;

    private const string Actions = """
        #action_sit
        gold o 26 13 7 7
        gold l 7.5 M25 25 L26 42 L44 43 L45 58
        gold l 5 M26 28 L38 35
        wood b 10 46 26 5 2
        wood ml 4 M14 50 L14 60
        #action_run
        gold o 42 10 7 7
        gold l 7.5 M37 21 L28 38 L42 46 L38 60
        gold l 7 M28 38 L18 48 L6 46
        gold l 5 M36 22 L48 30 L56 24 M35 22 L22 20 L16 30
        #action_attack 45
        steel p M27.5 8 L32 -6 L36.5 8 L35 42 L29 42 Z
        red b 20 41 24 5 2
        leather b 29.4 46 5.2 12 2
        gold o 32 61 4 4
        #action_pickup
        skin p M12 6 L40 6 Q50 10 50 24 L48 38 L42 38 L42 26 L38 40 L32 40 L33 26 L27 38 L21 36 L24 22 L14 28 L8 22 Z
        gold o 32 52 14 7
        gold o 32 48 14 7
        #action_assist
        gold o 22 14 6 6
        gold l 6 M22 24 L22 42 L16 58 M22 42 L28 58 M22 27 L36 24
        tint o 44 18 5.4 5.4
        tint l 5.4 M44 27 L44 43 L38 58 M44 43 L50 58 M44 30 L56 22
        #action_invite
        gold o 24 18 8 8
        gold p M8 56 Q8 32 24 32 Q40 32 40 56 Z
        leaf b 46 16 5 20 2
        leaf b 38.5 23.5 20 5 2
        #action_leave
        gold o 24 18 8 8
        gold p M8 56 Q8 32 24 32 Q40 32 40 56 Z
        red b 40 23.5 19 5.4 2
        #action_leader
        gold o 32 28 8 8
        gold p M14 60 Q14 41 32 41 Q50 41 50 60 Z
        tint p M18 20 L16 4 L25 11 L32 1 L39 11 L48 4 L46 20 Z
        #action_trade
        gold p M6 20 L40 20 L40 11 L58 25 L40 38 L40 29 L6 29 Z
        tint p M58 42 L24 42 L24 34 L6 47 L24 60 L24 51 L58 51 Z
        #action_ally
        gold o 20 16 7 7
        tint o 44 16 7 7
        gold l 8 M20 30 L20 44 M20 31 L32 37
        tint l 8 M44 30 L44 44 M44 31 L32 37
        gold l 6 M20 44 L16 58 M20 44 L25 58
        tint l 6 M44 44 L39 58 M44 44 L48 58
        #action_bite
        white p M8 16 Q32 4 56 16 L50 20 L46 32 L40 21 L36 32 L32 22 L28 32 L24 21 L18 32 L14 20 Z
        white p M8 48 Q32 60 56 48 L50 44 L46 33 L40 43 L36 34 L32 43 L28 34 L24 43 L18 33 L14 44 Z
        #action_bookmark
        paper b 10 8 44 48 3
        tint p M20 8 L32 8 L32 34 L26 28 L20 34 Z
        gold l 2 M37 20 L48 20 M37 28 L48 28 M18 42 L48 42
        #action_bow
        gold o 46 24 7 7
        gold l 7.5 M38 24 L20 28 L20 42 L18 60
        gold l 6 M21 42 L26 60
        gold l 5 M36 26 L36 40
        #action_bulk
        leather p M20 18 Q32 24 44 18 Q58 52 32 58 Q6 52 20 18 Z
        gold l 3 M19 19 Q32 26 45 19
        gold p M32 30 L40 40 L32 50 L24 40 Z
        tint o 51 14 7 7
        #action_buy
        gold o 22 36 15 15
        dark p M22 29 L29 36 L22 43 L15 36 Z
        leaf p M47 10 L60 26 L52 26 L52 54 L42 54 L42 26 L34 26 Z
        #action_sell
        gold o 22 36 15 15
        dark p M22 29 L29 36 L22 43 L15 36 Z
        red p M47 56 L60 40 L52 40 L52 12 L42 12 L42 40 L34 40 Z
        #action_charge
        glow p M36 2 L14 36 L29 36 L24 62 L50 26 L34 26 Z
        #action_charm
        red p M32 22 Q40 4 54 12 Q64 26 32 58 Q0 26 10 12 Q24 4 32 22 Z
        white o 20 20 4 3
        #action_clap
        skin p M14 58 L8 32 L14 10 Q18 6 20 12 L20 28 L30 8 Q35 6 35 12 L28 32 L36 24 Q41 24 39 30 L30 52 Z
        skin p M48 60 L56 34 L50 14 Q46 10 44 15 L44 32 L34 26 Q30 28 33 33 L36 54 Z
        gold l 2.6 M40 4 L42 10 M50 3 L48 9 M58 10 L53 13
        #action_couplebow
        gold o 22 20 6 6
        gold l 6 M16 24 L8 34 L8 58 M16 26 L20 36
        tint o 42 20 6 6
        tint l 6 M48 24 L56 34 L56 58 M48 26 L44 36
        #action_coupledance
        gold o 22 12 6 6
        gold l 6 M22 23 L20 40 L12 58 M20 40 L28 56 M22 26 L34 18
        tint o 44 12 6 6
        tint l 6 M43 23 L45 40 L52 58 M45 40 L38 56 M43 26 L34 18
        #action_highfive
        gold o 16 18 6 6
        gold l 6 M16 29 L16 44 L10 60 M16 44 L22 60 M16 31 L30 16
        tint o 48 18 6 6
        tint l 6 M48 29 L48 44 L42 60 M48 44 L54 60 M48 31 L34 16
        white p M32 2 L34 9 L41 8 L36 13 L32 19 L28 13 L23 8 L30 9 Z
        #action_dance
        gold o 36 10 7 7
        gold l 7.5 M34 22 L30 38
        gold l 6.4 M30 38 L42 46 L38 60 M30 38 L18 48 L8 42
        gold l 5 M34 24 L50 18 L54 6 M34 24 L18 26 L14 14
        #action_duel -45 45
        steel p M29 6 L32 -4 L35 6 L34.6 42 L29.4 42 Z
        red b 22 41 20 4 2
        leather b 30 45 4 12 2
        #action_partyduel -45 45 0
        steel p M29.6 6 L32 -4 L34.4 6 L34 42 L30 42 Z
        tint b 23 41 18 4 2
        leather b 30 45 4 12 2
        #action_follow
        gold o 40 12 6 6
        gold l 6 M40 23 L40 40 L34 58 M40 40 L47 58 M40 27 L50 34
        tint o 12 52 4.4 4.4
        tint o 20 42 3.6 3.6
        tint o 14 34 3 3
        tint o 22 26 2.4 2.4
        #action_game
        white p M10 22 L34 12 L56 22 L56 46 L32 58 L10 46 Z
        white p M10 22 L32 33 L32 58 L10 46 Z
        dark o 33 22 4.4 2.8
        dark o 17 33 2.4 3.4
        dark o 25 47 2.4 3.4
        dark o 44 42 2.8 3.8
        #action_guard
        steel p M32 5 L54 11 Q54 43 32 59 Q10 43 10 11 Z
        tint p M32 12 L47 16 Q47 39 32 51 Q17 39 17 16 Z
        #action_kick
        gold o 20 12 7 7
        gold l 7.5 M21 24 L24 38 L20 60
        gold l 7 M24 38 L42 32 L58 22
        gold l 5 M21 26 L34 24 M21 26 L8 32
        #action_laugh
        gold o 32 32 26 26
        dark l 3.4 M16 26 L24 22 L26 28 M48 26 L40 22 L38 28
        dark p M14 36 L50 36 Q48 54 32 54 Q16 54 14 36 Z
        white p M18 37 L46 37 L45 42 L19 42 Z
        #action_sad
        gold o 32 32 26 26
        dark mo 22 27 3.2 4.2
        dark l 3 M20 48 Q32 38 44 48
        glow p M46 32 Q52 42 46 46 Q40 42 46 32 Z
        #action_shy
        gold o 32 32 26 26
        dark l 3 M17 28 Q22 24 27 28 M37 28 Q42 24 47 28
        red mo 18 37 5 3
        dark l 3 M26 44 Q32 48 38 44
        #action_unaware
        gold o 32 32 26 26
        dark mo 22 27 3.2 3.8
        dark l 3 M24 46 L40 42
        tint p M46 2 Q60 2 58 14 Q54 18 53 23 L48 23 Q48 16 52 12 Q52 7 45 8 Z M48 26 L53 26 L53 31 L48 31 Z
        #action_nod
        gold o 32 26 20 20
        dark l 3 M22 24 Q26 28 30 24 M34 24 Q38 28 42 24
        dark l 2.6 M26 34 Q32 39 38 34
        tint p M26 48 L38 48 L38 53 L44 53 L32 63 L20 53 L26 53 Z
        #action_yes
        leaf l 9 M12 34 L26 50 L52 14
        #action_no
        red l 9 M14 14 L50 50 M50 14 L14 50
        #action_match
        gold o 20 20 7 7
        gold p M6 50 Q6 32 20 32 Q34 32 34 50 Z
        tint p M44 22 A12 12 0 1 0 44.01 22 Z M44 27 A7 7 0 1 1 43.99 27 Z
        tint l 5 M52 42 L60 54
        #action_search
        tint p M26 6 A20 20 0 1 0 26.01 6 Z M26 13 A13 13 0 1 1 25.99 13 Z
        gold l 8 M42 42 L57 57
        #action_next
        gold p M8 12 L30 32 L8 52 Z
        gold p M30 12 L52 32 L30 52 Z
        gold b 51 12 6 40 2
        #action_recommend
        gold p M8 30 L18 30 L18 58 L8 58 Z
        gold p M21 32 L32 8 Q40 6 39 16 L37 26 L52 26 Q58 28 56 34 L51 54 Q49 58 44 58 L21 56 Z
        #action_record
        paper p M12 8 L46 8 L46 58 L12 58 Z
        gold l 2.4 M18 20 L40 20 M18 29 L40 29 M18 38 L32 38
        white p M58 6 Q42 20 36 46 Q56 36 58 6 Z
        dark l 1.4 M34 52 L54 14
        #action_return
        tint p M50 58 L50 34 Q50 22 38 22 L28 22 L28 8 L6 28 L28 48 L28 34 L36 34 L36 58 Z
        #action_ride
        leather p M10 60 L14 36 Q14 20 28 12 L32 4 L37 12 Q52 18 56 34 L50 42 L38 36 Q40 48 46 60 Z
        dark p M14 36 Q14 20 28 12 L24 24 L20 44 L12 52 Z
        white o 38 22 2.6 2.6
        gold l 2.4 M52 30 L40 28 L30 44
        #action_stop
        red p M21 6 L43 6 L58 21 L58 43 L43 58 L21 58 L6 43 L6 21 Z
        white b 15 27 34 10 2
        #action_surrender
        wood b 12 4 4.4 58 2
        white p M16 8 Q30 2 40 10 Q50 16 58 10 L56 36 Q48 42 38 35 Q28 30 16 36 Z
        #action_victory
        gold p M16 6 L48 6 L46 28 Q44 40 35 42 L35 50 L44 54 L44 60 L20 60 L20 54 L29 50 L29 42 Q20 40 18 28 Z
        gold l 4 M17 12 L6 12 Q6 28 19 30 M47 12 L58 12 Q58 28 45 30
        white p M32 12 L35 19 L42 20 L37 25 L38 32 L32 28 L26 32 L27 25 L22 20 L29 19 Z
        #action_wait
        wood b 12 4 40 7 2
        wood b 12 53 40 7 2
        white p M17 11 L47 11 Q46 26 35 32 Q46 38 47 53 L17 53 Q18 38 29 32 Q18 26 17 11 Z
        gold p M22 20 L42 20 Q40 27 32 31 Q24 27 22 20 Z
        gold p M20 52 Q24 42 32 40 Q40 42 44 52 Z
        #action_workshop
        iron p M6 30 L46 30 L58 26 Q56 38 42 40 L42 48 L50 58 L16 58 L24 48 L24 40 Q8 40 6 30 Z
        wood l 4.4 M20 26 L40 8
        steel p M32 2 L48 14 L42 22 L26 10 Z
        """;
}
