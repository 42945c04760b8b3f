using Zq.Data.Common;
using Zq.Engine.Basics;
using Zq.Engine.Graphics;

namespace Zq.UI.Windows;

/// <summary>The map's pictures, each read and decoded once by a worker. One that was missing is tried again when a pack has come.</summary>
internal sealed class MapPictures
{
    private readonly Dictionary<string, Task<TiledPicture?>> _read = [];
    private DataCaches.News _packs;

    /// <summary>Null while it is being read, and when there is none.</summary>
    public TiledPicture? Get(string? folder, string name)
    {
        if (_packs.Arrived()) ForgetMisses();
        if (!_read.TryGetValue(name, out var reading)) _read[name] = reading = Start(Path.Combine(folder ?? "", name + ".jpg"), name);
        return reading.IsCompleted ? reading.Result : null;
    }

    /// <summary>What is asked for afterwards is read anew.</summary>
    public void Clear()
    {
        foreach (var reading in _read.Values)
            if (reading.IsCompleted) reading.Result?.Dispose();
        _read.Clear();
    }

    /// <summary>A worker that is still busy may have looked before the pack was there.</summary>
    private void ForgetMisses()
    {
        foreach (var (name, reading) in _read)
            if (!reading.IsCompleted || reading.Result == null) _read.Remove(name);
    }

    private static Task<TiledPicture?> Start(string path, string name) => Task.Run(() => Read(path, name));

    private static TiledPicture? Read(string path, string name)
    {
        if (!File.Exists(path))
        {
            Log.Warning("[地图] 找不到 " + path);
            return null;
        }
        try
        {
            return new TiledPicture(Texture.Decode(File.ReadAllBytes(path), name: name) ?? throw new InvalidDataException("不是图片"));
        }
        catch (Exception e)
        {
            Log.Warning($"[地图] 读不了 {name}：{e.Message}");
            return null;
        }
    }
}
