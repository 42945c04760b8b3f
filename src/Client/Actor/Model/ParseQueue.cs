using Zq.Engine.Basics;

namespace Zq.Actor.Model;

/// <summary>
/// Files that workers read ahead of need, a few at a time. Who needs one that is still queued reads it himself; he waits
/// only for one that is being read. All methods belong to the main thread.
/// </summary>
internal sealed class ParseQueue<T>(int atOnce) where T : class
{
    private readonly SemaphoreSlim _gate = new(atOnce);
    private readonly Dictionary<string, Job> _jobs = new(StringComparer.Ordinal);

    private sealed class Job
    {
        public readonly double At = Time.RealNow;
        public Task<T?> Task = null!;
        private int _claimed;

        /// <summary>True for whoever comes first: the worker, to read the file, or the main thread, to have it skipped.</summary>
        public bool Claim() => Interlocked.Exchange(ref _claimed, 1) == 0;
    }

    public bool Has(string key) => _jobs.ContainsKey(key);

    /// <summary>Queued or being read.</summary>
    public bool Busy(string key) => _jobs.TryGetValue(key, out var job) && !job.Task.IsCompleted;

    /// <summary>The same for any key of a group.</summary>
    public bool Busy(string group, Func<string, string, bool> belongs)
    {
        foreach (var (key, job) in _jobs)
            if (!job.Task.IsCompleted && belongs(key, group)) return true;
        return false;
    }

    public void Ask(string key, Func<T?> read)
    {
        if (Has(key)) return;
        var job = _jobs[key] = new Job();
        job.Task = Task.Run(async () =>
        {
            await _gate.WaitAsync().ConfigureAwait(false);
            try
            {
                return job.Claim() ? read() : null;
            }
            finally
            {
                _gate.Release();
            }
        });
    }

    /// <summary>What was read ahead, or else what <paramref name="read"/> gives now. A worker's error comes again from there.</summary>
    public T? Take(string key, Func<T?> read) => (_jobs.Remove(key, out var job) ? Result(job) : null) ?? read();

    /// <summary>Drops what was asked for before that time and has been read, but never taken.</summary>
    public void DropOlderThan(double time)
    {
        foreach (var (key, job) in _jobs)
            if (job.At < time && job.Task.IsCompleted) _jobs.Remove(key);
    }

    /// <summary>Afterwards no worker of this queue reads a file.</summary>
    public void Clear()
    {
        foreach (var job in _jobs.Values.Where(job => !job.Claim()).ToArray()) Result(job);
        _jobs.Clear();
    }

    private static T? Result(Job job)
    {
        if (job.Claim()) return null;
        ((Task)job.Task).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing).GetAwaiter().GetResult();
        return job.Task.IsCompletedSuccessfully ? job.Task.Result : null;
    }
}
