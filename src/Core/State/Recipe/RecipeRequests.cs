using Zq.Net.Wire;

namespace Zq.State.Recipe;

/// <summary>
/// The server may refuse to make an item without a word. So whoever turns to another recipe or leaves waits no longer:
/// the next details would pass for a result.
/// </summary>
public static class RecipeRequests
{
    /// <summary>c:B5  asks for a book: D 0 dwarven, 1 common</summary>
    public static void OpenBook(GameSession s, bool dwarven) => s.Net.Send(Packet.Op(0xB5).D(dwarven ? 0 : 1).ToArray());

    /// <summary>c:B7  turns to a recipe: D recipe</summary>
    public static void Info(GameSession s, int id)
    {
        Turn(s, id);
        s.Recipe.Details.Await(s, "DD", id);
        s.Net.Send(Packet.Op(0xB7).D(id).ToArray());
    }

    /// <summary>c:B8  makes the item, one at a time: D recipe</summary>
    public static void Make(GameSession s)
    {
        if (s.Recipe is not { Current: not 0, IsMaking: false } recipe) return;
        (recipe.Waiting, recipe.MakingUntil, recipe.LastResult) = (true, Clock.UtcNow.AddSeconds(30), -1);
        recipe.Raise();
        s.Net.Send(Packet.Op(0xB8).D(recipe.Current).ToArray());
    }

    /// <summary>c:B6  forgets a recipe: D recipe</summary>
    public static void Delete(GameSession s, int id) => s.Net.Send(Packet.Op(0xB6).D(id).ToArray());

    /// <summary>Back to the book; the server need not know.</summary>
    public static void Back(GameSession s) => Turn(s, 0);

    /// <summary>Closes the window; the server need not know.</summary>
    public static void Close(GameSession s)
    {
        s.Recipe.Open = false;
        Turn(s, 0);
    }

    private static void Turn(GameSession s, int id)
    {
        s.Recipe.Page.Turn(id);
        (s.Recipe.Current, s.Recipe.LastResult, s.Recipe.Waiting) = (id, -1, false);
        s.Recipe.Raise();
    }
}
