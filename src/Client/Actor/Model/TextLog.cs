using Zq.Data.Common;

namespace Zq.Actor.Model;

/// <summary>Side logs for those who convert the models. A worker appends the lines, in their order.</summary>
internal static class TextLog
{
    private static Task _last = Task.CompletedTask;

    static TextLog() => DataCaches.Register(all: () => _last.Wait());

    public static void Append(string path, string line, bool makeFolder = false)
    {
        var stamped = $"{DateTime.Now:HH:mm:ss} {line}\n";
        _last = _last.ContinueWith(_ => Write(path, stamped, makeFolder), TaskScheduler.Default);
    }

    /// <summary>To a file of the folder Logs, which lies beside the client data.</summary>
    public static void AppendBeside(string? clientData, string file, string line)
    {
        if (Path.GetDirectoryName(clientData) is { } home) Append(Path.Combine(home, "Logs", file), line, makeFolder: true);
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
