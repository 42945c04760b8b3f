using Zq.Net.Wire;
using Zq.State.Siege;

namespace Zq.Sandbox.Servers;

/// <summary>Castles and fortresses. The first castle belongs to the town's clan; who asks about it may act as its lord.</summary>
public sealed class SiegeScene
{
    private const int Home = 1, Owner = 1, Waiting = 2, Approved = 3;

    private sealed class Castle(int id, string owner, int tax)
    {
        public readonly int Id = id, Tax = tax;
        public readonly string Owner = owner;
        public int SiegeTime = id == Home ? 0 : Now + id * 43_200;

        /// <summary>Clan id, its name, its kind as a defender.</summary>
        public readonly List<(int Id, string Name, int Kind)> Attackers = [(5101, ClanScene.Enemy, 0), (5102, "铁旗", 0)];
        public readonly List<(int Id, string Name, int Kind)> Defenders = owner == "" ? [] : [(5000 + id, owner, SiegeScene.Owner), (5103, "麦浪", Waiting)];
    }

    private readonly Castle[] _castles =
        [.. SiegeState.Names.Keys.Where(id => id < 100).Select(id => new Castle(id, id == Home ? ClanScene.Name : id % 3 == 0 ? "" : $"第{id}团", id * 2 % 15))];

    public static void Register(SceneTable on)
    {
        var scene = new SiegeScene();
        on.Command("siege", (p, text) => scene.Show(p, int.TryParse(text, out var id) ? id : Home));
        on.Offer(1103, "城堡那边怎么样了？", "siege");
        on.Offer(1103, "各座城堡都归谁？", "castles");
        on.Offer(1103, "要塞那边呢？", "forts");
        on.Packet("AB", (p, r) => { if (scene.Find(r.ReadD()) is { } castle) p.Send(Clans(0xCA, castle.Id, castle.Attackers, defenders: false)); });
        on.Packet("AC", (p, r) => { if (scene.Find(r.ReadD()) is { } castle) p.Send(Clans(0xCB, castle.Id, castle.Defenders, defenders: true)); });
        on.Packet("AD", scene.Join);
        on.Packet("AE", scene.Approve);
        on.Packet("AF", (p, r) => { if (scene.Find(r.ReadD()) is { } castle) { castle.SiegeTime = r.ReadD(); if (!p.World.Terse) scene.Show(p, castle.Id); } });
        on.Packet("D0:003C", (p, r) => scene.List(p));
        on.Packet("D0:003D", (p, r) => Forts(p));
        on.Packet("D0:003F", (p, r) => p.Send(Packet.ServerEx(0x0017).D(101).D(3).D(0).D(1).D(0))); // D fortress, D count, D state of a barracks
        on.Packet("D0:0048", (p, r) =>
        {
            var id = r.ReadD();
            p.Send(Packet.ServerEx(0x007D).D(id).D(Besieged(id) ? 1 : 0).D(4).D(0).D(1).D(Besieged(id) ? 1 : 0).D(0));
        });
        on.Command("castles", (p, text) => scene.List(p));
        on.Command("forts", (p, text) => Forts(p));
    }

    private static int Now => (int)DateTimeOffset.UtcNow.ToUnixTimeSeconds();
    private static bool Besieged(int fort) => fort % 5 == 1;
    private static string LeaderOf(string clan) => clan switch { ClanScene.Name => "老北风", ClanScene.Enemy => "渡鸦", "麦浪" => "麦有粮", _ => "铁百川" };
    private Castle? Find(int id) => Array.Find(_castles, castle => castle.Id == id);

    /// <summary>
    /// C9  D castle, D led by the player, D clan, S name, S leader, D alliance, S its name, D now, D time of the siege, D count, D time
    /// </summary>
    private void Show(Player p, int id)
    {
        if (Find(id) is not { } castle) return;
        int[] choices = castle.SiegeTime == 0 ? [Now + 86_400, Now + 90_000, Now + 93_600, Now + 97_200] : [];
        p.Send(Packet.Op(0xC9).D(id).D(id == Home ? 1 : 0).D(castle.Owner == "" ? 0 : 5000 + id).S(castle.Owner).S(castle.Owner == "" ? "" : "老北风")
            .D(id == Home ? ClanScene.AllyId : 0).S(id == Home ? ClanScene.Ally : "").D(Now).D(castle.SiegeTime)
            .D(choices.Length).Each(choices, (w, time) => w.D(time)));
    }

    /// <summary>D castle, D x 3 0, D count, D count, D clan, S name, S leader, D crest, D 0, for defenders D kind, D alliance, S its name, S, D 0</summary>
    private static PacketWriter Clans(int opcode, int castle, List<(int Id, string Name, int Kind)> clans, bool defenders) =>
        Packet.Op(opcode).D(castle).D(0).D(0).D(0).D(clans.Count).D(clans.Count).Each(clans, (w, clan) =>
        {
            w.D(clan.Id).S(clan.Name).S(LeaderOf(clan.Name)).D(0).D(0);
            if (defenders) w.D(clan.Kind);
            w.D(0).S("").S("").D(0);
        });

    /// <summary>AD  D castle, D attacks, D registers</summary>
    private void Join(Player p, PacketReader r)
    {
        if (Find(r.ReadD()) is not { } castle) return;
        var (attacks, joins) = (r.ReadD() != 0, r.ReadD() != 0);
        if (p.Me.Clan == "")
        {
            p.Tell("你没有血盟，不能登记攻城。");
            return;
        }
        var side = attacks ? castle.Attackers : castle.Defenders;
        side.RemoveAll(clan => clan.Id == ClanScene.Id && clan.Kind != Owner);
        if (joins && !side.Exists(clan => clan.Id == ClanScene.Id)) side.Add((ClanScene.Id, p.Me.Clan, attacks ? 0 : Waiting));
        if (!p.World.Terse) p.Send(Clans(attacks ? 0xCA : 0xCB, castle.Id, side, !attacks));
    }

    /// <summary>AE  D castle, D clan, D yes</summary>
    private void Approve(Player p, PacketReader r)
    {
        if (Find(r.ReadD()) is not { } castle) return;
        var (id, yes) = (r.ReadD(), r.ReadD() != 0);
        var place = castle.Defenders.FindIndex(clan => clan.Id == id && clan.Kind != Owner);
        if (place < 0) return;
        if (yes) castle.Defenders[place] = castle.Defenders[place] with { Kind = Approved };
        else castle.Defenders.RemoveAt(place);
        if (!p.World.Terse) p.Send(Clans(0xCB, castle.Id, castle.Defenders, defenders: true));
    }

    /// <summary>FE:0014  D count, D castle, S owner, D tax, D time of the siege</summary>
    private void List(Player p) =>
        p.Send(Packet.ServerEx(0x0014).D(_castles.Length).Each(_castles, (w, castle) => w.D(castle.Id).S(castle.Owner).D(castle.Tax).D(castle.SiegeTime)));

    /// <summary>FE:0015  D count, D fortress, S owner, D in siege, D seconds owned</summary>
    private static void Forts(Player p)
    {
        var forts = SiegeState.Names.Keys.Where(id => id > 100).ToArray();
        p.Send(Packet.ServerEx(0x0015).D(forts.Length)
            .Each(forts, (w, id) => w.D(id).S(id % 3 == 0 ? ClanScene.Enemy : "").D(Besieged(id) ? 1 : 0).D(id % 3 == 0 ? id * 600 : 0)));
    }
}
