/*
 * Gives the event display its dice events, camera and object positions.
 */
using Zq.World.Coords;

namespace Zq.Boot;

public sealed partial class GameScreen
{
    private void WireEventsHud()
    {
        S.Events.Dice += _evHud.OnDice;

        _evHud.Cam = _cam;
        _evHud.ToWorld = WorldCoords.ToScene;
        // _dir is read at each call; without a view the position is null.
        _evHud.PosOf = id => _dir?.ViewOf(id)?.Object.Position;
        _evHud.MyPos = () => _dir?.Me?.Object.Position;
    }
}
