/*
 * Buys from an npc and sets up a private store by pressing what a player would press. Each step
 * waits for the session's state to show the server's answer before the next one, since windows and
 * lists arrive by packet. The store is opened, its set-up is called again and closed, and the
 * store has to be standing afterwards.
 */
using Zq.State.Npc;
using Zq.State.Shortcuts;
using Zq.UI.Common;

namespace Zq.Client.Tests.Boot;

/// <summary>The windows of commerce joined to a session, against the stand-in world.</summary>
public sealed class CommerceRoadTests
{
    [Fact]
    public void APurchaseIsPaidAndClosingTheSetUpResumesTheStore()
    {
        using var rig = new WorldRig();
        var game = rig.Game;
        var money = rig.S.Inventory.Adena;
        NpcRequests.Click(rig.S, "bypass -h shop 1002");
        game.UntilShown("购买清单");
        game.Until(() => rig.S.Shop.Sell.Count > 0, "the second list");
        TapBelow("购买", 40);
        game.Press("+10");
        game.Press("确定");
        game.Press("确定");
        // The count starts at 1 and "+10" makes it 11.
        var price = 11 * rig.S.Shop.Buy[0].Price;
        game.Until(() => rig.S.Inventory.Adena == money - price, "the payment");
        game.Press("取消");

        SetUpStore();
        TapBelow("物品", 30);
        game.Press("确定");
        game.Press("开始");
        game.Until(() => rig.S.World.Me!.StoreType == 1, "the store");
        SetUpStore();
        game.Press("关闭");
        game.Until(() => rig.S.World.Me!.StoreType == 1, "the store again");

        void SetUpStore()
        {
            ActionRequests.Use(rig.S, 30, ctrl: false, shift: false);
            game.UntilShown("个人商店（出售）设定");
        }

        // Clicks a thing that has no text of its own, by its distance below a caption; the
        // distances grow with the scale of the interface.
        void TapBelow(string text, float down)
        {
            game.Frame();
            var at = game.Gui.Find(text)!.Value.Rect;
            game.Gui.Click(at.X + 16 * ZqGui.S, at.Y + down * ZqGui.S);
        }
    }
}
