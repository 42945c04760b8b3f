/*
 * Checks how an HTML page is parsed, laid out, drawn and operated. The parsing tests turn the
 * element tree into a short string with Tree and compare that. The layout tests create a Screen
 * first, go through Laid and read the page's Ops, which hold each placed piece with its rectangle,
 * text, kind, colour and action. The tests of clicks, wheel and typing let a Screen draw the page
 * in each frame instead. Expected heights are sums of a few recurring numbers: 17 for a line of
 * text, 16 for an empty one and 6 at the foot.
 */
using Zq.Engine;
using Zq.Engine.UI;
using Zq.UI.Common;
using Zq.UI.Html;

using K = Zq.UI.Html.ZqHtmlPage.K;

namespace Zq.Client.Tests.UI;

public class HtmlPageTests
{
    /// <summary>The tree as "tag(child child)", texts in quotes.</summary>
    private static string Tree(ZqHtmlPage.El el) =>
        el.Tag == null ? $"'{el.Text}'" : el.Tag + (el.Kids.Count > 0 ? $"({string.Join(" ", el.Kids.Select(Tree))})" : "");

    /// <summary>
    /// Each pair pins a rule for broken markup. A null page is a bare root, and what follows
    /// &lt;/html&gt; is dropped. A new td or tr closes the open cell, and a closing tag without its
    /// opening one is ignored. A closed title vanishes with its text, but an unclosed title or
    /// comment leaves its text on the page. Runs of blanks shrink to one, while a non-breaking
    /// blank stays. An unknown entity, or a &lt; that begins no tag, remains as written.
    /// </summary>
    [Theory]
    [InlineData(null, "root")]
    [InlineData("a<br>b</html>rest", "root('a' br 'b')")]
    [InlineData("<table><tr><td>1<td>2<tr><td>3</table>x", "root(table(tr(td('1') td('2')) tr(td('3'))) 'x')")]
    [InlineData("<font>a</b>b</font>c", "root(font('a' 'b') 'c')")]
    [InlineData("<TITLE>t</title>a<title>b", "root('a' 'b')")]
    [InlineData("<title>never closed", "root('never closed')")]
    [InlineData("a<!-- <br> -->b<?x <br> ?>c<!-- open", "root('abc<!-- open')")]
    [InlineData("1 < 2 <3> &lt;b&gt; &amp; &nothing;", "root('1 < 2 <3> <b> & &nothing;')")]
    [InlineData("&nbsp;<b> \n\t</b>", "root('\u00a0' b(' '))")]
    [InlineData("<img src=x><p>text", "root(img p('text'))")]
    [InlineData("<button value='>' action=a>1</br>2<font color=\"f00>3</font> \"4", "root(button '1' br1 '2' font('3') ' \"4')")]
    [InlineData("<font color=\"f00>1</font><button value=\">> 2 <<\">3", "root(font('1') button '3')")]
    [InlineData("<a><b>1<br>2<a>3<a>4<br>5</a>6", "root(a(b('1')) br '2' a('3') a('4' br '5') '6')")]
    public void Parses(string? html, string tree) => Assert.Equal(tree, Tree(ZqHtmlPage.Parse(html)));

    [Fact]
    public void AttributesAndColours()
    {
        // The names are looked up without regard to case, and a quote inside an unquoted value
        // belongs to it. Neither 1e99 nor NaN is accepted as a number, so whichever of the two w
        // counts, the fallback 7 comes back. An attribute without a value reads as null.
        var el = ZqHtmlPage.Parse("<table WIDTH = \"50%\" a='b c' d=e\"f checked bgcolor=\"#f00\" w=1e99 w=NaN h=12>").Kids[0];
        Assert.True(el.Pct("width"));
        Assert.Equal(50, el.Num("width", 0));
        Assert.Equal("b c", el.Get("a"));
        Assert.Equal("e\"f", el.Get("d"));
        Assert.Null(el.Get("checked"));
        Assert.Equal(7, el.Num("w", 7));
        Assert.Equal(12, el.Num("h", 7));
        // Blanks and quotes around a colour are stripped, and eight digits are red, green, blue,
        // alpha: 80 at the end is 128.
        Assert.True(ZqHtmlPage.TryColor(" \"#FF000080\" ", out var c) && c == Color.FromBytes(255, 0, 0, 128));
        Assert.True(ZqHtmlPage.TryColor("level", out _));
        // Three digits are doubled one by one: 0f8 is 00 ff 88, thus 0, 255, 136. A plain name
        // such as red is refused, though level above is known.
        Assert.True(ZqHtmlPage.TryColor("0f8", out c) && c == Color.FromBytes(0, 255, 136));
        Assert.False(ZqHtmlPage.TryColor("red", out _));
    }

    /// <summary>
    /// Lays the page out without drawing it, so that a test can read Ops and ContentHeight
    /// directly. The width is the limit for line breaks and the base for centring and percentages.
    /// </summary>
    private static ZqHtmlPage Laid(string html, float width = 200, bool ofNpc = false)
    {
        var page = new ZqHtmlPage { OfNpc = ofNpc };
        page.Load(html);
        page.Layout(width);
        return page;
    }

    [Fact]
    public void TextFlows()
    {
        using var s = new Screen();
        // Even an empty page has the 6 at its foot, which the sums further down include.
        Assert.Equal(6, Laid("").ContentHeight);

        var ops = Laid("  one two <font color=f00>three</font>").Ops;
        // Blanks at the start of the page are dropped, but the one before the coloured word stays
        // with the first run. The second run can therefore begin exactly at the right edge of the
        // first.
        Assert.Equal(["one two ", "three"], ops.Select(o => o.Text));
        Assert.Equal(0, ops[0].R.X);
        Assert.Equal(ops[0].R.Right, ops[1].R.X, 3);

        ops = Laid("<a action=x>甲</a><a action=y>乙</a>").Ops;
        // Two links without a blank between them are still set apart, so their rectangles don't
        // touch.
        Assert.True(ops[^1].R.X > ops[0].R.Right);

        // Chinese breaks anywhere, a long word stands alone, and blanks end no line.
        ops = Laid("中文字中文字中文字中文字中文字中文字中文字中文字", 100).Ops;
        Assert.True(ops.Count > 1 && ops.All(o => o.R.W <= 100));
        ops = Laid("a unbreakableunbreakableunbreakable b", 60).Ops;
        // The blank at which a line breaks belongs to neither line: "a", not "a ". The long word
        // is wider than 60 and keeps a line of its own, hence the rows at 0, 17 and 34.
        Assert.Equal(["a", "unbreakableunbreakableunbreakable", "b"], ops.Select(o => o.Text));
        Assert.Equal([0f, 17, 34], ops.Select(o => o.R.Y));

        // An NPC's page has little room for an address; a row of dashes stays one.
        Assert.All(Laid("官网:https://example.com/a/long/way/to/go", 60, ofNpc: true).Ops, o => Assert.InRange(o.R.W, 1, 60));
        Assert.Single(Laid(new string('-', 90), 60, ofNpc: true).Ops);

        // The first br ends the line of a (17), the second makes an empty line (16), then come b
        // (17) and the foot (6).
        Assert.Equal(17 + 16 + 17 + 6, Laid("a<br><br>b").ContentHeight);
        // A second br1 adds nothing, unlike a second br. A single p, below, costs as much as two
        // br.
        Assert.Equal(17 + 17 + 6, Laid("a<br1><br1>b").ContentHeight);
        Assert.Equal(17 + 16 + 17 + 6, Laid("a<p>b").ContentHeight);
        var centred = Laid("<center>ab</center>").Ops[0].R;
        Assert.Equal(100, centred.Center.X, 3);
    }

    [Fact]
    public void ControlsTakeTheirPlace()
    {
        using var s = new Screen();
        var ops = Laid("<button action=x width=0><edit length=0><edit type=NUMBER var=n><combobox list='a;b' sel=b><img><multiedit>", 600).Ops;
        // The img without a source leaves no op, so five kinds come from six controls.
        Assert.Equal([K.Button, K.Edit, K.Edit, K.Combo, K.Multi], ops.Select(o => o.Kind));
        // A width of 0 counts as none given, and the button falls back to 60 by 23. The edit
        // behind it starts at 62, which leaves a gap of 2.
        Assert.Equal((60, 23), (ops[0].R.W, ops[0].R.H));
        // A length of 0 is raised to one character; a numeric box without a length takes 18.
        Assert.Equal(1, ops[1].Max);
        Assert.True(ops[2].Numeric);
        Assert.Equal(18, ops[2].Max);
        Assert.Equal(62, ops[1].R.X);
    }

    [Fact]
    public void TablesFindTheirWidths()
    {
        using var s = new Screen();
        // Finds the outer rectangle of a table by its ground. That works because only the table
        // itself has a bgcolor in these samples, so the first fill is its own.
        static Rect Ground(string html, float width = 400) => Laid(html, width).Ops.First(o => o.Kind == K.Fill).R;

        var content = Laid("ab").Ops[0].R.W;
        // Without a width the table is as wide as its content plus 4. The next lines give half of
        // 400, then 900 cut down to the page's 400 with both columns squeezed in, then (400 - 200)
        // / 2 = 100 as the left edge.
        Assert.Equal(content + 4, Ground("<table bgcolor=333><tr><td>ab").W, 3);
        Assert.Equal(200, Ground("<table width=50% bgcolor=333><tr><td>a<td>b").W, 3);
        Assert.Equal(400, Ground("<table width=900 bgcolor=333><tr><td width=500>a<td width=500>b").W, 3);
        Assert.Equal(100, Ground("<table align=center width=200 bgcolor=333><tr><td>a").X, 3);
        // A cell wider than the page leaves nothing to centre in, and the left edge must not
        // become negative.
        Assert.Equal(0, Ground("<table align=center bgcolor=333><tr><td width=900>a").X, 3);

        // Tables in tables leave each other room.
        foreach (var inner in new[] { "", "width=100%", "width=200" })
            Assert.Equal("一行中文字", Laid($"<table><td><table cellpadding=3><td><table cellpadding=4 {inner}><td>一行中文字").Ops.Single().Text);

        // A text between the rows isn't pressed into the first column, nor does it widen that.
        Assert.Equal("一行中文字", Laid("<table width=200>一行中文字<tr><td width=20>a<td>b").Ops[0].Text);
        // The ops are the loose text, a and b, in this order. If the five characters had widened
        // the first column, b would start far to the right of 20.
        Assert.InRange(Laid("<table>一行中文字<tr><td>a<td>b").Ops[2].R.X, 5, 20);

        // The shorter cell stands in the middle, its ground fills the row.
        var ops = Laid("<table cellpadding=0 cellspacing=0><tr><td>a<br>b<br>c<td bgcolor=333>d<td valign=top>e").Ops;
        // Three lines of 17 make the row 51 high. The single line d is centred at (51 - 17) / 2 =
        // 17, and valign=top keeps e at 0.
        Assert.Equal(51, ops.First(o => o.Kind == K.Fill).R.H);
        Assert.Equal(17, ops.First(o => o.Text == "d").R.Y);
        Assert.Equal(0, ops.First(o => o.Text == "e").R.Y);
        Assert.Equal(51 + 17 + 6, Laid("<table cellpadding=0 cellspacing=0><tr><td>a<br>b<br>c</table>after").ContentHeight);
    }

    /// <summary>Below a heading as wide as the table, and beside columns whose widths fill it.</summary>
    [Theory]
    [InlineData("<table width=280><tr><td width=280>金库<tr><td>存入<td><edit width=80><td><button value=存入 width=60>")]
    [InlineData("<table width=280><tr><td width=84><edit width=80><td width=196>瓶红药水<td><button value=购买 width=60>")]
    [InlineData("<table><tr><td width=280 colspan=4>商店<tr><td>买<td><edit width=80><td>瓶<td><button value=购买 width=60>")]
    public void OnAnNpcsPageBoxesAndButtonsHaveRoom(string table)
    {
        using var s = new Screen();
        // The widths of the first row or of the text cells already use up the 280, yet the edit
        // and the button must keep the 80 and 60 they ask for.
        var ops = Laid(table, 280, ofNpc: true).Ops;
        Assert.Equal([80, 60], ops.Where(o => o.Kind is K.Edit or K.Button).Select(o => o.R.W));
    }

    /// <summary>As hand-written pages have it: other tags around rows and cells, or no cells at all.</summary>
    [Theory]
    [InlineData("<table><center><tr><td>a<td><a action=x>b</a></center></table>")]
    [InlineData("<table><tr><td>a</td>><td><a action=x>b</a></td></tr></table>")]
    [InlineData("<table> a <tr><br><a action=x>b</a></tr></table>")]
    [InlineData("<table><tr><td>a</td><a action=x><td>b</td></a></table>")]
    public void NothingInATableIsLost(string html)
    {
        using var s = new Screen();
        var ops = Laid(html).Ops;
        // Text beside a cell must come out in its place in the order, and the link must keep its
        // action even where it is wrapped around the cell instead of lying in it.
        Assert.Equal(["a", "b"], ops.Select(o => o.Text));
        Assert.Equal("x", ops[1].Action);
    }

    [Fact]
    public void BlackTextIsForALightGround()
    {
        using var s = new Screen();
        var ops = Laid("<font color=000>a<table bgcolor=fff><td>b</table><table background=missing bgcolor=333><td>c").Ops;
        var usual = Laid("a").Ops[0].Col;
        // The black font stays open over both tables. Straight on the page and on 333 it gives way
        // to the usual colour; only on the fff ground does black remain.
        Assert.Equal([usual, Color.Black, usual], ops.Where(o => o.Kind == K.Text).Select(o => o.Col));
    }

    [Fact]
    public void LinksStayLinksHoweverDeepThePage()
    {
        using var s = new Screen();
        Assert.All(Laid(string.Concat(Enumerable.Repeat("<p><a action=x><font color=f00>中</font></a>", 150))).Ops, o => Assert.Equal("x", o.Action));
    }

    /// <summary>What others write on the board may be anything. Without the page's limits these would take for ever, or all memory.</summary>
    [Fact]
    public void HostilePagesCanBeShown()
    {
        using var s = new Screen();
        static string Many(string part, int times) => string.Concat(Enumerable.Repeat(part, times));
        // Each page strains one thing: nesting, tags or comments that never end, endless
        // attributes, huge colspans, sizes that are infinite or not a number, or combining marks.
        // Both layout and drawing must come to an end and leave a finite height.
        string[] pages =
        [
            Many("<font color=f00>x", 50_000), Many("<table><tr><td>x", 20_000), Many("<table><tr><td>x<td>y", 30) + Many("word ", 50_000),
            Many("<a", 100_000), Many("<!--", 100_000), Many("<title>", 50_000), "<a " + Many("x", 200_000) + ">", "<a " + Many("x = ", 50_000) + ">",
            "<a " + Many("x=\">\" ", 50_000), "<table>" + Many("<font>", 100) + Many("<td>x", 20_000),
            "<table><tr>" + Many("<td colspan=2000000000>x", 500), "<table width=NaN cellspacing=-1e38 cellpadding=1e38><tr><td width=Infinity height=-9e99>x",
            Many("\u0300中", 30_000), "<edit width=-1e9 height=1e30><button width=1e38 height=1e38><img src=x width=1e38 height=1e38>",
        ];
        foreach (var html in pages)
        {
            var page = Laid(html);
            Assert.True(float.IsFinite(page.ContentHeight));
            s.Draw = () => page.Draw(new Rect(0, 0, 300, 300));
            s.Gui.Frame();
        }
    }

    [Fact]
    public void EveryEntryOfALongListCanBeChosen()
    {
        var said = "";
        var page = new ZqHtmlPage { OnAction = (a, _) => said = a };
        var entries = string.Join(';', Enumerable.Range(1, 90).Select(i => "n" + i));
        // In the action $c becomes the chosen entry, while the lone $ at the end names no field
        // and stays, which gives "n90 $".
        page.Load($"<edit var=e><br1><combobox var=c list=\"{entries}\"><button value=go action=\"$c $\">");
        using var s = new Screen(() => page.Draw(new Rect(100, 400, 300, 200)));
        s.Click(110, 428);
        s.Gui.Move(110, 300);
        // The wheel is turned far beyond the end. The list has to stop at its last entry, or n90
        // couldn't be clicked.
        s.Gui.Wheel(500);
        s.Gui.Frame();
        s.Gui.Click("n90");
        s.Gui.Click("go");
        Assert.Equal("n90 $", said);

        s.Click(110, 428);
        Assert.True(page.ComboOpen);
        s.Gui.Press(190, 409);              // the text box takes the press; the list closes all the same
        s.Gui.Frame();
        // This page has no Id set, so its box is registered under 页 instead; the page below with
        // the Id 板 has 板.name.
        Assert.True(TextBox.IsActive("页.e"));
        Assert.False(page.ComboOpen);
    }

    [Fact]
    public void FormsScrollingAndActions()
    {
        var actions = new List<string>();
        var page = new ZqHtmlPage { Id = "板", OnAction = (a, _) => actions.Add(a) };
        page.Load("<a action=\"go $name $pick $other\">link</a><br1><edit var=name width=80><br1><combobox var=pick list=\"甲;乙;丙\"><br1>"
            + string.Concat(Enumerable.Repeat("line<br>", 40)));
        using var s = new Screen(() => page.Draw(new Rect(100, 100, 300, 200)));

        s.Click(140, 127);
        Assert.True(TextBox.IsActive("板.name"));
        s.Gui.Type(" Ann ");
        s.Gui.Frame();
        s.Click(140, 147);
        Assert.True(page.ComboOpen);
        // Opening the list takes the keyboard from the text box.
        Assert.False(TextEdit.Focused);
        s.Gui.Click("丙");
        Assert.False(page.ComboOpen);
        s.Click(110, 108);
        // The typed name is trimmed, the choice is filled in, and $other, for which there is no
        // field, is passed on as written.
        Assert.Equal(["go Ann 丙 $other"], actions);

        s.Click(140, 147);
        s.Click(350, 250);                                   // beside the list: it closes and chooses nothing
        Assert.False(page.ComboOpen);

        s.Gui.Wheel(1);
        s.Gui.Frame();
        // One step of the wheel moves the page by 14. The text is drawn 1 below the top of its
        // line, hence the - 1.
        Assert.Equal(100 - 14, s.Gui.Drawn.First(d => d.Text == "link").Rect.Y - 1, 1);
        s.Gui.Wheel(-5);
        s.Gui.Frame();
        // A pointer that moves 5 scrolls and doesn't press the link; one that moves 3, further
        // down, still counts as a click.
        s.Drag((110, 108), (110, 113));                      // begins on the link and scrolls
        Assert.Single(actions);
        s.Gui.Frame(1);
        s.Drag((110, 108), (110, 111));
        Assert.Equal(2, actions.Count);
        s.Drag((110, 280), (110, -3000));
        Assert.False(s.Gui.Shows("link"));
        // The old page is scrolled far down by now. A newly loaded one must show itself all the
        // same, with nothing left of the forty lines.
        page.Load("short");
        s.Gui.Frame();
        Assert.Equal(2, s.Gui.Drawn.Count);
    }

    /// <summary>
    /// The samples are deep nesting around long text, deep nesting around very many cells, and a
    /// width so small that dividing by it overflows a float to infinity.
    /// </summary>
    [Theory]
    [InlineData(8, "字", 1200)]
    [InlineData(8, "<td>", 100_000)]
    [InlineData(0, "<table width=100><tr><td width=1e-44>a</table>", 1)]
    public void OddTablesLeaveTheRestOfThePageInPlace(int depth, string content, int times)
    {
        using var s = new Screen();
        static string Repeat(string text, int count) => string.Concat(Enumerable.Repeat(text, count));
        var ops = Laid($"head<br>{Repeat("<table><tr><td>", depth)}{Repeat(content, times)}{Repeat("</td></tr></table>", depth)}tail").Ops;
        Assert.Equal("tail", ops[^1].Text);
        // The sum is finite only if both edges are, so one check covers the two.
        Assert.All(ops, o => Assert.True(float.IsFinite(o.R.Right + o.R.Bottom)));
    }
}
