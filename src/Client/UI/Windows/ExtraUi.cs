/*
 * Offers Draw and Open with empty bodies; Rects starts empty.
 */
using Zq.Engine;
using Zq.State;

namespace Zq.UI.Windows;

// UNBUILT
public sealed class ExtraUi
{
    public Rect ScreenRect;
    public readonly List<Rect> Rects = [];
    public void Draw(GameSession s) { }
    public void Open(string key) { }
}
