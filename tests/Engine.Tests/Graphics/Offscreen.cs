using SkiaSharp;
using Zq.Engine.Devices;
using Zq.Engine.Graphics;
using static SDL.SDL3;

namespace Zq.Engine.Tests.Graphics;

/// <summary>A real OpenGL context that nobody sees. Set ZQ_PICTURES to a folder to keep what was drawn, for a person's look.</summary>
internal sealed class Offscreen : IDisposable
{
    private readonly SdlWindow _window;

    public Offscreen(int width = 64, int height = 64)
    {
        (Width, Height) = (width, height);
        // That driver needs EGL, which Windows and macOS lack; they always have a desktop to hide a window on.
        if (OperatingSystem.IsLinux()) SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "offscreen");
        _window = new SdlWindow("test", width, height, vsync: false, hidden: true);
        Device = new GraphicsDevice(SdlWindow.GetProcAddress);
    }

    public int Width { get; }
    public int Height { get; }
    public GraphicsDevice Device { get; }

    /// <summary>The colour at a place counted from the top left.</summary>
    public static (int R, int G, int B) At(byte[] pixels, int width, int x, int y) =>
        (pixels[(y * width + x) * 4], pixels[(y * width + x) * 4 + 1], pixels[(y * width + x) * 4 + 2]);

    public byte[] Read(string name)
    {
        var pixels = Device.ReadScreen(Width, Height);
        Keep(name, pixels, Width, Height);
        return pixels;
    }

    public static unsafe void Keep(string name, byte[] pixels, int width, int height)
    {
        if (Environment.GetEnvironmentVariable("ZQ_PICTURES") is not { Length: > 0 } folder) return;
        Directory.CreateDirectory(folder);
        fixed (byte* p = pixels)
        {
            using var image = SKImage.FromPixels(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Opaque), (nint)p);
            using var data = image.Encode(SKEncodedImageFormat.Png, 100);
            File.WriteAllBytes(Path.Combine(folder, name + ".png"), data.ToArray());
        }
    }

    public void Dispose()
    {
        Assert.True(Device.CheckErrors("the test"));
        Device.Dispose();
        _window.Dispose();
    }
}
