/*
 * Defines the magic effects as lists of emitters, each list being the layers of one effect. All
 * maps effect names to these layers; Shows refers to the names, and SampleEffects merges this
 * table with those of Blows and Things and writes them out. Layers come from the emitter builders
 * directly or from shared parts: those in Pieces, and Casting, Spikes and Motes at the end. The
 * origin depends on how Shows places an effect. Those it puts on the ground, such as mg_heal_ta,
 * count heights from there, while el_ice_ta and others placed on the body go down to the soil with
 * Feet.
 */
using static Zq.Sandbox.Effects.Emitter;
using static Zq.Sandbox.Effects.Looks;
using static Zq.Sandbox.Effects.Pieces;

namespace Zq.Sandbox.Effects;

/// <summary>
/// The effects of magic. Each element has a colour and a form of its own, so that it is known by either.
/// Projectiles (_fl) fly along Z; on a target (_ta) Z looks at the caster.
/// </summary>
public static class Spells
{
    /// <summary>
    /// Built anew on each read. A key written twice here silently keeps the later list, whereas a
    /// name shared with Blows or Things makes the merge throw. Indexes pick one layer of a shared
    /// pair: Head(...)[0] is the deep halo and [1] the pale core, Blaze(...)[1] only the pale
    /// flash, so reordering those arrays in Pieces changes effects here. Heights are tied together
    /// by hand: the thunderbolt starts at 170 with a ray of -190 and so ends at -20, which is Feet.
    /// Circle sets FadeOut to its life less 0.4, so a life of 1 gives 0.6, and shorter lives than
    /// 0.4 would make it negative.
    /// </summary>
    public static Dictionary<string, Emitter[]> All => new()
    {
        ["el_fire_ca"] = Casting(Hue.Fire, Flame),
        ["el_ice_ca"] = Casting(Hue.Ice, Snow),
        ["el_wind_ca"] = Casting(Hue.Wind, Leaf),
        ["el_earth_ca"] = Casting(Hue.Earth, Star),
        ["el_dark_ca"] = Casting(Hue.Dark, Flame),
        ["el_light_ca"] = Casting(Hue.Light, Star),
        ["el_life_ca"] = Casting(Hue.Life, Star),
        ["el_hand_ca"] =
        [
            Sprite("聚光", Glow, 5, 7, 0xFFF0D0).Stream(3, 0.18f).Carried().Fade(0, 0.3f),
            Sprite("汇入", Streak, 0.5f, 0.7f, White).Stretched(4).Stream(10, 0.3f).Carried().Ball(12, 15).In(40, 45).Fade(0.4f, 0.8f),
        ],

        ["el_fire_fl"] =
        [
            Sprite("烟", Puff, 4, 7, 0x40342C).Stream(26, 0.4f, 0.5f).Rise(8, 24, aside: 6).Turned(0, 1).Sized(0.7f, 1.6f).Covering(0.35f).Fade(0.3f, 0.4f),
            Tail(Puff, 10, 0xFFE060, 0xFF7410, 0xC02008),
            Sprite("余烬", Glow, 1, 1.8f, 0xFFD040).Stream(24, 0.3f, 0.5f).Ball(2, 7).Out(20, 50).Fall(60).Fade(0, 0.5f),
            .. Head(Hue.Fire, 9),
        ],
        ["el_fire_ta"] =
        [
            Sprite("焦痕", Glow, 26, 26, White).Flat().Once(1, 1.3f).At(0, Feet, 0).Darkening(0.6f).Fade(0.1f, 0.5f),
            Sprite("烟", Puffs, 8, 13, 0x3A302A).Once(8, 0.8f, 1.2f).After(0.15f).Ball(4, 12).Rise(22, 40, aside: 8).Turned(0, 1).Sized(0.7f, 1.5f)
                .Covering(0.5f).Fade(0.3f, 0.4f),
            Sprite("爆炎", Puffs, 9, 14, White).Once(20, 0.4f, 0.65f).Ball(2, 7).Out(45, 100, loss: 5).Fall(-70).Turned(0, 1).Sized(0.6f, 1.1f, 1.2f)
                .Colored(0xFFF4A0, 0xFFA018, 0xE83C08, 0x601808).Covering().Fade(0, 0.55f),
            Sprite("火舌", Flame, 4, 7, White).Tall(1.7f).Once(18, 0.35f, 0.5f).Over(0.6f).Box(9, 12, 9).Rise(30, 55).Sized(0.7f, 1, 0.4f)
                .Colored(0xFFE870, 0xFF8010, 0xD82808).Covering().Fade(0.15f, 0.6f),
            Sprite("火光", Glow, 26, 26, 0xFF9020).Once(1, 0.6f).Fade(0, 0.3f),
            Sparks(Hue.Fire, 20, 220),
            Blaze(Hue.Fire, 32)[1],
        ],

        ["el_ice_fl"] =
        [
            Tail(Glow, 8, 0xFFFFFF, 0x70C8FF, 0x2A78FF),
            Sprite("雪", Snow, 2, 3.5f, White, 0xA0DCFF).Stream(22, 0.35f, 0.55f).Ball(3, 9).Out(8, 24).Spinning(-1, 1).Covering().Fade(0, 0.6f),
            Head(Hue.Ice, 8)[0],
            Solid("冰锥", Forms.Crystal, Facets, 5, 5, 20, 0xC8F0FF).Lasting(3).At(0, 0, -4).Covering() with { Spins = [[0, 0, 2], [0, 0, 2]] },
        ],
        ["el_ice_ta"] =
        [
            Sprite("霜", Snow, 30, 30, 0xC8ECFF).Flat().Once(1, 1.1f).At(0, Feet, 0).Turned(0, 1).Covering(0.7f).Fade(0.08f, 0.6f),
            Sprite("寒气", Puffs, 8, 12, 0xE0F4FF, 0x80C4FF).Once(8, 0.6f, 0.9f).Ball(3, 8).Out(25, 50, loss: 3).Turned(0, 1).Covering(0.5f).Fade(0, 0.3f),
            Spikes(0xB4E8FF, 11, 3.2f, 22).At(0, Feet - 3, 0),
            Solid("冰屑", Forms.Crystal, Facets, 1, 1, 3, 0xB8E8FF, larger: 1.8f).Once(14, 0.45f, 0.7f).Ball(2, 5).Out(50, 110).Fall(200).Tumbling(2)
                .Covering().Fade(0, 0.7f),
            Sprite("雪", Snow, 2.5f, 4, White).Once(10, 0.8f, 1.2f).Ball(6, 14).Out(20, 45, loss: 2).Fall(20).Spinning(-0.5f, 0.5f).Covering().Fade(0, 0.6f),
            .. Blaze(Hue.Ice, 26),
        ],

        ["el_wind_strike_fl"] =
        [
            Sprite("气旋", Crescent, 9, 12, Hue.Wind.Deep, Hue.Wind.Pale).Stream(22, 0.16f, 0.24f).Turned(0, 1).Spinning(4).Sized(1, 0.4f)
                .Covering(0.8f).Fade(0, 0.3f),
            Sprite("叶", Leaf, 2, 3, 0x58C830, 0xC0F060).Stream(10, 0.3f).Ball(8, 11).Ahead(-200, -120).Corkscrew(3).Turned(0, 1).Covering().Fade(0, 0.7f),
            Sprite("风晕", Glow, 18, 18, Hue.Wind.Pale).Lasting(3).Screening(),
            Sprite("风刃", Crescent, 15, 15, Hue.Wind.Deep).Lasting(3).Spinning(5).Covering(),
            Sprite("风刃", Crescent, 15, 15, Hue.Wind.Pale).Lasting(3).Turned(0.5f).Spinning(5).Covering(),
        ],
        ["el_wind_ta"] =
        [
            Curtain(Forms.Funnel, Hue.Wind.Deep, 8, 70, 0.9f).At(0, Feet, 0).Spinning(3).Covering(0.7f),
            Sprite("旋风", Crescent, 16, 22, Hue.Wind.Deep, White).Flat().Once(16, 0.45f, 0.55f).Over(0.45f).At(0, Feet, 0).Rise(90, 120).Turned(0, 1)
                .Spinning(3, 4).Sized(0.5f, 1.5f).Covering().Fade(0.1f, 0.6f) with { SpinCw = [1, 0, 1] },
            Sprite("叶", Leaf, 2, 3, 0x58C830, 0xC0F060).Once(16, 0.6f, 0.9f).Circle(12, 22).At(0, -14, 0).Rise(60, 130).Whirl(1.5f, 2.2f).Turned(0, 1)
                .Spinning(2).Fall(30).Covering().Fade(0, 0.7f) with { VelLoss = 1.5f },
            .. Blaze(Hue.Wind, 22),
        ],
        ["el_thunder_ta"] =
        [
            Sprite("雷晕", Bolt, 34, 34, Hue.Storm.Deep).Ray(0, -190, 0).Once(1, 0.5f).At(0, 170, 0).Covering().Fade(0, 0.6f),
            Sprite("落雷", Bolt, 30, 30, White).Ray(0, -190, 0).Once(1, 0.5f).At(0, 170, 0).Colored(White, 0x404080, White, 0x8080FF, White)
                .Fade(0, 0.7f) with { ColorRepeat = 3 },
            Sprite("电弧", Bolt, 9, 14, Hue.Storm.Pale).Once(12, 0.08f, 0.14f).Over(0.6f).Ball(4, 12).Turned(0, 1).Covering(),
            Wave(Hue.Storm.Deep, 50, 0.45f).Flat().At(0, Feet, 0),
            Sparks(Hue.Storm, 22, 240),
            .. Blaze(Hue.Storm, 34),
        ],

        ["el_earth_fl"] =
        [
            Tail(Puff, 8, 0xFFE0A0, 0xF0D8B0, 0xD8C098),
            Head(Hue.Earth, 9)[1],
            Solid("石", Forms.Crystal, Facets, 10, 10, 10, 0x806040).Lasting(3).Tumbling(2).Covering() with { Uniform = true },
        ],
        ["el_earth_ta"] = [Dust(30, 12), Spikes(0xA07850, 8, 5.5f, 24).At(0, -3, 0), Stones(12), Blaze(Hue.Earth, 20)[1].At(0, 20, 0)],

        ["el_dark_fl"] =
        [
            Tail(Puff, 9, 0xA040F0, 0x401070, 0x100418),
            Sprite("鬼火", Glow, 2, 3, Hue.Dark.Pale).Stream(16, 0.3f).Ball(9, 11).Ahead(-160, -100).Corkscrew(-3).Covering().Fade(0, 0.5f),
            Sprite("暗晕", Ring, 11, 11, Hue.Dark.Pale).Lasting(3).Covering(),
            Sprite("暗核", Glow, 15, 15, White).Lasting(3).Darkening(),
        ],
        ["el_dark_ta"] =
        [
            Sprite("吞光", Glow, 36, 36, 0xC8FFB0).Once(1, 0.8f).Sized(0.5f, 1, 0.7f).Darkening(0.95f).Fade(0.1f, 0.5f),
            Sprite("暗焰", Flame, 5, 8, White).Tall(1.8f).Once(22, 0.45f, 0.7f).Over(0.5f).Circle(6, 16)
                .At(0, -12, 0).Rise(35, 65).Whirl(0.5f, 0.8f).Sized(1, 0.4f)
                .Colored(0xD080FF, 0x6818C0, 0x180428).Covering().Fade(0.15f, 0.6f),
            Sprite("收束", Ring, 38, 38, Hue.Dark.Pale).Once(2, 0.35f).Over(0.3f).Sized(1, 0.1f).Covering().Fade(0.3f, 0.8f),
            Blaze(Hue.Dark, 24)[1],
        ],

        ["el_light_fl"] =
        [
            Tail(Glow, 6, White, 0xFFE060, 0xFFB020),
            Sprite("星", Star, 2, 4, White, Hue.Light.Deep).Stream(20, 0.3f, 0.5f).Ball(2, 8).Covering().Fade(0, 0.5f),
            Head(Hue.Light, 7)[0],
            Sprite("光芒", Flash, 17, 17, White).Lasting(3).Spinning(1),
        ],
        ["el_light_ta"] =
        [
            Circle(Hue.Light.Deep, 26, 1).At(0, Feet, 0),
            Curtain(Forms.Column, Hue.Light.Deep, 13, 130, 0.8f).At(0, Feet, 0).Covering(0.8f),
            Sprite("光柱", Streak, 11, 11, Hue.Light.Pale).Ray(0, -170, 0).Once(1, 0.6f).At(0, 135, 0).Fade(0.1f, 0.4f),
            Motes(Star, Hue.Light, 18).At(0, -12, 0),
            .. Blaze(Hue.Light, 30),
        ],

        ["mg_heal_ta"] =
        [
            Wave(Hue.Life.Deep, 30, 0.8f).Flat().Carried().Once(2, 0.8f).Over(0.5f),
            Curtain(Forms.Column, Hue.Life.Deep, 15, 62, 1.4f).Covering(0.6f),
            Sprite("柔光", Glow, 24, 24, 0x50A050).Lasting(1.2f).At(0, 22, 0).Screening().Fade(0.3f, 0.5f),
            Sprite("十字", Cross, 2.6f, 4.4f, Hue.Life.Pale, 0x48F068).Once(14, 0.8f, 1.1f).Over(0.8f).Carried().Circle(9, 19).At(0, 10, 0).Rise(30, 48)
                .Covering().Fade(0.15f, 0.65f),
            Motes(Star, new Hue(Hue.Life.Pale, White), 14),
        ],
        ["mg_bless_ta"] =
        [
            Circle(Hue.Light.Deep, 24, 1.3f),
            Sprite("光环", Ring, 18, 18, Hue.Light.Deep, Hue.Light.Pale).Flat().Once(4, 0.7f).Over(0.55f).Carried().Rise(75, 75).Sized(1.1f, 0.7f)
                .Covering().Fade(0.15f, 0.7f),
            Sprite("提升", Chevron, 3, 4.2f, Hue.Light.Deep, Hue.Light.Pale).Once(9, 0.7f).Over(0.7f).Carried().Circle(13, 18).At(0, 12, 0).Rise(50, 60)
                .Covering().Fade(0.15f, 0.6f),
            Sprite("顶星", Flash, 14, 14, Hue.Light.Pale).Lasting(0.6f).After(0.6f).At(0, 54, 0).Spinning(0.4f).Sized(0.3f, 1, 0.2f),
        ],
        ["mg_curse_ta"] =
        [
            Circle(Hue.Dark.Deep, 22, 1.3f) with { SpinCw = [1, 0, 1] },
            Sprite("阴云", Puffs, 7, 10, 0x38105C, 0x6820A8).Once(12, 0.8f, 1).Over(0.4f).Carried().Circle(3, 11).At(0, 52, 0).Whirl(0.5f, 0.8f)
                .Turned(0, 1).Covering(0.8f).Fade(0.2f, 0.6f),
            Sprite("压下", Chevron, 3, 4.2f, Hue.Dark.Pale, Hue.Dark.Deep).Turned(0.5f).Once(10, 0.7f).Over(0.7f).Carried().Circle(11, 17).At(0, 46, 0)
                .Rise(-55, -45).Covering().Fade(0.15f, 0.6f),
        ],
        ["mg_venom_ta"] =
        [
            Sprite("毒雾", Puffs, 10, 16, 0x9CD818, 0x7838A8).Once(20, 1, 1.5f).Over(0.5f).Ball(10, 18).Out(6, 14).Turned(0, 1).Spinning(-0.2f, 0.2f)
                .Sized(0.6f, 1.3f).Covering(0.6f).Fade(0.2f, 0.5f),
            Sprite("毒泡", Bubble, 2.5f, 4.5f, Hue.Venom.Pale, 0xB060E0).Once(16, 0.6f, 1).Over(0.9f).Box(16, 12, 16).Rise(14, 30).Sized(0.4f, 1).Covering(),
        ],
        ["mg_gate_ta"] =
        [
            Circle(Hue.Ice.Deep, 34, 1.5f),
            Curtain(Forms.Column, Hue.Ice.Deep, 20, 120, 1.4f).Covering(0.7f),
            Sprite("升光", Streak, 0.8f, 1.4f, White, Hue.Ice.Pale).Stretched(9).Once(40, 0.5f, 0.7f).Over(0.9f).Circle(6, 22).Rise(90, 170).Fade(0.2f, 0.5f),
        ],
    };

    /// <summary>On the ground round the caster, for as long as any cast lasts.</summary>
    private static Emitter[] Casting(Hue hue, Look mote) =>
    [
        Circle(hue.Deep, 30, 20),
        Sprite("内阵", Sigil, 17, 17, hue.Pale).Flat().Lasting(20).At(0, 0.5f, 0).Spinning(0.3f) with { FadeIn = 0.5f, SpinCw = [1, 0, 1] },
        Curtain(Forms.Column, hue.Deep, 28, 20, 20).Covering(0.5f) with { FadeIn = 0.4f, FadeOut = 19 },
        Sprite("灵气", mote, 2, 3.4f, hue.Deep, hue.Pale).Stream(16, 0.8f, 1.1f).Carried().Circle(16, 26).Rise(28, 50).Whirl(0.4f, 0.7f).Covering()
            .Fade(0.2f, 0.6f),
    ];

    /// <summary>Shoot out of the ground, leaning every way.</summary>
    private static Emitter Spikes(int color, int count, float radius, float height) =>
        Solid("尖刺", Forms.Spike, Facets, radius, height, radius, color, larger: 1.7f).Once(count, 0.9f, 1).Over(0.15f).Circle(7, 17).Covering()
            .Fade(0, 0.75f) with
        {
            SizeScale = [[0, 0.1f], [0.1f, 0.95f], [0.16f, 1], [1, 1]],
            Spin0 = [[0.01f, 0, 0], [0.09f, 1, 0]],
        };

    /// <summary>
    /// Small lights that rise in a ring and circle as they go. The colours are passed pale first,
    /// then deep, so mg_heal_ta gives a Hue of its own, with the pale green of Life as the deep
    /// colour and white as the pale one, to get brighter motes. No height is set here, because the
    /// origin differs: el_light_ta sits on the body and lowers them by 12, while mg_heal_ta is
    /// placed at the ground and uses them as they are.
    /// </summary>
    private static Emitter Motes(Look look, Hue hue, int count) =>
        Sprite("光点", look, 1.5f, 3, hue.Pale, hue.Deep).Once(count, 0.7f, 1.1f).Over(0.6f).Carried().Circle(8, 18).Rise(30, 60).Whirl(0.5f, 0.9f)
            .Covering().Fade(0.2f, 0.6f);
}
