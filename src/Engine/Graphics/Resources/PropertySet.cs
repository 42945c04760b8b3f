/*
 * Keeps shader values and textures under integer ids, which are given out once per name for the
 * whole program. The overloads that take a name look up its id and pass on to those that take an
 * id, which end in one of two Slots, one for vectors and one for textures. Slots tells whether a
 * Set changed anything, and only then does the setter raise Version, so a reader can compare it
 * with the number it saw last.
 */
using System.Diagnostics.CodeAnalysis;
using System.Numerics;

namespace Zq.Engine.Graphics;

/// <summary>Shader values by name. Every number is kept as four floats; sets are small, so they are searched in order.</summary>
public abstract class PropertySet
{
    /// <summary>
    /// Ids and Names mirror each other: the id is the name's index in Names. Both are touched only
    /// under the lock on Ids.
    /// </summary>
    private static readonly Dictionary<string, int> Ids = new(StringComparer.Ordinal);
    private static readonly List<string> Names = [];

    /// <summary>
    /// Slots is a struct that changes itself, so these fields must not be readonly: Set would then
    /// work on a passing copy.
    /// </summary>
    private Slots<Vector4> _values = new();
    private Slots<Texture?> _textures = new();

    /// <summary>Grows with every change.</summary>
    internal int Version { get; private set; }

    internal int ValueCount => _values.Count;

    /// <summary>A number for a property name that stays the same while the program runs.</summary>
    public static int Id(string name)
    {
        lock (Ids)
        {
            if (Ids.TryGetValue(name, out var id)) return id;
            // The count is taken before the name is added, so the first name gets 0 and the next
            // 1.
            Ids[name] = id = Names.Count;
            Names.Add(name);
            return id;
        }
    }

    public static string NameOf(int id)
    {
        lock (Ids) return Names[id];
    }

    /// <summary>
    /// The other three floats become 0, also when the id held a full vector before.
    /// </summary>
    public void SetFloat(string name, float value) => SetVector(Id(name), new Vector4(value, 0, 0, 0));
    public void SetFloat(int id, float value) => SetVector(id, new Vector4(value, 0, 0, 0));
    public void SetColor(string name, Color color) => SetVector(Id(name), new Vector4(color.R, color.G, color.B, color.A));
    public void SetVector(string name, Vector4 value) => SetVector(Id(name), value);

    public void SetVector(int id, Vector4 value)
    {
        if (_values.Set(id, value)) Version++;
    }

    public void SetTexture(string name, Texture? texture) => SetTexture(Id(name), texture);

    public void SetTexture(int id, Texture? texture)
    {
        if (_textures.Set(id, texture)) Version++;
    }

    public float GetFloat(string name) => GetVector(Id(name)).X;
    public float GetFloat(int id) => GetVector(id).X;
    public Vector4 GetVector(string name) => GetVector(Id(name));
    public Texture? GetTexture(string name) => GetTexture(Id(name));

    /// <summary>
    /// The other getters of numbers come through here, so an override changes them too. An id that
    /// was never set reads as zero; TryGet tells it from a stored zero.
    /// </summary>
    public virtual Vector4 GetVector(int id) => TryGet(id, out var value) ? value : default;

    public Texture? GetTexture(int id) => _textures.TryGet(id, out var texture) ? texture : null;

    public bool TryGet(int id, out Vector4 value) => _values.TryGet(id, out value);

    /// <summary>
    /// Replaces the whole content. The arrays are copied, so later changes to one set don't reach
    /// the other, but both refer to the same textures.
    /// </summary>
    protected void CopyValues(PropertySet from)
    {
        (_values, _textures) = (from._values.Copy(), from._textures.Copy());
        Version++;
    }

    private struct Slots<T>()
    {
        private int[] _ids = [];
        private T[] _items = [];

        public int Count { get; private set; }

        /// <summary>False when nothing changes.</summary>
        public bool Set(int id, T item)
        {
            var i = IndexOf(id);
            // A new id counts as a change even when its item is null or zero.
            if (i >= 0 && EqualityComparer<T>.Default.Equals(_items[i], item)) return false;
            if (i < 0)
            {
                // The old count is the first free place. Both arrays grow together by four when it
                // lies past their end, so that an id and its item keep the same index.
                i = Count++;
                if (i == _ids.Length)
                {
                    Array.Resize(ref _ids, i + 4);
                    Array.Resize(ref _items, i + 4);
                }
                _ids[i] = id;
            }
            _items[i] = item;
            return true;
        }

        public readonly bool TryGet(int id, [MaybeNullWhen(false)] out T item)
        {
            var i = IndexOf(id);
            item = i >= 0 ? _items[i] : default;
            return i >= 0;
        }

        private readonly int IndexOf(int id)
        {
            // Starts at the last used place, not at the end of the array: spare places hold 0,
            // which is a real id. Ends at -1 when nothing matches.
            var i = Count - 1;
            while (i >= 0 && _ids[i] != id) i--;
            return i;
        }

        public void Clear()
        {
            Array.Clear(_items);
            Count = 0;
        }

        public readonly Slots<T> Copy() => new() { _ids = [.. _ids], _items = [.. _items], Count = Count };
    }
}

/// <summary>
/// Values of one renderer that win over its materials'. Several renderers may share a block; a change is
/// seen by all of them.
/// </summary>
public sealed class PropertyBlock : PropertySet;

/// <summary>Values that every shader can read: <see cref="Shader.Globals"/>.</summary>
public sealed class GlobalProperties : PropertySet;
