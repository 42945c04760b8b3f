using System.Text;

namespace Zq.State.Macros;

/// <summary>Macros as the player writes them: one command a line.</summary>
public static class MacroText
{
    private static readonly string[] UseSkill = ["/useskill ", "/useskillforce ", "/useskillstand "];

    public static string Line(MacroCmd cmd, Func<int, string> skillName) => cmd switch
    {
        { Cmd: not "" } => cmd.Cmd,
        { Type: MacroType.Skill } => $"/useskill {skillName(cmd.D1)}",
        { Type: MacroType.Action } => $"/action {cmd.D1}",
        { Type: MacroType.Shortcut } => $"/useshortcut {cmd.D1 + 1} {cmd.D2 + 1}",
        { Type: MacroType.Item } => $"/useitem {cmd.D1}",
        { Type: MacroType.Delay } => $"/delay {cmd.D1}",
        _ => "",
    };

    /// <summary>
    /// A line that is no command of its own kind is a text: chat, or a slash command for the screen. <paramref name="skillId"/>
    /// gives 0 or less for a name that is no skill.
    /// </summary>
    public static MacroCmd Parse(string? line, Func<string, int> skillId)
    {
        line = (line ?? "").Trim();
        var cmd = new MacroCmd { Type = MacroType.Text, Cmd = line };
        if (Begins(line, "/delay ") && int.TryParse(line[7..], out var seconds))
            (cmd.Type, cmd.D1) = (MacroType.Delay, Math.Max(0, seconds));
        else if (Array.Exists(UseSkill, word => Begins(line, word)) && skillId(line[line.IndexOf(' ')..].Trim()) is > 0 and var skill)
            (cmd.Type, cmd.D1) = (MacroType.Skill, skill);
        else if (Begins(line, "/useshortcut ") && line[13..].Trim().Split(' ') is [var first, var second]
            && int.TryParse(first, out var page) && int.TryParse(second, out var position))
            (cmd.Type, cmd.D1, cmd.D2) = (MacroType.Shortcut, page - 1, position - 1);
        else if (Begins(line, "/useitem ") && int.TryParse(line[9..], out var item))
            (cmd.Type, cmd.D1) = (MacroType.Item, item);
        else if (Begins(line, "/action ") && int.TryParse(line[8..], out var action))
            (cmd.Type, cmd.D1) = (MacroType.Action, action);
        return cmd;
    }

    /// <summary>Empty lines count for nothing.</summary>
    public static List<MacroCmd> ParseAll(string text, Func<string, int> skillId) =>
        [.. text.Replace("\r", "").Split('\n').Where(line => !string.IsNullOrWhiteSpace(line)).Select(line => Parse(line, skillId))];

    /// <summary>
    /// The text of <paramref name="before"/> after the player has edited it. A line that he left alone keeps its command:
    /// not every command can be read back from its line, a skill without a name for one. Its name may have come since.
    /// </summary>
    public static List<MacroCmd> ParseEdited(string text, Macro? before, Func<string, int> skillId, Func<int, string> skillName)
    {
        var cmds = ParseAll(text, skillId);
        List<MacroCmd> old = [.. before?.Cmds ?? []];
        for (var i = 0; i < cmds.Count; i++)
        {
            var line = cmds[i].Cmd;
            if (old.Find(cmd => line == Line(cmd, skillName).Trim() || line == Line(cmd, static _ => "").Trim()) is not { } same) continue;
            cmds[i] = same;
            old.Remove(same);
        }
        return cmds;
    }

    public static string JoinAll(Macro macro, Func<int, string> skillName)
    {
        var text = new StringBuilder();
        foreach (var cmd in macro.Cmds)
        {
            if (text.Length > 0) text.Append('\n');
            text.Append(Line(cmd, skillName));
        }
        return text.ToString();
    }

    private static bool Begins(string line, string word) => line.StartsWith(word, StringComparison.OrdinalIgnoreCase);
}
