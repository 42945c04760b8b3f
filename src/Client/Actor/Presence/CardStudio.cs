using System.Numerics;
using Zq.Actor.Model;
using Zq.Engine;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;
using Zq.World.Render;

namespace Zq.Actor.Presence;

/// <summary>Takes the pictures of a card: the figure alone, as it stands, from all sides into one strip.</summary>
internal static class CardStudio
{
    /// <summary>The number of views, and the pixels of one.</summary>
    public const int Frames = 8, FW = 64, FH = 128;

    /// <summary>The white light in which all are taken. The card's shader trades it for that of the hour.</summary>
    public const float Sun = 0.95f, Ambient = 0.44f;

    private static Camera? _camera;

    public static IEnumerable<SkinnedRenderer> ShownParts(CharacterRig rig) =>
        rig.Parts.Values.Where(part => part is { Exists: true, Object.Active: true, Mesh: not null });

    /// <summary>The strip, the figure's middle in its own space, and the size of one view in the scene; null when nothing shows.</summary>
    public static (RenderTexture Picture, Vector3 Center, Vector2 Size)? Shoot(CharacterRig rig, string name)
    {
        if (BoxOf(rig) is not { } box) return null;
        var scale = rig.Object.LossyScale;
        var across = 2 * new Vector2(box.Extents.X, box.Extents.Z).Length() * scale.X;
        var height = 1.06f * MathF.Max(box.Size.Y * scale.Y, across * FH / FW);
        if (!float.IsFinite(height) || height <= 0) return null;

        var picture = new RenderTexture(Frames * FW, FH, name: name);
        var (camera, air) = (CameraOf(rig.Scene), rig.Scene.Atmosphere);
        var before = rig.Object.GetInChildren<Renderer>().ConvertAll(r => (Renderer: r, r.Overrides));
        var fog = air.Fog;
        try
        {
            var solid = new PropertyBlock();
            solid.SetVector(LodActor.FadeId, DisplayTiers.Always);
            solid.SetFloat(LodActor.FlatId, 0);
            foreach (var (renderer, _) in before) renderer.Overrides = solid;
            (air.Fog, camera.Target) = (false, picture);
            GoRound(camera, rig.Object, rig.Object.ToWorld(box.Center), height);
            picture.Finish();
        }
        catch
        {
            picture.Dispose();
            throw;
        }
        finally
        {
            (air.Fog, camera.Target) = (fog, null);
            foreach (var (renderer, overrides) in before) renderer.Overrides = overrides;
        }
        return (picture, box.Center, new Vector2(height * FW / FH, height));
    }

    /// <summary>View i is from i eighths of a turn round from the figure's z axis towards its x axis.</summary>
    private static void GoRound(Camera camera, SceneObject figure, Vector3 middle, float height)
    {
        var distance = 3 * height + 50;
        (camera.OrthographicSize, camera.Far) = (height / 2, 2 * distance);
        for (var i = 0; i < Frames; i++)
        {
            var way = Vector3.Transform(Rotations.Forward(0, i * 360f / Frames), figure.Rotation) with { Y = 0 };
            camera.LookAt(middle + (way.Length() < 1e-5f ? default : Vector3.Normalize(way) * distance), middle);
            camera.Viewport = new Rect(i / (float)Frames, 0, 1f / Frames, 1);
            camera.Render(only: figure);
        }
    }

    private static Bounds? BoxOf(CharacterRig rig)
    {
        Bounds? box = null;
        foreach (var part in ShownParts(rig))
        {
            var own = part.Mesh!.Bounds.Transform(part.Object.LocalToWorld * rig.Object.WorldToLocal);
            box = box?.Join(own) ?? own;
        }
        return box;
    }

    private static Camera CameraOf(Scene scene)
    {
        if (_camera is { Exists: true } && _camera.Scene == scene) return _camera;
        var camera = _camera = new SceneObject("远处照片相机", scene: scene).Add<Camera>();
        (camera.Enabled, camera.Orthographic, camera.Aspect, camera.Near) = (false, true, FW / (float)FH, 1);
        (camera.Clear, camera.Background) = (CameraClear.Color, Color.Clear);
        camera.OwnLight = (new Vector3(-0.3f, 0.9f, -0.3f), Sun, Ambient);   // half lit: between the sunny and the shady side of a model
        return camera;
    }
}
