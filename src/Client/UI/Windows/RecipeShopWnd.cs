/*
 * Takes a recipe shop's state and draws nothing, whatever Open says.
 */
using Zq.Engine;
using Zq.State.Recipe;

namespace Zq.UI.Windows;

// UNBUILT
public sealed class RecipeShopWnd
{
    public bool Open;
    public Rect ScreenRect;
    public void Draw(RecipeShopState shop) { }
}
