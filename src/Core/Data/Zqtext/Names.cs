using Zq.Data.Common;

namespace Zq.Data.Zqtext;

/// <summary>
/// What the ids of the server are called. Each table is read once, when first asked for, and kept. For the main thread.
/// </summary>
public static class Names
{
    public sealed record ActionInfo(int Id, string Name, string Icon, int Category, int Cond);

    public sealed record SkillInfoRow(int Mp, int Hp, int Range, string Desc);

    /// <summary>The folder of the tables; a change has no effect on tables that are already read.</summary>
    public static string? Dir;

    /// <summary>The tables that are read together: all of them or, when a file cannot be read, none, and the next call tries again.</summary>
    private sealed record Group(
        Dictionary<int, (string Name, string Full)> Items,
        Dictionary<int, (string Name, string Title)> Npcs,
        Dictionary<int, string> Skills,
        Dictionary<int, string> Classes,
        Dictionary<int, string> Messages,
        Dictionary<int, (string Icon, int Magic)> SkillIcons,
        Dictionary<int, int> SkillOpers,
        List<ActionInfo> Actions);

    private static readonly FileTable<Group> Grouped = TextTable.Of(ReadGroup,
        "itemname.tsv", "npcname.tsv", "skillname.tsv", "classname.tsv", "systemmsg.tsv", "skillicon.tsv", "actionname.tsv");

    private static readonly FileTable<Dictionary<int, string>> Grades = TextTable.Of(() => Texts("itemgrade.tsv", trim: true), "itemgrade.tsv");
    private static readonly FileTable<Dictionary<long, SkillInfoRow>> SkillInfos = TextTable.Of(ReadSkillInfo, "skillinfo.tsv");
    private static readonly FileTable<Dictionary<int, (string Name, int Tab)>> Quests = TextTable.Of(ReadQuests, "questname.tsv");

    private static Group Tables => Grouped.Value;

    /// <summary>Another object whenever the names have been read anew.</summary>
    public static object Edition => Tables;

    /// <summary>Has workers read the tables.</summary>
    public static Task ReadAhead() => Task.WhenAll(Grouped.ReadAhead(), Grades.ReadAhead(), SkillInfos.ReadAhead(), Quests.ReadAhead());

    /// <summary>In file order, one that stands there twice included.</summary>
    public static IReadOnlyList<ActionInfo> Actions => Tables.Actions;

    /// <summary>The name, with the additional name after it.</summary>
    public static string Item(int id) => Tables.Items.TryGetValue(id, out var item) ? item.Full : "";

    /// <summary>The name alone.</summary>
    public static string ItemBase(int id) => Tables.Items.TryGetValue(id, out var item) ? item.Name : "";

    public static string ItemGrade(int id) => Grades.Value.GetValueOrDefault(id, "");

    public static string Npc(int id) => Tables.Npcs.TryGetValue(id, out var npc) ? npc.Name : "";
    public static string NpcTitle(int id) => Tables.Npcs.TryGetValue(id, out var npc) ? npc.Title : "";
    public static string Class(int id) => Tables.Classes.GetValueOrDefault(id, "");
    public static string Skill(int id) => Tables.Skills.GetValueOrDefault(id, "");
    public static string SkillIcon(int id) => Tables.SkillIcons.TryGetValue(id, out var skill) ? skill.Icon : "";
    public static int SkillMagic(int id) => Tables.SkillIcons.TryGetValue(id, out var skill) ? skill.Magic : 0;

    /// <summary>The operation type, −1 for an unknown skill.</summary>
    public static int SkillOper(int id) => Tables.SkillOpers.GetValueOrDefault(id, -1);

    /// <summary>Costs and description; a level without a description has that of the nearest level below.</summary>
    public static SkillInfoRow? SkillInfo(int id, int level)
    {
        var rows = SkillInfos.Value;
        if (!rows.TryGetValue(SkillKey(id, level), out var row) || row.Desc.Length > 0) return row;

        for (var lower = level - 1; lower > 0; lower--)
            if (rows.TryGetValue(SkillKey(id, lower), out var described) && described.Desc.Length > 0)
                return rows[SkillKey(id, level)] = row with { Desc = described.Desc };
        return row;
    }

    public static string[]? SkillTipLines(int id, int level)
    {
        if (SkillInfo(id, level) is not { } skill) return null;

        var lines = new List<string>();
        if (skill.Mp > 0) lines.Add($"MP消耗 : {skill.Mp}");
        if (skill.Hp > 0) lines.Add($"HP消耗 : {skill.Hp}");
        if (skill.Range > 0) lines.Add($"范围 : {skill.Range}");
        if (skill.Desc.Length > 0) lines.Add(skill.Desc);
        return [.. lines];
    }

    public static ActionInfo? Action(int id)
    {
        foreach (var action in Tables.Actions)
            if (action.Id == id) return action;
        return null;
    }

    /// <summary>The actions that the list of this category shows.</summary>
    public static IEnumerable<ActionInfo> ActionsOf(int category)
    {
        foreach (var action in Tables.Actions)
            if (action.Category == category && action.Cond == -2) yield return action;
    }

    public static string Quest(int id) => Quests.Value.TryGetValue(id, out var quest) ? quest.Name : "";
    public static int QuestTab(int id) => Quests.Value.TryGetValue(id, out var quest) ? quest.Tab : 0;

    /// <summary>The system message with its markers $s1, $S1, $c1, $C1 and so on replaced.</summary>
    public static string SysMsg(int id, IReadOnlyList<string?>? parameters = null) =>
        Tables.Messages.TryGetValue(id, out var text) ? Placeholders.Fill(text, parameters, "sScC") : $"（讯息 {id}）";

    /// <summary>The file's rows of two columns or more. Nothing is read before the first row is asked for.</summary>
    public static IEnumerable<string[]> Rows(string file)
    {
        foreach (var line in TextTable.Lines(file))
            if (line.Contains('\t')) yield return line.Split('\t');
    }

    private static Group ReadGroup()
    {
        var group = new Group(ReadItems(), Pairs("npcname.tsv"), Texts("skillname.tsv"), Texts("classname.tsv"), Texts("systemmsg.tsv"), [], [], []);
        foreach (var (id, row) in TextTable.Keyed("skillicon.tsv"))
        {
            group.SkillIcons[id] = (row[1], TextTable.Int(row, 3));
            if (row.Length > 2 && TextTable.TryInt(row[2], out var oper)) group.SkillOpers[id] = oper;
        }
        foreach (var (id, row) in TextTable.Keyed("actionname.tsv", columns: 5))
            group.Actions.Add(new ActionInfo(id, row[1], row[2], TextTable.Int(row, 3), TextTable.Int(row, 4)));
        return group;
    }

    private static Dictionary<int, (string, string)> ReadItems()
    {
        var items = new Dictionary<int, (string, string)>();
        foreach (var (id, (name, add)) in Pairs("itemname.tsv")) items[id] = (name, add.Length == 0 ? name : name + " " + add);
        return items;
    }

    private static Dictionary<int, (string, int)> ReadQuests()
    {
        var quests = new Dictionary<int, (string, int)>();
        foreach (var (id, row) in TextTable.Keyed("questname.tsv")) quests[id] = (row[1], TextTable.Int(row, 2));
        return quests;
    }

    private static long SkillKey(int id, int level) => id * 65536L + level;

    private static Dictionary<long, SkillInfoRow> ReadSkillInfo()
    {
        var skills = new Dictionary<long, SkillInfoRow>();
        foreach (var (id, row) in TextTable.Keyed("skillinfo.tsv", columns: 6))
            if (TextTable.TryInt(row[1], out var level))
                skills[SkillKey(id, level)] = new SkillInfoRow(TextTable.Int(row, 2), TextTable.Int(row, 3), TextTable.Int(row, 4), row[5]);
        return skills;
    }

    private static Dictionary<int, string> Texts(string file, bool trim = false)
    {
        var texts = new Dictionary<int, string>();
        foreach (var (id, row) in TextTable.Keyed(file)) texts[id] = trim ? row[1].Trim() : row[1];
        return texts;
    }

    private static Dictionary<int, (string, string)> Pairs(string file)
    {
        var pairs = new Dictionary<int, (string, string)>();
        foreach (var (id, row) in TextTable.Keyed(file)) pairs[id] = (row[1], row.Length > 2 ? row[2] : "");
        return pairs;
    }
}
