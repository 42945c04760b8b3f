using System.Numerics;
using Zq.Data.Common;
using Zq.Engine;
using Zq.Engine.Basics;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;
using Zq.State;
using Zq.State.Vehicles;
using Zq.World.Coords;

namespace Zq.World.Map;

/// <summary>Boats and airships: they glide towards the server's destination between its reports. This file: how they move.</summary>
public sealed partial class VehicleView : Component, IStart, IUpdate
{
    /// <summary>A boat's bob: units and seconds.</summary>
    public const float WaveMaxHeight = 4, WaveTotalTime = 6;

    /// <summary>A moving ship that is shown farther than this from a newly reported position jumps there.</summary>
    private const float SnapDistance = 300;

    private sealed class Ship(SceneObject root, bool air, SourceFiles files)
    {
        public readonly SceneObject Go = root;
        public readonly SourceFiles Files = files;
        public readonly bool Air = air;
        public readonly SceneObject? Steer = air ? root.Find("舵") : null, Mast = air ? root.Find(AirSkel[0].File) : null;

        /// <summary>Where it is shown, in server coordinates.</summary>
        public Vector3 Zq;

        /// <summary>The vehicle, which is another after a teleport, and its <see cref="Vehicle.PlaceSeq"/> when it was last looked at.</summary>
        public (Vehicle, int) Heard;

        public float Yaw, Phase = Random.Shared.NextSingle() * WaveTotalTime;
        public bool Driving, Burning;
        public readonly List<SceneObject> Burns = [];
        public float MastAlpha = 1;

        /// <summary>The mast's own materials, while it wears translucent copies.</summary>
        public readonly List<(Renderer Part, Material?[] Own)> MastMats = [];
    }

    public string ClientData = "";
    public GameSession? S;
    public Camera? Cam;

    private readonly Dictionary<int, Ship> _ships = [];
    private DataCaches.News _news;
    private bool _dirty = true;

    public override int Order => FrameOrder.Vehicles;

    public void Start() => S?.Vehicles.Changed += () => _dirty = true;

    public void Update()
    {
        if (S == null) return;
        var vehicles = S.Vehicles.Vehicles;
        if (_news.Arrived() || _dirty) Sync(vehicles);
        foreach (var (id, ship) in _ships)
            if (vehicles.TryGetValue(id, out var vehicle)) Move(ship, vehicle);
    }

    /// <summary>Where a passenger stands on his ship as it is shown now; null for anybody else, and before the ship has a position.</summary>
    public Vector3? DeckOf(int objectId)
    {
        if (S == null || !S.Vehicles.Passengers.TryGetValue(objectId, out var on)) return null;
        if (!S.Vehicles.Vehicles.TryGetValue(on.VehicleId, out var vehicle) || vehicle.PlaceSeq == 0) return null;
        var at = _ships.TryGetValue(on.VehicleId, out var ship) ? ship.Go.Position : WorldCoords.ToScene(vehicle.X, vehicle.Y, vehicle.Z);
        return at + WorldCoords.ToScene(on.X, on.Y, on.Z) - WorldCoords.ToScene(0, 0, 0);
    }

    protected override void OnDestroyed()
    {
        foreach (var ship in _ships.Values) MastRestore(ship);
    }

    private void Sync(Dictionary<int, Vehicle> vehicles)
    {
        _dirty = false;
        foreach (var (id, vehicle) in vehicles)
        {
            if (!_ships.TryGetValue(id, out var ship) || ship.Files.HaveChanged()) ship = Launch(id, vehicle, ship);
            if (ship == null) continue;
            SetDriving(ship, vehicle.Captain != 0);
            CatchUp(ship, vehicle);
        }
        foreach (var (id, ship) in _ships)
        {
            if (vehicles.ContainsKey(id)) continue;
            Scrap(ship);
            _ships.Remove(id);
        }
    }

    /// <summary>Null without a hull, or as long as workers read the models. A ship that is built anew goes on where the old one was.</summary>
    private Ship? Launch(int id, Vehicle vehicle, Ship? old)
    {
        if (!AreRead(vehicle.AirShip))
        {
            _dirty = true;
            return old;
        }
        var files = new SourceFiles(ClientData);
        if ((vehicle.AirShip ? BuildAir(id, files) : Build(id, files)) is not { } root) return old;
        var ship = _ships[id] = new Ship(root, vehicle.AirShip, files);
        if (old == null) Snap(ship, vehicle);
        else
        {
            (ship.Zq, ship.Yaw, ship.Heard, ship.Phase) = (old.Zq, old.Yaw, old.Heard, old.Phase);
            Scrap(old);
        }
        return ship;
    }

    private static void Scrap(Ship ship)
    {
        MastRestore(ship);
        ship.Go.Destroy();
    }

    /// <summary>Far off, only a new position counts. Near by, only a stop does, which a boat reports apart from its position.</summary>
    private static void CatchUp(Ship ship, Vehicle vehicle)
    {
        var far = Vector3.Distance(ship.Zq, new Vector3(vehicle.X, vehicle.Y, vehicle.Z)) > SnapDistance;
        if (far ? ship.Heard != (vehicle, vehicle.PlaceSeq) : !vehicle.Moving) Snap(ship, vehicle);
        ship.Heard = (vehicle, vehicle.PlaceSeq);
    }

    private static void Snap(Ship ship, Vehicle vehicle) =>
        (ship.Zq, ship.Yaw) = (new Vector3(vehicle.X, vehicle.Y, vehicle.Z), WorldCoords.HeadingToYaw(vehicle.Heading));

    private void Move(Ship ship, Vehicle vehicle)
    {
        if (vehicle.Moving && vehicle.MoveSpeed > 0) Sail(ship, vehicle);
        if (ship.Air && ship.Burning != vehicle.Moving) SetBurn(ship, vehicle.Moving);
        ship.Phase = (ship.Phase + Time.Delta) % WaveTotalTime;
        var bob = ship.Air ? 0 : WaveMaxHeight * MathF.Sin(MathF.Tau * ship.Phase / WaveTotalTime);
        ship.Go.LocalPosition = WorldCoords.ToScene(ship.Zq.X, ship.Zq.Y, ship.Zq.Z + bob);
        ship.Go.LocalRotation = Rotations.Turn(0, ship.Yaw);
        MastFade(ship, vehicle);
    }

    private static void Sail(Ship ship, Vehicle vehicle)
    {
        var end = new Vector3(vehicle.DestX, vehicle.DestY, vehicle.DestZ);
        float left = Vector3.Distance(ship.Zq, end), step = Time.Delta * vehicle.MoveSpeed;
        ship.Zq = left <= step ? end : ship.Zq + (end - ship.Zq) * (step / left);

        var way = (end - ship.Zq).AsVector2();
        if (way.Length() <= 1) return;
        var most = Time.Delta * (vehicle.RotationSpeed > 0 ? vehicle.RotationSpeed * 360f / 65536 : 720);
        ship.Yaw += Math.Clamp(MathF.IEEERemainder(float.RadiansToDegrees(MathF.Atan2(way.Y, way.X)) - ship.Yaw, 360), -most, most);
    }

    /// <summary>The captain's camera comes close: the mast must not stand between it and him.</summary>
    private void MastFade(Ship ship, Vehicle vehicle)
    {
        if (ship.Mast == null) return;
        var alpha = 1f;
        if (S!.World.Me is { } me && Cam != null && vehicle.Captain != 0 && vehicle.Captain == me.ObjectId)
        {
            var (x, y, z, _, _) = me.Here;
            alpha = Math.Clamp(Vector3.Distance(WorldCoords.ToScene(x, y, z + me.CollisionHeight), Cam.Object.Position) / 1000, 48 / 255f, 1);
        }

        if (alpha >= 0.999f) MastRestore(ship);
        else if (MathF.Abs(alpha - ship.MastAlpha) >= 0.005f)
        {
            if (ship.MastMats.Count == 0) MakeTranslucent(ship.Mast, ship);
            ship.MastAlpha = alpha;
            foreach (var (part, _) in ship.MastMats)
                foreach (var material in part.Materials) material?.SetFloat("_ZqAlpha", alpha);
        }
    }

    private static void MakeTranslucent(SceneObject mast, Ship ship)
    {
        foreach (var part in mast.GetInChildren<Renderer>())
        {
            ship.MastMats.Add((part, part.Materials));
            part.Materials = Array.ConvertAll(part.Materials, Translucent);
        }
        if (ship.MastMats.Count > 0) Log.Info("[船] 自己开飞空艇、镜头拉近：桅杆变半透明");
    }

    private static Material? Translucent(Material? solid)
    {
        if (solid?.Copy() is not { } copy) return null;
        (copy.Name, copy.Queue) = (solid.Name + "（半透明）", 3000);
        copy.SetFloat("_SrcBlend", 5);
        copy.SetFloat("_DstBlend", 10);
        copy.SetFloat("_ZWrite", 0);
        return copy;
    }

    private static void MastRestore(Ship ship)
    {
        foreach (var (part, own) in ship.MastMats)
        {
            foreach (var copy in part.Materials) copy?.Dispose();
            part.Materials = own;
        }
        ship.MastMats.Clear();
        ship.MastAlpha = 1;
    }
}
