using Zq.Engine.Basics;

namespace Zq.Actor.Model;

/// <summary>
/// Files that workers read ahead of need, a few at a time. Who needs one that is still queued reads it himself; he waits
/// only for one that is being read. All methods belong to the main thread.
/// </summary>
internal sealed class ParseQueue<T>(int atOnce) where T : class
{
    private readonly SemaphoreSlim _gate = new(atOnce), _urgentGate = new(atOnce);
    private readonly Dictionary<string, Job> _jobs = new(StringComparer.Ordinal);

    private sealed class Job
    {
        public readonly double At = Time.RealNow;
        public Task<T?> Task = null!;
        public bool Urgent;
        private int _claimed;

        /// <summary>True for whoever comes first: the worker, to read the file, or the main thread, to have it skipped.</summary>
        public bool Claim() => Interlocked.Exchange(ref _claimed, 1) == 0;
    }

    /// <summary>Whether a worker has read it and got nothing.</summary>
    public bool Missed(string key) => _jobs.TryGetValue(key, out var job) && job.Task is { IsCompleted: true, Result: null };

    /// <summary>What is asked for already is left alone. Once the task has ended, <see cref="Take"/> doesn't wait; it never fails.</summary>
    /// <param name="urgent">It passes all that are not, and leaves its place among them if it has one.</param>
    public Task Ask(string key, Func<T?> read, bool urgent = false)
    {
        if (_jobs.TryGetValue(key, out var asked) && (!urgent || asked.Urgent || !asked.Claim())) return asked.Task;
        var job = _jobs[key] = new Job { Urgent = urgent };
        var gate = urgent ? _urgentGate : _gate;
        return job.Task = Task.Run(async () =>
        {
            await gate.WaitAsync().ConfigureAwait(false);
            try
            {
                return job.Claim() ? read() : null;
            }
            catch (Exception)
            {
                return null;   // whoever takes it reads it again, and reports the error
            }
            finally
            {
                gate.Release();
            }
        });
    }

    /// <summary>What was read ahead, or else what <paramref name="read"/> gives now. A worker's error comes again from there.</summary>
    public T? Take(string key, Func<T?> read) => (_jobs.Remove(key, out var job) ? Result(job) : null) ?? read();

    /// <summary>What was read ahead; null, and no longer asked for, unless that is done.</summary>
    public T? TakeIfRead(string key)
    {
        if (!_jobs.Remove(key, out var job)) return null;
        job.Claim();
        return job.Task.IsCompleted ? job.Task.Result : null;
    }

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

    private static T? Result(Job job) => job.Claim() ? null : job.Task.Result;
}
