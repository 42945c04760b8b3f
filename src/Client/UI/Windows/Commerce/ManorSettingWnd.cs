/*
 * Lets the lord edit one amount, price and, for crops, reward per row, and hands them over as
 * three arrays in row order. Draw calls Load when _refill reports a new plan or the row count
 * differs, and only then draws the rows. _amt, _prc and _rew share their index with plan.Rows,
 * which that check upholds. Numbers stay text until Line checks them or Send converts them. There
 * is no flag for being open: the window shows while the plan's mode is not 0, so OnClose has to
 * lead to the plan being dropped.
 */
using Zq.Engine;
using Zq.State.Manor;
using Zq.UI.Common;

namespace Zq.UI.Windows;

/// <summary>The lord's plan for his manor's next period: an amount and a price for each seed or crop. Limits only warn.</summary>
public sealed class ManorSettingWnd
{
    /// <summary>Prefix of the text boxes.</summary>
    private const string P = "庄园设定.";

    /// <summary>
    /// Other modes except 0 are drawn as seeds, without the reward column.
    /// </summary>
    private const int CropMode = 2;
    private const float RowH = 34, ArrowW = 28;

    public Rect ScreenRect;
    public Func<int, string> ItemName = _ => "", ManorName = id => Texts.Of($"城 {id}");

    /// <summary>Amounts, prices and rewards, one of each for every row.</summary>
    public Action<long[], long[], int[]>? OnSend;

    public Action? OnClose;

    private Refill _refill;
    private int _row;
    private string[] _amt = [], _prc = [];
    private int[] _rew = [];

    public void Draw(ManorSettingState? plan)
    {
        ScreenRect = default;
        if (plan is not { Mode: not 0 }) return;
        // The length test covers rows that changed without a new serial; without it Line could
        // index past the arrays.
        if (_refill.Happened(plan, plan.Serial) || _amt.Length != plan.Rows.Count) Load(plan);
        var crops = plan.Mode == CropMode;
        var title = Texts.Of($"{ManorName(plan.ManorId)}{(crops ? " 作物设定" : " 种子设定")}");
        using var w = MiscUi.Box("庄园设定", title, crops ? 560 : 520, 400, ref ScreenRect);
        if (w.Closed)
        {
            Close();
            return;
        }

        using var about = ZqGui.About(plan.Serial);
        var c = w.Content;
        Heads(c, crops);
        Rows(c, plan.Rows, crops);
        // Only overwrites the boxes and rewards with this period's values; nothing leaves the
        // window before the send button.
        if (ZqGui.Button(c.At(0, c.H - 30, 80, 26), "照本期")) Fill(plan.Rows, row => (row.CurAmount, row.CurPrice, row.CurReward));
        if (ZqGui.Button(c.At(86, c.H - 30, 70, 26), "清空")) Empty();
        if (ZqGui.Button(c.At(c.W - 170, c.H - 30, 80, 26), "送出")) Send();
        if (ZqGui.Button(c.At(c.W - 84, c.H - 30, 80, 26), "关闭")) Close();
    }

    private void Load(ManorSettingState plan)
    {
        _row = 0;
        Fill(plan.Rows, row => (row.NextAmount, row.NextPrice, row.NextReward));
    }

    private void Fill(List<ManorSetRow> rows, Func<ManorSetRow, (long Amount, long Price, int Reward)> period)
    {
        _amt = [.. rows.Select(row => $"{period(row).Amount}")];
        _prc = [.. rows.Select(row => $"{period(row).Price}")];
        // Rewards are 1 or 2 here, so a 0 in the plan is raised to 1.
        _rew = [.. rows.Select(row => Math.Max(1, period(row).Reward))];
        TextBox.Release(P);
    }

    /// <summary>
    /// Leaves the rewards as they are.
    /// </summary>
    private void Empty()
    {
        Array.Fill(_amt, "0");
        Array.Fill(_prc, "0");
        TextBox.Release(P);
    }

    private static void Heads(Rect c, bool crops)
    {
        ZqGui.Label(c.At(0, 0, 150, 14), crops ? "作物" : "种子");
        ZqGui.Label(c.At(150, 0, 120, 14), "本期 数量／价格");
        ZqGui.Label(c.At(275, 0, 90, 14), "下期 数量");
        ZqGui.Label(c.At(370, 0, 90, 14), "下期 价格");
        if (crops) ZqGui.Label(c.At(465, 0, 60, 14), "奖励");
    }

    private void Rows(Rect c, List<ManorSetRow> rows, bool crops)
    {
        if (rows.Count == 0) ZqGui.Label(c.At(0, 28, c.W, 14), $"这个庄园没有可以设定的{(crops ? "作物" : "种子")}");
        // Takes off 58 for the heading and the buttons: a content height of 350 gives 292 / 34, so
        // 8 rows. At least one row is kept however low the window is.
        var perPage = Math.Max(1, (int)((c.H - 58) / RowH));
        var paged = rows.Count > perPage;
        if (paged) Arrows(c, perPage);
        // Arrows moves _row without looking at the ends, so this must come after it and before the
        // loop. With 10 rows and 8 to a page, _row stays within 0 to 2.
        _row = Math.Clamp(_row, 0, Math.Max(0, rows.Count - perPage));

        // Narrower beside the arrows, which would lie on the first one.
        var rewardW = paged ? c.W - ArrowW - 4 - 465 : 62;
        for (var i = _row; i < Math.Min(rows.Count, _row + perPage); i++)
        {
            var r = c.At(0, 18 + RowH * (i - _row), c.W, 32);
            if ((i - _row) % 2 == 1) ZqGui.Fill(r, new Color(1, 1, 1, 0.04f));
            Line(r, rows[i], i);
            if (crops) Reward(r.At(465, 3, rewardW, 22), rows[i], ref _rew[i]);
        }
    }

    private void Arrows(Rect c, int perPage)
    {
        if (ZqGui.Button(c.At(c.W - 30, 18, ArrowW, 22), "▲", rapid: true)) _row -= perPage;
        if (ZqGui.Button(c.At(c.W - 30, c.H - 66, ArrowW, 22), "▼", rapid: true)) _row += perPage;
        _row += Kit.Notches(c);
    }

    private void Line(Rect r, ManorSetRow row, int index)
    {
        ZqGui.Label(r.At(2, 2, 146, 14), MiscUi.Name(ItemName, row.Id), ZqGui.TextWhite);
        ZqGui.Label(r.At(2, 17, 146, 12), $"Lv{row.Level}　上限 {row.Limit:N0}");
        ZqGui.Label(r.At(150, 2, 120, 14), $"{row.CurAmount:N0}／{row.CurPrice:N0}", ZqGui.TextWhite);
        ZqGui.Label(r.At(150, 17, 120, 12), $"价 {row.MinPrice:N0}～{row.MaxPrice:N0}");
        // The row index in the box's name keeps the boxes of different rows apart.
        _amt[index] = TextBox.Draw(r.At(275, 4, 88, 18), Texts.Of($"{P}数量{index}"), _amt[index], 9, numeric: true);
        _prc[index] = TextBox.Draw(r.At(370, 4, 90, 18), Texts.Of($"{P}价格{index}"), _prc[index], 12, numeric: true);

        var (amount, price) = (Texts.Number(_amt[index]), Texts.Number(_prc[index]));
        // An amount of 0 means the row is unused and its price is not judged. With a limit of 100
        // and prices from 10 to 20, 50 at 25 brings the warning, while 0 at 25 does not.
        if (amount > 0 && (amount > row.Limit || price < row.MinPrice || price > row.MaxPrice))
            ZqGui.Label(r.At(275, 22, 190, 12), "超出上限或价格范围（这行不会生效）", ZqGui.TextRed);
    }

    /// <summary>
    /// Whatever is not 2 counts as the first reward, for the caption, the toggle and the tip alike.
    /// </summary>
    private void Reward(Rect r, ManorSetRow row, ref int reward)
    {
        if (ZqGui.Button(r, reward == 2 ? "奖励2" : "奖励1")) reward = reward == 2 ? 1 : 2;
        if (ZqGui.TipWanted(r)) ZqGui.Tip(r, MiscUi.Name(ItemName, reward == 2 ? row.Reward2 : row.Reward1));
    }

    private void Send()
    {
        // Every row goes out, including those with a warning. The rewards are copied, so the
        // receiver does not hold the array that the window goes on editing.
        OnSend?.Invoke(Array.ConvertAll(_amt, text => Texts.Number(text)), Array.ConvertAll(_prc, text => Texts.Number(text)), [.. _rew]);
        Close();
    }

    private void Close()
    {
        TextBox.Release(P);
        OnClose?.Invoke();
    }
}
