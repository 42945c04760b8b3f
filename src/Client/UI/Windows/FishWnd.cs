/*
 * Accepts the fishing state and draws nothing; ScreenRect is not set here.
 */
using Zq.Engine;
using Zq.State.Social;

namespace Zq.UI.Windows;

// UNBUILT
public sealed class FishWnd
{
    public Rect ScreenRect;
    public void Draw(RideFishState fishing) { }
}
