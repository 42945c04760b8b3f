using Zq.Net.Wire;
using Zq.State.Items;

namespace Zq.State.Gm;

public static class GmViewPackets
{
    public static void Register(GameSession s)
    {
        s.Bind("93", Hidden);
        s.Bind("95", Character);
        s.Bind("96", Clan);
        s.Bind("97", Skills);
        s.Bind("99", Quests);
        s.Bind("9A", Items);
        s.Bind("9B", Warehouse);
        s.Bind("F0", Hennas);
    }

    /// <summary>93  the game master is hidden: D yes</summary>
    public static void Hidden(PacketReader r, GameSession s)
    {
        s.GmView.Hidden = r.ReadD() != 0;
        s.GmView.Raise();
    }

    /// <summary>
    /// 95  the character: D x, D y, D z, D -, D object id, S name, D race, D -, D class, D level, Q exp, then the rest of the values
    /// </summary>
    public static void Character(PacketReader r, GameSession s)
    {
        var view = s.GmView;
        (view.CharX, view.CharY, view.CharZ) = (r.ReadD(), r.ReadD(), r.ReadD());
        r.Skip(4);
        (view.CharObjectId, view.CharName, view.CharRace) = (r.ReadD(), r.ReadS(), r.ReadD());
        r.Skip(4);
        (view.CharClass, view.CharLevel, view.CharExp) = (r.ReadD(), r.ReadD(), r.ReadQ());
        view.CharRaw = r.ReadB(r.Remaining);
        view.Open("角色");
    }

    /// <summary>
    /// 96  its clan: S character, D clan, D -, S name, S leader, D -, D level, D castle, D hall, D fortress, D rank, D reputation,
    /// D -, D -, D alliance, S its name, D x 3 -, D count, then S name, D level, D class, D sex, D race, D object id while online,
    /// D has a sponsor
    /// </summary>
    public static void Clan(PacketReader r, GameSession s)
    {
        var view = s.GmView;
        (view.PledgeOwner, view.PledgeId) = (r.ReadS(), r.ReadD());
        r.Skip(4);
        (view.PledgeName, view.PledgeLeader) = (r.ReadS(), r.ReadS());
        r.Skip(4);
        (view.PledgeLevel, view.PledgeCastle, view.PledgeHall, view.PledgeFort) = (r.ReadD(), r.ReadD(), r.ReadD(), r.ReadD());
        (view.PledgeRank, view.PledgeRep) = (r.ReadD(), r.ReadD());
        r.Skip(8);
        (view.PledgeAllyId, view.PledgeAlly) = (r.ReadD(), r.ReadS());
        r.Skip(12);
        r.Refill(view.PledgeMembers, r.ReadD(), 6, r =>
            new GmClanMember(r.ReadS(), r.ReadD(), r.ReadD(), r.ReadD(), r.ReadD(), r.ReadD(), r.ReadD() != 0));
        view.Open("血盟");
    }

    /// <summary>97  its skills: S character, D count, then D passive, D level, D skill, C disabled, C can be enchanted</summary>
    public static void Skills(PacketReader r, GameSession s)
    {
        s.GmView.SkillOwner = r.ReadS();
        r.Refill(s.GmView.Skills, r.ReadD(), 14, r => new GmSkill(r.ReadD() != 0, r.ReadD(), r.ReadD(), r.ReadC() != 0, r.ReadC() != 0));
        s.GmView.Open("技能");
    }

    /// <summary>99  its quests: S character, then 5 bytes - when it has none, else H count, D quest, D progress</summary>
    public static void Quests(PacketReader r, GameSession s)
    {
        s.GmView.QuestOwner = r.ReadS();
        s.GmView.Quests.Clear();
        if (r.Remaining == 5) r.Skip(5);
        else r.ReadList(s.GmView.Quests, r.ReadH() & 0xFFFF, 8, r => (r.ReadD(), r.ReadD()));
        s.GmView.Open("任务");
    }

    /// <summary>9A  its bag: S character, D places, H -, H count, then an item record</summary>
    public static void Items(PacketReader r, GameSession s)
    {
        (s.GmView.ItemOwner, s.GmView.ItemLimit) = (r.ReadS(), r.ReadD());
        r.Skip(2);
        r.Refill(s.GmView.ItemList, r.ReadH() & 0xFFFF, InventoryState.RecordSize, InventoryState.Read);
        s.GmView.Open("物品");
    }

    /// <summary>9B  its warehouse: S character, Q money, H count, then an item record, D -</summary>
    public static void Warehouse(PacketReader r, GameSession s)
    {
        (s.GmView.WhOwner, s.GmView.WhAdena) = (r.ReadS(), r.ReadQ());
        r.Refill(s.GmView.WhList, r.ReadH() & 0xFFFF, InventoryState.RecordSize + 4, InventoryState.ReadStored);
        s.GmView.Open("仓库");
    }

    /// <summary>F0  its dyes: C x 6 what they add, D -, D count, then D symbol, D -</summary>
    public static void Hennas(PacketReader r, GameSession s)
    {
        for (var i = 0; i < 6; i++) s.GmView.HennaStats[i] = r.ReadC();
        r.Skip(4);
        r.Refill(s.GmView.Hennas, r.ReadD(), 8, r =>
        {
            var symbol = r.ReadD();
            r.Skip(4);
            return symbol;
        });
        s.GmView.Open("纹样");
    }
}
