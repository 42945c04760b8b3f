using System.Numerics;

namespace Zq.Engine.Graphics;

/// <summary>A run of the index list that is drawn with one material.</summary>
public readonly record struct MeshSection(int Start, int Count);

/// <summary>Up to four joints that move a vertex; the weights sum to one.</summary>
public readonly record struct VertexJoints(ushort A, ushort B, ushort C, ushort D, Vector4 Weights);

/// <summary>
/// Triangles with normals, one set of texture coordinates and, for skinned parts, joints. The front of
/// (a, b, c) is where (b−a)×(c−a) points; v = 0 is the bottom row of the texture. The arrays stay readable;
/// the copy for the graphics card is made at the first draw, so a mesh can be built on any thread.
/// </summary>
public sealed class Mesh : IDisposable
{
    private Vector3[] _positions = [], _normals = [];
    private Vector2[] _uv = [];
    private int[] _triangles = [];
    private MeshSection[] _sections = [];

    public Mesh(string name = "") => Name = name;

    /// <summary>Takes the arrays over without copying them; missing normals are computed.</summary>
    public Mesh(string name, Vector3[] positions, Vector3[]? normals, Vector2[]? uv, int[] triangles) : this(name)
    {
        CheckCounts(positions, normals, uv);
        _positions = positions;
        _uv = uv ?? new Vector2[positions.Length];
        SetTriangles(triangles);
        if (normals != null) _normals = normals;
        else ComputeNormals();
        ComputeBounds();
    }

    public string Name { get; set; }

    /// <summary>False once it was disposed; renderers that still refer to it draw nothing.</summary>
    public bool Exists { get; private set; } = true;

    public int VertexCount => _positions.Length;
    public ReadOnlySpan<Vector3> Positions => _positions;
    public ReadOnlySpan<Vector3> Normals => _normals;
    public ReadOnlySpan<Vector2> Uv => _uv;
    public ReadOnlySpan<int> Triangles => _triangles;
    public ReadOnlySpan<MeshSection> Sections => _sections;

    /// <summary>The joints of each vertex; empty for a rigid mesh.</summary>
    public VertexJoints[] Joints { get; private set; } = [];

    /// <summary>For each joint: from the mesh's space into the joint's, in the pose in which the mesh was bound.</summary>
    public Matrix4x4[] BindMatrices { get; private set; } = [];

    public bool Skinned => Joints.Length > 0;

    /// <summary>Computed by the constructor and by <see cref="ComputeBounds"/>, or given.</summary>
    public Bounds Bounds { get; set; }

    /// <summary>Grows with every change of vertices or triangles: copies on the graphics card and collision trees follow it.</summary>
    internal int Version { get; private set; }

    /// <summary>Made at the first draw.</summary>
    internal GpuMesh? OnGpu;

    /// <summary>New places for the vertices. With another number of them the mesh is empty until it gets triangles (and joints) again.</summary>
    public void SetVertices(Vector3[] positions, Vector3[]? normals = null, Vector2[]? uv = null)
    {
        CheckCounts(positions, normals, uv);
        var same = positions.Length == _positions.Length;
        if (!same) (_triangles, _sections, Joints, BindMatrices) = ([], [], [], []);
        _positions = positions;
        _normals = normals ?? (same ? _normals : new Vector3[positions.Length]);
        _uv = uv ?? (same ? _uv : new Vector2[positions.Length]);
        Version++;
    }

    private void CheckCounts(Vector3[] positions, Vector3[]? normals, Vector2[]? uv)
    {
        if (normals != null && normals.Length != positions.Length || uv != null && uv.Length != positions.Length)
            throw new ArgumentException($"mesh {Name}: {positions.Length} positions, {normals?.Length} normals, {uv?.Length} texture coordinates");
    }

    /// <summary>One section with all triangles.</summary>
    public void SetTriangles(int[] triangles) => SetTriangles(triangles, new MeshSection(0, triangles.Length));

    public void SetTriangles(int[] triangles, params MeshSection[] sections)
    {
        foreach (var index in triangles)
            if ((uint)index >= (uint)_positions.Length) throw new ArgumentException($"mesh {Name}: vertex {index} of {_positions.Length}");
        _triangles = triangles;
        _sections = sections;
        Version++;
    }

    /// <summary>Weights are brought to a sum of one: files store them as they like.</summary>
    public void SetSkin(VertexJoints[] joints, Matrix4x4[] bindMatrices)
    {
        if (joints.Length != _positions.Length) throw new ArgumentException($"mesh {Name}: {_positions.Length} positions, {joints.Length} joints");
        for (var i = 0; i < joints.Length; i++)
        {
            var w = joints[i].Weights;
            var sum = w.X + w.Y + w.Z + w.W;
            joints[i] = joints[i] with { Weights = sum > 0 ? w / sum : Vector4.UnitX };
        }
        Joints = joints;
        BindMatrices = bindMatrices;
        Version++;
    }

    public void ComputeBounds() => Bounds = Bounds.Of(_positions);

    /// <summary>Smooth normals, weighted by the size of the triangles round each vertex.</summary>
    public void ComputeNormals()
    {
        _normals = new Vector3[_positions.Length];
        for (var i = 0; i + 2 < _triangles.Length; i += 3)
        {
            var (a, b, c) = (_triangles[i], _triangles[i + 1], _triangles[i + 2]);
            var n = Vector3.Cross(_positions[b] - _positions[a], _positions[c] - _positions[a]);
            _normals[a] += n;
            _normals[b] += n;
            _normals[c] += n;
        }
        for (var i = 0; i < _normals.Length; i++)
        {
            var length = _normals[i].Length();
            _normals[i] = length > 1e-12f ? _normals[i] / length : Vector3.UnitY;
        }
        Version++;
    }

    public void Dispose()
    {
        Exists = false;
        OnGpu?.Dispose();
        OnGpu = null;
    }
}
