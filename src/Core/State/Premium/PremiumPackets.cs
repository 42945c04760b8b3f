using Zq.Net.Wire;

namespace Zq.State.Premium;

public static class PremiumPackets
{
    /// <summary>FE:0085  something waits to be collected</summary>
    public static void Notify(PacketReader r, GameSession s)
    {
        s.Premium.HasGift = true;
        s.Premium.Raise();
    }

    /// <summary>FE:0086  what waits: D count, then D number, D character, D item id, Q count, D -, S from whom</summary>
    public static void List(PacketReader r, GameSession s)
    {
        s.Premium.Items.Clear();
        var count = r.ReadD();
        r.ReadList(s.Premium.Items, count, 0, r =>
        {
            var (number, character, item, pieces, _) = (r.ReadD(), r.ReadD(), r.ReadD(), r.ReadQ(), r.ReadD());
            return new PremiumItem(number, character, item, pieces, r.ReadS());
        });
        s.Premium.HasGift = count > 0;
        var wasOpen = s.Premium.ListOpen;
        s.Premium.ListOpen = true;
        s.Premium.Raise();
        if (!wasOpen) s.Premium.RaiseOpened();
    }
}
