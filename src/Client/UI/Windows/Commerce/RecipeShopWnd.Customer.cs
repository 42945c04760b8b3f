/*
 * Draws what a customer sees of a workshop: the crafter's offers, or one recipe with its fee and
 * materials. InfoRecipe in the shop's state picks the page, 0 standing for the list. Tapping an
 * offer or going back only calls OnLook or OnBack, so the page turns when the state does.
 */
using Zq.Data.Zqtext;
using Zq.Engine;
using Zq.State.Recipe;
using Zq.UI.Common;

namespace Zq.UI.Windows;

// The customer's pages: the crafter's list, and one recipe with what has to be brought for it.
public sealed partial class RecipeShopWnd
{
    private const float PageTop = 52, OfferH = 38, MaterialH = 32;

    private static readonly Color Made = new(0.5f, 0.95f, 0.5f), Spoilt = new(1, 0.45f, 0.4f);

    private Refill _offers;
    private int _row;

    private void DrawShop(WindowScope w, RecipeShopState shop, long money)
    {
        if (_offers.Happened(shop, shop.ShopSerial)) _qty.Cancel();
        ZqGui.Label(w.At(10, 34, 240, 14), $"工匠 MP {shop.MakerMp}/{shop.MakerMaxMp}　我的金币 {money:N0}");
        // The box starts at 52 and is 94 shorter than the window, which leaves 42 at the foot for
        // the buttons: in a window 420 high it ends at 378.
        if (shop.InfoRecipe == 0) Offers(w.At(6, PageTop, 251, w.R.H - 94), shop.Offers);
        else Details(w, shop, shop.InfoRecipe, money);
        if (w.FootButton(2, "关闭")) Close();
    }

    private void Offers(Rect box, List<ShopRecipe> offers)
    {
        foreach (var row in Kit.BoxRows(box, OfferH, offers.Count, ref _row, step: 1))
        {
            var offer = offers[row.Index];
            using var about = ZqGui.About((offer.RecipeId, offer.Cost));
            Kit.Icon(row.At(1, 1, 34, 34), Icon(offer.RecipeId));
            ZqGui.Label(row.At(40, 3, 185, 14), RecipeName(offer.RecipeId), ZqGui.TextWhite);
            ZqGui.Label(row.At(40, 19, 185, 14), $"制作费 {offer.Cost:N0}", ZqGui.TextGold);
            if (Kit.Tapped(row.At(0, 0, 229, 36))) OnLook?.Invoke(offer.RecipeId);
        }
        if (offers.Count == 0) Kit.Empty(box, "没有可以做的东西");
    }

    /// <summary>
    /// The recipe table may not know the id. Then name and icon fall back and the materials are
    /// left out, but the recipe can still be ordered. The fee shown is the very one that OnMake
    /// gets.
    /// </summary>
    private void Details(WindowScope w, RecipeShopState shop, int id, long money)
    {
        var (page, recipe, fee) = (w.R.Below(PageTop), Recipes.Get(id), Fee(shop.Offers, id));
        using var about = ZqGui.About((id, fee));
        Kit.Icon(page.At(10, 0, 34, 34), Icon(id), recipe?.Count ?? 0);
        ZqGui.Label(page.At(50, 2, 200, 14), RecipeName(id), ZqGui.TextWhite);
        ZqGui.Label(page.At(10, 40, 240, 14), $"制作费 {fee:N0}", money < fee ? ZqGui.TextRed : ZqGui.TextGold);
        ZqGui.Label(page.At(10, 58, 240, 14), "材料（要我自己带）");
        if (recipe != null)
        {
            ZqGui.Label(page.At(50, 18, 200, 14), $"耗 MP {recipe.MpCost}　成功率 {recipe.Rate}%");
            Materials(page.At(10, 74, 240, MaterialH), w.R.Bottom - 80, recipe.Mats);
        }

        // A result of 1 is a success and any other from 0 up a failure; a negative one shows no
        // line.
        var made = shop.LastResult == 1;
        if (shop.LastResult >= 0) ZqGui.Label(w.At(10, w.R.H - 53, 240, 14), made ? "制作成功" : "制作失败", made ? Made : Spoilt);
        if (w.FootButton(0, "上一步")) OnBack?.Invoke();
        using (ZqGui.Off(shop.Order.Waits(id)))
            if (w.FootButton(1, "请他做")) OnMake?.Invoke(id, fee);
    }

    private void Materials(Rect r, float lastTop, List<Recipes.Mat> materials)
    {
        foreach (var (item, needed) in materials)
        {
            var owned = Have(item);
            Kit.Item(r.At(0, 0, 30, 30), item);
            ZqGui.Label(r.At(36, 2, 150, 14), ItemName(item), ZqGui.TextWhite);
            ZqGui.Label(r.At(36, 16, 150, 14), $"{owned:N0} / {needed:N0}", owned < needed ? ZqGui.TextRed : null);
            r = r.Moved(0, MaterialH);
            // Checked after the step down, so the first row is drawn in any case. In a window 420
            // high the rows start at 126, 158 and so on to 318; the next would start at 350, past
            // the limit of 340, so seven fit.
            if (r.Y > lastTop) return;
        }
    }

    /// <summary>Of a recipe that is offered twice, the last offer holds.</summary>
    private static long Fee(List<ShopRecipe> offers, int id)
    {
        // Runs from the end, so the first match is the last offer.
        for (var i = offers.Count - 1; i >= 0; i--)
            if (offers[i].RecipeId == id) return offers[i].Cost;
        return 0;
    }
}
