using Zq.Engine;
using Zq.Engine.App;
using Zq.Engine.Devices;
using Zq.Engine.UI;
using Zq.UI.Common;

namespace Zq.Client.Tests.UI;

/// <summary>
/// A screen of 1280 × 675 pixels, so that a layout unit is a pixel. What a test draws goes through
/// <see cref="Draw"/>, in the order in which the world's screen does it.
/// </summary>
public sealed class Screen : IDisposable
{
    public readonly HeadlessGui Gui;
    public Action Draw = () => { };

    public Screen(Action? draw = null, int width = 1280, int height = 675)
    {
        if (draw != null) Draw = draw;
        Gui = new HeadlessGui(width, height, () =>
        {
            ZqGui.BeginFrame();
            ZqGui.DragUpdate();
            Draw();
            ZqGui.DrawTip();
            ZqGui.DragFinish();
        });
        Gui.Look();
    }

    public void Click(float x, float y) => Gui.Click(x, y);

    /// <summary>Press at the first point, go through the others a frame each, let go at the last.</summary>
    public void Drag(params ReadOnlySpan<(float X, float Y)> way)
    {
        Gui.Press(way[0].X, way[0].Y);
        Gui.Frame();
        foreach (var (x, y) in way[1..])
        {
            Gui.Drag(x, y);
            Gui.Frame();
        }
        Gui.Release();
        Gui.Frame();
    }

    public void Dispose()
    {
        Device.IsMobile = false;
        ZqGui.Lift = false;
        ZqGui.OnDiscard = null;
        ZqGui.ForgetPlaces();
        Gui.Dispose();
    }
}
