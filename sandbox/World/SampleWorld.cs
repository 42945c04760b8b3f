using System.Numerics;
using static Zq.Sandbox.World.Geography;

namespace Zq.Sandbox.World;

/// <summary>
/// An island of four world blocks, made by code: terrain, scenery, sky, sounds and music in the game's own file formats.
/// The same bytes come out every time.
/// </summary>
public static class SampleWorld
{
    /// <summary>The market square of the village: where new characters appear.</summary>
    public const int StartX = -84318, StartY = 244579, StartZ = -3630;

    /// <summary>Places by name in server coordinates, each on open ground.</summary>
    public static readonly (string Name, int X, int Y)[] Spots =
    [
        Spot("market square", default), Spot("west gate", new(-980, 80)), Spot("forest edge", new(190, 3000)), Spot("beach", new(-2600, 900)),
        Spot("temple hill", Temple + new Vector2(-440, 130)), Spot("monsters' field", new(5300, 1400)), Spot("forest ruins", Ruins + new Vector2(0, 200)),
        Spot("mountain pass", Pass), Spot("lake", new(22000, 2600)), Spot("autumn hamlet", Hamlet), Spot("blossom shrine", Shrine + new Vector2(-70, -440)),
    ];

    private static readonly Lazy<Land> _land = new(() => new Land());
    private static readonly Lazy<List<Obstacle>> _obstacles = new(() => Built().Obstacles);

    /// <summary>The ground, made once.</summary>
    public static Land Land => _land.Value;

    private static (string, int, int) Spot(string name, Vector2 p) => (name, (int)(p.X + Square.X), (int)(p.Y + Square.Y));

    /// <summary>Server z where a character stands: the ground, or a bridge above it.</summary>
    public static int HeightAt(int x, int y)
    {
        var p = new Vector2(x, y) - Square;
        float ground = Land.At(p);
        return (int)MathF.Round(Countryside.Decks.FirstOrDefault(d => d.Holds(p)) is { } deck ? MathF.Max(deck.Height, ground) : ground);
    }

    /// <summary>No building stands in the straight way between two points in server coordinates.</summary>
    public static bool CanWalk(int fromX, int fromY, int toX, int toY)
    {
        Vector2 from = new Vector2(fromX, fromY) - Square, to = new Vector2(toX, toY) - Square;
        foreach (var obstacle in _obstacles.Value)
            if (obstacle.Blocks(from, to)) return false;
        return true;
    }

    public static Task Run(string[] args)
    {
        if (args is [var folder]) Write(folder);
        else Console.WriteLine("world FOLDER");
        return Task.CompletedTask;
    }

    /// <summary>Writes the whole world below the client-data folder, over what an earlier run left there.</summary>
    public static void Write(string clientData)
    {
        string In(params string[] parts)
        {
            var path = Path.Combine([clientData, .. parts]);
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            return path;
        }
        var scenery = Built();
        var (land, ground) = (scenery.Land, scenery.Ground);
        Wilds.Grow(scenery);

        List<Action> work = [];
        foreach (var piece in Music.Pieces) work.Add(() => File.WriteAllBytes(In("music", piece.Name + ".ogg"), piece.ToOgg()));
        work.Add(() => File.WriteAllBytes(In("Sky", "WhiteCloud.png"), Sky.Clouds().ToPng()));
        work.Add(() => File.WriteAllBytes(In("Sky", "WhiteRing.png"), Sky.Ring().ToPng()));
        foreach (var cover in Enum.GetValues<Cover>())
            work.Add(() => File.WriteAllBytes(In("Terrain", "_layers", $"{cover}.png"), GroundTextures.Paint(cover).ToPng()));
        foreach (var (_, file, model) in Catalogue.All) work.Add(() => File.WriteAllBytes(In(file), model.ToGlb()));
        for (int frame = 0; frame < WaterTextures.Frames; frame++)
        {
            int f = frame;
            work.Add(() => File.WriteAllBytes(In("Terrain", "_water", WaterTextures.FrameName(f)), WaterTextures.Paint(f).ToPng()));
        }
        work.Add(() => File.WriteAllText(In("Maps", "门与船.json"), Doors.List(land)));
        work.Add(() => File.WriteAllText(In("Maps", "服务器摆设.json"), Throne.List()));
        foreach (var (name, ship) in Ships.Files) work.Add(() => File.WriteAllBytes(In("StaticMeshes", "Zq_ship_L01_S", name), ship()));
        foreach (var (name, scene) in Lobby.Scenes(scenery)) work.Add(() => File.WriteAllText(In("Maps", name), scene()));
        foreach (var sound in Sounds.All) work.Add(() => File.WriteAllBytes(In("Sounds", "ambient", sound.Name + ".wav"), sound.Write()));
        for (int row = FirstRow; row < FirstRow + Rows; row++)
            for (int column = FirstColumn; column < FirstColumn + Columns; column++)
            {
                int c = column, r = row;
                string block = $"{c}_{r}";
                work.Add(() => TerrainFiles.Write(Path.Combine(clientData, "Terrain", block), c, r, land, ground));
                work.Add(() => Geodata.Write(In("geodata", block + ".zqj"), c, r, land, Countryside.Decks));
                work.Add(() => File.WriteAllText(In("Maps", block + ".json"), scenery.List(c, r)));
                work.Add(() => File.WriteAllText(In("Maps", block + "-sounds.json"), Sounds.List(c, r, land)));
                work.Add(() => File.WriteAllText(In("Maps", block + "-music.json"), Music.List(c, r)));
            }
        Parallel.ForEach(System.Collections.Concurrent.Partitioner.Create(work,
            System.Collections.Concurrent.EnumerablePartitionerOptions.NoBuffering), job => job());
    }

    /// <summary>All that people have built, before anything grows between it.</summary>
    internal static Scenery Built()
    {
        var scenery = new Scenery(Land, new Ground(Land));
        Village.Build(scenery);
        Countryside.Build(scenery);
        return scenery;
    }
}
