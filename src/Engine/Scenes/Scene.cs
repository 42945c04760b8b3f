using Zq.Engine.Animation;
using Zq.Engine.Audio;
using Zq.Engine.Basics;
using Zq.Engine.Collision;
using Zq.Engine.Graphics;
using Zq.Engine.Particles;

namespace Zq.Engine.Scenes;

/// <summary>All objects, and the lists of components that want to be called in the passes of a frame.</summary>
public sealed class Scene
{
    private readonly List<SceneObject> _roots = [];
    private readonly Queue<Component> _starts = new();
    private readonly List<SceneObject> _doomed = [];
    private readonly List<Component> _doomedComponents = [];
    private readonly PriorityQueue<SceneObject, double> _doomedLater = new();
    private readonly CallList _updates = new(static c => c.UpdateSlot, static (c, i) => c.UpdateSlot = i);
    private readonly CallList _afters = new(static c => c.AfterSlot, static (c, i) => c.AfterSlot = i);
    private readonly CallList _guis = new(static c => c.GuiSlot, static (c, i) => c.GuiSlot = i);

    /// <summary>The scene that new objects without a parent join.</summary>
    public static Scene Current { get; set; } = new();

    public Routines Routines { get; } = new();
    public IReadOnlyList<SceneObject> Roots => _roots;

    public Atmosphere Atmosphere { get; } = new();

    /// <summary>Static things in great numbers, drawn without scene objects.</summary>
    public Scenery Scenery { get; } = new();

    /// <summary>What rays can hit.</summary>
    public Colliders Colliders { get; } = new();

    /// <summary>Null where nothing is drawn.</summary>
    public SceneRenderer? Output { get; internal set; }

    internal LiveList<Renderer> Renderers { get; } = new();
    internal LiveList<Camera> Cameras { get; } = new();
    internal LiveList<ClipPlayer> Players { get; } = new();
    internal LiveList<AudioSource> Sounds { get; } = new();
    internal LiveList<ParticleSystem> Particles { get; } = new();
    internal List<TrailRenderer> Trails { get; } = [];

    /// <summary>Of the particles that the frame began with, and of those born in it.</summary>
    internal int ParticleLoad { get; set; }

    /// <summary>A stack of the components and children that a change of activity has yet to reach.</summary>
    internal List<object> Walk { get; } = [];

    /// <summary>Kept from one clone to the next.</summary>
    internal CloneMap? SpareMap { get; set; }

    /// <summary>The last frame whose animation pass is over: what changes a pose later in it samples at once.</summary>
    internal int AnimatedFrame { get; private set; } = -1;

    /// <summary>The first camera that draws to the window; further ones lay something over its picture.</summary>
    public Camera? MainCamera
    {
        get
        {
            Camera? first = null;
            foreach (var camera in Cameras.Items)
                if (camera.Target == null && !(camera.Depth >= first?.Depth)) first = camera;
            return first;
        }
    }

    public SceneObject? Find(string name) => SceneObject.FindAmong(_roots, name);

    // ---- the passes of a frame, in their order ----

    public void Start()
    {
        for (var left = _starts.Count; left > 0; left--)
        {
            var component = _starts.Dequeue();
            if (!component.Live || component.Started) continue;   // queued again when it becomes live
            component.Started = true;
            Guard(component, "start", static c => ((IStart)c).Start());
        }
    }

    public void Update() => Run(_updates, "update", static c => ((IUpdate)c).Update());

    /// <summary>Moves every playing animation to this frame's time.</summary>
    public void Animate()
    {
        foreach (var player in Players.Items) Guard(player, "animation", static p => ((ClipPlayer)p).Step(Time.Delta));
        AnimatedFrame = Time.Frame;
    }

    public void AfterUpdate() => Run(_afters, "after update", static c => ((IAfterUpdate)c).AfterUpdate());

    /// <summary>Moves particles and trails, which follow the final positions of the frame.</summary>
    public void Simulate()
    {
        ParticleLoad = 0;
        foreach (var system in Particles.Items) ParticleLoad += system.Load;
        foreach (var system in Particles.Items) Guard(system, "simulation", static s => ((ParticleSystem)s).Step(Time.Delta));
        foreach (var trail in Trails) trail.Step(Time.Delta);
    }

    private static void Run(CallList list, string what, Action<Component> call)
    {
        list.Begin();
        for (var i = 0; i < list.Count; i++)
            if (list[i] is { } component && Ready(component)) Guard(component, what, call);
        list.End();
    }

    /// <summary>Fills the list with the live GUI components, nearest to the viewer first.</summary>
    public void CollectGui(List<Component> into)
    {
        into.Clear();
        _guis.Begin();
        for (var i = 0; i < _guis.Count; i++)
            if (_guis[i] is { } component && Ready(component)) into.Add(component);
        _guis.End();
        // Stable insertion sort: few elements, nearly sorted, no garbage.
        for (var i = 1; i < into.Count; i++)
        {
            var item = into[i];
            var depth = ((IGuiPass)item).GuiDepth;
            var k = i - 1;
            for (; k >= 0 && ((IGuiPass)into[k]).GuiDepth > depth; k--) into[k + 1] = into[k];
            into[k + 1] = item;
        }
    }

    /// <summary>Runs the callbacks of what was destroyed in this frame, and of what these destroy in turn.</summary>
    public void FlushDestroyed()
    {
        while (_doomedLater.TryPeek(out _, out var due) && due <= Time.Now) Destroy(_doomedLater.Dequeue());
        while (_doomed.Count + _doomedComponents.Count > 0)
        {
            Routines.StopOrphans();
            for (var i = 0; i < _doomed.Count; i++) Bury(_doomed[i]);
            _doomed.Clear();
            for (var i = 0; i < _doomedComponents.Count; i++) Bury(_doomedComponents[i]);
            _doomedComponents.Clear();
        }
    }

    /// <summary>Destroys every object; the end of a program or a test.</summary>
    public void Clear()
    {
        foreach (var root in _roots.ToArray()) Destroy(root);
        _doomedLater.Clear();
        Routines.StopAll();
        FlushDestroyed();
    }

    // ---- called by objects and components ----

    internal void AddRoot(SceneObject o) => _roots.Add(o);

    internal void RemoveRoot(SceneObject o)
    {
        var i = _roots.LastIndexOf(o);
        if (i >= 0) _roots.RemoveAt(i);
    }

    internal void Created(Component component)
    {
        Guard(component, "creation", static c => c.OnCreated());
        Refresh(component);
        if (!component.Exists) Doom(component);
    }

    /// <summary>A component that came into being on a destroyed object still has to give back what it took.</summary>
    internal void Doom(Component component) => _doomedComponents.Add(component);

    internal void Destroy(SceneObject o)
    {
        if (!o.Exists) return;
        o.Detach();
        MarkGone(o);
        o.RefreshLive();
        _doomed.Add(o);
    }

    internal void Destroy(SceneObject o, float delay) => _doomedLater.Enqueue(o, Time.Now + (delay > 0 ? delay : 0));

    internal void Destroy(Component component)
    {
        if (!component.Exists) return;
        component.Exists = false;
        component.Object.Forget(component);
        Refresh(component);
        _doomedComponents.Add(component);
    }

    /// <summary>Puts the component into the lists of the frame or takes it out, as its state asks.</summary>
    internal void Refresh(Component component)
    {
        var live = component.Exists && component.Enabled && component.Object.LiveInHierarchy;
        if (live == component.Live) return;
        component.Live = live;
        if (live)
        {
            if (component is IStart && !component.Started) _starts.Enqueue(component);
            if (component is IUpdate) _updates.Add(component);
            if (component is IAfterUpdate) _afters.Add(component);
            if (component is IGuiPass) _guis.Add(component);
            Guard(component, "enabling", static c => c.OnEnabled());
        }
        else
        {
            _updates.Remove(component);
            _afters.Remove(component);
            _guis.Remove(component);
            Guard(component, "disabling", static c => c.OnDisabled());
        }
    }

    private static bool Ready(Component component) => component.Live && (component.Started || component is not IStart);

    private static void MarkGone(SceneObject o)
    {
        o.Exists = false;
        for (var i = 0; i < o.Components.Count; i++) o.Components[i].Exists = false;   // a foreach over the interface would make garbage
        for (var i = 0; i < o.Children.Count; i++) MarkGone(o.Children[i]);
    }

    private static void Bury(SceneObject o)
    {
        // By index: a callback may still add something, which then goes the same way.
        for (var i = 0; i < o.Components.Count; i++) Bury(o.Components[i]);
        for (var i = 0; i < o.Children.Count; i++) Bury(o.Children[i]);
    }

    private static void Bury(Component component)
    {
        if (component.Buried) return;
        component.Buried = true;
        Guard(component, "destruction", static c => c.OnDestroyed());
    }

    /// <summary>Calls the component; an exception is logged with its place and ends only this call.</summary>
    internal static void Guard(Component component, string what, Action<Component> call)
    {
        try
        {
            call(component);
        }
        catch (Exception e)
        {
            Log.Failure($"{component.GetType().Name} in {what}", e, component.Object);
        }
    }
}
