namespace Zq.Boot;

// UNBUILT
public sealed partial class GameScreen
{
    private void BuildDoorsAndShips() { }
    private void BuildProps() { }
    private void ForgetProps() { }
}
