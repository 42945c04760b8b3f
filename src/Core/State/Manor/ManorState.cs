using Zq.State.Items;
using Zq.State.Siege;

namespace Zq.State.Manor;

/// <param name="Left">What is left of the period's <paramref name="Start"/>.</param>
public readonly record struct SeedRow(int Id, int Level, int Reward1, int Reward2, long Left, long Start, long Price);

/// <param name="Left">What the manor still buys of the period's <paramref name="Start"/>.</param>
public readonly record struct CropRow(int Id, int Level, int Reward1, int Reward2, int RewardType, long Left, long Start, long Price);

/// <summary>Crops that the player has, and a manor that buys them.</summary>
/// <param name="Obj">Object id of the player's item.</param>
/// <param name="Left">How many the manor still buys.</param>
/// <param name="Mine">How many the player has.</param>
public readonly record struct SellCrop(int Obj, int CropId, int Level, int Reward1, int Reward2, int Manor, int RewardType, long Left, long Price, long Mine);

/// <summary>The manor's window: the packet that came last chooses the view; each view keeps its list.</summary>
public sealed class ManorState : WindowState
{
    /// <summary>Names by manor id.</summary>
    public readonly Dictionary<int, string> Manors = [];

    /// <summary>0 closed, 1 seed shop, 2 crops to sell, 3 seeds, 4 crops, 5 to 7 text.</summary>
    public int Mode;

    public int ManorId;
    public long Money;
    public readonly List<(InventoryItem Seed, long Price)> SeedShop = [];
    public readonly Deed Purchase = new();
    public readonly List<SellCrop> Sell = [];
    public readonly List<SeedRow> Seeds = [];
    public readonly List<CropRow> Crops = [];
    public readonly List<string> Lines = [];

    public string ManorName(int id) => Manors.GetValueOrDefault(id) ?? SiegeState.Castle(id);

    internal void Open(int mode)
    {
        Mode = mode;
        Raise();
        RaiseOpened();
    }
}
