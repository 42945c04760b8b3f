/*
 * Runs the player's own stall window. Opening fills in the present sign, starting sends the lines
 * and shows the sign at once, and closing without a new start puts the former stall back or quits
 * it.
 */
using Zq.Data.Zqtext;
using Zq.State.Trade;

namespace Zq.Boot;

public sealed partial class GameScreen
{
    private void BindMyStore()
    {
        _myStoreWnd = new();
        S.MyStore.Opened += ShowMyStore;

        _myStoreWnd.ItemName = Names.Item;

        _myStoreWnd.OnStart = StartMyStore;
        _myStoreWnd.OnQuit = selling => MyStoreRequests.Quit(S, selling);
        _myStoreWnd.OnClose = LeaveMyStoreAsItWas;
    }

    /// <summary>
    /// A sign "~MC1~Hello" reaches the window as "Hello". With no sign, the window's Msg isn't
    /// touched.
    /// </summary>
    private void ShowMyStore()
    {
        // A server may put a mark of five characters before the player's words.
        if (S.World.Me is { StoreMsg: { Length: > 0 } sign }) _myStoreWnd.Msg = sign is ['~', 'M', 'C', _, '~', .. var words] ? words : sign;
        Show(ref _myStoreWnd.Open, "我的摊位");
    }

    private void StartMyStore(bool selling, bool package, string sign, List<MyStoreLine> lines)
    {
        MyStoreRequests.Start(S, selling, package, sign, lines);
        PutUpSign(sign);
    }

    /// <summary>
    /// A stall that can't resume is quit; any other is started again with its former package flag,
    /// sign and list.
    /// </summary>
    private void LeaveMyStoreAsItWas(MyStoreState store)
    {
        if (!store.CanResume)
        {
            MyStoreRequests.Quit(S, store.Selling);
            return;
        }
        MyStoreRequests.Start(S, store.Selling, store.PrevPackage, store.PrevMsg, store.Listed);
        // Written directly because PutUpSign skips an empty sign, and the former one may have been
        // empty.
        if (S.World.Me is { } me) me.StoreMsg = store.PrevMsg;
    }

    /// <summary>The player sees his own sign without waiting for the server.</summary>
    private void PutUpSign(string sign)
    {
        if (sign != "" && S.World.Me is { } me) me.StoreMsg = sign;
    }
}
