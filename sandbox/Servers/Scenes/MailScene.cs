using Zq.Net.Wire;
using Zq.Sandbox.Data;

namespace Zq.Sandbox.Servers;

/// <summary>Letters, with things in them and a price on those. Everybody in town writes back.</summary>
public sealed class MailScene
{
    private const int DaySeconds = 86400, Read = 1, Gone = 2;

    private sealed class Letter(int id, Character? from, Character to, string subject, string text)
    {
        public readonly int Id = id;

        /// <summary>Null for the post office.</summary>
        public Character? From = from;

        public Character To = to;
        public readonly string Subject = subject, Text = text;
        public readonly List<Item> Items = [];
        public long Price;
        public bool Unread = true, Returned, GoneForSender, GoneForReceiver;

        public string Sender => From?.Name ?? "村庄邮局";
    }

    private readonly List<Letter> _letters = [];
    private int _lastId;

    public static void Register(SceneTable on)
    {
        var scene = new MailScene();
        on.Packet("D0:0065", (p, r) => Attachable(p));
        on.Packet("D0:0066", scene.Send);
        on.Packet("D0:0067", (p, r) => scene.Inbox(p));
        on.Packet("D0:0068", (p, r) => scene.Delete(p, r, received: true));
        on.Packet("D0:0069", (p, r) => { if (scene.To(p, r.ReadD()) is { } letter) ReadReceived(p, letter); });
        on.Packet("D0:006A", (p, r) => { if (scene.To(p, r.ReadD()) is { } letter) TakeItems(p, letter); });
        on.Packet("D0:006B", (p, r) => { if (scene.To(p, r.ReadD()) is { } letter) scene.SendBack(p, letter); });
        on.Packet("D0:006C", (p, r) => scene.Outbox(p));
        on.Packet("D0:006D", (p, r) => scene.Delete(p, r, received: false));
        on.Packet("D0:006E", (p, r) => { if (scene.By(p, r.ReadD()) is { } letter) ReadSent(p, letter); });
        on.Packet("D0:006F", (p, r) => { if (scene.By(p, r.ReadD()) is { } letter) scene.CallBack(p, letter); });
        on.Entering(scene.Welcome);
        on.Command("letter", (p, text) => scene.Write(p.Companion(), p.Me, "给你的", "路上捡到几瓶药水，你比我用得上。", 1301, 3));
        on.Offer(1015, "有我的信吗？", "letter");
        on.Offer(SceneTable.Townsfolk, "记得给我写信", "letter");
    }

    private IEnumerable<Letter> InboxOf(Character who) => _letters.Where(l => l.To == who && !l.GoneForReceiver);
    private IEnumerable<Letter> OutboxOf(Character who) => _letters.Where(l => l.From == who && !l.GoneForSender);
    private Letter? To(Player p, int id) => InboxOf(p.Me).FirstOrDefault(l => l.Id == id);
    private Letter? By(Player p, int id) => OutboxOf(p.Me).FirstOrDefault(l => l.Id == id);

    /// <summary>FE:00A9  there is new mail</summary>
    private void Post(Letter letter)
    {
        _letters.Add(letter);
        letter.To.Player?.Send(Packet.ServerEx(0x00A9));
    }

    private void Write(Character? from, Character to, string subject, string text, int itemId, int count)
    {
        var letter = new Letter(++_lastId, from, to, subject, text);
        if (itemId != 0) letter.Items.Add(new Item(Catalog.Item(itemId), count));
        Post(letter);
    }

    /// <summary>FE:002E  there is mail from before</summary>
    private void Welcome(Player p)
    {
        if (!_letters.Exists(l => l.To == p.Me)) Write(null, p.Me, "欢迎来到说话之岛村庄", "一点见面礼，附在信里。\n邮局就在公告牌旁边。", 1303, 2);
        else if (InboxOf(p.Me).Any(l => l.Unread)) p.Send(Packet.ServerEx(0x002E));
    }

    /// <summary>FE:00B2  D count, item records</summary>
    private static void Attachable(Player p)
    {
        var items = p.Me.Items.Where(i => i is { Worn: false, Kind.Class: not ItemClass.Quest }).ToArray();
        p.Send(Packet.ServerEx(0x00B2).D(items.Length).Each(items, (w, item) => w.Item(item)));
    }

    /// <summary>D0:0066  S receiver, D to pay, S subject, S text, D count, D object id, Q count; Q price. FE:00B4  taken</summary>
    private void Send(Player p, PacketReader r)
    {
        var (name, _, subject, text) = (r.ReadS(), r.ReadD(), r.ReadS(), r.ReadS());
        var (things, price) = (r.ReadLines(), r.ReadQ());
        if (p.World.FindCharacter(name) is not { } to || to == p.Me)
        {
            p.Refuse($"信寄不到「{name}」手上。");
            return;
        }

        var letter = new Letter(++_lastId, p.Me, to, subject, text) { Price = price };
        letter.Items.AddRange(things.Select(t => p.Me.TakeOut(t.Id, t.Count)).OfType<Item>());
        Post(letter);
        p.Send(Packet.ServerEx(0x00B4));
        if (to.Player is null) p.World.After(3000, () => Answer(letter));
    }

    /// <summary>The sender may have left the world by now.</summary>
    private void Answer(Letter letter)
    {
        Open(letter);
        Write(letter.To, letter.From!, $"回：{letter.Subject}", "信收到了，谢谢！改天请你喝酒。", 0, 0);
    }

    /// <summary>
    /// FE:00AA  D 0, D count, D id, S subject, S sender, D to pay, D seconds to live, D unread, D 0, D things, D came back,
    /// D by the system, D 0
    /// </summary>
    private void Inbox(Player p)
    {
        var letters = InboxOf(p.Me).Reverse().ToArray();
        p.Send(Packet.ServerEx(0x00AA).D(0).D(letters.Length).Each(letters, (w, l) =>
            Header(w, l, l.Sender).D(l.Returned ? 1 : 0).D(l.From is null ? 1 : 0).D(0)));
    }

    /// <summary>FE:00AC  the same with the receiver, without the last three</summary>
    private void Outbox(Player p)
    {
        var letters = OutboxOf(p.Me).Reverse().ToArray();
        p.Send(Packet.ServerEx(0x00AC).D(0).D(letters.Length).Each(letters, (w, l) => Header(w, l, l.To.Name)));
    }

    private static PacketWriter Header(PacketWriter w, Letter l, string other) => w
        .D(l.Id).S(l.Subject).S(other).D(l.Price > 0 ? 1 : 0).D(15 * DaySeconds).D(l.Unread ? 1 : 0).D(0).D(l.Items.Count > 0 ? 1 : 0);

    /// <summary>The sender is told: FE:00B3  D inbox, D count, D id, D change</summary>
    private static void Open(Letter l)
    {
        if (l.Unread) l.From?.Player?.Send(Packet.ServerEx(0x00B3).D(0).D(1).D(l.Id).D(Read));
        l.Unread = false;
    }

    /// <summary>FE:00AB  D id, D to pay, D 0, S sender, S subject, S text, D count, item records with D object id; Q price, D things, D by the system</summary>
    private static void ReadReceived(Player p, Letter l)
    {
        Open(l);
        p.Send(Body(Packet.ServerEx(0x00AB).D(l.Id).D(l.Price > 0 ? 1 : 0).D(0), l, l.Sender).D(l.Items.Count > 0 ? 1 : 0).D(l.From is null ? 1 : 0));
    }

    /// <summary>FE:00AD  D id, D to pay, S receiver, then the same up to the price</summary>
    private static void ReadSent(Player p, Letter l) => p.Send(Body(Packet.ServerEx(0x00AD).D(l.Id).D(l.Price > 0 ? 1 : 0), l, l.To.Name));

    private static PacketWriter Body(PacketWriter w, Letter l, string other) => w
        .S(other).S(l.Subject).S(l.Text).D(l.Items.Count).Each(l.Items, (w, item) => w.Item(item).D(item.ObjectId)).Q(l.Price);

    private static void TakeItems(Player p, Letter l)
    {
        if (!p.Me.Pay(l.Price))
        {
            p.Refuse("金币不够付货款。");
            return;
        }
        l.From?.Earn(l.Price);
        l.Price = 0;
        foreach (var item in l.Items)
        {
            p.TellGot(item.Kind, item.Count);
            p.Me.Put(item);
        }
        l.Items.Clear();
    }

    private void SendBack(Player p, Letter l)
    {
        Remove(p, received: true, [l]);
        if (l.From is not { } sender) return;
        var back = new Letter(++_lastId, p.Me, sender, l.Subject, l.Text) { Returned = true, GoneForSender = true };
        back.Items.AddRange(l.Items);
        Post(back);
    }

    private void CallBack(Player p, Letter l)
    {
        l.Items.ForEach(p.Me.Put);
        l.Items.Clear();
        Remove(p, received: false, [l]);
        if (l.To.Player is { } receiver) Remove(receiver, received: true, [l]);
        l.GoneForReceiver = true;
    }

    /// <summary>D count, D id; letters with things in them stay.</summary>
    private void Delete(Player p, PacketReader r, bool received)
    {
        var ids = new List<int>();
        r.ReadList(ids, r.ReadD(), 4, r => r.ReadD());
        Remove(p, received, [.. ids.Select(id => received ? To(p, id) : By(p, id)).OfType<Letter>().Where(l => !received || l.Items.Count == 0)]);
    }

    /// <summary>FE:00B3  the same, with the letters gone</summary>
    private static void Remove(Player p, bool received, Letter[] letters)
    {
        foreach (var l in letters)
        {
            if (received) l.GoneForReceiver = true;
            else l.GoneForSender = true;
        }
        p.Send(Packet.ServerEx(0x00B3).D(received ? 1 : 0).D(letters.Length).Each(letters, (w, l) => w.D(l.Id).D(Gone)));
    }
}
