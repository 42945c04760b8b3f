/*
 * Checks the frame loop together with the life of scene objects: stages, updates, input, interface
 * passes, destruction and parents. The test class is itself the loop's IFrameStages and writes a
 * word to Trace for each stage; Recorder components write to the same list, so its order is the
 * order of the frame. Most tests build objects in the current scene, step the loop and compare
 * Trace or the objects' state. Trace, TextEdit's focus and Input are shared by the process, so
 * tests must not run side by side.
 */
using System.Collections;
using System.Numerics;
using Zq.Engine.App;
using Zq.Engine.Devices;
using Zq.Engine.Scenes;
using Zq.Engine.UI;

namespace Zq.Engine.Tests.Scenes;

public class FrameTests : IFrameStages
{
    /// <summary>
    /// Static, so that the nested components can reach it. It outlives the test instance, which is
    /// why the constructor empties it.
    /// </summary>
    private static readonly List<string> Trace = [];
    private readonly Scene _scene = Scene.Current = new Scene();
    private readonly HeadlessWindow _window = new(800, 600);
    private readonly FrameLoop _loop;

    public FrameTests()
    {
        Trace.Clear();
        _loop = new FrameLoop(_window, _scene, this);
    }

    void IFrameStages.GuiInput(in InputEvent e) => Trace.Add("input");
    void IFrameStages.SampleAnimation() => Trace.Add("animation");
    void IFrameStages.AfterPositions() => Trace.Add("particles");
    void IFrameStages.DrawCameras() => Trace.Add("cameras");
    void IFrameStages.GuiPasses() => Trace.Add("gui");

    private sealed class Recorder : Component, IStart, IUpdate, IAfterUpdate
    {
        public string Tag = "";
        public int At;
        /// <summary>
        /// Read from a field that tests set after Add, so the order has to be taken when updates
        /// run, not when the component is added.
        /// </summary>
        public override int Order => At;
        public void Start() => Trace.Add("start" + Tag);
        public void Update() => Trace.Add("update" + Tag);
        public void AfterUpdate() => Trace.Add("after" + Tag);

        protected internal override void OnDestroyed()
        {
            Trace.Add("destroyed" + Tag);
            // Makes a child under an object already being destroyed. The child's Tag is empty, so
            // its own clean-up writes a bare "destroyed" and makes nothing more.
            if (Tag == "!") new SceneObject("too late", Object).Add<Recorder>();
        }
    }

    private sealed class Act : Component, IUpdate
    {
        public Action Do = () => { };
        public void Update() => Do();
    }

    [Fact]
    public async Task A_frame_runs_its_stages_in_order()
    {
        _window.Events.Add(new InputEvent(InputKind.PointerMove));
        var recorder = new SceneObject("a").Add<Recorder>();
        // A routine runs to its first yield right here; what follows that yield belongs to the
        // next frame.
        _scene.Routines.Start(Steps());
        // Task.Yield posts the rest of the method to the current synchronization context, and the
        // trace wants it run inside the step, after the input.
        var continued = Later();
        // Drops whatever the preparations wrote, so that the list holds the one frame.
        Trace.Clear();
        // Updates after the recorder, which therefore still writes "update" but no longer "after".
        new SceneObject("b").Add<Act>().Do = recorder.Object.Destroy;

        _loop.Step(0.1f);

        // The destroyed object misses everything after its destruction, its clean-up comes before the drawing.
        Assert.Equal(["input", "continuation", "start", "update", "routine", "animation", "particles", "destroyed", "cameras", "gui"], Trace);
        // Already complete by now; awaiting it would bring out an exception from the continuation.
        await continued;

        static IEnumerator Steps()
        {
            yield return null;
            Trace.Add("routine");
        }

        static async Task Later()
        {
            await Task.Yield();
            Trace.Add("continuation");
        }
    }

    [Fact]
    public void Updates_follow_their_order_and_survive_changes_and_exceptions()
    {
        // Made first yet updated last, because its order of 5 comes after the default 0.
        var late = new SceneObject("late").Add<Recorder>();
        late.Tag = "2";
        late.At = 5;
        var made = false;
        // Throws in both frames, before "makes" has its turn; the later updates must run all the
        // same.
        new SceneObject("throws").Add<Act>().Do = () => throw new InvalidOperationException("deliberate");
        new SceneObject("makes").Add<Act>().Do = () =>
        {
            if (made) return;
            made = true;
            // Many births and deaths while the updates are being walked through, enough to make a
            // list grow or shrink under the walk.
            for (var i = 0; i < 300; i++) new SceneObject("x").Destroy();
            new SceneObject("new").Add<Recorder>().Tag = "1";
        };
        _loop.Step(0);
        // What is made during an update waits for the next frame, where its start comes before the
        // first update.
        Assert.DoesNotContain("update1", Trace);
        Trace.Clear();
        _loop.Step(0);
        Assert.Equal(["start1", "update1", "update2"], Trace.Where(t => t.StartsWith("start") || t.StartsWith("update")));
    }

    private sealed class Panel : Component, IGuiPass
    {
        /// <summary>
        /// Starts with text, so that the test can tell whether typed text replaces it or is added.
        /// </summary>
        public string Name = "晨星";

        public void OnGui()
        {
            using var group = Gui.BeginGroup(new Rect(10, 10, 300, 200));
            Gui.Label(new Rect(0, 0, 300, 20), "一行文字 and some words");
            Gui.Button(new Rect(0, 30, 80, 20), "确定");
            Name = TextEdit.Draw("name", new Rect(0, 60, 200, 20), Name, 40, TextEdit.Kind.Plain, Skin.Label, out _);
        }
    }

    [Fact]
    public void An_unseen_interface_paints_nothing_but_takes_its_events()
    {
        var painted = new GuiRecorder();
        using var gui = new GuiHost(_scene, painted);
        var panel = new SceneObject("panel").Add<Panel>();
        // This step sends its interface stage to Trace, not to the host, so the Run below is the
        // host's first.
        _loop.Step(0);
        TextEdit.SetFocus("name");
        gui.Push(new InputEvent(InputKind.Text) { Text = "石" });
        gui.Run(800, 600, seen: false);
        // Focus set by name selects the whole text: the typed letter replaces both old ones. The
        // event and the focus work although no item reached the painter.
        Assert.Equal(("石", "name", 0), (panel.Name, TextEdit.Focus, painted.Items.Count));
    }

    [Fact]
    public void A_key_is_pressed_with_what_was_held_at_its_stroke()
    {
        void Send(InputKind kind, Key key) => _window.Events.Add(new InputEvent(kind) { Key = key });
        Send(InputKind.KeyDown, Key.RightAlt);
        _loop.Step(0);
        Send(InputKind.KeyDown, Key.T);
        Send(InputKind.KeyUp, Key.RightAlt);
        Send(InputKind.KeyDown, Key.I);
        _loop.Step(0);
        Assert.Equal((true, false), (Input.Pressed(Key.T, Modifiers.Alt), Input.Pressed(Key.I, Modifiers.Alt)));
        Input.Reset();
    }

    /// <summary>
    /// Stages that do nothing but serve the interface, so the measured frames contain no writing to
    /// Trace.
    /// </summary>
    private sealed class GuiOnly(GuiHost gui) : IFrameStages
    {
        public void GuiInput(in InputEvent e) => gui.Push(e);
        public void SampleAnimation() { }
        public void AfterPositions() { }
        public void DrawCameras() { }
        public void GuiPasses() => gui.Run(800, 600);
    }

    [Fact]
    public void A_warm_frame_makes_no_garbage()
    {
        using var gui = new GuiHost(_scene, new GuiRecorder());
        var loop = new FrameLoop(_window, _scene, new GuiOnly(gui));
        for (var i = 0; i < 20; i++) new SceneObject("a").Add<Act>();
        new SceneObject("panel").Add<Panel>();
        _scene.Routines.Start(Forever());
        TextEdit.SetFocus("name");
        // Warms up first: compiling methods, filling caches and growing lists may allocate, and
        // that must not be counted.
        Frames(100);
        // The limit of 2000 over 100 frames leaves 20 a frame, a little room for stray allocation
        // but none for a steady habit.
        Assert.InRange(Garbage.Of(() => Frames(100)), 0, 2000);

        void Frames(int count)
        {
            for (var i = 0; i < count; i++)
            {
                // The pointer moves and the caret key is struck in each frame, so input, text box
                // and interface all have work to do.
                _window.Events.Add(new InputEvent(InputKind.PointerMove) { Pointer = new Vector2(i, 50) });
                _window.Events.Add(new InputEvent(InputKind.KeyDown) { Key = Key.Left });
                loop.Step(1 / 60f);
            }
        }

        static IEnumerator Forever()
        {
            while (true) yield return null;
        }
    }

    [Fact]
    public void Destroyed_is_gone_at_once_and_cleaned_up_even_when_never_active()
    {
        var root = new SceneObject("root");
        var child = new SceneObject("child", root);
        var prototype = child.Add<Recorder>();
        prototype.Tag = "!";
        // Switched off before any step, so the recorders never start; they must be cleaned up
        // nevertheless.
        root.Active = false;
        var copy = root.Clone();
        copy.Destroy();
        root.Destroy();
        Assert.False(child.Exists);
        Assert.False(prototype.Exists);
        Assert.Null(_scene.Find("root"));
        // Destruction has two parts: objects stop existing at once, while OnDestroyed waits for
        // the clean-up in the frame.
        Assert.DoesNotContain("destroyed!", Trace);
        _loop.Step(0);
        // One from the prototype and one from the clone, which took over the Tag.
        Assert.Equal(2, Trace.Count(t => t == "destroyed!"));
        Assert.Equal(2, Trace.Count(t => t == "destroyed"));      // what these still made
        Assert.DoesNotContain("start!", Trace);
    }

    [Fact]
    public void Placement_follows_parents_and_survives_a_change_of_parent()
    {
        var parent = new SceneObject("p")
        {
            LocalPosition = new(10, 0, 0), LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.PI / 2), LocalScale = new(2, 2, 2),
        };
        var child = new SceneObject("c", parent) { LocalPosition = new(0, 0, 1) };
        // Scale comes first, then the turn, then the shift: (0, 0, 1) becomes (0, 0, 2), then (2,
        // 0, 0), then (12, 0, 0).
        AssertNear(new(12, 0, 0), child.Position);   // +Z turns towards +X
        parent.LocalPosition = new(20, 0, 0);
        AssertNear(new(22, 0, 0), child.Position);
        // Keeping the world placement writes the parent's scale and turn into the child's own
        // local values.
        child.SetParent(null, keepWorld: true);
        AssertNear(new(22, 0, 0), child.Position);
        AssertNear(new(2, 2, 2), child.LocalScale);
        AssertNear(Vector3.UnitX, child.Forward);
        // Without keepWorld the local values stay and get a new meaning: (22, 0, 0) is now
        // measured inside the parent, which puts the child at (20, 0, -44).
        child.SetParent(parent);
        AssertNear(parent.ToWorld(new(22, 0, 0)), child.Position);
    }

    private static void AssertNear(Vector3 expected, Vector3 actual) =>
        Assert.True((expected - actual).Length() < 1e-3f, $"expected {expected}, got {actual}");

    private sealed class Hooks : Component
    {
        public Action? WhenSwitched;
        protected internal override void OnEnabled() => WhenSwitched?.Invoke();
        protected internal override void OnDisabled() => WhenSwitched?.Invoke();
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void What_destroys_itself_while_it_is_switched_takes_no_sibling_along(bool on)
    {
        var parent = new SceneObject("parent") { Active = !on };
        var hooks = parent.Add<Hooks>();
        // Set after Add, because adding to an active object enables the component at once, and it
        // must not destroy itself yet.
        hooks.WhenSwitched = hooks.Destroy;
        var beside = parent.Add<Hooks>();
        var child = new SceneObject("child", parent);
        child.Add<Hooks>().WhenSwitched = child.Destroy;
        var sibling = new SceneObject("sibling", parent).Add<Hooks>();
        // Switching walks through components and children while one of each removes itself. The
        // neighbour that follows must not be skipped, or its IsLive would keep the old value.
        parent.Active = on;
        Assert.Equal((on, on), (beside.IsLive, sibling.IsLive));
    }

    [Fact]
    public void Whatever_meets_a_destroyed_object_is_cleaned_up_once()
    {
        var dead = new SceneObject("dead");
        dead.Add<Recorder>().Tag = " dead";
        var moved = new SceneObject("moved");
        moved.Add<Recorder>().Tag = " moved";
        var model = new SceneObject("model");
        model.Add<Recorder>().Tag = " copy";
        var home = new SceneObject("home");
        dead.Destroy();
        // A destroyed object is put under another that is destroyed too; it is reached in two ways
        // but may be cleaned up once.
        dead.SetParent(home);
        home.Destroy();
        _scene.FlushDestroyed();
        // From here on the parent is not just destroyed but already cleaned up, so newcomers need
        // a clean-up of their own at the next flush.
        moved.SetParent(dead);
        // The model itself lives on; " copy" is written by its clone alone.
        model.Clone(dead);
        dead.Add<Recorder>().Tag = " late";
        _scene.FlushDestroyed();
        Assert.Equal(["destroyed dead", "destroyed moved", "destroyed copy", "destroyed late"], Trace);
    }
}
