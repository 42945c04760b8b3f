using System.Reflection;
using System.Text;

namespace Zq.Engine.Basics;

/// <summary>
/// Files built into the programs, found by name: with or without folder and ending, so that "登录器背景" finds
/// "launcher/登录器背景.png". Assemblies that were added later are looked at first. Always ask here: a build on Windows
/// names them with backslashes.
/// </summary>
public static class Assets
{
    private static readonly List<Assembly> Sources = [typeof(Assets).Assembly];
    private static readonly Dictionary<string, (Assembly From, string Name)?> Found = [];

    public static void AddSource(Assembly assembly)
    {
        lock (Found)
        {
            if (Sources.Contains(assembly)) return;
            Sources.Insert(0, assembly);
            Found.Clear();
        }
    }

    public static Stream? Open(string name) => Locate(name) is { } at ? at.From.GetManifestResourceStream(at.Name) : null;

    public static byte[]? Bytes(string name)
    {
        using var stream = Open(name);
        if (stream == null) return null;
        var bytes = new byte[stream.Length];
        stream.ReadExactly(bytes);
        return bytes;
    }

    public static string? Text(string name) => Bytes(name) is { } bytes ? Encoding.UTF8.GetString(bytes).TrimStart('\uFEFF') : null;

    private static (Assembly From, string Name)? Locate(string name)
    {
        lock (Found)
        {
            if (!Found.TryGetValue(name, out var at)) Found[name] = at = Search(name.Replace('\\', '/'));
            return at;
        }
    }

    private static (Assembly, string)? Search(string name)
    {
        foreach (var source in Sources)
            foreach (var full in source.GetManifestResourceNames())
            {
                var path = full.Replace('\\', '/');
                if (path == name || path.EndsWith("/" + name, StringComparison.Ordinal)
                    || WithoutEnding(path) is var bare && (bare == name || bare.EndsWith("/" + name, StringComparison.Ordinal)))
                    return (source, full);
            }
        return null;
    }

    private static string WithoutEnding(string path)
    {
        var dot = path.LastIndexOf('.');
        return dot > path.LastIndexOf('/') ? path[..dot] : path;
    }
}
