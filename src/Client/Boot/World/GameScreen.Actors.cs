namespace Zq.Boot;

// UNBUILT
public sealed partial class GameScreen
{
    private void PrefetchActors() { }
    private void BuildActors() { }
    private void StartInitialActors(string clientData) { }
    private void TickHitch() { }
    private void TickActors() { }
    private void ForgetActors() { }
}
