/*
 * Twice a second the player's scene position is turned into server coordinates and matched against
 * the zones of the blocks added so far. When the smallest match is no longer the current zone, the
 * running PlayZone routine is stopped and a new one started. That routine loads each track on
 * first use, crossfades between two audio sources and goes round the zone's list until it is
 * stopped or every track in a row has failed.
 */
using System.Numerics;
using Zq.Data.Common;
using Zq.Engine.Audio;
using Zq.Engine.Basics;
using Zq.Engine.Scenes;
using Zq.World.Coords;

namespace Zq.World.Map;

/// <summary>Background music by zones: the smallest box round the player plays its tracks in turn, with soft changes.</summary>
public sealed class MusicZones : Component, IUpdate
{
    private const float CheckPeriod = 0.5f, FadeSeconds = 2;
    /// <summary>
    /// Slack in height only: a box from z 100 to 300 holds heights from -100 to 700.
    /// </summary>
    private const float Below = 200, Above = 400;

    public sealed record Zone(int Id, string Name, Vector3 Min, Vector3 Max, List<string> Files)
    {
        /// <summary>
        /// Ground area alone; height plays no part in which zone wins.
        /// </summary>
        public readonly float Size = (Max.X - Min.X) * (Max.Y - Min.Y);

        /// <summary>Server position; a little under the floor and above the roof still counts.</summary>
        public bool Holds(float x, float y, float z) =>
            x >= Min.X && x <= Max.X && y >= Min.Y && y <= Max.Y && z >= Min.Z - Below && z <= Max.Z + Above;
    }

    public string ClientData = "";

    /// <summary>Where the music listens, as a scene position.</summary>
    public Func<Vector3>? PlayerPos;

    /// <summary>
    /// Read during fades and once at their end, so a change in mid-track is heard from the next
    /// fade on.
    /// </summary>
    public float Volume = 0.35f;

    private readonly BlockLists<Zone> _blocks = new("music", "volumes", "[背景音乐] {0} 的音乐区读不了：");
    /// <summary>
    /// A null entry means the track was tried and failed; no entry means it was not tried yet.
    /// </summary>
    private readonly Dictionary<string, SoundClip?> _clips = new(StringComparer.Ordinal);
    private AudioSource _a = null!, _b = null!;   // the current track and the one that goes
    private bool _muted;
    private Zone? _zone;
    private string _track = "";
    private int _trackIndex;
    private double _next;
    private Routine? _play;
    private DataCaches.News _news;

    /// <summary>A pack has come: a zone that has given up, or is about to, gets another turn.</summary>
    private bool _tryAgain;

    public readonly List<string> Missing = [];
    public int Zones => _blocks.Count;
    public string Now => _zone == null ? "（不在音乐区）" : $"{_zone.Name}（{_zone.Id}）{_track}";

    /// <summary>Silent, but the tracks go on.</summary>
    public bool Muted
    {
        get => _muted;
        set => _muted = _a.Muted = _b.Muted = value;
    }

    protected override void OnCreated()
    {
        (_a, _b) = (Object.Add<AudioSource>(), Object.Add<AudioSource>());
        _a.Volume = _b.Volume = 0;
    }

    // ---- blocks ----

    /// <summary>Has a block's zones read, once.</summary>
    public void AddBlock(string name) => _blocks.Add(ClientData, name, Read);

    public void RemoveBlock(string name) => _blocks.Remove(name);

    private static Zone Read(object? o)
    {
        if (!MiniJson.Has(o, "id") || MiniJson.A(o, "files") is not { } files) throw new InvalidDataException("音乐区缺 id 或 files");
        return new Zone(MiniJson.I(o, "id"), MiniJson.S(o, "name") ?? "", Corner(o, "min"), Corner(o, "max"), [.. files.OfType<string>()]);
    }

    private static Vector3 Corner(object? o, string key)
    {
        if (MiniJson.A(o, key) is not { Count: >= 3 } list) throw new InvalidDataException("音乐区缺 " + key);
        float At(int i) => list[i] is double n ? (float)n : 0;
        return new Vector3(At(0), At(1), At(2));
    }

    // ---- zones ----

    public void Update()
    {
        if (PlayerPos == null || Time.Now < _next) return;
        _next = Time.Now + CheckPeriod;
        _blocks.Refresh(Read);
        if (_news.Arrived()) ForgetMissing();
        // Waits for the routine to end, so music that plays is not cut. Clearing the zone makes
        // the comparison below see a change and start again.
        if (_tryAgain && _play is { Done: true }) (_zone, _tryAgain) = (null, false);
        var (x, y, z) = WorldCoords.FromScene(PlayerPos());
        var zone = Smallest(_blocks.All, x, y, z);
        // Records compare by value but the Files list by reference, so a zone that was read anew
        // counts as a different one and restarts its music.
        if (zone == _zone) return;
        _zone = zone;
        _trackIndex = 0;
        _play?.Stop();
        _play = Scene.Routines.Start(PlayZone(zone), this);
    }

    internal static Zone? Smallest(IEnumerable<List<Zone>> blocks, float x, float y, float z)
    {
        Zone? smallest = null;
        // The first hit wins against null because a comparison with null is false; of equal sizes
        // the earlier stays.
        foreach (var block in blocks)
            foreach (var zone in block)
                if (zone.Holds(x, y, z) && !(zone.Size >= smallest?.Size)) smallest = zone;
        return smallest;
    }

    private IEnumerator<object?> PlayZone(Zone? zone)
    {
        for (var failures = 0; ;)
        {
            // Three files play as 0, 1, 2, 0. Without a zone or files there is no clip, and the
            // pass only fades out the old track.
            _track = zone is { Files.Count: > 0 } ? zone.Files[_trackIndex++ % zone.Files.Count] : "";
            // Loading comes before the sources are swapped, so the old track keeps sounding
            // meanwhile.
            if (_track.Length > 0 && !_clips.ContainsKey(_track))
                using (var loading = Load(_track))
                    while (loading.MoveNext()) yield return loading.Current;
            var clip = _clips.GetValueOrDefault(_track);

            // The louder one fades out. The other is still heard only if the player has left two zones at once.
            if (_a.Volume > _b.Volume) (_a, _b) = (_b, _a);
            _a.Stop();
            if (clip != null)
            {
                _a.Clip = clip;
                _a.Volume = 0;
                _a.Position = 0;
                _a.Play();
            }
            for (var t = 0f; t < FadeSeconds; t += Time.Delta)
            {
                var k = t / FadeSeconds;
                if (clip != null) _a.Volume = k * Volume;
                // The minimum keeps a half-faded track from jumping up: at 0.1 with Volume 0.35 it
                // holds until k passes about 0.71, then sinks.
                _b.Volume = MathF.Min(_b.Volume, (1 - k) * Volume);
                yield return null;
            }
            _b.Stop();
            _b.Volume = 0;

            if (clip == null)
            {
                // Counts failures in a row: with three files the third ends the routine.
                if (zone == null || ++failures >= zone.Files.Count) yield break;
                continue;
            }
            failures = 0;
            // k stops short of 1, so the full volume is set here. The wait below ends FadeSeconds
            // early: a 180-second clip hands over at 178.
            _a.Volume = Volume;
            Log.Info($"[背景音乐] 播放 {zone!.Name}（{zone.Id}）：{_track}");
            while (_a.IsPlaying && _a.Position < clip.Length - FadeSeconds) yield return null;
        }
    }

    private void ForgetMissing()
    {
        foreach (var name in Missing) _clips.Remove(name);
        Missing.Clear();
        _tryAgain = true;
    }

    private IEnumerator<object?> Load(string name)
    {
        SoundClip? clip = null;
        if (ClientPaths.Find(ClientData, $"music/{name}.ogg") is { } file)
        {
            var opening = SoundClip.OpenOggAsync(file, name);
            while (!opening.IsCompleted) yield return opening;
            if (opening.IsCompletedSuccessfully) clip = opening.Result;
            else Log.Warning($"[背景音乐] {name} 读不了：{opening.Exception?.GetBaseException().Message}");
        }
        if (clip == null && !Missing.Contains(name)) Missing.Add(name);
        // Stored on failure too, so the track is not opened again until ForgetMissing.
        _clips[name] = clip;
    }

    protected override void OnDestroyed()
    {
        // Clips outlive their zones and are freed only here.
        foreach (var clip in _clips.Values) clip?.Dispose();
        _clips.Clear();
    }
}
