/*
 * Takes an enchanting state and a level and draws nothing, whatever Open says.
 */
using Zq.Engine;
using Zq.State.Skills;

namespace Zq.UI.Windows;

// UNBUILT
public sealed class SkillEnchantWnd
{
    public bool Open;
    public Rect ScreenRect, Beside;
    public void Draw(SkillEnchantState info, int level) { }
}
