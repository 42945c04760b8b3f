using System.Numerics;
using System.Runtime.InteropServices;
using Zq.Engine.Devices;

namespace Zq.Engine.UI;

/// <summary>
/// The one record of presses: what is a click, and on what. A press counts for what the player saw, so for a control that has
/// lain there since a moment before it, and shows the same until the button comes up. What he has brought up himself he
/// expects: that needs no moment. Presses that follow one another quickly on one spot are a series, a double click or a
/// button being hammered, and belong to what the first of them hit.
/// </summary>
internal sealed class Clicks
{
    /// <summary>Seconds. Nobody reacts faster.</summary>
    private const double Moment = 0.2;

    // After a double click a shorter pause begins a new series: the next double click may follow soon.
    private const double SecondWithin = 0.5, LaterWithin = 0.3;

    // Pixels that the hand may stray: on what the first press hit, and anywhere else.
    private const float OnControl = 16, Elsewhere = 6;
    private const float FingerFactor = 4;

    /// <param name="Place">On the screen.</param>
    /// <param name="Shows">What makes it another control in the same place: its caption, the id of its thing.</param>
    public readonly record struct Control(Rect Place, int Shows);

    /// <param name="Since">When it came; long ago for what the player has brought up himself.</param>
    /// <param name="Last">The last frame that showed it.</param>
    /// <param name="Stayed">It still lay there when that frame's events were through.</param>
    private record struct Sight(double Since, double Last, bool Stayed, int Layer);

    private readonly Dictionary<Control, Sight> _seen = [];
    private readonly List<(Control Control, bool Counts)> _hit = [];
    private double _frame, _frameBefore;
    private bool _byHand, _settled;
    private Vector2 _first, _last;
    private float _slipped;     // pixels between the last press and its release
    private int _spent;

    /// <summary>Which press of its series the last one was.</summary>
    public int Count { get; private set; }

    // ---- what lies on the screen ----

    // Three looks a frame: at what has changed since the last one, at what the player does with it, and at what he has left.

    public void BeginFrame(double now) => (_frameBefore, _frame, _byHand, _settled) = (_frame, now, false, false);

    /// <summary>After the first look: what comes and goes from here on in this frame is the player's doing.</summary>
    public void ByHand() => _byHand = true;

    /// <summary>Before the last look: the frame's events are through.</summary>
    public void Settle() => _settled = true;

    /// <param name="layer">The higher one lies over the lower.</param>
    public void See(in Control control, int layer)
    {
        ref var seen = ref CollectionsMarshal.GetValueRefOrAddDefault(_seen, control, out var known);
        if (!known || seen.Last < _frameBefore) seen.Since = _byHand ? double.NegativeInfinity : _frame;
        (seen.Last, seen.Stayed) = (_frame, _settled);
        if (_settled) seen.Layer = layer;   // a press raises its window: what counts is where it lay before
    }

    /// <summary>Forgets what went a moment ago, and at once what the player has put away himself.</summary>
    public void EndFrame()
    {
        foreach (var (control, seen) in _seen)
            if (seen.Last < _frame - Moment || seen.Last == _frame && !seen.Stayed) _seen.Remove(control);
    }

    // ---- presses ----

    /// <param name="pause">Seconds since the press before.</param>
    public void Press(in InputEvent press, double pause)
    {
        var reach = (HitAround(press.Pointer) ? OnControl : Elsewhere) * (press.FromTouch ? FingerFactor : 1);
        var dragged = _slipped > FingerFactor * OnControl;   // away: that was the first half of nothing
        if (dragged || pause > (Count == 1 ? SecondWithin : LaterWithin) || Vector2.Distance(_last, press.Pointer) > reach)
        {
            (Count, _spent, _first) = (0, 0, press.Pointer);
            _hit.Clear();
        }
        (_last, _slipped) = (press.Pointer, 0);
        Count++;
    }

    public void Release(in InputEvent release) => _slipped = Vector2.Distance(_last, release.Pointer);

    /// <summary>The press lies on that control, and maybe on others.</summary>
    public void Hit(in Control control)
    {
        var known = _seen.TryGetValue(control, out var seen);
        if (Count == 1) _hit.Add((control, known && seen.Since <= _frameBefore - Moment));
        if (HasUncovered(seen.Layer)) Spend();
    }

    /// <summary>Whether the last press, which has now been let go, is a click on the control under the pointer.</summary>
    /// <param name="repeats">It takes every press of a series.</param>
    public bool CountsFor(in Control control, bool repeats, float slip) =>
        (Count == 1 || repeats) && _slipped <= slip && IsMeantFor(control);

    /// <summary>The press counts for that control at once, and for nothing at its release.</summary>
    public bool Take(in Control control)
    {
        var meant = IsMeantFor(control);
        Spend();
        return meant;
    }

    /// <summary>The last press will be no click; with <paramref name="pair"/> the second one of its double click neither.</summary>
    public void Spend(bool pair = false) => _spent = pair ? Count + Count % 2 : Count;

    /// <summary>It may have moved a little since, with its window.</summary>
    private bool IsMeantFor(in Control control)
    {
        if (Count <= _spent || !control.Place.Contains(_first)) return false;
        foreach (var (hit, counts) in _hit)
            if (hit.Shows == control.Shows && Vector2.Distance(hit.Place.Size, control.Place.Size) < 1) return counts;
        return false;
    }

    private bool HitAround(Vector2 point)
    {
        foreach (var (control, _) in _hit)
            if (control.Place.Contains(point)) return true;
        return false;
    }

    /// <summary>What lay over that layer, or in it, went a moment before the press, and not by the player's hand: it was meant for that.</summary>
    private bool HasUncovered(int layer)
    {
        foreach (var (control, seen) in _seen)
            if (seen.Last < _frame && seen.Layer >= layer && control.Place.Contains(_last)) return true;
        return false;
    }
}
