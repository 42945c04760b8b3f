using Zq.Net.Wire;

namespace Zq.State.Henna;

public static class HennaEquipList
{
    /// <summary>EE  dyes to draw: Q money, D free places, D -, then D symbol, D dye item id, Q dyes, Q fee, D allowed</summary>
    public static void Handle(PacketReader r, GameSession s)
    {
        s.Henna.Adena = r.ReadQ();
        s.Henna.Slots = r.ReadD();
        r.Skip(4);
        s.Henna.List.Clear();
        r.ReadList(s.Henna.List, int.MaxValue, 28, static r => new HennaEntry(r.ReadD(), r.ReadD(), r.ReadQ(), r.ReadQ(), r.ReadD() != 0));
        s.Henna.Show(remove: false);
    }
}

public static class HennaRemoveList
{
    /// <summary>E6  dyes to remove: Q money, D -, D count, then D symbol, D dye item id, D dyes, D -, D fee, D -, D allowed</summary>
    public static void Handle(PacketReader r, GameSession s)
    {
        s.Henna.Adena = r.ReadQ();
        r.Skip(4);
        var count = r.ReadD();
        s.Henna.List.Clear();
        r.ReadList(s.Henna.List, count, 28, static r =>
        {
            var (symbol, item, dyes, _) = (r.ReadD(), r.ReadD(), r.ReadD(), r.ReadD());
            var (fee, _, allowed) = (r.ReadD(), r.ReadD(), r.ReadD() != 0);
            return new HennaEntry(symbol, item, dyes, fee, allowed);
        });
        s.Henna.Show(remove: true);
    }
}

public static class HennaItemInfo
{
    /// <summary>
    /// E4  a dye to draw: D symbol, D dye item id, Q dyes, Q fee, D allowed, Q money, then for each attribute D now,
    /// C afterwards
    /// </summary>
    public static void Draw(PacketReader r, GameSession s) => Show(s, Read(r, remove: false));

    /// <summary>E7  a dye to remove: the same</summary>
    public static void Remove(PacketReader r, GameSession s) => Show(s, Read(r, remove: true));

    private static void Show(GameSession s, HennaDetail detail)
    {
        s.Henna.Detail = detail;
        s.Henna.Raise();
    }

    private static HennaDetail Read(PacketReader r, bool remove)
    {
        var detail = new HennaDetail
        {
            Remove = remove,
            Symbol = r.ReadD(),
            DyeItem = r.ReadD(),
            DyeCount = r.ReadQ(),
            Fee = r.ReadQ(),
            Allowed = r.ReadD() != 0,
            Adena = r.ReadQ(),
        };
        // Some servers send the current values in one byte each.
        var narrow = r.Remaining == 12;
        for (var i = 0; i < 6; i++)
        {
            detail.Before[i] = narrow ? r.ReadC() : r.ReadD();
            detail.After[i] = (sbyte)r.ReadC();
        }
        return detail;
    }
}

public static class HennaInfo
{
    /// <summary>E5  the worn dyes: C x 6 what they add, D -, D count, then D symbol, D -</summary>
    public static void Handle(PacketReader r, GameSession s)
    {
        for (var i = 0; i < 6; i++) s.Henna.Bonus[i] = (sbyte)r.ReadC();
        r.Skip(4);
        var count = r.ReadD();
        s.Henna.Worn.Clear();
        r.ReadList(s.Henna.Worn, count, 8, static r =>
        {
            var symbol = r.ReadD();
            r.Skip(4);
            return symbol;
        });
        s.Henna.Raise();
    }
}
