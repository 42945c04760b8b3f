using System.Numerics;
using Zq.Engine.Animation;

namespace Zq.Engine.Scenes;

/// <summary>
/// A named place in the scene with a parent, children and components. Left-handed space: x right, y up, z forward.
/// </summary>
public sealed class SceneObject
{
    private readonly List<SceneObject> _children = [];
    private readonly List<Component> _components = [];
    private Vector3 _position, _scale = Vector3.One;
    private Quaternion _rotation = Quaternion.Identity;
    private Matrix4x4 _world = Matrix4x4.Identity;
    private bool _worldValid, _active = true;
    internal bool LiveInHierarchy;
    internal Pose? Pose;       // the figure that this object is a node of
    internal int PoseIndex;

    public SceneObject(string name, SceneObject? parent = null, Scene? scene = null)
    {
        Name = name;
        Scene = parent?.Scene ?? scene ?? Scene.Current;
        Parent = parent;
        if (parent != null) parent._children.Add(this);
        else Scene.AddRoot(this);
        Layer = parent?.Layer ?? 0;
        LiveInHierarchy = parent?.LiveInHierarchy ?? true;
        Exists = parent?.Exists ?? true;
    }

    public string Name { get; set; }
    public Scene Scene { get; }
    public SceneObject? Parent { get; private set; }
    public IReadOnlyList<SceneObject> Children => _children;
    public IReadOnlyList<Component> Components => _components;

    /// <summary>0 to 31; cameras and collision queries choose by it.</summary>
    public int Layer { get; set; }

    public bool Exists { get; internal set; }

    /// <summary>The object's own switch; it is live only when all its parents are active too.</summary>
    public bool Active
    {
        get => _active;
        set
        {
            if (_active == value) return;
            _active = value;
            RefreshLive();
        }
    }

    public bool ActiveInHierarchy => LiveInHierarchy;

    // ---- placement ----

    public Vector3 LocalPosition { get => _position; set { _position = value; Invalidate(); } }
    public Quaternion LocalRotation { get => _rotation; set { _rotation = value; Invalidate(); } }
    public Vector3 LocalScale { get => _scale; set { _scale = value; Invalidate(); } }

    public Matrix4x4 LocalToWorld
    {
        get
        {
            if (_worldValid) return _world;
            _world = Compose(_position, _rotation, _scale);
            if (Parent != null) _world *= Parent.LocalToWorld;
            _worldValid = true;
            return _world;
        }
    }

    public Matrix4x4 WorldToLocal => Matrix4x4.Invert(LocalToWorld, out var inverse) ? inverse : Matrix4x4.Identity;

    public Vector3 Position
    {
        get => Parent == null ? _position : LocalToWorld.Translation;
        set => LocalPosition = Parent == null ? value : Vector3.Transform(value, Parent.WorldToLocal);
    }

    public Quaternion Rotation
    {
        get => Parent == null ? _rotation : Quaternion.Normalize(Parent.Rotation * _rotation);
        set => LocalRotation = Parent == null ? value : Quaternion.Normalize(Quaternion.Inverse(Parent.Rotation) * value);
    }

    /// <summary>World scale along the own axes; exact as long as no rotated parent is scaled unevenly.</summary>
    public Vector3 LossyScale
    {
        get
        {
            var m = LocalToWorld;
            var x = new Vector3(m.M11, m.M12, m.M13).Length();
            var y = new Vector3(m.M21, m.M22, m.M23).Length();
            var z = new Vector3(m.M31, m.M32, m.M33).Length();
            return new Vector3(m.GetDeterminant() < 0 ? -x : x, y, z);
        }
    }

    public Vector3 Right => Vector3.Transform(Vector3.UnitX, Rotation);
    public Vector3 Up => Vector3.Transform(Vector3.UnitY, Rotation);
    public Vector3 Forward => Vector3.Transform(Vector3.UnitZ, Rotation);

    public Vector3 ToWorld(Vector3 local) => Vector3.Transform(local, LocalToWorld);
    public Vector3 ToLocal(Vector3 world) => Vector3.Transform(world, WorldToLocal);

    public static Matrix4x4 Compose(Vector3 position, Quaternion rotation, Vector3 scale)
    {
        var m = Matrix4x4.CreateFromQuaternion(rotation);
        m.M11 *= scale.X; m.M12 *= scale.X; m.M13 *= scale.X;
        m.M21 *= scale.Y; m.M22 *= scale.Y; m.M23 *= scale.Y;
        m.M31 *= scale.Z; m.M32 *= scale.Z; m.M33 *= scale.Z;
        m.Translation = position;
        return m;
    }

    internal Matrix4x4 LocalMatrix => Compose(_position, _rotation, _scale);

    // A whole figure is posed node by node and then invalidated once, from the top.
    internal void PosePosition(Vector3 position) => _position = position;
    internal void PoseRotation(Quaternion rotation) => _rotation = rotation;

    internal void Invalidate()
    {
        // A child of an invalid parent is invalid already: its matrix could only be made through the parent's.
        if (!_worldValid) return;
        _worldValid = false;
        foreach (var child in _children) child.Invalidate();
    }

    // ---- hierarchy ----

    /// <summary>What is destroyed stays where it is; what is put under something destroyed is destroyed with it.</summary>
    public void SetParent(SceneObject? parent, bool keepWorld = false)
    {
        if (parent == Parent || !Exists) return;
        if (parent is { Exists: false })
        {
            Destroy();
            return;
        }
        for (var p = parent; p != null; p = p.Parent)
            if (p == this) throw new InvalidOperationException($"{Name} can't become a child of its own child {parent!.Name}");
        var (position, rotation, scale) = (Position, Rotation, LossyScale);
        Detach();
        Parent = parent;
        if (parent != null) parent._children.Add(this);
        else Scene.AddRoot(this);
        Invalidate();
        _worldValid = false;
        if (keepWorld)
        {
            var above = parent?.LossyScale ?? Vector3.One;
            LocalScale = new Vector3(Ratio(scale.X, above.X), Ratio(scale.Y, above.Y), Ratio(scale.Z, above.Z));
            Rotation = rotation;
            Position = position;
        }
        RefreshLive();
    }

    private static float Ratio(float a, float b) => b == 0 ? a : a / b;

    internal void Detach()
    {
        if (Parent != null) Parent._children.Remove(this);
        else Scene.RemoveRoot(this);
    }

    /// <summary>The nearest child of that name, breadth first; itself is not looked at.</summary>
    public SceneObject? Find(string name) => FindAmong(_children, name);

    internal static SceneObject? FindAmong(List<SceneObject> objects, string name)
    {
        foreach (var o in objects)
            if (o.Name == name) return o;
        foreach (var o in objects)
            if (o.Find(name) is { } found) return found;
        return null;
    }

    /// <summary>The first of its own children whose name begins so.</summary>
    public SceneObject? ChildStartingWith(string prefix)
    {
        foreach (var child in _children)
            if (child.Name.StartsWith(prefix, StringComparison.Ordinal)) return child;
        return null;
    }

    // ---- components ----

    public T Add<T>() where T : Component, new()
    {
        var component = new T { Object = this, Exists = Exists };
        _components.Add(component);
        Scene.Created(component);
        return component;
    }

    public T? Get<T>() where T : class
    {
        foreach (var component in _components)
            if (component is T found) return found;
        return null;
    }

    public T? GetInParents<T>() where T : class
    {
        for (var o = this; o != null; o = o.Parent)
            if (o.Get<T>() is { } found) return found;
        return null;
    }

    /// <summary>Everything of that type on this object and below it, inactive ones too.</summary>
    public void GetInChildren<T>(List<T> into) where T : class
    {
        foreach (var component in _components)
            if (component is T found) into.Add(found);
        foreach (var child in _children) child.GetInChildren(into);
    }

    public List<T> GetInChildren<T>() where T : class
    {
        var found = new List<T>();
        GetInChildren(found);
        return found;
    }

    internal void Forget(Component component) => _components.Remove(component);

    // ---- life ----

    /// <summary>
    /// Copies the hierarchy from here down. References inside it point into the copy, shared data (meshes,
    /// materials, clips) stays shared. The copy is live at once when its new parent is.
    /// </summary>
    public SceneObject Clone(SceneObject? parent = null)
    {
        var map = Scene.SpareMap ?? new CloneMap();
        Scene.SpareMap = null;      // a callback may clone too
        var copy = CopyTree(parent, map);
        copy.AfterClone(c => c.OnCloned(map));
        map.Clear();
        Scene.SpareMap = map;
        copy.RefreshLive();
        return copy;
    }

    private SceneObject CopyTree(SceneObject? parent, CloneMap map)
    {
        var copy = new SceneObject(Name, parent, Scene)
        {
            _position = _position, _rotation = _rotation, _scale = _scale, _active = _active,
            Layer = Layer, LiveInHierarchy = false,
        };
        map.Put(this, copy);
        foreach (var component in _components)
        {
            var twin = component.CopyFor(copy);
            copy._components.Add(twin);
            map.Put(component, twin);
            if (!twin.Exists) Scene.Doom(twin);
        }
        foreach (var child in _children) child.CopyTree(copy, map);
        return copy;
    }

    private void AfterClone(Action<Component> adapt)
    {
        foreach (var component in _components) Scene.Guard(component, "cloning", adapt);
        foreach (var child in _children) child.AfterClone(adapt);
    }

    /// <summary>Gone at once for look-ups, child lists and clones; callbacks and resources go at the end of the frame.</summary>
    public void Destroy() => Scene.Destroy(this);

    /// <summary>After so many seconds of game time, whether it is active or not.</summary>
    public void Destroy(float delay) => Scene.Destroy(this, delay);

    internal void RefreshLive()
    {
        var live = _active && Exists && (Parent?.LiveInHierarchy ?? true);
        if (live == LiveInHierarchy) return;
        LiveInHierarchy = live;

        // Callbacks add, move and destroy things, so these are walked as they are now. What comes later takes the new state by itself.
        var walk = Scene.Walk;
        var first = walk.Count;
        foreach (var component in _components) walk.Add(component);
        foreach (var child in _children) walk.Add(child);
        var end = walk.Count;
        for (var i = first; i < end; i++)
        {
            if (walk[i] is SceneObject child) child.RefreshLive();
            else Scene.Refresh((Component)walk[i]);
        }
        walk.RemoveRange(first, end - first);
    }

    public override string ToString() => Parent == null ? Name : $"{Parent}/{Name}";
}
