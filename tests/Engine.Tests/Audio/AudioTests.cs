using System.Numerics;
using Zq.Engine.Audio;
using Zq.Engine.Basics;
using Zq.Engine.Scenes;

namespace Zq.Engine.Tests.Audio;

public sealed class AudioTests : IDisposable
{
    private readonly Scene _scene = new();
    private readonly Func<double> _clock = Time.Source;
    private double _now = 100;

    public AudioTests()
    {
        Time.Source = () => _now;
    }

    public void Dispose() => Time.Source = _clock;

    private static SoundClip Tone(int channels, float seconds = 1) => new("tone", new float[(int)(8000 * seconds) * channels], channels, 8000);

    [Fact]
    public void A_source_keeps_its_own_time_without_a_device()
    {
        var source = new SceneObject("bell", null, _scene).Add<AudioSource>();
        source.Clip = Tone(1);
        source.Position = 0.25;
        source.Play();
        _now += 0.5;
        Assert.Equal(0.75, source.Position, 5);
        source.Pitch = 0.5f;
        _now += 0.4;
        Assert.Equal(0.95, source.Position, 5);
        Assert.True(source.IsPlaying);
        _now += 0.2;
        Assert.False(source.IsPlaying);
        source.Loop = true;
        source.Play();
        _now += 3;
        Assert.Equal(0.5, source.Position, 5);
    }

    [Fact]
    public void Samples_of_several_channels_become_one_to_be_placed_in_the_world()
    {
        var clip = new SoundClip("pair", [1, 0, -1, -1], 2, 8000);
        Assert.Equal([short.MaxValue / 2, -short.MaxValue], clip.Mixed(mono: true).Select(s => (int)s));
        Assert.Equal(4, clip.Mixed(mono: false).Length);
    }

    [Fact]
    public void Voices_go_to_the_sounds_that_are_heard_best()
    {
        using var output = new AudioOutput();
        if (!output.Working) return;   // ./test gives every machine a silent device
        var ear = new SceneObject("ear", null, _scene);
        var clip = Tone(2, 100);
        for (var i = 0; i < 40; i++)
            AudioSource.PlayOnce(clip, new Vector3(i * 10, 0, 0), 1, 1, 500, _scene);
        output.Update(_scene, ear);
        Assert.Equal(32, output.Sounding);
        var near = AudioSource.PlayOnce(clip, Vector3.Zero, 1, 1, 500, _scene);
        output.Update(_scene, ear);
        Assert.NotNull(near.Voice);
        Assert.Equal(32, output.Sounding);

        clip.Dispose();
        _scene.Update();
        _scene.FlushDestroyed();
        output.Update(_scene, ear);
        Assert.Equal(0, output.Sounding);
        Assert.Equal(0, _scene.Sounds.Count);
    }
}
