using Zq.UI.Hud;
using Zq.World.Map;

namespace Zq.Boot;

// Gives every creature its name plate, and keeps it true.
public sealed partial class GameScreen
{
    private NamePlates? _plates;

    private void BuildPlates()
    {
        _plates = Make("名字牌").Add<NamePlates>();
        (_plates.Cam, _plates.WallMask) = (_cam, 1u << StaticLod.GroundLayer);
        Make("名字贴片").Add<NameMarks>().Plates = _plates;
    }

    private void TickPlates() { }

    private void ForgetPlates() => _plates = null;
}
