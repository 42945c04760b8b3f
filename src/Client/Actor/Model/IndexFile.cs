using Zq.Data.Common;
using Zq.Engine.Basics;

namespace Zq.Actor.Model;

/// <summary>The JSON files that say which model belongs to which id.</summary>
internal static class IndexFile
{
    /// <summary>The members of the file's object; null, with a log line, when it is missing or can't be read.</summary>
    /// <param name="missing">Says, after the path, what its absence means.</param>
    /// <param name="failed">Says, before the error, what could not be done.</param>
    public static Dictionary<string, object?>? Read(string folder, string name, string tag, string missing, string failed = "读索引失败：")
    {
        if (ClientPaths.Find(folder, name) is not { } path)
        {
            Log.Info($"{tag} 没有 {Path.Combine(folder, name)}{missing}");
            return null;
        }
        try
        {
            return MiniJson.Parse(File.ReadAllText(path)) as Dictionary<string, object?> ?? [];
        }
        catch (Exception e)
        {
            Log.Warning($"{tag} {failed}{e.Message}");
            return null;
        }
    }

    public static IEnumerable<(int Id, object? Entry)> ById(Dictionary<string, object?> members)
    {
        foreach (var (key, entry) in members)
            if (int.TryParse(key, out var id)) yield return (id, entry);
    }
}
