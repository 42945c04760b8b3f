/*
 * Holds an open flag and a rectangle; Draw and Show do nothing.
 */
using Zq.Engine;
using Zq.State.Mail;

namespace Zq.UI.Windows;

// UNBUILT
public sealed class MailWnd
{
    public bool Open;
    public Rect ScreenRect;
    public void Draw(MailState mail) { }
    public void Show(int tab) { }
}
