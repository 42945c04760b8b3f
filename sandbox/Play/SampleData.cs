/*
 * Generates the client data by running the writers in Parts one after another on the same folder.
 * Unpacked and Packs go through Fresh, which keeps an earlier result as long as its stamp matches
 * this build. Run is the command-line way to Write, and leaves no stamp.
 */
using System.Diagnostics;
using Zq.Sandbox.Actors;
using Zq.Sandbox.Content;
using Zq.Sandbox.Creatures;
using Zq.Sandbox.Data;
using Zq.Sandbox.Effects;
using Zq.Sandbox.Films;
using Zq.Sandbox.Maps;
using Zq.Sandbox.Skin;
using Zq.Sandbox.World;

namespace Zq.Sandbox.Play;

/// <summary>All generated client data, and the packs made of it.</summary>
public static class SampleData
{
    private static readonly (string What, Action<string> Write)[] Parts =
    [
        ("文字表", SampleTables.Write),
        ("界面", SampleSkin.Write),
        ("世界", SampleWorld.Write),
        ("地图", SampleMaps.Write),
        ("人物", SampleActors.Write),
        ("生物", SampleCreatures.Write),
        ("特效", SampleEffects.Write),
        ("过场", SampleFilms.Write),
    ];

    /// <summary>The named parts, or all of them.</summary>
    public static void Write(string clientData, params string[] only)
    {
        foreach (var (what, write) in Parts)
        {
            if (only.Length > 0 && !only.Contains(what)) continue;
            Console.Write($"  {what} …");
            var start = Stopwatch.GetTimestamp();
            write(clientData);
            Console.WriteLine($" {Stopwatch.GetElapsedTime(start).TotalSeconds:0.0} 秒");
        }
    }

    internal static Task Run(string[] args)
    {
        // The first argument is the folder and the rest are part names, which must match those in
        // Parts exactly; no names means everything.
        if (args is [var folder, .. var only]) Write(folder, only);
        else Console.WriteLine($"data FOLDER [{string.Join(" | ", Parts.Select(part => part.What))} ...]");
        return Task.CompletedTask;
    }

    /// <summary>The folder with all client data, not packed.</summary>
    public static string Unpacked(string folder) => Fresh(folder, () => Write(folder));

    /// <summary>The folder with packs and list.</summary>
    public static string Packs(string folder) => Fresh(folder, () =>
    {
        // The loose files lie inside the target only until they are packed.
        var data = Path.Combine(folder, "ClientData");
        Write(data);
        Console.WriteLine("  打包 …");
        SamplePacks.Build(data, folder);
        Directory.Delete(data, true);
    });

    /// <summary>Makes the folder anew when this program has changed since.</summary>
    private static string Fresh(string folder, Action make)
    {
        var stamp = Path.Combine(folder, "made-by");
        // This id belongs to the compiled module, so a change elsewhere in the assembly can renew
        // the data too, not only one in a generator.
        var version = typeof(SampleData).Module.ModuleVersionId.ToString();
        if (File.Exists(stamp) && File.ReadAllText(stamp) == version) return folder;

        Console.WriteLine("生成样本资料（只在第一次和生成器改过以后）：");
        // Removes everything in the folder, so it must be one that holds nothing else of worth.
        if (Directory.Exists(folder)) Directory.Delete(folder, true);
        make();
        // Written last: when make throws, no stamp is left and the next call starts over.
        File.WriteAllText(stamp, version);
        return folder;
    }
}
