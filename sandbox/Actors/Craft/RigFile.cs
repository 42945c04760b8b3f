using System.Numerics;
using Zq.Sandbox.World.Craft;

namespace Zq.Sandbox.Actors;

/// <summary>A clip: the pose at each share of its time, from 0 to 1.</summary>
public sealed record Motion(string Name, float Seconds, Func<float, Pose> At, float KeysASecond = 24);

/// <summary>
/// The model file of a figure that moves:
/// <code>
/// var atlas = new Atlas(patches, 256, 256);
/// var file = new RigFile("wolf", skeleton);
/// file.Part("wolf_body", patches, atlas, Detail.Coarse, file.Material("wolf", atlas.ToPng()));
/// file.Clip(new("Wait", 3, t => pose));
/// </code>
/// </summary>
public sealed class RigFile
{
    private readonly GlbWriter _glb = new();
    private readonly Skeleton _skeleton;
    private readonly Func<Vector3, Grip, Vector3> _fit;
    private readonly int[] _nodes;
    private readonly int _root, _skin;

    /// <param name="fit">Brings the points of patches that were drawn for another build onto this skeleton.</param>
    public RigFile(string name, Skeleton skeleton, Func<Vector3, Grip, Vector3>? fit = null)
    {
        _skeleton = skeleton;
        _fit = fit ?? ((p, _) => p);
        _root = _glb.Node(name);
        // Model files look along +X, so the whole stands under one turned node.
        int turned = _glb.Node("Figure", _root, rotation: Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.PI / 2));
        _nodes = new int[skeleton.Joints.Length];
        for (int i = 0; i < _nodes.Length; i++)
            _nodes[i] = _glb.Node(skeleton.Joints[i].Name, i == 0 ? turned : _nodes[skeleton.Parents[i]], skeleton.Offset(i));
        _skin = _glb.Skin(_nodes);
    }

    /// <summary>The game shares pictures by name: another picture needs another name.</summary>
    public int Material(string name, byte[] png, bool glow = false) => _glb.Material(new(name, _glb.Image(name, png)) { Glow = glow });

    public void Part(string name, IEnumerable<Patch> patches, Atlas atlas, Detail detail, int material = -1)
    {
        var part = new Mesher(atlas, detail, _skeleton, (p, grip) => Turned(_fit(p, grip))) { Skyward = 0.7f }.Cut(patches);
        part.Material = material;
        _glb.Node(name, _root, mesh: _glb.Mesh(name, [part]), skin: _skin);
    }

    public void Clip(Motion motion)
    {
        int steps = Math.Max(2, (int)MathF.Ceiling(motion.Seconds * motion.KeysASecond));
        float[] times = [.. Enumerable.Range(0, steps + 1).Select(k => motion.Seconds * k / steps)], ends = [0, motion.Seconds];
        Pose[] poses = [.. Enumerable.Range(0, steps + 1).Select(k => motion.At((float)k / steps))];
        List<GlbChannel> channels = [new(_nodes[0], times, null, [.. poses.Select(pose => _skeleton.Offset(0) + pose.Shift)])];
        for (int joint = 0; joint < _nodes.Length; joint++)
        {
            if (_skeleton.Joints[joint].Socket) continue;
            Quaternion[] turns = [.. poses.Select(pose => pose.Turns[joint])];
            for (int k = 1; k < turns.Length; k++)
                if (Quaternion.Dot(turns[k - 1], turns[k]) < 0) turns[k] = -turns[k];
            bool still = turns.All(turn => (turn - turns[0]).Length() < 1e-4f);
            channels.Add(new(_nodes[joint], still ? ends : times, still ? turns[..2] : turns, null));
        }
        _glb.Animation(motion.Name, channels);
    }

    public byte[] ToArray() => _glb.ToArray();

    private static Vector3 Turned(Vector3 v) => new(v.Z, v.Y, -v.X);
}
