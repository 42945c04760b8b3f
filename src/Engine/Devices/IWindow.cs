namespace Zq.Engine.Devices;

/// <summary>The place where the frames appear: a native window, or nothing at all in tests.</summary>
public interface IWindow : IDisposable
{
    /// <summary>Size of the drawing area in real pixels.</summary>
    int Width { get; }
    int Height { get; }

    bool CloseRequested { get; }

    /// <summary>Size of the whole display in points, of which each is two pixels at a display scale of 2.</summary>
    (int Width, int Height) Display { get; }

    /// <summary>Gives the window this drawing size in points, in windowed mode, in the middle of the display.</summary>
    void SetSize(int width, int height);

    /// <summary>Appends what happened since the last call, in order of arrival.</summary>
    void Poll(List<InputEvent> into);

    void Present();
}

/// <summary>A window of a given size that shows nothing; events come from <see cref="Events"/>.</summary>
public sealed class HeadlessWindow(int width, int height) : IWindow
{
    public List<InputEvent> Events { get; } = [];

    public int Width { get; private set; } = width;
    public int Height { get; private set; } = height;
    public bool CloseRequested { get; set; }
    public (int Width, int Height) Display { get; set; } = (1920, 1080);

    public void SetSize(int width, int height) => (Width, Height) = (width, height);

    public void Poll(List<InputEvent> into)
    {
        into.AddRange(Events);
        Events.Clear();
    }

    public void Present() { }
    public void Dispose() { }
}
