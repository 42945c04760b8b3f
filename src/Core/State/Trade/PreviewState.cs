namespace Zq.State.Trade;

/// <param name="Price">For trying it on.</param>
public readonly record struct PreviewItem(int ItemId, int Type2, int BodyPart, long Price);

/// <summary>A tailor who lets people try things on.</summary>
public sealed class PreviewState : WindowState
{
    public bool Open;
    public long Money;
    public int ListId;
    public readonly List<PreviewItem> Items = [];

    /// <summary>The item id worn in each slot while trying on.</summary>
    public readonly int[] Worn = new int[20];

    public readonly Deed Trying = new();
}
