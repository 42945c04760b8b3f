/*
 * Drives TextEdit.Draw through a headless GUI and checks the text, caret, focus and clipboard that
 * come out of scripted input. A test makes a Box, whose draw callback hands the current text to
 * the control and stores what it returns, so the text survives from frame to frame. The helpers
 * send clicks, keys or characters, and most of them then run a frame so that the next assertion
 * sees the effect. TextEdit's focus and ScreenKeyboard.Provider are static state, not part of a
 * Box.
 */
using System.Numerics;
using Zq.Engine.App;
using Zq.Engine.Devices;
using Zq.Engine.UI;

namespace Zq.Engine.Tests.UI;

public class TextEditTests
{
    /// <summary>One box at (10, 10), 200 wide, and another one below it.</summary>
    private sealed class Box : IDisposable
    {
        public string Text, Other = "";
        public int MaxLength = 100, Submits;
        public bool Shown = true;
        public readonly HeadlessGui Gui;

        public Box(string text = "", TextEdit.Kind kind = TextEdit.Kind.Plain, float height = 20)
        {
            Text = text;
            var style = new GuiStyle { FontSize = 10, WordWrap = (kind & TextEdit.Kind.Lines) != 0 };
            Gui = new HeadlessGui(draw: () =>
            {
                if (!Shown) return;
                // The field goes in and the result comes back into it, so a test that assigns Text
                // between frames acts as a program that sets the value anew.
                Text = TextEdit.Draw("a", new Rect(10, 10, 200, height), Text, MaxLength, kind, style, out var submitted);
                if (submitted) Submits++;
                Other = TextEdit.Draw("b", new Rect(10, 300, 200, 20), Other, MaxLength, kind, style, out _);
            });
            Gui.Look();
        }

        /// <summary>Presses before the character with that number, all being ideographs of 10 pixels.</summary>
        public Box At(int index)
        {
            // The box starts at x = 10, so index 2 presses x = 30, the left edge of the third
            // ideograph. With narrower characters the index is only a distance.
            Gui.Click(10 + 10 * index, 15);
            return this;
        }

        public Box Keys(params Key[] keys)
        {
            // All keys are sent before the one Frame call, so a row of them has to work in order
            // without a redraw between.
            foreach (var key in keys) Gui.KeyPress(key);
            Gui.Frame();
            return this;
        }

        public Box Keys(Modifiers modifiers, params Key[] keys)
        {
            foreach (var key in keys) Gui.KeyPress(key, modifiers);
            Gui.Frame();
            return this;
        }

        public Box Type(string text)
        {
            Gui.Type(text);
            Gui.Frame();
            return this;
        }

        public void Dispose() => Gui.Dispose();
    }

    [Fact]
    public void CaretGoesWhereThePointerAndTheKeysSay()
    {
        using var box = new Box("一二三四五");
        Assert.Equal("一二X三四五", box.At(2).Type("X").Text);
        Assert.Equal("一二三四五", box.Keys(Key.Backspace).Text);
        Assert.Equal("一二四五", box.Keys(Key.Delete).Text);
        Assert.Equal("AB一二四五", box.Keys(Key.Home).Type("AB").Text);
        Assert.Equal("AB一二四五Z", box.Keys(Key.End).Type("Z").Text);
        // Two steps back from the end pass Z and 五, so the mark lands between 四 and 五.
        Assert.Equal("AB一二四!五Z", box.Keys(Key.Left, Key.Left).Type("!").Text);
        Assert.Equal("", box.Other);
    }

    [Fact]
    public void SelectionByDragShiftAndDoubleClickIsReplaced()
    {
        using var box = new Box("一二三四五 abc");
        // From x = 20 to x = 40 is index 1 to 3, which selects 二三.
        box.Gui.Press(20, 15);
        box.Gui.Drag(40, 15);
        box.Gui.Release();
        Assert.Equal("一X四五 abc", box.Type("X").Text);
        Assert.Equal("一X四Y", box.At(3).Keys(Modifiers.Shift, Key.End).Type("Y").Text);
        box.Text = "一二三四五 abc";
        // Two presses on the same spot inside "abc" take the word without the space before it, as
        // the cut below shows.
        box.Gui.Press(66, 15);
        box.Gui.Release();
        box.Gui.Press(66, 15);
        box.Gui.Release();
        box.Gui.Frame();
        box.Keys(Modifiers.Control, Key.X);
        Assert.Equal(("一二三四五 ", "abc"), (box.Text, box.Gui.Clipboard));
        // The first paste replaces the selected text, the second goes in behind it: "abc", then
        // "abcabc".
        Assert.Equal("abcabc", box.Keys(Modifiers.Control, Key.A, Key.V, Key.V).Text);
    }

    [Fact]
    public void ANumberIsTypedOverAfterEveryClickAndWhenItWasSetAnew()
    {
        using var box = new Box("300", TextEdit.Kind.Digits);
        TextEdit.SetFocus("a");
        Assert.Equal("56", box.At(0).Type("56").Text);
        Assert.Equal("7", box.At(5).Type("7").Text);
        // A drag of 6 pixels while pressing must still count as a click that selects the whole
        // number, or 8 would be added to the 7.
        box.Gui.Press(100, 15);
        box.Gui.Drag(106, 15);
        box.Gui.Release();
        Assert.Equal("8", box.Type("8").Text);
        // Nothing is clicked here: the changed value alone makes the next digit replace all of it.
        box.Text = "300";
        Assert.Equal("9", box.Type("9").Text);
    }

    [Theory]
    [InlineData(TextEdit.Kind.Plain, "a1\r\nb\t2", "a1b2")]
    [InlineData(TextEdit.Kind.Digits, "a1\r\nb😀2", "12")]
    [InlineData(TextEdit.Kind.Lines, "a1\r\nb\t2", "a1\nb2")]
    public void PastingTakesWhatTheBoxAllows(TextEdit.Kind kind, string clipboard, string expected)
    {
        // The line break survives only with Lines, where \r\n becomes a single \n; the tab is
        // dropped in each of the three cases.
        using var box = new Box(kind: kind);
        box.Gui.Clipboard = clipboard;
        Assert.Equal(expected, box.At(0).Keys(Modifiers.Command, Key.V).Text);
    }

    [Fact]
    public void PairsAreNeverCut()
    {
        // The limit counts UTF-16 units: a, the two halves of 😀 and b make 4, so the second 😀
        // finds no room.
        using var box = new Box { MaxLength = 4 };
        Assert.Equal("a😀b", box.At(0).Type("a😀b😀").Text);
        Assert.Equal("ab", box.Keys(Key.Left, Key.Backspace).Text);
        box.Gui.Clipboard = "x😀";
        // The text has 2 units and x makes 3. The one unit left can't hold a pair, so 😀 is left
        // out whole.
        Assert.Equal("axb", box.Keys(Modifiers.Control, Key.V).Text);
        Assert.Equal("axb", box.Type("\uD83D").Type("\uDE00").Text);      // no room for both halves
    }

    [Fact]
    public void ReturnSubmitsUnlessItEndsAComposition()
    {
        using var box = new Box("甲");
        box.At(1);
        box.Gui.Compose("ni hao");
        box.Gui.Frame();
        Assert.True(box.Gui.Shows("甲ni hao"));
        Assert.Equal("甲", box.Text);
        box.Keys(Key.Backspace);            // belongs to the input method
        // The end of the composition, its text and Return come with no Box frame between them, so
        // this Return belongs to the input method and submits nothing.
        box.Gui.Compose("");
        box.Gui.Type("你好");
        box.Keys(Key.Return);
        Assert.Equal(("甲你好", 0), (box.Text, box.Submits));
        box.Keys(Key.Return);
        Assert.Equal(1, box.Submits);

        // With this set, a Return that arrives right after a composition is the user's own and
        // submits at once.
        box.Gui.InputMethodKeepsItsKeys = true;
        box.At(3).Gui.Compose("a");
        box.Gui.Compose("");
        box.Keys(Key.Return);
        Assert.Equal(2, box.Submits);

        // A composition that never says that it is over must not keep the keys for good.
        box.Gui.Compose("a");
        // The written text ends the composition, so Backspace reaches the box again and removes 啊.
        box.Type("啊").Keys(Key.Backspace);
        Assert.Equal("甲你好", box.Text);
        box.Gui.Compose("b");
        // Moving to the other box also drops the open composition; otherwise Backspace would leave
        // "xy".
        box.Gui.Click(20, 305);
        Assert.Equal("x", box.Type("xy").Keys(Key.Backspace).Other);
    }

    [Fact]
    public void CandidateWindowFollowsTheCaret()
    {
        using var box = new Box("一二三");
        Assert.Null(box.Gui.CaretBox);
        box.At(2);
        Assert.Equal(new Vector2(30, 10), box.Gui.CaretBox!.Value.Position);
        box.Keys(Key.Left);
        Assert.Equal(new Vector2(20, 10), box.Gui.CaretBox!.Value.Position);
        // Draw is no longer called for the focused box, and that alone has to give up focus and
        // caret.
        box.Shown = false;      // a window that closes without a word
        box.Gui.Frame();
        Assert.Null(box.Gui.CaretBox);
        Assert.False(TextEdit.Focused);
    }

    [Fact]
    public void LinesWrapAndScrollWithTheCaret()
    {
        using var box = new Box(kind: TextEdit.Kind.Lines, height: 45);     // three lines of 13, and not half a fourth
        box.At(0).Type(new string('字', 25)).Keys(Key.Return).Type("尾");
        Assert.Equal(new string('字', 25) + "\n尾", box.Text);
        // Twenty ideographs fill the width of 200, so 25 take two lines and 尾 stands on the third:
        // 10 + 2 * 13 = 36.
        Assert.Equal(36, box.Gui.CaretBox!.Value.Y);
        box.Keys(Key.Return).Type("末");        // a fourth line: the text moves up
        Assert.Equal(36, box.Gui.CaretBox!.Value.Y);
        // Three lines up keep the column behind the first character, and the text scrolls back
        // until the first line is at 10 again.
        box.Keys(Key.Up, Key.Up, Key.Up).Type("X");
        Assert.Equal("字X字", box.Text[..3]);
        Assert.Equal(10, box.Gui.CaretBox!.Value.Y);
    }

    [Fact]
    public void OfALongTextTheEndIsSeenAndAClickLandsInTheLineUnderIt()
    {
        using var box = new Box("一\n二\n三\n四", TextEdit.Kind.Lines, height: 39);
        // Without focus the end is in view, lines two to four. The press at y = 15 therefore hits
        // 二, and x = 60 lies past its end.
        Assert.Equal("一\n二X\n三\n四", box.At(5).Type("X").Text);
        box.Gui.Click(20, 305);     // into the other one
        box.Gui.Frame();
        // Four lines in a height of three are moved up by one: 10 - 13 = -3.
        Assert.Equal(-3, box.Gui.Find(box.Text)!.Value.Rect.Y);
    }

    [Fact]
    public void PasswordShowsDotsAndGivesNothingAway()
    {
        using var box = new Box("密码12", TextEdit.Kind.Password);
        box.At(0).Keys(Modifiers.Control, Key.A, Key.C);
        Assert.Equal("", box.Gui.Clipboard);
        Assert.True(box.Gui.Shows("****"));
        Assert.False(box.Gui.Shows("密码12"));
    }

    [Fact]
    public void TypingReachesNoGameKeys()
    {
        using var box = new Box();
        // Only the key down is sent, so W is still held when the click gives the box the focus and
        // hides it from the game.
        box.Gui.Send(new InputEvent(InputKind.KeyDown) { Key = Key.W });
        box.Gui.Frame();
        Assert.Equal(1, Input.Vertical);
        box.At(0);
        Assert.Equal((0f, false), (Input.Vertical, Input.Held(Key.W)));
    }

    /// <summary>He runs with W held and clicks the box. What he types from then on is his, by key or by input method.</summary>
    [Fact]
    public void AKeyThatWasHeldBeforeWritesNothing()
    {
        using var box = new Box();
        Strike(Key.W, "", repeat: false);
        box.Gui.Frame();
        box.At(0);
        // Repeats of the W held since before the click write nothing, and a Shift pressed
        // meanwhile doesn't change that.
        Strike(Key.W, "w");
        Strike(Key.LeftShift, "", repeat: false);
        Strike(Key.W, "W");
        Strike(Key.A, "a", repeat: false);
        Strike(Key.A, "a");
        // This repeat brings no text, and must not cause the 你 sent later without a key to be
        // swallowed in its place.
        Strike(Key.W, "");                  // not every system sends a text for each
        box.Gui.Compose("ni");
        box.Gui.Compose("");
        box.Gui.Send(new InputEvent(InputKind.Text) { Text = "你" });
        // Once released, W is an ordinary key: the fresh press and its repeat both write.
        box.Gui.Send(new InputEvent(InputKind.KeyUp) { Key = Key.W });
        Strike(Key.W, "w", repeat: false);
        Strike(Key.W, "w");
        box.Gui.Frame();
        Assert.Equal("aa你ww", box.Text);

        void Strike(Key key, string text, bool repeat = true)
        {
            box.Gui.Send(new InputEvent(InputKind.KeyDown) { Key = key, Repeat = repeat });
            if (text != "") box.Gui.Send(new InputEvent(InputKind.Text) { Text = text });
        }
    }

    /// <summary>An input method keeps the keys that make its marks, and may lose the release of one that was held.</summary>
    [Theory]
    [InlineData(Key.Left, Key.None, "，")]
    [InlineData(Key.LeftShift, Key.None, "？")]
    [InlineData(Key.W, Key.Return, "w")]
    public void WhatIsTypedBehindAHeldKeyIsWritten(Key held, Key then, string text)
    {
        using var box = new Box();
        box.Gui.Send(new InputEvent(InputKind.KeyDown) { Key = held });
        box.Gui.Frame();
        box.At(0);
        // Another key pressed in between makes the later repeat of W count as typing, even though
        // no release was seen.
        if (then != Key.None) box.Gui.KeyPress(then);
        box.Gui.Send(new InputEvent(InputKind.KeyDown) { Key = held, Repeat = true });
        box.Gui.Send(new InputEvent(InputKind.Text) { Text = text });
        box.Gui.Frame();
        Assert.Equal(text, box.Text);
    }

    /// <summary>
    /// Provider and session in one object, so the test can change the text and status that the box
    /// reads and see whether it was hidden.
    /// </summary>
    private sealed class Phone : IScreenKeyboard, IScreenKeyboardSession
    {
        public string Text { get; set; } = "";
        public ScreenKeyboardStatus Status { get; set; }
        public bool Hidden;

        public IScreenKeyboardSession Open(string text, bool numberPad, bool lines, bool secret)
        {
            Text = text;
            return this;
        }

        public void Hide() => Hidden = true;
    }

    [Fact]
    public void BoxFollowsTheKeyboardOnTheScreen()
    {
        var phone = new Phone();
        ScreenKeyboard.Provider = phone;
        try
        {
            using var box = new Box("5", TextEdit.Kind.Digits) { MaxLength = 3 };
            box.At(0);
            phone.Text = "12a345";
            box.Gui.Frame();
            // Letters go before the length is cut: "12a345" becomes "12345", then "123". Cutting
            // first would leave only "12".
            Assert.Equal("123", box.Text);
            phone.Status = ScreenKeyboardStatus.Done;
            box.Gui.Frame();
            Assert.Equal((false, true), (TextEdit.Focused, phone.Hidden));
        }
        finally
        {
            // The provider is static, so it must be cleared even after a failed assertion, or
            // later tests would open this phone.
            ScreenKeyboard.Provider = null;
        }
    }
}
