using System.Numerics;
using Zq.Engine.Scenes;

namespace Zq.Engine.Collision;

/// <summary>
/// Everything in a scene that rays can hit. Nothing here moves by itself: there are no bodies. Solids that
/// stand still lie in a grid over the ground plane; those of <see cref="Collider"/> components follow their
/// objects and are few.
/// </summary>
public sealed class Colliders
{
    private const float CellSize = 512, Farthest = 1e6f;
    private const int MostCells = 4096;

    private readonly Dictionary<(int X, int Z), List<Solid>> _cells = [];
    private readonly LiveList<Collider> _moving = new();

    /// <summary>Solids that would fill the memory with their cells: every ray tries them.</summary>
    private readonly List<Solid> _vast = [];

    private int _stamp;

    /// <summary>Solids in the grid and on moving objects.</summary>
    public int Count { get; private set; }

    /// <summary>Adds a solid that stays where it is until it is removed.</summary>
    public Solid Add(Shape shape, in Matrix4x4 world, int layer, SceneObject? owner = null)
    {
        var solid = new Solid(shape, layer, owner) { Placed = true };
        solid.Place(world);
        Count++;
        var (low, high) = CellsOf(solid.Bounds);
        if ((high.X - low.X + 1L) * (high.Z - low.Z + 1) > MostCells)
        {
            _vast.Add(solid);
            return solid;
        }
        for (var x = low.X; x <= high.X; x++)
            for (var z = low.Z; z <= high.Z; z++)
            {
                if (!_cells.TryGetValue((x, z), out var cell)) _cells[(x, z)] = cell = [];
                cell.Add(solid);
            }
        return solid;
    }

    public void Remove(Solid solid)
    {
        if (!solid.Placed) return;
        solid.Placed = false;
        Count--;
        if (_vast.Remove(solid)) return;
        var (low, high) = CellsOf(solid.Bounds);
        for (var x = low.X; x <= high.X; x++)
            for (var z = low.Z; z <= high.Z; z++)
                if (_cells.TryGetValue((x, z), out var cell) && cell.Remove(solid) && cell.Count == 0) _cells.Remove((x, z));
    }

    internal void Add(Collider collider)
    {
        _moving.Add(collider);
        Count++;
    }

    internal void Remove(Collider collider)
    {
        _moving.Remove(collider);
        Count--;
    }

    /// <summary>The nearest hit of a ray on the layers whose bits are set.</summary>
    public bool Raycast(Vector3 origin, Vector3 direction, float length, uint layers, out RayHit hit) => Cast(origin, direction, 0, length, layers, out hit);

    /// <summary>The nearest hit of a moving ball. What it touches at the start is passed by.</summary>
    public bool SphereCast(Vector3 origin, float radius, Vector3 direction, float length, uint layers, out RayHit hit) =>
        Cast(origin, direction, radius, length, layers, out hit);

    /// <summary>Whether something stands between two points.</summary>
    public bool Linecast(Vector3 from, Vector3 to, uint layers)
    {
        var way = to - from;
        return Cast(from, way, 0, way.Length(), layers, out _, any: true);
    }

    /// <summary>Every surface along the ray, nearest first; the list is cleared before.</summary>
    public void RaycastAll(Vector3 origin, Vector3 direction, float length, uint layers, List<RayHit> into)
    {
        into.Clear();
        if (!Prepare(ref direction, ref length)) return;
        foreach (var collider in _moving.Items)
            if (collider.Follow(layers) is { } solid) solid.CastAll(origin, direction, length, into);
        foreach (var solid in _vast)
            if (Fresh(solid, layers)) solid.CastAll(origin, direction, length, into);
        foreach (var cell in new CellWalk(origin, direction * length, 0))
        {
            if (!_cells.TryGetValue(cell, out var solids)) continue;
            foreach (var solid in solids)
                if (Fresh(solid, layers)) solid.CastAll(origin, direction, length, into);
        }
        into.Sort(static (a, b) => a.Distance.CompareTo(b.Distance));
    }

    private bool Cast(Vector3 origin, Vector3 direction, float ball, float length, uint layers, out RayHit hit, bool any = false)
    {
        hit = default;
        if (!Prepare(ref direction, ref length)) return false;
        Solid? found = null;
        Vector3 normal = default;
        foreach (var collider in _moving.Items)
            if (collider.Follow(layers) is { } solid && solid.Cast(origin, direction, ball, ref length, ref normal)) found = solid;
        foreach (var solid in _vast)
            if (Fresh(solid, layers) && solid.Cast(origin, direction, ball, ref length, ref normal)) found = solid;
        if (any && found != null) return true;
        foreach (var cell in new CellWalk(origin, direction * length, ball))
        {
            if (!_cells.TryGetValue(cell, out var solids)) continue;
            foreach (var solid in solids)
            {
                if (!Fresh(solid, layers) || !solid.Cast(origin, direction, ball, ref length, ref normal)) continue;
                if (any) return true;
                found = solid;
            }
        }
        if (found == null) return false;
        hit = new RayHit(length, origin + direction * length, normal, found);
        return true;
    }

    private bool Prepare(ref Vector3 direction, ref float length)
    {
        var size = direction.Length();
        if (!(size > 0) || !(length > 0) || !float.IsFinite(size)) return false;
        direction /= size;
        length = MathF.Min(length, Farthest);   // an endless ray would walk through endless cells
        _stamp++;
        return true;
    }

    /// <summary>True once a query: a large solid lies in several cells.</summary>
    private bool Fresh(Solid solid, uint layers)
    {
        if (solid.Stamp == _stamp || (layers >> solid.Layer & 1) == 0) return false;
        solid.Stamp = _stamp;
        return true;
    }

    private static int Cell(float at) => (int)MathF.Floor(Math.Clamp(at / CellSize, -1e6f, 1e6f));

    private static ((int X, int Z) Low, (int X, int Z) High) CellsOf(Bounds box) =>
        ((Cell(box.Min.X), Cell(box.Min.Z)), (Cell(box.Max.X), Cell(box.Max.Z)));

    /// <summary>The cells under a line with some breadth: strip by strip along x, in each strip the stretch of z that it covers.</summary>
    private ref struct CellWalk
    {
        private readonly Vector3 _from, _way;
        private readonly float _reach;
        private readonly int _lastX;
        private int _x, _z, _lastZ;

        public CellWalk(Vector3 from, Vector3 way, float reach)
        {
            (_from, _way, _reach) = (from, way, reach);
            _x = Cell(MathF.Min(from.X, from.X + way.X) - reach) - 1;
            _lastX = Cell(MathF.Max(from.X, from.X + way.X) + reach);
            (_z, _lastZ) = (0, -1);
        }

        public readonly CellWalk GetEnumerator() => this;
        public readonly (int, int) Current => (_x, _z);

        public bool MoveNext()
        {
            if (++_z <= _lastZ) return true;
            if (++_x > _lastX) return false;
            var (a, b) = (0f, 1f);
            if (MathF.Abs(_way.X) > 1e-3f)
            {
                var (p, q) = ((_x * CellSize - _reach - _from.X) / _way.X, ((_x + 1) * CellSize + _reach - _from.X) / _way.X);
                (a, b) = (Math.Clamp(MathF.Min(p, q), 0, 1), Math.Clamp(MathF.Max(p, q), 0, 1));
            }
            var (z0, z1) = (_from.Z + _way.Z * a, _from.Z + _way.Z * b);
            _z = Cell(MathF.Min(z0, z1) - _reach - 1);   // a unit to spare for rounding at far coordinates
            _lastZ = Cell(MathF.Max(z0, z1) + _reach + 1);
            return true;
        }
    }
}
