using Zq.Engine.Scenes;

namespace Zq.Engine.Collision;

/// <summary>
/// Lets rays hit a scene object that may move; its layer is the object's. For scenery that stands still,
/// <see cref="Colliders.Add(Shape, in System.Numerics.Matrix4x4, int, SceneObject?)"/> is cheaper.
/// </summary>
public sealed class Collider : Component, ILiveItem
{
    private Solid? _solid;

    int ILiveItem.LiveSlot { get; set; } = -1;

    /// <summary>Nothing is hit while it is null.</summary>
    public Shape? Shape { get; set; }

    /// <summary>The solid at the object's present place, or null when the query doesn't look at its layer.</summary>
    internal Solid? Follow(uint layers)
    {
        if (Shape == null || (layers >> Object.Layer & 1) == 0) return null;
        if (_solid?.Shape != Shape) _solid = new Solid(Shape, Object.Layer, Object);
        _solid.Layer = Object.Layer;
        _solid.Place(Object.LocalToWorld);
        return _solid;
    }

    protected internal override void OnEnabled() => Scene.Colliders.Add(this);
    protected internal override void OnDisabled() => Scene.Colliders.Remove(this);

    protected internal override void OnCloned(CloneMap map)
    {
        ((ILiveItem)this).LiveSlot = -1;
        _solid = null;
    }
}
