namespace Zq.Boot;

// UNBUILT
public sealed partial class GameScreen
{
    private void AddChat(string line) => _chatWnd.Add(-1, line);
}
