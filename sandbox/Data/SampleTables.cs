/*
 * Gathers the sample data of the other classes and writes each table as a tab-separated file.
 * Write sets the folder, and its local function Table saves the rows that Row formats; SkillLevels
 * spreads a skill over one row per level. IconNames separately collects the pictures that those
 * tables refer to.
 */
using System.Text;

namespace Zq.Sandbox.Data;

/// <summary>Writes the name and text tables of the sample world: the same files every time.</summary>
public static class SampleTables
{
    /// <summary>
    /// Every picture that the tables name, each once: "Icon.", a word for the motif ("sword", "skill_fire", "action_sit"), and
    /// "_i00" to "_i05" for its colouring.
    /// </summary>
    public static IReadOnlyList<string> IconNames { get; } =
    [
        .. Items.All.Select(item => item.Icon)
            .Concat(Skills.All.Select(skill => skill.Picture))
            .Concat(Actions.All.Select(action => action.Icon))
            .Concat(Dyes.All.Select(dye => dye.Icon))
            .Distinct().Order(StringComparer.Ordinal)
    ];

    /// <summary>Writes the tables into the "system" folder of the client data.</summary>
    public static void Write(string clientData)
    {
        // Does nothing if the folder exists, so Write can be repeated; each file is then
        // overwritten whole.
        var folder = Directory.CreateDirectory(Path.Join(clientData, "system")).FullName;

        Table("itemname", Items.All.Select(item => Row(item.Id, item.Name, item.Add)));
        // Ungraded items are left out. The grade is written as its letter, not its number.
        Table("itemgrade", Items.All.Where(item => item.Grade != Grade.None).Select(item => Row(item.Id, item.Grade)));
        Table("itemicon", Items.All.Select(item => Row(item.Id, item.Icon)));
        Table("npcname", Npcs.All.Select(npc => Row(npc.Id, npc.Name, npc.Title)));
        Table("classname", Classes.All.Select(character => Row(character.Id, character.Name)));
        Table("skillname", Skills.All.Select(skill => Row(skill.Id, skill.Name)));
        Table("skillicon", Skills.All.Select(skill => Row(skill.Id, skill.Picture, (int)skill.Use, skill.MagicKind)));
        Table("skillinfo", Skills.All.SelectMany(SkillLevels));
        // The last column is 0 for actions that no list shows, such as 55, and -2 for the others.
        Table("actionname", Actions.All.Select(action => Row(action.Id, action.Name, action.Icon, action.Category, action.Category == 0 ? 0 : -2)));
        Table("questname", Quests.All.Select(quest => Row(quest.Id, quest.Name, quest.Tab)));
        Table("systemmsg", SystemMessages.All.Select(message => Row(message.Id, message.Text)));
        Table("npcstring", NpcLines.All.Select(line => Row(line.Id, line.Text)));
        Table("hennagrp", Dyes.All.Select(dye => Row(dye.Symbol, dye.Item, dye.Name, dye.Icon, dye.Effect)));
        Table("recipe", Crafts.All.Select(craft =>
            Row(craft.Id, craft.Book, craft.Level, craft.Product, craft.Count, craft.Mp, craft.Rate, craft.Materials)));

        // Writes UTF-8 without a byte order mark.
        void Table(string name, IEnumerable<string> rows) =>
            File.WriteAllText(Path.Join(folder, name + ".tsv"), string.Concat(rows), new UTF8Encoding(false));
    }

    private static IEnumerable<string> SkillLevels(Skill skill)
    {
        var levels = Enumerable.Range(1, skill.Levels);
        // Enchanted levels are numbered 101 to 110 and 201 to 210, so an enchantable skill with 3
        // levels gets 23 rows, and MpAt and TextAt must accept those numbers too.
        if (skill.CanEnchant) levels = levels.Concat(Enumerable.Range(101, 10)).Concat(Enumerable.Range(201, 10));
        return levels.Select(level => Row(skill.Id, level, skill.MpAt(level), skill.Hp, skill.Range, skill.TextAt(level)));
    }

    /// <summary>
    /// Ends rows with a plain "\n" on every platform. Nothing is escaped, so a column must not
    /// contain a tab or line break.
    /// </summary>
    private static string Row(params ReadOnlySpan<object> columns) => string.Join('\t', columns) + "\n";
}
