/*
 * Runs a weighted game of chance against the client and tells each new kind of fault through
 * Found. Play draws deeds and hands them to Do, which enters the world if need be, performs the
 * deed and steps the rig. Step also advances Seconds, the time that Play measures itself by, and
 * reads the log for exceptions. Deeds leave a line in _trail through Note, and Fault quotes that
 * trail. One Random serves the deeds and the Vandal, so an added or dropped roll changes all that
 * follows it.
 */
using Zq.Client.Tests.Boot;
using Zq.Engine.Basics;
using Zq.Net.Wire;
using Zq.Sandbox.Data;
using Zq.Sandbox.Servers;
using Zq.UI.Common;

namespace Zq.Client.Tests.Endurance;

/// <summary>
/// Plays without sense against a server without mercy, on a stepped clock. The seed fixes its dice; sockets and workers
/// keep their own time, so a fault is told with what led up to it.
/// </summary>
internal sealed partial class Monkey
{
    private const int DeedsBetweenChecks = 250, TrailLength = 12;

    private static readonly (int W, int H)[] Sizes = [(1280, 720), (1920, 1080), (800, 600), (1024, 768), (2400, 1080), (720, 1280), (320, 200), (1, 1)];
    private static readonly string[] Menus = ["Character", "Inventory", "Action", "Skill", "Quest", "Clan", "Map", "SystemMenu", "Board", "Shop"];
    private static readonly string[] SystemMenus = ["Friend", "Post", "Macro", "Petition", "More", "Option"];
    /// <summary>
    /// Scenes whose argument has many values, so that one turn in a round would show little of
    /// them. "cast" stands twice to come up twice as often.
    /// </summary>
    private static readonly string[] Shows = ["cast", "cast", "cast-other", "spawn", "give", "wear", "weapon", "class"];
    private static readonly string[] Arguments = ["off", "0", "1", "2", "3", "5", "20", "look"];

    private readonly WorldRig _rig;
    private readonly Random _random;
    private readonly Account _account;
    private readonly Vandal _vandal;
    private readonly Action[] _deeds;
    /// <summary>
    /// _scenes is what remains of the present round, already shuffled; _trail holds the latest
    /// notes, oldest first, and never more than TrailLength.
    /// </summary>
    private readonly Queue<string> _scenes = [], _trail = [];
    private readonly HashSet<string> _told = [];

    public Monkey(WorldRig rig, int seed)
    {
        (_rig, _random) = (rig, new Random(seed));
        _vandal = new Vandal(_random) { KnownNumber = KnownNumber };
        _account = rig.Servers.World.Players[0].Account;
        // The server's packets go into a queue that takes them from any thread; the Vandal sorts
        // them later, when Next is called.
        rig.Servers.World.Overheard = _vandal.Overhear;
        (int Weight, Action Do)[] deeds =
        [
            (450, Click), (90, Drag), (40, Wheel), (50, Type), (80, Strike), (10, Pinch), (30, OpenMenu), (15, Linger), (25, Explore),
            (110, PlayScene), (110, SendBadPackets), (6, Teleport), (5, Resize), (2, ChangeForm), (1, Cut),
        ];
        // Each deed stands in the array as often as it weighs, so a plain even pick obeys the
        // weights. They add up to 1024, which gives Click 450 chances in 1024, or about 44%.
        _deeds = [.. deeds.SelectMany(deed => Enumerable.Repeat(deed.Do, deed.Weight))];
    }

    /// <summary>Hears of each fault once.</summary>
    public required Action<string> Found { get; init; }

    public int Entries { get; private set; }
    public int BadPackets { get; private set; }

    /// <summary>Of game time.</summary>
    public double Seconds { get; private set; }

    /// <summary>
    /// Almost any deed can end this, so it is asked again after each one rather than remembered.
    /// </summary>
    private bool InWorld => _rig.Screen.S != null && !Gui.Shows("你已离线");

    /// <summary>However short the time, it sees every scene once and enters once more.</summary>
    public void Play(double seconds)
    {
        // Goes on until the round that the first PlayScene has shuffled is used up, even if that
        // takes longer than the time asked for.
        do
        {
            Do(PlayScene);
            Do(_random.Pick([Click, Click, SendBadPackets]));
        } while (_scenes.Count > 0);

        // Runs at least once. With the time already spent it does no deeds, but still checks and
        // restarts, and the last Do then enters anew before the final check.
        do
        {
            for (var i = 0; i < DeedsBetweenChecks && Seconds < seconds; i++) Do(_random.Pick(_deeds));
            if (InWorld) CheckWaysOut();
            if (InWorld && (Seconds >= seconds || _random.Next(4) == 0)) Restart();
        } while (Seconds < seconds);
        Do(CheckWaysOut);
    }

    /// <summary>
    /// Steps even when the deed did not, so that time moves on and Play comes to an end.
    /// </summary>
    private void Do(Action deed)
    {
        if (!InWorld) EnterAgain();
        if (InWorld) deed();
        Step();
    }

    private void Step(int steps = 1)
    {
        for (var i = 0; i < steps; i++) _rig.Step();
        // Added after all the steps are done. The test's clock is read from Seconds, so it stands
        // still within a call and then jumps. With 0 steps nothing but the log is read.
        Seconds += steps * Sandbox.Servers.World.StepMs / 1000.0;
        ReadLog();
    }

    private void ReadLog()
    {
        // Other threads write lines too. Found is called with this lock held, so it must not wait
        // for a thread that wants to log.
        lock (_rig.Game.Lines)
        {
            foreach (var line in _rig.Game.Lines)
                if (line.Contains("Exception") || line.Contains("never disposed")) Fault(line, PlaceOf(line));
            _rig.Game.Lines.Clear();
        }
    }

    /// <summary>
    /// Joins the second to fourth lines, normally the top of the stack, as the fault's kind. Two
    /// exceptions from one place whose messages differ by an id are so told once. A single line
    /// gives null, and Fault then goes by its text.
    /// </summary>
    private static string? PlaceOf(string failure) => failure.Split('\n') is [_, _, ..] lines ? string.Concat(lines.Skip(1).Take(3)) : null;

    private void Fault(string what, string? kind = null)
    {
        if (_told.Add(kind ?? what)) Found($"{what}\n  at {Seconds:0} s, {_rig.Game.Window}, mobile {ZqGui.IsMobile}, after: {string.Join("; ", _trail)}");
    }

    private void Note(string deed)
    {
        if (_trail.Count == TrailLength) _trail.Dequeue();
        _trail.Enqueue(deed);
    }

    // ---- the server ----

    /// <summary>Every one in turn, in an order of chance; between them those that have many faces.</summary>
    private void PlayScene()
    {
        if (_scenes.Count == 0)
            foreach (var name in Help.Topics.SelectMany(topic => topic.Commands).Select(command => command.Name).OrderBy(_ => _random.Next()))
                _scenes.Enqueue(name);
        // A pick from Shows leaves the queue as it is, so a round takes about half as many turns
        // again as it has scenes.
        var scene = _random.Next(3) == 0 ? _random.Pick(Shows) : _scenes.Dequeue();
        var line = $"//{scene} {ArgumentOf(scene)}";
        Note(line);
        _rig.Say(line);
    }

    /// <summary>
    /// Ids come from the sandbox's own tables, so that the scene finds something to show. "weapon"
    /// gets a number from 100 to 215 whose last digit is 0 to 5, and a second one below 20. Scenes
    /// without a case get no argument three times in four.
    /// </summary>
    private string ArgumentOf(string scene) => scene switch
    {
        "crowd" => $"{_random.Next(3) * 20}",
        "cast" or "cast-other" => $"{_random.Pick([.. Skills.All]).Id}",
        "spawn" => $"{_random.Pick([.. Npcs.All]).Id}",
        "give" or "wear" => $"{_random.Pick([.. Items.All]).Id}",
        "weapon" => $"{100 + _random.Next(12) * 10 + _random.Next(6)} {_random.Next(20)}",
        "class" => $"{_random.Pick([0, 10, 18, 25, 31, 38, 44, 49, 53, 123, 124])} {_random.Next(2)}",
        _ => _random.Next(4) == 0 ? _random.Pick(Arguments) : "",
    };

    private void SendBadPackets()
    {
        for (var n = _random.Next(1, 6); n > 0; n--, BadPackets++)
        {
            var body = _vandal.Next();
            Note(Convert.ToHexString(body.AsSpan(0, Math.Min(body.Length, 40))));
            // Goes straight into the client's receiver, past the server. It is noted beforehand,
            // so that a fault it causes has it in the trail. A body received twice counts once.
            _rig.S.Net.Receive(body);
            if (_random.Next(8) == 0) _rig.S.Net.Receive(body);
        }
    }

    /// <summary>
    /// Two in five give his own id, or 0 before he has a character. An empty world or bag falls
    /// through to the last case, so there is always something to pick from.
    /// </summary>
    private int KnownNumber() => _random.Next(5) switch
    {
        0 or 1 => _rig.S.World.Me?.ObjectId ?? 0,
        2 when _rig.S.World.All.Count > 0 => _random.Pick([.. _rig.S.World.All.Keys]),
        3 when _rig.S.Inventory.Items.Count > 0 => _random.Pick([.. _rig.S.Inventory.Items.Keys]),
        _ => _random.Next(3300),
    };

    private void Teleport()
    {
        var reach = _random.Pick([3000, 40_000, 1_000_000, int.MaxValue]);
        var (x, y) = (_random.Next(-reach, reach), _random.Next(-reach, reach));
        Note($"teleport {x} {y}");
        // Near places are asked of the server. Far ones are made up as a packet for the client
        // alone, so the server still has him where he was.
        if (reach <= 40_000) _rig.Say($"//go {x} {y}");
        else _rig.S.Net.Receive(Packet.Op(0x22).D(_rig.S.World.Me?.ObjectId ?? 0).D(x).D(y).D(x).D(0).D(0).ToArray());
    }

    private void Cut()
    {
        Note("cut");
        _rig.S.Net.Close("线断了");
    }

    // ---- the device ----

    private void Resize()
    {
        var (width, height) = _random.Pick(Sizes);
        Gui.Window.SetSize(width, height);
    }

    private void ChangeForm() => ZqGui.IsMobile = !ZqGui.IsMobile;

    private void Linger() => Step(_random.Next(60));

    private void OpenMenu()
    {
        // Sixteen names with equal chances; the six of SystemMenus must go through SystemPick.
        var menu = _random.Pick([.. Menus, .. SystemMenus]);
        Note(menu);
        if (SystemMenus.Contains(menu)) _rig.Screen.SystemPick(menu);
        else _rig.Screen.MenuPick(menu);
    }
}
