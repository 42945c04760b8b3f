/*
 * Turns the mouse or a single finger into camera movement or a request to the server. HandleInput
 * follows a press until its release: a press that moves too far turns the camera, one that began
 * over the interface is dropped, and the rest go to Tap. TurnCamera changes only the angles;
 * FollowCamera places the camera by them, so it runs after HandleInput.
 */
using System.Numerics;
using Zq.Engine;
using Zq.Engine.Basics;
using Zq.Engine.Collision;
using Zq.Engine.Devices;
using Zq.Engine.UI;
using Zq.State.Movement;
using Zq.State.Objects;
using Zq.State.Target;
using Zq.UI.Common;
using Zq.World.Coords;

namespace Zq.Boot;

// A drag turns the camera round the own character; a tap selects or walks.
public sealed partial class WorldPilotScreen
{
    private const float DragPixels = 12, TapReach = 20000, PivotHeight = 35;

    private readonly List<RayHit> _hits = [];
    private float _camYaw = 180, _camPitch = 28, _camDist = 260;
    private Vector2 _pressPos;
    private bool _dragging, _pressOnUi;
    private int _guiClickFrame = -10;

    private void HandleInput(PlayerObject me)
    {
        if (Input.Touches.Count >= 2)
        {
            // Stays set when one of two fingers lifts, so that the remaining one can't end in a
            // tap.
            _dragging = true;
            return;
        }
        _camDist = Math.Clamp(_camDist * (1 + 0.1f * Input.Wheel), 80, 900);
        var (pressed, released, from, at) = Input.Touches is [var finger] ? (finger.Began, finger.Ended, finger.Before, finger.Position) : LeftButton();
        if (pressed) (_pressPos, _dragging, _pressOnUi) = (from, false, OverUi(from));
        if (_pressOnUi)
        {
            // The release still belongs to the interface: it clears the flag but taps nothing.
            _pressOnUi = !released;
            return;
        }
        // Once past 12 pixels it stays a drag, even if the pointer comes back before the release.
        if (Input.Pressing || released) _dragging |= Vector2.Distance(at, _pressPos) > DragPixels;
        if (Input.Pressing && _dragging) TurnCamera();
        if (released && !_dragging && Time.Frame - _guiClickFrame >= 2 && !OverUi(at)) Tap(me, at);
    }

    private static (bool Pressed, bool Released, Vector2 From, Vector2 At) LeftButton()
    {
        var (pressed, released, from, to) = (false, false, Input.Pointer, Input.Pointer);
        foreach (var (button, down, at) in Input.ButtonChanges)
            if (button == 0 && down) (pressed, from) = (true, at);
            else if (button == 0) (released, to) = (true, at);
        return (pressed, released, from, to);
    }

    private void TurnCamera()
    {
        var turn = Input.Touches is [var finger] ? finger.Delta * new Vector2(0.25f, 0.15f) : Input.PointerDelta * Viewpoint.MouseAxis * new Vector2(4, 2);
        _camYaw += turn.X;
        _camPitch = Math.Clamp(_camPitch - turn.Y, 5, 75);
    }

    private void FollowCamera()
    {
        if (_director!.Me is not { } view) return;
        var pivot = view.Object.Position + new Vector3(0, PivotHeight, 0);
        _cam.LookAt(pivot - _camDist * Rotations.Forward(_camPitch, _camYaw), pivot);
    }

    /// <param name="point">From the bottom left.</param>
    private bool OverUi(Vector2 point) => ZqGui.LayerAt(point with { Y = Gui.ScreenHeight - point.Y }) != null;

    private void Tap(PlayerObject me, Vector2 point)
    {
        var (origin, direction) = _cam.ScreenToRay(point);
        Scene.Colliders.RaycastAll(origin, direction, TapReach, uint.MaxValue, _hits);
        foreach (var hit in _hits)
        {
            // Hits without a tag and the own character are passed over, so a tap reaches what lies
            // behind him.
            if (hit.Object?.GetInParents<WorldObjectTag>() is not { } tag || tag.ObjectId == me.ObjectId) continue;
            TargetRequests.Select(_s!, tag.ObjectId, false);
            return;
        }
        var here = me.Here;
        // Cuts the ray with the level plane at the character's height: 200 above it, a direction.Y
        // of -0.5 gives 400. A level ray gives infinity or NaN, a plane behind the camera a
        // negative number; neither walks.
        var distance = (WorldCoords.ToScene(here.X, here.Y, here.Z).Y - origin.Y) / direction.Y;
        if (!float.IsFinite(distance) || distance <= 0) return;
        var (x, y, z) = WorldCoords.FromScene(origin + direction * distance);
        Log.Info($"[世界试点] 点地面 → 走向 ({x},{y},{z})，我在 ({here.X},{here.Y},{here.Z})");
        MoveRequests.MoveTo(_s!, x, y, z);
    }
}
