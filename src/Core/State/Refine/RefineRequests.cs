using Zq.Net.Wire;

namespace Zq.State.Refine;

/// <summary>What the state of the windows does not allow is not sent.</summary>
public static class RefineRequests
{
    /// <summary>D0:0026  puts the item to refine in: D object id</summary>
    public static void PutTarget(GameSession s, int id)
    {
        if (s.Refine is { MakeOpen: true, Waiting: false }) s.Net.Send(Packet.Ex(0x0026).D(id).ToArray());
    }

    /// <summary>D0:0027  puts the refiner in: D object id of the item to refine, D object id</summary>
    public static void PutRefiner(GameSession s, int id)
    {
        if (s.Refine is { MakeOpen: true, Waiting: false, TargetObj: not 0 } refine)
            s.Net.Send(Packet.Ex(0x0027).D(refine.TargetObj).D(id).ToArray());
    }

    /// <summary>D0:0028  puts the gems in: D object id of the item to refine, D of the refiner, D of the gems, Q how many</summary>
    public static void PutGem(GameSession s, int id)
    {
        if (s.Refine is { TargetObj: not 0, RefinerObj: not 0 } refine)
            s.Net.Send(Packet.Ex(0x0028).D(refine.TargetObj).D(refine.RefinerObj).D(id).Q(refine.GemNeed).ToArray());
    }

    /// <summary>D0:0041  refines: the same fields</summary>
    public static void Refine(GameSession s)
    {
        if (s.Refine is not { MakeOpen: true, Waiting: false, GemOk: true } refine) return;
        refine.Refining.Await(s, "FE:0056");
        refine.Raise();
        s.Net.Send(Packet.Ex(0x0041).D(refine.TargetObj).D(refine.RefinerObj).D(refine.GemObj).Q(refine.GemNeed).ToArray());
    }

    /// <summary>Closes the window that refines; the server need not know.</summary>
    public static void CloseMake(GameSession s)
    {
        s.Refine.MakeOpen = false;
        s.Refine.ResetMake();
        s.Refine.Raise();
    }

    /// <summary>D0:0042  puts a refined item in: D object id</summary>
    public static void PutCancelItem(GameSession s, int id)
    {
        if (s.Refine.CancelOpen) s.Net.Send(Packet.Ex(0x0042).D(id).ToArray());
    }

    /// <summary>D0:0043  takes its augmentation away: D object id</summary>
    public static void CancelRefine(GameSession s)
    {
        if (s.Refine is { CancelOpen: true, CancelObj: not 0 } refine) s.Net.Send(Packet.Ex(0x0043).D(refine.CancelObj).ToArray());
    }

    /// <summary>Closes that window; the server need not know.</summary>
    public static void CloseCancel(GameSession s)
    {
        s.Refine.CancelOpen = false;
        s.Refine.ResetCancel();
        s.Refine.Raise();
    }
}
