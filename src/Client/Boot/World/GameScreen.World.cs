/*
 * Takes the player from the entry packet to a running world and tears it down again. BuildWorld
 * waits two frames and calls Build, which creates the parts in an order they depend on and starts
 * LoadSceneAfterEntry to fetch the ground. From then on TickWorld drives the parts, and
 * FollowTeleport reacts when the server moves the player. Objects made through Make are collected
 * in _made, which ForgetWorld destroys before it clears the remaining references.
 */
using System.Collections;
using Zq.Actor.Effects;
using Zq.Actor.Model;
using Zq.Actor.Presence;
using Zq.Engine;
using Zq.Engine.Basics;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;
using Zq.State.Objects;
using Zq.UI.Common;
using Zq.World.Coords;
using Zq.World.Map;
using Zq.World.Render;

namespace Zq.Boot;

// From the door of the world to a running one, and its end.
public sealed partial class GameScreen
{
    /// <summary>Where the ground names no fog of its own.</summary>
    private static readonly Color PlainFog = Color.FromBytes(174, 172, 164);

    /// <summary>Everything that was made for this world, for the tear-down.</summary>
    private readonly List<SceneObject> _made = [];

    /// <summary>
    /// Null before Build and after ForgetWorld, which is why code that may run outside a world
    /// tests it first.
    /// </summary>
    private WorldStreamer? _world;
    private MusicZones? _music;
    private Material? _sky;
    /// <summary>
    /// The colour in force, kept so that OnTier can apply it again when the display tier changes.
    /// </summary>
    private Color _fog;

    /// <summary>The block of the entry, which gives the fog its colour.</summary>
    private string _home = "";

    /// <summary>Where the last teleport led, as long as the player has not moved since.</summary>
    private (int X, int Y)? _teleport;

    private IEnumerator BuildWorld()
    {
        _status = "载入地图 …";
        _step = Step.Entering;
        yield return null;   // until this frame's routines: they come after its packets
        yield return null;   // until this frame has been shown

        if (_offline != null) yield break;
        try
        {
            Build(S.World.Me!, TestSettings.ClientData);
        }
        catch (Exception e)
        {
            Log.Failure("building the world", e);
            GoOffline("进入世界失败：" + e.Message);
        }
    }

    /// <summary>
    /// The order carries dependencies: the plates and doors need the streamer, the props need the
    /// plates and the controls. An exception anywhere in here ends in GoOffline.
    /// </summary>
    private void Build(PlayerObject me, string clientData)
    {
        CloseStage();
        PrefetchActors();
        // Before anything is placed: ToScene, which puts the camera behind the player, reckons
        // from this origin.
        WorldCoords.SetOrigin(me.X, me.Y, 0);
        BuildView(me, clientData);
        BuildStreamer(clientData);
        BuildDoorsAndShips(clientData);
        BuildPlates();
        BuildActors();
        BuildHud();
        WireUi();
        AskForOpenWindows();
        BuildControls();
        BuildProps(clientData);
        S.World.Changed += FollowTeleport;

        // Only now does OnTier touch the fog.
        _step = Step.World;
        _status = "场景载入中 …";
        BeginCover(me.X, me.Y, "进场");
        AddChat($"进入世界：{me.Name}（{RaceModels.RaceName(me.Race)}）Lv{me.Level}");
        Log.Info($"[游戏] 进入世界：{me.Name} @({me.X},{me.Y},{me.Z})，周围 NPC {S.World.CountNpcs()}、玩家 {S.World.CountPlayers()}");
        Scene.Routines.Start(LoadSceneAfterEntry(), this);
    }

    /// <summary>
    /// For objects that shall end with this world: ForgetWorld destroys whatever was made here.
    /// </summary>
    private SceneObject Make(string name)
    {
        var made = new SceneObject(name);
        _made.Add(made);
        return made;
    }

    private void BuildView(PlayerObject me, string clientData)
    {
        // The rotation comes first, because PutCameraBehind steps back along the camera's Forward.
        _cam.Object.Rotation = Rotations.Turn(18, WorldCoords.HeadingToYaw(me.Heading));
        PutCameraBehind(me);
        RenderQuality.Apply(_cam);
        _sky = SkyDome.Apply(clientData, _sun, _cam);
        _fog = PlainFog;
        // Without a sky the background takes the fog's colour, so that distant ground fades into
        // it without an edge.
        if (_sky == null) (_cam.Clear, _cam.Background) = (CameraClear.Color, _fog);
        DisplayTiers.ApplyFog(_cam, _fog);
    }

    /// <summary>
    /// Looks from 300 behind a point 45 above the object's position, along the camera's present
    /// direction.
    /// </summary>
    private void PutCameraBehind(WorldObject me) =>
        _cam.Object.Position = WorldCoords.ToScene(me.X, me.Y, me.Z + 45) - 300 * _cam.Object.Forward;

    private void BuildStreamer(string clientData)
    {
        _world = Make("地图块").Add<WorldStreamer>();
        (_world.ClientData, _world.Cam, _world.Sun, _world.Ring) = (clientData, _cam, _sun, 1);
        var ambience = Make("环境音").Add<AmbientSounds>();
        (ambience.ClientData, ambience.Cam) = (clientData, _cam);
        // Until the player has a figure, the camera's place stands in for his.
        var music = _music = Make("背景音乐").Add<MusicZones>();
        (music.ClientData, music.PlayerPos) = (clientData, () => (_dir?.Me?.Object ?? _cam.Object).Position);

        _world.OnWarmed += AddSounds;
        _world.OnLoaded += block =>
        {
            AddSounds(block.Name);
            // Only the block of the entry counts; neighbours that load later must not recolour the
            // fog.
            if (block.Name == _home) TakeFog(block);
        };

        void AddSounds(string block)
        {
            ambience.AddBlock(block);
            music.AddBlock(block);
        }
    }

    /// <summary>
    /// Loads the block the player stands in. Loading spans many frames, and if he has been moved to
    /// another block by then, the loop reads his position anew and loads that one.
    /// </summary>
    private IEnumerator LoadSceneAfterEntry()
    {
        yield return null;
        WorldStreamer.Block? home = null;
        int bx, by;
        do
        {
            var me = S.World.Me!;
            (_home, bx, by) = (TerrainBlock.BlockOf(me.X, me.Y), WorldStreamer.BlockX(me.X), WorldStreamer.BlockY(me.Y));
            yield return _world!.LoadAsync(bx, by, me.X, me.Y, OnTerrain, block => home = block);
        }
        while (_home != TerrainBlock.BlockOf(S.World.Me!.X, S.World.Me.Y));   // he has been sent elsewhere meanwhile
        // Speaks up when the block came without terrain, unless the streamer already counts it as
        // missing.
        if (home?.Terrain == null && !_world.Missing(bx, by))
        {
            AddChat(PacksComing ? "地图还在下载，下完会自己出现" : $"这块地图（{_home}）还没转，先站在虚空里");
            foreach (var why in PackTroubles()) AddChat(why);   // in lines of their own: the chat shows no long ones
        }
        // Reached even if no terrain came, so that creatures appear over the void too. After
        // OnTerrain it is a second call, which StartInitialActors has to bear.
        StartInitialActors();
        _status = "";

        void OnTerrain(WorldStreamer.Block? block)
        {
            if (block == null) return;
            TakeFog(block);
            StartInitialActors();
        }
    }

    private void TakeFog(WorldStreamer.Block? block)
    {
        // A block without terrain or without a fog colour leaves the present one. The assignment
        // inside the call stores the new colour for OnTier.
        if (block?.Terrain?.FogColor is { } fog) DisplayTiers.ApplyFog(_cam, _fog = fog);
    }

    private void OnTier()
    {
        if (_step == Step.World) DisplayTiers.ApplyFog(_cam, _fog);
    }

    /// <summary>
    /// World.Changed can come several times for one teleport while LastMoveKind stays the same.
    /// Comparing the place with _teleport lets only the first one raise the cover; any other kind
    /// of move clears it, so a later teleport to the same spot counts again.
    /// </summary>
    private void FollowTeleport(WorldObject o)
    {
        if (_world == null || o != S.World.Me) return;
        if (o.LastMoveKind != "TeleportToLocation") _teleport = null;
        else if (_teleport != (o.X, o.Y))
        {
            _teleport = (o.X, o.Y);
            if (_dir?.Me == null) PutCameraBehind(o);   // the world is loaded round the camera, which has nobody to follow yet
            if (_scenes?.Location == null) CoverUntilLoaded(o.X, o.Y);   // else when the scene is over
            if (_dlg is { Visible: true }) _dlg.Close();
        }
    }

    /// <summary>
    /// The actors come before the plates, which read the views' positions, and the cover comes
    /// before Prompt.Pass, which asks whether the player can see the screen.
    /// </summary>
    private void TickWorld()
    {
        TickCover();
        S.Prompt.Pass(seen: !CoverOn);
        TickHitch();
        S.Macros.Runner.Tick(Time.RealNow);
        TickActors();
        FxLibrary.Trim();
        TickPlates();
        TickHud();
    }

    /// <summary>In caves and cellars the ground and the water above would hide the player.</summary>
    private void TickUnderground()
    {
        // Without a player, a world or a known ground height the comparison with null is false,
        // and he counts as above ground.
        var under = _s?.World.Me?.Here is { } me && _world?.HeightAt(me.X, me.Y) - ActorView.CaveDepth > me.Z;
        WaterSurface.SetUnderground(under);
        _world?.SetUnderground(under);
    }

    /// <summary>
    /// Scenes and cover go first, while the objects they work on still exist. The sky is not in
    /// _made and is released by itself.
    /// </summary>
    private void ForgetWorld()
    {
        ForgetScenes();
        LowerCover();
        foreach (var made in _made) made.Destroy();
        _made.Clear();
        SkyDome.Release(_sky);
        (_world, _music, _vehicles, _sky, _teleport, _invSelObj) = (null, null, null, null, null, 0);
        FxLibrary.KillAll();
        ForgetActors();
        ForgetPlates();
        ForgetHud();
        _mapWnd.ForgetPictures();
        _chat.Clear();
        TextBox.Release();
    }
}
