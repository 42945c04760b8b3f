namespace Zq.Boot;

// UNBUILT
public sealed partial class GameScreen
{
    private bool _showDebug = false;

    private void DebugLabel() { }
}
