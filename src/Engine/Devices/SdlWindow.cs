using System.Numerics;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Zq.Engine.Devices;

/// <summary>This machine can't show a window, or not the kind that is needed.</summary>
public sealed class NoWindowException(string message) : Exception(message);

/// <summary>A native window with an OpenGL 3.3 core context, and the operating system's events.</summary>
public sealed unsafe partial class SdlWindow : IWindow
{
    private readonly SDL_Window* _window;
    private readonly SDL_GLContextState* _context;
    private readonly SdlMissedReleases _missed;

    public SdlWindow(string title, int width, int height, bool vsync = true, bool hidden = false)
    {
        KeepFrameMemory();
        SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "1");
        // The text editor shows what is being composed; without the word the input method keeps it to itself.
        SDL_SetHint(SDL_HINT_IME_IMPLEMENTED_UI, "composition");
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO)) throw new NoWindowException($"no display: {SDL_GetError()}");
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DOUBLEBUFFER, 1);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 24);
        var flags = SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY;
        if (hidden) flags |= SDL_WindowFlags.SDL_WINDOW_HIDDEN;
        _window = SDL_CreateWindow(title, width, height, flags);
        if (_window == null) throw new NoWindowException($"no window: {SDL_GetError()}");
        _missed = new SdlMissedReleases(_window);
        SdlButtonEcho.Mark();
        _context = SDL_GL_CreateContext(_window);
        if (_context == null) throw new NoWindowException($"no OpenGL 3.3: {SDL_GetError()}");
        WaitsForDisplay = SDL_GL_SetSwapInterval(vsync ? 1 : 0) && vsync;
        TextInput = new SdlTextInput(_window);
        ReadSize();
        // The interface doesn't shrink below a pixel a unit, and its highest windows need this much.
        SDL_SetWindowMinimumSize(_window, Math.Min(Math.Min(width, Display.Width), 960), Math.Min(Math.Min(height, Display.Height), 540));
    }

    /// <summary>
    /// A software driver frees its memory after every frame. The C library would hand it back to the system and fetch it again,
    /// page by page; asked to, it keeps so much at hand.
    /// </summary>
    private static void KeepFrameMemory()
    {
        const int topPad = -2, bytes = 64 << 20;
        if (OperatingSystem.IsLinux() && NativeLibrary.TryLoad("libc.so.6", out _)) mallopt(topPad, bytes);   // others than glibc lack it
    }

    [LibraryImport("libc.so.6")]
    private static partial int mallopt(int parameter, int value);

    internal SdlTextInput TextInput { get; }
    public int Width { get; private set; } = 1;
    public int Height { get; private set; } = 1;
    public bool CloseRequested { get; private set; }

    /// <summary>As of the last <see cref="Poll"/>.</summary>
    public bool Minimised { get; private set; }

    /// <summary>The driver has agreed to show frames in step with the display.</summary>
    public bool WaitsForDisplay { get; }

    public (int Width, int Height) Display
    {
        get
        {
            var display = SDL_GetDisplayForWindow(_window);
            var mode = SDL_GetDesktopDisplayMode(display != 0 ? display : SDL_GetPrimaryDisplay());
            var (width, height) = mode == null ? (Width, Height) : (mode->w * mode->pixel_density, mode->h * mode->pixel_density);
            return ((int)(width / Scale), (int)(height / Scale));
        }
    }

    /// <summary>Pixels a point.</summary>
    private float Scale => MathF.Max(1, SDL_GetWindowDisplayScale(_window));

    /// <summary>Finds a GL function; what <c>GraphicsDevice</c> is created with.</summary>
    public static nint GetProcAddress(string name) => SDL_GL_GetProcAddress(name);

    public void SetSize(int width, int height)
    {
        // Some systems measure windows in points, others in pixels.
        var units = Scale / MathF.Max(1, SDL_GetWindowPixelDensity(_window));
        SDL_SetWindowFullscreen(_window, false);
        SDL_RestoreWindow(_window);
        SDL_SetWindowSize(_window, (int)(width * units), (int)(height * units));
        SDL_SetWindowPosition(_window, (int)SDL_WINDOWPOS_CENTERED, (int)SDL_WINDOWPOS_CENTERED);
        SDL_SyncWindow(_window);
        ReadSize();
    }

    public void Present()
    {
        // No screen sets the pace then: twenty frames a second keep the game going.
        if (Minimised) SDL_Delay(50);
        else SDL_GL_SwapWindow(_window);
    }

    public void Poll(List<InputEvent> into)
    {
        TextInput.FinishStop();
        SDL_Event e;
        while (SDL_PollEvent(&e))
        {
            if (e.Type == SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP && _missed.LacksPress(e.button.button)) AddPress(into, e.button);
            if (Translate(e) is { } translated) into.Add(translated);
            // It may open or close a text box, which decides what the next keys mean: they wait for the next frame.
            if (into is [.., { Kind: InputKind.KeyDown, Key: Key.Return or Key.PadEnter or Key.Escape, Repeat: false }]) break;
        }
        TextInput.ReleaseStuckKeys();
        var dropped = new SDL_MouseButtonEvent { button = (byte)_missed.Poll() };
        SDL_GetMouseState(&dropped.x, &dropped.y);
        AddPress(into, dropped);
        Minimised = (SDL_GetWindowFlags(_window) & SDL_WindowFlags.SDL_WINDOW_MINIMIZED) != 0;
    }

    private void AddPress(List<InputEvent> into, in SDL_MouseButtonEvent e)
    {
        if (Button(InputKind.Press, e) is { } press) into.Add(press);
    }

    /// <summary>Tells the player something when there is no window to draw it in; returns when he has read it.</summary>
    public static void Tell(string title, string text) => SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, title, text, null);

    // ---- events ----

    private InputEvent? Translate(in SDL_Event e)
    {
        switch (e.Type)
        {
            case SDL_EventType.SDL_EVENT_QUIT:
            case SDL_EventType.SDL_EVENT_WINDOW_CLOSE_REQUESTED:
                CloseRequested = true;
                return null;
            case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED:
            case SDL_EventType.SDL_EVENT_WINDOW_RESIZED:
                ReadSize();
                return null;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST: return new InputEvent(InputKind.FocusLost);
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                return Pointer(InputKind.PointerMove, e.motion.x, e.motion.y) with { FromTouch = e.motion.which == SDL_TOUCH_MOUSEID };
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN: return Button(InputKind.Press, e.button);
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP: return Button(InputKind.Release, e.button);
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                return Pointer(InputKind.Wheel, e.wheel.mouse_x, e.wheel.mouse_y) with { Delta = new Vector2(e.wheel.x, -e.wheel.y) };
            case SDL_EventType.SDL_EVENT_KEY_DOWN: return KeyEvent(InputKind.KeyDown, e.key) with { Text = TextInput.Letter(e.key) };
            case SDL_EventType.SDL_EVENT_KEY_UP: return KeyEvent(InputKind.KeyUp, e.key);
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                return new InputEvent(InputKind.Text) { Text = Marshal.PtrToStringUTF8((nint)e.text.text) ?? "" };
            case SDL_EventType.SDL_EVENT_TEXT_EDITING:
                return new InputEvent(InputKind.Composition) { Text = Marshal.PtrToStringUTF8((nint)e.edit.text) ?? "", Caret = Math.Max(0, e.edit.start) };
            case SDL_EventType.SDL_EVENT_USER:
                TextInput.TextFollows = e.user.code != 0;
                return null;
            case SDL_EventType.SDL_EVENT_FINGER_DOWN: return Finger(InputKind.TouchDown, e.tfinger);
            case SDL_EventType.SDL_EVENT_FINGER_MOTION: return Finger(InputKind.TouchMove, e.tfinger);
            case SDL_EventType.SDL_EVENT_FINGER_UP:
            case SDL_EventType.SDL_EVENT_FINGER_CANCELED: return Finger(InputKind.TouchUp, e.tfinger);
            default: return null;
        }
    }

    private InputEvent Pointer(InputKind kind, float x, float y) =>
        new(kind) { Pointer = new Vector2(x, y) * MathF.Max(1, SDL_GetWindowPixelDensity(_window)), Modifiers = Mods(SDL_GetModState()) };

    private InputEvent? Button(InputKind kind, in SDL_MouseButtonEvent e)
    {
        if (e.button is 0 or > 5) return null;
        var button = (int)e.button switch { 1 => 0, 3 => 1, 2 => 2, var more => more - 1 };
        return Pointer(kind, e.x, e.y) with { Button = button, FromTouch = e.which == SDL_TOUCH_MOUSEID };
    }

    private InputEvent Finger(InputKind kind, in SDL_TouchFingerEvent e) =>
        new(kind) { Pointer = new Vector2(e.x * Width, e.y * Height), Button = (int)((ulong)e.fingerID & 0x7FFFFFFF) };

    private static InputEvent KeyEvent(InputKind kind, in SDL_KeyboardEvent e) =>
        new(kind) { Key = SdlKeys.Of(e.scancode), Repeat = e.repeat, Modifiers = Mods(e.mod) };

    private static Modifiers Mods(SDL_Keymod m) =>
        ((m & SDL_Keymod.SDL_KMOD_SHIFT) != 0 ? Modifiers.Shift : 0) |
        ((m & SDL_Keymod.SDL_KMOD_CTRL) != 0 ? Modifiers.Control : 0) |
        ((m & SDL_Keymod.SDL_KMOD_ALT) != 0 ? Modifiers.Alt : 0) |
        ((m & SDL_Keymod.SDL_KMOD_GUI) != 0 ? Modifiers.Command : 0);

    private void ReadSize()
    {
        int w, h;
        SDL_GetWindowSizeInPixels(_window, &w, &h);
        // A minimised window has no size: what stands in the old one keeps its place.
        if (w > 0 && h > 0) (Width, Height) = (w, h);
    }

    public void Dispose()
    {
        SDL_GL_DestroyContext(_context);
        SDL_DestroyWindow(_window);
        SDL_Quit();
    }
}
