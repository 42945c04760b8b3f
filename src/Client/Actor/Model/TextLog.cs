using Zq.Data.Common;

namespace Zq.Actor.Model;

/// <summary>Side logs for those who convert the models. A worker appends the lines, in their order.</summary>
internal static class TextLog
{
    private static Task _last = Task.CompletedTask;

    static TextLog() => DataCaches.Register(all: () => _last.Wait());

    /// <summary>Of the logs that don't lie with the data they tell of; without one they aren't written.</summary>
    public static string? Folder { get; set; }

    public static void Append(string path, string line, bool makeFolder = false)
    {
        var stamped = $"{DateTime.Now:HH:mm:ss} {line}\n";
        _last = _last.ContinueWith(_ => Write(path, stamped, makeFolder), TaskScheduler.Default);
    }

    public static void AppendInFolder(string file, string line)
    {
        if (Folder != null) Append(Path.Combine(Folder, file), line, makeFolder: true);
    }

    private static void Write(string path, string text, bool makeFolder)
    {
        try
        {
            if (makeFolder) Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            File.AppendAllText(path, text);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // The data may lie where nothing can be written; the game doesn't need these files.
        }
    }
}
