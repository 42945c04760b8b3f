using Zq.Net.Wire;
using Zq.Sandbox.Data;

namespace Zq.Sandbox.Servers;

/// <summary>The larger packets that several scenes send, field by field.</summary>
public static class Packets
{
    /// <summary>For each of the 26 places of a character's equipment list, the slot it shows.</summary>
    private static readonly int[] PaperdollSlots = [0, 8, 9, 4, 13, 14, 1, 5, 7, 10, 6, 11, 12, 23, 5, 2, 3, 16, 15, 17, 18, 19, 20, 21, 22, 24];

    /// <summary>Others see the first place and those from the head on.</summary>
    private static readonly int[] SeenByOthers = [0, .. Enumerable.Range(6, 20)];

    public static PacketWriter Info(Creature creature) => creature is NpcCreature npc ? NpcInfo(npc) : CharInfo((Character)creature);

    public static PacketWriter CharacterList(Account account) => Packet.Op(0x09)
        .D(account.Characters.Count).D(7).C(0)
        .Each(account.Characters, (w, c) => w
            .S(c.Name).D(c.ObjectId).S(account.Name).D(0).D(0).D(0).D(c.Female ? 1 : 0).D(c.Race).D(c.ClassId).D(0)
            .D((int)c.X).D((int)c.Y).D(c.Z).F(c.Hp).F(c.Mp).D(c.Sp).Q(c.Exp).F(c.LevelShare).D(c.Level).Zero(40)
            .Each(PaperdollSlots, (w, slot) => w.D(c.Worn(slot)?.Kind.Id ?? 0))
            .D(c.HairStyle).D(c.HairColor).D(c.Face).F(c.MaxHp).F(c.MaxMp).D(0).D(c.ClassId)
            .D(c == account.Characters[^1] ? 1 : 0).C(c.Worn(5)?.Enchant ?? 0).Zero(44));

    /// <summary>32  the own character</summary>
    public static PacketWriter UserInfo(Character c)
    {
        var power = 10 + c.Level * 3 + (c.Worn(5)?.Kind.Power ?? 0);
        return Packet.Op(0x32)
            .D((int)c.X).D((int)c.Y).D(c.Z).D(0).D(c.ObjectId).S(c.Name).D(c.Race).D(c.Female ? 1 : 0).D(c.ClassId).D(c.Level)
            .Q(c.Exp).F(c.LevelShare).D(40).D(30).D(43).D(21).D(11).D(25)
            .D(c.MaxHp).D(c.Hp).D(c.MaxMp).D(c.Mp).D(c.Sp).D(c.Items.Count * 120).D(60_000).D(c.Worn(5) is null ? 20 : 40)
            .Each(PaperdollSlots, (w, slot) => w.D(c.Worn(slot)?.ObjectId ?? 0))
            .Each(PaperdollSlots, (w, slot) => w.D(c.Worn(slot)?.Kind.Id ?? 0))
            .Zero(112)
            .D(power).D(320).D(60 + c.Level * 2).D(30 + c.Level).D(35 + c.Level).D(44).D(power).D(333).D(320)
            .D(45 + c.Level * 2).D(0).D(0).Speeds(c, 9, 23)
            .D(c.HairStyle).D(c.HairColor).D(c.Face)
            .D(0).S(c.Title).D(0).D(0).D(0).D(0).D(0).C(0).C(c.StoreType).C(0).D(0).D(0).H(0)
            .C(0).D(0).C(0).D(0).H(3).H(0).D(0).H(80).D(c.ClassId).D(0).D(c.MaxHp / 2).D(c.MaxHp / 2)
            .C(c.Worn(5)?.Enchant ?? 0).C(0).D(0).C(0).C(0).C(0).D(0).D(0).D(0).D(0xFFFFFF).C(0).D(0).Zero(16)
            .H(-2).H(0).Zero(12).D(0).D(0).D(0).D(140_000);
    }

    /// <summary>31  another player</summary>
    public static PacketWriter CharInfo(Character c) => Packet.Op(0x31)
        .D((int)c.X).D((int)c.Y).D(c.Z).D(0).D(c.ObjectId).S(c.Name).D(c.Race).D(c.Female ? 1 : 0).D(c.ClassId)
        .Each(SeenByOthers, (w, place) => w.D(c.Worn(PaperdollSlots[place])?.Kind.Id ?? 0))
        .Zero(92).D(0).D(0).D(333).D(0).D(0).Speeds(c, 9, 23)
        .D(c.HairStyle).D(c.HairColor).D(c.Face).S(c.Title).Zero(16)
        .C(c.Sitting ? 0 : 1).C(c.Running ? 1 : 0).C(c.Enemy is null ? 0 : 1).C(c.Dead ? 1 : 0).C(0).C(0).C(c.StoreType)
        .H(0).C(0).D(0).C(0).H(0).D(c.ClassId).D(0).D(0).C(c.Worn(5)?.Enchant ?? 0).C(0).D(0).C(0).C(0).C(0).Zero(12)
        .D(0xFFFFFF).D(c.Heading).D(0).D(0).D(0xFFFF77);

    /// <summary>0C  an NPC or a monster</summary>
    public static PacketWriter NpcInfo(NpcCreature n)
    {
        var size = n.Row.Kind == NpcKind.Boss ? 2.5 : 1;
        return Packet.Op(0x0C)
            .D(n.ObjectId).D(n.Row.Id + Npcs.WireOffset).D(n.IsMonster ? 1 : 0).D((int)n.X).D((int)n.Y).D(n.Z).D(n.Heading)
            .D(0).D(333).D(253).Speeds(n, 9 * size, 24 * size)
            .D(n.Row.Kind == NpcKind.Guard ? 1002 : 0).D(0).D(0).C(1).C(n.Running ? 1 : 0).C(n.Enemy is null ? 0 : 1).C(n.Dead ? 1 : 0);
    }

    /// <summary>The shared item record, 68 bytes.</summary>
    public static PacketWriter Item(this PacketWriter w, Item item) => w
        .D(item.ObjectId).D(item.Kind.Id).D(Math.Max(0, item.Kind.Slot)).Q(item.Count).H((int)item.Kind.Class).H(0)
        .H(item.Worn ? 1 : 0).D(item.Kind.BodyPart).H(item.Enchant).H(0).D(item.Augmentation).D(-1).D(-9999).H(-2).H(0).Zero(12).Zero(6);

    /// <summary>What a window asks for, in many requests: D count, then D id, Q count.</summary>
    public static List<(int Id, long Count)> ReadLines(this PacketReader r)
    {
        var lines = new List<(int, long)>();
        r.ReadList(lines, r.ReadD(), 12, r => (r.ReadD(), r.ReadQ()));
        return lines;
    }

    /// <summary>What is written over a store, by its type (<see cref="Town.Players"/>): D whose, S text</summary>
    public static PacketWriter Sign(Character c) =>
        (c.StoreType switch { 3 => Packet.Op(0xBF), 5 => Packet.Op(0xE1), 8 => Packet.ServerEx(0x0080), _ => Packet.Op(0xA2) }).D(c.ObjectId).S(c.Sign);

    public static PacketWriter Inventory(Character c, bool open) =>
        Packet.Op(0x11).H(open ? 1 : 0).H(c.Items.Count).Each(c.Items, (w, item) => w.Item(item));

    /// <summary>21  one changed item: 1 added, 2 changed, 3 gone</summary>
    public static PacketWriter ItemChange(int change, Item item) => Packet.Op(0x21).H(1).H(change).Item(item);

    public static PacketWriter GroundItem(int id, Item item, int x, int y, int z) =>
        Packet.Op(0x05).D(id).D(item.Kind.Id).D(x).D(y).D(z).D(item.Kind.Stackable ? 1 : 0).Q(item.Count);

    /// <summary>18  pairs of key and value: 9 HP, 10 most HP, 11 MP, 12 most MP</summary>
    public static PacketWriter Status(Creature c) =>
        Packet.Op(0x18).D(c.ObjectId).D(4).D(9).D(c.Hp).D(10).D(c.MaxHp).D(11).D(c.Mp).D(12).D(c.MaxMp);

    public static PacketWriter Say(int speaker, int channel, string name, string text) =>
        Packet.Op(0x4A).D(speaker).D(channel).S(name).D(-1).S(text);

    public static PacketWriter SkillList(Character c) => Packet.Op(0x5F).D(c.Skills.Count)
        .Each(c.Skills, (w, id) => w.D(Catalog.Skill(id)!.Use == SkillUse.Passive ? 1 : 0).D(1).D(id).C(0).C(0));

    private static PacketWriter Speeds(this PacketWriter w, Creature c, double radius, double height) =>
        w.D(c.RunSpeed).D(c.WalkSpeed).Zero(24).F(1).F(1).F(radius).F(height);
}
