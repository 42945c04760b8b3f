using System.Numerics;
using Zq.Engine.Animation;
using Zq.Engine.Basics;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;
using Zq.World.Render;

namespace Zq.Boot;

/// <summary>A fighter who stands and runs: stands in for the player's character.</summary>
public static class PilotFigure
{
    private const string Model = "MFighter";

    /// <summary>Puts him at his parent's feet, looking forward. The answer switches between standing and running.</summary>
    public static Action<bool>? Build(SceneObject parent, string clientData)
    {
        var path = Path.Combine(clientData, "Animations", Model + "-绑骨.glb");
        try
        {
            var clips = new Dictionary<string, Clip>();
            var player = SkinnedModel.Build(File.ReadAllBytes(path), Model, clips);
            player.Object.SetParent(parent);
            player.Object.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, -MathF.PI / 2);   // models look along x
            foreach (var part in player.Object.GetInChildren<Renderer>()) part.FadeAnchor = parent;
            var (wait, run) = (clips[$"Wait_1HS_{Model}"], clips[$"Run_1HS_{Model}"]);
            player.Play(wait, loop: true);
            return running => player.Play(running ? run : wait, loop: true, fade: 0.2f);
        }
        catch (Exception e)
        {
            Log.Warning($"[操作试点] {path}：{e.Message}");
            return null;
        }
    }
}
