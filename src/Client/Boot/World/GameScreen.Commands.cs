using Zq.State.Chat;

namespace Zq.Boot;

// UNBUILT
public sealed partial class GameScreen
{
    private void ChatCommand(string line) => ChatRequests.Send(S, line);
}
