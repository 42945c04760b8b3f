/*
 * Takes a preview state and draws nothing; ScreenRect changes only from outside.
 */
using Zq.Engine;
using Zq.State.Trade;

namespace Zq.UI.Windows;

// UNBUILT
public sealed class PreviewWnd
{
    public Rect ScreenRect;
    public void Draw(PreviewState preview) { }
}
