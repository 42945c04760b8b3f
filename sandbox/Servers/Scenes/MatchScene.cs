using Zq.Net.Wire;

namespace Zq.Sandbox.Servers;

/// <summary>Rooms in which parties look for members. Somebody of the town soon comes into a player's own one.</summary>
public sealed class MatchScene
{
    private const int Added = 0, Left = 2;

    private sealed class Room(int id, Character owner)
    {
        public readonly int Id = id;
        public readonly Character Owner = owner;
        public readonly List<Character> Members = [owner];
        public string Title = "";
        public int MaxMembers = 9, MinLevel = 1, MaxLevel = 85, Loot;
    }

    private readonly List<Room> _rooms = [];
    private int _lastId;

    public static void Register(SceneTable on)
    {
        var scene = new MatchScene();
        on.Packet("7F", (p, r) => scene.List(p));
        on.Packet("80", scene.Save);
        on.Packet("81", (p, r) => scene.Enter(p, r.ReadD()));
        on.Packet("D0:000B", (p, r) => scene.Leave(p.Me));
        on.Packet("D0:000A", (p, r) => scene.Leave(p.Me));
        on.Packet("D0:0009", (p, r) => scene.Oust(p.Me, r.ReadD()));
        on.Packet("D0:0025", (p, r) => { }); // waits no longer: the town's list does not change
        on.Packet("D0:002F", (p, r) =>
        {
            if (scene.Of(p.Me) is { } room && p.World.FindCharacter(r.ReadS()) is { } guest) scene.Invite(p.World, room, guest);
        });
        on.Answer("D0:0030", r => r.ReadD());
        on.Packet("D0:0031", Waiting);
        on.Leaving(p => scene.Leave(p.Me));
        on.Command("room", (p, text) => scene.BeInvited(p));
        on.Offer(SceneTable.Townsfolk, "你的队伍还缺人吗？", "room");
    }

    private Room? Of(Character who) => _rooms.Find(room => room.Members.Contains(who));

    /// <summary>9C  D 0, D count, rooms: D id, S title, D region, D min level, D max level, D max members, S owner, D people (D class, S name)</summary>
    private void List(Player p)
    {
        OpenTownRooms(p.World);
        Leave(p.Me);
        p.Send(Packet.Op(0x9C).D(0).D(_rooms.Count).Each(_rooms, (w, room) => w
            .D(room.Id).S(room.Title).D(1).D(room.MinLevel).D(room.MaxLevel).D(room.MaxMembers).S(room.Owner.Name)
            .D(room.Members.Count).Each(room.Members, (w, m) => w.D(m.ClassId).S(m.Name))));
    }

    private void OpenTownRooms(World world)
    {
        string[] titles = ["林中遗迹，缺治疗", "打蟹王，来就行"];
        foreach (var (title, owner) in titles.Zip(world.Townsfolk().Where(c => Of(c) is null)))
            if (_rooms.TrueForAll(room => room.Title != title)) _rooms.Add(new Room(++_lastId, owner) { Title = title });
    }

    /// <summary>80  D id (0 = new), D max members, D min level, D max level, D loot mode, S title</summary>
    private void Save(Player p, PacketReader r)
    {
        var id = r.ReadD();
        var room = _rooms.Find(room => room.Id == id && room.Owner == p.Me);
        if (room is null)
        {
            Leave(p.Me);
            _rooms.Add(room = new Room(++_lastId, p.Me));
            p.World.After(3000, () => { if (_rooms.Contains(room) && p.World.Townsfolk().FirstOrDefault(c => Of(c) is null) is { } guest) Join(room, guest); });
        }
        (room.MaxMembers, room.MinLevel, room.MaxLevel, room.Loot, room.Title) = (r.ReadD(), r.ReadD(), r.ReadD(), r.ReadD(), r.ReadS());
        Show(room, p);
    }

    /// <summary>81  D id, 0 = any</summary>
    private void Enter(Player p, int id)
    {
        OpenTownRooms(p.World);
        if (_rooms.Find(room => (id == 0 || room.Id == id) && room.Members.Count < room.MaxMembers) is { } room) Join(room, p.Me);
        else p.Tell("没有合适的房间。");
    }

    private void Join(Room room, Character who)
    {
        if (room.Members.Contains(who)) return;
        Leave(who);
        foreach (var m in room.Members) m.Player?.Send(Member(Packet.ServerEx(0x000A).D(Added), who).D(0).D(2));
        room.Members.Add(who);
        if (who.Player is { } player) Show(room, player);
    }

    /// <summary>
    /// 9D  D id, D max members, D min level, D max level, D loot mode, D region, S title; FE:0008  D 0, D count, members, D 0, D role, D 0
    /// </summary>
    private static void Show(Room room, Player to)
    {
        to.Send(Packet.Op(0x9D).D(room.Id).D(room.MaxMembers).D(room.MinLevel).D(room.MaxLevel).D(room.Loot).D(1).S(room.Title));
        to.Send(Packet.ServerEx(0x0008).D(0).D(room.Members.Count).Each(room.Members, (w, m) => Member(w, m).D(0).D(m == room.Owner ? 1 : 2).D(0)));
    }

    /// <summary>FE:000A  D change, member, D 0, D role; FE:0009  out of the room. A room goes with its owner.</summary>
    private void Leave(Character who)
    {
        if (Of(who) is not { } room) return;
        if (room.Owner == who)
        {
            _rooms.Remove(room);
            room.Members.ForEach(m => m.Player?.Send(Packet.ServerEx(0x0009)));
            return;
        }
        room.Members.Remove(who);
        who.Player?.Send(Packet.ServerEx(0x0009));
        foreach (var m in room.Members) m.Player?.Send(Member(Packet.ServerEx(0x000A).D(Left), who).D(0).D(0));
    }

    private void Oust(Character owner, int id)
    {
        if (Of(owner) is { } room && room.Owner == owner && room.Members.Find(m => m.ObjectId == id && m != owner) is { } member) Leave(member);
    }

    private void Invite(World world, Room room, Character guest) =>
        world.Ask(guest, "D0:0030", Packet.ServerEx(0x0035).S(room.Owner.Name), yes => { if (yes && _rooms.Contains(room)) Join(room, guest); });

    private void BeInvited(Player p)
    {
        OpenTownRooms(p.World);
        Invite(p.World, Of(p.Companion()) ?? _rooms[0], p.Me);
    }

    /// <summary>D0:0031  D 1, D min level, D max level; FE:0036  D 0, D count, S name, D class, D level</summary>
    private static void Waiting(Player p, PacketReader r)
    {
        r.Skip(4);
        var (min, max) = (r.ReadD(), r.ReadD());
        var waiting = p.World.Townsfolk().Where(c => c.Level >= min && c.Level <= max).ToArray();
        p.Send(Packet.ServerEx(0x0036).D(0).D(waiting.Length).Each(waiting, (w, c) => w.S(c.Name).D(c.ClassId).D(c.Level)));
    }

    /// <summary>D object id, S name, D class, D level</summary>
    private static PacketWriter Member(PacketWriter w, Character c) => w.D(c.ObjectId).S(c.Name).D(c.ClassId).D(c.Level);
}
