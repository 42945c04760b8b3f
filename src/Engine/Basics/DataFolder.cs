namespace Zq.Engine.Basics;

/// <summary>
/// The folder in which the program keeps its files from run to run. The environment variable ZQ_HOME names
/// another one, so that tests and the sandbox never touch a player's.
/// </summary>
public static class DataFolder
{
    public static string Find(string name)
    {
        var chosen = Environment.GetEnvironmentVariable("ZQ_HOME");
        var path = !string.IsNullOrWhiteSpace(chosen)
            ? Path.GetFullPath(chosen)
            : Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create), name);
        Directory.CreateDirectory(path);
        return path;
    }
}
