using System.Numerics;

namespace Zq.Engine.Graphics;

/// <summary>Everything that is drawn with one section, one material and one turning sense of its triangles.</summary>
internal sealed class SceneryGroup(SceneryKey key)
{
    private const int First = 8;

    public readonly SceneryKey Key = key;
    public int Count;

    // One place in every array for each thing; the sphere's parts apart, so that eight are tested at once.
    public float[] X = new float[First], Y = new float[First], Z = new float[First];

    /// <summary>Of the sphere round it; negative while it is switched off.</summary>
    public float[] Radius = new float[First];

    /// <summary>The matrix, a column a vector: x' = (M11, M21, M31, M41)·(x, y, z, 1).</summary>
    public Vector4[] Rows = new Vector4[First * 3];

    public float[] StreamStart = new float[First];

    /// <summary>The latest of them: a second later none of the group is arriving any more.</summary>
    public float LastStart = Scenery.LongAgo;

    private int[] _slots = new int[First];

    public int Add(int slot, in Matrix4x4 world, float streamStart, bool visible)
    {
        if (Count == X.Length) Grow();
        var i = Count++;
        _slots[i] = slot;
        SetStreamStart(i, streamStart);
        Radius[i] = visible ? 1 : -1;
        Put(i, world);
        return i;
    }

    public void Put(int i, in Matrix4x4 m)
    {
        var bounds = Key.Mesh.Bounds;
        var center = Vector3.Transform(bounds.Center, m);
        (X[i], Y[i], Z[i]) = (center.X, center.Y, center.Z);
        var scale = MathF.Sqrt(MathF.Max(Square(m.M11, m.M12, m.M13), MathF.Max(Square(m.M21, m.M22, m.M23), Square(m.M31, m.M32, m.M33))));
        Radius[i] = MathF.CopySign(MathF.Max(bounds.Extents.Length() * scale, 1e-6f), Radius[i]);
        Rows[i * 3] = new Vector4(m.M11, m.M21, m.M31, m.M41);
        Rows[i * 3 + 1] = new Vector4(m.M12, m.M22, m.M32, m.M42);
        Rows[i * 3 + 2] = new Vector4(m.M13, m.M23, m.M33, m.M43);
    }

    private void SetStreamStart(int i, float start)
    {
        StreamStart[i] = start;
        LastStart = MathF.Max(LastStart, start);
    }

    public void SetVisible(int i, bool visible) => Radius[i] = visible ? MathF.Abs(Radius[i]) : -MathF.Abs(Radius[i]);

    public bool IsVisible(int i) => Radius[i] > 0;

    /// <summary>The last one fills the hole; its slot is returned.</summary>
    public int Remove(int i)
    {
        var last = --Count;
        (X[i], Y[i], Z[i], Radius[i]) = (X[last], Y[last], Z[last], Radius[last]);
        Array.Copy(Rows, last * 3, Rows, i * 3, 3);
        StreamStart[i] = StreamStart[last];
        return _slots[i] = _slots[last];
    }

    private static float Square(float x, float y, float z) => x * x + y * y + z * z;

    private void Grow()
    {
        var size = X.Length * 2;
        Array.Resize(ref X, size);
        Array.Resize(ref Y, size);
        Array.Resize(ref Z, size);
        Array.Resize(ref Radius, size);
        Array.Resize(ref Rows, size * 3);
        Array.Resize(ref StreamStart, size);
        Array.Resize(ref _slots, size);
    }
}
