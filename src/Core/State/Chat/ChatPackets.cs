using Zq.Data.Zqtext;
using Zq.Net.Wire;
using Zq.State.Objects;

namespace Zq.State.Chat;

public static class CreatureSay
{
    /// <summary>The channel whose lines are rows of the system-message table.</summary>
    private const int SystemChannel = 11;

    /// <summary>
    /// 4A  a line of chat: D speaker, D channel, S name (on channel 11 D -), D text id, then S text where the id is 0 or less,
    /// else S parameters to the end
    /// </summary>
    public static void Handle(PacketReader r, GameSession s)
    {
        try
        {
            var (speaker, channel, name) = (r.ReadD(), r.ReadD(), "");
            if (channel == SystemChannel) r.Skip(4);
            else name = r.ReadS();
            var id = r.ReadD();
            var words = ReadWords(r, id, id <= 0, channel == SystemChannel ? Names.SysMsg : NpcText);
            var ofNpc = s.World.All.GetValueOrDefault(speaker) is NpcObject;
            s.Chat.AddLine(new ChatLine(words) { ObjectId = speaker, Type = channel, Name = name, OfNpc = ofNpc });
        }
        catch (Exception e)
        {
            s.Log($"[讲话] 读不出：{e.Message}");
        }
    }

    /// <param name="written">The text itself follows, and not the parameters of a table's row.</param>
    internal static Func<string> ReadWords(PacketReader r, int id, bool written, Func<int, IReadOnlyList<string>, string> table)
    {
        if (written)
        {
            var text = r.Remaining >= 2 ? r.ReadS() : "";
            return () => text;
        }
        var parameters = new List<string>();
        r.ReadList(parameters, int.MaxValue, 2, static r => r.ReadS());
        return () => table(id, parameters);
    }

    /// <summary>An id that the table lacks still says something.</summary>
    internal static string NpcText(int id, IReadOnlyList<string> parameters) =>
        NpcStrings.Text(id, parameters) is { Length: > 0 } text ? text : string.Join(' ', [$"（NPC 讯息 {id}）", .. parameters]);
}

public static class NpcSay
{
    /// <summary>
    /// 30  an NPC speaks: D speaker, D channel, D template id + 1000000, D text id, then S text where the id is -1, else
    /// S parameters to the end
    /// </summary>
    public static void Handle(PacketReader r, GameSession s)
    {
        try
        {
            var (speaker, channel, name, id) = (r.ReadD(), r.ReadD(), Names.Npc(r.ReadD() - 1000000), r.ReadD());
            if (name == "" && s.World.All.TryGetValue(speaker, out var o)) name = o.Name;
            var words = CreatureSay.ReadWords(r, id, id == -1, CreatureSay.NpcText);
            s.Chat.AddLine(new ChatLine(words) { ObjectId = speaker, Type = channel, Name = name, OfNpc = true });
        }
        catch (Exception e)
        {
            s.Log($"[NPC 讲话] 读不出：{e.Message}");
        }
    }
}

public static class SystemMessage
{
    /// <summary>62  a system message: D id, D count, then D type and the parameter</summary>
    public static void Handle(PacketReader r, GameSession s) => s.Chat.Add(Read(r));

    internal static SystemMessageInfo Read(PacketReader r)
    {
        var message = new SystemMessageInfo { Id = r.ReadD() };
        r.ReadList(message.Params, r.ReadD(), 0, ReadParameter);
        return message;
    }

    private static SmParam ReadParameter(PacketReader r)
    {
        var type = (SmParamType)r.ReadD();
        return type switch
        {
            SmParamType.Text or SmParamType.PlayerName => new SmParam { Type = type, Text = r.ReadS() },
            SmParamType.SkillName => new SmParam { Type = type, Numbers = [r.ReadD(), r.ReadD()] },
            SmParamType.ZoneName => new SmParam { Type = type, Numbers = [r.ReadD(), r.ReadD(), r.ReadD()] },
            SmParamType.Long => new SmParam { Type = type, Number = r.ReadQ() },
            _ => new SmParam { Type = type, Number = r.ReadD() },
        };
    }
}
