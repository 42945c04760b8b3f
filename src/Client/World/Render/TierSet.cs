namespace Zq.World.Render;

/// <summary>
/// How far and how much is drawn at one display quality. Distances in scene units; Band is the width of a fade as a
/// part of the distance at which it happens.
/// </summary>
public sealed record TierSet(
    string Name, float FogStart, float FogEnd, float SmallR, float CharFine, float CharOrig, float CharSil, float CharName, int Max3D,
    float GroundNear, float Band = 0.2f, float BigR = 350)
{
    /// <summary>Where scenery of a small bounding radius ends: sooner for smaller things, but never close by.</summary>
    public float Static3DEnd(float r) => MathF.Max(850, MathF.Min(MathF.Sqrt(MathF.Max(r, 0)) * 18 + 650, FogStart * 0.62f));

    public bool IsBig(float r) => r >= BigR;
}
