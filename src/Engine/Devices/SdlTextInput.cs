using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Zq.Engine.Devices;

/// <summary>
/// The window's input method and clipboard. For digits and passwords the input method is off: Windows can be told so,
/// elsewhere the letters are read from the keys themselves. So are those of keys struck before text input has begun.
/// </summary>
internal sealed unsafe partial class SdlTextInput(SDL_Window* window) : ITextInput
{
    private const int LongestWaitMs = 10;

    private readonly bool _x11 = SDL_GetCurrentVideoDriver() == "x11";
    private bool _started, _stopping;

    public bool KeepsItsKeys => _x11;

    /// <summary>For the key that is taken out of the queue: a text event will say what it types.</summary>
    public bool TextFollows { private get; set; }

    public void Start(Rect caretBox, bool plain)
    {
        var density = MathF.Max(1, SDL_GetWindowPixelDensity(window));
        var area = new SDL_Rect
        {
            x = (int)(caretBox.X / density), y = (int)(caretBox.Y / density), w = (int)(caretBox.W / density), h = (int)(caretBox.H / density),
        };
        SDL_SetTextInputArea(window, &area, 0);
        if (_started) return;
        if (_stopping) StopNow();
        _started = true;
        if (plain && !OperatingSystem.IsWindows()) return;
        SDL_StartTextInput(window);
        Mark();
        if (plain) ImmAssociateContext(SDL_GetPointerProperty(SDL_GetWindowProperties(window), SDL_PROP_WINDOW_WIN32_HWND_POINTER, 0), 0);
    }

    public void Stop()
    {
        _started = false;
        _stopping = SDL_TextInputActive(window);
        if (!_x11) StopNow();
    }

    /// <summary>
    /// Before a frame's events. On X11 keys make a round trip through the input method; when the release of the key that
    /// ended the typing comes back after the stop, the first letter of the next text passes the input method by.
    /// </summary>
    public void FinishStop()
    {
        if (!_stopping) return;
        SDL_PumpEvents();
        for (var waited = 0; waited < LongestWaitMs && AnyKeyDown(); waited++)
        {
            SDL_Delay(1);
            SDL_PumpEvents();
        }
        StopNow();
    }

    /// <summary>
    /// After a frame's events. On X11 the input method loses the releases that come while it composes or just before it is
    /// stopped, and Shift or Alt would stay down. As long as it is at work they may still be on their way.
    /// </summary>
    public void ReleaseStuckKeys()
    {
        if (!_x11 || SDL_TextInputActive(window) || !AnyKeyDown()) return;
        Span<byte> reallyDown = stackalloc byte[32];
        XQueryKeymap(SDL_GetPointerProperty(SDL_GetWindowProperties(window), SDL_PROP_WINDOW_X11_DISPLAY_POINTER, 0), reallyDown);
        if (!reallyDown.ContainsAnyExcept((byte)0)) SDL_ResetKeyboard();
    }

    [LibraryImport("libX11.so.6")]
    private static partial int XQueryKeymap(nint display, Span<byte> bits);

    private void StopNow()
    {
        SDL_StopTextInput(window);
        Mark();
        _stopping = false;
    }

    /// <summary>Keys that wait in the queue were struck under the old rule: the new one holds for those behind this mark.</summary>
    private void Mark()
    {
        var mark = new SDL_Event { user = new SDL_UserEvent { type = (uint)SDL_EventType.SDL_EVENT_USER, code = SDL_TextInputActive(window) ? 1 : 0 } };
        SDL_PushEvent(&mark);
    }

    private static bool AnyKeyDown()
    {
        int count;
        var keys = SDL_GetKeyboardState(&count);
        return new ReadOnlySpan<byte>(keys, count).ContainsAnyExcept((byte)0);
    }

    public string GetClipboard() => SDL_GetClipboardText() ?? "";
    public void SetClipboard(string text) => SDL_SetClipboardText(text);

    /// <summary>What the key types, if no text event will say so; null for keys without a character.</summary>
    public string? Letter(in SDL_KeyboardEvent e)
    {
        const SDL_Keymod shortcut = SDL_Keymod.SDL_KMOD_CTRL | SDL_Keymod.SDL_KMOD_GUI | SDL_Keymod.SDL_KMOD_LALT;
        if (TextFollows || (e.mod & shortcut) != 0) return null;
        var key = SdlKeys.Of(e.scancode);
        if (key is >= Key.Pad0 and <= Key.Pad9 or Key.PadPeriod && (e.mod & SDL_Keymod.SDL_KMOD_NUM) == 0) return null;
        if (key is >= Key.Pad0 and <= Key.PadPeriod and not Key.PadEnter) return $"{"0123456789\r+-*/."[key - Key.Pad0]}";
        var code = (uint)SDL_GetKeyFromScancode(e.scancode, e.mod & ~SDL_Keymod.SDL_KMOD_CAPS, false);
        if (code is < ' ' or >= 0xD800 or 0x7F) return null;
        var letter = (char)code;
        // Shift turns Caps Lock round.
        if ((e.mod & SDL_Keymod.SDL_KMOD_CAPS) != 0) letter = char.IsUpper(letter) ? char.ToLowerInvariant(letter) : char.ToUpperInvariant(letter);
        return letter.ToString();
    }

    /// <summary>Without a context there is no input method, until text input starts anew.</summary>
    [LibraryImport("imm32")]
    private static partial nint ImmAssociateContext(nint window, nint context);
}
