using System.Numerics;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;
using Zq.Engine.Tests.Graphics;
using Zq.Sandbox.World.Craft;
using Zq.World.Coords;
using Zq.World.Map;

namespace Zq.Client.Tests.World;

/// <summary>A block of twenty ground textures from above, on software GL.</summary>
public sealed class TerrainPictureTests : IDisposable
{
    private const int Layers = 20, Width = 400, Height = 40, Maps = 5;

    // The maps reach one step of the grid beyond its last vertex, which in so coarse a grid is a good part of them.
    private const int StripesWide = 23;

    private readonly SmallWorld _w = new();
    private readonly Offscreen _screen = new(Width, Height);
    private readonly SceneRenderer _renderer;
    private readonly Vector2 _window = Camera.WindowSize;

    public TerrainPictureTests() => _renderer = new SceneRenderer(_screen.Device, _w.Scene);

    public void Dispose()
    {
        _w.Scene.Clear();
        _renderer.Dispose();
        _screen.Dispose();
        Camera.WindowSize = _window;
        _w.Dispose();
    }

    private static Vector3 Colour(int layer) => new(layer % 3 / 2f, layer / 3 % 3 / 2f, layer / 9 / 2f);

    /// <summary>Twenty stripes from west to east, each all of one layer; layer n is channel n % 4 of map n / 4.</summary>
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
                    if (x / 16 == map) shares.Pixels[(y * shares.Width + x) * 4 + x / 4 % 4] = 255;
            _w.Write($"Terrain/20_18/{map}.png", shares.ToPng());
        }
        string Listed(int count, Func<int, string> item) => string.Join(',', Enumerable.Range(0, count).Select(item));
        _w.Terrain(20, 18, (_, _) => 0);
        var file = Path.Combine(_w.Data, "Terrain/20_18/terrain.json");
        File.WriteAllText(file, File.ReadAllText(file)
            .Replace("""{"texture":"Grass.PNG","size":[512],"uScale":1}""", Listed(Layers, i => $$"""{"texture":"{{i}}.png","size":[512],"uScale":1}"""))
            .Replace("\"c.png\"", Listed(Maps, i => $"\"{i}.png\"")));
    }

    [Fact]
    public void All_twenty_layers_show_where_their_maps_say()
    {
        Stripes();
        var terrain = TerrainBlock.Load(_w.Data, "20_18")!;
        (Camera.WindowSize, _w.Cam.Clear) = (new Vector2(Width, Height), CameraClear.Color);
        (_w.Cam.Near, _w.Cam.Far, _w.Cam.FieldOfView) = (10, 1e5f, 5);
        _w.Scene.Atmosphere.Ambient = Engine.Color.White;

        // Straight down from above the middle, server x to the right.
        float across = terrain.XAt(SmallWorld.Size - 1) - terrain.XAt(0), middle = (terrain.XAt(0) + terrain.XAt(SmallWorld.Size - 1)) / 2;
        var up = across / (2 * MathF.Tan(float.DegreesToRadians(2.5f)) * Width / Height);
        _w.Cam.Object.Position = WorldCoords.ToScene(middle, middle, up);
        _w.Cam.Object.Rotation = Quaternion.CreateFromRotationMatrix(new Matrix4x4(0, 0, 1, 0, -1, 0, 0, 0, 0, -1, 0, 0, 0, 0, 0, 1));
        _screen.Device.BeginFrame();
        _renderer.DrawCameras();
        var picture = _screen.Read("layers");
        terrain.Dispose();

        static float Level(int light) => light < 60 ? 0 : light < 236 ? 0.5f : 1;
        for (var layer = 0; layer < Layers; layer++)
        {
            var column = (layer + 0.5f) / StripesWide * SmallWorld.Size - 0.125f;
            var (r, g, b) = Offscreen.At(picture, Width, (int)(column / (SmallWorld.Size - 1) * Width), Height / 2);
            Assert.Equal(Colour(layer), new Vector3(Level(r), Level(g), Level(b)));
        }
    }
}
