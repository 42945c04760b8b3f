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
    private const int Sides = 12, RingsOfCap = 4;

    /// <summary>One across and one high, round its middle.</summary>
    private static readonly Mesh Unit = MakeMesh();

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

    private static Mesh MakeMesh()
    {
        var (points, triangles) = (new List<Vector3>(), new List<int>());
        for (var ring = 0; ring < 2 * (RingsOfCap + 1); ring++)
        {
            var lower = ring <= RingsOfCap;
            var (up, round) = MathF.SinCos(((lower ? ring : ring - 1) / (float)RingsOfCap - 1) * MathF.PI / 2);
            for (var side = 0; side < Sides; side++)
            {
                var (sin, cos) = MathF.SinCos(side * MathF.Tau / Sides);
                points.Add(new Vector3(sin * round / 2, (up + (lower ? -1 : 1)) / 4, cos * round / 2));
                var (here, next) = (ring * Sides + side, ring * Sides + (side + 1) % Sides);
                if (ring > 0) triangles.AddRange([here - Sides, next - Sides, here, next - Sides, next, here]);
            }
        }
        return new Mesh("柱子", [.. points], null, null, [.. triangles]);
    }
}
