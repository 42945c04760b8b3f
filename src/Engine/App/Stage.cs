/*
 * Builds the window, device, scene, renderer, interface and sound, and passes itself to a
 * FrameLoop. The loop drives each frame by calling back through IFrameStages, and the callbacks
 * hand the work on to those parts. Dispose takes them down again.
 */
using Zq.Engine.Audio;
using Zq.Engine.Devices;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;
using Zq.Engine.UI;

namespace Zq.Engine.App;

/// <summary>A window with everything that a frame needs: graphics, interface, sound, and the loop that joins them.</summary>
public sealed class Stage : IFrameStages, IDisposable
{
    private readonly SdlWindow _window;
    private readonly GuiHost _gui;
    private readonly SceneRenderer _renderer;

    public Stage(string title, int width, int height, bool vsync = true)
    {
        // Runs in the background while the window opens; nothing here waits for it.
        Task.Run(FontFace.Load);
        _window = new SdlWindow(title, width, height, vsync);
        Device = new GraphicsDevice(SdlWindow.GetProcAddress);
        Scene = Scene.Current = new Scene();
        _renderer = new SceneRenderer(Device, Scene);
        _gui = new GuiHost(Scene, Device, _window.TextInput);
        Audio = new AudioOutput();
        // With vsync the limit set below is about 16.7 ms or 2.8 ms a frame; without it the loop
        // keeps its own value.
        Loop = new FrameLoop(_window, Scene, this);
        // Without a card no display sets the pace, and some drivers promise to wait for it and don't.
        if (vsync) Loop.ShortestFrame = Device.Software || !_window.WaitsForDisplay ? 1 / 60.0 : 1 / 360.0;
    }

    public IWindow Window => _window;
    public GraphicsDevice Device { get; }
    public Scene Scene { get; }
    public AudioOutput Audio { get; }
    public FrameLoop Loop { get; }

    void IFrameStages.GuiInput(in InputEvent e) => _gui.Push(e);

    void IFrameStages.SampleAnimation() => Scene.Animate();

    void IFrameStages.AfterPositions() => Scene.Simulate();

    void IFrameStages.DrawCameras()
    {
        Device.BeginFrame();
        if (!_window.Minimised) _renderer.DrawCameras();
        // Runs even when minimised, so sound goes on. Without a main camera the listener is null,
        // which counts as the origin, unturned.
        Audio.Update(Scene, Scene.MainCamera?.Object);
    }

    void IFrameStages.GuiPasses() => _gui.Run(_window.Width, _window.Height, seen: !_window.Minimised);

    public void Dispose()
    {
        // The scene's content goes first, while everything it may use still exists; Device
        // outlives its renderer and interface, and the window goes last.
        Scene.Clear();
        _renderer.Dispose();
        _gui.Dispose();
        Audio.Dispose();
        Device.Dispose();
        _window.Dispose();
    }
}
