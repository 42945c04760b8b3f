/*
 * Opens the hall or the landscape when its screen is first drawn, and closes it once the step has
 * moved on. ShowSelectLobby and ShowCreateLobby try to open their scene once and afterwards only
 * set the camera or the race. TickLobbies runs in every frame and does the closing, so no change
 * of step has to think of it. The scenes share one camera and one world origin, which is why the
 * form's landscape clears hall and stage away first.
 */
using System.Numerics;
using Zq.Data.Common;
using Zq.Engine;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;
using Zq.Engine.UI;
using Zq.World.Coords;
using Zq.World.Map;

namespace Zq.Boot;

// What stands behind the character screens, and for how long: the preview's stage, the list's hall, the form's landscape.
public sealed partial class GameScreen
{
    private const string SelectScene = "Lobby01-选角.json", CreateScene = "Lobby02-建角.json";

    /// <summary>From here the camera sees nothing.</summary>
    private static readonly Vector3 Nowhere = new(0, -50000, 0);

    private SceneObject? _stage;
    private LobbyView? _lobby;
    private CreateLobby? _create;
    /// <summary>
    /// Set even when opening fails, so that a missing scene isn't read again in every frame;
    /// closing resets them.
    /// </summary>
    private bool _lobbyTried, _createTried;
    private DataCaches.News _lobbyNews;

    private void TickLobbies()
    {
        // New data gives a scene that failed another try and leaves an open one alone; the null
        // key has the preview built anew.
        if (_lobbyNews.Arrived()) (_lobbyTried, _createTried, _previewKey) = (_lobby != null, _create != null, null);
        if (_step != Step.Chars) CloseSelectLobby();
        if (_step != Step.Create) CloseCreateLobby();
        _lobby?.Tick();
    }

    /// <summary>The place where characters are shown before there is a world, and the camera in front of it.</summary>
    private void SetupStage()
    {
        // ShowPreview comes here on every call; a second run would undo the camera that
        // FramePreview has aimed.
        if (_stage != null) return;
        (_stage, _previewKey) = (new SceneObject("预览台"), null);
        LookAtStage(new Vector3(0, 32, 150), new Vector3(0, 26, 0));
    }

    private void LookAtStage(Vector3 from, Vector3 at)
    {
        (_cam.Clear, _cam.Background, _cam.Far) = (CameraClear.Color, new Color(0.08f, 0.09f, 0.12f), 2000);
        _cam.LookAt(from, at);
        Scene.Atmosphere.Fog = false;
    }

    private void CloseStage()
    {
        // The preview hangs under the stage and dies with it, so its reference has to go too.
        _stage?.Destroy();
        (_stage, _preview, _previewKey) = (null, null, null);
    }

    private void ShowSelectLobby()
    {
        if (!_lobbyTried)
        {
            _lobbyTried = true;
            // With the origin of the last world the hall might stand round the stage.
            WorldCoords.SetOrigin(0, 0, 0);
            RenderQuality.Apply(_cam);
            _lobby = LobbyView.Open(TestSettings.ClientData, SelectScene);
        }
        if (_lobby == null)
        {
            // The hall failed to open: the camera looks at nothing, and the panels are drawn over
            // a plain background.
            _cam.Object.Position = Nowhere;
            return;
        }
        (_cam.Object.Position, _cam.Object.Rotation) = (_lobby.CamPos, _lobby.CamRot == default ? Quaternion.Identity : _lobby.CamRot);
        (_cam.Clear, _cam.Background, _cam.Far) = (CameraClear.Color, Color.Black, 20000);
        Gui.Fill(new Rect(0, 0, Gui.ScreenWidth, Gui.ScreenHeight), Color.Black.WithAlpha(0.35f));
    }

    private void CloseSelectLobby()
    {
        _lobby?.Close();
        (_lobby, _lobbyTried) = (null, false);
        DropPreview();
        DropPanelCamera();
        // Otherwise a body that failed three times would not be tried again when the list comes
        // back.
        _previewKey = null;
    }

    private void ShowCreateLobby()
    {
        if (!_createTried)
        {
            // Both go before Open, which moves the world's origin away from where they were
            // placed.
            CloseSelectLobby();
            CloseStage();
            (_createTried, _create) = (true, CreateLobby.Open(TestSettings.ClientData, CreateScene));
        }
        if (_create == null) _cam.Object.Position = Nowhere;
        else _create.SetRace(_cRace);
    }

    /// <summary>
    /// Does no harm when nothing is open, as in most calls from TickLobbies.
    /// </summary>
    private void CloseCreateLobby()
    {
        _create?.Close();
        (_create, _createTried) = (null, false);
    }
}
