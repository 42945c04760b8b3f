using System.Threading.Channels;
using Zq.Net.Wire;
using Zq.Sandbox.Data;
using Zq.Sandbox.Servers.Scenes;
using Zq.Sandbox.World;

namespace Zq.Sandbox.Servers;

/// <summary>
/// The one small world. Everything in it happens on one thread: packets, steps and delays arrive through
/// <see cref="Post"/>, one after the other.
/// </summary>
public sealed class World : IDisposable
{
    private const int Sight = 3500, OutOfSight = 4200;
    private static readonly TimeSpan Step = TimeSpan.FromMilliseconds(100);

    private readonly Channel<Action> _todo = Channel.CreateUnbounded<Action>();
    private readonly CancellationTokenSource _end = new();
    private readonly PriorityQueue<Action, (DateTime Due, int Order)> _later = new();
    private readonly Dictionary<int, Creature> _creatures = [];
    private readonly List<Player> _players = [];
    private readonly Action<string> _log;
    private int _lastId = 0x10000000;
    private int _steps;
    private int _postponed;

    /// <param name="pace">How many times as fast as outside everything happens.</param>
    internal World(Action<string> log, int pace)
    {
        _log = log;
        Scenes = new SceneTable(log);
        Populate();
        _ = Work();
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

    public static int GroundAt(double x, double y) => SampleWorld.HeightAt((int)x, (int)y);

    public int NewId() => Interlocked.Increment(ref _lastId);

    public void Post(Action action) => _todo.Writer.TryWrite(action);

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
        foreach (var (id, lying) in Ground) player.Send(Packets.GroundItem(id, lying.Item, lying.X, lying.Y, lying.Z));
        foreach (var (id, door, closed) in Town.Doors)
            player.Send(Packet.Op(0x4D).D(id).D(closed ? 1 : 0).D(0).D(0).D(door).D(1000).D(1000));
        Look(player);
    }

    public void Leave(Player player)
    {
        if (!_players.Remove(player) || player.Selected is not { } me) return;
        Scenes.Left(player);
        _creatures.Remove(me.ObjectId);
        me.Player = null;
        me.Moving = false;
        me.Enemy = null;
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
            if (creature.Moving) player.Send(Walking(creature));
        }
    }

    public void Walk(Creature who, double x, double y, Action? onArrival = null)
    {
        who.OnArrival = onArrival;
        (who.DestX, who.DestY) = ((int)x, (int)y);
        who.FaceTo(x, y);
        who.Moving = true;
        Broadcast(who, Walking(who));
    }

    private static PacketWriter Walking(Creature who) => Packet.Op(0x2F).D(who.ObjectId)
        .D(who.DestX).D(who.DestY).D(GroundAt(who.DestX, who.DestY)).D((int)who.X).D((int)who.Y).D(who.Z);

    /// <summary>Goes up to another creature and then does it; at once when near enough.</summary>
    public void Approach(Creature who, Creature target, int range, Action then)
    {
        var distance = who.DistanceTo(target);
        if (distance <= range + 10)
        {
            Halt(who);
            then();
            return;
        }
        var share = (distance - range) / distance;
        who.OnArrival = then;
        (who.DestX, who.DestY) = ((int)(who.X + (target.X - who.X) * share), (int)(who.Y + (target.Y - who.Y) * share));
        who.FaceTo(target.X, target.Y);
        who.Moving = true;
        Broadcast(who, Packet.Op(0x72).D(who.ObjectId).D(target.ObjectId).D(range)
            .D((int)who.X).D((int)who.Y).D(who.Z).D((int)target.X).D((int)target.Y).D(target.Z));
    }

    public void Halt(Creature who)
    {
        who.OnArrival = null;
        if (!who.Moving) return;
        who.Moving = false;
        Broadcast(who, Packet.Op(0x47).D(who.ObjectId).D((int)who.X).D((int)who.Y).D(who.Z).D(who.Heading));
    }

    private void Populate()
    {
        foreach (var (npc, x, y, heading) in Town.Villagers) Place(Npcs.Get(npc), x, y, 0).Heading = heading;
        foreach (var (npc, count, x, y, radius) in Town.Prey)
            for (var i = 0; i < count; i++) Place(Npcs.Get(npc), x, y, radius);
        foreach (var (place, x, y, radius) in Town.Places)
        {
            foreach (var npc in Npcs.All.Where(npc => npc.Place == place))
                for (var i = 0; i < (npc.Kind == NpcKind.Monster ? 5 : 1); i++) Place(npc, x, y, radius);
        }
        foreach (var (name, classId, female, level, x, y, strolls, store, sign, items) in Town.Players)
        {
            var figure = new Character { ObjectId = NewId(), Name = name, ClassId = classId, Female = female, Level = level, X = Town.X + x, Y = Town.Y + y, Z = Town.Z, Strolls = strolls, StoreType = store, Sign = sign, Running = false };
            figure.Exp = Character.ExpOf(level);
            figure.Grow();
            figure.Hp = figure.MaxHp;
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
        (npc.X, npc.Y) = Somewhere(npc.HomeX, npc.HomeY, npc.Stray);
        npc.Z = GroundAt(npc.X, npc.Y);
        npc.ObjectId = NewId();
        _creatures[npc.ObjectId] = npc;
    }

    /// <summary>
    /// A place within the radius, neither in the sea nor in a building, and for a walker with nothing in the way; the middle
    /// when chance finds none.
    /// </summary>
    private (int X, int Y) Somewhere(int x, int y, int radius, Creature? walker = null)
    {
        for (var i = 0; i < 20; i++)
        {
            var (atX, atY) = (x + Random.Next(-radius, radius + 1), y + Random.Next(-radius, radius + 1));
            var (fromX, fromY) = walker is null ? (atX, atY) : ((int)walker.X, (int)walker.Y);
            if (GroundAt(atX, atY) > Geography.SeaLevel + 5 && SampleWorld.CanWalk(fromX, fromY, atX, atY)) return (atX, atY);
        }
        return (x, y);
    }

    public void Remove(Creature creature) => _creatures.Remove(creature.ObjectId);

    /// <summary>A fallen monster comes back some time later, with its strength.</summary>
    public void Revive(NpcCreature npc)
    {
        (npc.Dead, npc.Hp, npc.Enemy) = (false, npc.MaxHp, null);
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
                _log($"[世界] 出错：{e.Message}");
            }
        }
    }

    private async Task Tick(TimeSpan beat)
    {
        using var timer = new PeriodicTimer(beat);
        try
        {
            while (await timer.WaitForNextTickAsync(_end.Token).ConfigureAwait(false)) Post(Advance);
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
        FightScene.Advance(this);
    }

    private static bool Idle(Creature creature) =>
        creature is { Dead: false, Enemy: null } and (NpcCreature { Stray: > 0, IsMonster: true } or Character { Strolls: true, Player: null });

    private void Stroll(Creature creature)
    {
        var (x, y) = creature is NpcCreature npc ? Somewhere(npc.HomeX, npc.HomeY, npc.Stray, npc) : Somewhere(Town.X, Town.Y, 350, creature);
        Walk(creature, x, y);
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
            who.Z = GroundAt(who.X, who.Y);
            return;
        }
        (who.X, who.Y, who.Moving) = (who.DestX, who.DestY, false);
        who.Z = GroundAt(who.X, who.Y);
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
