/*
 * Takes a DuelState in Draw, shows nothing and leaves ScreenRect unchanged.
 */
using Zq.Engine;
using Zq.State.Social;

namespace Zq.UI.Windows;

// UNBUILT
public sealed class DuelWnd
{
    public Rect ScreenRect;
    public void Draw(DuelState duel) { }
}
