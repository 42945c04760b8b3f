namespace Zq.Engine.Graphics;

/// <summary>
/// A live component beside a camera that draws over its finished picture, in place: one that has nothing to show
/// costs nothing. Several do so in the order of the components.
/// </summary>
public interface ICameraEffect
{
    /// <summary>As a rule it draws into <see cref="SceneRenderer.Temporary"/> pictures and paints the last over the camera's target.</summary>
    void Apply(SceneRenderer renderer, Camera camera);
}
