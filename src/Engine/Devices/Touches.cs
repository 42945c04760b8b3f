using System.Numerics;
using Zq.Engine.Basics;

namespace Zq.Engine.Devices;

/// <summary>A finger in this frame, in pixels from the bottom left. A quick one has <see cref="Began"/> and <see cref="Ended"/> at once.</summary>
/// <param name="TapCount">2 for the second touch of a double tap.</param>
public readonly record struct Touch(int Finger, Vector2 Position, Vector2 Delta, bool Began, bool Ended, int TapCount)
{
    /// <summary>Where it was when the frame began, or where it came down.</summary>
    public Vector2 Before => Position - Delta;
}

/// <summary>The fingers on the screen. One that is lifted stays to the end of that frame.</summary>
internal sealed class Touches
{
    private const double TapSeconds = 0.35;
    private const float TapPixels = 60;

    // The last finger that came down: where, when, and as which tap of its series.
    private Vector2 _downAt;
    private double _downTime = double.NegativeInfinity;
    private int _taps;

    public List<Touch> All { get; } = [];

    public void BeginFrame()
    {
        All.RemoveAll(static touch => touch.Ended);
        for (var i = 0; i < All.Count; i++) All[i] = All[i] with { Delta = default, Began = false };
    }

    public void Apply(InputKind kind, int finger, Vector2 position)
    {
        var i = All.Count - 1;
        while (i >= 0 && (All[i].Finger != finger || All[i].Ended)) i--;
        if (i >= 0) All[i] = All[i] with { Position = position, Delta = position - All[i].Before, Ended = kind == InputKind.TouchUp };
        else if (kind == InputKind.TouchDown) All.Add(new Touch(finger, position, default, Began: true, Ended: false, CountTap(position)));
    }

    private int CountTap(Vector2 position)
    {
        var again = Time.RealNow - _downTime <= TapSeconds && Vector2.Distance(position, _downAt) <= TapPixels && !StillDown(_downAt);
        (_downAt, _downTime) = (position, Time.RealNow);
        return _taps = again ? _taps + 1 : 1;
    }

    /// <summary>Two fingers side by side are no double tap.</summary>
    private bool StillDown(Vector2 near)
    {
        foreach (var touch in All)
            if (!touch.Ended && Vector2.Distance(touch.Position, near) <= TapPixels) return true;
        return false;
    }

    public void Clear()
    {
        All.Clear();
        _downTime = double.NegativeInfinity;
    }
}
