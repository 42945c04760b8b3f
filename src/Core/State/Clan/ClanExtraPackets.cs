using Zq.Net.Wire;

namespace Zq.State.Clan;

public static class ClanExtraPackets
{
    public static void Register(GameSession s)
    {
        s.Bind("63", WarDeclared);
        s.Bind("65", WarStopped);
        s.Bind("67", WarSurrendered);
        s.Bind("6A", PledgeCrest);
        s.Bind("AF", AllyCrest);
        s.Bind("FE:001B", LargeCrest);
        s.Bind("89", ClanName);
        s.Bind("B5", AllyInfo);
        s.Bind("CD", ClanIds);
        s.Bind("FE:003A", Skills);
        s.Bind("FE:003B", SkillAdded);
        s.Bind("FE:0076", SubPledgeSkillAdded);
        s.Bind("FE:0040", SubPledge);
    }

    /// <summary>63</summary>
    public static void WarDeclared(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>65</summary>
    public static void WarStopped(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>67</summary>
    public static void WarSurrendered(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>6A</summary>
    public static void PledgeCrest(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>AF</summary>
    public static void AllyCrest(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:001B</summary>
    public static void LargeCrest(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>89</summary>
    public static void ClanName(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>B5</summary>
    public static void AllyInfo(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>CD</summary>
    public static void ClanIds(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:003A</summary>
    public static void Skills(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:003B</summary>
    public static void SkillAdded(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:0076</summary>
    public static void SubPledgeSkillAdded(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:0040</summary>
    public static void SubPledge(PacketReader r, GameSession s) => throw new NotImplementedException();
}
