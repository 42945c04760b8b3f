namespace Zq.Boot;

/// <summary>The rows of the action table that the client knows by their number. Every other one is simply passed to the server.</summary>
internal enum ActionId
{
    SitStand = 0,
    WalkRun = 1,
    Attack = 2,
    Trade = 3,
    NextTarget = 4,
    PickUp = 5,
    Assist = 6,
    PartyInvite = 7,
    PartyLeave = 8,
    PartyDismiss = 9,
    PartyMatch = 11,
    Recommend = 40,
    ChangeLeader = 50,
    AllyInvite = 56,
    Duel = 58,
    Surrender = 59,
    PartyDuel = 60,
    Bookmarks = 64,
}
