using Zq.Engine.Graphics;

namespace Zq.World.Render;

/// <summary>Everything about a scenery model that a worker can do; only putting it together is left.</summary>
public sealed class PreparedModel(string file)
{
    /// <summary>One primitive, ready to be drawn; Material is an index into <see cref="Mats"/> or -1.</summary>
    public readonly record struct Section(Mesh Mesh, int Material);

    /// <summary>A material and the index of its picture in <see cref="Texs"/>, or -1.</summary>
    public readonly record struct Mat(GlbMaterial Look, int Tex);

    /// <summary>A picture; its name is its key among the shared textures. Ready is null when another model had it in memory already.</summary>
    public sealed record Tex(string Name, string? CachePath, Texture? Ready);

    public readonly string File = file;
    public readonly string Name = Path.GetFileNameWithoutExtension(file.Replace('\\', '/'));

    /// <summary>Set when the file could not be used; then nothing else counts.</summary>
    public string? Error;

    /// <summary>The error is that there is no such file.</summary>
    public bool NotFound;

    /// <summary>Length and last change of the file; they tie the texture cache to it.</summary>
    public long SrcLen, SrcTicks;

    public readonly List<Section> Sections = [];
    public readonly List<Mat> Mats = [];
    public readonly List<Tex> Texs = [];

    /// <summary>Frees what was made, when nobody will finish the model.</summary>
    public void Drop()
    {
        foreach (var section in Sections) section.Mesh.Dispose();
        foreach (var tex in Texs) tex.Ready?.Dispose();
    }
}
