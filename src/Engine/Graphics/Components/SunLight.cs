using System.Numerics;
using Zq.Engine.Scenes;

namespace Zq.Engine.Graphics;

public enum SunShadows { Off, Soft }

/// <summary>The one directional light; it shines along its object's forward direction. The last one switched on counts.</summary>
public sealed class SunLight : Component
{
    /// <summary>A good <see cref="ShadowReach"/> for an eye near the ground.</summary>
    public const float NearReach = 1600;

    public Color Color { get; set; } = new(1, 0.96f, 0.88f);

    /// <summary>Off costs nothing; otherwise what stands near each camera is drawn once more, as the sun sees it.</summary>
    public float Intensity { get; set; } = 1;
    public SunShadows Shadows { get; set; }

    /// <summary>The share of the sun's light that a shadow takes away.</summary>
    public float ShadowStrength { get; set; } = 1;

    /// <summary>How far ahead of a camera shadows are seen. They grow coarser with it.</summary>
    public float ShadowReach { get; set; } = NearReach;

    public Vector3 TowardsSun => -Object.Forward;

    protected internal override void OnEnabled() => Scene.Atmosphere.Sun = this;

    protected internal override void OnDisabled()
    {
        if (Scene.Atmosphere.Sun == this) Scene.Atmosphere.Sun = null;
    }
}
