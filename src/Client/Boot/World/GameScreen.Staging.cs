using Zq.Actor.Effects;
using Zq.Data.Zqtext;
using Zq.State.Screen;
using Zq.World.Map;

namespace Zq.Boot;

// What the server does with the player's eyes and ears: the time of day, quakes, its own camera, cut-scenes.
public sealed partial class GameScreen
{
    private ScenePlayer? _scenes;

    private void StartStaging(string clientData)
    {
        Make("日夜变化").Add<DayNight>().Init(S, _sun);

        WithCamera<WorldEventsFx>("世界小事件").Init(S, _dir);
        WithCamera<SpecialCameraFx>("过场镜头").Init(S, _dir);
        StartScenePlayer(clientData);
    }

    private T WithCamera<T>(string name) where T : CameraEffect, new()
    {
        var effect = Make(name).Add<T>();
        (effect.Cam, effect.Owner, effect.Covered) = (_cam, _ctl!.Owner!, () => CoverOn);
        return effect;
    }

    private void StartScenePlayer(string clientData)
    {
        _scenes = WithCamera<ScenePlayer>("过场动画");
        (_scenes.ClientData, _scenes.SysMsg, _scenes.Dir) = (clientData, Names.SysMsg, _dir);
        _scenes.Init(S);
        _scenes.MakeAirship = () => _vehicles?.BuildAirshipForScene(flying: true);
        _scenes.MapReady = MapReady;
        _scenes.LoadMap = (x, y) => _world?.Prioritize(WorldStreamer.BlockX(x), WorldStreamer.BlockY(y));
        _scenes.MuteMapMusic = on => _music?.Muted = on;
        _scenes.HideUi = HideForScene;
        _scenes.SendEndPacket = id => ScreenRequests.EndScene(S, id);

        S.Events.SceneStart += PlayScene;
        S.Screen.MoviePlay += PlayScene;
        if (S.Screen.Movie >= 0) PlayScene(S.Screen.Movie);   // it came with the entry, before there was a player
    }

    private bool MapReady(float x, float y)
    {
        var (bx, by) = (WorldStreamer.BlockX(x), WorldStreamer.BlockY(y));
        return _world == null || !_world.BlockExists(bx, by) || IsDone(WorldStreamer.Name(bx, by));
    }

    /// <summary>While a scene played far away, the player's own ground may have been unloaded.</summary>
    private void HideForScene(bool on)
    {
        HideUi(on);
        if (!on && _s?.World.Me?.Here is { } me && (CoverOn || !MapReady(me.X, me.Y))) CoverUntilLoaded(me.X, me.Y);
    }

    private void PlayScene(int id)
    {
        if (_scenes == null || _offline != null) return;
        S.Screen.Movie = -1;   // or the extra panels would offer to skip it, and report it a second time
        _scenes.Play(id, fromServer: true);

        // The world is loaded round the camera, which the scene has taken: a cover would wait for the player's ground in vain.
        if (!CoverOn || _scenes.Location is not { } at) return;
        if (MapReady(at.X, at.Y)) LowerCover();
        else BeginCover((int)at.X, (int)at.Y, _coverWhy);
    }

    /// <summary>At once: at the end of the frame, camera and display tier may belong to the next screen already.</summary>
    private void ForgetScenes()
    {
        _scenes?.Stop(sendEnd: false);
        _scenes = null;
    }
}
