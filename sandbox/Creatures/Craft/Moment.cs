using System.Numerics;
using static System.MathF;
using static Zq.Sandbox.World.Craft.Noise;

namespace Zq.Sandbox.Creatures;

/// <summary>The time of a clip, and how the ground goes by in it.</summary>
/// <param name="Way">How far a foot goes back while it stands.</param>
public readonly record struct Pace(float Seconds, float Speed = 0, float Way = 0, bool Runs = false);

/// <summary>A point of a clip.</summary>
/// <param name="T">The share of its time.</param>
/// <param name="Life">Falls to 0 in death, and all swaying with it.</param>
public readonly record struct Moment(Pace Pace, float T, float Life)
{
    public float Moving => Pace.Speed > 0 ? 1 : 0;

    public float Running => Pace.Runs ? 1 : 0;

    /// <summary>Swings so many times a stride; still when the creature stands.</summary>
    public float Step(float lag = 0, int times = 1) => Moving * Sin((T * times - lag) * Tau);

    /// <summary>Swings about so many times a second, and a whole number of times in the clip.</summary>
    public float Beat(float rate, float lag = 0) => Life * Sin((T * Max(1, Round(rate * Pace.Seconds)) - lag) * Tau);

    /// <summary>Where a foot is from its place, and how far it hangs (0 to 1). On the ground it goes back just as fast as the ground.</summary>
    public (Vector3 Way, float Hang) Foot(float lag, float lift)
    {
        if (Pace.Speed == 0) return default;
        float t = T - lag - Floor(T - lag), down = Pace.Way / (Pace.Speed * Pace.Seconds);
        if (t < down) return (new(0, 0, Pace.Way * (0.5f - t / down)), 0);
        float swing = (t - down) / (1 - down), up = Sin(PI * swing);
        // It leaves and meets the ground still going backwards.
        float carry = Min((1 - down) / down, 2.2f) * swing * (1 - swing) * (1 - 2 * swing);
        return (new(0, lift * up, Pace.Way * (Ease(swing) - 0.5f - carry)), up * (1.4f - 1.3f * swing));
    }
}
