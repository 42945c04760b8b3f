using Zq.Engine;
using Zq.State.Status;

namespace Zq.UI.Hud;

// UNBUILT
public sealed class EtcStatusIcons
{
    public Rect Under;
    public void Draw(EtcStatus status) { }
}
