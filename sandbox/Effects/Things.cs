/*
 * Builds the emitter lists for potions, a crafting burst, a firework and an airship's engine,
 * keyed by effect name. All is the way in: its entries chain emitters in place or call Potion and
 * Blossom, which take the colours as arguments, and Pilot. Nothing is stored here, so a change to
 * one of those three reaches every entry that uses it.
 */
using static Zq.Sandbox.Effects.Emitter;
using static Zq.Sandbox.Effects.Looks;
using static Zq.Sandbox.Effects.Pieces;

namespace Zq.Sandbox.Effects;

/// <summary>The effects of items and machines.</summary>
public static class Things
{
    /// <summary>
    /// Each read runs the whole initializer again, so a caller that looks up several effects should
    /// keep the dictionary. In the firework the rocket starts 70 below the origin and rises at 127
    /// for 0.55 seconds, about 70 units; that is why the first Blossom waits 0.55.
    /// </summary>
    public static Dictionary<string, Emitter[]> All => new()
    {
        ["it_potion_ca"] = Potion(new Hue(0xFF4058, 0xFFD0D0)),
        ["it_mana_ca"] = Potion(Hue.Ice),
        ["it_craft_ca"] = [Sparks(Hue.Fire, 24, 110).Over(0.6f), Sprite("亮", Flash, 8, 10, 0xFFE0A0).Once(3, 0.15f).Over(0.6f).Turned(0, 1).Fade(0, 0.3f)],

        // Its origin is where it bursts.
        ["it_firework_ca"] =
        [
            Sprite("升空", Streak, 1.6f, 1.6f, 0xFFD070).Stretched(6).Once(1, 0.55f).At(0, -70, 0).Rise(127, 127).Covering(),
            Blossom(Hue.Song, 120, 0.55f),
            Blossom(Hue.Light, 70, 0.6f),
            Sprite("闪烁", Star, 1.5f, 3, White, 0x60D0FF).Once(50, 0.3f, 0.6f).Over(0.9f).After(0.9f).Ball(15, 55).Fall(30).Covering().Fade(0.2f, 0.4f),
        ],

        // An airship flies along Z; its nozzles look backwards.
        ["e_u107_airship_engine"] =
        [
            Sprite("炉光", Glow, 46, 52, 0xFF7820).Stream(3, 0.8f).Carried().Covering(0.7f).Fade(0.4f, 0.6f),
            Pilot,
            Pilot with { Name = "火芯", Max = 5, NoBox = true },
        ],
        ["e_u107_airship_burn"] =
        [
            Sprite("烟", Puffs, 30, 44, 0xE0DCD4, 0x8C8884).Stream(28, 2, 2.8f).At(0, 0, -220).Ahead(-150, -100, aside: 14).Turned(0, 1)
                .Sized(0.7f, 2.4f).Covering(0.45f).Fade(0.15f, 0.3f),
            Sprite("喷焰", Puff, 28, 38, White).Stream(40, 0.5f, 0.7f).Carried().Ahead(-520, -400, aside: 18).Turned(0, 1).Spinning(-1, 1).Sized(0.8f, 1.1f, 0.4f)
                .Colored(0xFFF0B0, 0xFF9820, 0xE03808).Covering(0.85f).Fade(0.05f, 0.5f),
            Sprite("焰心", Streak, 9, 12, 0xFFE0A0).Stretched(6).Stream(10, 0.3f).Carried().Box(8, 8, 0).Ahead(-420, -360).Fade(0.2f, 0.4f),
        ],
    };

    /// <summary>
    /// The engine uses this flame twice, once as it stands and once as a copy with another name, so
    /// edits here alter both.
    /// </summary>
    private static Emitter Pilot =>
        Sprite("火苗", Puff, 18, 26, White).Stream(12, 0.4f, 0.6f).Carried().Box(12, 12, 4).Ahead(-130, -80).Turned(0, 1).Sized(1, 0.4f)
        .Colored(0xFFE890, 0xFF7018).Fade(0.2f, 0.4f);

    private static Emitter[] Potion(Hue hue) =>
    [
        Wave(hue.Deep, 20, 0.6f).Flat().Carried(),
        Curtain(Forms.Column, hue.Deep, 12, 40, 0.9f).Covering(0.45f),
        Sprite("气泡", Bubble, 2, 3.4f, hue.Deep, hue.Pale).Once(18, 0.8f, 1.1f).Over(0.6f).Carried().Circle(10, 15).At(0, 12, 0)
            .Rise(25, 45).Whirl(0.3f, 0.6f).Covering().Fade(0.1f, 0.7f),
    ];

    /// <summary>
    /// Speeds between 0.9 and 1 times the given one keep the sparks in a thin shell: 120 gives 108
    /// to 120. The delay must match the rocket's flight.
    /// </summary>
    private static Emitter Blossom(Hue hue, float speed, float delay) =>
        Sprite("烟花", Streak, 1.1f, 1.5f, hue.Deep, hue.Pale).Stretched(4).Once(70, 1, 1.4f).After(delay).Ball(1, 2).Out(speed * 0.9f, speed, loss: 2.2f)
            .Fall(45).Covering().Fade(0, 0.6f);
}
