using System.Numerics;
using Zq.Engine;
using Zq.Engine.Collision;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;
using Zq.State.Objects;
using Zq.World.Render;

namespace Zq.Actor.Presence;

/// <summary>Stands for a creature that has no model: red when it can be attacked, else blue.</summary>
internal static class Capsule
{
    /// <summary>One across and one high, round its middle.</summary>
    private static readonly Mesh Unit = RoundMeshes.Capsule("柱子");

    private static readonly Material Red = Plain(new Color(0.75f, 0.25f, 0.2f)), Blue = Plain(new Color(0.25f, 0.45f, 0.8f));

    public static SceneObject For(WorldObject o, SceneObject parent)
    {
        var (across, height) = (2 * MathF.Max(4, o.CollisionRadius), MathF.Max(10, 2 * o.CollisionHeight));
        var capsule = new SceneObject("柱子", parent) { LocalPosition = new Vector3(0, height / 2, 0), LocalScale = new Vector3(across, height, across) };
        var renderer = capsule.Add<MeshRenderer>();
        (renderer.Mesh, renderer.Material) = (Unit, o is NpcObject { Attackable: true } ? Red : Blue);
        capsule.Add<Collider>().Shape = Shape.Of(Unit);
        return capsule;
    }

    private static Material Plain(Color color) => new(ModelMaterials.ShaderName, "柱子") { Color = color };
}
