/*
 * Accepts a name or null and draws nothing; ScreenRect is not set here.
 */
using Zq.Engine;

namespace Zq.UI.Windows;

// UNBUILT
public sealed class InviteBox
{
    public Rect ScreenRect;
    public void Draw(string? from) { }
}
