/*
 * Checks what is typed or stored as a command, from the reading of one line to its effect in the
 * world. Lines, the repeating of spells and the editing of macros are tested on their own, with
 * the time handed in as a number. The last two tests start a world and go through chat, windows
 * and shortcut keys.
 */
using Zq.Boot;
using Zq.Engine.Devices;
using Zq.State.Macros;
using Zq.State.Objects;
using Zq.State.Shortcuts;

namespace Zq.Client.Tests.Boot;

public class CommandTests
{
    /// <summary>
    /// The last value is what chat makes of the line, null where it is the same as in a macro.
    /// Shortcuts are counted through bars of twelve from 0: bar 2, place 3 is 12 + 2 = 14.
    /// </summary>
    [Theory]
    [InlineData("/SIT", "Action 0 ", null)]
    [InlineData("/action 12", "Action 12 ", null)]
    [InlineData("/action 挥手", "Nothing 0 ", null)]
    [InlineData("/invite", "Action 7 ", null)]
    [InlineData("/invite  Anna ", "Invite 0 Anna", null)]
    [InlineData("/useshortcut 2 3", "Shortcut 14 ", null)]
    [InlineData("/useshortcut 2", "Nothing 0 ", null)]
    [InlineData("/UseSkillForce Wind Strike", "SkillForce 0 Wind Strike", null)]
    [InlineData("//heal all", "Send 0 //heal all", null)]
    [InlineData("/Time now", "Unknown 0 /time", "User 77 ")]
    [InlineData(".cast 3", "Say 0 .cast 3", "Send 0 .cast 3")]
    public void A_line_is_read_as_its_command(string line, string inMacro, string? otherwiseInChat)
    {
        Assert.Equal(inMacro, Told(TextCommand.OfMacro(line)));
        Assert.Equal(otherwiseInChat ?? inMacro, Told(TextCommand.OfChat(line)));

        static string Told(TextCommand command) => $"{command.Does} {command.Number} {command.Text}";
    }

    [Fact]
    public void A_spell_repeats_after_each_cast_until_its_cooldown_is_in_the_way()
    {
        var repeat = new AutoRepeat();
        repeat.Start(skill: 5, target: 1, now: 10);
        repeat.SeeCast(5, hitTimeMs: 2000, now: 10);
        // The cast ends at 12, and 12.05 is too soon for the next try; the cooldown of 3 seconds
        // doesn't count yet and the repeat lives on. At 12.15 a rest of 0.04 is let pass.
        Assert.False(repeat.Next(12.05, cooldownLeft: 3, moving: false));
        Assert.True(repeat.Next(12.15, cooldownLeft: 0.04, moving: false));

        repeat.SeeCast(5, hitTimeMs: 2000, now: 12.2);
        // The second cast ended at 14.2. Now 0.1 seconds of cooldown are still left, which ends
        // the repeat: Skill is back to 0.
        Assert.False(repeat.Next(14.4, cooldownLeft: 0.1, moving: false));
        Assert.Equal(0, repeat.Skill);
    }

    [Fact]
    public void A_spell_that_is_never_cast_is_tried_four_times_and_only_in_idle_time()
    {
        var repeat = new AutoRepeat();
        repeat.Start(skill: 5, target: 1, now: 0);
        repeat.SeeCast(6, hitTimeMs: 1000, now: 0);
        repeat.SeeCast(7, hitTimeMs: 0, now: 0);     // a potion
        var times = Enumerable.Range(0, 40).Select(step => step * 0.25);
        // Another spell fills the first second, so the first try comes at 1.5. He walks from 2
        // until just before 3, and the next comes at 3.25, then one each half second. After the
        // fourth the repeat gives up.
        Assert.Equal([1.5, 3.25, 3.75, 4.25], times.Where(now => repeat.Next(now, 0, moving: now is >= 2 and < 3)).ToList());
        Assert.Equal(0, repeat.Skill);
    }

    [Fact]
    public void Editing_a_macro_keeps_the_commands_that_came_without_a_line()
    {
        var macro = new Macro();
        macro.Cmds.AddRange([new() { Type = MacroType.Skill, D1 = 8 }, new() { Type = MacroType.Item, D1 = 57 }, new() { Type = MacroType.Skill, D1 = 9 }]);
        var text = "/action 3\n" + MacroText.JoinAll(macro, _ => "").Replace("57", "58");
        // The text was made with empty names. In the second round the names are known, so the same
        // commands would now be written differently; the old lines must still be recognised, with
        // the changed item and the new first line in their places.
        foreach (var name in new Func<int, string>[] { _ => "", id => $"技{id}" })   // the names came while he was editing
            Assert.Equal(
                [(MacroType.Action, 3), (MacroType.Skill, 8), (MacroType.Item, 58), (MacroType.Skill, 9)],
                MacroText.ParseEdited(text, macro, _ => 0, name).Select(cmd => (cmd.Type, cmd.D1)));
    }

    [Fact]
    public void Lines_of_NPCs_are_hidden_in_sight_or_not()
    {
        using var world = new WorldRig(enter: false);
        // Has to be set before the world is entered. The line of a person must still show, or
        // hiding everything would pass too.
        Shell.Preferences.Set("聊天不显示NPC台词", 1);
        world.Enter();
        world.Receive("30 D=999 D=0 D D=-1 S=远处的话", "4A D=998 D=0 S=阿路 D=0 S=人话");
        Assert.Equal((false, true), (world.Game.Gui.Shows("远处的话"), world.Game.Gui.Shows("阿路：人话")));
    }

    [Fact]
    public void Slash_commands_and_a_written_macro_reach_the_server()
    {
        using var world = new WorldRig();
        var (game, s) = (world.Game, world.S);
        Type("/attack");
        Type("/trade");
        Type("/target 没有人");
        string[] refusals = ["先选一个目标", "先选一个玩家再交易", "按键宏：附近没有「没有人」"];
        Assert.Equal(refusals, world.Screen.LastNotices.Where(refusals.Contains));   // the server's welcome may come in between
        Type("/target 阿石");
        game.Until(() => s.World.All.GetValueOrDefault(s.Target.MyTargetId) is PlayerObject { Name: "阿石" }, "the target");

        game.Press("系统");
        game.Press("按键宏(Alt+R)");
        game.Press("新增");
        game.Press("储存");
        game.UntilShown("请输入按键宏的名字");
        game.Press("取消");
        game.Press("新增");
        // The blanks around the name are cut off: further down the button is found as "休息".
        game.Gui.Type(" 休息 ");
        game.Fill("指令（一行一条，最多 12 行）", "/sit", 20, 40);
        game.Press("储存");
        game.Press("休息");
        game.Press("放快捷栏");
        game.Press("F9");
        // F9 is the ninth key, and slots count from 0.
        game.Until(() => s.Shortcuts.Slots.GetValueOrDefault(8)?.Type == ShortcutType.Macro, "the shortcut");
        game.Skip(1);
        game.Press("F9");
        game.Until(() => s.World.Me!.Sitting, "sitting");

        game.Skip(1);   // the buttons move up when the macro ends
        game.Press("删除");
        game.Skip(1);
        game.Press("确定删除");
        game.UntilShown("按键宏 0/48");

        // The first Return opens the chat line and the second sends it. The frame between them
        // lets the line open before the text comes.
        void Type(string line)
        {
            game.Gui.KeyPress(Key.Return);
            game.Frame();
            game.Gui.Type(line);
            game.Gui.KeyPress(Key.Return);
            game.Frame();
        }
    }
}
