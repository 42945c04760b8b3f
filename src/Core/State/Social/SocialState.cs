namespace Zq.State.Social;

public sealed class SocialState
{
}
