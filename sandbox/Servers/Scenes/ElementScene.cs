using Zq.Net.Wire;
using Zq.Sandbox.Data;

namespace Zq.Sandbox.Servers;

/// <summary>Stones give gear an element; the master takes it away again.</summary>
public sealed class ElementScene
{
    private const int Master = 1019, FirstStone = 760, Highest = 150, Gain = 20;
    private const long Fee = 5000;

    private static readonly string[] Names = ["火", "水", "风", "地", "圣", "暗"];

    /// <summary>The stone that a player's window is open for.</summary>
    private readonly Dictionary<Player, Item> _open = [];

    public static void Register(SceneTable on)
    {
        var scene = new ElementScene();
        on.Use(ItemKind.ElementStone, scene.Open);
        on.Packet("D0:0035", (p, r) => scene.Imbue(p, r.ReadD()));
        on.Packet("D0:0023", (p, r) => Remove(p, r.ReadD(), r.ReadD()));
        on.Leaving(p => scene._open.Remove(p));
        on.Command("element", (p, text) => scene.Open(p, p.Me.Provide(FirstStone + Math.Clamp(text.Number() ?? 0, 0, 5), 5)));
        on.Command("unelement", (p, text) => OfferRemoval(p));
        on.Offer(Master, "给装备加上属性", "element");
        on.Offer(Master, "去掉属性", "unelement");
    }

    /// <summary>The stones of the tables go by the elements twice over; the one of the catalog is fire.</summary>
    private static int ElementOf(Item stone) => stone.Kind.Id - FirstStone is >= 0 and < 12 and var place ? place % 6 : 0;

    /// <summary>FE:0062  D item id of the stone, D x 6 whether it is of that element, D highest value</summary>
    private void Open(Player p, Item stone)
    {
        _open[p] = stone;
        p.Send(Packet.ServerEx(0x0062).D(stone.Kind.Id).Each(Enumerable.Range(0, 6), (w, element) => w.D(element == ElementOf(stone) ? 1 : 0)).D(Highest));
    }

    /// <summary>FE:0061  D what has been added; a weapon holds one element only</summary>
    private void Imbue(Player p, int id)
    {
        if (!_open.Remove(p, out var stone) || id == -1) return;
        var element = ElementOf(stone);
        var fits = p.Me.Find(id) is { Kind.Slot: >= 0 } found && found.Elements[element] < Highest
            && (found.AttackElement == Item.NoElement || found.AttackElement == element);
        if (!fits || !p.Me.UseUp(stone))
        {
            p.Tell(Message.CannotUse);
            p.Send(Packet.ServerEx(0x0061).D(0));
            return;
        }
        var item = p.Me.Find(id)!;
        var added = Math.Min(Gain, Highest - item.Elements[element]);
        item.Elements[element] += added;
        p.Show(item);
        p.Tell(Message.GotElement, item.Kind, Names[element]);
        p.Send(Packet.ServerEx(0x0061).D(added));
    }

    /// <summary>FE:0074  D count, then D object id, Q fee</summary>
    private static void OfferRemoval(Player p)
    {
        var imbued = p.Me.Items.FindAll(item => item.Elements.Any(power => power > 0));
        p.Send(Packet.ServerEx(0x0074).D(imbued.Count).Each(imbued, (w, item) => w.D(item.ObjectId).Q(Fee)));
    }

    /// <summary>FE:0075  D 1, D object id, D element</summary>
    private static void Remove(Player p, int id, int element)
    {
        if (p.Me.Find(id) is not { } item || item.Elements.ElementAtOrDefault(element) == 0) return;
        if (!p.Me.Pay(Fee))
        {
            p.Tell(Message.NoMoney);
            return;
        }
        item.Elements[element] = 0;
        p.Show(item);
        OfferRemoval(p);
        p.Send(Packet.ServerEx(0x0075).D(1).D(id).D(element));
    }
}
