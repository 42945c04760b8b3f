using System.Numerics;
using Zq.Engine.Scenes;

namespace Zq.Engine.Graphics;

/// <summary>A component that is seen. Switch it with <see cref="Component.Enabled"/>.</summary>
public abstract class Renderer : Component, ILiveItem
{
    private static readonly int FadeId = PropertySet.Id("_Fade");

    private Material?[] _materials = [];

    int ILiveItem.LiveSlot { get; set; } = -1;

    /// <summary>
    /// One for each section of the mesh. Further ones draw the last section once more each, in the order of
    /// their queues; an empty place draws nothing.
    /// </summary>
    public Material?[] Materials { get => _materials; set => _materials = value; }

    /// <summary>The first material.</summary>
    public Material? Material
    {
        get => _materials.Length > 0 ? _materials[0] : null;
        set
        {
            // A new array: a clone still shares the old one with its original.
            if (_materials.Length <= 1) _materials = [value];
            else _materials = [value, .. _materials[1..]];
        }
    }

    /// <summary>Values of this renderer alone, which win over its materials'. Clones share the block until they get their own.</summary>
    public PropertyBlock? Overrides { get; set; }

    /// <summary>
    /// The object whose distance from the eye decides the fade of this one, so that all parts of a figure
    /// fade together; null measures from the renderer's own object and its <c>_FadeCenter</c>.
    /// </summary>
    public SceneObject? FadeAnchor { get; set; }

    public bool CastsShadows { get; set; } = true;

    /// <summary>Added to the anchor's position, in world directions.</summary>
    public Vector3 FadeOffset { get; set; }

    /// <summary>The box in the world round everything that may be seen of it.</summary>
    public abstract Bounds Bounds { get; }

    /// <summary>Adds what is to be drawn; the bounds are in view.</summary>
    internal abstract void Collect(View view, SceneDrawList list);

    /// <summary>How much of this material's part is there now.</summary>
    private protected float FadeFor(SurfaceValues surface, in Matrix4x4 world, View view)
    {
        var window = Overrides != null && Overrides.TryGet(FadeId, out var own) ? own : surface.Fade;
        var fade = Fading.Fades(window) ? Fading.At(window, DistanceFor(surface.FadeCenter, world, view)) : 1;
        return Overrides == null || fade == 0 ? fade : Fading.Arriving(fade, view.Now, Overrides);
    }

    private float DistanceFor(Vector4 center, in Matrix4x4 world, View view)
    {
        if (FadeAnchor is { Exists: true } anchor) return Vector3.Distance(anchor.Position + FadeOffset, view.FadeEye);
        var distance = Vector3.Distance(Vector3.Transform(new Vector3(center.X, center.Y, center.Z), world), view.FadeEye);
        if (center.W <= 1) return distance;
        var scale = MathF.Max(new Vector3(world.M11, world.M12, world.M13).Length(), new Vector3(world.M31, world.M32, world.M33).Length());
        return MathF.Max(0, distance - (center.W - 1) * scale);
    }

    protected internal override void OnEnabled() => Scene.Renderers.Add(this);
    protected internal override void OnDisabled() => Scene.Renderers.Remove(this);

    protected internal override void OnCloned(CloneMap map)
    {
        ((ILiveItem)this).LiveSlot = -1;
        FadeAnchor = map.Of(FadeAnchor);
    }
}
