/*
 * Runs the clan, siege, arena and extra windows over one GameSession and checks what the player's
 * presses send. The constructor wires the callbacks and the client's outgoing packets to the
 * single list _sent, so a test also checks the order between them. Tests set the session's state
 * directly or feed it a packet through Receive, then act through Press, Type and Wheel. Those
 * helpers draw frames as they go, because the windows take input and show new state while they are
 * drawn.
 */
using Zq.Engine.Devices;
using Zq.Net.Game;
using Zq.Net.Wire;
using Zq.State;
using Zq.State.Clan;
using Zq.State.Olympiad;
using Zq.State.Siege;
using Zq.UI.Common;
using Zq.UI.Windows;

namespace Zq.Client.Tests.UI;

/// <summary>Clan, arena, sieges and the extra panels without skin and layout table: events in, callbacks and packets out.</summary>
public sealed class ClanWindowTests : IDisposable
{
    private readonly Screen _screen = new();
    private readonly List<string> _sent = [];
    private readonly GameSession _s;
    private readonly ClanWnd _clan = new() { Open = true, MyName = () => "我" };
    private readonly SiegeWnd _siege = new();
    private readonly OlympiadWnd _arena = new();
    private readonly ExtraUi _extra = new();

    public ClanWindowTests()
    {
        _s = new GameSession(new GameClient { Sending = body => _sent.Add(Convert.ToHexString(body)) });
        _s.Clan.ClanId = 1;
        _extra.Bind(_s);
        // A verb without an argument loses its trailing space. A line break is kept, so an empty
        // title still shows as "称号 甲\n".
        _clan.OnCmd = (verb, argument) => _sent.Add($"{verb} {argument}".TrimEnd(' '));
        _clan.OnLeave = () => _sent.Add("leave");
        _screen.Draw = () =>
        {
            _clan.Draw(_s.Clan);
            _siege.DrawInfo(_s.Siege);
            _siege.DrawCastles(_s.Siege);
            _siege.DrawForts(_s.Siege);
            _siege.DrawDominion(_s.Siege);
            _arena.DrawHud(_s.Olympiad);
            _arena.DrawList(_s.Olympiad);
            _arena.DrawResult(_s.Olympiad);
            _arena.DrawHeroes(_s.Olympiad);
            _extra.DrawLines(_s);
            _extra.Draw(_s);
            _extra.DrawPrompts(_s);
        };
    }

    public void Dispose()
    {
        // The focus of text boxes is static and would otherwise reach into the next test.
        TextBox.Release();
        _screen.Dispose();
    }

    /// <summary>
    /// The first frame lets enough time pass that the next click on the same spot is not taken for
    /// the second half of a double click; the other one draws what came of it.
    /// </summary>
    private void Wait(float seconds = 0.6f)
    {
        _screen.Gui.Frame(seconds);
        _screen.Gui.Frame();
    }

    private void Press(params ReadOnlySpan<string> texts)
    {
        // A short frame shows state that the test has just set, so that the first text can be
        // found.
        Wait(0.02f);
        foreach (var text in texts)
        {
            _screen.Gui.Click(text);
            Wait();
        }
    }

    private void Type(string box, string text)
    {
        TextBox.Focus(box);
        Wait();
        _screen.Gui.Type(text);
        Wait();
    }

    private void Wheel(float x, float y, int notches)
    {
        Wait();
        _screen.Gui.Move(x, y);
        _screen.Gui.Wheel(notches);
        Wait();
    }

    private void Receive(PacketWriter packet)
    {
        // Receive hands the bytes over and Pump works them off, so the session has changed when
        // this returns.
        _s.Net.Receive(packet.ToArray());
        _s.Net.Pump(1);
    }

    private bool Shows(string text) => _screen.Gui.Shows(text);

    private static string Hex(PacketWriter packet) => Convert.ToHexString(packet.ToArray());

    private void Details(string name) => (_s.Clan.HasInfo, _s.Clan.InfoName) = (true, name);

    [Fact]
    public void Expelling_and_leaving_take_two_taps_on_the_same_thing_within_four_seconds()
    {
        Details("甲");
        Press("血盟情报", "驱逐");
        Details("乙");
        // The question put for 甲 must not count for 乙, so "驱逐" stands there again and needs its
        // own second tap. In the same way the first "脱离血盟" lapses during the four seconds, which
        // is why just one "leave" is expected.
        Press("驱逐", "确定驱逐？", "脱离血盟");
        Wait(4);
        Press("脱离血盟", "确定脱离？");
        Assert.Equal(["情报 我", "驱逐 乙", "leave"], _sent);
    }

    [Fact]
    public void A_grade_must_be_a_digit_from_one_to_nine_and_a_title_may_be_empty()
    {
        Details("甲");
        Press("血盟情报", "阶级变更");
        // "0" and "x" send nothing and leave the prompt usable; of "73" the 7 goes out.
        foreach (var typed in (string[])["0", "x", "73"])
        {
            Type("血盟.输入", typed);
            Press("确定");
        }
        _screen.Click(276 + 12 + 170, 105 + 28 + 150);
        Press("确定");
        _screen.Click(276 + 12 + 170, 105 + 28 + 150);
        _screen.Gui.Type("先锋");   // the prompt has taken the keys
        _screen.Gui.KeyPress(Key.Return);
        Wait();
        Assert.Equal(["情报 我", "阶级变更 甲\n7", "称号 甲\n", "称号 甲\n先锋"], _sent);
    }

    [Fact]
    public void After_two_quick_questions_the_last_answer_is_edited_and_the_wheel_reaches_the_last_privilege()
    {
        _s.Clan.Grades.AddRange(Enumerable.Range(1, 9).Select(grade => (grade, 0)));
        Press("权限编辑");
        // Two questions are open at once and the answers come in the same order, so the mask 2
        // belongs to grade 2. The first answer already has bit 23 set; if it were the one edited,
        // the unticked box pressed below would not be there. Ticking it gives 2 + 8388608 =
        // 8388610.
        ClanRequests.RankPower(_s, 1);
        ClanRequests.RankPower(_s, 2);

        // What stands before the mask means nothing.
        Receive(Packet.Op(0x2A).D(77).D(1).D(0xFFFFFE));
        Wait();
        Receive(Packet.Op(0x2A).D(77).D(1).D(2));
        Wheel(400, 350, 5);
        Press("□ 城堡：设定功能", "应用");
        Assert.Equal($"改权限 2\n{2 | 1 << 23}", _sent[^1]);
    }

    [Fact]
    public void A_defender_far_down_the_list_can_be_approved()
    {
        (_s.Siege.InfoOpen, _s.Siege.IamOwnerLeader, _s.Siege.CastleId) = (true, true, 3);
        // Clan 30 alone has the state 2 and stands last, so "批准" can be pressed once the wheel has
        // brought it into view.
        _s.Siege.Defenders.AddRange(Enumerable.Range(1, 30).Select(id => new SiegeClan(id, $"盟{id}", "", 0, id == 30 ? 2 : 1, 0, "")));
        _siege.OnApprove = (castle, clan, ok) => _sent.Add($"approve {castle} {clan} {ok}");
        _siege.OnJoin = (castle, attacker, join) => _sent.Add($"join {castle} {attacker} {join}");
        Press("守方 30");
        Wheel(640, 350, 40);
        Press("批准", "取消报名");
        Assert.Equal(["approve 3 30 True", "join 3 False False"], _sent);
    }

    [Fact]
    public void The_second_password_is_masked_kept_out_of_other_boxes_and_sent_once()
    {
        _extra.Open("指挥频道");
        _s.LobbyExtra.Pwd2Window = 1;
        Press("确定");
        // The letter is dropped and the digits stop at eight, which leaves 12345678. The press
        // before this finds an empty box and sends nothing, and so does the last one, because the
        // box is emptied after sending.
        Type("补齐.二次密码", "1234a567890");
        Assert.DoesNotContain(_screen.Gui.Drawn, drawn => drawn.Text?.Contains("1234") == true);
        Press("确定");
        _s.LobbyExtra.Pwd2Window = 1;
        Press("确定");
        Assert.Equal([Hex(Packet.Ex(0x0094).S("12345678"))], _sent);
    }

    [Fact]
    public void Prompts_come_one_at_a_time_and_keep_their_presses_from_the_hub_under_them()
    {
        _extra.Open("更多功能");
        _s.Channel.InviteFrom = "甲";
        (_s.PartyExtra.LootingAskFrom, _s.PartyExtra.LootingAskType) = ("乙", 9);
        // The invitation is answered first, and the question about the loot shows after that. Its
        // type 9 appears as a bare number.
        Press("同意");
        Assert.True(Shows("乙 要把分配方式改成「9」"));
        Press("不同意");
        Assert.Equal([Hex(Packet.Ex(0x0007).D(1)), Hex(Packet.Ex(0x0079).D(0))], _sent);
        Assert.True(Shows("更多功能"));
    }

    [Fact]
    public void The_two_lists_of_the_channel_scroll_apart()
    {
        _s.Channel.Parties.Add(new("甲", 1, 9));
        _s.Channel.ShownMembers.AddRange(Enumerable.Range(1, 9).Select(id => new State.CommandChannel.ChannelMember($"人{id}", id, 0)));
        _extra.Open("指挥频道");
        Wheel(640, 300, 9);
        Assert.True(Shows("人9　职业 0"));
    }

    /// <summary>
    /// "2+3*4=" is (2+3)*4 = 20, with no precedence. After "=" a digit starts anew, so "5+5=7"
    /// shows 7, while an operator goes on from the 10 and gives 17. C also drops the pending "9*",
    /// and a division by zero leaves nothing that spoils the sum after it.
    /// </summary>
    [Theory]
    [InlineData("12+3=", "15")]
    [InlineData("7/2=", "3.5")]
    [InlineData("5/0+11=", "11")]
    [InlineData("2+3*4=", "20")]
    [InlineData("9*C0012=", "12")]
    [InlineData("5+5=7", "7")]
    [InlineData("5+5=+7=", "17")]
    public void The_calculator_works_from_left_to_right(string keys, string shown)
    {
        _extra.Open("计算器");
        Wait();
        // The string lists the keys row by row, four to a row. "5" has index 5, thus column 1 and
        // row 1, and is clicked at (616, 186).
        foreach (var place in keys.Select(key => "789/456*123-0C=+".IndexOf(key)))
        {
            _screen.Click(570 + place % 4 * 46, 150 + place / 4 * 36);
            Wait();
        }
        Assert.True(Shows(shown));
    }

    [Fact]
    public void Long_and_odd_lists_draw_without_garbage()
    {
        var (siege, arena, name) = (_s.Siege, _s.Olympiad, new string('长', 40));
        for (var i = 0; i < 220; i++)
        {
            _s.Clan.Members.Add(new ClanMember { Name = name + i, ClassId = -i, OnlineId = i % 2 });
            _s.GmView.PledgeMembers.Add(new(name, i, i, 0, 0, i, false));
            siege.TimeChoices.Add(int.MaxValue - i);
            siege.Attackers.Add(new(i, name, name, 0, 0, 0, name));
            siege.Castles.Add(new(i % 9 + 1, name, i, int.MinValue));
            siege.Forts.Add(new(101 + i % 21, name, true, int.MaxValue));
            siege.Barracks.Add(i % 2);
            siege.Territories.Add((81, i));
            arena.Matches.Add(new(i, i - 2, 2, name, name));
            arena.Winners.Add(new(name, name, 0, i, i, i, -i));
            arena.Heroes.Add(new(name, i, name, 0, name, 0, i));
        }
        arena.Fighters[7] = new OlyFighter { ObjectId = 7, Name = name, Hp = 5, Buffs = { (1, 1, 1) } };
        (siege.CastleId, siege.FortId, siege.TerritoryId, siege.MyTerritory, arena.Mode) = (-1, 999, 0, 0, 3);
        siege.InfoOpen = siege.CastlesOpen = siege.FortsOpen = siege.DominionOpen = siege.DominionWar = siege.IamOwnerLeader = true;
        Press("血盟信息");
        arena.ListOpen = arena.ResultOpen = arena.HeroOpen = true;
        // The last key belongs to no window; opening it must neither throw nor hide the
        // calculator.
        foreach (var key in (string[])["更多功能", "GM 血盟", "七封印", "活力与推荐", "计算器", "无此窗"]) _extra.Open(key);

        // These frames come before the measuring, so that work done once on first sight is not
        // counted. The 20 measured frames may then allocate 2000 bytes together.
        for (var i = 0; i < 5; i++) _screen.Gui.Frame();
        Assert.True(Shows("110/220（在线/全部）") && Shows("计算器"));
        Assert.InRange(Garbage.Of(() => _screen.Gui.Frame(), times: 20), 0, 20 * 100);
    }
}
