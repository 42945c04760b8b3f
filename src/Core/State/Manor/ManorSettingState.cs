namespace Zq.State.Manor;

/// <summary>A seed to sell or a crop to buy: its limits, this period's amount and price, and the next one's.</summary>
public readonly record struct ManorSetRow(int Id, int Level, int Reward1, int Reward2, int Limit, int RefPrice, int MinPrice, int MaxPrice,
    long CurAmount, long CurPrice, int CurReward, long NextAmount, long NextPrice, int NextReward);

/// <summary>Where the lord of a castle plans his manor's next period.</summary>
public sealed class ManorSettingState
{
    /// <summary>0 closed, 1 seeds, 2 crops.</summary>
    public int Mode;

    public int ManorId;
    public readonly List<ManorSetRow> Rows = [];
    public int Serial;
    public event Action? Opened;

    internal void Open(int mode)
    {
        Mode = mode;
        Serial++;
        Opened?.Invoke();
    }
}
