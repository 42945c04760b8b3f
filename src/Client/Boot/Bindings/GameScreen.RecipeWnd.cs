/*
 * Builds the recipe window, brings it to the front when the session reports an opening, and turns
 * picking, deleting, making, going back and closing into requests. Names and stock are asked
 * through callbacks.
 */
using Zq.Data.Zqtext;
using Zq.State.Recipe;

namespace Zq.Boot;

public sealed partial class GameScreen
{
    private void BindRecipe()
    {
        _recipeWnd = new();
        S.Recipe.Opened += () => Front("生产");

        _recipeWnd.ItemName = Names.Item;
        _recipeWnd.Have = Stock;

        _recipeWnd.OnPick = recipe => RecipeRequests.Info(S, recipe);
        _recipeWnd.OnDelete = recipe => RecipeRequests.Delete(S, recipe);
        _recipeWnd.OnMake = () => RecipeRequests.Make(S);
        _recipeWnd.OnBack = () => RecipeRequests.Back(S);
        _recipeWnd.OnClose = () => RecipeRequests.Close(S);
    }
}
