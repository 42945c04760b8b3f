using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Zq.Engine.Devices;

/// <summary>
/// The window's input method and clipboard. For digits and passwords the input method is off: Windows can be told so,
/// elsewhere the letters are read from the keys themselves.
/// </summary>
internal sealed unsafe partial class SdlTextInput(SDL_Window* window) : ITextInput
{
    private const int LongestWaitMs = 10;

    private readonly bool _x11 = SDL_GetCurrentVideoDriver() == "x11";
    private bool _started, _fromKeys, _stopping;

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
        _fromKeys = plain && !OperatingSystem.IsWindows();
        if (_fromKeys) return;
        SDL_StartTextInput(window);
        if (plain) ImmAssociateContext(SDL_GetPointerProperty(SDL_GetWindowProperties(window), SDL_PROP_WINDOW_WIN32_HWND_POINTER, 0), 0);
    }

    public void Stop()
    {
        _started = _fromKeys = false;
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
        _stopping = false;
    }

    private static bool AnyKeyDown()
    {
        int count;
        var keys = SDL_GetKeyboardState(&count);
        return new ReadOnlySpan<byte>(keys, count).ContainsAnyExcept((byte)0);
    }

    public string GetClipboard() => SDL_GetClipboardText() ?? "";
    public void SetClipboard(string text) => SDL_SetClipboardText(text);

    /// <summary>What the key types while no input method is on; null for keys without a character.</summary>
    public string? Typed(in SDL_KeyboardEvent e)
    {
        const SDL_Keymod shortcut = SDL_Keymod.SDL_KMOD_CTRL | SDL_Keymod.SDL_KMOD_GUI | SDL_Keymod.SDL_KMOD_LALT;
        if (!_fromKeys || (e.mod & shortcut) != 0) return null;
        if (SdlKeys.Of(e.scancode) is >= Key.Pad0 and <= Key.Pad9 and var digit)
            return (e.mod & SDL_Keymod.SDL_KMOD_NUM) != 0 ? ((int)(digit - Key.Pad0)).ToString() : null;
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
