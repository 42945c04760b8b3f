using System.Numerics;
using Zq.Data.Common;
using Zq.Engine.Graphics;

namespace Zq.World.Render;

/// <summary>The one rule by which the materials of model files become materials of the renderer.</summary>
public static class ModelMaterials
{
    public const string ShaderName = "Zq/CharacterLit", AdditiveShader = "Zq/Additive";

    private const int Anisotropy = 4;
    private const string Group = "人物", KeyPrefix = "人物:";

    /// <summary>
    /// One material for each of the file's, null where it has no picture. With <paramref name="share"/> the textures
    /// come from <see cref="SharedTex"/>, and their keys go into <paramref name="keys"/> for the caller to release.
    /// </summary>
    /// <param name="ready">From <see cref="ReadAhead"/>.</param>
    public static Material?[] Build(GlbFile file, bool share, List<string>? keys, Dictionary<int, Texture?>? ready = null)
    {
        var textures = new Dictionary<int, Texture?>();
        var looks = GlbMaterial.ReadAll(file);
        return [.. looks.Select(m => m.Image < 0 ? null : Make(m, TextureOf(m.Image)))];

        Texture? TextureOf(int image)
        {
            if (textures.TryGetValue(image, out var texture)) return texture;
            var name = GlbMaterial.PictureName(file, image);
            var solid = GlbMaterial.IsSolid(looks, image);
            if (share && name.Length > 0)
            {
                var key = KeyPrefix + GlbMaterial.PictureKey(file, image);
                texture = SharedTex.Acquire(key, () => ready?.GetValueOrDefault(image) ?? Load(file, image, name, solid));
                if (texture != null) keys?.Add(key);
            }
            else
            {
                texture = ready?.GetValueOrDefault(image) ?? Pictures.Decode(GlbMaterial.PictureBytes(file, image), name, true, Wrap.Repeat, Anisotropy, solid);
                if (share) Pictures.Upload(texture);   // without it this may be a worker
            }
            return textures[image] = texture;
        }
    }

    /// <summary>For a worker: by their numbers, the file's pictures that are not among the shared textures yet.</summary>
    public static Dictionary<int, Texture?> ReadAhead(GlbFile file)
    {
        var ready = new Dictionary<int, Texture?>();
        var looks = GlbMaterial.ReadAll(file);
        foreach (var image in looks.Select(m => m.Image).Where(image => image >= 0).Distinct())
        {
            var name = GlbMaterial.PictureName(file, image);
            if (!SharedTex.Live(KeyPrefix + GlbMaterial.PictureKey(file, image))) ready[image] = Load(file, image, name, GlbMaterial.IsSolid(looks, image));
        }
        return ready;
    }

    private static Texture? Load(GlbFile file, int image, string name, bool solid) =>
        CharTexCache.Load(Group, name, GlbMaterial.PictureBytes(file, image), Anisotropy, solid);

    public static Material Make(GlbMaterial m, Texture? texture)
    {
        var additive = m.Add ? Shader.Find(AdditiveShader) : null;
        var material = new Material(additive ?? Shader.FindOrStandIn(ShaderName), m.Name) { MainTexture = texture };
        material.SetFloat("_Cull", m.TwoSided ? 0 : 2);
        if (additive != null)
        {
            material.Queue = RenderQueue.Transparent;
        }
        else
        {
            material.SetFloat("_Cutoff", m.Mask ? MathF.Max(m.Cutoff, 0.02f) : 0);
            material.Queue = m.Mask ? RenderQueue.CutOut : RenderQueue.Solid;
        }
        ApplyUvAnim(material, m.UvAnim);
        return material;
    }

    /// <summary>Moving texture coordinates; v runs downwards in the file and upwards here.</summary>
    public static void ApplyUvAnim(Material material, object? ua)
    {
        if (ua == null) return;
        var (pan, scale, osc) = (MiniJson.A(ua, "pan"), MiniJson.A(ua, "scale"), MiniJson.A(ua, "osc"));
        material.SetVector("_UVPan", new Vector4(F(pan, 0, 0), -F(pan, 1, 0), F(scale, 0, 1), F(scale, 1, 1)));
        if (osc != null)
        {
            material.SetVector("_UVOsc", new Vector4(F(osc, 0, 0), -F(osc, 1, 0), F(osc, 2, 0), F(osc, 3, 0)));
            material.SetVector("_UVOscPh", new Vector4(F(osc, 4, 0), F(osc, 5, 0), 0, 0));
        }
        if (MiniJson.D(ua, "rot", double.NaN) is var rot && !double.IsNaN(rot)) material.SetFloat("_UVRot", -(float)rot);
    }

    /// <summary>The element as a float, or the fallback when it is missing or no number.</summary>
    public static float F(List<object?>? list, int index, float fallback) =>
        list != null && index < list.Count && list[index] is double n ? (float)n : fallback;
}
