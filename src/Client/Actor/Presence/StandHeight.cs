namespace Zq.Actor.Presence;

/// <summary>The server's floor is coarse; feet belong on what is drawn there. All heights are the scene's.</summary>
public static class StandHeight
{
    /// <summary>A surface that a ray from above has met: its height, and the upward part of its normal.</summary>
    public readonly record struct Surface(float Y, float Upward);

    /// <summary>The ray begins and ends this far beyond the hint and the terrain.</summary>
    public const float Margin = 24;

    private const float HighestStep = 16, BelowTerrain = 2, GeoError = 40;

    /// <param name="hint">The server's floor, or without one the height at which it has the creature.</param>
    public static float? Choose(float hint, float? geo, float? terrain, ReadOnlySpan<Surface> scenery)
    {
        float? best = null;
        foreach (var (y, upward) in scenery)
        {
            if (upward < 0.5f || y > hint + HighestStep || y < terrain - BelowTerrain) continue;
            if (best == null || MathF.Abs(y - hint) < MathF.Abs(best.Value - hint)) best = y;
        }
        if (terrain is not { } ground) return best ?? geo;
        if (best is { } floor) return MathF.Abs(floor - hint) <= MathF.Abs(ground - hint) ? floor : ground;
        return geo is { } server && MathF.Abs(server - ground) > GeoError ? server : ground;
    }
}
