/*
 * Checks that riders and anglers are drawn from the state in RideFish alone: the tests write its
 * Mounts, Floats and Hooked, step frames and look at the scene objects that appear. MountFx hangs
 * a mount below the rider's view and lifts his body, and FishingFx keeps one child for each float.
 * Both have to follow later changes of that state, removals included, without being told.
 */
using System.Numerics;
using Zq.Actor.Effects;
using Zq.Actor.Model;
using Zq.Client.Tests.Actors;
using Zq.Engine.Particles;
using Zq.Engine.Scenes;
using Zq.World.Render;

namespace Zq.Client.Tests.Effects;

public sealed class RideAndFishTests : IDisposable
{
    private readonly ActorRig _r = new();

    public RideAndFishTests()
    {
        _r.Body("MFighter", "Wait_Hand");
        _r.Npcs(ActorRig.Model(["horse"], "Wait", "Walk"));
    }

    public void Dispose() => _r.Dispose();

    [Fact]
    public void A_player_is_lifted_onto_his_mount_changes_it_and_comes_down()
    {
        var (player, npc) = (_r.Player(), _r.Npc());
        var view = _r.Start(player);
        _r.Director.Object.Add<MountFx>().Init(_r.S, _r.Director);
        // The npc gets the same entry, to show that only a player's view is given a mount.
        _r.S.RideFish.Mounts[player.ObjectId] = _r.S.RideFish.Mounts[npc.ObjectId] = 1_000_001;
        _r.Until(() => Mounts().Length > 0);
        var horse = Mounts().Single().Get<CharacterRig>()!;
        Assert.Equal(("Wait", 27.5f), (horse.Current, view.Lod!.Object.LocalPosition.Y));
        Assert.Null(_r.Director.Views[npc.ObjectId].Object.ChildStartingWith(MountFx.Mark));

        (player.Moving, player.DestX, player.MoveSeq) = (true, 900, 1);
        _r.Run(0.1f);
        Assert.Equal("Walk", horse.Current);
        // Moving stays true in the state, so the horse must stop because the rider has reached
        // 900, not because a flag was cleared.
        _r.Run(8);
        Assert.Equal("Wait", horse.Current);     // he has arrived, although no server said so

        // It is seen as far as its rider.
        var far = DisplayTiers.Current.CharSil * (1 + DisplayTiers.Current.Band);
        Assert.InRange(horse.Parts.Values.First().Overrides!.GetVector("_Fade").W, DisplayTiers.Current.CharSil, far);

        _r.S.RideFish.Mounts[player.ObjectId] = 2;     // has no model yet
        _r.Run(0.3f);
        // Without a model the mount is still an object with a name, and the rider is lifted
        // already.
        Assert.Equal(("坐骑 2", 33), (Mounts().Single().Name, view.Lod.Object.LocalPosition.Y));
        _r.Npcs(ActorRig.Model(["horse"], "Wait", "Walk"), ActorRig.Model(["deer"], "Wait"));
        // Cached tables have to be dropped first, or the newly written second model would not be
        // found.
        Zq.Data.Common.DataCaches.PackInstalled();
        _r.Until(() => Mounts().Single().Get<CharacterRig>() != null);

        _r.S.RideFish.Mounts.Clear();
        _r.Frame();
        Assert.Equal((0, Vector3.Zero), (Mounts().Length, view.Lod.Object.LocalPosition));

        SceneObject[] Mounts() => [.. view.Object.Children.Where(child => child.Name.StartsWith(MountFx.Mark))];
    }

    [Fact]
    public void Every_float_has_a_bobber_with_a_line_to_who_is_seen_and_a_splash_while_hooked()
    {
        var view = _r.Start(_r.Player());
        var (state, id) = (_r.S.RideFish, view.Obj.ObjectId);
        var pond = new SceneObject("pond");
        pond.Add<FishingFx>().Init(_r.S, _r.Director);
        (state.Floats[id], state.Floats[-9]) = ((300, 0, -5), (0, 0, 0));
        state.Hooked.Add(-9);
        _r.Run(0.3f);

        var (own, stranger) = (pond.Children[0], pond.Children[1]);
        // A float's (x, y, z) becomes (y, z, x) in the scene, so (300, 0, -5) lies at (0, -5,
        // 300). The tolerance leaves room for the bobbing.
        Assert.InRange(Vector3.Distance(own.Position, new Vector3(0, -5, 300)), 0, 0.81f);
        Assert.Equal(view.ViewPos + new Vector3(0, 75, 45), own.Get<LineRenderer>()!.From);
        Assert.False(stranger.Get<LineRenderer>()!.Enabled);
        Assert.Equal(0, own.GetInChildren<ParticleSystem>()[0].Count);
        Assert.InRange(stranger.GetInChildren<ParticleSystem>()[0].Count, 10, 13);

        // A bobber destroyed from outside must be made anew while its float is listed, and the
        // other must go with its entry. The enabled line proves that the one left is the player's.
        own.Destroy();
        state.Floats.Remove(-9);
        _r.Frame();
        Assert.True(pond.Children.Single().Get<LineRenderer>()!.Enabled);
    }
}
