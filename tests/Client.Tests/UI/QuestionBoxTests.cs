/*
 * Runs the confirm box, a button that asks twice and the restart window on a Screen, and records
 * what their callbacks report when captions are clicked in quick succession.
 */
using Zq.Engine;
using Zq.State.Chat;
using Zq.State.Combat;
using Zq.State.Prompts;
using Zq.UI.Common;
using Zq.UI.Windows;

namespace Zq.Client.Tests.UI;

public class QuestionBoxTests
{
    [Fact]
    public void Questions_are_answered_one_after_the_other()
    {
        var prompts = new PromptState { Confirms = { new() { Text = "要决斗吗？" }, new() { Msg = new SystemMessageInfo { Id = 77 } } } };
        List<bool> answers = [];
        // Remove returns false for a question that is already gone, so a repeated answer would
        // show up as an extra false in the list.
        var box = new ConfirmBox { OnAnswer = (ask, yes) => answers.Add(prompts.Confirms.Remove(ask) && yes) };
        using var screen = new Screen(() => box.Draw(prompts));

        Assert.True(screen.Gui.Shows("要决斗吗？"));
        screen.Gui.Click("确定");
        screen.Gui.Click("确定");   // a double click answers one question
        Assert.True(screen.Gui.Shows("（讯息 77）"));
        screen.Gui.Click("取消");
        Assert.Equal([true, false], answers);
        Assert.Equal(default, box.ScreenRect);
    }

    [Fact]
    public void A_double_click_only_arms_a_button_that_asks_twice()
    {
        var (arm, done) = (new Arm<int>(), 0);
        using var screen = new Screen(() => done += Kit.Armed(new Rect(0, 0, 80, 24), ref arm, 1, "删除", "确定删除") ? 1 : 0);

        // Clicks in quick succession only arm the button. After a second's wait the next one
        // fires, and the last finds it unarmed again.
        for (var i = 0; i < 3; i++) screen.Click(40, 12);
        Assert.Equal(0, done);
        screen.Gui.Frame(1);
        screen.Click(40, 12);
        screen.Click(40, 12);
        Assert.Equal(1, done);
        Assert.True(screen.Gui.Shows("删除"));
    }

    [Fact]
    public void A_restart_point_goes_out_once_and_another_only_when_the_server_has_not_answered()
    {
        List<int> picks = [];
        var box = new RestartWnd { OnPick = picks.Add };
        box.Show(new DeathInfo { CanTeleport = true, ToFortress = true });
        using var screen = new Screen(box.Draw);

        screen.Gui.Click("回到要塞");
        screen.Gui.Click("回到要塞");
        // The second click on the fortress is swallowed. After six seconds without an answer
        // another choice goes out.
        screen.Gui.Frame(6);
        screen.Gui.Click("回到村庄");
        Assert.Equal([3, 0], picks);
        Assert.Equal(69, box.ScreenRect.H);
    }
}
