using System.Diagnostics;
using Zq.Boot;
using Zq.Data.Common;
using Zq.Engine.App;
using Zq.Engine.Basics;
using Zq.Engine.Devices;
using Zq.Engine.Graphics;
using Zq.Engine.UI;
using Zq.UI.Common;
using Zq.World.Render;

namespace Zq.Client.Tests.Boot;

/// <summary>
/// A start screen without a window, in a data folder of its own. Its clock is the real one, and can be set forward to
/// reach the end of a wait.
/// </summary>
internal sealed class GameRig : IDisposable
{
    /// <summary>Seconds. When a busy machine holds the test up, the game's patience with its servers must not run out.</summary>
    private const float LongestFrame = 0.1f;

    private readonly string _rootBefore = TestSettings.Root;
    private readonly int _tierBefore = DisplayTiers.Index;
    private long _last = Stopwatch.GetTimestamp();

    public GameRig(string settings, string mode = "game", GraphicsDevice? device = null)
    {
        DataCaches.ForgetAll();
        Log.ForgetFailures();
        TestSettings.Forget(Home);
        File.WriteAllText(TestSettings.FilePath, settings);
        Shell.Preferences = new Preferences(Path.Combine(Home, "preferences.json"));
        Log.Written += Remember;
        Gui = new HeadlessGui(device: device);
        Shell.Window = Gui.Window;
        Assert.True(Screens.Start(mode));
        Frame();
    }

    public string Home { get; } = Directory.CreateTempSubdirectory("zq-game").FullName;
    public HeadlessGui Gui { get; }
    public List<string> Lines { get; } = [];
    public (int W, int H) Window => (Gui.Window.Width, Gui.Window.Height);

    public void Frame()
    {
        var now = Stopwatch.GetTimestamp();
        Gui.Frame(MathF.Min((float)Stopwatch.GetElapsedTime(_last, now).TotalSeconds, LongestFrame));
        _last = now;
    }

    public void Until(Func<bool> reached, string what)
    {
        for (var start = Stopwatch.GetTimestamp(); !reached(); Thread.Sleep(1))
        {
            if (Stopwatch.GetElapsedTime(start).TotalSeconds > 60)
                Assert.Fail($"{what} never came; the screen shows: "
                    + $"{string.Join(" | ", Gui.Drawn.Where(d => d.Text.Length > 0).Select(d => d.Text).Distinct())}\n{string.Join('\n', Lines)}");
            Frame();
        }
    }

    public void UntilShown(string text) => Until(() => Gui.Shows(text), text);

    /// <summary>Clicks the text as soon as it is on the screen.</summary>
    public void Press(string text)
    {
        UntilShown(text);
        Gui.Click(text);
    }

    /// <summary>Replaces the text of the box that lies that far from the label, in layout units.</summary>
    public void Fill(string label, string text, float right, float below)
    {
        UntilShown(label);
        var at = Gui.Find(label)!.Value.Rect;
        Gui.Click(at.X + right * ZqGui.S, at.Y + below * ZqGui.S);
        Gui.KeyPress(Key.A, Modifiers.Control);
        Gui.Type(text);
        Frame();
    }

    public void Skip(float seconds) => Gui.Frame(seconds);

    private void Remember(LogLevel level, string line)
    {
        lock (Lines) Lines.Add(line);
    }

    public void Dispose()
    {
        Log.Written -= Remember;
        Gui.Dispose();
        TestSettings.Forget(_rootBefore);
        ZqGui.IsMobile = false;
        ZqGui.Lift = false;
        ZqGui.ForgetPlaces();
        DisplayTiers.Set(_tierBefore);
        DataCaches.ForgetAll();
        TempFolder.Delete(Home);
    }
}
