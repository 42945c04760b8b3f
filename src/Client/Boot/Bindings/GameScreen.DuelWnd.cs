using Zq.Data.Zqtext;
using Zq.UI.Common;

namespace Zq.Boot;

public sealed partial class GameScreen
{
    private void WireDuel() => _duelWnd = new() { ClassName = Names.Class };

    /// <summary>The opponents can't be moved, so they make way for what would hide them.</summary>
    private void DrawDuel()
    {
        _duelWnd.MakeWay(S.Duel.Enemies.Count, ZqGui.Units(_chatWnd.ScreenRect), ZqGui.Units(_partyWnd.ScreenRect), ZqGui.Units(_partyWnd.PetRect));
        _duelWnd.Draw(S.Duel);
    }
}
