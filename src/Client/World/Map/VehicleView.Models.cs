/*
 * Puts ships and airships together under the view's own object. Fixed parts are clones of
 * prototypes on a shelf that all views share; rigged parts and effects come through the delegates,
 * which may be unset. AreRead tells whether the parts can be had without waiting for the disk, and
 * Build or BuildAir then makes the whole. Without its hull a ship isn't built at all, while other
 * missing parts only leave gaps. SetDriving and SetBurn later exchange the steering and the burn
 * effects of a finished ship.
 */
using System.Numerics;
using Zq.Data.Common;
using Zq.Engine;
using Zq.Engine.Basics;
using Zq.Engine.Scenes;
using Zq.World.Render;

namespace Zq.World.Map;

// What ships are put together from.
public sealed partial class VehicleView
{
    public const string AirDir = "StaticMeshes/Zq_ship_L01_S/", AirBody = "fly_boat_body002";
    private const string AirHull = AirDir + AirBody + ".glb", EffectsFile = "Effects/特效.json";
    private const string EngineEffect = "e_u107_airship_engine", BurnEffect = "e_u107_airship_burn";

    public const string BodyFile = AirDir + "Zq_ship_L01_base.glb", MastFile = AirDir + "Zq_ship_L01_mast.glb";

    /// <summary>The airship's rigged parts and their places along it; the first is its mast.</summary>
    private static readonly (string File, float Forward)[] AirSkel =
    [
        ("fly_boat_body004-绑骨.glb", 0),
        ("fly_boat_body003-绑骨.glb", -497.69f),
    ];

    /// <summary>In the server's order: forward, right, up.</summary>
    private static readonly Vector3 SteeringPos = new(363, 0, 102);

    /// <summary>
    /// Handed to FxSpawn as they stand, without the reordering that SteeringPos gets in BuildAir.
    /// </summary>
    private static readonly Vector3[] Engines = [new(-128, -110, -560), new(128, -110, -560)];
    private static readonly ModelShelf Shelf = new("船原型（共用，不显示）", StaticModel.Build);

    /// <summary>Puts the rigged model of that file under a parent. Rigs and effects stand above the world, so the screen hands them in.</summary>
    public Func<string, SceneObject, SceneObject?>? SkelSpawn;

    /// <summary>Puts the effect of that name onto a point of a parent.</summary>
    public Func<string, SceneObject, Vector3, SceneObject?>? FxSpawn;

    public Action<SceneObject>? FxStop;

    /// <summary>Whether a rigged model, or an effect, can be had without waiting for the disk; if not, workers read it.</summary>
    public Func<string, bool>? SkelRead, FxRead;

    /// <summary>An airship for a cut-scene; the caller owns it.</summary>
    public SceneObject? BuildAirshipForScene(bool flying)
    {
        if (BuildAir(0, new SourceFiles(ClientData)) is not { } root) return null;
        root.Name = "过场飞空艇";
        if (flying) AtEngines(BurnEffect, root, new SourceFiles(ClientData));
        return root;
    }

    private bool AreRead(bool air)
    {
        string[] files = air ? [AirHull, Steering(false), Steering(true)] : [BodyFile, MastFile];
        // Both steering models are among the files, so that SetDriving can change them later
        // without a wait. A delegate that isn't set gives null, which is not false, so its parts
        // don't count as missing.
        var missing = files.Count(file => !Shelf.IsRead(ClientData, file));   // all are asked for at once
        if (air) missing += AirSkel.Count(part => SkelRead?.Invoke(AirDir + part.File) == false);
        if (air) missing += new[] { EngineEffect, BurnEffect }.Count(effect => FxRead?.Invoke(effect) == false);
        return missing == 0;
    }

    private SceneObject? Build(int id, SourceFiles files)
    {
        // Checked before the root is made, so that a missing hull leaves no empty object behind;
        // the Put of the same file below relies on it too.
        if (Proto(BodyFile, files) == null) return null;
        var root = new SceneObject("船 " + id, Object);
        Put(BodyFile, root, files)!.Name = "船身";
        Put(MastFile, root, files)?.Name = "船桅";
        return root;
    }

    private SceneObject? BuildAir(int id, SourceFiles files)
    {
        if (Proto(AirHull, files) == null) return null;
        var root = new SceneObject("飞空艇 " + id, Object);
        Put(AirHull, root, files)!.Name = AirBody;
        foreach (var (file, forward) in AirSkel)
        {
            // The holder carries the place and the half turn, and the model is spawned beneath it.
            // If that fails, or SkelSpawn isn't set, the holder stays empty and the airship is
            // still built.
            var part = new SceneObject(file, root) { LocalPosition = new Vector3(0, 0, forward), LocalRotation = Rotations.Turn(0, 180) };
            files.Find(AirDir + file);
            if (SkelSpawn?.Invoke(AirDir + file, part) == null) Log.Warning("[船] 飞空艇零件没建起来 " + file);
        }
        // From forward, right, up to the scene's x, y, z: (363, 0, 102) becomes (0, 102, 363).
        PutSteering(new SceneObject("舵", root) { LocalPosition = new Vector3(SteeringPos.Y, SteeringPos.Z, SteeringPos.X) }, driving: false, files);
        AtEngines(EngineEffect, root, files);
        return root;
    }

    private void SetDriving(Ship ship, bool driving)
    {
        if (ship.Steer == null || ship.Driving == driving) return;
        ship.Driving = driving;
        PutSteering(ship.Steer, driving, ship.Files);
    }

    /// <summary>
    /// Clears the anchor before it puts the other model there. The loop looks at the first child
    /// again each time, so it ends only because a destroyed child leaves the list at once.
    /// </summary>
    private void PutSteering(SceneObject anchor, bool driving, SourceFiles files)
    {
        while (anchor.Children is [var wheel, ..]) wheel.Destroy();
        Put(Steering(driving), anchor, files);
    }

    private static string Steering(bool driving) => AirDir + (driving ? "fly_boat_steering002" : "fly_boat_steering001") + ".glb";

    private void SetBurn(Ship ship, bool on)
    {
        // There is no check for an unchanged state: switching on twice stops the old effects and
        // spawns new ones. The list is emptied in between, so it holds just those that the next
        // call has to stop.
        ship.Burning = on;
        foreach (var burn in ship.Burns)
        {
            if (FxStop == null) burn.Destroy();
            else if (burn.Exists) FxStop(burn);
        }
        ship.Burns.Clear();
        if (on) AtEngines(BurnEffect, ship.Go, ship.Files, ship.Burns);
    }

    /// <summary>
    /// Without a list the effects can't be stopped singly later, as with the engine effect. Spawns
    /// that give null are not kept.
    /// </summary>
    private void AtEngines(string effect, SceneObject root, SourceFiles files, List<SceneObject>? keep = null)
    {
        files.Find(EffectsFile);
        foreach (var engine in Engines)
            if (FxSpawn?.Invoke(effect, root, engine) is { } spawned) keep?.Add(spawned);
    }

    private SceneObject? Put(string file, SceneObject parent, SourceFiles files)
    {
        // Each clone starts its own fade-in, so a steering model that was just exchanged fades in
        // as well. A null model passes through both calls.
        var model = Proto(file, files)?.Clone(parent);
        StaticLod.StartStreaming(model);
        return model;
    }

    private SceneObject? Proto(string file, SourceFiles files) => Shelf.Get(files, file, (path, error) =>
        Log.Warning(error == null ? "[船] 找不到模型 " + Path.Join(ClientData, path) : $"[船] 模型读不了 {path}：{error.Message}"));
}
