/*
 * Shows the player's recipe book and the page on which one recipe is made. Current in the state
 * decides between them, 0 standing for the book; the window only calls OnPick or OnBack and
 * follows the state. In the book a first tap selects a recipe and a second opens it, while the bin
 * deletes the selected one after two presses. _sel, _taps and _trash carry these half-done
 * gestures from frame to frame.
 */
using Zq.Data.Zqtext;
using Zq.Engine;
using Zq.State.Recipe;
using Zq.UI.Common;

namespace Zq.UI.Windows;

/// <summary>The player's own crafting: the book of recipes, and the page on which one of them is made.</summary>
public sealed class RecipeWnd
{
    /// <summary>
    /// MostMaterials is three full rows of Cols.
    /// </summary>
    private const int Cols = 6, VisRows = 8, Cell = 36, MostMaterials = 18;
    private const double SecondTap = 3;
    private const string Bin = "InventoryWnd.Inventory_trash";

    private static readonly WindowFrame BookFrame = new("生产", "", 256, 404, Spots.BesideMiddle(40)) { Layout = "RecipeBookWnd" };
    private static readonly WindowFrame MakeFrame = new("生产", "制作", 254, 407, Spots.BesideMiddle(40)) { Layout = "RecipeManufactureWnd" };

    public Rect ScreenRect;
    public Func<int, string> ItemName = _ => "";
    public Func<int, long> Have = _ => 0;
    public Action<int>? OnPick, OnDelete;
    public Action? OnMake, OnBack, OnClose;

    /// <summary>
    /// Armed for one recipe id: the first press on the bin arms it, the second on the same recipe
    /// deletes.
    /// </summary>
    private Arm<int> _trash = new(SecondTap);
    private TapRule _taps = new();
    /// <summary>
    /// 0 means that no recipe is selected.
    /// </summary>
    private int _sel, _row;

    public void Draw(RecipeState? book)
    {
        ScreenRect = default;
        if (book is not { Open: true }) return;
        using var w = book.Current == 0
            ? BookFrame.Draw(true, ref ScreenRect, book.Dwarven ? "矮人配方书" : "一般配方书")
            : MakeFrame.Draw(true, ref ScreenRect);
        // A closed window still has to be disposed, but no page is drawn into it.
        if (w.Closed) OnClose?.Invoke();
        else if (book.Current == 0) DrawBook(w, book.Book);
        else DrawMake(w, book);
    }

    // ---- the book ----

    private void DrawBook(WindowScope w, List<int> recipes)
    {
        ZqGui.Label(w.El("txtBook", 12, 36, 65, 13), "配方", ZqGui.TextHead);
        ZqGui.Value(w.El("txtCount", 149, 36, 100, 12), $"{recipes.Count} 张", ZqGui.TextGray);
        Kit.Group(w.El("SlotBg", 6, 51, 245, 297));
        // The height is set to 8 × 36 = 288 whatever the layout says, so that exactly the visible
        // rows fit.
        var area = w.El("RecipeItem", 11, 55, 237, 290) with { H = VisRows * Cell };
        foreach (var (id, r) in Kit.Grid(area, recipes, ref _row, Cols, VisRows))
        {
            var recipe = Recipes.Get(id);
            // A recipe missing from the table has no picture but keeps its cell, so it can still
            // be selected and deleted.
            var cell = Kit.Icon(r, recipe != null ? UiTex.ItemIcon(recipe.BookItem) : null, selected: id == _sel);
            if (cell.Asked) cell.Tip(Title(id), recipe != null ? Texts.Of($"成功率 {recipe.Rate}%　耗 MP {recipe.MpCost}") : "");
            if (cell.TappedAgain(id)) Choose(id);
        }

        // The selection may be one of the other book.
        var selected = _sel != 0 && recipes.Contains(_sel);
        if (selected) ZqGui.Label(w.At(12, 358, 190, 14), $"{Title(_sel)}（再点一下打开）", ZqGui.TextWhite);
        Trash(w.El("btnTrash", 209, 356, 39, 40), selected);
    }

    private void Choose(int id)
    {
        // The recipe opens only if the tap rule says so and it is still the selected one. Press
        // stands first so that the rule hears of every tap, also one on another recipe.
        var again = _taps.Press(id) == Tap.Use && id == _sel;
        // Opening drops the selection, so the book has none when the player comes back.
        _sel = again ? 0 : id;
        // Any choice disarms the bin, so a first press made earlier can't count towards this
        // recipe.
        _trash.Clear();
        if (again) OnPick?.Invoke(id);
    }

    private void Trash(Rect r, bool selected)
    {
        if (UiTex.Get(Bin) != null) ZqGui.Tex(r, Bin);
        else
        {
            ZqGui.Fill(r, new Color(0.18f, 0.16f, 0.12f, 0.9f));
            ZqGui.LabelCenter(r, "删除", ZqGui.TextGray);
        }
        // The bin is drawn in any case but works only for a recipe selected in this book; one
        // selected in the other book can't be deleted from here.
        if (!selected) return;
        if (_trash.Is(_sel)) ZqGui.Label(r.At(-70, 26, 70, 12), "再按＝删除", ZqGui.TextLoss);
        // Press is reached only on a tap. The first one arms the bin and ends here; the second
        // goes on to delete.
        if (!Kit.Tapped(r) || !_trash.Press(_sel)) return;
        OnDelete?.Invoke(_sel);
        // Cleared at once, without waiting for the new book, so the bin has nothing left to act
        // on.
        _sel = 0;
    }

    /// <summary>
    /// Falls back to the id if the table lacks the recipe, and also if its product has an empty
    /// name.
    /// </summary>
    private string Title(int id) => Recipes.Get(id) is { } recipe && ItemName(recipe.Product) is { Length: > 0 } name ? name : Texts.Of($"配方 {id}");

    // ---- one recipe ----

    private void DrawMake(WindowScope w, RecipeState book)
    {
        using var about = ZqGui.About(book.Current);
        Kit.Group(w.El("RecipeBg", 6, 35, 241, 92));
        // For an unknown recipe only the product and materials are missing; MP, result and buttons
        // are drawn as usual.
        if (Recipes.Get(book.Current) is { } recipe)
        {
            Product(w, recipe);
            Materials(w, recipe.Mats);
        }
        else ZqGui.Label(w.At(14, 44, 220, 14), $"配方 {book.Current}（资料表里没有）");

        Kit.Group(w.El("MpGroupBg", 6, 270, 241, 26));
        ZqGui.Label(w.At(14, 277, 56, 12), "MP");
        // Keeps the gauge's maximum at 1 or more, while the text shows the real numbers, even 0/0.
        ZqGui.Gauge(w.El("barMp", 75, 277, 166, 12), "MP", book.CurMp, Math.Max(1, book.MaxMp), $"{book.CurMp}/{book.MaxMp}");

        // 1 is a success and 0 a failure; any other value means there is no result yet, so the
        // player is told how to begin.
        var (outcome, color) = book.LastResult switch
        {
            1 => ("制作成功！", ZqGui.TextGold),
            0 => ("制作失败，材料消失了", ZqGui.TextLoss),
            _ => ("按「制作」开始", ZqGui.TextWhite),
        };
        Kit.Group(w.El("ResultBg", 6, 316, 241, 57));
        ZqGui.Label(w.El("txtMsg", 13, 339, 240, 12), book.IsMaking ? "制作中……" : outcome, color);

        // Off while something is being made or the details of this recipe are still awaited. Going
        // back and closing stay possible.
        using (ZqGui.Off(book.IsMaking || book.Details.Waits(book.Current)))
            if (ZqGui.Button(w.El("btnManufacture", 9, 375, 80, 27), "制作")) OnMake?.Invoke();
        if (ZqGui.Button(w.El("btnPrev", 88, 375, 80, 27), "上一步")) OnBack?.Invoke();
        if (ZqGui.Button(w.El("btnClose", 167, 375, 80, 27), "关闭")) OnClose?.Invoke();
    }

    private void Product(WindowScope w, Recipes.Row recipe)
    {
        var cell = Kit.Item(w.El("texItem", 17, 44, 32, 32), recipe.Product, recipe.Count);
        if (cell.Asked) cell.Tip(ItemName(recipe.Product));
        ZqGui.Label(w.At(56, 43, 190, 12), ItemName(recipe.Product), ZqGui.TextWhite);
        Figure(w.El("txtMP", 55, 62, 55, 12), "耗 MP", w.El("txtMPConsume", 119, 62, 55, 12), $"{recipe.MpCost}");
        Figure(w.El("txtSuccess", 56, 77, 48, 12), "成功率", w.El("txtSuccessRate", 119, 77, 55, 12), $"{recipe.Rate}%");
        Figure(w.El("txtResult", 56, 92, 48, 12), "成品数", w.El("txtResultValue", 119, 92, 43, 12), $"{recipe.Count}");

        static void Figure(Rect captionAt, string caption, Rect valueAt, GuiText value)
        {
            ZqGui.Label(captionAt, caption);
            ZqGui.Label(valueAt, value, ZqGui.TextWhite);
        }
    }

    private void Materials(WindowScope w, List<Recipes.Mat> materials)
    {
        ZqGui.Label(w.El("txtChunk", 15, 133, 240, 12), "需要的材料（有／要）", ZqGui.TextHead);
        Kit.Group(w.El("ItemSlotBg", 6, 147, 241, 117));
        var area = w.El("ItemWnd", 11, 153, 232, 107);
        // Materials beyond the eighteenth are not drawn, as the area has no scrolling.
        for (var i = 0; i < Math.Min(materials.Count, MostMaterials); i++)
        {
            var (item, needed) = materials[i];
            var owned = Have(item);
            // Filled row by row: the material at index 7 goes to column 1 of row 1, at 37, 36.
            var cell = Kit.Item(area.At(37 * (i % Cols), Cell * (i / Cols), 34, 34), item);
            // Have is asked on each frame, so the figures and their colour follow what the player
            // carries.
            ZqGui.Center(cell.R.At(-0.5f, 23, 35, 10), $"{owned}/{needed}", owned < needed ? ZqGui.TextLoss : ZqGui.TextWhite);
            if (cell.Asked) cell.Tip(ItemName(item), $"需要 {needed}　身上 {owned}");
        }
    }
}
