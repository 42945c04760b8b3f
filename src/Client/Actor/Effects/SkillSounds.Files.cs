using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.IO.Compression;
using Zq.Actor.Model;
using Zq.Data.Common;
using Zq.Engine.Audio;
using Zq.World.Map;
using EngineLog = Zq.Engine.Basics.Log;

namespace Zq.Actor.Effects;

// The table of the skills' sounds, and the archives that hold them. Names are only ever looked up in those, never on the disk.
public sealed partial class SkillSounds
{
    /// <summary>So many of a table's sounds are read before they are heard.</summary>
    private const int MostAhead = 64;

    private const string TableFile = "技能声音.tsv";

    private static readonly ZipPacks Archives = new(() => OpenZips.In(Folder, "技能声音*.zip"), Index, Unreadable);
    private static readonly FileTable<Rows> Table = new(() => Folder, [TableFile], LoadTable);

    private readonly Dictionary<string, SoundClip?> _clips = new(StringComparer.OrdinalIgnoreCase);
    private readonly ParseQueue<SoundClip> _ahead = new(atOnce: 1);

    static SkillSounds() => DataCaches.Register(all: Archives.Close, misses: () => Archives.CloseIfOutdated());

    internal static string Folder => Path.Combine(FxLibrary.ClientDataDir ?? "", "Sounds");

    /// <summary>At the start and after every late pack, which ends all reading ahead: the time to ask for it anew.</summary>
    internal Action? FilesOpened { get; set; }

    private sealed class Rows
    {
        public readonly Dictionary<long, Row> ByKey = [];

        /// <summary>By skill: the levels that have a row.</summary>
        public readonly Dictionary<int, List<int>> Levels = [];

        public string[] Commonest = [];
    }

    /// <param name="Vol">255 is full.</param>
    public readonly record struct Snd(string Name, float Vol, float Rad);

    /// <summary>Shouts go by <see cref="VoiceIndex"/>.</summary>
    public sealed record Row(Snd[] Cast, Snd[] Shot, Snd[] Hit, string[]? CastVoice, string[]? ShotVoice)
    {
        internal IEnumerable<string> Names => [.. Cast.Concat(Shot).Concat(Hit).Select(sound => sound.Name), .. CastVoice ?? [], .. ShotVoice ?? []];
    }

    /// <summary>Has a worker read the table and open the archives.</summary>
    public static Task ReadAhead() => Table.ReadAhead();

    public static long Key(int id, int level) => (long)id << 16 | (ushort)level;

    /// <summary>The row of that level or of the next lower one that has any.</summary>
    public bool Find(int id, int level, [NotNullWhen(true)] out Row? row)
    {
        var found = level > 0 ? -1 : (ushort)level;
        if (level > 0 && Table.Value.Levels.TryGetValue(id, out var levels))
            foreach (var known in levels)
                if (known > 0 && known <= level) found = Math.Max(found, known);
        row = found < 0 ? null : Table.Value.ByKey.GetValueOrDefault(Key(id, found));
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
        if (clip != null || _clips.Count < Archives.Count + MostWaiting) _clips[name] = clip;   // a server can make up names without end
        return clip;
    }

    private static float Number(string? text, float fallback) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) && float.IsFinite(number) ? number : fallback;

    /// <summary>Those that are named most often.</summary>
    internal static string[] Commonest(IEnumerable<string> names) =>
        [.. names.CountBy(name => name).OrderByDescending(used => used.Value).Take(MostAhead).Select(used => used.Key)];

    /// <summary>Has a worker read these sounds.</summary>
    internal void ReadAhead(IEnumerable<string> names)
    {
        foreach (var name in names)
            if (!_clips.ContainsKey(name)) _ahead.Ask(name, ClipReader(name));
    }

    /// <summary>Again after every pack that arrives: it may bring the table or another archive.</summary>
    private void LoadFiles()
    {
        _ahead.Clear();
        foreach (var (name, clip) in _clips)
            if (clip == null) _clips.Remove(name);
        ReadAhead(Table.Value.Commonest);
        FilesOpened?.Invoke();
    }

    private static Rows LoadTable()
    {
        var (rows, path) = (new Rows(), Path.Combine(Folder, TableFile));
        try
        {
            if (!File.Exists(path)) EngineLog.Info("[技能声音] 没有 " + path);
            else foreach (var line in File.ReadLines(path)) AddRow(rows, line.Split('\t'));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Unreadable(path, e);
        }
        rows.Commonest = Commonest(rows.ByKey.Values.SelectMany(row => row.Names));
        EngineLog.Info($"[技能声音] 表 {rows.ByKey.Count} 行、声音档 {Archives.Count} 个");
        return rows;
    }

    private static void AddRow(Rows rows, string[] cells)
    {
        // This also leaves out empty lines and comments.
        if (cells.Length < 5 || !int.TryParse(cells[0], out var id) || !int.TryParse(cells[1], out var level)) return;
        if (!rows.Levels.TryGetValue(id, out var levels)) rows.Levels[id] = levels = [];
        if (!rows.ByKey.ContainsKey(Key(id, level))) levels.Add((ushort)level);
        rows.ByKey[Key(id, level)] = new Row(Snds(cells[2]), Snds(cells[3]), Snds(cells[4]), Shouts(5), Shouts(6));

        string[]? Shouts(int column) => cells.ElementAtOrDefault(column)?.Split(';');
    }

    /// <summary>Group/Group.name.wav is also found as Group/name.wav.</summary>
    private static void Index(Dictionary<string, ZipArchiveEntry> entries, ZipArchiveEntry entry)
    {
        var path = entry.FullName.Replace('\\', '/');
        entries[path] = entry;
        if (path.Length < 5) return;
        var (slash, dot) = (path.IndexOf('/'), path.LastIndexOf('.', path.Length - 5));
        if (slash >= 0 && slash < dot) entries.TryAdd(path[..(slash + 1)] + path[(dot + 1)..], entry);
    }

    private static string PathOf(string name) => (name.IndexOf('.') is > 0 and var dot ? name[..dot] + "/" + name[(dot + 1)..] : name) + ".wav";

    private static Func<SoundClip?> ClipReader(string name) => () => Archives.Read(PathOf(name)) is { } bytes ? Wav.Load(bytes, name) : null;

    private SoundClip? TakeClip(string name)
    {
        try
        {
            if (_ahead.Take(name, ClipReader(name)) is { } clip) return clip;
            if (Log) EngineLog.Info("[技能声音] 没有这个声音档 " + PathOf(name));
        }
        catch (Exception e)
        {
            Unreadable(name, e);
        }
        return null;
    }

    private static void Unreadable(string what, Exception e) => EngineLog.Warning("[技能声音] " + what + " 读不了：" + e.Message);

    private void FreeClips()
    {
        _ahead.Clear();
        foreach (var clip in _clips.Values) clip?.Dispose();
        _clips.Clear();
    }
}
