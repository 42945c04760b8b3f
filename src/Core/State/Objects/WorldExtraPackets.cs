using Zq.Net.Wire;

namespace Zq.State.Objects;

public static class WorldExtraPackets
{
    public static void Register(GameSession s)
    {
        s.Bind("4C", DoorId);
        s.Bind("4D", DoorStatus, unasked: true);
        s.Bind("9F", StaticInfo);
        s.Bind("92", ServerObjectInfo);
        s.Bind("CC", Title, unasked: true);
        s.Bind("CE", Relations, unasked: true);
        s.Bind("7A", RotationStart, unasked: true);
        s.Bind("61", RotationStop, unasked: true);
        s.Bind("D4", Fly, unasked: true);
        s.Bind("ED", SitOn);
        s.Bind("FE:0003", Fence);
        s.Bind("CF", EventTrigger);
        s.Bind("FE:005D", Emitter);
        s.Bind("FE:00BE", NpcState, unasked: true);
        s.Bind("FE:00DA", EventEffect);
        s.Bind("FE:00D9", Premium);
    }

    /// <summary>4C  a door's number: D object id, D door id</summary>
    public static void DoorId(PacketReader r, GameSession s)
    {
        Number(s.WorldExtra, Door(s.WorldExtra, r.ReadD()), r.ReadD());
        s.WorldExtra.Raise();
    }

    /// <summary>4D  door status: D object id, D closed, D damage, D enemy, D door id, D hp, D max hp</summary>
    public static void DoorStatus(PacketReader r, GameSession s)
    {
        var door = Door(s.WorldExtra, r.ReadD());
        door.Closed = r.ReadD() != 0;
        door.Damage = r.ReadD();
        door.Enemy = r.ReadD() != 0;
        Number(s.WorldExtra, door, r.ReadD());
        door.Hp = r.ReadD();
        door.MaxHp = r.ReadD();
        s.WorldExtra.Raise();
    }

    /// <summary>The door with this object id, added when it is new.</summary>
    internal static DoorObject Door(WorldExtraState state, int id)
    {
        if (!state.Doors.TryGetValue(id, out var door)) Limits.Remember(state.Doors, id, door = new DoorObject { ObjectId = id });
        return door;
    }

    /// <summary>A copy of a place has doors of its own under the same numbers: the one last heard of is here.</summary>
    private static void Number(WorldExtraState state, DoorObject door, int doorId)
    {
        foreach (var other in state.Doors.Values.Where(other => other.DoorId == doorId)) other.DoorId = 0;
        door.DoorId = doorId;
    }

    /// <summary>
    /// 9F  a thing of the map: D static id, D object id, D type, D targetable, D mesh, D closed, D enemy, D hp, D max hp,
    /// D show hp, D damage grade
    /// </summary>
    public static void StaticInfo(PacketReader r, GameSession s)
    {
        var thing = new StaticObject
        {
            StaticId = r.ReadD(),
            ObjectId = r.ReadD(),
            Type = r.ReadD(),
            Targetable = r.ReadD() != 0,
            MeshIndex = r.ReadD(),
            Closed = r.ReadD() != 0,
            Enemy = r.ReadD() != 0,
            Hp = r.ReadD(),
            MaxHp = r.ReadD(),
            ShowHp = r.ReadD() != 0,
            DamageGrade = r.ReadD(),
        };
        Limits.Remember(s.WorldExtra.Statics, thing.ObjectId, thing);
        // Of a door this may be all that is told. But a throne may have the number of a door that has packets of its own.
        if (!s.WorldExtra.Doors.Values.Any(other => other.DoorId == thing.StaticId && !s.WorldExtra.Statics.ContainsKey(other.ObjectId)))
        {
            var door = Door(s.WorldExtra, thing.ObjectId);
            (door.Closed, door.Damage, door.Enemy, door.Hp, door.MaxHp) = (thing.Closed, thing.DamageGrade, thing.Enemy, thing.Hp, thing.MaxHp);
            Number(s.WorldExtra, door, thing.StaticId);
        }
        s.WorldExtra.Raise();
    }

    /// <summary>
    /// 92  a thing of the server: D object id, D template id + 1000000, S name, D attackable, D x, D y, D z, D heading,
    /// F x 2 -, F collision radius, F height, D hp, D max hp, D type, D effects
    /// </summary>
    public static void ServerObjectInfo(PacketReader r, GameSession s)
    {
        var thing = new ServerObject
        {
            ObjectId = r.ReadD(),
            NpcId = r.ReadD() - 1000000,
            Name = r.ReadLabel(),
            Attackable = r.ReadD() != 0,
            X = r.ReadD(),
            Y = r.ReadD(),
            Z = r.ReadD(),
            Heading = r.ReadD(),
        };
        r.Skip(16);
        thing.CollisionRadius = r.ReadF();
        thing.CollisionHeight = r.ReadF();
        thing.Hp = r.ReadD();
        thing.MaxHp = r.ReadD();
        thing.Type = r.ReadD();
        thing.Effects = r.ReadD();
        Limits.Remember(s.WorldExtra.ServerObjects, thing.ObjectId, thing);
        s.WorldExtra.Raise();
    }

    /// <summary>CC  a player's title: D object id, S title</summary>
    public static void Title(PacketReader r, GameSession s)
    {
        var id = r.ReadD();
        var title = r.ReadLabel();
        if (s.World.All.GetValueOrDefault(id) is not PlayerObject p) return;
        p.Title = title;
        s.World.RaiseChanged(p);
    }

    /// <summary>CE  how other players stand to this one: D count, then D object id, D relation, D auto-attackable, D karma, D pvp flag</summary>
    public static void Relations(PacketReader r, GameSession s)
    {
        for (var count = r.ReadD(); count > 0 && r.Remaining >= 20; count--)
        {
            var relation = new Relation(r.ReadD(), r.ReadD(), r.ReadD() != 0, r.ReadD(), r.ReadD());
            Limits.RememberNear(s.World, s.WorldExtra.Relations, relation.ObjectId, relation);
            if (s.World.All.GetValueOrDefault(relation.ObjectId) is not PlayerObject p) continue;
            if (p.Karma == relation.Karma && p.PvpFlag == relation.PvpFlag) continue;
            (p.Karma, p.PvpFlag) = (relation.Karma, relation.PvpFlag);
            s.World.RaiseChanged(p);
        }
        s.WorldExtra.Raise();
    }

    /// <summary>7A  starts to turn: D object id, D heading, D side, D speed</summary>
    public static void RotationStart(PacketReader r, GameSession s) =>
        s.WorldExtra.RaiseRotStart(r.ReadD(), r.ReadD(), r.ReadD(), r.ReadD());

    /// <summary>61  has turned: D object id, D heading, D speed</summary>
    public static void RotationStop(PacketReader r, GameSession s)
    {
        var (id, heading, speed) = (r.ReadD(), r.ReadD(), r.ReadD());
        s.WorldExtra.RaiseRotStop(id, heading, speed);
        if (!s.World.All.TryGetValue(id, out var o)) return;
        o.Heading = heading;
        s.World.RaiseChanged(o);
    }

    /// <summary>D4  flies: D object id, D x, D y, D z of the end, D x, D y, D z of the start, D type</summary>
    public static void Fly(PacketReader r, GameSession s)
    {
        var flight = new FlyEvent(r.ReadD(), r.ReadD(), r.ReadD(), r.ReadD(), r.ReadD(), r.ReadD(), r.ReadD(), r.ReadD());
        s.WorldExtra.RaiseFly(flight);
        if (!s.World.All.TryGetValue(flight.ObjectId, out var o)) return;
        o.Place(flight.DestX, flight.DestY, flight.DestZ, "FlyToLocation");
        s.World.RaiseChanged(o);
    }

    /// <summary>ED  a player sits down on something: D player, D object id</summary>
    public static void SitOn(PacketReader r, GameSession s)
    {
        var player = r.ReadD();
        Limits.RememberNear(s.World, s.WorldExtra.SittingOn, player, r.ReadD());
        s.WorldExtra.Raise();
        if (!s.World.All.TryGetValue(player, out var o)) return;
        o.Sitting = true;
        s.World.RaiseChanged(o);
    }

    /// <summary>FE:0003  a fence: D object id, D state, D x, D y, D z, D width, D length</summary>
    public static void Fence(PacketReader r, GameSession s)
    {
        var fence = new FenceObject(r.ReadD(), r.ReadD(), r.ReadD(), r.ReadD(), r.ReadD(), r.ReadD(), r.ReadD());
        Limits.Remember(s.WorldExtra.Fences, fence.ObjectId, fence);
        s.WorldExtra.Raise();
    }

    /// <summary>CF  a trigger of an event: D id, C on</summary>
    public static void EventTrigger(PacketReader r, GameSession s)
    {
        Limits.Remember(s.WorldExtra.EventTriggers, r.ReadD(), r.ReadC() != 0);
        s.WorldExtra.Raise();
    }

    /// <summary>FE:005D  an emitter appeared for a player: D emitter, D player</summary>
    public static void Emitter(PacketReader r, GameSession s) => s.WorldExtra.RaiseEmitter(r.ReadD(), r.ReadD());

    /// <summary>FE:00BE  an NPC's state: D object id, D state</summary>
    public static void NpcState(PacketReader r, GameSession s)
    {
        Limits.RememberNear(s.World, s.WorldExtra.NpcStates, r.ReadD(), r.ReadD());
        s.WorldExtra.Raise();
    }

    /// <summary>FE:00DA  an event's effect: D id, D value</summary>
    public static void EventEffect(PacketReader r, GameSession s)
    {
        Limits.Remember(s.WorldExtra.EventEffects, r.ReadD(), r.ReadD());
        s.WorldExtra.Raise();
    }

    /// <summary>FE:00D9  premium flag: D id, C on</summary>
    public static void Premium(PacketReader r, GameSession s)
    {
        Limits.RememberNear(s.World, s.WorldExtra.Premium, r.ReadD(), r.ReadC() != 0);
        s.WorldExtra.Raise();
    }
}
