using Zq.State.Prompts;

namespace Zq.UI.Hud;

// UNBUILT
public sealed class ScreenMsg
{
    public void Draw(PromptState prompts) { }
}
