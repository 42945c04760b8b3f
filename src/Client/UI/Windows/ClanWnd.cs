/*
 * Declares an open flag and two rectangles; both draw methods have empty bodies.
 */
using Zq.Engine;
using Zq.State.Clan;

namespace Zq.UI.Windows;

// UNBUILT
public sealed class ClanWnd
{
    public bool Open;
    public Rect ScreenRect, InviteRect;
    public void Draw(ClanState clan) { }
    public void DrawInvite(ClanState clan) { }
}
