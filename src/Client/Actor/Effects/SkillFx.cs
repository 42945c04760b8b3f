using System.Numerics;
using Zq.Actor.Presence;
using Zq.Engine.Basics;
using Zq.Engine.Scenes;
using Zq.State;
using Zq.State.Skills;
using Zq.World.Coords;
using EngineLog = Zq.Engine.Basics.Log;

namespace Zq.Actor.Effects;

/// <summary>
/// Turns a cast into effects in time: on the caster while he casts, at his release, on their way, and on the target.
/// It must hear of a cast after the director, whose view has chosen the animation by then that the release goes by.
/// </summary>
public sealed partial class SkillFx() : EffectPlayer(1500), IUpdate
{
    /// <summary>Seconds after the hit time at which the casting effects are gone.</summary>
    public const float CastFxKillAfter = 0.02f;

    private readonly List<Job> _jobs = [];
    private readonly Dictionary<int, List<SceneObject>> _casting = [];
    private readonly Dictionary<int, double> _busy = [];
    private GameSession? _s;

    public enum Act { Spawn, StopCast, KillCast, Release }

    /// <param name="HitAt">When the cast's hit time is over.</param>
    /// <param name="TargetPos">Where the cast said that the target was: for one that has no body.</param>
    private readonly record struct Job(double At, double HitAt, Act What, int Caster, int Target, Vector3 TargetPos, Entry E,
        Item? It = null, float Hold = -1, bool ToCast = false, bool ForceTarget = false);

    public static bool On { get; set; } = true;
    public static bool Log { get; set; } = true;
    public static SkillFx? Instance { get; private set; }

    public void Init(GameSession session, ActorDirector? director, string clientData)
    {
        (_s, _dir, FxLibrary.ClientDataDir) = (session, director, clientData);
        Instance = this;
        session.Skills.Cast += OnCast;
        session.SkillExtra.Canceled += BreakOff;
    }

    /// <summary>Until when the effects of his last skill run; 0 for one who never cast.</summary>
    public double BusyUntil(int caster) => _busy.GetValueOrDefault(caster);

    public void OnCast(CastInfo cast)
    {
        if (!On || _s == null || ShotSkills.IsShot(cast.SkillId) || _jobs.Count >= MostWaiting) return;
        if (_busy.Count >= MostWaiting) ForgetIdle();
        var targetPoint = WorldCoords.ToScene(cast.TargetX, cast.TargetY, cast.TargetZ);
        Begin(cast.SkillId, cast.Level, cast.CasterId, cast.TargetId, targetPoint, cast.HitTimeMs, anyDistance: false);
    }

    /// <summary>Casters come and go all session long; when even the busy ones are too many, they go too.</summary>
    private void ForgetIdle()
    {
        foreach (var (caster, until) in _busy)
            if (until < Time.Now) _busy.Remove(caster);
        if (_busy.Count > MostWaiting / 2) _busy.Clear();
    }

    /// <summary>A cast that a cut-scene stages.</summary>
    public void CastScene(int caster, int target, int skill, int level, int hitTimeMs)
    {
        if (!On || _s == null) return;
        Begin(skill, level, caster, target, (View(target) ?? View(caster))?.T.Position ?? Vector3.Zero, hitTimeMs, anyDistance: true);
    }

    public void Begin(int skill, int level, int caster, int target, Vector3 targetPoint, int hitTimeMs, bool anyDistance)
    {
        var hitTime = MathF.Max(0, hitTimeMs / 1000f);
        // A potion takes no time, and goes off beside the cast that he is at; any other takes its place.
        var aside = hitTime == 0 && BusyUntil(caster) > Time.Now;
        if (hitTime > 0) End(caster, Early);
        if (!Find(skill, level, out var entry, out var effectSkill))
        {
            if (Log) EngineLog.Info($"[技能特效] {skill} 原版没有光效");
            if (!aside) _busy[caster] = Time.Now + hitTime;
            return;
        }
        if (Log) LogCast(skill, level, effectSkill, entry, hitTimeMs);
        var body = View(caster);
        if (!anyDistance && !Near(body?.T.Position ?? targetPoint) && !Near(targetPoint)) return;

        var cast = new Job(Time.Now, Time.Now + hitTime, Act.Spawn, caster, target, targetPoint, entry);
        if (aside) _jobs.Add(cast with { At = cast.At + (body?.ReleaseLead ?? 0), What = Act.Release });
        else Schedule(cast, body, hitTime);
    }

    private void BreakOff(int caster) => End(caster, 0);

    /// <summary>Nothing more comes of the cast that he is at. One whose hit time is over has gone off, though he may still be at the throw.</summary>
    private void End(int caster, float early)
    {
        _jobs.RemoveAll(job => job.Caster == caster
            && (job.ToCast || job.What is Act.StopCast or Act.KillCast || job.What == Act.Release && job.HitAt > Time.Now + early));
        KillCasting(caster);
        _busy.Remove(caster);
    }

    public void Update()
    {
        // What a release adds is reached in the same walk.
        for (var i = 0; i < _jobs.Count;)
        {
            var job = _jobs[i];
            if (job.At > Time.Now) i++;
            else
            {
                _jobs.RemoveAt(i);
                Run(job);
            }
        }
    }

    private void Schedule(Job cast, Body? body, float hitTime)
    {
        var lead = body?.ReleaseLead ?? 0;
        var release = hitTime + lead;
        foreach (var item in cast.E.Cast.Concat(cast.E.Channel))
            _jobs.Add(cast with { At = cast.At + item.Delay, It = item, Hold = MathF.Max(0.3f, release - item.Delay), ToCast = true });
        var stop = hitTime + (body?.StopLead ?? 0);
        if (stop < release - 0.01f) _jobs.Add(cast with { At = cast.At + MathF.Max(0, stop), What = Act.StopCast });
        _jobs.Add(cast with { At = cast.At + hitTime + CastFxKillAfter, What = Act.KillCast });
        _jobs.Add(cast with { At = cast.At + release, What = Act.Release });
        _busy[cast.Caster] = cast.At + hitTime + MathF.Max(body?.ReleaseFull ?? 0, lead + cast.E.Flight) + 0.15;
    }

    private void Run(in Job job)
    {
        switch (job.What)
        {
            case Act.Spawn when job.It!.Fly:
                Launch(job.It, job);
                break;
            case Act.Spawn:
                if (Put(job.It!, job.Caster, job.Target, job.TargetPos, job.Hold, job.ForceTarget) is not { } effect || !job.ToCast) break;
                if (!_casting.TryGetValue(job.Caster, out var shown)) _casting[job.Caster] = shown = [];
                shown.Add(effect);
                break;
            case Act.StopCast:
                _casting.GetValueOrDefault(job.Caster)?.ForEach(FxLibrary.Stop);
                break;
            case Act.KillCast:
                KillCasting(job.Caster);
                break;
            case Act.Release:
                Release(job);
                break;
        }
    }

    private void KillCasting(int caster)
    {
        if (_casting.Remove(caster, out var shown)) shown.ForEach(FxLibrary.Kill);
    }

    private void Release(Job job)
    {
        Stage(job.E.Preshot, 0, onTarget: false);
        Stage(job.E.Shot, 0, onTarget: false);
        Stage(job.E.Union, 0, onTarget: true);
        Stage(job.E.Hit, job.E.Flight, onTarget: true);

        void Stage(List<Item> items, float wait, bool onTarget)
        {
            foreach (var item in items) _jobs.Add(job with { At = Time.Now + wait + item.Delay, What = Act.Spawn, It = item, ForceTarget = onTarget });
        }
    }

    private static void LogCast(int skill, int level, int effectSkill, Entry e, int hitTimeMs) => EngineLog.Info(
        $"[技能特效] {skill}-{level}{(effectSkill == skill ? "" : "（借 " + effectSkill + "）")} 施法{e.Cast.Count} 引导{e.Channel.Count} 预放{e.Preshot.Count} "
        + $"放出{e.Shot.Count} 联合{e.Union.Count} 打中{e.Hit.Count} 读条{hitTimeMs}ms");

    protected override void OnDestroyed()
    {
        _s?.Skills.Cast -= OnCast;
        _s?.SkillExtra.Canceled -= BreakOff;
        if (Instance == this) Instance = null;
    }
}
