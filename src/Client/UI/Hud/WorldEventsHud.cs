using Zq.State.Events;

namespace Zq.UI.Hud;

// UNBUILT
public sealed class WorldEventsHud
{
    public void Draw(WorldEventState events) { }
}
