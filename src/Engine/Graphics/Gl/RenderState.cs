namespace Zq.Engine.Graphics;

/// <summary>How a new colour meets the one that is there. <see cref="Add"/> and <see cref="Alpha"/> weigh with the source's alpha.</summary>
internal enum Blend : byte { Off, Alpha, Add, Premultiplied, Sum, Darken, Screen }

/// <summary>
/// The fixed part of the pipeline for a draw. The default value is that of solid things: no blending, depth
/// tested and written, back faces left out.
/// </summary>
internal readonly record struct RenderState
{
    public Blend Blend { get; init; }
    public bool BothSides { get; init; }

    /// <summary>The winding that counts as the front, as it arrives on the screen; mirrored things turn it round.</summary>
    public bool FrontIsClockwise { get; init; }
    public bool NoDepthTest { get; init; }
    public bool NoDepthWrite { get; init; }

    /// <summary>Pushes surfaces back (above 0) so that others on the same plane win: by slope, and by smallest depth steps.</summary>
    public float OffsetFactor { get; init; }
    public float OffsetUnits { get; init; }

    /// <summary>Without the test depth isn't written either, so it stays on for writing alone.</summary>
    public bool UsesDepth => !NoDepthTest || !NoDepthWrite;

    /// <summary>Flat drawing over everything: alpha blended, no depth, no culling.</summary>
    public static readonly RenderState Overlay = new() { Blend = Blend.Alpha, BothSides = true, NoDepthTest = true, NoDepthWrite = true };
}
