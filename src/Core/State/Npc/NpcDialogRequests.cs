using Zq.Net.Wire;

namespace Zq.State.Npc;

public static class NpcRequests
{
    /// <summary>
    /// The action of a link or button: "bypass [-h] command" sends c:23, S command; "link page" sends c:22, S page
    /// </summary>
    public static void Click(GameSession s, string? action)
    {
        if (string.IsNullOrEmpty(action)) return;
        action = action.Trim();
        if (After(action, "bypass") is { } command)
        {
            command = After(command, "-h") ?? command;
            if (command == "") return;
            s.Log($"对话指令 → bypass「{command}」");
            s.Net.Send(Packet.Op(0x23).S(command).ToArray());
        }
        else if (After(action, "link") is { } page)
        {
            s.Log($"对话指令 → link「{page}」");
            s.Net.Send(Packet.Op(0x22).S(page).ToArray());
        }
        else s.Log($"对话指令认不得：「{action}」");
    }

    /// <summary>What follows the word; null when the text does not begin with it.</summary>
    private static string? After(string text, string word) =>
        text.StartsWith(word, StringComparison.OrdinalIgnoreCase) ? text[word.Length..].Trim() : null;
}
