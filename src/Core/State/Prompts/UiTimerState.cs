using Zq.Data.Zqtext;
using Zq.Net.Wire;

namespace Zq.State.Prompts;

/// <summary>The one timer on the screen. Its view reads <see cref="Seconds"/> in every pass; it raises no event.</summary>
public sealed class UiTimerState
{
    private const int Hide = 1, Pause = 2, Resume = 3;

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

    /// <summary>
    /// FE:008E  the timer: D -, D kind (1 hides, 2 pauses, 3 goes on, else starts), D -, D -, S "1" counts up, S minutes,
    /// S seconds of the start, S minutes, S seconds of the end, then D text id and S parameters where the server sends them
    /// </summary>
    public static void Handle(PacketReader r, GameSession s)
    {
        var kind = 0;
        var (countUp, start, end, text) = (false, 0, 0, "");
        try
        {
            r.Skip(4);
            kind = r.ReadD();
            r.Skip(8);
            countUp = r.ReadS() == "1";
            start = 60 * Num(r.ReadS()) + Num(r.ReadS());
            end = 60 * Num(r.ReadS()) + Num(r.ReadS());
            text = ReadText(r);
        }
        catch (FormatException)
        {
            // Cut short, only a timer to hide is still clear.
            if (kind != Hide) return;
        }

        var timer = s.UiTimer;
        switch (kind)
        {
            case Hide:
                timer.Visible = false;
                break;
            case Pause:
                timer.PausedAt = (float)(Clock.UtcNow - timer.At).TotalSeconds;
                timer.Paused = true;
                break;
            case Resume:
                timer.At = Clock.UtcNow.AddSeconds(-timer.PausedAt);
                timer.Paused = false;
                break;
            default:
                (timer.CountUp, timer.StartSec, timer.EndSec, timer.Text) = (countUp, start, end, text);
                (timer.At, timer.Paused, timer.Visible) = (Clock.UtcNow, false, true);
                break;
        }
    }

    private static string ReadText(PacketReader r)
    {
        var id = r.Remaining >= 4 ? r.ReadD() : -1;
        var parameters = new List<string>();
        r.ReadList(parameters, int.MaxValue, 2, static r => r.ReadS());
        return NpcStrings.Text(id, parameters) is { Length: > 0 } text ? text : string.Join(' ', parameters);
    }

    /// <summary>The server sends numbers as texts; 0 for what is none.</summary>
    public static int Num(string text) => int.TryParse(text, out var number) ? number : 0;
}
