using System.Numerics;
using Zq.Sandbox.World.Craft;

namespace Zq.Sandbox.World;

/// <summary>Which kind of country a point lies in, from the market square; all values 0 to 1.</summary>
public static class Biome
{
    /// <summary>How densely wooded: big woods with ragged edges and clearings.</summary>
    public static float Forest(Vector2 p)
    {
        float wild = Noise.Cloud(p.X / 2400, p.Y / 2400, 3, seed: 91);
        float south = Noise.Step(2700, 4200, p.Y + (wild - 0.5f) * 2400) * Noise.Step(17500, 13000, p.Y);
        float elsewhere = Noise.Step(0.53f, 0.62f, wild);
        float villages = Noise.Step(1900, 3000, p.Length()) * Noise.Step(1100, 1900, Vector2.Distance(p, Geography.Hamlet))
            * Noise.Step(900, 1600, Vector2.Distance(p, Geography.Ruins));
        return MathF.Max(south * Noise.Step(0.3f, 0.42f, wild), elsewhere) * villages;
    }

    /// <summary>Golden woods in the south-west.</summary>
    public static float Autumn(Vector2 p) => Noise.Step(14500, 17500, p.Y + Drift(p)) * Noise.Step(20500, 17500, p.X + Drift(p));

    /// <summary>Cherry country in the south-east.</summary>
    public static float Blossom(Vector2 p) => Noise.Step(15500, 18500, p.Y + Drift(p)) * Noise.Step(17500, 20500, p.X + Drift(p));

    private static float Drift(Vector2 p) => (Noise.Cloud(p.X / 1800, p.Y / 1800, 2, seed: 92) - 0.5f) * 3000;
}
