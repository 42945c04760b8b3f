namespace Zq.Boot;

/// <summary>
/// What a launcher could ask of a desktop window beyond its size. The window here is an ordinary one with the system's
/// frame, so all of it does nothing.
/// </summary>
public static class PcWindow
{
    public static bool IsBorderless => false;

    /// <summary>Single pixels of the window may be transparent.</summary>
    public static bool PerPixelAlpha => false;

    public static void Borderless(int width, int height) { }
    public static void SetShape(byte[]? mask, int width, int height) { }
    public static void Restore() { }
    public static void DragMove() { }
    public static void Minimize() { }
}
