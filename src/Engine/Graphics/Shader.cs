using System.Globalization;
using System.Numerics;
using Zq.Engine.App;

namespace Zq.Engine.Graphics;

/// <summary>
/// What a surface looks like: an embedded file <c>shaders/NAME.glsl</c>. It begins with the list of its
/// properties and its drawing state, one <c>//!</c> line each, so that materials can be made and asked
/// without a graphics card:
/// <code>
/// //! queue 2000
/// //! value _Cutoff 0
/// //! texture _MainTex white
/// </code>
/// </summary>
public sealed class Shader
{
    private static readonly Dictionary<string, Shader?> Known = new(StringComparer.Ordinal);

    private readonly Dictionary<int, Vector4> _defaults = [];
    private readonly List<int> _values = [];
    private readonly List<(int Id, string StandIn)> _textures = [];

    private Shader(string name, string source)
    {
        Name = name;
        Source = source;
        foreach (var line in source.Split('\n'))
            if (line.StartsWith("//!", StringComparison.Ordinal)) Declare(line[3..].Split(' ', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries));
    }

    public string Name { get; }
    public int Queue { get; private set; } = RenderQueue.Solid;

    /// <summary>Values that every shader can read.</summary>
    public static GlobalProperties Globals { get; } = new();

    internal string Source { get; }

    /// <summary>Numbers in the order of their declaration: the order in the material's block of constants.</summary>
    internal IReadOnlyList<int> Values => _values;

    /// <summary>Textures in the order of their units, with what stands in for a missing one.</summary>
    internal IReadOnlyList<(int Id, string StandIn)> Textures => _textures;

    /// <summary>Words of the state lines: <c>cull</c>, <c>blend</c>, <c>depth</c>…</summary>
    internal Dictionary<string, string[]> State { get; } = new(StringComparer.Ordinal);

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
        return Find("Engine/Missing") ?? throw new InvalidOperationException("the engine's own shaders are missing");
    }

    public bool Has(int property) => _defaults.ContainsKey(property);

    public Vector4 Default(int property) => _defaults.GetValueOrDefault(property);

    private void Declare(string[] words)
    {
        switch (words)
        {
            case ["queue", var queue]:
                Queue = int.Parse(queue, CultureInfo.InvariantCulture);
                break;
            case ["value", var name, .. var numbers]:
                var v = Array.ConvertAll(numbers, n => float.Parse(n, CultureInfo.InvariantCulture));
                _values.Add(PropertySet.Id(name));
                _defaults[PropertySet.Id(name)] = new Vector4(v.ElementAtOrDefault(0), v.ElementAtOrDefault(1), v.ElementAtOrDefault(2), v.ElementAtOrDefault(3));
                break;
            case ["texture", var name, var standIn]:
                _textures.Add((PropertySet.Id(name), standIn));
                _defaults[PropertySet.Id(name)] = default;
                break;
            case [var word, .. var rest]:
                State[word] = rest;
                break;
        }
    }

    public override string ToString() => Name;
}
