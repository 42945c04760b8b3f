/*
 * Two ships are shared by the whole world: Register makes one scene, and its timers, commands,
 * packets and tickets work on that scene's ferry and airship. The ferry sails a fixed loop,
 * started by the timetable or by somebody boarding; the airship moves only when a passenger names
 * a stop. Both trips give Ship.Sail a list of points and a callback, which puts ashore whoever is
 * aboard when the last point is reached. Me.Aboard alone tells who rides which ship.
 */
using System.Numerics;
using Zq.Net.Wire;
using Zq.Sandbox.World;

namespace Zq.Sandbox.Servers;

/// <summary>The ferry makes its round of the bay from the pier; the airship flies where its passenger wants.</summary>
public sealed class VoyageScene
{
    private const int Captain = 1031, FerryTicket = 1040, AirTicket = 1041;
    private const int TimetableMs = 120_000, ReportMs = 2000, Hovering = 450, Cruising = 1500, AirshipDeck = 102;

    /// <summary>From the head of the pier back to it.</summary>
    public static readonly Vector2[] Round =
        [Town.At(-3900, -700), Town.At(-4700, -1300), Town.At(-5800, -700), Town.At(-5800, 700),
            Town.At(-4700, 1500), Town.At(-4050, 1100), Town.At(-3860, 260)];

    private static readonly Vector2 PierHead = Town.At(-3650, 260), Lookout = Town.At(-4390, 2550);
    private static readonly string[] Stops = ["海滩", "南门外", "灯塔", "磨坊", "野地"];

    /// <summary>
    /// Starts on the last point of Round, where each trip also ends, so the first leg is the same
    /// every time.
    /// </summary>
    private readonly Ship _ferry = new(800020, flies: false, Afloat(Round[^1]), heading: 49152, speed: 200, (int)Ships.FerryDeck);
    private readonly Ship _airship = new(800021, flies: true, Above(Stops[0], Hovering), heading: 49152, speed: 350, AirshipDeck);

    public static void Register(SceneTable on)
    {
        var scene = new VoyageScene();
        foreach (var ship in new[] { scene._ferry, scene._airship })
        {
            on.Arriving(ship.Introduce);
            // A step covers speed * StepMs / 1000 units, so another interval here would change the
            // real speed of the ships.
            on.Every(Servers.World.StepMs, ship.Step);
            on.Every(ReportMs, ship.Report);
        }
        // The loop is about 7600 units, some 38 seconds at speed 200, well within the 120 between
        // two sailings.
        on.Every(TimetableMs, scene.CastOff);
        on.Command("ferry", scene.TakeFerry);
        on.Command("airship", scene.TakeAirship);
        on.Packet("D0:0038", (p, r) => { if (r.ReadD() == 4) scene.Fly(p, r.ReadD()); });
        on.Use(FerryTicket, (p, ticket) => scene.TakeFerry(p, ""));
        on.Use(AirTicket, (p, ticket) => scene.TakeAirship(p, ""));
        on.Offer(Captain, "坐船绕海湾一圈", "ferry");
        on.Offer(Captain, "坐飞空艇", "airship");
        // Teleport also clears Aboard, so nobody who leaves still counts as a passenger.
        on.Leaving(p => { if (p.Me.Aboard is not null) WalkScene.Teleport(p.World, p.Me, PierHead); });
    }

    private static Vector3 Afloat(Vector2 at) => new(at, Geography.SeaLevel);

    private static Vector3 Above(string stop, int height)
    {
        var at = WalkScene.PlaceOf(stop);
        return new(at, Ways.HeightAt(at.X, at.Y) + height);
    }

    /// <summary>"look" takes the player to the pier instead, "off" ashore.</summary>
    private void TakeFerry(Player p, string text)
    {
        // Goes to the pier even from the middle of the bay.
        if (text == "off" && p.Me.Aboard == _ferry) _ferry.Land(p, PierHead);
        else if (text == "look") StageScene.Present(p, PierHead + new Vector2(450, 0), _ferry.Below);
        else if (text == "" && WalkScene.SetOut(p))
        {
            _ferry.Board(p);
            p.Tell("船绕海湾一圈就回来。想先下船，输入 //ferry off。");
            // Three seconds for others to board. If the ferry is already under way by then,
            // CastOff does nothing.
            p.World.After(3000, () => CastOff(p.World));
        }
    }

    private void CastOff(Servers.World world)
    {
        if (_ferry.UnderWay) return;
        foreach (var p in _ferry.Passengers(world)) p.Tell(Message.ShipLeft);
        _ferry.Sail(world, Round.Select(Afloat), () =>
        {
            foreach (var p in _ferry.Passengers(world)) _ferry.Land(p, PierHead);
        });
    }

    /// <summary>FE:009A  where it can go: D dock, D count, then D number, D fuel, D x, D y, D z</summary>
    private void TakeAirship(Player p, string text)
    {
        if (text == "off" && p.Me.Aboard == _airship) _airship.Land(p, _airship.Below);
        else if (text == "look") StageScene.Present(p, Lookout, _airship.Below);
        else if (text != "off" && (p.Me.Aboard == _airship || WalkScene.SetOut(p)))
        {
            if (p.Me.Aboard is null) _airship.Board(p);
            if (text.Number() is { } stop)
            {
                Fly(p, stop);
                return;
            }
            p.Tell("在列表里点一个目的地。想下去，输入 //airship off。");
            p.Tell(string.Join("，", Stops.Select((name, i) => $"{i} {name}")));
            p.Send(Packet.ServerEx(0x009A).D(1).D(Stops.Length).Each(Stops.Index(), (w, stop) => w.D(stop.Index).D(20).At(WalkScene.PlaceOf(stop.Item))));
        }
    }

    private void Fly(Player p, int number)
    {
        // A negative number or one past the last stop gives null and is ignored, as is anyone not
        // on the airship.
        if (p.Me.Aboard != _airship || Stops.ElementAtOrDefault(number) is not { } stop) return;
        var (world, start, end) = (p.World, _airship.At, Above(stop, Hovering));
        // Over 4000 units it climbs for the first 1000, stays level for 2000 and sinks for the
        // last 1000.
        Vector3 Aloft(float share) => Vector3.Lerp(start, end, share) with { Z = Geography.SeaLevel + Cruising };
        // Choosing again in flight replaces course and callback, so all aboard land at the newer
        // stop.
        _airship.Sail(world, [Aloft(0.25f), Aloft(0.75f), end], () =>
        {
            foreach (var passenger in _airship.Passengers(world)) _airship.Land(passenger, WalkScene.PlaceOf(stop));
        });
    }
}
