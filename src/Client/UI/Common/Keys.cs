using Zq.Engine.Devices;
using Zq.Engine.UI;

namespace Zq.UI.Common;

/// <summary>
/// Who gets a key: the box that is being written in. Only while nobody writes is it a hotkey, for the first who asks here
/// in a GUI pass.
/// </summary>
public static class Keys
{
    /// <summary>The key has just gone down and is for the one who asks; he has taken it then.</summary>
    /// <param name="boxes">Begins the ids of his own boxes: what is pressed in them is for him too.</param>
    public static bool Pressed(Key key, string? boxes = null)
    {
        if (Gui.Event is not { Kind: GuiEventKind.KeyDown, Repeat: false } e || e.Key != key) return false;
        if (TextEdit.Focus is { } box && (boxes == null || !box.StartsWith(boxes, StringComparison.Ordinal))) return false;
        e.Use();
        return true;
    }

    /// <summary>Either Return: what a main button does.</summary>
    public static bool Return(string? boxes = null) =>
        Gui.Event is { Alt: false } && (Pressed(Key.Return, boxes) || Pressed(Key.PadEnter, boxes));
}
