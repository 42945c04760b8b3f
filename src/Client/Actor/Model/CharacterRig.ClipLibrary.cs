/*
 * Turns the animations of a model file into clips, on demand through Get and ahead of time on a
 * worker. The constructor notes the named animations and starts BuildAhead, which leaves its clips
 * in _ready; Get takes them from there or builds them itself, then keeps the outcome in _built.
 * Only _ready and _glb change under both threads, so _built and _sources belong to the callers of
 * Get and Dispose. Build mirrors the data along x and slows down waits that run too fast.
 */
using System.Collections.Concurrent;
using System.Numerics;
using Zq.Data.Common;
using Zq.Engine.Animation;
using Zq.Engine.Basics;

namespace Zq.Actor.Model;

public sealed partial class CharacterRig
{
    /// <summary>
    /// The clips of one model, for all rigs whose nodes have the same paths. Each is built at its first use, unless a worker
    /// has it ready: that builds the everyday ones first, and as many as a small budget of memory allows.
    /// </summary>
    public sealed class ClipLibrary : IDisposable
    {
        private const int StretchedKeys = 12;
        private const float Stretch = 10;
        /// <summary>
        /// Counted in floats of key values, not in clips: 400,000 floats are 1.6 MB, or 100,000
        /// rotation keys of four numbers.
        /// </summary>
        private const int MostNumbersAhead = 400_000;

        private static readonly string[] Everyday = ["Wait", "Run", "Walk", "Atk", "Damage", "Cast", "Magic"];

        private readonly string[] _paths;
        private readonly Dictionary<string, GlbFile.Animation> _sources = new(StringComparer.Ordinal);
        /// <summary>
        /// Null marks a clip that failed to build, so that its warning is logged once.
        /// </summary>
        private readonly Dictionary<string, Clip?> _built = new(StringComparer.Ordinal);

        /// <summary>Shared with the worker: of a clip that both build, the first is kept.</summary>
        private readonly ConcurrentDictionary<string, Clip> _ready = new(StringComparer.Ordinal);

        /// <summary>
        /// Null means disposed. It is volatile so that the worker sees this and stops before its
        /// next clip; for the clip in hand it has its own reference.
        /// </summary>
        private volatile GlbFile? _glb;

        public ClipLibrary(RigFile file)
        {
            _glb = file.Glb;
            _paths = Array.ConvertAll(file.Nodes, node => node.Path);
            // Unnamed animations are left out, and of several with one name the first counts.
            foreach (var animation in _glb.Animations)
                if (animation.Name is { Length: > 0 } name && _sources.TryAdd(name, animation)) Names.Add(name);
            // The worker gets an array of its own, since Dispose may clear _sources while it runs.
            if (_sources.ToArray() is [_, ..] sources) Task.Run(() => BuildAhead(file.Glb, sources));
        }

        public List<string> Names { get; } = [];
        public int Built => _built.Count;

        /// <summary>Null when the model has no such animation, or a broken one.</summary>
        public Clip? Get(string name)
        {
            if (_built.TryGetValue(name, out var clip)) return clip;
            if (_glb == null || !_sources.TryGetValue(name, out var source)) return null;
            try
            {
                // Only logs; Build makes the same test and does the stretching, also for clips
                // from the worker, which logs nothing.
                if (TooFast(_glb, name, source) is var (keys, seconds))
                    Log.Info($"[动作] {name} 只有 {seconds:F2} 秒（{keys} 格），转档速度错了，拉长成 {seconds * Stretch:F1} 秒");
                clip = Ready(_glb, name, source);
            }
            catch (Exception e) when (IsBroken(e))
            {
                Log.Warning($"[动作] {name} 载入失败：{e.Message}");
            }
            return _built[name] = clip;
        }

        public void Dispose()
        {
            _built.Clear();
            _ready.Clear();
            _sources.Clear();
            _glb = null;
        }

        /// <summary>
        /// The errors that malformed data raises while being read, such as an index past the end of
        /// the values. Others are not swallowed.
        /// </summary>
        private static bool IsBroken(Exception e) => e is ArgumentException or IndexOutOfRangeException or InvalidDataException;

        private void BuildAhead(GlbFile glb, KeyValuePair<string, GlbFile.Animation>[] sources)
        {
            var numbers = 0;
            // True sorts above false, so descending order puts the everyday clips first; the sort
            // is stable and otherwise keeps the given order.
            foreach (var (name, source) in sources.OrderByDescending(s => Everyday.Any(start => s.Key.StartsWith(start, StringComparison.OrdinalIgnoreCase))))
            {
                try
                {
                    numbers += source.Out.Sum(accessor => glb.Floats(accessor, out _).Length);
                    // The clip's numbers are added before it is built, so the one that passes the
                    // budget is left to Get: with 390,000 used, a clip of 20,000 ends the work,
                    // even if smaller ones follow.
                    if (numbers > MostNumbersAhead || _glb == null) return;
                    Ready(glb, name, source);
                }
                catch (Exception e) when (IsBroken(e))
                {
                    // It is reported at its first use.
                }
            }
        }

        /// <summary>
        /// Build is an argument and runs before GetOrAdd, outside any lock. Both threads may thus
        /// build the same clip, but both receive the one stored first.
        /// </summary>
        private Clip Ready(GlbFile glb, string name, GlbFile.Animation source) =>
            _ready.GetValueOrDefault(name) ?? _ready.GetOrAdd(name, Build(glb, name, source));

        /// <summary>
        /// Runs on the worker as well as in Get, so it may only read the fields it uses.
        /// </summary>
        private Clip Build(GlbFile glb, string name, GlbFile.Animation source)
        {
            var clip = new Clip(name);
            var scale = TooFast(glb, name, source) == null ? 1 : Stretch;
            // Channels that name the same time accessor share one array, read and stretched once.
            var timesOf = new Dictionary<int, float[]>();
            for (var c = 0; c < source.Node.Length; c++)
            {
                if (source.Unused[c]) continue;
                if (!timesOf.TryGetValue(source.In[c], out var times))
                    timesOf[source.In[c]] = times = Array.ConvertAll(glb.ReadFloats(source.In[c], out _), t => t * scale);
                if (times.Length == 0) continue;
                var values = glb.Floats(source.Out[c], out var stride);
                if (source.Rot[c]) clip.SetRotation(_paths[source.Node[c]], times, Rotations(values, stride, times.Length));
                else clip.SetPosition(_paths[source.Node[c]], times, Positions(values, stride, times.Length));
            }
            return clip;
        }

        /// <summary>Some waits were converted at ten times their speed; they are known by being short and having few keys.</summary>
        private static (int Keys, float Seconds)? TooFast(GlbFile glb, string name, GlbFile.Animation source)
        {
            if (!name.StartsWith("Wait", StringComparison.Ordinal)) return null;
            var (keys, seconds) = (0, 0f);
            foreach (var accessor in source.In)
                if (glb.Floats(accessor, out _) is [.., var last] times) (keys, seconds) = (Math.Max(keys, times.Length), MathF.Max(seconds, last));
            // Ten keys ending at 0.3 seconds qualify and are stretched to 3 seconds; thirteen
            // keys, or a length of 1 second, leave the clip as it is.
            return seconds is > 0 and < 1 && keys <= StretchedKeys ? (keys, seconds) : null;
        }

        private static Quaternion[] Rotations(ReadOnlySpan<float> v, int stride, int keys)
        {
            var rotations = new Quaternion[keys];
            for (int k = 0, at = 0; k < keys; k++, at += stride)
            {
                // Mirroring along x keeps x and w and negates y and z: (0, 0.6, 0, 0.8) becomes
                // (0, -0.6, 0, 0.8). This must match the negated x in Positions. An all-zero key
                // becomes the identity, as normalizing it would give NaN.
                var q = new Quaternion(v[at], -v[at + 1], -v[at + 2], v[at + 3]);
                rotations[k] = q.LengthSquared() == 0 ? Quaternion.Identity : Quaternion.Normalize(q);
            }
            return rotations;
        }

        private static Vector3[] Positions(ReadOnlySpan<float> v, int stride, int keys)
        {
            var positions = new Vector3[keys];
            // Steps by stride but reads three numbers: (1, 2, 3) becomes (-1, 2, 3). Too few
            // values raise an index error, which IsBroken accepts.
            for (int k = 0, at = 0; k < keys; k++, at += stride) positions[k] = new Vector3(-v[at], v[at + 1], v[at + 2]);
            return positions;
        }
    }
}
