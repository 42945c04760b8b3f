using Zq.Net.Wire;

namespace Zq.State.Recipe;

public static class RecipeShopPackets
{
    /// <summary>
    /// DE  sets up the player's workshop: D object id, D money, D common, D count, then D recipe, D -;
    /// D offered, then D recipe, D -, Q price
    /// </summary>
    public static void Manage(PacketReader r, GameSession s)
    {
        var shop = s.RecipeShop;
        shop.MyId = r.ReadD();
        shop.MyAdena = (uint)r.ReadD();
        shop.Common = r.ReadD() != 0;
        r.Refill(shop.Book, r.ReadD(), 0, RecipeBookItemList.ReadId);
        r.Refill(shop.Listed, r.ReadD(), 0, Offer);
        shop.RaiseManage(s);
    }

    /// <summary>DF  somebody's workshop: D crafter, D mana, D most mana, Q money, D count, then D recipe, D -, Q price</summary>
    public static void Sell(PacketReader r, GameSession s)
    {
        var shop = s.RecipeShop;
        (shop.MakerId, shop.MakerMp, shop.MakerMaxMp) = (r.ReadD(), r.ReadD(), r.ReadD());
        shop.BuyerAdena = r.ReadQ();
        r.Refill(shop.Offers, r.ReadD(), 0, Offer);
        (shop.InfoRecipe, shop.LastResult) = (0, -1);
        shop.RaiseShop();
    }

    /// <summary>E0  one of its recipes, or what came of an order: D crafter, D recipe, D mana, D most mana, D result</summary>
    public static void Info(PacketReader r, GameSession s)
    {
        var shop = s.RecipeShop;
        (shop.MakerId, shop.InfoRecipe) = (r.ReadD(), r.ReadD());
        (shop.MakerMp, shop.MakerMaxMp) = (r.ReadD(), r.ReadD());
        shop.LastResult = r.ReadD();
        shop.Raise();
    }

    private static ShopRecipe Offer(PacketReader r) => new() { RecipeId = RecipeBookItemList.ReadId(r), Cost = r.ReadQ() };
}
