using Zq.Net.Wire;

namespace Zq.State.Combat;

public static class Attack
{
    /// <summary>33  an attack: D attacker, first hit, D x, D y, D z, H count of further hits, D x, D y, D z of the target</summary>
    public static void Handle(PacketReader r, GameSession s)
    {
        var attack = new AttackInfo { AttackerId = r.ReadD() };
        attack.Hits.Add(ReadHit(r));
        (attack.AttackerX, attack.AttackerY, attack.AttackerZ) = (r.ReadD(), r.ReadD(), r.ReadD());
        r.ReadList(attack.Hits, r.ReadH(), 0, ReadHit);
        Limits.Check(attack.Hits.Count, Limits.Hits, "一次攻击的目标");
        (attack.TargetX, attack.TargetY, attack.TargetZ) = (r.ReadD(), r.ReadD(), r.ReadD());

        if (s.World.All.TryGetValue(attack.AttackerId, out var o))
        {
            o.TargetId = attack.Hits[0].TargetId;
            o.Place(attack.AttackerX, attack.AttackerY, attack.AttackerZ, "Attack");
        }
        s.Combat.RaiseAttacked(attack);
    }

    /// <summary>D target, D damage, C flags</summary>
    private static Hit ReadHit(PacketReader r) => new(r.ReadD(), r.ReadD(), r.ReadC());
}

public static class AutoAttackStart
{
    /// <summary>25  takes up the fighting stance: D object id</summary>
    public static void Handle(PacketReader r, GameSession s) => SetStance(s, r.ReadD(), true);

    internal static void SetStance(GameSession s, int id, bool inCombat)
    {
        if (s.World.All.TryGetValue(id, out var o))
        {
            o.InCombat = inCombat;
            s.World.RaiseChanged(o);
        }
        s.Combat.RaiseCombatMode(id, inCombat);
    }
}

public static class AutoAttackStop
{
    /// <summary>26  leaves the fighting stance: D object id</summary>
    public static void Handle(PacketReader r, GameSession s) => AutoAttackStart.SetStance(s, r.ReadD(), false);
}

public static class Die
{
    /// <summary>
    /// 00  a death: D object id, then what is offered: D village, D hideout, D castle, D siege headquarters, D sweepable,
    /// D in place, D fortress
    /// </summary>
    public static void Handle(PacketReader r, GameSession s)
    {
        var death = new DeathInfo
        {
            ObjectId = r.ReadD(),
            CanTeleport = r.ReadD() != 0,
            ToHideout = r.ReadD() != 0,
            ToCastle = r.ReadD() != 0,
            ToSiegeHq = r.ReadD() != 0,
            Sweepable = r.ReadD() != 0,
            FixedRes = r.ReadD() != 0,
            ToFortress = r.ReadD() != 0,
        };
        if (s.World.All.TryGetValue(death.ObjectId, out var o))
        {
            o.Moving = false;
            o.InCombat = false;
            o.IsDead = true;
            s.RideFish.GiveUp(death.ObjectId, o == s.World.Me);
            s.World.RaiseChanged(o);
        }
        s.Combat.RaiseDied(death);
    }
}

public static class Revive
{
    /// <summary>01  back to life: D object id</summary>
    public static void Handle(PacketReader r, GameSession s)
    {
        var id = r.ReadD();
        if (s.World.All.TryGetValue(id, out var o))
        {
            o.IsDead = false;
            s.World.RaiseChanged(o);
        }
        s.Combat.RaiseRevived(id);
    }
}

public static class ActionFail
{
    /// <summary>1F  the last action was refused: no fields</summary>
    public static void Handle(PacketReader r, GameSession s) => s.Combat.RaiseActionFailed();
}
