using Zq.Net.Wire;

namespace Zq.State.Items;

public static class ItemExtraPackets
{
    public static void Register(GameSession s)
    {
        s.Bind("4B", EquipChanged);
        s.Bind("FE:002F", Limits);
        s.Bind("FE:006C", ItemLink);
        s.Bind("F8", SealItem);
        s.Bind("FE:0083", NicknameColor);
    }

    /// <summary>4B</summary>
    public static void EquipChanged(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:002F</summary>
    public static void Limits(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:006C</summary>
    public static void ItemLink(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>F8</summary>
    public static void SealItem(PacketReader r, GameSession s) => throw new NotImplementedException();

    /// <summary>FE:0083</summary>
    public static void NicknameColor(PacketReader r, GameSession s) => throw new NotImplementedException();
}
