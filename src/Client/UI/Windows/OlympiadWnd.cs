/*
 * Offers four drawing calls for the olympiad state, each with an empty body, so the areas change
 * only from outside.
 */
using Zq.Engine;
using Zq.State.Olympiad;

namespace Zq.UI.Windows;

// UNBUILT
public sealed class OlympiadWnd
{
    public Rect ScreenRect, ListRect, ResultRect, HeroRect, CtrlRect;
    public void DrawList(OlympiadState state) { }
    public void DrawResult(OlympiadState state) { }
    public void DrawHeroes(OlympiadState state) { }
    public void DrawHud(OlympiadState state) { }
}
