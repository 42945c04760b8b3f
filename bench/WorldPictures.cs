using System.Diagnostics;
using System.Globalization;
using Zq.Boot;
using Zq.Engine;
using Zq.Engine.App;
using Zq.Engine.Basics;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;
using Zq.World.Coords;
using Zq.World.Map;
using Zq.World.Render;

using GameStage = Zq.Engine.App.Stage;

namespace Zq.Bench;

/// <summary>
/// Pictures of places of the sample world for a person to look at. A view is "name x y height yaw pitch [tier [frames]]":
/// server coordinates from the market square, height above the ground, degrees. With frames the picture shows what stands
/// so many frames after the jump to there. The last word "shadows" lets the sun cast them.
/// </summary>
internal static class WorldPictures
{
    public static void Run(string[] args)
    {
        if (args.Length < 3)
        {
            Console.Error.WriteLine("bench pictures CLIENTDATA FOLDER VIEW...   a view: \"village 0 400 150 180 10 中\"");
            return;
        }
        Log.Least = LogLevel.Warning;
        using var stage = new GameStage("pictures", 1280, 720, vsync: false);
        var camera = WalkBench.Build(stage.Scene, args[0], out var streamer);
        Directory.CreateDirectory(args[1]);
        foreach (var view in args[2..]) Take(stage, camera, streamer, view.Split(' '), args[1]);
        streamer.Object.Destroy();
    }

    private static void Take(GameStage stage, Camera camera, WorldStreamer streamer, string[] view, string folder)
    {
        float Number(int i) => float.Parse(view[i], CultureInfo.InvariantCulture);
        var shadows = view[^1] == "shadows";
        if (shadows) view = view[..^1];
        var sun = stage.Scene.Atmosphere.Sun!;
        (sun.Shadows, sun.ShadowStrength) = (shadows ? SunShadows.Soft : SunShadows.Off, 0.45f);
        DisplayTiers.Set(view.ElementAtOrDefault(6) ?? "中");
        var (x, y) = (WorldCoords.OriginX + Number(1), WorldCoords.OriginY + Number(2));
        void Place()
        {
            var at = WorldCoords.ToScene(x, y, (streamer.HeightAt(x, y) ?? -3780) + Number(3));
            camera.LookAt(at, at + Rotations.Forward(Number(5), Number(4)));
        }
        Place();
        streamer.Prioritize(WorldStreamer.BlockX(x), WorldStreamer.BlockY(y));
        var frames = view.Length > 7 ? (int)Number(7) : int.MaxValue;
        do Frame(stage);
        while (--frames > 0 && (streamer.Busy || streamer.NearPending(x, y)));
        Place();
        if (streamer.Loaded.Values.FirstOrDefault(b => b.Terrain?.FogColor != null)?.Terrain?.FogColor is { } fog) DisplayTiers.ApplyFog(camera, fog);
        for (var i = 0; i < 12 && frames > 0; i++) Frame(stage);

        Draw(stage);   // takes the textures to the card
        stage.Device.ReadScreen(1, 1);
        var (clock, cpu) = (Stopwatch.StartNew(), Environment.CpuUsage.TotalTime);
        Draw(stage);
        stage.Device.ReadScreen(1, 1);
        Console.WriteLine($"{view[0]}: {clock.ElapsedMilliseconds} ms, {(Environment.CpuUsage.TotalTime - cpu).TotalMilliseconds:0} ms CPU, "
            + $"{stage.Device.DrawCalls} draws, {stage.Scene.Scenery.Count} things");
        Measurement.Save(stage.Device, stage.Window.Width, stage.Window.Height, Path.Combine(folder, view[0] + ".png"));
    }

    private static void Frame(GameStage stage)
    {
        Time.Advance(0.1f);
        var scene = stage.Scene;
        scene.Start();
        scene.Update();
        scene.Routines.Step();
        scene.AfterUpdate();
        scene.FlushDestroyed();
        Thread.Sleep(1);
    }

    private static void Draw(GameStage stage) => ((IFrameStages)stage).DrawCameras();
}
