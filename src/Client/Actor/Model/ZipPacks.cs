using System.IO.Compression;
using Zq.Data.Common;
using Zq.Engine.Basics;

namespace Zq.Actor.Model;

/// <summary>
/// Several zip files as one table of entries by name, in any case. They are opened at the first read and stay open, until a
/// pack of client data changes them. Any thread may read.
/// </summary>
/// <param name="enter">Puts an entry under the names by which it is asked for; it sees the files in their order.</param>
/// <param name="failed">Gets the path of a file that can't be opened.</param>
internal sealed class ZipPacks(
    Func<IEnumerable<string>> files, Action<Dictionary<string, ZipArchiveEntry>, ZipArchiveEntry> enter, Action<string, Exception> failed)
{
    private readonly Lock _gate = new();
    private readonly OpenZips _archives = new();
    private Dictionary<string, ZipArchiveEntry>? _entries;

    /// <summary>Of the names.</summary>
    public int Count
    {
        get
        {
            lock (_gate) return Entries.Count;
        }
    }

    private Dictionary<string, ZipArchiveEntry> Entries => _entries ??= Open();

    /// <summary>The usual log line about a file that can't be opened.</summary>
    public static Action<string, Exception> Warn(string tag) => (path, e) => Log.Warning($"{tag} {path} 打不开：{e.Message}");

    public byte[]? Read(string name)
    {
        lock (_gate) return Entries.TryGetValue(name, out var entry) ? OpenZips.Read(entry) : null;
    }

    /// <summary>Another one after each time that a pack of client data has changed them.</summary>
    public int Edition { get; private set; }

    /// <summary>True when a pack of client data has changed them.</summary>
    public bool CloseIfOutdated()
    {
        if (!_archives.Outdated) return false;
        Close();
        Edition++;
        return true;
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
        _archives.Open(files, entry => enter(entries, entry), failed);
        return entries;
    }
}
