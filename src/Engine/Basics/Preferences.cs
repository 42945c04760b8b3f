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
    private readonly HashSet<string> _changed = [];
    private SortedDictionary<string, JsonElement> _values = new(StringComparer.Ordinal);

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
        _values.TryGetValue(key, out var v) && v.ValueKind == JsonValueKind.Number && v.TryGetInt32(out var n) ? n : otherwise;

    public string GetText(string key, string otherwise = "") =>
        _values.TryGetValue(key, out var v) && v.ValueKind == JsonValueKind.String ? v.GetString()! : otherwise;

    public void Set(string key, int value) => Put(key, JsonSerializer.SerializeToElement(value));
    public void Set(string key, string value) => Put(key, JsonSerializer.SerializeToElement(value));

    private void Put(string key, JsonElement value)
    {
        _values[key] = value;
        _changed.Add(key);
    }

    public void Flush()
    {
        if (_changed.Count == 0) return;
        try
        {
            // A second game in the same folder may have written other values meanwhile.
            var there = Read();
            foreach (var key in _changed) there[key] = _values[key];
            _values = there;
            SafeFile.Write(_path, Encoding.UTF8.GetBytes(JsonSerializer.Serialize(_values, Format)));
            _changed.Clear();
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
