/*
 * Writes the generated sample tables into a temporary folder and reads them back through the same
 * lookups that the game uses. The constructor writes first, then empties the caches and points
 * Names.Dir at the "system" folder inside. The tests walk the lists from which the tables were
 * made and compare each entry with what the lookup returns, so a column out of place or a row lost
 * on the way shows up.
 */
using Zq.Data.Common;
using Zq.Data.Zqtext;
using Zq.Sandbox.Data;

namespace Zq.Core.Tests.Data;

/// <summary>The generated tables, read by the game's own readers.</summary>
[Collection("Name tables")]
public sealed class SampleTablesTests : IDisposable
{
    private readonly string? _before = Names.Dir;
    private readonly string _data = Directory.CreateTempSubdirectory("zq-sample").FullName;

    public SampleTablesTests()
    {
        SampleTables.Write(_data);
        // The tables are process-wide, so rows remembered from another folder would answer in
        // place of the new ones.
        DataCaches.ForgetAll();
        Names.Dir = Path.Join(_data, "system");
    }

    public void Dispose()
    {
        DataCaches.ForgetAll();
        Names.Dir = _before;
        Directory.Delete(_data, true);
    }

    [Fact]
    public void EveryRowArrives()
    {
        // An item without a grade has an empty text in the table, not the word None.
        Assert.All(Items.All, item =>
            Assert.Equal((item.Name, item.Grade == Grade.None ? "" : item.Grade.ToString()), (Names.ItemBase(item.Id), Names.ItemGrade(item.Id))));
        Assert.All(Npcs.All, npc => Assert.Equal((npc.Name, npc.Title), (Names.Npc(npc.Id), Names.NpcTitle(npc.Id))));
        Assert.All(Classes.All, character => Assert.Equal(character.Name, Names.Class(character.Id)));
        Assert.All(Quests.All, quest => Assert.Equal((quest.Name, quest.Tab), (Names.Quest(quest.Id), Names.QuestTab(quest.Id))));
        // Asked without parameters, SysMsg leaves the markers in the text, so it can be compared
        // with the source as it stands.
        Assert.All(SystemMessages.All, message => Assert.Equal(message.Text, Names.SysMsg(message.Id)));
        Assert.All(NpcLines.All, line => Assert.Equal(line.Text, NpcStrings.Text(line.Id)));
        Assert.All(Dyes.All, dye => Assert.Equal(dye.Item, Hennas.Get(dye.Symbol)!.DyeItem));
        Assert.All(Skills.All, skill =>
        {
            Assert.Equal((skill.Name, skill.Picture, (int)skill.Use, skill.MagicKind),
                (Names.Skill(skill.Id), Names.SkillIcon(skill.Id), Names.SkillOper(skill.Id), Names.SkillMagic(skill.Id)));
            // Only the first and the last level are tried; a level without a row would give null
            // and fail.
            Assert.All([1, skill.Levels], level => Assert.NotEmpty(Names.SkillTipLines(skill.Id, level)!));
        });
        Assert.All([1, 2, 3, 4, 5], category => Assert.NotEmpty(Names.ActionsOf(category)));
    }

    [Fact]
    public void CraftsUseItemsThatExist()
    {
        Assert.All(Crafts.All, craft =>
        {
            var recipe = Recipes.Get(craft.Id)!;
            // Needed on its own, because a recipe without materials would pass the next check
            // unnoticed.
            Assert.NotEmpty(recipe.Mats);
            // An unknown id gives an empty name, so a name that is not empty shows that the item
            // exists.
            Assert.All([recipe.BookItem, recipe.Product, .. recipe.Mats.Select(material => material.Item)], id => Assert.NotEqual("", Names.Item(id)));
        });
    }
}
