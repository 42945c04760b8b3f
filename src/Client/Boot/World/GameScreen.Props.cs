/*
 * Sets up the views of doors, vehicles, thrones and ground items, and hands them the session,
 * camera and loaders they need. The vehicle view gets its parts and effects through delegates:
 * SpawnShipPart clones a rig from the shared AirRigs shelf, SpawnShipEffect hangs an effect on the
 * ship. BuildDoorsAndShips needs the streamer, and BuildProps needs the plates and the controls,
 * so both depend on their place in Build.
 */
using System.Numerics;
using Zq.Actor.Effects;
using Zq.Actor.Model;
using Zq.Data.Common;
using Zq.Engine.Basics;
using Zq.Engine.Scenes;
using Zq.World.Map;
using Zq.World.Render;

namespace Zq.Boot;

// What belongs to the map and obeys the server: doors, ships, thrones.
public sealed partial class GameScreen
{
    /// <summary>
    /// Static, so the prototypes outlast a single world; ships get clones and must not alter what
    /// lies here.
    /// </summary>
    private static readonly ModelShelf AirRigs = new("飞空艇零件原型（共用，不显示）", (bytes, name) => CharacterRig.Build(bytes, name).Object);

    private VehicleView? _vehicles;

    private void BuildDoorsAndShips(string clientData)
    {
        var doors = Make("门").Add<DoorView>();
        (doors.ClientData, doors.Streamer, doors.S, doors.Cam) = (clientData, _world, S, _cam);

        _vehicles = Make("船").Add<VehicleView>();
        (_vehicles.ClientData, _vehicles.S, _vehicles.Cam) = (clientData, S, _cam);
        (_vehicles.SkelRead, _vehicles.FxRead) = (file => AirRigs.IsRead(clientData, file), effect => FxLibrary.Prefetch(effect).IsCompleted);
        (_vehicles.SkelSpawn, _vehicles.FxSpawn, _vehicles.FxStop) = (SpawnShipPart, SpawnShipEffect, FxLibrary.Stop);
    }

    private void BuildProps(string clientData)
    {
        var props = new ServerPropPick(S, _cam, clientData);
        var seat = Make("王座坐姿").Add<ThroneSeat>();
        (seat.S, seat.Dir, seat.Props) = (S, _dir, props);

        var items = Make("地上物品").Add<GroundItemsView>();
        (items.Cam, items.Plates) = (_cam, _plates);
        items.Init(S);
        // Ground items come before static objects: only when items.Pick answers 0, for nothing
        // hit, are the props asked.
        _ctl!.PickExtra = (point, pad) => items.Pick(point, pad) is not 0 and var item ? item : props.Pick(point, pad);
    }

    private static SceneObject? SpawnShipPart(string file, SceneObject parent)
    {
        // The callback tells two failures apart: a null error means the file was not found,
        // otherwise the model could not be read.
        var prototype = AirRigs.Get(new SourceFiles(TestSettings.ClientData), file, (path, error) =>
            Log.Warning(error == null ? "[船] 找不到 " + Path.Join(TestSettings.ClientData, path) : $"[船] 模型读不了 {path}：{error.Message}"));
        // No model, or one without a rig, means no part, and the caller gets null.
        if (prototype?.Get<CharacterRig>() is not { } source) return null;

        var rig = CharacterRig.Clone(source, parent);
        (rig.Object.LocalPosition, rig.Object.LocalRotation, rig.Object.Active) = (default, Quaternion.Identity, true);
        rig.Play(rig.ClipNames.FirstOrDefault(clip => clip.StartsWith("Wait", StringComparison.Ordinal)), loop: true, restart: true, fade: 0);
        return rig.Object;
    }

    private static SceneObject? SpawnShipEffect(string name, SceneObject ship, Vector3 point)
    {
        // The point is given in the ship's own space. It is turned into world space for spawning,
        // and keepWorld then holds the effect there while it is tied to the ship.
        var effect = FxLibrary.Spawn(name, ship.ToWorld(point), ship.Rotation, hold: 1e9f, own: true);
        effect?.SetParent(ship, keepWorld: true);
        return effect;
    }
}
