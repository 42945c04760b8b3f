using Zq.Net.Wire;

namespace Zq.State.Social;

public static class DuelPackets
{
    /// <summary>FE:004D  a duel is about to start: D between parties</summary>
    public static void Ready(PacketReader r, GameSession s) => Set(r, s, 1);

    /// <summary>FE:004E  a duel starts: D between parties</summary>
    public static void Start(PacketReader r, GameSession s) => Set(r, s, 2);

    /// <summary>FE:004F  a duel is over: D between parties. Told twice: while the opponents are still there, and without them.</summary>
    public static void End(PacketReader r, GameSession s)
    {
        Set(r, s, 3);
        s.Duel.Enemies.Clear();
        s.Duel.Raise();
    }

    private static void Set(PacketReader r, GameSession s, int phase)
    {
        s.Duel.PartyDuel = r.ReadD() != 0;
        if (phase == 1) s.Duel.Enemies.Clear();   // the last one's, whose gauges came after its end
        s.Duel.Phase = phase;
        s.Duel.PhaseAt = Clock.UtcNow;
        LeaveOutFriends(s);
        s.Duel.Raise();
    }

    /// <summary>
    /// FE:0050  an opponent's gauges: S name, D object id, D class, D level, D hp, D max hp, D mp, D max mp, D cp, D max cp
    /// </summary>
    public static void UserInfo(PacketReader r, GameSession s)
    {
        var (name, id) = (r.ReadLabel(), r.ReadD());
        if (!s.Duel.Enemies.TryGetValue(id, out var fighter))
            Limits.Put(s.Duel.Enemies, id, fighter = new DuelFighter { ObjectId = id }, Limits.Fighters, "决斗的对手");
        fighter.Name = name;
        (fighter.ClassId, fighter.Level) = (r.ReadD(), r.ReadD());
        (fighter.Hp, fighter.MaxHp, fighter.Mp, fighter.MaxMp) = (r.ReadD(), r.ReadD(), r.ReadD(), r.ReadD());
        (fighter.Cp, fighter.MaxCp) = (r.ReadD(), r.ReadD());
        s.World.TellHp(id, fighter.Hp, fighter.MaxHp);
        if (s.World.Me?.ObjectId == id) s.Duel.Enemies.Remove(id);
        LeaveOutFriends(s);
        s.Duel.Raise();
    }

    /// <summary>The gauges of all who fight may go to all of them. Whether parties fight is known once the duel is announced.</summary>
    private static void LeaveOutFriends(GameSession s)
    {
        if (s.Duel is { PartyDuel: true, Phase: 1 or 2 })
            foreach (var member in s.Party.Members) s.Duel.Enemies.Remove(member.ObjectId);
    }
}
