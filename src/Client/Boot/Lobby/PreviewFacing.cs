using System.Numerics;

namespace Zq.Boot;

/// <summary>Finds from a body's bones how far it must turn to stand square to the viewer; many waiting poses stand half aside.</summary>
internal static class PreviewFacing
{
    /// <summary>The shoulders lie between these shares of the body's height.</summary>
    private const float BandLow = 0.62f, BandHigh = 0.88f;

    /// <summary>Degrees from −90 to 90 that lay the shoulders along the z axis; null when the points tell too little.</summary>
    public static float? Correction(List<Vector3> bones)
    {
        if (bones.Count < 6) return null;
        var lowest = bones.Min(p => p.Y);
        var span = bones.Max(p => p.Y) - lowest;
        var band = bones.FindAll(p => p.Y >= lowest + BandLow * span && p.Y <= lowest + BandHigh * span);
        if (span < 1 || band.Count < 4) return null;

        var middle = band.Aggregate(Vector3.Add) / band.Count;
        float xz = 0, xx = 0, zz = 0;
        foreach (var point in band)
        {
            var d = point - middle;
            (xz, xx, zz) = (xz + d.X * d.Z, xx + d.X * d.X, zz + d.Z * d.Z);
        }
        var axis = float.RadiansToDegrees(MathF.Atan2(2 * xz, xx - zz)) / 2;
        return (axis < 0 ? axis + 180 : axis) - 90;
    }
}
