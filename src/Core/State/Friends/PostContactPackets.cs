using Zq.Net.Wire;

namespace Zq.State.Friends;

public static class PostContactPackets
{
    public static void Register(GameSession s)
    {
        s.Bind("FE:00D2", Added);
        s.Bind("FE:00D3", List);
    }

    /// <summary>FE:00D2  a name has been added, or not: S name, D success</summary>
    public static void Added(PacketReader r, GameSession s)
    {
        var book = s.Contacts;
        (book.LastAdded, book.LastAddOk) = (r.ReadLabel(), r.ReadD() != 0);
        if (book.LastAddOk && !book.Names.Contains(book.LastAdded)) Limits.Add(book.Names, book.LastAdded, Limits.People, "联络人");
        book.Raise();
    }

    /// <summary>FE:00D3  the address book: D count, then S name</summary>
    public static void List(PacketReader r, GameSession s)
    {
        r.Refill(s.Contacts.Names, r.ReadD(), 2, r => r.ReadLabel());
        s.Contacts.Raise();
    }
}
