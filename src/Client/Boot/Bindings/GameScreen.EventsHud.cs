using Zq.World.Coords;

namespace Zq.Boot;

public sealed partial class GameScreen
{
    private void WireEventsHud()
    {
        S.Events.Dice += _evHud.OnDice;

        _evHud.Cam = _cam;
        _evHud.ToWorld = WorldCoords.ToScene;
        _evHud.MyPos = () => _evHud.PosOf(MyId());
    }
}
