/*
 * Feeds mouse and finger input to Gestures and checks the taps, turning, movement and zoom that
 * come out. The tests send events and then run frames. On each event Reader lets Gestures watch it
 * and draws one button as the window, and on each update it adds up what Gestures has read. Most
 * tap tests write their input as a short script that Play turns into events, so that one row can
 * run with the mouse and with a finger. An event has no visible result until a frame has run after
 * it.
 */
using System.Numerics;
using Zq.Boot;
using Zq.Engine;
using Zq.Engine.App;
using Zq.Engine.Devices;
using Zq.Engine.Scenes;
using Zq.Engine.UI;

namespace Zq.Client.Tests.Hud;

/// <summary>Mouse and fingers on a screen of 1280 × 720 with one window.</summary>
public sealed class GestureTests : IDisposable
{
    private readonly HeadlessGui _gui = new();
    private readonly Reader _read = new SceneObject("reader").Add<Reader>();

    private sealed class Reader : Component, IUpdate, IGuiPass
    {
        private readonly Gestures _gestures = new();
        public Rect Window = new(500, 0, 200, 100);
        public string Taps = "";
        /// <summary>
        /// Stick holds the value of the latest update, while Look is a running sum over the updates
        /// of a test.
        /// </summary>
        public Vector2 Stick, Look;
        /// <summary>
        /// Starts at 1 because each update multiplies it by that frame's factor; from 0 it could
        /// not change.
        /// </summary>
        public float Zoom = 1;
        public int Clicks;

        public void Update()
        {
            // Gestures gets the window as a test for points, read anew at each update, so a test
            // can move or remove the window between frames.
            var wishes = _gestures.ReadInput(Window.Contains);
            // A first tap adds "1" and a double tap adds "2", so two quick taps read "12" and two
            // slow ones "11".
            Taps += (wishes.SingleTap != null ? "1" : "") + (wishes.DoubleTap != null ? "2" : "");
            (Stick, Look, Zoom) = (wishes.Stick, Look + wishes.Look, Zoom * wishes.Zoom);
        }

        public void OnGui()
        {
            // Gestures sees the event before the button does, so it also learns of presses that
            // the button takes.
            _gestures.Watch(Gui.Event!);
            if (Gui.Button(Window, "")) Clicks++;
        }
    }

    public GestureTests() => _gui.Frame();

    public void Dispose() => _gui.Dispose();

    /// <summary>"v" down, "^" up, "." a frame, "_" a fifth of a second; "&gt;" 30 pixels on, "w" onto the window, "o" off it.</summary>
    private void Play(string script, bool touch)
    {
        var at = new Vector2(800, 400);
        // The two extra frames let the last event of a script be read before the caller looks at
        // the result.
        foreach (var step in script + "..")
        {
            // The window covers x 500 to 700 and y 0 to 100. "w" is just inside its lower edge and
            // "o" five pixels lower, so leaving it takes a very short way. Other steps keep the
            // position.
            at = step switch { '>' => at + new Vector2(30, 0), 'w' => new Vector2(690, 95), 'o' => new Vector2(690, 100), _ => at };
            if (step == '.') _gui.Frame();
            else if (step == '_')
                for (var i = 0; i < 12; i++) _gui.Frame();
            else if (touch) _gui.Touch(step switch { 'v' => InputKind.TouchDown, '^' => InputKind.TouchUp, _ => InputKind.TouchMove }, at.X, at.Y);
            else if (step == 'v') _gui.Press(at.X, at.Y);
            else if (step == '^') _gui.Release();
            else _gui.Move(at.X, at.Y);
        }
    }

    [Theory]
    [InlineData("v.^", "1")]
    [InlineData("v^", "1")]
    [InlineData("v__^", "")]
    [InlineData("v.>.^", "")]
    [InlineData("v>^", "")]
    [InlineData("v^>", "1")]
    [InlineData("v.^>", "1")]
    [InlineData("v^>>>v.>.^", "1")]
    [InlineData("v.^.v.^", "12")]
    [InlineData("v^v^", "12")]
    [InlineData("v^.v^", "12")]
    [InlineData("v.^v.^", "12")]
    [InlineData("v.^.>v.^", "12")]
    [InlineData("v.^___v.^", "11")]
    [InlineData("wv.^.v.^", "")]
    [InlineData("wv.o.^", "")]
    public void EachPressIsOneTapAtMost(string script, string taps)
    {
        // Both devices share one reader, so the taps are cleared and each script ends with 0.8
        // seconds of rest. Without the rest, the last mouse tap could pair with the first touch.
        foreach (var touch in new[] { false, true })
        {
            _read.Taps = "";
            Play(script + "____", touch);
            // The device is part of both tuples so that a failure tells which one it was.
            Assert.Equal((touch, taps), (touch, _read.Taps));
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ADoubleClickThatClosesItsWindowDoesNotReachTheWorld(bool touch)
    {
        Play("wv.^", touch);
        // An empty rectangle takes the window away between the two halves of a double click. The
        // presses that follow at once on the same spot must give no tap; after 0.6 seconds of rest
        // one counts again.
        _read.Window = default;
        Play("wv.^.v.^", touch);
        Assert.Equal("", _read.Taps);
        Play("___wv.^", touch);
        Assert.Equal("1", _read.Taps);
    }

    [Fact]
    public void AnUnsteadyDoubleClickInTheWorldPressesNothingOnThePageThatItOpens()
    {
        _gui.Click(800, 400);
        _read.Window = new Rect(700, 300, 200, 200);
        // The window now lies under the pointer, but this click is 10 and 5 pixels from the first
        // and soon after it, so the button must not count it. The next one, 25 pixels lower, is a
        // click of its own.
        _gui.Click(810, 405);
        Assert.Equal(0, _read.Clicks);
        _gui.Click(810, 430);
        Assert.Equal(1, _read.Clicks);
    }

    [Theory]
    [InlineData(400, 50)]
    [InlineData(50, 0)]   // on the window
    public void TheRightButtonOnlyTurnsAndOnlyWhileItIsDown(int y, int turned)
    {
        _gui.Press(550, y, button: 1);
        _gui.Frame();
        // 50 pixels to the right, which turn the view by 50 when the press began at y 400 and by 0
        // when it began on the window at y 50.
        _gui.Move(600, y);
        _gui.Frame();
        Assert.Equal(default, _read.Stick);
        _gui.Release(button: 1);
        _gui.Frame();
        _gui.Move(900, y);
        _gui.Frame();
        Assert.Equal((new Vector2(turned, 0), ""), (_read.Look, _read.Taps));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void TheWayAfterTheReleaseTurnsNothing(int button)
    {
        _gui.Press(800, 400, button);
        _gui.Frame();
        _gui.Move(810, 400);
        _gui.Release(button);
        // This move falls into the same frame as the release, so the order of events within a
        // frame decides: 10 pixels count and the 300 after them don't.
        _gui.Move(1100, 300);
        _gui.Frame();
        Assert.Equal(new Vector2(10, 0), _read.Look);
    }

    [Fact]
    public void TheWheelZoomsOnlyOverTheWorld()
    {
        // The window comes first: its factor of 1 leaves Zoom untouched, so the second row can
        // expect exactly one step of 1.1.
        foreach (var (y, zoom) in new[] { (50, 1f), (400, 1.1f) })
        {
            _gui.Move(600, y);
            _gui.Wheel(1);
            _gui.Frame();
            Assert.Equal(zoom, _read.Zoom);
        }
    }

    [Theory]
    [InlineData(0.1f, true)]
    [InlineData(0.5f, false)]
    public void ASecondFingerZoomsOrLooksAbout(float after, bool pinch)
    {
        _gui.Touch(InputKind.TouchDown, 600, 400);
        _gui.Frame();
        // The time between the two fingers is split around the second touch. With 0.1 the pair
        // becomes a pinch; with 0.5 the first finger steers and the second turns the view.
        _gui.Frame(after / 2);
        _gui.Touch(InputKind.TouchDown, 700, 400, finger: 1);
        _gui.Frame(after / 2);
        _gui.Touch(InputKind.TouchMove, 500, 400);
        _gui.Touch(InputKind.TouchMove, 800, 400, finger: 1);
        _gui.Frame();

        Assert.False(Input.ButtonHeld(0));
        // The fingers go from 100 to 300 pixels apart, so the factor is (100 / 300) to the power
        // 1.6, about 0.17.
        Assert.Equal(pinch ? MathF.Pow(1 / 3f, 1.6f) : 1, _read.Zoom, 0.001f);
        // Without a pinch, the first finger's 100 pixels to the left give a stick of length 1, and
        // the second finger's 100 to the right are turned in full.
        Assert.Equal(pinch ? default : (new Vector2(-1, 0), new Vector2(100, 0)), (_read.Stick, _read.Look));
    }
}
