using System.Collections.Concurrent;
using System.Text;
using System.Text.Json;

namespace Zq.Engine.Basics;

/// <summary>
/// Small values that outlive the program: integers and texts under text keys. <see cref="Flush"/> writes the
/// whole store beside the old file and then takes its place, so a crash leaves the old or the new one.
/// </summary>
public sealed class Preferences
{
    private static readonly JsonSerializerOptions Format = new()
    {
        WriteIndented = true, Encoder = System.Text.Encodings.Web.JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
    };

    private readonly string _path;
    private readonly Lock _writing = new();

    /// <summary>What isn't on the disk yet, over what is.</summary>
    private readonly ConcurrentDictionary<string, JsonElement> _changed = [];
    private volatile SortedDictionary<string, JsonElement> _values = new(StringComparer.Ordinal);

    public Preferences(string path)
    {
        _path = path;
        try
        {
            _values = Read();
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"preferences in {path} can't be read, starting with none: {e.Message}");
        }
    }

    public int GetInt(string key, int otherwise = 0) =>
        Find(key) is { ValueKind: JsonValueKind.Number } v && v.TryGetInt32(out var n) ? n : otherwise;

    public string GetText(string key, string otherwise = "") =>
        Find(key) is { ValueKind: JsonValueKind.String } v ? v.GetString()! : otherwise;

    public void Set(string key, int value) => _changed[key] = JsonSerializer.SerializeToElement(value);
    public void Set(string key, string value) => _changed[key] = JsonSerializer.SerializeToElement(value);

    private JsonElement Find(string key) => _changed.TryGetValue(key, out var v) || _values.TryGetValue(key, out v) ? v : default;

    /// <summary>On a worker, since the disk may take seconds. Only the program's end waits for it.</summary>
    public Task Flush() => Task.Run(Write);

    private void Write()
    {
        using var turn = _writing.EnterScope();
        var changed = _changed.ToArray();
        if (changed.Length == 0) return;
        try
        {
            // A second game in the same folder may have written other values meanwhile.
            var there = Read();
            foreach (var (key, value) in changed) there[key] = value;
            SafeFile.Write(_path, Encoding.UTF8.GetBytes(JsonSerializer.Serialize(there, Format)));
            _values = there;
            foreach (var written in changed) _changed.TryRemove(written);   // unless it has changed again
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"preferences can't be written to {_path}: {e.Message}");
        }
    }

    private SortedDictionary<string, JsonElement> Read()
    {
        var values = new SortedDictionary<string, JsonElement>(StringComparer.Ordinal);
        if (!File.Exists(_path)) return values;
        try
        {
            foreach (var (key, value) in JsonSerializer.Deserialize<Dictionary<string, JsonElement>>(File.ReadAllText(_path)) ?? [])
                values[key] = value;
        }
        catch (JsonException e)
        {
            Log.Warning($"preferences in {_path} are broken, starting with none: {e.Message}");
        }
        return values;
    }
}
