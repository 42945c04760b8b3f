/*
 * Draws the short notices of the HUD on a test screen and reads back text, place, size and colour.
 * It covers the timer, the messages across the screen and the arrows that point to radar marks.
 * Each test fills a state object, hands a draw callback to Screen and looks up the drawn text with
 * Find.
 */
using System.Numerics;
using Zq.Client.Tests.UI;
using Zq.Engine;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;
using Zq.State.Events;
using Zq.State.Prompts;
using Zq.UI.Common;
using Zq.UI.Hud;

namespace Zq.Client.Tests.Hud;

public sealed class NoticeTests
{
    [Theory]
    [InlineData(3599, false, "59:59", false)]
    [InlineData(3600, false, "1:00:00", false)]
    [InlineData(10, false, "00:10", true)]
    [InlineData(10, true, "00:10", false)]
    public void TheTimer(int seconds, bool up, string shown, bool red)
    {
        // Paused keeps the time at its start value while frames run. An hour field appears from
        // 3600 seconds on, and the last seconds turn red when counting down but not when counting
        // up.
        var timer = new UiTimerState { Visible = true, Paused = true, StartSec = seconds, CountUp = up };
        using var screen = new Screen(() => new UiTimerHud().Draw(timer));
        // Little green in the colour is taken for red.
        Assert.Equal(red, screen.Gui.Find(shown)!.Value.Color.G < 0.5f);
    }

    /// <summary>
    /// Position and size may hold any number. The largest int still ends at a font of 112 and a
    /// place on the screen.
    /// </summary>
    [Theory]
    [InlineData(-1, 0, 128, 81, 18)]
    [InlineData(6, 2, 204.8, 270, 22)]
    [InlineData(int.MaxValue, int.MaxValue, 128, 418.5, 112)]
    public void MessagesOfAnyPositionAndSizeFindAPlace(int position, int size, float x, float y, int font)
    {
        var prompts = new PromptState();
        // This message is an hour old. Drawing removes it from the state, which is why one is left
        // to count at the end.
        prompts.Screen.Add(new ScreenMessage { Text = "过期", At = Clock.UtcNow.AddHours(-1) });
        prompts.Screen.Add(new ScreenMessage { Text = "攻城", Position = position, Size = size, TimeMs = 60_000, At = Clock.UtcNow });
        using var screen = new Screen(() => new ScreenMsg().Draw(prompts));
        var drawn = screen.Gui.Find("攻城")!.Value;
        Assert.InRange(Vector2.Distance(drawn.Rect.Position, new Vector2(x, y)), 0, 0.01);
        Assert.Equal((font, 1), (drawn.FontSize, prompts.Screen.Count));
    }

    /// <summary>
    /// The middle is 640 and the side arrows keep 30 from the edges. A mark 500 ahead and one 500
    /// behind both get the lower arrow, and the larger sideways part of (100, 900) sends it to the
    /// right.
    /// </summary>
    [Theory]
    [InlineData(500, 0, "▼", 640)]
    [InlineData(100, 900, "▶", 1250)]
    [InlineData(-100, -900, "◀", 30)]
    [InlineData(-500, 0, "▼", 640)]
    public void RadarMarksPointTheWay(int ahead, int right, string sign, float x)
    {
        using var screen = new Screen();
        var (hud, events) = (new WorldEventsHud { Cam = new SceneObject("camera").Add<Camera>() }, new WorldEventState());
        events.Radar.Add((ahead, right, -40));
        screen.Draw = () => hud.Draw(events);
        screen.Gui.Frame();
        Assert.Equal(x, screen.Gui.Find(sign)!.Value.Rect.Center.X, 0.1f);
    }

    /// <summary>On a screen with two pixels to a unit. The mark lies right behind the player.</summary>
    [Theory]
    [InlineData("below", 1100, 250, 1050, 1056)]
    [InlineData("below and in the middle", 200, 1150, 150, 160)]
    [InlineData("everywhere", 0, 1350, 55, 65)]
    public void TheArrowMakesRoomForWhatLiesOverIt(string covered, float top, float height, float highest, float lowest)
    {
        using var screen = new Screen(width: 2560, height: 1350);
        var (hud, events) = (new WorldEventsHud { Cam = new SceneObject("camera").Add<Camera>() }, new WorldEventState());
        events.Radar.Add((-500, 0, -40));
        // The arrow is drawn before the layer that covers it, so within one frame it can't know of
        // it yet. That is why two frames run below before the arrow is looked up.
        screen.Draw = () =>
        {
            using (ZqGui.Layer("arrow")) hud.Draw(events);
            using (ZqGui.Layer(covered, ZqGui.Units(new Rect(0, top, 2560, height)))) { }
        };
        screen.Gui.Frame();
        screen.Gui.Frame();
        // Highest is the smaller number, as y grows downwards. A cover from 1100 pushes the arrow
        // up to about 1053 and one from 200 to about 155. When the whole height is covered it
        // stays near the top.
        Assert.InRange(screen.Gui.Find("▼")!.Value.Rect.Center.Y, highest, lowest);
    }
}
