using Zq.Net.Wire;
using Zq.State.Skills;

namespace Zq.State.Chat;

public static class ChatRequests
{
    /// <summary>Slash commands that the server carries out, with its numbers for them.</summary>
    public static readonly Dictionary<string, int> UserCommands = new()
    {
        ["/loc"] = 0,
        ["/unstuck"] = 52,
        ["/mount"] = 61,
        ["/dismount"] = 62,
        ["/time"] = 77,
        ["/partyinfo"] = 81,
        ["/attacklist"] = 88,
        ["/underattacklist"] = 89,
        ["/warlist"] = 90,
        ["/channeldelete"] = 93,
        ["/channelleave"] = 96,
        ["/channellistupdate"] = 97,
        ["/siegestatus"] = 99,
        ["/clanpenalty"] = 100,
        ["/olympiadstat"] = 109,
        ["/instancezone"] = 114,
        ["/mybirthday"] = 126,
    };

    /// <summary>c:49  speaks on a channel: S text, D channel</summary>
    public static void Say(GameSession s, string text, int channel) => s.Net.Send(Packet.Op(0x49).S(text).D(channel).ToArray());

    /// <summary>c:49  whispers: S text, D 2, S name</summary>
    public static void Tell(GameSession s, string text, string name) =>
        s.Net.Send(Packet.Op(0x49).S(text).D(ChatInput.Whisper).S(name).ToArray());

    /// <summary>c:74  a game master's command: S command without its slashes</summary>
    public static void Admin(GameSession s, string command) => s.Net.Send(Packet.Op(0x74).S(command).ToArray());

    /// <summary>c:B3  one of <see cref="UserCommands"/>: D number</summary>
    public static void UserCmd(GameSession s, int id) => s.Net.Send(Packet.Op(0xB3).D(id).ToArray());

    /// <summary>A typed line: ".cast 1177" uses a skill, "//" begins a game master's command, the rest is said near by.</summary>
    public static void Send(GameSession s, string? text)
    {
        text = (text ?? "").Trim();
        var line = ChatInput.Read(text);
        if (line.Is == ChatInput.Kind.Cast) SkillRequests.Use(s, line.Number, false, false);
        else if (line.Is == ChatInput.Kind.Admin) Admin(s, text[2..]);
        else if (text != "") Say(s, text, 0);
    }
}
