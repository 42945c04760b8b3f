namespace Zq.Engine.Devices;

public static class Browser
{
    /// <summary>Shows a web page; false when that failed. Any other kind of address might start a program, and is refused.</summary>
    public static bool Open(string? address) =>
        Uri.TryCreate(address, UriKind.Absolute, out var uri) && uri.Scheme is "http" or "https" && SDL.SDL3.SDL_OpenURL(uri.AbsoluteUri);
}
