using Zq.Engine.Basics;
using Zq.Engine.Devices;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;

namespace Zq.Engine.UI;

/// <summary>
/// Runs the GUI passes of a window: one for every input event, front to back, then a layout and a repaint pass,
/// back to front. A layout pass goes before events too, unless the pointer has only moved. <see cref="Gui"/> and
/// <see cref="TextEdit"/> speak to the host that was made last.
/// </summary>
public sealed class GuiHost : IDisposable
{
    private readonly IGuiPainter _painter;
    private readonly List<Component> _components = [];
    private readonly GuiEvent _event = new();

    /// <summary>Draws onto the window, over what the cameras have left there.</summary>
    public GuiHost(Scene scene, GraphicsDevice device, ITextInput? textInput = null) : this(scene, new GuiPainter(device), textInput) { }

    internal GuiHost(Scene scene, IGuiPainter painter, ITextInput? textInput = null)
    {
        (Scene, _painter) = (scene, painter);
        Editor = new TextEditor(textInput ?? new NoTextInput());
        Events = new GuiEventQueue(Editor);
        _current = this;
        Input.TextHasFocus = false;
    }

    private static GuiHost? _current;
    internal static bool HasCurrent => _current != null;
    internal static GuiHost Current => _current ?? throw new InvalidOperationException("no GUI host was made");

    public Scene Scene { get; }
    public int Width { get; private set; }
    public int Height { get; private set; }

    /// <summary>The event of the running pass.</summary>
    internal GuiEvent? Event { get; private set; }
    internal bool Seen { get; private set; }
    internal GuiSpace Space { get; } = new();
    internal IGuiPainter Painter => _painter;
    internal GuiEventQueue Events { get; }
    internal TextEditor Editor { get; }

    /// <summary>Takes an event of the window; its pass runs in the next <see cref="Run"/>.</summary>
    public void Push(in InputEvent input) => Events.Push(input);

    /// <summary>All passes of a frame; after the cameras have drawn, since the repaint draws over them.</summary>
    /// <param name="seen">Without it the passes run all the same, for what they keep up to date, but paint nothing.</param>
    public void Run(int width, int height, bool seen = true)
    {
        (Width, Height, Seen) = (width, height, seen);
        Events.Clicks.BeginFrame(Time.RealNow);
        if (Events.HasMoreThanMoves)
        {
            // What has come or gone since the last frame isn't the player's doing, however busy he is.
            Events.Still(_event, GuiEventKind.Layout);
            Pass(frontToBack: false);
            Events.Clicks.ByHand();
        }
        while (Events.Next(_event)) Pass(frontToBack: true);
        Events.Clicks.Settle();
        Events.Still(_event, GuiEventKind.Layout);
        Pass(frontToBack: false);
        Events.Clicks.EndFrame();
        Events.Still(_event, GuiEventKind.Repaint);
        Editor.BeginPaint();
        if (seen) _painter.Begin(width, height);
        Pass(frontToBack: false);
        if (seen) _painter.End();
        Editor.EndPaint();
    }

    public void Dispose()
    {
        (_painter as IDisposable)?.Dispose();
        if (_current == this) (_current, Input.TextHasFocus) = (null, false);
    }

    private void Pass(bool frontToBack)
    {
        Scene.CollectGui(_components);
        var count = _components.Count;
        for (var i = 0; i < count; i++) Call(_components[frontToBack ? i : count - 1 - i]);
    }

    private void Call(Component component)
    {
        if (!component.IsLive) return;   // ended by an earlier one of this pass
        Event = _event;
        Space.Reset(Width, Height);
        (Gui.Color, Gui.Layer) = (Color.White, 0);
        try
        {
            ((IGuiPass)component).OnGui();
            if (Space.Depth > 0) throw new InvalidOperationException($"{Space.Depth} groups were left open");
        }
        catch (Exception e)
        {
            Log.Failure($"{component.GetType().Name} in its GUI pass ({_event.RawKind})", e, component.Object);
        }
        Event = null;
    }
}
