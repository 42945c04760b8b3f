namespace Zq.Boot;

// UNBUILT
public sealed partial class GameScreen
{
    private void BuildPlates() { }
    private void TickPlates() { }
    private void ForgetPlates() { }
}
