/*
 * Describes combat effects as lists of emitters, keyed by effect name. All starts from the
 * soulshot hits, which ShotHits derives from the six hues in Grades, and then adds the named
 * effects. Charge and Cut hold the emitters that several effects share, and Wave, Sparks, Blaze
 * and the like come from outside this class. The emitters are immutable records, so each call in a
 * chain returns a changed copy, and a later call overrides what an earlier one set.
 */
using static Zq.Sandbox.Effects.Emitter;
using static Zq.Sandbox.Effects.Looks;
using static Zq.Sandbox.Effects.Pieces;

namespace Zq.Sandbox.Effects;

/// <summary>The effects of weapons and of the body: hits, shots, and the fighters' skills.</summary>
public static class Blows
{
    /// <summary>Of soulshots, from no grade to S.</summary>
    private static readonly Hue[] Grades = [new(0xFFA030, 0xFFF0C0), Hue.Ice, Hue.Life, Hue.Rage, new(0x9080FF, White), Hue.Light];

    /// <summary>
    /// Built anew at each access, so keep the result when looking up many names. ShotHits adds two
    /// keys a grade, from e_u505_c and e_u505_e to e_u510_c and e_u510_e; a name set below would
    /// replace one of them silently. Order matters in the chains: Over divides the Max that Once
    /// sets, so Once(2, 0.5f).Over(0.2f) gives 10 births a second, and Fade multiplies the average
    /// life, so Once(12, 0.2f, 0.4f) with Fade(0, 0.6f) starts fading out at 0.18. A Once after
    /// Fade would leave those times as they were.
    /// </summary>
    public static Dictionary<string, Emitter[]> All => new(ShotHits)
    {
        // It always adds light, whatever its emitters ask for.
        ["NAttackDemageEffect"] =
        [
            Sprite("闪光", Flash, 16, 19, 0xFFE8A8).Once(1, 0.24f).Turned(0, 1).Sized(0.6f, 1, 1.1f).Fade(0, 0.4f),
            Sprite("热晕", Glow, 14, 14, 0xFF5010).Once(1, 0.25f).Fade(0, 0.2f),
            Sprite("火花", Streak, 0.7f, 1.1f, 0xFFE080, 0xFF8020).Stretched(4.5f).Once(12, 0.2f, 0.4f).Out(70, 150, loss: 4).Fall(140).Fade(0, 0.6f) with
            {
                Polar = new PolarShape([1, 3], [0, 180], [0, 360]),
            },
        ],
        ["it_soul_shot_d_ca"] = Charge(new Hue(0xFF8A18, 0xFFE8A0)),
        ["it_spirit_shot_d_ca"] = Charge(Hue.Ice),

        // Short-lived: once the emission stops, what is left no longer follows the hand.
        ["wp_focus_ca"] =
        [
            Sprite("蓄力", Streak, 0.6f, 0.9f, White, 0xFFB840).Stretched(5).Stream(14, 0.25f).Carried().Ball(16, 20).In(60, 70).Covering().Fade(0.4f, 0.8f),
            Sprite("锋芒", Flash, 7, 10, 0xFFD890).Stream(3, 0.15f).Carried().Turned(0, 1).Fade(0, 0.3f),
        ],
        ["wp_slash_ta"] = [.. Cut(0.1f, 0), .. Cut(-0.14f, 0.11f), Sparks(new Hue(0xFFA030, White), 18, 200), Blaze(Hue.Steel, 18)[1]],
        ["wp_sweep_ca"] =
        [
            Sprite("刀光", Crescent, 52, 52, Hue.Steel.Deep).Flat().Once(4, 0.35f).Over(0.15f).Spinning(3.2f).Sized(0.7f, 1.1f).Covering(0.7f).Fade(0, 0.4f),
            Sprite("刃", Crescent, 50, 50, White).Flat().Once(2, 0.35f).Over(0.15f).At(0, 1, 0).Spinning(3.2f).Sized(0.7f, 1.1f).Fade(0, 0.4f),
            Wave(White, 62, 0.45f).Flat(),
        ],
        ["wp_stab_ta"] =
        [
            Sprite("贯穿", Glow, 6, 6, Hue.Rage.Deep).Ray(0, 0, -90).Once(1, 0.45f).At(0, 0, 32).Covering().Fade(0, 0.4f),
            Sprite("锋", Glow, 2.5f, 2.5f, White).Ray(0, 0, -90).Once(1, 0.35f).At(0, 0, 32).Fade(0, 0.4f),
            Sprite("迸溅", Streak, 0.9f, 1.4f, Hue.Rage.Deep, Hue.Rage.Pale).Stretched(5).Once(18, 0.25f, 0.4f).Ahead(-190, -70, aside: 60).Fall(160)
                .Covering().Fade(0, 0.6f),
            Wave(Hue.Rage.Pale, 20, 0.25f),
            .. Blaze(new Hue(Hue.Rage.Deep, White), 22, 0.35f),
        ],
        ["wp_arrow_fl"] =
        [
            Tail(Glow, 3, White, 0xFFE090, 0xFFB040),
            Sprite("破风", Ring, 5, 5, White).Stream(5, 0.25f).Sized(0.5f, 1.8f).Covering(0.7f).Fade(0, 0.2f),
            Solid("箭", Forms.Crystal, Facets, 1.2f, 1.2f, 16, 0xFFF0C0).Lasting(3).Covering(),
            Sprite("箭芒", Flash, 8, 8, 0xFFE0A0).Lasting(3).At(0, 0, 12),
        ],
        ["wp_smash_ta"] = [Wave(0xFF9828, 36, 0.45f), Sparks(Hue.Fire, 16, 190), .. Blaze(new Hue(0xFF8018, 0xFFF0C0), 28, 0.36f)],
        ["wp_quake_ca"] = [Wave(0xFFB848, 80, 0.5f).Flat().Once(2, 0.5f).Over(0.2f), Dust(65, 24), Stones(16)],
        ["wp_stun_ta"] =
        [
            Sprite("金星", Star, 4.5f, 4.5f, 0xFFE030).Once(5, 1.8f).Over(0.7f).Carried().At(12, 4, 0).Whirl(1.4f, 1.4f).Spinning(1).Covering()
                .Fade(0.1f, 0.8f) with
            {
                RevCenter = [0, 4, 0],
            },
        ],
        ["wp_roar_ca"] =
        [
            Wave(Hue.Rage.Deep, 55, 0.55f).Flat().Once(3, 0.55f).Over(0.45f),
            Curtain(Forms.Funnel, Hue.Rage.Deep, 11, 60, 0.9f).Covering(0.7f),
            Sprite("斗气", Flame, 3, 5.5f, White).Tall(2.2f).Once(26, 0.4f, 0.55f).Over(0.7f).Carried().Circle(9, 15).At(0, 8, 0).Rise(55, 90).Sized(1, 0.4f)
                .Colored(0xFFD070, 0xFF5020, 0xC01010).Covering(0.85f).Fade(0.15f, 0.6f),
        ],
        ["wp_taunt_ta"] =
        [
            Sprite("怒", Ring, 26, 26, Hue.Rage.Deep).Once(3, 0.4f).Over(0.5f).Carried().Sized(1, 0.15f).Covering().Fade(0.3f, 0.8f),
            Sprite("怒纹", Flash, 9, 9, Hue.Rage.Deep).Lasting(1.1f).At(0, 4, 0).Sized(0.8f, 1.2f, 0.8f).Covering().Fade(0.1f, 0.8f) with { SizeRepeat = 4 },
        ],
        ["wp_song_ca"] =
        [
            Wave(Hue.Song.Deep, 70, 1).Flat().Once(3, 1).Over(1),
            Sprite("音符", Notes, 4.5f, 6, White).Once(20, 1.1f, 1.5f).Over(1).Circle(12, 20).At(0, 16, 0).Out(14, 26).Fall(-26).Whirl(0.25f, 0.4f)
                .Turned(-0.05f, 0.05f).Colored(0xFF2090, 0xFF30A0, 0x9040FF, 0x2080FF).Covering().Fade(0.15f, 0.7f),
        ],
        ["wp_dance_ca"] =
        [
            Sprite("绸带", Crescent, 22, 26, Hue.Song.Deep, 0xFFB040).Flat().Once(10, 0.7f).Over(0.9f).Carried().Rise(55, 70).Turned(0, 1).Spinning(2)
                .Covering().Fade(0.2f, 0.6f),
            Sprite("花瓣", Leaf, 1.8f, 2.8f, Hue.Song.Deep, Hue.Song.Pale).Once(36, 1, 1.5f).Over(0.9f).Circle(14, 30).Rise(25, 50).Whirl(0.6f, 1)
                .Turned(0, 1).Spinning(-1, 1).Covering().Fade(0.1f, 0.7f),
        ],
    };

    /// <summary>What a soulshot adds to a hit: _c to a common one, _e to a critical one.</summary>
    private static IEnumerable<KeyValuePair<string, Emitter[]>> ShotHits => Grades.SelectMany((hue, grade) => new Dictionary<string, Emitter[]>
    {
        [$"e_u5{grade + 5:00}_c"] = [Wave(hue.Deep, 17 + grade, 0.25f), Sparks(hue, 8 + grade, 150)],
        [$"e_u5{grade + 5:00}_e"] = [Wave(hue.Deep, 28 + grade, 0.3f), Sparks(hue, 18 + grade, 230), .. Blaze(hue, 24 + grade)],
    });

    /// <summary>It follows the weapon for as long as any of its emitters emits.</summary>
    private static Emitter[] Charge(Hue hue) =>
    [
        Sprite("光晕", Glow, 11, 11, hue.Deep).Lasting(0.8f).Sized(0.5f, 1, 0.6f).Covering(0.65f).Fade(0.2f, 0.5f),
        Sprite("星芒", Flash, 12, 12, hue.Pale).Lasting(0.7f).Spinning(0.7f).Sized(0.3f, 1, 0.3f),
        Sprite("光屑", Star, 1.2f, 2.2f, hue.Pale, hue.Deep).Once(12, 0.3f, 0.5f).Over(0.7f).Carried()
            .Ball(3, 7).Rise(12, 30, aside: 10).Covering().Fade(0, 0.5f),
    ];

    /// <summary>The arc of a blade: a white edge on a blue one.</summary>
    private static Emitter[] Cut(float turn, float delay) =>
    [
        Sprite("刀光", Crescent, 36, 36, Hue.Steel.Deep).Once(1, 0.45f).After(delay).At(0, -6, 2).Turned(turn).Spinning(turn * 3)
            .Sized(0.8f, 1.05f, 1.1f).Covering().Fade(0, 0.45f),
        Sprite("刃", Crescent, 34, 34, White).Once(1, 0.38f).After(delay).At(0, -6, 2).Turned(turn).Spinning(turn * 3).Sized(0.8f, 1.05f, 1.1f).Fade(0, 0.45f),
    ];
}
