using System.Numerics;
using Zq.Engine.Basics;
using Zq.Engine.Devices;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;
using Zq.Engine.UI;

namespace Zq.Engine.App;

/// <summary>
/// The game without a window, for tests: events in, drawn things out. Input is queued as the window's would be and
/// seen by the next <see cref="Frame"/>, a whole one of the game's own loop. One at a time in a process.
/// </summary>
public sealed class HeadlessGui : IFrameStages, IDisposable
{
    private readonly GuiRecorder _list;
    private readonly GraphicsDevice? _device;
    private readonly SceneRenderer? _renderer;
    private readonly NoTextInput _text = new();
    private readonly Func<double> _clock = Time.Source;
    private readonly Scene _scene = Scene.Current;
    private readonly Vector2 _windowSize = Camera.WindowSize;
    private readonly SynchronizationContext? _context = SynchronizationContext.Current;
    private readonly FrameLoop _loop;
    private double _now = 1000;
    private Modifiers _modifiers;

    /// <param name="draw">Called in every pass, like a component's; or add components to <see cref="Scene"/> yourself.</param>
    /// <param name="device">With one, cameras and interface are really drawn.</param>
    public HeadlessGui(int width = 1280, int height = 720, Action? draw = null, GraphicsDevice? device = null)
    {
        Window = new HeadlessWindow(width, height);
        Time.Source = () => _now;
        Scene.Current = new Scene();
        _device = device;
        _renderer = device == null ? null : new SceneRenderer(device, Scene.Current);
        _list = new GuiRecorder(device == null ? null : new GuiPainter(device));
        Host = new GuiHost(Scene.Current, _list, _text);
        _loop = new FrameLoop(Window, Scene.Current, this);
        if (draw != null) new SceneObject("test").Add<DrawCall>().Draw = draw;
    }

    public GuiHost Host { get; }
    public Scene Scene => Host.Scene;
    public HeadlessWindow Window { get; }
    public Vector2 Pointer { get; private set; }

    /// <summary>What the last frame drew, from back to front.</summary>
    public IReadOnlyList<Drawn> Drawn => _list.Items;
    public string Clipboard { get => _text.GetClipboard(); set => _text.SetClipboard(value); }

    public bool InputMethodKeepsItsKeys { set => _text.KeepsItsKeys = value; }

    /// <summary>Where the input method would show its candidates; null while it is off.</summary>
    public Rect? CaretBox => _text.Active ? _text.CaretBox : null;

    public void Frame(float seconds = 1 / 60f)
    {
        _now += seconds;
        _loop.Step(seconds);
    }

    void IFrameStages.GuiInput(in InputEvent e) => Host.Push(e);
    void IFrameStages.SampleAnimation() => Scene.Animate();
    void IFrameStages.AfterPositions() => Scene.Simulate();

    void IFrameStages.DrawCameras()
    {
        _device?.BeginFrame();
        _renderer?.DrawCameras();
    }

    void IFrameStages.GuiPasses() => Host.Run(Window.Width, Window.Height);

    // ---- input ----

    public void Move(float x, float y) => Send(new InputEvent(InputKind.PointerMove) { Pointer = Pointer = new Vector2(x, y) });

    public void Press(float x, float y, int button = 0)
    {
        Pointer = new Vector2(x, y);
        Send(new InputEvent(InputKind.Press) { Pointer = Pointer, Button = button });
    }

    /// <summary>Moves with the button held.</summary>
    public void Drag(float x, float y) => Move(x, y);

    public void Release(int button = 0) => Send(new InputEvent(InputKind.Release) { Pointer = Pointer, Button = button });

    /// <summary>A look, then press and release, a frame each, as a person does.</summary>
    public void Click(float x, float y, int button = 0)
    {
        Look();
        PressAndRelease(x, y, button);
    }

    /// <summary>Clicks the middle of the topmost visible text.</summary>
    public void Click(string text)
    {
        Look();
        var at = (Find(text) ?? throw new InvalidOperationException($"\"{text}\" isn't on the screen")).Visible.Center;
        PressAndRelease(at.X, at.Y);
    }

    /// <summary>As long as it takes until a press counts for what is there now.</summary>
    public void Look()
    {
        Frame();
        Frame(0.22f);
    }

    private void PressAndRelease(float x, float y, int button = 0)
    {
        Press(x, y, button);
        Frame();
        Release(button);
        Frame();
    }

    /// <summary>A finger comes down, moves or is lifted. As in a window, the interface sees finger 0 as the left button.</summary>
    public void Touch(InputKind kind, float x, float y, int finger = 0)
    {
        Send(new InputEvent(kind) { Pointer = new Vector2(x, y), Button = finger });
        var asMouse = kind switch { InputKind.TouchDown => InputKind.Press, InputKind.TouchUp => InputKind.Release, _ => InputKind.PointerMove };
        if (finger == 0) Send(new InputEvent(asMouse) { Pointer = Pointer = new Vector2(x, y), FromTouch = true });
    }

    /// <param name="notches">Above 0 towards the user: down.</param>
    public void Wheel(float notches) => Send(new InputEvent(InputKind.Wheel) { Pointer = Pointer, Delta = new Vector2(0, notches) });

    /// <summary>By key, and what no key has by an input method: that is at work only while a box wants text.</summary>
    public void Type(string text)
    {
        foreach (var letter in text)
            if (char.IsAscii(letter)) Strike(char.IsAsciiDigit(letter) ? Key.D0 + (byte)(letter - '0') : Key.None, $"{letter}");
            else if (_text.BringsText) Send(new InputEvent(InputKind.Text) { Text = $"{letter}" });
    }

    public void KeyPress(Key key, Modifiers modifiers = Modifiers.None)
    {
        _modifiers = modifiers;
        Strike(key, modifiers != Modifiers.None ? null : key switch
        {
            >= Key.A and <= Key.Z => $"{(char)('a' + (key - Key.A))}",
            >= Key.D0 and <= Key.D9 => $"{key - Key.D0}",
            _ => null,
        });
        _modifiers = Modifiers.None;
    }

    private void Strike(Key key, string? letter)
    {
        Send(new InputEvent(InputKind.KeyDown) { Key = key, Text = _text.BringsText ? null : letter });
        if (_text.BringsText && letter != null) Send(new InputEvent(InputKind.Text) { Text = letter });
        Send(new InputEvent(InputKind.KeyUp) { Key = key });
    }

    /// <summary>What the input method shows; an empty text ends it, and <see cref="Type"/> then brings the result.</summary>
    public void Compose(string text, int? caret = null) => Send(new InputEvent(InputKind.Composition) { Text = text, Caret = caret ?? text.Length });

    public void Send(InputEvent input) => Window.Events.Add(input with { Modifiers = input.Modifiers | _modifiers });

    // ---- what is on the screen ----

    /// <summary>The topmost drawn text that reads so.</summary>
    public Drawn? Find(string text)
    {
        for (var i = Drawn.Count - 1; i >= 0; i--)
            if (Drawn[i].Text == text) return Drawn[i];
        return null;
    }

    public Drawn? FindTexture(string name)
    {
        for (var i = Drawn.Count - 1; i >= 0; i--)
            if (Drawn[i].Texture == name) return Drawn[i];
        return null;
    }

    public bool Shows(string text) => Find(text) != null;

    public void Dispose()
    {
        Scene.Clear();
        _renderer?.Dispose();
        Host.Dispose();
        Input.Reset();
        Time.Source = _clock;
        Scene.Current = _scene;
        Camera.WindowSize = _windowSize;
        SynchronizationContext.SetSynchronizationContext(_context);
    }

    private sealed class DrawCall : Component, IGuiPass
    {
        public Action? Draw;
        public void OnGui() => Draw?.Invoke();
    }
}
