namespace Zq.Engine.Basics;

/// <summary>Replaces a file in one step: written beside it, flushed to the disk, then moved over it.</summary>
public static class SafeFile
{
    public static void Write(string path, ReadOnlySpan<byte> content)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        var beside = path + ".new";
        using (var file = new FileStream(beside, FileMode.Create, FileAccess.Write, FileShare.None))
        {
            file.Write(content);
            file.Flush(flushToDisk: true);
        }
        File.Move(beside, path, overwrite: true);
        if (!OperatingSystem.IsWindows()) Flush(path);
    }

    /// <summary>After a move too, or some file systems forget it. Windows doesn't, and flushes only for a writer.</summary>
    public static void Flush(string path, FileAccess access = FileAccess.Read)
    {
        using var file = File.OpenHandle(path, access: access);
        RandomAccess.FlushToDisk(file);
    }
}
