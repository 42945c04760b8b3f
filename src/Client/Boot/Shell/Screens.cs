namespace Zq.Boot;

/// <summary>Which screen the program starts with, by the settings file's <c>mode</c>.</summary>
public static class Screens
{
    private static readonly Dictionary<string, Action> Table = new()
    {
        ["game"] = GameScreen.AutoStart,
        ["login"] = BootTestScreen.AutoStart,
        ["world"] = WorldPilotScreen.AutoStart,
        ["map"] = MapPilotScreen.AutoStart,
        ["actor"] = ActorPilotScreen.AutoStart,
        ["static"] = StaticPilotScreen.AutoStart,
    };

    /// <summary>Starts the screen of that name; false when there is none.</summary>
    public static bool Start(string mode)
    {
        if (!Table.TryGetValue(mode, out var start)) return false;
        start();
        return true;
    }
}
