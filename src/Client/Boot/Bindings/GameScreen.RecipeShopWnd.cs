/*
 * One window serves both the player's own workshop and someone else's, told apart by Manage. The
 * two opening events set that flag before showing it, and its callbacks send requests about the
 * maker now held in the session.
 */
using Zq.Data.Zqtext;
using Zq.State.Recipe;

namespace Zq.Boot;

public sealed partial class GameScreen
{
    private void BindRecipeShop()
    {
        _rsWnd = new();
        S.RecipeShop.ManageOpened += ShowMyWorkshop;
        S.RecipeShop.ShopOpened += ShowWorkshop;

        _rsWnd.ItemName = Names.Item;
        _rsWnd.Have = Stock;

        _rsWnd.OnStart = StartWorkshop;
        _rsWnd.OnClose = LeaveWorkshopAsItWas;
        _rsWnd.OnQuit = () => RecipeShopRequests.Quit(S);
        _rsWnd.OnBack = () => RecipeShopRequests.Back(S);
        _rsWnd.OnLook = recipe => RecipeShopRequests.Look(S, S.RecipeShop.MakerId, recipe);
        _rsWnd.OnMake = (recipe, fee) => RecipeShopRequests.Make(S, S.RecipeShop.MakerId, recipe, fee);
    }

    private void ShowMyWorkshop()
    {
        _rsWnd.Manage = true;
        if (S.World.Me is { StoreMsg: { Length: > 0 } sign }) _rsWnd.Msg = sign;
        Show(ref _rsWnd.Open, "工坊");
    }

    private void ShowWorkshop()
    {
        // Must come before Manage is cleared: the player's own workshop, still being edited, is
        // settled before the window turns to another maker.
        if (_rsWnd is { Open: true, Manage: true }) LeaveWorkshopAsItWas();
        (_rsWnd.Manage, _rsWnd.MakerName) = (false, NameOf(S.RecipeShop.MakerId));
        Show(ref _rsWnd.Open, "工坊");
    }

    private void StartWorkshop(string sign, List<ShopRecipe> offers)
    {
        RecipeShopRequests.Start(S, sign, offers);
        PutUpSign(sign);
    }

    private void LeaveWorkshopAsItWas()
    {
        // Only a null PrevMsg quits. An empty sign still starts the workshop again with the listed
        // recipes, though PutUpSign then leaves the shown sign alone.
        if (S.RecipeShop.PrevMsg is { } sign) StartWorkshop(sign, S.RecipeShop.Listed);
        else RecipeShopRequests.Quit(S);
    }
}
