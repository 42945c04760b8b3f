namespace Zq.Data.Common;

public static class FileStamp
{
    /// <summary>A text that is another one once any of these files has come, gone or been replaced. Null stands for a missing file.</summary>
    public static string Of(params IEnumerable<string?> paths) => string.Join('\n', paths.Select(path =>
        path != null && new FileInfo(path) is { Exists: true } file ? $"{path} {file.Length} {file.LastWriteTimeUtc.Ticks}" : ""));
}
