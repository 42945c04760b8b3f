/*
 * Takes the skill state and draws nothing, whatever Open says.
 */
using Zq.Engine;
using Zq.State.Skills;

namespace Zq.UI.Windows;

// UNBUILT
public sealed class SkillWnd
{
    public bool Open;
    public Rect ScreenRect;
    public void Draw(SkillState skills) { }
}
