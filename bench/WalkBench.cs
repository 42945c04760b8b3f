/*
 * Leads a camera round the sample world and reports the cost of streaming its blocks. Run prepares
 * data and scene, with a window only if a size is given, then calls Round for each circuit and
 * finally destroys the streamer and prints what is left. Round places the camera, steps the scene
 * by hand in place of a frame loop, and records times for each frame. Build and Place hold the
 * scene setup and the route, and Build must come first because it sets the origin that Place
 * converts with.
 */
using System.Diagnostics;
using System.Numerics;
using System.Runtime;
using Zq.Boot;
using Zq.Engine.App;
using Zq.Engine.Basics;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;
using Zq.Sandbox.World;
using Zq.World.Coords;
using Zq.World.Map;
using Zq.World.Render;

using GameStage = Zq.Engine.App.Stage;

namespace Zq.Bench;

/// <summary>
/// A round over all four blocks of the sample world in two minutes of game time, again and again, so that each block
/// comes and goes every time. Prints what loading costs in a frame and what memory does from round to round.
/// </summary>
internal static class WalkBench
{
    /// <summary>
    /// 7200 frames a round, 1800 for each of the four sides.
    /// </summary>
    private const int RoundSeconds = 120, FramesPerSecond = 60;
    private const float EyeHeight = 200;

    // The middles of the blocks, in server coordinates.
    private static readonly Vector2[] Corners = [new(-81920, 245760), new(-49152, 245760), new(-49152, 278528), new(-81920, 278528)];

    public static void Run(string[] args)
    {
        if (args.Length < 1)
        {
            Console.Error.WriteLine("bench walk CLIENTDATA [ROUNDS] [WIDTH HEIGHT]   (without a size nothing is drawn)");
            return;
        }
        var rounds = args.Length > 1 ? int.Parse(args[1]) : 3;
        // Sample data is written only where no Terrain folder exists, so a folder already filled
        // is used as it is.
        if (!Directory.Exists(Path.Combine(args[0], "Terrain"))) SampleWorld.Write(args[0]);
        Log.Least = LogLevel.Warning;

        // Drawing needs both width and height; with a width alone stage stays null and the run
        // goes on without a window.
        using var stage = args.Length > 3 ? new GameStage("walk", int.Parse(args[2]), int.Parse(args[3]), vsync: false) : null;
        // Without a stage, the scene is made here and set as the current one by hand.
        var scene = stage?.Scene ?? (Scene.Current = new Scene());
        DisplayTiers.Set("低");   // its blocks go soonest
        var camera = Build(scene, args[0], out var streamer);
        for (var round = 1; round <= rounds; round++) Round(round, scene, stage, camera, streamer);

        streamer.Object.Destroy();
        // Objects marked by Destroy go only at the flush, so the counts below have to come after
        // it.
        scene.FlushDestroyed();
        Console.WriteLine($"torn down: {scene.Scenery.Count} things, {scene.Colliders.Count} colliders, "
            + $"{MapPlacer.LiveCount} models, {SharedTex.Count} textures, {Memory()}");
    }

    /// <summary>The sample world in the scene, with sky and fog, and a camera that it streams round.</summary>
    public static Camera Build(Scene scene, string clientData, out WorldStreamer streamer)
    {
        // Has to precede any ToScene call, since scene positions are relative to this origin.
        WorldCoords.SetOrigin(SampleWorld.StartX, SampleWorld.StartY, 0);
        (GeoData.Dir, TexCache.Root) = (Path.Combine(clientData, "geodata"), clientData);
        var camera = Viewpoint.Camera();
        SkyDome.Apply(clientData, Viewpoint.Sun(50, 150), camera);
        DisplayTiers.ApplyFog(camera, scene.Atmosphere.FogColor);
        streamer = new SceneObject("地图块").Add<WorldStreamer>();
        (streamer.ClientData, streamer.Cam) = (clientData, camera);
        return camera;
    }

    private static void Round(int round, Scene scene, GameStage? stage, Camera camera, WorldStreamer streamer)
    {
        var frames = new (double Ms, double Cpu, double Jit, double Pause, string Job)[RoundSeconds * FramesPerSecond];
        double drawing = 0;
        var clock = Stopwatch.StartNew();
        var collections = GC.CollectionCount(2);
        for (var f = 0; f < frames.Length; f++)
        {
            // Frame 2700 gives 2700 / 7200 · 4 = 1.5, halfway along the second side. Placing comes
            // before the clocks are read, so its height lookup isn't charged to the frame.
            Place(camera, streamer, (float)f / frames.Length * Corners.Length);
            var (pause, jit) = (GC.GetTotalPauseDuration(), JitInfo.GetCompilationTime(currentThread: true));
            var (start, cpu) = (Stopwatch.GetTimestamp(), ThreadClock.Ms);
            // Time goes first, so that the updates see the new frame; destroyed objects are
            // removed last, within the measured span.
            Time.Advance(1f / FramesPerSecond);
            scene.Start();
            scene.Update();
            scene.Routines.Step();
            scene.AfterUpdate();
            scene.FlushDestroyed();
            frames[f] = (Stopwatch.GetElapsedTime(start).TotalMilliseconds, ThreadClock.Ms - cpu,
                (JitInfo.GetCompilationTime(currentThread: true) - jit).TotalMilliseconds,
                (GC.GetTotalPauseDuration() - pause).TotalMilliseconds, streamer.JobText);
            if (stage != null)
            {
                // Drawing has its own clock and only its maximum is kept; it isn't part of the
                // frame work.
                start = Stopwatch.GetTimestamp();
                ((IFrameStages)stage).DrawCameras();
                stage.Window.Present();
                drawing = Math.Max(drawing, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            }
            // Workers get their time, though nobody waits for a screen.
            if (streamer.Busy) Thread.Sleep(3);
        }
        // Sorted from the longest down: of 7200 entries index 0 is the worst, 72 the p99 and 3600
        // the median. Where ThreadClock gives 0, the order says nothing and these figures are 0.
        Array.Sort(frames, static (a, b) => b.Cpu.CompareTo(a.Cpu));   // what a busy machine adds doesn't count
        Console.WriteLine($"round {round}: {clock.Elapsed.TotalSeconds:0.0} s, frame work median {frames[frames.Length / 2].Cpu:0.000} ms, "
            + $"p99 {frames[frames.Length / 100].Cpu:0.00} ms, worst "
            + string.Join(", ", frames.Take(5).Select(w => $"{w.Ms:0.0} (processor {w.Cpu:0.0}, compiler {w.Jit:0.0}, collector {w.Pause:0}; {w.Job})"))
            + (stage != null ? $", slowest drawing {drawing:0} ms" : ""));
        // Collects first, so that the counts after it show what is still held rather than what
        // waits for collection. The number of full collections includes this one and those that
        // Memory forces.
        GC.Collect();
        Console.WriteLine($"  {Memory()}, {streamer.Loaded.Count} blocks, {scene.Scenery.Count} things, {MapPlacer.LiveCount} models, "
            + $"{SharedTex.Count} textures, {GC.CollectionCount(2) - collections} full collections");
    }

    /// <summary>
    /// The whole part of corner picks the side and the fraction the point on it: 3.5 is midway
    /// between the last corner and the first, and 5.25 wraps to a quarter of side 1.
    /// </summary>
    public static void Place(Camera camera, WorldStreamer streamer, float corner)
    {
        var i = (int)corner % Corners.Length;
        var (from, to) = (Corners[i], Corners[(i + 1) % Corners.Length]);
        var at = Vector2.Lerp(from, to, corner - (int)corner);
        // Where no height is known the ground counts as -3000, which puts the eye at -2800.
        var eye = WorldCoords.ToScene(at.X, at.Y, (streamer.HeightAt(at.X, at.Y) ?? -3000) + EyeHeight);
        // ToScene works relative to the origin, so the origin is added to the difference to get a
        // direction instead of a place. The view therefore follows the side and turns at once at a
        // corner.
        var ahead = WorldCoords.ToScene(to.X - from.X + WorldCoords.OriginX, to.Y - from.Y + WorldCoords.OriginY, 0);
        camera.LookAt(eye, eye + ahead);
    }

    /// <summary>
    /// GetTotalMemory(true) collects before it answers, so calling this is slow and belongs outside
    /// the timed frames. The shift by 20 turns bytes into MB.
    /// </summary>
    private static string Memory() => $"managed {GC.GetTotalMemory(true) >> 20} MB, process {Environment.WorkingSet >> 20} MB";
}
