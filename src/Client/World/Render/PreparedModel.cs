using Zq.Engine.Graphics;

namespace Zq.World.Render;

/// <summary>Everything about a scenery model that a worker can do; only putting it together is left.</summary>
public sealed class PreparedModel(string file)
{
    /// <summary>One primitive, ready to be drawn; Material is an index into <see cref="Mats"/> or -1.</summary>
    public readonly record struct Section(Mesh Mesh, int Material);

    /// <summary>A material and the index of its picture in <see cref="Texs"/>, or -1.</summary>
    public readonly record struct Mat(GlbMaterial Look, int Tex);

    /// <param name="Key">Among the shared textures.</param>
    /// <param name="Borrowed">Another model had it in memory already.</param>
    public sealed record Tex(string Key, Texture? Ready, bool Borrowed = false);

    public readonly string File = file;
    public readonly string Name = Path.GetFileNameWithoutExtension(file.Replace('\\', '/'));

    /// <summary>Set when the file could not be used; then nothing else counts.</summary>
    public string? Error;

    /// <summary>Length and last change of the file; they tie the texture cache to it.</summary>
    public long SrcLen, SrcTicks;

    public readonly List<Section> Sections = [];
    public readonly List<Mat> Mats = [];
    public readonly List<Tex> Texs = [];

    /// <summary>The model that had a picture in memory is gone: this one has to be prepared again.</summary>
    public bool LacksPicture => Texs.Exists(static tex => tex.Borrowed && !SharedTex.Has(tex.Key));

    /// <summary>Frees what was made, when nobody will finish the model.</summary>
    public void Drop()
    {
        foreach (var section in Sections) section.Mesh.Dispose();
        foreach (var tex in Texs) tex.Ready?.Dispose();
    }
}
