using Zq.Data.Zqtext;
using Zq.Engine;
using Zq.UI.Common;
using Zq.UI.Windows;

namespace Zq.Boot;

public sealed partial class GameScreen
{
    private void WireDuel() => _duelWnd.ClassName = Names.Class;

    /// <summary>The opponents can't be moved, so they make way for the party's and the pet's frame, which would hide them.</summary>
    private void DrawDuel()
    {
        var column = ZqGui.Units(_duelWnd.ScreenRect) with { Y = DuelWnd.UsualTop };
        foreach (var frame in (ReadOnlySpan<Rect>)[ZqGui.Units(_partyWnd.ScreenRect), ZqGui.Units(_partyWnd.PetRect)])
            if (frame.X < column.Right && frame.Y < column.Bottom && frame.Bottom > column.Y) column = column with { Y = frame.Bottom + 8 };
        _duelWnd.Top = column.Y;
        _duelWnd.Draw(S.Duel);
    }
}
