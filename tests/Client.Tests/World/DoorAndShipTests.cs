/*
 * Runs doors, vehicles, ambient sounds and prop picking against a temporary data folder and a game
 * without a window. A test writes small files with Put, fills the session state as the server
 * would, and steps frames until background loading has put the objects into the scene. Where a
 * file comes or changes late, DataCaches.PackInstalled must follow the write, since that call
 * makes the views look again. With the origin at zero, server (x, y, z) appears in the scene as
 * (y, z, x), which explains the swapped numbers in the expected positions.
 */
using System.Diagnostics;
using System.Numerics;
using Zq.Boot;
using Zq.Data.Common;
using Zq.Engine.App;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;
using Zq.Net.Game;
using Zq.Sandbox.World;
using Zq.State;
using Zq.State.Objects;
using Zq.State.Vehicles;
using Zq.World.Coords;
using Zq.World.Map;

namespace Zq.Client.Tests.World;

public sealed class DoorAndShipTests : IDisposable
{
    private readonly string _data = Directory.CreateTempSubdirectory("zq-doors").FullName;
    private readonly HeadlessGui _game = new();
    private readonly GameSession _s = new(new GameClient());

    public DoorAndShipTests() => WorldCoords.SetOrigin(0, 0, 0);

    /// <summary>
    /// The game goes first, so that nothing in the scene still uses the folder when it is deleted.
    /// The data caches are static and would otherwise carry this test's files into the next one.
    /// </summary>
    public void Dispose()
    {
        _game.Dispose();
        DataCaches.ForgetAll();
        TempFolder.Delete(_data);
    }

    /// <summary>
    /// Makes the folders but not the file, and returns the full path for the caller to write to.
    /// </summary>
    private string Put(string file)
    {
        var path = Path.Combine(_data, file);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        return path;
    }

    private static void Near(Vector3 expected, Vector3 actual) => Assert.True(Vector3.Distance(expected, actual) < 0.01f, $"{actual} is not {expected}");

    private SceneObject Await(string name)
    {
        Until(() => _game.Scene.Find(name) != null);
        return _game.Scene.Find(name)!;
    }

    /// <summary>
    /// Steps frames of zero length, so waiting for a worker moves no door or ship and later
    /// positions stay exact. Fails after 20 seconds.
    /// </summary>
    private void Until(Func<bool> so) => Assert.True(SpinWait.SpinUntil(() =>
    {
        _game.Frame(0);
        return so();
    }, 20_000));

    [Fact]
    public void RotatorsTurnTheWayTheMapsMean()
    {
        // The arguments turn about three axes in units of which 16384 is a quarter turn: the
        // second takes scene Z to X, the first lifts Z to Y, the third takes X down to -Y.
        Near(Vector3.UnitX, Vector3.Transform(Vector3.UnitZ, DoorView.RotatorToScene(0, 16384, 0)));
        Near(Vector3.UnitY, Vector3.Transform(Vector3.UnitZ, DoorView.RotatorToScene(16384, 0, 0)));
        Near(-Vector3.UnitY, Vector3.Transform(Vector3.UnitX, DoorView.RotatorToScene(0, 0, 16384)));
    }

    [Fact]
    public void ADoorFollowsTheServerAlsoWhenItsPackCameLate()
    {
        // The state is there before the view knows any door, and the view asks for its block
        // before the map file exists. The door must still come up open.
        var known = _s.WorldExtra.Doors[1] = new DoorObject { DoorId = 7, Closed = false };
        var doors = new SceneObject("门").Add<DoorView>();
        (doors.ClientData, doors.S) = (_data, _s);
        doors.Want("20_18");
        _game.Frame();

        // The gate stands at BasePos [10, 20, 30], not at zq, and openPos is an offset whose NaN
        // counts as 0. Open is thus server (10, 20, 130), in the scene (20, 130, 10). The other
        // entries must not keep the gate from being placed.
        File.WriteAllText(Put("Maps/门与船.json"), """
            {"maps": {"20_18": [7, {"class": "ShipDoor", "file": "a.glb"}, {"class": "Door", "file": "../a.glb"},
              {"class": "Mover", "actor": "gate", "doorId": 7, "file": "a.glb", "zq": [9, 9, 9], "openPos": [NaN, 0, 100],
               "props": {"BasePos": [[], [10, 20, 30]], "MoveTime": 0.5, "MeshGrade[6]": "town.x.broken"}}]}}
            """);
        File.WriteAllBytes(Put("a.glb"), Ships.Files[3].Write());
        File.WriteAllBytes(Put("StaticMeshes/town/broken.glb"), Ships.Files[3].Write());
        DataCaches.PackInstalled();
        var gate = Await("门 gate #7");
        Assert.Equal((1, 1), (doors.Placed, doors.Failed));
        Near(new(20, 130, 10), gate.Position);

        (known.Closed, known.Damage) = (true, 9);
        _s.WorldExtra.Raise();
        _game.Frame(0.25f);
        Near(new(20, 80, 10), gate.Position);
        // Damage 9 brings in the MeshGrade[6] model; "town.x.broken" is found as town/broken.glb,
        // without the middle name. Assert.Single throws inside the wait, so the gate must have
        // exactly one child in each frame while the new model loads.
        Until(() => Assert.Single(gate.Children).Name == "broken");
        _game.Frame(0.3f);
        Near(new(20, 30, 10), gate.Position);
    }

    [Fact]
    public void AnAirshipGlidesSnapsAndFadesItsMastForItsCaptain()
    {
        foreach (var (name, write) in Ships.Files) File.WriteAllBytes(Put(VehicleView.AirDir + name), write());
        var solid = new Material("Zq/CharacterLit");
        var view = new SceneObject("船").Add<VehicleView>();
        (view.ClientData, view.S, view.Cam) = (_data, _s, new SceneObject("camera").Add<Camera>());
        // Stands in for the skeleton loader: it hangs a renderer with the known material on the
        // parent. The null test is always true and only fits the assignment into the expression.
        view.SkelSpawn = (_, parent) => parent.Add<MeshRenderer>() is var part && (part.Material = solid) != null ? parent : null;
        view.FxSpawn = (name, parent, _) => new SceneObject(name, parent);
        var vehicle = _s.Vehicles.Vehicles[5] = new Vehicle { AirShip = true, Moving = true, MoveSpeed = 100, DestY = 1000 };
        var ship = Await("飞空艇 5");

        // 100 a second for 0.25 seconds is 25 along server y, which is scene X; the ship faces
        // that way too.
        _game.Frame(0.25f);
        Near(new(25, 0, 0), ship.Position);
        Near(Vector3.UnitX, ship.Forward);
        Assert.NotNull(ship.Find("e_u107_airship_burn"));

        // The ship is shown at 25. A server position of 300 is 275 away, so it keeps gliding from
        // where it is; 400 is 375 away, so it snaps there. At 450 the gap is small, but a ship
        // that has stopped is put in its place at once.
        foreach (var (y, moving, shown) in new[] { (300, true, 25), (400, true, 400), (450, false, 450) })
        {
            vehicle.Place(0, y, 0);
            vehicle.Moving = moving;
            _s.Vehicles.Raise();
            _game.Frame(0);
            Near(new(shown, 0, 0), ship.Position);
        }
        Assert.Null(ship.Find("e_u107_airship_burn"));

        var mast = ship.Find("fly_boat_body004-绑骨.glb")!.Get<MeshRenderer>()!;
        // The chained assignment makes the own player the captain, and the mast turns half
        // transparent for him alone. Once another is captain, the very same material object must
        // be back, not a copy.
        _s.World.Me = new PlayerObject { ObjectId = vehicle.Captain = 3, X = 500, CollisionHeight = 0 };
        _game.Frame(0);
        Assert.Equal(0.5f, mast.Material!.GetFloat("_ZqAlpha"), 3);
        vehicle.Captain = 4;
        _game.Frame(0);
        Assert.Same(solid, mast.Material);
    }

    [Fact]
    public void AShipUnderWayGetsTheMastThatAPackBringsLate()
    {
        File.WriteAllBytes(Put(VehicleView.BodyFile), Ships.Files[3].Write());
        var view = new SceneObject("船").Add<VehicleView>();
        (view.ClientData, view.S) = (_data, _s);
        _s.Vehicles.Vehicles[5] = new Vehicle { Moving = true, MoveSpeed = 100, DestY = 1000 };
        var ship = Await("船 5");
        _game.Frame(1);
        // The place reached by gliding, which the server's numbers don't hold. The late mast makes
        // the view build the ship anew, and the new one must go on from here instead of jumping
        // back to the start.
        var at = ship.Position;
        Assert.Null(ship.Find("船桅"));

        File.WriteAllBytes(Put(VehicleView.MastFile), Ships.Files[3].Write());
        DataCaches.PackInstalled();
        Until(() => !ship.Exists);
        // Height is left out, as the mast need not sit at the height of the ship's origin.
        Near(at with { Y = 0 }, _game.Scene.Find("船 5")!.Find("船桅")!.Position with { Y = 0 });
    }

    [Fact]
    public void NoFrameWaitsForTheDisk()
    {
        // Named pipes made by mkfifo are not to be had on Windows.
        if (OperatingSystem.IsWindows()) return;
        var spins = new ManualResetEventSlim();
        var disk = new List<Thread>();

        var model = Ships.Files[3].Write();
        Slow(VehicleView.BodyFile, model);
        Slow("Maps/20_18-sounds.json", """{"sounds": [{"zq": [0, 0, 0], "sound": "a.b"}]}"""u8.ToArray());
        File.WriteAllText(Put("Maps/门与船.json"), $$$"""{"maps": {"20_18": [{"class": "Door", "actor": "gate", "file": "{{{Slow("a.glb", model)}}}"}]}}""");
        var ships = new SceneObject("船").Add<VehicleView>();
        (ships.ClientData, ships.S) = (_data, _s);
        _s.Vehicles.Vehicles[5] = new Vehicle();
        var doors = new SceneObject("门").Add<DoorView>();
        (doors.ClientData, doors.S) = (_data, _s);
        doors.Want("20_18");
        var sounds = new SceneObject("环境音").Add<AmbientSounds>();
        sounds.ClientData = _data;
        sounds.AddBlock("20_18");

        // The pipes stay empty meanwhile, so a frame that read one itself would hang here. Nothing
        // may have appeared after the 50 frames, since no model can have been read.
        for (var i = 0; i < 50; i++, Thread.Sleep(1)) _game.Frame(0);
        Assert.Null(_game.Scene.Find("船 5") ?? _game.Scene.Find("门 gate"));
        spins.Set();
        // A writer can only finish when someone has opened its pipe to read, so this also proves
        // that each file was asked for.
        Assert.All(disk, file => Assert.True(file.Join(20_000)));
        Await("船 5");
        Await("门 gate");
        Assert.Equal(1, sounds.Emitters);

        // A pipe: who reads it waits until something is written.
        string Slow(string file, byte[] bytes)
        {
            var path = Put(file);
            Process.Start("mkfifo", path).WaitForExit();
            var made = File.GetLastWriteTimeUtc(path);
            var writer = new Thread(Write) { IsBackground = true };
            writer.Start();
            disk.Add(writer);
            return file;

            void Write()
            {
                // The time limit lets a blocked reader go on in the end, so a failing test doesn't
                // hang for good.
                spins.Wait(20_000);
                using (var pipe = new FileStream(path, FileMode.Open, FileAccess.Write)) pipe.Write(bytes);
                File.SetLastWriteTimeUtc(path, made);   // or it would be taken for another file
            }
        }
    }

    [Fact]
    public void TheNearestTargetablePropIsPicked()
    {
        File.WriteAllText(Put("Maps/服务器摆设.json"), """{"items": [{"staticId": 1,""");   // damaged, until a pack replaces it
        var props = new ServerPropPick(_s, new SceneObject("camera").Add<Camera>(), _data);
        File.WriteAllText(Put("Maps/服务器摆设.json"), """
            {"items": [{"staticId": 1, "zq": [900, 0, 0]}, {"staticId": 2, "zq": [600, 0, 0]}, {"staticId": 3, "zq": [300, 0, 0]},
                       {"staticId": 4, "zq": [3001, 0, 0]}, {"staticId": 5, "zq": [1, "x", 0]}]}
            """);
        DataCaches.PackInstalled();
        _game.Frame();
        // Props are added one by one and the pick is repeated. Number 4, at 3001, is out of reach;
        // 1 at 900 is picked; 2 at 600 is nearer and wins. Number 3 is nearer still but not
        // targetable, and 5 has a broken position, so 102 stays. Pick returns the ObjectId, or 0
        // for none.
        foreach (var (id, picked) in new[] { (4, 0), (1, 101), (2, 102), (3, 102), (5, 102) })
        {
            _s.WorldExtra.Statics[100 + id] = new StaticObject { StaticId = id, ObjectId = 100 + id, Targetable = id != 3 };
            Assert.Equal(picked, props.Pick(new Vector2(640, 370), 10));
        }
        Assert.Equal(0, props.Pick(new Vector2(900, 370), 10));
    }
}
