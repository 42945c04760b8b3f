/*
 * Checks the playing position of sources, the mixing of channels, overlapping sounds, the sharing
 * out of voices and the decoding of streams. The constructor replaces the engine's time source
 * with _now, so tests move time by adding to that field, and Dispose puts the former source back.
 * Where sounds must end or be removed, a test then calls the scene's Update to let it act on the
 * new time.
 */
using System.Numerics;
using Zq.Engine.Audio;
using Zq.Engine.Basics;
using Zq.Engine.Scenes;

namespace Zq.Engine.Tests.Audio;

public sealed class AudioTests : IDisposable
{
    private readonly Scene _scene = new();
    /// <summary>
    /// The time source is static and outlives the test, so it is kept here to be restored.
    /// </summary>
    private readonly Func<double> _clock = Time.Source;
    private double _now = 100;

    public AudioTests()
    {
        Time.Source = () => _now;
    }

    public void Dispose() => Time.Source = _clock;

    /// <summary>
    /// Counts the sources that hold a voice of the output; the others may be playing without being
    /// heard.
    /// </summary>
    private int Sounding => _scene.Sounds.Items.ToArray().Count(source => source.Voice != null);

    /// <summary>
    /// Silent samples at 8000 per second for each channel; the tests need the length and not the
    /// sound.
    /// </summary>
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
        // From here a second of clock time moves the sound by half a second: 0.75 + 0.4 * 0.5 =
        // 0.95. Another 0.2 s would bring it to 1.05, past the end of the clip.
        source.Pitch = 0.5f;
        _now += 0.4;
        Assert.Equal(0.95, source.Position, 5);
        Assert.True(source.IsPlaying);
        _now += 0.2;
        Assert.False(source.IsPlaying);
        source.Loop = true;
        source.Play();
        _now += 3;
        // Three seconds at half pitch make 1.5 s of sound, which is 0.5 s into the second round.
        Assert.Equal(0.5, source.Position, 5);
    }

    [Fact]
    public void Samples_of_several_channels_become_one_to_be_placed_in_the_world()
    {
        var clip = new SoundClip("pair", [1, 0, -1, -1], 2, 8000);
        // Each pair is averaged and scaled to 16 bits: (1 + 0) / 2 gives half the maximum, and (-1
        // - 1) / 2 gives its negative.
        Assert.Equal([short.MaxValue / 2, -short.MaxValue], clip.Mixed(mono: true).Select(s => (int)s));
        Assert.Equal(4, clip.Mixed(mono: false).Length);
    }

    [Fact]
    public void Sounds_played_over_a_source_overlap_go_with_it_and_clean_up()
    {
        var source = new SceneObject("speaker", null, _scene).Add<AudioSource>();
        source.Volume = 0.5f;
        var (brief, longer) = (source.PlayOver(Tone(1, 1)), source.PlayOver(Tone(1, 3), 0.5f));
        source.Object.Position = Vector3.UnitX;
        // The longer sound's volume is the product 0.5 * 0.5, and both sounds are children of the
        // source, so they move with it.
        Assert.Equal((true, 0.25f, false, Vector3.UnitX), (brief.IsPlaying, longer.Volume, longer.Positional, longer.Object.Position));

        // After two seconds the one-second sound is over and its object has to go, while the
        // three-second one stays.
        _now += 2;
        _scene.Update();
        Assert.Same(longer.Object, Assert.Single(source.Object.Children));
        Assert.Same(longer.Object, source.Object.ChildStartingWith("tone"));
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
        // Forty sounds compete for 32 voices. The newcomer at the ear must then get one, which
        // means another sound has to give its own up.
        Assert.Equal(32, Sounding);
        var near = AudioSource.PlayOnce(clip, Vector3.Zero, 1, 1, 500, _scene);
        output.Update(_scene, ear);
        Assert.NotNull(near.Voice);
        Assert.Equal(32, Sounding);

        // The clip lasts 100 s and the clock stands still, so it is the disposal that ends these
        // sources.
        clip.Dispose();
        _scene.Update();
        _scene.FlushDestroyed();
        output.Update(_scene, ear);
        Assert.Equal(0, Sounding);
        Assert.Equal(0, _scene.Sounds.Count);
    }

    [Fact]
    public async Task A_stream_begins_at_any_place_of_its_file_and_goes_round()
    {
        Assets.AddSource(typeof(AudioTests).Assembly);
        var file = Path.GetTempFileName();
        File.WriteAllBytes(file, Assets.Bytes("sounds/tune.ogg")!);
        var clip = await SoundClip.OpenOggAsync(file);
        var whole = Decode(0, false, int.MaxValue);
        Assert.Equal(clip.Length, whole.Length / clip.Channels / (double)clip.Rate, 1);
        foreach (var start in new[] { 0.3, clip.Length - 0.01 })
        {
            // Rounds to a whole frame before multiplying by the channels, so the index falls on
            // the first channel's sample.
            var from = (int)(start * clip.Rate) * clip.Channels;
            // A looping decoder must give the rest of the file and then its beginning. The start
            // 0.01 s before the end puts the seam right at the front.
            Assert.Equal([.. whole[from..], .. whole[..from]], Decode(start, true, whole.Length));
        }
        File.Delete(file);

        float[] Decode(double start, bool loop, int most)
        {
            using var decoder = new OggDecoder(clip, start, loop);
            var (all, portion) = (new List<float>(), new float[4096]);
            while (!decoder.Ended && all.Count < most) all.AddRange(portion.AsSpan(0, decoder.Read(portion)));
            // The last portion may overshoot the wanted count, so the surplus is dropped.
            return [.. all.Take(most)];
        }
    }
}
