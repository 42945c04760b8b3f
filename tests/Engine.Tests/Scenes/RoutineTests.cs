/*
 * Checks routines, iterators that are resumed once per frame, without a frame loop. Frames
 * advances the clock and then steps _routines, and the iterators write to _trace how far they
 * came. The constructor ties the real clock to the game clock, so that waits for real time end in
 * a known frame; Dispose puts the old source back, since Time is shared by the process.
 */
using System.Collections;
using Zq.Engine.Basics;
using Zq.Engine.Scenes;

namespace Zq.Engine.Tests.Scenes;

public sealed class RoutineTests : IDisposable
{
    private readonly Routines _routines = new();
    private readonly List<string> _trace = [];
    /// <summary>
    /// Field initialisers run before the constructor body, so this still holds the source that the
    /// constructor replaces.
    /// </summary>
    private readonly Func<double> _clock = Time.Source;

    public RoutineTests() => Time.Source = () => Time.Now;

    public void Dispose() => Time.Source = _clock;

    private void Frames(int count, float seconds = 0.1f)
    {
        for (var i = 0; i < count; i++)
        {
            // The clock goes first, so a wait that ends within this frame is seen as over by the
            // step.
            Time.Advance(seconds);
            _routines.Step();
        }
    }

    [Fact]
    public void Starts_at_once_nests_and_waits()
    {
        var task = new TaskCompletionSource();
        var routine = _routines.Start(Outer());
        Assert.Equal(["outer", "inner"], _trace);
        // The wait of 0.45 seconds begins in this frame, at 0.1, and ends at 0.55. It still holds
        // after the next three frames, at 0.4, and is over at 0.6.
        Frames(1);
        Assert.Equal("inner 2", _trace[^1]);
        Frames(3);
        Assert.Equal("inner 2", _trace[^1]);
        Frames(2);
        Assert.Equal("waited", _trace[^1]);
        task.SetResult();
        // A finished task is noticed at the next step, not inside SetResult.
        Frames(1);
        Assert.Equal("done", _trace[^1]);
        Assert.True(routine.Done);
        Assert.Equal(0, _routines.Count);

        IEnumerator Outer()
        {
            _trace.Add("outer");
            yield return Inner();
            _trace.Add("waited");
            yield return task.Task;
            _trace.Add("done");
        }

        IEnumerator Inner()
        {
            _trace.Add("inner");
            yield return null;
            _trace.Add("inner 2");
            yield return Wait.RealSeconds(0.45);
        }
    }

    [Fact]
    public void Stopping_cleans_up_from_the_inside_out_also_by_owner_and_from_within()
    {
        var owner = new object();
        _routines.Start(Outer(), owner);
        // Disposes the nested iterators at once, the inner before the outer, as nested finally
        // blocks would run.
        _routines.StopOwnedBy(owner);
        Assert.Equal(["inner end", "outer end"], _trace);
        var gone = new SceneObject("gone", scene: new Scene());
        var orphan = _routines.Start(Outer(), gone);
        // The owner is not asked to stop anything; the step finds that it no longer exists and
        // ends the routine.
        gone.Destroy();
        Frames(1);
        Assert.True(orphan.Done);
        // StopAll is called while Start is still running the routine's first piece, so Start must
        // hand back a routine that is already done.
        Assert.True(_routines.Start(StopsAll()).Done);
        // Declared apart from its value because the iterator captures it. It is read after the
        // first yield, when Start has returned.
        Routine self = null!;
        self = _routines.Start(Suicide());
        Frames(2);
        Assert.Equal("suicide end", _trace[^1]);
        Assert.True(self.Done);

        IEnumerator Outer()
        {
            try { yield return Inner(); }
            finally { _trace.Add("outer end"); }
        }

        IEnumerator Inner()
        {
            try { while (true) yield return null; }
            finally { _trace.Add("inner end"); }
        }

        IEnumerator StopsAll()
        {
            _routines.StopAll();
            yield return null;
        }

        IEnumerator Suicide()
        {
            try
            {
                yield return null;
                // An iterator cannot be disposed while it runs, so the stop takes effect at the
                // next yield, where the finally block is run.
                self.Stop();
                yield return null;
                _trace.Add("never");
            }
            finally { _trace.Add("suicide end"); }
        }
    }

    [Fact]
    public void An_exception_ends_only_its_own_routine()
    {
        var bad = _routines.Start(Bad());
        var good = _routines.Start(Good());
        // The exception must stay inside Step, or the other routine would not get its turn.
        Frames(1);
        Assert.True(bad.Done);
        Assert.False(good.Done);
        Frames(1);
        Assert.True(good.Done);

        IEnumerator Bad()
        {
            yield return null;
            throw new InvalidOperationException("deliberate");
        }

        IEnumerator Good()
        {
            yield return null;
            yield return null;
        }
    }
}
