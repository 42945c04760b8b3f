using System.Numerics;
using Zq.Engine;
using Zq.Engine.Basics;
using Zq.Engine.Devices;
using Zq.Engine.UI;
using Zq.UI.Common;

namespace Zq.Boot;

/// <summary>What the player asks for in one frame. Points are pixels from the bottom left.</summary>
internal struct Wishes()
{
    /// <summary>At most 1 long; up is away from the camera.</summary>
    public Vector2 Stick;

    /// <summary>Pixels dragged to turn the camera.</summary>
    public Vector2 Look;

    /// <summary>Multiplies the camera's distance.</summary>
    public float Zoom = 1;

    public Vector2? SingleTap, DoubleTap;
}

/// <summary>
/// Reads mouse, keys and fingers: a press on the left half of the screen steers, one on the right half turns the camera, a
/// short one anywhere taps, and two fingers zoom. The right button turns the camera anywhere. What begins on the interface
/// does none of these.
/// </summary>
/// <param name="pinches">Without it each of two fingers goes its own way, however they came down.</param>
internal sealed class Gestures(bool pinches = true)
{
    private const int None = -2, Mouse = -1, RightButton = 1;
    private const float DeadZone = 0.15f, PinchSeconds = 0.35f, DoubleClickSeconds = 0.5f;
    private const float TapSeconds = 0.3f, TapPixels = 25, DoubleTapSeconds = 0.35f, DoubleTapPixels = 60;

    private readonly HashSet<int> _uiFingers = [];
    private Func<Vector2, bool>? _isOverUi;
    private Wishes _wishes;

    private int _stickId = None, _lookId = None;
    private Vector2 _stickOrigin, _stickNow, _lookLast;

    private Vector2 _downPos, _lastTapPos;
    private double _downTime, _lastTapTime = -1;

    private bool _mouseDown;
    private Vector2? _guiDouble;

    /// <summary>Where the pointer was last, while the right button turns the camera.</summary>
    private Vector2? _rightLast;

    /// <summary>The last press, if it was for the interface.</summary>
    private (Vector2 At, double Time)? _uiPress;

    /// <summary>The last press of the mouse has been a double tap already, or was for the interface.</summary>
    private bool _spent;

    private bool _pinch;
    private int _freePrev;
    private double _firstDownT;

    public static float StickRadius => MathF.Max(0.12f * Gui.ScreenHeight, 60) * ZqGui.Mobile;

    /// <summary>Where the steering press began, while there is one.</summary>
    public Vector2? StickOrigin => _stickId == None ? null : _stickOrigin;

    /// <summary>How far it has gone from there, at most 1.</summary>
    public Vector2 Deflection => _stickId == None ? default : (_stickNow - _stickOrigin) / MathF.Max(StickRadius, Vector2.Distance(_stickNow, _stickOrigin));

    /// <summary>Once a frame.</summary>
    /// <param name="isOverUi">Asked with points from the top left.</param>
    public Wishes ReadInput(Func<Vector2, bool>? isOverUi)
    {
        (_isOverUi, _wishes) = (isOverUi, new Wishes());
        if (Input.Touches.Count == 0) ReadMouse();
        else ReadTouches();
        if (_wishes.Stick.Length() < DeadZone) _wishes.Stick = default;
        return _wishes;
    }

    /// <summary>For every GUI event: only these count the mouse's clicks.</summary>
    public void Watch(GuiEvent e)
    {
        if (e.RawKind != GuiEventKind.MouseDown) return;
        var at = Flipped(e.ScreenPointer);
        if (!OverUi(at))
        {
            TextBox.Release();   // the player turns to the world: the keys are the game's again
            Gui.PressedBeside();
        }
        if (e.ClickCount >= 2 && Input.Touches.Count == 0) _guiDouble = at;
    }

    private static Vector2 Flipped(Vector2 point) => point with { Y = Gui.ScreenHeight - point.Y };

    private bool OverUi(Vector2 point) => _isOverUi?.Invoke(Flipped(point)) ?? false;

    /// <summary>Asked once for each press. A double click that began on the interface stays there, though it has closed its window.</summary>
    private bool PressesUi(Vector2 at)
    {
        var ui = OverUi(at) || _uiPress is { } last && Time.Now - last.Time <= Time.Delta + DoubleClickSeconds && Vector2.Distance(at, last.At) <= TapPixels;
        _uiPress = ui ? (at, Time.Now) : null;
        return ui;
    }

    // ---- mouse and keys ----

    private void ReadMouse()
    {
        ForgetFingers();
        // The double click is of the last frame's press, and a long frame may hold a release before the next press.
        if (_guiDouble is { } point && !_spent) MouseDouble(point);
        _guiDouble = null;
        foreach (var (button, down, at) in Input.ButtonChanges)
        {
            if (button == RightButton) RightChanged(down, at);
            else if (button == 0 && down) MouseDown(at);
            else if (button == 0 && _mouseDown) MouseUp(at);
        }
        // Buttons that went with the window's focus.
        if (_mouseDown && !Input.ButtonHeld(0)) MouseUp(Input.Pointer);
        if (!Input.ButtonHeld(RightButton)) _rightLast = null;
        Follow(Mouse, Input.Pointer);
        FollowRight(Input.Pointer);

        var keys = new Vector2(Input.Horizontal, Input.Vertical);
        _wishes.Stick = keys == default ? Deflection : Vector2.Normalize(keys);
        if (Input.Wheel != 0 && !OverUi(Input.Pointer)) _wishes.Zoom = 1 + 0.1f * Input.Wheel;
    }

    private void RightChanged(bool down, Vector2 at)
    {
        FollowRight(at);
        _rightLast = down && !OverUi(at) ? at : null;
    }

    private void FollowRight(Vector2 at)
    {
        if (_rightLast is not { } last) return;
        if (_lookId == None) _wishes.Look += at - last;   // with both buttons down it turns once
        _rightLast = at;
    }

    private void MouseDown(Vector2 at)
    {
        _spent = PressesUi(at);
        _mouseDown = !_spent;
        if (_mouseDown) Take(Mouse, at);
    }

    private void MouseUp(Vector2 at)
    {
        _mouseDown = false;
        Follow(Mouse, at);
        Release(Mouse);
        if (!_spent && !OverUi(at) && Tap(at)) _spent = true;
    }

    private void MouseDouble(Vector2 at)
    {
        _spent = true;
        DoubleTap(at);
    }

    // ---- fingers ----

    /// <summary>Also those that went with the window's focus, and were never lifted.</summary>
    private void ForgetFingers()
    {
        (_pinch, _freePrev) = (false, 0);
        _uiFingers.Clear();
        if (_stickId != Mouse) _stickId = None;
        if (_lookId != Mouse) _lookId = None;
    }

    private void ReadTouches()
    {
        var touches = Input.Touches;
        for (var i = 0; i < touches.Count; i++)
            if (touches[i].Began && PressesUi(touches[i].Before)) _uiFingers.Add(touches[i].Finger);
        if (pinches) LookForPinch(touches);
        if (_pinch) Pinch(touches);
        var lifted = 0;
        for (var i = 0; i < touches.Count; i++)
        {
            if (!_pinch && !_uiFingers.Contains(touches[i].Finger)) Follow(touches[i]);
            if (!touches[i].Ended) continue;
            _uiFingers.Remove(touches[i].Finger);
            lifted++;
        }
        if (lifted == touches.Count) ForgetFingers();
        _wishes.Stick = Deflection;
    }

    /// <summary>A second finger zooms, unless the first has been steering for a while: then it looks about.</summary>
    private void LookForPinch(IReadOnlyList<Touch> touches)
    {
        var free = 0;
        for (var i = 0; i < touches.Count; i++)
            if (!touches[i].Ended && !_uiFingers.Contains(touches[i].Finger)) free++;
        if (free > 0 && _freePrev == 0) _firstDownT = Time.Now;
        if (free >= 2 && _freePrev <= 1 && (Time.Now - _firstDownT < PinchSeconds || _stickId == None))
            (_pinch, _stickId, _lookId, _lastTapTime) = (true, None, None, -1);
        _freePrev = free;
    }

    private void Pinch(IReadOnlyList<Touch> touches)
    {
        Touch? first = null;
        for (var i = 0; i < touches.Count; i++)
        {
            if (_uiFingers.Contains(touches[i].Finger)) continue;
            if (first is not { } other)
            {
                first = touches[i];
                continue;
            }
            float now = Vector2.Distance(other.Position, touches[i].Position), before = Vector2.Distance(other.Before, touches[i].Before);
            if (now > 1 && before > 1) _wishes.Zoom = MathF.Pow(before / now, 1.6f);
            return;
        }
    }

    private void Follow(in Touch touch)
    {
        if (touch.Began) Take(touch.Finger, touch.Before);
        Follow(touch.Finger, touch.Position);
        if (!touch.Ended) return;
        Release(touch.Finger);
        if (touch.TapCount >= 2 && Vector2.Distance(touch.Position, _downPos) <= DoubleTapPixels) DoubleTap(touch.Position);
        else Tap(touch.Position);
    }

    // ---- both ----

    private void Take(int id, Vector2 at)
    {
        (_downPos, _downTime) = (at, Time.Now);
        var left = at.X < Gui.ScreenWidth / 2f;
        if (left && _stickId == None) (_stickId, _stickOrigin, _stickNow) = (id, at, at);
        if (!left && _lookId == None) (_lookId, _lookLast) = (id, at);
    }

    private void Follow(int id, Vector2 at)
    {
        if (id == _stickId) _stickNow = at;
        if (id != _lookId) return;
        _wishes.Look += at - _lookLast;
        _lookLast = at;
    }

    private void Release(int id)
    {
        if (id == _stickId) _stickId = None;
        if (id == _lookId) _lookId = None;
    }

    /// <summary>Judges a press that has ended; true when it was the second of two taps. The first counts as a single one.</summary>
    private bool Tap(Vector2 at)
    {
        if (Vector2.Distance(at, _downPos) > TapPixels || Time.Now - _downTime > Time.Delta + TapSeconds) return false;
        var second = _lastTapTime > 0 && Time.Now - _lastTapTime < Time.Delta + DoubleTapSeconds && Vector2.Distance(at, _lastTapPos) < DoubleTapPixels;
        if (second) DoubleTap(at);
        else (_wishes.SingleTap, _lastTapTime, _lastTapPos) = (at, Time.Now, at);
        return second;
    }

    private void DoubleTap(Vector2 at) => (_wishes.DoubleTap, _lastTapTime) = (at, -1);
}
