using System.Collections;
using System.Numerics;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;
using Zq.World.Render;

namespace Zq.Actor.Presence;

/// <summary>
/// A shader is built for each way of drawing when it is first needed, which would be in the middle of a crowd. So a
/// triangle too small to be seen is drawn in each of these ways beforehand, one a frame.
/// </summary>
public static class FigureWarmUp
{
    /// <summary>By the joints that move a vertex; none is a weapon or a card.</summary>
    private static readonly Vector4?[] Weights = [null, new(1, 0, 0, 0), new(1, 1, 0, 0), new(1, 1, 1, 1)];

    /// <summary>A fade that is under way at any distance.</summary>
    private static readonly Vector4 Fading = new(-2, -1, 0, 1e6f);

    /// <summary>A routine.</summary>
    public static IEnumerator Run(Camera camera)
    {
        if (camera.Scene.Output == null) yield break;
        // Drivers without a card also build anew for each way of reading a texture.
        using var skin = new Texture(4, 4, null, mips: true, Wrap.Repeat, Filter.Trilinear);
        using var picture = new Texture(4, 4);
        foreach (var (shader, weights, fade, flat, cutoff) in Ways())
        {
            using var mesh = new Mesh("warm-up", [new(0, 0, 0), new(0, 0.01f, 0), new(0.01f, 0, 0)], null, null, [0, 1, 2]);
            using var material = new Material(shader) { MainTexture = shader == CrowdCards.ShaderName ? picture : skin };
            material.SetVector(LodActor.FadeId, fade);
            material.SetFloat(LodActor.FlatId, flat);
            material.SetFloat("_Cutoff", cutoff);
            var holder = new SceneObject("warm-up", camera.Object) { LocalPosition = new Vector3(0, 0, 100) };
            RendererFor(holder, mesh, weights).Material = material;
            yield return null;
            holder.Destroy();
        }
    }

    private static IEnumerable<(string Shader, Vector4? Weights, Vector4 Fade, float Flat, float Cutoff)> Ways()
    {
        foreach (var fade in new[] { DisplayTiers.Always, Fading })
        {
            yield return (CrowdCards.ShaderName, null, fade, 0, 0);
            foreach (var weights in Weights)
                foreach (var (flat, cutoff) in new[] { (0, 0), (1, 0), (0, 0.5f), (1, 0.5f) })
                    yield return (ModelMaterials.ShaderName, weights, fade, flat, cutoff);
        }
    }

    private static Renderer RendererFor(SceneObject holder, Mesh mesh, Vector4? weights)
    {
        if (weights == null)
        {
            var rigid = holder.Add<MeshRenderer>();
            rigid.Mesh = mesh;
            return rigid;
        }
        mesh.SetSkin([.. Enumerable.Repeat(new VertexJoints(0, 0, 0, 0, weights.Value), mesh.VertexCount)], [Matrix4x4.Identity]);
        var skinned = holder.Add<SkinnedRenderer>();
        (skinned.Mesh, skinned.Bones) = (mesh, [holder]);
        return skinned;
    }
}
