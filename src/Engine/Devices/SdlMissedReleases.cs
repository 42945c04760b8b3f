using SDL;
using static SDL.SDL3;

namespace Zq.Engine.Devices;

/// <summary>
/// On X11 a button that is let go after the window has lost the focus stays down for SDL, which then drops its next press as
/// a repeat. This tells when that press has happened. Buttons are SDL's numbers, from 1.
/// </summary>
internal sealed unsafe class SdlMissedReleases(SDL_Window* window)
{
    // Elsewhere SDL makes up for the release by itself, and that would look like a click here.
    private readonly bool _needed = SDL_GetCurrentVideoDriver() == "x11";

    /// <summary>A bit for each button that is up, though not for SDL.</summary>
    private uint _missed;

    /// <summary>Of a release: whether its press was dropped, and hasn't been told by <see cref="Poll"/>.</summary>
    public bool LacksPress(int button)
    {
        var lacks = (_missed & 1u << button - 1) != 0;
        _missed &= ~(1u << button - 1);
        return lacks;
    }

    /// <summary>After a frame's events: the button whose dropped press is going on, or 0.</summary>
    public int Poll()
    {
        if (!_needed) return 0;
        if (SDL_GetKeyboardFocus() != window)
        {
            var believed = (uint)SDL_GetMouseState(null, null);
            if (believed != _missed) _missed |= believed & ~(uint)SDL_GetGlobalMouseState(null, null);
            return 0;
        }
        if (_missed == 0 || SDL_GetMouseFocus() != window) return 0;
        var down = _missed & (uint)SDL_GetGlobalMouseState(null, null);
        var button = (int)uint.TrailingZeroCount(down) + 1;
        return down != 0 && LacksPress(button) ? button : 0;
    }
}
