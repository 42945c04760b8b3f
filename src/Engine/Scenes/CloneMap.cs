using System.Diagnostics.CodeAnalysis;

namespace Zq.Engine.Scenes;

/// <summary>From the objects and components of a copied hierarchy to their copies. What lies outside maps to itself.</summary>
public sealed class CloneMap
{
    private readonly Dictionary<object, object> _copies = new(ReferenceEqualityComparer.Instance);

    internal void Put(object original, object copy) => _copies[original] = copy;
    internal void Clear() => _copies.Clear();

    [return: NotNullIfNotNull(nameof(original))]
    public T? Of<T>(T? original) where T : class =>
        original != null && _copies.TryGetValue(original, out var copy) ? (T)copy : original;

    public T[] Of<T>(T[] originals) where T : class => Array.ConvertAll(originals, o => Of(o));
}
