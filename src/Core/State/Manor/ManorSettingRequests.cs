using Zq.Net.Wire;

namespace Zq.State.Manor;

public static class ManorSettingRequests
{
    /// <summary>
    /// Plans the next period, one value for each row. Seeds D0:0003: D manor, D count, then D seed, Q amount, Q price.
    /// Crops D0:0004: the same, each with C kind of reward.
    /// </summary>
    public static void Send(GameSession s, long[] amounts, long[] prices, int[] rewards)
    {
        var (setting, crops) = (s.ManorSetting, s.ManorSetting.Mode == 2);
        if (setting.Rows.Count == 0) return;
        s.Net.Send(Packet.Ex(crops ? 0x0004 : 0x0003).D(setting.ManorId).D(setting.Rows.Count).Each(setting.Rows.Index(), (w, row) =>
        {
            w.D(row.Item.Id).Q(Math.Max(0, amounts[row.Index])).Q(Math.Max(0, prices[row.Index]));
            if (crops) w.C(rewards[row.Index]);
        }).ToArray());
    }

    /// <summary>Closes the window without a word to anybody.</summary>
    public static void Close(GameSession s)
    {
        s.ManorSetting.Mode = 0;
        s.ManorSetting.Serial++;
    }
}
