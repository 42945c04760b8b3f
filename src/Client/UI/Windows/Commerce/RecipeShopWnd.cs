/*
 * Runs the workshop window and lets an owner choose which recipes he offers and for what fee. Draw
 * goes by Manage to the owner's page or the customer's. The owner edits _list, a copy that is
 * loaded anew when ManageSerial changes, and _unlisted is worked out again after each recipe added
 * or removed. His edits leave the window only when Start hands the sign and the list to OnStart.
 */
using Zq.Data.Zqtext;
using Zq.Engine;
using Zq.Engine.Graphics;
using Zq.State.Items;
using Zq.State.Recipe;
using Zq.UI.Common;

namespace Zq.UI.Windows;

/// <summary>A player's workshop. This file: the window, and the page on which the owner sets it up.</summary>
public sealed partial class RecipeShopWnd
{
    private const string Boxes = "工坊.";

    /// <summary>
    /// Puts the window 280 left of the middle but never off the left edge: a screen 1000 wide gives
    /// 220, one 500 wide gives 0.
    /// </summary>
    private static readonly WindowFrame Frame = new("私人工坊", "", 263, 420, (_, _) => new(MathF.Max(0, ZqGui.ScreenW / 2 - 280), 60)) { Boxes = Boxes };

    public bool Open;

    /// <summary>The owner's page; otherwise the customer's.</summary>
    public bool Manage;

    public Rect ScreenRect;
    public string Msg = "", MakerName = "";
    public Func<int, string> ItemName = _ => "";
    public Func<int, long> Have = _ => 0;

    /// <summary>The sign and the offers.</summary>
    public Action<string, List<ShopRecipe>>? OnStart;

    public Action? OnQuit, OnBack;

    /// <summary>The owner's page was closed without starting or quitting.</summary>
    public Action? OnClose;

    public Action<int>? OnLook;

    /// <summary>Recipe id and fee.</summary>
    public Action<int, long>? OnMake;

    private readonly QtyPrompt _qty = new();

    /// <summary>The window's own copy of the offers, and the recipes of the book that are not among them.</summary>
    private readonly List<ShopRecipe> _list = [];
    /// <summary>
    /// Worked out by SortOut from the shop and _list, so it must be refreshed whenever _list gains
    /// or loses an offer. A changed fee doesn't matter to it.
    /// </summary>
    private readonly List<int> _unlisted = [];

    private Refill _setUp;
    private int _topRow, _botRow;
    private string _note = "";

    /// <summary>
    /// Calls nothing back. Each caller reports for itself, so starting or quitting isn't also
    /// reported through OnClose.
    /// </summary>
    private void Close()
    {
        Open = false;
        _qty.Cancel();
        TextBox.Release(Boxes);
    }

    public void Draw(RecipeShopState? shop, InventoryState bag)
    {
        ScreenRect = default;
        if (!Open || shop == null) return;
        var title = Manage
            ? shop.Common ? "一般制作工坊设定" : "矮人制作工坊设定"
            : Texts.Of($"私人工坊{(MakerName != "" ? " - " : "")}{MakerName}");
        using var w = Frame.Draw(true, ref ScreenRect, title);
        if (w.Closed) Leave();
        else if (Manage) DrawManage(w, shop, bag.Adena);
        else DrawShop(w, shop, bag.Adena);
    }

    private void Leave()
    {
        Close();
        // A customer just goes; only the owner's page reports that it was left.
        if (Manage) OnClose?.Invoke();
    }

    private void DrawManage(WindowScope w, RecipeShopState shop, long money)
    {
        // Loads only on a new serial; doing so on each frame would throw away the owner's edits.
        if (_setUp.Happened(shop, shop.ManageSerial)) Load(shop);
        using var about = ZqGui.About(shop.ManageSerial);
        Book(Section(w, 34, "配方书（点一张填制作费）"), shop);
        Offered(Section(w, 172, "制作清单（点一张改制作费）"), shop);

        ZqGui.Label(w.At(10, 313, 30, 14), "招牌");
        Msg = TextBox.Draw(w.At(40, 311, 214, 18), Boxes + "招牌", Msg, 29);
        // The note takes the place of the money line until the next load.
        if (_note != "") Kit.Note(w.At(10, 333, 240, 14), _note);
        else ZqGui.Label(w.At(10, 333, 240, 14), $"金币 {money:N0}");
        if (!_qty.Busy)
        {
            if (w.FootButton(0, "收摊")) Quit();
            if (w.FootButton(1, "关闭")) Leave();
            if (w.FootButton(2, "开始")) Start();
        }
        _qty.Draw(w.R);
    }

    /// <summary>Caption and ground of a grid; gives its area.</summary>
    private static Rect Section(WindowScope w, float y, string caption)
    {
        ZqGui.Label(w.At(12, y, 200, 13), caption);
        Kit.Group(w.At(6, y + 16, 251, 117));
        return w.At(10, y + 21, 238, 108);
    }

    private void Load(RecipeShopState shop)
    {
        // The prompt's callback may hold an offer of the old list, so it must go before the list
        // is replaced.
        _qty.Cancel();
        (_note, _topRow, _botRow) = ("", 0, 0);
        _list.Clear();
        // Makes new offers instead of sharing the shop's, because AskToChange writes the fee
        // straight into the object.
        _list.AddRange(shop.Listed.Select(offer => new ShopRecipe { RecipeId = offer.RecipeId, Cost = offer.Cost }));
        SortOut(shop);
    }

    /// <summary>
    /// Takes the book, adds offered recipes missing from it, without duplicates, and leaves out
    /// what is in _list. With 1, 2, 3 in the book, 3 and 9 offered by the shop and only 3 in _list,
    /// it gives 1, 2 and 9.
    /// </summary>
    private void SortOut(RecipeShopState shop)
    {
        _unlisted.Clear();
        // A server may leave out of the book what is offered.
        _unlisted.AddRange(shop.Book.Union(shop.Listed.Select(offer => offer.RecipeId)).Where(id => !_list.Exists(offer => offer.RecipeId == id)));
    }

    private void Book(Rect area, RecipeShopState shop)
    {
        foreach (var (id, r) in Kit.Grid(area, _unlisted, ref _topRow))
        {
            var cell = Kit.Icon(r, Icon(id));
            if (cell.Asked) cell.Tip(RecipeName(id), $"配方 {id}");
            if (!_qty.Busy && cell.Tapped) AskToAdd(shop, id);
        }
    }

    /// <summary>
    /// The recipe moves over to the offers only once the prompt yields a fee. It has no fee yet,
    /// hence null.
    /// </summary>
    private void AskToAdd(RecipeShopState shop, int id) => _qty.AskPrice(RecipeName(id), null, fee =>
    {
        _list.Add(new ShopRecipe { RecipeId = id, Cost = fee });
        SortOut(shop);
    });

    private void Offered(Rect area, RecipeShopState shop)
    {
        foreach (var (offer, r) in Kit.Grid(area, _list, ref _botRow))
        {
            var cell = Kit.Icon(r, Icon(offer.RecipeId));
            if (cell.Asked) cell.Tip(RecipeName(offer.RecipeId), $"制作费 {offer.Cost:N0}");
            if (!_qty.Busy && cell.Tapped) AskToChange(shop, offer);
        }
    }

    /// <summary>
    /// A new fee goes into the window's own copy. The second callback takes the offer out, and
    /// SortOut then puts the recipe back among the unlisted ones.
    /// </summary>
    private void AskToChange(RecipeShopState shop, ShopRecipe offer) => _qty.AskPrice(RecipeName(offer.RecipeId), offer.Cost, fee => offer.Cost = fee, () =>
    {
        _list.Remove(offer);
        SortOut(shop);
    });

    private void Start()
    {
        // An empty list starts nothing and leaves the window open with a note.
        if (_list.Count == 0)
        {
            _note = "制作清单是空的";
            return;
        }
        // Hands over a new list, so that clearing _list at the next load doesn't empty the
        // receiver's. The offers in it are the same objects.
        OnStart?.Invoke(Msg, [.. _list]);
        Close();
    }

    private void Quit()
    {
        OnQuit?.Invoke();
        Close();
    }

    /// <summary>
    /// A recipe missing from the table is shown by its id, and Icon gives null for it.
    /// </summary>
    private string RecipeName(int id) => Recipes.Get(id) is { } recipe ? Texts.ItemName(ItemName, recipe.Product) : Texts.Of($"配方 {id}");

    private static Texture? Icon(int id) => Recipes.Get(id) is { } recipe ? UiTex.ItemIcon(recipe.Product) : null;
}
