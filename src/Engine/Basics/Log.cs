using System.Text;

namespace Zq.Engine.Basics;

public enum LogLevel { Debug, Info, Warning, Error }

/// <summary>The debug log: standard output and, once <see cref="OpenFile"/> was called, a file. Safe from any thread.</summary>
public static class Log
{
    private static readonly Lock Gate = new();
    private static readonly Dictionary<(string Place, Type Type, string? Trace), (int Count, long At)> Failures = [];
    private static StreamWriter? _file;

    public static LogLevel Least { get; set; } = LogLevel.Info;

    /// <summary>What standard output is spared; the file has it all.</summary>
    public static LogLevel LeastOnConsole { get; set; }

    /// <summary>Sees every line that is written; for tests and the log panels of developer screens.</summary>
    public static event Action<LogLevel, string>? Written;

    public static void Debug(string text) => Write(LogLevel.Debug, text);
    public static void Info(string text) => Write(LogLevel.Info, text);
    public static void Warning(string text) => Write(LogLevel.Warning, text);
    public static void Error(string text) => Write(LogLevel.Error, text);

    /// <summary>
    /// An exception that left a callback: what failed and where, then the frame goes on. The same failure is told once
    /// for as long as it keeps coming, or it would fill the disk and slow the game down.
    /// </summary>
    /// <param name="whose">The object that it happened to, where the place alone says too little.</param>
    public static void Failure(string place, Exception e, object? whose = null)
    {
        const int forgottenAfterMilliseconds = 10_000, worthAWord = 100;
        var now = Environment.TickCount64;
        var key = (place, e.GetType(), e.StackTrace);
        int count;
        lock (Failures)
        {
            count = Failures.TryGetValue(key, out var last) && now - last.At < forgottenAfterMilliseconds ? last.Count + 1 : 1;
            Failures[key] = (count, now);
        }
        if (count == 1) Write(LogLevel.Error, $"{place}{(whose == null ? "" : $" ({whose})")}: {e}");
        if (count == worthAWord) Write(LogLevel.Warning, $"{place} keeps failing in the same way");
    }

    /// <summary>For tests, in which the same may fail again within seconds.</summary>
    internal static void ForgetFailures()
    {
        lock (Failures) Failures.Clear();
    }

    public static void OpenFile(string path)
    {
        lock (Gate)
        {
            _file?.Dispose();
            // A second game in the same folder finds the file taken and writes beside it.
            _file = Create(path) ?? Create(Path.ChangeExtension(path, ".2" + Path.GetExtension(path)));
        }
    }

    private static StreamWriter? Create(string path)
    {
        // What is shared for reading counts as free on Unix.
        var share = OperatingSystem.IsWindows() ? FileShare.Read : FileShare.None;
        try
        {
            // No buffer: it would keep what a full disk has refused, and fail with it again on closing.
            var file = new FileStream(path, FileMode.Create, FileAccess.Write, share, bufferSize: 0);
            return new StreamWriter(file, new UTF8Encoding(false)) { AutoFlush = true };
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Console.WriteLine($"W log file {path}: {e.Message}");
            return null;
        }
    }

    public static void CloseFile()
    {
        lock (Gate)
        {
            _file?.Dispose();
            _file = null;
        }
    }

    private static void Write(LogLevel level, string text)
    {
        if (level < Least) return;
        lock (Gate)
        {
            var line = $"{DateTime.Now:HH:mm:ss.fff} {level.ToString()[0]} {text}";
            try
            {
                if (level >= LeastOnConsole) Console.WriteLine(line);
                _file?.WriteLine(line);
            }
            catch (IOException)
            {
                // A full disk is no reason to end the game.
            }
        }
        Written?.Invoke(level, text);
    }
}
