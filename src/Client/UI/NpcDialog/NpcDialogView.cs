using Zq.Engine;
using Zq.Engine.Scenes;

namespace Zq.UI.NpcDialog;

// UNBUILT
public sealed class NpcDialogView : Component
{
    public bool Visible, ShowMissing;
    public Rect Area;
    public void Close() { }
}
