namespace Zq.Engine.Graphics;

/// <summary>Shows a mesh at the place of its object. Many that never move belong into <see cref="Scenery"/> instead.</summary>
public sealed class MeshRenderer : Renderer
{
    public Mesh? Mesh { get; set; }

    public override Bounds Bounds => Mesh == null ? new Bounds(Object.Position, default) : Mesh.Bounds.Transform(Object.LocalToWorld);
}
