/*
 * Sorts a mesh's triangles into nested boxes, so that a ray skips those far from its path. Of
 * finds or builds the tree; the constructor copies the corners, and Build cuts the triangle array
 * into ranges with Split until they are small. Walk goes down from node 0, drops boxes that Enter
 * finds out of reach, and hands the triangles of the leaves to an ITriangleWalker for the exact
 * test. Both share longest by reference, so a hit shortens the rest of the search.
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using Zq.Engine.Graphics;

namespace Zq.Engine.Collision;

/// <summary>
/// Corner order matters: Sweep takes the side that Cross(B - A, C - A) points to as the front.
/// </summary>
internal struct Triangle
{
    public Vector3 A, B, C;
}

/// <summary>
/// The triangles of a mesh as a tree of boxes, in the mesh's own space. One tree serves every place where the
/// mesh stands, however it is scaled. Immutable once built; it can be built on any thread.
/// </summary>
public sealed class TriangleTree
{
    private const int LeafSize = 4;
    private const int Bins = 12;
    /// <summary>
    /// Keys are held weakly and a tree keeps no reference to its mesh, so the tree goes when the
    /// mesh is collected.
    /// </summary>
    private static readonly ConditionalWeakTable<Mesh, TriangleTree> Trees = [];

    private readonly Node[] _nodes;
    private readonly Triangle[] _triangles;
    private readonly int _version;

    /// <summary>Count 0: the children are at First and First + 1. Else a leaf with that many triangles.</summary>
    private struct Node
    {
        public Vector3 Min, Max;
        public int First, Count;
    }

    private TriangleTree(Mesh mesh)
    {
        _version = mesh.Version;
        var index = mesh.Triangles;
        var points = mesh.Positions;
        _triangles = new Triangle[index.Length / 3];
        for (var i = 0; i < _triangles.Length; i++)
            _triangles[i] = new Triangle { A = points[index[i * 3]], B = points[index[i * 3 + 1]], C = points[index[i * 3 + 2]] };
        // Both halves of a split hold at least one triangle, so n triangles give at most n leaves
        // and 2n - 1 nodes.
        _nodes = new Node[Math.Max(1, _triangles.Length * 2)];
        if (_triangles.Length > 0) Build();
    }

    /// <summary>
    /// In the tree's order, not the mesh's: Split moves triangles about.
    /// </summary>
    internal ReadOnlySpan<Triangle> Triangles => _triangles;

    /// <summary>The mesh's tree, built when it is asked for the first time or when the mesh has changed.</summary>
    public static TriangleTree Of(Mesh mesh)
    {
        // Two threads may both miss here and build; the last tree stored stays, and either one
        // serves its caller.
        if (Trees.TryGetValue(mesh, out var tree) && tree._version == mesh.Version) return tree;
        tree = new TriangleTree(mesh);
        Trees.AddOrUpdate(mesh, tree);
        return tree;
    }

    private void Build()
    {
        var used = 1;
        var todo = new Stack<(int Node, int Start, int Count)>();
        todo.Push((0, 0, _triangles.Length));
        while (todo.TryPop(out var job))
        {
            ref var node = ref _nodes[job.Node];
            var part = _triangles.AsSpan(job.Start, job.Count);
            (node.Min, node.Max) = BoxOf(part);
            var split = job.Count <= LeafSize ? 0 : Split(part);
            if (split == 0)
            {
                (node.First, node.Count) = (job.Start, job.Count);
                continue;
            }
            // Children are neighbours, so one index finds both. Ten triangles split at 4 become
            // the jobs (1, 0, 4) and (2, 4, 6).
            node.First = used;
            todo.Push((used, job.Start, split));
            todo.Push((used + 1, job.Start + split, job.Count - split));
            used += 2;
        }
    }

    /// <summary>Parts the triangles where the two boxes cost least to test; 0 when nothing can be parted.</summary>
    private static int Split(Span<Triangle> part)
    {
        var (low, high) = (new Vector3(float.MaxValue), new Vector3(float.MinValue));
        foreach (ref var t in part)
        {
            // Three times the centre; dividing would not change the order, and BinOf uses the same
            // sum.
            var middle = t.A + t.B + t.C;
            low = Vector3.Min(low, middle);
            high = Vector3.Max(high, middle);
        }
        var size = high - low;
        var axis = size.X >= size.Y && size.X >= size.Z ? 0 : size.Y >= size.Z ? 1 : 2;
        // All centres coincide, so no plane parts them. Large heaps are halved by count instead:
        // 100 become two leaves of 50.
        if (size[axis] <= 0) return part.Length > 64 ? part.Length / 2 : 0;

        Span<int> counts = stackalloc int[Bins];
        Span<Vector3> min = stackalloc Vector3[Bins], max = stackalloc Vector3[Bins];
        counts.Clear();
        min.Fill(new Vector3(float.MaxValue));
        max.Fill(new Vector3(float.MinValue));
        // The factor just below 1 keeps the highest centre in the last bin: 12 × 0.99999 =
        // 11.99988, which truncates to 11.
        var scale = Bins / size[axis] * 0.99999f;
        foreach (ref var t in part)
        {
            var bin = BinOf(t, axis, low[axis], scale);
            counts[bin]++;
            min[bin] = Vector3.Min(min[bin], Vector3.Min(t.A, Vector3.Min(t.B, t.C)));
            max[bin] = Vector3.Max(max[bin], Vector3.Max(t.A, Vector3.Max(t.B, t.C)));
        }

        var (best, bestCost) = (0, float.MaxValue);
        for (var cut = 1; cut < Bins; cut++)
        {
            var cost = Cost(counts[..cut], min[..cut], max[..cut]) + Cost(counts[cut..], min[cut..], max[cut..]);
            if (cost < bestCost) (best, bestCost) = (cut, cost);
        }

        var split = 0;
        for (var i = 0; i < part.Length; i++)
            if (BinOf(part[i], axis, low[axis], scale) < best)
            {
                (part[i], part[split]) = (part[split], part[i]);
                split++;
            }
        // A part that takes everything would leave its sibling empty, and BoxOf needs a first
        // triangle.
        return split == part.Length ? 0 : split;
    }

    private static int BinOf(in Triangle t, int axis, float low, float scale) =>
        Math.Clamp((int)((t.A[axis] + t.B[axis] + t.C[axis] - low) * scale), 0, Bins - 1);

    /// <summary>
    /// Triangle count times half the box's surface, as a larger box is met by more rays: 3
    /// triangles in a 2×1×1 box cost 3 × 5 = 15. An empty side gets a huge cost that can still be
    /// added to another without overflow.
    /// </summary>
    private static float Cost(Span<int> counts, Span<Vector3> min, Span<Vector3> max)
    {
        var n = 0;
        var (a, b) = (new Vector3(float.MaxValue), new Vector3(float.MinValue));
        for (var i = 0; i < counts.Length; i++)
        {
            if (counts[i] == 0) continue;
            n += counts[i];
            a = Vector3.Min(a, min[i]);
            b = Vector3.Max(b, max[i]);
        }
        if (n == 0) return float.MaxValue / 4;
        var s = b - a;
        return n * (s.X * s.Y + s.Y * s.Z + s.Z * s.X);
    }

    private static (Vector3 Min, Vector3 Max) BoxOf(ReadOnlySpan<Triangle> part)
    {
        var (min, max) = (part[0].A, part[0].A);
        foreach (ref readonly var t in part)
        {
            min = Vector3.Min(min, Vector3.Min(t.A, Vector3.Min(t.B, t.C)));
            max = Vector3.Max(max, Vector3.Max(t.A, Vector3.Max(t.B, t.C)));
        }
        return (min, max);
    }

    /// <summary>
    /// Walks over the triangles whose boxes, widened by <paramref name="margin"/>, the ray meets before
    /// <paramref name="longest"/>, nearer boxes first. The walker may shorten the ray as it finds hits.
    /// </summary>
    internal void Walk<T>(Vector3 origin, Vector3 direction, Vector3 margin, ref float longest, ref T walker) where T : struct, ITriangleWalker
    {
        if (_triangles.Length == 0) return;
        var inverse = Inverse(direction);
        Span<int> todo = stackalloc int[64];
        var top = 0;
        if (Enter(_nodes[0], origin, inverse, margin, longest) < float.MaxValue) todo[top++] = 0;
        while (top > 0)
        {
            ref var node = ref _nodes[todo[--top]];
            if (node.Count > 0)
            {
                for (var i = node.First; i < node.First + node.Count; i++) walker.Visit(_triangles[i], ref longest);
                continue;
            }
            var (near, far) = (node.First, node.First + 1);
            // Boxes are tested when pushed and not again when popped, so a walker must itself
            // compare its hits with longest. The far child is pushed first, so that the near one
            // is popped first.
            var (a, b) = (Enter(_nodes[near], origin, inverse, margin, longest), Enter(_nodes[far], origin, inverse, margin, longest));
            if (b < a) (near, far, a, b) = (far, near, b, a);
            if (b < float.MaxValue && top < todo.Length) todo[top++] = far;
            if (a < float.MaxValue && top < todo.Length) todo[top++] = near;
        }
    }

    /// <summary>
    /// Distance at which the ray enters the widened box, in multiples of the direction's length; 0
    /// from inside, float.MaxValue for a miss. For X from 2 to 4, origin 0 and direction 0.5, the
    /// ray is between those planes from 4 to 8.
    /// </summary>
    private static float Enter(in Node node, Vector3 origin, Vector3 inverse, Vector3 margin, float longest)
    {
        var a = (node.Min - margin - origin) * inverse;
        var b = (node.Max + margin - origin) * inverse;
        var (near, far) = (Vector3.Min(a, b), Vector3.Max(a, b));
        var enter = MathF.Max(MathF.Max(near.X, near.Y), MathF.Max(near.Z, 0));
        var leave = MathF.Min(MathF.Min(far.X, far.Y), MathF.Min(far.Z, longest));
        return enter <= leave ? enter : float.MaxValue;
    }

    /// <summary>One over the direction, with a huge number where it runs along a plane: never 0·∞.</summary>
    private static Vector3 Inverse(Vector3 d) => new(Inverse(d.X), Inverse(d.Y), Inverse(d.Z));

    /// <summary>
    /// Between two planes the huge number gives a far negative and a far positive distance, so that
    /// axis sets no limit; outside them both lie on one side and the box is missed.
    /// </summary>
    private static float Inverse(float d) => MathF.Abs(d) < 1e-18f ? 1e18f : 1 / d;
}

/// <summary>
/// Visit gets candidates from leaves, not proven hits. Implementations are structs passed by
/// reference, so what they record reaches the caller.
/// </summary>
internal interface ITriangleWalker
{
    void Visit(in Triangle triangle, ref float longest);
}
