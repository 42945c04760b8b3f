using System.Diagnostics;
using SkiaSharp;
using Zq.Engine.Devices;
using Zq.Engine.Graphics;

namespace Zq.Bench;

/// <summary>
/// A window without vsync in which a scene draws its frames. Frames 60 to 359 are measured, each from its start to
/// the next one's; frame 360 is the picture.
/// </summary>
internal sealed class BenchScreen : IDisposable
{
    private const int Warm = 60, Last = 360;

    private readonly SdlWindow _window;

    /// <param name="args">Width, height and perhaps the file for the picture.</param>
    /// <param name="create">Makes the scene and gives what draws its frame f, which shows the time f / 60 s.</param>
    public static void Run(string name, string[] args, Func<BenchScreen, Action<int>> create)
    {
        if (args.Length < 2 || !int.TryParse(args[0], out var width) || !int.TryParse(args[1], out var height))
        {
            Console.Error.WriteLine($"bench {name} WIDTH HEIGHT [SCREENSHOT]");
            return;
        }
        using var screen = new BenchScreen(width, height);
        screen.Measure(name, create(screen), args.ElementAtOrDefault(2));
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

    private void Measure(string name, Action<int> draw, string? picture)
    {
        var starts = new long[Last + 1];
        long bytes = 0, calls = 0;
        var cpu = TimeSpan.Zero;
        for (var f = 0; f <= Last; f++)
        {
            starts[f] = Stopwatch.GetTimestamp();
            if (f == Warm) (bytes, calls, cpu) = (GC.GetAllocatedBytesForCurrentThread(), 0, Environment.CpuUsage.TotalTime);
            if (f == Last)
            {
                bytes = GC.GetAllocatedBytesForCurrentThread() - bytes;
                cpu = Environment.CpuUsage.TotalTime - cpu;
            }
            Device.BeginFrame();
            draw(f);
            if (f < Last) calls += Device.DrawCalls;
            else if (picture != null) Save(picture);
            _window.Present();
        }
        Print(name, starts, bytes, calls, cpu);
    }

    private void Print(string name, long[] starts, long bytes, long calls, TimeSpan cpu)
    {
        const int count = Last - Warm;
        var frames = new double[count];
        for (var i = 0; i < count; i++) frames[i] = Stopwatch.GetElapsedTime(starts[Warm + i], starts[Warm + i + 1]).TotalMilliseconds;
        Array.Sort(frames);
        Console.WriteLine($"{name} {Width}x{Height}  median {frames[count / 2]:0.00} ms  p95 {frames[count * 95 / 100]:0.00} ms  "
            + $"{bytes / count} bytes/frame  {calls / count} draws/frame  {cpu.TotalSeconds:0.00} s CPU");
    }

    private void Save(string path) => Save(Device, Width, Height, path);

    /// <summary>What the window shows, as a PNG file.</summary>
    public static unsafe void Save(GraphicsDevice device, int width, int height, string path)
    {
        fixed (byte* pixels = device.ReadScreen(width, height))
        {
            using var image = SKImage.FromPixels(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Opaque), (nint)pixels);
            using var png = image.Encode(SKEncodedImageFormat.Png, 100);
            File.WriteAllBytes(path, png.ToArray());
        }
    }

    public void Dispose()
    {
        Device.Dispose();
        _window.Dispose();
    }
}
