using System.Numerics;
using Zq.Engine.Graphics;

namespace Zq.Engine.Particles;

/// <summary>A cut across a band that turns its face to the camera: u runs along the band, v from edge to edge.</summary>
internal readonly record struct Ribbon(Vector3 Middle, Vector3 HalfWidth, uint Color, float U)
{
    /// <summary>The quad from this cut to the next.</summary>
    public void Join(in Ribbon next, Span<EffectVertex> quad)
    {
        quad[0].Set(Middle + HalfWidth, 0, Color, new Vector2(U, 0));
        quad[1].Set(next.Middle + next.HalfWidth, 0, next.Color, new Vector2(next.U, 0));
        quad[2].Set(next.Middle - next.HalfWidth, 0, next.Color, new Vector2(next.U, 1));
        quad[3].Set(Middle - HalfWidth, 0, Color, new Vector2(U, 1));
    }

    /// <summary>To the right of a way, for whoever sees it run upwards at that place relative to his eye.</summary>
    public static Vector3 Side(Vector3 way, Vector3 place, View view) => Unit(Vector3.Cross(way, place), view.Right);

    public static Vector3 Unit(Vector3 v, Vector3 otherwise) => v.Length() is > 1e-6f and var length ? v / length : otherwise;
}
