using System.Numerics;
using Zq.Engine.Scenes;

namespace Zq.Engine.Graphics;

public enum CameraClear { Sky, Color, Depth, Nothing }

/// <summary>Looks along its object's forward direction and draws what its layers show.</summary>
public sealed class Camera : Component, ILiveItem
{
    int ILiveItem.LiveSlot { get; set; } = -1;

    /// <summary>Pixels of the window; the frame loop keeps it.</summary>
    public static Vector2 WindowSize { get; set; } = new(1280, 720);

    /// <summary>Vertical angle of view in degrees.</summary>
    public float FieldOfView { get; set; } = 60;

    public bool Orthographic { get; set; }

    /// <summary>Half the height of an orthographic view.</summary>
    public float OrthographicSize { get; set; } = 5;

    public float Near { get; set; } = 0.3f;
    public float Far { get; set; } = 1000;

    /// <summary>Lower ones draw first.</summary>
    public int Depth { get; set; }

    /// <summary>One bit for each layer that is seen.</summary>
    public uint Layers { get; set; } = uint.MaxValue;

    public CameraClear Clear { get; set; } = CameraClear.Sky;
    public Color Background { get; set; } = new(0.19f, 0.3f, 0.47f);

    /// <summary>
    /// White light for this camera alone, in place of the scene's; the way is as the camera sees it (z is into the depth).
    /// For pictures of a thing from all sides, none of which should lie in the shade or show the hour of the day.
    /// </summary>
    public (Vector3 TowardsSun, float Sun, float Ambient)? OwnLight { get; set; }

    /// <summary>Null draws to the window.</summary>
    public RenderTexture? Target { get; set; }

    /// <summary>The window's edges may be smoothed while this camera draws to it; <see cref="SceneRenderer.Samples"/> says how much.</summary>
    public bool AllowSmoothing { get; set; } = true;

    /// <summary>The part of the target that is drawn (and cleared), from 0 to 1, y from the bottom.</summary>
    public Rect Viewport { get; set; } = new(0, 0, 1, 1);

    /// <summary>Width by height; null follows the viewport.</summary>
    public float? Aspect { get; set; }

    public Vector2 TargetSize => Target == null ? WindowSize : new Vector2(Target.Width, Target.Height);

    /// <summary>To clip space with depths from −1 to 1, from a view that stands at the camera: x right, y up, z into the depth.</summary>
    public Matrix4x4 Projection
    {
        get
        {
            var size = TargetSize;
            var aspect = Aspect ?? size.X * Viewport.W / MathF.Max(1, size.Y * Viewport.H);
            return Orthographic
                ? OrthographicProjection(OrthographicSize * aspect, OrthographicSize, Near, Far)
                : Perspective(FieldOfView, aspect, Near, Far);
        }
    }

    public static Matrix4x4 Perspective(float degrees, float aspect, float near, float far)
    {
        var f = 1 / MathF.Tan(degrees * MathF.PI / 360);
        return new Matrix4x4(
            f / aspect, 0, 0, 0,
            0, f, 0, 0,
            0, 0, (far + near) / (far - near), 1,
            0, 0, -2 * far * near / (far - near), 0);
    }

    public static Matrix4x4 OrthographicProjection(float halfWidth, float halfHeight, float near, float far) => new(
        1 / halfWidth, 0, 0, 0,
        0, 1 / halfHeight, 0, 0,
        0, 0, 2 / (far - near), 0,
        0, 0, -(far + near) / (far - near), 1);

    /// <summary>Pixels of the target from the bottom left, and as z the depth in front of the camera (negative behind it).</summary>
    public Vector3 WorldToScreen(Vector3 world)
    {
        var view = Vector3.Transform(world - Object.Position, Quaternion.Conjugate(Object.Rotation));
        var clip = Vector4.Transform(new Vector4(view, 1), Projection);
        var w = MathF.Abs(clip.W) < 1e-6f ? 1e-6f : clip.W;
        var size = TargetSize;
        return new Vector3(
            (Viewport.X + (clip.X / w * 0.5f + 0.5f) * Viewport.W) * size.X,
            (Viewport.Y + (clip.Y / w * 0.5f + 0.5f) * Viewport.H) * size.Y,
            view.Z);
    }

    /// <summary>The ray from the camera through a pixel of the target, counted from the bottom left.</summary>
    public (Vector3 Origin, Vector3 Direction) ScreenToRay(Vector2 pixel)
    {
        var size = TargetSize;
        var x = ((pixel.X / size.X - Viewport.X) / Viewport.W * 2 - 1) / Projection.M11;
        var y = ((pixel.Y / size.Y - Viewport.Y) / Viewport.H * 2 - 1) / Projection.M22;
        if (Orthographic) return (Object.Position + Vector3.Transform(new Vector3(x, y, Near), Object.Rotation), Object.Forward);
        return (Object.Position, Vector3.Normalize(Vector3.Transform(new Vector3(x, y, 1), Object.Rotation)));
    }

    /// <summary>
    /// Draws now instead of in the course of the frame, also when the camera is switched off; with
    /// <paramref name="only"/> just that object and what hangs below it.
    /// </summary>
    public void Render(SceneObject? only = null) => Scene.Output?.Draw(this, only);

    public void LookAt(Vector3 from, Vector3 at)
    {
        Object.Position = from;
        if (at != from) Object.Rotation = Rotations.Towards(at - from);
    }

    protected internal override void OnEnabled() => Scene.Cameras.Add(this);
    protected internal override void OnDisabled() => Scene.Cameras.Remove(this);
    protected internal override void OnCloned(CloneMap map) => ((ILiveItem)this).LiveSlot = -1;
}
