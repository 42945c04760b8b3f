using Zq.Net.Wire;

namespace Zq.State.WorldInfo;

public static class WorldInfoPackets
{
    /// <summary>FE:0046  the cursed weapons that there are: D count, then D item id. Those already known keep their places.</summary>
    public static void CursedList(PacketReader r, GameSession s)
    {
        var cursed = s.WorldInfo.Cursed;
        r.ReadList(r.ReadD(), 0, r =>
        {
            var id = r.ReadD();
            if (cursed.Exists(c => c.Id == id)) return;
            Limits.Check(cursed.Count + 1, Limits.CursedWeapons, "诅咒武器");
            cursed.Add(new CursedInfo { Id = id });
        });
        s.WorldInfo.Raise();
    }

    /// <summary>FE:0047  where they are: D count, then D item id, D 1 = held, D x, D y, D z</summary>
    public static void CursedLocation(PacketReader r, GameSession s)
    {
        r.Refill(s.WorldInfo.Cursed, r.ReadD(), 0, r =>
        {
            var (id, held) = (r.ReadD(), r.ReadD() == 1);
            return new CursedInfo(id, r.ReadD(), r.ReadD(), r.ReadD(), held);
        });
        s.WorldInfo.Raise();
    }

    /// <summary>FE:0092  the territories: D count, then D id, S name, S owning clan, D count of wards, D ward, D start of the war</summary>
    public static void Dominion(PacketReader r, GameSession s)
    {
        r.Refill(s.WorldInfo.Dominions, r.ReadD(), 0, r =>
        {
            var (id, name, owner, wards) = (r.ReadD(), r.ReadS(), r.ReadS(), r.ReadD());
            r.ReadList(wards, 0, r => r.Skip(4));
            return new DominionInfo(id, name, owner, wards, r.ReadD());
        });
        s.WorldInfo.Raise();
    }
}
