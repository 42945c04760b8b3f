using System.Threading.Channels;
using Zq.Net.Wire;
using Zq.Sandbox.Servers.Scenes;

namespace Zq.Sandbox.Servers;

/// <summary>
/// The one small world. Everything in it happens on one thread: packets, steps and delays arrive through
/// <see cref="Post"/>, one after the other.
/// </summary>
public sealed class World : IDisposable
{
    private static readonly TimeSpan Step = TimeSpan.FromMilliseconds(100);

    private readonly Channel<Action> _todo = Channel.CreateUnbounded<Action>();
    private readonly CancellationTokenSource _end = new();
    private readonly PriorityQueue<Action, DateTime> _later = new();
    private readonly Dictionary<int, Creature> _creatures = [];
    private readonly List<Player> _players = [];
    private readonly Action<string> _log;
    private int _lastId = 0x10000000;

    internal World(Action<string> log)
    {
        _log = log;
        Scenes = new SceneTable(log);
        Populate();
        _ = Work();
        _ = Tick();
    }

    public SceneTable Scenes { get; }
    public Random Random { get; } = new(1);
    public IReadOnlyDictionary<int, Creature> Creatures => _creatures;
    public IReadOnlyList<Player> Players => _players;

    /// <summary>What lies on the ground, by object id.</summary>
    public Dictionary<int, (Item Item, int X, int Y, int Z)> Ground { get; } = [];

    /// <summary>The height of the ground; the village is level, the generated land knows the rest.</summary>
    public Func<double, double, int> GroundAt { get; set; } = (_, _) => Town.Z;

    public int NewId() => Interlocked.Increment(ref _lastId);

    public void Post(Action action) => _todo.Writer.TryWrite(action);

    public void After(int milliseconds, Action action) => _later.Enqueue(action, DateTime.UtcNow.AddMilliseconds(milliseconds));

    public void Broadcast(PacketWriter packet)
    {
        var body = packet.ToArray();
        foreach (var player in _players) player.Send(body);
    }

    public Character? FindCharacter(string name) =>
        _creatures.Values.OfType<Character>().FirstOrDefault(c => c.Name.Equals(name, StringComparison.OrdinalIgnoreCase));

    /// <summary>The own character first, then everything round it.</summary>
    public void Enter(Player player)
    {
        var me = player.Me;
        me.Player = player;
        if (!_players.Contains(player)) _players.Add(player);
        _creatures[me.ObjectId] = me;
        foreach (var other in _players)
            if (other != player) other.Send(Packets.CharInfo(me));
        ShowSurroundings(player);
    }

    public void ShowSurroundings(Player player)
    {
        foreach (var creature in _creatures.Values)
            if (creature != player.Selected) player.Send(Packets.Info(creature));
        foreach (var (id, lying) in Ground) player.Send(Packets.GroundItem(id, lying.Item, lying.X, lying.Y, lying.Z));
        foreach (var (id, door, closed) in Town.Doors)
            player.Send(Packet.Op(0x4D).D(id).D(closed ? 1 : 0).D(0).D(0).D(door).D(1000).D(1000));
    }

    public void Leave(Player player)
    {
        if (!_players.Remove(player) || player.Selected is not { } me) return;
        _creatures.Remove(me.ObjectId);
        me.Player = null;
        me.Moving = false;
        me.Enemy = null;
        player.Selected = null;
        Broadcast(Packet.Op(0x08).D(me.ObjectId).D(0));
    }

    public void Remove(Creature creature)
    {
        if (_creatures.Remove(creature.ObjectId)) Broadcast(Packet.Op(0x08).D(creature.ObjectId).D(0));
    }

    public void Add(Creature creature)
    {
        _creatures[creature.ObjectId] = creature;
        Broadcast(Packets.Info(creature));
    }

    public void Walk(Creature who, double x, double y, Action? onArrival = null)
    {
        who.OnArrival = onArrival;
        (who.DestX, who.DestY) = ((int)x, (int)y);
        who.FaceTo(x, y);
        who.Moving = true;
        Broadcast(Packet.Op(0x2F).D(who.ObjectId).D(who.DestX).D(who.DestY).D(GroundAt(x, y)).D((int)who.X).D((int)who.Y).D(who.Z));
    }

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
        Broadcast(Packet.Op(0x72).D(who.ObjectId).D(target.ObjectId).D(range)
            .D((int)who.X).D((int)who.Y).D(who.Z).D((int)target.X).D((int)target.Y).D(target.Z));
    }

    public void Halt(Creature who)
    {
        who.OnArrival = null;
        if (!who.Moving) return;
        who.Moving = false;
        Broadcast(Packet.Op(0x47).D(who.ObjectId).D((int)who.X).D((int)who.Y).D(who.Z).D(who.Heading));
    }

    private void Populate()
    {
        foreach (var (npc, x, y, heading) in Town.Npcs) Place(npc, x, y, 0).Heading = heading;
        foreach (var (npc, count, x, y, radius) in Town.Monsters)
            for (var i = 0; i < count; i++) Place(npc, x, y, radius);
        foreach (var (name, classId, female, level, x, y, strolls, store, items) in Town.Players)
        {
            var figure = new Character { ObjectId = NewId(), Name = name, ClassId = classId, Female = female, Level = level, X = Town.X + x, Y = Town.Y + y, Z = Town.Z, Strolls = strolls, StoreType = store, Running = false };
            figure.Exp = Character.ExpOf(level);
            figure.Grow();
            figure.Hp = figure.MaxHp;
            foreach (var item in items) figure.Items.Add(new Item(NewId(), Catalog.Item(item)) { Worn = true });
            _creatures[figure.ObjectId] = figure;
        }
        foreach (var (id, item, count, x, y) in Town.OnTheGround)
            Ground[id] = (new Item(id, Catalog.Item(item)) { Count = count }, Town.X + x, Town.Y + y, Town.Z);
    }

    private Npc Place(int kind, int x, int y, int stray)
    {
        var row = Catalog.Npc(kind);
        var npc = new Npc(row) { ObjectId = NewId(), Name = row.Name, Level = row.Level, Hp = row.Hp, MaxHp = row.Hp, HomeX = Town.X + x, HomeY = Town.Y + y, Stray = stray, Running = false };
        GoHome(npc);
        _creatures[npc.ObjectId] = npc;
        return npc;
    }

    private void GoHome(Npc npc)
    {
        npc.X = npc.HomeX + Random.Next(-npc.Stray, npc.Stray + 1);
        npc.Y = npc.HomeY + Random.Next(-npc.Stray, npc.Stray + 1);
        npc.Z = GroundAt(npc.X, npc.Y);
    }

    /// <summary>A fallen monster comes back some time later, with its strength.</summary>
    public void Revive(Npc npc)
    {
        GoHome(npc);
        npc.ObjectId = NewId();
        (npc.Dead, npc.Hp, npc.Enemy) = (false, npc.MaxHp, null);
        Add(npc);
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

    private async Task Tick()
    {
        using var timer = new PeriodicTimer(Step);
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
        var now = DateTime.UtcNow;
        while (_later.TryPeek(out _, out var due) && due <= now) _later.Dequeue()();
        foreach (var creature in _creatures.Values.ToArray())
        {
            if (creature.Moving) Move(creature);
            else if (Idle(creature) && Random.Next(80) == 0) Stroll(creature);
        }
        FightScene.Advance(this, now);
    }

    private static bool Idle(Creature creature) =>
        creature is { Dead: false, Enemy: null } and (Npc { Stray: > 0 } or Character { Strolls: true, Player: null });

    private void Stroll(Creature creature)
    {
        var (x, y, radius) = creature is Npc npc ? (npc.HomeX, npc.HomeY, npc.Stray) : (Town.X, Town.Y, 400);
        Walk(creature, x + Random.Next(-radius, radius + 1), y + Random.Next(-radius, radius + 1));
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
