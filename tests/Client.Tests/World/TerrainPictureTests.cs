/*
 * Draws small scenes with an offscreen device and reads single pixels back to check terrain
 * layers, water, faulty layer entries and clouds. The terrain tests write a block with SmallWorld,
 * change its terrain.json where needed, and let Draw load it, look at it from straight above and
 * return the pixels. Colours are chosen so that one pixel tells which texture was drawn. The last
 * test draws nothing and looks at a finished model's texture instead. Camera.WindowSize is static,
 * so it is kept at the start and put back at the end.
 */
using System.Numerics;
using Zq.Data.Common;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;
using Zq.Engine.Tests.Graphics;
using Zq.Sandbox.World.Craft;
using Zq.World.Coords;
using Zq.World.Map;
using Zq.World.Render;

namespace Zq.Client.Tests.World;

/// <summary>A block of twenty ground textures from above, on software GL.</summary>
public sealed class TerrainPictureTests : IDisposable
{
    /// <summary>
    /// Five maps of four channels hold the shares of twenty layers. The picture is ten times as
    /// wide as high, enough for a row of stripes.
    /// </summary>
    private const int Layers = 20, Width = 400, Height = 40, Maps = 5;

    // The maps reach one step of the grid beyond its last vertex, which in so coarse a grid is a good part of them.
    private const int StripesWide = 23;

    private readonly SmallWorld _w = new();
    private readonly Offscreen _screen = new(Width, Height);
    private readonly SceneRenderer _renderer;
    /// <summary>
    /// Read before a test changes the static value, as field initialisers run ahead of the
    /// constructor and the test.
    /// </summary>
    private readonly Vector2 _window = Camera.WindowSize;

    public TerrainPictureTests() => _renderer = new SceneRenderer(_screen.Device, _w.Scene);

    /// <summary>
    /// The scene is emptied while the renderer and the device still exist, then they go in the
    /// reverse order of their making.
    /// </summary>
    public void Dispose()
    {
        _w.Scene.Clear();
        _renderer.Dispose();
        _screen.Dispose();
        Camera.WindowSize = _window;
        _w.Dispose();
    }

    /// <summary>
    /// The layer number in base three, one digit per channel, with digits 0, 1, 2 as 0, 0.5, 1.
    /// Layer 14 is 2 + 1·3 + 1·9 and gives (1, 0.5, 0.5). No two numbers below 27 share a colour,
    /// so a pixel names its layer.
    /// </summary>
    private static Vector3 Colour(int layer) => new(layer % 3 / 2f, layer / 3 % 3 / 2f, layer / 9 / 2f);

    /// <summary>Twenty stripes from west to east, each all of one layer over the first, which lies everywhere; layer n is channel n % 4 of map n / 4.</summary>
    private void Stripes()
    {
        for (var layer = 0; layer < Layers; layer++)
        {
            var paint = new Picture(4, 4);
            for (var i = 0; i < 16; i++) paint.Set(i % 4, i / 4, Colour(layer));
            _w.Write($"Terrain/_layers/{layer}.png", paint.ToPng());
        }
        for (var map = 0; map < Maps; map++)
        {
            var shares = new Picture(StripesWide * 4, 4);
            for (var x = 0; x < shares.Width; x++)
                for (var y = 0; y < 4; y++)
                {
                    // The first layer gets a full share everywhere, so the others have to cover
                    // it.
                    if (map == 0) shares.Pixels[(y * shares.Width + x) * 4] = 255;
                    // A stripe is 4 pixels wide and a map serves four stripes, hence 16. At x = 37
                    // the map is 37 / 16 = 2 and the channel 37 / 4 % 4 = 1, which is layer 9.
                    // From x = 80 on no map matches, and the first layer lies there alone.
                    if (x / 16 == map) shares.Pixels[(y * shares.Width + x) * 4 + x / 4 % 4] = 255;
                }
            _w.Write($"Terrain/20_18/{map}.png", shares.ToPng());
        }
        string Listed(int count, Func<int, string> item) => string.Join(',', Enumerable.Range(0, count).Select(item));
        // Writes the usual block with one layer and one map; its JSON is then widened by replacing
        // text. The replaced strings must match what SmallWorld writes to the letter, since
        // Replace leaves the file as it is when it finds nothing.
        _w.Terrain(20, 18, (_, _) => 0);
        var file = Path.Combine(_w.Data, "Terrain/20_18/terrain.json");
        File.WriteAllText(file, File.ReadAllText(file)
            .Replace("""{"texture":"Grass.PNG","size":[512],"uScale":1}""", Listed(Layers, i => $$"""{"texture":"{{i}}.png","size":[512],"uScale":1}"""))
            .Replace("\"c.png\"", Listed(Maps, i => $"\"{i}.png\"")));
    }

    /// <summary>The block from above.</summary>
    private byte[] Draw(string name)
    {
        var terrain = TerrainBlock.Load(new SourceFiles(_w.Data), "20_18")!;
        (Camera.WindowSize, _w.Cam.Clear) = (new Vector2(Width, Height), CameraClear.Color);
        (_w.Cam.Near, _w.Cam.Far, _w.Cam.FieldOfView) = (10, 1e5f, 5);
        // Full white light, so that the pixels carry the colours of the textures and can be
        // compared with them.
        _w.Scene.Atmosphere.Ambient = Engine.Color.White;

        // Straight down from above the middle, server x to the right.
        float across = terrain.XAt(SmallWorld.Size - 1) - terrain.XAt(0), middle = (terrain.XAt(0) + terrain.XAt(SmallWorld.Size - 1)) / 2;
        // The height at which the block just fills the picture's width. The field of view of 5
        // degrees is vertical and the width is ten times the height, so the view spans 2 · tan
        // 2.5° · 10 = 0.87 of the camera's height, which puts it at about 1.15 times the width of
        // the block. So narrow a view keeps the perspective small.
        var up = across / (2 * MathF.Tan(float.DegreesToRadians(2.5f)) * Width / Height);
        _w.Cam.Object.Position = WorldCoords.ToScene(middle, middle, up);
        // The rows are the scene directions of the camera's axes: right is scene z, which is
        // server x; up is minus scene x, which is minus server y; forward is straight down.
        _w.Cam.Object.Rotation = Quaternion.CreateFromRotationMatrix(new Matrix4x4(0, 0, 1, 0, -1, 0, 0, 0, 0, -1, 0, 0, 0, 0, 0, 1));
        _w.Frame();
        _screen.Device.BeginFrame();
        _renderer.DrawCameras();
        // The pixels are fetched before the terrain goes, and the array outlives it.
        var picture = _screen.Read(name);
        terrain.Dispose();
        return picture;
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void All_twenty_layers_show_where_their_maps_say(bool card)
    {
        // Switched before any texture of the block is loaded, so the whole way from file to pixel
        // runs in that mode.
        if (card) _screen.Device.ActAsCard();
        Stripes();
        var picture = Draw("layers");
        // Sorts a channel into the three values Colour uses, with room for filtering and rounding:
        // a half arrives near 128 and falls between 60 and 236.
        static float Level(int light) => light < 60 ? 0 : light < 236 ? 0.5f : 1;
        for (var layer = 0; layer < Layers; layer++)
        {
            // The maps span Size steps of the grid but the picture Size - 1, so the middle of a
            // stripe is first turned into a grid column and then into a pixel. Layer 19 has its
            // middle at 19.5 / 23 = 0.85 of the maps, and a little further right in the picture.
            var column = (layer + 0.5f) / StripesWide * SmallWorld.Size - 0.125f;
            var (r, g, b) = Offscreen.At(picture, Width, (int)(column / (SmallWorld.Size - 1) * Width), Height / 2);
            Assert.Equal(Colour(layer), new Vector3(Level(r), Level(g), Level(b)));
        }
    }

    private static byte[] Plain(float red, float green, float blue)
    {
        var paint = new Picture(4, 4);
        for (var i = 0; i < 16; i++) paint.Set(i % 4, i / 4, new Vector3(red, green, blue));
        return paint.ToPng();
    }

    [Fact]
    public void Water_shows_its_frame_times_its_colour_and_a_faulty_entry_costs_only_itself()
    {
        _w.Write("Terrain/_water/w.png", Plain(0, 1, 1));
        // The first entry has no z and is dropped with a warning. The second covers the whole
        // block at 500, above the flat ground at 0. Frame (0, 1, 1) times baseColor (1, 1, 0.5) is
        // (0, 1, 0.5), so green is full and blue near 128.
        _w.Terrain(20, 18, (_, _) => 0, ""","water":[{"rect":[0,0,1,1]},{"rect":[0,0,32768,32768],"z":500,"baseColor":[1,1,0.5,1],"frames":["w.png"]}]""");
        var (r, g, b) = Offscreen.At(Draw("water"), Width, Width / 2, Height / 2);
        Assert.True(r < 30 && g > 225 && b is > 110 and < 150, $"{r} {g} {b}");
        Assert.Contains("缺 rect 或 z", Assert.Single(_w.Warnings));
    }

    /// <summary>
    /// Three ways to be wrong: a size of zero, a file that exists but is no picture, and a good
    /// picture outside the data folder, which has to count as not found.
    /// </summary>
    [Theory]
    [InlineData("\"size\":[512]", "\"size\":[0,0]", "缺 size")]
    [InlineData("Grass.PNG", "../20_18/height.r16", "读不了")]
    [InlineData("Grass.PNG", "{outside}", "找不到")]
    public void A_faulty_layer_is_logged_and_the_ground_stays(string sound, string faulty, string logged)
    {
        var outside = Path.GetTempFileName();
        File.WriteAllBytes(outside, Plain(1, 0, 0));
        _w.Terrain(20, 18, (_, _) => 0);
        var file = Path.Combine(_w.Data, "Terrain/20_18/terrain.json");
        // Forty steps up are more than the folder is deep, and further steps at the root stay
        // there, so the path ends at the real temporary file.
        var climb = string.Concat(Enumerable.Repeat("../", 40)) + outside.Replace('\\', '/');
        File.WriteAllText(file, File.ReadAllText(file).Replace(sound, faulty.Replace("{outside}", climb)));
        var (red, _, _) = Offscreen.At(Draw("faulty layer"), Width, Width / 2, Height / 2);
        File.Delete(outside);
        // The outside picture is pure red, so any red here would mean that it had been read.
        Assert.Equal(0, red);
        Assert.Contains(logged, Assert.Single(_w.Warnings));
    }

    /// <summary>
    /// A black picture has to let the blue sky through, with little red and much blue; a white one
    /// covers it and red rises too. Taken as opaque, the black one would leave hardly any blue.
    /// </summary>
    [Theory]
    [InlineData(0, 30, 90)]
    [InlineData(1, 220, 255)]
    public void Clouds_without_alpha_are_as_thick_as_they_are_bright(float grey, int leastRed, int mostRed)
    {
        _w.Write("Sky/WhiteCloud.png", Plain(grey, grey, grey));
        var sky = SkyDome.Apply(_w.Data, null, _w.Cam);
        Camera.WindowSize = new Vector2(Width, Height);
        // Looks almost straight up; the 1 beside the 10 keeps the direction off the vertical.
        _w.Cam.LookAt(default, new Vector3(0, 10, 1));
        _screen.Device.BeginFrame();
        _renderer.DrawCameras();
        var (red, _, blue) = Offscreen.At(_screen.Read("clouds"), Width, Width / 2, Height / 2);
        SkyDome.Release(sky);
        Assert.InRange(red, leastRed, mostRed);
        Assert.InRange(blue, 160, 255);
    }

    [Fact]
    public void A_finished_model_has_its_picture_on_the_card_alone_before_anything_is_drawn()
    {
        _w.Write("a.glb", SceneryTests.Painted(new Picture(256, 256).ToPng()));
        var prototype = ModelPrep.Finish(ModelPrep.Prepare(_w.Data, "a.glb", "rgba"));
        // Checked right after Finish, with no frame drawn in between, so the upload can't have
        // waited for the first drawing.
        Assert.Null(prototype.GetInChildren<MeshRenderer>().Single().Material!.MainTexture!.OwnPixels);
        ModelPrep.Release(prototype);
    }
}
