/*
 * Drives the actor director and the crowd through simulated frames and checks who gets a body,
 * when, and in which display tier. A test puts objects into the world through the rig, starts the
 * director, raises appeared or changed events as the server would, and then steps frames, since
 * most results show only after one. Views are looked up by object id, and a view's Lod tells the
 * tier, the bodies and the card in use.
 */
using System.Numerics;
using Zq.Actor.Model;
using Zq.Actor.Presence;
using Zq.State.Objects;
using Zq.World.Render;

namespace Zq.Client.Tests.Actors;

public sealed class CrowdTests : IDisposable
{
    private readonly ActorRig _r = new();

    /// <summary>
    /// xUnit makes a new instance for each test, so each one starts with a fresh rig and this one
    /// body, and Dispose ends it.
    /// </summary>
    public CrowdTests() => _r.Body("MFighter", "Wait", "Run", "Walk", "Death");

    public void Dispose() => _r.Dispose();

    [Fact]
    public void At_entry_npcs_come_first_then_oneself_then_players_four_a_frame_and_nearest_first()
    {
        foreach (var x in new[] { 6, 2, 4, 1, 5, 3 }) _r.Npc(x: x);
        foreach (var x in new[] { 14, 11, 15, 12 }) _r.Player(x);
        _r.S.World.Me = _r.Player(0);
        var spawned = new List<int>();
        _r.Director.OnSpawned = view => spawned.Add(view.Obj.X);
        // The -1 marks the ready signal in the same list as the spawned X values, so its place in
        // the order is checked too.
        _r.Director.InitialActorsReady = () => spawned.Add(-1);
        _r.Director.Covered = () => true;
        _r.ReadAll();

        _r.Director.Init(_r.S);
        var (late, passing) = (_r.Player(13), _r.Player(10));
        _r.S.World.RaiseAppeared(late);
        _r.S.World.RaiseAppeared(passing);
        _r.S.World.Remove(passing.ObjectId);
        // The second frame stops at two: players do not fill up the last batch of npcs. Oneself
        // takes one of the four places in the third. The player at 13, who came after Init, is
        // sorted in by distance, and the one at 10, gone before his turn, is missing.
        foreach (var expected in (int[][])[[1, 2, 3, 4], [5, 6], [0, 11, 12, 13], [14, 15, -1]])
        {
            spawned.Clear();
            _r.Frame();
            Assert.Equal(expected, spawned);
        }
    }

    [Fact]
    public void Strangers_come_one_a_frame_nearest_first_and_who_has_left_meanwhile_never()
    {
        _r.Start(_r.Player());
        var strangers = Enumerable.Range(0, 40).Select(i => _r.Player(50 - i)).ToList();
        strangers.ForEach(_r.S.World.RaiseAppeared);
        _r.S.World.Remove(strangers[^1].ObjectId);
        // The two are the player of Start and the first stranger raised, at 50, who got his view
        // at once. That is why the list below begins at 12 and ends at 49: 50 is already there and
        // 11 has left.
        Assert.Equal(2, _r.Director.Views.Count);

        var spawned = new List<int>();
        _r.Director.OnSpawned = view => spawned.Add(view.Obj.X);
        _r.Frame();
        // He appears while others still wait, and being the farthest he comes last.
        _r.S.World.RaiseAppeared(_r.Player(900));
        _r.Run(0.5f);
        Assert.Equal([.. Enumerable.Range(12, 38), 900], spawned);
        Assert.Equal(_r.S.World.All.Keys.Order(), _r.Director.Views.Keys.Order());
    }

    /// <summary>Players get their bodies one a frame, and what is said meanwhile of one who waits ends his walk no more than later.</summary>
    [Fact]
    public void A_newcomer_is_where_his_walk_has_brought_him_when_his_body_comes()
    {
        _r.Start(_r.Player());
        List<PlayerObject> newcomers = [_r.Player(), _r.Player(), _r.Player()];
        foreach (var o in newcomers)
        {
            _r.S.World.RaiseAppeared(o);
            (o.Moving, o.DestX, o.MoveSeq, o.RunSpeed) = (true, 900, 1, 100);
            _r.S.World.RaiseChanged(o);
            (o.Moving, o.DestX) = (false, o.X);   // by an info packet
            _r.S.World.RaiseChanged(o);
        }
        for (var i = 0; i < 10; i++) _r.Frame(0.3f);
        // Ten frames of 0.3 s at a run speed of 100 make 300 units of way. All three must have
        // covered it, although they got their bodies in different frames and were reported as
        // standing before that.
        Assert.All(newcomers, o => Assert.Equal(400, _r.Director.ViewOf(o.ObjectId)!.ViewPos.Z, 1f));
    }

    [Theory]
    [InlineData(false, false, "Wait")]
    [InlineData(true, false, "Run")]
    [InlineData(false, true, "Death")]
    public void A_newcomer_is_posed_in_the_first_frame_that_shows_him(bool moving, bool dead, string clip)
    {
        _r.Npcs(ActorRig.Model(["a_u"], "Wait", "Run", "Death"));
        _r.Start(_r.Player());
        var npc = _r.Npc();
        npc.SpawnedDead = dead;
        WorldObject[] newcomers = [_r.Player(), _r.Player(300), npc];
        foreach (var o in newcomers)
        {
            (o.Moving, o.DestX, o.IsDead) = (moving, 900, dead);
            _r.S.World.RaiseAppeared(o);
        }
        // The assertions run on each poll, over those shown so far, so a figure that appears
        // unposed even for one frame fails the test.
        _r.Until(() =>
        {
            var shown = newcomers.Select(o => _r.Director.ViewOf(o.ObjectId)?.Lod!.ShownRig).OfType<CharacterRig>().ToList();
            Assert.All(shown, rig => Assert.Equal(clip, rig.Current));
            Assert.All(shown, rig => Assert.Equal(1, Quaternion.Dot(ActorRig.HandTurn, rig.Bones["R Hand"].LocalRotation), 0.001f));
            // The clip lowers the hip from 20 to 10, so 10 is its end: who was dead on arrival
            // lies there already and does not fall before one's eyes.
            if (dead) Assert.All(shown, rig => Assert.Equal(10, rig.Bones["Hip"].LocalPosition.Y));
            return shown.Count == newcomers.Length;
        });
    }

    [Fact]
    public void A_player_whose_sex_the_server_changes_gets_the_other_body_even_while_he_falls()
    {
        _r.Body("FFighter", "Wait", "Death");
        var o = _r.Player();
        var view = _r.Start(o);
        o.IsDead = true;
        _r.Frame();
        o.Sex = 1;
        _r.S.World.RaiseChanged(o);
        _r.ReadAll();
        _r.Frame();
        // Exactly one actor may be left in the crowd; a body exchanged without signing off the old
        // one would leave two.
        Assert.Same(view.Lod, Assert.Single(_r.Crowd.Actors));
        Assert.Equal(("FFighter", "Death"), (view.Lod!.Orig!.Object.Name, view.Lod.ShownRig!.Current));
    }

    [Fact]
    public void An_npc_that_the_server_turns_into_another_gets_its_body_if_there_is_one()
    {
        _r.Npcs(ActorRig.Model(["calf"], "Wait"), ActorRig.Model(["bull"], "Wait"));
        var o = _r.Npc(1);
        var view = _r.Start(o);
        // Template 2 is the bull. Template 3 has no model, so the second round must leave the bull
        // in place and not take the body away.
        foreach (var template in new[] { 2, 3 })
        {
            o.NpcId = template;
            _r.S.World.RaiseChanged(o);
            _r.ReadAll();
            _r.Frame();
            Assert.Equal(["bull"], Assert.Single(_r.Crowd.Actors).Orig?.Parts.Keys);
            Assert.Same(view.Lod, _r.Crowd.Actors[0]);
        }
    }

    /// <summary>
    /// At 210 both bodies are drawn, because the tiers overlap there while one gives way to the
    /// other; at 300 the finer one is gone.
    /// </summary>
    [Theory]
    [InlineData(100, "加细", true, false)]
    [InlineData(210, "原版", true, true)]
    [InlineData(300, "原版", false, true)]
    [InlineData(1200, "照片", false, false)]
    [InlineData(1800, "只名字", false, false)]
    [InlineData(2860, "不显示", false, false)]
    public void Distance_decides_what_is_shown(int distance, string tier, bool fine, bool orig)
    {
        var lod = _r.Start(_r.Player(distance)).Lod!;
        Assert.Equal((tier, fine, orig), (lod.TierName, lod.Fine!.Shown, lod.Orig!.Shown));
    }

    [Fact]
    public void The_budget_goes_to_the_nearest_with_some_leeway_and_lookalikes_share_one_card()
    {
        var players = Enumerable.Range(0, 40).Select(i => _r.Player(300 + 10 * i)).ToList();
        // He stands at 590, the thirtieth from the front, and so takes the last place in a budget
        // of 30 bodies.
        var last = _r.Start(players[29]).Lod!;
        _r.Run(2);
        Assert.Equal((30, 10, 1), (_r.Crowd.Counts["原版"], _r.Crowd.Counts["照片"], CrowdCards.Live));

        // Each newcomer at 250 pushes him one rank back. He keeps his body at ranks 31 to 33 and
        // loses it at 34, so small shifts in the order do not make figures flicker between tiers.
        for (var i = 1; i <= 4; i++)
        {
            _r.Director.Spawn(_r.Player(250));
            _r.Frame();
            Assert.Equal(i < 4 ? "原版" : "照片", last.TierName);
        }
        // With ten nearer ones gone he ranks 24th, well within the budget, yet he gets his body
        // back only between 1.4 and 1.6 s later.
        players.Take(10).ToList().ForEach(p => _r.S.World.Remove(p.ObjectId));
        _r.Run(1.4f);
        Assert.Equal("照片", last.TierName);
        _r.Run(0.2f);
        Assert.Equal("原版", last.TierName);

        // Destroying the director must hand back the shared card and the uses of both race
        // prototypes. A use left over would keep them from being freed.
        _r.Director.Object.Destroy();
        _r.Frame();
        Assert.Equal((0, 0, 0), (CrowdCards.Live, RaceModels.Get("MFighter").Orig!.Uses, RaceModels.Get("MFighter").Fine!.Uses));
    }

    [Fact]
    public void Far_off_a_sitter_gets_a_card_of_his_own_and_a_corpse_none()
    {
        var o = _r.Player(1200);
        var lod = _r.Start(o).Lod!;
        var standing = lod.CardKey;
        o.Sitting = true;
        _r.Run(1);
        Assert.Equal("照片", lod.TierName);
        Assert.NotEqual(standing, lod.CardKey);

        // There is no card for a corpse, so he falls back to the silhouette with the card renderer
        // off. Once he stands again, the key must equal the first one, so that the shared standing
        // card is found again.
        o.IsDead = true;
        _r.Run(3);
        Assert.Equal(("剪影", false), (lod.TierName, lod.CardR!.Enabled));

        (o.IsDead, o.Sitting) = (false, false);
        _r.Run(1);
        Assert.Equal(("照片", standing), (lod.TierName, lod.CardKey));
    }

    [Fact]
    public void While_the_scene_fades_in_all_are_silhouettes_and_later_the_clip_goes_on_in_the_finer_body()
    {
        DisplayTiers.BeginSceneTransition(3);
        var lod = _r.Start(_r.Player()).Lod!;
        _r.Run(0.6f);
        Assert.Equal(("剪影", false), (lod.TierName, lod.Fine!.Shown));
        _r.Run(2.5f);
        Assert.Equal("加细", lod.TierName);
        // The fade lasts 3 s, so a clip restarted when the finer body appeared would be near its
        // beginning. A time of about 3.2 shows that it ran on beneath the silhouette.
        Assert.Equal(3.2f, lod.Fine.ClipTime, 0.05f);
    }

    [Fact]
    public void A_walking_crowd_makes_no_garbage()
    {
        // Sixty walkers at steps of 30 reach from 0 to 1770, so the near bodies and the far cards
        // are both measured.
        List<WorldObject> walkers = [.. Enumerable.Range(0, 60).Select(i => _r.Player(30 * i))];
        _r.Start(walkers[0]);
        var bytes = Garbage.Of(() =>
        {
            Walk(running: true, 90);
            Walk(running: false, 0);
        });
        // The limit is for the whole crowd over both walks of 2.1 s, so even a few bytes per
        // walker and frame would exceed it.
        Assert.InRange(bytes, 0, 1000);

        void Walk(bool running, int way)
        {
            foreach (var o in walkers) (o.Moving, o.Running, o.DestX) = (true, running, o.X + way);
            _r.Run(2.1f);
        }
    }
}
