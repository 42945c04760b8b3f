using Zq.Engine;
using Zq.Engine.Scenes;

namespace Zq.UI.Hud;

// UNBUILT
public sealed class HudView : Component
{
    public Rect MeRect;
    public readonly List<Rect> Rects = [];
}
