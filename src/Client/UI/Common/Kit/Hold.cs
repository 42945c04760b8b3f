using Zq.Engine.UI;

namespace Zq.UI.Common;

/// <summary>
/// What the pointer has taken hold of. It belongs to one press: the release may never be seen, when the focus is lost
/// or the window closes in between.
/// </summary>
internal struct Hold
{
    private string? _id;
    private int _press;

    public void Take(string id, GuiEvent e) => (_id, _press) = (id, e.PressId);
    public readonly bool Has(string id, GuiEvent e) => _id == id && _press == e.PressId;
    public void Drop() => _id = null;
}
