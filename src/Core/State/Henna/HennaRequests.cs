using Zq.Net.Wire;

namespace Zq.State.Henna;

public static class HennaRequests
{
    /// <summary>c:C4, to remove c:71  asks what a dye costs and does: D symbol</summary>
    public static void Info(GameSession s, int symbol)
    {
        s.Henna.Page.Turn(symbol);
        s.Net.Send(Packet.Op(s.Henna.RemoveMode ? 0x71 : 0xC4).D(symbol).ToArray());
    }

    /// <summary>c:6F, to remove c:72  draws or removes a dye and closes the window: D symbol</summary>
    public static void Confirm(GameSession s, int symbol)
    {
        s.Net.Send(Packet.Op(s.Henna.RemoveMode ? 0x72 : 0x6F).D(symbol).ToArray());
        s.Henna.Close();
    }

    /// <summary>Closes the window; the server need not know.</summary>
    public static void Close(GameSession s) => s.Henna.Close();
}
