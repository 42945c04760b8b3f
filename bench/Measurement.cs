/*
 * Holds the arguments of a scene benchmark and the loop that times it. Of turns the command line
 * into a record, or prints the usage and returns null, on which BenchScreen stops. Take draws
 * unmeasured frames first, then the measured ones, and at last one more for the picture. Wall
 * time, main thread time and the processor time of the whole process are kept apart, since threads
 * can work side by side and a frame may wait.
 */
using System.Diagnostics;
using SkiaSharp;
using Zq.Engine.Devices;
using Zq.Engine.Graphics;

namespace Zq.Bench;

/// <summary>One run of a scene. Frames 60 to 359 are measured, each from its start to the next one's; frame 360 is the picture.</summary>
internal sealed record Measurement(string Name, int Width, int Height, string? Picture)
{
    private const int Warm = 60, Last = 360, Count = Last - Warm;

    /// <param name="args">Width, height and perhaps the file for the picture.</param>
    public static Measurement? Of(string name, string[] args)
    {
        if (args.Length >= 2 && int.TryParse(args[0], out var width) && int.TryParse(args[1], out var height))
            return new Measurement(name, width, height, args.ElementAtOrDefault(2));
        Console.Error.WriteLine($"bench {name} WIDTH HEIGHT [SCREENSHOT]");
        return null;
    }

    /// <summary>Draws and shows all frames, and prints the line.</summary>
    public void Take(IWindow window, GraphicsDevice device, Action<int> draw)
    {
        var (frames, busy) = (new double[Count], new double[Count]);
        for (var f = 0; f < Warm; f++)
        {
            draw(f);
            window.Present();
        }

        var (cpu, calls, bytes) = (Environment.CpuUsage.TotalTime, 0L, GC.GetAllocatedBytesForCurrentThread());
        for (var i = 0; i < Count; i++)
        {
            var (thread, start) = (ThreadClock.Ms, Stopwatch.GetTimestamp());
            draw(Warm + i);
            // Presenting is inside the measured time, so waiting for the window counts in frames.
            // The thread clock beside it tells how much of that the main thread worked.
            window.Present();
            (frames[i], busy[i]) = (Stopwatch.GetElapsedTime(start).TotalMilliseconds, ThreadClock.Ms - thread);
            calls += device.DrawCalls;
        }
        (bytes, cpu) = (GC.GetAllocatedBytesForCurrentThread() - bytes, Environment.CpuUsage.TotalTime - cpu);

        // Comes after the counters are read, so neither this frame nor the PNG is in the figures.
        // It isn't presented, because Save reads it back from the device.
        draw(Last);
        if (Picture != null) Save(device, Width, Height, Picture);
        Console.WriteLine($"{Name} {Width}x{Height}  {Spread(frames)}  {bytes / Count} bytes/frame  {calls / Count} draws/frame  "
            + $"{cpu.TotalSeconds:0.00} s CPU  (main thread alone: {Spread(busy)})");
    }

    private static string Spread(double[] frames)
    {
        // Sorts the caller's array in place, so the order of the frames is lost. The indexes are
        // 150 and 285 of 300.
        Array.Sort(frames);
        return $"median {frames[Count / 2]:0.00} ms  p95 {frames[Count * 95 / 100]:0.00} ms";
    }

    /// <summary>What the window shows, as a PNG file.</summary>
    public static unsafe void Save(GraphicsDevice device, int width, int height, string path)
    {
        // The image refers to these pixels without copying them, so encoding has to finish while
        // the array is pinned.
        fixed (byte* pixels = device.ReadScreen(width, height))
        {
            using var image = SKImage.FromPixels(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Opaque), (nint)pixels);
            using var png = image.Encode(SKEncodedImageFormat.Png, 100);
            File.WriteAllBytes(path, png.ToArray());
        }
    }
}
