using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Zq.Engine.Graphics;

/// <summary>Where one thing stands, as the shaders read it. Columns of a matrix straight to the screen.</summary>
[StructLayout(LayoutKind.Sequential)]
internal struct InstanceData
{
    public Vector4 X, Y, Z, W;

    /// <summary>The way towards the sun in the thing's own space; as w how much of it is there.</summary>
    public Vector4 Light;

    /// <summary>One over the square of its scale along each axis.</summary>
    public Vector4 Shape;

    /// <summary><paramref name="m"/> is relative to the eye.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public void Set(View view, Vector3 x, Vector3 y, Vector3 z, Vector3 place, float fade)
    {
        X = view.X * x.X + view.Y * x.Y + view.Z * x.Z;
        Y = view.X * y.X + view.Y * y.Y + view.Z * y.Z;
        Z = view.X * z.X + view.Y * z.Y + view.Z * z.Z;
        W = view.X * place.X + view.Y * place.Y + view.Z * place.Z + view.W;
        var shape = Vector3.One / new Vector3(x.LengthSquared(), y.LengthSquared(), z.LengthSquared());
        Shape = new Vector4(shape, 0);
        Light = new Vector4(new Vector3(Vector3.Dot(x, view.TowardsSun), Vector3.Dot(y, view.TowardsSun), Vector3.Dot(z, view.TowardsSun)) * shape, fade);
    }
}

/// <summary>One section of a mesh with one material, once or many times.</summary>
internal struct DrawItem
{
    public Mesh Mesh;
    public int Section;
    public Material Material;
    public PropertyBlock? Overrides;
    public int First, Count;            // in the list's instances
    public int FirstJoint, JointCount;  // in vectors, three a joint; none for a rigid thing
    public int FirstCorner, CornerCount;    // of quads made for this picture; none for a mesh
    public IQuadSource? Source;         // of quads that are not in the list
    public bool Mirrored, Fading, OneJoint;
    public sbyte SortingOrder;          // among transparent things of one queue it counts before the depth
    public byte Rank;                   // among quads of one depth
}

/// <summary>Everything that one camera is going to draw. Filled anew for each, without making garbage.</summary>
internal sealed class SceneDrawList
{
    public const int InstanceVectors = 6;

    private ulong[] _keys = new ulong[256];
    private int[] _order = new int[256];
    private DrawItem[] _items = new DrawItem[256];
    private InstanceData[] _instances = new InstanceData[1024];
    private Vector4[] _joints = new Vector4[1024];
    private EffectVertex[] _corners = new EffectVertex[1024];
    private int _instanceCount, _jointCount, _cornerCount;

    /// <summary>Stands for the mesh of things that are built anew each time.</summary>
    private static readonly Mesh Quads = new("quads");

    private static int _lists;

    /// <summary>Another number for every picture.</summary>
    public int Serial { get; private set; } = ++_lists;

    public int Count { get; private set; }
    public ReadOnlySpan<int> Order => new(_order, 0, Count);
    public ReadOnlySpan<InstanceData> Instances => new(_instances, 0, _instanceCount);
    public ReadOnlySpan<EffectVertex> Corners => new(_corners, 0, _cornerCount);
    public ReadOnlySpan<Vector4> Joints => new(_joints, 0, _jointCount);
    public ref DrawItem this[int i] => ref _items[i];

    public void Clear()
    {
        Array.Clear(_items, 0, Count);   // keeps nothing alive that is gone
        Count = _instanceCount = _jointCount = _cornerCount = 0;
        Serial = ++_lists;
    }

    /// <summary>Takes back the items that were added after the first so many.</summary>
    public void CutBack(int count)
    {
        Array.Clear(_items, count, Count - count);
        Count = count;
    }

    public int InstanceCount => _instanceCount;

    public ref InstanceData AddInstance()
    {
        if (_instanceCount == _instances.Length) Array.Resize(ref _instances, _instanceCount * 2);
        return ref _instances[_instanceCount++];
    }

    /// <summary>Room for so many joints, three vectors each.</summary>
    public Span<Vector4> AddJoints(int count, out int first)
    {
        first = _jointCount;
        _jointCount += count * 3;
        while (_jointCount > _joints.Length) Array.Resize(ref _joints, _joints.Length * 2);
        return new Span<Vector4>(_joints, first, count * 3);
    }

    /// <summary>Quads for this picture alone, to be filled in at once; neighbours with one material become one draw.</summary>
    public Span<EffectVertex> AddQuads(int count, Material material, PropertyBlock? overrides, float depth, sbyte sortingOrder = 0)
    {
        var first = _cornerCount;
        _cornerCount += count * 4;
        while (_cornerCount > _corners.Length) Array.Resize(ref _corners, _corners.Length * 2);
        Add(new DrawItem
        {
            Mesh = Quads, Material = material, Overrides = overrides, FirstCorner = first, CornerCount = count * 4, SortingOrder = sortingOrder,
        }, depth);
        return new Span<EffectVertex>(_corners, first, count * 4);
    }

    /// <summary>Quads that their source fills in when the list is drawn.</summary>
    public void AddQuads(IQuadSource source, int count, Material material, PropertyBlock? overrides, float depth, byte rank) =>
        Add(new DrawItem { Mesh = Quads, Material = material, Overrides = overrides, Source = source, CornerCount = count * 4, Rank = rank }, depth);

    /// <summary>Solid things are drawn from near to far, roughly, and transparent ones from far to near.</summary>
    public void Add(in DrawItem item, float depth)
    {
        if (Count == _items.Length)
        {
            Array.Resize(ref _items, Count * 2);
            Array.Resize(ref _keys, Count * 2);
            Array.Resize(ref _order, Count * 2);
        }
        _keys[Count] = KeyOf(item, depth);
        _order[Count] = Count;
        _items[Count++] = item;
    }

    public void Sort() => new Span<ulong>(_keys, 0, Count).Sort(new Span<int>(_order, 0, Count));

    private static ulong KeyOf(in DrawItem item, float depth)
    {
        var queue = (ulong)Math.Clamp(item.Material.Queue, 0, 0xFFFF) << 48;
        if (item.Material.Queue >= RenderQueue.Transparent)
        {
            // Parts of one figure have one depth: the mesh keeps their order the same from frame to frame.
            var far = (ulong)(uint)~BitConverter.SingleToInt32Bits(MathF.Max(depth, 0)) >> 7 & 0xFFFFFF;
            var part = item.CornerCount > 0 ? item.Rank : Hash(item.Mesh, 12) << 4 | (uint)item.Section & 15;
            return queue | (ulong)(item.SortingOrder + 128) << 40 | far << 16 | part;
        }
        // Near things first, roughly, since they hide others; then by texture, mesh and material.
        var slice = (ulong)Math.Clamp(MathF.Log2(MathF.Max(depth, 1) / 150), 0, 7) << 45;
        return queue | slice | Hash(item.Material.MainTexture, 15) << 30 | Hash(item.Mesh, 15) << 15 | Hash(item.Material, 14) << 1 | (item.Mirrored ? 1u : 0);
    }

    private static ulong Hash(object? o, int bits) => (ulong)RuntimeHelpers.GetHashCode(o) & (1UL << bits) - 1;
}
