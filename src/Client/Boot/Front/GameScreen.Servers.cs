/*
 * Lists the game servers and takes the player from the chosen one into the world. ServersGui hands
 * an open server to PickServer, which gets a ticket through _login, creates _game and _s, and
 * connects. The events bound in OpenSession and BindLobby carry on from there, to the character
 * list and then to BuildWorld. An entry that fails on the way goes through EndEntry back to the
 * login, while a dropped connection goes to GoOffline. _step, _offline and _game together tell
 * whether an entry is still running.
 */
using Zq.Engine;
using Zq.Engine.Basics;
using Zq.Engine.Devices;
using Zq.Engine.UI;
using Zq.Net.Game;
using Zq.Net.Login;
using Zq.Net.Wire;
using Zq.State;
using Zq.State.Lobby;
using Zq.State.Objects;
using Zq.State.Recipe;
using Zq.State.Trade;
using Zq.UI.Common;
using Zq.UI.Windows;

namespace Zq.Boot;

// The list of game servers, and the way into the chosen one.
public sealed partial class GameScreen
{
    private static readonly string[] _cnNum = ["零", "一", "二", "三", "四", "五", "六", "七", "八", "九", "十"];

    /// <summary>By id.</summary>
    private List<ServerEntry> _servers = [];

    /// <summary>
    /// Scroll position of the list, kept between frames because Kit.Rows takes it by reference.
    /// </summary>
    private int _serverTop;

    private void ServersGui()
    {
        BeginFrontScreen();
        var rows = Math.Max(_servers.Count, 1);
        // Many servers stand closer together, and scroll once that isn't enough.
        var room = ZqGui.ScreenH - 34 - 90;
        // With ScreenH 600 the room is 476: 10 servers get the full 38 each, while 30 would get
        // 15.9, are held at 26, and 18 whole rows show.
        var pitch = Math.Clamp(room / rows, 26, 38);
        var list = pitch * Math.Min(rows, (int)(room / pitch));
        var h = list + 90;
        // The list never exceeds the room in that case, so 468 + 90 = 558 high puts the window at
        // 14, the second value, which keeps 28 free below it.
        var y = MathF.Min((ZqGui.ScreenH - h) / 2 + 28, ZqGui.ScreenH - h - 28);
        var r = new Rect((ZqGui.ScreenW - 260) / 2, y, 260, h);

        var inside = FrontWindow(r, "选择服务器");
        var area = new Rect(inside.X + 14, inside.Y + 10, inside.W - 28, list);
        if (_servers.Count == 0) ZqGui.Center(new Rect(inside.X, area.Y + 6, inside.W, 16), "服务器维修中，请稍后再来", ZqGui.TextGold);
        // Return stands for a click on the usual server; a row clicked in the same frame replaces
        // it below.
        var chosen = ReturnPressed() ? UsualServer() : null;
        foreach (var row in Kit.Rows(area, pitch, _servers.Count, ref _serverTop))
        {
            var server = _servers[row.Index];
            if (!server.Online) Gui.Color = new Color(0.6f, 0.6f, 0.6f);
            var last = _login?.LastServer == server.Id ? "　（上次）" : "";
            if (ZqGui.Button(row.R with { H = pitch - 8 }, $"{ServerName(server.Id)}　{LoadWord(server)}{last}")) chosen = server;
            Gui.Color = Color.White;
        }
        // Without a login connection there is nobody to ask for a ticket, so the remembered
        // servers only give the message.
        if (chosen is { Online: true } && _login != null) _ = PickServer(chosen.Id);
        else if (chosen != null) _status = ServerName(chosen.Id) + "关闭中，请稍后再来";
        if (ZqGui.Button(new Rect(inside.X + (inside.W - 110) / 2, area.Bottom + 2, 110, 24), "返回") || KeyPressed(Key.Escape))
        {
            ShowLogin();
            _login?.Dispose();
            _login = null;
        }
        StatusBelow(r);
    }

    /// <summary>That of last time, or the first that is open.</summary>
    private ServerEntry? UsualServer() => _servers.Find(s => s.Online && s.Id == _login?.LastServer) ?? _servers.Find(s => s.Online);

    /// <summary>
    /// 3 gives 第三服务器, 12 gives 第12服务器.
    /// </summary>
    internal static string ServerName(int id) => $"第{(id is >= 0 and <= 10 ? _cnNum[id] : id.ToString())}服务器";

    internal static string LoadWord(ServerEntry server)
    {
        if (!server.Online) return "关闭";
        // The cast keeps the fraction: 600 of 1000 is 0.6 and so 繁忙, 950 is 满. A maximum of 0
        // counts as empty.
        var load = server.MaxPlayers > 0 ? (double)server.CurrentPlayers / server.MaxPlayers : 0;
        return load >= 0.95 ? "满" : load >= 0.6 ? "繁忙" : "畅通";
    }

    /// <summary>From the login server to the character list of the game server. Any failure leads back to the login with its reason.</summary>
    private async Task PickServer(int id)
    {
        _step = Step.Connecting;
        _waitingSince = Time.RealNow;
        _status = $"进服务器 #{id} …";
        GameClient? game = null;
        try
        {
            // A timeout throws here while game is still null, which EndEntry matches against a
            // _game that is null too.
            var ticket = await Within(Patience, _login!.SelectServerAsync(id, CancellationToken.None));
            game = _game = new GameClient();
            // Everything is bound before the connection opens, so no packet can come too early.
            _s = OpenSession(game);
            BindSession();
            await Within(Patience, Opened(game, ticket));
            // The character list or a lost connection may have come during the wait, and their
            // status must stay.
            if (Entering(game)) _status = "等角色列表 …";
        }
        catch (Exception e)
        {
            EndEntry(game, e is LoginException ? "进服被拒：" + e.Message : "进服失败：" + NoIp(NetFailure.Text(e)));
        }

        // Gives the connecting a result, since Within only takes a Task with one.
        static async Task<bool> Opened(GameClient game, LoginTicket ticket)
        {
            await game.ConnectAsync(ticket, CancellationToken.None);
            return true;
        }
    }

    private bool Entering(GameClient? game) => _step == Step.Connecting && _offline == null && _game == game;

    /// <summary>Whoever is first ends the entry: this, the character list, or a lost connection.</summary>
    private void EndEntry(GameClient? game, string reason)
    {
        if (!Entering(game)) return;
        CloseConnections();
        ShowLogin(reason);
    }

    private GameSession OpenSession(GameClient game)
    {
        var s = new GameSession(game) { Log = SessionLog };
        game.Log = line => Log.Info("[游戏] " + line);
        game.HandlerFailed += e => Log.Failure("[游戏] 封包", e);
        game.Disconnected += reason =>
        {
            if (_game == game) GoOffline($"与服务器的连线中断（{reason}）");   // else it was closed on purpose
        };
        // GoOffline keeps the first reason, so a disconnect that follows doesn't replace this one.
        s.ServerClosed += () => GoOffline("你已离线（服务器要求离线：可能是同一个帐号在别处登录，或服务器关闭）");
        s.LobbyExtra.LoginFailed += reason => EndEntry(game, "进服被拒：" + ExtraUi.LoginFailure(reason));
        BindLobby(s);
        ReadTablesAhead();
        return s;
    }

    private void SessionLog(string line)
    {
        Log.Info("[游戏] " + line);
        if (_showDebug && line.StartsWith("对话", StringComparison.Ordinal)) AddChat(line);
    }

    private void BindLobby(GameSession s)
    {
        s.Lobby.ListChanged += () =>
        {
            if (_s == s) OnCharacterList();   // else it came behind a refusal
        };
        s.LobbyExtra.Changed += () => OfferRaces(s);
        s.Lobby.Created += () =>
        {
            _status = HasBeenCreated;
            CreateRequests.RequestList(s);
        };
        s.Lobby.CreateFailed += reason => _status = LobbyState.CreateFailText(reason);
        s.Lobby.DeleteFailed += reason => _status = $"删角失败（{reason}）";
        s.Lobby.CharacterSelected += slot =>
        {
            if (_step == Step.World) return;   // told twice: no second entry would follow
            _step = Step.Entering;
            _waitingSince = Time.RealNow;
            _status = $"进入世界：{slot.Name} …";
        };
        // Owned by this screen, so TearDown stops the building if the player leaves midway.
        s.World.EnteredWorld += () => Scene.Routines.Start(BuildWorld(), this);
        s.World.EnteredWorld += () => CloseLeftStore(s);
    }

    /// <summary>A store or workshop that was open when the player last went offline is still up.</summary>
    private void CloseLeftStore(GameSession s)
    {
        // No player object counts as no store; any other value not named here is closed as a
        // selling store.
        switch (s.World.Me?.StoreType ?? 0)
        {
            case 0: return;
            case PlayerObject.BuyingStore: MyStoreRequests.Quit(s, selling: false); break;
            case PlayerObject.Workshop: RecipeShopRequests.Quit(s); break;
            default: MyStoreRequests.Quit(s, selling: true); break;
        }
        AddChat("（上次离线留下的摊位已收起）");
    }
}
