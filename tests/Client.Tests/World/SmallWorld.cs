/*
 * Gives the world tests a temporary data folder, a scene with a camera and helpers that write tiny
 * terrain, models and maps into it. A test writes its files, places the camera with Look or
 * Stream, and then steps Frame, Until or Settle while workers load. The constructor resets static
 * settings such as the tier, the origin and the geodata folder, so tests using it must not run
 * side by side. Dispose clears the scene before the folder is deleted.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Zq.Data.Common;
using Zq.Engine.Basics;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;
using Zq.Sandbox.World.Craft;
using Zq.World.Coords;
using Zq.World.Map;
using Zq.World.Render;

namespace Zq.Client.Tests.World;

/// <summary>A client-data folder of a few tiny files, a scene, and frames that pass as fast as they can.</summary>
internal sealed class SmallWorld : IDisposable
{
    /// <summary>Vertices a side of a terrain block, and their spacing.</summary>
    public const int Size = 8, Step = WorldStreamer.BlockSize / Size;

    public readonly string Data = Directory.CreateTempSubdirectory("zq-world").FullName;
    /// <summary>
    /// Made current before the constructor runs, because the camera's SceneObject is given no
    /// scene.
    /// </summary>
    public readonly Scene Scene = Scene.Current = new Scene();
    public readonly Camera Cam;
    public readonly List<string> Warnings = [];

    public SmallWorld()
    {
        DisplayTiers.Set(1);
        DisplayTiers.ClearEye();
        WorldCoords.SetOrigin(0, 0, 0);
        GeoData.Dir = Path.Combine(Data, "geodata");
        Cam = new SceneObject("Camera").Add<Camera>();
        Log.Written += Note;
    }

    private void Note(LogLevel level, string line)
    {
        // Locked because worker threads may log too. The lines are shown when Until gives up.
        if (level >= LogLevel.Warning) lock (Warnings) Warnings.Add(line);
    }

    public void Dispose()
    {
        Scene.Clear();
        // The event is static and would go on filling this list during later tests.
        Log.Written -= Note;
        TempFolder.Delete(Data);
    }

    // ---- files ----

    public string Write(string path, byte[] bytes)
    {
        // The path is relative to the data folder; the full one is returned. A file already there
        // is replaced.
        path = Path.Combine(Data, path);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllBytes(path, bytes);
        return path;
    }

    public void Write(string path, string text) => Write(path, System.Text.Encoding.UTF8.GetBytes(text));

    /// <summary>Ground of the given height (server z) by row and column, 1 unit = 256 words.</summary>
    public void Terrain(int bx, int by, Func<int, int, float> height, string more = "")
    {
        var name = WorldStreamer.Name(bx, by);
        var words = new ushort[Size * Size];
        // Height 0 is stored as 32768 and each unit adds one word, so 100 gives 32868. Fractions
        // are cut off.
        for (var i = 0; i < words.Length; i++) words[i] = (ushort)(32768 + height(i / Size, i % Size));
        Write($"Terrain/{name}/height.r16", MemoryMarshal.AsBytes<ushort>(words).ToArray());
        // The location in the file is the middle of the block, not its corner.
        var (x, y) = (WorldStreamer.LeftOf(bx) + WorldStreamer.BlockSize / 2, WorldStreamer.BottomOf(by) + WorldStreamer.BlockSize / 2);
        // The extra text follows the last property directly, so it must begin with a comma.
        Write($"Terrain/{name}/terrain.json",
            $$"""
            {"location":[{{x}},{{y}},0],"scale":[{{Step}},{{Step}},256],"size":[{{Size}}],
             "layers":[{"texture":"Grass.PNG","size":[512],"uScale":1}],"control":["c.png"]{{more}}}
            """);
        Write($"Terrain/{name}/c.png", new Picture(4, 4).ToPng());
        // All blocks share this layer picture. It is written in lower case although the json says
        // Grass.PNG.
        Write("Terrain/_layers/grass.png", new Picture(4, 4).ToPng());
    }

    /// <summary>A box of that half size, standing on its origin.</summary>
    public void Box(string file, float half, string texture = "wood", int pixels = 4)
    {
        var glb = new GlbWriter();
        var part = new GlbPart { Material = glb.Material(new Sandbox.World.Craft.GlbMaterial("m", glb.Image(texture, new Picture(pixels, pixels).ToPng()))) };
        // Five sides, as the bottom is left out. Each has its own four vertices, so that its
        // normals stay flat.
        foreach (var side in new[] { Vector3.UnitX, -Vector3.UnitX, Vector3.UnitZ, -Vector3.UnitZ, Vector3.UnitY })
        {
            // The top needs another axis, since the cross product of Y with itself is zero.
            var across = MathF.Abs(side.Y) > 0 ? Vector3.UnitX : Vector3.UnitY;
            var along = Vector3.Cross(side, across);
            var first = part.Positions.Count;
            foreach (var (a, b) in new[] { (-1, -1), (1, -1), (-1, 1), (1, 1) })
            {
                // Raised by half, the box reaches from 0 to twice that size: 20 gives a top at 40.
                part.Positions.Add((side + across * a + along * b) * half + new Vector3(0, half, 0));
                part.Normals.Add(side);
                part.Uvs.Add(new Vector2(a, b));
            }
            // Across times along gives the side's own direction, so both triangles run
            // counterclockwise seen from outside.
            part.Triangles.AddRange([first, first + 1, first + 2, first + 1, first + 3, first + 2]);
        }
        glb.Mesh(Path.GetFileNameWithoutExtension(file), [part]);
        Write(file, glb.ToArray());
    }

    public static string Thing(string file, float x, float y, float z = 0, float scale = 1) =>
        $$"""{"file":"{{file}}","zq":[{{x}},{{y}},{{z}}],"rot":[0,0,0,1],"scale":[{{scale}},{{scale}},{{scale}}]}""";

    /// <summary>
    /// Writes the block's whole file, so a second call for the same block replaces the first list.
    /// </summary>
    public void Things(int bx, int by, params string[] things) =>
        Write($"Maps/{WorldStreamer.Name(bx, by)}.json", $$"""{"objects":[{{string.Join(',', things)}}]}""");

    // ---- the world ----

    public WorldStreamer Stream(float x, float y, float z = 100)
    {
        // The camera is placed first, so the streamer's first frame already decides by the right
        // position.
        Look(x, y, z);
        var streamer = new SceneObject("地图块").Add<WorldStreamer>();
        (streamer.ClientData, streamer.Cam) = (Data, Cam);
        return streamer;
    }

    public void Look(float x, float y, float z = 100) => Cam.Object.Position = WorldCoords.ToScene(x, y, z);

    public void Frame(float seconds = 0.1f)
    {
        // Time moves first, so all steps see the same frame. Destroyed objects go last, when no
        // step of this frame can still need them.
        Time.Advance(seconds);
        Scene.Start();
        Scene.Update();
        Scene.Routines.Step();
        Scene.AfterUpdate();
        Scene.FlushDestroyed();
    }

    /// <summary>Frames until it is so; the test fails when it never is.</summary>
    public void Until(Func<bool> so, string what)
    {
        // Counted in real time: on a busy machine workers may take their turn late.
        var clock = System.Diagnostics.Stopwatch.StartNew();
        for (var i = 0; clock.Elapsed.TotalSeconds < 30; i++)
        {
            Frame();
            if (so()) return;
            // A short sleep now and then leaves the workers some processor time.
            if (i % 4 == 0) Thread.Sleep(1);
        }
        Assert.Fail($"never came: {what}. {string.Join(" | ", Warnings)}");
    }

    /// <summary>Until nothing has been loading for some decisions in a row.</summary>
    public void Settle(WorldStreamer streamer)
    {
        var quiet = 0;
        // One busy frame starts the count again; 16 quiet ones in a row are needed, as the
        // streamer can be idle for a moment between two decisions.
        Until(() => (quiet = streamer.Busy ? 0 : quiet + 1) > 15, "rest");
    }
}
