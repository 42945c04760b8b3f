using System.Numerics;
using Zq.Engine.Scenes;

namespace Zq.Engine.Collision;

/// <summary>Where a ray met something. The normal points out of the surface.</summary>
public readonly record struct RayHit(float Distance, Vector3 Point, Vector3 Normal, Solid Solid)
{
    /// <summary>The scene object that the solid belongs to, if any.</summary>
    public SceneObject? Object => Solid.Owner;
}

/// <summary>A shape at a place in the world; see <see cref="Colliders.Add"/>.</summary>
public sealed class Solid
{
    private Matrix4x4 _world;
    private Matrix4x4 _meshToWorld, _worldToMesh;   // without the place, which is taken off before any product
    private Vector3 _place;

    internal Solid(Shape shape, int layer, SceneObject? owner) => (Shape, Layer, Owner) = (shape, layer, owner);

    public Shape Shape { get; }
    public int Layer { get; internal set; }
    public SceneObject? Owner { get; }
    public Bounds Bounds { get; private set; }

    internal int Stamp;       // the last query that looked at it
    internal bool Placed;

    internal void Place(in Matrix4x4 world)
    {
        if (world == _world) return;
        _world = world;
        Bounds = Shape.Bounds.Transform(world);
        _place = world.Translation;
        _meshToWorld = world with { Translation = default };
        if (!Matrix4x4.Invert(_meshToWorld, out _worldToMesh)) _worldToMesh = default;   // squeezed flat: nothing hits it
    }

    /// <summary>Nearest hit before <paramref name="longest"/>, which is shortened to it. The direction has length one.</summary>
    internal bool Cast(Vector3 origin, Vector3 direction, float ball, ref float longest, ref Vector3 normal)
    {
        if (!NearBounds(origin, direction, ball, longest)) return false;
        if (!Shape.Mesh.Exists || _worldToMesh.M44 == 0) return false;
        var tree = TriangleTree.Of(Shape.Mesh);
        var (from, way) = (Vector3.Transform(origin - _place, _worldToMesh), Vector3.Transform(direction, _worldToMesh));
        if (ball <= 0)
        {
            var walker = new NearestWalker { Origin = from, Direction = way };
            tree.Walk(from, way, default, ref longest, ref walker);
            if (!walker.Hit) return false;
            normal = WorldNormal(walker.Triangle);
            return true;
        }
        // In the mesh's space the ball is an egg; its half sizes widen the boxes, the triangles are tried in the world.
        var egg = new Vector3(
            new Vector3(_worldToMesh.M11, _worldToMesh.M21, _worldToMesh.M31).Length(),
            new Vector3(_worldToMesh.M12, _worldToMesh.M22, _worldToMesh.M32).Length(),
            new Vector3(_worldToMesh.M13, _worldToMesh.M23, _worldToMesh.M33).Length()) * ball;
        var sweep = new BallWalker
        {
            Origin = origin - _place, Direction = direction, Radius = ball, ToWorld = _meshToWorld, Mirrored = _meshToWorld.GetDeterminant() < 0,
        };
        tree.Walk(from, way, egg, ref longest, ref sweep);
        if (sweep.Hit) normal = sweep.Normal;
        return sweep.Hit;
    }

    /// <summary>Every front side that the ray passes.</summary>
    internal void CastAll(Vector3 origin, Vector3 direction, float longest, List<RayHit> into)
    {
        if (!NearBounds(origin, direction, 0, longest)) return;
        if (!Shape.Mesh.Exists || _worldToMesh.M44 == 0) return;
        var (from, way) = (Vector3.Transform(origin - _place, _worldToMesh), Vector3.Transform(direction, _worldToMesh));
        var walker = new AllWalker { Origin = from, Direction = way, WorldOrigin = origin, WorldDirection = direction, Solid = this, Into = into };
        TriangleTree.Of(Shape.Mesh).Walk(from, way, default, ref longest, ref walker);
    }

    private bool NearBounds(Vector3 origin, Vector3 direction, float ball, float longest)
    {
        var to = Bounds.Center - origin;
        var half = direction * (longest / 2);
        // The box round the ray first, with a unit to spare for rounding: most rays are short, and pass beside or over a house.
        if (Vector3.GreaterThanAny(Vector3.Abs(to - half), Bounds.Extents + Vector3.Abs(half) + new Vector3(ball + 1))) return false;
        var along = Math.Clamp(Vector3.Dot(to, direction), 0, longest);
        var reach = Bounds.Extents.Length() + ball;
        return (to - direction * along).LengthSquared() <= reach * reach;
    }

    private Vector3 WorldNormal(in Triangle t)
    {
        var (a, b, c) = (Vector3.Transform(t.A, _meshToWorld), Vector3.Transform(t.B, _meshToWorld), Vector3.Transform(t.C, _meshToWorld));
        var n = Vector3.Normalize(Vector3.Cross(b - a, c - a));
        return _meshToWorld.GetDeterminant() < 0 ? -n : n;
    }

    private struct NearestWalker : ITriangleWalker
    {
        public Vector3 Origin, Direction;
        public Triangle Triangle;
        public bool Hit;

        public void Visit(in Triangle triangle, ref float longest)
        {
            if (!Sweep.Ray(Origin, Direction, triangle, out var at) || at > longest) return;
            (longest, Triangle, Hit) = (at, triangle, true);
        }
    }

    private struct AllWalker : ITriangleWalker
    {
        public Vector3 Origin, Direction, WorldOrigin, WorldDirection;
        public Solid Solid;
        public List<RayHit> Into;

        public void Visit(in Triangle triangle, ref float longest)
        {
            if (Sweep.Ray(Origin, Direction, triangle, out var at) && at <= longest)
                Into.Add(new RayHit(at, WorldOrigin + WorldDirection * at, Solid.WorldNormal(triangle), Solid));
        }
    }

    private struct BallWalker : ITriangleWalker
    {
        public Vector3 Origin, Direction, Normal;
        public float Radius;
        public Matrix4x4 ToWorld;
        public bool Mirrored, Hit;

        public void Visit(in Triangle triangle, ref float longest)
        {
            var world = new Triangle
            {
                A = Vector3.Transform(triangle.A, ToWorld), B = Vector3.Transform(triangle.B, ToWorld), C = Vector3.Transform(triangle.C, ToWorld),
            };
            if (Mirrored) (world.B, world.C) = (world.C, world.B);
            if (!Sweep.Ball(Origin, Direction, Radius, world, out var at, out var normal) || at > longest) return;
            (longest, Normal, Hit) = (at, normal, true);
        }
    }
}
