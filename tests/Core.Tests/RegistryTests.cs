/*
 * Binds a new client by building a session on it, then compares its bound keys with the first word
 * of each layout row.
 */
using Zq.Core.Tests.Packets;
using Zq.Net.Game;
using Zq.State;

namespace Zq.Core.Tests;

public class RegistryTests
{
    [Fact]
    public void TheServerPacketsThatAreBoundAreThoseWithARow()
    {
        // No packet is sent here: constructing the session is what fills BoundKeys.
        var client = new GameClient();
        _ = new GameSession(client);
        var rows = ServerPackets.Rows.Select(row => row.Split(' ')[0]).ToHashSet();
        // The difference is taken both ways, so a failure shows the keys themselves: here those
        // bound without a row, below the rows that nothing binds.
        Assert.Empty(client.BoundKeys.Except(rows));
        Assert.Empty(rows.Except(client.BoundKeys));
    }
}
