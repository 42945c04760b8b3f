/*
 * Runs the scene behind the creation form. Open reads the scene's description, sets the world's
 * origin and starts loading the ground, which serves all races. SetRace then swaps scenery and
 * people, while Tick moves the loaders on by small steps and sets fog, sky and camera. Close gives
 * back the fog setting and the sky, so it has to follow every successful Open.
 */
using System.Numerics;
using Zq.Data.Common;
using Zq.Engine;
using Zq.Engine.Basics;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;
using Zq.World.Coords;
using Zq.World.Map;
using Zq.World.Render;

namespace Zq.Boot;

/// <summary>
/// The landscape behind the form that creates a character, where each race has its place with a row of people to choose
/// from. This file: ground, scenery, sky and camera.
/// </summary>
public sealed partial class CreateLobby
{
    private const double TerrainBudgetMs = 8;

    /// <summary>In a second, the camera's way to its pose shrinks by e to this power.</summary>
    private const float Easing = 3.5f;

    private readonly string _clientData, _file, _terrainName;
    private readonly List<object?> _races;
    private readonly float _radius, _fogStart, _fogEnd;
    private readonly Color _fogColor;
    private readonly Atmosphere _air = Scene.Current.Atmosphere;
    private readonly bool _fogBefore;

    private Dictionary<string, object?>? _raceDef;
    private LobbyView? _view;
    private TerrainBlock? _terrain;
    private SourceFiles _ground;
    private IEnumerator<object?>? _terrainSteps;
    private Material? _sky;
    /// <summary>
    /// True makes the next camera move a jump: at the start and after a change of race, when there
    /// is nothing to glide from.
    /// </summary>
    private bool _snap = true;
    private Vector3 _camPos;
    private Quaternion _camRot = Quaternion.Identity;
    private DataCaches.News _news;

    private CreateLobby(string clientData, string file, Dictionary<string, object?> meta)
    {
        (_clientData, _file, _ground) = (clientData, file, new SourceFiles(clientData));
        _terrainName = MiniJson.S(meta, "terrain") ?? "";
        _races = MiniJson.A(meta, "races") ?? [];
        _radius = (float)MiniJson.D(meta, "radius", 6000);
        var fog = MiniJson.O(meta, "fog");
        // The default is scaled up to 0–255 like the file's values, so that one division serves
        // both.
        var tint = LobbyView.Triple(fog, "color", new Vector3(0.68f, 0.67f, 0.58f) * 255) / 255;
        _fogColor = new Color(tint.X, tint.Y, tint.Z);
        (_fogStart, _fogEnd) = ((float)MiniJson.D(fog, "start", 1500), (float)MiniJson.D(fog, "end", 10000));
        _fogBefore = _air.Fog;
        _news.Arrived();
    }

    /// <summary>
    /// Starts at −1, so that the first SetRace isn't taken for a repetition, even for race 0.
    /// </summary>
    public int Race { get; private set; } = -1;
    /// <summary>
    /// Ground that failed to load or isn't named counts as done, because its routine is null then;
    /// the scenery has to be there.
    /// </summary>
    public bool Ready => _view is { Ready: true } && _terrainSteps == null && _showSteps == null;
    /// <summary>
    /// Failed pieces count as well, or the number would stop short of the total.
    /// </summary>
    public string Progress => _view == null ? "" : $"{_view.Placed + _view.Failed}/{_view.Total}";

    public static CreateLobby? Open(string clientData, string file)
    {
        if (LobbyView.Read(clientData, file, "[建角大厅]") is not { } meta) return null;
        var lobby = new CreateLobby(clientData, file, meta);
        // Far from the scene's origin floats are too coarse for a face seen from near.
        var home = LobbyView.Triple(MiniJson.O(lobby._races.FirstOrDefault(), "view"), "zq");
        WorldCoords.SetOrigin((int)home.X, (int)home.Y, 0);
        lobby.StartTerrain();
        return lobby;
    }

    /// <summary>The class that a new character begins with.</summary>
    public static int ClassFor(int race, int type, int sex) => race switch
    {
        0 => type == 0 ? 0 : 10,
        1 => type == 0 ? 18 : 25,
        2 => type == 0 ? 31 : 38,
        3 => type == 0 ? 44 : 49,
        4 => 53,
        _ => sex == 1 ? 124 : 123,
    };

    public Dictionary<string, object?>? RaceDef(int race) =>
        _races.OfType<Dictionary<string, object?>>().FirstOrDefault(def => MiniJson.I(def, "race") == race);

    /// <summary>
    /// Cheap to call again and again: the same race returns at once.
    /// </summary>
    public void SetRace(int race)
    {
        if (race == Race) return;
        (Race, _snap) = (race, true);
        // Before the row is emptied: with Selected still at 2, Chosen would reach into an empty
        // list.
        Deselect();
        ClearRace();
        if ((_raceDef = RaceDef(race)) == null) return;
        // Without at least two coordinates there is no scenery, but the people are still built.
        if (MiniJson.A(MiniJson.O(_raceDef, "view"), "zq") is [var x, var y, ..])
            _view = LobbyView.Open(_clientData, _file, LobbyView.F(x), LobbyView.F(y), _radius);
        _showSteps = BuildShows(_raceDef);
    }

    public void Tick(Camera? camera)
    {
        // Changed files start a new load only when none is running.
        if (_terrainSteps == null && _ground.HaveChanged()) StartTerrain();
        if (_news.Arrived()) _shows.ForEach(Dress);
        TickTerrain();
        _view?.Tick();
        // One step a call; null once the row is complete, which Ready waits for.
        if (_showSteps?.MoveNext() == false) _showSteps = null;
        // Loading goes on without a camera; only the picture needs one.
        if (camera == null) return;
        ShowAir(camera);
        MoveCamera(camera);
    }

    public void Close()
    {
        ClearRace();
        DropTerrain();
        _air.Fog = _fogBefore;
        SkyDome.Release(_sky);
        _sky = null;
    }

    private void ClearRace()
    {
        _view?.Close();
        _view = null;
        ClearShows();
    }

    /// <summary>
    /// Leaves the present ground alone: it stays in view until Keep is handed another block.
    /// </summary>
    private void StartTerrain()
    {
        _terrainSteps?.Dispose();
        _ground = new SourceFiles(_clientData);
        if (_terrainName.Length > 0) _terrainSteps = TerrainBlock.LoadSteps(_ground, _terrainName, Keep, float.NaN, float.NaN, Keep);

        void Keep(TerrainBlock? block)
        {
            // The same block may come again and must not be disposed of then.
            if (block != _terrain) _terrain?.Dispose();
            _terrain = block;
        }
    }

    private void TickTerrain()
    {
        try
        {
            if (_terrainSteps != null && Steps.RunFor(_terrainSteps, TerrainBudgetMs)) _terrainSteps = null;
        }
        catch (Exception e)
        {
            Log.Warning($"[建角大厅] 地形 {_terrainName} 读不了：{e.Message}");
            // Clears the routine too, so Ready doesn't wait for it, and Tick tries again only when
            // the files change.
            DropTerrain();
        }
    }

    private void DropTerrain()
    {
        _terrainSteps?.Dispose();
        _terrain?.Dispose();
        (_terrainSteps, _terrain) = (null, null);
    }

    private void ShowAir(Camera camera)
    {
        (_air.Fog, _air.FogColor, _air.FogStart, _air.FogEnd) = (true, _fogColor, _fogStart, _fogEnd);
        // Beyond the fog's end there is only fog colour to see, so the view stops shortly after:
        // at 10500 for the default end of 10000.
        camera.Far = _fogEnd + 500;
        if (_sky != null) return;
        Shader.Globals.SetColor("_ZqFogColor", _fogColor);
        Shader.Globals.SetFloat("_ZqGroundNear", DisplayTiers.Current.GroundNear);
        _sky = SkyDome.Apply(_clientData, _air.Sun, camera);
        if (_sky == null) (camera.Clear, camera.Background) = (CameraClear.Color, _fogColor);
    }

    private void MoveCamera(Camera camera)
    {
        // Without a pose _snap stays set, so the first pose to come is still jumped to.
        if (LobbyView.PoseOf(WantedPose()) is not var (position, rotation)) return;
        // Independent of the frame rate: a frame of 1/60 s covers about 5.7 % of the way left, one
        // of 1/30 s about 11 %, as much as two short ones.
        var share = _snap ? 1 : Math.Clamp(1 - MathF.Exp(-Easing * Time.UnscaledDelta), 0, 1);
        _snap = false;
        camera.Object.Position = _camPos = Vector3.Lerp(_camPos, position, share);
        camera.Object.Rotation = _camRot = Quaternion.Slerp(_camRot, rotation, share);
    }

    /// <summary>
    /// Zoom 2 wants "chest" and 1 wants "med"; where a person lacks one, the other stands in.
    /// </summary>
    private Dictionary<string, object?>? WantedPose()
    {
        if (Chosen is not { } show || Zoom == 0) return MiniJson.O(_raceDef, "view");
        var (med, chest) = (MiniJson.O(show.Def, "med"), MiniJson.O(show.Def, "chest"));
        return Zoom == Nearest ? chest ?? med : med ?? chest;
    }
}
