using Zq.Engine.Basics;

namespace Zq.Boot;

/// <summary>
/// The optional settings file: "key = value" lines that a player or tester puts into the data folder. It chooses
/// the servers, the client data and the screen that the program starts with.
/// </summary>
public static class TestSettings
{
    public const string DefaultAccount = "player";

    private static string? _clientData;

    /// <summary>Folder of the settings file, and of the client data unless the file names another.</summary>
    public static string Root { get => field ??= DataFolder.Find("Zq"); internal set; }

    public static string FilePath => Path.Combine(Root, "测试设定.txt");

    /// <summary>The word that chooses the start screen, in lower case.</summary>
    public static string Mode => Value("mode")?.ToLowerInvariant() ?? "game";

    /// <summary>Root of all client data; settled by the first question, so that an edit of the file never splits a session.</summary>
    public static string ClientData => _clientData ??= Value("clientdata") ?? Path.Combine(Root, "ClientData");

    /// <summary>The file as it stands now, keys in any case, or null when there is none.</summary>
    public static Dictionary<string, string>? Read()
    {
        if (!File.Exists(FilePath)) return null;

        var settings = new Dictionary<string, string>(StringComparer.OrdinalIgnoreCase);
        foreach (var raw in File.ReadLines(FilePath))
        {
            var line = raw.AsSpan().Trim();
            var equals = line.IndexOf('=');
            if (equals <= 0 || line[0] == '#') continue;
            settings[line[..equals].TrimEnd().ToString()] = line[(equals + 1)..].TrimStart().ToString();
        }
        return settings;
    }

    /// <summary>For tests: the next question for the client data reads the file again.</summary>
    internal static void Forget(string root) => (Root, _clientData) = (root, null);

    // An empty value counts as a missing one.
    private static string? Value(string key) => Read()?.GetValueOrDefault(key) is { Length: > 0 } value ? value : null;
}
