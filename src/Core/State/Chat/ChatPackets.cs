using Zq.Data.Zqtext;
using Zq.Net.Wire;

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
            var line = new ChatLine { ObjectId = r.ReadD(), Type = r.ReadD() };
            var system = line.Type == SystemChannel;
            if (system) r.Skip(4);
            else line.Name = r.ReadS();
            var id = r.ReadD();
            line.Text = id <= 0 ? ReadText(r) : system ? Names.SysMsg(id, ReadParameters(r)) : NpcText(id, ReadParameters(r));
            s.Chat.AddLine(line);
        }
        catch (Exception e)
        {
            s.Log($"[讲话] 读不出：{e.Message}");
        }
    }

    internal static string ReadText(PacketReader r) => r.Remaining >= 2 ? r.ReadS() : "";

    internal static List<string> ReadParameters(PacketReader r)
    {
        var parameters = new List<string>();
        r.ReadList(parameters, int.MaxValue, 2, static r => r.ReadS());
        return parameters;
    }

    /// <summary>An id that the table lacks still says something.</summary>
    internal static string NpcText(int id, List<string> parameters) =>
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
            var line = new ChatLine { ObjectId = r.ReadD(), Type = r.ReadD(), Name = Names.Npc(r.ReadD() - 1000000) };
            if (line.Name == "" && s.World.All.TryGetValue(line.ObjectId, out var o)) line.Name = o.Name;
            var id = r.ReadD();
            line.Text = id == -1 ? CreatureSay.ReadText(r) : CreatureSay.NpcText(id, CreatureSay.ReadParameters(r));
            s.Chat.AddLine(line);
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
