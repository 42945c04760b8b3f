using System.Numerics;
using System.Runtime.CompilerServices;

namespace Zq.Engine.Particles;

/// <summary>Colour and alpha over a time from 0 to 1, each straight from key to key. It never changes, so clones share it.</summary>
public sealed class Gradient
{
    public const int MostKeys = 8;

    private readonly Piece[] _pieces;

    private readonly record struct Piece(Vector4 Value, Vector4 Slope, float Start, float End);

    /// <summary>In any order, at least one of each; keys beyond <see cref="MostKeys"/> are left out. Two at one time make a step.</summary>
    public Gradient(IEnumerable<(float Time, Color Color)> colors, IEnumerable<(float Time, float Alpha)> alphas)
    {
        ColorKeys = [.. colors.Take(MostKeys).OrderBy(k => k.Time)];
        AlphaKeys = [.. alphas.Take(MostKeys).OrderBy(k => k.Time)];
        (float Time, Vector4 Value)[] rgb = [.. ColorKeys.Select(k => (k.Time, new Vector4(k.Color.R, k.Color.G, k.Color.B, 0)))];
        (float Time, Vector4 Value)[] alpha = [.. AlphaKeys.Select(k => (k.Time, new Vector4(0, 0, 0, k.Alpha)))];

        // One list for both, so that a particle searches once.
        float[] starts = [.. rgb.Concat(alpha).Select(k => k.Time).Append(0).Distinct().Order()];
        _pieces = new Piece[starts.Length];
        for (var i = 0; i < starts.Length; i++)
        {
            var (color, opacity) = (From(rgb, starts[i]), From(alpha, starts[i]));
            var end = i + 1 < starts.Length ? starts[i + 1] : float.PositiveInfinity;
            _pieces[i] = new Piece(color.Value + opacity.Value, color.Slope + opacity.Slope, starts[i], end);
        }
    }

    public IReadOnlyList<(float Time, Color Color)> ColorKeys { get; }
    public IReadOnlyList<(float Time, float Alpha)> AlphaKeys { get; }

    /// <summary>Red, green, blue, alpha.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public Vector4 At(float time)
    {
        var pieces = _pieces;
        var i = 0;
        while (i < pieces.Length - 1 && time >= pieces[i].End) i++;
        ref readonly var piece = ref pieces[i];
        return piece.Value + piece.Slope * (time - piece.Start);
    }

    private static (Vector4 Value, Vector4 Slope) From((float Time, Vector4 Value)[] keys, float time)
    {
        var i = Array.FindLastIndex(keys, k => k.Time <= time);
        if (i < 0 || i == keys.Length - 1) return (keys[Math.Max(i, 0)].Value, default);
        var slope = (keys[i + 1].Value - keys[i].Value) / (keys[i + 1].Time - keys[i].Time);
        return (keys[i].Value + slope * (time - keys[i].Time), slope);
    }
}
