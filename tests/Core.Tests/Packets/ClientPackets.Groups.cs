/*
 * Pairs party, party room, command channel, social, mail, friend and board requests with their
 * packets. Most rows pass plain arguments and show how these are ordered on the wire, including
 * fixed fields that the caller does not supply. People are named by text in some requests and by
 * number in others, so the field letter matters as much as the value. The mail rows also cover
 * trimming, null input and the payment flag.
 */
using Zq.State.Board;
using Zq.State.CommandChannel;
using Zq.State.Friends;
using Zq.State.Mail;
using Zq.State.Party;
using Zq.State.PartyMatch;
using Zq.State.Social;

namespace Zq.Core.Tests.Packets;

public static partial class ClientPackets
{
    /// <summary>
    /// Join and AutoJoin share the key 81 and are told apart by their fields: a chosen room is sent
    /// as 5, 0, 0, 0 and the automatic choice as 0, -1, 1, 1. Leave and Dismiss add a fixed 0
    /// behind the room. A null room title is sent as an empty text, so the field stays in place.
    /// </summary>
    private static readonly Request[] Parties =
    [
        new(s => PartyRequests.Invite(s, "小友", 3), "42 S=小友 D=3"),
        new(s => PartyRequests.Answer(s, 1), "43 D=1"),
        new(PartyRequests.Leave, "44"),
        new(s => PartyRequests.Kick(s, "小友"), "45 S=小友"),
        new(s => PartyExtraRequests.ChangeLooting(s, 4), "D0:0078 D=4"),
        new(s => PartyExtraRequests.AnswerLooting(s, 0), "D0:0079 D=0"),

        new(s => PartyMatchRequests.Open(s, 1, 0), "7F D=1 D=0 D=1"),
        new(s => PartyMatchRequests.SaveRoom(s, 5, 9, 10, 20, 0, null), "80 D=5 D=9 D=10 D=20 D=0 S="),
        new(s => PartyMatchRequests.Join(s, 5), "81 D=5 D=0 D=0 D=0"),
        new(PartyMatchRequests.AutoJoin, "81 D=0 D=-1 D=1 D=1"),
        new(s => PartyMatchRequests.Leave(s, 5), "D0:000B D=5 D=0"),
        new(s => PartyMatchRequests.Dismiss(s, 5), "D0:000A D=5 D=0"),
        new(s => PartyMatchRequests.Oust(s, 7), "D0:0009 D=7"),
        new(PartyMatchRequests.ExitWaiting, "D0:0025"),
        new(s => PartyMatchRequests.Invite(s, "小友"), "D0:002F S=小友"),
        new(s => PartyMatchRequests.Answer(s, 1), "D0:0030 D=1"),
        new(s => PartyMatchRequests.WaitList(s, 1, 85), "D0:0031 D=1 D=1 D=85 D=1"),

        new(s => CommandChannelRequests.Invite(s, "小友"), "D0:0006 S=小友"),
        new(s => CommandChannelRequests.Answer(s, 1), "D0:0007 D=1"),
        new(s => CommandChannelRequests.Oust(s, "小友"), "D0:0008 S=小友"),
        new(s => CommandChannelRequests.ShowPartyMembers(s, 7), "D0:002D D=7"),
    ];

    /// <summary>
    /// AnswerDuel puts a fixed 0 between its two arguments, so (1, 1) becomes 1, 0, 1. InviteAlly
    /// and Recommend send a number, while Duel and ChangeLeader send a name.
    /// </summary>
    private static readonly Request[] Social =
    [
        new(s => SocialRequests.AnswerCouple(s, 17, 1, 7), "D0:007A D=17 D=1 D=7"),
        new(s => SocialRequests.Duel(s, "小友", 1), "D0:001B S=小友 D=1"),
        new(s => SocialRequests.AnswerDuel(s, 1, 1), "D0:001C D=1 D=0 D=1"),
        new(SocialRequests.Surrender, "D0:0045"),
        new(s => SocialRequests.InviteAlly(s, 7), "8C D=7"),
        new(s => SocialRequests.AnswerAlly(s, 1), "8D D=1"),
        new(s => SocialRequests.ChangeLeader(s, "小友"), "D0:000C S=小友"),
        new(s => SocialRequests.Recommend(s, 7), "D0:007E D=7"),
    ];

    private static readonly Request[] Letters =
    [
        new(MailRequests.Attachable, "D0:0065"),
        new(MailRequests.Inbox, "D0:0067"),
        new(s => MailRequests.DeleteReceived(s, [3, 4]), "D0:0068 D=2 D=3 D=4"),
        new(s => MailRequests.ReadReceived(s, 3), "D0:0069 D=3"),
        new(s => MailRequests.TakeAttachments(s, 3), "D0:006A D=3"),
        new(s => MailRequests.Reject(s, 3), "D0:006B D=3"),
        new(MailRequests.Outbox, "D0:006C"),
        new(s => MailRequests.DeleteSent(s, [3]), "D0:006D D=1 D=3"),
        new(s => MailRequests.ReadSent(s, 3), "D0:006E D=3"),
        new(s => MailRequests.CancelSent(s, 3), "D0:006F D=3"),
        new(s => MailRequests.Send(s, " 小友 ", "\u3000你好", null, null, false, 900), "D0:0066 S=小友 D=0 S=\u3000你好 S= D=0 Q=0"),
        new(s => MailRequests.Send(s, "小友", "货", "请收", [(9, 2), (8, 1)], true, 900), "D0:0066 S=小友 D=1 S=货 S=请收 D=2 D=9 Q=2 D=8 Q=1 Q=900"),

        new(s => FriendRequests.Invite(s, "小友"), "77 S=小友"),
        new(s => FriendRequests.Answer(s, 1), "78 D=1"),
        new(s => FriendRequests.Delete(s, "小友"), "7A S=小友"),
        new(s => FriendRequests.Send(s, "小友", "在吗"), "6B S=在吗 S=小友"),
        new(s => PostContactRequests.Add(s, "小友"), "D0:0084 S=小友"),
        new(s => PostContactRequests.Remove(s, "小友"), "D0:0085 S=小友"),
        new(PostContactRequests.List, "D0:0086"),

        new(BoardRequests.Open, "5E D=1"),
        new(s => BoardRequests.Petition(s, "卡住了", 2), "89 S=卡住了 D=2"),
    ];
}
