using System.IO.Compression;

namespace Zq.Data.Common;

/// <summary>Zip files that are kept open so that their entries can be read when they are needed.</summary>
public sealed class OpenZips : IDisposable
{
    private readonly List<ZipArchive> _packs = [];
    private volatile Source? _source;

    private sealed record Source(Func<IEnumerable<string>> Paths, string Stamp);

    public int Count => _packs.Count;

    /// <summary>They are open, and one has come, gone or been replaced since. Any thread may ask.</summary>
    public bool Outdated => _source is { } source && source.Stamp != FileStamp.Of(source.Paths());

    /// <summary>The packs of a folder by name, so that the same one wins on every system.</summary>
    public static IEnumerable<string> In(string? folder, string pattern) =>
        Directory.Exists(folder) ? Directory.GetFiles(folder, pattern).Order(StringComparer.Ordinal) : [];

    /// <summary>Shows every entry to <paramref name="add"/>.</summary>
    /// <param name="failed">Gets the path of a pack that could not be opened or indexed; the others follow all the same.</param>
    public void Open(Func<IEnumerable<string>> paths, Action<ZipArchiveEntry> add, Action<string, Exception> failed)
    {
        string[] found = [.. paths()];
        _source = new Source(paths, FileStamp.Of(found));
        foreach (var path in found)
        {
            FileStream? file = null;
            try
            {
                // Shared, so that an update can replace the file while it is open here.
                file = new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete);
                var pack = new ZipArchive(file);
                _packs.Add(pack);
                file = null;
                foreach (var entry in pack.Entries) add(entry);
            }
            catch (Exception e)
            {
                file?.Dispose();
                failed(path, e);
            }
        }
    }

    public static byte[] Read(ZipArchiveEntry entry)
    {
        lock (entry.Archive)
        {
            using var from = entry.Open();
            using var bytes = new MemoryStream();   // grows with what really comes, whatever size the entry claims
            from.CopyTo(bytes);
            return bytes.ToArray();
        }
    }

    /// <summary>Closes them all; it may open others afterwards.</summary>
    public void Dispose()
    {
        foreach (var pack in _packs) pack.Dispose();
        _packs.Clear();
        _source = null;
    }
}
