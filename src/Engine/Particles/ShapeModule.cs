using System.Numerics;

namespace Zq.Engine.Particles;

/// <summary>Circle and cone lie in the shape's XY plane; cone and box send along its Z.</summary>
public enum ShapeKind { Sphere, Circle, Box, Cone }

/// <summary>Where particles are born and which way their start speed takes them. Switched off: at the origin, along Z.</summary>
public struct ShapeModule()
{
    public bool Enabled;
    public ShapeKind Kind;
    public float Radius = 1;

    /// <summary>0 is the rim alone, 1 all that lies within.</summary>
    public float Thickness = 1;

    /// <summary>Degrees of the circle.</summary>
    public float Arc = 360;

    /// <summary>Degrees between the cone's axis and its side.</summary>
    public float Angle = 25;

    /// <summary>Of the box, from side to side.</summary>
    public Vector3 Size = Vector3.One;

    public Vector3 Position;

    /// <summary>Degrees: about Z first, then X, then Y.</summary>
    public Vector3 Rotation;

    internal readonly (Vector3 Place, Vector3 Way) Draw(ref Dice dice)
    {
        if (!Enabled) return (Vector3.Zero, Vector3.UnitZ);
        var (place, way) = Kind switch
        {
            ShapeKind.Sphere => InSphere(ref dice),
            ShapeKind.Box => ((dice.Three() - new Vector3(0.5f)) * Size, Vector3.UnitZ),
            _ => OnDisc(ref dice),
        };
        if (Rotation == Vector3.Zero) return (place + Position, way);
        var turn = Rotations.Euler(Vector3.DegreesToRadians(Rotation));
        return (Vector3.Transform(place, turn) + Position, Vector3.Transform(way, turn));
    }

    private readonly (Vector3, Vector3) InSphere(ref Dice dice)
    {
        var z = dice.Next() * 2 - 1;
        var (sin, cos) = MathF.SinCos(dice.Next() * MathF.Tau);
        var ring = MathF.Sqrt(1 - z * z);
        var way = new Vector3(cos * ring, sin * ring, z);
        var inner = 1 - Thickness;
        return (way * Radius * MathF.Cbrt(float.Lerp(inner * inner * inner, 1, dice.Next())), way);
    }

    private readonly (Vector3, Vector3) OnDisc(ref Dice dice)
    {
        var (sin, cos) = MathF.SinCos(dice.Next() * float.DegreesToRadians(Arc));
        var outward = new Vector3(cos, sin, 0);
        var inner = 1 - Thickness;
        var reach = MathF.Sqrt(float.Lerp(inner * inner, 1, dice.Next()));
        if (Kind == ShapeKind.Circle) return (outward * Radius * reach, outward);
        var (lean, rise) = MathF.SinCos(float.DegreesToRadians(Angle) * reach);
        return (outward * Radius * reach, outward * lean + Vector3.UnitZ * rise);
    }
}
