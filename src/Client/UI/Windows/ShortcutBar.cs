/*
 * Takes the shortcut state and draws nothing; its public fields are only written from outside.
 */
using Zq.Engine;
using Zq.State.Shortcuts;

namespace Zq.UI.Windows;

// UNBUILT
public sealed class ShortcutBar
{
    public Rect ScreenRect;
    public float BottomLimit;
    public string? Pending;
    public bool ForceOn;
    public void Draw(ShortcutState shortcuts) { }
}
