/*
 * Draws a control on a test Screen and checks that its text fits the place it was given. Shown
 * measures the last drawn text against its own rectangle, at the font size it was drawn with, and
 * returns it so that a test can compare how it was shortened. A number may be reduced to a larger
 * unit or left out whole, but not cut among its digits.
 */
using Zq.Engine;
using Zq.Engine.UI;
using Zq.UI.Common;
using Zq.UI.Windows;

namespace Zq.Client.Tests.UI;

/// <summary>Texts that are longer than their place.</summary>
public sealed class TextFitTests
{
    /// <summary>The uppermost text, which must lie inside its rectangle.</summary>
    private static string Shown(Action draw, bool wraps = false)
    {
        using var screen = new Screen(draw);
        // Texts of one character are passed over, so a lone sign drawn later is not taken for the
        // text under test.
        var drawn = screen.Gui.Drawn.Last(d => d.Text.Length > 1);
        var style = new GuiStyle { FontSize = drawn.FontSize };
        if (wraps) Assert.InRange(new GuiStyle(style) { WordWrap = true }.CalcHeight(drawn.Text, drawn.Rect.W), 0, drawn.Rect.H + 3);
        else Assert.InRange(style.CalcSize(drawn.Text).X, 0, drawn.Rect.W + 0.5f);
        Assert.InRange(drawn.FontSize, 7, 12);
        return drawn.Text;
    }

    /// <summary>
    /// The remainder is dropped, not rounded: 99,999,999,999 is 99999.99 million and reads 99999M.
    /// </summary>
    [Theory]
    [InlineData(50_000_000, "50000K")]
    [InlineData(250_000_000, "250000K")]
    [InlineData(99_999_999_999, "99999M")]
    [InlineData(long.MaxValue, "9223372T")]
    public void ACellKeepsTheLeadingDigits(long count, string text) =>
        Assert.Equal(text, Shown(() => ZqGui.ItemCell(new Rect(0, 0, 34, 34), null, count)));

    /// <summary>
    /// A list of numbers ends after a whole entry, while a name gives up its middle to keep the
    /// number behind it. A character such as 𠀀 takes two UTF-16 units, so a cut may not fall
    /// between them.
    /// </summary>
    [Theory]
    [InlineData("1234567/1500000", 35, "1.2M/1.5M")]
    [InlineData("11 22 33 44 55 66 77 88 99", 45, "11 22 33 44 …")]
    [InlineData("1,2,3,4,5,6,7,8,9,10,11,12", 45, "1,2,3,4,5,6,…")]
    [InlineData("一二三四五六七八九十\n二\n三", 45, "一二三… 二 三")]
    [InlineData("1,999,999,999", 30, "1999M")]
    [InlineData("很长很长的一个名字 ×1,234,567", 80, "很长很…字 ×1,234,567")]
    [InlineData("𠀀𠀁𠀂𠀃𠀄𠀅𠀆𠀇 12.50%", 60, "𠀀𠀁…𠀇 12.50%")]
    public void WordsGiveWayBeforeNumbers(string text, float width, string shown) =>
        Assert.Equal(shown, Shown(() => ZqGui.Center(new Rect(0, 0, width, 14), text)));

    [Fact]
    public void TitlesParagraphsAndTypedNumbersStayWhole()
    {
        const string title = "个人商店（出售） - 八个字的摊主名字", typed = "999999999999999";
        const string words = "+16 传说中被古龙祝福过的见习骑士用黑曜石双刃短剑\n按「强化」开始";
        Assert.Equal(title, Shown(() => ZqGui.Window(new Rect(0, 0, 263, 100), title, out _)));
        Assert.Equal(words, Shown(() => ZqGui.ParagraphCenter(new Rect(0, 0, 238, 30), words), wraps: true));
        Assert.Equal(typed, Shown(() => TextBox.Draw(new Rect(0, 0, 80, 17), "数", typed, 15, numeric: true)));
    }

    [Fact]
    public void AChatLineIsNotCutWithinANumber()
    {
        using var store = new TempPreferences();
        var (chat, words) = (new ChatWnd(store.Open()), new string('卖', 29));
        chat.Add(0, words + "250000000000 金币");
        using var screen = new Screen(chat.Draw);
        Assert.True(screen.Gui.Shows(words + "…"));
    }
}
