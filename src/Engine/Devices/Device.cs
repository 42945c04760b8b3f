namespace Zq.Engine.Devices;

/// <summary>What kind of machine the program runs on. Tests set it to see the touch forms of the interface.</summary>
public static class Device
{
    public static bool IsAndroid { get; set; } = OperatingSystem.IsAndroid();
    public static bool IsMobile { get; set; } = OperatingSystem.IsAndroid() || OperatingSystem.IsIOS();
}
