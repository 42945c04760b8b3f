/*
 * Offers four drawing calls for the siege state, each with an empty body, so the areas change only
 * from outside.
 */
using Zq.Engine;
using Zq.State.Siege;

namespace Zq.UI.Windows;

// UNBUILT
public sealed class SiegeWnd
{
    public Rect ScreenRect, InfoRect, CastlesRect, FortsRect, DomRect;
    public void DrawInfo(SiegeState siege) { }
    public void DrawCastles(SiegeState siege) { }
    public void DrawForts(SiegeState siege) { }
    public void DrawDominion(SiegeState siege) { }
}
