/*
 * Takes the matching state and draws nothing; callers own both fields.
 */
using Zq.Engine;
using Zq.State.PartyMatch;

namespace Zq.UI.Windows;

// UNBUILT
public sealed class PartyMatchWnd
{
    public bool Open;
    public Rect ScreenRect;
    public void Draw(PartyMatchState match) { }
}
