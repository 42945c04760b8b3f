/*
 * Turns SDL's scancodes, which name a key's place and not the letter printed on it, into the
 * engine's Key values through an array filled once. Key events get their Key here, and
 * SdlTextInput asks here which keys belong to the number pad; the letter a key types under the
 * current layout is found there through SDL.
 */
using SDL;

namespace Zq.Engine.Devices;

/// <summary>Places on the keyboard to the engine's keys.</summary>
internal static class SdlKeys
{
    private static readonly Key[] Table = Build();

    /// <summary>
    /// The cast turns a negative code into a huge number (-1 becomes 4294967295), so one comparison
    /// refuses both ends and the index can't throw.
    /// </summary>
    public static Key Of(SDL_Scancode code) => (uint)code < Table.Length ? Table[(int)code] : Key.None;

    private static Key[] Build()
    {
        // Places that nothing below fills keep the Key whose value is 0. A code of 512 or more in
        // the list would throw here, while the type is being initialised.
        var table = new Key[512];
        void Run(SDL_Scancode from, Key first, Key last)
        {
            // Holds only where both enums count up without gaps in the same order: A to Z is 26
            // steps, with i from 0 to 25. A key put inside such a range of Key would shift those
            // after it.
            for (var i = 0; i <= last - first; i++) table[(int)from + i] = (Key)((int)first + i);
        }
        Run(SDL_Scancode.SDL_SCANCODE_A, Key.A, Key.Z);
        Run(SDL_Scancode.SDL_SCANCODE_1, Key.D1, Key.D9);
        Run(SDL_Scancode.SDL_SCANCODE_F1, Key.F1, Key.F12);
        // Starts at 1 because SDL puts 0 behind 9, while Key has Pad0 before Pad1; the zeros are
        // therefore paired singly below.
        Run(SDL_Scancode.SDL_SCANCODE_KP_1, Key.Pad1, Key.Pad9);
        foreach (var (code, key) in new (SDL_Scancode, Key)[]
        {
            (SDL_Scancode.SDL_SCANCODE_0, Key.D0), (SDL_Scancode.SDL_SCANCODE_KP_0, Key.Pad0),
            (SDL_Scancode.SDL_SCANCODE_RETURN, Key.Return), (SDL_Scancode.SDL_SCANCODE_ESCAPE, Key.Escape),
            (SDL_Scancode.SDL_SCANCODE_BACKSPACE, Key.Backspace), (SDL_Scancode.SDL_SCANCODE_TAB, Key.Tab),
            (SDL_Scancode.SDL_SCANCODE_SPACE, Key.Space), (SDL_Scancode.SDL_SCANCODE_DELETE, Key.Delete),
            (SDL_Scancode.SDL_SCANCODE_INSERT, Key.Insert), (SDL_Scancode.SDL_SCANCODE_HOME, Key.Home),
            (SDL_Scancode.SDL_SCANCODE_END, Key.End), (SDL_Scancode.SDL_SCANCODE_PAGEUP, Key.PageUp),
            (SDL_Scancode.SDL_SCANCODE_PAGEDOWN, Key.PageDown), (SDL_Scancode.SDL_SCANCODE_UP, Key.Up),
            (SDL_Scancode.SDL_SCANCODE_DOWN, Key.Down), (SDL_Scancode.SDL_SCANCODE_LEFT, Key.Left),
            (SDL_Scancode.SDL_SCANCODE_RIGHT, Key.Right), (SDL_Scancode.SDL_SCANCODE_MINUS, Key.Minus),
            (SDL_Scancode.SDL_SCANCODE_EQUALS, Key.Equals), (SDL_Scancode.SDL_SCANCODE_LEFTBRACKET, Key.LeftBracket),
            (SDL_Scancode.SDL_SCANCODE_RIGHTBRACKET, Key.RightBracket), (SDL_Scancode.SDL_SCANCODE_BACKSLASH, Key.Backslash),
            (SDL_Scancode.SDL_SCANCODE_SEMICOLON, Key.Semicolon), (SDL_Scancode.SDL_SCANCODE_APOSTROPHE, Key.Quote),
            (SDL_Scancode.SDL_SCANCODE_GRAVE, Key.Backquote), (SDL_Scancode.SDL_SCANCODE_COMMA, Key.Comma),
            (SDL_Scancode.SDL_SCANCODE_PERIOD, Key.Period), (SDL_Scancode.SDL_SCANCODE_SLASH, Key.Slash),
            (SDL_Scancode.SDL_SCANCODE_LSHIFT, Key.LeftShift), (SDL_Scancode.SDL_SCANCODE_RSHIFT, Key.RightShift),
            (SDL_Scancode.SDL_SCANCODE_LCTRL, Key.LeftControl), (SDL_Scancode.SDL_SCANCODE_RCTRL, Key.RightControl),
            (SDL_Scancode.SDL_SCANCODE_LALT, Key.LeftAlt), (SDL_Scancode.SDL_SCANCODE_RALT, Key.RightAlt),
            (SDL_Scancode.SDL_SCANCODE_LGUI, Key.LeftCommand), (SDL_Scancode.SDL_SCANCODE_RGUI, Key.RightCommand),
            (SDL_Scancode.SDL_SCANCODE_CAPSLOCK, Key.CapsLock), (SDL_Scancode.SDL_SCANCODE_PRINTSCREEN, Key.PrintScreen),
            (SDL_Scancode.SDL_SCANCODE_PAUSE, Key.Pause), (SDL_Scancode.SDL_SCANCODE_KP_ENTER, Key.PadEnter),
            (SDL_Scancode.SDL_SCANCODE_KP_PLUS, Key.PadPlus), (SDL_Scancode.SDL_SCANCODE_KP_MINUS, Key.PadMinus),
            (SDL_Scancode.SDL_SCANCODE_KP_MULTIPLY, Key.PadMultiply), (SDL_Scancode.SDL_SCANCODE_KP_DIVIDE, Key.PadDivide),
            (SDL_Scancode.SDL_SCANCODE_KP_PERIOD, Key.PadPeriod),
        })
            table[(int)code] = key;
        return table;
    }
}
