/*
 * Stores shader values and textures under number ids that all sets share. Names become ids through
 * one static table under a lock; each set then keeps ids and contents in parallel arrays, of which
 * only the entries below the count are in use. Setters and the copying and clearing methods raise
 * Version, which lets a cache such as SurfaceValues see that it is out of date. The sets' own
 * arrays are used without a lock.
 */
using System.Numerics;

namespace Zq.Engine.Graphics;

/// <summary>Shader values by name. Every number is kept as four floats; sets are small, so they are searched in order.</summary>
public abstract class PropertySet
{
    private static readonly Dictionary<string, int> Ids = new(StringComparer.Ordinal);
    private static readonly List<string> Names = [];

    private int[] _valueIds = [], _textureIds = [];
    private Vector4[] _values = [];
    private Texture?[] _textures = [];
    private int _valueCount, _textureCount;

    /// <summary>Grows with every change.</summary>
    internal int Version { get; private set; }

    /// <summary>A number for a property name that stays the same while the program runs.</summary>
    public static int Id(string name)
    {
        lock (Ids)
        {
            if (Ids.TryGetValue(name, out var id)) return id;
            // The id is the name's index in Names, so both must grow together under the lock;
            // NameOf relies on it.
            Ids[name] = id = Names.Count;
            Names.Add(name);
            return id;
        }
    }

    public static string NameOf(int id)
    {
        lock (Ids) return Names[id];
    }

    public void SetFloat(string name, float value) => SetVector(Id(name), new Vector4(value, 0, 0, 0));
    public void SetFloat(int id, float value) => SetVector(id, new Vector4(value, 0, 0, 0));
    public void SetColor(string name, Color color) => SetVector(Id(name), new Vector4(color.R, color.G, color.B, color.A));
    public void SetVector(string name, Vector4 value) => SetVector(Id(name), value);

    public void SetVector(int id, Vector4 value)
    {
        // The search stops at the count: spare slots hold 0 or stale ids, and 0 is a valid id.
        var i = Array.IndexOf(_valueIds, id, 0, _valueCount);
        if (i >= 0)
        {
            // An equal value leaves Version alone, so caches aren't rebuilt for nothing.
            if (_values[i] == value) return;
        }
        else
        {
            i = _valueCount++;
            // Both arrays grow together by four: the fifth value finds i = 4 equal to the length
            // and makes it 8.
            if (i == _valueIds.Length)
            {
                Array.Resize(ref _valueIds, i + 4);
                Array.Resize(ref _values, i + 4);
            }
            _valueIds[i] = id;
        }
        _values[i] = value;
        Version++;
    }

    public void SetTexture(string name, Texture? texture) => SetTexture(Id(name), texture);

    public void SetTexture(int id, Texture? texture)
    {
        var i = Array.IndexOf(_textureIds, id, 0, _textureCount);
        if (i >= 0)
        {
            if (_textures[i] == texture) return;
        }
        else
        {
            i = _textureCount++;
            if (i == _textureIds.Length)
            {
                Array.Resize(ref _textureIds, i + 2);
                Array.Resize(ref _textures, i + 2);
            }
            _textureIds[i] = id;
        }
        _textures[i] = texture;
        Version++;
    }

    public float GetFloat(string name) => GetVector(Id(name)).X;
    public float GetFloat(int id) => GetVector(id).X;
    public Vector4 GetVector(string name) => GetVector(Id(name));
    public Texture? GetTexture(string name) => GetTexture(Id(name));

    /// <summary>
    /// Here a missing id reads as zero; Material overrides this to give the shader's default.
    /// </summary>
    public virtual Vector4 GetVector(int id) => TryGet(id, out var value) ? value : default;

    public Texture? GetTexture(int id)
    {
        var i = Array.IndexOf(_textureIds, id, 0, _textureCount);
        // Null stands both for an id never set and for one set to null.
        return i >= 0 ? _textures[i] : null;
    }

    public bool TryGet(int id, out Vector4 value)
    {
        var i = Array.IndexOf(_valueIds, id, 0, _valueCount);
        value = i >= 0 ? _values[i] : default;
        return i >= 0;
    }

    protected void CopyValues(PropertySet from)
    {
        // New arrays keep later changes to one set out of the other; the textures themselves are
        // shared.
        _valueIds = [.. from._valueIds];
        _values = [.. from._values];
        _textureIds = [.. from._textureIds];
        _textures = [.. from._textures];
        (_valueCount, _textureCount) = (from._valueCount, from._textureCount);
        Version++;
    }

    protected void ClearValues()
    {
        // The arrays stay for reuse, and old values lie out of reach behind the count. Textures
        // are cleared so that the set doesn't keep them alive.
        _valueCount = _textureCount = 0;
        Array.Clear(_textures);
        Version++;
    }
}

/// <summary>
/// Values of one renderer that win over its materials'. Several renderers may share a block; a change is
/// seen by all of them.
/// </summary>
public sealed class PropertyBlock : PropertySet
{
    public PropertyBlock Copy()
    {
        var copy = new PropertyBlock();
        copy.CopyValues(this);
        return copy;
    }

    public void Clear() => ClearValues();
}

/// <summary>Values that every shader can read: <see cref="Shader.Globals"/>.</summary>
public sealed class GlobalProperties : PropertySet;
