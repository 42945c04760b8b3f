using System.Reflection;
using Zq.Engine.Basics;
using Zq.Engine.Devices;

namespace Zq.Boot;

/// <summary>The program around the screens: it fills this in before the first screen starts, and tests put their own here.</summary>
public static class Shell
{
    /// <summary>What the game is called on the screen.</summary>
    public const string Title = "玄霜石纹";

    private static Preferences? _preferences;

    public static IWindow Window { get; set; } = new HeadlessWindow(1280, 720);

    /// <summary>Small values that outlive the program, in a file beside the settings.</summary>
    public static Preferences Preferences
    {
        get => _preferences ??= new Preferences(Path.Combine(TestSettings.Root, "偏好.json"));
        set => _preferences = value;
    }

    /// <summary>Ends the program after the running frame.</summary>
    public static Action Quit { get; set; } = () => { };

    public static string Version { get; } =
        typeof(Shell).Assembly.GetCustomAttribute<AssemblyInformationalVersionAttribute>()?.InformationalVersion.Split('+')[0] ?? "";
}
