namespace Zq.Engine.Graphics;

/// <summary>
/// A live component beside a camera that works over its finished picture. Several do so in the order of the
/// components.
/// </summary>
public interface ICameraEffect
{
    /// <summary>
    /// Must fill the target (null: the window), as a rule through <see cref="SceneRenderer.Paint"/> with a
    /// material that shows the picture. May draw other cameras into pictures of its own before.
    /// </summary>
    void Apply(SceneRenderer renderer, Texture picture, RenderTexture? target);
}
