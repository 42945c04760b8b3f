using System.Diagnostics.CodeAnalysis;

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

    public static List<ActionInfo> Actions = [];

    // These come and go together: _npc says that the group is there.
    private static Dictionary<int, (string Name, string Add)>? _item;
    private static Dictionary<int, (string Name, string Title)>? _npc;
    private static Dictionary<int, string>? _skill;
    private static Dictionary<int, string>? _class;
    private static Dictionary<int, string>? _sys;
    private static Dictionary<int, (string Icon, int Magic)>? _skillIcon;
    private static Dictionary<int, int>? _skillOper;

    private static Dictionary<int, string>? _grade;
    private static Dictionary<long, SkillInfoRow>? _skillInfo;
    private static Dictionary<int, (string Name, int Tab)>? _quest;

    /// <summary>The name, with the additional name after it.</summary>
    public static string Item(int id)
    {
        Load();
        if (!_item.TryGetValue(id, out var item)) return "";
        return item.Add.Length == 0 ? item.Name : item.Name + " " + item.Add;
    }

    /// <summary>The name alone.</summary>
    public static string ItemBase(int id)
    {
        Load();
        return _item.TryGetValue(id, out var item) ? item.Name : "";
    }

    public static string ItemGrade(int id)
    {
        _grade ??= Texts("itemgrade.tsv", trim: true);
        return _grade.GetValueOrDefault(id, "");
    }

    public static string Npc(int id)
    {
        Load();
        return _npc.TryGetValue(id, out var npc) ? npc.Name : "";
    }

    public static string NpcTitle(int id)
    {
        Load();
        return _npc.TryGetValue(id, out var npc) ? npc.Title : "";
    }

    public static string Skill(int id)
    {
        Load();
        return _skill.GetValueOrDefault(id, "");
    }

    public static string SkillIcon(int id)
    {
        Load();
        return _skillIcon.TryGetValue(id, out var skill) ? skill.Icon : "";
    }

    public static int SkillMagic(int id)
    {
        Load();
        return _skillIcon.TryGetValue(id, out var skill) ? skill.Magic : 0;
    }

    /// <summary>The operation type, −1 for an unknown skill.</summary>
    public static int SkillOper(int id)
    {
        Load();
        return _skillOper.GetValueOrDefault(id, -1);
    }

    /// <summary>Costs and description; a level without a description has that of the nearest level below.</summary>
    public static SkillInfoRow? SkillInfo(int id, int level)
    {
        _skillInfo ??= ReadSkillInfo();
        if (!_skillInfo.TryGetValue(SkillKey(id, level), out var row) || row.Desc.Length > 0) return row;

        for (var lower = level - 1; lower > 0; lower--)
            if (_skillInfo.TryGetValue(SkillKey(id, lower), out var described) && described.Desc.Length > 0)
                return row with { Desc = described.Desc };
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

    public static string Class(int id)
    {
        Load();
        return _class.GetValueOrDefault(id, "");
    }

    public static ActionInfo? Action(int id)
    {
        Load();
        return Actions.Find(action => action.Id == id);
    }

    /// <summary>The actions that the list of this category shows.</summary>
    public static IEnumerable<ActionInfo> ActionsOf(int category)
    {
        Load();
        foreach (var action in Actions)
            if (action.Category == category && action.Cond == -2) yield return action;
    }

    public static string Quest(int id)
    {
        LoadQuest();
        return _quest.TryGetValue(id, out var quest) ? quest.Name : "";
    }

    public static int QuestTab(int id)
    {
        LoadQuest();
        return _quest.TryGetValue(id, out var quest) ? quest.Tab : 0;
    }

    /// <summary>The system message with its markers $s1, $S1, $c1, $C1 and so on replaced.</summary>
    public static string SysMsg(int id, IReadOnlyList<string?>? parameters = null)
    {
        Load();
        return _sys.TryGetValue(id, out var text) ? Placeholders.Fill(text, parameters, "sScC") : $"（讯息 {id}）";
    }

    /// <summary>The file's rows of two columns or more. Nothing is read before the first row is asked for.</summary>
    public static IEnumerable<string[]> Rows(string file)
    {
        foreach (var line in TextTable.Lines(file))
            if (line.Contains('\t')) yield return line.Split('\t');
    }

    /// <summary>Reads the names that belong together. A file that cannot be read leaves all of them for the next call.</summary>
    [MemberNotNull(nameof(_item), nameof(_npc), nameof(_skill), nameof(_class), nameof(_sys), nameof(_skillIcon), nameof(_skillOper))]
    public static void Load()
    {
        if (_npc is not null)
        {
#pragma warning disable CS8774 // set together with _npc
            return;
#pragma warning restore CS8774
        }

        var item = Pairs("itemname.tsv");
        var npc = Pairs("npcname.tsv");
        var skill = Texts("skillname.tsv");
        var classes = Texts("classname.tsv");
        var sys = Texts("systemmsg.tsv");
        var skillIcon = new Dictionary<int, (string, int)>();
        var skillOper = new Dictionary<int, int>();
        foreach (var (id, row) in TextTable.Keyed("skillicon.tsv"))
        {
            skillIcon[id] = (row[1], TextTable.Int(row, 3));
            if (row.Length > 2 && TextTable.TryInt(row[2], out var oper)) skillOper[id] = oper;
        }
        var actions = new List<ActionInfo>();
        foreach (var (id, row) in TextTable.Keyed("actionname.tsv", columns: 5))
            actions.Add(new ActionInfo(id, row[1], row[2], TextTable.Int(row, 3), TextTable.Int(row, 4)));

        (_item, _skill, _class, _sys, _skillIcon, _skillOper, Actions) = (item, skill, classes, sys, skillIcon, skillOper, actions);
        _npc = npc;
    }

    [MemberNotNull(nameof(_quest))]
    public static void LoadQuest()
    {
        if (_quest is not null) return;

        var quest = new Dictionary<int, (string, int)>();
        foreach (var (id, row) in TextTable.Keyed("questname.tsv")) quest[id] = (row[1], TextTable.Int(row, 2));
        _quest = quest;
    }

    /// <summary>Drops every table of this folder, so that tests can read their own.</summary>
    internal static void Forget()
    {
        (_item, _npc, _skill, _class, _sys, _skillIcon, _skillOper) = (null, null, null, null, null, null, null);
        (_grade, _skillInfo, _quest, Actions) = (null, null, null, []);
        Hennas.Forget();
        NpcStrings.Forget();
        Recipes.Forget();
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
