using System.Numerics;
using Zq.Engine.Collision;
using Zq.World.Coords;
using Zq.World.Map;

namespace Zq.Actor.Presence;

/// <summary>The server's floor is coarse; feet belong on what is drawn there. All heights are the scene's.</summary>
public static class StandHeight
{
    /// <summary>A surface that a ray from above has met: its height, and the upward part of its normal.</summary>
    public readonly record struct Surface(float Y, float Upward);

    /// <summary>The ray begins and ends this far beyond the hint and the terrain.</summary>
    private const float Margin = 24;

    private const float HighestStep = 16, BelowTerrain = 2, GeoError = 40;
    private const int MostHits = 16;

    private static readonly List<RayHit> Hits = new(MostHits);

    /// <summary>What a creature stands on at a server position; null where nothing is known.</summary>
    public static float? At(Colliders colliders, WorldStreamer? world, int x, int y, int zHint)
    {
        float? geo = GeoData.HeightIfLoaded(x, y, zHint) - WorldCoords.OriginZ;
        var terrain = world?.HeightAt(x, y) - WorldCoords.OriginZ;
        var at = WorldCoords.ToScene(x, y, zHint);
        var hint = geo ?? at.Y;
        var (top, bottom) = (MathF.Max(hint, terrain ?? hint) + Margin, MathF.Min(hint, terrain ?? hint) - Margin);
        colliders.RaycastAll(at with { Y = top }, -Vector3.UnitY, top - bottom, 1u << StaticLod.GroundLayer, Hits);

        Span<Surface> scenery = stackalloc Surface[Math.Min(Hits.Count, MostHits)];
        for (var i = 0; i < scenery.Length; i++) scenery[i] = new Surface(Hits[i].Point.Y, Hits[i].Normal.Y);
        Hits.Clear();
        return Choose(hint, geo, terrain, scenery);
    }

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
