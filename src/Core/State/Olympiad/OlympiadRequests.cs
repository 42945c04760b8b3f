using Zq.Net.Wire;

namespace Zq.State.Olympiad;

public static class OlympiadRequests
{
    /// <summary>D0:002E  asks for the matches</summary>
    public static void MatchList(GameSession s) => s.Net.Send(Packet.Ex(0x002E).ToArray());

    /// <summary>D0:0029  watches no longer</summary>
    public static void EndObserve(GameSession s) => s.Net.Send(Packet.Ex(0x0029).ToArray());

    /// <summary>c:23  watches a match: S link of the stadium; the server counts them from 1</summary>
    public static void Watch(GameSession s, int stadium) => s.Net.Send(Packet.Op(0x23).S($"_olympiad?command=move_op_field&field={stadium + 1}").ToArray());
}
