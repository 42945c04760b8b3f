using Zq.Actor.Effects;
using Zq.World.Coords;

namespace Zq.Boot;

// Joins the controls to what can be tapped, and to what lies over it.
public sealed partial class GameScreen
{
    private GameControls? _ctl;

    private void BuildControls()
    {
        _ctl = Make("操作").Add<GameControls>();
        (_ctl.Cam, _ctl.Owner, _ctl.S, _ctl.Dir, _ctl.World) = (_cam, new CameraOwner(_cam), S, _dir, _world);
        _ctl.Yaw = WorldCoords.HeadingToYaw(S.World.Me!.Heading);
        _ctl.IsOverUi = OverUi;
        _ctl.IsBlind = () => Blind;
        _ctl.Notice = AddChat;
        _ctl.Moved = RepeatCancel;
        _ctl.AlreadyOpen = id => _psWnd.Open && id == S.Store.StoreId;
        _ctl.NameRect = id => _plateOf.GetValueOrDefault(id)?.ScreenRect;
    }
}
