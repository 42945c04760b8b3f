namespace Zq.Engine.Scenes;

/// <summary>
/// Something that belongs to a scene object. What it wants to be called for it says by its interfaces
/// (<see cref="IStart"/>, <see cref="IUpdate"/>, <see cref="IAfterUpdate"/>, <see cref="IGuiPass"/>), so that
/// a component costs only the passes that it uses, and nothing while it is inactive.
/// </summary>
public abstract class Component
{
    private bool _enabled = true;
    internal bool Live;
    internal bool Started, Buried;
    internal int UpdateSlot = -1, AfterSlot = -1, GuiSlot = -1;

    public SceneObject Object { get; internal set; } = null!;
    public Scene Scene => Object.Scene;

    /// <summary>False from the moment of <see cref="Destroy"/> on, although the callbacks come at the end of the frame.</summary>
    public bool Exists { get; internal set; } = true;

    /// <summary>Lower runs earlier within a pass; equal ones run in the order in which they became active.</summary>
    public virtual int Order => 0;

    public bool Enabled
    {
        get => _enabled;
        set
        {
            if (_enabled == value) return;
            _enabled = value;
            Scene.Refresh(this);
        }
    }

    public bool IsLive => Live;

    /// <summary>Called inside <see cref="SceneObject.Add{T}"/>, before the creator can set fields.</summary>
    protected internal virtual void OnCreated() { }

    /// <summary>Called at once when the component becomes active: inside Add, Enabled, SetActive or a change of parent.</summary>
    protected internal virtual void OnEnabled() { }

    protected internal virtual void OnDisabled() { }

    /// <summary>Called at the end of the frame of the destruction, also when it was never active. Release resources here.</summary>
    protected internal virtual void OnDestroyed() { }

    /// <summary>
    /// Called on a copy that was made field by field: replace references that must not be shared, and those
    /// that point into the copied hierarchy, through <paramref name="map"/>.
    /// </summary>
    protected internal virtual void OnCloned(CloneMap map) { }

    public void Destroy() => Scene.Destroy(this);

    internal Component CopyFor(SceneObject owner)
    {
        var copy = (Component)MemberwiseClone();
        copy.Object = owner;
        copy.Exists = owner.Exists;
        copy.Live = copy.Started = copy.Buried = false;
        copy.UpdateSlot = copy.AfterSlot = copy.GuiSlot = -1;
        return copy;
    }
}

/// <summary>Called once, before the first update, after the creator has set the fields.</summary>
public interface IStart { void Start(); }

/// <summary>Called every frame.</summary>
public interface IUpdate { void Update(); }

/// <summary>Called every frame after all updates, routines and the sampling of animation.</summary>
public interface IAfterUpdate { void AfterUpdate(); }

/// <summary>Called once for every GUI event. A lower depth is nearer to the viewer: it sees input first and is painted last.</summary>
public interface IGuiPass
{
    int GuiDepth => 0;
    void OnGui();
}
