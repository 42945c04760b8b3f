using System.Numerics;
using Zq.Net.Wire;

namespace Zq.Sandbox.Servers;

/// <summary>The ferry or the airship: it follows its course and carries whoever is aboard.</summary>
/// <param name="deck">Where a passenger stands, above the ship's own position.</param>
public sealed class Ship(int objectId, bool flies, Vector3 at, int heading, int speed, int deck)
{
    private const int TurningSpeed = 4000, MostFuel = 600;

    private readonly Queue<Vector3> _course = [];
    private Vector3 _at = at;
    private int _heading = heading;
    private Action? _onArrival;

    public int ObjectId => objectId;
    public Vector3 At => _at;
    public Vector2 Below => new(_at.X, _at.Y);
    public bool UnderWay => _course.Count > 0;

    public IEnumerable<Player> Passengers(World world) => world.Players.Where(p => p.Me.Aboard == this);

    /// <summary>Under way a contrary server tells it time and again, and nothing else.</summary>
    public void Report(World world)
    {
        if (world.Contrary && UnderWay) world.Announce(Position(world));
    }

    /// <summary>To somebody who enters the world.</summary>
    public void Introduce(Player p)
    {
        p.Send(Position(p.World));
        if (UnderWay) p.Send(Leg());
    }

    /// <summary>80, FE:006F  about a passenger who comes into sight</summary>
    public PacketWriter Standing(Character who) => OnDeck(flies ? Packet.ServerEx(0x006F) : Packet.Op(0x80), who).D(_heading);

    public void Sail(World world, IEnumerable<Vector3> course, Action onArrival)
    {
        _course.Clear();
        foreach (var point in course) _course.Enqueue(point);
        _onArrival = onArrival;
        if (!flies) world.Announce(Packet.Op(0xC0).D(objectId).D(1));
        world.Announce(Leg());
    }

    /// <summary>Where it is, is told at the waypoints only.</summary>
    public void Step(World world)
    {
        if (!_course.TryPeek(out var goal)) return;
        var (way, stride) = (goal - _at, speed * World.StepMs / 1000f);
        if (Math.Abs(way.X) + Math.Abs(way.Y) > 1) _heading = Ways.Heading(way.X, way.Y);
        _at = way.Length() > stride ? _at + Vector3.Normalize(way) * stride : _course.Dequeue();
        foreach (var p in Passengers(world)) Carry(p.Me);
        if (_at != goal) return;
        if (UnderWay)
        {
            world.Announce(Position(world));
            world.Announce(Leg());
        }
        else Moor(world);
    }

    /// <summary>6E, FE:0063  boards; 7F, FE:006E  stands there</summary>
    public void Board(Player p)
    {
        var me = p.Me;
        WalkScene.Teleport(p.World, me, Below);
        me.Aboard = this;
        Carry(me);
        p.World.Broadcast(me, OnDeck(flies ? Packet.ServerEx(0x0063) : Packet.Op(0x6E), me));
        p.World.Broadcast(me, OnDeck(flies ? Packet.ServerEx(0x006E) : Packet.Op(0x7F), me).D(_heading));
        p.World.Announce(Position(p.World));
    }

    /// <summary>6F, FE:0064  D who, D ship, D x, D y, D z ashore</summary>
    public void Land(Player p, Vector2 ashore)
    {
        p.World.Broadcast(p.Me, (flies ? Packet.ServerEx(0x0064) : Packet.Op(0x6F)).D(p.Me.ObjectId).D(objectId).At(ashore));
        if (p.World.Terse)
        {
            p.Me.PlaceAt(ashore);
            p.Me.Aboard = null;
            return;
        }
        WalkScene.Teleport(p.World, p.Me, ashore);
        p.World.Announce(Position(p.World));
    }

    /// <summary>D who, D ship, D x 3 on it. These go by the compass: only the point that the ship turns about stays where it is on deck.</summary>
    private PacketWriter OnDeck(PacketWriter w, Character who) => w.D(who.ObjectId).D(objectId).D(0).D(0).D(deck);

    private void Carry(Character who) => (who.X, who.Y, who.Z) = (_at.X, _at.Y, (int)_at.Z + deck);

    /// <summary>6D, FE:0066  stops: D ship, D x, D y, D z, D heading; C0  the ferry lies still: D ship, D 0</summary>
    private void Moor(World world)
    {
        world.Announce(Point((flies ? Packet.ServerEx(0x0066) : Packet.Op(0x6D)).D(objectId), _at).D(_heading));
        if (!flies && !world.Terse) world.Announce(Packet.Op(0xC0).D(objectId).D(0));
        _onArrival?.Invoke();
    }

    /// <summary>
    /// 60 or 6D  D ship, D x, D y, D z, D heading; FE:0060  the same, D captain, D speed, D turning speed, D helm, 24 bytes 0, D fuel, D most fuel.
    /// The first passenger steers.
    /// </summary>
    private PacketWriter Position(World world) => !flies
        ? Point(Packet.Op(world.Contrary ? 0x6D : 0x60).D(objectId), _at).D(_heading)
        : Point(Packet.ServerEx(0x0060).D(objectId), _at).D(_heading).D(Passengers(world).FirstOrDefault()?.Me.ObjectId ?? 0)
            .D(speed).D(TurningSpeed).D(0).Zero(24).D(MostFuel).D(MostFuel);

    /// <summary>6C  D ship, D speed, D turning speed, D x 3 of the end, D x 3 of the start; FE:0065  the same without the speeds</summary>
    private PacketWriter Leg() =>
        Point(Point(flies ? Packet.ServerEx(0x0065).D(objectId) : Packet.Op(0x6C).D(objectId).D(speed).D(TurningSpeed), _course.Peek()), _at);

    private static PacketWriter Point(PacketWriter w, Vector3 point) => w.D((int)point.X).D((int)point.Y).D((int)point.Z);
}
