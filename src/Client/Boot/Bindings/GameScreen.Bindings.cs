using Zq.Data.Zqtext;

namespace Zq.Boot;

// The index of what joins windows and session. Each window has a file of its name here, in three blocks: the server opens
// it, what it asks, what it sends. Before these it makes the window anew, so that nothing of the last session is left in it;
// what the menu bar opens stays open.
public sealed partial class GameScreen
{
    /// <summary>For a new session, before its connection opens.</summary>
    private void BindSession()
    {
        BindNpcDialog();
        BindPrivateStore();
        BindNpcShop();
        BindMyStore();
        BindTrade();
        BindWarehouse();
        BindChat();
        BindRestart();
        BindConfirmBox();
        BindScreenMsg();
        BindItemEnchant();
        BindRefine();
        BindAttribute();
        BindPremium();
        BindHenna();
        BindRecipe();
        BindFriend();
        BindExtraUi();
        BindPartyMatch();
        BindBoard();
        BindMall();
        BindBookmark();
        BindMacro();
        BindMail();
        BindRecipeShop();
    }

    /// <summary>When the world is built.</summary>
    private void WireUi()
    {
        S.ItemName = Names.Item;
        WireShortcutBar();
        WireChat();
        WireStatus();
        WireSkill();
        WireAction();
        WireInventory();
        WireParty();
        WireMenuBar();
        WirePet();
        WireFish();
        WireDuel();
        WireOlympiad();
        WireSiege();
        WireFreight();
        WirePreview();
        WireAuction();
        WireManor();
        WireEventsHud();
        WireAcquireSkill();
        WireQuest();
        WireClan();
        WireMap();
    }
}
