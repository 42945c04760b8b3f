using Zq.Engine.App;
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
        if (output != null) output.Samples = Samples;
        if (camera != null) camera.AllowSmoothing = true;
        Log.Info($"[画质] 等级 {DisplayTiers.Current.Name}，蒙皮骨头 {Joints}，GPU 蒙皮 {output is { Device.Software: false }}，{output?.Device.Name ?? "没有画面"}");
    }
}
