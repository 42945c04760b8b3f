/*
 * Checks the dialog of a non-player character from its HTML to the action that a click sends. Some
 * tests parse a page with NpcPage alone and compare its items; the others let NpcDialogView draw
 * it and then find, click, drag or type on the screen. Show sets a page and runs a frame, which
 * must happen before Find can give a place. Actions and log lines go into two lists that are
 * shared by the steps of a test.
 */
using Zq.Client.Tests.UI;
using Zq.Engine;
using Zq.Engine.App;
using Zq.Engine.Scenes;
using Zq.UI.Common;
using Zq.UI.NpcDialog;

namespace Zq.Client.Tests.Hud;

public sealed class NpcDialogTests : IDisposable
{
    private readonly Screen _screen = new();
    private readonly HeadlessGui _gui;
    private readonly NpcDialogView _view = new SceneObject("dialog").Add<NpcDialogView>();
    private readonly List<string> _actions = [], _log = [];

    /// <summary>
    /// The view's second callback argument is dropped; the tests compare the action text alone.
    /// </summary>
    public NpcDialogTests() => (_gui, _screen.Draw, _view.OnAction, _view.Log) = (_screen.Gui, _view.Draw, (action, _) => _actions.Add(action), _log.Add);

    public void Dispose() => _screen.Dispose();

    private void Show(string html, string title = "")
    {
        _view.Show(title, html);
        _gui.Frame();
    }

    /// <summary>
    /// Each expected string is the list of items joined by "|". An item shows its text and then the
    /// marks that apply: centred, gold for the level colour, &gt; with its action, row, line,
    /// picture with size, and "to" with the index of the first item after a table, or -1 if the
    /// table isn't closed. So "p 0x0 to 3" covers items 1 and 2. In the row with value=2 value=3,
    /// tag and attribute names match in any case, the later value wins, and the button without an
    /// action leaves no item.
    /// </summary>
    [Theory]
    [InlineData("<title>x</title>", "（空白页）")]
    [InlineData("a\r\nb &lt;c&gt;<!-- <br> --><BR1>d</html>e", "a b <c>|d")]
    [InlineData("a <font color=level>b</font><br>c<p><font color='#zz'>d", "a b gold|c|d")]
    [InlineData("<center>a<center>b</center>c</center></center>d", "ab centred|c centred|d")]
    [InlineData("a<a action=\"bypass -h x\"> b<font color=LEVEL>c </a><a>d</a>", "a|bc >bypass -h x|d gold")]
    [InlineData("<button action=a value=1><tr><td><button ACTION='b' value=2 value=3></td></tr><button value=4>", "1 >a row 0|3 >b row 1")]
    [InlineData("<td background=t height=32><img src=i><td>a</td>b</td>c", "ab centred t 256x32|c")]
    [InlineData("<td background=t height=32><center>a</center></td>b<br><center>c</center>d", "a centred t 256x32|b|c centred|d")]
    [InlineData("<table background=p><table>a</table><td background=t>b</td></table>c", "p 0x0 to 3|a|b centred t 256x20|c")]
    [InlineData("<table background=p width=90>a", "p 90x0 to -1|a")]
    [InlineData("<tr><td>等级</td><td>价格</td></tr><tr><td>10</td><td>2500</td></tr>", "等级　价格|10　2500")]
    [InlineData("<tr><td>红宝石<br1>100 金币</td><td>蓝宝石<br>9,000 金币</td></tr>", "红宝石|100 金币|蓝宝石|9,000 金币")]
    [InlineData("<a action=a>甲<br>x<a action=b>乙</a>y<a action=c>丙", "甲 >a|x|乙 >b|y|丙 >c")]
    [InlineData("<a action=x><td background=t height=32>a</a></td>b", "centred t 256x32|a >x|b")]
    [InlineData("<tr><button action=a value='>'><button action=b value='&lt;'></tr><button action=c>", "> >a row 1|< >b row 1|>c row 2")]
    [InlineData("<tr><button action=a value=1><br><button action=b value=2></table><button action=c>", "1 >a row 1|2 >b row 1 line 1|>c row 2")]
    [InlineData("<tr><td><p><button action=a value=1></p></td><td><button action=b value=2></tr>", "1 >a row 1|2 >b row 1")]
    [InlineData("<铁匠> 等级<20<hr>5<font color=000000>0", "<铁匠> 等级<20|50")]
    [InlineData("<img src=i width=NaN height=-4><img src=j width=1e99 height=x>", "i 0x0|j 0x0")]
    public void PagesBecomeItems(string html, string items) => Assert.Equal(items, string.Join('|', new NpcPage(html).Items.Select(item => string.Concat(
        item.Text, item.Center ? " centred" : "", item.Color == new Color(1, 0.8f, 0.25f) ? " gold" : "", item.Action != null ? " >" + item.Action : "",
        item.Row >= 0 ? $" row {item.Row}" : "", item.LineOfCell > 0 && item.Row > 0 ? $" line {item.LineOfCell}" : "",
        item.Img != null ? $" {item.Img} {item.ImgW}x{item.ImgH}" : "", item.PanelEnd != 0 ? $" to {item.PanelEnd}" : "").Trim())));

    [Fact]
    public void TheTitleStaysUntilAnotherComes()
    {
        Show("a", "守卫");
        // An empty title keeps the old one. A title tag in the page goes before the title passed
        // in, and is stripped of tags, comments and outer spaces.
        Show("b");
        Assert.Equal("守卫", _view.Title);
        Show("<title> <b>告示</b><!-- x --></title>c", "守卫");
        Assert.Equal("告示", _view.Title);
        // An empty page closes the dialog, and its area becomes empty too.
        Show("");
        Assert.Equal((false, default), (_view.Visible, _view.Area));
    }

    [Fact]
    public void ALongLinkGrowsWiderAndThenHigher()
    {
        // The first label fits on one line when its link is made wider. The second is too long for
        // that and wraps to three or four lines of 14 pixels. Both keep font size 11 instead of
        // shrinking.
        string wide = new string('远', 18) + "12,500", high = new string('远', 60) + "12,500";
        Show($"<a action=a>{wide}</a><a action=b>{high}</a>");
        var (first, second) = (_gui.Find(wide)!.Value, _gui.Find(high)!.Value);
        Assert.Equal((11, 24, 11), (first.FontSize, first.Rect.H, second.FontSize));
        Assert.InRange(second.Rect.H, 3 * 14, 4 * 14);

        // The input box makes the page a form. A label that is far too long for its button of 200
        // must keep its letters at 11 there as well.
        Show($"<edit var=n><button action=b value={high} width=200>");
        Assert.Equal(11, _gui.Find(high)!.Value.FontSize);
    }

    /// <summary>What is written into a page's box goes out with its button, and a picture behind a link doesn't take it away.</summary>
    [Theory]
    [InlineData("血盟名称：<edit var=name width=100><br><button value=创立 action='found $name'>", "found 石门")]
    [InlineData("<table background=t width=200 height=300><tr><td>去哪里？</td></tr><tr><td><a action=go>创立</a></td></tr></table>", "go")]
    [InlineData("<a action=go><img src=t width=250 height=340></a><edit var=name>", "go")]
    [InlineData("<a action=go><img src=t width=250 height=340></a>", "go")]
    public void APageThatIsMoreThanAListCanBeUsed(string html, string sent)
    {
        Show(html);
        // This label is on the first page alone. The box follows it, so a click 20 pixels to its
        // right gives the box the focus.
        if (_gui.Find("血盟名称：") is { } label)
        {
            _gui.Click(label.Rect.Right + 20, label.Rect.Center.Y);
            _gui.Type("石门");
            // The typed text needs a frame to arrive before the button puts it in place of $name.
            _gui.Frame();
        }
        // Where no such text is shown, the link is a picture, and the middle of the dialog lies on
        // it.
        if (_gui.Shows("创立")) _gui.Click("创立");
        else _gui.Click(_view.Area.Center.X, _view.Area.Center.Y);
        Assert.Equal([sent], _actions);
    }

    [Fact]
    public void ALinkInAFormIsUnderlined()
    {
        Show("<font color=LEVEL>城门</font> <a action=x>打开</a><edit var=n>");
        // An underline is a drawn rectangle one pixel high whose middle lies within the text. The
        // coloured word without a link must have none.
        bool HasLine(string text) => _gui.Drawn.Any(d => d.Rect.H == 1 && _gui.Find(text)!.Value.Rect.Contains(d.Rect.Center));
        Assert.Equal((false, true), (HasLine("城门"), HasLine("打开")));
    }

    /// <summary>
    /// A single short line needs no layout, even in a cell and with a break after it. Two lines,
    /// two rows or one long sentence do.
    /// </summary>
    [Theory]
    [InlineData("标题", false)]
    [InlineData("<tr><td>标题<br></td></tr>", false)]
    [InlineData("第一条<br>第二条", true)]
    [InlineData("<tr><td>药水</td></tr><tr><td>卷轴</td></tr>", true)]
    [InlineData("报名请找左边的管理员，时间是每天晚上八点，胜者得到一千金币。", true)]
    public void MoreThanAShortCaptionOnABackgroundIsLaidOut(string content, bool needs) =>
        Assert.Equal(needs, new NpcPage($"<table background=t width=200 height=90>{content}</table>").NeedsLayout);

    [Fact]
    public void ARowOfTooManyButtonsGoesOnBelow()
    {
        // Thirty buttons ask for 200 each. They shrink, but not below 40, and what doesn't fit
        // goes on below.
        Show("<tr>" + string.Concat(Enumerable.Range(10, 30).Select(i => $"<button action=a{i} value=第{i}层地下城 width=200>")));
        Assert.InRange(_gui.Find("第10层地下城")!.Value.Rect.W, 40, 100);

        // Four buttons of 65 do fit, so their long labels must not push the last one to another
        // line.
        Show("<tr>" + string.Concat("甲乙丙丁".Select(c => $"<button action=a value=说话之岛村庄广场{c} width=65>")));
        Assert.Equal(_gui.Find("说话之岛村庄广场甲")!.Value.Rect.Y, _gui.Find("说话之岛村庄广场丁")!.Value.Rect.Y);
    }

    [Fact]
    public void ButtonsOfARowShareItAndADragPressesNone()
    {
        // Sixty lines make the page higher than the dialog, so that there is something to scroll.
        var lines = string.Concat(Enumerable.Range(0, 60).Select(i => $"行{i}<br>"));
        Show($"<tr><button action=a value=甲 back=none><button action=b value=乙 back=none></tr><a action=c>丙</a>{lines}");
        Rect first = _gui.Find("甲")!.Value.Rect, second = _gui.Find("乙")!.Value.Rect, link = _gui.Find("丙")!.Value.Rect;
        // The rectangle of a text lies one ButtonMargin inside its button on each side. A gap of 6
        // between two buttons therefore shows as 6 plus two margins, and the link's button is 200
        // wide.
        Assert.Equal((first.Y, first.Right + 6 + 2 * ZqGui.ButtonMargin, 200), (second.Y, second.X, link.W + 2 * ZqGui.ButtonMargin));
        _gui.Click("乙");

        _gui.Press(link.Center.X, link.Center.Y);
        // The drag begins and ends on the link. It must scroll the page by its 8 pixels and leave
        // the link unpressed, so "b" from the click before stays the one action.
        _gui.Drag(link.Center.X, link.Center.Y - 8);
        _gui.Release();
        _gui.Frame();
        Assert.Equal(link.Y - 8, _gui.Find("丙")!.Value.Rect.Y);
        Assert.Equal(["b"], _actions);
        // Two buttons lack the same picture over several frames, and it is reported once.
        Assert.Equal(["对话框缺按钮图：none"], _log);

        DragThumb();
        // The same again with an input box, since a form must scroll by its bar too.
        Show("<edit var=name>" + lines);
        DragThumb();

        void DragThumb()
        {
            _gui.Frame();
            // A point on the scroll bar's thumb while the page is at its top. Pulled to the bottom
            // edge, it must bring the last line into view.
            _gui.Press(_view.Area.Right - 14, _view.Area.Y + 70);
            _gui.Drag(_view.Area.Right - 14, _view.Area.Bottom);
            _gui.Release();
            _gui.Frame();
            Assert.True(_gui.Shows("行59"));
        }
    }
}
