/*
 * Turns a material's properties into arrays laid out in its shader's order, with variant flags and
 * render state, and keeps the result on the material. Of is the way in: it hands out the kept
 * result and runs Read first only when IsOld finds a version or count that has moved. Override
 * works on the caller's span instead, so one renderer's block doesn't touch the kept values.
 */
using System.Numerics;

namespace Zq.Engine.Graphics;

/// <summary>A material worked out for drawing: its constants in the shader's order, its variant and its fixed state.</summary>
internal sealed class SurfaceValues
{
    private static readonly int FadeId = PropertySet.Id("_Fade"), FadeCenterId = PropertySet.Id("_FadeCenter");

    /// <summary>
    /// Versions start at 0 and grow, so -1 makes the first IsOld true and forces a Read.
    /// </summary>
    private int _version = -1, _globals = -1, _globalCount = -1;
    private bool _readsGlobals;

    public Vector4[] Values = [];
    public Texture?[] Textures = [];    // null where the material has none
    public SurfaceVariant Variant;
    public RenderState State;
    public Vector4 Fade, FadeCenter;

    public static SurfaceValues Of(Material material)
    {
        var surface = material.Surface ??= new SurfaceValues();
        if (surface.IsOld(material)) surface.Read(material);
        return surface;
    }

    /// <summary>Global values change every frame, and most materials read none; but one that is new may concern any of them.</summary>
    private bool IsOld(Material material) =>
        _version != material.Version || _globalCount != Shader.Globals.ValueCount || _readsGlobals && _globals != Shader.Globals.Version;

    /// <summary>The constants with a renderer's own values on top; the variant follows them.</summary>
    public SurfaceVariant Override(Shader shader, PropertyBlock block, Span<Vector4> values)
    {
        // Expects the material's constants in the span already, in the shader's order; slots that
        // the block lacks keep them.
        for (var i = 0; i < values.Length; i++)
            if (block.TryGet(shader.Values[i].Id, out var value)) values[i] = value;
        return VariantOf(shader, values);
    }

    private void Read(Material material)
    {
        var shader = material.Shader;
        (_version, _globals, _globalCount, _readsGlobals) = (material.Version, Shader.Globals.Version, Shader.Globals.ValueCount, false);
        if (Values.Length != shader.Values.Length) Values = new Vector4[shader.Values.Length];
        for (var i = 0; i < Values.Length; i++)
        {
            var id = shader.Values[i].Id;
            // The material wins over a global, a global over the shader's default. A miss writes
            // zero into the slot, which the next step overwrites.
            if (material.TryGet(id, out Values[i])) continue;
            if (Shader.Globals.TryGet(id, out Values[i])) _readsGlobals = true;
            else Values[i] = shader.Default(id);
        }
        if (Textures.Length != shader.Textures.Length) Textures = new Texture?[shader.Textures.Length];
        for (var i = 0; i < Textures.Length; i++)
            Textures[i] = material.GetTexture(shader.Textures[i].Id);
        Variant = VariantOf(shader, Values);
        State = StateOf(shader, material);
        Fade = shader.Has(FadeId) ? material.GetVector(FadeId) : Fading.Never;
        FadeCenter = material.GetVector(FadeCenterId);
    }

    private static SurfaceVariant VariantOf(Shader shader, ReadOnlySpan<Vector4> values)
    {
        var wanted = SurfaceVariant.Plain;
        // A switch adds its bit when its constant differs from the usual value in any component:
        // with a usual value of all zeros, (1, 0, 0, 0) sets it.
        foreach (var (variant, place, usual) in shader.Switches)
            if (values[place] != usual) wanted |= variant;
        return wanted;
    }

    private static RenderState StateOf(Shader shader, Material material) => new()
    {
        BothSides = shader.State("cull", 0, material, 2) == 0,
        Blend = BlendOf(shader.State("blend", 0, material, 1), shader.State("blend", 1, material, 0)),
        NoDepthTest = shader.State("depthtest", 0, material, 1) == 0,
        NoDepthWrite = shader.State("depthwrite", 0, material, 1) == 0,
        OffsetFactor = shader.State("offset", 0, material, 0),
        OffsetUnits = shader.State("offset", 1, material, 0),
    };

    /// <summary>
    /// Pairs must match exactly; any other, such as (5, 6), falls through to Alpha.
    /// </summary>
    private static Blend BlendOf(float source, float target) => (source, target) switch
    {
        (1, 0) => Blend.Off,
        (5, 10) => Blend.Alpha,
        (5, 1) => Blend.Add,
        (1, 1) => Blend.Sum,
        (0, 6) => Blend.Darken,
        (1, 6) => Blend.Screen,
        (1, 10) => Blend.Premultiplied,
        _ => Blend.Alpha,
    };
}
