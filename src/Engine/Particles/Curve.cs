using System.Runtime.CompilerServices;

namespace Zq.Engine.Particles;

/// <summary>A point of a curve with the slopes at which it arrives and leaves.</summary>
public readonly record struct CurveKey(float Time, float Value, float In = 0, float Out = 0);

/// <summary>A Hermite curve, level before its first key and after its last. It never changes, so clones share it.</summary>
public sealed class Curve
{
    private readonly CurveKey[] _keys;
    private readonly Piece[] _pieces;

    /// <summary>A cubic in the time since <paramref name="Start"/>.</summary>
    private readonly record struct Piece(float Start, float A, float B, float C, float D);

    /// <summary>In any order; of keys with one time the first counts. Without any it is 0.</summary>
    public Curve(IEnumerable<CurveKey> keys)
    {
        _keys = Ordered(keys);
        _pieces = new Piece[Math.Max(1, _keys.Length)];
        for (var i = 0; i < _keys.Length; i++)
            _pieces[i] = i + 1 < _keys.Length ? Between(_keys[i], _keys[i + 1]) : new Piece(_keys[i].Time, _keys[i].Value, 0, 0, 0);
    }

    public ReadOnlySpan<CurveKey> Keys => _keys;

    /// <summary>Runs straight from point to point.</summary>
    public static Curve Straight(IEnumerable<(float Time, float Value)> points) => Through(points, smooth: false);

    /// <summary>Passes each point at the mean of the slopes towards its neighbours.</summary>
    public static Curve Smooth(IEnumerable<(float Time, float Value)> points) => Through(points, smooth: true);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public float At(float time)
    {
        var pieces = _pieces;
        int low = 0, high = pieces.Length - 1;
        while (low < high)
        {
            var middle = (low + high + 1) / 2;
            if (pieces[middle].Start <= time) low = middle;
            else high = middle - 1;
        }
        ref readonly var piece = ref pieces[low];
        var t = float.MaxNative(time - piece.Start, 0);
        return piece.A + t * (piece.B + t * (piece.C + t * piece.D));
    }

    private static CurveKey[] Ordered(IEnumerable<CurveKey> keys) => [.. keys.DistinctBy(k => k.Time).OrderBy(k => k.Time)];

    private static Curve Through(IEnumerable<(float Time, float Value)> points, bool smooth)
    {
        var keys = Ordered(points.Select(p => new CurveKey(p.Time, p.Value)));
        for (var i = 0; i < keys.Length; i++)
        {
            var before = i > 0 ? Slope(keys[i - 1], keys[i]) : 0;
            var after = i + 1 < keys.Length ? Slope(keys[i], keys[i + 1]) : 0;
            if (smooth) before = after = i > 0 && i + 1 < keys.Length ? (before + after) / 2 : before + after;
            keys[i] = keys[i] with { In = before, Out = after };
        }
        return new Curve(keys);
    }

    private static float Slope(CurveKey from, CurveKey to) => (to.Value - from.Value) / MathF.Max(to.Time - from.Time, 1e-6f);

    private static Piece Between(CurveKey from, CurveKey to)
    {
        var span = MathF.Max(to.Time - from.Time, 1e-6f);
        var slope = Slope(from, to);
        var (leaving, arriving) = (from.Out - slope, to.In - slope);
        return new Piece(from.Time, from.Value, from.Out, -(2 * leaving + arriving) / span, (leaving + arriving) / (span * span));
    }
}
