using Zq.Net.Wire;
using Zq.Sandbox.Servers.Scenes;

namespace Zq.Sandbox.Servers;

/// <summary>
/// Who answers what. A scene registers its answers by the key of the client's packet, and its commands by name:
/// <code>
/// on.Packet("D0:0026", (player, r) => player.Send(Packet.ServerEx(0x0053).D(r.ReadD()).D(1)));
/// on.Command("refine", (player, text) => player.Send(Packet.ServerEx(0x0051)));
/// on.Offer(1021, "精炼武器", "refine");
/// </code>
/// A command is reached from the chat ("//refine") and from the page of every NPC that offers it.
/// All of it runs on the world's one thread.
/// </summary>
public sealed class SceneTable
{
    private static readonly Action<SceneTable>[] Scenes =
    [
        LobbyScene.Register,
        WalkScene.Register,
        TalkScene.Register,
        FightScene.Register,
        BagScene.Register,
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
    ];

    private readonly Dictionary<string, Action<Player, PacketReader>> _packets = [];
    private readonly Dictionary<string, Action<Player, string>> _commands = [];
    private readonly Dictionary<int, Action<Player>> _actions = [];
    private readonly List<(int Npc, string Text, string Command)> _offers = [];
    private readonly List<Action<Player>> _entering = [];
    private readonly HashSet<string> _unanswered = [];
    private readonly Action<string> _log;

    public SceneTable(Action<string> log)
    {
        _log = log;
        foreach (var register in Scenes) register(this);
    }

    /// <summary>A later answer for the same key replaces the earlier one.</summary>
    public void Packet(string key, Action<Player, PacketReader> answer) => _packets[key] = answer;

    public void Command(string name, Action<Player, string> run) => _commands[name] = run;

    /// <summary>A link on an NPC's page.</summary>
    public void Offer(int npc, string text, string command) => _offers.Add((npc, text, command));

    /// <summary>One of the sample actions that a player can take without a skill.</summary>
    public void Action(int id, Action<Player> act) => _actions[id] = act;

    /// <summary>What a player is told when a character enters the world.</summary>
    public void Entering(Action<Player> tell) => _entering.Add(tell);

    public IEnumerable<string> Commands => _commands.Keys;

    internal void Handle(Player player, PacketReader r)
    {
        if (r.Remaining == 0) return;
        var key = $"{r.ReadC():X2}";
        if (key == "D0" && r.Remaining >= 2) key = $"D0:{r.ReadH() & 0xFFFF:X4}";
        if (_packets.TryGetValue(key, out var answer)) answer(player, r);
        else if (_unanswered.Add(key)) _log($"[游戏服] 没有应答：{key}");
    }

    internal IEnumerable<(string Text, string Command)> OffersOf(int npc) => _offers.Where(o => o.Npc == npc).Select(o => (o.Text, o.Command));

    internal void Entered(Player player) => _entering.ForEach(tell => tell(player));

    internal bool Act(Player player, int action)
    {
        if (!_actions.TryGetValue(action, out var act)) return false;
        act(player);
        return true;
    }

    /// <summary>Runs "name the rest"; false when there is no such command.</summary>
    public bool Run(Player player, string line)
    {
        var parts = line.Trim().Split(' ', 2);
        if (!_commands.TryGetValue(parts[0], out var run)) return false;
        run(player, parts.Length > 1 ? parts[1] : "");
        return true;
    }
}
