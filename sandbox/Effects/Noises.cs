/*
 * Synthesizes the sounds of skills and weapons from nothing but tones and filtered noise, so no
 * recordings are needed. All names each sound and builds it from a recipe: Whoosh, Thump, Boom,
 * Whistle, Swell, Chimes, Bubbles and Shout each start a new Tape, while Clang and Crackle add to
 * the tape they are given and return that same one, which lets recipes nest. Arch and Struck are
 * the two volume curves that nearly all recipes share. SampleEffects turns the tapes into wav
 * files and writes the names into its sound tables, and Shows picks sounds by the part after
 * "SkillSound.", so a name changed here must change there too.
 */
using Zq.Sandbox.World.Craft;
using static System.MathF;

namespace Zq.Sandbox.Effects;

/// <summary>The sounds of skills and weapons, by the names under which the client asks for them.</summary>
public static class Noises
{
    /// <summary>
    /// Samples per second. Tones must stay below half of it, 11025 Hz; the highest one asked for
    /// here is the overtone of spiritshot's last note, 2637 * 3.01, about 7937 Hz.
    /// </summary>
    private const int Rate = 22050;

    /// <summary>
    /// Synthesizes the whole list anew on each read, so enumerate it once and keep the result if it
    /// is needed again. The whole numbers that rise from row to row are noise seeds; a new sound
    /// needs one of its own, or its noise repeats that of another. Three counts from 1, so fist
    /// uses seeds 21 to 23 and blade 25 to 27; Whistle and Shout hold 36 and 37.
    /// </summary>
    public static IEnumerable<(string Name, Tape Tape)> All =>
    [
        ("SkillSound.swing", Whoosh(0.3f, 900, 1)),
        ("SkillSound.launch", Whoosh(0.5f, 520, 2).Tone(0, 0.4f, t => 420 - 600 * t, t => 0.2f * Arch(t, 0.4f))),
        ("SkillSound.gust", Whoosh(0.9f, 700, 3).Hiss(4, 1500, 200, t => 0.15f * Arch(t, 0.9f), t => 1 + 0.3f * Sin(t * 22))),
        ("SkillSound.bow", Whoosh(0.3f, 2200, 5).Tone(0, 0.25f, t => 190 - 120 * t, t => Struck(t, 20))),
        ("SkillSound.cut", Clang(Thump(0.5f, 130, 2600, 6), 1900, 12)),
        ("SkillSound.pierce", Thump(0.3f, 210, 3000, 7)),
        ("SkillSound.thud", Thump(0.45f, 85, 500, 8)),
        ("SkillSound.anvil", Clang(Clang(Thump(0.9f, 200, 2500, 9), 1250, 9), 1250, 9, at: 0.3f)),
        ("SkillSound.Critical_Hit_02", Clang(Thump(0.7f, 75, 1800, 10), 1400, 7)),
        ("SkillSound.blast", Crackle(Boom(1.1f, 4, 11), 40, 0.1f, 1900)),
        ("SkillSound.rumble", Crackle(Boom(1, 4.5f, 12), 24, 0.05f, 320)),
        ("SkillSound.thunder", Boom(1.8f, 2.4f, 13).Hiss(14, 2800, 4000, t => Struck(t, 14))),
        ("SkillSound.shatter", Crackle(Thump(0.9f, 240, 3100, 15), 34, 0, 4200, ring: 26)),
        ("SkillSound.firework", Crackle(Whistle(), 50, 0.8f, 2200)),
        ("SkillSound.gather", Swell(1.5f, 262, 1.5f, [1, 1.5f, 2.01f]).Hiss(16, 2400, 900, t => 0.06f * Arch(t, 1.5f))),
        ("SkillSound.gate", Swell(1.4f, 196, 3, [1, 1.26f, 1.5f, 2])),
        ("SkillSound.curse", Swell(1, 165, 0.6f, [1, 1.06f, 1.41f]).Hiss(17, 300, 200, t => 0.2f * Arch(t, 1))),
        ("SkillSound.roar", Boom(0.9f, 4, 18).Tone(0, 0.7f, t => 90 + 70 * t + 8 * Sin(t * 170), t => 0.5f * Arch(t, 0.7f))),
        ("SkillSound.heal", Chimes(0.09f, 523, 659, 784, 1047)),
        ("SkillSound.bless", Chimes(0.06f, 587, 880, 1175, 1480)),
        ("SkillSound.song", Chimes(0.2f, 440, 523, 587, 784, 659)),
        ("SkillSound.dance", Chimes(0.13f, 659, 587, 659, 880, 784, 988)),
        ("SkillSound.soulshot", Chimes(0.04f, 1319, 1976).Hiss(19, 3000, 2500, t => 0.25f * Struck(t, 16))),
        ("SkillSound.spiritshot", Chimes(0.05f, 1568, 2093, 2637)),
        ("SkillSound.gulp", Bubbles()),
        ("VoiceSound.m_shout", Shout(135)),
        ("VoiceSound.f_shout", Shout(265)),
        .. Three("fist", i => Thump(0.22f, 105 + 14 * i, 700, 20 + i)),
        .. Three("blade", i => Clang(Thump(0.35f, 140 + 12 * i, 2400, 24 + i), 1700 + 260 * i, 20)),
        .. Three("club", i => Thump(0.35f, 72 + 10 * i, 450, 28 + i)),
        .. Three("point", i => Thump(0.2f, 190 + 25 * i, 2900, 32 + i)),
    ];

    /// <summary>
    /// Three variants that differ in pitch and seed: fist gives ItemSound.fist_1 to fist_3 at 119,
    /// 133 and 147 Hz. SampleEffects.HitRow spells out the same three endings, so the count must
    /// match there.
    /// </summary>
    private static IEnumerable<(string, Tape)> Three(string name, Func<int, Tape> make) =>
        Enumerable.Range(1, 3).Select(i => ($"ItemSound.{name}_{i}", make(i)));

    /// <summary>
    /// A squared sine: 0 at the start, 1 halfway, 0 again at the end. The clamp holds it at 0 after
    /// length, where the sine would otherwise rise anew.
    /// </summary>
    private static float Arch(float t, float length) => Pow(Sin(Math.Clamp(t / length, 0, 1) * PI), 2);

    /// <summary>Comes without a click and dies away.</summary>
    private static float Struck(float t, float decay) => Min(t * 600, 1) * Exp(-t * decay);

    /// <summary>
    /// The last curve runs on an arch 1.3 times as long as the sound, so it climbs from 0.5 to 1.5
    /// at 65% of the length and has only come back to about 0.94 when the volume reaches 0.
    /// </summary>
    private static Tape Whoosh(float length, float pitch, int seed) =>
        new Tape(Rate, length).Hiss(seed, pitch, pitch * 0.6f, t => Arch(t, length), t => 0.5f + Arch(t, length * 1.3f));

    /// <summary>
    /// The body tone starts at twice its pitch and is within 2% of it after 0.1 s, which gives the
    /// knock. Its decay of 7 / length leaves under a thousandth of the volume at the end, whatever
    /// the length, so the tape does not break off audibly.
    /// </summary>
    private static Tape Thump(float length, float pitch, float slap, int seed) =>
        new Tape(Rate, length).Tone(0, length, t => pitch * (1 + Exp(-t * 40)), t => Struck(t, 7 / length))
            .Hiss(seed, slap, slap * 1.4f, t => 1.3f * Struck(t, 34));

    /// <summary>
    /// The tone drops from 118 towards 48 Hz. The noise is loud and decays slowly, so 1 - t /
    /// length has to pull it down to 0; with decay 2.4 over 1.8 s it would otherwise be cut off at
    /// about 5% of full scale.
    /// </summary>
    private static Tape Boom(float length, float decay, int seed) => new Tape(Rate, length)
        .Tone(0, length, t => 48 + 70 * Exp(-t * 14), t => 0.6f * Struck(t, decay * 1.6f))
        .Hiss(seed, 260, 400, t => 4 * Struck(t, decay) * (1 - t / length), t => 0.6f + 3 * Exp(-t * 9));

    /// <summary>
    /// Climbs from 1100 to 2090 Hz in 0.55 s, then bursts. Noise runs from the start of the tape,
    /// so it is held at 0 until then and Struck gets the time since the burst.
    /// </summary>
    private static Tape Whistle() => new Tape(Rate, 1.8f).Tone(0, 0.55f, t => 1100 + 1800 * t, t => 0.15f * Arch(t, 0.55f))
        .Hiss(36, 300, 500, t => t < 0.55f ? 0 : 4 * Struck(t - 0.55f, 8));

    /// <summary>The partials of struck metal.</summary>
    private static Tape Clang(Tape tape, float pitch, float decay, float at = 0)
    {
        // Higher partials are quieter and die sooner, by their square root. Each rings to the end
        // of the tape; a pitch of 1900 gives 1900, 3002, 4408 and 5890 Hz.
        foreach (var partial in (float[])[1, 1.58f, 2.32f, 3.1f])
            tape.Tone(at, Left(tape, at), _ => pitch * partial, t => 0.22f / partial * Struck(t, decay * Sqrt(partial)));
        return tape;
    }

    /// <summary>Short pings that thin out.</summary>
    private static Tape Crackle(Tape tape, int count, float from, float pitch, float ring = 130)
    {
        for (var i = 0; i < count; i++)
        {
            // The power bunches the pings near the beginning: a hash of 0.5 gives late = 0.33, a
            // volume of 0.18 and 1.1 times the pitch. Start times span what is left less the 0.2 s
            // of a ping, so the tape needs more than 0.2 s after from. The hash depends on i
            // alone, which makes every run the same.
            var (late, own) = (Pow(Noise.Hash(i, 1, 41), 1.6f), pitch * (0.6f + Noise.Hash(i, 2, 41)));
            tape.Tone(from + late * (Left(tape, from) - 0.2f), 0.2f, _ => own, t => 0.25f * (1 - late * 0.8f) * Struck(t, ring));
        }
        return tape;
    }

    private static Tape Swell(float length, float pitch, float glide, float[] chord)
    {
        var tape = new Tape(Rate, length);
        // The whole chord slides together, since glide is the factor reached at the end: 262 Hz
        // with glide 1.5 ends at 393 Hz, and a glide below 1 sinks. Higher notes also tremble
        // faster, the root about 6 times a second.
        foreach (var note in chord)
            tape.Tone(0, length, t => pitch * note * Pow(glide, t / length), t => 0.25f * Arch(t, length) * (1 + 0.25f * Sin(t * 38 * note)));
        return tape;
    }

    private static Tape Chimes(float step, params float[] notes)
    {
        // Notes start a step apart and overlap, each lasting 0.9 s. Four notes at 0.09 s make a
        // tape of 1.26 s, and the last one ends at 1.17 s.
        var tape = new Tape(Rate, step * notes.Length + 0.9f);
        for (var i = 0; i < notes.Length; i++)
        {
            // A copy for each round, because a lambda captures the loop variable i itself and not
            // its present value.
            var pitch = notes[i];
            tape.Tone(i * step, 0.9f, _ => pitch, t => 0.4f * Struck(t, 5) * (1 - t / 0.9f))
                .Tone(i * step, 0.5f, _ => pitch * 3.01f, t => 0.08f * Struck(t, 13));
        }
        return tape;
    }

    private static Tape Bubbles()
    {
        var tape = new Tape(Rate, 0.6f);
        for (var i = 0; i < 4; i++)
        {
            // Each bubble nearly doubles its pitch within 0.11 s, the first from 260 to about 517
            // Hz, and each starts 70 Hz above the one before.
            var pitch = 260 + 70 * i;
            tape.Tone(i * 0.13f, 0.11f, t => pitch * (1 + t * 9), t => Arch(t, 0.11f));
        }
        return tape;
    }

    /// <summary>A short "ha": breath, then the overtones of a falling voice through the two resonances of that vowel.</summary>
    private static Tape Shout(float pitch)
    {
        var tape = new Tape(Rate, 0.32f).Hiss(37, 1200, 900, t => 0.35f * Arch(t, 0.16f));
        for (var k = 1; k * pitch < 3200; k++)
        {
            var overtone = k * pitch;
            // A falling base level plus a bump at each resonance. For pitch 135 the sixth
            // overtone, 810 Hz, gets about 0.52, twice the 0.25 of the fundamental. The resonances
            // stay put when the pitch changes, so both voices speak the same vowel.
            var level = 0.25f / k + 0.5f * Exp(-Pow((overtone - 760) / 190, 2)) + 0.3f * Exp(-Pow((overtone - 1250) / 230, 2));
            tape.Tone(0.05f, 0.26f, t => overtone * (1.15f - 1.1f * t + 0.02f * Noise.Value(t * 90, 0)),
                t => level * Min(t * 45, 1) * Pow(1 - t / 0.26f, 1.5f));
        }
        return tape;
    }

    /// <summary>
    /// Seconds from a moment to the end of the tape, less a millisecond so that rounding cannot
    /// carry a tone past the last sample. It divides by Rate, so it holds only for tapes made with
    /// that rate.
    /// </summary>
    private static float Left(Tape tape, float from) => (float)tape.Samples.Length / Rate - from - 0.001f;
}
