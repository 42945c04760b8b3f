using static Zq.Sandbox.Effects.Emitter;
using static Zq.Sandbox.Effects.Looks;

namespace Zq.Sandbox.Effects;

/// <summary>A deep colour for what covers, and a pale one for what shines.</summary>
public readonly record struct Hue(int Deep, int Pale)
{
    public static readonly Hue Fire = new(0xF04A0A, 0xFFC848), Ice = new(0x2A8CFF, 0xC4F0FF), Wind = new(0x18D0A8, 0xD4FFF0), Earth = new(0xB8782C, 0xFFDC98);
    public static readonly Hue Dark = new(0x5A14A0, 0xC868FF), Light = new(0xFFC428, 0xFFF6C8), Life = new(0x20D850, 0xD0FFC0), Storm = new(0x5A5AFF, 0xE0E4FF);
    public static readonly Hue Steel = new(0x6AA8FF, 0xFFFFFF), Rage = new(0xE81818, 0xFF9858), Song = new(0xFF4FA8, 0xFFD8F0), Venom = new(0x78B410, 0xD8FF58);
}

/// <summary>Emitters that many effects share.</summary>
public static class Pieces
{
    public const int White = 0xFFFFFF;

    /// <summary>From the middle of a person down to just above the ground.</summary>
    public const float Feet = -20;

    /// <summary>A star of light on a blot of colour.</summary>
    public static Emitter[] Blaze(Hue hue, float size, float life = 0.28f) =>
    [
        Sprite("色晕", Glow, size, size, hue.Deep).Once(1, life * 1.3f).Sized(0.7f, 1.1f).Covering(0.7f).Fade(0, 0.3f),
        Sprite("闪光", Flash, size, size * 1.15f, hue.Pale).Once(1, life).Turned(0, 1).Sized(0.5f, 1, 1.1f).Fade(0, 0.4f).At(0, 0, 1),
    ];

    public static Emitter Sparks(Hue hue, int count, float speed) => Sprite("火花", Streak, 0.9f, 1.5f, hue.Pale, hue.Deep).Stretched(4.5f)
        .Once(count, 0.25f, 0.5f).Ball(2, 4).Out(speed * 0.5f, speed, loss: 4).Fall(90).Covering().Fade(0, 0.6f);

    public static Emitter Wave(int color, float radius, float life) =>
        Sprite("冲击环", Ring, radius, radius, color).Once(1, life).Sized(0.15f, 0.7f, 1).Covering(0.9f).Fade(0, 0.35f);

    public static Emitter Dust(float radius, int count) => Sprite("尘土", Puffs, 9, 15, 0xF0E0C0, 0xC8A878).Once(count, 0.6f, 1)
        .Circle(radius * 0.15f, radius * 0.3f)
        .Out(radius * 1.6f, radius * 2.6f, loss: 3).Fall(-45).Turned(0, 1).Sized(0.6f, 1.3f).Covering(0.85f).Fade(0.1f, 0.5f);

    public static Emitter Stones(int count) => Solid("碎石", Forms.Crystal, Facets, 2, 2, 2.6f, 0x8C7058, larger: 2)
        .Once(count, 0.6f, 0.8f).Circle(2, 12).Rise(70, 140, aside: 55).Fall(340).Tumbling(2).Covering().Fade(0, 0.85f);

    /// <summary>A curtain of rays that stands on the ground and turns.</summary>
    public static Emitter Curtain(string form, int color, float radius, float height, float life) =>
        Solid("光幕", form, Veil, radius, height, radius, color).Once(1, life).Carried().Spinning(0.35f).Fade(0.15f, 0.5f) with { TwoSided = true };

    public static Emitter Circle(int color, float radius, float life) =>
        Sprite("法阵", Sigil, radius, radius, color).Flat().Lasting(life).Spinning(0.15f).Covering(0.9f) with { FadeIn = 0.2f, FadeOut = life - 0.4f };

    /// <summary>The bright head of a projectile.</summary>
    public static Emitter[] Head(Hue hue, float size) =>
    [
        Sprite("弹晕", Glow, size * 1.7f, size * 1.7f, hue.Deep).Lasting(3).Covering(0.85f),
        Sprite("弹心", Glow, size, size, hue.Pale).Lasting(3).Sized(0.85f, 1.15f, 0.85f) with { SizeRepeat = 24 },
    ];

    /// <summary>So dense that it has no gaps at a projectile's speed.</summary>
    public static Emitter Tail(Look look, float size, params int[] colors) =>
        Sprite("尾迹", look, size * 0.8f, size, White).Stream(70, 0.14f, 0.24f).Ball(0, size * 0.3f).Turned(0, 1).Sized(1, 0.3f).Colored(colors)
            .Covering(0.8f).Fade(0, 0.4f);
}
