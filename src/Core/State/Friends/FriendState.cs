namespace Zq.State.Friends;

public sealed class FriendState
{
}
