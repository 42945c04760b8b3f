/*
 * Adds one quad to the draw list for each view that is not a shadow view, joining two ribbon ends
 * that are worked out relative to the eye.
 */
using System.Numerics;
using Zq.Engine.Graphics;

namespace Zq.Engine.Particles;

/// <summary>A straight band between two places of the world.</summary>
public sealed class LineRenderer : Renderer
{
    public Vector3 From { get; set; }
    public Vector3 To { get; set; }
    public float Width { get; set; } = 1;

    /// <summary>
    /// Half the width is added on all axes, because the band may turn any way about its line.
    /// </summary>
    public override Bounds Bounds => new((From + To) / 2, Vector3.Abs(To - From) / 2 + new Vector3(Width / 2));

    internal override void Collect(View view, SceneDrawList list)
    {
        if (view.ForShadows || Material is not { Exists: true } material) return;
        var (from, to) = (From - view.Eye, To - view.Eye);
        var half = Ribbon.Side(to - from, from, view) * (Width / 2);
        var quad = list.AddQuads(1, material, Overrides, view.DepthOf((from + to) / 2));
        new Ribbon(from, half, uint.MaxValue, 0).Join(new Ribbon(to, half, uint.MaxValue, 1), quad);
    }
}
