using Zq.Engine.Devices;
using Zq.Engine.Graphics;

namespace Zq.Bench;

/// <summary>A window without vsync in which a bare scene draws its frames.</summary>
internal sealed class BenchScreen : IDisposable
{
    private readonly SdlWindow _window;

    /// <param name="args">Width, height and perhaps the file for the picture.</param>
    /// <param name="create">Makes the scene and gives what draws its frame f, which shows the time f / 60 s.</param>
    public static void Run(string name, string[] args, Func<BenchScreen, Action<int>> create)
    {
        if (Measurement.Of(name, args) is not { } measurement) return;
        using var screen = new BenchScreen(measurement.Width, measurement.Height);
        var draw = create(screen);
        measurement.Take(screen._window, screen.Device, f =>
        {
            screen.Device.BeginFrame();
            draw(f);
        });
    }

    private BenchScreen(int width, int height)
    {
        _window = new SdlWindow("bench", width, height, vsync: false);
        (Width, Height) = (width, height);
        Device = new GraphicsDevice(SdlWindow.GetProcAddress);
    }

    public int Width { get; }
    public int Height { get; }
    public GraphicsDevice Device { get; }

    public void Dispose()
    {
        Device.Dispose();
        _window.Dispose();
    }
}
