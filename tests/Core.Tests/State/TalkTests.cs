/*
 * Checks what the player is told: chat lines, system messages, questions, the cast bar, screen
 * messages and the timer. Tests write small name tables, feed packets as text to a TestSession and
 * compare the resulting text or state. Expiry is worked out when state is read or a packet
 * arrives, so tests move _now and look again, without waiting.
 */
using Zq.Core.Tests.Data;
using Zq.Core.Tests.Packets;
using Zq.State.Chat;
using Zq.State.Objects;
using Zq.State.Prompts;

namespace Zq.Core.Tests.State;

/// <summary>
/// xUnit runs the classes of one collection one after another, so tests in it do not write name
/// tables at the same time.
/// </summary>
[Collection("Name tables")]
public sealed class TalkTests : WithNameTables
{
    private DateTime _now = new(2020, 1, 1, 12, 0, 0, DateTimeKind.Utc);
    private readonly TestSession _t = new();

    public TalkTests() => Clock.Use(() => _now);

    /// <summary>
    /// Kind 11 carries a number where other kinds carry the speaker's name. A message id found in
    /// its table is filled from the parameters: a missing one leaves $c2 standing, a surplus one is
    /// dropped. An unknown id is shown as a number.
    /// </summary>
    [Theory]
    [InlineData("4A D=2 D=0 S=乙 D=0 S=你好", "乙：你好")]
    [InlineData("4A D=2 D=0 S=乙 D=0", "乙：")]
    [InlineData("4A D=2 D=11 D D=0 S=你好", "：你好")]
    [InlineData("4A D=2 D=11 D D=5 S=甲", "：甲打了$c2")]
    [InlineData("4A D=2 D=11 D D=6", "：（讯息 6）")]
    [InlineData("4A D=2 D=0 S=乙 D=8 S=甲 S=丙", "乙：甲，欢迎")]
    [InlineData("4A D=2 D=0 S=乙 D=9 S=甲 S=丙", "乙：（NPC 讯息 9） 甲 丙")]
    [InlineData("30 D=3 D=0 D=1000020 D=-1 S=你好", "铁匠：你好")]
    [InlineData("30 D=3 D=0 D=1000021 D=-1", "石人：")]
    [InlineData("30 D=4 D=0 D=1000021 D=9", "：（NPC 讯息 9）")]
    public void ALineIsResolvedFromTheTables(string packet, string expected)
    {
        Table("npcname.tsv", "20\t铁匠");
        Table("systemmsg.tsv", "5\t$c1打了$c2");
        Table("npcstring.tsv", "8\t$s1，欢迎");
        // NPC ids arrive with 1000000 added, so 1000020 finds row 20. 1000021 has no row and falls
        // back to the name of object 3; object 4 does not exist, so its name stays empty.
        _t.State.World.GetOrAdd<NpcObject>(3, out _).Name = "石人";
        var line = Assert.Single(_t.Receive(packet).State.Chat.Lines);
        Assert.Equal(expected, $"{line.Name}：{line.Text}");
    }

    [Fact]
    public void ABrokenLineIsDroppedAndOldOnesMakeRoom()
    {
        _t.Receive("4A D=2 D=0 S=乙 D=0 H=1");
        Assert.StartsWith("[讲话] 读不出：封包读过头", Assert.Single(_t.Log));
        // Ids run from 0 to 100. Of 101 chat lines the newest 100 stay, starting at 1; of the
        // system messages the newest 50, starting at 51.
        for (var i = 0; i < 101; i++) _t.Receive($"4A D={i} D=0 S=乙 D=0 S=你好", $"62 D={i} D=-1");
        Assert.Equal((100, 1), (_t.State.Chat.Lines.Count, _t.State.Chat.Lines[0].ObjectId));
        Assert.Equal((50, 51), (_t.State.Chat.Recent.Count, _t.State.Chat.Recent[0].Id));
    }

    [Fact]
    public void ASystemMessageNamesItsThings()
    {
        Table("npcname.tsv", "20\t铁匠");
        Table("itemname.tsv", "57\t金币");
        Table("skillname.tsv", "5\t重击");
        Table("systemmsg.tsv", "5\t$s1 $s2 $s3 $s4 $s5 $s6 $s7 $s8 $s9");
        // Nine parameters follow, each a type and then a value whose length depends on the type: a
        // skill takes two numbers, a place three and type 6 a 64-bit one. Misreading one would
        // shift those after it.
        _t.Receive("62 D=5 D=9 D=2 D=1000020 D=3 D=57 D=8 D=58 D=4 D=5 D=2 D=7 D=1 D=2 D=3 D=6 Q=-5000000000 D=5 D=3 D=5 D=104 D=5 D=44");
        var message = _t.State.Chat.Recent[0];
        Assert.Equal("铁匠 金币 58 重击 1,2,3 -5000000000 奇岩城 风车要塞 44", message.DisplayText);
        // ToString keeps the raw numbers, so a message can be traced even where DisplayText shows
        // names.
        Assert.Equal("系统讯息 5（1000020、57、58、5,2、1,2,3、-5000000000、3、104、44）", $"{message}");
    }

    [Fact]
    public void QuestionsExpireFromTheHead()
    {
        var prompt = _t.State.Prompt;
        // Question 1 lasts five seconds, 2 has no limit and 3 lasts one second.
        _t.Receive("F3 D=1 D=0 D=5000 D=9", "F3 D=2 D=0", "F3 D=3 D=0 D=1000");
        _now = _now.AddSeconds(2.5);
        Assert.Equal((1, 9, 0.5f), (prompt.Current!.Msg!.Id, prompt.Current.RequesterId, prompt.Current.Left01));
        _now = _now.AddSeconds(2.5);
        // Question 3 is long past its time but still counted, because expiry looks at the head
        // alone. Answering 2 brings it to the head, where it goes at once.
        Assert.Equal((2, 1f, 2), (prompt.Current!.Msg!.Id, prompt.Current.Left01, prompt.Confirms.Count));
        PromptRequests.Answer(_t.State, prompt.Confirms[0], false);
        Assert.Null(prompt.Current);
    }

    [Fact]
    public void TheCastBarIsThePlayersOwn()
    {
        var gauge = _t.State.Prompt.Gauge;
        // Before the own character is known, a bar for any id is accepted. A total of 0 is
        // replaced by the remaining 1000.
        _t.Receive("6B D=9 D=2 D=1000 D=0");
        Assert.Equal((1000, true), (gauge.MaxMs, gauge.Active));
        _t.State.World.Me = new PlayerObject { ObjectId = 1 };
        Assert.Empty(_t.Receive("6B D=9 D=2 D=500 D=500").Raised);
        _t.Receive("6B D=1 D=2 D=1000 D=4000");
        _now = _now.AddMilliseconds(500);
        // After 500 ms, 500 of 4000 are left: 1 - 500 / 4000 = 0.875. More time left than the
        // total gives 0, not a negative value.
        Assert.Equal(0.875f, gauge.Progress);
        _t.Receive("6B D=1 D=2 D=4000 D=1000");
        Assert.Equal(0f, gauge.Progress);
    }

    [Fact]
    public void AScreenMessageTakesThePlaceOfTheLastOne()
    {
        static string Message(int position, int ms, string tail) => $"FE:0039 D D D={position} D D D D D D={ms} D {tail}";

        // An id of -1 means the text itself follows; with id 7 the strings are parameters and Text
        // stays null. The unfinished last string is ignored.
        _t.Receive(Message(1, 300, "D=-1 S=甲"), Message(2, 5000, "D=-1 S=乙"), Message(2, 5000, "D=7 S=丙 H=1"));
        Assert.Equal(["甲", null], _t.State.Prompt.Screen.Select(m => m.Text));
        Assert.Equal(["丙"], _t.State.Prompt.Screen[1].Params);
        // A message asked to last 300 ms is still kept for a full second.
        _now = _now.AddMilliseconds(999);
        Assert.True(_t.State.Prompt.Screen[0].Alive);
        _now = _now.AddMilliseconds(1);
        _t.Receive(Message(3, 5000, "D=-1"));
        Assert.Equal([2, 3], _t.State.Prompt.Screen.Select(m => m.Position));
    }

    [Fact]
    public void TheTimerPausesAndHidesItself()
    {
        static string Timer(int kind, string times = "S=0 S=0 S=0 S=0 S=0") => $"FE:008E D D={kind} D D {times}";

        var timer = _t.State.UiTimer;
        // The leading 0 counts down from 1 minute 30 seconds, or 90; the unreadable x does no
        // harm.
        _t.Receive(Timer(0, "S=0 S=1 S=30 S=0 S=x") + " D=-1 S=剩下 S=时间");
        Assert.Equal((90, "剩下 时间"), (timer.Seconds, timer.Text));
        _now = _now.AddSeconds(10);
        // Kind 2 pauses at 80, so the next 100 seconds do not count; kind 3 goes on from there.
        _t.Receive(Timer(2));
        _now = _now.AddSeconds(100);
        Assert.Equal(80, timer.Seconds);
        _t.Receive(Timer(3));
        _now = _now.AddSeconds(5);
        Assert.Equal((75, true), (timer.Seconds, timer.Visible));
        _now = _now.AddSeconds(75);
        Assert.Equal((0, false), (timer.Seconds, timer.Visible));

        // A leading 1 counts upwards, and this timer stays visible beyond its end value of 0.
        _t.Receive(Timer(0, "S=1 S=0 S=0 S=0 S=0"));
        _now = _now.AddSeconds(500);
        Assert.Equal((500, true), (timer.Seconds, timer.Visible));
        // A start that breaks off within its times is ignored, leaving 500; kind 1 then hides the
        // timer.
        _t.Receive("FE:008E D D=0 D D S=0", "FE:008E D D=1 D");
        Assert.Equal((500, false), (timer.Seconds, timer.Visible));
    }
}
