using Zq.Net.Wire;
using Zq.Sandbox.Data;

namespace Zq.Sandbox.Servers;

/// <summary>The rows of <see cref="SystemMessages"/> that the servers say.</summary>
public enum Message
{
    Welcome = 1, EnteredPeace = 5, LeftPeace = 6, Time = 10, Position = 11, Night = 12, Day = 13, NotNow = 17, ShipLeft = 19,

    Dealt = 100, Taken = 101, DealtBy = 102, Critical = 103, Missed = 104, Dodged = 105, Blocked = 106, Experience = 109, NewLevel = 110,
    Fallen = 111, CannotSee = 115, WrongTarget = 116, CannotAttack = 117, HpBack = 119, MpBack = 120, Raised = 123, VitalityUp = 126,

    Used = 200, NoMp = 202, BuffBegins = 204, BuffEnds = 205, Learned = 208, NoSp = 209, ReadyIn = 213, SkillEnchanted = 214,
    SkillEnchantFailed = 215, SummonLeft = 216, SoulShot = 218, SpiritShot = 219, AutoOn = 220, AutoOff = 221,

    Got = 300, GotMany = 301, GotMoney = 302, Gone = 303, PutOn = 305, PutOnEnchanted = 306, TookOff = 307, CannotUse = 312, NoMoney = 313,
    Enchanted = 317, EnchantBroke = 318, EnchantReset = 319, Crystallized = 320, NoMaterials = 324, GotElement = 327, Dyed = 329, DyeRemoved = 330,
    NoDyePlace = 331,

    Members = 512, NoParty = 513, NoClan = 607, NoWars = 614, NoPenalty = 615,
    Offline = 700, Birthday = 712, NoInstance = 713, ArenaRecord = 806,
    QuestBegun = 900, QuestDone = 901, QuestGivenUp = 902, QuestAdvanced = 903, BookmarkSaved = 905, NoBookmarkPlace = 906, TravelledTo = 907,
    AskRaise = 1000, AskTravel = 1006,
}

public static class Messages
{
    /// <summary>62  a system message; creatures, items and skills go by their names</summary>
    public static void Tell(this Player p, Message message, params object[] parameters)
    {
        p.World.Log($"[游戏服] 讯息 {message}");
        p.Send(Packet.Op(0x62).Message(message, parameters));
    }

    /// <summary>1F  what the player asked for is not done, and why</summary>
    public static void Refuse(this Player p, Message why, params object[] parameters)
    {
        p.Tell(why, parameters);
        p.Send(Packet.Op(0x1F));
    }

    /// <summary>The same for a reason that is no row of the messages: a line of chat alone answers nothing.</summary>
    public static void Refuse(this Player p, string why)
    {
        p.Tell(why);
        p.Send(Packet.Op(0x1F));
    }

    /// <summary>D id, D count, then D type and the parameter</summary>
    public static PacketWriter Message(this PacketWriter w, Message message, params object[] parameters) =>
        w.D((int)message).D(parameters.Length).Each(parameters, (w, parameter) => _ = parameter switch
        {
            string text => w.D(0).S(text),
            int number => w.D(1).D(number),
            NpcCreature npc => w.D(2).D(npc.Row.Id + Npcs.WireOffset),
            Ware item => w.D(3).D(item.Id),
            Skill skill => w.D(4).D(skill.Id).D(1),
            long number => w.D(6).Q(number),
            Character who => w.D(12).S(who.Name),
            _ => throw new ArgumentException($"{parameter} 不能放进系统讯息"),
        });

    /// <summary>
    /// FE:0039  a line across the screen, at one of eight positions: D 1, D -1, D position, D -, D size, D -, D -, D effect, D ms,
    /// D fade, D -1, S text
    /// </summary>
    public static void Proclaim(this Player p, string text, int position = 2, int size = 0, int ms = 4000) =>
        p.Send(Packet.ServerEx(0x0039).D(1).D(-1).D(position).D(0).D(size).D(0).D(0).D(0).D(ms).D(1).D(-1).S(text));

    /// <summary>30  a row of <see cref="NpcLines"/>: D speaker, D channel, D template id, D line, S parameters</summary>
    public static PacketWriter Speech(NpcCreature npc, int line, string listener) =>
        Packet.Op(0x30).D(npc.ObjectId).D(0).D(npc.Row.Id + Npcs.WireOffset).D(line).S(listener);
}
