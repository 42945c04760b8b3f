/*
 * Joins the friend window to the session and shows friends' messages in the chat, both ways, on
 * the whisper channel.
 */
using Zq.Data.Zqtext;
using Zq.State.Friends;

namespace Zq.Boot;

public sealed partial class GameScreen
{
    private void BindFriend()
    {
        _friendWnd = new();

        const int whisper = 2;

        // what the server tells
        S.Friends.Said += (from, text) => _chatWnd.Add(whisper, $"（好友）{from}：{text}");

        // what it asks
        _friendWnd.ClassName = Names.Class;

        // what it sends
        _friendWnd.OnInvite = name => FriendRequests.Invite(S, name);
        _friendWnd.OnDelete = name => FriendRequests.Delete(S, name);
        _friendWnd.OnAnswer = yes => FriendRequests.Answer(S, yes ? 1 : 0);
        _friendWnd.OnSend = (to, text) =>
        {
            // The player's own words are put into the chat here, without waiting for an answer
            // from the server.
            FriendRequests.Send(S, to, text);
            _chatWnd.Add(whisper, $"（好友）→{to}：{text}");
        };
    }
}
