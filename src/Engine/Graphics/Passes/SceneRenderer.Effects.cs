using System.Numerics;

namespace Zq.Engine.Graphics;

/// <summary>All sections of a mesh with one material, at a place in the world.</summary>
public readonly record struct MeshDraw(Mesh Mesh, Material Material, Matrix4x4 World);

// What a camera's effects work with. Areas are parts of a picture, from 0 to 1 and y from the bottom.
public sealed partial class SceneRenderer
{
    private static readonly Rect Whole = new(0, 0, 1, 1);

    private readonly Mesh _area = new("area", [new(0, 0, 0), new(0, 1, 0), new(1, 0, 0), new(1, 1, 0)], null, null, [0, 1, 2, 2, 1, 3]);

    public TemporaryTargets Temporary { get; } = new();

    /// <summary>An area that holds all that the camera at work sees of a box; null when it is out of sight.</summary>
    public Rect? AreaOf(Bounds box, in Matrix4x4 world)
    {
        var around = box.Transform(world);
        if (!_view.Sees(around.Center - _view.Eye, around.Extents.Length(), out _)) return null;
        var (low, high) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        for (var i = 0; i < 8; i++)
        {
            var corner = box.Min + box.Size * new Vector3(i & 1, i >> 1 & 1, i >> 2);
            var place = Vector3.TransformNormal(corner, world) + (world.Translation - _view.Eye);
            var clip = _view.X * place.X + _view.Y * place.Y + _view.Z * place.Z + _view.W;
            if (clip.W <= 0) return Whole;      // it reaches behind the eye
            var seen = Vector2.Clamp(new Vector2(clip.X, clip.Y) / (2 * clip.W) + new Vector2(0.5f), Vector2.Zero, Vector2.One);
            (low, high) = (Vector2.Min(low, seen), Vector2.Max(high, seen));
        }
        return new Rect(low.X, low.Y, high.X - low.X, high.Y - low.Y);
    }

    /// <summary>Colour and depth.</summary>
    public void Clear(RenderTexture target, Color color)
    {
        _device.SetTarget(TargetOf(target));
        _device.Clear(color, 1);
    }

    /// <summary>As the camera at work sees them.</summary>
    public void DrawMeshes(ReadOnlySpan<MeshDraw> draws, RenderTexture target)
    {
        _list.Clear();
        foreach (var (mesh, material, world) in draws)
        {
            var place = world.Translation - _view.Eye;
            var item = new DrawItem { Mesh = mesh, Material = material, First = _list.InstanceCount, Count = 1, Mirrored = world.GetDeterminant() < 0 };
            _list.AddInstance().Set(_view, world.X.AsVector3(), world.Y.AsVector3(), world.Z.AsVector3(), place, 1);
            for (item.Section = 0; item.Section < mesh.Sections.Length; item.Section++) _list.Add(item, _view.DepthOf(place));
        }
        RunInto(target);
    }

    /// <summary>Covers areas of a target (null: the window) with a material, in front of all that is there.</summary>
    public void Paint(Material material, RenderTexture? target, ReadOnlySpan<Rect> areas)
    {
        if (areas.IsEmpty) return;
        _list.Clear();
        foreach (var area in areas)
            _list.AddInstance() = new InstanceData
            {
                X = new Vector4(2 * area.W, 0, 0, 0),
                Y = new Vector4(0, 2 * area.H, 0, 0),
                W = new Vector4(2 * area.X - 1, 2 * area.Y - 1, -1, 1),
                Shape = Vector4.One,
            };
        _list.Add(new DrawItem { Mesh = _area, Material = material, Count = areas.Length }, 0);
        RunInto(target);
    }

    private void RunInto(RenderTexture? target)
    {
        _device.SetTarget(TargetOf(target), (int)Camera.WindowSize.X, (int)Camera.WindowSize.Y);
        _list.Sort();
        _runner.Run(_list, _view.Constants);
    }

    private void ApplyEffects(Camera camera)
    {
        var components = camera.Object.Components;
        for (var i = 0; i < components.Count; i++)      // a foreach over the interface would make garbage
            if (components[i] is ICameraEffect effect && components[i].IsLive) effect.Apply(this, camera);
    }
}
