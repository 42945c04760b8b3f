using System.Numerics;
using Zq.Engine.Devices;

namespace Zq.Engine.UI;

/// <summary>
/// Presses that follow one another quickly on one spot: a double click, or a button being hammered. The series belongs to
/// the control that its first press hit, whatever has come to lie under the pointer since.
/// </summary>
internal sealed class ClickSeries
{
    // After a double click a shorter pause begins a new series: the next double click may follow soon.
    private const double SecondWithin = 0.5, LaterWithin = 0.3;

    // Pixels that the hand may stray: on the control of the first press, and anywhere else.
    private const float OnControl = 16, Elsewhere = 6;
    private const float FingerFactor = 4;

    private Vector2? _at;
    private int _spent;
    private Rect? _control;
    private int? _thing;

    /// <summary>Which press of its series the last one was.</summary>
    public int Count { get; private set; }

    /// <param name="pause">Seconds since the press before.</param>
    public void Press(in InputEvent press, double pause)
    {
        var reach = (_control?.Contains(press.Pointer) == true ? OnControl : Elsewhere) * (press.FromTouch ? FingerFactor : 1);
        var again = pause <= (Count == 1 ? SecondWithin : LaterWithin) && Near(press.Pointer, reach);
        if (!again) (Count, _spent, _control, _thing) = (0, 0, null, null);
        _at = press.Pointer;
        Count++;
    }

    /// <summary>A press that was dragged away is the first half of nothing.</summary>
    public void Release(in InputEvent release)
    {
        if (!Near(release.Pointer, FingerFactor * OnControl)) _at = null;
    }

    private bool Near(Vector2 point, float reach) => _at is { } at && Vector2.Distance(point, at) <= reach;

    public bool Claim(Rect control, int? repeatsOn)
    {
        if (Count == 1 && (repeatsOn == null || _control != control)) (_control, _thing) = (control, repeatsOn);
        return repeatsOn == null ? Count == 1 : _control == control && _thing == repeatsOn && Count > _spent;
    }

    public void Spend() => _spent = Count + Count % 2;
}
