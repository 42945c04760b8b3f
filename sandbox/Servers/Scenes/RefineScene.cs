using Zq.Net.Wire;
using Zq.Sandbox.Data;

namespace Zq.Sandbox.Servers;

/// <summary>The refiner: a weapon, a life stone and gems, one after the other. For a fee he takes the effect away again.</summary>
public static class RefineScene
{
    private const int Refiner = 1021, Gem = 1402, Gems = 20, Fee = 5_000, Done = 1;

    public static void Register(SceneTable on)
    {
        on.Offer(Refiner, "精炼武器", "refine");
        on.Offer(Refiner, "去掉精炼效果", "unrefine");
        on.Command("refine", (p, text) => p.Send(Packet.ServerEx(0x0051)));
        on.Command("unrefine", (p, text) => p.Send(Packet.ServerEx(0x0052)));
        on.Packet("D0:0026", (p, r) => PutTarget(p, r.ReadD()));
        on.Packet("D0:0027", (p, r) => PutStone(p, r.ReadD(), r.ReadD()));
        on.Packet("D0:0028", PutGems);
        on.Packet("D0:0041", Refine);
        on.Packet("D0:0042", (p, r) => PutRefined(p, r.ReadD()));
        on.Packet("D0:0043", (p, r) => TakeAway(p, r.ReadD()));
    }

    private static Item? Target(Player p, int id) => p.Me.Find(id) is { Augmentation: 0, Kind.Class: ItemClass.Weapon or ItemClass.Jewel } item ? item : null;

    private static Item? Stone(Player p, int id) => p.Me.Find(id) is { } item && item.Kind.Name == "生命石" ? item : null;

    /// <summary>FE:0053  D object id, D item id, D 1</summary>
    private static void PutTarget(Player p, int id)
    {
        if (Target(p, id) is { } item) p.Send(Packet.ServerEx(0x0053).D(id).D(item.Kind.Id).D(1));
        else p.Tell("这个不能精炼。");
    }

    /// <summary>FE:0054  D object id, D item id, D gem, Q how many, D 1</summary>
    private static void PutStone(Player p, int target, int id)
    {
        if (Target(p, target) is not null && Stone(p, id) is { } stone) p.Send(Packet.ServerEx(0x0054).D(id).D(stone.Kind.Id).D(Gem).Q(Gems).D(1));
    }

    /// <summary>FE:0055  D object id, D 1, Q how many, D x 3 -</summary>
    private static void PutGems(Player p, PacketReader r)
    {
        r.Skip(8);
        var id = r.ReadD();
        if (p.Me.Find(id) is { Kind.Id: Gem, Count: >= Gems }) p.Send(Packet.ServerEx(0x0055).D(id).D(1).Q(Gems).D(0).D(0).D(1));
    }

    /// <summary>D0:0041  D object id, D stone, D gems, Q how many; FE:0056 D effect, D effect, D result</summary>
    private static void Refine(Player p, PacketReader r)
    {
        var (target, stone) = (Target(p, r.ReadD()), Stone(p, r.ReadD()));
        if (target is null || stone is null || !p.Me.TakeAll([(stone.Kind.Id, 1), (Gem, Gems)]))
        {
            p.Send(Packet.ServerEx(0x0056).D(0).D(0).D(0));
            return;
        }
        var (first, second) = (p.World.Random.Next(1, 2000), p.World.Random.Next(1, 2000));
        Change(p, target, first | second << 16);
        p.Send(Packet.ServerEx(0x0056).D(first).D(second).D(Done));
    }

    private static void Change(Player p, Item item, int augmentation)
    {
        item.Augmentation = augmentation;
        p.Send(Packets.ItemChange(2, item));
    }

    /// <summary>FE:0057  D object id, D item id, D effect, D effect, Q fee, D 1</summary>
    private static void PutRefined(Player p, int id)
    {
        if (p.Me.Find(id) is { Augmentation: not 0 } item)
            p.Send(Packet.ServerEx(0x0057).D(id).D(item.Kind.Id).D(item.Augmentation & 0xFFFF).D(item.Augmentation >> 16).Q(Fee).D(1));
    }

    /// <summary>FE:0058  D result</summary>
    private static void TakeAway(Player p, int id)
    {
        var done = p.Me.Find(id) is { Augmentation: not 0 } && p.Me.Pay(Fee);
        if (done) Change(p, p.Me.Find(id)!, 0);
        p.Send(Packet.ServerEx(0x0058).D(done ? Done : 0));
    }
}
