using Zq.Net.Wire;
using Zq.Sandbox.Data;

namespace Zq.Sandbox.Servers;

/// <summary>A skill at its highest level goes on along one of two routes: its level is then 100 × route + step.</summary>
public static class SkillEnchantScene
{
    private const int Plain = 0, Safe = 1, Back = 2, Across = 3;
    private const int Steps = 10, Book = 1021, Mastery = 76;

    public static void Register(SceneTable on)
    {
        on.Packet("D0:000E", (p, r) => SendRoutes(p, r.ReadD()));
        on.Packet("D0:0046", (p, r) => Describe(p, r.ReadD(), r.ReadD(), r.ReadD()));
        foreach (var (key, way) in new[] { ("D0:000F", Plain), ("D0:0032", Safe), ("D0:0033", Back), ("D0:0034", Across) })
            on.Packet(key, (p, r) => Enchant(p, way, r.ReadD(), r.ReadD()));
        on.Command("enchant-skill", (p, text) => Prepare(p));
        on.Offer(TrainerScene.Master, "我想强化技能", "enchant-skill");
        on.Offer(TrainerScene.Mistress, "我想强化技能", "enchant-skill");
    }

    /// <summary>Everything that it takes; the window is the client's to open.</summary>
    private static void Prepare(Player p)
    {
        if (p.Me.Level < Mastery) p.Me.BeAt(Mastery);
        p.Me.Sp += 100_000;
        p.Receive(Book, 10);
        foreach (var (id, level) in p.Me.Skills.ToArray())
            if (Skills.Get(id) is { CanEnchant: true } skill && level < skill.Levels) BookScene.SetSkill(p, id, skill.Levels);
        p.World.Show(p.Me);
        p.Tell("你的技能都练到了顶。打开技能视窗，选一个来强化吧。");
    }

    /// <summary>The next step of the own route and the same step of the other; the first of both for a skill that has none.</summary>
    private static int[] Goals(Player p, int id)
    {
        if (!p.Me.Skills.TryGetValue(id, out var level) || Skills.Get(id) is not { CanEnchant: true } skill || level < skill.Levels) return [];
        if (level < 100) return [101, 201];
        var across = level < 200 ? level + 100 : level - 100;
        return level % 100 < Steps ? [level + 1, across] : [across];
    }

    /// <summary>FE:002A  D skill, D level, D can be enchanted, D is enchanted, D count, then D level</summary>
    private static void SendRoutes(Player p, int id)
    {
        var (level, goals) = (p.Me.Skills.GetValueOrDefault(id), Goals(p, id));
        p.Send(Packet.ServerEx(0x002A).D(id).D(level).D(goals.Length > 0 ? 1 : 0).D(level > 100 ? 1 : 0).D(goals.Length).Each(goals, (w, goal) => w.D(goal)));
    }

    private static (int Sp, int Money, int Chance, int Books) Terms(int way, int level) =>
        (500 * (level % 100), 1000 * (level % 100), way >= Back ? 100 : 105 - 8 * (level % 100), way != Plain || level % 100 == 1 ? 1 : 0);

    /// <summary>FE:005E  D way, D skill, D level, D sp, D chance, D 2, D money's item id, D money, D book's item id, D books</summary>
    private static void Describe(Player p, int way, int id, int level)
    {
        var (sp, money, chance, books) = Terms(way, level);
        p.Send(Packet.ServerEx(0x005E).D(way).D(id).D(level).D(sp).D(chance).D(2).D(Catalog.Money).D(money).D(Book).D(books));
    }

    /// <summary>FE:00A7  D success</summary>
    private static void Enchant(Player p, int way, int id, int level)
    {
        var (sp, money, chance, books) = Terms(way, level);
        var now = p.Me.Skills.GetValueOrDefault(id);
        if (way == Back ? now <= 100 : !Goals(p, id).Contains(level)) p.Refuse(Message.NotNow);
        else if (p.Me.Sp < sp) p.Refuse(Message.NoSp);
        else if (!p.Me.TakeAll([(Catalog.Money, money), (Book, books)])) p.Refuse(Message.NoMaterials);
        else
        {
            var (skill, success) = (Skills.Get(id), p.World.Random.Next(100) < chance);
            if (way == Back) level = now % 100 > 1 ? now - 1 : skill.Levels;
            p.Me.Sp -= sp;
            BookScene.SetSkill(p, id, success ? level : way == Safe ? now : skill.Levels);
            p.World.Show(p.Me);
            p.Tell(success ? Message.SkillEnchanted : Message.SkillEnchantFailed, skill);
            p.Send(Packet.ServerEx(0x00A7).D(success ? 1 : 0));
            if (!p.World.Terse) SendRoutes(p, id);
        }
    }
}
