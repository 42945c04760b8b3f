using System.IO.Compression;
using Zq.Data.Common;
using Zq.Engine.Basics;

namespace Zq.Actor.Model;

/// <summary>
/// Several zip files as one table of entries by name, in any case; the first file that has a name wins. They are opened
/// at the first read and stay open. Any thread may read.
/// </summary>
/// <param name="tag">Begins the log line about a file that can't be opened.</param>
/// <param name="nameOf">The name under which an entry is asked for.</param>
internal sealed class ZipPacks(string tag, Func<IEnumerable<string>> files, Func<ZipArchiveEntry, string> nameOf)
{
    private readonly Lock _gate = new();
    private readonly OpenZips _archives = new();
    private Dictionary<string, ZipArchiveEntry>? _entries;

    public byte[]? Read(string name)
    {
        lock (_gate) return (_entries ??= Open()).TryGetValue(name, out var entry) ? OpenZips.Read(entry) : null;
    }

    /// <summary>The next read looks for the files again.</summary>
    public void Close()
    {
        lock (_gate)
        {
            _archives.Dispose();
            _entries = null;
        }
    }

    private Dictionary<string, ZipArchiveEntry> Open()
    {
        var entries = new Dictionary<string, ZipArchiveEntry>(StringComparer.OrdinalIgnoreCase);
        _archives.Open(files(), entry => entries.TryAdd(nameOf(entry), entry), (path, e) => Log.Warning($"{tag} {path} 打不开：{e.Message}"));
        return entries;
    }
}
