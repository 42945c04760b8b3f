namespace Zq.Sandbox.World.Craft;

/// <summary>Deterministic noise. The forms with a period repeat without a seam.</summary>
public static class Noise
{
    private const int Endless = 1 << 20;

    /// <summary>Evenly spread 0..1 for a lattice point.</summary>
    public static float Hash(int x, int y, int seed = 0)
    {
        uint h = (uint)x * 0x8DA6B343 ^ (uint)y * 0xD8163841 ^ (uint)seed * 0xCB1AB31F;
        h = (h ^ (h >> 15)) * 0x2C1B3C6D;
        h = (h ^ (h >> 12)) * 0x297A2D39;
        return ((h ^ (h >> 15)) & 0xFFFFFF) / (float)0x1000000;
    }

    /// <summary>Smooth value noise 0..1, one bump a unit, repeating after the period.</summary>
    public static float Value(float x, float y, int period = Endless, int seed = 0) => Value(x, y, period, period, seed);

    public static float Value(float x, float y, int periodX, int periodY, int seed)
    {
        int ix = (int)MathF.Floor(x), iy = (int)MathF.Floor(y);
        float fx = Ease(x - ix), fy = Ease(y - iy);
        int x0 = Wrap(ix, periodX), x1 = Wrap(ix + 1, periodX), y0 = Wrap(iy, periodY), y1 = Wrap(iy + 1, periodY);
        float top = Mix(Hash(x0, y0, seed), Hash(x1, y0, seed), fx);
        float bottom = Mix(Hash(x0, y1, seed), Hash(x1, y1, seed), fx);
        return Mix(top, bottom, fy);
    }

    /// <summary>Layered value noise 0..1, mean 0.5.</summary>
    public static float Cloud(float x, float y, int octaves, int period = Endless, int seed = 0)
    {
        float sum = 0, weight = 0, w = 1;
        for (int i = 0; i < octaves; i++)
        {
            sum += Value(x, y, period, seed + i * 17) * w;
            weight += w;
            w *= 0.5f;
            (x, y, period) = Finer(x, y, period);
        }
        return sum / weight;
    }

    /// <summary>The next octave. Noise without a period is turned as well, which hides its lattice.</summary>
    private static (float X, float Y, int Period) Finer(float x, float y, int period) =>
        period == Endless ? (1.6f * x + 1.2f * y, 1.6f * y - 1.2f * x, period) : (x * 2, y * 2, period * 2);

    /// <summary>Sharp crests 0..1: mountain ridges, veins, folds.</summary>
    public static float Ridge(float x, float y, int octaves, int period = Endless, int seed = 0)
    {
        float sum = 0, weight = 0, w = 1, carry = 1;
        for (int i = 0; i < octaves; i++)
        {
            float crest = 1 - MathF.Abs(Value(x, y, period, seed + i * 31) * 2 - 1);
            crest *= crest;
            sum += crest * w * carry;
            weight += w;
            carry = Math.Clamp(crest * 1.4f, 0.2f, 1);
            w *= 0.5f;
            (x, y, period) = Finer(x, y, period);
        }
        return sum / weight;
    }

    /// <summary>Cells round scattered points: distance to the nearest, gap to the second nearest, and a number 0..1 for the cell.</summary>
    public static (float Near, float Edge, float Id) Cells(float x, float y, int period, int seed = 0, float jitter = 0.8f) =>
        Cells(x, y, period, period, seed, jitter);

    public static (float Near, float Edge, float Id) Cells(float x, float y, int periodX, int periodY, int seed, float jitter)
    {
        int ix = (int)MathF.Floor(x), iy = (int)MathF.Floor(y);
        float near = 9, second = 9, id = 0;
        for (int cy = iy - 1; cy <= iy + 1; cy++)
            for (int cx = ix - 1; cx <= ix + 1; cx++)
            {
                int wx = Wrap(cx, periodX), wy = Wrap(cy, periodY);
                float dx = cx + 0.5f + (Hash(wx, wy, seed) - 0.5f) * jitter - x;
                float dy = cy + 0.5f + (Hash(wx, wy, seed + 1) - 0.5f) * jitter - y;
                float d = MathF.Sqrt(dx * dx + dy * dy);
                if (d < near)
                {
                    second = near;
                    near = d;
                    id = Hash(wx, wy, seed + 2);
                }
                else if (d < second) second = d;
            }
        return (near, second - near, id);
    }

    public static float Ease(float t) => t * t * (3 - 2 * t);
    public static float Mix(float a, float b, float t) => a + (b - a) * t;

    /// <summary>0 at a, 1 at b, eased between; a may be the larger one.</summary>
    public static float Step(float a, float b, float v) => Ease(Math.Clamp((v - a) / (b - a), 0, 1));

    private static int Wrap(int v, int period) => ((v % period) + period) % period;
}
