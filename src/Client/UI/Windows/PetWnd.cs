/*
 * Takes the pet state and draws nothing; callers own both fields.
 */
using Zq.Engine;
using Zq.State.Pets;

namespace Zq.UI.Windows;

// UNBUILT
public sealed class PetWnd
{
    public bool Open;
    public Rect ScreenRect;
    public void Draw(PetState pet) { }
}
