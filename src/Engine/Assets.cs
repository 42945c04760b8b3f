using System.Reflection;

namespace Zq.Engine;

/// <summary>
/// The files embedded in the program, by their path below an <c>assets</c> folder with forward slashes. The
/// engine's own are always there; a game adds its assembly at start. A later assembly wins.
/// </summary>
public static class Assets
{
    private static readonly Dictionary<string, (Assembly Assembly, string Resource)> Files = new(StringComparer.Ordinal);

    static Assets() => Add(typeof(Assets).Assembly);

    public static void Add(Assembly assembly)
    {
        lock (Files)
            foreach (var resource in assembly.GetManifestResourceNames())
                Files[resource.Replace('\\', '/')] = (assembly, resource);
    }

    public static bool Has(string path)
    {
        lock (Files) return Files.ContainsKey(path);
    }

    public static Stream? Open(string path)
    {
        lock (Files) return Files.TryGetValue(path, out var file) ? file.Assembly.GetManifestResourceStream(file.Resource) : null;
    }

    public static byte[]? Bytes(string path)
    {
        using var stream = Open(path);
        if (stream == null) return null;
        var bytes = new byte[stream.Length];
        stream.ReadExactly(bytes);
        return bytes;
    }

    public static string? Text(string path)
    {
        using var stream = Open(path);
        return stream == null ? null : new StreamReader(stream).ReadToEnd();
    }

    /// <summary>The paths that begin with <paramref name="folder"/>, in order.</summary>
    public static string[] List(string folder)
    {
        lock (Files) return [.. Files.Keys.Where(f => f.StartsWith(folder, StringComparison.Ordinal)).Order(StringComparer.Ordinal)];
    }
}
