/*
 * Accepts chat messages and draw calls, and does nothing with them.
 */
using Zq.Engine;

namespace Zq.UI.Windows;

// UNBUILT
public sealed class ChatWnd
{
    public Rect ScreenRect;
    public readonly List<Rect> TouchRects = [];
    public void Add(int type, string text) { }
    public void Draw() { }
}
