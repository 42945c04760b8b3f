/*
 * Paints a clock box, centred near the top of the screen, from the timer state it is handed, with
 * the digits in red for the last ten seconds of a countdown.
 */
using Zq.Engine;
using Zq.State.Prompts;
using Zq.UI.Common;

namespace Zq.UI.Hud;

/// <summary>The server's clock that counts down or up.</summary>
public sealed class UiTimerHud
{
    private static readonly Color Urgent = new(1, 0.4f, 0.3f);

    public void Draw(UiTimerState timer)
    {
        if (!timer.Visible) return;
        // Read before Visible is tested again, because reading it can end the timer.
        var seconds = timer.Seconds;
        if (!timer.Visible) return;   // it has just run out

        var box = new Rect((ZqGui.ScreenW - 260) / 2, 62, 260, 46);
        ZqGui.Fill(box.Inset(2), new Color(0.05f, 0.05f, 0.06f, 0.75f));
        ZqGui.Nine(box, "GroupBox_DF", 6);
        ZqGui.LabelCenter(box.At(4, 3, 252, 16), timer.Text, ZqGui.TextGold);
        ZqGui.LabelCenter(box.At(4, 20, 252, 22), Digits(seconds), !timer.CountUp && seconds <= 10 ? Urgent : ZqGui.TextWhite);
    }

    /// <summary>
    /// Hours appear from 3600 seconds on, without a leading zero: 3599 gives 59:59 and 3661 gives
    /// 1:01:01.
    /// </summary>
    private static string Digits(int t) => t < 3600 ? Texts.Of($"{t / 60:00}:{t % 60:00}") : Texts.Of($"{t / 3600}:{t / 60 % 60:00}:{t % 60:00}");
}
