namespace Zq.World.Render;

/// <summary>What one walks and looks through, known by the name of its mesh: it gets no surface for rays.</summary>
internal static class Foliage
{
    private static readonly string[] Words =
        ["grass", "flower", "bush", "fol", "weed", "leaf", "leaves", "plant", "reed", "fern", "shrub", "ivy", "vine"];

    public static bool Is(string? name)
    {
        if (string.IsNullOrEmpty(name)) return false;
        foreach (var word in Words)
            if (name.Contains(word, StringComparison.OrdinalIgnoreCase)) return true;
        return false;
    }
}
