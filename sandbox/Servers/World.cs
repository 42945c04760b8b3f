using System.Numerics;
using System.Threading.Channels;
using Zq.Net.Wire;
using Zq.Sandbox.Data;
using Zq.Sandbox.World;

namespace Zq.Sandbox.Servers;

/// <summary>
/// The one small world. Everything in it happens on one thread: packets, steps and delays arrive through
/// <see cref="Post"/>, one after the other.
/// </summary>
public sealed class World : IDisposable
{
    public const int StepMs = 100;

    private const int Sight = 3500, OutOfSight = 4200;

    /// <summary>One reaches this much farther across a stall or a well.</summary>
    private const int Counter = 70;

    /// <summary>A little more than a player runs between two requests of a held key.</summary>
    private const int AtTheWall = 40;

    private static readonly TimeSpan Step = TimeSpan.FromMilliseconds(StepMs);

    private readonly Channel<Action> _todo = Channel.CreateUnbounded<Action>();
    private readonly CancellationTokenSource _end = new();
    private readonly PriorityQueue<Action, (DateTime Due, int Order)> _later = new();
    private readonly Dictionary<int, Creature> _creatures = [];
    private readonly List<Player> _players = [];
    internal readonly Action<string> Log;
    private int _lastId = 0x10000000;
    private long _steps;
    private int _postponed;

    /// <param name="pace">How many times as fast as outside everything happens; at 0 only <see cref="TakeStep"/> moves it.</param>
    internal World(Action<string> log, int pace)
    {
        Log = log;
        Scenes = new SceneTable(log);
        Populate();
        _ = Work();
        if (pace == 0) return;
        LateMs = int.TryParse(Environment.GetEnvironmentVariable("ZQ_LATE"), out var ms) ? ms : 0;
        _ = Tick(Step / pace);
    }

    /// <summary>The world's own clock: it goes on with each step, so nothing is late on a busy machine.</summary>
    public DateTime Now { get; private set; } = DateTime.UtcNow;

    public SceneTable Scenes { get; }
    public Random Random { get; } = new(1);
    public IReadOnlyDictionary<int, Creature> Creatures => _creatures;
    public IReadOnlyList<Player> Players => _players;

    /// <summary>What lies on the ground, by object id.</summary>
    public Dictionary<int, (Item Item, int X, int Y, int Z)> Ground { get; } = [];

    /// <summary>
    /// Says only what every server must: what the client can ask for is not told unasked, and nothing twice. Like
    /// <see cref="LateMs"/> it can change at any time; ZQ_TERSE=1 and ZQ_LATE=400 in the environment set them for whole runs.
    /// </summary>
    public bool Terse { get; set; } = Environment.GetEnvironmentVariable("ZQ_TERSE") == "1";

    /// <summary>
    /// Has other habits: sends its lists again after a deal, says something between a request and its result, and confirms in
    /// another order. ZQ_CONTRARY=1 sets it for a whole run.
    /// </summary>
    public bool Contrary { get; set; } = Environment.GetEnvironmentVariable("ZQ_CONTRARY") == "1";

    /// <summary>How long every packet is under way, by the world's clock.</summary>
    public int LateMs { get; set; }

    internal bool Ended => _end.IsCancellationRequested;

    /// <summary>Sees every packet that goes to a player.</summary>
    internal Action<byte[]>? Overheard { get; set; }

    public static int GroundAt(double x, double y) => SampleWorld.HeightAt((int)x, (int)y);

    public int NewId() => Interlocked.Increment(ref _lastId);

    public void Post(Action action) => _todo.Writer.TryWrite(action);

    /// <summary>The next <see cref="StepMs"/> of the world, for a caller with a clock of its own.</summary>
    public void TakeStep() => Post(Advance);

    public void After(int milliseconds, Action action) => _later.Enqueue(action, (Now.AddMilliseconds(milliseconds), _postponed++));

    /// <summary>To everybody who sees the creature, itself included.</summary>
    public void Broadcast(Creature about, PacketWriter packet, Player? except = null)
    {
        var body = packet.ToArray();
        foreach (var player in _players)
            if (player != except && (player.Selected == about || player.Seen.Contains(about.ObjectId))) player.Send(body);
    }

    /// <summary>To everybody.</summary>
    public void Announce(PacketWriter packet)
    {
        var body = packet.ToArray();
        foreach (var player in _players) player.Send(body);
    }

    public Character? FindCharacter(string name) =>
        _creatures.Values.OfType<Character>().FirstOrDefault(c => c.Name.Equals(name, StringComparison.OrdinalIgnoreCase));

    public void Enter(Player player)
    {
        player.Me.Player = player;
        player.Seen.Clear();
        if (!_players.Contains(player)) _players.Add(player);
        _creatures[player.Me.ObjectId] = player.Me;
        Arrive(player);
    }

    /// <summary>After an entry or a teleport: a client may have forgotten all that it knew of the place.</summary>
    public void Arrive(Player player)
    {
        foreach (var (id, lying) in Ground) player.Send(Packets.GroundItem(id, lying.Item, lying.X, lying.Y, lying.Z));
        Scenes.Arrived(player);
        Look(player);
    }

    public void Leave(Player player)
    {
        if (!_players.Remove(player) || player.Selected is not { } me) return;
        Scenes.Left(player);
        _creatures.Remove(me.ObjectId);
        me.Player = null;
        (me.Moving, me.Sitting, me.Enemy, me.StanceEnds, me.Casting) = (false, false, null, null, null);
        player.Selected = null;
    }

    /// <summary>Tells the player who has come into sight and who has left it.</summary>
    public void Look(Player player)
    {
        if (player.Selected is not { } me) return;
        foreach (var id in player.Seen.ToArray())
        {
            if (_creatures.TryGetValue(id, out var known) && known.DistanceTo(me) < OutOfSight) continue;
            player.Seen.Remove(id);
            player.Send(Packet.Op(0x08).D(id).D(0));
        }
        foreach (var creature in _creatures.Values)
        {
            if (creature == me || creature.DistanceTo(me) > Sight || !player.Seen.Add(creature.ObjectId)) continue;
            player.Send(Packets.Info(creature));
            if (creature is Character { Sign.Length: > 0 } keeper) player.Send(Packets.Sign(keeper));
            if (creature is Character { Aboard: { } ship } passenger) player.Send(ship.Standing(passenger));
            if (creature.Moving) player.Send(Walking(creature));
        }
    }

    public void Walk(Creature who, double x, double y, Action? onArrival = null)
    {
        (who.OnArrival, who.Prey) = (onArrival, null);
        (who.DestX, who.DestY) = ((int)x, (int)y);
        who.FaceTo(x, y);
        who.Moving = true;
        Broadcast(who, Walking(who));
    }

    /// <summary>Round what is only just in the way; otherwise as far as the wall, and from there along it.</summary>
    public void GoTo(Creature who, Vector2 goal, Action? onArrival = null)
    {
        var stop = Ways.Reach(who.At, goal);
        var corner = stop != goal && Ways.IsClear(goal, goal) ? Ways.Detour(who.At, goal, 25, Vector2.Distance(who.At, goal) * 1.3f + 100) : null;
        if (corner is { } via && via != who.At) Walk(who, via.X, via.Y, () => GoTo(who, goal, onArrival));
        else if (stop != goal && Vector2.Distance(who.At, stop) < AtTheWall && Ways.Slide(who.At, goal) is { } along) Walk(who, along.X, along.Y, onArrival);
        else Walk(who, stop.X, stop.Y, onArrival);
    }

    private static PacketWriter Walking(Creature who) => Packet.Op(0x2F).D(who.ObjectId)
        .D(who.DestX).D(who.DestY).D(Ways.HeightAt(who.DestX, who.DestY)).D((int)who.X).D((int)who.Y).D(who.Z);

    /// <summary>Goes up to another creature, round a corner if need be, and then does it; at once when near enough.</summary>
    public void Approach(Creature who, Creature target, int range, Action then)
    {
        var distance = who.DistanceTo(target);
        var stop = distance <= range + 10 ? target.At : Ways.Reach(who.At, target.At);
        var gap = (int)Vector2.Distance(stop, target.At);
        if (gap > range + Counter)
        {
            if (Ways.Detour(who.At, target.At, range + Counter - 10) is not { } corner) GiveUp(who, stop);
            else Walk(who, corner.X, corner.Y, () => Approach(who, target, range, then));
        }
        else if (distance > Math.Max(range, gap) + 10) CloseIn(who, target, Math.Max(range, gap), then);
        else
        {
            Halt(who);
            then();
        }
    }

    private void GiveUp(Creature who, Vector2 wall)
    {
        who.Enemy = null;
        Walk(who, wall.X, wall.Y);
        (who as Character)?.Player?.Refuse(Message.CannotSee);
    }

    /// <summary>72  D who, D target, D stop distance, D x 3 who, D x 3 target</summary>
    private void CloseIn(Creature who, Creature target, int range, Action then)
    {
        var share = 1 - range / who.DistanceTo(target);
        var again = who.Moving && who.Prey == target;
        (who.OnArrival, who.Prey) = (then, target);
        (who.DestX, who.DestY) = ((int)(who.X + (target.X - who.X) * share), (int)(who.Y + (target.Y - who.Y) * share));
        who.FaceTo(target.X, target.Y);
        who.Moving = true;
        if (!again || !Terse) Broadcast(who, Packet.Op(0x72).D(who.ObjectId).D(target.ObjectId).D(range).At(who).At(target));
    }

    /// <summary>Tells everybody what has changed about a character.</summary>
    public void Show(Character who)
    {
        who.Player?.Send(Packets.UserInfo(who));
        Broadcast(who, Packets.CharInfo(who), except: who.Player);
    }

    /// <summary>29  D who, D 0 sits or 1 stands, D x, D y, D z</summary>
    public void Sit(Creature who, bool sitting)
    {
        if (who.Sitting == sitting) return;
        who.Sitting = sitting;
        Broadcast(who, Packet.Op(0x29).D(who.ObjectId).D(sitting ? 0 : 1).At(who));
    }

    /// <summary>28  D who, D 1 runs, D 0</summary>
    public void Run(Creature who, bool running)
    {
        if (who.Running == running) return;
        who.Running = running;
        Broadcast(who, Packet.Op(0x28).D(who.ObjectId).D(running ? 1 : 0).D(0));
    }

    /// <param name="told">What follows tells it too: a cast, a fall.</param>
    public void Halt(Creature who, bool told = false)
    {
        who.OnArrival = null;
        if (!who.Moving) return;
        who.Moving = false;
        if (!told || !Terse) Broadcast(who, Packet.Op(0x47).D(who.ObjectId).D((int)who.X).D((int)who.Y).D(who.Z).D(who.Heading));
    }

    private void Populate()
    {
        foreach (var (npc, x, y, heading) in Town.Villagers) Place(Npcs.Get(npc), x, y, 0).Heading = heading;
        foreach (var (npc, count, x, y, radius) in Town.Prey)
            for (var i = 0; i < count; i++) Place(Npcs.Get(npc), x, y, radius);
        foreach (var (place, x, y, radius) in Town.Places)
        {
            foreach (var npc in Npcs.All.Where(npc => npc.Place == place))
                for (var i = 0; i < (npc.Kind == NpcKind.Monster ? 3 : 1); i++) Place(npc, x, y, radius);
        }
        foreach (var (name, classId, female, level, x, y, strolls, store, sign, items) in Town.Players)
        {
            var figure = new Character { ObjectId = NewId(), Name = name, ClassId = classId, Female = female, Strolls = strolls, Running = false };
            (figure.StoreType, figure.Sign) = (store, sign);
            if (Town.Titles.TryGetValue(name, out var title)) (figure.Title, figure.TitleColor) = title;
            figure.PlaceAt(Town.At(x, y));
            figure.BeAt(level);
            foreach (var item in items) figure.Items.Add(new Item(NewId(), Catalog.Item(item)) { Worn = true });
            _creatures[figure.ObjectId] = figure;
        }
        foreach (var (id, item, count, x, y) in Town.OnTheGround)
            Ground[id] = (new Item(id, Catalog.Item(item)) { Count = count }, Town.X + x, Town.Y + y, Town.Z);
    }

    private NpcCreature Place(Npc row, int x, int y, int radius)
    {
        var npc = new NpcCreature(row, Town.X + x, Town.Y + y, radius) { Heading = Random.Next(65536) };
        GoHome(npc);
        return npc;
    }

    private void GoHome(NpcCreature npc)
    {
        var home = new Vector2(npc.HomeX, npc.HomeY);
        npc.PlaceAt(npc.Stray == 0 ? home : Ways.Somewhere(Random, home, npc.Stray) ?? home);
        Add(npc);
    }

    /// <summary>Under a new object id; the players see it at their next look.</summary>
    public void Add(Creature creature)
    {
        creature.ObjectId = NewId();
        _creatures[creature.ObjectId] = creature;
    }

    public bool Holds(Creature creature) => _creatures.ContainsKey(creature.ObjectId);

    public void Remove(Creature creature) => _creatures.Remove(creature.ObjectId);

    /// <summary>A fallen monster comes back some time later, with its strength.</summary>
    public void Revive(NpcCreature npc)
    {
        (npc.Dead, npc.Hp, npc.Enemy, npc.Running) = (false, npc.MaxHp, null, false);
        GoHome(npc);
    }

    private async Task Work()
    {
        await foreach (var action in _todo.Reader.ReadAllAsync().ConfigureAwait(false))
        {
            try
            {
                action();
            }
            catch (Exception e)
            {
                Log($"[世界] 出错：{e.Message}");
            }
        }
    }

    private async Task Tick(TimeSpan beat)
    {
        using var timer = new PeriodicTimer(beat);
        try
        {
            while (await timer.WaitForNextTickAsync(_end.Token).ConfigureAwait(false)) TakeStep();
        }
        catch (OperationCanceledException)
        {
            // the end of the world
        }
    }

    private void Advance()
    {
        Now += Step;
        while (_later.TryPeek(out _, out var next) && next.Due <= Now) _later.Dequeue()();
        foreach (var creature in _creatures.Values.ToArray())
        {
            if (creature.Moving) Move(creature);
            else if (Idle(creature) && Random.Next(80) == 0) Stroll(creature);
        }
        if (++_steps % 5 == 0) _players.ForEach(Look);
        Scenes.Beat(this, _steps * StepMs);
    }

    private static bool Idle(Creature creature) =>
        creature is { Dead: false, Enemy: null, Extra: false } and (NpcCreature { Stray: > 0, IsMonster: true } or Character { Strolls: true, Player: null });

    private void Stroll(Creature creature)
    {
        var (home, stray) = creature is NpcCreature npc ? (new Vector2(npc.HomeX, npc.HomeY), npc.Stray) : (Town.At(0, 0), 600);
        if (Ways.Somewhere(Random, home, stray, creature) is not { } goal) return;
        if (Vector2.Distance(goal, Town.At(0, 0)) > Town.KeptFree) Walk(creature, goal.X, goal.Y);
    }

    private void Move(Creature who)
    {
        var (dx, dy) = (who.DestX - who.X, who.DestY - who.Y);
        var left = Math.Sqrt(dx * dx + dy * dy);
        var step = (who.Running ? who.RunSpeed : who.WalkSpeed) * Step.TotalSeconds;
        if (left > step)
        {
            who.X += dx / left * step;
            who.Y += dy / left * step;
            who.Z = Ways.HeightAt(who.X, who.Y);
            return;
        }
        (who.X, who.Y, who.Moving) = (who.DestX, who.DestY, false);
        who.Z = Ways.HeightAt(who.X, who.Y);
        var arrived = who.OnArrival;
        who.OnArrival = null;
        arrived?.Invoke();
    }

    public void Dispose()
    {
        _end.Cancel();
        _todo.Writer.TryComplete();
    }
}
