using Zq.Net.Wire;
using Zq.Sandbox.Data;

namespace Zq.Sandbox.Servers;

/// <summary>The two trainers teach whoever comes, a little ahead of his level.</summary>
public static class TrainerScene
{
    public const int Master = 1007, Mistress = 1008;

    private const int LevelsAhead = 9, FightersBook = 1020, MysticsBook = 1021;

    public static void Register(SceneTable on)
    {
        on.Command("learn", (p, text) => Offer(p, text == "" ? Catalog.IsMystic(p.Me.ClassId) : text == "mystic"));
        on.Command("skills", (p, text) => TeachAll(p));
        on.Offer(Master, "学习武技", "learn fighter");
        on.Offer(Mistress, "学习灵法", "learn mystic");
        on.Packet("73", (p, r) => { if (Next(p, r.ReadD(), r.ReadD()) is var (skill, level)) Describe(p, skill, level); });
        on.Packet("7C", (p, r) => { if (Next(p, r.ReadD(), r.ReadD()) is var (skill, level)) Teach(p, skill, level); });
    }

    /// <summary>None unless that is the level which the player lacks next.</summary>
    private static (Skill Skill, int Level)? Next(Player p, int id, int level) =>
        Array.Find(Skills.All, skill => skill.Id == id) is { For: not "none" } skill && level == p.Me.Skills.GetValueOrDefault(id) + 1 && level <= skill.Levels
            ? (skill, level) : null;

    private static int Cost(Skill skill, int level) => 20 * (skill.From + 2 * level);

    /// <summary>The first level of a great skill takes a book too.</summary>
    private static (int Item, long Count)[] Needs(Skill skill, int level) => level == 1 && skill.From >= 10 ? [(BookFor(skill), 1)] : [];

    private static int BookFor(Skill skill) => skill.For == "mystic" ? MysticsBook : FightersBook;

    /// <summary>90  D type, D count, then D skill, D level, D highest level, D sp, D needs something; 94  nothing is left to teach</summary>
    private static void Offer(Player p, bool mystic)
    {
        var rows = Skills.All.Where(skill => skill.For != "none" && skill.For != (mystic ? "fighter" : "mystic"))
            .Select(skill => (Skill: skill, Level: p.Me.Skills.GetValueOrDefault(skill.Id) + 1))
            .Where(row => row.Level <= row.Skill.Levels && row.Skill.From + row.Level - 1 <= p.Me.Level + LevelsAhead).ToArray();
        if (rows.Length == 0)
        {
            p.Send(Packet.Op(0x94));
            p.Tell("现在没有可以教你的了。");
            return;
        }
        p.Send(Packet.Op(0x90).D(0).D(rows.Length)
            .Each(rows, (w, row) => w.D(row.Skill.Id).D(row.Level).D(row.Skill.Levels).D(Cost(row.Skill, row.Level)).D(Needs(row.Skill, row.Level).Length)));
    }

    /// <summary>91  D skill, D level, D sp, D type, D count, then D 0, D item id, Q count, D 0</summary>
    private static void Describe(Player p, Skill skill, int level)
    {
        var needs = Needs(skill, level);
        p.Send(Packet.Op(0x91).D(skill.Id).D(level).D(Cost(skill, level)).D(0).D(needs.Length)
            .Each(needs, (w, need) => w.D(0).D(need.Item).Q(need.Count).D(0)));
    }

    private static void Teach(Player p, Skill skill, int level)
    {
        if (p.Me.Sp < Cost(skill, level)) p.Tell(Message.NoSp);
        else if (!p.Me.TakeAll(Needs(skill, level))) p.Refuse($"还要一本《{Catalog.Item(BookFor(skill)).Name}》，杂货商人那里有。");
        else
        {
            p.Me.Sp -= Cost(skill, level);
            p.Tell(Message.Learned, skill);
            BookScene.SetSkill(p, skill.Id, level);
            p.World.Show(p.Me);
            if (!p.World.Terse) Offer(p, skill.For == "mystic" || (skill.For != "fighter" && Catalog.IsMystic(p.Me.ClassId)));
        }
    }

    private static void TeachAll(Player p)
    {
        foreach (var skill in Skills.All.Where(skill => skill.For != "none")) p.Me.Skills.TryAdd(skill.Id, 1);
        p.Send(Packets.SkillList(p.Me));
        p.Tell("所有的技能都会了，打开技能视窗看看。");
    }
}
