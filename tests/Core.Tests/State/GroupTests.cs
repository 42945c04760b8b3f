/*
 * Plays packets written as text into a TestSession and checks what they do to the party, duel,
 * fishing, mail, friends, board and channel states. One session serves a whole test, so each
 * Receive builds on the state the earlier ones left. Where the client itself has to act, a
 * Requests class is called and the outcome is its returned message or the packets in Sent. Several
 * packets are cut short, repeat an entry or name an unknown id, because the states must cope with
 * those as well.
 */
using Zq.Core.Tests.Packets;
using Zq.State.Mail;
using Zq.State.Objects;
using Zq.State.Party;
using Zq.State.Prompts;

namespace Zq.Core.Tests.State;

public class GroupTests
{
    /// <summary>
    /// xUnit makes a new instance of the class for each test, so no state passes between them.
    /// Within a test the state stays, but Sent starts afresh with each Receive.
    /// </summary>
    private readonly TestSession _t = new();

    /// <summary>
    /// Me must exist before the packets come, since its id 1 is what keeps the player out of the
    /// member list.
    /// </summary>
    [Fact]
    public void ThePartyHoldsTheOthersOnly()
    {
        var party = _t.State.Party;
        _t.State.World.Me = _t.State.World.GetOrAdd<PlayerObject>(1, out _);
        // The first member has a pet block because the D before it, 90, isn't 0; the second ends
        // with D=0 and has none. The pet's 1003201 becomes NpcId 3201, so 1000000 is taken off.
        _t.Receive("4E D=7 D=2 D=2 D=7 S=队长 8*{D=30} D D=4 D D D=90 D=1003201 D S=火狐 D=5 D=6 D=7 D=8 D=25 D=8 S=药师 8*{D=20} D D=1 D D D=0");
        var leader = party.Find(7)!;
        Assert.Equal((7, 2, 2), (party.LeaderId, party.Distribution, party.Members.Count));
        Assert.Equal(("队长", 30, 4, 3201, "火狐", 8, 25),
            (leader.Name, leader.Hp, leader.Race, leader.PetNpcId, leader.PetName, leader.PetMaxMp, leader.PetLevel));

        // Id 99 is no member, so its update adds nobody. The 4F names the player's own id 1: it
        // changes leader and distribution but leaves two members.
        _t.Receive("52 D=7 S=队长 8*{D=31}", "52 D=99 S=路人 8*{D}", "4F D=8 D=3 D=1 S=我 8*{D}");
        // The leader variable still shows the new 31, so an update changes the member object in
        // place.
        Assert.Equal((31, 8, 3, 2), (leader.Hp, party.LeaderId, party.Distribution, party.Members.Count));

        // A vote changes the loot mode only when it succeeds.
        _t.Receive("FE:00C0 D=0 D=4");
        Assert.Equal((3, 4), (party.Distribution, _t.State.PartyExtra.LootingType));
        // The 50 ends the party and clears the leader, but the distribution keeps its last value,
        // 4.
        _t.Receive("FE:00C0 D=1 D=4", "50");
        Assert.Equal((4, 0, false), (party.Distribution, party.LeaderId, party.InParty));
    }

    /// <summary>
    /// The packet declares three buffs and breaks off after the id of the third, so the two whole
    /// ones are kept. H is read as signed, which gives -1.
    /// </summary>
    [Fact]
    public void BuffsEndWithThePacket()
    {
        _t.Receive("F4 D D=7 D=3 D=4 H=1 D=60 D=5 H=-1 D=70 D=6");
        Assert.Equal([new PartyBuff(4, 1, 60), new PartyBuff(5, -1, 70)], _t.State.PartyExtra.Buffs[7]);
    }

    [Fact]
    public void ARoomsMembersComeChangeAndGo()
    {
        var match = _t.State.PartyMatch;
        // A changed member moves to the end: 7 comes first in the list, then is told again with
        // level 10 and stands behind 8.
        _t.Receive("9D D=5 D=9 D=1 D=20 D=0 D=2 S=打狼", "FE:0008 D D=2 D=7 S=甲 D=0 D=9 D D=1 D D=8 S=乙 D=10 D=8 D D=0 D", "FE:000A D=1 D=7 S=甲 D=0 D=10 D D=1");
        Assert.Equal([(8, 8), (7, 10)], match.Members.Select(m => (m.ObjectId, m.Level)));
        // 7 leaves and 8 would remain, but the list of rooms that follows ends the stay in the
        // room and empties its members.
        _t.Receive("FE:000A D=2 D=7 S=甲 D=0 D=10 D D=1", "9C D D=1 D=6 S=野地 D=3 D=1 D=9 D=5 S=丙 D=1 D=44 S=丙");
        Assert.Equal((null, 0, 1, (44, "丙")), (match.MyRoom, match.Members.Count, match.Rooms[0].Members, match.Rooms[0].People[0]));
    }

    /// <summary>Questions made by the client go through the prompts; the answer is the domain's own packet.</summary>
    [Theory]
    [InlineData("FE:0035 S=小友", "小友 邀请你进入他的队伍房间，要进去吗？", "D0:0030 D=1")]
    [InlineData("FE:00BB D=17 D=7", "小友 想跟你一起「击掌」，要吗？", "D0:007A D=17 D=1 D=7")]
    [InlineData("FE:00BB D=99 D=8", "有人 想跟你一起「双人动作」，要吗？", "D0:007A D=99 D=1 D=8")]
    [InlineData("FE:004C S=小友 D=0", "小友 向你申请决斗，接受吗？", "D0:001C D=0 D=0 D=1")]
    [InlineData("FE:004C S=小友 D=1", "小友 的队伍向你的队伍申请队伍决斗，接受吗？", "D0:001C D=1 D=0 D=1")]
    [InlineData("BB D S=小友", "小友 邀请你的血盟加入联盟，接受吗？", "8D D=1")]
    public void AQuestionIsAnsweredOrExpires(string packet, string text, string answer)
    {
        // The pair action packets carry only an object id, so the name in the question comes from
        // the world. Id 8 isn't there and gives 有人, and the unknown action 99 gives the general
        // wording.
        _t.State.World.GetOrAdd<PlayerObject>(7, out _).Name = "小友";
        _t.Receive(packet);
        Assert.Equal(text, _t.State.Prompt.Current!.Text);
        PromptRequests.Answer(_t.State, _t.State.Prompt.Current, true);
        Assert.Equal([Convert.ToHexString(PacketText.Build(answer))], _t.Sent);

        // Asks the same again, this time to let it lapse. The time is taken after the packet has
        // come, so at least 16 seconds have passed for the question when Current is read.
        _t.Receive(packet);
        var now = DateTime.UtcNow;
        Clock.Use(() => now.AddSeconds(16));
        Assert.Null(_t.State.Prompt.Current);
        // Lapsing sends no refusal; the answer given above went when Receive started Sent afresh.
        Assert.Empty(_t.Sent);
    }

    [Fact]
    public void ADuelForgetsItsOpponentsAtTheEnd()
    {
        _t.State.World.Me = _t.State.World.GetOrAdd<PlayerObject>(1, out _);
        // The gauges with id 1 are the player's own and make no enemy, which leaves only 7.
        _t.Receive("FE:004D D=1", "FE:0050 S=我 D=1 8*{D}", "FE:0050 S=对手 D=7 D=0 D=20 D=50 D=90 D D D D", "FE:004E D=1");
        var enemy = Assert.Single(_t.State.Duel.Enemies).Value;
        Assert.Equal((2, true, "对手", 50, 90), (_t.State.Duel.Phase, _t.State.Duel.PartyDuel, enemy.Name, enemy.Hp, enemy.MaxHp));
        var serial = _t.State.Duel.Serial;
        _t.Receive("FE:004F D=1");
        // The one packet that ends the duel raises Serial by two, so whoever compares it must look
        // for a difference and not for the next number.
        Assert.Equal((3, 0, serial + 2), (_t.State.Duel.Phase, _t.State.Duel.Enemies.Count, _t.State.Duel.Serial));
    }

    [Fact]
    public void OnlyTheOwnFishIsFought()
    {
        var fish = _t.State.RideFish;
        _t.State.World.Me = _t.State.World.GetOrAdd<PlayerObject>(1, out _);
        // Another angler's float and bite are kept by his id, but Fishing stays false as that
        // tells of the player only.
        _t.Receive("FE:001E D=7 D=3 D=10 D=20 D=30 C=0 C", "FE:0027 D=7 D=30 D=90 C C C");
        Assert.Equal(((10, 20, 30), true, false), (fish.Floats[7], fish.Hooked.Contains(7), fish.Fishing));

        // The fish comes with strength 0, yet MaxHp is 1, so it can serve as a divisor.
        _t.Receive("FE:001E D=1 D=3 D D D C=0 C", "FE:0027 D=1 D=30 D=0 C=1 C=0 C=1");
        Assert.Equal((true, 1, 1, true), (fish.Fighting, fish.MaxHp, fish.Mode, fish.Deceptive));
        // MaxHp follows the highest strength told so far: 80 lifts it from 1 to 80, and the later
        // 60 lowers only Hp. Result is -1 as long as the fight is undecided.
        _t.Receive("FE:0028 D=1 D=29 D=80 C=0 C=2 C D=5 C=0", "FE:0028 D=1 D=28 D=60 C=0 C=1 C D=0 C=0");
        Assert.Equal((60, 80, 1, -1), (fish.Hp, fish.MaxHp, fish.LastGood, fish.Result));
        // The end of 7's fishing comes last with 0 and must not overwrite the player's own result
        // 1, though it does take away his float and bite.
        _t.Receive("FE:001F D=1 C=1", "FE:001F D=7 C=0");
        Assert.Equal((false, 1, 0, 0), (fish.Fighting, fish.Result, fish.Floats.Count, fish.Hooked.Count));
    }

    [Fact]
    public void MailIsCheckedBeforeItIsSent()
    {
        // Builds a mail from lengths and counts, so a test names only what it is about. A null
        // result means that the mail was sent, otherwise it is the message for the player.
        string? Send(string? to, string? subject, int text = 0, int items = 0, bool cod = false, long price = 0) =>
            MailRequests.Send(_t.State, to, subject, new string('字', text), [.. Enumerable.Repeat((1, 1L), items)], cod, price);

        // Both recipient and subject are missing here, and the recipient is told first. The
        // ideographic space counts as blank, too.
        Assert.Equal("请输入收件人", Send("\u3000 ", ""));
        Assert.Equal("收件人名字太长", Send(new string('名', 17), "x"));
        Assert.Equal("请输入主题", Send("小友", " ", 9));
        Assert.Equal("主题最多 128 字", Send("小友", new string('题', 129)));
        Assert.Equal("内容最多 512 字", Send("小友", "x", 513));
        // Nine items and a payment without a price break two rules; the number of items is checked
        // before the payment.
        Assert.Equal("附件最多 8 件", Send("小友", "x", items: 9, cod: true));
        Assert.Equal("付款要求要有附件、也要填金额", Send("小友", "x", items: 1, cod: true));
        Assert.Equal("付款要求要有附件、也要填金额", Send("小友", "x", cod: true, price: 5));
        Assert.Empty(_t.Sent);
        // Everything is exactly at its limit: 128, 512, 8 and price 1. The name has 18 characters
        // with its spaces and passes because it is trimmed to 16 before it is measured.
        Assert.Null(Send($" {new string('名', 16)} ", new string('题', 128), 512, 8, true, 1));
        Assert.Single(_t.Sent);
    }

    [Fact]
    public void TheMailboxFollowsWhatIsRead()
    {
        var mail = _t.State.Mail;
        const string Header = "S=你好 S=小友 D=0 D=900 D=1 D D=0";
        // Id 5 stands in both boxes on purpose, so that later steps can show that box and id
        // together tell a mail.
        _t.Receive($"FE:00AA D D=2 D=5 {Header} D=0 D=0 D D=6 {Header} D=0 D=1 D", $"FE:00AC D D=1 D=5 {Header}");
        Assert.Equal((2, true, true), (mail.UnreadCount, mail.NewMail, mail.Inbox[1].BySystem));

        // Set by hand, so that the content packet without items has a mark to clear.
        mail.Outbox[0].HasAttach = true;
        _t.Receive("FE:00AD D=5 D=0 S=小友 S=你好 S D=0 Q=0");
        Assert.False(mail.Outbox[0].HasAttach);

        _t.Receive("FE:00AB D=5 D=0 D S=小友 S=你好 S=见字如面 D=1 item D Q=0 D=1");
        Assert.Equal((1, "见字如面", false, 1), (mail.UnreadCount, mail.Open!.Content, mail.Open.BySystem, mail.Open.Items.Count));

        // What is attached may be hidden until it is paid for.
        foreach (var (attached, marked) in new[] { ("D=0 Q=70 D=1", true), ("D=0 Q=0 D=0", false) })
        {
            // The second D is 1 both times, so it is the end of the packet that decides the marks:
            // price 70 with a last D of 1 sets both, zeros clear both.
            _t.Receive($"FE:00AB D=5 D=1 D S=小友 S=你好 S=见字如面 {attached}");
            Assert.Equal((marked, marked), (mail.Inbox[0].HasAttach, mail.Inbox[0].Cod));
        }

        // The same id in the other box is another mail.
        _t.Receive("FE:00B3 D=0 D=1 D=5 D=2");
        Assert.Equal((0, 5), (mail.Outbox.Count, mail.Open!.Id));
        // Box 1 is the inbox. State 2 deletes 5, which also closes it as the open mail, state 1
        // marks 6 as read, and the unknown 77 is passed over.
        _t.Receive("FE:00B3 D=1 D=3 D=5 D=2 D=6 D=1 D=77 D=2");
        Assert.Equal((1, null, false), (mail.Inbox.Count, mail.Open, mail.NewMail));

        // Taken, and back to the list at once: the answer comes after that.
        mail.Inbox[0].HasAttach = true;
        // Leave comes before the answer, so the late content still corrects the mark in the list
        // but must not open the mail again.
        MailRequests.ReadReceived(_t.State, 6);
        mail.Leave();
        _t.Receive("FE:00AB D=6 D=0 D S=小友 S=你好 S D=0 Q=0 D=0");
        Assert.Equal((null, false), (mail.Open, mail.Inbox[0].HasAttach));
    }

    [Fact]
    public void FriendsAreKnownByTheirNames()
    {
        var friends = _t.State.Friends;
        // Three friends are declared, but the third has only its id and is dropped.
        _t.Receive("58 D=3 D=1 S=ABC D=1 D=70 D=10 D=20 D=2 S=def D=0 D=0 D=18 D=5 D=3");
        Assert.Equal([(1, 70, 20), (2, 0, 5)], friends.List.Select(f => (f.CharId, f.ObjectId, f.Level)));
        _t.Receive("77 D=1 S=abc");
        Assert.Equal((true, 70), (friends.Find("ABC")!.Online, friends.Find("ABC")!.ObjectId));
        // Names match whatever their case: abc replaces ABC instead of joining it, and DEF takes
        // def away.
        _t.Receive("77 D=0 S=abc D=70", "76 D=1 D=1 S=abc D=1 D=71", "76 D=2 D=2 S=DEF D=0 D=0");
        Assert.Equal(("abc", 71), (Assert.Single(friends.List).Name, friends.List[0].ObjectId));

        // Contacts do tell case apart, unlike friends: abc is added beside Abc, while the repeated
        // Abc is not. A failed addition changes only LastAdded and LastAddOk.
        _t.Receive("FE:00D3 D=1 S=Abc", "FE:00D2 S=Abc D=1", "FE:00D2 S=abc D=1", "FE:00D2 S=def D=0");
        Assert.Equal(["Abc", "abc"], _t.State.Contacts.Names);
        Assert.Equal(("def", false), (_t.State.Contacts.LastAdded, _t.State.Contacts.LastAddOk));
    }

    [Fact]
    public void ABoardPageComesWholeOrInParts()
    {
        var board = _t.State.Board;
        TestSession Show(string content) => _t.Receive($"7B C 8*{{S=_bbshome}} S={content}");

        Show("整页");
        Assert.Equal(("整页", 8, 1), (board.Html, board.Links.Length, board.Serial));
        // Pages numbered 101 and 102 are only collected; Html and Serial change when 103 completes
        // them. Its text null adds nothing, and only the first \b after the number is a separator,
        // so the later one stays in the page.
        Show("101\b上");
        Show("102\b中\b");
        Assert.Equal(("整页", 1), (board.Html, board.Serial));
        Show("103\bnull");
        Assert.Equal("上中\b", board.Html);
        Show("1002\b一\b二");
        Assert.Equal("<html><body>一<br>二</body></html>", board.Html);
        // With C=0 the links are taken over, but Serial stays at 3, so no new page is announced.
        _t.Receive("7B C=0 8*{S=x} S=不看");
        Assert.Equal(("x", 3), (board.Links[7], board.Serial));
    }

    [Fact]
    public void AChannelKeepsItsPartiesByLeader()
    {
        var channel = _t.State.Channel;
        // Nine parties are declared and two are there. The update puts 甲 behind 乙, and the removal
        // of the unknown 丙 does nothing.
        _t.Receive("FE:0031 S=总指挥 D=0 D=14 D=9 S=甲 D=7 D=5 S=乙 D=8 D=9", "FE:005B S=甲 D=7 D=6 D=1", "FE:005B S=丙 D=9 D=3 D=2");
        Assert.Equal([("乙", 9), ("甲", 6)], channel.Parties.Select(p => (p.Leader, p.Members)));
        // Closing empties the parties but leaves the leader's name standing.
        _t.Receive("FE:0013");
        Assert.Equal((false, 0, "总指挥"), (channel.Open, channel.Parties.Count, channel.Leader));
    }
}
