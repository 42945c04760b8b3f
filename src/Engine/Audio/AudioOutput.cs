using System.Numerics;
using Zq.Engine.Basics;
using Zq.Engine.Scenes;

namespace Zq.Engine.Audio;

/// <summary>
/// The sound device. It has fewer voices than a world has sounds: once a frame they go to the sources that
/// are heard best. Without a device everything goes on in silence.
/// </summary>
public sealed class AudioOutput : IDisposable
{
    private const int VoiceCount = 32;

    private readonly nint _device, _context;
    private readonly Voice[] _voices = [];
    private readonly Dictionary<(SoundClip, bool Mono), uint> _buffers = [];

    public AudioOutput()
    {
        try
        {
            OpenAl.HushAlsa();
            _device = OpenAl.OpenDevice(0);
            _context = _device == 0 ? 0 : OpenAl.CreateContext(_device, 0);
        }
        catch (Exception e) when (e is DllNotFoundException or EntryPointNotFoundException or BadImageFormatException)
        {
            Log.Warning($"no sound library: {e.Message}");
            return;
        }
        if (_context == 0 || OpenAl.MakeCurrent(_context) == 0)
        {
            Log.Warning("no sound device, playing in silence");
            return;
        }
        OpenAl.DistanceModel(OpenAl.LinearDistanceClamped);
        _voices = new Voice[VoiceCount];
        for (var i = 0; i < VoiceCount; i++)
        {
            OpenAl.GenSources(1, out var name);
            _voices[i] = new Voice(name);
        }
        Streams = new SoundStreams();
        Working = true;
    }

    public bool Working { get; private set; }

    internal SoundStreams Streams { get; } = null!;
    internal int BufferCount => _buffers.Count;

    /// <summary>Once a frame, after everything has moved. The listener is a camera's object as a rule; flat sounds need none.</summary>
    public void Update(Scene scene, SceneObject? listener)
    {
        if (!Working) return;
        var ear = listener?.Position ?? default;
        var turn = Quaternion.Conjugate(listener?.Rotation ?? Quaternion.Identity);
        foreach (var voice in _voices)
            if (voice.User is { } user && !(user.LoudnessAt(ear) > 0)) voice.Release();
        foreach (var source in scene.Sounds.Items)
            if (source.Voice == null && source.LoudnessAt(ear) is > 0 and var loudness) Lend(source, loudness, ear);
        foreach (var voice in _voices)
            if (voice.User is { } user) voice.Follow(this, Vector3.Transform(user.Object.Position - ear, turn));
    }

    /// <summary>A free voice, or that of the quietest when this one is clearly louder.</summary>
    private void Lend(AudioSource source, float loudness, Vector3 ear)
    {
        Voice? quietest = null;
        var least = loudness * 0.8f;
        foreach (var voice in _voices)
        {
            if (voice.User is not { } user)
            {
                voice.Take(source);
                return;
            }
            if (user.LoudnessAt(ear) is var theirs && theirs < least) (quietest, least) = (voice, theirs);
        }
        quietest?.Release();
        quietest?.Take(source);
    }

    /// <summary>The clip's samples on the device; they go with the clip.</summary>
    internal uint BufferOf(SoundClip clip, bool mono)
    {
        if (_buffers.TryGetValue((clip, mono), out var buffer)) return buffer;
        var samples = clip.Mixed(mono);
        OpenAl.GenBuffers(1, out buffer);
        var stereo = !mono && clip.Channels > 1;
        OpenAl.Fill(buffer, stereo ? OpenAl.Stereo16 : OpenAl.Mono16, samples, samples.Length * 2, clip.Rate);
        if (!_buffers.ContainsKey((clip, !mono))) clip.Disposed += Forget;
        return _buffers[(clip, mono)] = buffer;
    }

    private void Forget(SoundClip clip)
    {
        foreach (var voice in _voices)
            if (voice.User?.Clip == clip) voice.Release();
        foreach (var mono in (ReadOnlySpan<bool>)[true, false])
            if (_buffers.Remove((clip, mono), out var buffer)) OpenAl.DeleteBuffers(1, buffer);
    }

    public void Dispose()
    {
        if (!Working) return;
        Working = false;
        foreach (var voice in _voices) voice.Release();
        Streams.Dispose();
        foreach (var voice in _voices) OpenAl.DeleteSources(1, voice.Name);
        foreach (var buffer in _buffers.Values) OpenAl.DeleteBuffers(1, buffer);
        _buffers.Clear();   // clips may outlive the device
        OpenAl.MakeCurrent(0);
        OpenAl.DestroyContext(_context);
        OpenAl.CloseDevice(_device);
    }
}
