/*
 * Turns a piece written as chord names and lines of digits into a stereo Ogg Vorbis file. ToOgg
 * takes the two channels from Perform and feeds them to the encoder piece by piece. Perform lays
 * out rounds of bars and calls Pad, Pluck and Sing, which add samples to the same two arrays at
 * times given in seconds; Sing hands its notes to Flute and Pluck. Echo and then Level rework the
 * mix in place, so they must follow the last note.
 */
using OggVorbisEncoder;
using Zq.Sandbox.World.Craft;

namespace Zq.Sandbox.World;

/// <summary>
/// A calm piece: soft pads hold the chords, plucked strings break them, a flute sings the tune.
/// A line of the tune is a bar of sixteen steps; chords are written by name, one a bar.
/// </summary>
public sealed record Score(string Name, float Tempo, int Tonic, int[] Scale, string[] Chords, string[] Tune)
{
    /// <summary>
    /// Synthesis and encoder share this rate. The delays in Echo and the closing fade in Pluck are
    /// counted in samples, so another rate would change how long they last.
    /// </summary>
    private const int Rate = 32000;

    /// <summary>About how long it is. The first of several rounds goes without the tune.</summary>
    public float Seconds { get; init; } = 72;

    public byte[] ToOgg()
    {
        var (left, right) = Perform();
        var info = VorbisInfo.InitVariableBitRate(2, Rate, 0.3f);
        var ogg = new OggStream(1);
        var comments = new Comments();
        ogg.PacketIn(HeaderPacketBuilder.BuildInfoPacket(info));
        ogg.PacketIn(HeaderPacketBuilder.BuildCommentsPacket(comments));
        ogg.PacketIn(HeaderPacketBuilder.BuildBooksPacket(info));
        using var file = new MemoryStream();
        void Flush(bool force)
        {
            while (ogg.PageOut(out var page, force))
            {
                file.Write(page.Header);
                file.Write(page.Body);
            }
        }
        // Forces the three header packets out now, since Vorbis audio must begin on a fresh page.
        Flush(true);
        var state = ProcessingState.Create(info);
        const int Piece = 1024;
        // With 2048 samples the third turn finds n = 0 and leaves by the break.
        for (int at = 0; at <= left.Length; at += Piece)
        {
            int n = Math.Min(Piece, left.Length - at);
            if (n <= 0) break;
            state.WriteData([left.AsSpan(at, n).ToArray(), right.AsSpan(at, n).ToArray()], n);
            Drain();
        }
        // The encoder holds samples back until it knows what follows; the end mark makes it
        // release the rest for Drain and the forced Flush.
        state.WriteEndOfStream();
        Drain();
        Flush(true);
        return file.ToArray();

        void Drain()
        {
            while (!ogg.Finished && state.PacketOut(out var packet))
            {
                ogg.PacketIn(packet);
                Flush(false);
            }
        }
    }

    private (float[] Left, float[] Right) Perform()
    {
        float beat = 60 / Tempo, bar = beat * 4;
        // Whole rounds only: at tempo 80 a bar lasts 3 s, eight chords take 24 s, and 72 s give 3
        // rounds. The 4 s added below let the last strings and the echo die away.
        int rounds = (int)MathF.Round(Seconds / (bar * Chords.Length));
        float length = bar * Chords.Length * rounds + 4;
        float[] left = new float[(int)(length * Rate)], right = new float[left.Length];
        for (int round = 0; round < rounds; round++)
            for (int i = 0; i < Chords.Length; i++)
            {
                float at = (round * Chords.Length + i) * bar;
                // A piece of one round gets its tune at once, and doubled by strings too, as that
                // round is also the last.
                bool full = round > 0 || rounds == 1;
                var chord = Chord(Chords[i]);
                // The extra 1.2 s equal the fade in Pad, so a chord starts to sink just as the
                // next one rises.
                foreach (int note in chord) Pad(left, right, at, bar + 1.2f, note, 0.045f);
                Pluck(left, right, at, chord[0] - 12, 0.22f, 0);
                // Places in the chord; 3 means the root an octave up, since a chord has three
                // notes.
                int[] order = i % 2 == 0 ? [0, 1, 2, 3, 2, 1, 2, 1] : [0, 2, 1, 3, 1, 2, 3, 2];
                // The hash takes bar and step but not the round, so delays and loudness repeat in
                // each round.
                for (int k = 0; k < 8; k++)
                    if (full || k % 2 == 0)
                        Pluck(left, right, at + k * beat / 2 + 0.012f * Noise.Hash(i, k, 761), order[k] < 3 ? chord[order[k]] : chord[0] + 12,
                            0.11f + 0.04f * Noise.Hash(i, k, 762), (k % 3 - 1) * 0.4f);
                if (full) Sing(left, right, at, beat / 4, Tune[i % Tune.Length], doubled: round == rounds - 1);
            }
        Echo(left, right);
        return Level(left, right);
    }

    /// <summary>Root, third and fifth as MIDI notes below the tune.</summary>
    private static int[] Chord(string name)
    {
        // The place in the string is the number of semitones above C. Adding 60 or 48 keeps roots
        // within 53 to 64: "Am" gives 9 + 48 = 57, so 57, 60, 64. Flats are not read; write them
        // as sharps.
        int root = "C.D.EF.G.A.B".IndexOf(name[0]) + (name.Contains('#') ? 1 : 0);
        root += root < 5 ? 60 : 48;
        return [root, root + (name.EndsWith('m') ? 3 : 4), root + 7];
    }

    private static float Hertz(int note) => 440 * MathF.Pow(2, (note - 69) / 12f);

    private void Sing(float[] left, float[] right, float at, float step, string line, bool doubled)
    {
        // A digit starts a note, dots hold it, other signs are rests: "5..-" is degree 4 held for
        // 3 steps. Dots cannot carry a note into the next bar.
        var steps = line.Replace(" ", "");
        for (int i = 0; i < steps.Length; i++)
        {
            if (!char.IsDigit(steps[i])) continue;
            int held = 1, degree = steps[i] - '1';
            while (i + held < steps.Length && steps[i + held] == '.') held++;
            // Degrees beyond the scale go on an octave higher: with five notes in Scale, 7 is
            // degree 6, or Tonic + 12 + Scale[1]. Digits start at 1, as 0 would give the index -1.
            int note = Tonic + 12 * (degree / Scale.Length) + Scale[degree % Scale.Length];
            Flute(left, right, at + i * step, held * step * 1.06f, note, 0.11f);
            if (doubled) Pluck(left, right, at + i * step, note + 12, 0.16f, 0.3f);
        }
    }

    private static void Flute(float[] left, float[] right, float at, float length, int note, float level)
    {
        // Cuts the note off at the end of the arrays; Pluck and Pad do the same.
        int start = (int)(at * Rate), n = Math.Min((int)((length + 0.12f) * Rate), left.Length - start);
        float phase = 0, pitch = Hertz(note), breath = 0;
        for (int i = 0; i < n; i++)
        {
            float t = (float)i / Rate, swell = MathF.Min(1, t / 0.07f) * Math.Clamp((length + 0.12f - t) / 0.16f, 0, 1);
            // Vibrato sets in after 0.25 s and is full at about 0.58 s, so short notes stay
            // straight.
            float vibrato = 1 + 0.0045f * MathF.Sin(t * 5.2f * MathF.Tau) * Math.Clamp((t - 0.25f) * 3, 0, 1);
            // The pitch wavers, so phase is summed step by step. Dropping whole turns keeps the
            // float precise and is inaudible, as the overtones are whole multiples.
            phase += pitch * vibrato / Rate;
            phase -= MathF.Floor(phase);
            breath += ((Noise.Hash(i, note, 771) - 0.5f) - breath) * 0.25f;
            float s = MathF.Sin(phase * MathF.Tau) + 0.22f * MathF.Sin(phase * 2 * MathF.Tau) + 0.09f * MathF.Sin(phase * 3 * MathF.Tau) + breath * 0.12f;
            left[start + i] += s * swell * level * 0.9f;
            right[start + i] += s * swell * level;
        }
    }

    /// <summary>A string: noise that runs round a delay line and loses its brightness.</summary>
    private static void Pluck(float[] left, float[] right, float at, int note, float level, float side)
    {
        int start = (int)(at * Rate), n = Math.Min((int)(2.6f * Rate), left.Length - start);
        // The averaging below delays by half a sample, hence the -0.5. Note 69 needs 72.73
        // samples: period 72, part 0.23, and the reading between two cells supplies the fraction.
        float exact = Rate / Hertz(note) - 0.5f;
        int period = (int)exact;
        float part = exact - period;
        var line = new float[period + 1];
        float soft = 0;
        for (int i = 0; i < line.Length; i++) line[i] = soft += (Noise.Hash(i, note, 781) * 2 - 1 - soft) * 0.45f;
        float last = 0, l = level * (1 - MathF.Max(0, side)), r = level * (1 + MathF.Min(0, side));
        for (int i = 0; i < n; i++)
        {
            int k = i % line.Length;
            float now = line[k], next = line[(k + 1) % line.Length];
            float s = now + (next - now) * (1 - part);
            // Averaging neighbours dulls the string at each pass; twice 0.4985 is 0.997, so it
            // also slowly fades.
            line[k] = (s + last) * 0.4985f;
            last = s;
            float end = Math.Clamp((n - i) / 3000f, 0, 1);
            left[start + i] += s * l * end;
            right[start + i] += s * r * end;
        }
    }

    /// <summary>Three slightly untuned voices with few overtones, slow to come and go.</summary>
    private static void Pad(float[] left, float[] right, float at, float length, int note, float level)
    {
        int start = (int)(at * Rate), n = Math.Min((int)(length * Rate), left.Length - start);
        float pitch = Hertz(note);
        for (int voice = -1; voice <= 1; voice++)
        {
            float step = pitch * (1 + voice * 0.0032f) / Rate, phase = voice * 0.31f, l = level * (1 - 0.4f * voice), r = level * (1 + 0.4f * voice);
            for (int i = 0; i < n; i++)
            {
                float t = (float)i / Rate, swell = MathF.Min(1, t / 0.9f) * MathF.Min(1, (length - t) / 1.2f);
                phase += step;
                phase -= MathF.Floor(phase);
                float s = MathF.Sin(phase * MathF.Tau);
                // The cube adds just a third harmonic, which warms the bare sine.
                s += 0.3f * s * s * s;
                left[start + i] += s * swell * l;
                right[start + i] += s * swell * r;
            }
        }
    }

    /// <summary>A hall of four crossed delay lines.</summary>
    private static void Echo(float[] left, float[] right)
    {
        // Lengths without a common factor, about 44 to 79 ms, keep the echoes from falling
        // together.
        int[] lengths = [1423, 1789, 2131, 2543];
        var lines = lengths.Select(n => new float[n]).ToArray();
        Span<float> tap = stackalloc float[4], dull = stackalloc float[4];
        for (int i = 0; i < left.Length; i++)
        {
            for (int k = 0; k < 4; k++)
            {
                tap[k] = lines[k][i % lengths[k]];
                dull[k] += (tap[k] - dull[k]) * 0.45f;
            }
            float half = (dull[0] + dull[1] + dull[2] + dull[3]) * 0.5f;
            // Taking half the sum from each line mixes all four without adding energy, so 0.86
            // makes the echo die out. The dry sample must be read here, before the taps are added
            // to it.
            for (int k = 0; k < 4; k++) lines[k][i % lengths[k]] = (k % 2 == 0 ? left[i] : right[i]) * 0.5f + (dull[k] - half) * 0.86f;
            left[i] += (tap[0] + tap[2]) * 0.3f;
            right[i] += (tap[1] + tap[3]) * 0.3f;
        }
    }

    private static (float[], float[]) Level(float[] left, float[] right)
    {
        // One gain for both channels keeps their balance; the peak is taken after the echo, which
        // can raise it.
        float peak = MathF.Max(left.Max(MathF.Abs), right.Max(MathF.Abs)), gain = 0.85f / peak;
        for (int i = 0; i < left.Length; i++)
        {
            float fade = Math.Clamp((left.Length - i) / (2f * Rate), 0, 1) * gain;
            left[i] *= fade;
            right[i] *= fade;
        }
        return (left, right);
    }
}
