/*
 * Joins the symbol window to the session: picking asks for details, confirming sends the choice.
 */
using Zq.Data.Zqtext;
using Zq.State.Henna;

namespace Zq.Boot;

public sealed partial class GameScreen
{
    private void BindHenna()
    {
        _hennaWnd = new();
        S.Henna.Opened += () => Front("纹样");

        // A symbol missing from the table yields three empty strings instead of failing.
        _hennaWnd.Info = symbol => Hennas.Get(symbol) is { } row ? (row.Name, row.Icon, row.Add) : ("", "", "");
        _hennaWnd.ItemName = Names.Item;

        _hennaWnd.OnPick = symbol => HennaRequests.Info(S, symbol);
        _hennaWnd.OnConfirm = symbol => HennaRequests.Confirm(S, symbol);
        _hennaWnd.OnClose = () => HennaRequests.Close(S);
    }
}
