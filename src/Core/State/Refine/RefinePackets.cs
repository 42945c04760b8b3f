using Zq.Net.Wire;

namespace Zq.State.Refine;

public static class RefinePackets
{
    /// <summary>FE:0051  opens the window that refines</summary>
    public static void ShowMake(PacketReader r, GameSession s)
    {
        s.Refine.ResetMake();
        s.Refine.LastResult = -1;
        s.Refine.MakeOpen = true;
        s.Refine.Raise();
        s.Refine.RaiseOpened("精炼");
    }

    /// <summary>FE:0052  opens the window that takes an augmentation away</summary>
    public static void ShowCancel(PacketReader r, GameSession s)
    {
        s.Refine.ResetCancel();
        s.Refine.CancelResult = -1;
        s.Refine.CancelOpen = true;
        s.Refine.Raise();
        s.Refine.RaiseOpened("取消精炼");
    }

    /// <summary>FE:0053  the item to refine is accepted: D object id, D item id, D -</summary>
    public static void PutItem(PacketReader r, GameSession s)
    {
        var (id, item, _) = (r.ReadD(), r.ReadD(), r.ReadD());
        s.Refine.ResetMake();
        (s.Refine.TargetObj, s.Refine.TargetItemId, s.Refine.LastResult) = (id, item, -1);
        s.Refine.Raise();
    }

    /// <summary>
    /// FE:0054  the refiner is accepted: D object id, D item id, D gem item id, Q gems needed, D -.
    /// The gems go in by themselves when one stack in the bag is large enough.
    /// </summary>
    public static void PutRefiner(PacketReader r, GameSession s)
    {
        var refine = s.Refine;
        (refine.RefinerObj, refine.LifeStoneId, refine.GemItemId, refine.GemNeed, _) = (r.ReadD(), r.ReadD(), r.ReadD(), r.ReadQ(), r.ReadD());
        (refine.GemObj, refine.GemOk, refine.Note) = (0, false, "");
        if (s.Inventory.FindByItemId(refine.GemItemId) is { } gems && gems.Count >= refine.GemNeed) RefineRequests.PutGem(s, gems.ObjectId);
        else refine.Note = $"需要的宝石不够（要 {refine.GemNeed} 个）";
        refine.Raise();
    }

    /// <summary>FE:0055  the gems are accepted: D object id, D -, Q -, D x 3 -</summary>
    public static void PutGem(PacketReader r, GameSession s)
    {
        var id = r.ReadD();
        r.Skip(24);
        (s.Refine.GemObj, s.Refine.GemOk, s.Refine.Note) = (id, true, "");
        s.Refine.Raise();
    }

    /// <summary>FE:0056  what came of it: D augmentation, D augmentation, D result</summary>
    public static void Result(PacketReader r, GameSession s)
    {
        (s.Refine.Stat12, s.Refine.Stat34, s.Refine.LastResult) = (r.ReadD(), r.ReadD(), r.ReadD());
        s.Refine.ResultAt = Clock.UtcNow;
        s.Refine.ResetMake();
        s.Refine.Raise();
    }

    /// <summary>FE:0057  a refined item is accepted: D object id, D item id, D augmentation, D augmentation, Q fee, D -</summary>
    public static void PutCancelItem(PacketReader r, GameSession s)
    {
        var refine = s.Refine;
        (refine.CancelObj, refine.CancelItemId) = (r.ReadD(), r.ReadD());
        (refine.Aug1, refine.Aug2, refine.CancelPrice, _) = (r.ReadD(), r.ReadD(), r.ReadQ(), r.ReadD());
        refine.CancelResult = -1;
        refine.Raise();
    }

    /// <summary>FE:0058  whether the augmentation is gone: D result</summary>
    public static void CancelResult(PacketReader r, GameSession s)
    {
        s.Refine.CancelResult = r.ReadD();
        s.Refine.CancelAt = Clock.UtcNow;
        s.Refine.ResetCancel();
        s.Refine.Raise();
    }
}
