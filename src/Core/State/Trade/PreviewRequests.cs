using Zq.Net.Wire;

namespace Zq.State.Trade;

public static class PreviewRequests
{
    /// <summary>c:C7  tries things on: D 0, D list id, D count, then D item id</summary>
    public static void Try(GameSession s, IReadOnlyCollection<int> items)
    {
        if (items.Count == 0) return;
        s.Preview.Trying.Send(s, Packet.Op(0xC7).D(0).D(s.Preview.ListId).D(items.Count).Each(items, (w, id) => w.D(id)).ToArray(), "F6 " + Deed.Refusal);
    }

    /// <summary>Closes the window; the server need not know.</summary>
    public static void Close(GameSession s)
    {
        s.Preview.Open = false;
        s.Preview.Raise();
    }
}
