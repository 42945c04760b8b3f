namespace Zq.State.Refine;

/// <summary>Two windows: one gives an item an augmentation, the other takes it away for a fee.</summary>
public sealed class RefineState : WindowState
{
    public bool MakeOpen;

    /// <summary>The item to refine, once the server has accepted it; 0 for none.</summary>
    public int TargetObj, TargetItemId;

    /// <summary>The refiner, the same way.</summary>
    public int RefinerObj, LifeStoneId;

    /// <summary>The gems that it takes, and the stack that the server has accepted.</summary>
    public int GemItemId;

    public long GemNeed;
    public int GemObj;
    public bool GemOk;

    /// <summary>The item is being refined: nothing can be put in.</summary>
    public bool Waiting => Refining.Waits();

    public readonly Deed Refining = new(patience: 30);

    /// <summary>The server's code; -1 while there is none.</summary>
    public int LastResult = -1;

    /// <summary>The two augmentations that the last time gave.</summary>
    public int Stat12, Stat34;

    public DateTime ResultAt;

    /// <summary>What is missing, for the window.</summary>
    public string Note = "";

    public bool CancelOpen;

    /// <summary>The refined item, its augmentations, and what it costs to lose them.</summary>
    public int CancelObj, CancelItemId;

    public int Aug1, Aug2;
    public long CancelPrice;

    /// <summary>The server's code; -1 while there is none.</summary>
    public int CancelResult = -1;

    public DateTime CancelAt;

    /// <summary>Empties the places of the first window; its last result stays readable.</summary>
    internal void ResetMake()
    {
        TargetObj = TargetItemId = RefinerObj = LifeStoneId = GemItemId = GemObj = 0;
        GemNeed = 0;
        GemOk = false;
        Refining.End();
        Note = "";
    }

    internal void ResetCancel()
    {
        CancelObj = CancelItemId = Aug1 = Aug2 = 0;
        CancelPrice = 0;
    }
}
