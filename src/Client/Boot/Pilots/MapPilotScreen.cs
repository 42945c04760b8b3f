/*
 * Sets up the map screen and runs its frame. Start reads the settings, makes the view, fixes the
 * world origin, builds the streamer and sounds, loads the home block and then spawns the people;
 * each step uses what the earlier ones made. Update measures the frame rate, which may lower the
 * display tier, then moves the crowd and HUD, and places the free camera only when there is no
 * player. The camera, the world, the player and the crowd's centre are fields shared by the whole
 * class.
 */
using System.Diagnostics;
using System.Globalization;
using System.Numerics;
using Zq.Engine;
using Zq.Engine.Basics;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;
using Zq.World.Coords;
using Zq.World.Map;
using Zq.World.Render;

namespace Zq.Boot;

/// <summary>
/// A walk through the client data's world without a server: the real streaming, sky, sounds, music and a crowd, with
/// a free camera or, when the settings name a player, a figure to run about with.
/// </summary>
public sealed partial class MapPilotScreen : Component, IStart, IUpdate, IGuiPass
{
    private const float LowFps = 24;
    private const int LowSecondsToStep = 3;

    public Color FogColor = Color.FromBytes(174, 172, 164);

    private string _msg = "载入中…", _note = "";
    private Camera _cam = null!;
    private SunLight _sun = null!;
    private Material? _sky;
    private TerrainBlock? _terrain;
    private WorldStreamer _world = null!;
    private AmbientSounds _amb = null!;
    private MusicZones _music = null!;
    private PlayerPilot? _player;
    private Vector3 _focus, _crowdCenter;
    private float _homeX = -84318, _homeY = 244579;
    private float _fps, _fpsT;
    private int _frames, _lowSecs;
    /// <summary>
    /// Until this time a low frame rate is not held against the tier; start-up, loading and tier
    /// changes push it on.
    /// </summary>
    private double _calmUntil;
    private bool _auto = true;

    public static void AutoStart() => new SceneObject("地图试点").Add<MapPilotScreen>();

    // ---- set-up ----

    public void Start()
    {
        var settings = TestSettings.Read() ?? [];
        ReadHome(settings.GetValueOrDefault("center"));
        // Done before PrepareView subscribes OnTier, which would need the camera that doesn't
        // exist yet.
        DisplayTiers.Set(settings.GetValueOrDefault("quality"));
        PrepareView();

        // Must come before anything is placed, as scene points are counted from here; the home
        // point becomes x 0, z 0 in the scene.
        WorldCoords.SetOrigin((int)_homeX, (int)_homeY, 0);
        var clock = Stopwatch.StartNew();
        BuildWorld(settings);
        // A map named in the settings wins over the block that holds the home point.
        var name = settings.GetValueOrDefault("map") is { Length: > 0 } map ? map : TerrainBlock.BlockOf(_homeX, _homeY);
        if (!WorldStreamer.TryParse(name, out var bx, out var by)) throw new FormatException("地图名不对：" + name);
        var block = _world.LoadNow(bx, by, float.NaN, float.NaN);
        _terrain = block.Terrain;
        GeoData.Preload(bx, by);
        Log.Info($"[环境音] {name}：声音点 {_amb.Emitters} 个（听得到的距离＝原半径×{_amb.RadiusScale}）；背景音乐区 {_music.Zones} 个");
        // Kept in FogColor as well, so that OnTier applies the block's colour again after a change
        // of tier.
        if (_terrain?.FogColor is { } fog) DisplayTiers.ApplyFog(_cam, FogColor = fog);

        _focus = _crowdCenter = new Vector3(0, _terrain?.HeightAt(_homeX, _homeY) ?? 0, 0);
        // Terrain or scenery alone is enough. With neither, nobody is spawned, and Update finds no
        // walkers to move.
        if (_terrain == null && block.Placer == null)
        {
            _msg = $"找不到地图 {name}（ClientData/Terrain/{name}、ClientData/Maps/{name}.json）";
            Log.Error("[地图试点] " + _msg);
            return;
        }
        var loadMs = clock.ElapsedMilliseconds;
        var crowd = SpawnPeople(settings);
        var placer = block.Placer;
        _msg = $"地图 {name}：地形{(_terrain != null ? "有" : "没有")}；静态模型 {placer?.Placed ?? 0} 个、{placer?.Prototypes ?? 0} 种、失败 {placer?.Failed ?? 0}"
            + $"（这块共 {loadMs} 毫秒）；人群 {crowd} 人（{clock.ElapsedMilliseconds - loadMs} 毫秒）；共 {clock.ElapsedMilliseconds} 毫秒";
        Log.Info("[地图试点] " + _msg);
        // The first eight seconds are no measure of the frame rate.
        _calmUntil = Time.Now + 8;
    }

    private void ReadHome(string? center)
    {
        // Anything but two parts keeps the default home; so does a part that is no number, since
        // both must parse before either is stored.
        if (center?.Split(',') is not [var x, var y]) return;
        if (float.TryParse(x, CultureInfo.InvariantCulture, out var fx) && float.TryParse(y, CultureInfo.InvariantCulture, out var fy))
            (_homeX, _homeY) = (fx, fy);
    }

    private void PrepareView()
    {
        _cam = Viewpoint.Camera();
        _cam.Near = 5;
        RenderQuality.Apply(_cam);
        _sun = Viewpoint.Sun(50, 150);
        (_sun.Color, _sun.ShadowStrength) = (new Color(1, 0.96f, 0.88f), 0.45f);
        _sky = SkyDome.Apply(TestSettings.ClientData, _sun, _cam);
        if (_sky == null) (_cam.Clear, _cam.Background) = (CameraClear.Color, FogColor);
        Scene.Atmosphere.Ambient = new Color(0.42f, 0.44f, 0.48f);
        DisplayTiers.ApplyFog(_cam, FogColor);
        DisplayTiers.Changed += OnTier;
    }

    private void BuildWorld(Dictionary<string, string> settings)
    {
        var clientData = TestSettings.ClientData;
        // These two are static, so they are set before the first block is loaded.
        GeoData.Dir = Path.Combine(clientData, "geodata");
        TexCache.Root = clientData;

        _world = new SceneObject("地图块", Object).Add<WorldStreamer>();
        (_world.ClientData, _world.Cam, _world.Sun) = (clientData, _cam, _sun);
        // An unreadable value leaves the streamer's own ring; 5 becomes 2.
        if (int.TryParse(settings.GetValueOrDefault("ring"), out var ring)) _world.Ring = Math.Clamp(ring, 0, 2);

        _amb = new SceneObject("环境音", Object).Add<AmbientSounds>();
        (_amb.ClientData, _amb.Cam) = (clientData, _cam);
        if (float.TryParse(settings.GetValueOrDefault("soundscale"), CultureInfo.InvariantCulture, out var scale)) _amb.RadiusScale = scale;

        // Gets the method and not a point, so each call gives the place of that moment.
        _music = new SceneObject("背景音乐", Object).Add<MusicZones>();
        (_music.ClientData, _music.PlayerPos) = (clientData, ListenAt);

        // Subscribed before Start loads the home block, so that nothing raised by that load is
        // missed.
        _world.OnLoaded += block => AddSounds(block.Name);
        _world.OnWarmed += AddSounds;
    }

    private void AddSounds(string block)
    {
        _amb.AddBlock(block);
        _music.AddBlock(block);
    }

    /// <summary>
    /// The player's place if there is one; during a camera run a point 70 below the camera; else
    /// the point looked at.
    /// </summary>
    private Vector3 ListenAt() => _player != null ? _player.Object.Position
        : _run || _cross ? _cam.Object.Position - new Vector3(0, 70, 0)
        : _focus;

    /// <summary>Height of the loaded ground under a scene point, else the given one.</summary>
    private float GroundAt(Vector3 p, float otherwise)
    {
        var (x, y, _) = WorldCoords.FromScene(p);
        return _world.HeightAt(x, y) ?? otherwise;
    }

    // ---- every frame ----

    public void Update()
    {
        CountFrames();
        TickCrowd();
        TickHud();
        if (_player == null) PlaceCamera();
    }

    /// <summary>
    /// Goes past the early return about once a second: 45 frames in 1.02 seconds give 44. Unscaled
    /// time keeps the figure right when game time is slowed.
    /// </summary>
    private void CountFrames()
    {
        _frames++;
        _fpsT += Time.UnscaledDelta;
        if (_fpsT < 1) return;
        (_fps, _frames, _fpsT) = (_frames / _fpsT, 0, 0);
        // Max, so that loading can lengthen the wait but never cut the start's eight seconds
        // short.
        if (_world.Busy) _calmUntil = Math.Max(_calmUntil, Time.Now + 3);
        if (!_auto || Time.Now <= _calmUntil) return;
        // The seconds must follow one another: 20, 22, 30, 20 leaves the count at 1, and three
        // below 24 are needed.
        _lowSecs = _fps < LowFps ? _lowSecs + 1 : 0;
        if (_lowSecs < LowSecondsToStep) return;
        _lowSecs = 0;
        // False means that no step was made, so nothing is announced.
        if (!DisplayTiers.StepDown()) return;
        _note = $"帧数偏低（{_fps:0}），自动降到「{DisplayTiers.Current.Name}」";
        Log.Info("[地图试点] " + _note);
    }

    private void OnTier()
    {
        DisplayTiers.ApplyFog(_cam, FogColor);
        _lowSecs = 0;
        _calmUntil = Time.Now + 5;
        var tier = DisplayTiers.Current;
        Log.Info($"[地图试点] 画质换成「{tier.Name}」：雾 {tier.FogStart}～{tier.FogEnd}");
    }

    protected override void OnDestroyed()
    {
        // The event is static and would otherwise keep this screen alive and go on calling it.
        DisplayTiers.Changed -= OnTier;
        DisplayTiers.ClearEye();
        SkyDome.Release(_sky);
    }
}
