namespace Zq.State.Lobby;

public sealed class LobbyState
{
}
