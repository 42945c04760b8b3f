using Zq.Actor.Model;
using Zq.Actor.Presence;
using Zq.Client.Tests.Boot;
using Zq.Engine.Graphics;

namespace Zq.Client.Tests.Actors;

public class WorldActorTests
{
    [Fact]
    public void The_own_character_is_hidden_while_he_observes_and_nobody_is_left_after_the_world()
    {
        using var world = new WorldRig(data => File.WriteAllBytes(
            Path.Combine(Directory.CreateDirectory(Path.Combine(data, "Animations")).FullName, "MFighter-绑骨.glb"), ActorRig.Model(["a_u"], "Wait")));
        var director = world.Game.Gui.Scene.Find("角色们")!.Get<ActorDirector>()!;
        world.Game.Until(() => director.Ready, "the characters");
        var body = director.Me!.Object.GetInChildren<SkinnedRenderer>().Single();

        world.S.Screen.Observing = true;
        world.Game.Until(() => !body.Enabled, "the hidden body");
        world.S.Screen.Observing = false;
        world.Game.Frame();
        Assert.True(body.Enabled);

        world.Screen.Object.Destroy();
        world.Game.Frame();
        Assert.Equal((0, 0), (RaceModels.Get("MFighter").Orig!.Uses, CrowdCards.Live));
    }
}
