using System.Numerics;
using Zq.Data.Common;
using Zq.Engine.Graphics;

namespace Zq.World.Render;

/// <summary>
/// One primitive of a model file in scene space: x mirrored, triangles turned to match, v upwards, and only the
/// vertices that a triangle uses, in the order of their first use. Scenery, weapons and characters all come this way.
/// </summary>
/// <param name="Source">For each vertex its number in the file; the way to its joints and weights.</param>
/// <param name="Material">Index into the file's materials, -1 for none.</param>
public sealed record GlbGeometry(string Name, Vector3[] V, Vector3[] N, Vector2[] U, int[] T, int[] Source, int Material)
{
    /// <summary>All primitives of all meshes, each named after its mesh and its number in it.</summary>
    public static List<GlbGeometry> ReadAll(GlbFile file)
    {
        var all = new List<GlbGeometry>();
        foreach (var mesh in file.List("meshes"))
        {
            var primitives = MiniJson.A(mesh, "primitives") ?? throw new InvalidDataException("mesh without primitives");
            for (var n = 0; n < primitives.Count; n++) all.Add(Read(file, primitives[n], $"{MiniJson.S(mesh, "name")}#{n}"));
        }
        return all;
    }

    public static GlbGeometry Read(GlbFile file, object? primitive, string name)
    {
        var attributes = MiniJson.O(primitive, "attributes");
        var positions = file.Floats(Accessor(attributes, "POSITION"), out _);
        var normals = file.Floats(Accessor(attributes, "NORMAL"), out _);
        var uv = file.Floats(Accessor(attributes, "TEXCOORD_0"), out _);
        var indices = file.ReadInts(Accessor(primitive, "indices"), out _);

        var numbers = new int[positions.Length / 3];   // 0 = not met yet, else the new number + 1
        var source = new int[Math.Min(numbers.Length, indices.Length)];
        var used = 0;
        for (var i = 0; i < indices.Length; i++)
        {
            ref var number = ref numbers[indices[i]];
            if (number == 0)
            {
                source[used++] = indices[i];
                number = used;
            }
            indices[i] = number - 1;
        }
        Array.Resize(ref source, used);

        var (v, n, u) = (new Vector3[used], new Vector3[used], new Vector2[used]);
        for (var i = 0; i < used; i++)
        {
            var k = source[i];
            v[i] = new Vector3(-positions[3 * k], positions[3 * k + 1], positions[3 * k + 2]);
            n[i] = new Vector3(-normals[3 * k], normals[3 * k + 1], normals[3 * k + 2]);
            u[i] = new Vector2(uv[2 * k], 1 - uv[2 * k + 1]);
        }
        for (var i = 0; i + 2 < indices.Length; i += 3) (indices[i + 1], indices[i + 2]) = (indices[i + 2], indices[i + 1]);
        return new GlbGeometry(name, v, n, u, indices, source, MiniJson.I(primitive, "material", -1));

        int Accessor(object? owner, string key) =>
            MiniJson.I(owner, key, -1) is >= 0 and var number ? number : throw new InvalidDataException($"{name} 缺 {key}");
    }

    public Mesh ToMesh() => new(Name, V, N, U, T);
}
