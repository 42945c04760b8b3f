/*
 * Turns a sorted draw list into calls on the card, in three steps. Run first plans each item in
 * list order, which either widens the last call or opens a new one, and gathers instances and
 * uniform values in arrays that are kept between runs. Then it writes those arrays and the quads'
 * corners to streams. Last it issues the calls, adding the place where each piece landed to the
 * positions noted while planning. An item that throws is logged and left out, and the rest go on.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Zq.Engine.Basics;

namespace Zq.Engine.Graphics;

/// <summary>
/// Draws a sorted list. Neighbours that differ only in their place become instances of one call; all data of
/// the picture goes to the card in two pieces before the first call.
/// </summary>
internal sealed class DrawRunner(GraphicsDevice device) : IDisposable
{
    private static readonly int SceneSize = Marshal.SizeOf<SceneConstants>();

    private readonly SurfacePrograms _programs = new(device);
    private readonly StandInTextures _standIns = new();
    private readonly QuadStream _quads = new(device);
    private readonly StreamBuffer _instanceStream = new(device, 1 << 20), _uniformStream = new(device, 1 << 20);
    private InstanceData[] _instances = new InstanceData[1024];
    private Vector4[] _uniforms = new Vector4[1024];
    private DrawCall[] _calls = new DrawCall[256];
    private int _instanceCount, _uniformCount, _callCount;
    /// <summary>
    /// Set at the start of Run and read by both planning and drawing, so one run is wholly a shadow
    /// pass or wholly not.
    /// </summary>
    private SurfaceVariant _shadows;

    private struct DrawCall
    {
        public SurfaceProgram Program;
        public SurfaceValues Surface;
        public DrawItem Item;
        /// <summary>
        /// Uniforms counts vectors in _uniforms and FirstInstance counts entries in _instances,
        /// neither in bytes. The last two matter only to instanced meshes.
        /// </summary>
        public int Uniforms, FirstInstance, Instances;
    }

    /// <param name="shadows"><see cref="SurfaceVariant.Casting"/> draws only what casts them, <see cref="SurfaceVariant.Shaded"/> shows them.</param>
    public void Run(SceneDrawList list, in SceneConstants constants, SurfaceVariant shadows = SurfaceVariant.Plain)
    {
        _shadows = shadows;
        _instanceCount = _uniformCount = _callCount = 0;
        _quads.Begin();
        // Must be the first reservation: the constants then lie at index 0, and the offset of the
        // whole piece is also theirs when they are bound below.
        MemoryMarshal.Cast<Vector4, SceneConstants>(Uniforms(SceneSize / 16))[0] = constants;
        foreach (var i in list.Order) PlanAlone(list, ref list[i]);
        if (_callCount == 0) return;

        // Each draw binds a full block from its own start, even if it filled less. If the last
        // draw wrote 3 vectors and the longest block has 1024 bytes, 64 more vectors keep that
        // range inside the written data.
        var longest = 0;
        for (var i = 0; i < _callCount; i++) longest = Math.Max(longest, _calls[i].Program.BlockSize);
        Uniforms(longest / 16);   // shaders may look behind the last draw's values
        var instances = _instanceStream.Write<InstanceData>(_instances.AsSpan(0, _instanceCount), 16);
        // In one piece: the stream begins anew when it is full, and what was written before is gone then.
        var uniforms = _uniformStream.Write<Vector4>(_uniforms.AsSpan(0, _uniformCount), device.UniformAlignment);
        device.BindUniforms(SurfaceProgram.SceneSlot, _uniformStream.Buffer, uniforms, SceneSize);
        _quads.Upload(list.Corners);
        for (var i = 0; i < _callCount; i++) DrawAlone(ref _calls[i], uniforms, instances);
        // Lets go of the meshes and materials, which the kept array would otherwise hold in memory
        // until overwritten.
        Array.Clear(_calls, 0, _callCount);
    }

    private void PlanAlone(SceneDrawList list, ref DrawItem item)
    {
        var before = _callCount;
        try
        {
            Plan(list, ref item);
        }
        catch (Exception e)
        {
            // Setting the count back drops a call that was only half filled in; the next item
            // takes its slot.
            _callCount = before;
            Log.Failure("preparing a draw", e, item.Mesh.Name);
        }
    }

    private void DrawAlone(ref DrawCall call, int uniforms, int instances)
    {
        try
        {
            Draw(ref call, uniforms, instances);
        }
        catch (Exception e)
        {
            Log.Failure("a draw", e, call.Item.Mesh.Name);
        }
    }

    private void Plan(SceneDrawList list, ref DrawItem item)
    {
        if (_shadows == SurfaceVariant.Casting && !Casts(item.Material)) return;
        // Only the call just before is tried, which keeps the sorted order. A call with
        // FirstInstance 10 and 2 instances that takes in 3 more draws 10 to 14, so the new ones
        // have to follow directly in the array.
        if (_callCount > 0 && Joins(ref _calls[_callCount - 1], item))
        {
            _calls[_callCount - 1].Instances += item.Count;
            _calls[_callCount - 1].Item.CornerCount += item.CornerCount;
            CopyInstances(list, item);
            if (item.CornerCount > 0) _quads.Add(item);
            return;
        }
        // Growing comes before the reference is taken, which would otherwise point into the old
        // array.
        if (_callCount == _calls.Length) Array.Resize(ref _calls, _callCount * 2);
        ref var call = ref _calls[_callCount++];
        var shader = item.Material.Shader;
        call.Item = item;
        call.Surface = SurfaceValues.Of(item.Material);
        var variant = call.Surface.Variant | _shadows & shader.Shadows;
        var skinned = item.JointCount > 0;
        // The block holds the material's values, then for skinned meshes the instance's vectors
        // and three vectors a joint. The span must be filled before Uniforms is called again,
        // since growth moves the data to a new array.
        var values = Uniforms(call.Surface.Values.Length + (skinned ? SceneDrawList.InstanceVectors + item.JointCount * 3 : 0), out call.Uniforms);
        call.Surface.Values.CopyTo(values);
        // Works on this draw's slice, so it has to follow the copy. Its result replaces the
        // variant, hence the shadow bits are added again and the later flags come after it.
        if (item.Overrides != null) variant = _shadows & shader.Shadows | call.Surface.Override(shader, item.Overrides, values[..call.Surface.Values.Length]);
        if (item.Fading) variant |= SurfaceVariant.Fading;
        if (skinned)
        {
            values = values[call.Surface.Values.Length..];
            MemoryMarshal.Cast<InstanceData, Vector4>(list.Instances.Slice(item.First, 1)).CopyTo(values);
            list.Joints.Slice(item.FirstJoint, item.JointCount * 3).CopyTo(values[SceneDrawList.InstanceVectors..]);
            var joints = item.OneJoint ? 1 : GpuMesh.Of(device, item.Mesh).JointsPerVertex;
            variant |= joints switch { 1 => SurfaceVariant.Joints1, 2 => SurfaceVariant.Joints2, _ => SurfaceVariant.Joints4 };
        }
        else if (item.CornerCount > 0)
        {
            // From here on FirstCorner is a place in the quad stream, no longer in the list.
            call.Item.FirstCorner = _quads.Add(item);
            variant |= SurfaceVariant.Quads;
        }
        else
        {
            (call.FirstInstance, call.Instances) = (_instanceCount, item.Count);
            CopyInstances(list, item);
        }
        // Looked up last, when the variant has all its flags.
        call.Program = _programs.Get(shader, variant);
    }

    private static bool Casts(Material material) => (material.Shader.Shadows & SurfaceVariant.Casting) != 0 && material.Queue < RenderQueue.Transparent;

    /// <summary>
    /// Compares what is fixed for a whole call. Skinned items stay alone because their pose lies in
    /// the call's own uniforms.
    /// </summary>
    private static bool Joins(ref DrawCall call, in DrawItem item) =>
        call.Item.Mesh == item.Mesh && call.Item.Material == item.Material && call.Item.Section == item.Section &&
        call.Item.Mirrored == item.Mirrored && call.Item.Fading == item.Fading && item.JointCount == 0 && call.Item.JointCount == 0 &&
        call.Item.Overrides == item.Overrides;

    private void CopyInstances(SceneDrawList list, in DrawItem item)
    {
        while (_instanceCount + item.Count > _instances.Length) Array.Resize(ref _instances, _instances.Length * 2);
        list.Instances.Slice(item.First, item.Count).CopyTo(_instances.AsSpan(_instanceCount));
        _instanceCount += item.Count;
    }

    private Span<Vector4> Uniforms(int count) => Uniforms(count, out _);

    /// <summary>Room for a draw's values, at an offset that the card accepts.</summary>
    private Span<Vector4> Uniforms(int count, out int first)
    {
        // Rounds up to the card's alignment, counted in vectors: with 256 bytes the step is 16, so
        // 37 vectors in use put the next draw at 48. Alignments below 16 bytes give a step of 1.
        var step = Math.Max(1, device.UniformAlignment / 16);
        first = (_uniformCount + step - 1) / step * step;
        _uniformCount = first + count;
        while (_uniformCount > _uniforms.Length) Array.Resize(ref _uniforms, _uniforms.Length * 2);
        return _uniforms.AsSpan(first, count);
    }

    private void Draw(ref DrawCall call, int uniforms, int instances)
    {
        device.Use(call.Program.Program);
        device.SetState(_shadows == SurfaceVariant.Casting ? ShadowMap.Casting : call.Surface.State with { FrontIsClockwise = call.Item.Mirrored });
        // Both parts are brought to bytes: a piece at 4096 and a draw at vector 48 give 4096 + 768
        // = 4864.
        device.BindUniforms(SurfaceProgram.DrawSlot, _uniformStream.Buffer, uniforms + call.Uniforms * 16, call.Program.BlockSize);
        BindTextures(ref call);
        if (call.Item.CornerCount > 0)
        {
            _quads.Draw(call.Item.FirstCorner, call.Item.CornerCount);
            return;
        }
        var mesh = GpuMesh.Of(device, call.Item.Mesh);
        var section = call.Item.Mesh.Sections[call.Item.Section];
        if (call.Item.JointCount > 0)
        {
            // Drawn once, without instance data, as its place is among the uniforms.
            device.DrawIndexed(mesh.Array, section.Start, section.Count);
            return;
        }
        // The vertex array belongs to the mesh and is shared by its calls, so it is pointed at
        // this call's instances each time.
        mesh.Array.PointInstances(GpuMesh.FirstInstanceLocation, SceneDrawList.InstanceVectors, _instanceStream.Buffer,
            instances + call.FirstInstance * Marshal.SizeOf<InstanceData>());
        device.DrawIndexed(mesh.Array, section.Start, section.Count, call.Instances);
    }

    private void BindTextures(ref DrawCall call)
    {
        var textures = call.Surface.Textures;
        var declared = call.Item.Material.Shader.Textures;
        for (var i = 0; i < textures.Length; i++)
        {
            var texture = call.Item.Overrides?.GetTexture(declared[i].Id) ?? textures[i];
            device.Bind(i, texture is { Exists: true } ? texture : _standIns[declared[i].StandIn]);
        }
    }

    public void Dispose()
    {
        _programs.Dispose();
        _standIns.Dispose();
        _quads.Dispose();
        _instanceStream.Dispose();
        _uniformStream.Dispose();
    }
}
