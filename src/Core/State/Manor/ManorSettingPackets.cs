using Zq.Net.Wire;

namespace Zq.State.Manor;

public static class ManorSettingPackets
{
    /// <summary>
    /// FE:0026  seeds: D manor, D count, then D seed, D level, rewards, D limit, D usual price, D least price, D highest
    /// price, Q amount, Q price, Q next amount, Q next price
    /// </summary>
    public static void Seeds(PacketReader r, GameSession s) => Read(r, s, mode: 1, crops: false);

    /// <summary>FE:002B  crops: the same without the usual price (D -), and C kind of reward after each price</summary>
    public static void Crops(PacketReader r, GameSession s) => Read(r, s, mode: 2, crops: true);

    private static void Read(PacketReader r, GameSession s, int mode, bool crops)
    {
        s.ManorSetting.ManorId = r.ReadD();
        r.Refill(s.ManorSetting.Rows, r.ReadD(), 0, r =>
        {
            var (id, level, rewards) = (r.ReadD(), r.ReadD(), ManorPackets.Rewards(r));
            var (limit, usual, least, most) = (r.ReadD(), r.ReadD(), r.ReadD(), r.ReadD());
            var (amount, price, reward) = (r.ReadQ(), r.ReadQ(), crops ? r.ReadC() : 0);
            var (nextAmount, nextPrice, nextReward) = (r.ReadQ(), r.ReadQ(), crops ? r.ReadC() : 0);
            return new ManorSetRow(id, level, rewards.First, rewards.Second, limit, crops ? 0 : usual, least, most,
                amount, price, reward, nextAmount, nextPrice, nextReward);
        });
        s.ManorSetting.Open(mode);
    }
}
