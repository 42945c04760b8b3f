/*
 * Checks that text measuring and line breaking agree with each other: widths add up, TextLines
 * cuts where expected, and a text given its own measured width needs no extra line.
 */
using Zq.Engine.Graphics;
using Zq.Engine.UI;

namespace Zq.Engine.Tests.UI;

public class TextMeasuringTests
{
    [Theory]
    [InlineData(11, false)]
    [InlineData(17, true)]
    public void WidthsAddUp(int size, bool bold)
    {
        var style = new GuiStyle { FontSize = size, Bold = bold };
        float W(string s) => style.CalcSize(s).X;
        // Parts must sum to the whole within three decimals, which holds only if a space counts at
        // the end of a part too.
        Assert.Equal(W("ab") + W(" ") + W("c 中"), W("ab c 中"), 3);
        Assert.True(W("a ") > W("a"));
        Assert.Equal(size, W("中"), 3);
    }

    [Theory]
    [InlineData("一二三四五", 30, "一二三|四五")]
    [InlineData("一二三，四", 30, "一二|三，四")]            // no line begins with a comma
    [InlineData("one two three", 50, "one two|three")]
    [InlineData("one  two", 25, "one|two")]
    [InlineData("012345678901", 30, "01234|56789|01")]      // no break anywhere: cut where it's full
    [InlineData("a\n\nb\n", 100, "a||b|")]
    [InlineData("", 100, "")]
    [InlineData("攻击abc防御", 40, "攻击abc|防御")]
    public void WrapsAtSpacesAndBetweenIdeographs(string text, float width, string expected)
    {
        var lines = new List<string>();
        // Next must succeed before Start and End are read. Spaces at a break belong to neither
        // line, so "one  two" gives "one" and "two".
        var cut = new TextLines(text, 10, false, width);
        while (cut.Next()) lines.Add(text[cut.Start..cut.End]);
        Assert.Equal(expected, string.Join('|', lines));
    }

    [Fact]
    public void TextFitsIntoItsOwnWidth()
    {
        // A measured width slightly too small would wrap the last piece and make CalcHeight a line
        // taller.
        var style = new GuiStyle { FontSize = 13, WordWrap = true };
        foreach (var text in new[] { "一二三四五六七", "Hello, world", "等级 85 / 99" })
            Assert.Equal(style.CalcSize(text).Y, style.CalcHeight(text, style.CalcSize(text).X));
    }
}
