using Zq.Net.Wire;

namespace Zq.State.Attribute;

public static class AttributePackets
{
    /// <summary>FE:0062  a stone asks for its item: D stone item id, D x 6 flags of the elements, D highest value</summary>
    public static void Choose(PacketReader r, GameSession s)
    {
        s.Attribute.StoneItemId = r.ReadD();
        s.Attribute.Element = -1;
        for (var element = 0; element < 6; element++)
            if (r.ReadD() != 0) s.Attribute.Element = element;
        s.Attribute.MaxLevel = r.ReadD();
        s.Attribute.EnchantOpen = true;
        s.Attribute.LastAdded = -1;
        s.Attribute.Raise();
        s.Attribute.RaiseOpened("属性强化");
    }

    /// <summary>FE:0061  the stone has been used: D value added</summary>
    public static void EnchantResult(PacketReader r, GameSession s)
    {
        s.Attribute.LastAdded = r.ReadD();
        s.Attribute.ResultAt = Clock.UtcNow;
        s.Attribute.EnchantOpen = false;
        s.Attribute.Raise();
    }

    /// <summary>FE:0074  items whose element can be removed: D count, then D object id, Q price</summary>
    public static void RemoveWindow(PacketReader r, GameSession s)
    {
        s.Attribute.Removable.Clear();
        r.ReadList(s.Attribute.Removable, r.ReadD(), 0, static r => (r.ReadD(), r.ReadQ()));
        s.Attribute.RemoveOpen = true;
        s.Attribute.LastRemovedElement = -1;
        s.Attribute.Raise();
        s.Attribute.RaiseOpened("属性去除");
    }

    /// <summary>FE:0075  an element has been removed: D -, D object id, D element</summary>
    public static void RemoveResult(PacketReader r, GameSession s)
    {
        r.Skip(4);
        s.Attribute.LastRemovedObj = r.ReadD();
        s.Attribute.LastRemovedElement = r.ReadD();
        s.Attribute.RemovedAt = Clock.UtcNow;
        s.Attribute.Raise();
    }
}
