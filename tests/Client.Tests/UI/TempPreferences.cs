using Zq.Engine.Basics;

namespace Zq.Client.Tests.UI;

/// <summary>A preference file of the test's own.</summary>
internal sealed class TempPreferences : IDisposable
{
    private readonly DirectoryInfo _folder = Directory.CreateTempSubdirectory("zq-preferences");

    /// <summary>What is in the file now, as the next start of the game would find it.</summary>
    public Preferences Open() => new(Path.Combine(_folder.FullName, "偏好.json"));

    public void Dispose() => _folder.Delete(true);
}
