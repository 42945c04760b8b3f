namespace Zq.Client.Tests.Boot;

public sealed class WorldEntryTests
{
    [Fact]
    public void AfterALostConnectionTheNextEntryIsAsGoodAsTheFirst()
    {
        using var rig = new WorldRig();
        var first = rig.S;
        foreach (var player in rig.Servers.World.Players.ToArray()) player.Dispose();
        rig.Game.Press("确定");
        Assert.Null(rig.Game.Gui.Scene.Find("地图块"));

        rig.Enter();
        Assert.NotSame(first, rig.S);
        Assert.Equal("阿石", rig.S.World.Me!.Name);
    }
}
