/*
 * Builds the pet window and the pet's inventory and wires both to the session. The window is shown
 * when the session asks for it, and using, taking and giving items become requests.
 */
using Zq.Data.Zqtext;
using Zq.State.Pets;

namespace Zq.Boot;

public sealed partial class GameScreen
{
    private void WirePet()
    {
        (_petWnd, _petInv) = (new(), new());

        // the server opens it
        S.Pet.ShowWindow += () => Show(ref _petWnd.Open, "召唤");

        // what it asks
        _petWnd.IsDead = IsDead;
        // The inventory has no opening of its own here: the pet window draws it inside the area it
        // passes.
        _petWnd.DrawInventory = area => _petInv.Draw(area, S.PetInv, S.Inventory);
        _petInv.ItemName = Names.Item;

        // what it sends
        _petWnd.OnAction = DoAction;
        _petInv.OnUse = id => PetInventoryRequests.Use(S, id);
        _petInv.OnTake = (id, count) => PetInventoryRequests.Take(S, id, count);
        _petInv.OnGive = (id, count) => PetInventoryRequests.Give(S, id, count);
    }
}
