using System.Numerics;

namespace Zq.Engine.Graphics;

/// <summary>One thing in a <see cref="Scenery"/>. The default value stands for none.</summary>
public readonly record struct SceneryId(int Slot, int Generation);

/// <summary>
/// Static things in great numbers, without scene objects: flat arrays, one group for each section of a mesh
/// with one material, drawn as instances. Fading follows the material's <c>_Fade</c> and <c>_FadeCenter</c>.
/// Main thread only.
/// </summary>
public sealed class Scenery
{
    /// <summary>A start so long ago that nothing streams in any more.</summary>
    public const float LongAgo = -10000;

    private readonly Dictionary<SceneryKey, SceneryGroup> _byKey = [];
    private readonly List<SceneryGroup> _groups = [];
    private Place[] _places = new Place[64];
    private int _used = 1, _free;   // place 0 stays empty: the default id finds nothing

    private struct Place
    {
        public SceneryGroup? Group;
        public int Index;        // within the group; the next free place when there is no group
        public int Generation;
    }

    public int Count { get; private set; }
    internal List<SceneryGroup> Groups => _groups;

    /// <summary>Adds one section of a mesh. <paramref name="streamStart"/> is the game time at which it begins to fade in.</summary>
    public SceneryId Add(Mesh mesh, int section, Material material, in Matrix4x4 world, float streamStart = LongAgo, int layer = 0, bool visible = true)
    {
        var key = new SceneryKey(mesh, section, material, layer, world.GetDeterminant() < 0);
        if (!_byKey.TryGetValue(key, out var group))
        {
            _byKey[key] = group = new SceneryGroup(key);
            _groups.Add(group);
        }
        var slot = Take();
        ref var place = ref _places[slot];
        place.Group = group;
        place.Index = group.Add(slot, world, streamStart, visible);
        Count++;
        return new SceneryId(slot, place.Generation);
    }

    /// <summary>Adds every section of a mesh with its material, as a <see cref="MeshRenderer"/> would show them.</summary>
    public void Add(MeshRenderer like, in Matrix4x4 world, float streamStart, int layer, List<SceneryId> into, bool visible = true)
    {
        if (like.Mesh is not { } mesh) return;
        for (var i = 0; i < like.Materials.Length; i++)
            if (like.Materials[i] is { } material)
                into.Add(Add(mesh, Math.Min(i, mesh.Sections.Length - 1), material, world, streamStart, layer, visible));
    }

    public bool Exists(SceneryId id) => (uint)id.Slot < (uint)_places.Length && _places[id.Slot].Generation == id.Generation && _places[id.Slot].Group != null;

    /// <summary>Nothing happens for an id that was removed already.</summary>
    public void Remove(SceneryId id)
    {
        if (!Exists(id)) return;
        ref var place = ref _places[id.Slot];
        var group = place.Group!;
        var moved = group.Remove(place.Index);
        if (moved != id.Slot) _places[moved].Index = place.Index;
        if (group.Count == 0)
        {
            _byKey.Remove(group.Key);
            _groups.Remove(group);
        }
        place = new Place { Generation = place.Generation + 1, Index = _free };
        _free = id.Slot;
        Count--;
    }

    /// <summary>A switch, not a change of lists: cheap enough for thousands at once.</summary>
    public void SetVisible(SceneryId id, bool visible)
    {
        if (Exists(id)) _places[id.Slot].Group!.SetVisible(_places[id.Slot].Index, visible);
    }

    public bool IsVisible(SceneryId id) => Exists(id) && _places[id.Slot].Group!.IsVisible(_places[id.Slot].Index);

    private int Take()
    {
        if (_free != 0)
        {
            var slot = _free;
            _free = _places[slot].Index;
            return slot;
        }
        if (_used == _places.Length) Array.Resize(ref _places, _used * 2);
        _places[_used].Generation = 1;
        return _used++;
    }
}

internal readonly record struct SceneryKey(Mesh Mesh, int Section, Material Material, int Layer, bool Mirrored);
