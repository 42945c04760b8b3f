using Zq.Engine.Basics;

namespace Zq.Client.Tests.UI;

/// <summary>A preference file of the test's own.</summary>
internal sealed class TempPreferences : IDisposable
{
    private readonly DirectoryInfo _folder = Directory.CreateTempSubdirectory("zq-preferences");

    private Preferences? _last;

    /// <summary>The game ends and is started again.</summary>
    public Preferences Open()
    {
        _last?.Flush().Wait();
        return _last = new(Path.Combine(_folder.FullName, "偏好.json"));
    }

    public void Dispose() => TempFolder.Delete(_folder.FullName);
}
