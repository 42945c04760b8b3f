using Zq.State.Prompts;

namespace Zq.UI.Hud;

// UNBUILT
public sealed class CastBar
{
    public void Draw(PromptState prompts) { }
}
