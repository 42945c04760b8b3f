using Zq.State.Prompts;

namespace Zq.UI.Hud;

// UNBUILT
public sealed class UiTimerHud
{
    public void Draw(UiTimerState timer) { }
}
