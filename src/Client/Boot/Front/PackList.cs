using Zq.Data.Common;

namespace Zq.Boot;

/// <summary>One entry of the list. The name is also the file's name on the server and in the download folder.</summary>
public sealed record Pack(string Name, string Sha, long Size, bool Base)
{
    /// <summary>Nothing in the name leads out of the download folder.</summary>
    public bool HasPlainName => Name is not ("" or "." or "..") && !Name.Any(c => c is '/' or '\\' or ':' || char.IsControl(c));
}

/// <summary>What the content server offers: its packs in their order, and the login server when it names one.</summary>
internal sealed record PackList(List<Pack> Packs, string? ServerHost, int ServerPort)
{
    public static PackList ParseManifest(string text)
    {
        object? root;
        try
        {
            root = MiniJson.Parse(text);
        }
        catch (FormatException)
        {
            root = null;
        }
        if (root is not Dictionary<string, object?>) throw new InvalidDataException("不是 JSON");

        var packs = MiniJson.A(root, "packs") ?? throw new InvalidDataException("没有 packs");
        var server = MiniJson.O(root, "server");
        return new PackList([.. packs.OfType<Dictionary<string, object?>>().Select(Entry)], MiniJson.S(server, "host"), MiniJson.I(server, "port"));
    }

    private static Pack Entry(Dictionary<string, object?> entry)
    {
        var name = MiniJson.S(entry, "name") ?? throw new InvalidDataException("有一包没有 name");
        var sha = MiniJson.S(entry, "sha256") ?? throw new InvalidDataException($"{name} 没有 sha256");
        if (entry.GetValueOrDefault("size") is not double size) throw new InvalidDataException($"{name} 没有 size");
        return new Pack(name, sha, (long)size, entry.GetValueOrDefault("base") is true);
    }
}
