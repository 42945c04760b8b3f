/*
 * Takes the recipe state and draws nothing; ScreenRect changes only from outside.
 */
using Zq.Engine;
using Zq.State.Recipe;

namespace Zq.UI.Windows;

// UNBUILT
public sealed class RecipeWnd
{
    public Rect ScreenRect;
    public void Draw(RecipeState recipes) { }
}
