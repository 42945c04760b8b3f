using Zq.Engine.Basics;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;
using Zq.World.Render;

namespace Zq.Boot;

/// <summary>How fine the picture is drawn once a screen shows the world.</summary>
public static class RenderQuality
{
    private const int Samples = 4;

    /// <summary>Joints that move a vertex: the meshes hold no more.</summary>
    private const int Joints = 4;

    public static void Apply(Camera? camera)
    {
        var output = Scene.Current.Output;
        var card = output is { Device.Software: false };
        if (output != null) output.Samples = Samples;
        // A processor that stands in for a graphics card takes two to three times as long for such a frame.
        if (camera != null) camera.AllowSmoothing = card;
        Log.Info($"[画质] 等级 {DisplayTiers.Current.Name}，蒙皮骨头 {Joints}，GPU 蒙皮 {card}，{output?.Device.Name ?? "没有画面"}");
    }
}
