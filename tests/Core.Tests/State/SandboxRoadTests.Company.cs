/*
 * Tries out what a player does with others: parties, letters, friends, duels, clans, sieges and
 * the olympiad, first with the town's own characters and then between two sessions. Chat commands
 * make the town act, requests answer it, and PumpUntil waits for the session state to show the
 * outcome. Several requests are often sent in a row and checked by one wait, so a wait that hangs
 * may be due to any request before it.
 */
using Zq.State;
using Zq.State.Board;
using Zq.State.Chat;
using Zq.State.Clan;
using Zq.State.Friends;
using Zq.State.Mail;
using Zq.State.Npc;
using Zq.State.Objects;
using Zq.State.Olympiad;
using Zq.State.Party;
using Zq.State.PartyMatch;
using Zq.State.Prompts;
using Zq.State.Shortcuts;
using Zq.State.Siege;
using Zq.State.Skills;
using Zq.State.Social;
using Zq.State.Target;
using Zq.State.WorldInfo;

namespace Zq.Core.Tests.State;

/// <summary>Other people: parties, letters, clans and contests, with the town's own players and between two real ones.</summary>
public sealed partial class SandboxRoadTests
{
    /// <summary>
    /// Waits for a question before agreeing to it, as there is nothing to answer while Current is
    /// null.
    /// </summary>
    private static void Yes(GameSession s)
    {
        PumpUntil(() => s.Prompt.Current is not null, s);
        PromptRequests.Answer(s, s.Prompt.Current, true);
    }

    [Fact]
    public async Task TheTownIsGoodCompany()
    {
        var s = await Enter("company", "阿群");
        var partner = s.World.All.Values.OfType<PlayerObject>().First(o => o.Name == "晨曦");
        // The partner is selected before the commands are sent; the invitation and the loot vote
        // are both expected to come from him.
        TargetRequests.Select(s, partner.ObjectId, false);

        // A party that somebody else founds, and his vote on the loot.
        ChatRequests.Send(s, "//party");
        PumpUntil(() => s.Party.InviteFrom == partner.Name, s);
        PartyRequests.Answer(s, 1);
        PumpUntil(() => s is { Party.Members.Count: 2, PartyExtra.Pets.Count: 1 } && s.Party.LeaderId == partner.ObjectId, s);
        ChatRequests.Send(s, "//loot");
        PumpUntil(() => s.PartyExtra.LootingAskFrom == partner.Name, s);
        PartyExtraRequests.AnswerLooting(s, 1);

        // Letters, friends and a room meanwhile.
        PumpUntil(() => s.Mail.NewMail, s);
        MailRequests.Inbox(s);
        FriendRequests.Invite(s, partner.Name);
        PartyMatchRequests.SaveRoom(s, 0, 9, 1, 20, 0, "一起打狼");
        // One wait for four things: the letter, the new friend, the room, and the loot rule, which
        // has become 1 through the vote above.
        PumpUntil(() => s.Mail.Inbox.Count == 1 && s.Friends.Find(partner.Name) is { Online: true }
            && s.PartyMatch.MyRoom?.Title == "一起打狼" && s.Party.Distribution == 1, s);
        var scrolls = s.Inventory.FindByItemId(1303)!;
        MailRequests.ReadReceived(s, s.Mail.Inbox[0].Id);
        MailRequests.TakeAttachments(s, s.Mail.Inbox[0].Id);
        // Send must return null here. One scroll goes out with the letter, so the stack has to
        // stand at 4 afterwards.
        Assert.Null(MailRequests.Send(s, partner.Name, "你好", "回信！", [(scrolls.ObjectId, 1)], false, 0));
        PumpUntil(() => s.Mail.Open is { Items.Count: 1 } && s.Inventory.Items[scrolls.ObjectId].Count == 4, s);

        ChatRequests.Send(s, "//duel");
        Yes(s);
        // Phase 2 alone isn't enough: the partner must also have lost health, so that blows have
        // really fallen before the surrender.
        PumpUntil(() => s.Duel.Phase == 2 && s.Duel.Enemies[partner.ObjectId].Hp < s.Duel.Enemies[partner.ObjectId].MaxHp, s);
        SocialRequests.Surrender(s);
        PumpUntil(() => s.Duel.Phase == 3 && s.PartyMatch.Members.Count == 2, s);
        PartyRequests.Leave(s);
        MailRequests.Inbox(s);
        // The reply carries the subject of the letter sent above, which shows that it reached the
        // partner.
        PumpUntil(() => !s.Party.InParty && s.Mail.Inbox.Exists(m => m.Subject == "回：你好"), s);
        Assert.DoesNotContain(_log, line => line.Contains("出错") || line.StartsWith("还没接的"));
    }

    [Fact]
    public async Task ClansAndContestsHaveTheirPages()
    {
        var s = await Enter("member", "阿盟");
        ChatRequests.Send(s, "//clan");
        PumpUntil(() => s.Clan.InviteFrom == "听潮", s);
        ClanRequests.Answer(s, true);
        // Four clan skills now; the command "//clan-skills" below must raise them to 5.
        PumpUntil(() => s.Clan.Members.Exists(m => m.PledgeType == 100) && s.Clan.Find("阿盟") is { Online: true } && s.ClanExtra.Skills.Count == 4, s);
        ClanRequests.MemberInfo(s, "老北风");
        ClanRequests.WarList(s);
        ClanRequests.StartWar(s, "铁旗");
        ChatRequests.Send(s, "//clan-skills");

        ChatRequests.Send(s, "//siege");
        PumpUntil(() => s.Siege.Defenders.Count > 0 && s.Siege.TimeChoices.Count == 4, s);
        // Approves the second clan on the list. Sides then asks for the list again, where 麦浪 must
        // appear with kind 3.
        SiegeRequests.Approve(s, 1, s.Siege.Defenders[1].ClanId, true);
        SiegeRequests.Sides(s);
        SiegeRequests.AllCastles(s);
        SiegeRequests.AllForts(s);
        WorldInfoRequests.Load(s);
        OlympiadRequests.MatchList(s);
        ChatRequests.Send(s, "//gm 晨曦");
        NpcRequests.Click(s, "bypass _bbsloc");
        // Collects the answers to everything sent since the clan was joined. The board's serial is
        // 1 after the link and must be 2 once Open has been answered.
        PumpUntil(() => s is { Clan.HasInfo: true, GmView.ItemOwner: "晨曦", GmView.Hennas.Count: 2, Board.Serial: 1, ClanExtra.Skills.Count: 5 }
            && s.Siege.Castles.Count == 9 && s.Siege.Forts.Count == 21 && s.Siege.Defenders.Exists(d => d.Kind == 3 && d.Name == "麦浪")
            && s.WorldInfo.Dominions.Count == 9 && s.WorldInfo.Cursed.Count == 2 && s.Olympiad.ListOpen, s);
        Assert.Equal("听潮 向 铁旗 宣战", s.ClanExtra.LastWarEvent);
        Assert.Contains("湖边", s.Board.Html);
        BoardRequests.Open(s);

        OlympiadRequests.Watch(s, s.Olympiad.Matches[0].Stadium);
        PumpUntil(() => s.Olympiad is { Mode: 3, Fighters.Count: 2 } && s.Board.Serial == 2, s);
        // Not waited for here; the wait at the end of the fishing also demands that the olympiad
        // mode is back at 0.
        OlympiadRequests.EndObserve(s);

        // Away from the water, the command leads there. The fish is pulled as it asks for, until it is out.
        var weakened = false;
        // Subscribed before the fishing starts, so that no change is missed. During the fight,
        // mode 1 is answered with skill 1314 and any other mode with 1313; weakened remembers that
        // a good pull took health off the fish.
        s.RideFish.Changed += () =>
        {
            weakened |= s.RideFish is { LastGood: 1, Hp: < 100 };
            if (s.RideFish.Fighting) SkillRequests.Use(s, s.RideFish.Mode == 1 ? 1314 : 1313, false, false);
        };
        ChatRequests.Send(s, "//fish");
        PumpUntil(() => weakened && s is { RideFish.Result: 1, Olympiad.Mode: 0 }, s);
        ActionRequests.Use(s, 34, false, false);
        PumpUntil(() => s.RideFish.Mounts.ContainsKey(s.World.Me!.ObjectId), s);
        Assert.DoesNotContain(_log, line => line.Contains("出错") || line.StartsWith("还没接的"));
    }

    [Fact]
    public async Task TwoPlayersAskEachOther()
    {
        var (one, two) = (await Enter("one", "甲木"), await Enter("two", "乙火"));
        FriendRequests.Invite(one, "乙火");
        PartyRequests.Invite(one, "乙火", 2);
        PumpUntil(() => two.Party.InviteFrom == "甲木" && two.Friends.InviteFrom == "甲木", one, two);
        FriendRequests.Answer(two, 1);
        PartyRequests.Answer(two, 1);
        // A party of two shows one member, so the list leaves out the player who holds it.
        // Distribution 2 is the rule sent with the invitation.
        PumpUntil(() => one.PartyExtra.LastJoinResponse == 1 && one.Party.Members.Count == 1
            && two.Party.Distribution == 2 && one.Friends.List.Count == 1, one, two);
        var said = "";
        // The listener is in place before the message is sent, otherwise the message could pass
        // unheard.
        two.Friends.Said += (from, text) => said = $"{from}：{text}";
        FriendRequests.Send(one, "乙火", "走吧");
        PumpUntil(() => said == "甲木：走吧", one, two);

        // With this connection gone, only the other session is pumped. The friend must stay on the
        // list, offline and with object id 0.
        two.Net.Dispose();
        PumpUntil(() => !one.Party.InParty && one.Friends.List[0] is { Online: false, ObjectId: 0 }, one);
    }
}
