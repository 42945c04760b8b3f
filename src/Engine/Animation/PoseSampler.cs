/*
 * Puts the nodes of a figure where its clips have them at a given time. ClipPlayer calls Apply
 * when one clip plays, which writes straight to the objects. For several it calls Begin, Mix for
 * each clip that has weight, then End, which writes the weighted means. The sums lie in static
 * arrays by node index, so one blend must end before the next begins.
 */
using System.Numerics;
using Zq.Engine.Scenes;

namespace Zq.Engine.Animation;

/// <summary>Reads clips at a time and puts the nodes there. Main thread only: the sums of a blend are shared.</summary>
internal static class PoseSampler
{
    private static Vector3[] _positions = [];
    private static Vector4[] _rotations = [];
    private static float[] _positionWeights = [], _rotationWeights = [];

    /// <summary>One clip alone.</summary>
    public static void Apply(Clip clip, int[] nodes, float time, ReadOnlySpan<SceneObject> objects)
    {
        float[]? times = null;
        var (key, part) = (0, 0f);
        for (var i = 0; i < nodes.Length; i++)
        {
            if (nodes[i] < 0) continue;
            var track = clip.Tracks[i];
            // Compares references: neighbouring tracks that share one times array need a single
            // search.
            if (track.Times != times) (key, part) = ClipTrack.Find(times = track.Times, time);
            if (track.Rotations != null) objects[nodes[i]].PoseRotation(Rotation(track.Rotations, key, part));
            else objects[nodes[i]].PosePosition(Position(track.Positions!, key, part));
        }
    }

    public static void Begin(int nodes)
    {
        if (_positions.Length < nodes)
        {
            _positions = new Vector3[nodes];
            _rotations = new Vector4[nodes];
            _positionWeights = new float[nodes];
            _rotationWeights = new float[nodes];
        }
        // Clearing the weights is enough, as a weight of 0 makes Mix overwrite the old sum.
        Array.Clear(_positionWeights, 0, nodes);
        Array.Clear(_rotationWeights, 0, nodes);
    }

    public static void Mix(Clip clip, int[] nodes, float time, float weight)
    {
        float[]? times = null;
        var (key, part) = (0, 0f);
        for (var i = 0; i < nodes.Length; i++)
        {
            var node = nodes[i];
            if (node < 0) continue;
            var track = clip.Tracks[i];
            if (track.Times != times) (key, part) = ClipTrack.Find(times = track.Times, time);
            if (track.Rotations != null) MixRotation(node, Rotation(track.Rotations, key, part), weight);
            else
            {
                var p = Position(track.Positions!, key, part) * weight;
                _positions[node] = _positionWeights[node] == 0 ? p : _positions[node] + p;
                _positionWeights[node] += weight;
            }
        }
    }

    public static void End(ReadOnlySpan<SceneObject> objects)
    {
        for (var i = 0; i < objects.Length; i++)
        {
            // The weights need not add up to 1: x = 10 at 0.25 and x = 4 at 0.5 sum to 4.5, and
            // 4.5 / 0.75 = 6.
            if (_positionWeights[i] > 0) objects[i].PosePosition(_positions[i] / _positionWeights[i]);
            if (_rotationWeights[i] <= 0) continue;
            var r = _rotations[i];
            var length = r.Length();
            // Turns that cancel out leave no direction to scale to length 1, so the node keeps its
            // rotation.
            if (length > 1e-6f) objects[i].PoseRotation(new Quaternion(r.X / length, r.Y / length, r.Z / length, r.W / length));
        }
    }

    private static void MixRotation(int node, Quaternion rotation, float weight)
    {
        var r = new Vector4(rotation.X, rotation.Y, rotation.Z, rotation.W) * weight;
        // A quaternion and its negative are the same turn; later ones take the sign nearer to the
        // sum, or they would cancel it.
        if (_rotationWeights[node] == 0) _rotations[node] = r;
        else _rotations[node] += Vector4.Dot(_rotations[node], r) < 0 ? -r : r;
        _rotationWeights[node] += weight;
    }

    /// <summary>
    /// Find gives part 0 at the last key, so key + 1 stays inside the array.
    /// </summary>
    private static Vector3 Position(Vector3[] keys, int key, float part) =>
        part > 0 ? Vector3.Lerp(keys[key], keys[key + 1], part) : keys[key];

    private static Quaternion Rotation(Quaternion[] keys, int key, float part) =>
        part > 0 ? Quaternion.Normalize(keys[key] * (1 - part) + keys[key + 1] * part) : keys[key];
}
