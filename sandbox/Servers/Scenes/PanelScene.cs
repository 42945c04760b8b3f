using Zq.Net.Wire;
using Zq.Sandbox.Data;

namespace Zq.Sandbox.Servers;

/// <summary>What the small extra panels show. Those that the player opens himself are filled when he enters; the others come on command.</summary>
public static class PanelScene
{
    private const int Grocer = 1002, Postman = 1015, Referee = 1051, Host = 1012;

    private static readonly (string Command, Func<Player, PacketWriter> Packet)[] Openers =
    [
        ("calculator", p => Packet.Op(0xE2).D(1)),
        ("townmap", p => Packet.Op(0xEA).S("town_map_wangchao").D((int)p.Me.X).D((int)p.Me.Y)),
        ("race", Race),
        ("birthday", p => Packet.ServerEx(0x008F)),
        ("coupon", p => Packet.ServerEx(0x0044)),
        ("points", p => Packet.ServerEx(0x0032).D(1280).D(30).C(1).D(2).C(1).D(0)),
        ("petition", p => Packet.Op(0xFC)),
        ("guidebook", p => Packet.ServerEx(0x0038)),
        ("quest-info", p => Packet.ServerEx(0x0020)),
        ("retire", p => Packet.ServerEx(0x008B)),
    ];

    public static void Register(SceneTable on)
    {
        foreach (var (command, packet) in Openers) on.Command(command, (p, text) => p.Send(packet(p)));
        on.Offer(Grocer, "借算盘用用", "calculator");
        on.Offer(Postman, "看看村里的地图", "townmap");
        on.Offer(Host, "今天有赛兽吗？", "race");
        on.Offer(Referee, "今天有赛兽吗？", "race");
        on.Command("seal", (p, text) => SendSeals(p, text.Number() ?? 2));
        on.Entering(p =>
        {
            if (p.World.Terse) return;
            SendOwn(p);
            SendSeals(p, period: 0);
            SendRecords(p);
        });
    }

    private static void SendOwn(Player p)
    {
        // places: D bag, warehouse, clan warehouse, to sell, to buy, dwarven recipes, common recipes, of the belt, quest items
        p.Send(Packet.ServerEx(0x002F).D(Bag.Places).D(100).D(200).D(8).D(8).D(50).D(50).D(0).D(100));

        // D vitality; D recommendations left, D received, D seconds of the bonus, D bonus, D its type
        p.Send(Packet.ServerEx(0x00A0).D(p.Me.Vitality));
        p.Send(Packet.ServerEx(0x00C9).D(3).D(0).D(3600).D(10).D(0));

        // the blessing: D points; D seconds of its effect; C runs, D time. An event's buff: D type, D value, D state, D end
        p.Send(Packet.ServerEx(0x00DF).D(2880));
        p.Send(Packet.ServerEx(0x00E0).D(180));
        p.Send(Packet.ServerEx(0x00E1).C(1).D(600));
        p.Send(Packet.ServerEx(0x00DB).D(1).D(20).D(1).D(0));
    }

    /// <summary>
    /// 73  H 256 + period; FB  C page, C period, D cycle, D x 2 messages, C own side, C own seal, Q stones, Q money, then for dusk and
    /// for dawn Q stones, Q festival, Q total, C percent
    /// </summary>
    private static void SendSeals(Player p, int period)
    {
        p.Send(Packet.Op(0x73).H(256 + period));
        p.Send(Packet.Op(0xFB).C(1).C(period).D(12).D(0).D(0).C(2).C(1).Q(340).Q(1020).Q(180).Q(240).Q(420).C(42).Q(320).Q(260).Q(580).C(58));
    }

    private static void SendRecords(Player p)
    {
        // great monsters: D rank, D points, D count, then D NPC, D points, D 0
        var bosses = Npcs.All.Where(npc => npc.Kind == NpcKind.Boss).ToArray();
        p.Send(Packet.ServerEx(0x0034).D(7).D(bosses.Sum(boss => boss.Level)).D(bosses.Length).Each(bosses, (w, boss) => w.D(boss.Id).D(boss.Level).D(0)));

        // a match: D type, D winner, D 0, D kills of blue, D of red, then for both D count, S name, D kills, D deaths; its score: D red, D blue
        p.Send(Packet.ServerEx(0x007E).D(1).D(1).D(0).D(9).D(6).D(2).S("晨曦").D(5).D(2).S("星落").D(4).D(4).D(2).S("老北风").D(4).D(4).S("夜行人").D(2).D(5));
        p.Send(Packet.ServerEx(0x007F).D(6).D(9));

        // a contest: D state, D count, then S name, D points; D the player's points
        p.Send(Packet.ServerEx(0x0089).D(1).D(2).S("晨曦").D(120).S("老北风").D(95));
        p.Send(Packet.ServerEx(0x008A).D(40));

        // the cube game and its state: D number, the rest
        p.Send(Packet.ServerEx(0x0097).D(1).Zero(16));
        p.Send(Packet.ServerEx(0x0098).D(2).Zero(8));

        // clan halls: D count, then D id, S clan, S its leader, D type
        p.Send(Packet.ServerEx(0x0016).D(3).D(21).S("听潮阁").S("老北风").D(1).D(22).S("夜航").S("夜行人").D(1).D(23).S("").S("").D(0));
    }

    /// <summary>E3  D, D, D count, then D object id, D template id, D x 3 start, D x 3 end, F height, F radius, D 0, 20 speeds, D 0, D 0</summary>
    private static PacketWriter Race(Player p)
    {
        var runners = Npcs.All.Where(npc => npc.Place is "field" or "forest").Take(8).ToArray();
        return Packet.Op(0xE3).D(-1).D(0).D(runners.Length).Each(runners, (w, runner) =>
            w.D(p.World.NewId()).D(runner.Id + Npcs.WireOffset).At(Town.At(1200, 0)).At(Town.At(2400, 0)).F(24).F(9).D(0).Zero(20).Zero(8));
    }
}
