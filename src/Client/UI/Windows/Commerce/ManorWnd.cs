/*
 * Shows the manor page named by the state's mode and turns presses into seed purchases or crop
 * sales. Draw lets Follow take over the mode and drop an outdated choice, then passes the content
 * area to the method for that page. The pages share one scroll position, _row, which Follow resets
 * when the mode changes. The seed shop remembers the chosen index together with the offer behind
 * it, while the crop page keeps no choice and sells at a tap. Closing only raises OnClose; the
 * window stays until the state is gone or its mode is 0.
 */
using Zq.Engine;
using Zq.State.Items;
using Zq.State.Manor;
using Zq.UI.Common;

namespace Zq.UI.Windows;

/// <summary>A manor as every player sees it: its seed shop, the sale of crops, and pages to read. The state's mode is the page.</summary>
public sealed class ManorWnd
{
    /// <summary>
    /// These are also positions in Titles. Modes above 4 have no method of their own and share
    /// TextPage.
    /// </summary>
    private const int SeedShop = 1, CropSale = 2, SeedInfo = 3, CropInfo = 4;
    private const float LineH = 18;
    private const string Boxes = "庄园.", CountBox = Boxes + "数量";

    private static readonly string[] Titles = ["", "买种子", "卖作物", "种子资讯", "作物资讯", "庄园资讯", "作物收购明细", "作物收购清单"];

    public Rect ScreenRect;
    public Func<int, string> ItemName = _ => "";

    /// <summary>The seed's item id, and how many.</summary>
    public Action<int, long>? OnBuySeeds;

    public Action<List<SellCrop>, List<long>>? OnSellCrops;
    public Action? OnClose;

    private Refill _refill;
    private int _sel = -1, _row, _mode;

    /// <summary>What the chosen line offered when it was chosen.</summary>
    private (int Manor, int Seed, long Price) _chosen;

    private string _qty = "1";

    public void Draw(ManorState? manor, InventoryState bag)
    {
        ScreenRect = default;
        // Forgetting the mode makes Follow see a change at the next opening, so even the same page
        // starts at its top again.
        if (manor is not { Mode: not 0 })
        {
            (_sel, _mode) = (-1, 0);
            return;
        }
        Follow(manor);
        // A mode beyond the table gets the last title instead of failing.
        var page = Titles[Math.Clamp(_mode, 0, Titles.Length - 1)];
        var title = _mode <= CropInfo ? Texts.Of($"{manor.ManorName(manor.ManorId)} {page}") : page;
        using var w = MiscUi.Box("庄园", title, 400, 360, ref ScreenRect);
        if (w.Closed)
        {
            Close();
            return;
        }

        var c = w.Content;
        switch (_mode)
        {
            case SeedShop: Seeds(c, manor, bag.Adena); break;
            case CropSale: Crops(c, manor, bag); break;
            case SeedInfo: SeedFigures(c, manor.Seeds); break;
            case CropInfo: CropFigures(c, manor.Crops); break;
            default: TextPage(c, manor.Lines); break;
        }
        if (ZqGui.Button(c.At(c.W - 80, c.H - 30, 78, 26), "关闭")) Close();
    }

    private void Follow(ManorState manor)
    {
        if (_mode != manor.Mode) (_mode, _row) = (manor.Mode, 0);
        // After a refresh the choice survives only if the same index still offers the same seed of
        // the same manor at the same price. If it was chosen at 100 and now costs 120, it is
        // dropped and the player has to choose again.
        if (_refill.Happened(manor, manor.Serial) && Offer(manor, _sel) != _chosen) _sel = -1;
    }

    /// <summary>
    /// An index outside the shop, such as -1 or one past a shortened list, gives the default tuple
    /// rather than an exception.
    /// </summary>
    private static (int, int, long) Offer(ManorState manor, int index) =>
        index >= 0 && index < manor.SeedShop.Count ? (manor.ManorId, manor.SeedShop[index].Seed.ItemId, manor.SeedShop[index].Price) : default;

    /// <summary>The lines of a list to pick from, under its heading.</summary>
    private RowList Goods(Rect c, string heading, int count)
    {
        ZqGui.Label(c with { H = 14 }, heading);
        return Lines(c.At(0, LineH, c.W, c.H - 60), count);
    }

    /// <summary>The lines of a page to read, down to the button; the lower arrow stands over it.</summary>
    private RowList Page(Rect r, int count) => Lines(r with { H = r.H - 32 }, count);

    private RowList Lines(Rect area, int count)
    {
        if (count == 0) Kit.Empty(area, "（没有资料）");
        return Kit.Rows(area, LineH, count, ref _row);
    }

    /// <summary>
    /// Cuts a column off at the row's right edge: at x 290 with width 100, a row 376 wide leaves
    /// 86.
    /// </summary>
    private static void Write(Row row, float x, float w, GuiText text, Color color) =>
        ZqGui.Label(row.At(x, 2, MathF.Min(w, row.R.W - x), 14), text, color);

    private void Seeds(Rect c, ManorState manor, long money)
    {
        foreach (var row in Goods(c, "种子　剩余　价格（点一下选，填数量后按「买」）", manor.SeedShop.Count))
        {
            var (seed, price) = manor.SeedShop[row.Index];
            using var about = ZqGui.About(Offer(manor, row.Index));
            row.Mark(row.Index == _sel);
            Write(row, 2, 200, Name(seed.ItemId), ZqGui.TextWhite);
            Write(row, 205, 80, $"{seed.Count:N0}", ZqGui.TextGray);
            Write(row, 290, 100, $"{price:N0}", ZqGui.TextGold);
            if (!row.Tapped) continue;
            (_sel, _chosen) = (row.Index, Offer(manor, row.Index));
            // Moves the typing straight to the count, the next thing the player has to give.
            TextBox.Focus(CountBox);
        }

        var buy = c.At(c.W - 160, c.H - 30, 70, 26);
        ZqGui.Label(c.At(0, c.H - 26, 40, 14), "数量");
        _qty = TextBox.Draw(c.At(36, c.H - 28, 80, 18), CountBox, _qty, 9, numeric: true);
        // The label starts at 124 and ends 2 before the buy button; buy.X includes the offset of
        // c, which is therefore taken off.
        ZqGui.Label(c.At(124, c.H - 26, buy.X - c.X - 126, 14), $"金币 {money:N0}", ZqGui.TextWhite);
        using var _ = ZqGui.Off(manor.Purchase.Waits());
        // The button comes first in the condition so that it is drawn even with nothing chosen.
        // The order names the seed remembered in _chosen, not whatever now stands at the index,
        // and a count of 0 sends nothing. The money is shown but not compared.
        if (ZqGui.Button(buy, "买") && _sel >= 0 && Texts.Number(_qty) is > 0 and var count) OnBuySeeds?.Invoke(_chosen.Seed, count);
    }

    private void Crops(Rect c, ManorState manor, InventoryState bag)
    {
        foreach (var row in Goods(c, "作物　我有　收购庄园　价格（点一下＝我有的全卖）", manor.Sell.Count))
        {
            var crop = manor.Sell[row.Index];
            using var about = ZqGui.About((crop.Obj, crop.Manor, crop.Price));
            var mine = bag.Loose(crop.Obj);
            Write(row, 2, 150, Name(crop.CropId), ZqGui.TextWhite);
            Write(row, 155, 60, $"{mine:N0}", ZqGui.TextGray);
            Write(row, 218, 90, crop.Manor < 1 ? "不收" : manor.ManorName(crop.Manor), ZqGui.TextGray);
            Write(row, 310, 80, $"{crop.Price:N0}", ZqGui.TextGold);
            // One tap sells without asking, up to what the manor still takes: with 50 in the bag
            // and 30 left, 30 go. A crop that no manor buys, or of which the bag holds none,
            // ignores the tap. The two lists run in parallel, here with one element each.
            if (crop is { Manor: > 0, Left: > 0 } && mine > 0 && row.Tapped) OnSellCrops?.Invoke([crop], [Math.Min(mine, crop.Left)]);
        }
    }

    private void SeedFigures(Rect c, List<SeedRow> seeds)
    {
        ZqGui.Label(c with { H = 14 }, "种子　Lv　剩余／总量　价格");
        foreach (var row in Page(c.Below(LineH), seeds.Count))
        {
            var seed = seeds[row.Index];
            Figures(row, seed.Id, seed.Level, seed.Left, seed.Start, seed.Price);
        }
    }

    private void CropFigures(Rect c, List<CropRow> crops)
    {
        ZqGui.Label(c with { H = 14 }, "作物　Lv　剩余收购／总量　价格");
        foreach (var row in Page(c.Below(LineH), crops.Count))
        {
            var crop = crops[row.Index];
            Figures(row, crop.Id, crop.Level, crop.Left, crop.Start, crop.Price);
        }
    }

    /// <summary>
    /// Common line of both figure pages, which differ only in their row types.
    /// </summary>
    private void Figures(Row row, int itemId, int level, long left, long start, long price) =>
        ZqGui.Label(row.R with { H = 14 }, $"{Name(itemId)}　Lv{level}　{left:N0}／{start:N0}　{price:N0}", ZqGui.TextWhite);

    private void TextPage(Rect c, List<string> lines)
    {
        foreach (var row in Page(c, lines.Count)) ZqGui.Label(row.R with { H = 14 }, lines[row.Index], ZqGui.TextWhite);
    }

    private string Name(int itemId) => MiscUi.Name(ItemName, itemId);

    private void Close()
    {
        TextBox.Release(Boxes);
        OnClose?.Invoke();
    }
}
