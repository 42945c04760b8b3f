/*
 * Feeds the chat window from the session and sends what is typed there. The new window is built
 * from the old one.
 */
using Zq.State.Chat;
using Zq.UI.Windows;

namespace Zq.Boot;

public sealed partial class GameScreen
{
    private void BindChat()
    {
        _chatWnd = new(Shell.Preferences, _chatWnd);

        // what the server says
        S.Chat.SystemMessage += message => AddChat(() => message.DisplayText);
        S.Chat.Said += line =>
        {
            if (line.OfNpc) _chatWnd.AddNpc(line.Type, Words);
            else _chatWnd.Add(line.Type, Words);

            // Passed as a function, so the window composes the line when it calls it; without a
            // name the text stands alone.
            string Words() => line.Name == "" ? line.Text : $"{line.Name}：{line.Text}";
        };
    }

    private void WireChat()
    {
        // what it sends
        _chatWnd.OnCommand = ChatCommand;
        _chatWnd.OnSend = (text, channel, to) =>
        {
            // A whisper without a recipient goes out through Say.
            if (channel == ChatInput.Whisper && to != null) ChatRequests.Tell(S, text, to);
            else ChatRequests.Say(S, text, channel);
        };
    }
}
