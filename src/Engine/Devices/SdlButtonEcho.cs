using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Zq.Engine.Devices;

/// <summary>
/// X tells of a button twice: first as the mouse's own, then as that of the pointer which it moves. The second one a window manager may
/// keep, as when it moves the window, or let through late, often when the button is up again: SDL then makes another click of it.
/// </summary>
internal static unsafe class SdlButtonEcho
{
    /// <summary>Marks the mouse's own for SDL to leave out. Of a pen, and of the wheel (buttons 4 to 7), SDL itself takes only that one.</summary>
    public static void Mark()
    {
        if (SDL_GetCurrentVideoDriver() == "x11") SDL_SetX11EventHook(&OnEvent, 0);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static SDLBool OnEvent(nint _, nint xEvent)
    {
        const int genericEvent = 35, buttonPress = 4, buttonRelease = 5, madeUpByX = 1 << 16;
        var e = (GenericEvent*)xEvent;
        if (e->Type != genericEvent || e->Kind is not (buttonPress or buttonRelease) || e->Data == 0) return true;
        var button = (DeviceEvent*)e->Data;
        // With this mark SDL leaves out a mouse's, but not a pen's.
        if (button->Device == button->Source && button->Number is < 4 or > 7) button->Flags |= madeUpByX;
        return true;
    }

    // As they lie in X's memory.
    private readonly record struct GenericEvent(int Type, nuint Serial, int Sent, nint Display, int Extension, int Kind, uint Cookie, nint Data);

    private record struct DeviceEvent(
        int Type, nuint Serial, int Sent, nint Display, int Extension, int Kind, nuint Time, int Device, int Source, int Number,
        nuint Root, nuint Window, nuint Child, double RootX, double RootY, double X, double Y, int Flags);
}
