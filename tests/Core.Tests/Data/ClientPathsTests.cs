/*
 * Checks how ClientPaths turns a path in any spelling into a file under a given root, and how it
 * refuses whatever lies outside. The test framework builds the class anew for each test, so each
 * gets its own temporary folder, which Add fills with empty files and Dispose removes. Find
 * answers only for files that exist, while Within also answers for one still to be written.
 */
using Zq.Data.Common;

namespace Zq.Core.Tests.Data;

public sealed class ClientPathsTests : IDisposable
{
    private readonly string _root = Directory.CreateTempSubdirectory("zq-paths").FullName;

    public void Dispose() => Directory.Delete(_root, true);

    private string Add(string path)
    {
        // Normalises the slashes for the platform, so that the returned text can be compared with
        // what Find gives back.
        var full = Path.GetFullPath(path, _root);
        Directory.CreateDirectory(Path.GetDirectoryName(full)!);
        File.WriteAllText(full, "");
        return full;
    }

    [Fact]
    public void FindsFilesWhateverTheSpelling()
    {
        var file = Add("data/StaticMeshes/Town/Gate.glb");
        Assert.All(
            ["StaticMeshes/Town/Gate.glb", @"StaticMeshes\Town\Gate.glb", @"staticmeshes\TOWN/./gate.GLB", "Other/../StaticMeshes/town/gate.glb"],
            path => Assert.Equal(file, ClientPaths.Find(_root + "/data/", path), ignoreCase: true));   // some disks take any case
        // The folder exists, but Find answers for files only.
        Assert.Null(ClientPaths.Find(_root, "data/staticmeshes"));

        // A listing taken before must not hide a file that a pack brings later.
        Assert.Null(ClientPaths.Find(_root, "data/staticmeshes/town/wall.glb"));
        var wall = Add("data/StaticMeshes/Town/Wall.glb");
        DataCaches.PackInstalled();
        Assert.Equal(wall, ClientPaths.Find(_root, "data/staticmeshes/town/wall.glb"), ignoreCase: true);
    }

    [Fact]
    public void NothingOutsideTheRoot()
    {
        // "data-2" begins with the letters of "data", so a bare comparison of text prefixes would
        // let it through.
        var outside = Add("data-2/secret.txt");
        Add("data/a.txt");
        var root = Path.Join(_root, "data");

        Assert.All(["../data-2/secret.txt", @"..\data-2\secret.txt", "x/../../data-2/secret.txt",
            outside, @"C:\secret.txt", "..", ".", "", null, "a\0b"], path =>
        {
            Assert.Null(ClientPaths.Find(root, path));
            Assert.Null(ClientPaths.Within(root, path));
        });
        Assert.Equal(Path.Join(root, "TexCache", "rgba", "New.zqtc"), ClientPaths.Within(root, @"TexCache\rgba/New.zqtc"));
    }
}
