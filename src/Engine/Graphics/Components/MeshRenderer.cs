using System.Numerics;

namespace Zq.Engine.Graphics;

/// <summary>Shows a mesh at the place of its object. Many that never move belong into <see cref="Scenery"/> instead.</summary>
public sealed class MeshRenderer : Renderer
{
    public Mesh? Mesh { get; set; }

    public override Bounds Bounds => Mesh == null ? new Bounds(Object.Position, default) : Mesh.Bounds.Transform(Object.LocalToWorld);

    internal override void Collect(View view, SceneDrawList list)
    {
        if (Mesh is not { Exists: true, Sections.Length: > 0 } mesh) return;
        var world = Object.LocalToWorld;
        var place = world.Translation - view.Eye;
        var middle = Vector3.Transform(mesh.Bounds.Center, world) - view.Eye;
        var radius = mesh.Bounds.Transform(world).Extents.Length();
        var mirrored = world.GetDeterminant() < 0;
        for (var i = 0; i < Materials.Length; i++)
        {
            if (Materials[i] is not { Exists: true } material) continue;
            var fade = FadeFor(SurfaceValues.Of(material), world, view);
            if (fade == 0) continue;
            var item = new DrawItem
            {
                Mesh = mesh, Section = Math.Min(i, mesh.Sections.Length - 1), Material = material, Overrides = Overrides,
                First = list.InstanceCount, Count = 1, Mirrored = mirrored, Fading = fade != 1,
            };
            list.AddInstance().Set(view, new Vector3(world.M11, world.M12, world.M13), new Vector3(world.M21, world.M22, world.M23),
                new Vector3(world.M31, world.M32, world.M33), place, fade);
            // Wide things come late: ground and water lie behind what stands on them or floats over them.
            list.Add(item, view.DepthOf(middle) + radius);
        }
    }
}
