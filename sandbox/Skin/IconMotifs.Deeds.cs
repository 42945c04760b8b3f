/*
 * Holds the artwork for skills and actions as two blocks of text, to be read as data when a
 * picture is painted. A line starting with # names a motif, and the lines up to the next # are its
 * shapes, each giving a material, a kind of shape and that shape's numbers. Other code asks for a
 * motif by its name without the #; the plates in Hud, for example, use skill_clan and
 * action_guard. Such names are plain strings, so renaming a heading breaks its users without a
 * compile error. Coordinates belong to a grid 64 units wide and high, with y growing downwards.
 */
namespace Zq.Sandbox.Skin;

// Skills and actions.
internal static partial class IconMotifs
{
    /// <summary>
    /// Shapes are painted in the order written: skill_mind needs its dark pupil after the core
    /// iris. Kind b takes x, y, width, height and corner radius, so "24 8 16 48 4" covers x 24 to
    /// 40; o takes centre and radii; l takes a stroke width before its path. An m in front adds the
    /// mirror image about x 32: "mo 24 28" also gives the eye at 40. Rings such as skill_focus end
    /// their arcs 0.01 beside the start, since a closed arc would vanish, and run the inner circle
    /// the other way to keep it open. The blank last line makes the text end in a line break.
    /// </summary>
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

    /// <summary>
    /// Uses the same notation as Skills. Where two people appear, gold is one and tint the other,
    /// as in action_ally, so swapping the material of a single line would mix up the figures. Some
    /// headings carry numbers after the name, one in action_attack and three in action_partyduel;
    /// they belong to the heading and must stay on its line. A few shapes leave the grid, such as
    /// the blade of action_attack that starts at y -6. The indentation of the closing quotes is cut
    /// from every line, so no line may be indented less. This block ends without a line break.
    /// </summary>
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
