/*
 * Checks that the client shows people, ships and cameras where a sparing server means them to be.
 * Most tests feed packets through Receive, let time pass with Run, and compare the shown place
 * with a distance south of the entry point; At writes such a distance into a packet and South
 * reads it back from the scene. One test instead plays against the sandbox server and compares
 * both sides after each step. The constructor waits until everybody has a figure, and Dispose
 * gives the shared clock back.
 */
using System.Numerics;
using Zq.Actor.Effects;
using Zq.Actor.Presence;
using Zq.Boot;
using Zq.Engine.Basics;
using Zq.Net.Wire;
using Zq.Sandbox.Servers;
using Zq.Sandbox.World;
using Zq.State.Combat;
using Zq.State.Items;
using Zq.State.Movement;
using Zq.State.Objects;
using Zq.World.Coords;
using Zq.World.Map;

namespace Zq.Client.Tests.Boot;

/// <summary>Where people and ships are, with a server that says no more than it must: no stop on arrival, no position between waypoints.</summary>
public sealed class PlaceTests : IDisposable
{
    private const int Boat = 5, Far = 100_000;

    /// <summary>Both last two seconds; the first plays where the player has entered, the second round him wherever he is.</summary>
    private static readonly string Scenes = $$$"""
        {"1": {"items": [{"npc": [{"Index": 7, "Location": [{{{SampleWorld.StartX}}}, {{{SampleWorld.StartY}}}, 0]}],
                          "cam": {"TargetIndex": 7, "Duration": 2000}}]},
         "2": {"items": [{"cam": {"dist": 100, "Duration": 2000, "CameraFov": 45}}]}}
        """;

    private readonly WorldRig _rig = new(MoreData, pace: 0);
    private readonly PlayerObject _me;
    private readonly ActorDirector _director;
    /// <summary>
    /// The entry point, copied once: the player moves on, but distances are still counted from
    /// here.
    /// </summary>
    private readonly int _x, _y, _z;

    public PlaceTests()
    {
        (_me, _director) = (_rig.S.World.Me!, _rig.Find<ActorDirector>("角色们"));
        (_x, _y, _z) = (_me.X, _me.Y, _me.Z);
        _rig.Game.Until(() => _director.Ready && _director.Views.Count == _rig.S.World.All.Count, "everybody");
    }

    public void Dispose()
    {
        Clock.Use(null);
        _rig.Dispose();
    }

    /// <summary>
    /// Runs while the rig is being built, so the files are there before the game looks for them. It
    /// is static because a field initializer cannot use an instance method.
    /// </summary>
    private static void MoreData(string data)
    {
        foreach (var (name, write) in Ships.Files) File.WriteAllBytes(Put(VehicleView.AirDir + name), write());
        File.WriteAllText(Put("Scenes/场景.json"), Scenes);

        string Put(string file) => Path.Combine(Directory.CreateDirectory(Path.GetDirectoryName(Path.Combine(data, file))!).FullName, Path.GetFileName(file));
    }

    /// <summary>A point so far south of where the player has entered.</summary>
    private string At(int south) => $"D={_x} D={_y + south} D={_z}";

    /// <summary>
    /// The reverse of At: a scene point turned back into world coordinates, as a distance south of
    /// the entry point.
    /// </summary>
    private float South(Vector3 scenePoint) => WorldCoords.FromScene(scenePoint).Y - _y;

    /// <summary>
    /// Goes in tenths of a second, so that walks, follows and timers are worked through step by
    /// step and not in a single leap.
    /// </summary>
    private void Run(float seconds)
    {
        for (var i = 0; i < seconds * 10; i++) _rig.Game.Skip(0.1f);
    }

    /// <summary>The object id and the point in the request that it sends.</summary>
    private (int Id, float South) Sent(Action request, int between = 0)
    {
        // Reads the request the action sends: the slice drops the opcode, then comes the id, and
        // the skip passes over any fields in between and the four bytes of X to reach Y. Drop has
        // eight more bytes after its id, hence between: 8. The hook stays in place afterwards.
        var reader = new PacketReader([]);
        _rig.S.Net.Sending = body => reader = new PacketReader(body[1..]);
        request();
        var id = reader.ReadD();
        reader.Skip(between + 4);
        return (id, reader.ReadD() - _y);
    }

    /// <summary>
    /// The first Return opens the chat line, the second sends it.
    /// </summary>
    private void Type(string line)
    {
        _rig.Game.Gui.KeyPress(Engine.Devices.Key.Return);
        _rig.Game.Gui.Type(line);
        _rig.Game.Gui.KeyPress(Engine.Devices.Key.Return);
        _rig.Game.Frame();
    }

    [Fact]
    public void AfterAWalkEverybodyIsWhereHeIsShown()
    {
        var s = _rig.S;
        var monster = s.World.All.Values.OfType<NpcObject>().First(npc => _director.ViewOf(npc.ObjectId) != null);
        (monster.Attackable, monster.RunSpeed, monster.Running, _me.RunSpeed) = (true, 1000, true, 1000);
        // A 2F packet names the goal first and then the start. At 1000 a second the player needs 9
        // seconds and the monster, from -9000 to 9050, about 18, so both have arrived within the
        // 19 below.
        _rig.Receive($"2F D={_me.ObjectId} {At(9000)} {At(0)}", $"2F D={monster.ObjectId} {At(9050)} {At(-9000)}", $"05 D=77 D=57 {At(9020)} D Q");
        Run(19);
        // The model still holds the place the server last named. The requests below must carry
        // 9000 all the same, and pickup and targeting must choose by that place too.
        Assert.Equal(_y, _me.Y);

        Assert.Equal((1, 9000), Sent(() => ItemOpsRequests.Drop(s, 1, 1), between: 8));
        Assert.Equal((1, 9000), Sent(() => CombatRequests.Attack(s, 1, force: false)));
        Assert.Equal((77, 9000), Sent(() => Type("/pickup")));
        Assert.Equal((monster.ObjectId, 9000), Sent(() => Type("/action 4")));
    }

    /// <summary>He is on his way to 600, and the server has him at 130, when this comes. Nothing more is said of the walk.</summary>
    [Theory]
    [InlineData("48 ME ME D=2031 D D=0 D HERE H H=0", 600)]         // a potion
    [InlineData("48 ME ME D=2039 D D=0 D HERE H H=0", 600)]         // a shot
    [InlineData("32 HERE D ME S 4*{D} Q F 66*{D} B112 12*{D} D=130 D=80 B24 4*{F} D D D", 600)]
    [InlineData("79 ME HERE D", 600)]
    [InlineData("23 ME D=1 HERE D", 600)]
    [InlineData("48 ME ME D=1177 D D=1500 D HERE H H=0", 130)]
    [InlineData("33 ME D=1 D C HERE H=0 HERE", 130)]
    [InlineData("47 ME HERE D", 130)]
    [InlineData("29 ME D=0 HERE", 130)]
    [InlineData("00 ME 7*{D}", 130)]
    public void AWalkGoesOnUntilSomethingReallyEndsIt(string packet, int ends)
    {
        _rig.Receive($"2F D={_me.ObjectId} {At(600)} {At(0)}");
        Run(1);
        // One second into the walk he is shown at about 130, the place that HERE stands for.
        // Packet 00 names no place at all, yet he must stop there as well. The 48 packets differ
        // in their fifth field: with 0 the walk goes on, with 1500 it ends.
        _rig.Receive(packet.Replace("ME", $"D={_me.ObjectId}").Replace("HERE", At(130)));
        Run(6);
        Assert.Equal(ends, South(_director.Me!.ViewPos), 5f);
        Assert.False(_me.Here.Moving);
    }

    [Fact]
    public void AfterAWalkHeStandsAsHeCameUntilTheServerPutsOrTurnsHim()
    {
        // A full turn is 0x10000, so these two lie half a turn apart. South is the direction of
        // growing Y.
        const int north = 0xC000, south = 0x4000;
        _rig.Receive($"79 D={_me.ObjectId} {At(0)} D={north}");
        Run(1);
        _rig.Receive($"2F D={_me.ObjectId} {At(300)} {At(0)}");
        Run(4);
        Assert.Equal(south, _me.Here.Heading);
        _rig.Receive($"61 D={_me.ObjectId} D={north} D");   // to the water, say: the way he looked before
        Run(1);
        Assert.Equal(north, _me.Here.Heading);

        // Far off he jumps there; nearby he walks, and then turns as he is told.
        foreach (var place in new[] { 200, 240 })
        {
            // From 300 the first place is 100 back, the second only 40 further on. That short walk
            // leads south, so he must be turned north again after it.
            _rig.Receive($"79 D={_me.ObjectId} {At(place)} D={north}");
            Run(4);
            Assert.Equal((place, north), ((int)MathF.Round(South(_director.Me!.ViewPos)), _me.Here.Heading));
        }
    }

    [Theory]
    [InlineData("", 1160)]
    [InlineData("08 PREY", 560)]
    [InlineData("22 PREY THERE D D", 560)]
    [InlineData("22 PREY THERE D D|2F PREY THERE THERE", 560)]
    public void AChaseIsToldOnceAndEndsWithItsPrey(string end, int hunterAt)
    {
        var npcs = _rig.S.World.All.Values.OfType<NpcObject>().Where(npc => _director.ViewOf(npc.ObjectId) != null).Take(2).ToArray();
        var (hunter, prey) = (npcs[0], npcs[1]);
        foreach (var npc in npcs) (npc.RunSpeed, npc.Running) = (200, true);
        // Hunter and prey both run at 200 a second. Undisturbed, the prey reaches 1200 after 5
        // seconds and the hunter stops 40 short of it, at 1160. If the prey vanishes or is
        // teleported after 2.8 seconds, the hunter has covered 560 and stays there, even when the
        // prey starts to walk elsewhere.
        _rig.Receive($"47 D={hunter.ObjectId} {At(0)} D", $"47 D={prey.ObjectId} {At(200)} D",
            $"2F D={prey.ObjectId} {At(1200)} {At(200)}", $"72 D={hunter.ObjectId} D={prey.ObjectId} D=40 {At(0)} {At(200)}");
        Run(2.8f);
        if (end != "") _rig.Receive(end.Replace("PREY", $"D={prey.ObjectId}").Replace("THERE", At(-900)).Split('|'));
        Run(6);
        Assert.Equal(hunterAt, South(_director.ViewOf(hunter.ObjectId)!.ViewPos), 25f);
    }

    /// <summary>With a server that says only what it must.</summary>
    [Fact]
    public void WhateverHeDoesHeIsShownWhereTheServerHasHim()
    {
        var (s, world) = (_rig.S, _rig.Servers.World);
        world.Terse = true;
        _rig.Say("//go 南门外");
        for (var i = 0; i < 20; i++) _rig.Step();
        // Set inside the callback, because the server's world is only to be read by way of
        // OnServer.
        NpcCreature prey = null!;
        // The nearest monster is chosen now, before the errands below lead the player about.
        _rig.OnServer(() => prey = world.Creatures.Values.OfType<NpcCreature>().Where(c => c.IsMonster).MinBy(c => c.DistanceTo(world.Players[0].Me))!);
        (string Deed, Action Do)[] day =
        [
            ("runs", () => Go(900, 0)), ("drinks as he runs", () => Use(1301)), ("undresses", () => Use(1102)),
            ("sits down", () => s.Net.Send(Packet.Op(0x56).D(0).D(0).C(0).ToArray())), ("runs back", () => Go(-900, 0)),
            ("casts", () => _rig.Say("//cast 1011")), ("goes up to a monster", () => CombatRequests.Attack(s, prey.ObjectId, force: false)),
            ("strikes", () => { }), ("flees", () => Go(0, -1200)), ("drinks again", () => Use(1301)),
        ];
        foreach (var (deed, act) in day)
        {
            act();
            var off = 0f;
            for (var i = 0; i < 15; i++)
            {
                _rig.Step();
                // Both places are read in the same call, and the largest gap of the 15 steps is
                // kept, so that a short slip cannot hide behind a good end.
                _rig.OnServer(() => off = MathF.Max(off, Vector2.Distance(world.Players[0].Me.At, new(_me.Here.X, _me.Here.Y))));
            }
            Assert.True(off < 30, $"{deed}: {off:0} units off");
        }

        void Go(int east, int south) => MoveRequests.MoveTo(s, _me.Here.X + east, _me.Here.Y + south, _me.Here.Z);
        void Use(int item) => ItemRequests.Use(s, s.Inventory.Items.Values.First(i => i.ItemId == item).ObjectId);
    }

    [Fact]
    public void WhoDiesAfterAWalkLiesAndRisesWhereHeFell()
    {
        _rig.Receive($"2F D={_me.ObjectId} {At(300)} {At(0)}");
        Run(4);
        // Neither packet carries a place, so death and rising must both use the spot he has walked
        // to, not the one where the walk began. Packet 47 does name a place, and puts him there at
        // once.
        foreach (var packet in new[] { $"00 D={_me.ObjectId} 7*{{D}}", $"01 D={_me.ObjectId}" })
        {
            _rig.Receive(packet);
            Run(1);
            Assert.Equal(300, South(_director.Me!.ViewPos), 1f);
        }
        _rig.Receive($"47 D={_me.ObjectId} {At(0)} D");
        Assert.Equal(0, South(_director.Me!.ViewPos));
    }

    [Fact]
    public void AShipJumpsOnlyForANewPositionOfItsOwn()
    {
        _rig.Receive($"60 D={Boat} {At(0)} D", $"6C D={Boat} D=200 D {At(5000)}");
        _rig.Game.Until(() => _rig.Game.Gui.Scene.Find("船 5") != null, "the boat");
        var boat = _rig.Game.Gui.Scene.Find("船 5")!;
        // Five seconds at 200 a second make 1000. The upper bounds leave room for frames spent
        // waiting for the boat's model.
        Run(5);
        // None of these gives this boat a position: another ship's place, passengers coming and
        // moving, a new goal, and a C0. It must go on from where it is.
        string[] others = [$"60 D=6 {At(0)} D", $"7E D=9 D={Boat} 6*{{D}}", $"7F D=9 D={Boat} 4*{{D}}", $"6C D={Boat} D=200 D {At(6000)}", $"C0 D={Boat} D=0"];
        foreach (var packet in others)
        {
            _rig.Receive(packet);
            Assert.InRange(South(boat.Position), 1000, 1200);
        }
        _rig.Receive($"C0 D={Boat} D=1", $"60 D={Boat} {At(0)} D");   // the same place as before, but said anew
        Assert.InRange(South(boat.Position), 0, 30);
    }

    [Fact]
    public void AShipThatWasLeftUnderWayLiesWhereItIsFoundAgain()
    {
        _rig.Receive($"60 D={Boat} {At(0)} D", $"6C D={Boat} D=200 D {At(5000)}");
        _rig.Game.Until(() => _rig.Game.Gui.Scene.Find("船 5") != null, "the boat");
        // The player is sent far away and the boat reported near him. It must lie at exactly 10000
        // after five seconds, so the old trip towards 5000 is over.
        _rig.Receive($"22 D={_me.ObjectId} {At(9900)} D D", $"60 D={Boat} {At(10000)} D");
        Run(5);
        Assert.Equal(10000, South(_rig.Game.Gui.Scene.Find("船 5")!.Position));
    }

    [Theory]
    [InlineData("6F D={0} D {1}")]
    [InlineData("22 D={0} {1} D D")]
    public void APassengerIsAboardWhateverHeDoesUntilHeLeaves(string leaves)
    {
        var id = _me.ObjectId;
        _rig.Receive($"60 D={Boat} {At(0)} D", $"6E D={id} D={Boat} D=0 D=10 D=50", $"6C D={Boat} D=200 D {At(5000)}");
        _rig.Game.Until(() => _rig.Game.Gui.Scene.Find("船 5") != null, "the boat");
        var boat = _rig.Game.Gui.Scene.Find("船 5")!;
        // All but the first carry a place of their own, 200, 400 or 600. None may pull him off his
        // spot on deck, 10 and 50 from the boat's centre.
        string[] deeds = [$"7F D={id} D={Boat} D=0 D=10 D=50 D", $"48 D={id} 5*{{D}} {At(200)} H H=0", $"47 D={id} {At(400)} D", $"79 D={id} {At(600)} D"];
        foreach (var packet in deeds)
        {
            _rig.Receive(packet);
            Run(1);
            Assert.InRange(Vector3.Distance(boat.Position + new Vector3(10, 50, 0), _director.Me!.ViewPos), 0, 0.1f);
        }
        // Fills in the player for {0} and the landing place for {1}; both ways of leaving put him
        // at 20.
        _rig.Receive(string.Format(leaves, id, At(20)));
        Run(1);
        Assert.Equal(20, South(_director.Me!.ViewPos));
    }

    /// <summary>The boat is a thousand units on its way when he is announced again, and nobody says anew that he is on it.</summary>
    [Theory]
    [InlineData(1000, true)]
    [InlineData(-2000, false)]
    public void APassengerWhoWasOutOfSightIsAboardIfHeComesBackOnHisShip(int south, bool aboard)
    {
        string Announce(int at) => $"31 {At(at)} D D=501 S=小满 B188 B8 D D D speeds B12 S= B16 C C B5";
        _rig.Receive(Announce(0), $"60 D={Boat} {At(0)} D", $"7F D=501 D={Boat} 4*{{D}}", $"6C D={Boat} D=200 D {At(5000)}", "08 D=501");
        Run(5);
        // After five seconds the boat is near 1000. Announced there he counts as aboard; at -2000
        // he is too far from it and stands on his own.
        _rig.Receive(Announce(south));
        _rig.Game.Until(() => _director.ViewOf(501) != null, "his figure");
        // Moving the boat shows which it is: a passenger goes along to 3000, the other stays at
        // -2000.
        _rig.Receive($"60 D={Boat} {At(3000)} D");
        Assert.Equal(aboard ? 3000 : south, South(_director.ViewOf(501)!.ViewPos), 30f);
    }

    [Fact]
    public void APassengerStaysWhereHeIsWhileNobodyKnowsWhereHisShipIs()
    {
        var id = _me.ObjectId;
        // The boat has a course but no position yet, so there is nothing to place him by and he
        // stays at 0.
        _rig.Receive($"6E D={id} D={Boat} D D D", $"6C D={Boat} D=200 D {At(5000)}");
        Assert.Equal(0, South(_director.Me!.ViewPos));

        _rig.Receive($"60 D={Boat} {At(0)} D");
        _rig.Game.Until(() => _rig.Game.Gui.Scene.Find("船 5") != null, "the boat");
        Run(5);
        var deck = _director.Me.ViewPos;
        // The boat is removed from under him. He keeps the last place it carried him to until the
        // server names another.
        _rig.Receive($"08 D={Boat}");
        Run(1);
        Assert.Equal(deck, _director.Me.ViewPos);

        _rig.Receive($"47 D={id} {At(20)} D");
        Assert.Equal(20, South(_director.Me.ViewPos));
    }

    /// <summary>The land to which he is sent has no map, so a cover that waits for it stays its ten seconds.</summary>
    [Theory]
    [InlineData(1, true, 0)]
    [InlineData(1, false, 0)]
    [InlineData(2, true, 10)]
    [InlineData(2, false, 10)]
    public void ASceneThatComesWithATeleportIsSeenWhole(int scene, bool teleportFirst, float wait)
    {
        string[] packets = [$"22 D={_me.ObjectId} D={Far} D D D D", $"FE:0099 D={scene}"];
        _rig.Receive(teleportFirst ? packets : [packets[1], packets[0]]);
        var (seen, hidden) = (0f, 0f);
        // Counts tenths of a second with and without the cover while the film is on. It must be
        // seen for its two seconds in either order of the packets, so its time may not run under
        // the cover. Scene 2 plays round the player and has to wait for his new surroundings;
        // scene 1 has a place of its own and does not.
        while (ScenePlayer.Playing)
        {
            if (_rig.Screen.CoverOn) hidden += 0.1f;
            else seen += 0.1f;
            _rig.Game.Skip(0.1f);
        }
        Assert.Equal(2.2f, seen, 0.25f);
        Assert.Equal(wait, hidden, 0.25f);
    }

    /// <summary>It begins within a film's shot, and outlasts it.</summary>
    [Fact]
    public void AfterAFilmAndTheServersCameraThePlayerHasHisOwnViewBack()
    {
        var (start, since) = (DateTime.UtcNow, Time.Now);
        // Ties the wall clock to engine time, so that skipping frames moves both on alike.
        Clock.Use(() => start.AddSeconds(Time.Now - since));
        var camera = _rig.Find<GameControls>("操作").Cam!;
        var view = (camera.Object.Position, camera.FieldOfView);
        _rig.Receive("FE:0099 D=2");
        Run(1);
        // Arrives one second into the two-second film and lasts 3000 ms. The film's angle of 45
        // therefore still holds now, and two seconds later the film is over while this camera is
        // still on.
        _rig.Receive($"D6 D={_me.ObjectId} D=100 D=90 D D=500 D=3000");
        Assert.Equal(45, camera.FieldOfView);
        Run(2);
        Assert.True(_rig.S.Events.SpecialCam);
        var still = camera.Object.Position;
        Assert.NotEqual(view.Position, still);
        _rig.Receive($"D3 {At(0)} D=50 D=1");
        Assert.NotEqual(still, camera.Object.Position);
        // Three more seconds carry past the end of the server's camera; place and angle must then
        // be just as before the film.
        Run(3);
        Assert.Equal(view, (camera.Object.Position, camera.FieldOfView));
    }

    [Fact]
    public void TheServersCameraWaitsForTheCoverToo()
    {
        var (start, since) = (DateTime.UtcNow, Time.Now);
        Clock.Use(() => start.AddSeconds(Time.Now - since));
        _rig.Receive($"22 D={_me.ObjectId} D={Far} D D D D", $"D6 D={_me.ObjectId} D=100 D D D=500 D=1500");
        while (_rig.Screen.CoverOn) _rig.Game.Skip(0.1f);
        // The camera lasts 1500 ms. Counted from its arrival it would have run out under the
        // cover; still being on here shows that it began only when the cover lifted.
        Run(1.5f);
        Assert.True(_rig.S.Events.SpecialCam);
        Run(1);
        Assert.False(_rig.S.Events.SpecialCam);
    }
}
