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

    public NpcDialogTests() => (_gui, _screen.Draw, _view.OnAction, _view.Log) = (_screen.Gui, _view.Draw, _actions.Add, _log.Add);

    public void Dispose() => _screen.Dispose();

    private void Show(string html, string title = "")
    {
        _view.Show(title, html);
        _gui.Frame();
    }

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
    [InlineData("<img src=i width=NaN height=-4><img src=j width=1e99 height=x>", "i 0x0|j 0x0")]
    public void PagesBecomeItems(string html, string items) => Assert.Equal(items, string.Join('|', new NpcPage(html).Items.Select(item => string.Concat(
        item.Text, item.Center ? " centred" : "", item.Color == new Color(1, 0.8f, 0.25f) ? " gold" : "", item.Action != null ? " >" + item.Action : "",
        item.Row >= 0 ? $" row {item.Row}" : "",
        item.Img != null ? $" {item.Img} {item.ImgW}x{item.ImgH}" : "", item.PanelEnd != 0 ? $" to {item.PanelEnd}" : "").Trim())));

    [Fact]
    public void TheTitleStaysUntilAnotherComes()
    {
        Show("a", "守卫");
        Show("b");
        Assert.Equal("守卫", _view.Title);
        Show("<title> <b>告示</b><!-- x --></title>c", "守卫");
        Assert.Equal("告示", _view.Title);
        Show("");
        Assert.Equal((false, default), (_view.Visible, _view.Area));
    }

    [Fact]
    public void ALongLinkGrowsWiderAndThenHigher()
    {
        string wide = new string('远', 18) + "12,500", high = new string('远', 60) + "12,500";
        Show($"<a action=a>{wide}</a><a action=b>{high}</a>");
        var (first, second) = (_gui.Find(wide)!.Value, _gui.Find(high)!.Value);
        Assert.Equal((11, 24, 11), (first.FontSize, first.Rect.H, second.FontSize));
        Assert.InRange(second.Rect.H, 3 * 14, 4 * 14);
    }

    [Fact]
    public void ButtonsOfARowShareItAndADragPressesNone()
    {
        var lines = string.Concat(Enumerable.Range(0, 60).Select(i => $"行{i}<br>"));
        Show($"<tr><button action=a value=甲 back=none><button action=b value=乙 back=none></tr><a action=c>丙</a>{lines}");
        Rect first = _gui.Find("甲")!.Value.Rect, second = _gui.Find("乙")!.Value.Rect, link = _gui.Find("丙")!.Value.Rect;
        Assert.Equal((first.Y, first.Right + 6 + 2 * ZqGui.ButtonMargin, 200), (second.Y, second.X, link.W + 2 * ZqGui.ButtonMargin));
        _gui.Click("乙");

        _gui.Press(link.Center.X, link.Center.Y);
        _gui.Drag(link.Center.X, link.Center.Y - 8);
        _gui.Release();
        _gui.Frame();
        Assert.Equal(link.Y - 8, _gui.Find("丙")!.Value.Rect.Y);
        Assert.Equal(["b"], _actions);
        Assert.Equal(["对话框缺按钮图：none"], _log);

        _gui.Press(_view.Area.Right - 14, _view.Area.Y + 70);   // the thumb
        _gui.Drag(_view.Area.Right - 14, _view.Area.Bottom);
        _gui.Frame();
        Assert.True(_gui.Shows("行59"));
    }
}
