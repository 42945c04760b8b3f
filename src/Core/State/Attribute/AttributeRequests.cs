using Zq.Net.Wire;

namespace Zq.State.Attribute;

public static class AttributeRequests
{
    /// <summary>D0:0035  gives the stone's element to an item: D object id</summary>
    public static void Enchant(GameSession s, int id)
    {
        if (!s.Attribute.EnchantOpen || s.Attribute.Enchanting.Waits()) return;   // a double click in the bag comes here, too
        s.Attribute.Enchanting.Send(s, Packet.Ex(0x0035).D(id).ToArray(), "FE:0061 FE:0062 " + Deed.Refusal);
    }

    /// <summary>D0:0035  keeps the stone and closes the window: D -1</summary>
    public static void CancelEnchant(GameSession s)
    {
        var wasOpen = s.Attribute.EnchantOpen;
        s.Attribute.EnchantOpen = false;
        s.Attribute.Raise();
        if (wasOpen) s.Net.Send(Packet.Ex(0x0035).D(-1).ToArray());
    }

    /// <summary>D0:0023  removes an element from an item: D object id, D element</summary>
    public static void Remove(GameSession s, int id, int element)
    {
        if (element >= 0 && s.Attribute.RemoveOpen) s.Net.Send(Packet.Ex(0x0023).D(id).D(element).ToArray());
    }

    /// <summary>Closes the window; the server need not know.</summary>
    public static void CloseRemove(GameSession s)
    {
        s.Attribute.RemoveOpen = false;
        s.Attribute.Raise();
    }
}
