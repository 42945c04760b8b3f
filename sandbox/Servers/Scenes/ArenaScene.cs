using Zq.Net.Wire;

namespace Zq.Sandbox.Servers;

/// <summary>The arena: a list of matches between the town's players, one to watch or fight from the first blow to the result, and the heroes.</summary>
public sealed class ArenaScene
{
    private const int Fights = 1, Watches = 3, Running = 2, BlowMs = 1000, LeaveMs = 5000, Referee = 1051;

    private static readonly string[] FormerHeroes = ["白鹭", "断桥雪", "石敢当", "听雨", "半盏灯", "南山樵", "青梧", "老船长", "逐浪", "霜叶", "小满", "孤帆"];

    /// <summary>What each watcher sees; another match replaces it.</summary>
    private readonly Dictionary<Player, Match> _watched = [];

    private sealed class Match(Character one, Character other)
    {
        public readonly Character[] Fighters = [one, other];
        public readonly int[] Hp = [one.MaxHp, other.MaxHp];
        public readonly int[] Damage = new int[2];
    }

    public static void Register(SceneTable on)
    {
        var scene = new ArenaScene();
        on.Packet("D0:002E", (p, r) => List(p));
        on.Packet("D0:0029", (p, r) => scene.Stop(p));
        on.Leaving(p => scene._watched.Remove(p));
        on.Command("arena", (p, text) => List(p));
        on.Command("match", (p, text) => scene.Begin(p, new Match(p.Me, p.Companion()), Fights));
        on.Command("heroes", (p, text) => Heroes(p));
        on.Command("_olympiad", (p, text) => { if (int.TryParse(text.Split('=')[^1], out var stadium)) scene.Watch(p, stadium - 1); });
        on.Offer(Referee, "今天有什么比赛？", "arena");
        on.Offer(Referee, "我也要上场", "match");
        on.Offer(Referee, "谁是英雄？", "heroes");
    }

    private static (Character One, Character Other)[] Pairs(World world) =>
        [.. world.Townsfolk().Chunk(2).Where(pair => pair.Length == 2).Select(pair => (pair[0], pair[1]))];

    /// <summary>FE:00D4  D 0, D count, D 0, D stadium, D kind, D state, S x 2 players</summary>
    private static void List(Player p)
    {
        var pairs = Pairs(p.World);
        p.Send(Packet.ServerEx(0x00D4).D(0).D(pairs.Length).D(0).Each(pairs.Index(), (w, m) => w
            .D(m.Index).D(1).D(m.Index == 0 ? Running : 1).S(m.Item.One.Name).S(m.Item.Other.Name)));
    }

    private void Watch(Player p, int stadium)
    {
        var pairs = Pairs(p.World);
        if (stadium < 0 || stadium >= pairs.Length) return;
        Begin(p, new Match(pairs[stadium].One, pairs[stadium].Other), Watches);
    }

    /// <summary>FE:007C  C mode</summary>
    private void Begin(Player p, Match match, int mode)
    {
        _watched[p] = match;
        p.Send(Packet.ServerEx(0x007C).C(mode));
        foreach (var fighter in match.Fighters) // D object id, D count, D skill, H level, D seconds
            p.Send(Packet.ServerEx(0x007B).D(fighter.ObjectId).D(2).D(4).H(1).D(120).D(1040).H(3).D(300));
        Blow(p, match, 0);
    }

    /// <summary>FE:007A  C side, D object id, S name, D class, D hp, D max hp, D cp, D max cp; FE:002D  over</summary>
    private void Blow(Player p, Match match, int turn)
    {
        if (_watched.GetValueOrDefault(p) != match) return;
        var (striker, struck) = (turn % 2, (turn + 1) % 2);
        var damage = turn == 0 ? 0 : Math.Min(match.Hp[struck], match.Fighters[struck].MaxHp / 8 + p.World.Random.Next(30));
        match.Hp[struck] -= damage;
        match.Damage[striker] += damage;
        for (var i = 0; i < 2; i++)
        {
            var c = match.Fighters[i];
            p.Send(Packet.ServerEx(0x007A).C(i + 1).D(c.ObjectId).S(c.Name).D(c.ClassId).D(match.Hp[i]).D(c.MaxHp).D(match.Hp[i] / 2).D(c.MaxHp / 2));
        }
        if (match.Hp[struck] > 0)
        {
            p.World.After(BlowMs, () => Blow(p, match, turn + 1));
            return;
        }
        p.Send(Packet.ServerEx(0x002D));
        Result(p, match, striker);
        if (match.Fighters[0] == p.Me) p.World.After(LeaveMs, () => { if (_watched.GetValueOrDefault(p) == match) Stop(p); });
    }

    /// <summary>
    /// FE:00D4  D 1, D tie, S winner, D winning team, rows, D losing team, rows: D count, S name, S clan, D clan, D class, D damage,
    /// D points, D difference
    /// </summary>
    private static void Result(Player p, Match match, int winner)
    {
        var result = Packet.ServerEx(0x00D4).D(1).D(0).S(match.Fighters[winner].Name);
        foreach (var (side, change) in new[] { (winner, 5), (1 - winner, -5) })
        {
            var c = match.Fighters[side];
            result.D(side + 1).D(1).S(c.Name).S(c.Clan).D(c.Clan == "" ? 0 : ClanScene.Id).D(c.ClassId).D(match.Damage[side]).D(50 + change).D(change);
        }
        p.Send(result);
    }

    private void Stop(Player p)
    {
        if (_watched.Remove(p)) p.Send(Packet.ServerEx(0x007C).C(0));
    }

    /// <summary>FE:0079  D count, S name, D class, S clan, D its crest, S alliance, D its crest, D how often</summary>
    private static void Heroes(Player p)
    {
        var present = p.World.Townsfolk().OrderByDescending(c => c.Level).Take(3).Select(c => (c.Name, c.ClassId, c.Clan, c.Level)).ToArray();
        var heroes = present.Concat(FormerHeroes.Select((name, i) => (Name: name, present[i % present.Length].ClassId, Clan: "麦浪", Level: 30 - i))).ToArray();
        p.Send(Packet.ServerEx(0x0079).D(heroes.Length).Each(heroes, (w, c) => w
            .S(c.Name).D(c.ClassId).S(c.Clan).D(ClanScene.CrestId).S(ClanScene.Ally).D(ClanScene.AllyCrestId).D(c.Level / 10)));
    }
}
