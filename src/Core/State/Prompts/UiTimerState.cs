using Zq.Net.Wire;

namespace Zq.State.Prompts;

/// <summary>The one timer on the screen. Its view reads <see cref="Seconds"/> in every pass; it raises no event.</summary>
public sealed class UiTimerState
{
    public bool Visible;
    public bool CountUp;
    public bool Paused;
    public int StartSec;
    public int EndSec;
    public string Text = "";

    /// <summary>When counting began, moved on by the length of each pause.</summary>
    public DateTime At;

    /// <summary>Seconds since <see cref="At"/> when it was paused.</summary>
    internal float PausedAt;

    /// <summary>The value shown. Reading it hides a timer that has reached its end.</summary>
    public int Seconds
    {
        get
        {
            var elapsed = (int)(Paused ? PausedAt : (Clock.UtcNow - At).TotalSeconds);
            var value = CountUp ? StartSec + elapsed : StartSec - elapsed;
            if (CountUp ? StartSec < EndSec && value >= EndSec : value <= EndSec)
            {
                Visible = false;
                value = EndSec;
            }
            return Math.Max(0, value);
        }
    }

    /// <summary>FE:008E</summary>
    public static void Handle(PacketReader r, GameSession s) => throw new NotImplementedException();
}
