/*
 * Checks the lookups that answer from tab-separated tables: names, skills, actions, messages, dyes
 * and recipes. WithNameTables points Names.Dir at an empty folder, a test writes its files there
 * with Table, and the first lookup reads them. Since tables are remembered for the whole process,
 * these tests share a collection that does not run in parallel, and the caches are emptied before
 * and after each. A file changed after reading shows only once DataCaches.PackInstalled has been
 * called.
 */
using Zq.Data.Common;
using Zq.Data.Zqtext;

namespace Zq.Core.Tests.Data;

/// <summary>For tests that read their own name tables: the tables belong to the process.</summary>
[CollectionDefinition("Name tables", DisableParallelization = true)]
public class NameTables;

/// <summary>A folder of its own for the tables of one test.</summary>
public abstract class WithNameTables : IDisposable
{
    /// <summary>
    /// Field initialisers run before the constructor body, so this still holds the folder that was
    /// set before the test.
    /// </summary>
    private readonly string? _before = Names.Dir;
    protected readonly string Folder = Directory.CreateTempSubdirectory("zq-names").FullName;

    protected WithNameTables()
    {
        DataCaches.ForgetAll();
        Names.Dir = Folder;
    }

    public void Dispose()
    {
        // Emptied again so that later tests do not get answers from the folder deleted here.
        DataCaches.ForgetAll();
        Names.Dir = _before;
        Directory.Delete(Folder, true);
        GC.SuppressFinalize(this);
    }

    protected void Table(string file, params string[] lines) => File.WriteAllLines(Path.Join(Folder, file), lines);
}

[Collection("Name tables")]
public sealed class NameTableTests : WithNameTables
{
    [Fact]
    public void NamesById()
    {
        // Ids are trimmed, and the later of two rows with the same id wins, so 1 is the short
        // sword. The heading and the row without an id are passed over, and a row without a name
        // gives an empty text.
        Table("itemname.tsv", "id\tname", "1\t旧剑", " 1 \t短剑\t", "2\t长弓\t新手用", "3\t盾", "4", "\t无号");
        Table("npcname.tsv", "7\t阿木\t铁匠", "8\t山狼");
        Table("skillicon.tsv", "3\tIcon.a\t2", "4\tIcon.b", "5\tIcon.c\tx\t1");
        Table("itemgrade.tsv", "1\t D ");
        Table("questname.tsv", "12\t寻药\t3", "13\t送信");

        Assert.Equal(["短剑", "长弓 新手用", "盾", "", ""], new[] { 1, 2, 3, 4, 99 }.Select(Names.Item));
        // Item joins the name and the addition with a space; ItemBase gives the name alone.
        Assert.Equal("长弓", Names.ItemBase(2));
        Assert.Equal(("阿木", "铁匠", ""), (Names.Npc(7), Names.NpcTitle(7), Names.NpcTitle(8)));
        Assert.Equal(("Icon.a", 2, 0), (Names.SkillIcon(3), Names.SkillOper(3), Names.SkillMagic(3)));
        // A missing or unreadable second number gives -1, whereas a missing third one gives 0, as
        // skill 3 shows above.
        Assert.Equal((-1, -1, 1), (Names.SkillOper(4), Names.SkillOper(5), Names.SkillMagic(5)));
        Assert.Equal("D", Names.ItemGrade(1));
        Assert.Equal(("寻药", 3, 0, ""), (Names.Quest(12), Names.QuestTab(12), Names.QuestTab(13), Names.Quest(1)));
        // No file was written for these tables, which counts as an empty table and not as an
        // error.
        Assert.Equal(("", "", null), (Names.Class(1), Names.Skill(1), Names.SkillInfo(1, 1)));
    }

    [Fact]
    public async Task APackMakesOnlyThoseTablesBeReadAgainThatItHasChanged()
    {
        Table("itemname.tsv", "1\t旧剑");
        Table("itemgrade.tsv", "1\tD");
        await Names.ReadAhead();
        var name = Names.Item(1);

        Table("itemgrade.tsv", "1\tS80");
        Table("questname.tsv", "12\t寻药");
        // Both answers are still the old ones: even the absence of questname.tsv is remembered.
        Assert.Equal(("D", ""), (Names.ItemGrade(1), Names.Quest(12)));
        DataCaches.PackInstalled();
        Assert.Equal(("S80", "寻药"), (Names.ItemGrade(1), Names.Quest(12)));
        // The same string instance shows that the unchanged item table was not read a second time.
        Assert.Same(name, Names.Item(1));
    }

    [Fact]
    public void SkillDescriptionComesFromALowerLevel()
    {
        Table("skillinfo.tsv", "5\t1\t10\t0\t40\t重击。", "5\t2\t12\t3\t40\t", "5\t3\t14\t0\t0\t", "6\t0\t0\t0\t0\t零级", "6\t1\t1\t0\t0\t");

        // Levels 3 and 2 have no description, so the text comes from level 1, while the numbers
        // stay those of level 3.
        Assert.Equal(new Names.SkillInfoRow(14, 0, 0, "重击。"), Names.SkillInfo(5, 3));
        Assert.Equal(["MP消耗 : 12", "HP消耗 : 3", "范围 : 40", "重击。"], Names.SkillTipLines(5, 2)!);
        // Only level 0 has a text here, and the search does not go down that far.
        Assert.Equal("", Names.SkillInfo(6, 1)!.Desc);
        // A level without a row of its own gives null; falling back concerns the description only.
        Assert.Null(Names.SkillTipLines(5, 4));
    }

    [Fact]
    public void ActionsListOnlyTheShownOnes()
    {
        Table("actionname.tsv", "0\t坐下\tIcon.sit\t1\t-2", "1\t跑步\tIcon.run\t1\tx", "2\t攻击\tIcon.hit\t2\t-2", "3\t短\tIcon\t1", "0\t重复\tIcon.sit\t1\t-2");

        // Running is left out for its last column, attacking for its category. Both rows with id 0
        // are listed, yet the lookup by id gives the first, unlike the item names, where the last
        // wins.
        Assert.Equal(["坐下", "重复"], Names.ActionsOf(1).Select(a => a.Name));
        Assert.Equal("坐下", Names.Action(0)!.Name);
        Assert.Null(Names.Action(3));
    }

    /// <summary>
    /// The number of parameters decides how $s12 is read. With twelve it is the twelfth; with two
    /// it is $s1 followed by a plain 2, and "p1" and "2" happen to give the same text. Markers
    /// numbered zero, or beyond the parameters, stay as they are.
    /// </summary>
    [Theory]
    [InlineData("$s1打$s2得$s12点", 12, "p1打p2得p12点")]
    [InlineData("$s1打$s2得$s12点", 2, "p1打p2得p12点")]
    [InlineData("$c1$C2$S3$s4$x1$", 3, "p1p2p3$s4$x1$")]
    [InlineData("$s0$s01", 3, "$s0$s01")]
    [InlineData("$s1", 0, "$s1")]
    public void SystemMessageMarkers(string text, int count, string expected)
    {
        Table("systemmsg.tsv", "9\t" + text);
        Assert.Equal(expected, Names.SysMsg(9, [.. Enumerable.Range(1, count).Select(n => "p" + n)]));
    }

    [Fact]
    public void ParametersAreNotFilledAgain()
    {
        Table("systemmsg.tsv", "1\t$c1对$s2说");
        Table("npcstring.tsv", "1\t$s1\t$c1，$S2", "2 没有");

        // The first parameter looks like a marker itself. Filling in one marker after another over
        // the whole text would replace it again, so the text has to be gone through once.
        Assert.Equal("$s2对$c1说", Names.SysMsg(1, ["$s2", "$c1"]));
        // A null parameter empties its marker, while a call without parameters leaves the markers
        // standing.
        Assert.Equal("对b说", Names.SysMsg(1, [null, "b"]));
        Assert.Equal("$c1对$s2说", Names.SysMsg(1));
        Assert.Equal("（讯息 77）", Names.SysMsg(77, ["x"]));
        // NPC texts keep later tabs as part of the text and fill only the s markers, so $c1 stays.
        Assert.Equal("$S2\t$c1，b", NpcStrings.Text(1, ["$S2", "b"]));
        Assert.Equal("", NpcStrings.Text(2));
    }

    [Fact]
    public void AnUnreadableFileIsTriedAgain()
    {
        Table("npcname.tsv", "7\t阿木");
        Table("classname.tsv", "0\t战士");
        var locked = Path.Join(Folder, "classname.tsv");
        using (new FileStream(locked, FileMode.Open, FileAccess.ReadWrite, FileShare.None))
        {
            // Npc fails as well, although its own file is not the locked one. Neither failure may
            // be remembered, or the lookups after the lock is released would not succeed.
            Assert.Throws<IOException>(() => Names.Npc(7));
            Assert.Throws<IOException>(() => Names.Class(0));
        }
        Assert.Equal(("阿木", "战士"), (Names.Npc(7), Names.Class(0)));
    }

    [Fact]
    public void HennasAndRecipes()
    {
        Table("hennagrp.tsv", "1\t4445\t力量纹\tIcon.h\t力+1 体-1", "2\t1\t短");
        Table("recipe.tsv", "3\t1666\t2\t57\t5000000000\t30\t60\t1:2,x:1,5:6:7,8:9000000000");

        Assert.Equal(new Hennas.Row(1, 4445, "力量纹", "Icon.h", "力+1 体-1"), Hennas.Get(1));
        Assert.Null(Hennas.Get(2));
        var recipe = Recipes.Get(3)!;
        Assert.Equal((1666, 2, 57, 5000000000, 30, 60), (recipe.BookItem, recipe.Level, recipe.Product, recipe.Count, recipe.MpCost, recipe.Rate));
        // "x:1" is not a number and "5:6:7" has three parts, so both are dropped without losing
        // the rest. Amounts may exceed 32 bits.
        Assert.Equal([new Recipes.Mat(1, 2), new Recipes.Mat(8, 9000000000)], recipe.Mats);
        Assert.Null(Recipes.Get(1));
    }
}
