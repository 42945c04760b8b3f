/*
 * Checks how TestSettings reads its text file of keys and values and what it falls back on without
 * one. Each test gets a fresh temp folder: the constructor points the static TestSettings at it
 * through Forget, and Dispose points it back before the folder is deleted.
 */
using Zq.Boot;

namespace Zq.Client.Tests.Boot;

public sealed class TestSettingsTests : IDisposable
{
    private readonly string _root = Directory.CreateTempSubdirectory("zq-settings").FullName;
    /// <summary>
    /// Field initializers run before the constructor body, so this still holds the root that Forget
    /// is about to replace.
    /// </summary>
    private readonly string _before = TestSettings.Root;

    public TestSettingsTests() => TestSettings.Forget(_root);

    public void Dispose()
    {
        TestSettings.Forget(_before);
        Directory.Delete(_root, true);
    }

    [Fact]
    public void Lines_are_read_leniently()
    {
        File.WriteAllText(TestSettings.FilePath, "\uFEFFMODE = Map \r\n# host = no\n= 5\nno equals\nhost=a\r  HOST = b = c # d\nempty =\n");

        var settings = TestSettings.Read()!;

        // Either spelling of host may survive as the key, hence the mapping; ordinal order puts
        // capitals before "empty".
        Assert.Equal(["HOST", "MODE", "empty"], settings.Keys.Select(k => k == "host" ? "HOST" : k).Order(StringComparer.Ordinal));
        Assert.Equal("b = c # d", settings["host"]);
        Assert.Equal("", settings["empty"]);
        Assert.Equal("map", TestSettings.Mode);
    }

    [Fact]
    public void Without_a_file_the_game_starts_on_the_folder_beside_it()
    {
        Assert.Null(TestSettings.Read());
        Assert.Equal("game", TestSettings.Mode);
        Assert.Equal(Path.Combine(_root, "ClientData"), TestSettings.ClientData);
    }

    [Fact]
    public void The_client_data_folder_stays_for_the_session()
    {
        File.WriteAllText(TestSettings.FilePath, "clientdata = /data/one\nmode =");
        Assert.Equal("/data/one", TestSettings.ClientData);
        Assert.Equal("game", TestSettings.Mode);

        File.WriteAllText(TestSettings.FilePath, "clientdata = /data/two");
        // The first answer is kept although the file now names another folder.
        Assert.Equal("/data/one", TestSettings.ClientData);
    }
}
