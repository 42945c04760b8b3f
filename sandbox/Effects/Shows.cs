/*
 * Decides which effects and sounds go with each active skill. All looks first for the skill's id
 * in Special and then for its motif in Kinds, and leaves out skills that have neither. The motif
 * is the second part of the icon name between underscores, and it is read for passive skills too
 * before they are dropped, so every icon without a Special row needs an underscore. Blow, Spell
 * and Missile build the common shows, and With derives a special one from its kind. SampleEffects
 * writes the stages and sounds out by name; the effects named here are defined in tables such as
 * Spells.
 */
using Zq.Sandbox.Data;

namespace Zq.Sandbox.Effects;

/// <summary>One effect of a stage, with the keys of the stage file.</summary>
/// <param name="Off">Forward, right and up, in radii and half heights of the body unless <paramref name="Cyl"/> is false.</param>
public sealed record Staged(string Fx, int? On = null, string? Bone = null, bool? Tgt = null, bool? Cyl = null, bool? Abs = null, bool? Multi = null,
    float? Scale = null, float? Delay = null, float[]? Off = null, float[]? Rot = null);

/// <summary>
/// Effects by the moment they start, all optional; a stage left null is absent from the written
/// file. Keep instances shared between skills, since SampleEffects groups skills by equal stages
/// and the arrays compare by reference.
/// </summary>
public sealed record Stages(float? Fly = null, Staged[]? Cast = null, Staged[]? Channel = null, Staged[]? Preshot = null, Staged[]? Shot = null,
    Staged[]? Union = null, Staged[]? Hit = null);

/// <summary>What a skill looks and sounds like. Sounds are names of <see cref="Noises"/>.</summary>
public sealed record Show(Stages? Stages, string Cast = "", string Shot = "", string Hit = "", bool Shouts = false);

/// <summary>A show for each kind of skill, and for the skills that stand out from their kind.</summary>
public static class Shows
{
    /// <summary>
    /// Static fields are set in the order they are written, so these must stay above Kinds, and
    /// Kinds above Special. Moved below, they would still be null when the tables are built: Focus
    /// with { On = 3 } would throw, and a plain Slash would quietly put null into a stage.
    /// </summary>
    private static readonly Staged Focus = new("wp_focus_ca", On: 2), Hands = new("el_hand_ca", On: 3), Stun = new("wp_stun_ta", On: 7, Delay: 0.15f);
    /// <summary>
    /// Each is one shared instance. Where a skill needs another size or delay, a with expression
    /// makes a changed copy, so the kinds that use the plain one are not touched.
    /// </summary>
    private static readonly Staged Slash = Front("wp_slash_ta"), Stab = Front("wp_stab_ta"), Smash = Front("wp_smash_ta");

    /// <summary>By the motif of the skill's icon.</summary>
    private static readonly Dictionary<string, Show> Kinds = new()
    {
        ["slash"] = Blow("cut", Slash),
        ["stab"] = Blow("pierce", Stab),
        ["smash"] = Blow("thud", Smash),
        ["shot"] = new(new Stages(0.25f, Cast: [Focus with { On = 3 }], Shot: [new("wp_arrow_fl", On: 0, Bone: "Weapon_L_Bone")], Hit: [Stab]),
            "", "bow", "pierce"),
        ["roar"] = new(new Stages(Shot: [Ground("wp_roar_ca")]), Shot: "roar", Shouts: true),
        ["taunt"] = new(new Stages(Hit: [new("wp_taunt_ta", On: 7)]), Hit: "curse", Shouts: true),
        ["song"] = new(new Stages(Cast: [Ground("wp_song_ca")], Shot: [Ground("wp_song_ca")]), Cast: "song", Shot: "bless"),
        ["dance"] = new(new Stages(Cast: [Ground("wp_dance_ca")], Shot: [Ground("wp_dance_ca")]), Cast: "dance", Shot: "bless"),
        ["fire"] = Missile("fire", "el_fire_fl", Front("el_fire_ta"), "blast"),
        ["water"] = Missile("ice", "el_ice_fl", new("el_ice_ta"), "shatter"),
        ["wind"] = Missile("wind", "el_wind_strike_fl", new("el_wind_ta"), "gust"),
        ["earth"] = Missile("earth", "el_earth_fl", Ground("el_earth_ta"), "rumble"),
        ["dark"] = Missile("dark", "el_dark_fl", new("el_dark_ta"), "curse"),
        ["light"] = Missile("light", "el_light_fl", new("el_light_ta"), "bless"),
        ["heal"] = Spell("life", Ground("mg_heal_ta"), "heal"),
        ["bless"] = Spell("light", Ground("mg_bless_ta"), "bless"),
        ["curse"] = Spell("dark", Ground("mg_curse_ta"), "curse"),
        ["summon"] = Spell("ice", Ground("mg_gate_ta"), "gate"),
        ["craft"] = new(new Stages(Shot: [new("it_craft_ca", Cyl: false, Off: [14, 0, -4])]), Shot: "anvil"),
        ["fishing"] = new(null, Cast: "swing"),
        ["potion"] = new(new Stages(Shot: [Ground("it_potion_ca")]), Shot: "gulp"),
        ["soulshot"] = new(null, Cast: "soulshot"),
        ["spiritshot"] = new(null, Cast: "spiritshot"),
    };

    /// <summary>
    /// Overrides by skill id; the first row that holds the id wins, and an id found in no row
    /// yields a default row whose Show is null, which sends All on to Kinds. Changes inside the
    /// lambda replace whole stages and keep the others. Skill 40 is an example: its lambda sets the
    /// Shot and Hit effects but keeps the Cast of smash, and the second with, outside, swaps the
    /// Hit sound for rumble while the swing and the shouts remain.
    /// </summary>
    private static readonly (int[] Skills, Show Show)[] Special =
    [
        ([11, 44], With("slash", s => s with { Preshot = [new("wp_sweep_ca", Rot: [0, 90, 0])] })),
        ([12, 17], With("slash", s => s with { Hit = [Slash, Slash with { Scale = 1.2f, Delay = 0.2f }, Slash with { Scale = 1.4f, Delay = 0.4f }] })),
        ([15], With("slash", s => s with { Hit = [Slash with { Scale = 1.4f }, Ground("wp_quake_ca") with { Scale = 0.6f }, Stun] })),
        ([31], With("shot", s => s with { Shot = [s.Shot![0], s.Shot[0] with { Delay = 0.15f }], Hit = [s.Hit![0], s.Hit[0] with { Delay = 0.15f }] })),
        ([40], With("smash", s => s with { Shot = [Ground("wp_quake_ca") with { Abs = true }], Hit = [Stun with { Multi = true }] }) with { Hit = "rumble" }),
        ([45], With("smash", s => s with { Hit = [Smash, Stun] })),
        ([43], With("smash", s => s with { Fly = 0.3f, Shot = [new("el_light_fl", On: 0)] })),
        ([202, 203, 204], With("fire", s => s with { Shot = [s.Shot![0] with { Scale = 1.6f }], Hit = [new("el_fire_ta", Scale: 1.7f, Off: [0, 0, 0.6f])] })),
        ([212, 213], Spell("ice", new("el_ice_ta", Scale: 1.7f, Off: [0, 0, 0.6f]), "shatter")),
        ([223], Spell("wind", new("el_thunder_ta", Abs: true), "thunder")),
        ([231], Spell("earth", Ground("el_earth_ta") with { Scale = 1.4f }, "rumble")),
        ([354], Spell("dark", new("mg_venom_ta"), "gulp")),
        ([303], Spell("ice", Ground("it_mana_ca") with { Scale = 1.4f }, "heal")),
        ([304, 2305], Spell("light", new("el_light_ta"), "bless")),
        ([306, 307, 2304], Kinds["summon"]),
        ([2301], With("potion", s => s with { Shot = [Ground("it_mana_ca")] })),
        ([2306], new(new Stages(Shot: [new("it_firework_ca", Cyl: false, Abs: true, Off: [30, 0, 60])]), Shot: "firework")),
    ];

    /// <summary>Every active skill with its show, in the order of the skill table.</summary>
    public static IEnumerable<(Skill Skill, Show Show)> All =>
        from skill in Skills.All
        let show = Array.Find(Special, row => row.Skills.Contains(skill.Id)).Show ?? Kinds.GetValueOrDefault(skill.Icon.Split('_')[1])
        where show != null && !skill.Passive
        select (skill, show);

    /// <summary>Skills whose last levels show another skill's stages: skill, first such level, lender.</summary>
    public static readonly (int Skill, int From, int Lender)[] Grown = [(200, 12, 202), (3, 12, 12)];

    /// <summary>Just above the ground; any lower and the effect would be dimmed on its caster.</summary>
    private static Staged Ground(string effect) => new(effect, Off: [0, 0, -0.89f]);

    /// <summary>On the skin that faces the caster.</summary>
    private static Staged Front(string effect) => new(effect, Off: [0.8f, 0, 0.1f]);

    /// <summary>
    /// The weapon glows during the cast, and the hit effect shows on the target. The swing itself
    /// has only a sound, so a Shot effect must be added through With.
    /// </summary>
    private static Show Blow(string sound, Staged hit) => new(new Stages(Cast: [Focus], Hit: [hit]), Shot: "swing", Hit: sound, Shouts: true);

    /// <summary>
    /// Strikes the target directly: there is no projectile and no flight time, and the effect goes
    /// into Union instead of Hit. The element becomes part of an effect name, so Spells must hold
    /// an el_..._ca for it; that is why the water kind passes "ice" and heal passes "life".
    /// </summary>
    private static Show Spell(string element, Staged onTarget, string sound) =>
        new(new Stages(Cast: [Ground($"el_{element}_ca")], Channel: [Hands], Union: [onTarget]), Cast: "gather", Hit: sound);

    /// <summary>
    /// Like Spell until the release, then a projectile flies and the target's effect waits in Hit.
    /// The 0.45 is Fly, and the last three arguments are the sounds of Cast, Shot and Hit in that
    /// order. A projectile's name is given in full because it does not follow the element
    /// everywhere: wind uses el_wind_strike_fl.
    /// </summary>
    private static Show Missile(string element, string projectile, Staged hit, string sound) =>
        new(new Stages(0.45f, Cast: [Ground($"el_{element}_ca")], Channel: [Hands], Shot: [new(projectile, On: 0)], Hit: [hit]), "gather", "launch", sound);

    /// <summary>
    /// Copies the kind's show, so the entry in Kinds stays as it was. The kind must exist and have
    /// stages: fishing, soulshot and spiritshot have null there, and a change such as s with { ...
    /// } would throw on it.
    /// </summary>
    private static Show With(string kind, Func<Stages, Stages> change) => Kinds[kind] with { Stages = change(Kinds[kind].Stages!) };
}
