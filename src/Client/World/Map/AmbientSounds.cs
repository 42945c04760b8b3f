/*
 * Plays the sounds placed in the map blocks through a fixed pool of audio sources. AddBlock has a
 * worker read a block's emitters; four times a second Update lets Assign pick the best ones near
 * the camera, free the voices of the rest and link free voices to newcomers. In the frames
 * between, Update only throws dice for the sounds that play now and then. An emitter and its voice
 * point at each other, and only Link and Free change that pair.
 */
using System.Numerics;
using Zq.Data.Common;
using Zq.Engine.Audio;
using Zq.Engine.Basics;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;
using Zq.World.Coords;

namespace Zq.World.Map;

/// <summary>
/// Brooks, birds and forges: each block lists where what is to be heard, and a few voices follow the best of them
/// round the camera.
/// </summary>
public sealed class AmbientSounds : Component, IUpdate
{
    private const float AssignPeriod = 0.25f;
    private const int Always = 0, ByDay = 1, ByNight = 2;

    // Louder ones win over slightly nearer ones: full volume is worth this part of the radius.
    private const float VolumeWeight = 0.1f;

    public sealed class Emitter
    {
        public string Sound = "";
        public Vector3 Pos;
        public float Radius, Volume, Pitch;

        /// <summary>Chance in percent to sound at each try; 0 loops.</summary>
        public int Random;

        public int Type;
        public Voice? V;
        internal bool Chosen;
    }

    public sealed class Voice(AudioSource src)
    {
        public readonly AudioSource Src = src;
        public Emitter? E;
        public double NextTry;
    }

    public string ClientData = "";
    public Camera? Cam;
    public int MaxVoices = 16;
    public float RadiusScale = 25, MasterVolume = 0.8f;
    public bool IsNight;

    private readonly BlockLists<Emitter> _blocks = new("sounds", "sounds", "[环境音] {0} 的声音点读不了：");
    private readonly Dictionary<string, (Task<SoundClip?> Reading, SourceFiles Files)> _clips = new(StringComparer.Ordinal);
    private readonly List<(float Score, Emitter E)> _candidates = [];
    private readonly List<Voice> _voices = [];
    private readonly Random _dice = new();
    private double _next;

    public int Playing { get; private set; }
    public int Emitters => _blocks.Count;
    public int ClipsLoaded => _clips.Count;
    public readonly List<string> Missing = [];

    protected override void OnCreated()
    {
        // Choose cuts its list to the same MaxVoices, so a chosen emitter finds a voice free.
        // Raising the number later adds no voices.
        for (var i = 0; i < MaxVoices; i++)
        {
            var source = new SceneObject($"环境音喇叭 {i}", Object).Add<AudioSource>();
            source.Positional = true;
            _voices.Add(new Voice(source));
        }
    }

    // ---- blocks ----

    /// <summary>Has a block's list read, once.</summary>
    public void AddBlock(string name) => _blocks.Add(ClientData, name, Read);

    /// <summary>
    /// Runs on a worker, so the origin and RadiusScale must be set before AddBlock. An entry that
    /// throws costs the block its whole list. By default an emitter gets radius 64 * 25 = 1600,
    /// about half volume (128 / 255) and pitch 1.
    /// </summary>
    private Emitter Read(object? o)
    {
        if (MiniJson.A(o, "zq") is not { Count: >= 3 } zq || MiniJson.S(o, "sound") is not { } sound) throw new InvalidDataException("声音点缺 zq 或 sound");
        float At(int i) => zq[i] is double n ? (float)n : 0;
        return new Emitter
        {
            Sound = sound,
            Pos = WorldCoords.ToScene(At(0), At(1), At(2)),
            Radius = (float)MiniJson.D(o, "radius", 64) * RadiusScale,
            Volume = (float)MiniJson.D(o, "volume", 128) / 255,
            Pitch = (float)MiniJson.D(o, "pitch", 64) / 64,
            Random = MiniJson.I(o, "random"),
            Type = MiniJson.I(o, "type"),
        };
    }

    /// <summary>
    /// A block still being read gives an empty list here. A voice left from an earlier reading is
    /// then freed by the next Assign, which no longer finds its emitter among the candidates.
    /// </summary>
    public void RemoveBlock(string name)
    {
        var emitters = _blocks.Remove(name);
        foreach (var voice in _voices)
            if (voice.E != null && emitters.Contains(voice.E)) Free(voice);
    }

    // ---- every frame ----

    public void Update()
    {
        if (Cam is not { Exists: true }) return;
        var now = Time.Now;
        if (now >= _next)
        {
            _next = now + AssignPeriod;
            _blocks.Refresh(Read);
            Assign(Cam.Object.Position, now);
        }
        Playing = 0;
        foreach (var voice in _voices)
        {
            if (voice.E is not { } e) continue;
            if (voice.Src.IsPlaying)
            {
                Playing++;
            }
            else if (e.Random > 0 && now >= voice.NextTry)
            {
                // Set before the dice are thrown, so a failed try also waits 2 to 6 seconds. With
                // Random 30 the throws 0 to 29 play, which is 30 percent.
                voice.NextTry = now + 2 + _dice.NextDouble() * 4;
                if (_dice.Next(100) >= e.Random) continue;
                voice.Src.Play();
                Playing++;
            }
        }
    }

    private bool Active(Emitter e) => e.Type switch { Always => true, ByDay => !IsNight, ByNight => IsNight, _ => false };

    private void Assign(Vector3 ear, double now)
    {
        // The marks show which voices to free, and freeing them makes room for the newcomers. An
        // emitter from a list since read anew is no candidate, so it stays unmarked and loses its
        // voice too.
        Choose(ear);
        foreach (var voice in _voices)
            if (voice.E is { Chosen: false }) Free(voice);

        foreach (var (_, e) in _candidates)
        {
            e.Chosen = false;   // the mark is for this pass only
            if (e.V != null) continue;
            if (FreeVoice() is not { } voice) continue;
            // A clip that isn't ready leaves the voice free for the next candidate; this emitter
            // is tried again at the next pass.
            if (Clip(e.Sound) is { } clip) Link(voice, e, clip, now);
        }
    }

    /// <summary>The best heard emitters, marked and in order.</summary>
    private void Choose(Vector3 ear)
    {
        _candidates.Clear();
        foreach (var block in _blocks.All)
            foreach (var e in block)
            {
                var distance = Vector3.Distance(ear, e.Pos);
                // The lowest score wins: volume 1 at 0.55 of the radius gives 0.45 and beats
                // volume 0.2 at 0.5, which gives 0.48. A radius of 0 never passes the test, so
                // nothing is divided by it.
                if (distance < e.Radius && Active(e)) _candidates.Add((distance / e.Radius - VolumeWeight * e.Volume, e));
            }
        _candidates.Sort(static (a, b) => a.Score.CompareTo(b.Score));
        if (_candidates.Count > MaxVoices) _candidates.RemoveRange(MaxVoices, _candidates.Count - MaxVoices);
        foreach (var (_, e) in _candidates) e.Chosen = true;
    }

    private Voice? FreeVoice()
    {
        foreach (var voice in _voices)
            if (voice.E == null) return voice;
        return null;
    }

    private void Link(Voice voice, Emitter e, SoundClip clip, double now)
    {
        (voice.E, e.V) = (e, voice);
        var source = voice.Src;
        source.Object.Position = e.Pos;
        source.Clip = clip;
        // Taken once, so a new MasterVolume reaches only voices linked afterwards.
        source.Volume = e.Volume * MasterVolume;
        source.Pitch = e.Pitch;
        source.MinDistance = e.Radius * 0.15f;
        source.MaxDistance = e.Radius;
        source.Loop = e.Random <= 0;
        if (source.Loop)
        {
            // Not from the start: ten brooks that begin together sound like one machine.
            source.Position = _dice.NextDouble() * clip.Length;
            source.Play();
        }
        else
        {
            voice.NextTry = now + _dice.NextDouble() * 3;
        }
    }

    private static void Free(Voice voice)
    {
        voice.Src.Stop();
        if (voice.E != null) voice.E.V = null;
        voice.E = null;
    }

    /// <summary>The clip, or null while a worker still reads it and for ever when it can't be played.</summary>
    private SoundClip? Clip(string name)
    {
        // Read once, and again only if that gave no clip and the files have changed since. The
        // name splits at its first dot: a.b becomes Sounds/a/b.wav, while a name without a dot has
        // no file and ends up in Missing.
        if (!_clips.TryGetValue(name, out var clip) || clip.Reading is { IsCompleted: true, Result: null } && clip.Files.HaveChanged())
        {
            var files = new SourceFiles(ClientData);
            var file = name.IndexOf('.') is > 0 and var dot ? files.Find($"Sounds/{name[..dot]}/{name[(dot + 1)..]}.wav") : null;
            _clips[name] = clip = (Task.Run(() => Load(file, name)), files);
            Missing.Remove(name);
        }
        if (!clip.Reading.IsCompleted) return null;
        if (clip.Reading.Result == null && !Missing.Contains(name)) Missing.Add(name);
        return clip.Reading.Result;
    }

    private static SoundClip? Load(string? file, string name)
    {
        if (file == null) return null;
        try
        {
            return Wav.Load(File.ReadAllBytes(file), name);
        }
        catch (Exception e)
        {
            Log.Warning($"[环境音] {name} 读不了：{e.Message}");
            return null;
        }
    }

    protected override void OnDestroyed()
    {
        // A clip still being read is disposed of as soon as its worker has finished.
        foreach (var (clip, _) in _clips.Values) clip.ContinueWith(static t => t.Result?.Dispose(), TaskContinuationOptions.ExecuteSynchronously);
        _clips.Clear();
    }
}
