/*
 * Plays typing, tab clicks and filter settings into a chat window and checks what comes out. The
 * constructor puts the window on a test screen and gathers what it sends in _out. A test then
 * clicks, strikes keys and draws frames through _screen.Gui, and compares _out or asks Show
 * whether a line of some type gets through. Preferences live in _store, from which a test can open
 * a second window to see what was saved.
 */
using Zq.Data.Common;
using Zq.Engine.Devices;
using Zq.UI.Windows;

namespace Zq.Client.Tests.UI;

public sealed class ChatWndTests : IDisposable
{
    private readonly TempPreferences _store = new();
    private readonly List<string> _out = [];
    private readonly ChatWnd _chat;
    private readonly Screen _screen;

    public ChatWndTests()
    {
        // A chat line is noted as type|to|text and a command just as it was typed, so the expected
        // string also tells which callback ran.
        _chat = new ChatWnd(_store.Open()) { OnSend = (text, type, to) => _out.Add($"{type}|{to}|{text}"), OnCommand = _out.Add };
        _screen = new Screen(_chat.Draw);
    }

    public void Dispose()
    {
        _screen.Dispose();
        _store.Dispose();
    }

    [Theory]
    [InlineData("全部", " 你好 ", "0||你好")]
    [InlineData("全部", "! 快来", "1||快来")]
    [InlineData("全部", "\"阿石 在吗 呀", "2|阿石|在吗 呀")]
    [InlineData("全部", "\" 没有名字", "0||\" 没有名字")]
    [InlineData("全部", "\"阿石", "0||\"阿石")]
    [InlineData("全部", "/loc", "/loc")]
    [InlineData("全部", ".cast 3", ".cast 3")]
    [InlineData("#队伍", "集合", "3||集合")]
    [InlineData("#队伍", "/loc", "/loc")]
    [InlineData("#队伍", ".cast 3", ".cast 3")]
    [InlineData("#队伍", ".menu", ".menu")]
    [InlineData("#队伍", "...", "3||...")]
    [InlineData("+交易", "\"阿石 在吗", "2|阿石|在吗")]
    [InlineData("+交易", "$5 一个", "8||$5 一个")]
    [InlineData("#队伍", " ", null)]
    public void Return_opens_the_line_and_sends_it_to_its_channel(string tab, string typed, string? sent)
    {
        // Another tab is picked first, so that a row for "全部" has to switch back to it.
        _screen.Gui.Click("+交易");
        _screen.Gui.Click(tab);
        Stroke(Key.Return);
        Assert.True(_chat.Focused);
        _screen.Gui.Type(typed);
        Stroke(Key.Return);

        // Null stands for nothing sent; two entries would make SingleOrDefault throw.
        Assert.Equal(sent, _out.SingleOrDefault());
        Assert.False(_chat.Focused);
    }

    [Fact]
    public void What_was_typed_stays_when_the_writing_ends()
    {
        Stroke(Key.Return);
        _screen.Gui.Type("等");
        Stroke(Key.Escape);
        Assert.False(_chat.Focused);

        Stroke(Key.Return);
        _screen.Gui.Type("一下");
        Stroke(Key.Return);
        Assert.Equal(["0||等一下"], _out);
    }

    [Fact]
    public void Filters_hold_only_once_confirmed_and_then_outlive_the_program()
    {
        const string damage = "造成了 9 点伤害";
        // Both rounds click the same boxes. Had the cancelled round kept its clicks, the second
        // would turn them back and the damage line would stay hidden.
        foreach (var (button, shown) in new[] { ("取消", false), ("确定", true) })
        {
            _screen.Gui.Click("设");
            _screen.Gui.Click("损伤");
            _screen.Gui.Click("聊天选项");
            _screen.Gui.Click("联盟司令官命令屏蔽");
            _screen.Gui.Click(button);
            Assert.Equal(shown, _chat.Show(-1, damage));
        }

        var later = new ChatWnd(_store.Open());
        Assert.Equal((true, false, true), (later.Show(-1, damage), later.Show(15, ""), later.Show(16, "")));
        _screen.Gui.Click("@血盟");
        Assert.Equal((true, false, true), (_chat.Show(4, ""), _chat.Show(0, ""), _chat.Show(5, "")));
    }

    [Fact]
    public void The_system_strip_takes_its_lines_out_of_the_box_and_keywords_alert()
    {
        var store = _store.Open();
        foreach (var key in new[] { "聊天系统专用窗", "聊天关键词", "聊天关键词音" }) store.Set(key, 1);
        store.Set("聊天关键词1", "收购");
        var alerts = 0;
        var chat = new ChatWnd(store) { OnKeyword = () => alerts++ };
        chat.Add(-1, "获得了金币");
        chat.Add(8, "收购木剑");
        // The screen draws _chat until here, so the new window has to take its place before the
        // frame.
        _screen.Draw = chat.Draw;
        _screen.Gui.Frame();

        Assert.Equal(1, alerts);
        Assert.False(chat.Show(-1, "获得了金币"));
        Assert.True(_screen.Gui.Shows("获得了金币"));
    }

    [Fact]
    public void A_line_finds_its_words_when_their_table_comes_late()
    {
        // The lambda reads this variable at each call, so the later assignment changes what it
        // returns.
        var words = "（讯息 34）";
        _chat.Add(ChatWnd.SystemLine, () => words);
        _screen.Gui.Frame();
        Assert.True(_screen.Gui.Shows(words));
        words = "欢迎";
        DataCaches.PackInstalled();
        _screen.Gui.Frame();
        Assert.True(_screen.Gui.Shows(words));
    }

    private void Stroke(Key key)
    {
        _screen.Gui.KeyPress(key);
        _screen.Gui.Frame();
    }
}
