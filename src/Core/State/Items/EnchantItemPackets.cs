using Zq.Net.Wire;

namespace Zq.State.Items;

public static class ChooseInventoryItem
{
    /// <summary>7C  a scroll asks for the item to enchant: D scroll item id</summary>
    public static void Handle(PacketReader r, GameSession s)
    {
        s.EnchantItem.Reset();
        s.EnchantItem.Open = true;
        s.EnchantItem.ScrollItemId = r.ReadD();
        s.EnchantItem.LastResult = -1;
        s.EnchantItem.Raise();
        s.EnchantItem.RaiseOpened();
    }
}

public static class ExPutEnchantTargetItemResult
{
    /// <summary>FE:0081  the item to enchant: D object id, 0 refused, which ends it</summary>
    public static void Handle(PacketReader r, GameSession s)
    {
        var id = r.ReadD();
        if (id == 0) s.EnchantItem.Reset();
        else (s.EnchantItem.TargetObj, s.EnchantItem.LastResult) = (id, -1);
        s.EnchantItem.Raise();
    }
}

public static class ExPutEnchantSupportItemResult
{
    /// <summary>FE:0082  the item that helps: D object id, 0 refused</summary>
    public static void Handle(PacketReader r, GameSession s)
    {
        s.EnchantItem.SupportObj = r.ReadD();
        s.EnchantItem.Raise();
    }
}

public static class EnchantResult
{
    private const int Canceled = 2;

    /// <summary>87  what came of it: D result (2 ends it), D crystal item id, Q crystals where the server sends them</summary>
    public static void Handle(PacketReader r, GameSession s)
    {
        var (result, crystal) = (r.ReadD(), r.ReadD());
        var count = r.Remaining >= 8 ? r.ReadQ() : 0;
        if (result == Canceled) s.EnchantItem.Reset();
        else
        {
            s.EnchantItem.LastResult = result;
            s.EnchantItem.Crystal = crystal;
            s.EnchantItem.CrystalCount = count;
            s.EnchantItem.ResultAt = Clock.UtcNow;
            s.EnchantItem.TargetObj = s.EnchantItem.SupportObj = 0;
        }
        s.EnchantItem.Raise();
    }
}
