/*
 * Translates the colour part of an effect's definition into start colours, a gradient over the
 * life and a shared material. SetColors fills the particle system through BuildGradient, which
 * joins the keys of ColorKeys and AlphaKeys, or hands the colours to FlickerCurves when they are
 * too many for a gradient. MaterialOf picks texture, draw mode and tile, and Mat finds or builds
 * the material in _mats. Mat also reads the static _rowOrder and _curDim, which must already suit
 * the effect when it is called.
 */
using System.Numerics;
using Zq.Data.Common;
using Zq.Engine;
using Zq.Engine.Graphics;
using Zq.Engine.Particles;
using Def = System.Collections.Generic.Dictionary<string, object?>;

namespace Zq.Actor.Effects;

// What an emitter's particles look like: colours over their life, and the materials that all effects share.
public static partial class FxLibrary
{
    // The values of "draw" that don't simply add light.
    private const int DrawAdd = 3, DrawDarken = 5, DrawScreen = 6;
    /// <summary>
    /// Bounds columns and rows separately, so their product, at most 16,777,216, still fits an int.
    /// </summary>
    private const int MostTiles = 4096;

    /// <summary>
    /// Effects with equal keys share one material, so a change to it shows in all of them.
    /// </summary>
    private static readonly Dictionary<string, Material> _mats = [];

    public static Material Mat(string? texture, float boost, int columns, int rows, int frame, bool twoSided, int draw = DrawAdd)
    {
        var mode = _rowOrder ? DrawAdd : draw;
        var dim = mode == DrawScreen ? _curDim : 1;
        // Whatever a caller can vary must be in the key, or two looks would share a material.
        // Boost and dim are rounded to two decimals, so 1.001 and 1.004 count as equal.
        var key = $"{texture}|{boost:0.##}|{columns}x{rows}#{frame}{(_rowOrder ? "r" : "")}|{(twoSided ? 2 : 1)}|d{mode}|{dim:0.##}";
        if (_mats.TryGetValue(key, out var known)) return known;

        var material = new Material(_shader ?? Shader.FindOrStandIn(ShaderName), "特效 " + key) { MainTexture = Tex(texture) };
        // Modes 0 and 1 cover what lies behind only if the texture has alpha; without it they
        // blend like DrawAdd.
        var covers = mode is 0 or 1 && HasAlpha(texture);
        var (source, target) = mode switch { DrawDarken => (0, 6), DrawScreen => (1, 6), _ => covers ? (5, 10) : (1, 1) };
        material.SetFloat("_Boost", boost);
        material.SetFloat("_Cull", twoSided ? 0 : 2);
        material.SetFloat("_SrcBlend", source);
        material.SetFloat("_DstBlend", target);
        material.SetFloat("_AlphaMode", covers ? 1 : 0);
        material.SetFloat("_Dim", dim);
        material.SetFloat("_Lighten", mode is DrawDarken or DrawScreen ? 0 : 1);

        // Frames run down each column first, from the top of the picture.
        var (column, row) = _rowOrder ? (frame % columns, frame / columns) : (frame / rows, frame % rows);
        // Rows count from the top but the offset from the bottom. With 4 columns and 2 rows, frame
        // 3 is column 1, row 1, offset (0.25, 0); in row order it is column 3, row 0, offset
        // (0.75, 0.5).
        material.SetVector("_MainTex_ST", new Vector4(1f / columns, 1f / rows, (float)column / columns, 1 - (row + 1f) / rows));
        return _mats[key] = material;
    }

    /// <param name="flicker">Red, green and blue over the life, where the colours repeat more often than a gradient has keys.</param>
    public static Gradient? BuildGradient(Def def, float lifetime, out Curve[]? flicker)
    {
        flicker = null;
        var entries = Ramp(def, "colorScale");
        if (entries.Count == 0 && !def.ContainsKey("fadeIn") && !def.ContainsKey("fadeOut")) return null;

        var repeats = Repeats(def, "colorRepeat");
        List<(float, Color)> colors = [];
        // Later rounds omit the key at time 0, hence the count: 3 entries repeated 4 times make 4
        // * 2 + 1 = 9 keys.
        if (repeats > 1 && repeats * (entries.Count - 1) + 1 > Gradient.MostKeys)
            flicker = FlickerCurves(entries, Math.Clamp(Rounded(def, "colorRepeat") + 1, 2, 256));
        else colors.AddRange(ColorKeys(entries, repeats));
        // White when the curves carry the colour or no entry was usable, so that the gradient
        // changes only the alpha.
        if (colors.Count == 0) colors = [(0, Color.White), (1, Color.White)];
        return new Gradient(colors, AlphaKeys(def, lifetime));
    }

    public static Curve[] FlickerCurves(List<object?> entries, int cycles)
    {
        var keys = new List<(float Time, Color Color)>();
        // Times must rise strictly for the curve, so a key that doesn't come after the last one is
        // pushed 0.00001 behind it.
        foreach (var (time, color) in ColorKeys(entries, cycles))
            keys.Add((keys.Count > 0 && keys[^1].Time >= time ? keys[^1].Time + 0.00001f : time, color));
        return [Channel(c => c.R), Channel(c => c.G), Channel(c => c.B)];

        Curve Channel(Func<Color, float> of) => Curve.Straight(keys.Select(key => (key.Time, of(key.Color))));
    }

    private static IEnumerable<(float Time, Color Color)> ColorKeys(List<object?> entries, int repeats)
    {
        for (var i = 0; i < repeats; i++)
            foreach (var entry in entries)
            {
                if (entry is not List<object?> { Count: >= 4 } key) continue;
                var time = Math.Clamp(F(key, 0, 0), 0, 1);
                // An entry at 0.5 in the second of two rounds lands at 0.75. A later round's start
                // would fall on the end of the round before, so it is left out.
                if (i == 0 || time > 0) yield return ((time + i) / repeats, new Color(F(key, 1, 0), F(key, 2, 0), F(key, 3, 0)));
            }
    }

    private static List<(float Time, float Alpha)> AlphaKeys(Def def, float lifetime)
    {
        // Both fades are given in seconds, and fadeOut is when fading begins, not how long it
        // takes. With a lifetime of 2, fadeIn 0.5 and fadeOut 1.5, alpha is 0 at 0, 1 from 0.25 to
        // 0.75, and 0 at 1. The lifetime must be above zero.
        var full = Math.Clamp(F(def, "fadeIn", 0) / lifetime, 0, 1);
        List<(float, float)> keys = full > 0 ? [(0, 0), (full, 1)] : [(0, 1)];
        var fades = def.ContainsKey("fadeOut");
        var fading = Math.Clamp(F(def, "fadeOut", 0) / lifetime, 0, 1);
        if (fades && fading > full + 0.001f && fading < 0.999f) keys.Add((fading, 1));
        keys.Add((1, fades ? 0 : 1));
        return keys;
    }

    private static void SetColors(ParticleSystem system, Def def, float lifetime)
    {
        var (least, most) = Triples(def, "colMul", Vector3.One);
        var opacity = F(def, "opacity", 1);
        (system.Main.ColorMin, system.Main.ColorMax) = (Clamped(least), Clamped(most));
        system.ColorOverLife = BuildGradient(def, lifetime, out var flicker);
        // Red, green and blue travel in the X, Y and Z of Custom, which is then not free for other
        // use.
        if (flicker != null) system.Custom = new ParticleAxes(ParticleValue.Of(flicker[0]), ParticleValue.Of(flicker[1]), ParticleValue.Of(flicker[2]));

        Color Clamped(Vector3 rgb) => new(Math.Clamp(rgb.X, 0, 1), Math.Clamp(rgb.Y, 0, 1), Math.Clamp(rgb.Z, 0, 1), opacity);
    }

    private static Material MaterialOf(Def def, int frameOverride)
    {
        var (texture, draw) = (MiniJson.S(def, "tex"), MiniJson.I(def, "draw", DrawAdd));
        if (IsMesh(def)) return Mat(texture, 1, 1, 1, 0, B(def, "twoSided", false), draw);

        var tiles = MiniJson.A(def, "tiles");
        var (columns, rows) = (Math.Clamp((int)F(tiles, 0, 1), 1, MostTiles), Math.Clamp((int)F(tiles, 1, 1), 1, MostTiles));
        // A negative override means the definition's own frame. Below, a frame past the end
        // becomes the last tile: 9 of 4 by 2 gives 7.
        var frame = frameOverride >= 0 ? frameOverride : (int)F(MiniJson.A(def, "sub"), 0, 0);
        return Mat(texture, 1, columns, rows, Math.Clamp(frame, 0, columns * rows - 1), twoSided: true, draw);
    }
}
