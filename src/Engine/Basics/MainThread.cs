using System.Collections.Concurrent;

namespace Zq.Engine.Basics;

/// <summary>
/// Carries the continuations of <c>await</c> on the main thread: they run once a frame, between the
/// operating system's events and the updates, never inside a GUI pass.
/// </summary>
public sealed class MainThread : SynchronizationContext
{
    private readonly ConcurrentQueue<(SendOrPostCallback Call, object? State)> _posted = new();
    private readonly int _thread = Environment.CurrentManagedThreadId;

    /// <summary>Makes this the context of the calling thread.</summary>
    public static MainThread Install()
    {
        var context = new MainThread();
        SetSynchronizationContext(context);
        return context;
    }

    public bool IsCurrent => Environment.CurrentManagedThreadId == _thread;

    public override void Post(SendOrPostCallback d, object? state) => _posted.Enqueue((d, state));

    public override void Send(SendOrPostCallback d, object? state)
    {
        if (IsCurrent) d(state);
        else throw new InvalidOperationException("nothing may wait for the main thread; use Post");
    }

    /// <summary>Runs what was posted before this call; what these post themselves waits for the next frame.</summary>
    public void Run()
    {
        for (var left = _posted.Count; left > 0 && _posted.TryDequeue(out var item); left--)
        {
            try
            {
                item.Call(item.State);
            }
            catch (Exception e)
            {
                Log.Failure("continuation", e);
            }
        }
    }
}
