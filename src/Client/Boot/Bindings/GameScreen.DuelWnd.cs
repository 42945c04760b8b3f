using Zq.Data.Zqtext;

namespace Zq.Boot;

public sealed partial class GameScreen
{
    private void WireDuel() => _duelWnd.ClassName = Names.Class;
}
