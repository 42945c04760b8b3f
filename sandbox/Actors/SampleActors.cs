/*
 * Writes bodies, clothes, weapons and NPCs of the sample world into four folders below the client
 * data, with the tables and indexes that name them. Write collects the heavy work as a list of
 * independent actions, runs them in parallel and, when all are done, writes the small text files
 * on its own thread. One Wardrobe is shared by the painting jobs, the packing jobs and the final
 * index.
 */
using System.Collections.Concurrent;
using System.IO.Compression;
using System.Text.Json.Nodes;

namespace Zq.Sandbox.Actors;

/// <summary>The people of the sample world, with all that they wear and hold, as client data.</summary>
public static class SampleActors
{
    /// <summary>
    /// ZIP entries carry a date and accept none before 1980.
    /// </summary>
    private static readonly DateTimeOffset _fileTime = new(2020, 1, 1, 0, 0, 0, TimeSpan.Zero);

    public static void Write(string clientData)
    {
        string animations = Folder("Animations"), armor = Folder("Armor"), weapons = Folder("Weapons"), npcs = Folder("Npcs");
        var wardrobe = new Wardrobe();
        List<Action> jobs =
        [
            .. Folk.All.Select(folk => (Action)(() => WriteBody(folk, animations, armor))),
            () => Zip(Path.Combine(weapons, "武器.zip"), Armory.Models()),
            .. wardrobe.Painting(),
            .. Folk.All.Select(folk => (Action)(() => Zip(Path.Combine(armor, folk.Key + ".zip"), wardrobe.Pack(folk, costumes: false)))),
            .. Folk.All.Select(folk => (Action)(() => Zip(Path.Combine(armor, folk.Key + "-时装.zip"), wardrobe.Pack(folk, costumes: true)))),
            .. Townsfolk.Ids.Select(id => (Action)(() => File.WriteAllBytes(Path.Combine(npcs, Townsfolk.FileOf(id)), Townsfolk.Model(id)))),
        ];
        // Without buffering, workers take one job at a time in list order, so painting jobs are
        // handed out before the packs, though not necessarily finished by then. The call returns
        // when all jobs have ended; if one throws, the indexes below aren't written.
        Parallel.ForEach(Partitioner.Create(jobs, EnumerablePartitionerOptions.NoBuffering), new() { MaxDegreeOfParallelism = Environment.ProcessorCount },
            job => job());

        var looks = new JsonObject(Folk.All.Select(folk => KeyValuePair.Create(folk.Key, (JsonNode?)new Bodies(folk).LookIndex())));
        File.WriteAllText(Path.Combine(animations, "技能动作.tsv"), SkillMoves.Letters());
        File.WriteAllText(Path.Combine(animations, "技能动作真表.tsv"), SkillMoves.Sequences());
        File.WriteAllText(Path.Combine(armor, "装备模型索引.json"), wardrobe.Index().ToJsonString());
        File.WriteAllText(Path.Combine(armor, "发型索引.json"), looks.ToJsonString());
        File.WriteAllText(Path.Combine(weapons, "武器模型索引.json"), Armory.Index().ToJsonString());
        File.WriteAllText(Path.Combine(npcs, "NPC模型索引.json"), Townsfolk.Index().ToJsonString());

        string Folder(string name) => Directory.CreateDirectory(Path.Combine(clientData, name)).FullName;
    }

    /// <summary>
    /// All three files come from one Bodies object, used within a single job and so by one thread.
    /// </summary>
    private static void WriteBody(Folk folk, string animations, string armor)
    {
        var bodies = new Bodies(folk);
        File.WriteAllBytes(Path.Combine(animations, folk.Key + "-绑骨.glb"), bodies.Original());
        File.WriteAllBytes(Path.Combine(animations, folk.Key + "-加细.glb"), bodies.Refined());
        Zip(Path.Combine(armor, folk.Key + "-发型.zip"), bodies.Looks());
    }

    private static void Zip(string path, IEnumerable<(string Name, byte[] Bytes)> files)
    {
        // File.Create empties an existing archive, so a second run replaces it rather than adding
        // to it.
        using var zip = new ZipArchive(File.Create(path), ZipArchiveMode.Create);
        foreach (var (name, bytes) in files)
        {
            // PNG data is already deflated; compressing it again would cost time for next to
            // nothing.
            var entry = zip.CreateEntry(name, name.EndsWith(".png") ? CompressionLevel.NoCompression : CompressionLevel.Fastest);
            entry.LastWriteTime = _fileTime;   // the same bytes every time
            // Must be closed before the next turn of the loop, because an archive in Create mode
            // allows one open entry at a time.
            using var stream = entry.Open();
            stream.Write(bytes);
        }
    }
}
