using Zq.UI.Windows;

namespace Zq.Boot;

// The screen's own lines in the chat.
public sealed partial class GameScreen
{
    private const int MostNotices = 30;

    /// <summary>The last notices of this session, oldest first.</summary>
    private readonly List<string> _chat = [];

    internal IReadOnlyList<string> LastNotices => _chat;

    private void AddChat(string line) => AddChat(() => line);

    private void AddChat(Func<string> words)
    {
        _chat.Add(words());
        if (_chat.Count > MostNotices) _chat.RemoveAt(0);
        _chatWnd.Add(ChatWnd.SystemLine, words);
    }
}
