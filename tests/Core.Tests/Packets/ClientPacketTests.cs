/*
 * Sends each row of ClientPackets through a GameSession and compares the bodies handed to Sending,
 * as hex and in order, with those PacketText builds from the row. A row without packets passes
 * only when nothing is sent. Differences are gathered and reported together after the last row.
 */
using Zq.Net.Game;
using Zq.State;
using Zq.State.Objects;

namespace Zq.Core.Tests.Packets;

public class ClientPacketTests
{
    /// <summary>The own character has the id 1 and stands at 10, 20, 30.</summary>
    [Fact]
    public void EveryRequestSendsItsPackets()
    {
        var wrong = new List<string>();
        foreach (var (name, request) in ClientPackets.Rows)
        {
            var sent = new List<string>();
            // Rows change the state of their session, so each gets a new one.
            var session = new GameSession(new GameClient { Sending = body => sent.Add(Convert.ToHexString(body)) });
            var me = session.World.Me = session.World.GetOrAdd<PlayerObject>(1, out _);
            (me.X, me.Y, me.Z) = (10, 20, 30);
            request.Send(session);

            var expected = request.Packets.Select(p => Convert.ToHexString(PacketText.Build(p)));
            if (!sent.SequenceEqual(expected)) wrong.Add($"{name}\n  sent     {string.Join(" ", sent)}\n  expected {string.Join(" ", expected)}");
        }
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));
    }
}
