using System.Numerics;
using Zq.Engine.Basics;
using Zq.Engine.Devices;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;

namespace Zq.Engine.App;

/// <summary>What the second half of a frame consists of; a test leaves out what it doesn't need.</summary>
public interface IFrameStages
{
    /// <summary>Takes an input event for the interface, in order of arrival.</summary>
    void GuiInput(in InputEvent e);

    /// <summary>Moves every playing animation to this frame's time.</summary>
    void SampleAnimation();

    /// <summary>Particles, trails: what follows the final positions of the frame.</summary>
    void AfterPositions();

    void DrawCameras();

    /// <summary>One pass for each queued event, then layout and repaint.</summary>
    void GuiPasses();
}

/// <summary>The order of a frame. Everything on the main thread happens inside <see cref="Step"/>.</summary>
public sealed class FrameLoop
{
    private readonly IWindow _window;
    private readonly IFrameStages _stages;
    private readonly MainThread _main;
    private readonly List<InputEvent> _events = [];
    private double _last;

    public FrameLoop(IWindow window, Scene scene, IFrameStages stages)
    {
        (_window, Scene, _stages) = (window, scene, stages);
        _main = MainThread.Install();
        _last = Time.RealNow;
    }

    public Scene Scene { get; }
    public bool Quitting { get; private set; }

    /// <summary>Seconds that a frame takes at least; 0 leaves the pace to the display.</summary>
    public double ShortestFrame { get; set; }

    /// <summary>Ends <see cref="Run"/> after the running frame.</summary>
    public void Quit() => Quitting = true;

    public void Run()
    {
        while (!Quitting && !_window.CloseRequested)
        {
            var now = Time.RealNow;
            Step((float)(now - _last));
            _last = now;
            var early = now + ShortestFrame - Time.RealNow;
            if (early > 0.001) Thread.Sleep((int)(early * 1000));
        }
    }

    public void Step(float seconds)
    {
        Time.Advance(seconds);
        TakeEvents();
        _main.Run();
        Scene.Start();
        Scene.Update();
        Scene.Routines.Step();
        Guarded("animation", static s => s.SampleAnimation());
        Scene.AfterUpdate();
        Guarded("particles", static s => s.AfterPositions());
        Scene.FlushDestroyed();
        Guarded("drawing", static s => s.DrawCameras());
        Guarded("interface", static s => s.GuiPasses());
        _window.Present();
    }

    private void TakeEvents()
    {
        Input.BeginFrame();
        _events.Clear();
        _window.Poll(_events);
        Camera.WindowSize = new Vector2(_window.Width, _window.Height);
        foreach (var e in _events)
        {
            Input.Apply(e, _window.Height);
            _stages.GuiInput(e);
        }
    }

    private void Guarded(string stage, Action<IFrameStages> run)
    {
        try
        {
            run(_stages);
        }
        catch (Exception e)
        {
            Log.Failure(stage, e);
        }
    }
}
