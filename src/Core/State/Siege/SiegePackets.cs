using Zq.Net.Wire;

namespace Zq.State.Siege;

public static class SiegePackets
{
    /// <summary>
    /// C9  the siege of a castle: D castle, D led by the player, D owning clan, S its name, S its leader, D alliance, S its name,
    /// D now, D time of the siege, D count, then D a time to choose. c:AB and c:AC ask for the two sides.
    /// </summary>
    public static void Info(PacketReader r, GameSession s)
    {
        var siege = s.Siege;
        siege.CastleId = r.ReadD();
        siege.IamOwnerLeader = r.ReadD() != 0;
        (siege.OwnerClanId, siege.OwnerClan, siege.OwnerLeader) = (r.ReadD(), r.ReadS(), r.ReadS());
        (siege.AllyId, siege.OwnerAlly) = (r.ReadD(), r.ReadS());
        (siege.Now, siege.SiegeTime) = (r.ReadD(), r.ReadD());
        siege.TimeChoices.Clear();
        r.ReadList(siege.TimeChoices, r.ReadD(), 4, r => r.ReadD());
        siege.Attackers.Clear();
        siege.Defenders.Clear();
        siege.InfoOpen = true;
        siege.Raise();
        siege.RaiseOpened("攻城资讯");
        SiegeRequests.Sides(s);
    }

    /// <summary>
    /// CA  the attackers: D x 4 -, D count, D -, then D clan, S name, S leader, D crest, D -, D alliance, S its name, S -, D -
    /// </summary>
    public static void Attackers(PacketReader r, GameSession s) => Clans(r, s, s.Siege.Attackers, defenders: false);

    /// <summary>CB  the defenders: as CA, with D kind before the alliance</summary>
    public static void Defenders(PacketReader r, GameSession s) => Clans(r, s, s.Siege.Defenders, defenders: true);

    private static void Clans(PacketReader r, GameSession s, List<SiegeClan> into, bool defenders)
    {
        r.Skip(16);
        into.Clear();
        var count = r.ReadD();
        r.Skip(4);
        r.ReadList(into, count, 0, r =>
        {
            var (id, name, leader, crest, _) = (r.ReadD(), r.ReadS(), r.ReadS(), r.ReadD(), r.ReadD());
            var clan = new SiegeClan(id, name, leader, crest, defenders ? r.ReadD() : 0, r.ReadD(), r.ReadS());
            r.ReadS();
            r.Skip(4);
            return clan;
        });
        s.Siege.Raise();
    }

    /// <summary>FE:0014  all castles: D count, then D id, S owning clan, D tax, D time of the siege</summary>
    public static void Castles(PacketReader r, GameSession s)
    {
        r.Refill(s.Siege.Castles, r.ReadD(), 0, r => new CastleRow(r.ReadD(), r.ReadS(), r.ReadD(), r.ReadD()));
        s.Siege.CastlesOpen = true;
        s.Siege.Raise();
        s.Siege.RaiseOpened("城堡一览");
    }

    /// <summary>FE:0015  all fortresses: D count, then D id, S owning clan, D in siege, D seconds owned</summary>
    public static void Forts(PacketReader r, GameSession s)
    {
        r.Refill(s.Siege.Forts, r.ReadD(), 0, r => new FortRow(r.ReadD(), r.ReadS(), r.ReadD() != 0, r.ReadD()));
        s.Siege.FortsOpen = true;
        s.Siege.Raise();
        s.Siege.RaiseOpened("要塞一览");
    }

    /// <summary>FE:0017  the siege of a fortress: D fortress, D count, then D state of a barracks</summary>
    public static void FortSiege(PacketReader r, GameSession s)
    {
        s.Siege.FortId = r.ReadD();
        Barracks(r, s);
    }

    /// <summary>FE:007D  the map of a fortress: D fortress, D in siege, D count, then D state of a barracks</summary>
    public static void FortMap(PacketReader r, GameSession s)
    {
        s.Siege.FortId = r.ReadD();
        s.Siege.FortInSiege = r.ReadD() != 0;
        Barracks(r, s);
    }

    private static void Barracks(PacketReader r, GameSession s)
    {
        r.Refill(s.Siege.Barracks, r.ReadD(), 4, r => r.ReadD());
        s.Siege.Raise();
    }

    /// <summary>
    /// FE:0090  the war for a territory: D territory, S owning clan, S its leader, S alliance, D clans, D mercenaries, D time of the
    /// war, D now, D own clan registered, D own character registered, D -, D count, then D territory, D count of wards, D ward
    /// </summary>
    public static void Dominion(PacketReader r, GameSession s)
    {
        var siege = s.Siege;
        (siege.TerritoryId, siege.DomOwner, siege.DomLeader, siege.DomAlly) = (r.ReadD(), r.ReadS(), r.ReadS(), r.ReadS());
        (siege.ClanReq, siege.MercReq, siege.WarTime, siege.DomNow) = (r.ReadD(), r.ReadD(), r.ReadD(), r.ReadD());
        (siege.MyClanReg, siege.MyMercReg) = (r.ReadD() != 0, r.ReadD() != 0);
        r.Skip(4);
        r.Refill(siege.Territories, r.ReadD(), 0, r =>
        {
            var (id, wards) = (r.ReadD(), r.ReadD());
            r.ReadList(wards, 0, r => r.Skip(4));
            return (id, wards);
        });
        siege.DominionOpen = true;
        siege.Raise();
        siege.RaiseOpened("领地战");
    }

    /// <summary>FE:00A3  somebody enters the war of the territories: D object id, D -, D territory, D -, D -</summary>
    public static void WarStart(PacketReader r, GameSession s)
    {
        var (id, _, territory) = (r.ReadD(), r.ReadD(), r.ReadD());
        r.Skip(8);
        if (s.World.Me?.ObjectId == id) (s.Siege.DominionWar, s.Siege.MyTerritory) = (true, territory);
        s.Siege.Raise();
    }

    /// <summary>FE:00A4  the war of the territories is over</summary>
    public static void WarEnd(PacketReader r, GameSession s)
    {
        s.Siege.DominionWar = false;
        s.Siege.Raise();
    }
}
