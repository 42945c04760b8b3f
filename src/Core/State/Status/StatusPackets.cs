using Zq.Net.Wire;
using Zq.State.Objects;

namespace Zq.State.Status;

public static class StatusUpdate
{
    /// <summary>What any creature has; level, flag and karma are a player's.</summary>
    private static readonly Dictionary<int, Action<WorldObject, int>> ObjectKeys = new()
    {
        [1] = (o, value) => { if (o is PlayerObject p) p.Level = value; },
        [9] = (o, value) => o.CurHp = value,
        [10] = (o, value) => o.MaxHp = value,
        [11] = (o, value) => o.CurMp = value,
        [12] = (o, value) => o.MaxMp = value,
        [26] = (o, value) => { if (o is PlayerObject p) p.PvpFlag = value; },
        [27] = (o, value) => { if (o is PlayerObject p) p.Karma = value; },
    };

    private static readonly Dictionary<int, Action<MyStats, int>> MyKeys = new()
    {
        [2] = (my, value) => my.Exp = value,
        [3] = (my, value) => my.Str = value,
        [4] = (my, value) => my.Dex = value,
        [5] = (my, value) => my.Con = value,
        [6] = (my, value) => my.Int = value,
        [7] = (my, value) => my.Wit = value,
        [8] = (my, value) => my.Men = value,
        [13] = (my, value) => my.Sp = value,
        [14] = (my, value) => my.CurLoad = value,
        [15] = (my, value) => my.MaxLoad = value,
        [17] = (my, value) => my.PAtk = value,
        [18] = (my, value) => my.AtkSpd = value,
        [19] = (my, value) => my.PDef = value,
        [20] = (my, value) => my.Evasion = value,
        [21] = (my, value) => my.Accuracy = value,
        [22] = (my, value) => my.Critical = value,
        [23] = (my, value) => my.MAtk = value,
        [24] = (my, value) => my.CastSpd = value,
        [25] = (my, value) => my.MDef = value,
        [26] = (my, value) => my.PvpFlag = value,
        [27] = (my, value) => my.Karma = value,
        [33] = (my, value) => my.CurCp = value,
        [34] = (my, value) => my.MaxCp = value,
    };

    /// <summary>18  a creature's attributes: D object id, D count, then D key, D value</summary>
    public static void Handle(PacketReader r, GameSession s)
    {
        var o = s.World.All.GetValueOrDefault(r.ReadD());
        for (var count = r.ReadD(); count > 0; count--)
        {
            var (key, value) = (r.ReadD(), r.ReadD());
            if (o is null) continue;
            if (ObjectKeys.TryGetValue(key, out var set)) set(o, value);
            if (o == s.World.Me) MyKey(s.World.My, key, value);
        }
        if (o is not null) s.World.RaiseChanged(o);
    }

    private static void MyKey(MyStats my, int key, int value)
    {
        if (MyKeys.TryGetValue(key, out var set)) set(my, value);
        my.Version++;
    }
}

public static class ChangeWaitType
{
    /// <summary>29  sits, stands or feigns death: D object id, D 0 sits, 1 stands, 2 feigns death, D x, D y, D z</summary>
    public static void Handle(PacketReader r, GameSession s)
    {
        var (id, type) = (r.ReadD(), r.ReadD());
        var (x, y, z) = (r.ReadD(), r.ReadD(), r.ReadD());
        if (!s.World.All.TryGetValue(id, out var o)) return;
        o.Sitting = type == 0;
        o.FakeDeath = type == 2;
        if (!o.Sitting) s.WorldExtra.SittingOn.Remove(id);
        (o.X, o.Y, o.Z) = (x, y, z);
        s.World.RaiseChanged(o);
    }
}

public static class EtcStatusUpdate
{
    /// <summary>
    /// F9  the player's status icons: D charges, D weight, D chat refused, D danger area, D weapon penalty,
    /// D armour penalty, D charm, D death penalty, D souls (may be missing)
    /// </summary>
    public static void Handle(PacketReader r, GameSession s)
    {
        var etc = s.Etc;
        etc.Charges = r.ReadD();
        etc.Weight = Penalty(etc.Weight, EtcStatus.WeightSkill);
        etc.ChatBlock = r.ReadD() != 0;
        etc.Danger = r.ReadD() != 0;
        etc.WeaponPenalty = Penalty(etc.WeaponPenalty, EtcStatus.WeaponSkill);
        etc.ArmorPenalty = Penalty(etc.ArmorPenalty, EtcStatus.ArmorSkill);
        etc.Charm = r.ReadD() != 0;
        etc.DeathPenalty = Penalty(etc.DeathPenalty, EtcStatus.DeathSkill);
        etc.Souls = r.Remaining >= 4 ? r.ReadD() : 0;
        etc.Raise();

        // A server may list it as a skill, too, and not list the skills again when it ends.
        int Penalty(int before, int skill)
        {
            var level = r.ReadD();
            if (level < before) s.Skills.Skills.RemoveAll(known => known.Id == skill && known.Level > level);
            return level;
        }
    }
}
