using System.Numerics;

namespace Zq.World.Coords;

/// <summary>
/// The one mapping between the server's integer positions and the scene: scene x = server y, up = server z,
/// forward = server x, one unit each, relative to the point at which the player entered the world.
/// </summary>
public static class WorldCoords
{
    public static int OriginX { get; private set; }
    public static int OriginY { get; private set; }
    public static int OriginZ { get; private set; }

    /// <summary>Once for each world entry, before anything is placed; teleports leave it alone.</summary>
    public static void SetOrigin(int x, int y, int z) => (OriginX, OriginY, OriginZ) = (x, y, z);

    public static Vector3 ToScene(float x, float y, float z) => new(y - OriginY, z - OriginZ, x - OriginX);

    // Far from the origin the integers keep units that a float would lose.
    public static Vector3 ToScene(int x, int y, int z) => new(y - OriginY, z - OriginZ, x - OriginX);

    /// <summary>To the nearest whole position, halves to the even one.</summary>
    public static (int X, int Y, int Z) FromScene(Vector3 p) =>
        (OriginX + (int)MathF.Round(p.Z), OriginY + (int)MathF.Round(p.X), OriginZ + (int)MathF.Round(p.Y));

    /// <summary>Degrees about the up axis from a heading of 65536 to the turn.</summary>
    public static float HeadingToYaw(int heading) => (heading & 0xFFFF) * 360f / 65536f;

    public static int YawToHeading(float yaw)
    {
        var turn = Math.Clamp(yaw - MathF.Floor(yaw / 360) * 360, 0, 360);
        return (int)MathF.Round(turn * 65536 / 360) & 0xFFFF;
    }
}
