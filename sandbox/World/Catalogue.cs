using Zq.Sandbox.World.Craft;

namespace Zq.Sandbox.World;

/// <summary>All models by name, and where their files lie below the client data.</summary>
public static class Catalogue
{
    /// <summary>Floors and steps laid on the ground go to this folder: the game draws them in front of the terrain.</summary>
    private static readonly HashSet<string> _floors = ["StoneSteps"];

    public static readonly (string Name, string File, Model Model)[] All = [.. Groups().SelectMany(g => g.Models.Select(m =>
        (m.Name, $"StaticMeshes/{(_floors.Contains(m.Name) ? g.Folder + "/_BSP" : g.Folder)}/{m.Name}.glb", m)))];

    private static readonly Dictionary<string, string> _files = All.ToDictionary(m => m.Name, m => m.File);

    public static string File(string name) => _files[name];

    private static IEnumerable<(string Folder, IEnumerable<Model> Models)> Groups() =>
        [("Trees", Trees.All()), ("Rocks", Rocks.All()), ("Houses", Houses.All()), ("Landmarks", Landmarks.All()),
            ("Props", [.. Props.All(), Throne.Model()]), ("Lobby", Hall.All()), ("Doors", Doors.All())];
}
