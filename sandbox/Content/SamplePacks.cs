/*
 * Sorts the files of a client data folder into ZIP packs and writes the JSON list that gives each
 * pack's name, digest, size and base flag. Build shares out the files by the rows of Table, has
 * Write make the packs in parallel, and writes the list last. ContentServer serves the result from
 * the same folder layout.
 */
using System.IO.Compression;
using System.Security.Cryptography;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Zq.Sandbox.Content;

/// <summary>Client data as packs with their list, the way a content server holds them.</summary>
public static class SamplePacks
{
    /// <summary>
    /// ContentServer uses this name both for the request path and for the file it reads.
    /// </summary>
    public const string List = "manifest.json";

    /// <summary>
    /// Entry dates are part of the archive's bytes and thus of its digest; with the current time,
    /// unchanged data would get a new sha256 at each build.
    /// </summary>
    private static readonly DateTimeOffset FileTime = new(2020, 1, 1, 0, 0, 0, TimeSpan.Zero);

    /// <summary>Base packs are needed before the login. What no row names goes into the last one.</summary>
    private static readonly (string Name, bool Base, string[] Parts)[] Table =
    [
        ("文字表.zip", true, ["system"]),
        ("界面.zip", true, ["UI", "登录背景.jpg", "登录背景.png"]),
        ("地图.zip", false, ["Maps", "Terrain", "Sky"]),
        ("地理.zip", false, ["geodata"]),
        ("场景模型.zip", false, ["StaticMeshes"]),
        ("人物.zip", false, ["Animations"]),
        ("装备.zip", false, ["Armor", "Weapons"]),
        ("镇民.zip", false, ["Npcs"]),
        ("生物.zip", false, ["Monsters"]),
        ("特效.zip", false, ["Effects"]),
        ("声音.zip", false, ["Sounds"]),
        ("音乐.zip", false, ["music"]),
        ("过场.zip", false, ["Scenes", "Voice"]),
        ("其他.zip", false, []),
    ];

    /// <summary>Writes packs/*.zip and the list; a pack that would be empty is left out.</summary>
    public static void Build(string clientData, string folder)
    {
        var packs = Directory.CreateDirectory(Path.Combine(folder, "packs")).FullName;
        // Ordinal order makes the sequence of entries independent of the file system and the
        // culture, and forward slashes are what ZIP names use.
        var left = Directory.EnumerateFiles(clientData, "*", SearchOption.AllDirectories)
            .Select(file => Path.GetRelativePath(clientData, file).Replace('\\', '/')).Order(StringComparer.Ordinal).ToList();

        var work = new List<(string Name, bool Base, List<string> Files)>();
        foreach (var (name, isBase, parts) in Table)
        {
            // A row matches by the first path segment, exact in case: "Maps/a/b" goes by "Maps", a
            // file at the top by its full name. The row without parts takes all that is left, so
            // it must stay last.
            var files = parts.Length == 0 ? left : left.FindAll(file => parts.Contains(file.Split('/')[0]));
            if (files.Count > 0) work.Add((name, isBase, files));
            // Each file leaves the list with the first row that takes it, so none lands in two
            // packs.
            left = left.Except(files).ToList();
        }

        var entries = new JsonObject[work.Count];
        // Each job fills only its own slot, so no lock is needed and the list keeps the order of
        // Table whichever pack ends first.
        Parallel.For(0, work.Count, i => entries[i] = Write(clientData, Path.Combine(packs, work[i].Name), work[i].Base, work[i].Files));
        var list = new JsonObject { ["packs"] = new JsonArray([.. entries]) };
        var format = new JsonSerializerOptions { WriteIndented = true, Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };
        File.WriteAllText(Path.Combine(folder, List), list.ToJsonString(format), new UTF8Encoding(false));
    }

    private static JsonObject Write(string clientData, string pack, bool isBase, List<string> files)
    {
        // Built beside the old pack, which stays whole until the new one is complete. The using
        // must end before the move: closing the archive writes its directory and releases the
        // file.
        using (var zip = ZipFile.Open(pack + ".new", ZipArchiveMode.Create))
            foreach (var file in files)
            {
                var entry = zip.CreateEntry(file, CompressionLevel.Fastest);
                entry.LastWriteTime = FileTime;   // the same bytes every time
                using var from = File.OpenRead(Path.Combine(clientData, file));
                using var to = entry.Open();
                from.CopyTo(to);
            }
        File.Move(pack + ".new", pack, overwrite: true);
        return Entry(pack, isBase);
    }

    /// <summary>What the list says about a pack.</summary>
    public static JsonObject Entry(string pack, bool isBase)
    {
        // Hashing reads the stream to its end, but Length doesn't depend on the position, so the
        // size is still that of the whole file.
        using var file = File.OpenRead(pack);
        return new JsonObject
        {
            ["name"] = Path.GetFileName(pack),
            ["sha256"] = Convert.ToHexStringLower(SHA256.HashData(file)),
            ["size"] = file.Length,
            ["base"] = isBase,
        };
    }
}
