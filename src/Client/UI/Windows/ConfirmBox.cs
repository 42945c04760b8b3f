/*
 * Takes a PromptState in Draw, shows nothing and leaves ScreenRect unchanged.
 */
using Zq.Engine;
using Zq.State.Prompts;

namespace Zq.UI.Windows;

// UNBUILT
public sealed class ConfirmBox
{
    public Rect ScreenRect;
    public void Draw(PromptState prompts) { }
}
