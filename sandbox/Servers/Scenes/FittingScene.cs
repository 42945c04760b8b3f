using Zq.Net.Wire;
using Zq.Sandbox.Data;

namespace Zq.Sandbox.Servers;

/// <summary>The armourer lets people try things on for a small fee.</summary>
public static class FittingScene
{
    private const int Tailor = 1004, Fee = 10, Slots = 20;

    private static readonly Ware[] Wardrobe =
        [.. Wares.Of(Grade.S, ItemKind.Plate, ItemKind.PlateLegs, ItemKind.Jacket, ItemKind.Trousers,
            ItemKind.Robe, ItemKind.Skirt, ItemKind.Helmet, ItemKind.Cloak, ItemKind.GreatSword)];

    public static void Register(SceneTable on)
    {
        on.Offer(Tailor, "试穿看看", "try");
        on.Command("try", (p, text) => Show(p));
        on.Packet("C7", Try);
    }

    /// <summary>F5  C x 4 -, Q money, D list, H count, then D item id, H class, H body part, Q fee</summary>
    private static void Show(Player p) => p.Send(Packet.Op(0xF5).Zero(4).Q(p.Me.Money()).D(Tailor)
        .H(Wardrobe.Length).Each(Wardrobe, (w, kind) => w.D(kind.Id).H((int)kind.Class).H(kind.BodyPart).Q(Fee)));

    /// <summary>C7  D -, D list, D count, then D item id; F6 shows what each slot then holds</summary>
    private static void Try(Player p, PacketReader r)
    {
        r.Skip(8);
        var ids = new List<int>();
        r.ReadList(ids, r.ReadD(), 4, r => r.ReadD());
        var tried = Wardrobe.Where(kind => ids.Contains(kind.Id)).ToList();
        if (!p.Me.Pay(Fee * tried.Count))
        {
            p.Refuse(Message.NoMoney);
            return;
        }
        p.Send(Packet.Op(0xF6).D(Slots)
            .Each(Packets.PaperdollSlots.Take(Slots), (w, slot) => w.D((tried.Find(kind => kind.Slot == slot) ?? p.Me.Worn(slot)?.Kind)?.Id ?? 0)));
        p.Tell($"试穿了 {string.Join('、', tried.Select(kind => kind.Name))}，付了 {Fee * tried.Count} 金币。");
        Show(p);
    }
}
