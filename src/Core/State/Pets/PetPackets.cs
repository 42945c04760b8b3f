using Zq.Net.Wire;
using Zq.State.Objects;

namespace Zq.State.Pets;

public static class PetPackets
{
    /// <summary>
    /// B2  the own pet: D type, D object id, D template id + 1000000, D attackable, D x, D y, D z, D heading, 12 bytes -,
    /// speeds, D right hand, D chest, D left hand, C -, C runs, C in combat, C dead, C D -, S name, D -, S owner, D x 3 -,
    /// D fed, D max fed, D hp, D max hp, D mp, D max mp, D sp, D level, Q exp, Q exp of this level, Q of the next,
    /// D x 12 load and combat values, D H C H C -, D soulshots, D spiritshots
    /// </summary>
    public static void Info(PacketReader r, GameSession s)
    {
        var (type, id) = (r.ReadD(), r.ReadD());
        var pet = s.Pet.Pet is { } known && known.ObjectId == id ? known : new PetInfo { ObjectId = id };
        pet.Type = type;
        var o = s.World.GetOrAdd<NpcObject>(id, out var isNew);
        o.Kind = ObjectKind.Npc;

        o.NpcId = pet.NpcId = r.ReadD() - 1000000;
        o.Attackable = r.ReadD() != 0;
        o.StandAt(r.ReadD(), r.ReadD(), r.ReadD());
        o.Heading = r.ReadD();
        r.Skip(12);
        ReadSpeeds(r, o);
        (o.RHand, o.Chest, o.LHand) = (r.ReadD(), r.ReadD(), r.ReadD());
        r.Skip(1);
        o.Running = r.ReadC() != 0;
        o.InCombat = r.ReadC() != 0;
        o.IsDead = pet.Dead = r.ReadC() != 0;
        r.Skip(5);
        pet.Name = r.ReadLabel();
        r.Skip(4);
        pet.Owner = r.ReadS();
        if (pet.Name != "") o.Name = pet.Name;
        r.Skip(12);
        ReadGauges(r, pet);
        CopyGauges(pet, o);
        pet.Sp = r.ReadD();
        pet.Level = r.ReadD();
        (pet.Exp, pet.ExpThis, pet.ExpNext) = (r.ReadQ(), r.ReadQ(), r.ReadQ());
        (pet.Weight, pet.MaxLoad) = (r.ReadD(), r.ReadD());
        (pet.PAtk, pet.PDef, pet.MAtk, pet.MDef) = (r.ReadD(), r.ReadD(), r.ReadD(), r.ReadD());
        (pet.Accuracy, pet.Evasion, pet.Critical) = (r.ReadD(), r.ReadD(), r.ReadD());
        (pet.Speed, pet.AtkSpd, pet.CastSpd) = (r.ReadD(), r.ReadD(), r.ReadD());
        r.Skip(10);
        (pet.Soulshots, pet.Spiritshots) = (r.ReadD(), r.ReadD());

        if (type == 1) s.PetInv.PassTo(id);   // a summon carries nothing
        s.Pet.Pet = pet;
        if (isNew) s.World.RaiseAppeared(o);
        else s.World.RaiseChanged(o);
        s.Pet.RaiseChanged();
    }

    /// <summary>
    /// B6  the own pet's gauges: D -, D object id, D x 3 -, S -, D fed, D max fed, D hp, D max hp, D mp, D max mp, D level,
    /// Q exp, Q exp of this level, Q of the next
    /// </summary>
    public static void Status(PacketReader r, GameSession s)
    {
        r.Skip(4);
        var id = r.ReadD();
        if (s.Pet.Pet is not { } pet || pet.ObjectId != id) return;
        r.Skip(12);
        r.ReadS();
        ReadGauges(r, pet);
        pet.Level = r.ReadD();
        (pet.Exp, pet.ExpThis, pet.ExpNext) = (r.ReadQ(), r.ReadQ(), r.ReadQ());
        if (s.World.All.TryGetValue(id, out var o)) CopyGauges(pet, o);
        s.Pet.RaiseChanged();
    }

    /// <summary>B7  the pet is gone: D -, D object id</summary>
    public static void Delete(PacketReader r, GameSession s)
    {
        r.Skip(4);
        var id = r.ReadD();
        if (s.Pet.Pet?.ObjectId == id) (s.Pet.Pet, s.StatusExtra.SummonMaxTime) = (null, 0);
        s.World.Remove(id);
        s.Pet.RaiseChanged();
    }

    /// <summary>B1  opens the pet's window: no fields used</summary>
    public static void Show(PacketReader r, GameSession s) => s.Pet.RaiseShow();

    /// <summary>The usual block, but a pet's attack speed factor is not to be used.</summary>
    private static void ReadSpeeds(PacketReader r, WorldObject o)
    {
        var attack = o.AtkMul;
        Speeds.Read(r, o);
        o.AtkMul = attack;
    }

    private static void ReadGauges(PacketReader r, PetInfo pet)
    {
        (pet.Fed, pet.MaxFed) = (r.ReadD(), r.ReadD());
        (pet.Hp, pet.MaxHp, pet.Mp, pet.MaxMp) = (r.ReadD(), r.ReadD(), r.ReadD(), r.ReadD());
    }

    private static void CopyGauges(PetInfo pet, WorldObject o) =>
        (o.CurHp, o.MaxHp, o.CurMp, o.MaxMp) = (pet.Hp, pet.MaxHp, pet.Mp, pet.MaxMp);
}
