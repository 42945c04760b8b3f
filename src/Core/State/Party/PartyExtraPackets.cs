using Zq.Net.Wire;

namespace Zq.State.Party;

public static class PartyExtraPackets
{
    public static void Register(GameSession s)
    {
        s.Bind("3A", JoinAnswer);
        s.Bind("F4", Spelled, unasked: true);
        s.Bind("FE:0018", PetWindow);
        s.Bind("FE:0019", PetWindow);
        s.Bind("FE:006A", PetGone);
        s.Bind("FE:00BF", LootingQuestion);
        s.Bind("FE:00C0", LootingChanged);
    }

    /// <summary>3A  a player answers the own party's invitation: D not 0 = accepted</summary>
    public static void JoinAnswer(PacketReader r, GameSession s) => s.PartyExtra.RaiseJoin(r.ReadD());

    /// <summary>F4  a member's buffs: D -, D object id, D count, then D skill, H level, D seconds</summary>
    public static void Spelled(PacketReader r, GameSession s)
    {
        r.Skip(4);
        var (member, count) = (r.ReadD(), r.ReadD());
        var buffs = new List<PartyBuff>();
        r.ReadList(buffs, count, 10, r => new PartyBuff(r.ReadD(), r.ReadH(), r.ReadD()));
        Limits.Check(buffs.Count, Limits.Buffs, "状态");
        Limits.Remember(s.PartyExtra.Buffs, member, buffs, Limits.Entries);
        s.PartyExtra.Raise();
    }

    /// <summary>
    /// FE:0018, FE:0019  a member's summon: D object id, D template id + 1000000, D type, D owner, S name, D hp, D max hp,
    /// D mp, D max mp, D level
    /// </summary>
    public static void PetWindow(PacketReader r, GameSession s)
    {
        var pet = new PartyPet(r.ReadD(), r.ReadD() - 1000000, r.ReadD(), r.ReadD(), r.ReadLabel(), r.ReadD(), r.ReadD(), r.ReadD(), r.ReadD(), r.ReadD());
        Limits.Remember(s.PartyExtra.Pets, pet.ObjectId, pet, Limits.Entries);
        s.World.TellHp(pet.ObjectId, pet.Hp, pet.MaxHp);
        s.PartyExtra.Raise();
    }

    /// <summary>FE:006A  a member's summon is gone: D object id, D owner, S name</summary>
    public static void PetGone(PacketReader r, GameSession s)
    {
        var id = r.ReadD();
        r.Skip(4);
        r.ReadS();
        s.PartyExtra.Pets.Remove(id);
        s.PartyExtra.Raise();
    }

    /// <summary>FE:00BF  a vote on the loot mode: S who asks, D the mode asked for</summary>
    public static void LootingQuestion(PacketReader r, GameSession s) => s.PartyExtra.RaiseLooting(r.ReadS(), r.ReadD());

    /// <summary>FE:00C0  the vote is over: D not 0 = accepted, D the mode</summary>
    public static void LootingChanged(PacketReader r, GameSession s)
    {
        s.PartyExtra.LootingResult = r.ReadD();
        s.PartyExtra.LootingType = r.ReadD();
        s.PartyExtra.LootingAskFrom = null;   // too late for an answer
        if (s.PartyExtra.LootingResult != 0) s.Party.Distribution = s.PartyExtra.LootingType;
        s.PartyExtra.Raise();
        s.Party.RaiseChanged();
    }
}
