/*
 * Pairs chat, prompt, NPC link, quest and screen requests with their packets. The chat and NPC
 * rows test text parsing: a prefix in the typed line or the link decides which packet is sent, and
 * what is left becomes its text. Input with nothing to send must leave the list of packets empty.
 */
using Zq.State.Chat;
using Zq.State.Npc;
using Zq.State.Prompts;
using Zq.State.Quests;
using Zq.State.Screen;

namespace Zq.Core.Tests.Packets;

public static partial class ClientPackets
{
    /// <summary>
    /// Send trims the line and then looks at its start. The command .cast 1177 becomes a skill
    /// packet, but .castle only begins with the same letters and stays ordinary chat. Click ignores
    /// case and removes an optional -h; a bare link still sends an empty text, while a bare bypass
    /// or a text without either prefix sends nothing. A prompt with a Custom callback is answered
    /// without a packet.
    /// </summary>
    private static readonly Request[] Talk =
    [
        new(s => ChatRequests.Say(s, "你好", 8), "49 S=你好 D=8"),
        new(s => ChatRequests.Tell(s, "你好", "乙"), "49 S=你好 D=2 S=乙"),
        new(s => ChatRequests.UserCmd(s, ChatRequests.UserCommands["/unstuck"]), "B3 D=52"),
        new(s => ChatRequests.Send(s, "  .cast 1177 "), "39 D=1177 D=0 C=0"),
        new(s => ChatRequests.Send(s, " .castle "), "49 S=.castle D=0"),
        new(s => ChatRequests.Send(s, "//give"), "74 S=give"),
        new(s => { ChatRequests.Send(s, "   "); ChatRequests.Send(s, null); }),

        new(s => PromptRequests.Answer(s, new ConfirmAsk { Msg = new SystemMessageInfo { Id = 1510 }, RequesterId = 9 }, true), "C6 D=1510 D=1 D=9"),
        new(s => PromptRequests.Answer(s, new ConfirmAsk { Custom = _ => { } }, true)),

        new(s => NpcRequests.Click(s, " Bypass -H npc_1_chat"), "23 S=npc_1_chat"),
        new(s => NpcRequests.Click(s, "bypassshop"), "23 S=shop"),
        new(s => NpcRequests.Click(s, "link a.htm"), "22 S=a.htm"),
        new(s => NpcRequests.Click(s, "link"), "22 S="),
        new(s => { NpcRequests.Click(s, "bypass -h "); NpcRequests.Click(s, "shop"); NpcRequests.Click(s, ""); }),

        new(QuestRequests.RequestList, "62"),
        new(s => QuestRequests.Abort(s, 12), "63 D=12"),
        new(s => QuestExtraRequests.TutorialMarkClicked(s, 3), "87 D=3"),
        new(s => QuestExtraRequests.TutorialClientEvent(s, 3), "88 D=3"),
        new(ScreenRequests.ObserverReturn, "C1"),
        new(s => ScreenRequests.EndScene(s, 7), "D0:005B D=7"),
    ];
}
