/*
 * Holds a table of JSON values in memory, filled once from the file when constructed. The getters
 * and setters work on that table alone, so a change reaches the disk only when Flush is called. A
 * dirty flag, raised by Set and Delete, lets Flush return at once when there is nothing new.
 */
using System.Text;
using System.Text.Json;

namespace Zq.Engine.App;

/// <summary>
/// Small values that outlive the program: integers and texts under text keys. <see cref="Flush"/> writes the
/// whole store beside the old file and then takes its place, so a crash leaves the old or the new one.
/// </summary>
public sealed class Preferences
{
    private static readonly JsonSerializerOptions Format = new() { WriteIndented = true, Encoder = System.Text.Encodings.Web.JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    private readonly string _path;
    /// <summary>
    /// Ordinal comparison makes keys case-sensitive and keeps the written order independent of
    /// culture.
    /// </summary>
    private readonly SortedDictionary<string, JsonElement> _values = new(StringComparer.Ordinal);
    private bool _dirty;

    public Preferences(string path)
    {
        _path = path;
        try
        {
            if (!File.Exists(path)) return;
            foreach (var (key, value) in JsonSerializer.Deserialize<Dictionary<string, JsonElement>>(File.ReadAllText(path)) ?? [])
                _values[key] = value;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or JsonException)
        {
            Log.Warning($"preferences in {path} can't be read, starting with none: {e.Message}");
        }
    }

    public bool Has(string key) => _values.ContainsKey(key);

    /// <summary>
    /// A value of another kind, or a number that isn't a 32-bit integer such as 3000000000, gives
    /// the fallback instead of throwing.
    /// </summary>
    public int GetInt(string key, int otherwise = 0) =>
        _values.TryGetValue(key, out var v) && v.ValueKind == JsonValueKind.Number && v.TryGetInt32(out var n) ? n : otherwise;

    public string GetText(string key, string otherwise = "") =>
        _values.TryGetValue(key, out var v) && v.ValueKind == JsonValueKind.String ? v.GetString()! : otherwise;

    public void Set(string key, int value) => Put(key, JsonSerializer.SerializeToElement(value));
    public void Set(string key, string value) => Put(key, JsonSerializer.SerializeToElement(value));

    /// <summary>
    /// Removing a missing key gives false, and the |= keeps a change that was already pending.
    /// </summary>
    public void Delete(string key) => _dirty |= _values.Remove(key);

    private void Put(string key, JsonElement value)
    {
        _values[key] = value;
        _dirty = true;
    }

    public void Flush()
    {
        if (!_dirty) return;
        try
        {
            SafeFile.Write(_path, Encoding.UTF8.GetBytes(JsonSerializer.Serialize(_values, Format)));
            // Cleared only after the write has succeeded, so after a caught failure the next Flush
            // tries again.
            _dirty = false;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"preferences can't be written to {_path}: {e.Message}");
        }
    }
}
