using Zq.Net.Wire;

namespace Zq.State.Items;

public static class ItemExtraRequests
{
    /// <summary>D0:001E  has the server publish a link to an item: D object id</summary>
    public static void ItemLink(GameSession s, int id) => s.Net.Send(Packet.Ex(0x001E).D(id).ToArray());

    /// <summary>D0:004F  changes title and nickname colour: D colour, S title, D object id of the item</summary>
    public static void ChangeNicknameColor(GameSession s, int color, string? title, int itemId) =>
        s.Net.Send(Packet.Ex(0x004F).D(color).S(title).D(itemId).ToArray());
}
