/*
 * Offers three drawing calls with empty bodies, so nothing appears and the areas change only from
 * outside.
 */
using Zq.Engine;
using Zq.State.Premium;

namespace Zq.UI.Windows;

// UNBUILT
public sealed class PremiumWnd
{
    public Rect ScreenRect, BtnRect, AlarmRect;
    public void Draw(PremiumState premium) { }
    public void DrawButton(PremiumState premium, Rect chat) { }
    public void DrawAlarm(PremiumState premium) { }
}
