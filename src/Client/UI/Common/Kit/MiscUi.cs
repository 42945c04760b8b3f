using Zq.Engine;

namespace Zq.UI.Common;

/// <summary>For the small windows that need no layout of their own.</summary>
public static class MiscUi
{
    private static readonly Dictionary<string, WindowFrame> Frames = [];

    /// <summary>A window in the middle of the screen, movable by its title.</summary>
    public static WindowScope Box(string id, string title, float w, float h, ref Rect screenRect)
    {
        if (!Frames.TryGetValue(id, out var frame) || frame.Size != (w, h)) Frames[id] = frame = new WindowFrame(id, title, w, h, Spots.Middle);
        return frame.Draw(true, ref screenRect, title);
    }

    /// <summary>The item's name, or "物品 57" for one without.</summary>
    public static string Name(Func<int, string?> names, int id) => Texts.ItemName(names, id);
}
