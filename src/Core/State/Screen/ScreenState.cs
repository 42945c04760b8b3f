namespace Zq.State.Screen;

public sealed class ScreenState
{
}
