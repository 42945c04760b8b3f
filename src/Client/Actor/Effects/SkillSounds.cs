/*
 * Spreads the sounds of a cast over time. OnCast plays the cast sounds at once and puts a Shot job
 * in _jobs; Update runs whatever is due, and Run then plays the release sounds and queues a Hit
 * job for the end of the flight. They all end in Spawn, which starts a source only for a near
 * point, with room left and a clip that is found. Init must come first, since it sets the session
 * and the data folder and subscribes to the events that OnDestroyed lets go.
 */
using System.Numerics;
using Zq.Actor.Model;
using Zq.Actor.Presence;
using Zq.Data.Common;
using Zq.Engine.Audio;
using Zq.Engine.Basics;
using Zq.Engine.Scenes;
using Zq.State;
using Zq.State.Objects;
using Zq.State.Skills;
using Zq.World.Coords;

namespace Zq.Actor.Effects;

/// <summary>The sounds of a cast, its release and its hit, and every other short sound that has a place in the world.</summary>
public sealed partial class SkillSounds() : EffectPlayer(2000), IUpdate
{
    /// <summary>
    /// Also what a table entry without its own volume or radius gets: "bow@128" becomes 128 and 80.
    /// </summary>
    public const float FullVolume = 255, CommonRadius = 80;

    /// <summary>The order of the shouts in a row; any other body has the one after these.</summary>
    private static readonly string[] VoiceKeys =
    [
        "MFighter", "FFighter", "MDarkElf", "FDarkElf", "MDwarf", "FDwarf", "MElf", "FElf", "MMagic", "FMagic", "MOrc", "FOrc", "MShaman", "FShaman",
        RaceModels.Key(race: 5, sex: 0, classId: 0), RaceModels.Key(race: 5, sex: 1, classId: 0),
    ];

    private readonly List<Job> _jobs = [];
    /// <summary>
    /// Object names by sound name, so a repeated sound builds no new string. Spawn adds one only
    /// after the clip was found, so made-up names don't fill it.
    /// </summary>
    private readonly Dictionary<string, string> _labels = [];
    private GameSession? _s;
    private SkillFx? _fx;
    private DataCaches.News _packs;

    private enum Phase { Shot = 1, Hit }

    /// <summary>
    /// At and HitAt are points on Time.Now, Fly is a length in seconds. TargetPos is kept from the
    /// cast for a target that has no view when the hit comes.
    /// </summary>
    private readonly record struct Job(double At, Phase Phase, int Caster, int Target, Vector3 TargetPos, Row R, float Fly, double HitAt);

    /// <summary>
    /// When off, no new job is queued; those waiting still run out, but silently, as Spawn asks
    /// again.
    /// </summary>
    public static bool On { get; set; } = true;
    public static bool Log { get; set; }

    /// <summary>A sound is heard up to its radius times this.</summary>
    public float RadiusScale { get; set; } = 25;
    public float Volume { get; set; } = 1;

    /// <summary>
    /// Call it once: a second call would subscribe again and have every cast handled twice.
    /// </summary>
    public void Init(GameSession session, ActorDirector? director, string clientData, SkillFx? fx)
    {
        (_s, _dir, _fx, FxLibrary.ClientDataDir) = (session, director, fx, clientData);
        _packs.Arrived();
        // Needs ClientDataDir from above, since Folder is built from it.
        LoadFiles();
        session.Skills.Cast += OnCast;
        session.SkillExtra.Canceled += BreakOff;
    }

    /// <summary>-1 for whoever is no player: they never shout.</summary>
    public static int VoiceIndex(WorldObject? o) =>
        o is not PlayerObject player ? -1 : Array.IndexOf(VoiceKeys, RaceModels.Key(player)) is >= 0 and var index ? index : VoiceKeys.Length;

    public void OnCast(CastInfo cast)
    {
        if (cast.HitTimeMs > 0 && !ShotSkills.IsShot(cast.SkillId)) End(cast.CasterId, Early);   // a potion or a shot ends nothing
        // The limit covers the hits too: Run adds one only after its shot has left the list.
        if (!On || _jobs.Count >= MostWaiting || !Find(cast.SkillId, cast.Level, out var row)) return;
        var view = ViewOf(cast.CasterId);
        if (view != null) PlayOn(view, row.Cast, row.CastVoice);
        if (ShotSkills.IsShot(cast.SkillId)) return;

        var hitAt = Time.Now + cast.HitTimeMs / 1000f;
        // ReleaseLead shifts the release against the hit: 500 ms and a lead of -0.2 make it due in
        // 0.3 s. A moment already past becomes now.
        var release = Math.Max(Time.Now, hitAt + (view?.ReleaseLead ?? 0));
        var point = WorldCoords.ToScene(cast.TargetX, cast.TargetY, cast.TargetZ);
        _jobs.Add(new Job(release, Phase.Shot, cast.CasterId, cast.TargetId, point, row, _fx?.FlyTimeOf(cast.SkillId, cast.Level) ?? 0, hitAt));
        if (view?.Obj is PlayerObject player) LogCast(player, cast, row);
    }

    private void BreakOff(int caster) => End(caster, 0);

    /// <summary>
    /// Drops only what has not been released; a Hit job is in flight and still lands. A shot whose
    /// hit is no further off than early stays too.
    /// </summary>
    private void End(int caster, float early) =>
        _jobs.RemoveAll(job => job.Caster == caster && job.Phase == Phase.Shot && job.HitAt > Time.Now + early);

    public void Update()
    {
        if (_packs.Arrived() && _s != null) LoadFiles();
        // A hit without a flight is reached in the same walk as its shot.
        for (var i = 0; i < _jobs.Count;)
        {
            var job = _jobs[i];
            if (job.At > Time.Now) i++;
            else
            {
                // Taken out before it runs, since Run may append to the list. i stays, because the
                // next job has moved into this place.
                _jobs.RemoveAt(i);
                Run(job);
            }
        }
    }

    public void Play(Snd sound, SceneObject follow) => Spawn(sound.Name, follow.Position, follow, sound.Vol, sound.Rad);

    public void PlayAt(string? name, Vector3 point, float volume, float radius) => Spawn(name, point, null, volume, radius);

    public void Spawn(string? name, Vector3 point, SceneObject? follow, float volume, float radius)
    {
        // Clip comes last because it may have to read an archive, which a sound too far away or
        // without room is not worth.
        if (!On || string.IsNullOrEmpty(name) || !Near(point) || !HasRoom() || Clip(name) is not { } clip) return;
        // Radius 80 at scale 25 reaches 2000; at that scale the floor of 200 holds for any radius
        // below 8.
        var far = MathF.Max(200, RadiusScale * radius);
        // 255 and more give 1, 128 about half. Volume is applied after the clamp, so it can lift
        // the level above 1.
        var level = Math.Clamp(volume / FullVolume, 0, 1) * Volume;
        var source = follow != null
            ? AudioSource.PlayOnce(clip, follow, new Vector3(0, 20, 0), level, 0.15f * far, far)
            : AudioSource.PlayOnce(clip, point, level, 0.15f * far, far);
        Started(source.Object);
        source.Object.Name = _labels.GetValueOrDefault(name) ?? (_labels[name] = "技能声音 " + name);
    }

    private void Run(in Job job)
    {
        if (job.Phase == Phase.Shot)
        {
            if (ViewOf(job.Caster) is { } caster) PlayOn(caster, job.R.Shot, job.R.ShotVoice);
            // The flight counts from the actual release, not from HitAt. The hit is queued even if
            // the caster had no view to play the shot on.
            if (job.R.Hit.Length > 0) _jobs.Add(job with { At = Time.Now + job.Fly, Phase = Phase.Hit });
        }
        else if (ViewOf(job.Target) is { } target) PlayOn(target, job.R.Hit, null);
        else
        {
            foreach (var sound in job.R.Hit) PlayAt(sound.Name, job.TargetPos, sound.Vol, sound.Rad);
        }
    }

    private void PlayOn(ActorView view, Snd[] sounds, string[]? shouts)
    {
        foreach (var sound in sounds) Play(sound, view.Object);
        Voice(shouts, VoiceIndex(view.Obj), view.Object);
    }

    private void Voice(string[]? shouts, int index, SceneObject on) => Play(new Snd(Shout(shouts, index), FullVolume, CommonRadius), on);

    /// <summary>
    /// Silence is passed on as an empty name: index -1, too few shouts or none at all give "", and
    /// Spawn returns on it.
    /// </summary>
    private static string Shout(string[]? shouts, int index) => shouts?.ElementAtOrDefault(index) ?? "";

    private static void LogCast(PlayerObject player, CastInfo cast, Row row)
    {
        var voice = VoiceIndex(player);
        ActorView.OrigLog($"  声音 {player.Name} {cast.SkillId}-{cast.Level} {Names(row.Cast)}| {Names(row.Shot)}| {Names(row.Hit)} "
            + $"喊声[{Shout(row.CastVoice, voice)}][{Shout(row.ShotVoice, voice)}]");

        static string Names(Snd[] sounds) => string.Concat(sounds.Select(sound => sound.Name + " "));
    }

    protected override void OnDestroyed()
    {
        _s?.Skills.Cast -= OnCast;
        _s?.SkillExtra.Canceled -= BreakOff;
        FreeClips();
    }
}
