/*
 * Packs a mesh's arrays into one interleaved vertex buffer and one index buffer, and describes
 * them to the shaders through a vertex array. Callers go through Of, which keeps the copy on the
 * mesh and rebuilds it when the mesh's version has moved on. The constructor fills the buffers
 * from rented memory; the fill for rigid or skinned vertices returns the stride that the
 * attributes then need.
 */
using System.Buffers;
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Zq.Engine.Basics;

namespace Zq.Engine.Graphics;

/// <summary>A mesh's copy on the graphics card, small and in the order in which the surface shaders read it.</summary>
internal sealed class GpuMesh : IDisposable
{
    /// <summary>
    /// Locations 0 to 4 are taken by the vertex itself, and a joint number has one byte, hence 256.
    /// </summary>
    public const int FirstInstanceLocation = 5, MostJoints = 256;

    private readonly GpuBuffer _vertices, _indices;
    private readonly int _version;

    [StructLayout(LayoutKind.Sequential)]
    private struct Vertex
    {
        public Vector3 Position;
        public uint Normal;     // a byte an axis, 0 to 255 for −1 to 1
        public Vector2 Uv;
    }

    [StructLayout(LayoutKind.Sequential)]
    private struct JointVertex
    {
        public Vertex Vertex;
        /// <summary>
        /// The order counts: the constructor reads weights at byte 24 and joints at byte 28.
        /// </summary>
        public uint Weights, Joints;
    }

    public GpuMesh(GraphicsDevice device, Mesh mesh)
    {
        _version = mesh.Version;
        // The highest index is one less than the count, so 65536 vertices still fit 16 bits and
        // 65537 do not.
        var small = mesh.VertexCount <= ushort.MaxValue + 1;
        _indices = new GpuBuffer(device);
        if (small) FillIndices<ushort>(mesh.Triangles);
        else FillIndices<int>(mesh.Triangles);
        _vertices = new GpuBuffer(device);
        Array = new VertexArray(device, _indices, small) { VertexCount = mesh.VertexCount };
        var stride = mesh.Skinned ? FillSkinned(mesh) : FillRigid(mesh);
        // Offsets follow the fields of Vertex: 12 bytes of position, 4 of normal, 8 of texture
        // coordinates, 24 in all. Change them together with the structs and the strides returned
        // below.
        Array.Point(0, _vertices, VertexFormat.Float3, 0, stride)
            .Point(1, _vertices, VertexFormat.Byte4N, 12, stride)
            .Point(2, _vertices, VertexFormat.Float2, 16, stride);
        if (mesh.Skinned)
            Array.Point(3, _vertices, VertexFormat.Byte4N, 24, stride).Point(4, _vertices, VertexFormat.Byte4I, 28, stride);
    }

    public VertexArray Array { get; }

    /// <summary>The most joints that move one vertex: 1, 2 or 4; 0 for a rigid mesh.</summary>
    public int JointsPerVertex { get; private set; }

    /// <summary>
    /// A stale copy is disposed here, so ask again for each use rather than keep the result across
    /// a change of the mesh.
    /// </summary>
    public static GpuMesh Of(GraphicsDevice device, Mesh mesh)
    {
        if (mesh.OnGpu is { } card && card._version == mesh.Version) return card;
        mesh.OnGpu?.Dispose();
        return mesh.OnGpu = new GpuMesh(device, mesh);
    }

    /// <summary>The other way round: drivers without a card are quicker with fronts that go counter-clockwise in a window.</summary>
    private void FillIndices<T>(ReadOnlySpan<int> triangles) where T : unmanaged, IBinaryInteger<T>
    {
        using var room = Borrow<T>(triangles.Length, out var corners);
        for (var i = 0; i < corners.Length; i++) corners[i] = T.CreateTruncating(triangles[i]);
        // Corners 0, 1, 2 become 0, 2, 1, which turns the winding round.
        for (var i = 0; i + 2 < corners.Length; i += 3) (corners[i + 1], corners[i + 2]) = (corners[i + 2], corners[i + 1]);
        _indices.Set<T>(corners);
    }

    private int FillRigid(Mesh mesh)
    {
        using var room = Borrow<Vertex>(mesh.VertexCount, out var vertices);
        for (var i = 0; i < vertices.Length; i++) vertices[i] = VertexOf(mesh, i);
        _vertices.Set<Vertex>(vertices);
        return 24;
    }

    private int FillSkinned(Mesh mesh)
    {
        if (mesh.BindMatrices.Length > MostJoints) Log.Warning($"mesh {mesh.Name} has {mesh.BindMatrices.Length} joints; {MostJoints} move");
        using var room = Borrow<JointVertex>(mesh.VertexCount, out var vertices);
        JointsPerVertex = 1;
        for (var i = 0; i < vertices.Length; i++)
        {
            var (joints, weights, used) = Pack(mesh.Joints[i]);
            vertices[i] = new JointVertex { Vertex = VertexOf(mesh, i), Joints = joints, Weights = weights };
            // Three joints count as four, and a single such vertex raises the whole mesh.
            JointsPerVertex = Math.Max(JointsPerVertex, used > 2 ? 4 : used);
        }
        _vertices.Set<JointVertex>(vertices);
        return 32;
    }

    /// <summary>
    /// The rented memory may be larger than asked for and hold old data, so the span is cut to the
    /// count and callers write each item. It is valid only until the returned owner is disposed,
    /// which must come after the upload.
    /// </summary>
    private static IDisposable Borrow<T>(int count, out Span<T> items) where T : unmanaged
    {
        var room = MemoryPool<byte>.Shared.Rent(count * Unsafe.SizeOf<T>());
        items = MemoryMarshal.Cast<byte, T>(room.Memory.Span)[..count];
        return room;
    }

    private static Vertex VertexOf(Mesh mesh, int i)
    {
        return new Vertex { Position = mesh.Positions[i], Normal = EffectVertex.PackNormal(mesh.Normals[i]), Uv = mesh.Uv[i] };
    }

    /// <summary>Strongest joint first; its weight takes what rounding leaves, so that the sum stays exactly one.</summary>
    private static (uint Joints, uint Weights, int Used) Pack(VertexJoints j)
    {
        Span<(float Weight, int Joint)> four = [(j.Weights.X, j.A), (j.Weights.Y, j.B), (j.Weights.Z, j.C), (j.Weights.W, j.D)];
        four.Sort(static (a, b) => b.Weight.CompareTo(a.Weight));
        var (joints, weights, left, used) = (0u, 0u, 255, 1);
        // Weakest first, so that the strongest gets the remainder. Weights 0.5 and 0.5: the second
        // rounds 127.5 to 128, the first takes 127, and the sum is 255 with two used. If all are
        // zero, one joint gets the full 255.
        for (var i = 3; i >= 0; i--)
        {
            // The upper limit keeps the remainder from going negative when the weights add up to
            // more than one.
            var weight = i == 0 ? left : Math.Clamp((int)MathF.Round(four[i].Weight * 255), 0, left);
            left -= weight;
            if (weight > 0) used = Math.Max(used, i + 1);
            weights |= (uint)weight << i * 8;
            joints |= (uint)Math.Clamp(four[i].Joint, 0, MostJoints - 1) << i * 8;
        }
        return (joints, weights, used);
    }

    public void Dispose()
    {
        Array.Dispose();
        _vertices.Dispose();
        _indices.Dispose();
    }
}
