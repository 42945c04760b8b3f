using System.Runtime.CompilerServices;
using Zq.Net.Wire;

namespace Zq.Sandbox.Servers;

/// <summary>The warehouse keeper. What is sent to another character of the account waits in that one's warehouse.</summary>
public static class StorageScene
{
    private const int Keeper = 1009, Own = 1;

    private static readonly ConditionalWeakTable<Character, List<Item>> Stored = [];

    public static void Register(SceneTable on)
    {
        on.Offer(Keeper, "存放东西", "deposit");
        on.Offer(Keeper, "取回东西", "withdraw");
        on.Offer(Keeper, "寄给我的别的角色", "freight");
        on.Command("deposit", (p, text) => ShowList(p, 0x41, [.. p.Me.Items.Where(item => item.MayGo)]));
        on.Command("withdraw", (p, text) => ShowList(p, 0x42, Stored.GetOrCreateValue(p.Me)));
        on.Command("freight", (p, text) => ChooseWhom(p));
        on.Packet("3B", (p, r) => Send(p.Me, p.Me, r));
        on.Packet("3C", TakeBack);
        on.Packet("A7", (p, r) => ChooseWhat(p, r.ReadD()));
        on.Packet("A8", SendFreight);
    }

    /// <summary>41 and 42: H kind, Q money, H count, then an item record, D object id</summary>
    private static void ShowList(Player p, int key, List<Item> items) => p.Send(Packet.Op(key)
        .H(Own).Q(p.Me.Money()).H(items.Count).Each(items, (w, item) => w.Item(item).D(item.ObjectId)));

    /// <summary>3B  D count, then D object id, Q count</summary>
    private static void Send(Character from, Character to, PacketReader r)
    {
        foreach (var (id, count) in r.ReadLines())
        {
            if (from.Find(id) is not { } own || !own.MayGo || from.TakeOut(id, count) is not { } item) continue;
            var there = Stored.GetOrCreateValue(to);
            if (item.Kind.Stackable && there.Find(i => i.Kind == item.Kind) is { } stack) stack.Count += item.Count;
            else there.Add(item);
        }
    }

    /// <summary>A8  D character, then the same</summary>
    private static void SendFreight(Player p, PacketReader r)
    {
        var id = r.ReadD();
        if (Others(p).FirstOrDefault(c => c.ObjectId == id) is not { } to) return;
        Send(p.Me, to, r);
        p.Tell($"东西已经送到 {to.Name} 的仓库。");
    }

    /// <summary>3C  the same</summary>
    private static void TakeBack(Player p, PacketReader r)
    {
        var there = Stored.GetOrCreateValue(p.Me);
        foreach (var (id, count) in r.ReadLines())
        {
            if (there.Find(i => i.ObjectId == id) is not { } item || count < 1 || count > item.Count) continue;
            item.Count -= count;
            if (item.Count > 0) p.Me.Put(item.Kind.Id, count);
            else
            {
                there.Remove(item);
                item.Count = count;
                p.Me.Put(item);
            }
        }
    }

    /// <summary>Who has no second character yet may send to the fisherman.</summary>
    private static IEnumerable<Character> Others(Player p) =>
        p.Account.Characters.Where(c => c != p.Me).DefaultIfEmpty(p.World.FindCharacter("渔夫阿远")).OfType<Character>();

    /// <summary>C8  D count, then D character, S name</summary>
    private static void ChooseWhom(Player p) =>
        p.Send(Packet.Op(0xC8).D(Others(p).Count()).Each(Others(p), (w, c) => w.D(c.ObjectId).S(c.Name)));

    /// <summary>D2  D character, Q money, D count, then an item record, D object id</summary>
    private static void ChooseWhat(Player p, int to)
    {
        var items = p.Me.Items.Where(item => item.MayGo).ToArray();
        p.Send(Packet.Op(0xD2).D(to).Q(p.Me.Money()).D(items.Length).Each(items, (w, item) => w.Item(item).D(item.ObjectId)));
    }
}
