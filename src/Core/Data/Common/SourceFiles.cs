namespace Zq.Data.Common;

/// <summary>
/// The files of the client data that something was built from, or without. It is kept beside what was built:
/// <code>
/// _files = new SourceFiles(clientData);
/// _clouds = Read(_files.Find("Sky/WhiteCloud.png"));
/// if (_files.HaveChanged()) build it anew, with a new list
/// </code>
/// What has come or been replaced counts, a broken file doesn't. Main thread only.
/// </summary>
public sealed class SourceFiles(string folder)
{
    private readonly Dictionary<string, DateTime> _seen = new(StringComparer.Ordinal);
    private DataCaches.News _news = DataCaches.News.Unheard;
    private bool _changed;

    public string Folder => folder;

    /// <summary>The full path of a file, or null when it is missing.</summary>
    public string? Find(string? file)
    {
        var path = ClientPaths.Find(folder, file);
        if (file != null) _seen.TryAdd(file, TimeOf(path));
        return path;
    }

    /// <summary>A part was built before, from these.</summary>
    public void Add(SourceFiles part)
    {
        foreach (var (file, time) in part._seen) _seen.TryAdd(file, time);
    }

    /// <summary>The next question has to look at the disk.</summary>
    public bool WillLook => !_changed && _news.Waits;

    /// <summary>Looks once after the building, since a pack may have come meanwhile, and again after each pack. Free in between.</summary>
    public bool HaveChanged()
    {
        if (!_changed && _news.Arrived())
            foreach (var (file, time) in _seen) _changed |= TimeOf(ClientPaths.Find(folder, file)) != time;
        return _changed;
    }

    private static DateTime TimeOf(string? path) => path == null ? default : File.GetLastWriteTimeUtc(path);
}
