using Zq.Net.Wire;
using Zq.Sandbox.Data;

namespace Zq.Sandbox.Servers;

/// <summary>A player's pet or summon while it is out. A pet is fed and has a bag; a summon has only its time.</summary>
internal sealed class Pet(NpcCreature body, List<Item> bag)
{
    /// <summary>It loses two a second.</summary>
    public const int MostFed = 1200;

    public NpcCreature Body => body;
    public List<Item> Bag => bag;
    public int Fed = MostFed;
    public bool Follows = true;

    public bool IsSummon => body.Row.Kind == NpcKind.Summon;

    private int Type => IsSummon ? 2 : 1;

    /// <summary>
    /// B2  D type, what an NPC begins with, C D 0, S name, D 0, S owner, D x 3 0, gauges, D sp, growth, D load, D most load,
    /// D x 10 combat values, 10 bytes 0, D x 2 shots a blow
    /// </summary>
    public PacketWriter Info()
    {
        var (power, gear) = (3 + body.Level, bag.Count(item => item.Worn) * 10);
        var w = Packet.Op(0xB2).D(Type).Body(body).C(0).D(0).S(body.Name).D(0).S(body.Owner!.Name).Zero(12);
        return Growth(Gauges(w).D(0)).D(bag.Count * 120).D(20_000)
            .D(power + gear).D(2 * power + gear).D(power).D(power).D(40).D(35).D(44).D(body.RunSpeed).D(278).D(333).Zero(10).D(1).D(1);
    }

    /// <summary>B6  D type, D object id, D x, D y, D z, S title, gauges, growth</summary>
    public PacketWriter Status() => Growth(Gauges(Packet.Op(0xB6).D(Type).D(body.ObjectId).At(body).S("")));

    /// <summary>B7  D type, D object id</summary>
    public PacketWriter Gone() => Packet.Op(0xB7).D(Type).D(body.ObjectId);

    /// <summary>B3  H count, then item records</summary>
    public PacketWriter Inventory() => Packet.Op(0xB3).H(bag.Count).Each(bag, (w, item) => w.Item(item));

    /// <summary>B4  one item of the bag: H 1, H 2 changed or 3 gone, its record</summary>
    public PacketWriter Change(Item item) => Packet.Op(0xB4).H(1).H(bag.Contains(item) ? 2 : 3).Item(item);

    private PacketWriter Gauges(PacketWriter w) => w.D(Fed).D(MostFed).D(body.Hp).D(body.MaxHp).D(body.Mp).D(body.MaxMp);

    /// <summary>D level, Q experience, Q that of this level, Q that of the next</summary>
    private PacketWriter Growth(PacketWriter w)
    {
        var (from, to) = (Character.ExpOf(body.Level), Character.ExpOf(body.Level + 1));
        return w.D(body.Level).Q(from + (to - from) * 2 / 5).Q(from).Q(to);
    }
}
