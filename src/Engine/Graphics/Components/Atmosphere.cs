namespace Zq.Engine.Graphics;

/// <summary>What lies over a whole scene: flat ambient light, linear fog and the sky.</summary>
public sealed class Atmosphere
{
    public Color Ambient { get; set; } = new(0.42f, 0.44f, 0.48f);
    public SunLight? Sun { get; internal set; }

    /// <summary>Multiplies all light on surfaces, the sun's and the ambient.</summary>
    public float Exposure { get; set; } = 1;

    public bool Fog { get; set; }
    public Color FogColor { get; set; } = new(0.6f, 0.7f, 0.8f);

    /// <summary>The light that falls on the fog: it multiplies the colour.</summary>
    public Color FogTint { get; set; } = Color.White;

    public float FogStart { get; set; } = 2500;
    public float FogEnd { get; set; } = 6000;

    /// <summary>Drawn behind everything by cameras that clear to the sky; without it they clear to their background.</summary>
    public Material? Sky { get; set; }
}
