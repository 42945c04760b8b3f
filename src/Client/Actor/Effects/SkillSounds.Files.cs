using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.IO.Compression;
using EngineLog = Zq.Engine.Basics.Log;
using Zq.Actor.Model;
using Zq.Data.Common;
using Zq.Engine.Audio;
using Zq.World.Map;

namespace Zq.Actor.Effects;

// The table of the skills' sounds, and the archives that hold them. Names are only ever looked up in those, never on the disk.
public sealed partial class SkillSounds
{
    /// <summary>So many of a table's sounds are read before they are heard.</summary>
    private const int MostAhead = 64;

    private readonly Dictionary<long, Row> _rows = [];

    /// <summary>By skill: the levels that have a row.</summary>
    private readonly Dictionary<int, List<int>> _levels = [];

    private readonly Dictionary<string, ZipArchiveEntry> _zip = new(StringComparer.OrdinalIgnoreCase);
    private readonly Dictionary<string, SoundClip?> _clips = new(StringComparer.OrdinalIgnoreCase);
    private readonly OpenZips _archives = new();
    private readonly ParseQueue<SoundClip> _ahead = new(atOnce: 1);
    private string _folder = "";

    /// <summary>At the start and after every late pack, which ends all reading ahead: the time to ask for it anew.</summary>
    internal Action? FilesOpened { get; set; }

    /// <param name="Vol">255 is full.</param>
    public readonly record struct Snd(string Name, float Vol, float Rad);

    /// <summary>Shouts go by <see cref="VoiceIndex"/>.</summary>
    public sealed record Row(Snd[] Cast, Snd[] Shot, Snd[] Hit, string[]? CastVoice, string[]? ShotVoice)
    {
        internal IEnumerable<string> Names => [.. Cast.Concat(Shot).Concat(Hit).Select(sound => sound.Name), .. CastVoice ?? [], .. ShotVoice ?? []];
    }

    public static long Key(int id, int level) => (long)id << 16 | (ushort)level;

    /// <summary>The row of that level or of the next lower one that has any.</summary>
    public bool Find(int id, int level, [NotNullWhen(true)] out Row? row)
    {
        var found = level > 0 ? -1 : (ushort)level;
        if (level > 0 && _levels.TryGetValue(id, out var levels))
            foreach (var known in levels)
                if (known > 0 && known <= level) found = Math.Max(found, known);
        row = found < 0 ? null : _rows.GetValueOrDefault(Key(id, found));
        return row != null;
    }

    /// <summary>name@volume@radius;name…</summary>
    public static Snd[] Snds(string cell) => Array.ConvertAll(cell.Split(';', StringSplitOptions.RemoveEmptyEntries), text =>
    {
        var parts = text.Split('@');
        return new Snd(parts[0], Number(parts.ElementAtOrDefault(1), FullVolume), Number(parts.ElementAtOrDefault(2), CommonRadius));
    });

    public SoundClip? Clip(string name)
    {
        if (_clips.TryGetValue(name, out var known)) return known;
        var clip = TakeClip(name);
        if (clip != null || _clips.Count < _zip.Count + MostWaiting) _clips[name] = clip;   // a server can make up names without end
        return clip;
    }

    private static float Number(string? text, float fallback) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) && float.IsFinite(number) ? number : fallback;

    /// <summary>Again after every pack that arrives: it may bring the table or another archive.</summary>
    private void LoadFiles()
    {
        LoadTable(Path.Combine(_folder, "技能声音.tsv"));
        _ahead.Clear();
        _archives.Dispose();
        _zip.Clear();
        _archives.Open(_folder, "技能声音*.zip", Index, Unreadable);
        foreach (var (name, clip) in _clips)
            if (clip == null) _clips.Remove(name);
        EngineLog.Info($"[技能声音] 表 {_rows.Count} 行、声音档 {_zip.Count} 个");
        ReadAhead(_rows.Values.SelectMany(row => row.Names));
        FilesOpened?.Invoke();
    }

    /// <summary>A worker reads those that are named most often.</summary>
    internal void ReadAhead(IEnumerable<string> names)
    {
        foreach (var (name, _) in names.CountBy(name => name).OrderByDescending(used => used.Value).Take(MostAhead))
            if (!_clips.ContainsKey(name) && _zip.TryGetValue(PathOf(name), out var entry)) _ahead.Ask(name, () => Wav.Load(OpenZips.Read(entry), name));
    }

    private void LoadTable(string path)
    {
        if (!File.Exists(path))
        {
            EngineLog.Info("[技能声音] 没有 " + path);
            return;
        }
        try
        {
            foreach (var line in File.ReadLines(path)) AddRow(line.Split('\t'));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Unreadable(path, e);
        }
    }

    private void AddRow(string[] cells)
    {
        // This also leaves out empty lines and comments.
        if (cells.Length < 5 || !int.TryParse(cells[0], out var id) || !int.TryParse(cells[1], out var level)) return;
        if (!_levels.TryGetValue(id, out var levels)) _levels[id] = levels = [];
        if (!_rows.ContainsKey(Key(id, level))) levels.Add((ushort)level);
        _rows[Key(id, level)] = new Row(Snds(cells[2]), Snds(cells[3]), Snds(cells[4]), Shouts(5), Shouts(6));

        string[]? Shouts(int column) => cells.ElementAtOrDefault(column)?.Split(';');
    }

    /// <summary>Group/Group.name.wav is also found as Group/name.wav.</summary>
    private void Index(ZipArchiveEntry entry)
    {
        var path = entry.FullName.Replace('\\', '/');
        _zip[path] = entry;
        if (path.Length < 5) return;
        var (slash, dot) = (path.IndexOf('/'), path.LastIndexOf('.', path.Length - 5));
        if (slash >= 0 && slash < dot) _zip.TryAdd(path[..(slash + 1)] + path[(dot + 1)..], entry);
    }

    private static string PathOf(string name) => (name.IndexOf('.') is > 0 and var dot ? name[..dot] + "/" + name[(dot + 1)..] : name) + ".wav";

    private SoundClip? TakeClip(string name) => _ahead.Take(name, () => ReadClip(name));

    private SoundClip? ReadClip(string name)
    {
        var path = PathOf(name);
        try
        {
            if (_zip.TryGetValue(path, out var entry)) return Wav.Load(OpenZips.Read(entry), name);
            if (Log) EngineLog.Info("[技能声音] 没有这个声音档 " + path);
        }
        catch (Exception e)
        {
            Unreadable(name, e);
        }
        return null;
    }

    private static void Unreadable(string what, Exception e) => EngineLog.Warning("[技能声音] " + what + " 读不了：" + e.Message);

    private void CloseFiles()
    {
        _ahead.Clear();
        _archives.Dispose();
        _zip.Clear();
        foreach (var clip in _clips.Values) clip?.Dispose();
        _clips.Clear();
    }
}
