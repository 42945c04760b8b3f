namespace Zq.Boot;

// UNBUILT
public sealed partial class GameScreen
{
    private void BindRefine() { }
}
