using System.Numerics;
using Zq.Net.Wire;
using Zq.Sandbox.Data;

namespace Zq.Sandbox.Servers;

/// <summary>The larger packets that several scenes send, field by field.</summary>
public static class Packets
{
    /// <summary>For each of the 26 places of a character's equipment list, the slot it shows.</summary>
    public static readonly int[] PaperdollSlots = [0, 8, 9, 4, 13, 14, 1, 5, 7, 10, 6, 11, 12, 23, 5, 2, 3, 16, 15, 17, 18, 19, 20, 21, 22, 24];

    /// <summary>Others see the first place and those from the head on.</summary>
    private static readonly int[] SeenByOthers = [0, .. Enumerable.Range(6, 20)];

    /// <summary>The abilities as a character's packets list them, by their places in <see cref="Dyes.Abilities"/>.</summary>
    public static readonly int[] AbilityOrder = [1, 4, 2, 0, 5, 3];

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
        var (blows, member) = ((int)(320 * c.AttackSpeed), c.Clan != "");
        return Packet.Op(0x32)
            .At(c).D(0).D(c.ObjectId).S(c.Name).D(c.Race).D(c.Female ? 1 : 0).D(c.ClassId).D(c.Level)
            .Q(c.Exp).F(c.LevelShare).Each(AbilityOrder, (w, ability) => w.D(c.Ability(ability)))
            .D(c.MaxHp).D(c.Hp).D(c.MaxMp).D(c.Mp).D(c.Sp).D(c.Items.Count * 120).D(60_000).D(c.Weapon is null ? 20 : 40)
            .Each(PaperdollSlots, (w, slot) => w.D(c.Worn(slot)?.ObjectId ?? 0))
            .Each(PaperdollSlots, (w, slot) => w.D(c.Worn(slot)?.Kind.Id ?? 0))
            .Zero(112)
            .D(c.Power).D(blows).D(c.Defence).D(30 + c.Level).D(35 + c.Level).D(44).D(c.Power).D(333).D(blows)
            .D(45 + c.Level * 2).D(c.Flagged ? 1 : 0).D(c.Karma).Speeds(c)
            .D(c.HairStyle).D(c.HairColor).D(c.Face)
            .D(0).S(c.Title).D(member ? ClanScene.Id : 0).D(0).D(0).D(0).D(0).C(0).C(c.StoreType).C(0).D(0).D(0).H(0)
            .C(0).D(0).C(0).D(0).H(3).H(0).D(0).H(Bag.Places).D(c.ClassId).D(0).D(c.MaxCp).D(c.Cp)
            .C(c.Weapon?.Enchant ?? 0).C(0).D(0).C(c.Hero ? 1 : 0).C(c.Hero ? 1 : 0).C(0).D(0).D(0).D(0).D(c.NameColor).C(0).D(0).Zero(16)
            .H(c.Weapon?.AttackElement ?? Servers.Item.NoElement).H(c.Weapon?.AttackPower ?? 0)
            .Each(Enumerable.Range(0, 6), (w, element) => w.H(c.Items.Where(i => i.Worn).Sum(i => i.DefenceOf(element))))
            .D(0).D(0).D(0).D(c.Vitality);
    }

    /// <summary>31  another player</summary>
    public static PacketWriter CharInfo(Character c) => Packet.Op(0x31)
        .At(c).D(0).D(c.ObjectId).S(c.Name).D(c.Race).D(c.Female ? 1 : 0).D(c.ClassId)
        .Each(SeenByOthers, (w, place) => w.D(c.Worn(PaperdollSlots[place])?.Kind.Id ?? 0))
        .Zero(92).D(c.Flagged ? 1 : 0).D(c.Karma).D(333).D(0).D(0).Speeds(c)
        .D(c.HairStyle).D(c.HairColor).D(c.Face).S(c.Title).Zero(16)
        .C(c.Sitting ? 0 : 1).Bearing(c).C(0).C(0).C(c.StoreType)
        .H(0).C(0).D(0).C(0).H(0).D(c.ClassId).D(0).D(0).C(c.Weapon?.Enchant ?? 0).C(0).D(0).C(0).C(c.Hero ? 1 : 0).C(0).Zero(12)
        .D(c.NameColor).D(c.Heading).D(0).D(0).D(c.TitleColor);

    /// <summary>0C  an NPC or a monster</summary>
    public static PacketWriter NpcInfo(NpcCreature n) => Packet.Op(0x0C).Body(n);

    /// <summary>What NPCs and pets begin with.</summary>
    public static PacketWriter Body(this PacketWriter w, NpcCreature n) => w
        .D(n.ObjectId).D(n.Row.Id + Npcs.WireOffset).D(n.IsMonster ? 1 : 0).At(n).D(n.Heading).D(0).D(333).D(253).Speeds(n)
        .D(n.Row.Kind == NpcKind.Guard ? 1002 : 0).D(0).D(0).C(1).Bearing(n);

    /// <summary>D x, D y, D z</summary>
    public static PacketWriter At(this PacketWriter w, Creature c) => w.D((int)c.X).D((int)c.Y).D(c.Z);

    /// <summary>The same of a place where one could stand.</summary>
    public static PacketWriter At(this PacketWriter w, Vector2 at) => w.D((int)at.X).D((int)at.Y).D(Ways.HeightAt(at.X, at.Y));

    /// <summary>The shared item record, 68 bytes.</summary>
    public static PacketWriter Item(this PacketWriter w, Item item) => w.LinkedItem(item).Zero(6);

    /// <summary>The item record without its end.</summary>
    public static PacketWriter LinkedItem(this PacketWriter w, Item item) => w
        .D(item.ObjectId).D(item.Kind.Id).D(Math.Max(0, item.Slot)).Q(item.Count).H((int)item.Kind.Class).H(0)
        .H(item.Worn ? 1 : 0).D(item.Kind.BodyPart).H(item.Enchant).H(0).D(item.Augmentation).D(-1).D(-9999)
        .H(item.AttackElement).H(item.AttackPower).Each(Enumerable.Range(0, 6), (w, element) => w.H(item.DefenceOf(element)));

    /// <summary>33  D attacker, first hit (D target, D damage, C flags), D x 3 attacker, H further hits, D x 3 target</summary>
    public static PacketWriter Blow(Creature who, Creature target, int damage, int flags = 0) =>
        Packet.Op(0x33).D(who.ObjectId).D(target.ObjectId).D(damage).C(flags).At(who).H(0).At(target);

    /// <summary>48  D caster, D target, D skill, D level, D hit ms, D reuse ms, D x 3 caster, H 0, H 0, D x 3 target</summary>
    public static PacketWriter CastBegins(Creature who, Creature target, int skill, int level, int hitMs, int reuseMs = 0) =>
        Packet.Op(0x48).D(who.ObjectId).D(target.ObjectId).D(skill).D(level).D(hitMs).D(reuseMs).At(who).H(0).H(0).At(target);

    /// <summary>54  D caster, D skill, D level, D count, then D target</summary>
    public static PacketWriter CastGoesOff(Creature who, int skill, int level, params Creature[] targets) =>
        Packet.Op(0x54).D(who.ObjectId).D(skill).D(level).D(targets.Length).Each(targets, (w, target) => w.D(target.ObjectId));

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

    /// <summary>18  pairs of key and value: 9 HP, 10 most HP, 11 MP, 12 most MP, 33 CP, 34 most CP</summary>
    public static PacketWriter Status(Creature c)
    {
        var w = Packet.Op(0x18).D(c.ObjectId).D(c is Character ? 6 : 4).D(9).D(c.Hp).D(10).D(c.MaxHp).D(11).D(c.Mp).D(12).D(c.MaxMp);
        return c is Character who ? w.D(33).D(who.Cp).D(34).D(who.MaxCp) : w;
    }

    public static PacketWriter Say(int speaker, int channel, string name, string text) =>
        Packet.Op(0x4A).D(speaker).D(channel).S(name).D(-1).S(text);

    public static PacketWriter SkillList(Character c) => Packet.Op(0x5F).SkillsOf(c.Skills);

    /// <summary>D count, then D passive, D level, D skill, C disabled, C can be enchanted</summary>
    public static PacketWriter SkillsOf(this PacketWriter w, IReadOnlyDictionary<int, int> levels) => w.D(levels.Count).Each(levels, (w, known) =>
    {
        var skill = Skills.Get(known.Key);
        w.D(skill.Passive ? 1 : 0).D(known.Value).D(skill.Id).C(0).C(skill.CanEnchant ? 1 : 0);
    });

    /// <summary>C runs, C in combat, C dead</summary>
    private static PacketWriter Bearing(this PacketWriter w, Creature c) => w.C(c.Running ? 1 : 0).C(c.StanceEnds is null ? 0 : 1).C(c.Dead ? 1 : 0);

    private static PacketWriter Speeds(this PacketWriter w, Creature c)
    {
        var (radius, halfHeight) = c switch
        {
            NpcCreature { Stature: var stature } => (stature.Radius, stature.Height / 2),
            Character { Mount: not 0 } => (9, 30),
            Character { Race: (int)Actors.Race.Dwarf } => (9, 18),
            Character { Race: (int)Actors.Race.Orc } => (9, 25),
            _ => (9, 23f),
        };
        return w.D(c.RunSpeed).D(c.WalkSpeed).Zero(24).F(1).F((c as Character)?.AttackSpeed ?? 1).F(radius).F(halfHeight);
    }
}
