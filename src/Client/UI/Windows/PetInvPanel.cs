/*
 * Holds just a screen area, which stays empty until set.
 */
using Zq.Engine;

namespace Zq.UI.Windows;

// UNBUILT
public sealed class PetInvPanel
{
    public Rect ScreenRect;
}
