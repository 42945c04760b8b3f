namespace Zq.Boot;

// Joins the controls to what can be tapped, and to what lies over it.
public sealed partial class GameScreen
{
    private void BuildControls()
    {
        var items = Make("地上物品").Add<GroundItemsView>();
        (items.Cam, items.Plates) = (_cam, _plates);
        items.Init(S);
    }
}
