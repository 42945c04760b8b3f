/*
 * Places the camera each frame in one of three ways, chosen by PlaceCamera. FreeCamera turns,
 * zooms and moves around _focus by touch, pointer and keys. RunCamera approaches _crowdCenter
 * again and again, and CrossCamera flies away from it at ground height; both take their direction
 * from _yaw and stop advancing while _pause is set.
 */
using System.Numerics;
using Zq.Engine;
using Zq.Engine.Basics;
using Zq.Engine.Devices;
using Zq.Engine.Graphics;
using Zq.Engine.UI;
using Zq.UI.Common;
using Zq.World.Render;

namespace Zq.Boot;

// The camera when there is no player: free, or one of two rides that test the streaming.
public sealed partial class MapPilotScreen
{
    private const float HomeDistance = 3500, HomePitch = 35;
    private const float RunSpeed = 320, RunEnd = 120, RunRest = 3, CrossSpeed = 900, CrossEnd = 30000, EyeAboveGround = 70;

    private float _yaw = 30, _pitch = HomePitch, _dist = HomeDistance;
    private bool _orbit = true, _run, _cross, _pause;
    private float _runD, _runWait, _crossD;

    private void PlaceCamera()
    {
        // Set back every frame, because FreeCamera widens the reach and the rides must not inherit
        // that.
        _sun.ShadowReach = SunLight.NearReach;
        if (_run) RunCamera();
        else if (_cross) CrossCamera();
        else FreeCamera();
    }

    private void FreeCamera()
    {
        if (_orbit) _yaw += 6 * Time.Delta;
        var (at, moved) = Input.Touches is [var finger] ? (finger.Position, finger.Delta) : (Input.Pointer, Input.PointerDelta);
        // Input counts Y from the bottom, the GUI from the top. A drag that lies over a GUI layer
        // must not turn the camera.
        var pointer = at with { Y = Gui.ScreenHeight - at.Y };
        if (Input.Pressing && ZqGui.LayerAt(pointer) == null)
        {
            _yaw += 4 * Viewpoint.MouseAxis * moved.X;
            _pitch = Math.Clamp(_pitch - 3 * Viewpoint.MouseAxis * moved.Y, 2, 85);
        }
        if (Input.Touches is [var a, var b])
            Zoom(Vector2.Distance(a.Before, b.Before) / MathF.Max(1, Vector2.Distance(a.Position, b.Position)));
        Zoom(1 + 0.1f * Input.Wheel);

        var forward = Rotations.Forward(0, _yaw);
        // Speed grows with the distance: at 3500 the focus moves 2100 units a second, at 80 only
        // 48.
        var step = _dist * 0.6f * Time.Delta;
        var (h, v) = (Input.Horizontal, Input.Vertical);
        _focus += (new Vector3(forward.Z, 0, -forward.X) * h + forward * v) * step;
        if (Input.Held(Key.E)) _focus.Y += step;
        if (Input.Held(Key.Q)) _focus.Y -= step;
        if (h != 0 || v != 0) _focus.Y = MathF.Max(_focus.Y, GroundAt(_focus, _focus.Y));
        _cam.LookAt(_focus - Rotations.Forward(_pitch, _yaw) * _dist, _focus);
        _sun.ShadowReach = Math.Clamp(1.3f * _dist, SunLight.NearReach, 8000);     // what it looks at may be far off
    }

    private void Zoom(float by) => _dist = Math.Clamp(_dist * by, 80, 20000);

    /// <summary>From beyond the fog towards the centre, again and again.</summary>
    private void RunCamera()
    {
        if (!_pause)
        {
            if (_runWait > 0)
            {
                // After the rest the camera jumps back to just beyond the fog's end and the next
                // approach begins.
                _runWait -= Time.Delta;
                if (_runWait <= 0) _runD = DisplayTiers.Current.FogEnd * 1.05f;
            }
            else
            {
                _runD -= RunSpeed * Time.Delta;
                if (_runD <= RunEnd) (_runD, _runWait) = (RunEnd, RunRest);
            }
        }
        var at = _crowdCenter - Rotations.Forward(0, _yaw) * _runD;
        _cam.LookAt(at with { Y = GroundAt(at, _crowdCenter.Y) + EyeAboveGround }, _crowdCenter + new Vector3(0, 40, 0));
    }

    /// <summary>Straight away from the centre, over the borders of the blocks.</summary>
    private void CrossCamera()
    {
        if (!_pause) _crossD += CrossSpeed * Time.Delta;
        // At 900 units a second the flight starts over after about 33 seconds.
        if (_crossD > CrossEnd) _crossD = 0;
        var forward = Rotations.Forward(0, _yaw);
        var at = _crowdCenter + forward * _crossD;
        // Passes the ground height under the camera's last position, its eye height taken off, as
        // the second value for GroundAt.
        at.Y = GroundAt(at, _cam.Object.Position.Y - EyeAboveGround) + EyeAboveGround;
        _cam.LookAt(at, at + forward - new Vector3(0, 0.08f, 0));
    }
}
