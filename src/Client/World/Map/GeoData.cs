using System.Buffers.Binary;
using System.Diagnostics;
using Zq.Data.Common;
using Zq.Engine.Basics;

namespace Zq.World.Map;

/// <summary>
/// Ground heights on a grid of 16 units with several floors, finer than the terrain. One file covers one world
/// block; a worker reads it when the streamer takes the block up, and the main thread never waits for it.
/// </summary>
public static class GeoData
{
    public const int WorldMinX = -655360, WorldMinY = -589824;

    private const int BlocksPerSide = 256, BlockCount = BlocksPerSide * BlocksPerSide, Cells = 64;
    private const byte Flat = 0, Complex = 1, Multilayer = 2;

    // A floor counts as below the hint up to this much above it: a step, not a storey.
    private const int StepUp = 32;

    private static readonly Lock Gate = new();
    private static readonly Dictionary<int, Region> Regions = [];
    private static readonly Dictionary<int, object> Loading = [];

    // Main thread only. Forgotten when the content updater has brought new files.
    private static readonly HashSet<int> Missing = [];
    private static DataCaches.News _news;

    /// <summary>A file's bytes and where each of its block records begins.</summary>
    public sealed record Region(byte[] D, int[] Off);

    public static string Dir { get; set; } = "";

    public static int Loaded
    {
        get { lock (Gate) return Regions.Count; }
    }

    /// <summary>Starts reading a region on a worker, unless it is there, on its way or known to be missing.</summary>
    /// <param name="again">Its file has come or been replaced.</param>
    public static void Preload(int column, int row, bool again = false)
    {
        var (key, load) = (Key(column, row), new object());
        lock (Gate)
        {
            if (!again && (Regions.ContainsKey(key) || IsMissing(key) || Loading.ContainsKey(key))) return;
            Loading[key] = load;
        }
        var path = PathOf(column, row);
        Task.Run(() =>
        {
            var region = TryReadQuietly(path);
            lock (Gate)
            {
                // Unload, Clear and Get take the mark away, a later load replaces it: then nobody wants the result any more.
                if (Loading.GetValueOrDefault(key) != load) return;
                Loading.Remove(key);
                if (region != null) Regions[key] = region;
            }
        });
    }

    public static void Unload(int column, int row)
    {
        lock (Gate)
        {
            Regions.Remove(Key(column, row));
            Loading.Remove(Key(column, row));
        }
    }

    static GeoData() => DataCaches.Register(all: Clear);

    public static void Clear()
    {
        lock (Gate)
        {
            Regions.Clear();
            Loading.Clear();
        }
        Missing.Clear();
    }

    /// <summary>Ground height for the floor that fits the hint, or null where the region is not in memory.</summary>
    public static int? HeightIfLoaded(int x, int y, int zHint) =>
        Locate(x, y, out var column, out var row) && Held(Key(column, row)) is { } region ? HeightIn(region, x, y, zHint) : null;

    /// <summary>The same, but reads a region that is not in memory on the calling thread first.</summary>
    public static int? Height(int x, int y, int zHint) =>
        Locate(x, y, out var column, out var row) && Get(column, row) is { } region ? HeightIn(region, x, y, zHint) : null;

    public static Region? Get(int column, int row)
    {
        var key = Key(column, row);
        if (Held(key) is { } held) return held;
        if (IsMissing(key)) return null;

        var path = PathOf(column, row);
        if (!File.Exists(path))
        {
            Missing.Add(key);
            Log.Info($"[地理资料] 没有 {column}_{row}.zqj，这块退回用地形高度");
            return null;
        }
        var clock = Stopwatch.StartNew();
        try
        {
            var region = Parse(File.ReadAllBytes(path));
            lock (Gate)
            {
                Regions[key] = region;
                Loading.Remove(key);
            }
            Log.Info($"[地理资料] 读入 {column}_{row}.zqj（{region.D.Length / 1024} KB，{clock.ElapsedMilliseconds} 毫秒）");
            return region;
        }
        catch (Exception e)
        {
            Missing.Add(key);
            Log.Warning($"[地理资料] {column}_{row}.zqj 读坏了：{e.Message}");
            return null;
        }
    }

    /// <summary>Finds the records of a region file; raises an I/O error unless all of them lie whole within it.</summary>
    public static Region Parse(byte[] data)
    {
        var offsets = new int[BlockCount];
        var at = 0;
        for (var i = 0; i < BlockCount; i++)
        {
            offsets[i] = at;
            if (at >= data.Length) throw Cut();
            switch (data[at])
            {
                case Flat:
                    at += 3;
                    break;
                case Complex:
                    at += 1 + 2 * Cells;
                    break;
                case Multilayer:
                    at++;
                    for (var cell = 0; cell < Cells; cell++)
                    {
                        if (at >= data.Length) throw Cut();
                        at += 1 + 2 * data[at];
                    }
                    break;
                default:
                    throw new IOException("小块种类不对：" + data[at]);
            }
        }
        return at <= data.Length ? new Region(data, offsets) : throw Cut();
    }

    private static IOException Cut() => new("资料不完整");

    private static Region? TryReadQuietly(string path)
    {
        try
        {
            return File.Exists(path) ? Parse(File.ReadAllBytes(path)) : null;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    private static int Key(int column, int row) => column * 1000 + row;
    public static string FileOf(int column, int row) => $"{column}_{row}.zqj";
    private static string PathOf(int column, int row) => Path.Combine(Dir, FileOf(column, row));

    private static Region? Held(int key)
    {
        lock (Gate) return Regions.GetValueOrDefault(key);
    }

    private static bool IsMissing(int key)
    {
        if (_news.Arrived()) Missing.Clear();
        return Missing.Contains(key);
    }

    private static bool Locate(int x, int y, out int column, out int row)
    {
        column = (x - WorldMinX) >> 15;
        row = (y - WorldMinY) >> 15;
        return column >= 0 && row >= 0;
    }

    internal static int HeightIn(Region region, int x, int y, int zHint)
    {
        var gx = (x - WorldMinX) >> 4;
        var gy = (y - WorldMinY) >> 4;
        var data = region.D;
        var at = region.Off[((gx >> 3) & 255) * BlocksPerSide + ((gy >> 3) & 255)];
        var cell = (gx & 7) * 8 + (gy & 7);
        switch (data[at++])
        {
            case Flat:
                return BinaryPrimitives.ReadInt16LittleEndian(data.AsSpan(at));
            case Complex:
                return CellHeight(data, at + 2 * cell);
            default:
                while (cell-- > 0) at += 1 + 2 * data[at];
                return FloorFor(data, at, zHint);
        }
    }

    /// <summary>The highest floor not above the hint (a step allowed), else the nearest; 0 when the cell has none.</summary>
    private static int FloorFor(byte[] data, int at, int zHint)
    {
        var count = data[at++];
        if (count == 0) return 0;

        int? below = null;
        var nearest = 0;
        var distance = int.MaxValue;
        for (var i = 0; i < count; i++, at += 2)
        {
            var height = CellHeight(data, at);
            if (height <= zHint + StepUp && height > (below ?? int.MinValue)) below = height;
            if (Math.Abs(height - zHint) >= distance) continue;
            distance = Math.Abs(height - zHint);
            nearest = height;
        }
        return below ?? nearest;
    }

    // The low four bits say which ways out of the cell are open; the rest is twice the height.
    private static int CellHeight(byte[] data, int at) =>
        (short)(BinaryPrimitives.ReadUInt16LittleEndian(data.AsSpan(at)) & 0xFFF0) >> 1;
}
