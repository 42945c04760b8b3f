using Zq.Net.Wire;

namespace Zq.State.Npc;

public static class NpcRequests
{
    private const string Bypass = "bypass", Link = "link";

    /// <summary>
    /// The action of a link or button: "bypass [-h] command" sends c:23, S command; "link page" sends c:22, S page
    /// </summary>
    /// <param name="unfilled">The action before a form's values were filled in. The log gets this one: a value may be a password.</param>
    public static void Click(GameSession s, string? action, string? unfilled = null)
    {
        if (string.IsNullOrEmpty(action)) return;
        var (kind, text) = Split(action);
        if (kind == Bypass && text == "") return;
        var logged = Split(unfilled ?? action).Text;
        s.Log(kind == null ? $"对话指令认不得：「{logged}」" : $"对话指令 → {kind}「{logged}」");
        if (kind == null) return;
        s.Auction.Left = false;
        var link = (unfilled ?? action).GetHashCode();
        if (s.Npc.Link.WaitsLast(link)) return;   // a second answer would undo what the player does with the first
        s.Npc.Link.Await(s, thing: link);
        s.Net.Send(Packet.Op(kind == Bypass ? 0x23 : 0x22).S(text).ToArray());
    }

    /// <summary>The link with that action, as the page has it, has been followed, and nothing has come yet.</summary>
    public static bool Waits(GameSession s, string? action) => action != null && s.Npc.Link.Waits(action.GetHashCode());

    /// <summary>An action of neither kind stays whole.</summary>
    private static (string? Kind, string Text) Split(string action)
    {
        action = action.Trim();
        if (After(action, Bypass) is { } command) return (Bypass, After(command, "-h") ?? command);
        return After(action, Link) is { } page ? (Link, page) : (null, action);
    }

    /// <summary>What follows the word; null when the text does not begin with it.</summary>
    private static string? After(string text, string word) =>
        text.StartsWith(word, StringComparison.OrdinalIgnoreCase) ? text[word.Length..].Trim() : null;
}
