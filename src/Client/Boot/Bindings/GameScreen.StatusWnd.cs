/*
 * Replaces the status window's object but carries over whether it was open.
 */
using Zq.Data.Zqtext;

namespace Zq.Boot;

public sealed partial class GameScreen
{
    private void WireStatus()
    {
        _stWnd = new() { Open = _stWnd.Open };
        _stWnd.ClassName = Names.Class;
        _stWnd.Henna = S.Henna.Bonus;
    }
}
