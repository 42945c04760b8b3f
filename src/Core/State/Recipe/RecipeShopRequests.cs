using Zq.Net.Wire;

namespace Zq.State.Recipe;

public static class RecipeShopRequests
{
    /// <summary>c:BA  the workshop's sign: S text</summary>
    public static void SetMessage(GameSession s, string? message) => s.Net.Send(Packet.Op(0xBA).S(message).ToArray());

    /// <summary>c:BB  opens the workshop, after its sign: D count, then D recipe, Q price</summary>
    public static void Start(GameSession s, string? message, IReadOnlyCollection<ShopRecipe> recipes)
    {
        SetMessage(s, message);
        s.Net.Send(Packet.Op(0xBB).D(recipes.Count).Each(recipes, (w, recipe) => w.D(recipe.RecipeId).Q(recipe.Cost)).ToArray());
    }

    /// <summary>c:BC  gives the workshop up</summary>
    public static void Quit(GameSession s) => s.Net.Send(Packet.Op(0xBC).ToArray());

    /// <summary>c:BE  looks at a recipe of a crafter: D crafter, D recipe</summary>
    public static void Look(GameSession s, int maker, int recipe)
    {
        s.RecipeShop.Page.Turn(recipe);
        s.Net.Send(Packet.Op(0xBE).D(maker).D(recipe).ToArray());
    }

    /// <summary>c:BF  has it made: D crafter, D recipe, Q price</summary>
    public static void Make(GameSession s, int maker, int recipe, long cost) =>
        s.RecipeShop.Order.Send(s, Packet.Op(0xBF).D(maker).D(recipe).Q(cost).ToArray(), "E0", recipe);

    /// <summary>c:C0  back to the crafter's list</summary>
    public static void Back(GameSession s)
    {
        s.RecipeShop.Page.Turn(s.RecipeShop.InfoRecipe = 0);
        s.RecipeShop.Raise();
        s.Net.Send(Packet.Op(0xC0).ToArray());
    }
}
