using Zq.Net.Wire;

namespace Zq.State.Screen;

public static class ScreenRequests
{
    /// <summary>c:C1  leaves observer mode</summary>
    public static void ObserverReturn(GameSession s) => s.Net.Send(Packet.Op(0xC1).ToArray());

    /// <summary>D0:005B  a movie has ended or was skipped: D movie</summary>
    public static void EndScene(GameSession s, int movie) => s.Net.Send(Packet.Ex(0x005B).D(movie).ToArray());
}
