namespace Zq.State.Items;

/// <summary>The window of an enchant scroll.</summary>
public sealed class EnchantItemState
{
    public bool Open;
    public int ScrollItemId;

    /// <summary>The item to enchant, once the server has accepted it; 0 for none.</summary>
    public int TargetObj;

    /// <summary>The item that helps; 0 for none.</summary>
    public int SupportObj;

    /// <summary>The scroll is being read: no other request goes out until the result is there.</summary>
    public bool Waiting => Reading.Waits();

    public readonly Deed Reading = new(patience: 30);

    /// <summary>The server's code; -1 while there is no result to show.</summary>
    public int LastResult = -1;

    /// <summary>What a broken item left, and how many.</summary>
    public int Crystal;

    public long CrystalCount;
    public DateTime ResultAt;

    public event Action? Changed;
    public event Action? Opened;

    /// <summary>Closes and empties the window; the last result stays readable.</summary>
    internal void Reset()
    {
        Open = false;
        Reading.End();
        ScrollItemId = TargetObj = SupportObj = 0;
    }

    internal void Raise() => Changed?.Invoke();
    internal void RaiseOpened() => Opened?.Invoke();
}
