using Zq.Sandbox.Data;
using static Zq.Sandbox.Effects.Emitter;
using static Zq.Sandbox.Effects.Looks;
using static Zq.Sandbox.Effects.Pieces;

namespace Zq.Sandbox.Effects;

/// <summary>
/// The effects that sit on weapons. Most have particles for a high enchantment; of the highest grade, the blades for one hand
/// carry a flowing light instead, and the long arms are a hero's.
/// </summary>
public static class WeaponLights
{
    private const string Edge = "c_u001_edge", Head = "c_u002_head";

    /// <summary>By kind: the particles, how far from the hand their middle lies, and their size. Blades grow with the grade.</summary>
    private static readonly Dictionary<ItemKind, (string Fx, float Middle, float Size)> Enchanted = new()
    {
        [ItemKind.Sword] = (Edge, 12, 1),
        [ItemKind.GreatSword] = (Edge, 17, 1.45f),
        [ItemKind.Dagger] = (Edge, 7, 0.65f),
        [ItemKind.DualSwords] = (Edge, 11, 0.9f),
        [ItemKind.Rapier] = (Edge, 14, 1.1f),
        [ItemKind.Spear] = (Edge, 23, 0.95f),
        [ItemKind.Bow] = (Edge, 0, 1.45f),
        [ItemKind.Crossbow] = (Head, 8, 1),
        [ItemKind.Blunt] = (Head, 12, 1),
        [ItemKind.Staff] = (Head, 22, 1.1f),
        [ItemKind.Wand] = (Head, 11, 0.8f),
        [ItemKind.Fists] = (Head, 0, 0.75f),
    };

    private static readonly Dictionary<ItemKind, (string Fx, Emitter[] Emitters)> Finest = new()
    {
        [ItemKind.Sword] = ("e_u080_fire", Flow(Hue.Fire, 24)),
        [ItemKind.DualSwords] = ("e_u081_frost", Flow(Hue.Ice, 21)),
        [ItemKind.Dagger] = ("e_u082_venom", Flow(Hue.Life, 13)),
        [ItemKind.Rapier] = ("e_u083_dusk", Flow(Hue.Dark, 28)),
        [ItemKind.GreatSword] = ("e_u092_blade", Heroic(20, 14)),
        [ItemKind.Spear] = ("e_u092_spear", Heroic(25, 7)),
        [ItemKind.Staff] = ("e_u092_staff", Heroic(21, 4)),
    };

    public static void Write(string folder)
    {
        var effects = Finest.Values.ToDictionary();
        (effects[Edge], effects[Head]) = (AlongEdge, RoundHead);
        var weapons = Items.All.Where(item => Enchanted.ContainsKey(item.Kind)).ToDictionary(item => item.Id, RowOf);
        SampleEffects.WriteJson(Path.Join(folder, "武器特效.json"), new { Effects = effects, Weapons = weapons });
    }

    private static object RowOf(Item weapon)
    {
        if (weapon.Grade == Grade.S && Finest.TryGetValue(weapon.Kind, out var own)) return new { own.Fx, P = new float[] { 0, 0, 0, 1 } };
        var (fx, middle, size) = Enchanted[weapon.Kind];
        return new { Fx = fx, P = new[] { middle, 0, 0, size } };
    }

    /// <summary>Round the middle of an edge 20 long that lies along z.</summary>
    private static Emitter[] AlongEdge =>
    [
        Sprite("灵气", Puff, 2.2f, 3.2f, 0x5090FF).Stream(8, 0.7f, 1).Box(0.5f, 0.8f, 8).Ahead(3, 6, aside: 1.5f).Turned(0, 1).Sized(0.7f, 1.3f).Fade(0.3f, 0.4f)
            with { Opacity = 0.22f },
        Arc.Box(0.5f, 0.5f, 7),
        Twinkle(9).Box(3.5f, 3.5f, 9).Ahead(2, 6, aside: 2).Corkscrew(0.5f),
    ];

    private static Emitter[] RoundHead =>
    [
        Sprite("灵光", Glow, 5, 6, 0x5898FF).Stream(2, 1).Fade(0.4f, 0.6f) with { Opacity = 0.3f },
        Arc.Ball(1, 2.5f),
        Twinkle(9).Ball(4, 6).Out(1, 4).Corkscrew(0.6f),
    ];

    private static Emitter Arc => Sprite("电弧", Bolt, 2.2f, 3.2f, 0x90C0FF).Stream(1, 0.12f, 0.25f).Turned(0, 1).Fade(0, 0.3f);

    private static Emitter Twinkle(int count, int color = 0xA8D8FF) =>
        Sprite("星点", Star, 0.8f, 1.4f, White, color).Stream(count, 0.6f, 1).Turned(0, 0.25f).Sized(0.3f, 1, 0.2f).Covering().Fade(0.1f, 0.7f);

    /// <summary>Laid out along y, from the hand to the tip. The stretched sprite becomes the flame.</summary>
    private static Emitter[] Flow(Hue hue, float length) =>
    [
        Sprite("火舌", Puff, 2, 3, hue.Deep).Stream(20, 0.5f, 0.8f).Box(0.4f, length * 0.36f, 0.8f).At(0, length * 0.48f, 0).Rise(6, 11, aside: 1.2f)
            .Turned(0, 1).Sized(0.8f, 1.1f, 0.4f).Covering(0.6f).Fade(0.2f, 0.5f),
        Sprite("流光", Flame, 2.2f, 2.6f, hue.Deep, hue.Pale).Stretched(length / 4.8f).Stream(3, 0.7f, 0.9f).Rise(4, 5).Covering(0.6f).Fade(0.3f, 0.6f)
            with { TwoSided = true },
        Sheath(hue.Pale, length / 2 + 1, length / 2 - 1, 1.7f),
        Twinkle(6, hue.Pale).Box(2, length * 0.4f, 2).At(0, length * 0.55f, 0).Rise(5, 10, aside: 2),
    ];

    /// <summary>Round the part of the weapon so far from the hand and so long to either side. The game turns orbits from z to y.</summary>
    private static Emitter[] Heroic(float middle, float half) =>
    [
        Sheath(Hue.Light.Deep, middle, half, 2.4f),
        Sprite("光环", Glow, 3, 4, Hue.Light.Deep).Stream(6, 0.8f).Box(0, half, 0).At(0, middle, 0).Covering(0.3f).Fade(0.4f, 0.6f),
        Twinkle(14, Hue.Light.Deep).Box(3.5f, half, 3.5f).At(0, middle, 0).Rise(2, 6).Corkscrew(0.7f),
    ];

    /// <summary>A tube of rays that run round the blade.</summary>
    private static Emitter Sheath(int color, float middle, float half, float radius) =>
        Solid("光鞘", Forms.Column, Veil, radius, 2 * half, radius, color).Stream(2, 1.2f).At(0, middle - half, 0).Fade(0.4f, 0.6f) with
        { Pan = [0.6f, 0], Opacity = 0.5f, TwoSided = true };
}
