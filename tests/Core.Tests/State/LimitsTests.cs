using Zq.Core.Tests.Packets;
using Zq.State;

namespace Zq.Core.Tests.State;

public class LimitsTests
{
    [Fact]
    public void AServerCannotGrowListsForEver()
    {
        var t = new TestSession();
        for (var i = 0; i < 300; i++) t.Receive("F3 D=1 D=0", $"FE:0039 D D D={i} D D D D D D=60000 D D=-1 S=字", $"FE:0046 D=1 D={i}");
        Assert.Equal(
            (Limits.Questions, Limits.ScreenMessages, Limits.CursedWeapons),
            (t.State.Prompt.Confirms.Count, t.State.Prompt.Screen.Count, t.State.WorldInfo.Cursed.Count));
        Assert.Contains("FE:0046", Assert.Single(t.Log));
    }
}
