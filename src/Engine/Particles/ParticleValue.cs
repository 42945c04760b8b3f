using System.Numerics;
using System.Runtime.CompilerServices;

namespace Zq.Engine.Particles;

public enum ValueMode { Constant, Range, Curve }

/// <summary>
/// A setting of a particle system: one number, a range that each particle draws from once, or a curve over its life
/// times <see cref="Max"/>. A setting that is only read at birth takes the start of a curve.
/// </summary>
public readonly record struct ParticleValue(ValueMode Mode, float Min, float Max, Curve? Curve = null)
{
    public static implicit operator ParticleValue(float constant) => new(ValueMode.Constant, constant, constant);

    public static ParticleValue Range(float min, float max) => new(ValueMode.Range, min, max);

    public static ParticleValue Of(Curve curve, float multiplier = 1) => new(ValueMode.Curve, multiplier, multiplier, curve);

    /// <param name="chance">From 0 to 1: where in a range.</param>
    /// <param name="life">From 0 to 1: where on a curve.</param>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public float At(float chance, float life = 0) => Curve != null ? Curve.At(life) * Max : Min + (Max - Min) * chance;
}

/// <summary>A setting for each axis.</summary>
public record struct ParticleAxes(ParticleValue X, ParticleValue Y, ParticleValue Z)
{
    public static ParticleAxes Range(Vector3 min, Vector3 max) =>
        new(ParticleValue.Range(min.X, max.X), ParticleValue.Range(min.Y, max.Y), ParticleValue.Range(min.Z, max.Z));

    public static ParticleAxes All(ParticleValue value) => new(value, value, value);

    public readonly Vector3 At(Vector3 chances, float life = 0) => new(X.At(chances.X, life), Y.At(chances.Y, life), Z.At(chances.Z, life));
}
