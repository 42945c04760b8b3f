using Zq.Net.Wire;
using Zq.State.Items;

namespace Zq.State.Trade;

public static class TradePackets
{
    /// <summary>70  a player asks to trade: D object id</summary>
    public static void Ask(PacketReader r, GameSession s)
    {
        s.Deal.AskFrom = r.ReadD();
        s.Deal.Raise();
    }

    /// <summary>14  a trade begins: D partner, H count, then item records of what the player may offer</summary>
    public static void Start(PacketReader r, GameSession s)
    {
        s.Deal.Partner = r.ReadD();
        s.Deal.AskFrom = 0;
        s.Deal.ClearTable();
        r.ReadList(s.Deal.Mine, r.ReadH(), 0, InventoryState.Read);
        s.Deal.Raise();
    }

    /// <summary>1A  the player's items on the table: H count, then trade records</summary>
    public static void OwnAdd(PacketReader r, GameSession s) => Add(r, s, s.Deal.MyOffer);

    /// <summary>1B  the partner's items on the table: the same</summary>
    public static void OtherAdd(PacketReader r, GameSession s) => Add(r, s, s.Deal.TheirOffer);

    private static void Add(PacketReader r, GameSession s, List<InventoryItem> offer)
    {
        r.ReadList(r.ReadH(), 0, r => TradeState.AddTo(offer, TradeState.ReadTradeItem(r)));
        s.Deal.MyOk = s.Deal.TheirOk = false;
        s.Deal.Raise();
    }

    /// <summary>82  the partner has confirmed</summary>
    public static void OtherOk(PacketReader r, GameSession s)
    {
        s.Deal.TheirOk = true;
        s.Deal.Raise();
    }

    /// <summary>53  the player's own confirmation counts</summary>
    public static void OwnOk(PacketReader r, GameSession s)
    {
        s.Deal.MyOk = true;
        s.Deal.Raise();
    }

    /// <summary>1C  the trade is over, done or not</summary>
    public static void Done(PacketReader r, GameSession s)
    {
        s.Deal.Partner = 0;
        s.Deal.ClearTable();
        s.Deal.Raise();
    }
}
