/*
 * Logs in to a real server, enters the world with a character and shows what the server reports
 * about him. Start builds the scene and sets off Connect, which fetches a ticket, creates the
 * session, binds its events and only then connects. The lobby's list leads to the choice of a
 * character, and entering the world leads to OnEntered, which creates the director and the two
 * markers. Until then Update only pumps the connection; afterwards it also handles input, moves
 * the camera and traces the own character's movement.
 */
using System.Numerics;
using Zq.Actor.Model;
using Zq.Actor.Presence;
using Zq.Data.Common;
using Zq.Engine;
using Zq.Engine.Basics;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;
using Zq.Net.Game;
using Zq.Net.Login;
using Zq.State;
using Zq.State.Combat;
using Zq.State.Lobby;
using Zq.State.Objects;
using Zq.World.Coords;
using Zq.World.Render;

namespace Zq.Boot;

/// <summary>
/// Tests moving and targeting against real servers: the world as they report it, on flat ground and without the game's
/// interface. Two balls mark where the server has the own character and where it sends him.
/// </summary>
public sealed partial class WorldPilotScreen : Component, IStart, IUpdate, IGuiPass
{
    private const int LogLines = 8;
    /// <summary>
    /// Scales a square that reaches from -1 to 1, so the ground extends this far to each side of
    /// the scene's origin.
    /// </summary>
    private const float GroundReach = 4000;

    private static readonly Color Yellow = Color.FromBytes(255, 235, 4);

    private readonly List<string> _log = [];
    private GameClient? _game;
    private GameSession? _s;
    private ActorDirector? _director;
    private Camera _cam = null!;
    /// <summary>
    /// Unset until OnEntered, like _director, whose null check in Update keeps TraceMe from
    /// touching them too early.
    /// </summary>
    private SceneObject _destMark = null!, _srvMark = null!;
    /// <summary>
    /// Starts at -1 so that a first sequence number of 0 is traced as well.
    /// </summary>
    private int _loggedSeq = -1;
    private string _moveLine = "";

    private WorldObject? Target => _s?.World.All.GetValueOrDefault(_s.Target.MyTargetId);

    public static void AutoStart() => new SceneObject("世界试点").Add<WorldPilotScreen>();

    public void Start()
    {
        if (TestSettings.Read() is not { } settings)
        {
            Say("找不到测试设定：" + TestSettings.FilePath);
            return;
        }
        // Parses the server and port numbers, so a malformed one throws here, before there is a
        // scene or a connection.
        var login = new TestLogin(settings);
        SetupScene();
        // Not awaited, so that frames go on during the login; Connect itself turns exceptions into
        // log lines.
        _ = Connect(login);
    }

    private void SetupScene()
    {
        _cam = Viewpoint.Camera();
        (_cam.Near, _cam.Far, _cam.Clear, _cam.Background) = (2, 20000, CameraClear.Color, new Color(0.55f, 0.68f, 0.82f));
        if (Scene.Atmosphere.Sun == null) new SceneObject("太阳") { Rotation = Rotations.Turn(50, 30) }.Add<SunLight>().Color = new Color(1.1f, 1.1f, 1.1f);
        Scene.Atmosphere.Ambient = new Color(0.45f, 0.45f, 0.5f);
        var square = new Mesh("地面", [new(-1, 0, -1), new(-1, 0, 1), new(1, 0, 1), new(1, 0, -1)], null, null, [0, 1, 2, 0, 2, 3]);
        Solid("地面（暂代）", square, new Color(0.36f, 0.45f, 0.3f), new Vector3(GroundReach, 1, GroundReach));
    }

    private SceneObject Marker(string name, Color color) => Solid(name, RoundMeshes.Sphere(name), color, new Vector3(8));

    /// <summary>It owns the mesh.</summary>
    private SceneObject Solid(string name, Mesh mesh, Color color, Vector3 scale)
    {
        var made = new SceneObject(name, Object) { LocalScale = scale };
        var (renderer, assets) = (made.Add<MeshRenderer>(), made.Add<ModelAssets>());
        (renderer.Mesh, renderer.Material) = (mesh, new Material(ModelMaterials.ShaderName, name) { Color = color });
        // The made object takes over both mesh and material, so a caller must pass a mesh that
        // nothing else owns.
        assets.Own(mesh);
        assets.Own([renderer.Material]);
        return made;
    }

    private async Task Connect(TestLogin settings)
    {
        try
        {
            Say($"连登录服 {settings.Host}:{settings.Port} …");
            using var login = new LoginClient();
            var ticket = await settings.Ticket(login);
            // The screen may have been destroyed during the login. A client created now would come
            // after OnDestroyed, and nothing would dispose it.
            if (!Exists) return;
            _game = new GameClient();
            _game.Disconnected += reason => Say("断线：" + reason);
            // The session is stored and its events are bound before connecting, so that no early
            // event is missed and the handlers find _s set.
            Bind(_s = new GameSession(_game));
            await _game.ConnectAsync(ticket, CancellationToken.None);
        }
        catch (LoginException e)
        {
            Say("登录被拒：" + e.Message);
        }
        catch (Exception e)
        {
            Say($"出错：{e.GetType().Name}：{e.Message}");
        }
    }

    private void Bind(GameSession s)
    {
        s.Lobby.ListChanged += () =>
        {
            var characters = s.Lobby.Characters;
            // With an empty list nothing is selected, and the screen stays out of the world.
            if (characters.Count == 0) Say("测试帐号还没有角色");
            else LobbyRequests.SelectCharacter(s, (characters.Find(c => c.LastUsed) ?? characters[0]).Slot);
        };
        s.World.EnteredWorld += OnEntered;
        s.Target.Changed += id => Say(id != 0 ? "选中：" + Describe(id) : "目标取消");
        s.Combat.Attacked += OnAttacked;
        s.Combat.Died += death => Say(Describe(death.ObjectId) + " 倒下了");
    }

    private void OnEntered()
    {
        var (world, me) = (_s!.World, _s.World.Me!);
        // Comes before the director and markers, because TraceMe and Tap convert between world and
        // scene by this origin.
        WorldCoords.SetOrigin(me.X, me.Y, me.Z);
        var model = "Animations/" + RaceModels.DefaultKey + RaceModels.OrigSuffix;
        var path = ClientPaths.Find(TestSettings.ClientData, model);
        if (path == null) Say("找不到男战士模型，玩家先用柱子：" + Path.Combine(TestSettings.ClientData, model));
        _director = new SceneObject("角色们", Object).Add<ActorDirector>();
        // A missing model doesn't stop the test: the director gets null instead of the file's
        // bytes.
        _director.Init(_s, path == null ? null : File.ReadAllBytes(path));
        _destMark = Marker("目的地（服务器）", Yellow);
        _srvMark = Marker("我的位置（服务器）", Color.White);
        Say($"进入世界：{me.Name} Lv{me.Level}，周围 {world.CountNpcs()} 个 NPC／怪物、{world.CountPlayers()} 个玩家");
    }

    private void OnAttacked(AttackInfo attack)
    {
        // Only the first hit counts, and && binds before ||: the attack is dropped when the own
        // character is neither its attacker nor that hit's target. A fight between two others
        // therefore isn't logged.
        if (_s!.World.Me is not { } me || attack.Hits is not [var hit, ..] || attack.AttackerId != me.ObjectId && hit.TargetId != me.ObjectId) return;
        var result = hit.Miss ? "没打中" : hit.Damage + (hit.Critical ? "（暴击）" : "");
        Say($"{Describe(attack.AttackerId)} 打 {Describe(hit.TargetId)}：{result}");
    }

    public void Update()
    {
        // Pumped before the check below, since the lobby and the entry into the world need the
        // connection while there is no own character yet.
        _game?.Pump(200);
        if (_s?.World.Me is not { } me || _director == null) return;
        HandleInput(me);
        FollowCamera();
        TraceMe(me);
    }

    private void TraceMe(PlayerObject me)
    {
        _srvMark.Position = WorldCoords.ToScene(me.X, me.Y, me.Z);
        (_destMark.Active, _destMark.Position) = (me.Moving, WorldCoords.ToScene(me.DestX, me.DestY, me.DestZ));
        // The markers follow in each frame, but the text is rebuilt and logged only when the move
        // sequence changes.
        if (me.MoveSeq == _loggedSeq) return;
        _loggedSeq = me.MoveSeq;
        var view = _director!.Me;
        // Without a view this converts a zero vector, and the text below leaves the result out.
        var (x, y, _) = WorldCoords.FromScene(view?.ViewPos ?? default);
        _moveLine = $"{me.LastMoveKind}：服务器({me.X},{me.Y}) 目的地({me.DestX},{me.DestY}) 停距{me.StopDistance} "
            + $"{(view == null ? "" : $"画面({x},{y})")} 拉回{view?.LastSnap ?? 0:0}";
        if (Target is { } t)
        {
            // Distances on the level, heights left out. With the character at (0,0), his
            // destination at (240,320) and the target at (300,400), they are 500 and 100.
            var (fromHere, fromThere) = (double.Hypot(me.X - t.X, me.Y - t.Y), double.Hypot(me.DestX - t.X, me.DestY - t.Y));
            _moveLine += $" 目标({t.X},{t.Y}) 服务器位置离目标{fromHere:0} 目的地离目标{fromThere:0}";
        }
        Log.Info("[世界试点][移动] " + _moveLine);
    }

    /// <summary>
    /// Needs a session. The own character comes first, then a name that isn't empty, then an NPC's
    /// number; an id that the world doesn't hold falls through to the last case.
    /// </summary>
    private string Describe(int id) => _s!.World.Me?.ObjectId == id ? "我" : _s.World.All.GetValueOrDefault(id) switch
    {
        { Name.Length: > 0 } named => named.Name,
        NpcObject npc => $"NPC#{npc.NpcId}",
        _ => $"物件{id}",
    };

    private void Say(string text)
    {
        _log.Add($"{DateTime.Now:HH:mm:ss} {text}");
        // Each call adds one line, so removing one is enough to keep the limit: the ninth pushes
        // out the oldest.
        if (_log.Count > LogLines) _log.RemoveAt(0);
        Log.Info("[世界试点] " + text);
    }

    protected override void OnDestroyed()
    {
        _game?.Dispose();
        // Cleared so that a later Update or a second call finds no disposed client.
        _game = null;
    }
}
