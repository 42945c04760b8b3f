using System.Collections.Concurrent;

namespace Zq.Data.Common;

/// <summary>
/// Turns a path as it stands in a data file into one on this disk. Data files write "\" or "/" and do not care
/// about case; a path that is rooted or leads out of its folder counts as a missing file. Any thread may ask.
/// </summary>
public static class ClientPaths
{
    private static readonly ConcurrentDictionary<string, Listing> Listings = new();
    private static readonly EnumerationOptions Everything = new() { IgnoreInaccessible = true, AttributesToSkip = 0 };

    private sealed record Listing(HashSet<string> Names, DataCaches.News News);

    /// <summary>The full path of an existing file under <paramref name="root"/>, or null when it is missing.</summary>
    public static string? Find(string? root, string? relative)
    {
        if (Within(root, relative) is not { } path) return null;
        if (File.Exists(path)) return path;
        if (OperatingSystem.IsWindows()) return null;

        return AnyCase(FullRoot(root), path) is { } found && File.Exists(found) ? found : null;
    }

    /// <summary>
    /// Where a file belongs under <paramref name="root"/>, whether it is there or not: for cache files, which keep the
    /// spelling of the data. Null when the path leads out.
    /// </summary>
    public static string? Within(string? root, string? relative)
    {
        if (string.IsNullOrEmpty(relative) || relative.AsSpan().IndexOfAny(':', '\0') >= 0) return null;

        var path = relative.Replace('\\', '/');
        if (path[0] == '/') return null;

        var folder = FullRoot(root);
        path = Path.GetFullPath(Path.Join(folder, path));
        var inside = path.Length > folder.Length + 1 && path.StartsWith(folder, StringComparison.Ordinal)
            && path[folder.Length] == Path.DirectorySeparatorChar;
        return inside ? path : null;
    }

    private static string FullRoot(string? root) =>
        Path.TrimEndingDirectorySeparator(Path.GetFullPath(string.IsNullOrEmpty(root) ? "." : root));

    private static string? AnyCase(string folder, string path)
    {
        foreach (var name in path[(folder.Length + 1)..].Split(Path.DirectorySeparatorChar))
        {
            var exact = Path.Join(folder, name);
            if (Path.Exists(exact)) folder = exact;
            else if (Directory.Exists(folder) && NamesIn(folder).TryGetValue(name, out var onDisk)) folder = Path.Join(folder, onDisk);
            else return null;
        }
        return folder;
    }

    // A listing holds until the next pack. One that was begun before the news of a pack may lack some of its files.
    private static HashSet<string> NamesIn(string folder)
    {
        if (Listings.TryGetValue(folder, out var known) && !known.News.Waits) return known.Names;

        var news = new DataCaches.News();
        news.Arrived();
        var names = new HashSet<string>(StringComparer.OrdinalIgnoreCase);
        foreach (var entry in Directory.EnumerateFileSystemEntries(folder, "*", Everything)) names.Add(Path.GetFileName(entry));
        Listings[folder] = new Listing(names, news);
        return names;
    }
}
