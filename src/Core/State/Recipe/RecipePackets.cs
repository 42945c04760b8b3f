using Zq.Net.Wire;

namespace Zq.State.Recipe;

public static class RecipeBookItemList
{
    /// <summary>DC  the book: D 0 dwarven, D most mana, D count, then D recipe, D -</summary>
    public static void Handle(PacketReader r, GameSession s)
    {
        var recipe = s.Recipe;
        recipe.Dwarven = r.ReadD() == 0;
        recipe.MaxMp = r.ReadD();
        r.Refill(recipe.Book, r.ReadD(), 8, ReadId);

        var wasOpen = recipe.Open;
        recipe.Open = true;
        if (!recipe.Book.Contains(recipe.Current)) recipe.Current = 0;
        recipe.Raise();
        if (!wasOpen) recipe.RaiseOpened();
    }

    /// <summary>D recipe, D -</summary>
    internal static int ReadId(PacketReader r)
    {
        var id = r.ReadD();
        r.Skip(4);
        return id;
    }
}

public static class RecipeItemMakeInfo
{
    /// <summary>DD  a recipe, asked for or just tried: D recipe, D 0 dwarven, D mana, D most mana, D done (-1: nothing was tried)</summary>
    public static void Handle(PacketReader r, GameSession s)
    {
        var recipe = s.Recipe;
        recipe.Current = r.ReadD();
        recipe.Dwarven = r.ReadD() == 0;
        (recipe.CurMp, recipe.MaxMp) = (r.ReadD(), r.ReadD());
        var done = r.ReadD();
        recipe.MakingUntil = default;
        // A server may tell "done" when it begins, and then what came of it: the last word holds.
        if (done != -1 && (recipe.Waiting || recipe.LastResult != -1)) (recipe.Waiting, recipe.LastResult) = (false, done != 0 ? 1 : 0);
        recipe.Open = true;
        recipe.Raise();
    }
}
