/*
 * Plays presses, server packets and passing time against a running game and checks which requests
 * leave it. Click splits a press into down and up so that packets can arrive in between, while
 * Lead brings the game to the wanted window by mixing steps of the hand with packets. The tests
 * share _rig and the list _sent, which must be emptied between checks because many assertions
 * count its entries. Skip moves the game forward; the tests that depend on Clock also install
 * their own time and advance it by hand.
 */
using Zq.Engine.Devices;

namespace Zq.Client.Tests.Boot;

// A press counts for what the player saw, and a quick hand loses none.
public sealed partial class DeedTests
{
    /// <summary>
    /// Builds a new Hands at each access, so nothing stored in one instance carries over to the
    /// next step.
    /// </summary>
    private Hands Hand => new(_rig.Game.Gui);

    /// <summary>A click of a twelfth of a second; the packets come while the button is down.</summary>
    private void Click(string button, string meanwhile = "")
    {
        Hand.Press(button);
        _rig.Game.Skip(0.08f);
        // Arrives between press and release, which lets a test change what lies under the button
        // in the middle of a click.
        Receive(meanwhile);
        _rig.Game.Gui.Release();
        // The release needs a frame to take effect; callers read _sent as soon as Click returns.
        _rig.Game.Gui.Frame();
    }

    /// <summary>
    /// Steps are cut at a comma with a blank, so a packet given here must not contain that pair.
    /// "&lt;- 90 D=2, SP 650" would receive the packet and then do "SP 650"; several packets after
    /// one arrow are parted by semicolons.
    /// </summary>
    private void Lead(string steps)
    {
        foreach (var step in Parts(steps, ", "))
            if (step.StartsWith("<-")) Receive(step[2..]);
            else Hand.Do(step);
    }

    /// <summary>
    /// For each question the same button is tried when too fresh, when old enough, and when
    /// question and click fall into one frame. The running count in _sent goes 0, 1, 1, 2.
    /// </summary>
    [Fact]
    public void AQuestionThatHasJustComeIsNotAnswered()
    {
        foreach (var (question, button) in new[]
        {
            ("39 S=小满 D", "同意"), ("70 D=501", "同意"), ("2C D S=小满 S=青云", "同意"), ("FE:001A S=小满", "同意"), ("FE:00BF S=小满 D=2", "同意"),
            ("83 S=小满", "同意"), ("BB D S=小满", "确定"), ("F3 D=1510 D=0 D=0 D=501", "确定"), ("00 me D=1 D D=0 D D=0 D=0 D=0 D=0", "回到村庄"),
        })
        {
            Receive(question);
            // With the 0.08 seconds that Click holds the button, the release comes about 0.13
            // seconds after the question, which must still be too early.
            _rig.Game.Skip(0.05f);
            Click(button);
            Expect("nothing", question);
            _rig.Game.Skip(1);
            // The place is noted while the button is drawn. The slow frame below presses before
            // anything new has been drawn, so the button could not be looked up by its text then.
            var at = _rig.Game.Gui.Find(button)!.Value.Rect.Center;
            Click(button);
            Assert.True(_sent.Count == 1, question);

            // A slow frame brings the question and the whole click.
            foreach (var packet in Parts(question, ";")) _rig.S.Net.Receive(Packet(packet));
            _rig.Game.Gui.Press(at.X, at.Y);
            _rig.Game.Gui.Release();
            _rig.Game.Skip(0.3f);
            // Still the one request from before: the click that came along with the question added
            // none.
            Assert.True(_sent.Count == 1, question);
            _rig.Game.Skip(1);
            Click(button);
            Assert.True(_sent.Count == 2, question);
            _sent.Clear();
        }
    }

    /// <summary>
    /// The bag's button is pressed and released, and the question arrives with no frame run by the
    /// test in between. The click that follows at once must not answer it, so the bag's request is
    /// the only one.
    /// </summary>
    [Fact]
    public void NorIsAQuestionThatComesWhileTheHandIsBusy()
    {
        _rig.Game.Skip(1);
        Hand.Press("道具");
        _rig.Game.Gui.Release();
        Receive("39 S=小满 D");
        Click("同意");
        Expect("14", "the bag's button");
    }

    /// <summary>Steps and packets that lead there, the button, and the packet that puts another thing, or another price, under the same button.</summary>
    [Theory]
    [InlineData("", "19 D=501 S=<a~action=\"bypass~-h~pay\">好</a>", "好", "19 D=501 S=<a~action=\"bypass~-h~all\">好</a>")]
    [InlineData("", "7B C=1 8*{S} S=<a~action=\"bypass~_bbsbuy\">付费100</a>", "付费…", "7B C=1 8*{S} S=<a~action=\"bypass~_bbsbuy\">付费900</a>")]
    [InlineData("系统, 邮件箱", "FE:00AB D=35 D D S=小满 S=货款 S D=1 药水×40 D Q=5 D D=0", "付款收取",
        "FE:00AB D=36 D D S=小满 S=货款 S D=1 药水×40 D Q=900000 D D=0")]
    [InlineData("", "70 D=501; 14 D=501 H=1 长剑×1; 1B H=1 H D=8 D=101 Q=1 H H D H B26", "确定", "1B H=1 H D=9 D=600 Q=1 H H D H B26")]
    [InlineData("", "DD D=3 D=0 D=80 D=90 D=-1", "制作", "DD D=5 D=0 D=80 D=90 D=-1")]
    [InlineData("", "FE:002C D=3 D=1 D=9801 D=801 D C D C D D=4 Q=60 Q=9 C Q=90", "小麦", "FE:002C D=3 D=1 D=9801 D=801 D C D C D D=4 Q=60 Q=1 C Q=90")]
    [InlineData("", "FE:0068 C D=17 Q=1000 D=600 长剑×1", "刷新", "FE:0068 C D=18 Q=1000 D=600 短弓×1")]
    [InlineData("", "FE:0090 D=83 S S S D D D D D=0 D=1 D D=0", "血盟报名", "FE:0090 D=84 S S S D D D D D=0 D=1 D D=0")]
    [InlineData("<- 5F D=1 D=0 D=103 D=22 C=0 C; 18 me D=1 D=13 D=90000, 技能, [火球], 技能强化, <- FE:002A D=22 D=103 D D D=2 D=104 D=203, first +4",
        "FE:005E D=0 D=22 D=104 D=500 D=80 D D=57 D=900 D=0 D=0", "技能强化", "FE:005E D=0 D=22 D=104 D=500 D=80 D D=57 D=90000 D=0 D=0")]
    [InlineData("<- 90 D=2 D=1 D=22 D=4 D=9 D=650 D, SP 650", "91 D=21 D=3 D=400 D D=0", "学习", "91 D=22 D=4 D=90000 D D=0")]
    [InlineData("<- F5 C C C C Q D=33 H=1 D=330 H H Q=10, [皮甲]", "F5 C C C C Q D=33 H=1 D=330 H H Q=10", "试穿", "F5 C C C C Q D=33 H=1 D=330 H H Q=90")]
    [InlineData("<- EE Q=50000 D=3 D D=4 D=600 Q=10 Q=500 D D=6 D=700 Q=10 Q=700 D, 染料 10 个　费用 700",
        "E4 D=6 D=700 Q=10 Q=700 D=1 Q=50000 6*{D C}", "确定", "E4 D=6 D=700 Q=10 Q=9000 D=1 Q=50000 6*{D C}")]
    [InlineData("<- FE:0074 D=1 D=9131 Q=500, [短弓], ○ 地 150", "FE:0074 D=1 D=9131 Q=500", "确定", "FE:0074 D=1 D=9131 Q=9000")]
    public void APressIsForWhatWasThereBeforeAndAtItsRelease(string steps, string before, string button, string after)
    {
        Lead(steps);
        // The first pass swaps the content while the button is down, the second just before the
        // press. Both must send nothing, since the button looks the same but stands for something
        // else.
        foreach (var isDown in new[] { true, false })
        {
            Receive(before);
            _rig.Game.Skip(1);
            _sent.Clear();
            if (!isDown) Receive(after);
            Click(button, meanwhile: isDown ? after : "");
            Expect("nothing", button);
        }
        // After a second the new content counts as seen, and the same click works. The check is
        // for some request rather than one, as buttons such as 付款收取 send two.
        _rig.Game.Skip(1);
        Click(button);
        Assert.NotEmpty(_sent);
    }

    /// <summary>The packet comes a twentieth of a second before the press, and again while the button is down.</summary>
    [Theory]
    [InlineData("", "19 D=501 S=<a~action=\"bypass~-h~pay\">好</a>", "好", "")]
    [InlineData("", "7B C=1 8*{S} S=<a~action=\"bypass~_bbsbuy\">好</a>", "好", "")]
    [InlineData("", "D0 D=44 D D D D=1 D=8 C B26 H H D=600 D H Q H=0 B24 D=710 H Q=6 H=0 B24", "交换", "")]
    [InlineData("系统, 邮件箱, 寄件箱", "", "收件箱", "FE:00AA D D=1 D=35 S=货款 S=小满 D D=900 D D D D=0 D=0 D")]
    [InlineData("<- 90 D=2 D=1 D=22 D=4 D=9 D=650 D, SP 650", "", "学习", "91 D=22 D=4 D=650 D D=0")]
    [InlineData("<- F5 C C C C Q D=33 H=1 D=330 H H Q=10, [皮甲], wait", "", "试穿", "F6 D=0; F5 C C C C Q D=33 H=1 D=330 H H Q=10")]
    [InlineData("道具, drag 道具清单 out", "7B C=1 8*{S} S=<br><br>这一页盖住了道具清单的格子<a~action=\"bypass~_bbsbuy\">好</a>", "好",
        "21 H=1 H=3 长剑×1")]
    public void APressIsLostToNothingThatThePlayerDidNotMean(string steps, string shown, string button, string after)
    {
        Lead(steps);
        Receive(shown);
        _rig.Game.Skip(1);
        _sent.Clear();
        // An empty after means that the same packet is repeated, here and again during the click.
        // Rows with an after of their own get it once, before the press.
        Receive(after == "" ? shown : after);
        _rig.Game.Skip(0.05f);
        // The text is matched by its beginning and the full drawn text is then pressed; if several
        // begin alike, the one drawn last is taken.
        Click(_rig.Game.Gui.Drawn.Last(drawn => drawn.Text.StartsWith(button)).Text, meanwhile: after == "" ? shown : "");
        Assert.Single(_sent, request => request != "50");   // what was learnt is looked up
    }

    /// <summary>
    /// The first click trades. The second comes right after the bag's update, which frees the pale
    /// button, and must not trade again. The third follows a further second later and counts, hence
    /// 1, 0, 1.
    /// </summary>
    [Fact]
    public void WhoPressesAPaleButtonDoesNotPayAgainWithTheAnswer()
    {
        Receive("D0 D=44 D D D D=1 D=8 C B26 H H D=600 D H Q H=0 B24 D=710 H Q=6 H=0 B24");
        foreach (var requests in new[] { 1, 0, 1 })
        {
            _rig.Game.Skip(1);
            if (requests == 0) Receive("21 H=1 H=2 木材×74");
            Click("交换");
            Assert.Equal(requests, _sent.Count);
            _sent.Clear();
        }
    }

    /// <summary>It was asked for: that the old one was closed while it was on its way takes nothing back.</summary>
    [Fact]
    public void AListBringsItsWindowUpThoughTheOldOneHasJustBeenClosed()
    {
        // Each pair is a list packet and a text that its window shows. The list must open the
        // window, stay hidden after the close, and open it again at once without any time skipped.
        foreach (var (list, shown) in new[]
        {
            ("FE:00B7 D=0 Q D=31 H=0", "购买清单"), ("D0 D=44 D D D D=0", "所需物品"), ("F5 C C C C Q D=33 H=0", "试穿"), ("90 D=0 D=0", "技能学习"),
            ("E9 Q D=3 H=0", "买"), ("FE:0086 D=0", "领取"), ("D2 D=62 Q D=0", "寄出"), ("FE:0068 C D=17 Q D=600 长剑×1", "出价"),
        })
        {
            Receive(list);
            Hand.Do("close");
            Hand.Do("hides " + shown);
            Receive(list);
            Hand.Do("shows " + shown);
            Hand.Do("close");
        }
    }

    /// <summary>Every answer shows what is left of the player's money, which no press is about.</summary>
    [Theory]
    [InlineData("19 D=501")]
    [InlineData("7B C=1 8*{S}")]
    public void SixLinksAtFiveASecondAllGoOut(string page)
    {
        string Page(int money) => $"{page} S=金币~{money:N0}" + string.Concat("甲乙丙丁戊己".Select(link => $"<br><a~action=\"bypass~-h~{link}\">{link}</a>"));
        Receive(Page(1040));
        _rig.Game.Skip(1);
        foreach (var link in "甲乙丙丁戊己")
        {
            // The argument is worked out before the press, so _sent holds the earlier links only:
            // the sums run 1040, 1020, 1000, 980, 960, 940. At the fourth click the number loses a
            // digit, and the links must still count as unchanged.
            Click($"{link}", meanwhile: Page(1040 - 20 * _sent.Count));
            _rig.Game.Skip(0.08f);
        }
        Expect(string.Join(';', "甲乙丙丁戊己".Select(link => $"23 S={link}")), page);
    }

    /// <summary>Else the rest of a page that was asked for before would free a link that nobody has answered, and it would be paid twice.</summary>
    [Fact]
    public void ABoardPageInPartsIsOneAnswer()
    {
        // Three packets, numbered 101 to 103, make up one page; the text is in the first and the
        // others are empty.
        var page = string.Join(';', ((string[])["101\b<a~action=\"bypass~_bbsbuy\">付钱</a>", "102\b", "103\b"]).Select(part => $"7B C=1 8*{{S}} S={part}"));
        Receive(page);
        foreach (var tab in (string[])["商店", "传送", "商店"]) Hand.Do(tab);
        Receive(page);
        Hand.Do("付钱");
        // Three requests are open here: two tabs and the payment. Were each part counted as an
        // answer, this one page would settle all three and the next press would pay again.
        Receive(page);
        Hand.Do("付钱");
        Expect("23 S=_bbsgetfav; 23 S=_bbsloc; 23 S=_bbsgetfav; 23 S=_bbsbuy", "a slow line");
        Receive(page);
        // The fourth page since the tabs were pressed. Three belong to the tabs and this one to
        // the payment, so the link is free again.
        Receive(page);
        Hand.Do("付钱");
        Expect("23 S=_bbsbuy", "its own answer");
    }

    /// <summary>In a slow frame the keys come before there is a box. Return only leaves the one that asks how many shall go.</summary>
    [Fact]
    public void WhatIsTypedWithThePressIsForTheBoxThatItOpens()
    {
        foreach (var step in (string[])["道具", "[药水]"]) Hand.Do(step);
        _sent.Clear();
        var gui = _rig.Game.Gui;
        // Press, release, typing and Return all precede the frame. The second round must find 摧毁
        // usable again, and its 7 rather than the earlier 5 is what 确定 sends.
        foreach (var typed in (string[])["5", "7"])
        {
            _rig.Game.Skip(1);
            var button = gui.Find("摧毁")!.Value.Visible.Center;
            gui.Press(button.X, button.Y);
            gui.Release();
            gui.Type(typed);
            gui.KeyPress(Key.Return);
            gui.Frame();
        }
        Expect("nothing", "Return");
        Hand.Do("确定");
        Expect("60 D=9600 Q=7", "确定");

        // With the box gone the same keys reach the chat: Return, the text, Return, again within a
        // single frame. The leading # picks the channel and is not sent.
        gui.KeyPress(Key.Return);
        gui.Type("#ab");
        gui.KeyPress(Key.Return);
        gui.Frame();
        Expect("49 S=ab D=3", "the chat");
    }

    /// <summary>
    /// 小满 is the confirmed target when 远远 is tapped and the server refuses with 1F. Expelling or
    /// handing over the lead must then do nothing instead of falling back on 小满, until he is tapped
    /// himself.
    /// </summary>
    [Fact]
    public void WhoTappedAMemberOutOfReachExpelsNobodyElse()
    {
        var now = DateTime.UtcNow;
        // The lambda captures the variable, so adding to now later moves the game's clock.
        Clock.Use(() => now);
        Receive("4E me D D=2 D=501 S=小满 8*{D} D D D D D=0 D=777 S=远远 8*{D} D D D D D=0; B9 D=501 H D; 05 D=900 D=57 here D Q=1");
        Lead("动作, 远远, <- 1F, twice [捡起]");
        _sent.Clear();
        now += TimeSpan.FromSeconds(5);
        Lead("twice [驱逐队员], twice [移交队长]");
        Expect("nothing", "the refusal");
        Lead("小满, twice [驱逐队员]");
        Expect("1F D=501 here C=0; 45 S=小满", "his choice");
    }

    [Fact]
    public void WhoIsStunnedMayHammerHisSword()
    {
        var now = DateTime.UtcNow;
        Clock.Use(() => now);
        Receive("44 D=1 D=5 D=9101 B20");
        _rig.Game.Skip(1);
        // One answer for each click, the empty one leaving the fourth unanswered. Four clicks send
        // and the fifth, 1.9 seconds later, is held back, which makes four requests for five
        // clicks.
        foreach (var refusal in (string[])["1F", "1F", "62 D=113 D=0", ""])
        {
            Click("F6");
            Receive(refusal);
            _rig.Game.Skip(0.1f);
            if (refusal.StartsWith("62")) now += TimeSpan.FromSeconds(1);
        }
        now += TimeSpan.FromSeconds(1.9);
        Click("F6");    // nothing has answered the last one: the line may be slow
        Expect(string.Join(';', Enumerable.Repeat("19 D=9101 D=0", 4)), "the sword");
    }

    [Fact]
    public void AMacroThatDrawsTheSwordPlaysOnceForADoubleClick()
    {
        Receive("E8 D C C=1 C D=12 S=换剑 S= S= C=3 C=1 C C=5 D=9101 C=0 S; 44 D=4 D=5 D=12 D");
        _rig.Game.Skip(1);
        // The answer after the first click shows the sword in hand, so a second run of the macro
        // would put it away again. One request for two clicks proves that it didn't run twice.
        for (var press = 0; press < 2; press++)
        {
            Click("F6");
            _rig.Game.Skip(0.08f);
            Receive("21 H=1 H=2 D=9101 D=101 D Q=1 H=0 H H=1 B42");
        }
        _rig.Game.Skip(0.5f);
        Expect("19 D=9101 D=0", "the double click");

        // One that puts it away and draws it again means both, though the line is slow.
        Receive("E8 D=1 C C=1 C D=12 S=换剑 S= S= C=3 C=2 C C=5 D=9101 C=0 S C C=5 D=9101 C=0 S");
        _rig.Game.Skip(1);
        Click("F6");
        // No answer arrives during these frames, yet both commands of the macro must go out.
        for (var i = 0; i < 3; i++) _rig.Game.Skip(0.2f);
        Expect("19 D=9101 D=0; 19 D=9101 D=0", "the macro");
    }

    [Fact]
    public void FiveClicksASecondAllCount()
    {
        Receive("45 D=1 D=1 D=2 D=9600 B20");
        _rig.Game.Skip(1);
        for (var shot = 1; shot <= 5; shot++)
        {
            // The count of 魂弹 falls from 1999 to 1995 while the button is down; such a change in
            // the bag must not cost the player a shot.
            Click("F3", meanwhile: $"21 H=1 H=2 魂弹×{2000 - shot}");
            _rig.Game.Skip(0.08f);
        }
        Expect(string.Join(';', Enumerable.Repeat("19 D=9600 D=0", 5)), "the shortcut");

        // What the player opens himself is no surprise to him.
        Click("系统");
        Click("邮件箱");
        Expect("D0:0067", "the menu");
        Click("写信");
        Expect("D0:0065", "the tab");
    }
}
