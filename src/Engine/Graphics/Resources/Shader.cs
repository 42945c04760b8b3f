using System.Globalization;
using System.Numerics;
using System.Runtime.InteropServices;
using Zq.Engine.Basics;

namespace Zq.Engine.Graphics;

/// <summary>
/// What a surface looks like: an embedded file <c>shaders/NAME.glsl</c>. It begins with the list of its
/// properties and its drawing state, one <c>//!</c> line each, so that materials can be made and asked
/// without a graphics card:
/// <code>
/// //! queue 2000
/// //! value _Cutoff 0               a number (or up to four) that the text reads under this name
/// //! setting _Cull 2               one that only the lines below and the renderer read
/// //! texture _MainTex white        what stands in for a missing texture: white, grey, black or clear
/// //! cube _Around                  a cube of six pictures; white when it is missing
/// //! variant CUTOUT _Cutoff        compiled with this word when one of the values differs from its default
/// //! cull _Cull                    0 shows both sides
/// //! blend _SrcBlend _DstBlend     0 zero, 1 one, 5 source alpha, 6 one minus source colour, 10 one minus source alpha
/// //! depthwrite _ZWrite
/// //! depthtest _ZTest              0 draws over whatever is nearer
/// //! offset _ZOffF _ZOffU          pushed away from the eye
/// //! shadows cast take             when the sun has any: throws them, and shows those of others
/// </code>
/// The text after them is described in <c>Engine/surface.glsl</c>.
/// </summary>
public sealed class Shader
{
    /// <summary>The stand-in of the textures that are cubes.</summary>
    internal const string Cube = "cube";

    private static readonly Dictionary<string, Shader?> Known = new(StringComparer.Ordinal);

    private readonly Dictionary<int, Vector4> _defaults = [];
    private readonly List<(int Id, int Size)> _values = [];
    private readonly List<(int Id, string StandIn)> _textures = [];
    private readonly List<(string Word, int[] Values)> _variants = [];
    private readonly Dictionary<string, StateValue[]> _state = new(StringComparer.Ordinal);

    private Shader(string name, string source)
    {
        Name = name;
        Source = source;
        foreach (var line in source.Split('\n'))
            if (line.StartsWith("//!", StringComparison.Ordinal))
                Declare(line[3..].Split(' ', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries));
        Switches =
        [
            .. from variant in _variants.Index()
               from value in _values.Index()
               where variant.Item.Values.Contains(value.Item.Id)
               select ((SurfaceVariant)((int)SurfaceVariant.FirstOwn << variant.Index), value.Index, Default(value.Item.Id)),
        ];
    }

    public string Name { get; }
    public int Queue { get; private set; } = RenderQueue.Solid;

    /// <summary>Values that every shader can read: they count where a material has none of its own.</summary>
    public static GlobalProperties Globals { get; } = new();

    internal string Source { get; }

    /// <summary>The parts it plays when the sun casts shadows.</summary>
    internal SurfaceVariant Shadows { get; private set; }

    /// <summary>In the order in which they lie in the block of constants.</summary>
    internal ReadOnlySpan<(int Id, int Size)> Values => CollectionsMarshal.AsSpan(_values);

    /// <summary>In the order of their units.</summary>
    internal ReadOnlySpan<(int Id, string StandIn)> Textures => CollectionsMarshal.AsSpan(_textures);

    internal IReadOnlyList<(string Word, int[] Values)> Variants => _variants;

    /// <summary>A variant is wanted when the value at that place is not the default.</summary>
    internal (SurfaceVariant Variant, int Place, Vector4 Default)[] Switches { get; }

    /// <summary>What shows where a shader is missing or broken.</summary>
    internal static Shader StandIn => Find("Engine/Missing") ?? throw new InvalidOperationException("the engine's own shaders are missing");

    /// <summary>Null when the program has no such shader.</summary>
    public static Shader? Find(string name)
    {
        lock (Known)
        {
            if (Known.TryGetValue(name, out var shader) && shader != null) return shader;
            var source = Assets.Text($"shaders/{name}.glsl");
            return Known[name] = source == null ? null : new Shader(name, source);
        }
    }

    /// <summary>The shader, or for an unknown name a log line and a plain one that can be seen.</summary>
    public static Shader FindOrStandIn(string name)
    {
        if (Find(name) is { } shader) return shader;
        Log.Error($"no shader {name}");
        return StandIn;
    }

    public bool Has(int property) => _defaults.ContainsKey(property);

    public Vector4 Default(int property) => _defaults.GetValueOrDefault(property);

    /// <summary>One number of a state line, for this material.</summary>
    internal float State(string line, int index, Material material, float otherwise) =>
        !_state.TryGetValue(line, out var values)
            ? otherwise
            : values[index].Property < 0 ? values[index].Number : material.GetVector(values[index].Property).X;

    private readonly record struct StateValue(int Property, float Number);

    private void Declare(string[] words)
    {
        switch (words)
        {
            case ["queue", var queue]:
                Queue = int.Parse(queue, CultureInfo.InvariantCulture);
                break;
            case ["value", var name, .. var numbers]:
                _values.Add((PropertySet.Id(name), numbers.Length));
                _defaults[PropertySet.Id(name)] = Vector(numbers);
                break;
            case ["setting", var name, .. var numbers]:
                _defaults[PropertySet.Id(name)] = Vector(numbers);
                break;
            case ["texture", var name, var standIn]:
                _textures.Add((PropertySet.Id(name), standIn));
                _defaults[PropertySet.Id(name)] = default;
                break;
            case ["cube", var name]:
                Declare(["texture", name, Cube]);
                break;
            case ["variant", var word, .. var names]:
                _variants.Add((word, Array.ConvertAll(names, PropertySet.Id)));
                break;
            case ["shadows", .. var parts]:
                foreach (var part in parts) Shadows |= part == "cast" ? SurfaceVariant.Casting : SurfaceVariant.Shaded;
                break;
            case [var line, .. var values]:
                _state[line] = Array.ConvertAll(values, v => v[0] == '_' ? new StateValue(PropertySet.Id(v), 0) : new StateValue(-1, Number(v)));
                break;
        }
    }

    private static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);

    private static Vector4 Vector(string[] numbers)
    {
        var v = Vector4.Zero;
        for (var i = 0; i < numbers.Length; i++) v[i] = Number(numbers[i]);
        return v;
    }

    public override string ToString() => Name;
}
