using Zq.Net.Wire;

namespace Zq.State.Objects;

public static class UserInfo
{
    /// <summary>
    /// 32  the own character: D x, D y, D z, D -, D object id, then <see cref="ReadBody"/> and <see cref="ReadTail"/>.
    /// Some servers leave the end of the tail out. Never raises Appeared.
    /// </summary>
    public static void Handle(PacketReader r, GameSession s)
    {
        var (x, y, z) = (r.ReadD(), r.ReadD(), r.ReadD());
        r.Skip(4);
        var entering = s.World.Me is null;
        var me = s.World.Me = s.World.GetOrAdd<PlayerObject>(r.ReadD(), out _, always: entering);
        me.Kind = ObjectKind.Player;
        me.StandAt(x, y, z);

        ReadBody(r, me, s.World.My);
        try
        {
            ReadTail(r, me, s.World.My);
        }
        catch (FormatException)
        {
            // What came stays.
        }

        s.World.My.Version++;
        if (entering)
        {
            s.Log($"进入世界：{me.Name} Lv{me.Level} @({x},{y},{z}) 血 {me.CurHp}/{me.MaxHp}");
            s.World.RaiseEntered();
        }
        s.World.RaiseChanged(me);
    }

    /// <summary>
    /// S name, D race, D sex, D base class, D level, Q exp, F exp share, D x 6 attributes, D max hp, D hp, D max mp, D mp,
    /// D sp, D load, D max load, D -, D x 26 worn object ids, D x 26 worn item ids, 112 bytes -, D x 7 combat values,
    /// D cast speed, D -, D magic defence, D pvp flag, D karma, speeds, D hair style, D hair colour, D face
    /// </summary>
    private static void ReadBody(PacketReader r, PlayerObject me, MyStats my)
    {
        me.Name = r.ReadLabel();
        me.Race = r.ReadD();
        me.Sex = r.ReadD();
        me.BaseClass = r.ReadD();
        me.Level = r.ReadD();
        my.Exp = r.ReadQ();
        my.ExpPct = r.ReadF();
        (my.Str, my.Dex, my.Con, my.Int, my.Wit, my.Men) = (r.ReadD(), r.ReadD(), r.ReadD(), r.ReadD(), r.ReadD(), r.ReadD());
        (me.MaxHp, me.CurHp, me.MaxMp, me.CurMp) = (r.ReadD(), r.ReadD(), r.ReadD(), r.ReadD());
        my.Sp = r.ReadD();
        (my.CurLoad, my.MaxLoad) = (r.ReadD(), r.ReadD());
        r.Skip(4);
        for (var i = 0; i < 26; i++) my.PaperdollObjectId[i] = r.ReadD();
        for (var i = 0; i < 26; i++) me.PaperdollDisplay[i] = r.ReadD();
        r.Skip(112);
        (my.PAtk, my.AtkSpd, my.PDef) = (r.ReadD(), r.ReadD(), r.ReadD());
        (my.Evasion, my.Accuracy, my.Critical, my.MAtk) = (r.ReadD(), r.ReadD(), r.ReadD(), r.ReadD());
        my.CastSpd = me.CastSpd = r.ReadD();
        r.Skip(4);
        (my.MDef, my.PvpFlag, my.Karma) = (r.ReadD(), r.ReadD(), r.ReadD());
        Speeds.Read(r, me);
        (my.RunSpd, my.WalkSpd) = (me.RunSpeed, me.WalkSpeed);
        (me.HairStyle, me.HairColor, me.Face) = (r.ReadD(), r.ReadD(), r.ReadD());
    }

    /// <summary>
    /// D game master, S title, D clan, D clan crest, D alliance, D x 2 -, C -, C store type, C -, D pk kills, D pvp kills,
    /// H count of H -, C D C D -, H recommendations left, H received, D -, H inventory limit, D class, D -, D max cp, D cp,
    /// C weapon enchant, C D -, C noble, C hero, C D D D -, D name colour, C -, D clan rank, D x 4 -, H attack element,
    /// H its power, H x 6 element defences, D -, D fame, D -, D vitality
    /// </summary>
    private static void ReadTail(PacketReader r, PlayerObject me, MyStats my)
    {
        my.IsGm = r.ReadD() != 0;
        my.Title = me.Title = r.ReadLabel();
        my.ClanId = r.ReadD();
        my.ClanCrest = r.ReadD();
        my.AllyId = r.ReadD();
        r.Skip(9);
        StoreMsg.SetStoreType(me, r.ReadC());
        r.Skip(1);
        my.PkKills = r.ReadD();
        my.PvpKills = r.ReadD();
        CharInfo.SkipList(r);
        r.Skip(10);
        my.RecLeft = r.ReadH();
        my.RecHave = r.ReadH();
        r.Skip(4);
        my.InventoryLimit = r.ReadH();
        my.ClassId = r.ReadD();
        r.Skip(4);
        my.MaxCp = r.ReadD();
        my.CurCp = r.ReadD();
        me.WeaponEnchant = r.ReadC();
        r.Skip(5);
        my.Noble = r.ReadC() != 0;
        my.Hero = me.Hero = r.ReadC() != 0;
        r.Skip(13);
        my.NameColor = r.ReadD();
        r.Skip(1);
        my.PledgeClass = r.ReadD();
        r.Skip(16);
        my.AttackElement = r.ReadH();
        my.AttackElementValue = r.ReadH();
        for (var i = 0; i < 6; i++) my.DefenseElement[i] = r.ReadH();
        r.Skip(4);
        my.Fame = r.ReadD();
        r.Skip(4);
        my.Vitality = r.ReadD();
    }
}

public static class CharInfo
{
    /// <summary>
    /// 31  another player: D x, D y, D z, D -, D object id, S name, D race, D sex, D base class, D x 21 worn item ids,
    /// 92 bytes -, D pvp flag, D karma, D cast speed, D x 2 -, speeds, D hair style, D hair colour, D face, S title,
    /// 16 bytes -, C stands, C runs, C in combat, C dead, C x 2 -, C store type, then <see cref="ReadTail"/> or nothing
    /// </summary>
    public static void Handle(PacketReader r, GameSession s)
    {
        var (x, y, z) = (r.ReadD(), r.ReadD(), r.ReadD());
        r.Skip(4);
        var p = s.World.GetOrAdd<PlayerObject>(r.ReadD(), out var isNew);
        p.Kind = ObjectKind.Player;
        p.StandAt(x, y, z);
        p.Name = r.ReadLabel();
        p.Race = r.ReadD();
        p.Sex = r.ReadD();
        p.BaseClass = r.ReadD();
        for (var i = 0; i < 21; i++) p.PaperdollDisplay[i] = r.ReadD();
        r.Skip(92);
        p.PvpFlag = r.ReadD();
        p.Karma = r.ReadD();
        p.CastSpd = r.ReadD();
        r.Skip(8);
        Speeds.Read(r, p);
        (p.HairStyle, p.HairColor, p.Face) = (r.ReadD(), r.ReadD(), r.ReadD());
        p.Title = r.ReadLabel();
        r.Skip(16);
        p.Sitting = r.ReadC() == 0;
        if (!p.Sitting) s.WorldExtra.SittingOn.Remove(p.ObjectId);
        p.Running = r.ReadC() != 0;
        p.InCombat = r.ReadC() != 0;
        p.IsDead = r.ReadC() != 0;
        r.Skip(2);
        StoreMsg.SetStoreType(p, r.ReadC());
        if (r.Remaining >= 2) ReadTail(r, p);

        if (isNew && s.Party.Find(p.ObjectId) is { } member) s.World.TellHp(p.ObjectId, member.Hp, member.MaxHp);
        if (isNew) s.World.RaiseAppeared(p);
        else s.World.RaiseChanged(p);
    }

    /// <summary>
    /// H count of H -, C D C H D D D -, C weapon enchant, C D C -, C hero, C -, 12 bytes -, D name colour, D heading,
    /// D x 2 -, D title colour
    /// </summary>
    private static void ReadTail(PacketReader r, PlayerObject p)
    {
        SkipList(r);
        r.Skip(20);
        p.WeaponEnchant = r.ReadC();
        r.Skip(6);
        p.Hero = r.ReadC() != 0;
        r.Skip(13);
        p.NameColor = r.ReadD();
        p.Heading = r.ReadD();
        r.Skip(8);
        p.TitleColor = r.ReadD();
    }

    /// <summary>H count, then H each: not shown. The count is unsigned: taken as signed, a large one would be negative.</summary>
    internal static void SkipList(PacketReader r) => r.Skip(2 * (r.ReadH() & 0xFFFF));
}

public static class NpcInfo
{
    /// <summary>
    /// 0C  an NPC or a monster: D object id, D template id + 1000000, D attackable, D x, D y, D z, D heading, D -,
    /// D cast speed, D -, speeds, D right hand, D chest, D left hand, C -, C runs, C in combat, C dead, rest -
    /// </summary>
    public static void Handle(PacketReader r, GameSession s)
    {
        var npc = s.World.GetOrAdd<NpcObject>(r.ReadD(), out var isNew);
        npc.Kind = ObjectKind.Npc;
        npc.NpcId = r.ReadD() - 1000000;
        npc.Attackable = r.ReadD() != 0;
        npc.StandAt(r.ReadD(), r.ReadD(), r.ReadD());
        npc.Heading = r.ReadD();
        r.Skip(4);
        npc.CastSpd = r.ReadD();
        r.Skip(4);
        Speeds.Read(r, npc);
        (npc.RHand, npc.Chest, npc.LHand) = (r.ReadD(), r.ReadD(), r.ReadD());
        r.Skip(1);
        npc.Running = r.ReadC() != 0;
        npc.InCombat = r.ReadC() != 0;
        npc.IsDead = r.ReadC() != 0;
        if (isNew) npc.SpawnedDead = npc.IsDead;

        if (isNew) s.World.RaiseAppeared(npc);
        else s.World.RaiseChanged(npc);
    }
}

/// <summary>The block of speeds and sizes that every creature's info packet carries.</summary>
public static class Speeds
{
    /// <summary>D run, D walk, 24 bytes -, F movement factor, F attack speed factor, F collision radius, F height</summary>
    public static void Read(PacketReader r, WorldObject o)
    {
        var (run, walk) = (r.ReadD(), r.ReadD());
        r.Skip(24);
        var movement = r.ReadF();
        var attack = r.ReadF();
        o.CollisionRadius = (float)r.ReadF();
        o.CollisionHeight = (float)r.ReadF();

        o.AtkMul = attack > 0 ? (float)attack : 1;
        if (movement <= 0) movement = 1;
        o.RunSpeed = (int)Math.Round(movement * run);
        o.WalkSpeed = (int)Math.Round(movement * walk);
    }
}

public static class DeleteObject
{
    /// <summary>08  something has left the player's surroundings, be it creature, item or vehicle: D object id, rest -</summary>
    public static void Handle(PacketReader r, GameSession s)
    {
        var id = r.ReadD();
        s.World.Remove(id);
        s.Ground.Remove(id);
        if (s.Vehicles.Vehicles.Remove(id)) s.Vehicles.Raise();
    }
}

public static class StoreMsg
{
    /// <summary>A2, BF, E1, FE:0080  the sign over a private store: D object id, S message</summary>
    public static void Handle(PacketReader r, GameSession s)
    {
        var id = r.ReadD();
        var message = r.ReadLabel();
        if (s.World.All.GetValueOrDefault(id) is not PlayerObject p) return;
        p.StoreMsg = message;
        s.World.RaiseChanged(p);
    }

    /// <summary>The sign goes with the store.</summary>
    internal static void SetStoreType(PlayerObject p, int type)
    {
        p.StoreType = type;
        if (type == 0) p.StoreMsg = "";
    }
}
