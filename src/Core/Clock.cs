namespace Zq;

/// <summary>The wall clock behind every time stamp of the state layer. A test replaces it for its own flow of calls.</summary>
public static class Clock
{
    private static readonly AsyncLocal<Func<DateTime>?> Replacement = new();

    public static DateTime UtcNow => Replacement.Value?.Invoke() ?? DateTime.UtcNow;

    /// <summary>Null goes back to the system's clock.</summary>
    public static void Use(Func<DateTime>? source) => Replacement.Value = source;
}
