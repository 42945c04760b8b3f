/*
 * Checks characters inside a whole running game instead of a bare rig. WorldRig brings up the
 * world, the test changes the session's state and then waits for frames until the scene follows.
 * It looks at the own body, at what is left after the world's screen is destroyed, and at the name
 * plate of an npc.
 */
using Zq.Actor.Model;
using Zq.Actor.Presence;
using Zq.Client.Tests.Boot;
using Zq.Engine;
using Zq.Engine.Graphics;
using Zq.State.Objects;
using Zq.UI.Hud;

namespace Zq.Client.Tests.Actors;

public class WorldActorTests
{
    [Fact]
    public void The_own_character_is_hidden_while_he_observes_and_nobody_is_left_after_the_world()
    {
        // The model file is written while the rig sets up its data folder, so that the own
        // character has a body to hide.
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
        // Both counts are static and outlive the screen; zero means that the model and the crowd
        // cards were given back.
        Assert.Equal((0, 0), (RaceModels.Get("MFighter").Orig!.Uses, CrowdCards.Live));
    }

    [Fact]
    public void The_name_of_an_npc_tells_whether_he_may_be_attacked_now()
    {
        using var world = new WorldRig();
        world.SilenceServer();
        var view = world.Find<ActorDirector>("角色们").Views.Values.First(view => view.Obj is NpcObject);
        var plate = world.Find<NamePlates>("名字牌").Plates.Single(plate => plate.Target == view.Object);
        foreach (var (attackable, color, scale) in ((bool, Color, float)[])[(true, new(1, 0.85f, 0.85f), 1), (false, new(0.85f, 0.95f, 1), 1.33f)])
        {
            ((NpcObject)view.Obj).Attackable = attackable;
            // One frame is enough: the plate follows the object's present state, in both
            // directions.
            world.Game.Frame();
            Assert.Equal((color, scale), (plate.Color, plate.Scale));
        }
    }
}
