/*
 * Picks from a rig's clip names the one to play for each act, trying names in order of preference.
 * The constructor settles the clips that don't depend on weapons and starts the others at
 * UsualStance; StanceClips picks those others again for a stance word such as WeaponModels.Stance
 * gives. Both set Wait before they call SetAttacks, which falls back on it.
 */
using Zq.Actor.Model;

namespace Zq.Actor.Presence;

/// <summary>Which of a model's clips serves for what; null where it has none. Converted models name them in many ways.</summary>
internal sealed class ActorClips
{
    public const string UsualStance = "1HS";

    private const StringComparison AnyCase = StringComparison.OrdinalIgnoreCase;

    /// <summary>By the id of the social action.</summary>
    private static readonly string?[] SocialBase =
    [
        null, null, "Social_nod", "Social_victory", "Social_Atk", "Social_no", "Social_yes", "Social_bow", "Social_unaware", "Social_waiting_a",
        "Social_laugh", "Social_clap", "Social_dance", "Social_sad", "Social_Charming", "Social_Shy",
        "Social_Couple_Bow", "Social_Couple_Hifive", "Social_Couple_Dance",
    ];

    public readonly CharacterRig Template;
    public readonly string? Death, DeathWait, Sit, ChairSit, ChairWait, ChairStand, Swim, SwimWait, Hurt;
    public readonly string? CastShort, CastMid, CastLong, CastEnd;
    public readonly string?[] Attacks = new string?[3];

    public ActorClips(CharacterRig template)
    {
        // Comes first, because Clip, Prefix and SC search through Template.
        Template = template;
        Death = Clip("Death");
        // The search may have found a waiting clip, such as Death_Wait. Another that begins with
        // death and isn't a waiting one is then preferred; without one the find stays.
        if (Death != null && Death.Contains("wait", AnyCase))
            Death = template.ClipNames.FirstOrDefault(name => name.StartsWith("death", AnyCase) && !name.Contains("wait", AnyCase)) ?? Death;
        // Null when the search only comes back with the clip that Death already has.
        DeathWait = Clip("DeathWait", "Death_Wait") is var lying && lying != Death ? lying : null;
        Sit = template.FindClip("SitWait", "Sit");
        ChairSit = template.FindClip("ChairSit");
        ChairWait = template.FindClip("ChairWait");
        ChairStand = template.FindClip("ChairStand");
        CastShort = Prefix("CastShort", "MagicShot", "CastMid", "Cast", "magic", "SpAtk01", "Atk01");
        CastMid = Prefix("CastMid", "Cast", "magic", "SpAtk01", "Atk02", "Atk01");
        CastLong = Prefix("CastLong", "CastMid", "Cast", "magic", "SpAtk01", "Atk02", "Atk01");
        CastEnd = Prefix("MagicShot", "CastEnd");
        // The key "damage" also fits a clip that begins with damagefly; such a find becomes null.
        Hurt = Unless("damagefly", Prefix("damageaction", "damage"));
        Swim = Unless("SwimWait", Prefix("Swim_", "SwimRun", "Swim"));
        // Needs Swim to be set. A model with only a SwimWait clip gets null for Swim and that clip
        // here.
        SwimWait = Prefix("SwimWait") ?? Swim;

        (Run, Walk, Wait, CombatWait) = (SC("Run", UsualStance), SC("Walk", UsualStance), SC("Wait", UsualStance), SC("AtkWait", UsualStance));
        SetAttacks(
            template.FindClip("Atk01_1HS", "Atk01"),
            template.FindClip("Atk02_1HS", "Atk02", "Atk01"),
            template.FindClip("Atk03_1HS", "Atk03", "Atk01"));
    }

    public string? Run { get; private set; }
    public string? Walk { get; private set; }
    public string? Wait { get; private set; }
    public string? CombatWait { get; private set; }

    public float Length(string? clip) => Template.ClipLength(clip);

    /// <summary>Picks again what depends on the weapons. A shield changes only how one stands.</summary>
    public void StanceClips(string stance)
    {
        // With "Shield", Wait is looked up as Wait_Shield, but Run as Run_1HS and the attacks as
        // Atk01_1HS and so on.
        var s = stance == "Shield" ? UsualStance : stance;
        (Run, Walk, Wait, CombatWait) = (SC("Run", s), SC("Walk", s), SC("Wait", stance), SC("AtkWait", s));
        SetAttacks(
            Template.FindStanceClip("Atk01_" + s, "Atk01_1HS", "Atk01"),
            Template.FindStanceClip("Atk02_" + s, "Atk02_1HS", "Atk02", "Atk01"),
            Template.FindStanceClip("Atk03_" + s, "Atk03_1HS", "Atk03", "Atk01_" + s, "Atk01"));
    }

    /// <summary>
    /// Ids 0, 1 and those outside the table give null. The added underscore keeps names apart: id 5
    /// asks for "Social_no_", which doesn't fit a clip named Social_nod.
    /// </summary>
    public string? Social(int id) => SocialBase.ElementAtOrDefault(id) is { } name ? Template.FindClip([name + "_"], AnyCase) : null;

    /// <summary>The clip of just that name, in any case.</summary>
    public string? Named(string? name)
    {
        for (var i = 0; i < Template.ClipNames.Count; i++)
            if (Template.ClipNames[i].Equals(name, AnyCase)) return Template.ClipNames[i];
        return null;
    }

    /// <summary>
    /// Without a first attack all three become Wait, which may itself be null. The array is
    /// overwritten in place, so whoever holds it sees the new clips.
    /// </summary>
    private void SetAttacks(string? first, string? second, string? third) =>
        (Attacks[0], Attacks[1], Attacks[2]) = first == null ? (Wait, Wait, Wait) : (first, second, third);

    private string? SC(string what, string stance) => Template.FindStanceClip($"{what}_{stance}", what + "_1HS", what);

    /// <summary>A whole name before one that only begins so.</summary>
    private string? Clip(params ReadOnlySpan<string> keys)
    {
        // All keys are tried as whole names before the looser search, so a clip named exactly like
        // the second key beats a loose match for the first.
        foreach (var key in keys)
            if (Named(key) is { } clip) return clip;
        return Template.FindClip(keys);
    }

    /// <summary>A clip that begins with a key; its "_A_" variant only when there is no other.</summary>
    private string? Prefix(params ReadOnlySpan<string> keys)
    {
        // The order of the keys outranks the variant rule: for the keys CastMid and Cast, a clip
        // CastMid_A_1 is chosen over Cast_1.
        foreach (var key in keys)
        {
            string? variant = null;
            foreach (var clip in Template.ClipNames)
            {
                if (!clip.StartsWith(key, AnyCase)) continue;
                if (!IsA(clip, key)) return clip;
                variant ??= clip;
            }
            if (variant != null) return variant;
        }
        return null;
    }

    /// <summary>
    /// Call it only when the clip is known to begin with the key; a shorter clip would make AsSpan
    /// throw.
    /// </summary>
    private static bool IsA(string clip, string key) => clip.AsSpan(key.Length).StartsWith("_A_", AnyCase);

    private static string? Unless(string beginning, string? clip) => clip != null && clip.StartsWith(beginning, AnyCase) ? null : clip;
}
