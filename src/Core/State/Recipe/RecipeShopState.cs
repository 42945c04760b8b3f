using Zq.State.Objects;

namespace Zq.State.Recipe;

/// <summary>What a crafter makes for others, and for how much. The window makes new ones and changes their price.</summary>
public sealed class ShopRecipe
{
    public int RecipeId;
    public long Cost;
}

/// <summary>Workshops: the one that the player sets up, and the one at which he looks.</summary>
public sealed class RecipeShopState
{
    public int MyId;
    public long MyAdena;

    /// <summary>The recipes come from the common book.</summary>
    public bool Common;

    /// <summary>The recipes that the player may offer, and those he offers.</summary>
    public readonly List<int> Book = [];

    public readonly List<ShopRecipe> Listed = [];
    public int ManageSerial;

    /// <summary>The sign of the workshop that was open before, if it offered something: closing the set-up opens it again.</summary>
    public string? PrevMsg;

    /// <summary>The crafter of the other workshop.</summary>
    public int MakerId;

    public int MakerMp, MakerMaxMp;
    public long BuyerAdena;
    public readonly List<ShopRecipe> Offers = [];
    public int ShopSerial;

    /// <summary>The recipe that is shown; 0 shows the list.</summary>
    public int InfoRecipe;

    /// <summary>The server's code for the last order; -1 for none.</summary>
    public int LastResult = -1;

    /// <summary>By recipe.</summary>
    public readonly Deed Order = new();

    public readonly Topic Page = new();

    public event Action? ManageOpened;
    public event Action? ShopOpened;
    public event Action? Changed;

    internal void Raise() => Changed?.Invoke();

    internal void RaiseManage(GameSession s)
    {
        PrevMsg = s.World.Me is { StoreBeforeSetup: PlayerObject.Workshop } me && Listed.Count > 0 ? me.StoreMsg : null;
        ManageSerial++;
        ManageOpened?.Invoke();
        Changed?.Invoke();
    }

    internal void RaiseShop()
    {
        ShopSerial++;
        ShopOpened?.Invoke();
        Changed?.Invoke();
    }
}
