using Zq.Net.Wire;
using Zq.Sandbox.Data;

namespace Zq.Sandbox.Servers;

/// <summary>
/// Who answers what. A scene registers its answers by the key of the client's packet, and its commands by name:
/// <code>
/// on.Packet("D0:0026", (player, r) => player.Send(Packet.ServerEx(0x0053).D(r.ReadD()).D(1)));
/// on.Command("refine", (player, text) => player.Send(Packet.ServerEx(0x0051)));
/// on.Offer(1021, "精炼武器", "refine");
/// </code>
/// A command is reached from the chat ("//refine") and from the page of every NPC that offers it; one that only
/// pages use begins with "_", the others have their line in <see cref="Help"/>.
/// All of it runs on the world's one thread.
/// </summary>
public sealed class SceneTable
{
    /// <summary>Stands for the town's own players in <see cref="Offer"/>.</summary>
    public const int Townsfolk = 0;

    private static readonly Action<SceneTable>[] Scenes =
    [
        LobbyScene.Register,
        WalkScene.Register,
        TalkScene.Register,
        GuideScene.Register,
        FightScene.Register,
        DeathScene.Register,
        CastScene.Register,
        HealthScene.Register,
        ShotScene.Register,
        BagScene.Register,
        SupplyScene.Register,
        OutfitScene.Register,
        CrowdScene.Register,
        QuestScene.Register,
        EnchantScene.Register,
        ElementScene.Register,
        DyeScene.Register,
        TrainerScene.Register,
        SkillEnchantScene.Register,
        PetScene.Register,
        BookmarkScene.Register,
        NoticeScene.Register,
        SkyScene.Register,
        StageScene.Register,
        FixtureScene.Register,
        VoyageScene.Register,
        PanelScene.Register,
        AccountScene.Register,
        BookScene.Register,
        ShopScene.Register,
        ExchangeScene.Register,
        MallScene.Register,
        StallScene.Register,
        TradeScene.Register,
        StorageScene.Register,
        FittingScene.Register,
        AuctionScene.Register,
        CraftScene.Register,
        RefineScene.Register,
        GiftScene.Register,
        ManorScene.Register,
        PartyScene.Register,
        MatchScene.Register,
        ChannelScene.Register,
        DuelScene.Register,
        GestureScene.Register,
        RideScene.Register,
        FishScene.Register,
        MailScene.Register,
        FriendScene.Register,
        BoardScene.Register,
        ClanScene.Register,
        SiegeScene.Register,
        TerritoryScene.Register,
        ArenaScene.Register,
        GmScene.Register,
    ];

    /// <summary>Before the answer to these a contrary world says something else.</summary>
    private static readonly string[] Deals = ["40", "37", "B0", "B8", "BF", "C5", "C7", "1B", "D0:0075", "D0:008C", "D0:0035", "D0:0066"];

    private readonly Dictionary<string, Action<Player, PacketReader>> _packets = [];
    private readonly Dictionary<string, Action<Player, string>> _commands = [];
    private readonly Dictionary<int, Action<Player>> _actions = [];
    private readonly Dictionary<int, Action<Player>> _skills = [];
    private readonly Dictionary<int, Action<Player>> _effects = [];
    private readonly Dictionary<int, Action<Player>> _things = [];
    private readonly Dictionary<int, Action<Player, Item>> _items = [];
    private readonly List<(int Ms, Action<World> Do)> _beats = [];
    private readonly List<Action<Player, NpcCreature>> _slaying = [];
    private readonly List<(int Npc, string Text, string Command)> _offers = [];
    private readonly List<Action<Player>> _entering = [];
    private readonly List<Action<Player>> _arriving = [];
    private readonly List<Action<Player>> _leaving = [];
    private readonly Action<string> _log;

    public SceneTable(Action<string> log)
    {
        _log = log;
        foreach (var register in Scenes) register(this);
    }

    /// <summary>A later answer for the same key replaces the earlier one.</summary>
    public void Packet(string key, Action<Player, PacketReader> answer) => _packets[key] = answer;

    /// <summary>The client's packet that answers a question of <see cref="Company.Ask"/>; reads the yes, not 0, from it.</summary>
    public void Answer(string key, Func<PacketReader, int> read) => Packet(key, (player, r) =>
    {
        var yes = read(r) != 0;
        if (player.Questions.Remove(key, out var then)) then(yes);
    });

    public void Command(string name, Action<Player, string> run) => _commands[name] = run;

    /// <summary>A link on an NPC's page: after those that it has, or first for what most people come for.</summary>
    public void Offer(int npc, string text, string command, bool first = false) => _offers.Insert(first ? 0 : _offers.Count, (npc, text, command));

    /// <summary>One of the sample actions that a player can take without a skill.</summary>
    public void Action(int id, Action<Player> act) => _actions[id] = act;

    /// <summary>A skill that does something of its own.</summary>
    public void Skill(int id, Action<Player> cast) => _skills[id] = cast;

    /// <summary>What follows when a cast of the skill has gone off.</summary>
    public void Effect(int skill, Action<Player> follow) => _effects[skill] = follow;

    /// <summary>Something of the map that is no creature and can be touched, by its object id.</summary>
    public void Thing(int objectId, Action<Player> touch) => _things[objectId] = touch;

    /// <summary>What using an item of the bag does. A later row for the same item replaces the earlier one.</summary>
    public void Use(int itemId, Action<Player, Item> use) => _items[itemId] = use;

    public void Use(ItemKind kind, Action<Player, Item> use)
    {
        foreach (var row in Data.Items.All.Where(row => row.Kind == kind)) Use(row.Id, use);
    }

    /// <summary>Again and again by the world's clock, in whole steps.</summary>
    public void Every(int milliseconds, Action<World> beat) => _beats.Add((milliseconds, beat));

    /// <summary>What follows when a player, or his pet, has slain a monster.</summary>
    public void Slaying(Action<Player, NpcCreature> follow) => _slaying.Add(follow);

    /// <summary>What a player is told when a character enters the world.</summary>
    public void Entering(Action<Player> tell) => _entering.Add(tell);

    /// <summary>The same of what is around him there, and again after every teleport.</summary>
    public void Arriving(Action<Player> tell) => _arriving.Add(tell);

    /// <summary>What is left to do when a character leaves the world.</summary>
    public void Leaving(Action<Player> tidy) => _leaving.Add(tidy);

    public IEnumerable<string> Commands => _commands.Keys;

    internal void Handle(Player player, PacketReader r)
    {
        if (r.Remaining == 0) return;
        var key = $"{r.ReadC():X2}";
        if (key == "D0" && r.Remaining >= 2) key = $"D0:{r.ReadH() & 0xFFFF:X4}";
        _log(_packets.TryGetValue(key, out var answer) ? $"[游戏服] 收到 {key}" : $"[游戏服] 没有应答：{key}");
        if (player.World.Contrary && Deals.Contains(key)) player.Tell(Message.VitalityUp);
        answer?.Invoke(player, r);
    }

    internal bool IsOffer(string command) => _offers.Exists(o => o.Command == command);

    internal IEnumerable<(string Text, string Command)> OffersOf(int npc) => _offers.Where(o => o.Npc == npc).Select(o => (o.Text, o.Command));

    internal void Entered(Player player) => _entering.ForEach(tell => tell(player));

    internal void Arrived(Player player) => _arriving.ForEach(tell => tell(player));

    internal void Left(Player player) => _leaving.ForEach(tidy => tidy(player));

    internal bool Act(Player player, int action) => Do(_actions, player, action);

    internal bool Cast(Player player, int skill) => Do(_skills, player, skill);

    internal bool Affect(Player player, int skill) => Do(_effects, player, skill);

    internal bool Touch(Player player, int objectId) => Do(_things, player, objectId);

    internal void Slain(Player player, NpcCreature prey) => _slaying.ForEach(follow => follow(player, prey));

    internal bool Use(Player player, Item item)
    {
        if (!_items.TryGetValue(item.Kind.Id, out var use)) return false;
        use(player, item);
        return true;
    }

    internal void Beat(World world, long milliseconds)
    {
        foreach (var (every, beat) in _beats)
            if (milliseconds % every == 0) beat(world);
    }

    private static bool Do(Dictionary<int, Action<Player>> doings, Player player, int id)
    {
        if (!doings.TryGetValue(id, out var act)) return false;
        act(player);
        return true;
    }

    /// <summary>Runs "name the rest" or "name?the rest"; false when there is no such command.</summary>
    public bool Run(Player player, string line)
    {
        var parts = line.Trim().Split([' ', '?'], 2);
        if (!_commands.TryGetValue(parts[0], out var run)) return false;
        run(player, parts.Length > 1 ? parts[1] : "");
        return true;
    }
}
