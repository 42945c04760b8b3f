using Zq.Net.Wire;

namespace Zq.State.Premium;

public static class PremiumRequests
{
    /// <summary>D0:0052  collects something, at most what there is: D number, D character, Q count</summary>
    public static void Withdraw(GameSession s, PremiumItem? item, long count)
    {
        if (item is not null && count > 0)
            s.Net.Send(Packet.Ex(0x0052).D(item.Num).D(item.CharId).Q(Math.Min(count, item.Count)).ToArray());
    }

    /// <summary>Closes the list; the server need not know.</summary>
    public static void Close(GameSession s)
    {
        s.Premium.ListOpen = false;
        s.Premium.Raise();
    }
}
