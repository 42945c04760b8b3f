/*
 * Turns reported attacks and casts into splashes, weapon glows and sounds, each at the moment it
 * should be seen. Init builds the skill and sound players and subscribes to the session;
 * OnDestroyed ends the subscriptions. OnAttack and OnCast only fill the waiting lists _pending and
 * _shots, which Update empties as their times come. Views, distance and room are looked up at that
 * later moment, so a target or caster that has gone by then simply gets nothing.
 */
using System.Numerics;
using Zq.Actor.Model;
using Zq.Actor.Presence;
using Zq.Data.Common;
using Zq.Engine.Basics;
using Zq.Engine.Scenes;
using Zq.State;
using Zq.State.Combat;
using Zq.State.Objects;
using Zq.State.Skills;

namespace Zq.Actor.Effects;

/// <summary>The splash and the sound of every blow that lands, and the glow of shots on weapons. It also brings the skills' effects and sounds.</summary>
public sealed class CombatFx() : EffectPlayer(1500), IUpdate
{
    public const string HitFx = "NAttackDemageEffect", SoulShotFx = "it_soul_shot_d_ca", SpiritShotFx = "it_spirit_shot_d_ca";

    private const string CriticalSnd = "SkillSound.Critical_Hit_02", HitSoundsFile = "武器打中声.tsv";

    private static readonly string[] FistSnd = ["ItemSound.fist_1", "ItemSound.fist_2", "ItemSound.fist_3"];
    private static readonly FileTable<HitSounds> HitSnd = new(() => SkillSounds.Folder, [HitSoundsFile], LoadHitSounds);

    private readonly List<PendingHit> _pending = [];
    private readonly List<PendingShot> _shots = [];
    private GameSession? _s;
    private SkillFx? _skill;
    private SkillSounds? _sound;

    private sealed record HitSounds(Dictionary<int, string[]> ByWeapon, string[] Commonest);

    /// <param name="Flags">0x10: a soulshot was used; the lowest four bits are its grade.</param>
    private readonly record struct PendingHit(double At, int Attacker, int Target, bool Crit, int Flags);

    private readonly record struct PendingShot(double At, int Caster, int Kind);

    /// <summary>
    /// Stops new entries only: what already waits in the two lists is still shown.
    /// </summary>
    public static bool On { get; set; } = true;

    /// <summary>Seconds from the packet to the moment at which the swing arrives.</summary>
    public float HitDelay { get; set; } = 0.4f;

    /// <summary>
    /// Call it once: a second call would add both players again and subscribe twice, and each blow
    /// would be shown double.
    /// </summary>
    public void Init(GameSession session, ActorDirector? director, string clientData)
    {
        (_s, _dir, FxLibrary.ClientDataDir) = (session, director, clientData);

        // Each of the three relies on what those before it have made of a cast.
        _skill = Object.Add<SkillFx>();
        // The camera is handed over only here, so Cam must be set before Init to reach the two
        // players.
        _skill.Cam = Cam;
        _skill.Init(session, director, clientData);
        _sound = Object.Add<SkillSounds>();
        _sound.Cam = Cam;
        _sound.FilesOpened = () => _sound.ReadAhead([CriticalSnd, .. FistSnd, .. HitSnd.Value.Commonest]);
        _sound.Init(session, director, clientData, _skill);
        // Subscribed after SkillFx is ready, because OnCast asks it through BusyUntil how long the
        // caster is occupied.
        session.Combat.Attacked += OnAttack;
        session.Skills.Cast += OnCast;
    }

    /// <summary>Has workers read the tables of all three and of the effects themselves.</summary>
    public static Task ReadAhead() => Task.WhenAll(FxLibrary.ReadAhead(), SkillFx.ReadAhead(), SkillSounds.ReadAhead(), HitSnd.ReadAhead());

    /// <summary>
    /// A line holds a weapon's id, a tab and names parted by bars: "12", tab, "a|b" gives weapon 12
    /// the sounds a and b. Lines without a tab or a numeric id are skipped, and a repeated id keeps
    /// its last line. If reading fails, the lines read so far still count.
    /// </summary>
    private static HitSounds LoadHitSounds()
    {
        var byWeapon = new Dictionary<int, string[]>();
        var path = Path.Combine(SkillSounds.Folder, HitSoundsFile);
        try
        {
            foreach (var line in File.ReadLines(path))
                if (line.Split('\t', 2) is [var id, var names] && int.TryParse(id, out var weapon)) byWeapon[weapon] = names.Split('|');
            Log.Info($"[战斗特效] 武器打中声 {byWeapon.Count} 把");
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning(File.Exists(path) ? $"[战斗特效] {path} 读不了：{e.Message}" : "[战斗特效] 找不到 " + path);
        }
        return new HitSounds(byWeapon, SkillSounds.Commonest(byWeapon.Values.SelectMany(names => names)));
    }

    /// <summary>One of the weapon's sounds; players without any use their fists, others are silent.</summary>
    public static string? HitSound(ActorView? attacker)
    {
        if (attacker?.Obj is not { } o) return null;
        var weapon = ActorView.HeldBy(o, attacker.IsMe).Right;
        // A player whose weapon is missing from the table also falls back to the fists. Split
        // yields at least one name, so the random index below is always valid.
        var names = (weapon != 0 ? HitSnd.Value.ByWeapon.GetValueOrDefault(weapon) : null) ?? (o is PlayerObject ? FistSnd : null);
        return names?[Random.Shared.Next(names.Length)];
    }

    /// <summary>The weapon's bone, or else the middle of the body.</summary>
    public static SceneObject WeaponAnchor(ActorView view, out Vector3 offset)
    {
        var body = SkillFx.FromView(view);
        var bone = SkillFx.FindBone(body, WeaponModels.RightBone);
        // The offset belongs to the returned object: zero at the bone, upwards from the feet when
        // the body stands in. Callers must add the two.
        offset = bone != null ? Vector3.Zero : Vector3.UnitY * SkillFx.H(body);
        return bone ?? view.Object;
    }

    public void OnAttack(AttackInfo attack)
    {
        // The limit is checked once for each attack, so the hits of one attack are queued
        // together.
        if (!On || _pending.Count >= MostWaiting) return;
        foreach (var hit in attack.Hits)
            if (hit.TargetId != 0 && !hit.Miss) _pending.Add(new PendingHit(Time.Now + HitDelay, attack.AttackerId, hit.TargetId, hit.Critical, hit.Flags));
    }

    public void OnCast(CastInfo cast)
    {
        var kind = ShotSkills.Kind(cast.SkillId);
        if (!On || kind == 0 || _shots.Count >= MostWaiting) return;
        // A caster has at most one shot waiting; the newer cast replaces the older.
        _shots.RemoveAll(shot => shot.Caster == cast.CasterId);
        // The glow waits for the running cast but at least 0.2 seconds: at time 8, a caster busy
        // until 10 glows at 10, an idle one at 8.2.
        _shots.Add(new PendingShot(Math.Max(BusyUntil(cast.CasterId), Time.Now + 0.2), cast.CasterId, kind));
    }

    public void Update()
    {
        // Backwards, since RemoveAt moves later entries down. A shot put back goes to the end,
        // which this pass has already left behind.
        for (var i = _shots.Count - 1; i >= 0; i--)
        {
            var shot = _shots[i];
            if (shot.At > Time.Now) continue;
            _shots.RemoveAt(i);
            var busy = BusyUntil(shot.Caster);
            // The caster may have begun another cast while the shot waited, so it is put off until
            // that one ends. The 0.01 keeps a tiny difference in time from delaying it by another
            // round.
            if (busy > Time.Now + 0.01) _shots.Add(shot with { At = busy });
            else ShotGlow(shot.Caster, shot.Kind);
        }
        for (var i = _pending.Count - 1; i >= 0; i--)
        {
            var pending = _pending[i];
            if (pending.At > Time.Now) continue;
            _pending.RemoveAt(i);
            Splash(pending);
        }
    }

    private double BusyUntil(int caster) => _skill?.BusyUntil(caster) ?? 0;

    private void ShotGlow(int caster, int kind)
    {
        // HasRoom may sweep the whole list of copies, so it is asked last.
        if (ViewOf(caster) is not { } view || !Near(view.Object.Position) || !HasRoom()) return;
        var anchor = WeaponAnchor(view, out var offset);
        var glow = Started(FxLibrary.Spawn(kind == ShotSkills.Soul ? SoulShotFx : SpiritShotFx, anchor.Position + offset, view.Object.Rotation));
        if (glow != null) FxFollow.Attach(glow, anchor);
    }

    /// <summary>On the side of the target that faces the attacker.</summary>
    private void Splash(in PendingHit hit)
    {
        if (ViewOf(hit.Target) is not { Obj: { } o } target || !Near(target.Object.Position) || !HasRoom()) return;
        var attacker = ViewOf(hit.Attacker);
        var middle = target.Object.Position + Vector3.UnitY * MathF.Max(10, o.CollisionHeight);
        // Without a view of the attacker the splash faces the camera, and if no direction comes
        // out of that it takes the target's own.
        var rotation = SkillFx.Facing(middle, (attacker?.Object ?? Cam?.Object)?.Position ?? middle) ?? target.Object.Rotation;
        // Moves out from the middle by 0.6 of the radius, which counts up to 15: a radius of 10
        // gives 6, a radius of 40 gives 9.
        var position = middle + Vector3.Transform(Vector3.UnitZ, rotation) * (MathF.Min(o.CollisionRadius, 15) * 0.6f);

        Started(FxLibrary.Spawn(HitFx, position, rotation));
        // Grades above 5 count as 5, and 5 is added for the name: flags 0x13 give e_u508_c, or
        // e_u508_e for a critical hit.
        if ((hit.Flags & 0x10) != 0) FxLibrary.Spawn($"e_u5{Math.Min(hit.Flags & 0xF, 5) + 5:00}{(hit.Crit ? "_e" : "_c")}", position, rotation);
        _sound?.PlayAt(hit.Crit ? CriticalSnd : HitSound(attacker), position, SkillSounds.FullVolume, SkillSounds.CommonRadius);
    }

    protected override void OnDestroyed()
    {
        // The session is null if Init never ran.
        _s?.Combat.Attacked -= OnAttack;
        _s?.Skills.Cast -= OnCast;
    }
}
