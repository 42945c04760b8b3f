using Zq.State.Chat;
using Zq.UI.Windows;

namespace Zq.Boot;

/// <summary>What a line of text asks for, typed into the chat or standing in a macro.</summary>
/// <param name="Number">Of the action, the user command or the shortcut's slot.</param>
/// <param name="Text">The name that follows the command; the whole line where it is passed on; the word that is unknown.</param>
internal readonly record struct TextCommand(TextCommand.Verb Does, int Number = 0, string Text = "")
{
    public enum Verb { Nothing, Unknown, Say, Send, User, Action, AttackForce, Invite, Target, Shortcut, Skill, SkillForce, SkillStand }

    /// <summary>From the command's argument to what is to be done.</summary>
    private static readonly Dictionary<string, Func<string, TextCommand>> Slashes = new()
    {
        ["/sit"] = _ => Act(ActionId.SitStand),
        ["/stand"] = _ => Act(ActionId.SitStand),
        ["/walk"] = _ => Act(ActionId.WalkRun),
        ["/run"] = _ => Act(ActionId.WalkRun),
        ["/attack"] = _ => Act(ActionId.Attack),
        ["/attackforce"] = _ => new(Verb.AttackForce),
        ["/trade"] = _ => Act(ActionId.Trade),
        ["/nexttarget"] = _ => Act(ActionId.NextTarget),
        ["/pickup"] = _ => Act(ActionId.PickUp),
        ["/assist"] = _ => Act(ActionId.Assist),
        ["/invite"] = name => name == "" ? Act(ActionId.PartyInvite) : new(Verb.Invite, Text: name),
        ["/leave"] = _ => Act(ActionId.PartyLeave),
        ["/action"] = id => int.TryParse(id, out var action) ? new(Verb.Action, action) : new(Verb.Nothing),
        ["/target"] = name => new(Verb.Target, Text: name),
        ["/useshortcut"] = ShortcutAt,
        ["/useskill"] = name => new(Verb.Skill, Text: name),
        ["/useskillforce"] = name => new(Verb.SkillForce, Text: name),
        ["/useskillstand"] = name => new(Verb.SkillStand, Text: name),
    };

    /// <summary>The chat also knows the server's user commands, and lines such as ".cast 1177".</summary>
    public static TextCommand OfChat(string line)
    {
        if (ChatInput.Read(line).Is != ChatInput.Kind.Slash) return new(Verb.Send, Text: line);
        return ChatRequests.UserCommands.TryGetValue(Split(line).Word, out var number) ? new(Verb.User, number) : OfMacro(line);
    }

    public static TextCommand OfMacro(string line)
    {
        line = line.Trim();
        var (word, argument) = Split(line);
        return ChatInput.Read(line).Is switch
        {
            ChatInput.Kind.Admin => new(Verb.Send, Text: line),
            ChatInput.Kind.Slash => Slashes.TryGetValue(word, out var read) ? read(argument) : new(Verb.Unknown, Text: word),
            _ => new(line == "" ? Verb.Nothing : Verb.Say, Text: line),
        };
    }

    private static (string Word, string Argument) Split(string line) =>
        line.IndexOf(' ') is >= 0 and var space ? (line[..space].ToLowerInvariant(), line[space..].Trim()) : (line.ToLowerInvariant(), "");

    private static TextCommand Act(ActionId action) => new(Verb.Action, (int)action);

    /// <summary>"2 3": page and cell, both from 1.</summary>
    private static TextCommand ShortcutAt(string place) =>
        place.Split(' ') is [var first, var second] && int.TryParse(first, out var page) && int.TryParse(second, out var cell)
            ? new(Verb.Shortcut, (page - 1) * ShortcutBar.PageSize + cell - 1)
            : new(Verb.Nothing);
}
