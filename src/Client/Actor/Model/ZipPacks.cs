using System.IO.Compression;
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
    private readonly List<ZipArchive> _archives = [];
    private Dictionary<string, ZipArchiveEntry>? _entries;

    public byte[]? Read(string name)
    {
        lock (_gate)
        {
            if (!(_entries ??= Open()).TryGetValue(name, out var entry)) return null;
            using var stream = entry.Open();
            using var bytes = new MemoryStream();   // grows with what really comes, whatever size the entry claims
            stream.CopyTo(bytes);
            return bytes.ToArray();
        }
    }

    /// <summary>The next read looks for the files again.</summary>
    public void Close()
    {
        lock (_gate)
        {
            foreach (var archive in _archives) archive.Dispose();
            _archives.Clear();
            _entries = null;
        }
    }

    private Dictionary<string, ZipArchiveEntry> Open()
    {
        var entries = new Dictionary<string, ZipArchiveEntry>(StringComparer.OrdinalIgnoreCase);
        foreach (var path in files())
        {
            FileStream? file = null;
            try
            {
                file = new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete);
                var archive = new ZipArchive(file, ZipArchiveMode.Read);
                foreach (var entry in archive.Entries) entries.TryAdd(nameOf(entry), entry);
                _archives.Add(archive);
            }
            catch (Exception e) when (e is IOException or InvalidDataException or UnauthorizedAccessException)
            {
                file?.Dispose();
                Log.Warning($"{tag} {path} 打不开：{e.Message}");
            }
        }
        return entries;
    }
}
