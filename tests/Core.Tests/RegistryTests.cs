using Zq.Net.Game;
using Zq.State;

namespace Zq.Core.Tests;

public class RegistryTests
{
    [Fact]
    public void EveryServerPacketIsBound()
    {
        var client = new GameClient();
        _ = new GameSession(client);
        var keys = client.BoundKeys.ToList();
        Assert.Equal(200, keys.Count(k => !k.StartsWith("FE:")));
        Assert.Equal(168, keys.Count(k => k.StartsWith("FE:")));
    }
}
