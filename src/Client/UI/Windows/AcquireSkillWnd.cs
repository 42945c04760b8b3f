/*
 * Holds a screen rectangle; Draw accepts the skill state and draws nothing.
 */
using Zq.Engine;
using Zq.State.Skills;

namespace Zq.UI.Windows;

// UNBUILT
public sealed class AcquireSkillWnd
{
    public Rect ScreenRect;
    public void Draw(AcquireSkillState learn) { }
}
