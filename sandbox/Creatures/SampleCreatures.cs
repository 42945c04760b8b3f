/*
 * Writes one model file for each entry of the Bestiary, then a JSON index from id to file name;
 * both take the name from FileOf, so they agree.
 */
using System.Text.Json.Nodes;
using Zq.Sandbox.Data;

namespace Zq.Sandbox.Creatures;

/// <summary>The monsters, animals, pets and mounts of the sample world, as client data.</summary>
public static class SampleCreatures
{
    public static void Write(string clientData)
    {
        var folder = Directory.CreateDirectory(Path.Combine(clientData, "Monsters")).FullName;
        // Entries run in parallel, so building a model must not depend on another's.
        Parallel.ForEach(Bestiary.All, entry => File.WriteAllBytes(Path.Combine(folder, FileOf(entry.Key)), entry.Value.Model(Npcs.Get(entry.Key))));
        var index = Bestiary.All.Keys.Order().Select(id => KeyValuePair.Create($"{id}", (JsonNode?)new JsonObject { ["model"] = FileOf(id) }));
        File.WriteAllText(Path.Combine(folder, "怪物模型索引.json"), new JsonObject(index).ToJsonString());
    }

    private static string FileOf(int id) => $"creature{id}.glb";
}
