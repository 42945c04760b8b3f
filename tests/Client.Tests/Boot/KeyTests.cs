/*
 * Checks whether a key reaches the text box, a question or the game's hotkeys. EnterWorld builds
 * the rig and replaces the HUD's slot handler, so _slots holds the numbers of the slots that keys
 * have triggered, while _sent holds the packets that went out. Stroke presses keys and runs one
 * frame. A test must build _rig before anything else, since Gui and Dispose both go through it.
 */
using Zq.Engine.App;
using Zq.Engine.Devices;
using Zq.Engine.UI;
using Zq.UI.Common;
using Zq.UI.Hud;

namespace Zq.Client.Tests.Boot;

/// <summary>Who gets a key: the box that is being written in, and only without one the game.</summary>
public sealed class KeyTests : IDisposable
{
    private readonly List<string> _sent = [];
    private readonly List<int> _slots = [];
    private WorldRig _rig = null!;

    private HeadlessGui Gui => _rig.Game.Gui;

    public void Dispose() => _rig.Dispose();

    private void EnterWorld()
    {
        _rig = new WorldRig(pace: 0);
        _rig.SilenceServer();
        Gui.Frame(1);   // the character's name was typed just now
        _rig.Find<HudView>("战斗画面").OnSlot = _slots.Add;
        // Last, so that nothing sent on the way into the world is recorded.
        Listen();
    }

    private void Listen() => _rig.S.Net.Sending = body => _sent.Add(Convert.ToHexString(body));

    /// <summary>
    /// All the keys given fall into the same frame; keys that need a frame each take a call each.
    /// </summary>
    private void Stroke(params ReadOnlySpan<Key> keys)
    {
        foreach (var key in keys) Gui.KeyPress(key);
        Gui.Frame();
    }

    [Fact]
    public void WritingEndsWithAPressOnTheWorldAndNoKeyOfItIsAHotkey()
    {
        EnterWorld();
        Stroke(Key.Return, Key.D1);      // one slow frame
        // A drag with button 1 leaves the box its keys, so the digit after it is still text; the
        // plain click further down takes them away.
        Gui.Press(900, 200, button: 1);
        Gui.Frame();
        Gui.Drag(950, 200);
        Gui.Release(1);
        Stroke(Key.D1);
        Assert.Equal(("聊天输入", 0), (TextEdit.Focus, _slots.Count));
        Gui.Click(900, 200);
        Assert.False(TextEdit.Focused);

        foreach (var bar in (string[])["F1", "阿石"])
        {
            Stroke(Key.Return);
            Gui.Click(bar);
            Assert.False(TextEdit.Focused);
        }

        // A quick hand presses Return before the last letter's key is up.
        Stroke(Key.Return);
        // Goes down and is never let go, so W is still held when Return closes the chat. It
        // belonged to the text, and no 0F packet may come of it.
        Gui.Send(new InputEvent(InputKind.KeyDown) { Key = Key.W });
        Gui.Frame();
        _sent.Clear();
        Stroke(Key.Return);
        Gui.Frame();
        Assert.DoesNotContain(_sent, packet => packet.StartsWith("0F"));

        _rig.Game.Press("系统");
        _rig.Game.Press("按键宏(Alt+R)");
        _rig.Game.Press("新增");
        _rig.Game.Fill("名字", "1", 80, 6);
        Assert.True(TextEdit.Focused);
        Gui.Click(1000, 200);
        Stroke(Key.D1);
        // The one slot comes from this last digit, which shows that the hotkeys do work and that
        // no digit before it got through to them.
        Assert.Equal((false, 1), (TextEdit.Focused, _slots.Count));
    }

    [Theory]
    [InlineData("FE:00E5 D=1", "D0:0094 S=12")]
    [InlineData("FE:0083 D=7", "D0:004F D=0 S=12 D=7")]
    public void AQuestionForATextTakesTheKeysAndReturnAnswersIt(string question, string answer)
    {
        EnterWorld();
        _rig.Receive(question);
        // Return on the empty box must send nothing, as the single packet expected below proves.
        // In the second case that packet also hands back the 7 from the question.
        Stroke(Key.Return);
        Stroke(Key.D1);
        Stroke(Key.D2);
        Stroke(Key.Return);
        Assert.Equal([Convert.ToHexString(Core.Tests.Packets.PacketText.Build(answer))], _sent);
        Assert.Empty(_slots);
    }

    [Fact]
    public void AQuestionOverTheFormKeepsItsKeysFromIt()
    {
        _rig = new WorldRig(enter: false);
        _rig.ToCharacters();
        _rig.Game.Press("创造角色");
        _rig.Game.UntilShown("上一页");
        _rig.Receive("FE:00E5 D=1");
        // The question gets a second on the screen before the first key.
        Gui.Frame(1);
        Listen();
        Stroke(Key.D1);
        Stroke(Key.Left);
        Stroke(Key.Escape);
        Stroke(Key.Escape);
        // Neither Left nor two Escapes may turn the form's page, and the digit may not show up in
        // it.
        Assert.True(Gui.Shows("上一页") && Gui.Shows("*") && !Gui.Shows("1"));
        Assert.Empty(_sent);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhoeverWasWritingDoesNotAnswerTheOfflinePopupUnread(bool betweenLines)
    {
        EnterWorld();
        Stroke(Key.Return, Key.D1);
        if (betweenLines) Stroke(Key.Return);
        _rig.S.Net.Close("");
        while (!Gui.Shows("你已离线")) Gui.Frame();
        Stroke(Key.Return);
        Assert.True(Gui.Shows("你已离线"));
        // The Return before this came too soon after the popup to count as an answer. After a
        // second he has had time to read it, and the same key closes it.
        Gui.Frame(1);
        Stroke(Key.Return);
        Assert.False(Gui.Shows("你已离线"));
    }

    /// <summary>He writes in a page's box, and the server closes the page or sends another. After a moment or a press he has seen it.</summary>
    [Theory]
    [InlineData("7B C=0 8*{S} S=", false)]
    [InlineData("7B C=1 8*{S} S=别的", true)]
    public void WhatIsWrittenInABoxThatTheServerTakesAwayIsNoHotkey(string taken, bool pressed)
    {
        EnterWorld();
        _rig.Receive("7B C=1 8*{S} S=数目<br1><edit\tvar=n\twidth=200>");
        _rig.Game.Fill("数目", "1", 20, 22);
        Assert.True(TextEdit.Focused);
        Stroke(Key.D2);
        _rig.Receive(taken);
        // Both keys must go nowhere: the digit uses no slot, and Return does not open the chat, or
        // a box would have the focus below.
        Stroke(Key.D1);
        Stroke(Key.Return);
        Assert.Equal((false, 0), (TextEdit.Focused, _slots.Count));
        if (pressed) Gui.Click(900, 200);
        else Gui.Frame(1);
        Stroke(Key.D1);
        Assert.Equal([0], _slots);
    }

    /// <summary>Nor does it answer the question that comes meanwhile.</summary>
    [Fact]
    public void AHeldDigitUsesItsSlotOnce()
    {
        EnterWorld();
        foreach (var repeat in (bool[])[false, true, true])
        {
            // Each repeat carries its text as well, so a held 1 could write itself into the
            // question that has come up meanwhile. The answer must be "2" alone, and slot 0 is
            // used once, by the first press.
            Gui.Send(new InputEvent(InputKind.KeyDown) { Key = Key.D1, Repeat = repeat, Text = "1" });
            Gui.Frame();
            _rig.Receive("FE:00E5 D=1");
        }
        Stroke(Key.D2);
        Stroke(Key.Return);
        Assert.Equal([0], _slots);
        Assert.Equal([Convert.ToHexString(Core.Tests.Packets.PacketText.Build("D0:0094 S=2"))], _sent);
    }

    /// <summary>The system repeats a key that is held.</summary>
    [Fact]
    public void AHeldReturnOpensTheChatOnce()
    {
        EnterWorld();
        foreach (var repeat in (bool[])[false, true, true])
        {
            Gui.Send(new InputEvent(InputKind.KeyDown) { Key = Key.Return, Repeat = repeat });
            Gui.Frame();
        }
        Assert.Equal("聊天输入", TextEdit.Focus);
    }
}
