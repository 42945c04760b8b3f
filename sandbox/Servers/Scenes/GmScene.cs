using Zq.Net.Wire;
using Zq.Sandbox.Data;

namespace Zq.Sandbox.Servers;

/// <summary>What a game master sees: "//gm" shows every page about the player's target.</summary>
public static class GmScene
{
    public static void Register(SceneTable on)
    {
        on.Command("gm", (p, text) => Show(p, p.World.FindCharacter(text) ?? p.Companion()));
        on.Command("hide", (p, text) => p.Send(Packet.Op(0x93).D(text == "off" ? 0 : 1)));
    }

    private static void Show(Player p, Character c)
    {
        // D x, D y, D z, D heading, D object id, S name, D race, D sex, D class, D level, Q experience, the rest
        p.Send(Packet.Op(0x95).D((int)c.X).D((int)c.Y).D(c.Z).D(c.Heading).D(c.ObjectId).S(c.Name).D(c.Race)
            .D(c.Female ? 1 : 0).D(c.ClassId).D(c.Level).Q(c.Exp).Zero(120));

        // S character, D clan, D 0, S name, S leader, D crest, D level, D castle, D hall, D fortress, D rank, D reputation, D 0, D 0,
        // D alliance, S its name, D x 3 0, D count, S name, D level, D class, D sex, D race, D object id while online, D has a sponsor
        p.Send(Packet.Op(0x96).S(c.Name).D(ClanScene.Id).D(0).S(c.Clan).S("老北风").D(ClanScene.CrestId).D(5).D(1).D(0).D(0).D(3).D(12_400).D(0).D(0)
            .D(ClanScene.AllyId).S(ClanScene.Ally).D(0).D(0).D(0).D(1).S(c.Name).D(c.Level).D(c.ClassId).D(c.Female ? 1 : 0).D(c.Race).D(c.ObjectId).D(0));

        // S character, D count, D passive, D level, D skill, C disabled, C can be enchanted
        p.Send(Packet.Op(0x97).S(c.Name).SkillsOf(c.Skills.Count > 0 ? c.Skills : new() { [3] = 5, [4] = 1, [141] = 3 }));

        // S character, H count, D quest, D progress; or 5 bytes for none
        var quests = Packet.Op(0x99).S(c.Name);
        p.Send(c.Quests.Count == 0 ? quests.Zero(5) : quests.H(c.Quests.Count).Each(c.Quests.Keys, (w, id) => w.D(id).D(1)));

        // S character, D places, H 0, H count, item records; S character, Q money, H count, item records with D object id
        p.Send(Packet.Op(0x9A).S(c.Name).D(80).H(0).H(c.Items.Count).Each(c.Items, (w, item) => w.Item(item)));
        Item[] stored = [new(Catalog.Item(1501), 40), new(Catalog.Item(1112))];
        p.Send(Packet.Op(0x9B).S(c.Name).Q(123_456).H(stored.Length).Each(stored, (w, item) => w.Item(item).D(item.ObjectId)));

        // C x 6 what the dyes add, D places, D count, D symbol, D allowed
        p.Send(Packet.Op(0xF0).C(1).C(0).C(2).C(0).C(0).C(1).D(3).D(2).D(1).D(1).D(2).D(1));
    }
}
