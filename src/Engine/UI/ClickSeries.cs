using System.Numerics;
using Zq.Engine.Devices;

namespace Zq.Engine.UI;

/// <summary>
/// Presses that follow one another quickly on one spot: a double click, or a button being hammered. The series belongs to
/// the control that its first press hit, whatever has come to lie under the pointer since.
/// </summary>
internal sealed class ClickSeries
{
    // After a double click a shorter pause begins a new series, so that steady clicking never goes dead.
    private const double SecondWithin = 0.5, LaterWithin = 0.3;

    // Pixels that the hand may stray: on the control of the first press, off it, and where there was none.
    private const float OnControl = 16, OffControl = 3, NoControl = 6;
    private const float FingerFactor = 4;

    private Vector2 _at;
    private int _button, _spent;
    private Rect? _control;
    private int? _thing;

    /// <summary>Which press of its series the last one was.</summary>
    public int Count { get; private set; }

    /// <param name="pause">Seconds since the press before.</param>
    public void Press(in InputEvent press, double pause)
    {
        var reach = _control is not { } control ? NoControl : control.Contains(press.Pointer) ? OnControl : OffControl;
        var again = press.Button == _button && pause <= (Count == 1 ? SecondWithin : LaterWithin)
            && Vector2.Distance(press.Pointer, _at) <= (press.FromTouch ? FingerFactor * reach : reach);
        if (!again) (Count, _spent, _control, _thing) = (0, 0, null, null);
        (_button, _at) = (press.Button, press.Pointer);
        Count++;
    }

    /// <summary>A press that was dragged away is the first half of nothing.</summary>
    public void Release(in InputEvent release)
    {
        if (Vector2.Distance(release.Pointer, _at) > FingerFactor * OnControl) _button = -1;
    }

    public bool Claim(Rect control, int? repeatsOn)
    {
        if (Count == 1 && (repeatsOn == null || _control != control)) (_control, _thing) = (control, repeatsOn);
        return repeatsOn == null ? Count == 1 : _control == control && _thing == repeatsOn && Count > _spent;
    }

    public void Spend() => _spent = Count + Count % 2;
}
