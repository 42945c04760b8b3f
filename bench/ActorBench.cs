/*
 * Measures the processor time a crowd of world objects costs per frame. The constructor builds the
 * sample world, steps it until loading has ended, and ties an actor director to a local game
 * session. Run then fills that session through Add, lets the scene settle in Frames calls that
 * have no label, and calls Frames with a label for the runs that are printed. There is no server
 * behind it: Steer writes new goals straight into the session's objects.
 */
using System.Numerics;
using Zq.Actor.Model;
using Zq.Actor.Presence;
using Zq.Engine.App;
using Zq.Engine.Basics;
using Zq.Engine.Scenes;
using Zq.Net.Game;
using Zq.Sandbox.Data;
using Zq.Sandbox.World;
using Zq.State;
using Zq.State.Objects;
using Zq.World.Coords;

using GameStage = Zq.Engine.App.Stage;

namespace Zq.Bench;

/// <summary>
/// Creatures who all walk about the sample village, a third of them dressed players: what director, views, animation and
/// tiers cost the main thread. Then forty strangers come at once, and the frames are drawn too.
/// </summary>
internal sealed class ActorBench
{
    private const int Strangers = 40, Reach = 1500;

    private readonly Random _random = new(5);
    private readonly GameSession _s = new(new GameClient());
    private readonly GameStage _stage;
    private readonly int _groundZ;

    public static void Run(string[] args)
    {
        if (args.Length < 1)
        {
            Console.Error.WriteLine("bench actors CLIENTDATA [CREATURES]");
            return;
        }
        Log.Least = LogLevel.Warning;
        using var stage = new GameStage("actors", 320, 180, vsync: false);
        var bench = new ActorBench(stage, args[0]);
        var count = args.Length > 1 ? int.Parse(args[1]) : 300;
        for (var i = 0; i < count; i++) bench.Add(player: i % 3 == 0, races: 3, Reach);
        // With 300 creatures these are 900 drawn frames, then 3000 without drawing. Neither run
        // has a label, so nothing is printed and first-time costs stay out of the 1200 frames
        // measured next.
        bench.Frames(null, 2 * count + 300, draw: true);
        bench.Frames(null, 3000, draw: false);
        bench.Frames($"{count} walk", 1200, draw: false);
        // The first crowd has races 0 to 2, the strangers 0 to 5, so models not met before can
        // turn up while these 120 frames are timed.
        for (var i = 0; i < Strangers; i++) bench.Add(player: true, races: 6, reach: 300);
        bench.Frames($"{Strangers} strangers come", 120, draw: true);
    }

    private ActorBench(GameStage stage, string clientData)
    {
        _stage = stage;
        RaceModels.AnimationsDir = Path.Combine(clientData, "Animations");
        RaceModels.PrefetchAll();
        var camera = WalkBench.Build(stage.Scene, clientData, out var world);
        stage.Scene.Routines.Start(FigureWarmUp.Run(camera));
        // Runs 60 frames at least, and 60 more as long as the world is loading. The ground height
        // is read after that, since it falls back to 0 where no height is known.
        do Frames(null, 60, draw: true);
        while (world.Busy);
        _groundZ = (int)(world.HeightAt(SampleWorld.StartX, SampleWorld.StartY) ?? 0);
        camera.LookAt(new Vector3(0, _groundZ + 120, -200), new Vector3(0, _groundZ, 0));

        var director = new SceneObject("director").Add<ActorDirector>();
        (director.Crowd = new SceneObject("crowd").Add<CrowdLod>()).Cam = camera;
        director.Geo = (x, y, z) => StandHeight.At(stage.Scene.Colliders, world, x, y, z);
        director.Init(_s);
    }

    private void Add(bool player, int races, int reach)
    {
        // Ids run from 1 without gaps because nothing here removes an object; after a removal the
        // count could give out an id still in use.
        var id = _s.World.All.Count + 1;
        WorldObject o = player ? Dressed(races) : new NpcObject { Kind = ObjectKind.Npc, NpcId = Npcs.All[id % Npcs.All.Length].Id };
        (o.ObjectId, o.X, o.Y, o.Z) = (id, SampleWorld.StartX + _random.Next(-reach, reach), SampleWorld.StartY + _random.Next(-reach, reach), _groundZ);
        // The inner assignment runs first, so the object is complete and in the table before its
        // appearance is announced.
        _s.World.RaiseAppeared(_s.World.All[id] = o);
    }

    private PlayerObject Dressed(int races)
    {
        var p = new PlayerObject { Race = _random.Next(races), Sex = _random.Next(2) };
        (p.HairStyle, p.HairColor, p.Face) = (_random.Next(5), _random.Next(4), _random.Next(3));
        // The list is shuffled once, so the first match below is a random one. Zip ends with its
        // shorter side: four armour slots at most are filled.
        var items = Items.All.Select(item => item.Id).OrderBy(_ => _random.Next()).ToList();
        p.PaperdollDisplay[2] = items.Find(WeaponModels.Has);
        foreach (var (slot, item) in ArmorModels.CharInfoBody.Zip(items.Where(ArmorModels.Has).Take(4))) p.PaperdollDisplay[slot] = item;
        return p;
    }

    /// <summary>Each turns to a new goal every two seconds.</summary>
    private void Steer()
    {
        foreach (var o in _s.World.All.Values)
        {
            // The id shifts the turn: id 1 chooses on frames 119 and 239, id 2 on 118 and 238. Of
            // 300 creatures two or three turn in one frame.
            if ((o.ObjectId + Time.Frame) % 120 != 0) continue;
            (o.DestX, o.DestY, o.DestZ) = (o.X + _random.Next(-600, 600), o.Y + _random.Next(-600, 600), o.Z);
            (o.Moving, o.Running) = (true, _random.Next(2) == 0);
        }
    }

    /// <summary>
    /// The array keeps the simulation alone, while drawn keeps the worst sum of simulation and
    /// drawing. Steer runs before the clock is read and Present after it, yet both count towards
    /// the allocated bytes, which span the whole loop on this thread.
    /// </summary>
    private void Frames(string? label, int count, bool draw)
    {
        var (times, scene, bytes) = (new double[count], _stage.Scene, GC.GetAllocatedBytesForCurrentThread());
        double drawn = 0;
        for (var f = 0; f < count; f++)
        {
            Steer();
            var start = WalkBench.ThreadMs();
            Time.Advance(1 / 60f);
            scene.Start();
            scene.Update();
            scene.Routines.Step();
            scene.Animate();
            scene.AfterUpdate();
            scene.FlushDestroyed();
            times[f] = WalkBench.ThreadMs() - start;
            if (!draw) continue;
            ((IFrameStages)_stage).DrawCameras();
            drawn = Math.Max(drawn, WalkBench.ThreadMs() - start);
            _stage.Window.Present();
        }
        bytes = GC.GetAllocatedBytesForCurrentThread() - bytes;
        Array.Sort(times);
        if (label == null) return;
        Console.WriteLine($"{label}: median {times[count / 2]:0.00} ms, worst {times[^1]:0.0} ms of processor time, {bytes / count} bytes/frame"
            + (draw ? $"; worst with drawing {drawn:0.0} ms" : ""));
    }
}
