/*
 * Checks which ambient sounds get a voice and which music plays where, against a small world whose
 * data files the tests write themselves. The first two tests put a component on a scene object,
 * hand it the data folder and a camera or player position, and add blocks by name. They then run
 * frames until the expected number of sources plays. The third test asks the zone choice directly,
 * with neither files nor frames. Data must be written before the block is added, or be announced
 * afterwards through DataCaches.PackInstalled.
 */
using System.Numerics;
using Zq.Data.Common;
using Zq.Engine.Audio;
using Zq.Engine.Scenes;
using Zq.Sandbox.World;
using Zq.World.Coords;
using Zq.World.Map;

namespace Zq.Client.Tests.World;

public sealed class SoundTests : IDisposable
{
    private readonly SmallWorld _w = new();
    public void Dispose() => _w.Dispose();

    /// <summary>
    /// The smallest file the reader takes: the data chunk follows straight after WAVE, with no fmt
    /// chunk before it. Its size at byte 16 is 2024, which from byte 20 reaches exactly to the end
    /// at 2044.
    /// </summary>
    private static byte[] Tone()
    {
        var wav = new byte[44 + 2000];
        "RIFF"u8.CopyTo(wav);
        "WAVEdata"u8.CopyTo(wav.AsSpan(8));
        BitConverter.GetBytes(2024).CopyTo(wav, 16);
        return wav;
    }

    private static string Spot(string sound, float x, int radius = 100, int volume = 128, int type = 0) =>
        $$"""{"zq":[{{x}},0,0],"sound":"{{sound}}","radius":{{radius}},"volume":{{volume}},"type":{{type}}}""";

    [Fact]
    public void The_best_heard_sounds_get_the_voices()
    {
        _w.Write("Sounds/amb/brook.wav", Tone());
        // Twenty-four entries: twenty in a row from 0 to 190, then one of type 2, one whose file
        // is missing, one whose name has no folder, and one at 5000, far beyond the others.
        string[] spots = [.. Enumerable.Range(0, 20).Select(i => Spot("amb.brook", 10 * i)),
            Spot("amb.brook", 0, type: 2), Spot("amb.gone", 1), Spot("plain", 1), Spot("amb.brook", 5000)];
        _w.Write("Maps/a-sounds.json", $$"""{"sounds":[{{string.Join(',', spots)}}]}""");
        _w.Write("Maps/b-sounds.json", """{"sounds":[{"sound":"amb.brook"}]}""");
        var sounds = new SceneObject("环境音").Add<AmbientSounds>();
        (sounds.ClientData, sounds.Cam, sounds.RadiusScale) = (_w.Data, _w.Cam, 10);
        _w.Look(0, 0, 0);

        // Block a comes twice but counts once, the entry in b has no position and drops out, and c
        // has no file yet, so 24 emitters remain.
        foreach (var block in (string[])["a", "a", "b", "c"]) sounds.AddBlock(block);
        Assert.Equal(24, sounds.Emitters);
        // The two unplayable sounds lie at distance 1, so they rank among the sixteen best and
        // keep their places; the next in rank don't move up, which leaves 14.
        _w.Until(() => sounds.Playing == 14, "two of the sixteen best can't be played");
        _w.Until(() => sounds.Missing.Count == 2, "what can't be played is noted");
        Assert.Equal(["amb.gone", "plain"], sounds.Missing.Order());

        _w.Write("Maps/c-sounds.json", $$"""{"sounds":[{{spots[0]}}]}""");
        _w.Write("Sounds/amb/gone.wav", Tone());
        DataCaches.PackInstalled();
        // Block c adds the 25th emitter and amb.gone now has its file, so of the sixteen just
        // "plain" stays silent.
        _w.Until(() => sounds.Emitters == 25 && sounds.Playing == 15, "what a late pack brings is heard");

        _w.Look(-5000, 0, 0);
        // One frame has to be enough here, as the check follows without waiting.
        _w.Frame(0.3f);
        Assert.Equal(0, sounds.Playing);
    }

    [Fact]
    public void Who_crosses_two_music_zones_in_a_moment_leaves_silence_behind()
    {
        foreach (var name in (string[])["a", "b"])
            _w.Write($"music/{name}.ogg", new Score(name, 60, 60, [0, 2, 4, 5, 7, 9, 11], ["C"], ["1..."]) { Seconds = 8 }.ToOgg());
        _w.Write("Maps/m-music.json", """
            {"volumes":[{"id":1,"files":["a"],"min":[0,0,0],"max":[100,100,100]},{"id":2,"files":["b"],"min":[200,0,0],"max":[300,100,100]}]}
            """);
        // The lambda below captures this variable, so assigning x moves the player.
        float x = 50;
        var music = new SceneObject("音乐").Add<MusicZones>();
        (music.ClientData, music.PlayerPos) = (_w.Data, () => WorldCoords.ToScene(x, 50, 50));
        music.AddBlock("m");
        Assert.Equal(2, music.Zones);
        AudioSource[] sources = [.. music.Object.GetInChildren<AudioSource>()];
        _w.Until(() => sources.Sum(s => s.Volume) >= music.Volume, "the first zone's track");
        x = 250;
        // Both sources play during the change from one track to the other. Leaving for 150,
        // between the zones, at just that moment means two tracks have to be ended, not one.
        _w.Until(() => sources.All(s => s.IsPlaying), "the second zone's track");
        x = 150;
        for (var i = 0; i < 40; i++) _w.Frame();
        Assert.DoesNotContain(sources, s => s.IsPlaying);
        Assert.Equal("（不在音乐区）", music.Now);
    }

    [Fact]
    public void Music_belongs_to_the_smallest_zone()
    {
        static MusicZones.Zone Zone(int id, float half) => new(id, "z", new Vector3(-half, -half, 0), new Vector3(half, half, 100), []);
        List<MusicZones.Zone>[] blocks = [[Zone(1, 1000), Zone(2, 100)], [Zone(3, 100)]];
        int? At(float x, float z) => MusicZones.Smallest(blocks, x, 0, z)?.Id;

        // Zones 2 and 3 are equally small, and the one from the earlier block wins. Height has
        // some slack: with zones from 0 to 100, 199 below still counts and 201 doesn't, 400 above
        // the top counts and 401 doesn't. The slack holds for the large zone too, or it would
        // answer in place of null.
        Assert.Equal([2, 1, null, 2, null, 2, null], new int?[] { At(0, 0), At(500, 0), At(1500, 0), At(0, -199), At(0, -201), At(0, 500), At(0, 501) });
    }
}
