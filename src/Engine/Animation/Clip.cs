using System.Numerics;

namespace Zq.Engine.Animation;

/// <summary>
/// Movements of named nodes over time, shared by all players. A node is named by its path below the object
/// that plays the clip ("hips/spine"; the object itself is the empty path). Between two keys values change
/// linearly, outside them they stand still.
/// </summary>
public sealed class Clip(string name)
{
    /// <summary>Seconds: a day. Lengths are added up and divided by, which must stay finite too.</summary>
    private const float LongestTime = 86_400;

    private readonly List<ClipTrack> _tracks = [];

    public string Name { get; } = name;

    /// <summary>Seconds until the last key.</summary>
    public float Length { get; private set; }

    internal IReadOnlyList<ClipTrack> Tracks => _tracks;

    /// <summary>Takes the arrays over. The times must grow, and all numbers be finite.</summary>
    public void SetPosition(string path, float[] times, Vector3[] values)
    {
        Check(path, times, values, static place => float.IsFinite(place.LengthSquared()));
        Track(path, times).Positions = values;
    }

    /// <summary>Takes the arrays over. Keys are turned to the sign that is nearer to their neighbour's, so that no joint goes the long way.</summary>
    public void SetRotation(string path, float[] times, Quaternion[] values)
    {
        Check(path, times, values, static turn => float.IsNormal(turn.LengthSquared()));
        for (var i = 1; i < values.Length; i++)
            if (Quaternion.Dot(values[i - 1], values[i]) < 0) values[i] = -values[i];
        Track(path, times).Rotations = values;
    }

    private void Check<T>(string path, float[] times, T[] values, Predicate<T> sound)
    {
        if (times.Length == 0 || times.Length != values.Length)
            throw new ArgumentException($"clip {Name}, {path}: {times.Length} times for {values.Length} values");
        for (var i = 0; i < times.Length; i++)
        {
            if (!(MathF.Abs(times[i]) <= LongestTime) || !sound(values[i])) throw new ArgumentException($"clip {Name}, {path}: key {i} is out of all range");
            if (i > 0 && times[i] < times[i - 1]) throw new ArgumentException($"clip {Name}, {path}: the times go back at key {i}");
        }
        Length = MathF.Max(Length, times[^1]);
    }

    /// <summary>Tracks with equal times share one array: the place between two keys is then looked up once for all.</summary>
    private ClipTrack Track(string path, float[] times)
    {
        if (_tracks.Count > 0 && _tracks[^1].Times.AsSpan().SequenceEqual(times)) times = _tracks[^1].Times;
        var track = new ClipTrack(path, times);
        _tracks.Add(track);
        return track;
    }
}

/// <summary>The keys of one node: either places or turns.</summary>
internal sealed class ClipTrack(string path, float[] times)
{
    public readonly string Path = path;
    public readonly float[] Times = times;
    public Vector3[]? Positions;
    public Quaternion[]? Rotations;

    /// <summary>The key at or before a time, and how far it is to the next one, from 0 to 1.</summary>
    public static (int Key, float Part) Find(float[] times, float time)
    {
        var last = times.Length - 1;
        if (time <= times[0]) return (0, 0);
        if (time >= times[last]) return (last, 0);
        // Most clips have even steps: the guess is right or next to it.
        var key = Math.Clamp((int)((time - times[0]) / (times[last] - times[0]) * last), 0, last - 1);
        while (time < times[key]) key--;
        while (time >= times[key + 1]) key++;
        return (key, (time - times[key]) / (times[key + 1] - times[key]));
    }
}
