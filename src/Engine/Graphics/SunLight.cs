using System.Numerics;
using Zq.Engine.Scenes;

namespace Zq.Engine.Graphics;

/// <summary>The one directional light; it shines along its object's forward direction. The last one switched on counts.</summary>
public sealed class SunLight : Component
{
    public Color Color { get; set; } = new(1, 0.96f, 0.88f);

    public Vector3 TowardsSun => -Object.Forward;

    protected internal override void OnEnabled() => Scene.Atmosphere.Sun = this;

    protected internal override void OnDisabled()
    {
        if (Scene.Atmosphere.Sun == this) Scene.Atmosphere.Sun = null;
    }
}
