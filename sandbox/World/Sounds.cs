/*
 * Synthesises the ambient sounds as WAV bytes and lists, block by block, where they are heard. All
 * pairs a name with the method that makes its file; those methods layer hiss and tones on a Tape,
 * with Swell and Note as shared curves. Emitters works out the places for the whole island from
 * fixed points and from a hashed grid over the land, and List keeps those of one block as JSON.
 * The two halves meet only in the names, which must agree.
 */
using System.Numerics;
using System.Text.Json.Nodes;
using Zq.Sandbox.World.Craft;
using static Zq.Sandbox.World.Geography;

namespace Zq.Sandbox.World;

/// <summary>The ambient sounds and where they are heard.</summary>
public static class Sounds
{
    private const int Rate = 22050;

    /// <summary>
    /// Emitters refers to these names. Sounds whose method calls Loop are placed there with random
    /// 0; the others are single calls and get a chance. Keep the two in step when adding one.
    /// </summary>
    public static readonly (string Name, Func<byte[]> Write)[] All =
    [
        ("waves", Waves), ("river", River), ("waterfall", Waterfall), ("wind", Wind), ("leaves", Leaves),
        ("blackbird", Blackbird), ("chaffinch", Chaffinch), ("cuckoo", Cuckoo), ("gulls", Gulls), ("crickets", Crickets),
        ("fire", Fire), ("smith", Smith), ("fountain", Fountain), ("bell", Bell),
    ];

    /// <summary>
    /// Runs between 0 and 1; shift is in turns. With period 6 the crest is at 1.5 s, and a shift of
    /// 0.05 brings it 0.3 s earlier.
    /// </summary>
    private static float Swell(float t, float period, float shift = 0) => 0.5f + 0.5f * MathF.Sin((t / period + shift) * MathF.Tau);

    /// <summary>
    /// Powers narrow the crest: half a swell cubed is only 0.125, so the surf comes in bursts with
    /// calm between. The shifts let the 0.1 layer crest 0.6 s before the first and the -0.08 layer
    /// 0.48 s after it.
    /// </summary>
    private static byte[] Waves() => new Tape(Rate, 13).Hiss(1, 480, 700, t => MathF.Pow(Swell(t, 6), 3) + 0.12f, t => 0.7f + 0.9f * Swell(t, 6, 0.05f))
        .Hiss(2, 2600, 3000, t => 0.35f * MathF.Pow(Swell(t, 6, -0.08f), 5)).Hiss(3, 160, 160, t => 0.5f * MathF.Pow(Swell(t, 6, 0.1f), 2)).Loop().ToWav(0.7f);

    private static byte[] River()
    {
        var tape = new Tape(Rate, 9).Hiss(4, 900, 900, t => 0.5f + 0.15f * Swell(t, 2.7f)).Hiss(5, 2400, 2600, t => 0.2f);
        for (int i = 0; i < 150; i++) // bubbles
        {
            float pitch = 380 + 700 * Noise.Hash(i, 1, 711), at = Noise.Hash(i, 2, 711) * 9;
            // The pitch climbs by 36 percent in 0.09 s, and the half sine starts and ends at zero,
            // so a bubble does not click.
            tape.Tone(at, 0.09f, t => pitch * (1 + t * 4), t => 0.09f * MathF.Sin(t / 0.09f * MathF.PI));
        }
        return tape.Loop().ToWav(0.6f);
    }

    private static byte[] Waterfall() =>
        new Tape(Rate, 8).Hiss(6, 420, 800, _ => 0.9f).Hiss(7, 1800, 3000, t => 0.4f + 0.08f * Swell(t, 1.7f)).Hiss(8, 90, 110, _ => 0.8f).Loop().ToWav(0.8f);

    private static byte[] Wind() => new Tape(Rate, 13).Hiss(9, 300, 170, t => 0.3f + 0.7f * Swell(t, 6), t => 0.75f + 0.6f * Swell(t, 4)).Loop().ToWav(0.5f);

    private static byte[] Leaves() => new Tape(Rate, 11).Hiss(10, 3200, 3400, t => 0.15f + 0.5f * MathF.Pow(Swell(t, 5), 2))
        .Hiss(11, 1500, 1500, t => 0.1f + 0.25f * MathF.Pow(Swell(t, 5, 0.05f), 2)).Loop().ToWav(0.4f);

    /// <summary>
    /// Half a sine: silent at both ends and full in the middle. The clamp keeps it from going
    /// negative past the length.
    /// </summary>
    private static float Note(float t, float length) => MathF.Sin(Math.Clamp(t / length, 0, 1) * MathF.PI);

    private static byte[] Blackbird()
    {
        var tape = new Tape(Rate, 2.6f);
        float at = 0.05f;
        for (int i = 0; i < 9; i++)
        {
            // The slide is in hertz per second: 1000 over a note of 0.2 s moves it by 200 Hz.
            float pitch = 1700 + 1100 * Noise.Hash(i, 1, 721), length = 0.13f + 0.14f * Noise.Hash(i, 2, 721), slide = (Noise.Hash(i, 3, 721) - 0.5f) * 2600;
            tape.Tone(at, length, t => pitch + slide * t + 45 * MathF.Sin(t * 150), t => 0.7f * Note(t, length));
            at += length + 0.05f;
        }
        return tape.ToWav(0.55f);
    }

    private static byte[] Chaffinch()
    {
        var tape = new Tape(Rate, 2.2f);
        for (int i = 0; i < 12; i++)
        {
            float pitch = 4300 - i * 150, length = 0.085f;
            // The gaps shrink from 0.127 s to 0.067 s while pitch falls from 4300 to 2650 and
            // loudness grows, so the trill hurries towards the closing flourish at 1.45 s. The
            // last notes overlap, being 0.085 s long.
            tape.Tone(0.05f + i * (0.13f - i * 0.003f), length, t => pitch - 9000 * t, t => (0.3f + i * 0.05f) * Note(t, length));
        }
        return tape.Tone(1.45f, 0.3f, t => 3100 - 2600 * t + 300 * MathF.Sin(t * 90), t => 0.9f * Note(t, 0.3f)).ToWav(0.45f);
    }

    private static byte[] Cuckoo()
    {
        var tape = new Tape(Rate, 3.4f);
        // Two calls 1.5 s apart, each falling from 660 to 524 Hz, about a major third.
        for (int i = 0; i < 2; i++)
            tape.Tone(0.1f + i * 1.5f, 0.24f, t => 660 - 40 * t, t => Note(t, 0.24f))
                .Tone(0.5f + i * 1.5f, 0.36f, t => 524 - 30 * t, t => 0.9f * Note(t, 0.36f));
        return tape.ToWav(0.4f);
    }

    private static byte[] Gulls()
    {
        var tape = new Tape(Rate, 3.2f);
        for (int i = 0; i < 5; i++)
        {
            float length = 0.34f - i * 0.02f, top = 1500 - i * 40;
            // The cry rises and falls back within the first 80 percent, then holds: the first goes
            // from 1080 to 1680 Hz and back to 1080.
            float Pitch(float t) => top * (0.72f + 0.4f * MathF.Sin(MathF.Min(t / length * 1.25f, 1) * MathF.PI));
            for (int k = 1; k <= 3; k++)
            {
                // A for loop has one k for all its turns, so each lambda gets a copy of its own.
                int harmonic = k;
                tape.Tone(0.1f + i * 0.52f, length, t => Pitch(t) * harmonic, t => Note(t, length) / harmonic);
            }
        }
        return tape.ToWav(0.5f);
    }

    private static byte[] Crickets()
    {
        var tape = new Tape(Rate, 7);
        for (int i = 0; i < 3; i++)
        {
            float pitch = 4200 + i * 310, pace = 2.1f + i * 0.37f;
            // Pulses at 31 a second, let through for 45 percent of each chirp. The three paces
            // differ, so the insects drift in and out of step.
            tape.Tone(0, 7, _ => pitch, t => 0.3f * MathF.Max(0, MathF.Sin(t * 31 * MathF.Tau)) * (t * pace % 1 < 0.45f ? 1 : 0));
        }
        return tape.Loop(0.5f).ToWav(0.22f);
    }

    private static byte[] Fire()
    {
        var tape = new Tape(Rate, 7).Hiss(12, 260, 300, t => 0.3f + 0.15f * Swell(t, 0.9f)).Hiss(13, 1400, 1700, t => 0.1f);
        for (int i = 0; i < 90; i++) // crackles
        {
            // The last 2 percent of the tape stay free, far more than the 130 samples a crackle
            // writes, so at + k stays inside.
            int at = (int)(Noise.Hash(i, 1, 731) * tape.Samples.Length * 0.98f);
            for (int k = 0; k < 130; k++) tape.Samples[at + k] += (Noise.Hash(i, k, 732) - 0.5f) * MathF.Exp(-k / 22f) * (0.6f + 2 * Noise.Hash(i, 2, 731));
        }
        return tape.Loop().ToWav(0.55f);
    }

    private static byte[] Smith()
    {
        var tape = new Tape(Rate, 3.4f);
        foreach (var (at, loud) in new[] { (0.05f, 1f), (0.62f, 0.7f), (0.85f, 0.4f), (1.5f, 1f), (2.1f, 0.75f) })
            foreach (float pitch in new[] { 1180f, 2710f, 4050f, 5980f })
                tape.Tone(at, 0.9f, _ => pitch, t => loud * MathF.Exp(-t * (5 + pitch / 700)) * 1000 / (pitch + 500));
        return tape.ToWav(0.45f);
    }

    private static byte[] Fountain()
    {
        var tape = new Tape(Rate, 7).Hiss(14, 2600, 2800, _ => 0.25f).Hiss(15, 1100, 900, t => 0.2f);
        for (int i = 0; i < 260; i++)
        {
            float pitch = 900 + 1500 * Noise.Hash(i, 1, 741);
            tape.Tone(Noise.Hash(i, 2, 741) * 7, 0.05f, t => pitch * (1 + t * 5), t => 0.12f * Note(t, 0.05f));
        }
        return tape.Loop().ToWav(0.45f);
    }

    private static byte[] Bell()
    {
        var tape = new Tape(Rate, 6);
        foreach (var (ratio, level, fade) in new[]
        {
            (0.5f, 0.5f, 0.5f), (1f, 1f, 0.7f), (1.19f, 0.55f, 0.9f), (1.5f, 0.4f, 1.1f), (2f, 0.6f, 1.3f), (2.74f, 0.3f, 2f), (3.76f, 0.2f, 3f),
        })
            tape.Tone(0.02f, 5.9f, _ => 294 * ratio, t => level * MathF.Exp(-t * fade) * MathF.Min(1, t * 200));
        return tape.ToWav(0.6f);
    }

    /// <summary>Radius is in the file's units of 25; random 0 loops, else it is the chance in percent at each try.</summary>
    private readonly record struct Emitter(Vector2 At, string Sound, float Radius, float Volume, float Random = 0, float Lift = 40, float Pitch = 64);

    /// <summary>
    /// Places are relative to Square. Nothing here depends on the block asked for, so List sees the
    /// same emitters at every call and blocks agree about them.
    /// </summary>
    private static IEnumerable<Emitter> Emitters(Land land)
    {
        yield return new(new(-190, -170), "fountain", 20, 110);
        yield return new(new(420, 80), "smith", 34, 90, 45);
        yield return new(Temple, "bell", 130, 110, 6, 300);
        // The qualifier is needed because Waterfall alone would mean the method above.
        yield return new(Geography.Waterfall + new Vector2(-80, 30), "waterfall", 110, 230);
        foreach (var p in new[] { Stones, Ruins + new Vector2(-130, 110) }) yield return new(p, "fire", 18, 150);
        for (int i = 8; i < Land.RiverCurve.Length; i += 7) yield return new(Land.RiverCurve[i], "river", 42, 130);

        // Everything else by the country it lies in, one place every 1,500 units.
        const float Step = 1500;
        for (float y = North; y < North + Rows * BlockSize; y += Step)
            for (float x = West; x < West + Columns * BlockSize; x += Step)
            {
                // One number for each grid cell seeds its hashes: the shift within the cell, the
                // choice of sound and the pitch.
                int id = (int)(x / Step) * 1000 + (int)(y / Step);
                var at = new Vector2(x + Step * Noise.Hash(id, 1, 751), y + Step * Noise.Hash(id, 2, 751)) - Square;
                float z = land.At(at) - SeaLevel, inland = Land.Inland(at), pick = Noise.Hash(id, 3, 751), pitch = 58 + 12 * Noise.Hash(id, 4, 751);
                // The order of these tests matters. The coast comes first, so a negative inland
                // further down means open sea, which stays silent; height then wins over forest.
                if (inland is > -900 and < 700)
                {
                    yield return new(at, "waves", 76, 170, 0, 20, pitch);
                    if (pick < 0.4f) yield return new(at + new Vector2(200, 200), "gulls", 90, 90, 25, 260, pitch);
                }
                else if (inland < 0) continue;
                else if (z > 1500) yield return new(at, "wind", 84, 120, 0, 120, pitch);
                else if (Biome.Forest(at) > 0.4f)
                {
                    yield return new(at, "leaves", 64, 90, 0, 200, pitch);
                    yield return new(at + new Vector2(300, -200), pick < 0.4f ? "blackbird" : pick < 0.75f ? "chaffinch" : "cuckoo", 64, 110, 40, 220, pitch);
                }
                else if (pick < 0.35f) yield return new(at, "crickets", 34, 60, 0, 10, pitch);
                else if (pick < 0.7f) yield return new(at, pick < 0.55f ? "chaffinch" : "blackbird", 60, 100, 30, 160, pitch);
            }
    }

    public static string List(int column, int row, Land land)
    {
        // Block 20_18 has its corner at server 0, 0; taking off Square puts it in the emitters'
        // coordinates.
        var corner = new Vector2((column - 20) * BlockSize, (row - 18) * BlockSize) - Square;
        var list = new JsonArray();
        foreach (var e in Emitters(land))
        {
            var inside = e.At - corner;
            // The lower edges belong to the block and the upper ones do not, so an emitter on a
            // border is listed once.
            if (inside.X < 0 || inside.Y < 0 || inside.X >= BlockSize || inside.Y >= BlockSize) continue;
            // Square is added back for server coordinates. Over water the height counts from the
            // sea's surface, not its bed.
            list.Add(new JsonObject
            {
                ["zq"] = new JsonArray(MathF.Round(e.At.X + Square.X), MathF.Round(e.At.Y + Square.Y),
                    MathF.Round(MathF.Max(land.At(e.At), SeaLevel) + e.Lift)),
                ["sound"] = "ambient." + e.Sound,
                ["radius"] = e.Radius,
                ["volume"] = e.Volume,
                ["pitch"] = MathF.Round(e.Pitch),
                ["random"] = e.Random,
                ["type"] = 0,
            });
        }
        return new JsonObject { ["sounds"] = list }.ToJsonString();
    }
}
