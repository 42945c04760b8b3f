/*
 * Builds the window for finding a party and ties it to the session. The session's Opened event
 * shows it; its callbacks send requests about rooms, the waiting list and invitations, filling in
 * fixed values for the region, loot and distribution that the window doesn't offer.
 */
using Zq.Data.Zqtext;
using Zq.State.Party;
using Zq.State.PartyMatch;
using Zq.UI.Windows;

namespace Zq.Boot;

public sealed partial class GameScreen
{
    private void BindPartyMatch()
    {
        _pmWnd = new();

        // the server opens it
        S.PartyMatch.Opened += () => Show(ref _pmWnd.Open, "寻找队友");

        // what it asks
        _pmWnd.ClassName = Names.Class;
        _pmWnd.MyName = MyName;

        // what it sends
        _pmWnd.OnRefresh = allLevels => PartyMatchRequests.Open(S, allLevels ? 1 : 0, region: 0);
        _pmWnd.OnJoin = id => PartyMatchRequests.Join(S, id);
        _pmWnd.OnLeave = id => PartyMatchRequests.Leave(S, id);
        _pmWnd.OnDismiss = id => PartyMatchRequests.Dismiss(S, id);
        _pmWnd.OnOust = id => PartyMatchRequests.Oust(S, id);
        _pmWnd.OnAuto = () => PartyMatchRequests.AutoJoin(S);
        _pmWnd.OnSave = (id, members, lowest, highest, title) => PartyMatchRequests.SaveRoom(S, id, members, lowest, highest, loot: 0, title);
        // Asks for level 1 up to the window's highest, so the list isn't narrowed by level.
        _pmWnd.OnWaitList = () => PartyMatchRequests.WaitList(S, 1, PartyMatchWnd.HighestLevel);
        _pmWnd.OnInviteRoom = name => PartyMatchRequests.Invite(S, name);
        _pmWnd.OnInviteParty = name => PartyRequests.Invite(S, name, distribution: 0);
        _pmWnd.OnClose = () =>
        {
            // Someone who has a room stays in it when the window closes; only without one is the
            // waiting left.
            if (S.PartyMatch.MyRoom == null) PartyMatchRequests.ExitWaiting(S);
        };
    }
}
