using System.Runtime.InteropServices;

namespace Zq.Sandbox.Actors;

/// <summary>A smooth curve through keys that never swings beyond them. A value is any struct of nothing but floats.</summary>
public sealed class Spline<T>(params (float At, T Value)[] keys) where T : struct
{
    public float End => keys[^1].At;

    public T this[float at]
    {
        get
        {
            int i = 0;
            while (i < keys.Length - 2 && at > keys[i + 1].At) i++;
            float span = keys[i + 1].At - keys[i].At, t = Math.Clamp((at - keys[i].At) / span, 0, 1);
            T result = default;
            var values = MemoryMarshal.Cast<T, float>(new Span<T>(ref result));
            for (int n = 0; n < values.Length; n++)
            {
                float from = Number(i, n), rise = Number(i + 1, n) - from, leaving = Slope(i, n) * span, arriving = Slope(i + 1, n) * span;
                values[n] = from + t * (leaving + t * (3 * rise - 2 * leaving - arriving + t * (leaving + arriving - 2 * rise)));
            }
            return result;
        }
    }

    /// <summary>Leaves the first key and reaches the last at rest, as a movement does; else at full pace, as an outline does.</summary>
    public bool Eased { get; init; }

    private float Number(int key, int n) => MemoryMarshal.Cast<T, float>(new Span<T>(ref keys[key].Value))[n];

    private float Pace(int key, int n) => (Number(key + 1, n) - Number(key, n)) / (keys[key + 1].At - keys[key].At);

    private float Slope(int key, int n)
    {
        if (key == 0 || key == keys.Length - 1) return Eased ? 0 : Pace(Math.Max(key - 1, 0), n);
        float before = Pace(key - 1, n), after = Pace(key, n);
        return before * after <= 0 ? 0 : 2 * before * after / (before + after);
    }
}
