/*
 * Plays what a scene's items ask to be heard; RunSound sorts each into music, voice or effect.
 * Music and voice have one source each, and their files are opened by a routine, so the frame
 * doesn't wait for them. Effects are read whole at first use, kept in a static cache and laid over
 * one another. StopSounds ends everything: the opened music and voice clips are disposed, whereas
 * the effects' clips stay in the cache for the next scene.
 */
using Zq.Data.Common;
using Zq.Engine.Audio;
using Zq.Engine.Basics;
using Zq.Engine.Scenes;
using Zq.World.Map;

namespace Zq.Actor.Effects;

// One piece of music and one voice at a time, and any number of sound effects over them.
public sealed partial class ScenePlayer
{
    private const float MusicVolume = 0.6f;

    /// <summary>
    /// Keyed by the name in lower case; null marks a sound that could not be read.
    /// </summary>
    private static readonly Dictionary<string, SoundClip?> _sfxClips = [];

    /// <summary>
    /// The latest opening routine of each source. Entries stay after their routine has finished,
    /// because StopSounds finds here the sources that it must silence.
    /// </summary>
    private readonly Dictionary<AudioSource, Routine> _opening = [];
    private readonly List<AudioSource> _sounding = [];
    private AudioSource? _music, _voice, _sfx;

    private void RunSound(Dictionary<string, object?> sound)
    {
        var name = S(sound, "MusicName");
        if (!B(sound, "UseMusic") || name is "" or "None") return;
        // The map's music is muted even if the file then proves missing; Stop turns it on again.
        if (B(sound, "StopMapMusic")) MuteMapMusic?.Invoke(true);
        if (B(sound, "IsVoice")) StartOgg("Voice", name + "-cn.ogg", Speaker(ref _voice, 1));
        else if (B(sound, "IsSound")) PlaySound(name);
        else StartOgg("music", name + ".ogg", Speaker(ref _music, MusicVolume));
    }

    /// <summary>
    /// The field is filled through the reference at first use, and the same source serves
    /// afterwards. The volume counts only at that first call.
    /// </summary>
    private AudioSource Speaker(ref AudioSource? source, float volume)
    {
        if (source != null) return source;
        source = Object.Add<AudioSource>();
        source.Volume = volume;
        return source;
    }

    private void StartOgg(string folder, string name, AudioSource source)
    {
        // A missing file returns before the earlier routine is stopped, so what was playing goes
        // on.
        if (ClientPaths.Find(Path.Join(ClientData, folder), name) is not { } path)
        {
            Log.Info("[过场] 没有声音档 " + Path.Join(ClientData, folder, name));
            return;
        }
        _opening.GetValueOrDefault(source)?.Stop();   // a slow earlier file must not take this one's place
        _opening[source] = Scene.Routines.Start(PlayOgg(path, source), this);
    }

    private static IEnumerator<object?> PlayOgg(string path, AudioSource source)
    {
        var opening = SoundClip.OpenOggAsync(path, Path.GetFileName(path));
        while (!opening.IsCompleted) yield return opening;
        if (!opening.IsCompletedSuccessfully)
        {
            Log.Warning("[过场] 声音读不了 " + path + "：" + opening.Exception?.GetBaseException().Message);
            yield break;
        }
        // The old clip sounds until the new one is open, and is let go only here, so a file that
        // fails to open doesn't cut it off.
        Silence(source);
        var clip = source.Clip = opening.Result;
        source.Position = 0;
        source.Play();
        Log.Info($"[过场] 播放 {clip.Name}（{clip.Length:F1} 秒，音量 {source.Volume:F2}）");
    }

    private void PlaySound(string name)
    {
        var key = name.ToLowerInvariant();
        // A null answer is stored too, so a missing effect costs one search and not one at each
        // use.
        if (!_sfxClips.TryGetValue(key, out var clip)) _sfxClips[key] = clip = ReadSound(key);
        if (clip == null) return;
        _sounding.Add(Speaker(ref _sfx, 1).PlayOver(clip));
        Log.Info($"[过场] 播放音效 {key}（{clip.Length:F1} 秒）");
    }

    /// <summary>What stands before the first dot is a folder.</summary>
    private SoundClip? ReadSound(string key)
    {
        var folder = Path.Join(ClientData, "Sounds", "过场声音");
        // "door.open.big" becomes "door/open.big.wav" and "door" becomes "door.wav"; a dot at the
        // very start is not taken as a separator.
        var name = (key.IndexOf('.') is > 0 and var dot ? key[..dot] + "/" + key[(dot + 1)..] : key) + ".wav";
        try
        {
            // No file and no clip both fall through to the log below, as do the three kinds of
            // failure that are caught; other exceptions go on to the caller.
            if (ClientPaths.Find(folder, name) is { } file && Wav.Load(File.ReadAllBytes(file), key) is { } clip) return clip;
        }
        catch (Exception e) when (e is IOException or InvalidDataException or UnauthorizedAccessException)
        {
            Log.Warning("[过场] 音效读不了 " + Path.Join(folder, name) + "：" + e.Message);
        }
        Log.Info("[过场] 没有音效 " + Path.Join(folder, name));
        return null;
    }

    private void StopSounds()
    {
        foreach (var (source, routine) in _opening)
        {
            routine.Stop();
            Silence(source);
        }
        _opening.Clear();
        foreach (var sound in _sounding) sound.Object.Destroy();
        _sounding.Clear();
    }

    /// <summary>
    /// The source must stop before its clip is disposed. This suits sources that own their clip, as
    /// music and voice do; an effect's clip belongs to the cache and must not pass through here.
    /// </summary>
    private static void Silence(AudioSource source)
    {
        source.Stop();
        source.Clip?.Dispose();
        source.Clip = null;
    }
}
