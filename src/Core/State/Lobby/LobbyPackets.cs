using Zq.Net.Wire;

namespace Zq.State.Lobby;

public static class CharSelectionInfo
{
    /// <summary>09  character list: D count, D limit, C -, then a record for each (<see cref="ReadSlot"/>)</summary>
    public static void Handle(PacketReader r, GameSession s)
    {
        var characters = s.Lobby.Characters;
        characters.Clear();
        var count = r.ReadD();
        s.Lobby.MaxCharacters = r.ReadD();
        r.Skip(1);
        for (var slot = 0; slot < count; slot++) characters.Add(ReadSlot(r, slot));
        s.Lobby.ListDue = null;
        s.Log($"角色列表：{count} 个");
        s.Lobby.RaiseList();
    }

    /// <summary>
    /// S name, D object id, S -, D x 3 -, D sex, D race, D base class, D -, D x, D y, D z, F hp, F mp, D -, Q exp, F -,
    /// D level, 40 bytes -, D x 26 equipment, D hair style, D hair colour, D face, F max hp, F max mp,
    /// D seconds to deletion, D class, D last used, C weapon enchant, 44 bytes -
    /// </summary>
    private static CharSlot ReadSlot(PacketReader r, int slot)
    {
        var c = new CharSlot { Slot = slot, Name = r.ReadLabel(), ObjectId = r.ReadD() };
        r.ReadS();
        r.Skip(12);
        c.Sex = r.ReadD();
        c.Race = r.ReadD();
        c.BaseClass = r.ReadD();
        r.Skip(4);
        (c.X, c.Y, c.Z) = (r.ReadD(), r.ReadD(), r.ReadD());
        (c.Hp, c.Mp) = (r.ReadF(), r.ReadF());
        r.Skip(4);
        c.Exp = r.ReadQ();
        r.Skip(8);
        c.Level = r.ReadD();
        r.Skip(40);
        for (var i = 0; i < c.Paperdoll.Length; i++) c.Paperdoll[i] = r.ReadD();
        (c.HairStyle, c.HairColor, c.Face) = (r.ReadD(), r.ReadD(), r.ReadD());
        (c.MaxHp, c.MaxMp) = (r.ReadF(), r.ReadF());
        c.DeleteSeconds = r.ReadD();
        c.ClassId = r.ReadD();
        c.LastUsed = r.ReadD() != 0;
        c.WeaponEnchant = r.ReadC();
        r.Skip(44);
        return c;
    }
}

public static class CharSelected
{
    /// <summary>
    /// 0B  the selected character: S name, D object id, S -, D x 3 -, D sex, D race, D class, D -, D x, D y, D z, rest -.
    /// The way into the world goes on from here by itself, once the listeners have run.
    /// </summary>
    public static void Handle(PacketReader r, GameSession s)
    {
        var name = r.ReadLabel();
        var id = r.ReadD();
        var c = s.Lobby.Characters.Find(c => c.ObjectId == id) ?? new CharSlot { Name = name, ObjectId = id };
        r.ReadS();
        r.Skip(12);
        c.Sex = r.ReadD();
        c.Race = r.ReadD();
        c.ClassId = r.ReadD();
        r.Skip(4);
        (c.X, c.Y, c.Z) = (r.ReadD(), r.ReadD(), r.ReadD());

        s.Lobby.Selected = c;
        s.Log($"选中角色：{c.Name} @({c.X},{c.Y},{c.Z})");
        s.Lobby.RaiseSelected(c);
        LobbyRequests.EnterWorld(s);
    }
}

public static class CharCreateResult
{
    /// <summary>0F  character created: no fields; a new list has to be asked for</summary>
    public static void Ok(PacketReader r, GameSession s)
    {
        s.Log("建角成功");
        s.Lobby.Creation.Await(s, "09");
        s.Lobby.RaiseCreated();
    }

    /// <summary>10  character not created: D reason</summary>
    public static void Fail(PacketReader r, GameSession s)
    {
        var reason = r.ReadD();
        s.Log($"建角失败：{LobbyState.CreateFailText(reason)}");
        s.Lobby.RaiseCreateFailed(reason);
    }

    /// <summary>1D  deletion accepted: no fields; the new list follows, has come already, or has to be asked for</summary>
    public static void DeleteOk(PacketReader r, GameSession s)
    {
        s.Log("删角成功");
        s.Lobby.Deletion.End();   // told twice, it still brings one list
        s.Lobby.Deletion.Await(s, "09");
        s.Lobby.ListDue = Clock.UtcNow.AddSeconds(0.5);
    }

    /// <summary>1E  deletion refused: D reason</summary>
    public static void DeleteFail(PacketReader r, GameSession s)
    {
        var reason = r.ReadD();
        s.Log($"删角失败：{reason}");
        s.Lobby.RaiseDeleteFailed(reason);
    }
}
