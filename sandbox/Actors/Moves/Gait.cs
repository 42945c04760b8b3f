using static System.MathF;
using static Zq.Sandbox.Actors.Move;
using static Zq.Sandbox.World.Craft.Noise;

namespace Zq.Sandbox.Actors;

/// <summary>
/// Walking and running. The game plays clips at one pace whatever the speed, so a foot on the ground goes back at just the
/// speed of the stand-in servers' creatures, however long the legs are.
/// </summary>
/// <param name="walkSpeed">Units a second, like <paramref name="runSpeed"/>.</param>
/// <param name="stride">The length of the legs against the pattern's.</param>
public sealed class Gait(Stance stance, bool female, float stride, float walkSpeed, float runSpeed)
{
    private const int Keys = 28;

    public Move Walk()
    {
        float way = 12 + 0.14f * walkSpeed, seconds = way / (0.54f * walkSpeed) * Pow(stride, 0.9f), down = way * stride / (walkSpeed * seconds);
        return new("Walk", seconds, t =>
        {
            float beat = Wave(t + 0.25f);
            float dip = way * way * (0.002f + 0.0013f * Wave(2 * t + 0.22f));
            var body = new Posture { Hips = new((female ? 0.5f : 0.3f) * Wave(t), -dip, 0), Wind = 9 + 3 * Wave(2 * t) };
            return body.Bent(3, 6 * beat, (female ? 2.5f : 1) * Wave(t)).Feet(Foot(t, down, way, 1.6f, -1), Foot(t + 0.5f, down, way, 1.6f, -1))
                .Hands(Swung(stance.AtEase.Right, -beat, 4.2f), Swung(stance.AtEase.Left, beat, 4.2f));
        }, (Keys - 0.01f) / seconds);
    }

    public Move Run()
    {
        const float Way = 21;
        float seconds = 0.6f * Sqrt(stride), down = Way * stride / (runSpeed * seconds);
        return new("Run", seconds, t =>
        {
            float beat = Wave(t + 0.32f);
            var body = new Posture { Hips = new(0.25f * Wave(t), -1.5f - Cos((2 * t - down) * Tau), 0.8f), Wind = 24 + 7 * Wave(2 * t - 0.2f) };
            return body.Bent(female ? 12 : 15, 14 * beat).Looking(3).Feet(Foot(t, down, Way, 8.5f, -2.6f), Foot(t + 0.5f, down, Way, 8.5f, -2.6f))
                .Hands(Swung(stance.Running.Right, -beat, 5.5f), Swung(stance.Running.Left, beat, 5.5f));
        }, (Keys - 0.01f) / seconds);
    }

    /// <summary>A hand that carries something upright hardly swings.</summary>
    private static Hand Swung(Hand hand, float beat, float far)
    {
        far *= hand.Pitch > 80 ? 0.15f : 1 - 0.35f * hand.Firm;
        float rise = 0.22f * beat * beat + (hand.At.Y > -9 ? 0.36f : 0.1f) * beat;
        return hand.Moved(-0.12f * far * beat, far * rise, far * beat) with { Pitch = hand.Pitch + 3 * far * beat };
    }

    /// <summary>For the share <paramref name="down"/> of the time it goes evenly back along the way, heel first; then it swings forwards.</summary>
    private Foot Foot(float t, float down, float way, float lift, float middle)
    {
        t -= Floor(t);
        float x = female ? 1.6f : 2.2f, front = middle + way / 2, back = middle - way / 2;
        if (t < down) return new(x, 0, Mix(front, back, t / down), 42 * Step(0.55f, 1.05f, t / down) - 16 * Step(0.22f, 0, t / down), 4);
        float swing = (t - down) / (1 - down), up = Sin(PI * Pow(swing, 0.8f));
        // It leaves and meets the ground still going backwards.
        float carry = Min(way * (1 - down) / down, 34) * swing * (1 - swing) * (1 - 2 * swing);
        return new(x, Max(0, lift * up), Mix(back, front, Ease(swing)) - carry * (1 - 0.5f * swing),
            Mix(41, -16, Step(0.25f, 1, swing)) + 4 * lift * up * (1 - swing), 4);
    }
}
