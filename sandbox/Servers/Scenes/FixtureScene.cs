using System.Numerics;
using Zq.Net.Wire;
using Zq.Sandbox.World;

namespace Zq.Sandbox.Servers;

/// <summary>Things of the map that the server has a say in: the temple's doors and the throne.</summary>
public sealed class FixtureScene
{
    private const int Priest = 1038, Mayor = 1001;
    private const int FirstDoor = 800001, ThroneObject = 800010, Strength = 1000, Grades = 6;

    private static readonly Vector2 Temple = Geography.Square + Geography.Temple;

    /// <summary>At the foot of the steps, on the side of the village.</summary>
    private static readonly Vector2 Porch = Temple - Vector2.Normalize(Geography.Temple) * 530;

    private bool _closed = true;
    private int _damage;

    public static void Register(SceneTable on)
    {
        var scene = new FixtureScene();
        on.Entering(scene.Introduce);
        on.Command("door", scene.Operate);
        on.Offer(Priest, "开门，或者关门", "door");
        on.Thing(ThroneObject, TakeSeat);
        on.Command("throne", (p, text) => TakeSeat(p));
        on.Offer(Mayor, "我能坐坐那把椅子吗？", "throne");
    }

    /// <summary>
    /// 4C  D object id, D door; 9F  D static id, D object id, D type, D can be the target, D mesh, D closed, D enemy, D hp, D most hp,
    /// D shows them, D damage
    /// </summary>
    private void Introduce(Player p)
    {
        foreach (var (place, door) in new[] { Doors.LeftId, Doors.RightId }.Index()) p.Send(Packet.Op(0x4C).D(FirstDoor + place).D(door));
        foreach (var leaf in Leaves()) p.Send(leaf);
        p.Send(Packet.Op(0x9F).D(Town.Throne.StaticId).D(ThroneObject).D(1).D(1).Zero(28));
    }

    /// <summary>4D  D object id, D closed, D damage, D enemy, D door, D hp, D most hp</summary>
    private IEnumerable<PacketWriter> Leaves() => new[] { Doors.LeftId, Doors.RightId }.Select((door, place) =>
        Packet.Op(0x4D).D(FirstDoor + place).D(_closed ? 1 : 0).D(_damage).D(0).D(door).D(Strength - Strength * _damage / Grades).D(Strength));

    /// <summary>Opens or closes them, or with a number sets their damage. Whoever is far away is first taken there and given time to arrive.</summary>
    private void Operate(Player p, string text)
    {
        var far = Vector2.Distance(p.Me.At, Porch) > 1000;
        if (far) StageScene.Present(p, Porch, Temple, rise: -6);
        p.World.After(far ? 4000 : 0, () =>
        {
            if (text.Number() is { } damage) _damage = Math.Clamp(damage, 0, Grades);
            else _closed = !_closed;
            foreach (var leaf in Leaves()) p.World.Announce(leaf);
        });
    }

    /// <summary>ED  D who, D static id of the seat</summary>
    private static void TakeSeat(Player p)
    {
        if (!WalkScene.SetOut(p)) return;
        var (me, (seat, x, y, _, heading)) = (p.Me, Town.Throne);
        var before = new Vector2(x, y) + Ways.Direction(heading * MathF.Tau / 65536) * 30;
        if (Vector2.Distance(me.At, before) > 1000 || !Ways.IsClear(me.At, before)) WalkScene.Teleport(p.World, me, before);
        p.World.Walk(me, before.X, before.Y, () =>
        {
            (me.Sitting, me.Heading) = (true, heading);
            p.World.Broadcast(me, Packet.Op(0x47).D(me.ObjectId).At(me).D(heading));
            p.World.Broadcast(me, Packet.Op(0xED).D(me.ObjectId).D(seat));
        });
    }
}
