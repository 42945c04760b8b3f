using Zq.Net.Wire;

namespace Zq.Sandbox.Servers;

/// <summary>
/// The town's clan: its keeper lets everybody in. It has a guard of its own, skills, privileges by grade, an alliance and a war.
/// </summary>
public sealed class ClanScene
{
    public const int Id = 5001, AllyId = 6001, CrestId = 71, AllyCrestId = 72;
    public const string Name = "听潮", Ally = "望潮同盟", Enemy = "夜航";
    private const int WholeClan = -1, Main = 0, Guard = 100, NewcomersGrade = 5, HighestSkill = 3, Clerk = 1014;
    private const int WarBegins = 0x63, WarEnds = 0x65, Surrenders = 0x67;
    private const string GuardName = "灯塔卫", Leader = "老北风", GuardLeader = "夜行人";

    private sealed class Member(Character who, int unit)
    {
        public readonly Character Who = who;
        public readonly int Unit = unit;
        public int Grade = NewcomersGrade;
    }

    private readonly List<Member> _members = [];

    /// <summary>Privileges by grade, bits 1 to 23.</summary>
    private readonly Dictionary<int, int> _privileges = new()
    {
        [1] = 0xFFFFFE, [2] = 0x00FFFE, [3] = 0x0000FE, [4] = 0x00001E, [5] = 0x000006, [6] = 0x000002, [7] = 0, [8] = 0, [9] = 0,
    };

    private readonly List<string> _wars = [Enemy];

    /// <summary>Levels of the skills.</summary>
    private readonly Dictionary<(int Unit, int Skill), int> _skills = new()
    {
        [(WholeClan, 600)] = 3, [(WholeClan, 601)] = 2, [(WholeClan, 604)] = 1, [(Guard, 602)] = 1,
    };

    public static void Register(SceneTable on)
    {
        var clan = new ClanScene();
        on.Entering(clan.Enter);
        on.Leaving(p => { if (p.Me.Clan == Name) clan.Tell(Changed(clan.Of(p.Me)!, online: false)); });
        on.Command("clan", (p, text) => clan.Invite(p.World, p.World.FindCharacter(Leader)!, p.Me));
        on.Offer(Clerk, "我想加入血盟", "clan");
        on.Packet("26", (p, r) =>
        {
            if (p.Me.Clan == Name && p.World.Creatures.GetValueOrDefault(r.ReadD()) is Character guest) clan.Invite(p.World, p.Me, guest);
        });
        on.Answer("27", r => r.ReadD());
        on.Packet("28", (p, r) => clan.Leave(p.Me));
        on.Packet("29", (p, r) => { if (clan.Find(r.ReadS()) is { Who.Name: not Leader } member) clan.Leave(member.Who); });
        on.Packet("4D", (p, r) => clan.TellAll(p));

        on.Packet("D0:0016", (p, r) => { r.Skip(4); if (clan.Find(r.ReadS()) is { } member) TellMember(p, member); });
        on.Packet("D0:0014", (p, r) => { r.Skip(4); if (clan.Find(r.ReadS()) is { } member) clan.TellPrivileges(p, member); });
        on.Packet("D0:0015", (p, r) => { if (clan.Find(r.ReadS()) is { } member) member.Grade = r.ReadD(); });
        on.Packet("0B", (p, r) => { if (clan.Find(r.ReadS()) is { } member) Entitle(p.World, member.Who, r.ReadS()); });
        on.Packet("D0:0013", clan.Grades);
        on.Packet("CC", clan.Privileges);

        on.Packet("D0:0017", clan.Wars);
        on.Packet("03", (p, r) => clan.War(p, WarBegins, r.ReadS()));
        on.Packet("05", (p, r) => clan.War(p, WarEnds, r.ReadS()));
        on.Packet("07", (p, r) => clan.War(p, Surrenders, r.ReadS()));
        on.Command("clan-skills", (p, text) => { clan.Learn(WholeClan, 603); clan.Learn(Guard, 602); });
        on.Offer(Clerk, "请血盟学点新本事", "clan-skills");

        on.Packet("2E", clan.Alliance);
        on.Packet("8C", (p, r) => { if (p.World.Creatures.GetValueOrDefault(r.ReadD()) is Character other) AskAlly(p.World, p.Me, other); });
        on.Answer("8D", r => r.ReadD());
        on.Command("ally", (p, text) => AskAlly(p.World, p.Companion(), p.Me));
        on.Packet("65", (p, r) => p.Send(Packet.Op(0x89).D(r.ReadD()).S(Name).S(Ally)));
        on.Packet("67", (p, r) => p.Send(Crest(Packet.Op(0x6A), r.ReadD(), 256)));
        on.Packet("92", (p, r) => p.Send(Crest(Packet.Op(0xAF), r.ReadD(), 192)));
        on.Packet("D0:0010", (p, r) => p.Send(Crest(Packet.ServerEx(0x001B).D(0), r.ReadD(), 2176)));
        on.Packet("09", (p, r) => p.Tell("盟主说，徽章不能删。"));
    }

    private Member? Of(Character who) => _members.Find(m => m.Who == who);
    private Member? Find(string name) => _members.Find(m => m.Who.Name == name);

    private void Gather(World world)
    {
        if (_members.Count > 0) return;
        foreach (var figure in world.Townsfolk())
        {
            figure.Clan = Name;
            _members.Add(new Member(figure, figure.Name == GuardLeader ? Guard : Main) { Grade = figure.Name == Leader ? 1 : 3 });
        }
    }

    private void Tell(PacketWriter packet, Character? except = null)
    {
        var body = packet.ToArray();
        foreach (var member in _members)
            if (member.Who != except) member.Who.Player?.Send(body);
    }

    private void Enter(Player p)
    {
        Gather(p.World);
        if (Of(p.Me) is not { } me) return;
        if (!p.World.Terse) TellAll(p);
        Tell(Changed(me, online: true), except: p.Me);
    }

    /// <summary>5B  S name, D level, D class, D sex, D race, D object id while online, D unit</summary>
    private static PacketWriter Changed(Member m, bool online) => Packet.Op(0x5B).S(m.Who.Name).D(m.Who.Level).D(m.Who.ClassId)
        .D(m.Who.Female ? 1 : 0).D(m.Who.Race).D(online ? m.Who.ObjectId : 0).D(m.Unit);

    /// <summary>2C  D who invites, S name, S clan; 2D  D clan; 5C  S name, D level, D class, D 0, D 0, D object id, D unit</summary>
    private void Invite(World world, Character host, Character guest)
    {
        if (guest.Clan != "")
        {
            (host.Player ?? guest.Player)?.Tell($"{guest.Name} 已经是「{guest.Clan}」的人了。");
            return;
        }
        world.Ask(guest, "27", Packet.Op(0x2C).D(host.ObjectId).S(host.Name).S(Name), yes =>
        {
            if (!yes || guest.Clan != "") return;
            guest.Clan = Name;
            Tell(Packet.Op(0x5C).S(guest.Name).D(guest.Level).D(guest.ClassId).D(0).D(0).D(guest.ObjectId).D(Main));
            _members.Add(new Member(guest, Main));
            guest.Player?.Send(Packet.Op(0x2D).D(Id));
            foreach (var member in _members) member.Who.Player?.Tell($"{guest.Name} 加入了血盟「{Name}」。");
        });
    }

    /// <summary>88  out of the clan; 5D  S who has left</summary>
    private void Leave(Character who)
    {
        if (_members.RemoveAll(m => m.Who == who) == 0) return;
        who.Clan = "";
        who.Player?.Send(Packet.Op(0x88));
        Tell(Packet.Op(0x5D).S(who.Name));
    }

    private void TellAll(Player p)
    {
        if (p.Me.Clan != Name) return;
        p.Send(Unit(p.World, Main, Name, Leader));
        p.Send(Packet.ServerEx(0x0040).D(0).D(Guard).S(GuardName).S(GuardLeader));
        p.Send(Unit(p.World, Guard, GuardName, GuardLeader));
        p.Send(Skills());
        p.Send(Packet.Op(0xCD).D(p.World.FindCharacter(Leader)?.ObjectId ?? 0).D(Id).D(CrestId).D(AllyId).D(AllyCrestId));
    }

    /// <summary>
    /// 5A  D 0, D clan, D unit, S name, S leader, D crest, D level, D castle, D hideout, D fortress, D rank, D reputation, D 0, D 0,
    /// D alliance, S its name, D 0, D at war, D 0, D count, S name, D level, D class, D sex, D race, D object id while online, D 0
    /// </summary>
    private PacketWriter Unit(World world, int unit, string name, string leader)
    {
        var members = _members.Where(m => m.Unit == unit).ToArray();
        return Standing(Packet.Op(0x5A).D(0).D(Id).D(unit).S(name).S(leader)).D(0).D(members.Length).Each(members, (w, m) => w
                .S(m.Who.Name).D(m.Who.Level).D(m.Who.ClassId).D(m.Who.Female ? 1 : 0).D(m.Who.Race)
                .D(world.Creatures.ContainsKey(m.Who.ObjectId) ? m.Who.ObjectId : 0).D(0));
    }

    /// <summary>From the crest to the war, as 5A and 8E tell it.</summary>
    private PacketWriter Standing(PacketWriter w) => w
        .D(CrestId).D(5).D(1).D(0).D(0).D(3).D(12_400).D(0).D(0).D(AllyId).S(Ally).D(0).D(_wars.Count > 0 ? 1 : 0);

    /// <summary>FE:003A  D count, D count for units, D skill, D level; D unit, D skill, D level</summary>
    private PacketWriter Skills()
    {
        var (own, units) = (_skills.Where(s => s.Key.Unit == WholeClan).ToArray(), _skills.Where(s => s.Key.Unit != WholeClan).ToArray());
        return Packet.ServerEx(0x003A).D(own.Length).D(units.Length)
            .Each(own, (w, s) => w.D(s.Key.Skill).D(s.Value)).Each(units, (w, s) => w.D(s.Key.Unit).D(s.Key.Skill).D(s.Value));
    }

    /// <summary>One level more. FE:003B  D skill, D level; FE:0076  D unit, D skill, D level</summary>
    private void Learn(int unit, int skill)
    {
        var level = _skills[(unit, skill)] = Math.Min(HighestSkill, _skills.GetValueOrDefault((unit, skill)) + 1);
        Tell((unit == WholeClan ? Packet.ServerEx(0x003B) : Packet.ServerEx(0x0076).D(unit)).D(skill).D(level));
    }

    /// <summary>FE:003E  D unit, S name, S title, D grade, S name of the unit, S sponsor</summary>
    private static void TellMember(Player p, Member m) =>
        p.Send(Packet.ServerEx(0x003E).D(m.Unit).S(m.Who.Name).S(m.Who.Title).D(m.Grade).S(m.Unit == Guard ? GuardName : Name).S(""));

    /// <summary>FE:003D  D grade, S name, D mask</summary>
    private void TellPrivileges(Player p, Member m) => p.Send(Packet.ServerEx(0x003D).D(m.Grade).S(m.Who.Name).D(_privileges.GetValueOrDefault(m.Grade)));

    private static void Entitle(World world, Character who, string title)
    {
        who.Title = title;
        world.Broadcast(who, Packets.CharInfo(who), except: who.Player);
        who.Player?.Send(Packets.UserInfo(who));
    }

    /// <summary>FE:003C  D count, D grade, D members</summary>
    private void Grades(Player p, PacketReader r) =>
        p.Send(Packet.ServerEx(0x003C).D(_privileges.Count).Each(_privileges.Keys, (w, grade) => w.D(grade).D(_members.Count(m => m.Grade == grade))));

    /// <summary>CC  D grade, D 1 = asks, 2 = sets, D mask; 2A  D 0, D 0, D mask</summary>
    private void Privileges(Player p, PacketReader r)
    {
        var (grade, sets) = (r.ReadD(), r.ReadD() == 2);
        if (sets) _privileges[grade] = r.ReadD();
        else p.Send(Packet.Op(0x2A).D(0).D(0).D(_privileges.GetValueOrDefault(grade)));
    }

    /// <summary>63  S who, S on whom; 65 and 67  S with whom, S who; 8E  D clan and how it stands now</summary>
    private void War(Player p, int change, string other)
    {
        if (p.Me.Clan != Name || _wars.Contains(other) == (change == WarBegins)) return;
        if (change == WarBegins) _wars.Add(other);
        else _wars.Remove(other);
        p.World.Announce(change == WarBegins ? Packet.Op(change).S(Name).S(other) : Packet.Op(change).S(other).S(Name));
        Tell(Standing(Packet.Op(0x8E).D(Id)));
    }

    /// <summary>D0:0017  D 0, D side; FE:003F  D side, D 0, D count, S clan, D 0, D 0</summary>
    private void Wars(Player p, PacketReader r)
    {
        r.Skip(4);
        var side = r.ReadD();
        List<string> wars = side == 0 ? _wars : [Enemy];
        p.Send(Packet.ServerEx(0x003F).D(side).D(0).D(wars.Count).Each(wars, (w, name) => w.S(name).D(0).D(0)));
    }

    /// <summary>B5  S name, D members, D online, S leading clan, S leader, D count, S clan, D 0, D level, S leader, D members, D online</summary>
    private void Alliance(Player p, PacketReader r) => p.Send(Packet.Op(0xB5).S(Ally).D(_members.Count + 17).D(_members.Count + 4).S(Name).S(Leader).D(2)
        .S(Name).D(0).D(5).S(Leader).D(_members.Count).D(_members.Count)
        .S("麦浪").D(0).D(3).S("麦有粮").D(17).D(4));

    /// <summary>BB  D who asks, S name</summary>
    private static void AskAlly(World world, Character who, Character other) => world.Ask(other, "8D", Packet.Op(0xBB).D(who.ObjectId).S(who.Name), yes =>
    {
        foreach (var one in new[] { who, other }) one.Player?.Tell(yes ? $"血盟加入了「{Ally}」。" : "结盟的事没有谈成。");
    });

    /// <summary>D id, D length, bytes</summary>
    private static PacketWriter Crest(PacketWriter w, int id, int length) => w.D(id).D(length).Zero(length);
}
