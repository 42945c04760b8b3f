using Zq.Net.Wire;

namespace Zq.State.Items;

/// <summary>What the state of the window does not allow is not sent.</summary>
public static class EnchantItemRequests
{
    /// <summary>D0:004C  puts the item to enchant in: D object id</summary>
    public static void PutTarget(GameSession s, int id)
    {
        if (s.EnchantItem is not { Open: true, Waiting: false } enchant) return;
        enchant.TargetObj = enchant.SupportObj = 0;
        enchant.LastResult = -1;
        enchant.Raise();
        s.Net.Send(Packet.Ex(0x004C).D(id).ToArray());
    }

    /// <summary>D0:004D  adds an item that helps: D object id, D object id of the item to enchant</summary>
    public static void PutSupport(GameSession s, int id)
    {
        if (Ready(s)) s.Net.Send(Packet.Ex(0x004D).D(id).D(s.EnchantItem.TargetObj).ToArray());
    }

    /// <summary>c:5F  enchants: D object id</summary>
    public static void Enchant(GameSession s)
    {
        if (!Ready(s)) return;
        s.EnchantItem.Reading.Send(s, Packet.Op(0x5F).D(s.EnchantItem.TargetObj).ToArray(), "87");
        s.EnchantItem.Raise();
    }

    /// <summary>D0:004E  closes the window</summary>
    public static void Cancel(GameSession s)
    {
        var wasOpen = s.EnchantItem.Open;
        s.EnchantItem.Reset();
        s.EnchantItem.Raise();
        if (wasOpen) s.Net.Send(Packet.Ex(0x004E).ToArray());
    }

    private static bool Ready(GameSession s) => s.EnchantItem is { Open: true, Waiting: false, TargetObj: not 0 };
}
