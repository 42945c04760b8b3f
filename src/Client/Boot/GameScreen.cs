using Zq.Actor.Effects;
using Zq.Actor.Model;
using Zq.Actor.Presence;
using Zq.Data.Zqtext;
using Zq.Engine;
using Zq.Engine.Basics;
using Zq.Engine.Devices;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;
using Zq.Net.Game;
using Zq.Net.Login;
using Zq.State;
using Zq.State.Lobby;
using Zq.UI.Common;
using Zq.UI.Windows;
using Zq.World.Map;
using Zq.World.Render;

namespace Zq.Boot;

/// <summary>
/// The screen that runs the game, from the first download to the world. It owns the connections and the session; one file
/// for each of its concerns. This one: its start, its frame, and the steps that lead from screen to screen.
/// </summary>
public sealed partial class GameScreen : Component, IStart, IUpdate, IGuiPass
{
    private enum Step { Download, Login, Connecting, Servers, Chars, Create, Entering, World }

    /// <summary>Packets handled in a frame; the rest waits for the next one.</summary>
    private const int PacketsPerFrame = 200;

    private Step _step = Step.Login;

    /// <summary>What the current screen has to say.</summary>
    private string _status = "";

    private LoginClient? _login;
    private GameClient? _game;
    private GameSession? _s;
    private Camera _cam = null!;
    private SunLight _sun = null!;

    /// <summary>The session, for what runs only while there is one: its events, the world's tick and windows.</summary>
    internal GameSession S => _s!;

    public override int Order => FrameOrder.Screen;

    int IGuiPass.GuiDepth => CoverOn || _offline != null ? -1000 : 0;

    public static void AutoStart() => new SceneObject("游戏").Add<GameScreen>();

    public void Start()
    {
        var settings = TestSettings.Read();
        ReadAccount(settings);
        DisplayTiers.Set(settings?.GetValueOrDefault("quality"));
        TellFolders(TestSettings.ClientData);
        SetupView();
        SetupStage();
        DisplayTiers.Changed += OnTier;
        Scene.Routines.Start(FigureWarmUp.Run(_cam), this);

        _upd = ContentUpdater.Create();
        if (_upd == null)
        {
            SizeForGame();
            ShowLogin();
            return;
        }
        _step = Step.Download;
        StartUpdate();
        if (!PcLauncher) return;
        Shell.Window.SetSize(LauncherW, LauncherH);
        _lT0 = Time.RealNow;
    }

    /// <summary>For everything that reads data before the world exists.</summary>
    private static void TellFolders(string clientData)
    {
        FxLibrary.ClientDataDir = clientData;
        Names.Dir = Path.Combine(clientData, "system");
        GeoData.Dir = Path.Combine(clientData, "geodata");
        TexCache.Root = clientData;
        RaceModels.AnimationsDir = Path.Combine(clientData, "Animations");
        if (!Device.IsMobile) RaceModels.PrefetchAll();
        UiTex.Dir = Path.Combine(clientData, "UI");
        UiTex.SystemDir = Path.Combine(clientData, "system");
        MapWnd.Dir = Path.Combine(clientData, "UI", "地图");
    }

    /// <summary>A full game's tables take a second to read: workers do that while the player chooses his character.</summary>
    private static Task ReadTablesAhead() => Task.WhenAll(Names.ReadAhead(), NpcStrings.ReadAhead(), UiTex.ReadAhead(),
        ArmorModels.ReadAhead(), WeaponModels.ReadAhead(), NpcModels.ReadAhead(), SkillAnims.ReadAhead(), CombatFx.ReadAhead());

    private void SetupView()
    {
        _cam = Viewpoint.Camera();
        if (_cam.Object.Get<AuraBloom>() == null) _cam.Object.Add<AuraBloom>();
        _cam.Near = 2;
        _sun = Viewpoint.Sun(50, 150);
        (_sun.Color, _sun.ShadowStrength) = (new Color(1, 0.96f, 0.88f), 0.35f);
        Scene.Atmosphere.Ambient = new Color(0.42f, 0.44f, 0.48f);
    }

    public void Update()
    {
        TickUnderground();
        SkyDome.Tick();
        TickLobbies();
        _game?.Pump(PacketsPerFrame);
        if (_s?.Lobby.ListDue < Clock.UtcNow) CreateRequests.RequestList(_s);
        if (_step != Step.World || _s?.World.Me == null) return;
        TickWorld();
        RepeatTick();
        SlotIcon.Remember(_s);
    }

    public void OnGui()
    {
        ZqGui.Lift = _step is Step.Chars or Step.Create;
        if (_offline != null)
        {
            OfflinePopup();
            return;
        }
        switch (_step)
        {
            case Step.Download: DownloadGui(); break;
            case Step.Login: LoginGui(); break;
            case Step.Connecting when _loggingIn: LoginGui(); break;
            case Step.Connecting or Step.Entering: WaitingGui(); break;
            case Step.Servers: ServersGui(); break;
            case Step.Chars: CharsGui(); break;
            case Step.Create: CreateGui(); break;
            case Step.World when CoverOn: CoverGui(); break;
            case Step.World: WorldGui(); break;
        }
        AccountPromptsGui();
    }

    protected override void OnDestroyed()
    {
        DisplayTiers.Changed -= OnTier;
        DisplayTiers.CompleteSceneTransition();
        ForgetWorld();
        CloseSelectLobby();
        CloseCreateLobby();
        _game?.Dispose();
        _login?.Dispose();
    }
}
