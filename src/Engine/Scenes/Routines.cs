using System.Collections;
using Zq.Engine.Basics;

namespace Zq.Engine.Scenes;

/// <summary>Something that a routine can wait for by yielding it.</summary>
public interface IAwaited { bool Done { get; } }

/// <summary>A pause of some seconds, but at least a frame: <c>yield return Wait.RealSeconds(2);</c></summary>
public sealed class Wait : IAwaited
{
    private readonly double _until;

    private Wait(double until) => _until = until;

    public static Wait RealSeconds(double real) => new(Time.RealNow + real);

    public bool Done => Time.RealNow >= _until;
}

/// <summary>A started routine; yield it to wait for its end.</summary>
public sealed class Routine : IAwaited
{
    internal readonly Stack<IEnumerator> Frames = new();
    internal readonly object? Owner;
    internal object? Pending;
    internal bool Stepping, Stopping;

    internal Routine(IEnumerator body, object? owner)
    {
        Frames.Push(body);
        Owner = owner;
    }

    public bool Done { get; internal set; }
    internal bool IsOrphan => Owner is SceneObject { Exists: false } or Component { Exists: false };

    /// <summary>Ends it and runs its clean-up (<c>finally</c>), innermost first.</summary>
    public void Stop()
    {
        if (Done) return;
        // An iterator can't be disposed while it runs; then it ends at its next pause.
        if (Stepping) Stopping = true;
        else Routines.Finish(this);
    }
}

/// <summary>
/// Iterators that are resumed once a frame. They may yield null (one frame), another iterator (runs inside
/// this one), a task, or anything that is <see cref="IAwaited"/>. A task that failed is over too: ask it.
/// </summary>
public sealed class Routines
{
    private readonly List<Routine> _running = [];

    public int Count => _running.Count;

    /// <summary>Starts the routine and runs it at once to its first pause. It ends with its owner (a scene object or component).</summary>
    public Routine Start(IEnumerator body, object? owner = null)
    {
        var routine = new Routine(body, owner);
        _running.Add(routine);      // before its first step, which may be what stops all routines of the owner
        Advance(routine);
        return routine;
    }

    public void Step()
    {
        var count = _running.Count;   // what starts now has run its first step already
        for (var i = 0; i < count; i++)
        {
            if (_running[i].IsOrphan) _running[i].Stop();
            if (!_running[i].Done) Advance(_running[i]);
        }
        _running.RemoveAll(static r => r.Done);
    }

    public void StopOwnedBy(object owner)
    {
        for (var i = 0; i < _running.Count; i++)
            if (ReferenceEquals(_running[i].Owner, owner)) _running[i].Stop();
    }

    /// <summary>Ends what belongs to objects and components that are gone.</summary>
    internal void StopOrphans()
    {
        for (var i = 0; i < _running.Count; i++)
            if (_running[i].IsOrphan) _running[i].Stop();
    }

    public void StopAll()
    {
        for (var i = 0; i < _running.Count; i++) _running[i].Stop();
    }

    private static void Advance(Routine routine)
    {
        var paused = false;
        routine.Stepping = true;
        try
        {
            paused = RunToPause(routine);
        }
        catch (Exception e)
        {
            Log.Failure($"routine {(routine.Frames.TryPeek(out var at) ? at.GetType().Name : "?")}", e);
        }
        routine.Stepping = false;
        if (!paused || routine.Stopping) Finish(routine);
    }

    /// <summary>False when the routine has come to its end.</summary>
    private static bool RunToPause(Routine routine)
    {
        if (!IsOver(routine.Pending)) return true;
        while (routine.Frames.TryPeek(out var top))
        {
            if (!top.MoveNext())
            {
                (routine.Frames.Pop() as IDisposable)?.Dispose();
                continue;
            }
            if (routine.Stopping) return true;
            if (top.Current is IEnumerator inner)
            {
                routine.Frames.Push(inner);
                continue;
            }
            routine.Pending = top.Current;
            if (top.Current is null or Wait || !IsOver(top.Current)) return true;
        }
        return false;
    }

    private static bool IsOver(object? awaited) => awaited switch
    {
        null => true,
        IAwaited a => a.Done,
        Task t => t.IsCompleted,
        _ => throw new InvalidOperationException($"a routine can't wait for {awaited.GetType().Name}"),
    };

    internal static void Finish(Routine routine)
    {
        if (routine.Done) return;
        routine.Done = true;
        while (routine.Frames.TryPop(out var frame))
        {
            try
            {
                (frame as IDisposable)?.Dispose();
            }
            catch (Exception e)
            {
                Log.Failure($"clean-up of routine {frame.GetType().Name}", e);
            }
        }
    }
}
