namespace Zq.State.Premium;

/// <summary>A gift or a purchase that the server keeps for the player.</summary>
/// <param name="Num">Its number on the server, with the character to whom it belongs.</param>
public sealed record PremiumItem(int Num, int CharId, int ItemId, long Count, string Sender);

public sealed class PremiumState : WindowState
{
    /// <summary>Something waits to be collected from an NPC.</summary>
    public bool HasGift;

    public bool ListOpen;
    public readonly List<PremiumItem> Items = [];
}
