/*
 * Times complete steps of the stage's loop by the wall clock, with the sample world and a page of
 * widgets loaded. Run writes the sample data if the folder has no terrain, builds the scene, and
 * steps until the streamer has been idle long enough. After that it measures a fixed number of
 * steps and prints one line.
 */
using System.Diagnostics;
using Zq.Boot;
using Zq.Engine.Basics;
using Zq.Engine.Scenes;
using Zq.Sandbox.World;
using Zq.UI.Common;

using GameStage = Zq.Engine.App.Stage;

namespace Zq.Bench;

/// <summary>Whole frames of the game's own loop, from the system's events to the screen: the sample world with the widget page over it.</summary>
internal static class LoopBench
{
    private const int Warm = 300, Measured = 300;

    public static void Run(string[] args)
    {
        if (args.Length < 3 || !int.TryParse(args[0], out var width) || !int.TryParse(args[1], out var height))
        {
            Console.Error.WriteLine("bench loop WIDTH HEIGHT CLIENTDATA");
            return;
        }
        if (!Directory.Exists(Path.Combine(args[2], "Terrain"))) SampleWorld.Write(args[2]);
        Log.Least = LogLevel.Warning;
        using var stage = new GameStage("loop", width, height, vsync: false);
        var camera = WalkBench.Build(stage.Scene, args[2], out var streamer);
        (UiTex.Dir, UiTex.SystemDir) = (Path.Combine(args[2], "UI"), Path.Combine(args[2], "system"));
        new SceneObject("widgets").Add<WidgetPage>();
        // Counts idle frames in a row: if the streamer is busy after frame 299, the count starts
        // again from 0. Measuring thus begins with 300 frames behind it in which nothing was
        // loading.
        for (var quiet = 0; quiet < Warm; quiet = streamer.Busy ? 0 : quiet + 1)
        {
            WalkBench.Place(camera, streamer, 0.5f);
            stage.Loop.Step(1 / 60f);
        }

        // Allocated before the byte counter is read, so the array itself isn't counted.
        var frames = new double[Measured];
        var bytes = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < Measured; i++)
        {
            var start = Stopwatch.GetTimestamp();
            stage.Loop.Step(1 / 60f);
            frames[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        bytes = GC.GetAllocatedBytesForCurrentThread() - bytes;
        Array.Sort(frames);
        // Of 300 sorted times, index 150 is the median and 285 the 95th percentile, with 14 slower
        // ones above it. The draw calls are those of the last step, not a mean.
        Console.WriteLine($"loop {width}x{height}  median {frames[Measured / 2]:0.00} ms  p95 {frames[Measured * 95 / 100]:0.00} ms  {bytes / Measured} bytes/frame  {stage.Device.DrawCalls} draws");
    }
}
