/*
 * Draws one triangle with a slanted edge into a hidden window and counts the colours in the
 * picture, to see whether smoothing is on. Colors sets the samples and the camera's permission on
 * the same renderer each time, so the order of the checks also tests switching back and forth.
 */
using System.Numerics;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;

namespace Zq.Engine.Tests.Graphics;

public class SmoothWindowTests
{
    /// <summary>Counts the colours along a slanted edge: two without smoothing, more with it; switched back and forth.</summary>
    [Fact]
    public void SeveralSamplesSmoothTheWindowUnlessACameraForbidsThem()
    {
        using var screen = new Offscreen();
        var scene = new Scene();
        using var renderer = new SceneRenderer(screen.Device, scene);
        // Must agree with the default size of the hidden window, 64 × 64.
        Camera.WindowSize = new Vector2(64, 64);
        var camera = new SceneObject("camera", null, scene).Add<Camera>();
        (camera.Clear, camera.Background, camera.Orthographic, camera.OrthographicSize) = (CameraClear.Color, Color.Black, true, 1);
        var edge = new SceneObject("edge", null, scene).Add<MeshRenderer>();
        edge.Object.Position = new Vector3(0, 0, 5);
        // The long edge falls by 4.3 over a width of 4 and crosses the view near its middle; the
        // other edges lie outside.
        edge.Mesh = new Mesh("edge", [new(-2, -2, 0), new(-2, 2.3f, 0), new(2, -2, 0)], null, null, [0, 1, 2]);
        edge.Material = new Material("Engine/Missing");

        Assert.Equal(2, Colors(1, true));
        // With 4 samples a pixel on the edge is covered by 0 to 4 of them, so at most three blends
        // join the two plain colours.
        Assert.InRange(Colors(4, true), 3, 5);
        Assert.Equal(2, Colors(4, false));
        Assert.InRange(Colors(4, true), 3, 5);
        Assert.Equal(2, Colors(1, true));

        int Colors(int samples, bool allowed)
        {
            (renderer.Samples, camera.AllowSmoothing) = (samples, allowed);
            // Only the last of the three frames is read, so the setting must also hold after the
            // frame that changed it.
            for (var frame = 0; frame < 3; frame++)
            {
                screen.Device.BeginFrame();
                renderer.DrawCameras();
            }
            var pixels = screen.Read($"edge {samples} {allowed}");
            return Enumerable.Range(0, 64 * 64).Select(i => Offscreen.At(pixels, 64, i % 64, i / 64)).Distinct().Count();
        }
    }
}
