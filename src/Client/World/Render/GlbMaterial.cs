using Zq.Data.Common;

namespace Zq.World.Render;

/// <summary>What a model file says about one of its materials.</summary>
/// <param name="Image">Index of the base-colour picture, or -1: such a material gets the fallback.</param>
/// <param name="Cutoff">Alpha below which nothing is drawn; 0 without a mask.</param>
public sealed record GlbMaterial(string Name, int Image, bool TwoSided, bool Mask, float Cutoff, bool Add, object? UvAnim)
{
    /// <summary>All materials in the file's order; a picture outside the file's lists is an error of the model.</summary>
    public static GlbMaterial[] ReadAll(GlbFile file)
    {
        var textures = file.List("textures");
        var images = file.List("images");
        return [.. file.List("materials").Select(m => Read(m, textures, images))];
    }

    /// <summary>No material looks at the picture's alpha, which may then hold anything.</summary>
    public static bool IsSolid(GlbMaterial[] all, int image) => !Array.Exists(all, m => m.Image == image && (m.Mask || m.Add));

    internal static GlbMaterial Read(object? material, List<object?> textures, List<object?> images)
    {
        var name = MiniJson.S(material, "name") ?? "";
        if (MiniJson.O(MiniJson.O(material, "pbrMetallicRoughness"), "baseColorTexture") is not { } baseColor)
            return new GlbMaterial(name, -1, false, false, 0, false, null);

        var image = MiniJson.I(textures[MiniJson.I(baseColor, "index", -1)], "source", -1);
        if ((uint)image >= (uint)images.Count) throw new InvalidDataException($"图片 {image} 不在档里");

        var twoSided = material is Dictionary<string, object?> values && values.GetValueOrDefault("doubleSided") is true;
        var mask = MiniJson.S(material, "alphaMode") == "MASK";
        var extras = MiniJson.O(material, "extras");
        return new GlbMaterial(name, image, twoSided, mask, mask ? (float)MiniJson.D(material, "alphaCutoff", 0.5) : 0,
            MiniJson.S(extras, "blend") == "add", MiniJson.O(extras, "uv_anim"));
    }

    public static string PictureName(GlbFile file, int image) => MiniJson.S(file.List("images")[image], "name") ?? "";

    /// <summary>
    /// Under which models share the picture; empty when it has no name. A pack may bring another of the same name, so its length and its
    /// last bytes count, among which a PNG has a checksum.
    /// </summary>
    public static string PictureKey(GlbFile file, int image)
    {
        if (PictureName(file, image) is not { Length: > 0 } name) return "";
        var bytes = PictureBytes(file, image);
        return $"{name} {bytes.Length} {Convert.ToHexString(bytes[^Math.Min(bytes.Length, 16)..])}";
    }

    public static ReadOnlySpan<byte> PictureBytes(GlbFile file, int image) => file.ViewBytes(MiniJson.I(file.List("images")[image], "bufferView", -1));
}
