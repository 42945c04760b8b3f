namespace Zq.State.Recipe;

public sealed class RecipeShopState
{
}
