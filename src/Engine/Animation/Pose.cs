using System.Numerics;
using Zq.Engine.Scenes;

namespace Zq.Engine.Animation;

/// <summary>
/// The objects of a figure in one flat array, parents first, with their matrices relative to the figure's
/// root. Skinning reads these: they stay exact however far the figure stands from the middle of the world.
/// </summary>
public sealed class Pose
{
    private readonly SceneObject[] _nodes;
    private readonly PoseLayout _layout;
    private readonly Matrix4x4[] _toRoot;
    private int _updated;

    internal Pose(SceneObject root)
    {
        var nodes = new List<SceneObject>();
        _layout = new PoseLayout(root, nodes);
        _nodes = [.. nodes];
        _toRoot = new Matrix4x4[_nodes.Length];
        Mark();
    }

    private Pose(PoseLayout layout, SceneObject[] nodes)
    {
        (_layout, _nodes, _toRoot) = (layout, nodes, new Matrix4x4[nodes.Length]);
        Mark();
    }

    public SceneObject Root => _nodes[0];
    internal PoseLayout Layout => _layout;
    internal ReadOnlySpan<SceneObject> Nodes => _nodes;

    /// <summary>As of the last <see cref="Update"/>.</summary>
    internal ReadOnlySpan<Matrix4x4> ToRoot => _toRoot;

    /// <summary>The same layout over the copies of the nodes; null when one of them has left the figure since.</summary>
    internal Pose? For(CloneMap map)
    {
        var copies = map.Of(_nodes);
        for (var i = 0; i < copies.Length; i++)
            if (copies[i] == _nodes[i]) return null;
        return new Pose(_layout, copies);
    }

    /// <summary>Once for all parts of the figure that one picture shows.</summary>
    internal void UpdateFor(int picture)
    {
        if (_updated == picture) return;
        _updated = picture;
        Update();
    }

    /// <summary>Works the matrices out from where the nodes stand now.</summary>
    internal void Update()
    {
        var parents = _layout.Parents;
        _toRoot[0] = Matrix4x4.Identity;
        for (var i = 1; i < _nodes.Length; i++) _toRoot[i] = _nodes[i].LocalMatrix * _toRoot[parents[i]];
    }

    private void Mark()
    {
        for (var i = 0; i < _nodes.Length; i++) (_nodes[i].Pose, _nodes[i].PoseIndex) = (this, i);
    }
}

/// <summary>What all copies of a figure have in common: the order of its nodes, and which of them each clip moves.</summary>
internal sealed class PoseLayout
{
    private readonly Dictionary<string, int> _byPath = new(StringComparer.Ordinal);
    private readonly Dictionary<Clip, int[]> _bound = [];
    private readonly List<int> _parents = [];

    public readonly int[] Parents;

    public PoseLayout(SceneObject root, List<SceneObject> nodes)
    {
        Add(root, "", -1, nodes);
        Parents = [.. _parents];
    }

    /// <summary>For each track of the clip the node that it moves, or −1 when there is none of that path.</summary>
    public int[] Bind(Clip clip)
    {
        if (_bound.TryGetValue(clip, out var nodes) && nodes.Length == clip.Tracks.Count) return nodes;
        nodes = new int[clip.Tracks.Count];
        for (var i = 0; i < nodes.Length; i++) nodes[i] = _byPath.GetValueOrDefault(clip.Tracks[i].Path, -1);
        return _bound[clip] = nodes;
    }

    private void Add(SceneObject o, string path, int parent, List<SceneObject> nodes)
    {
        var index = nodes.Count;
        nodes.Add(o);
        _parents.Add(parent);
        _byPath.TryAdd(path, index);   // of two with the same name the first moves
        foreach (var child in o.Children) Add(child, path.Length == 0 ? child.Name : $"{path}/{child.Name}", index, nodes);
    }
}
