using Zq.Net.Wire;

namespace Zq.State.Trade;

public static class PreviewPackets
{
    /// <summary>F5  things to try on: C x 4 -, Q money, D list id, H count, then D item id, H class, H body part, Q price</summary>
    public static void List(PacketReader r, GameSession s)
    {
        r.Skip(4);
        s.Preview.Money = r.ReadQ();
        s.Preview.ListId = r.ReadD();
        s.Preview.Items.Clear();
        r.ReadList(s.Preview.Items, r.ReadH(), 0, r => new PreviewItem(r.ReadD(), r.ReadH(), r.ReadH(), r.ReadQ()));
        if (!s.Preview.Open) Array.Clear(s.Preview.Worn);   // tried on at the last visit
        s.Preview.Open = true;
        s.Preview.Raise();
        s.Preview.RaiseOpened();
    }

    /// <summary>F6  what the player tries on: D slots, then D item id</summary>
    public static void Info(PacketReader r, GameSession s)
    {
        var slots = Math.Min(r.ReadD(), s.Preview.Worn.Length);
        for (var i = 0; i < slots && r.Remaining >= 4; i++) s.Preview.Worn[i] = r.ReadD();
        s.Preview.Raise();
    }
}
