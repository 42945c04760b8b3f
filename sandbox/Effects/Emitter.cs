using System.Text.Json.Serialization;
using Zq.Sandbox.World.Craft;

namespace Zq.Sandbox.Effects;

/// <summary>A texture, or frames of a sheet of which each particle shows one.</summary>
public readonly record struct Look(string Texture, int Columns = 1, int Rows = 1, int First = 0, int Frames = 1);

/// <summary>
/// One emitter as the effect files hold it; the properties are its keys. It is put together from left to right:
/// <code>Sprite("火星", Spark, 1, 2, 0xFFC040).Once(20, 0.3f, 0.5f).Ball(1, 3).Out(60, 120).Fade(0, 0.5f)</code>
/// Sizes of sprites are half-sizes; a person is 46 high. Angles are turns.
/// </summary>
public sealed record Emitter(string Name, string Kind, string Tex)
{
    public int? Max { get; init; }
    public float? Ipps { get; init; }
    public float[] Life { get; init; } = [1, 1];
    public bool? Respawn { get; init; }
    public int? Coord { get; init; }
    public float[]? Delay { get; init; }
    public float[][]? Size { get; init; }
    public bool? Uniform { get; init; }
    public int? Dir { get; init; }
    public float[]? Beam { get; init; }
    public float[][]? SizeScale { get; init; }
    public int? SizeRepeat { get; init; }
    public float[][]? ColMul { get; init; }
    public float? Opacity { get; init; }
    public float[][]? ColorScale { get; init; }
    public int? ColorRepeat { get; init; }
    public float? FadeIn { get; init; }
    public float? FadeOut { get; init; }
    public float[]? Offset { get; init; }
    public float[][]? LocBox { get; init; }
    public bool? NoBox { get; init; }
    public float[]? Sphere { get; init; }
    public PolarShape? Polar { get; init; }
    public float[][]? Vel { get; init; }
    public int? VelDir { get; init; }
    public float[]? Radial { get; init; }
    public float[]? Acc { get; init; }
    public float[][]? Rev { get; init; }
    public float[]? RevCenter { get; init; }
    public float? VelLoss { get; init; }
    public float[][]? Spin0 { get; init; }
    public float[][]? Spins { get; init; }
    [JsonPropertyName("spinCW")] public float[]? SpinCw { get; init; }
    public int[]? Tiles { get; init; }
    public int[]? Sub { get; init; }
    public bool? SubRandom { get; init; }
    public bool? TwoSided { get; init; }
    public int? Draw { get; init; }
    public string? Mesh { get; init; }
    public float[]? Pan { get; init; }

    public sealed record PolarShape(float[] R, float[] El, float[] Az);

    public static Emitter Sprite(string name, Look look, float least, float most, int color, int? otherColor = null) => new(name, "sprite", look.Texture)
    {
        Size = [[least, least], [most, most]],
        Uniform = true,
        ColMul = [Rgb(color), Rgb(otherColor ?? color)],
        Tiles = look.Columns * look.Rows > 1 ? [look.Columns, look.Rows] : null,
        Sub = look.Columns * look.Rows > 1 ? [look.First, look.First + look.Frames] : null,
        SubRandom = look.Frames > 1 ? true : null,
    };

    /// <summary>Meshes of a size in each axis, up to <paramref name="larger"/> times that.</summary>
    public static Emitter Solid(string name, string mesh, Look look, float x, float y, float z, int color, float larger = 1) => new(name, "mesh", look.Texture)
    {
        Mesh = mesh, Size = [[x, y, z], [x * larger, y * larger, z * larger]], ColMul = [Rgb(color), Rgb(color)],
    };

    // ---- when ----

    public Emitter Once(int count, float life, float? longest = null) => Stream(count, life, longest) with { Respawn = false };
    public Emitter Stream(int alive, float life, float? longest = null) => this with { Max = alive, Life = [life, longest ?? life] };

    /// <summary>Spreads the births of <see cref="Once"/> over so many seconds.</summary>
    public Emitter Over(float seconds) => this with { Ipps = Max / seconds };
    public Emitter After(float seconds, float? latest = null) => this with { Delay = [seconds, latest ?? seconds] };

    /// <summary>One particle that goes with the effect until it is killed.</summary>
    public Emitter Lasting(float seconds) => Once(1, seconds).Carried();

    // ---- where and whither ----

    public Emitter Carried() => this with { Coord = 1 };
    public Emitter At(float x, float y, float z) => this with { Offset = [x, y, z] };
    public Emitter Ball(float inner, float outer) => this with { Sphere = [inner, outer] };
    public Emitter Circle(float inner, float outer) => this with { Polar = new PolarShape([inner, outer], [90, 90], [0, 360]) };
    public Emitter Box(float x, float y, float z) => this with { LocBox = [[-x, -y, -z], [x, y, z]] };
    public Emitter Out(float least, float most, float? loss = null) => this with { VelDir = 1, Radial = [least, most], VelLoss = loss };
    public Emitter In(float least, float most) => this with { VelDir = 2, Radial = [least, most] };
    public Emitter Rise(float least, float most, float aside = 0) => this with { Vel = [[-aside, least, -aside], [aside, most, aside]] };
    public Emitter Ahead(float least, float most, float aside = 0) => this with { Vel = [[-aside, -aside, least], [aside, aside, most]] };
    public Emitter Fall(float acceleration) => this with { Acc = [0, -acceleration, 0] };
    public Emitter Whirl(float least, float most) => this with { Rev = [[0, least, 0], [0, most, 0]] };
    public Emitter Corkscrew(float turns) => Carried() with { Rev = [[0, 0, turns], [0, 0, turns]] };

    // ---- form ----

    public Emitter Flat() => this with { Dir = 4 };
    public Emitter Stretched(float times) => Tall(times) with { Dir = 1 };
    public Emitter Tall(float times) => this with { Uniform = null, Size = [.. Size!.Select(s => new[] { s[0], s[0] * times })] };
    public Emitter Ray(float x, float y, float z) => this with { Beam = [x, y, z], Uniform = null };
    public Emitter Turned(float least, float? most = null) => this with { Spin0 = [[0, least, 0], [0, most ?? least, 0]] };
    public Emitter Spinning(float least, float? most = null) => this with { Spins = [[0, least, 0], [0, most ?? least, 0]] };
    public Emitter Tumbling(float turns) => this with { Spin0 = [[0, 0, 0], [1, 1, 1]], Spins = [[-turns, -turns, -turns], [turns, turns, turns]] };

    /// <summary>Sizes at even steps over the life.</summary>
    public Emitter Sized(params float[] sizes) => this with { SizeScale = [.. sizes.Select((size, i) => new[] { i / (sizes.Length - 1f), size })] };

    // ---- colour ----

    /// <summary>Covers what is behind it instead of adding light: this is what keeps a colour in daylight.</summary>
    public Emitter Covering(float? opacity = null) => this with { Draw = 1, Opacity = opacity };
    public Emitter Darkening(float? opacity = null) => this with { Draw = 5, Opacity = opacity };
    public Emitter Screening() => this with { Draw = 6 };

    /// <summary>Both as parts of the life, which must have been given.</summary>
    public Emitter Fade(float until, float from) => this with { FadeIn = until > 0 ? until * Life.Average() : null, FadeOut = from * Life.Average() };

    /// <summary>Colours at even steps over the life.</summary>
    public Emitter Colored(params int[] colors) => this with { ColorScale = [.. colors.Select((c, i) => (float[])[i / (colors.Length - 1f), .. Rgb(c)])] };

    private static float[] Rgb(int hex) => Painter.Rgb(hex) is var c ? [MathF.Round(c.X, 2), MathF.Round(c.Y, 2), MathF.Round(c.Z, 2)] : [];
}
