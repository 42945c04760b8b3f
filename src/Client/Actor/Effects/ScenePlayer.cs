/*
 * Offers a static flag that other classes can read but not set.
 */
using Zq.Engine.Scenes;

namespace Zq.Actor.Effects;

// UNBUILT
public sealed class ScenePlayer : Component
{
    public static bool Playing { get; private set; }
}
